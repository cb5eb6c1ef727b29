import type { ClassField, SchoolDay } from '../core/api/attendance';
import { Code, Row, sameCode } from '../core/http/envelope';
import { classLabel } from '../core/school/class-label';

/** What a school declares for a day. */
export const STATUSES = [
  { value: '1', label: 'Fully Working' },
  { value: '2', label: 'Fully Not Working' },
  { value: '3', label: 'Partially Working' },
] as const;

export const REASONS = [
  { value: '1', label: 'Local Religious Holiday' },
  { value: '2', label: 'Election' },
  { value: '3', label: 'Rain' },
  { value: '4', label: 'Covid Restriction' },
  { value: '5', label: 'Others' },
] as const;

interface Level {
  classId: number;
  label: string;
  column: string;
  field: ClassField;
}

/** Every class level, in the order of the local table: its column there and its field on the server. */
export const LEVELS: readonly Level[] = [
  { classId: 15, label: 'PRE-KG', column: 'prkg', field: 'Prkg' },
  { classId: 13, label: 'LKG', column: 'lkg', field: 'lkg' },
  { classId: 14, label: 'UKG', column: 'ukg', field: 'ukg' },
  ...Array.from({ length: 12 }, (_, i) => {
    const classId = i + 1;
    return { classId, label: classLabel(classId), column: `Class${classId}`, field: `c${classId}` as ClassField };
  }),
];

/** The highest class by the school's category; any other category goes up to the last. */
const HIGHEST_CLASS = new Map([
  [1, 0],
  [2, 5],
  [3, 8],
  [4, 10],
]);

export const levelsOf = (category: Code) => LEVELS.slice(0, 3 + (HIGHEST_CLASS.get(Number(category)) ?? 12));

/** What is declared, in the server's names. */
type Declared = Pick<SchoolDay, ClassField | 'partial_yn' | 'reason'>;

/** The names of the local table and of the form, each with the server's. */
const NAMES: readonly [column: string, field: keyof Declared][] = [
  ['Partialyn', 'partial_yn'],
  ...LEVELS.map(({ column, field }): [string, ClassField] => [column, field]),
  ['Reason', 'reason'],
];

export const toServer = (day: Row) =>
  Object.fromEntries(NAMES.map(([column, field]) => [field, day[column]])) as unknown as Declared;
export const fromServer = (record: Declared): Row =>
  Object.fromEntries(NAMES.map(([column, field]) => [column, record[field]]));

/** From the form, where the classes that work are ticked. They count only when the school works partially. */
export function declared(form: Row): Row {
  const flagOf = (column: string) => (form['Partialyn'] === '3' ? (form[column] ? 1 : 2) : 0);
  return { ...form, ...Object.fromEntries(LEVELS.map(({ column }) => [column, flagOf(column)])) };
}

/** What keeps the form from being saved, in the order in which it is asked for. */
export function missingIn(form: Row): string | undefined {
  const { Partialyn, Reason } = form;
  if (!Partialyn) return 'Please select is this school working today';
  if (Partialyn === '2' && !Reason) return 'Please fill reason field';
  if (Partialyn === '3' && !LEVELS.some(({ column }) => form[column])) return 'Please select classes working today';
  if (Partialyn === '3' && !Reason) return 'Please select reason';
  return undefined;
}

/** Whether the pupils of a class may be marked on the day of this row of the local table. */
export function mayBeMarked(day: Row, classId: Code): boolean {
  if (sameCode(day['Partialyn'], 1)) return true;
  const level = LEVELS.find((level) => sameCode(level.classId, classId));
  return !!level && sameCode(day[level.column], 1);
}
