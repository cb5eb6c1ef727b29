import { Code, sameCode } from '../../core/http/envelope';
import { SkipReason } from '../framework/pupil-dialogs.service';
import { assessedPupil, ManualMarks, MarkPupil, skippedPupil } from './manual-marks';
import { SheetLine } from './sheet-text';

/** A line of an answer sheet as the teacher checks it. */
export interface SheetRow extends SheetLine {
  /** Why the pupil is skipped. */
  skipped?: SkipReason;
  /** The pupil has a result already: the line doesn't count. */
  isAssd?: boolean;
  /** No pupil has this number. */
  isInvalidId?: boolean;
}

/** What every result carries. */
type SheetMarks = Omit<ManualMarks, 'grade_to_promo' | 'grade_to_no_promo'>;

export const pupilOf = (pupils: readonly MarkPupil[], number: Code) =>
  pupils.find((pupil) => sameCode(pupil.user_id, number));

/** The line with what is known of its pupil. */
export function checkStdIsIn(pupils: readonly MarkPupil[], { number, alphabets }: SheetLine): SheetRow {
  const pupil = pupilOf(pupils, number);
  return { number, alphabets, isAssd: !!pupil?.isAssessed, isInvalidId: number.length === 10 && !pupil };
}

/** Who is skipped has no right answer. */
export const lettersOf = ({ alphabets, skipped }: SheetRow) => (skipped ? 'NNNNNNNNNN' : alphabets);

function numberProblem({ number }: SheetRow): string | undefined {
  if (!number) return undefined; // the line is left out
  if (/\D/.test(number)) return 'Only digits are allowed';
  if (number.length < 10) return 'Minimum length of 10 numbers is required';
  return number.length > 10 ? '10 numbers only allowed' : undefined;
}

function lettersProblem({ number, alphabets, skipped, isAssd }: SheetRow): string | undefined {
  if (!number || skipped || isAssd) return undefined;
  if (/[^A-Za-z]/.test(alphabets)) return 'Only characters are allowed';
  if (alphabets.length < 10) return 'Minimum length of 10 characters is required';
  return alphabets.length > 10 ? '10 characters only allowed' : undefined;
}

/** Why the line can't be submitted. */
export const problemOf = (row: SheetRow) => numberProblem(row) ?? lettersProblem(row);

/** Why the letters of a line don't count. */
export function noteOf(pupils: readonly MarkPupil[], { number, skipped, isAssd }: SheetRow): string | undefined {
  if (isAssd) return 'The student is already assessed';
  if (skipped) return skipped.replaceAll('_', ' ');
  const pupil = pupilOf(pupils, number);
  return pupil && !pupil.questionset?.length ? 'The student has no questions and can only be skipped' : undefined;
}

/** The lines that count: those of pupils without a result. */
export const countingRows = (rows: readonly SheetRow[]) => rows.filter((row) => row.number && !row.isAssd);

/** By pupil, the letter for each question: `{ 4101000070: { 1: 'Y', 2: 'N', … } }`. */
export const sheetData = (rows: readonly SheetRow[]) =>
  Object.fromEntries(
    countingRows(rows).map((row) => [
      row.number,
      Object.fromEntries([...lettersOf(row)].map((letter, place) => [place + 1, letter])),
    ]),
  );

/** The pupil as the line tells: Y is a right answer, any other letter a wrong one. */
export function recordedPupil(pupil: MarkPupil, { alphabets, skipped }: SheetRow, marks: SheetMarks): MarkPupil {
  if (skipped) return { ...skippedPupil(pupil, skipped, marks), student_status: '' };
  const questionList = (pupil.questionset ?? []).map((question, place) => {
    const pass = alphabets[place]?.toUpperCase() === 'Y';
    return { ...question, pass, passvalue_boolean: pass, score: pass ? 1 : 0 };
  });
  return assessedPupil(pupil, questionList, marks);
}
