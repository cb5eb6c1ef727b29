import { LegacySurveyDayCheck } from '../../core/api/oosc';
import { Code } from '../../core/http/envelope';
import { OTHER_BODY, OTHER_HABITATION } from '../places/places.service';
import { all, Answers, codeOf, holds, not } from '../../core/questions/answers';
import { Question, YES_NO } from '../../core/questions/question';
import { KEYS } from './record';

export const DAY_CHECK_KEYS: readonly (keyof LegacySurveyDayCheck)[] = [
  'survey_today',
  'survey_district',
  'survey_block',
  'survey_local_body',
  'survey_habitation',
  'survey_NEC',
];

const WENT = holds('survey_today', 1);
const ELSEWHERE = holds('survey_local_body', OTHER_BODY);
const place = { kind: 'picker', star: true } as const;

export const DAY_CHECK_QUESTIONS: readonly Question[] = [
  {
    kind: 'radio',
    control: 'survey_today',
    no: '1.',
    label: 'Have you gone for the survey today?',
    star: true,
    options: YES_NO,
  },
  {
    ...place,
    control: 'survey_district',
    no: '(I).',
    label: 'If Yes, Please select the district',
    shows: WENT,
    options: 'districts',
    empties: ['survey_block', 'survey_local_body', 'survey_habitation'],
  },
  {
    ...place,
    control: 'survey_block',
    no: '(II).',
    label: 'If Yes, Please select the block',
    shows: WENT,
    options: 'blocks',
    of: 'survey_district',
    empties: ['survey_local_body', 'survey_habitation'],
  },
  {
    ...place,
    control: 'survey_local_body',
    no: '(III).',
    label: 'If Yes, Please select the local body',
    shows: WENT,
    options: 'localBodies',
    of: 'survey_block',
    empties: ['survey_habitation'],
  },
  {
    ...place,
    control: 'survey_habitation',
    no: '(IV).',
    label: 'If Yes, Please select the habitation',
    shows: all(WENT, holds('survey_local_body'), not(ELSEWHERE)),
    options: 'habitations',
    of: 'survey_local_body',
  },
  {
    kind: 'radio',
    control: 'survey_NEC',
    no: '2.',
    label: 'Have you identified a Never Enrolled child?',
    star: true,
    options: YES_NO,
  },
];

const LEFT_OUT = [
  'flag',
  'DATypNam',
  'dupStudName',
  'dupFatherName',
  'dupMotherName',
  'dupDOB',
  'dupAadhar',
  'dupConfirm',
];
const NULLS = [
  'student_name',
  'father_name',
  'mother_name',
  'student_ulor_no',
  'SchlID',
  'StudID',
  'NeverEnrollDistrict',
  'Address',
];
const ZEROS = [
  'DATyp',
  'DrpOutRsn',
  'MigratCountry',
  'MigratState',
  'MigratDist',
  'MigratBlock',
  'MigratInsti',
  'SplSchl',
  'DistrictId',
  'CommunityId',
  'ReligionId',
];

/** Undefined while a question is open. The server takes it as a record of which nothing else is known. */
export function dayCheckRecord(answers: Answers, teacher: Code): LegacySurveyDayCheck | undefined {
  const codes = DAY_CHECK_KEYS.map((key) => codeOf(answers[key]));
  if (ELSEWHERE(answers)) codes[DAY_CHECK_KEYS.indexOf('survey_habitation')] = OTHER_HABITATION;
  if (codes.some((code) => (code ?? '') === '')) return undefined;
  const blank = (key: string) => {
    if (key === 'TeachID') return teacher;
    if (key === 'dropOutFile') return '0';
    return NULLS.includes(key) ? null : ZEROS.includes(key) ? 0 : '';
  };
  const keys = KEYS.filter((key) => !LEFT_OUT.includes(key));
  return Object.fromEntries([
    ...keys.map((key) => [key, blank(key)]),
    ...DAY_CHECK_KEYS.map((key, index) => [key, codes[index]]),
  ]);
}
