import { TestBed } from '@angular/core/testing';
import settings from '../../../assets/settings.json';
import { testEnvironment } from '../../../testing/environment';
import { DataService } from '../http/data.service';
import { AwsService } from './aws.service';
import { LiteracyLearnerRecord } from './literacy';
import { SchemeQuery } from './schemes';
import { UlorService } from './ulor.service';

describe('The API clients', () => {
  const asked: string[] = [];
  const keep = (address: string) => Promise.resolve(void asked.push(address));
  const data = { getData: keep, getRecord: keep, post: keep };

  beforeEach(() => {
    asked.length = 0;
    TestBed.configureTestingModule({ providers: [testEnvironment, { provide: DataService, useValue: data }] });
  });

  it.each<[string, (ulor: UlorService, aws: AwsService) => unknown, string]>([
    [
      'encode every value',
      (u) => u.getSchoolInfo("a&b=c#+ 'அ'"),
      `${settings.ulorApiUrl}/SclDetails?udise=a%26b%3Dc%23%2B%20%27%E0%AE%85%27`,
    ],
    [
      'send an empty value',
      (u) => u.getTeacherDetls(undefined, 2),
      `${settings.ulorApiUrl}/TchlAprvlGetlveLmt?TchId=&Flag=2`,
    ],
    [
      'keep a fixed value',
      (u) => u.searchVolunteerByPhone(98),
      `${settings.ulorApiUrl}/HvbVolSrchAllDist?MblNo=98&GroupId=2`,
    ],
    [
      'quote a year',
      (u) => u.getOoscDropoutStudentList(5, '2025-26'),
      `${settings.ulorApiUrl}/OoscStudentsListnew?schl_id=5&acyr=%222025-26%22`,
    ],
    [
      'take fields by name',
      (u) => u.SchlGroupsList({ school_id: 1, batch_id: 2 }),
      `${settings.ulorApiUrl}/SchlGroupsList?SchlId=1&Batchid=2`,
    ],
    [
      'order the school first',
      (u) => u.getBookLikeList('t', 's', 1, 2, 3),
      `${settings.ulorApiUrl}/TchCourseLkeGet?SchlId=s&TchId=t&Grade=1&Unit=2&Period=3`,
    ],
    [
      'save learners',
      (u) => u.learnersSave('1', { records: {} as LiteracyLearnerRecord }),
      `${settings.ulorApiUrl}/LrningDetCUD`,
    ],
    [
      'save volunteers',
      (u) => u.learnersSave(2, { records: {} as LiteracyLearnerRecord }),
      `${settings.ulorApiUrl}/VlntrDetCUD`,
    ],
    [
      'ask the second gateway',
      (_, a) => a.getRteStudentList(1, 7),
      `${settings.awsApiUrlNew}/rte_attdn_lambda_python?code=1&school_id=7`,
    ],
    [
      'quote a classification',
      (_, a) => a.getTeacherTrainingList(1, 'Spoken', 4),
      `${settings.awsApiUrl}/zarp/zarptrng?code=1&classfic=%27Spoken%27&stdclass=4`,
    ],
  ])('%s', (_, call, address) => {
    call(TestBed.inject(UlorService), TestBed.inject(AwsService));
    expect(asked).toEqual([address]);
  });

  it('take a reading without a body for a refusal, and a save without one for none', async () => {
    const none = () => Promise.resolve(null);
    TestBed.overrideProvider(DataService, { useValue: { getData: none, getRecord: none, post: none } });
    const ulor = TestBed.inject(UlorService);
    const readings = [
      ulor.getDistrictList(),
      ulor.getstudentdetails(1),
      ulor.BusPassStudList({ records: {} as SchemeQuery }),
      ulor.LDBookList({ SchlId: 1 }),
    ];
    expect(await Promise.all(readings)).toEqual(Array(4).fill({ dataStatus: false }));
    expect(await ulor.SchemesBusPassHMSave({ records: [] })).toBeNull();
  });
});
