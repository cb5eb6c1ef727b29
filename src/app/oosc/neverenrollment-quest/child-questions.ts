import { today } from '../../core/ui/day';
import { all, Answers, holds } from '../questions/answers';
import { CLASSES, COMMUNITIES, counted, DISABILITIES, RELIGIONS } from '../questions/lists';
import { Question, YES_NO } from '../questions/question';
import {
  DENIED,
  DISABILITY_RULES,
  DISABLED,
  HAS_TYPES,
  HOME_STATE,
  IN_HOME_STATE,
  IS_ILL,
  MIGRATED,
  REASON_RULES,
  UNWILLING,
  WENT_AWAY,
  WILLING,
  WILLING_RULES,
} from './child-rules';

const GENDERS = counted('Boy', 'Girl', 'Transgender');
export const SUPPORT = counted(
  'Financial support',
  'Academic support',
  'School support',
  'Counselling support',
  'SMC/Panchayat support',
);
export const SUB_TYPES = counted('Seasonal Migration', 'Permanently migrated');

const MB = 1024 * 1024;
const text = { kind: 'line', placeholder: 'Please Enter Your Answer', soon: 'pattern' } as const;
const number = { ...text, kind: 'digits', most: 10 } as const;
const picker = { kind: 'picker' } as const;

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
    ...picker,
    control: 'survey_block',
    no: '(I).',
    label: 'If Yes, Please select the block',
    star: true,
    shows: holds('survey_today', 1),
    options: 'ownBlocks',
    empties: ['survey_local_body'],
  },
  {
    ...picker,
    control: 'survey_local_body',
    no: '(II).',
    label: 'If Yes, Please select the local body',
    star: true,
    shows: holds('survey_today', 1),
    options: 'localBodies',
    of: 'survey_block',
  },
  {
    ...text,
    control: 'survey_habitation',
    no: '(III).',
    label: 'If Yes, Please select the habitation',
    star: true,
    shows: holds('survey_today', 1),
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

/** The first day of this month, some years ago. */
const monthsFirst = (years: number) => {
  const [year, month] = today().split('-');
  return `${Number(year) - years}-${month}-01`;
};

const hasOneNumberTwice = ({ mobileno_parent, alternative_mobile_no }: Answers) =>
  !!mobileno_parent && mobileno_parent === alternative_mobile_no;

export const BASIC_INFORMATION: readonly Question[] = [
  { ...text, control: 'student_name', no: '1.', label: 'Student name', star: true },
  {
    kind: 'lines',
    control: 'address',
    no: '2.',
    label: 'Address of the child',
    star: true,
    most: 200,
    placeholder: 'Please Enter Address',
  },
  {
    ...text,
    control: 'corporation',
    no: '3.',
    label: 'Name of the Panchayat / Municipality / Town Panchayat / Corporation',
  },
  { ...number, control: 'aadhar_no', no: '4.', label: 'Aadhaar Number of the child', most: 12 },
  { kind: 'select', control: 'gender', no: '5.', label: 'Gender', star: true, options: GENDERS },
  {
    kind: 'date',
    control: 'dob',
    no: '6.',
    label: 'Date of Birth',
    star: true,
    min: () => monthsFirst(18),
    max: () => monthsFirst(5),
  },
  { kind: 'select', control: 'community_id', no: '7.', label: 'Community', options: COMMUNITIES },
  { kind: 'select', control: 'religion_id', no: '8.', label: 'Religion', options: RELIGIONS },
  { ...text, control: 'father_name', no: '9.', label: 'Father Name' },
  { ...text, control: 'mother_name', no: '10.', label: 'Mother Name' },
  { ...text, control: 'guardian_name', no: '11.', label: 'Guardian Name' },
  { ...number, control: 'phone_no', no: '12.', label: 'Residence Contact / Neighbour contact number' },
  { ...number, control: 'mobileno_parent', no: '13.', label: 'Mobile number of parent / guardian', star: true },
  {
    ...number,
    control: 'alternative_mobile_no',
    no: '14.',
    label: 'Alternative Mobile No',
    note: '(optional)',
    placeholder: 'Please Enter Alternative Mobile No',
    clash: (answers) => (hasOneNumberTwice(answers) ? 'Mobile No Same With Parent / Guardian Mobile No' : ''),
  },
  {
    kind: 'radio',
    control: 'da_yn',
    no: '15.',
    label: 'Whether the child is differently abled?',
    star: true,
    options: YES_NO,
    empties: ['da_type', 'diff_nid', 'diff_uid'],
    rules: DISABILITY_RULES,
  },
  {
    kind: 'select',
    control: 'da_type',
    no: '(i).',
    label: 'If yes, please choose the category',
    star: true,
    shows: DISABLED,
    options: DISABILITIES,
  },
  {
    kind: 'line',
    control: 'diff_nid',
    no: '(ii).',
    label: 'National Identity (NID) No',
    note: '(Eg:QZABCDE12345/2023)',
    shows: DISABLED,
    most: 20,
    placeholder: 'Please Enter National Identity (NID) No',
  },
  {
    kind: 'line',
    control: 'diff_uid',
    no: '(iii).',
    label: 'Unique Disability Identity(UDID) No',
    note: '(Eg:QZ1234567890123456)',
    shows: DISABLED,
    most: 20,
    placeholder: 'Please Enter Unique Disability Identity(UDID) No',
  },
];

const MIGRATION_PLACE = ['migrate_state', 'migrate_dist', 'migrate_block'];
const BELOW_TYPE = ['DrpOutRsnsubTyp', ...MIGRATION_PLACE, 'disease'];
const BELOW_SUB_REASON = ['DrpOutRsnTyp', ...BELOW_TYPE, 'denial_dist', 'denial_block', 'denial_schoolid'];

/** The id of the way that was chosen; none until it has come to an end. */
const takeReason = ({ leaf }: Answers) => ({ dropout_reason: leaf });
/** Inbound, the texts have two blanks. */
const migrated = (place: string) => (answers: Answers) =>
  WENT_AWAY(answers) ? `Migrated to other ${place}` : `Migrated from  other ${place}`;

export const NEVER_ENROLLED_DATA: readonly Question[] = [
  {
    ...picker,
    control: 'DrpOutRsn',
    no: '1.',
    label: 'Reason for never enrolled',
    star: true,
    options: ({ reasons }) => reasons,
    empties: ['DrpOutSubRsn', ...BELOW_SUB_REASON],
    rules: REASON_RULES,
  },
  {
    ...picker,
    control: 'DrpOutSubRsn',
    no: '2.',
    label: 'Never enrolled type',
    star: true,
    shows: holds('DrpOutRsn'),
    options: ({ subReasons }) => subReasons,
    empties: BELOW_SUB_REASON,
    fills: takeReason,
    rules: REASON_RULES,
  },
  {
    ...picker,
    control: 'DrpOutRsnTyp',
    no: '3.',
    label: 'Type - 1',
    star: true,
    shows: HAS_TYPES,
    options: ({ types }) => types,
    empties: BELOW_TYPE,
    fills: takeReason,
    rules: REASON_RULES,
  },
  { ...text, control: 'disease', no: '4.', label: 'Disease Name', star: true, shows: IS_ILL },
  {
    ...picker,
    control: 'DrpOutRsnsubTyp',
    no: '4.',
    label: 'Type - 2',
    star: true,
    shows: MIGRATED,
    options: SUB_TYPES,
    fills: (answers) => ({ ...takeReason(answers), migrate_state: HOME_STATE }),
    rules: REASON_RULES,
  },
  {
    ...picker,
    control: 'migrate_state',
    no: '5.',
    label: migrated('state'),
    star: true,
    shows: all(MIGRATED, holds('DrpOutRsnsubTyp')),
    options: 'states',
    empties: ['migrate_dist', 'migrate_block'],
    rules: REASON_RULES,
  },
  {
    ...picker,
    control: 'migrate_dist',
    no: '6.',
    label: migrated('districts'),
    star: true,
    shows: IN_HOME_STATE,
    options: 'districts',
    empties: ['migrate_block'],
  },
  {
    ...picker,
    control: 'migrate_block',
    no: '7.',
    label: migrated('Block'),
    star: true,
    shows: IN_HOME_STATE,
    options: 'blocks',
    of: 'migrate_dist',
  },
  {
    ...picker,
    control: 'denial_dist',
    no: '3.',
    label: 'District',
    shows: DENIED,
    options: 'districts',
    empties: ['denial_block', 'denial_schoolid'],
  },
  {
    ...picker,
    control: 'denial_block',
    no: '4.',
    label: 'Block',
    shows: DENIED,
    options: 'blocks',
    of: 'denial_dist',
    empties: ['denial_schoolid'],
  },
  {
    ...picker,
    control: 'denial_schoolid',
    no: '5.',
    label: 'Name of the school',
    shows: DENIED,
    options: 'schoolsWithUdise',
    of: 'denial_block',
  },
];

export const PRESENT_STATUS: readonly Question[] = [
  { kind: 'known', control: 'student_name', no: '1.', label: 'Name of the child' },
  { kind: 'known', control: 'age', no: '2.', label: 'Age of the child' },
  {
    kind: 'radio',
    control: 'sch_willing_yn',
    no: '3.',
    label: 'Is the child willing to go to school?',
    star: true,
    options: YES_NO,
    rules: WILLING_RULES,
  },
  {
    kind: 'select',
    control: 'admiss_cls',
    no: '4.',
    label: 'which class the child need admission for?',
    shows: WILLING,
    options: CLASSES,
  },
  {
    ...picker,
    control: 'district_id',
    no: '5.',
    label: 'District',
    shows: WILLING,
    options: 'districts',
    empties: ['block_id', 'AdmitSchool'],
  },
  {
    ...picker,
    control: 'block_id',
    no: '6.',
    label: 'Block',
    shows: WILLING,
    options: 'blocks',
    of: 'district_id',
    empties: ['AdmitSchool'],
  },
  {
    ...picker,
    control: 'AdmitSchool',
    no: '7.',
    label: 'Name of the school where the child is enrolled after identification',
    shows: WILLING,
    options: 'schoolsWithUdise',
    of: 'block_id',
  },
  { kind: 'known', control: 'AdmitSchlID', no: '8.', label: 'UDISE Code of the school', shows: WILLING },
  { ...text, control: 'student_id', no: '9.', label: 'Ulor Number', shows: WILLING, most: 10 },
  {
    kind: 'lines',
    control: 'remarks',
    no: '10.',
    label: 'Remarks',
    shows: WILLING,
    placeholder: 'Please Enter Your Remarks',
    soon: 'pattern',
  },
  {
    ...picker,
    control: 'child_support',
    no: '4.',
    label: 'what support does the child require to join the school?',
    shows: UNWILLING,
    options: SUPPORT,
  },
  {
    kind: 'photo',
    control: 'survey_photo',
    no: (answers) => (WILLING(answers) ? '11.' : UNWILLING(answers) ? '5.' : '4.'),
    label: 'Take Photo',
    note: '(Please Include Survey Photo)*',
    camera: { limit: 3 * MB },
    gallery: { limit: 10 * MB, smallLetters: true },
  },
];
