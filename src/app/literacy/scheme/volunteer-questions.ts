import { LiteracyVolunteerRecord } from '../../core/api/literacy';
import { BIRTHDAY, UNTIL_TODAY } from '../common/dates';
import { GENDERS, MOTHER_TONGUES, QUALIFICATIONS, VOLUNTEER_TYPES } from '../common/lists';
import { Field } from '../../core/questions/record-form';
import { ENGLISH_NAME, ENGLISH_RULE, MOBILE, MOBILE_RULE, TAMIL_NAME, TAMIL_RULE } from './learner-questions';

/** What a volunteer teacher's record holds, in this order. */
export const VOLUNTEER_QUESTIONS: readonly (Field & { control: keyof LiteracyVolunteerRecord })[] = [
  { control: 'IndexId' },
  { control: 'SchoolId', session: 'school_id' },
  {
    control: 'VlntrName',
    no: '1.',
    label: 'Name of the Volunteer (in English)',
    most: 100,
    format: ENGLISH_NAME,
    rule: ENGLISH_RULE,
  },
  {
    control: 'VlntrNameTamil',
    no: '2.',
    label: 'Name of the Volunteer (in Tamil)',
    kind: 'tamil',
    most: 100,
    format: TAMIL_NAME,
    rule: TAMIL_RULE,
    trimmed: true,
  },
  { control: 'Gender', no: '3.', label: 'Gender', kind: 'select', options: GENDERS },
  { control: 'Dob', no: '4.', label: 'Date of Birth', ...BIRTHDAY },
  { control: 'MotherTongue', no: '5.', label: 'Mother Tongue', kind: 'select', options: MOTHER_TONGUES },
  {
    control: 'MblNumber',
    no: '6.',
    label: 'Mobile Number',
    kind: 'digits',
    most: 10,
    format: MOBILE,
    rule: MOBILE_RULE,
    repeated: 'Please Enter Valid Contact Number',
  },
  {
    control: 'Email',
    no: '7.',
    label: 'Email Address',
    kind: 'email',
    format: /^\w+@[a-zA-Z_]+\.[a-zA-Z]{2,3}$/,
    rule: 'Letters, digits and _ before the @, letters and one dot after it',
  },
  { control: 'Doj', no: '8.', label: 'Date of Joining', ...UNTIL_TODAY },
  { control: 'Qualification', no: '9.', label: 'Academic Qualifications', kind: 'select', options: QUALIFICATIONS },
  { control: 'VlntrType', no: '10.', label: 'Volunteer Type', kind: 'select', options: VOLUNTEER_TYPES },
];
