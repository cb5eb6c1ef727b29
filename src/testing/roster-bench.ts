import { createApplication } from '@angular/platform-browser';
import { appConfig } from '../app/app.config';
import { JsonService } from '../app/core/school/json.service';
import { UserSessionService } from '../app/core/session/user-session.service';
import { insertsInto, SqliteDbService } from '../app/core/storage/sqlite-db.service';
import settings from '../assets/settings.json';

const SCHOOL = { ulor_usertype: 1, ulor_username: 'bench', school_id: 4102, udise_code: 1 };

/** The app's services without its pages: `npm run bench` calls this in the browser. Gives milliseconds. */
async function loadRoster() {
  const { injector } = await createApplication(appConfig(settings));
  const db = injector.get(SqliteDbService);
  const lists = injector.get(JsonService);
  injector.get(UserSessionService).create(SCHOOL);
  await db.initDatabase();

  const load = await time(() => lists.onClassStudentStaffList());
  const pupils = (await db.getDataLocalDB('SELECT * FROM Student'))!.rows.map((row) => Object.values(row));
  await db.getDataLocalDB('DELETE FROM Student');
  const inserts = await time(() => db.bulkInsert(insertsInto('Student', pupils)));
  await db.removeDatabase();
  return { pupils: pupils.length, load, inserts };
}

async function time(task: () => Promise<unknown>) {
  const start = performance.now();
  await task();
  return performance.now() - start;
}

Object.assign(globalThis, { loadRoster });
