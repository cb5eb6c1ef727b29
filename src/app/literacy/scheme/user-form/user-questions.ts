import { YES_NO } from '../../../core/questions/question';
import { Field } from '../../../core/questions/record-form';
import { LEARNER_QUESTIONS } from '../learner-questions';

const LETTERS = /^[a-zA-Z \b]+$/;

const SELECT = { placeholder: 'Select Date' };

/** As the learner's form of today asks it, but for the changes; sent as it was typed. */
const asked = (control: string, changes: Partial<Field> = {}): Field => ({
  ...LEARNER_QUESTIONS.find((question) => question.control === control)!,
  trimmed: false,
  ...changes,
});

/** The older form. Its district, state and mother tongue are answered with yes or no. */
export const USER_QUESTIONS: readonly Field[] = [
  { control: 'Udise', session: 'udise_code' },
  asked('LearnerName', { format: LETTERS }),
  asked('LearnerNameTamil'),
  asked('Gender'),
  asked('Dob', SELECT),
  asked('Age', { kind: 'digits', follows: undefined, format: /^[0-9]*$/, length: [2, 3] }),
  asked('MarritalSts', { label: 'Marrital status' }),
  asked('GuardianType'),
  asked('GuardianName', { format: LETTERS }),
  asked('GuardianNameTamil'),
  asked('LearnerAddress', { most: 200 }),
  { control: 'CurrentDistrict', no: '11.', label: 'Current District', kind: 'select', options: YES_NO },
  asked('Pincode', { no: '12.', most: undefined, repeated: undefined, format: /^[0-9]*$/, length: [6, 6] }),
  asked('ContactNumber', {
    no: '13.',
    most: undefined,
    repeated: undefined,
    format: /^[6-9][0-9]{0,9}$/,
    length: [10, 10],
  }),
  asked('OtherState', { no: '14.', options: YES_NO }),
  asked('MotherTongue', { no: '15.', label: 'Mother  Tongue', options: YES_NO }),
  asked('Occupation', { no: '16.' }),
  asked('Differentlyabled', { no: '17.', label: 'Whether Differentlyabled' }),
  asked('SocialCategory', { no: '18.' }),
  asked('EnrollmentDate', { no: '19.', ...SELECT }),
  asked('WhetherLearner', { no: '20.' }),
  asked('LastStudiedClass', { no: '21(a).', optional: true, star: true, shows: undefined }),
  asked('SpecialStudied', {
    no: '22.',
    label:
      'Any Special Mention about the Learner if any such as Vocational Skills, Addtional Languages Known,any other unique skills and etc',
    most: 200,
    format: LETTERS,
    rule: 'Only letters and spaces',
  }),
];
