import { TestBed } from '@angular/core/testing';
import { testEnvironment } from '../../testing/environment';
import { GraphqlService } from '../core/http/graphql.service';
import { UserSessionService } from '../core/session/user-session.service';
import { KeyValueStoreService } from '../core/storage/key-value-store.service';
import { SqliteDbService } from '../core/storage/sqlite-db.service';
import { SchoolDayService } from './school-day.service';

describe('The day of a school', () => {
  const ask = vi.fn(async () => ({ dataStatus: true, result: { getAttendanceschoolopen: { partial_yn: '1' } } }));
  let schoolDay: SchoolDayService;
  let db: SqliteDbService;

  beforeEach(async () => {
    ask.mockClear();
    TestBed.configureTestingModule({ providers: [testEnvironment, { provide: GraphqlService, useValue: { ask } }] });
    await TestBed.inject(KeyValueStoreService).clear({ keepUnsent: true }); // as each login does
    TestBed.inject(UserSessionService).create({ ulor_username: 'school-5', ulor_usertype: 1, school_id: 5 });
    schoolDay = TestBed.inject(SchoolDayService);
    db = TestBed.inject(SqliteDbService);
    await db.initDatabase();
  });
  afterEach(() => db.removeDatabase());

  it('does not hold for the new one, when it arrives after midnight', async () => {
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 2, 5, 23, 59) });
    ask.mockImplementationOnce(async () => {
      vi.setSystemTime(new Date(2026, 2, 6, 0, 1));
      return { dataStatus: true, result: { getAttendanceschoolopen: { partial_yn: '1' } } };
    });
    try {
      expect(await schoolDay.find()).toBeNull();
      expect(await db.getExistData('TodayStatus', 5, 'SchlId')).toMatchObject([
        { TodayDate: '05-03-2026', Partialyn: 1 },
      ]);
    } finally {
      vi.useRealTimers();
    }
  });

  it('is asked for once by each login, whatever an earlier one has left', async () => {
    await db.replaceRows('TodayStatus', [[null, 5, 2, '05-03-2020', ...Array(16).fill(0)]]);
    for (let i = 0; i < 2; i++) expect(await schoolDay.find()).toMatchObject({ Partialyn: 1 });
    expect(ask).toHaveBeenCalledTimes(1);
  });
});
