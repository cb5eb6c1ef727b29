/*
 * Keeps training sessions with their codes and records which teachers have entered a code. A
 * trainer saves a session, which gets its code here; a teacher posts that code to be marked as
 * present and can then list the trainings attended. The code is the link between the two lists, so
 * it has to stay the same once teachers have used it.
 */
import type {
  AttendedTraining,
  TraineeAttendance,
  TrainerSession,
  TrainingType,
} from '../../src/app/core/api/training.ts';
import type { Code } from '../../src/app/core/http/envelope.ts';
import settings from '../../src/assets/settings.json' with { type: 'json' };
import { day } from '../department/dates.ts';
import { newId, ok, refuse, room } from '../department/room.ts';
import { schools } from '../core/school.ts';

/**
 * Serves two ends: it is stored as a JSON file for clients, and it gives the names in
 * TrainingModGet. One id is a text, so lookups compare ids as texts.
 */
const types: TrainingType[] = [
  { IndexId: 1, TranNme: 'BRC Level Training' },
  { IndexId: 2, TranNme: 'CRC Level Training' },
  { IndexId: '3', TranNme: 'பள்ளி அளவிலான பயிற்சி (School Level Training)' },
];

/** Training sessions with their unique codes, and who has entered them. */
export const trainingAttendance = room({
  data: (of) => ({
    sessions: [
      {
        IndexId: 61,
        TraineId: '9001',
        TrainiDate: day(),
        TrainiVenue: of(schools)[0].udise,
        TrainiType: 2,
        TrainiBatch: '1',
        TrainiStartTime: `${day()}T09:30:00`,
        TrainiEndTime: `${day()}T12:30:00`,
        TrainiCode: '482915',
      },
    ] as TrainerSession[],
    attended: [{ TchId: '1002', code: '482915' }] as { TchId: Code; code: Code }[],
  }),
  open({ ulor, storage }, data) {
    storage.set('brctraining_26082022.json', {
      bucket: settings.uploadsBucket,
      type: 'application/json',
      content: JSON.stringify({ result: types }),
    });

    ulor.get('/TrainerModGet', ({ query }) => {
      // Trainer and date must both match exactly.
      const rows = data.sessions.filter((row) => row.TraineId === query['TrId'] && row.TrainiDate === query['AtDate']);
      return rows.length ? ok(rows) : refuse('No Data Found');
    });
    ulor.post('/TrainerModCUD', ({ body }) => {
      const session: TrainerSession = body.records;
      const known = data.sessions.find(({ IndexId }) => String(IndexId) === String(session.IndexId));
      const IndexId = newId();
      // A known session is updated in place and keeps its code unless the request sends another.
      if (known) Object.assign(known, session);
      else data.sessions.push({ ...session, IndexId, TrainiCode: String(100000 + ((IndexId * 6151) % 900000)) });
      return { dataStatus: true, message: 'Saved Successfully' };
    });
    ulor.post('/TrainingModCUD', ({ body }) => {
      const { TchId, TrainingCode }: TraineeAttendance = body.records;
      // The code has to exist before the check for a repeat, so a wrong code gets its own message.
      if (!data.sessions.some((row) => row.TrainiCode === TrainingCode)) return refuse('Invalid Training Code');
      if (data.attended.some((row) => row.TchId === TchId && row.code === TrainingCode)) {
        return refuse('Attendance has been marked already');
      }
      data.attended.push({ TchId, code: TrainingCode });
      return { dataStatus: true, message: 'Attendance Marked Successfully' };
    });
    ulor.get('/TrainingModGet', ({ query }) => {
      // Goes from the teacher to the codes and from these to the sessions, so the result follows
      // the order of the sessions, not that of attendance.
      const codes = data.attended.filter(({ TchId }) => TchId === query['TchId']).map(({ code }) => code);
      const rows = data.sessions.filter((row) => codes.includes(row.TrainiCode));
      const name = (row: TrainerSession) =>
        types.find(({ IndexId }) => String(IndexId) === String(row.TrainiType))?.TranNme;
      const found = rows.map((row): AttendedTraining => ({ ...row, TrNme: name(row) }));
      return found.length ? ok(found) : refuse('No Data Found');
    });
  },
});
