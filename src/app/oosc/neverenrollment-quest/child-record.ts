import { Position } from '../../core/device/position.service';
import { ListedNeverEnrolled, NeverEnrolledLists, NeverEnrolledRecord, SurveyDayCheck } from '../../core/api/oosc';
import { Code, rowsWithin, sameCode } from '../../core/http/envelope';
import { dayText } from '../../core/ui/day';
import { Answers, codeOf, isSet } from '../../core/questions/answers';
import { Options } from '../../core/questions/question';
import { nameless } from '../../core/questions/answer-form';
import { schoolYear } from '../school-year';
import { SUB_TYPES, SUPPORT } from './child-questions';
import { DISABLED, IS_ILL, UNWILLING, WILLING } from './child-rules';
import { NeverEnrolledRow } from './never-enrolled-tree';

export const DAY_CHECK = ['survey_today', 'survey_block', 'survey_local_body', 'survey_habitation', 'survey_NEC'];

/** The record's keys, in the order in which the server gets them. */
const KEYS = `
  dropout_reason flag da_yn da_type migrate_state migrate_dist migrate_block denial_dist denial_block denial_schoolid disease
  diff_nid diff_uid student_id latitude longitude block_id district_id student_name address corporation aadhar_no gender dob
  community_id religion_id father_name mother_name guardian_name phone_no mobileno_parent alternative_mobile_no survey_photo
  age sch_willing_yn admiss_cls remarks child_support school_id id`.match(/\w+/g)! as (keyof NeverEnrolledRecord)[];
const ASKED = KEYS.filter((key) => !['flag', 'latitude', 'longitude', 'age', 'school_id', 'id'].includes(key));

/** The way through the tree of reasons is known by its end. */
export const CHILD = [...ASKED, ...['DrpOutRsn', 'DrpOutSubRsn', 'DrpOutRsnTyp', 'DrpOutRsnsubTyp', 'AdmitSchool']];

/** As the server takes a day check. */
export const dayCheckRecord = (answers: Answers, teacher: Code, district: Code): SurveyDayCheck => ({
  ac_year: academicYear(),
  teacher_id: teacher,
  survey_today_status: answers['survey_today'],
  survey_district: district,
  survey_block: codeOf(answers['survey_block']),
  survey_local_body: codeOf(answers['survey_local_body']),
  survey_habitation: answers['survey_habitation'],
  identify_child_yn: answers['survey_NEC'],
});

const YEAR = 31_557_600_000;

/** In whole years of 365.25 days. */
export const ageOn = (now: Date, dob: string): number | '' =>
  dob ? Math.floor((now.getTime() - new Date(`${dob}T00:00`).getTime()) / YEAR) : '';

/** From June to May. */
export const academicYear = (now = new Date()) => schoolYear(5, now);

/** The form of a listed child, as it was when it was saved. */
export function answersOf(child: ListedNeverEnrolled, tree: readonly NeverEnrolledRow[]): Answers {
  const text = (control: keyof ListedNeverEnrolled) => (isSet(child[control]) ? String(child[control]) : '');
  const only = (isSo: boolean, answers: Answers): Answers => (isSo ? answers : {});
  const way = tree.find(({ id }) => sameCode(id, child.dropout_reason));
  const chosen = (label?: string | null) => (label ? { label, value: label } : '');
  const option = (options: Options, code: Code) => options.find(({ value }) => sameCode(value, code)) ?? '';

  const texts = `
    student_name address corporation father_name mother_name guardian_name phone_no mobileno_parent alternative_mobile_no
    aadhar_no gender community_id religion_id da_yn sch_willing_yn survey_photo`.match(
    /\w+/g,
  )! as (keyof NeverEnrolledRecord)[];
  const answers = {
    ...Object.fromEntries(texts.map((control) => [control, text(control)])),
    dropout_reason: child.dropout_reason,
    dob: dayText(child.dob, 'yyyy-MM-dd'),
    DrpOutRsn: chosen(way?.reason),
    DrpOutSubRsn: chosen(way?.sub_reason),
    DrpOutRsnTyp: chosen(way?.type),
    DrpOutRsnsubTyp: SUB_TYPES.find(({ label }) => label === way?.sub_type) ?? '',
    migrate_state: nameless(child.migrate_state),
    migrate_dist: nameless(child.migrate_dist),
    migrate_block: nameless(child.migrate_block),
    denial_dist: nameless(child.denial_dist),
    denial_block: nameless(child.denial_block),
    denial_schoolid: nameless(child.denial_schoolid),
  };
  return {
    ...answers,
    ...only(IS_ILL(answers), { disease: text('disease') }),
    ...only(DISABLED(answers), {
      da_type: text('da_type'),
      diff_nid: text('diff_nid'),
      diff_uid: text('diff_uid'),
    }),
    ...only(WILLING(answers), {
      admiss_cls: text('admiss_cls'),
      student_id: text('student_id'),
      remarks: text('remarks'),
      district_id: nameless(child.district_id),
      block_id: nameless(child.block_id),
      AdmitSchool: nameless(child.school_id),
    }),
    ...only(UNWILLING(answers), { child_support: option(SUPPORT, child.child_support) }),
  };
}

/** As the server takes it: of every choice its code. */
export function recordOf(answers: Answers, more: { id: Code } & Partial<Position>): NeverEnrolledRecord {
  const { latitude, longitude, id } = more;
  const known: Answers = { ...answers, flag: 1, school_id: answers['AdmitSchool'], id };
  const codes = KEYS.map((key) => [key, codeOf(known[key]) ?? '']);
  return { ...(Object.fromEntries(codes) as NeverEnrolledRecord), latitude, longitude };
}

/** Both lists of the server: the user's children, and those of others in the district. */
export const childrenIn = (lists?: NeverEnrolledLists): ListedNeverEnrolled[] => [
  ...rowsWithin(lists?.my_survey),
  ...rowsWithin(lists?.my_dist_survey),
];

/** Found by a day check; the others were chosen from the list. */
export const isNew = (child: ListedNeverEnrolled) => !child.student_name;

const WHO = ['student_name', 'mobileno_parent'] as const;

/** What a row says of the child, to be compared: of a new one only who it is. */
export const contentOf = (row: ListedNeverEnrolled, child: ListedNeverEnrolled) =>
  (isNew(child) ? WHO : [...ASKED, 'school_id' as const]).map((key) => {
    const value = key === 'dob' ? dayText(row[key], 'yyyy-MM-dd') : row[key];
    return isSet(value) ? value : '';
  });
