import type {
  ListedNeverEnrolled,
  NeverEnrolledLists,
  NeverEnrolledRecord,
  SurveyDayCheck,
} from '../../src/app/core/api/oosc.ts';
import type { Code } from '../../src/app/core/http/envelope.ts';
import { day } from '../department/dates.ts';
import { newId, ok, refuse, room } from '../department/room.ts';

/** A day check, and the child that it found. */
type Survey = ListedNeverEnrolled & Partial<SurveyDayCheck>;

/** A saved child; `teacher_id` is who surveyed it. */
const child = (id: number, teacher_id: number, more: Survey): Survey => ({
  id,
  IndxID: id,
  teacher_id,
  district_id: '',
  dropout_reason: 1,
  student_name: 'Muthu',
  gender: '1',
  address: '4, Lake Side, Thenmalai',
  dob: '2015-03-04',
  SurveyDate: day(-id),
  phone_number: '5100000001',
  phone_no: '0',
  aadhar_no: '0',
  alternative_mobile_no: '0',
  mobileno_parent: '9100000001',
  da_yn: '2',
  sch_willing_yn: '2',
  child_support: '2',
  survey_photo: '',
  ...more,
});

const sampleChildren = () => [
  child(1, 1002, {}),
  child(2, 1002, { student_name: 'Ponni', gender: 2, phone_number: null, SurveyDate: null }),
  child(3, 1002, { student_name: 'A day check without a child', dropout_reason: null }),
  child(4, 9001, { student_name: 'Kayal', gender: '3', da_yn: '1', da_type: 6 }),
  child(5, 9001, { student_name: 'Somebody of whom little is known', gender: '', phone_number: '' }),
];

/** Children who never went to a school. A day check makes a row, which the child's record then completes. */
export const neverEnrolled = room({
  data: () => ({ rows: sampleChildren() }),
  open({ ulor }, data) {
    /** A school's own login has no teacher. */
    const by = (teacher: unknown) => (row: Survey) => String(row.teacher_id ?? '') === String(teacher ?? '');

    ulor.get('/OOSCNvrEnrlStudListPhaseTwo', ({ query }) => {
      const isOwn = by(query['TchrId']);
      const complete = data.rows.filter((row) => !row.identify_child_yn || row.student_name);
      const lists: NeverEnrolledLists = {
        my_survey: complete.filter(isOwn),
        my_dist_survey: complete.filter((row) => !isOwn(row)),
      };
      return ok(lists);
    });

    ulor.get('/OoscNvrEnrollGet', ({ query }) => {
      const checks = data.rows.filter((row) => row.identify_child_yn && by(query['TchrId'])(row));
      return checks.length ? ok(checks.toReversed()) : refuse('No Data Found');
    });

    ulor.post('/OoscNvrEnrollSave', ({ body, user }) => {
      const record: SurveyDayCheck | NeverEnrolledRecord = body.records;
      if ('identify_child_yn' in record) {
        const id = newId();
        data.rows.push({ ...record, id, IndxID: id });
        return ok([], { message: 'Inserted Successfully' });
      }
      const known = data.rows.find((row) => String(row.id) === String(record.id));
      if (!known) return refuse('No day check for this child');
      Object.assign(known, record, { teacher_id: known.teacher_id ?? (user['teacher_id'] as Code), SurveyDate: day() });
      return ok([], { message: 'Saved Successfully' });
    });
  },
});
