/*
 * Runs the refresh of a section's screening summaries against a real device database, with the
 * server's list and the change counter of the screenings mocked. Each test starts from the same
 * four summaries, lets the server answer, and compares the rows left afterwards. A row's date
 * reads "kept" or "server", which tells where it came from.
 */
import { TestBed } from '@angular/core/testing';
import { testEnvironment } from '../../../testing/environment';
import { UlorService } from '../../core/api/ulor.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { SqliteDbService } from '../../core/storage/sqlite-db.service';
import { ScreeningsService } from './screenings.service';
import { SummariesService } from './summaries.service';

const SECTION = { schoolid: 5, class: 7, section: 'B' };

describe("The server's list of who is screened", () => {
  const changes = vi.fn(() => 0);
  const HealthScrngStdntGet = vi.fn();
  let db: SqliteDbService;

  /** A summary: pupil, class, section, state and the day of the screening. */
  const summary = (pupil: number, classId: number, section: string, state: string) => [
    null,
    pupil,
    'kept',
    5,
    section,
    classId,
    1,
    state,
    0,
    1,
    0,
    0,
    0,
  ];
  const answer = (...pupils: number[]) => ({
    dataStatus: 1,
    result: pupils.map((StdntId) => ({ StdntId, ScrngDate: 'server', SchoolId: 5, StudentClass: 7, pmoa: 1 })),
  });
  // Gives whether the answer was taken, then one text per row by pupil: "3 server 3" is pupil 3,
  // replaced from the server, in state 3.
  const refresh = async () => {
    const isTaken = !!(await TestBed.inject(SummariesService).refresh(SECTION))?.dataStatus;
    const { rows } = (await db.getDataLocalDB('SELECT * FROM healthStdScrnDetails ORDER BY StudId'))!;
    return [isTaken, ...rows.map((row) => `${row['StudId']} ${row['ScreenDate']} ${row['serverSts']}`)];
  };

  beforeEach(async () => {
    // Also empties the queues of once-only answers, so none left over reaches the next test.
    vi.resetAllMocks();
    TestBed.configureTestingModule({
      providers: [
        testEnvironment,
        { provide: UlorService, useValue: { HealthScrngStdntGet } },
        { provide: ScreeningsService, useValue: { changes } },
      ],
    });
    TestBed.inject(UserSessionService).create({ ulor_username: '1003' });
    db = TestBed.inject(SqliteDbService);
    await db.initDatabase();
    await db.replaceRows('healthStdScrnDetails', [
      summary(1, 7, 'B', '3'),
      summary(2, 7, 'B', '2'),
      summary(3, 6, 'A', '3'), // has moved to this section since
      summary(4, 6, 'A', '3'),
    ]);
  });
  afterEach(() => db.removeDatabase());

  it('takes the place of the kept one, but for what waits to be sent, and has each pupil once', async () => {
    // Pupil 1 is of this section but not in the list, so the row goes; 4 is of another section and
    // stays.
    HealthScrngStdntGet.mockResolvedValue(answer(2, 3, 5, 5));
    expect(await refresh()).toEqual([true, '2 kept 2', '3 server 3', '4 kept 3', '5 server 3']);
  });

  it("drops what was begun here of a pupil who was screened on another phone, and no one else's", async () => {
    // Only 5 loses the answers: 1 and 2 have a summary here already, and 6 isn't in the list.
    const kept = [1, 2, 5, 6].map((pupil) => [null, 5, pupil, 1, '2', 1]);
    await db.replaceRows('health_screen_ques', kept);
    HealthScrngStdntGet.mockResolvedValue(answer(1, 2, 5));
    await refresh();
    const { rows } = (await db.getDataLocalDB('SELECT StuId FROM health_screen_ques', []))!;
    expect(rows.map((row) => Number(row['StuId']))).toEqual([1, 2, 6]);
  });

  it('changes nothing when it is refused, or was made before the latest screening', async () => {
    HealthScrngStdntGet.mockResolvedValueOnce({ dataStatus: false });
    expect(await refresh()).toEqual([false, '1 kept 3', '2 kept 2', '3 kept 3', '4 kept 3']);
    // The counter moves from 0 to 1 while the first list is under way, so that empty list is
    // dropped and a second one asked for. Had it counted, pupil 1 would be gone.
    changes.mockReturnValueOnce(0).mockReturnValue(1);
    HealthScrngStdntGet.mockResolvedValueOnce(answer()).mockResolvedValueOnce(answer(1));
    expect(await refresh()).toEqual([true, '1 server 3', '2 kept 2', '3 kept 3', '4 kept 3']);
  });
});
