import { Code } from '../../core/http/envelope';
import { PickerOption } from '../../core/ui/picker-dialog.component';
import { counted } from '../../core/questions/question';

export const GENDERS = counted('Boy', 'Girl', 'NA');

export const RATION_CARD_CATEGORIES = counted('PHHRICE', 'PHHA ', 'NPHA or NPHHL', 'NPHHS', 'NPHHNC');

export const FORMAL_SCHOOLS = counted('Direct Enrolment', 'Special Training Centre');

export const TRAINING_TYPES = counted('NRSTC/RSTC', 'KGBV', 'ARS');

/** Why a child left school, in the order for the classes below 10. */
const REASONS: PickerOption[] = [
  { value: '77', label: 'Admitted in Unrecognized Schools' },
  { value: '78', label: 'Admitted in Unrecognized Classes (Partially Recognized Schools)' },
  { value: '67', label: 'Adolescent Labour' },
  { value: '23', label: 'Boom Boom Maatu Karar (children of Nomads / Gypsies)' },
  { value: '48', label: 'Bogus Profile' },
  { value: '7', label: 'Children Affected by Natural Calamity (Tsunami, Cyclone etc)' },
  { value: '9', label: 'Children in Slums and Settlement Colony' },
  { value: '11', label: 'Child Beggars / Children of Beggars' },
  { value: '16', label: 'Children of Drug Addicts' },
  { value: '17', label: 'Children of Sex Workers' },
  { value: '18', label: 'Children of Porters' },
  { value: '20', label: 'Children of Migrant Parents' },
  { value: '28', label: 'Children of HIV Affected Parents/ HIV Affected Children' },
  { value: '29', label: 'Children of Leprosy Affected Parents / Leprosy Affected Children' },
  { value: '30', label: 'Children With Special Needs in Home-Based Care' },
  { value: '31', label: 'Children With Special Needs in School Readiness Programme Centres' },
  { value: '34', label: 'Children Affected by Child Marriages' },
  { value: '59', label: 'Children in Difficult Terrain' },
  { value: '8', label: 'Conflict With Law (Student in Juvenile Home, Observation Home)' },
  { value: '36', label: 'Duplicate Entry' },
  { value: '6', label: 'Earning Compulsion (Child Labour, Doing Household Work)' },
  { value: '63', label: 'Failed in Std XI' },
  { value: '54', label: 'Failed in Std X' },
  { value: '50', label: 'Fee Not Paid' },
  { value: '60', label: 'Gender Issue' },
  { value: '33', label: 'Health Related Issues' },
  { value: '10', label: 'Homeless / Street children' },
  { value: '61', label: 'Homeless/ Street Children/ Children Without Shelter/ Children in Bus Stand/ Railway Station' },
  { value: '58', label: 'Home Schooling' },
  { value: '22', label: 'Kazhai Koothadigal (Children of Nomads / Gypsies)' },
  { value: '24', label: 'Kudu Kuduppai Karar (Children of Nomads / Gypsies)' },
  { value: '1', label: 'Lack of Interest in Coming to School' },
  { value: '3', label: 'Lack of Guidance' },
  { value: '71', label: 'Lack of support from Parents' },
  { value: '55', label: 'Migrated to other Block' },
  { value: '53', label: 'Migrated to Other Districts' },
  { value: '51', label: 'Migrated to Other State' },
  { value: '56', label: 'Migrated to Other Country' },
  { value: '21', label: 'Narikuravars (Children of Nomads / Gypsies)' },
  { value: '64', label: 'Open Schooling' },
  { value: '25', label: 'Other Types of Nomads (Children of Nomads / Gypsies)' },
  { value: '26', label: 'Orphans' },
  { value: '62', label: 'Parents health issues' },
  { value: '12', label: 'Rag Pickers' },
  { value: '27', label: 'Semi-Orphans (Single Parent Child)' },
  { value: '32', label: 'Social Taboo (Cultural Problems)' },
  { value: '5', label: 'Sibling Care' },
  { value: '37', label: 'Student Expired' },
  { value: '38', label: 'Student Studying in ITI' },
  { value: '39', label: 'Student Studying in Polytechnic' },
  { value: '40', label: 'Student Studying in Industrial Schools' },
  { value: '72', label: 'Studying in Catering college' },
  { value: '73', label: 'Studying courses like Tailoring, Beautician etc' },
  { value: '74', label: 'Studying in Private vocational course' },
  { value: '75', label: 'Studying in school but not admitted in ULOR' },
  { value: '41', label: 'Student Studying in Private Tutorials / Tuition Centres' },
  { value: '68', label: 'Studying in school in neighbouring states' },
  { value: '69', label: 'Seasonal Migration' },
  { value: '70', label: 'Substance Abuse' },
  { value: '65', label: 'Student studying Diploma in Nursing' },
  { value: '66', label: 'Student studying Diploma in Medical Laboratory Technology (DMLT)course' },
  { value: '46', label: 'Student Over Age' },
  { value: '57', label: 'Student Under Age' },
  { value: '76', label: 'Students studying in Madrassa' },
  { value: '49', label: 'Students Studying in Madapalli/Other Religious Schools' },
  { value: '44', label: 'Untraceable/Unable to Contact' },
  { value: '47', label: 'XII Completed' },
];

const byCode = new Map(REASONS.map((reason) => [String(reason.value), reason]));
const inOrder = (codes: string): PickerOption[] => codes.match(/\d+/g)!.map((code) => byCode.get(code)!);

/** The same, in the order for class 10 and above. */
const HIGHER_REASONS = inOrder(`
  77 78 67 48 23 16 17 18 11 7 8 9 20 28 29 59 30 31 34 36 6 63 54 50 60 58 10 33 61 22
  24 1 3 71 55 53 51 56 21 25 26 64 62 12 27 32 5 69 70 37 38 39 40 72 73 74 75 41 46 76
  49 57 65 66 68 44 47
`);

/** Why a child never went to school. */
export const NEVER_ENROLLED_REASONS = inOrder(`
  23 28 29 20 16 17 18 7 11 8 9 34 59 6 60 61 33 22 24 1 3 21 26 25 62 12 5 32 27
`);

/** Only who has been in class 10 or 11 can have failed there. */
const FAILED = ['54', '63'];

/** The classes before the first have numbers above 12. */
export function dropOutReasons(classId: Code): PickerOption[] {
  if (!classId) return REASONS;
  if (Number(classId) >= 10) return HIGHER_REASONS;
  return REASONS.filter(({ value }) => !FAILED.includes(String(value)));
}
