import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import settings from '../../../assets/settings.json';
import { provideIonicAngular } from '@ionic/angular/provide';
import { testEnvironment } from '../../../testing/environment';
import { AlertService } from '../feedback/alert.service';
import { headerInterceptor } from '../http/header-interceptor';
import { AuthenticationService } from '../session/authentication.service';
import { UserSession, UserSessionService } from '../session/user-session.service';
import { KeyValueStoreService } from '../storage/key-value-store.service';
import { Table } from '../storage/schema';
import { SqliteDbService } from '../storage/sqlite-db.service';
import { JsonService } from './json.service';

const SCHOOL_LOGIN = {
  ulor_username: 'school-5',
  ulor_usertype: '1',
  school_id: 5,
  school_key_id: 99,
  udise_code: 330,
};
const TEACHER = { ulor_username: 'teacher-1', ulor_usertype: 2, school_key_id: 5, teacher_id: '11', udise_code: 330 };

const pupilFile = {
  studentlist: [
    {
      id: 1,
      user_id: 501,
      name: 'அன்பு',
      gender: 'Male',
      phone_number: '98',
      class_studying_id: 6,
      class_section: ' A ',
    },
    { id: 2, user_id: 502, name: 'Banu', gender: 'female', class_studying_id: '7', class_section: 'B' },
    { id: 3, user_id: 503, name: 'Chitra', class_studying_id: 8, class_section: null },
  ],
};
const schoolFile = {
  classlist: [
    { school_key_id: 5, class_id: 6, section: ' A ' },
    { school_key_id: 5, class_id: 7, section: 'B' },
  ],
  teacherlist: [
    { teacher_id: 11, teacher_name: 'Kavitha', gender: 'Female', Designation: 'BT Assistant', class: '7-B' },
  ],
  non_teaching_staff_list: [{ teacher_id: 21, teacher_name: 'Ravi', gender: 'Male', class: 0 }],
};

