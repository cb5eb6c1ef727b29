import { LiteracyLearnerRecord } from '../../core/api/literacy';
import { sameCode } from '../../core/http/envelope';
import { YES_NO } from '../../core/questions/question';
import { Field } from '../../core/questions/record-form';
import { ageOn } from '../common/age';
import { BIRTHDAY, UNTIL_TODAY } from '../common/dates';
import { CLASSES, GENDERS, GUARDIANS, MARITAL, OCCUPATIONS, SCHOOLING, SOCIAL_CATEGORIES } from '../common/lists';

export const ENGLISH_NAME = /^([a-zA-Z]+ )*[a-zA-Z]+$/;
/** Tamil and, as typing aids have it, Sinhala. */
export const TAMIL_NAME = /^[\u0b80-\u0bff\u0d80-\u0dff \b]+$/;
export const MOBILE = /^[6-9][0-9]{9}$/;

/** What each of them means. */
export const ENGLISH_RULE = 'Only letters, one space between words and none at the end';
export const TAMIL_RULE = 'Only Tamil letters and spaces';
export const MOBILE_RULE = 'Ten digits, the first one 6 to 9';

const DROPOUT = 2;

/** What an adult learner's record holds, in this order. */
export const LEARNER_QUESTIONS: readonly (Field & { control: keyof LiteracyLearnerRecord })[] = [
  { control: 'IndexId' },
  { control: 'SchoolId', session: 'school_id' },
  { control: 'Udise', session: 'udise_code' },
  {
    control: 'LearnerName',
    no: '1.',
    label: 'Learner Name (in English)',
    most: 100,
    format: ENGLISH_NAME,
    rule: ENGLISH_RULE,
  },
  {
    control: 'LearnerNameTamil',
    no: '2.',
    label: 'Learner Name (in Tamil)',
    kind: 'tamil',
    most: 100,
    format: TAMIL_NAME,
    rule: TAMIL_RULE,
    trimmed: true,
  },
  { control: 'Gender', no: '3.', label: 'Gender', kind: 'select', options: GENDERS },
  { control: 'Dob', no: '4.', label: 'Date of Birth', ...BIRTHDAY },
  { control: 'Age', no: '5.', label: 'Age', kind: 'known', follows: ({ Dob }) => ageOn(Dob) },
  { control: 'MarritalSts', no: '6.', label: 'Marital status', kind: 'select', options: MARITAL },
  { control: 'GuardianType', no: '7.', label: 'Guardian Type', kind: 'select', options: GUARDIANS },
  {
    control: 'GuardianName',
    no: '8.',
    label: 'Guardian Name (in English)',
    most: 100,
    format: ENGLISH_NAME,
    rule: ENGLISH_RULE,
  },
  {
    control: 'GuardianNameTamil',
    no: '9.',
    label: 'Guardian Name (in Tamil)',
    kind: 'tamil',
    most: 100,
    format: TAMIL_NAME,
    rule: TAMIL_RULE,
    trimmed: true,
  },
  {
    control: 'LearnerAddress',
    no: '10.',
    label: 'Learners Current Address',
    kind: 'lines',
    rows: 5,
    most: 500,
    trimmed: true,
  },
  { control: 'CurrentDistrict', session: 'district_id' },
  {
    control: 'Pincode',
    no: '11.',
    label: 'Pincode',
    kind: 'digits',
    most: 6,
    format: /^[0-9]{6}$/,
    rule: 'Six digits',
    repeated: 'Please Enter Valid Pincode',
  },
  {
    control: 'ContactNumber',
    no: '12.',
    label: 'Contact Number',
    kind: 'digits',
    most: 10,
    format: MOBILE,
    rule: MOBILE_RULE,
    repeated: 'Please Enter Valid Contact Number',
  },
  {
    control: 'OtherState',
    no: '13.',
    label: 'If belongs to other State(Please mention the name of the State)',
    kind: 'select',
    options: 'states',
  },
  { control: 'MotherTongue', no: '14.', label: 'Mother Tongue', kind: 'select', options: 'languages' },
  { control: 'Occupation', no: '15.', label: 'Occupation', kind: 'select', options: OCCUPATIONS },
  { control: 'Differentlyabled', no: '16.', label: 'Whether Differently abled', kind: 'select', options: YES_NO },
  { control: 'SocialCategory', no: '17.', label: 'Social Category', kind: 'select', options: SOCIAL_CATEGORIES },
  { control: 'EnrollmentDate', no: '18.', label: 'Date of Enrollment', ...UNTIL_TODAY },
  {
    control: 'WhetherLearner',
    no: '19.',
    label: 'Whether the learner Never Enrolled or Dropout',
    kind: 'select',
    options: SCHOOLING,
  },
  {
    control: 'LastStudiedClass',
    no: '19(a).',
    label: 'If Dropout, Mention the class last studied',
    kind: 'select',
    options: CLASSES,
    shows: ({ WhetherLearner }) => sameCode(WhetherLearner, DROPOUT),
  },
  {
    control: 'SpecialStudied',
    no: '20.',
    label:
      'Any Special Mention about the Learner if any such as Vocational Skills, Additional Languages Known,any other unique skills and etc',
    format: /^[a-zA-Z0-9 \b]+$/,
    rule: 'Only letters, digits and spaces',
    trimmed: true,
  },
];
