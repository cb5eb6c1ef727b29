/*
 * Lets trainers open sessions, each with a code, and lets teachers find a session by its code and
 * join it. Sessions and joinings are two lists, linked by IndxId; the history is built from the
 * first for a trainer and from both for a teacher. A save either changes the session with the same
 * id in place or adds one with a new id and code. Who is asking is taken from the user of the
 * request and not from what is sent.
 */
import type {
  PastTrainingSession,
  TrainingJoining,
  TrainingProgramme,
  TrainingSessionSave,
} from '../../src/app/core/api/training.ts';
import type { Code } from '../../src/app/core/http/envelope.ts';
import { day } from '../department/dates.ts';
import { newId, ok, refuse, room } from '../department/room.ts';
import { schools } from '../core/school.ts';

/** The trainings of this year. */
const programmes: TrainingProgramme[] = [
  { IndxId: 28, ProgramName: 'CRC Meeting - Science, Classes 6 to 8' },
  { IndxId: 23, ProgramName: 'CRC Meeting - Mathematics, Classes 6 to 8' },
  { IndxId: 19, ProgramName: 'CRC Meeting - Primary Classes' },
  { IndxId: 17, ProgramName: 'CRC Meeting - Nomination of Facilitators' },
  { IndxId: 25, ProgramName: 'Pelvar Drosket Training, Classes 4 and 5' },
  { IndxId: '31', ProgramName: 'Spoken English' },
  { IndxId: '32', ProgramName: 'கணினி வழிக் கற்றல் கற்பித்தல் பயிற்சி (Digital Classroom)' },
];

const at = (date: string, time: string) => `${date} ${time}:00`;
/**
 * A date and time without an offset is read as local time and then written in UTC. On a machine at
 * +05:30, 09:30 becomes 04:00 with a Z at the end, so the result depends on the machine's time
 * zone.
 */
const inUtc = (date: string, time: string) => new Date(`${date}T${time}:00`).toISOString();

/** With what the server adds. */
type KeptSession = TrainingSessionSave &
  Pick<PastTrainingSession, 'TrainingDate' | 'Status'> & { TrainerId: Code; UdiseCode: Code; Otp: string };