describe('The school lists', () => {
  let service: JsonService;
  let db: SqliteDbService;
  let http: HttpTestingController;
  const warning = vi.fn();

  beforeEach(() => {
    warning.mockClear();
    vi.spyOn(console, 'info').mockImplementation(() => undefined);
    TestBed.configureTestingModule({
      providers: [
        testEnvironment,
        provideIonicAngular(),
        provideRouter([{ path: 'login', children: [] }]),
        provideHttpClient(withInterceptors([headerInterceptor])),
        provideHttpClientTesting(),
        { provide: AlertService, useValue: { warning, requestEnded: () => undefined } },
      ],
    });
    service = TestBed.inject(JsonService);
    db = TestBed.inject(SqliteDbService);
    http = TestBed.inject(HttpTestingController);
  });
  afterEach(async () => {
    await db.removeDatabase();
    localStorage.clear();
  });

  const logIn = async (record: UserSession) => {
    await TestBed.inject(KeyValueStoreService).clear({ keepUnsent: true });
    TestBed.inject(UserSessionService).create(record);
    await db.initDatabase();
  };
  const files = () =>
    ['korva_attd_5_1.json', 'korva_attd_5_2.json', 'attendanceapp_version_info.json'].map((name) =>
      http.expectOne(settings.dataCdnUrl + name),
    );
  const answer = (...bodies: object[]) => files().forEach((file, i) => file.flush(bodies[i] ?? {}));
  const rows = async (table: Table) => (await db.getDataLocalDB(`SELECT * FROM ${table}`))!.rows;

  it('are loaded whole for a school', async () => {
    await logIn(SCHOOL_LOGIN);
    const loading = service.onClassStudentStaffList();
    answer(pupilFile, schoolFile);
    await loading;

    const day = new Date().toLocaleDateString('sv');
    const blank = { Clsroman: '0', Sync: 0, SyncClassDate: 0, present: '0', absent: '0' };
    const sections = [
      { SchlD: 5, ClsID: 6, Sectn: 'A', UserName: 'school-5', date: day, ...blank },
      { SchlD: 5, ClsID: 7, Sectn: 'B' },
    ];
    expect(await rows('AllClasslist')).toMatchObject(sections);
    expect(await rows('smcAllClasslist')).toMatchObject(sections);
    expect(await rows('Student')).toMatchObject([
      {
        ...{
          userId: '501',
          StudNam: 'அன்பு',
          TamilNam: '',
          Gendr: 1,
          MblNo: '98',
          UNIQUEID: '501',
          UserName: 'school-5',
        },
        ...{ Stud_ClsID: '6', ATT_EPK: 'SCH#5', ATT_ESK: `STU#${day}#1#501`, PRST_ABST: '1', SmcPRST_ABST: '2' },
        ...{ SECTION: 'A', LAT: '0', LOG: '0', UDISE_CODE: '330', studentid: '1' },
      },
      { StudNam: 'Banu', Gendr: 2, MblNo: null },
      { StudNam: 'Chitra', Gendr: 2, SECTION: '' },
    ]);
    expect(await rows('schoolteacherlist')).toMatchObject([
      { teacher_id: '11', gender: '2', desgination: 'BT Assistant', school_id: '5', attendance_status: '1', Status: 0 },
      { teacher_name: 'Ravi', gender: '1', username: 'school-5', udisecode: '330' },
    ]);
    expect(await rows('Classlist')).toEqual([]);
  });

  it("are a teacher's own sections for a teacher, and the school's are left alone", async () => {
    await logIn(TEACHER);
    for (let time = 0; time < 2; time++) {
      const loading = service.onClassStudentStaffList();
      answer(pupilFile, schoolFile);
      await loading;
    }
    expect(await rows('Classlist')).toMatchObject([{ ClsID: 7, Sectn: 'B' }]);
    expect(await rows('Student')).toMatchObject([{ StudNam: 'Banu' }]);
    expect(await rows('schoolteacherlist')).toHaveLength(2);
    expect(await rows('AllClasslist')).toEqual([]);
  });

  it.each([
    ['a stranger to the school', { ...TEACHER, teacher_id: 77 }, [pupilFile, schoolFile], 1],
    ['a file without its list', TEACHER, [{}, schoolFile], 0],
  ])('stay as they are for %s', async (_, login, bodies, warnings) => {
    await logIn(login);
    await db.replaceRows('schoolteacherlist', [[null, 1, 'Kept', ...Array(11).fill(0)]]);
    const loading = service.onClassStudentStaffList();
    answer(...bodies);
    await loading;
    expect(await rows('schoolteacherlist')).toMatchObject([{ teacher_name: 'Kept' }]);
    expect(warning.mock.calls).toEqual(warnings ? [['No Class List For this Teacher']] : []);
  });

  it('of an earlier login serve until the next one has asked for them, once', async () => {
    await logIn(TEACHER);
    await db.replaceRows('schoolteacherlist', [[null, 1, 'Of the old school', ...Array(11).fill(0)]]);
    const cut = service.listsAreThere();
    await vi.waitFor(() => files().forEach((file) => file.error(new ProgressEvent('error'))), 20_000);
    expect(await cut).toBe(true);
    expect(await rows('schoolteacherlist')).toMatchObject([{ teacher_name: 'Of the old school' }]);

    const asked = service.listsAreThere();
    await vi.waitFor(() => answer(pupilFile, schoolFile), 20_000);
    expect(await asked).toBe(true);
    expect(await rows('schoolteacherlist')).toMatchObject([{ teacher_name: 'Kavitha' }, { teacher_name: 'Ravi' }]);
    expect(await service.listsAreThere()).toBe(true); // asks nobody
  });

  it('of an earlier login end where the teacher has no classes any more', async () => {
    await logIn({ ...TEACHER, teacher_id: 77 });
    await db.replaceRows('schoolteacherlist', [[null, 77, 'Kept', ...Array(11).fill(0)]]);
    await db.replaceRows('Classlist', [[null, 5, 6, 'A', ...Array(11).fill(0)]]);
    const asked = service.listsAreThere();
    await vi.waitFor(() => answer(pupilFile, schoolFile), 20_000);
    expect(await asked).toBe(true);
    expect(await rows('Classlist')).toEqual([]);
  });

  it('are loaded once at a time, and a logout lets go of it', async () => {
    await logIn(TEACHER);
    service.onClassStudentStaffList();
    service.onClassStudentStaffList();
    const [first] = files(); // asked for once
    TestBed.inject(AuthenticationService).appLogout();
    expect(first.cancelled).toBe(true);

    await logIn(SCHOOL_LOGIN);
    const loading = service.onClassStudentStaffList();
    answer(pupilFile, schoolFile);
    await loading;
    expect(await rows('Student')).toHaveLength(3);
  });

  it('are sorted by a field, whatever the letter case', () => {
    const people = [
      { name: 'beta', id: 10 },
      { name: 'Alpha', id: 9 },
      { name: 'Gamma', id: 100 },
    ];
    const sorted = (field: string, order?: 'desc') =>
      people.toSorted(service.compareValues(field, order)).map((row) => row.name);
    expect(sorted('name')).toEqual(['Alpha', 'beta', 'Gamma']);
    expect(sorted('id', 'desc')).toEqual(['Gamma', 'beta', 'Alpha']);
    expect(sorted('unknown')).toEqual(['beta', 'Alpha', 'Gamma']);
  });

  it('keep the last row of each kind where the first one stood', () => {
    const rows = ['A', 'B', 'A'].map((GrNo, id) => ({ GrNo, id }));
    expect(service.unique(rows, ['GrNo']).map((row) => row.id)).toEqual([2, 1]);
  });
});
