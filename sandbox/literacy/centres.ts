/*
 * Plays the older literacy endpoints: lookup lists, learners and volunteers of a centre, counts
 * for each centre, and the attendance of one session. People are kept in two separate sets of
 * tables, and a request picks its set by the full table name that it sends. Saved rows go into the
 * same arrays that the lists, counts and attendance read, so a change shows in the next answer.
 * The session is a single value in the room's data: it starts undefined, is filled by the first
 * save and then refuses others.
 */
import type {
  EnrollmentCount,
  EnrollmentLearnerRecord,
  EnrollmentVolunteerRecord,
  ListedLearner,
  ListedVolunteer,
  SessionAnswer,
  SessionAttendance,
} from '../../src/app/core/api/literacy.ts';
import { blocks } from '../core/places.ts';
import { schools } from '../core/school.ts';
import { ok, refuse, room, save } from '../department/room.ts';

/** The table that a row is in isn't in the row. */
type Learner = Omit<EnrollmentLearnerRecord, 'tbl_nam' | 'log_tbl_nam'>;
/**
 * A volunteer's row also lacks the fields in Unasked, so neither the sample rows nor the code that
 * reads them has to supply them.
 */
type Volunteer = Omit<EnrollmentVolunteerRecord, 'tbl_nam' | 'log_tbl_nam' | Unasked>;
type Unasked = 'OrgTyp' | 'OrgNam' | 'E_UG' | 'E_PG' | 'Profsnl';

/** Lists tell no more of people than this. */
const listedLearner = ({ SchlID, IndxID, StudNam, Gendr, Mobile }: Learner): ListedLearner => ({
  ...{ SchlID, IndxID, StudNam, Gendr, Mobile },
});
/**
 * The fields are picked by name, so a field added to Volunteer stays out of the lists until it is
 * added here. The whole row is answered by /TeachData alone.
 */
const listedVolunteer = ({ SchlID, IndxID, TeachNam, Gendr, MblNo }: Volunteer): ListedVolunteer => ({
  ...{ SchlID, IndxID, TeachNam, Gendr, MblNo },
});

/**
 * These are the endings of the table names and also the keys of sets: 'students_non_formal_slp'
 * belongs to '_slp'. Another set needs only another ending here.
 */
const SETS = ['', '_slp'];

/**
 * Builds a full row from the few values that differ; more is spread last, so it wins over the
 * defaults. The mobile number is put together as text, and a two-digit IndxID such as 11 gives the
 * ten digits 6000001011.
 */
const learner = (
  IndxID: number,
  SchlID: number,
  StudNam: string,
  Gendr: string | number,
  more: Partial<Learner> = {},
): Learner => ({
  IndxID,
  SchlID,
  StudNam,
  Gendr,
  Aadhar: 0,
  Mobile: `60000010${IndxID}`,
  Address: '14, Canal Street',
  DistrictId: 1,
  Pincode: 600301,
  SocialCategory: '3',
  Disability: 0,
  DOJ: '2025-08-01T00:00:00',
  ParentType: 3,
  ParentName: 'Selvam',
  NativeDistrictId: '0',
  MotherTongue: 16,
  AcademicQualify: '0',
  AGE: 52,
  ...more,
});

/**
 * Here the number is a sum, not text: IndxID 21 gives 6000002021, the same number that the
 * attendance answer shows for Anitha K.
 */
const volunteer = (IndxID: number, SchlID: number, TeachNam: string, Gendr: string): Volunteer => ({
  IndxID,
  SchlID,
  TeachNam,
  Gendr,
  Aadhar: '0',
  MblNo: 6000002000 + IndxID,
  Email: '0',
  StaffJoin: '2025-07-01',
  Academic: 3,
  SclCategory: '3',
  VolunteerCategory: '1',
  AGE: 24,
});

