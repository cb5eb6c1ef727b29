import { TestBed } from '@angular/core/testing';
import { testEnvironment } from '../../../testing/environment';
import type { AttendanceMark } from '../../core/api/attendance';
import { UserSessionService } from '../../core/session/user-session.service';
import { SqliteDbService } from '../../core/storage/sqlite-db.service';
import { inOrder } from './rte-marks';
import { isSent, RteTablesService } from './rte-tables.service';

const TODAY = new Date().toLocaleDateString('sv');
const YESTERDAY = '2020-03-04';

const pupil = (ULOR_ID: number, Section: string, Gender: unknown = 1) => ({
  ...{ Cls: 3, Section, Name: `Pupil ${ULOR_ID}`, Gender, MblNmbr: '5', ULOR_ID },
});
const stored = (person: number, SECTION: string, PRST_ABST: string, family = 'RTE') =>
  ({ ATT_ESK: `${family}#${TODAY}#1#${person}`, CLASS: '3', SECTION, PRST_ABST, EUser: 'other' }) as AttendanceMark;
const section = (Sectn: string) => ({ SchlD: 5, ClsID: '3', Sectn, session: 1 });

describe('The marks of pupils with free places', () => {
  let tables: RteTablesService;
  /** The present and absent of each section, false for one that is not sent. */
  const sections = async (day = TODAY) => {
    const counts = (await tables.sections()).map((row) => [
      row['Sectn'],
      isSent(row, day) && `${row['present']}+${row['absent']}`,
    ]);
    return Object.fromEntries(counts);
  };
  const marked = async (name: string, day = TODAY) =>
    (await tables.markedPupils(section(name), day)).map((row) => [row['UNIQUEID'], row['AttendanceStatus']]);

  beforeEach(async () => {
    TestBed.configureTestingModule({ providers: [testEnvironment] });
    TestBed.inject(UserSessionService).create({ ulor_username: 'school-5', ulor_usertype: 1, school_id: 5 });
    await TestBed.inject(SqliteDbService).initDatabase();
    tables = TestBed.inject(RteTablesService);
    await tables.replacePupils([pupil(1, 'A'), pupil(2, 'A'), pupil(3, 'B')], undefined, TODAY);
  });
  afterEach(() => TestBed.inject(SqliteDbService).removeDatabase());

  it('are taken over from the store, of their family only', async () => {
    const marks = [stored(1, 'A', '1'), stored(2, 'A', '2'), stored(3, 'B', '1', 'STU')];
    await tables.takeOver([3], marks, TODAY);
    await tables.takeOver([3], marks, TODAY);
    expect(await sections()).toEqual({ A: '1+1', B: false });
    expect(await marked('A')).toEqual([
      ['1', '1'],
      ['2', '2'],
    ]);
    expect(await sections('2099-01-01')).toEqual({ A: false, B: false });
  });

  it('count as sent again when the list was empty for a while', async () => {
    const marks = [stored(1, 'A', '1'), stored(2, 'A', '2')];
    await tables.takeOver([3], marks, TODAY);
    await tables.replacePupils([], undefined, TODAY);
    await tables.replacePupils([pupil(1, 'A'), pupil(2, 'A')], undefined, TODAY);
    await tables.takeOver([3], marks, TODAY);
    expect(await sections()).toEqual({ A: '1+1' });
  });

  it('leave a section open until the store has every pupil, with those that are there filled in', async () => {
    const begun = async () => (await tables.pupils(section('A'), TODAY)).map((row) => String(row['PRST_ABST']));
    await tables.takeOver([3], [stored(2, 'A', '2')], TODAY);
    expect(await sections()).toEqual({ A: false, B: false });
    expect([await marked('A'), await begun()]).toEqual([[], ['1', '2']]);
    expect((await tables.pupils(section('A'), '2099-01-01')).map((row) => row['PRST_ABST'])).toEqual(['1', '1']);
    await tables.takeOver([3], [stored(1, 'A', '1'), stored(2, 'A', '2')], TODAY);
    expect(await sections()).toEqual({ A: '1+1', B: false });
  });

  it('that still have to go out from here outlast a new list and what the store has', async () => {
    await tables.keepMarks(section('A'), [{ UNIQUEID: 1, PRST_ABST: '2' }], TODAY);
    await tables.markArrived(section('A'), 1, '2', TODAY); // its summary hasn't
    await tables.replacePupils([pupil(1, 'A'), pupil(3, 'B')], undefined, TODAY);
    await tables.takeOver([3], [stored(1, 'A', '1'), stored(3, 'B', '1')], TODAY);
    expect(await sections()).toEqual({ A: false, B: '1+0' });
    expect(await marked('A')).toEqual([['1', '2']]);

    await tables.sectionArrived(section('A'), [{ AttendanceStatus: '2' }], TODAY);
    await tables.replacePupils([pupil(1, 'A')], undefined, TODAY);
    expect(await sections()).toEqual({ A: '0+1' });
  });

  it('that have not gone out outlast the pupil in the list, and the section', async () => {
    await tables.keepMarks(section('A'), [{ UNIQUEID: 1, PRST_ABST: '2' }], TODAY);
    await tables.replacePupils([pupil(1, 'B')], undefined, TODAY);
    expect(await sections()).toEqual({ A: false, B: false });
    expect(await marked('A')).toEqual([['1', '2']]);
    await tables.sectionArrived(section('A'), [{ AttendanceStatus: '2' }], TODAY);
    await tables.replacePupils([pupil(1, 'B')], undefined, TODAY);
    expect(await sections()).toEqual({ B: false });
  });

  it('can be taken when the store knows only pupils who have left the section', async () => {
    await tables.takeOver([3], [stored(9, 'A', '1')], TODAY);
    expect(await tables.keepMarks(section('A'), [{ UNIQUEID: 1, PRST_ABST: '2' }], TODAY)).toBe(true);
    expect(await marked('A')).toEqual([['1', '2']]);
    expect(await tables.hasArrived(section('A'), TODAY)).toBe(false);
  });

  it('are kept once a day, and told of once when their day has passed', async () => {
    const pupils = [{ UNIQUEID: 1, PRST_ABST: '1' }];
    expect(await tables.keepMarks(section('A'), pupils, YESTERDAY)).toBe(true);
    expect(await tables.keepMarks(section('A'), pupils, YESTERDAY)).toBe(false);
    expect(await tables.keepMarks(section('A'), pupils, TODAY)).toBe(true);
    expect(await tables.missed(section('A'))).toMatchObject([{ day: '04-03-2020', count: 1 }]);
    expect(await tables.missed(section('A'))).toEqual([]);
    expect(await tables.missed(section('B'))).toEqual([]);
  });

  it('are asked for boys first, then girls; others are only counted', () => {
    const pupils = [
      ['Ada', 2],
      ['Cem', '1'],
      ['abel', 1],
      ['Bo', 1],
      ['Eli', 3],
    ].map(([StudNam, Gendr]) => ({ StudNam, Gendr }));
    const { list, ...counts } = inOrder(pupils);
    expect(list.map((row) => row['StudNam'])).toEqual(['Bo', 'Cem', 'abel', 'Ada']);
    expect(counts).toEqual({ total: 5, boys: 3, girls: 1 });
  });
});
