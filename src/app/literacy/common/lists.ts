import { PickerOption } from '../../core/ui/picker-dialog.component';

/** Choices by their codes, in the order in which they are offered. */
const choices = (...pairs: [value: string, label: string][]): PickerOption[] =>
  pairs.map(([value, label]) => ({ value, label }));

const numbered = (...labels: string[]) =>
  choices(...labels.map((label, i): [string, string] => [String(i + 1), label]));

export const GENDERS = numbered('Male', 'Female', 'Transgender');
export const MARITAL = numbered('Married', 'Unmarried');
export const GUARDIANS = numbered('Father', 'Mother', 'Husband', 'Son', 'Daughter');
export const OCCUPATIONS = numbered(
  'Farmer',
  'NREGA',
  'Self Help Group',
  'Daily wages',
  'Factory',
  'Mills',
  'House wife',
  'Others',
);
export const YES_NO = numbered('Yes', 'No');
export const SOCIAL_CATEGORIES = numbered('SC', 'ST', 'BC', 'MBC', 'MINORITIES', 'OTHERS');
export const SCHOOLING = numbered('Never Enrolled', 'Dropout');
export const CLASSES = numbered('I', 'II', 'III', 'IV', 'V');

/** Of volunteers. Learners choose from a list of the state's, which has other codes. */
export const MOTHER_TONGUES = choices(
  ['1', 'Tamil'],
  ['2', 'English'],
  ['3', 'Telegu'],
  ['5', 'Urdu'],
  ['6', 'Malayam'],
  ['4', 'Hindi'],
);
export const QUALIFICATIONS = choices(
  ['1', 'SSLC'],
  ['2', 'Higher Secondary'],
  ['3', 'Graduate '],
  ['4', 'PG'],
  ['5', 'Mphil'],
  ['7', 'Phd'],
  ['8', 'Post Doctoral'],
  ['6', 'Others'],
);
export const VOLUNTEER_TYPES = numbered('Teachers', 'HVB', 'School Students', 'College Students', 'Others');
