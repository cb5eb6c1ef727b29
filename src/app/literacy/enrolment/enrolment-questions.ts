import { EnrollmentLearnerRecord, EnrollmentVolunteerRecord } from '../../core/api/literacy';
import { Code } from '../../core/http/envelope';
import { PickerOption } from '../../core/ui/picker-dialog.component';
import { DATE } from '../common/dates';
import { GENDERS, GUARDIANS } from '../common/lists';
import { Field } from '../../core/questions/record-form';

/** The block only leads to the centre. */
type Asked<Record> = Field & { control: keyof Record | 'Block' };

const LETTERS = /^[A-Za-z ]+$/;
const AADHAR = {
  control: 'Aadhar',
  label: 'AADHAR No',
  kind: 'digits',
  optional: true,
  most: 12,
  format: /^[0-9]{12}$/,
  wrong: 'Invalid Aadhar No',
} as const;
const GENDER = {
  control: 'Gendr',
  label: 'Gender',
  kind: 'radio',
  options: GENDERS,
  preset: '1',
  missing: 'Gender is required',
} as const;
const AGE = {
  control: 'AGE',
  label: 'Age',
  kind: 'digits',
  most: 2,
  format: /^[0-9]{2}$/,
  missing: 'Age is required',
  wrong: 'Invalid Age',
} as const;
const MOBILE = {
  control: 'Mobile',
  label: 'Mobile No',
  kind: 'digits',
  most: 10,
  format: /^[6-9][0-9]{9}$/,
  missing: 'Mobile No is required',
  wrong: 'Invalid Mobile No',
} as const;
const CATEGORY = {
  control: 'SocialCategory',
  label: 'Social Category',
  kind: 'select',
  options: 'categories',
  missing: 'Social category is required',
} as const;

/** Where somebody new is enrolled: the centres are those of the block. */
const CENTRE: readonly Asked<{ SchlID: Code }>[] = [
  {
    control: 'Block',
    label: 'Block',
    kind: 'select',
    options: 'blocks',
    empties: ['SchlID'],
    missing: 'Block is required',
  },
  {
    control: 'SchlID',
    label: 'School (Learner Literacy Center)',
    kind: 'select',
    options: 'centres',
    of: 'Block',
    opens: ({ Block }) => !!Block,
    missing: 'School is required',
  },
];

const MOTHER_TONGUES: readonly PickerOption[] = [
  { value: '4', label: 'Hindi' },
  { value: '5', label: 'Kannada' },
  { value: '8', label: 'Malayalam' },
  { value: '0', label: 'Other' },
  { value: '16', label: 'Tamil' },
  { value: '17', label: 'Telugu' },
  { value: '18', label: 'Urdu' },
];

/** In the order of the screen. */
export const LEARNER_QUESTIONS: readonly Asked<EnrollmentLearnerRecord>[] = [
  {
    control: 'StudNam',
    label: 'Learner Name',
    format: LETTERS,
    missing: 'Learner name is required',
    wrong: 'Invalid Learner name',
  },
  GENDER,
  AGE,
  AADHAR,
  {
    control: 'ParentType',
    label: 'Choose Guardian Type',
    kind: 'radio',
    options: GUARDIANS,
    preset: '1',
    missing: 'Guardian type is required',
  },
  {
    control: 'ParentName',
    label: '',
    placeholder: 'Enter Guardian Name',
    format: LETTERS,
    missing: 'Guardian name is required',
    wrong: 'Invalid Guardian Name',
  },
  { control: 'Address', label: 'Current Address', missing: 'Current address is required' },
  {
    control: 'DistrictId',
    label: 'Current District',
    kind: 'select',
    options: 'districts',
    missing: 'Current district is required',
  },
  {
    control: 'NativeDistrictId',
    label: 'Native District',
    kind: 'select',
    options: 'nativeDistricts',
    preset: '0',
    missing: 'Native district is required',
  },
  {
    control: 'Pincode',
    label: 'Pincode',
    kind: 'digits',
    most: 6,
    format: /^[0-9]{6}$/,
    missing: 'Pincode is required',
    wrong: 'Invalid Pincode',
  },
  MOBILE,
  { control: 'DOJ', label: 'Date Of Enrollment', ...DATE, missing: 'Date of enrollment is required' },
  ...CENTRE,
  CATEGORY,
  {
    control: 'MotherTongue',
    label: 'Mother Tongue',
    kind: 'select',
    options: MOTHER_TONGUES,
    missing: 'Mother tongue is required',
  },
  {
    control: 'Disability',
    label: 'Differently Abled',
    kind: 'select',
    options: 'disabilities',
    preset: '0',
    missing: 'Differently abled is required',
  },
  {
    control: 'AcademicQualify',
    label: 'Studied Up To',
    kind: 'select',
    options: [
      { value: '0', label: 'No Schooling' },
      { value: '1', label: 'Less Class III' },
    ],
    missing: 'Studied up to is required',
  },
];

/** In the order in which they are sent. */
export const LEARNER_FIELDS: readonly (keyof EnrollmentLearnerRecord)[] = [
  'IndxID',
  'SchlID',
  'StudNam',
  'Gendr',
  'Aadhar',
  'Mobile',
  'Address',
  'DistrictId',
  'Pincode',
  'SocialCategory',
  'Disability',
  'DOJ',
  'ParentType',
  'ParentName',
  'NativeDistrictId',
  'MotherTongue',
  'AcademicQualify',
  'AGE',
  'tbl_nam',
  'log_tbl_nam',
];

export const VOLUNTEER_QUESTIONS: readonly Asked<EnrollmentVolunteerRecord>[] = [
  {
    control: 'TeachNam',
    label: 'Volunteer Teacher Name with Initial',
    format: LETTERS,
    missing: 'Volunteer teacher name is required',
    wrong: 'Invalid volunteer teacher name',
  },
  GENDER,
  AGE,
  AADHAR,
  { ...MOBILE, control: 'MblNo' },
  {
    control: 'Email',
    label: 'Email',
    kind: 'email',
    optional: true,
    format: /^[a-z0-9._%+-]+@[a-z0-9.-]+.[a-z]{2,3}$/,
    wrong: 'Invalid Email',
  },
  { control: 'StaffJoin', label: 'Date Of Join', ...DATE, missing: 'Date of join is required' },
  ...CENTRE,
  {
    control: 'Academic',
    label: 'Academic Qualification',
    kind: 'select',
    options: 'qualifications',
    missing: 'Academic qualification is required',
  },
  { ...CATEGORY, control: 'SclCategory' },
  {
    control: 'VolunteerCategory',
    label: 'Volunteer Category',
    kind: 'select',
    options: [
      { value: '1', label: 'Student Volunteers' },
      { value: '3', label: 'Regular Teachers' },
      { value: '4', label: 'Retired Persons' },
      { value: '2', label: 'Other Volunteers' },
    ],
    missing: 'Volunteer category is required',
  },
];

export const VOLUNTEER_FIELDS: readonly (keyof EnrollmentVolunteerRecord)[] = [
  'IndxID',
  'SchlID',
  'TeachNam',
  'TeachCod',
  'Gendr',
  'Aadhar',
  'MblNo',
  'Email',
  'StaffJoin',
  'Academic',
  'SclCategory',
  'VolunteerCategory',
  'AGE',
  'OrgTyp',
  'OrgNam',
  'E_UG',
  'E_PG',
  'Profsnl',
  'tbl_nam',
  'log_tbl_nam',
];
