import settings from '../../src/assets/settings.json' with { type: 'json' };
import { day } from '../department/dates.ts';
import { newId, ok, refuse, room, type Row } from '../department/room.ts';
import { schools } from '../core/school.ts';

const types = [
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
    ] as Row[],
    attended: [{ TchId: '1002', code: '482915' }],
  }),
  open({ ulor, storage }, data) {
    storage.set('brctraining_26082022.json', {
      bucket: settings.uploadsBucket,
      type: 'application/json',
      content: JSON.stringify({ result: types }),
    });

    ulor.get('/TrainerModGet', ({ query }) => {
      const rows = data.sessions.filter(
        (row) => row['TraineId'] === query['TrId'] && row['TrainiDate'] === query['AtDate'],
      );
      return rows.length ? ok(rows) : refuse('No Data Found');
    });
    ulor.post('/TrainerModCUD', ({ body }) => {
      const known = data.sessions.find(({ IndexId }) => String(IndexId) === String(body.records.IndexId));
      const IndexId = newId();
      if (known) Object.assign(known, body.records);
      else data.sessions.push({ ...body.records, IndexId, TrainiCode: String(100000 + ((IndexId * 6151) % 900000)) });
      return { dataStatus: true, message: 'Saved Successfully' };
    });
    ulor.post('/TrainingModCUD', ({ body }) => {
      const { TchId, TrainingCode } = body.records;
      if (!data.sessions.some((row) => row['TrainiCode'] === TrainingCode)) return refuse('Invalid Training Code');
      if (data.attended.some((row) => row.TchId === TchId && row.code === TrainingCode)) {
        return refuse('Attendance has been marked already');
      }
      data.attended.push({ TchId, code: TrainingCode });
      return { dataStatus: true, message: 'Attendance Marked Successfully' };
    });
    ulor.get('/TrainingModGet', ({ query }) => {
      const codes = data.attended.filter(({ TchId }) => TchId === query['TchId']).map(({ code }) => code);
      const rows = data.sessions.filter((row) => codes.includes(row['TrainiCode']));
      const name = (row: Row) => types.find(({ IndexId }) => String(IndexId) === String(row['TrainiType']))?.TranNme;
      return rows.length ? ok(rows.map((row) => ({ ...row, TrNme: name(row) }))) : refuse('No Data Found');
    });
  },
});
