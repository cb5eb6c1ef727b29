import { TestBed } from '@angular/core/testing';
import { testEnvironment } from '../../../testing/environment';
import { AwsService } from '../../core/api/aws.service';
import { AttendanceStoreService } from '../../core/school/attendance-store.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { Table } from '../../core/storage/schema';
import { SqliteDbService } from '../../core/storage/sqlite-db.service';
import { dayText, today } from '../../core/ui/day';
import { ClassSectionsService } from './class-sections.service';
import { SectionDownloadService } from './section-download.service';

const mark = (family: string, person: number, SECTION: string, PRST_ABST: string) => ({
  ...{ ATT_ESK: `${family}#${today()}#1#${person}`, CLASS: '9', SECTION, PRST_ABST, EUser: 'other' },
});
const MARKS = [
  ...[mark('STU', 1, 'A', '1'), mark('STU', 2, 'A', '2'), mark('STU', 3, 'B', '1')],
  ...[mark('SMC', 1, 'A', '1#x'), mark('RTE', 1, 'A', '1')],
];

describe('A section brought onto the device', () => {
  let db: SqliteDbService;
  let downloads: SectionDownloadService;
  let pupils: object[] | undefined;
  const rows = async (table: Table) => (await db.getDataLocalDB(`SELECT * FROM ${table}`))!.rows;

  beforeEach(async () => {
    pupils = [
      { id: 11, unique_id_no: 1, name: 'Anbu', gender: 'Male' },
      { id: 12, unique_id_no: 2, name: 'Banu', gender: 2 },
    ];
    const aws = {
      getAllClassList: async () => ['A', 'B'].map((section) => ({ class_id: 9, section })),
      getStudentList: async () => pupils,
    };
    TestBed.configureTestingModule({
      providers: [
        testEnvironment,
        { provide: AwsService, useValue: aws },
        { provide: AttendanceStoreService, useValue: { marks: async () => MARKS } },
      ],
    });
    TestBed.inject(UserSessionService).create({ ulor_username: 'school-5', ulor_usertype: 1, school_id: 5 });
    db = TestBed.inject(SqliteDbService);
    await db.initDatabase();
    await TestBed.inject(ClassSectionsService).find();
    downloads = TestBed.inject(SectionDownloadService);
  });
  afterEach(() => db.removeDatabase());

  it('has its pupils and marks once, and leaves the other sections alone', async () => {
    await downloads.load(9, 'A');
    expect(await downloads.load(9, 'A')).toBe(2);
    expect(await rows('Student')).toMatchObject([
      { StudNam: 'Anbu', Gendr: 1, UNIQUEID: '1', userId: '', studentid: '11', SECTION: 'A', Stud_ClsID: '9' },
      { StudNam: 'Banu', Gendr: 2, ATT_ESK: `STU#${today()}#1#2` },
    ]);
    expect(await rows('StudentAttendance')).toHaveLength(3);
    expect(await rows('SmcStudentAttendance')).toMatchObject([{ AttendanceStatus: '1', Status: '1#x' }]);
    expect(await rows('AllClasslist')).toMatchObject([
      { Sectn: 'A', SyncDate: 1, SyncClassDate: 1, date: dayText(today()), Sync: 1, present: '1', absent: '1' },
      { Sectn: 'B', SyncDate: 0, SyncClassDate: 1, Sync: 0 },
    ]);
    expect(await rows('smcAllClasslist')).toMatchObject([{ Sync: 1, present: '0' }, { Sync: 0 }]);
  });

  it('keeps what it had until the answer is there; an empty one counts', async () => {
    await downloads.load(9, 'A');
    pupils = undefined;
    expect(await downloads.load(9, 'A')).toBeUndefined();
    expect(await rows('Student')).toHaveLength(2);
    pupils = [];
    expect(await downloads.load(9, 'A')).toBe(0);
    expect(await rows('Student')).toEqual([]);
    expect(await rows('StudentAttendance')).toMatchObject([{ Section: 'B' }]);
  });
});
