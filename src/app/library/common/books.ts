import { Code, Row } from '../../core/http/envelope';

/** Counts arrive as numbers, as texts and as nothing at all. */
export const countOf = (value: Code): number => Number(value) || 0;

/** The sum of a field over rows, as numbers: `sumOf(shelf, 'BookCopies')`. */
export const sumOf = (rows: readonly Row[], field: string): number =>
  rows.reduce((sum, row) => sum + countOf(row[field]), 0);

/** The first id that is one: neither 0 nor empty. */
export const firstId = (rows: readonly Row[], field: string): Code =>
  rows.find((row) => isId(row[field]))?.[field] ?? '';

export const isId = (id: Code): boolean => !['', '0'].includes(String(id ?? '').trim());

/** The id of a class shelf, of which some rows may lack it. */
export const shelfIdOf = (shelf: readonly Row[]): Code => firstId(shelf, 'ShelfId');

/** The code of the grade band whose books suit a class. Nothing for the classes before the first: all books suit them. */
export function gradeOf(classId: Code): number | undefined {
  const cls = Number(classId);
  if (cls > 12) return undefined;
  return cls > 10 ? 4 : cls > 8 ? 3 : cls > 5 ? 2 : 1;
}

/** Boys by name, then girls by name, then everybody else. Capitals sort before small letters. */
export function boysThenGirls<T extends Row>(pupils: readonly T[], gender = 'gender', name = 'name'): T[] {
  const place = (pupil: T) => {
    const code = String(pupil[gender] ?? '').trim();
    return ['1', 'Male'].includes(code) ? 1 : ['2', 'Female'].includes(code) ? 2 : 3;
  };
  const nameOf = (pupil: T) => String(pupil[name] ?? '');
  return pupils.toSorted(
    (a, b) => place(a) - place(b) || Number(nameOf(a) > nameOf(b)) - Number(nameOf(a) < nameOf(b)),
  );
}
