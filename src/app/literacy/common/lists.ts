import { counted } from '../../core/questions/question';
import { PickerOption } from '../../core/ui/picker-dialog.component';

/** Choices by their codes, in the order in which they are offered. */
const choices = (...pairs: [value: string, label: string][]): PickerOption[] =>
  pairs.map(([value, label]) => ({ value, label }));

export const GENDERS = counted('Male', 'Female', 'Transgender');
export const MARITAL = counted('Married', 'Unmarried');
export const GUARDIANS = counted('Father', 'Mother', 'Husband', 'Son', 'Daughter');
export const OCCUPATIONS = counted(
  'Farmer',
  'NREGA',
  'Self Help Group',
  'Daily wages',
  'Factory',
  'Mills',
  'House wife',
  'Others',
);
export const SOCIAL_CATEGORIES = counted('SC', 'ST', 'BC', 'MBC', 'MINORITIES', 'OTHERS');
export const SCHOOLING = counted('Never Enrolled', 'Dropout');
export const CLASSES = counted('I', 'II', 'III', 'IV', 'V');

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
export const VOLUNTEER_TYPES = counted('Teachers', 'HVB', 'School Students', 'College Students', 'Others');
