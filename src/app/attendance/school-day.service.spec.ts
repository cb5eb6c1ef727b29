import { TestBed } from '@angular/core/testing';
import { testEnvironment } from '../../testing/environment';
import { GraphqlService } from '../core/http/graphql.service';
import { UserSessionService } from '../core/session/user-session.service';
import { SqliteDbService } from '../core/storage/sqlite-db.service';
import { SchoolDayService } from './school-day.service';

it('A declaration that arrives after midnight does not hold for the new day', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 2, 5, 23, 59) });
  const ask = async () => {
    vi.setSystemTime(new Date(2026, 2, 6, 0, 1));
    return { dataStatus: true, result: { getAttendanceschoolopen: { partial_yn: '1' } } };
  };
  TestBed.configureTestingModule({ providers: [testEnvironment, { provide: GraphqlService, useValue: { ask } }] });
  TestBed.inject(UserSessionService).create({ ulor_username: 'school-5', ulor_usertype: 1, school_id: 5 });
  const db = TestBed.inject(SqliteDbService);
  await db.initDatabase();
  try {
    expect(await TestBed.inject(SchoolDayService).find()).toBeNull();
    expect(await db.getExistData('TodayStatus', 5, 'SchlId')).toMatchObject([
      { TodayDate: '05-03-2026', Partialyn: 1 },
    ]);
  } finally {
    vi.useRealTimers();
    await db.removeDatabase();
  }
});