/** Sessions that trainers have opened, with their codes, and who has joined them. */
export const trainingSessions = room({
  data: (of) => {
    const [school] = of(schools);
    // What is passed in more comes last and replaces the defaults, so each session below names
    // only its differences.
    const session = (IndxId: number, date: string, more: Partial<KeptSession>): KeptSession => ({
      IndxId,
      TrainerId: '9001',
      TrainerName: 'Raghavan E',
      PgrmType: 28,
      PgrmDuration: '1',
      Purpose: '1',
      SchlOtherYn: '1',
      VenueSchlId: school.id,
      UdiseCode: school.udise,
      VenueLocation: school.name,
      VenueDist: school.district_id,
      TrainingDate: date,
      StartTime: at(date, '09:30'),
      EndTime: at(date, '16:30'),
      PgrmCate: '1',
      Status: 'Completed',
      Otp: '',
      ...more,
    });
    const elsewhere = { SchlOtherYn: '2', VenueSchlId: school.id, UdiseCode: '', VenueDist: 3 };
    // Two sessions are completed and one, 503, is pending, so trainer 9001 starts with exactly one
    // open session.
    return {
      schools: of(schools),
      sessions: [
        session(501, day(-40), { Otp: '110442', PgrmType: 17 }),
        session(502, day(-12), { ...elsewhere, Otp: '728103', PgrmType: '32', VenueLocation: 'Town Hall, Vayalur' }),
        session(503, day(), {
          ...elsewhere,
          Otp: '640218',
          PgrmDuration: '2',
          Purpose: '2',
          VenueLocation: 'Block Resource Centre, Vayalur',
          StartTime: inUtc(day(), '09:30'),
          EndTime: inUtc(day(), '13:00'),
          Status: 'Pending',
        }),
      ],
      joined: [{ IndxId: 501, user: '1002', Purpose: '1' }] as { IndxId: Code; user: string; Purpose: Code }[],
    };
  },
  open({ ulor }, data) {
    // Number() lets the id come as text. An unknown school gives an empty code.
    const udiseOf = (id: unknown) => data.schools.find((school) => school.id === Number(id))?.udise ?? '';
    const find = (id: unknown) => data.sessions.find(({ IndxId }) => String(IndxId) === String(id));
    // Program ids are numbers or texts on both sides, hence the comparison as texts: session 501
    // has PgrmType 17 and gets the name 'CRC Meeting - Nomination of Facilitators'. Purpose is
    // passed in because the trainer's and the teacher's may differ.
    const historyRow = (session: KeptSession, Purpose: Code): PastTrainingSession => ({
      TrainingDate: session.TrainingDate,
      PgrmName: programmes.find(({ IndxId }) => String(IndxId) === String(session.PgrmType))?.ProgramName,
      SchOtherYn: Number(session.SchlOtherYn),
      SchlUdiseCode: session.UdiseCode,
      VenueDistrict: session.VenueDist,
      VenueLocation: session.VenueLocation,
      StartTime: session.StartTime,
      EndTime: session.EndTime,
      Purpose,
      Otp: session.Otp,
      Status: session.Status,
    });

    ulor.get('/GetOtpPgrmList', () => ok(programmes));

    ulor.get('/GetTrainProgByTrnrId', ({ user }) => {
      const own = data.sessions.filter(({ TrainerId }) => TrainerId === user['ulor_username']);
      const open = own.find(({ Status }) => Status !== 'Completed');
      if (open) return ok([open]);
      // Three cases: an open session is sent alone, a trainer with completed sessions only is
      // refused, and one without any session gets a blank entry whose IndxId is null.
      return own.length ? refuse('No Data Found') : ok([{ IndxId: null, PgrmCate: '1' }]);
    });

    ulor.post('/TrainingProgSave', ({ body, user }) => {
      const records: TrainingSessionSave = body.records;
      const isElsewhere = records.SchlOtherYn === '2';
      // The day is cut from the start time: '2024-07-05 09:30:00' gives '2024-07-05'. The UDISE
      // code is looked up for a school and left empty for a venue elsewhere.
      const about = {
        ...records,
        TrainingDate: records.StartTime.slice(0, 10),
        UdiseCode: isElsewhere ? '' : udiseOf(records.VenueSchlId),
      };
      const known = find(records.IndxId);
      // The kept object itself is changed, so fields that weren't sent, such as the code, stay as
      // they were.
      if (known) Object.assign(known, about);
      // For a new session the id follows the spread and so replaces the null that was sent. The
      // remainder lies between 0 and 899999, which makes each code six digits long: a new id of
      // 1000 gives 7919000 % 900000 = 719000 and the code 819000. As 7919 shares no factor with
      // 900000, neighbouring ids give different codes.
      const session: KeptSession = known ?? {
        ...about,
        IndxId: newId(),
        TrainerId: user['ulor_username'],
        Otp: String(100000 + ((newId() * 7919) % 900000)),
        Status: 'Pending',
      };
      if (!known) data.sessions.push(session);
      return { dataStatus: true, message: 'Saved Successfully', OTP: session.Otp };
    });

    ulor.get('/GetProgDetByOtp', ({ query }) => {
      // Code, kind of venue, program and venue must all match. The kind decides what Venue means,
      // a school's id for '1' and a district otherwise: 728103 is found with Type '2', Pgrm '32'
      // and Venue '3'.
      const session = data.sessions.find(
        (session) =>
          session.Otp === query['Otp'] &&
          String(session.SchlOtherYn) === query['Type'] &&
          String(session.PgrmType) === query['Pgrm'] &&
          String(session[query['Type'] === '1' ? 'VenueSchlId' : 'VenueDist']) === query['Venue'],
      );
      return session ? ok([session]) : refuse('No session of this program has this OTP here');
    });

    ulor.post('/OtpConnectByRcvr', ({ body, user }) => {
      const { IndxId, Purpose }: TrainingJoining = body.records;
      // Looked up before the push, so that a pair of session and user already in the list isn't
      // added again.
      const joined = data.joined.some((row) => row.IndxId === IndxId && row.user === user['ulor_username']);
      if (joined) return refuse('You have joined this session already');
      data.joined.push({ IndxId, user: user['ulor_username'], Purpose });
      return { dataStatus: true, message: 'Connected Successfully' };
    });

    ulor.get('/GetOtpHistoryByUsr', ({ query, user }) => {
      const own = user['ulor_username'];
      // Type '1' lists the sessions that the user held, with their own purpose. Otherwise it lists
      // those that the user joined, with the purpose given on joining; this needs each joined
      // IndxId to name a session in the list.
      const rows =
        query['Type'] === '1'
          ? data.sessions.filter(({ TrainerId }) => TrainerId === own).map((row) => historyRow(row, row.Purpose))
          : data.joined.filter(({ user }) => user === own).map((row) => historyRow(find(row.IndxId)!, row.Purpose));
      return rows.length ? ok(rows) : refuse('No Data Found');
    });
  },
});