/** The tables of one set: a village with people, a town with one teacher. */
const tables = () => ({
  learners: [
    learner(11, 4101, 'Murugan', '1'),
    learner(12, 4101, 'Muthulakshmi Balasubramaniyan Chidambaranathan', 2, { Aadhar: '700070007000' }),
    learner(13, 4101, 'Arulmozhi', '0'),
  ],
  volunteers: [volunteer(21, 4101, 'Anitha K', '2'), volunteer(22, 4102, 'Kathir', '1')],
});

/**
 * Makes the rows of a lookup list, with codes that count up from first. With 'IndxID' and
 * 'SocialCat', the text 'SC' becomes a row with IndxID 1 and 'ST' one with 2, so the order of the
 * names decides their codes.
 */
const named = (id: string, name: string, names: string[], first = 1) =>
  names.map((text, index) => ({ [id]: index + first, [name]: text }));

/** The older enrolment: literacy centres by block, who learns and teaches there, and who came to a session. */
export const literacyCentres = room({
  data(of) {
    // tables is called once for each set, so the sets share no arrays and a row saved in one
    // doesn't appear in the other.
    const sets = Object.fromEntries(SETS.map((set) => [set, tables()]));
    // Block 11 gets no made-up centre. Every other block gets one with the id 5000 plus its own,
    // so block 12 would have centre 5012.
    const others = blocks.filter(({ id }) => id !== 11);
    return {
      centres: [
        ...of(schools).map(({ id, name, block_id }) => ({ id, name, block_id })),
        ...others.map(({ id, name }) => ({ id: 5000 + id, name: `Literacy Centre, ${name}`, block_id: id })),
      ],
      // Cuts the common part off the table name and uses the ending as the key. The name must
      // belong to one of the sets, as there is no fallback.
      learners: (table: string) => sets[table.replace('students_non_formal', '')].learners,
      volunteers: (table: string) => sets[table.replace('teacher_volunteers', '')].volunteers,
      /** The session that was saved last. */
      session: undefined as SessionAttendance | undefined,
    };
  },
  open({ web, olderAttendance }, data) {
    const { centres, learners, volunteers } = data;
    // Takes the rows of one centre. Both sides become text, because a row may hold 4101 where the
    // query holds '4101'.
    const at = <T extends Learner | Volunteer>(rows: T[], centre: string) =>
      rows.filter(({ SchlID }) => String(SchlID) === String(centre));
    // Gives a list, as the detail pages get one too; an unknown id gives an empty list and not a
    // refusal.
    const one = <T extends Learner | Volunteer>(rows: T[], id: string) =>
      rows.filter(({ IndxID }) => String(IndxID) === id);

    // The pages know centres as schools, so the fields are renamed here. A block without centres
    // gets an empty list.
    web.get('/schoolVolunteerList', ({ query }) => {
      const found = centres.filter(({ block_id }) => String(block_id) === query['block_id']);
      return ok(found.map(({ id, name }) => ({ school_id: id, school_name: name })));
    });
    // This list and the next one travel in a data field beside empty records, while
    // /getAcademicDet passes its rows as the records themselves.
    web.get('/getDiffAbled', () => ok([], { data: named('DACode', 'DAName', ['Low vision', 'Hearing', 'Movement']) }));
    web.get('/getSocialCategry', () =>
      ok([], { data: named('IndxID', 'SocialCat', ['SC', 'ST', 'BC', 'MBC', 'Others']) }),
    );
    web.get('/getAcademicDet', () =>
      ok(named('IndxID', 'AcadmicTeachr', ['SSLC', 'Higher Secondary', 'Graduate', 'Post Graduate'])),
    );

    web.get('/studentVolunteerlist', ({ query }) =>
      ok({ students_non_formal: at(learners(query['snf_tl']), query['school_id']).map(listedLearner) }),
    );
    web.get('/volunteersList', ({ query }) =>
      ok({ teacher_volunteers: at(volunteers(query['tl']), query['schl_id']).map(listedVolunteer) }),
    );
    web.get('/StudData', ({ query }) => ok(one(learners(query['snf_tl']), query['id'])));
    web.get('/TeachData', ({ query }) => ok(one(volunteers(query['tv_tl']), query['id'])));
    web.get('/TeachStudCount', ({ query }) => {
      // The ids of the centres are matched with SchlID in the chosen tables. The two table names
      // come separately, so each count follows its own parameter.
      const counted = centres.map(({ id, name, block_id }): EnrollmentCount => ({
        BlckID: block_id,
        SchlID: id,
        SchlNam: name,
        TeachCount: at(volunteers(query['tv_tl']), String(id)).length,
        StudCount: at(learners(query['snf_tl']), String(id)).length,
      }));
      // One of the two counts is enough: a centre with one volunteer and no learner stays, and
      // only those with neither are dropped.
      return ok(counted.filter(({ TeachCount, StudCount }) => TeachCount || StudCount));
    });
    web.post('/studentVolunteer', ({ body: { students_non_formal } }) => {
      // Each row names its own table, so one request may fill both sets. The two table names are
      // taken off before saving, as the stored type has no place for them.
      for (const { tbl_nam, log_tbl_nam, ...row } of students_non_formal) save(learners(tbl_nam), row, 'IndxID');
      return ok([], { message: 'Learner Saved Successfully' });
    });
    web.post('/teacherVolunteer', ({ body: { teacher_volunteers } }) => {
      for (const { tbl_nam, log_tbl_nam, ...row } of teacher_volunteers) save(volunteers(tbl_nam), row, 'IndxID');
      return ok([], { message: 'Volunteer Saved Successfully' });
    });

    /** As the session's pages read it: open until it was saved. */
    const attendance = () => {
      // Read anew at each request, so the answer changes from open to saved as soon as the post
      // handler has set the session.
      const { session } = data;
      // The session takes every learner of this one table, whatever the centre.
      const list = learners('students_non_formal');
      // Each learner's row repeats the data of the session, including the complete list of absent
      // learners and not just that learner's own mark.
      const people = list.map(({ SchlID, IndxID, StudNam, Gendr, Mobile }) => ({
        SchoolId: SchlID,
        StudId: IndxID,
        StdName: StudNam,
        Gender: Gendr,
        Mobile,
        StudentAbsentList: session?.StudentAbsentList ?? '',
        SchName: centres[0].name,
        HMName: 'Selvam M',
        HMMobile: '6000003001',
        VolunteerName: 'Anitha K',
        VolunteerGender: 2,
        VolunteerMobil: '6000002021',
      }));
      // Before the save Status is the text '0' and the numbers present are zero; afterwards Status
      // is the number 1. MalePresent is turned into text while FemalePresent keeps the type it was
      // saved with, so readers must accept both.
      const counts = {
        Status: session ? 1 : '0',
        MalePresent: String(session?.MalePresent ?? 0),
        FemalePresent: session?.FemalePresent ?? 0,
        total_Male: 1,
        total_Female: 1,
        TotalStrength: list.length,
        VolunteerAttenace: session?.VolunteerAttendance ?? 0,
        Batch: session?.Batch,
      };
      return ok({ Volunteer_data: people, Attentance_data: [counts] } satisfies SessionAnswer);
    };
    // Other user types get a good answer with empty lists, not a refusal.
    const none = () => ok({ Volunteer_data: [], Attentance_data: [] });
    // The query carries the type as text. In login.ts the sample teachers have the usertype 14.
    const isVolunteer = (type: string) => type === '14';
    web.get('/GetvolunteerAttentnance', ({ query }) => (isVolunteer(query['ulor_usertype']) ? attendance() : none()));
    web.get('/GetAttentnancedtails', ({ query }) => (isVolunteer(query['ulor_usertype']) ? attendance() : none()));
    web.post('/SavevolunteerAttentnance', ({ body: { records } }) => {
      // There is one session for the whole room, so the first save stands and a later one changes
      // nothing.
      if (data.session) return refuse('The session is saved already');
      data.session = records;
      return ok([], { message: 'Attendance Saved Successfully' });
    });
    // Answers a plain object of its own shape, without going through ok.
    olderAttendance.get('/app_info', () => ({ dataStatus: 1, records: { version: '4.2' } }));
  },
});
