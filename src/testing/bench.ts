import { createApplication } from '@angular/platform-browser';
import { appConfig } from '../app/app.config';
import { OfflineQueueService } from '../app/assessment/framework/offline-queue.service';
import { JsonService } from '../app/core/school/json.service';
import { AuthenticationService } from '../app/core/session/authentication.service';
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

/** Leaves results waiting; `sendResults` sends them. */
async function recordResults(count: number) {
  const { injector } = await createApplication(appConfig(settings));
  await injector.get(AuthenticationService).login({ records: { ulor_username: '1002', ulor_password: 'sandbox' } });
  const queue = injector.get(OfflineQueueService);
  await queue.add('remaingusersummative', Array.from({ length: count }, resultOf));
  Object.assign(globalThis, { sendResults: () => queue.sendAll('remaingusersummative') });
}

/** As a test by questions leaves it. */
const resultOf = (_: unknown, user_id: number) => ({
  user_id,
  assess_id: 1,
  status_of_assessed: 'Assessed',
  questionset: {
    value_set: Array.from({ length: 9 }, (_, question_id) => ({
      question_id,
      pass: true,
      answer: { 1: 'option_1', 2: 'option_2', 3: 'option_3' },
      correct_answer: { 1: 'option 1', 2: 'option 2', 3: 'option 3' },
      score: 3,
      grade: '1',
    })),
  },
});

Object.assign(globalThis, { loadRoster, recordResults });
