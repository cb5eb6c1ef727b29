import type { CampaignBook, PupilReading } from '../../core/api/library';
import { Code, sameCode } from '../../core/http/envelope';
import { isWithBooks, LONG_ABSENT } from '../campaign/reading-levels';
import { countOf } from '../common/books';

/** How many books each pupil chooses. */
const CHOICE = 3;
/** The reason that is told in words. */
export const OTHER_REASON = 20;

export interface BookLine {
  id: Code;
  level: Code;
  name: Code;
  isChecked: boolean;
  isLocked: boolean;
}

/** The campaign's books of a level, with the pupil's saved ones, as in "3,7,9", checked. */
export function booksOfLevel(books: readonly CampaignBook[], level: number | undefined, saved: Code): BookLine[] {
  const ids = String(saved ?? '').split(',');
  const listed = books.filter(({ LevelId }) => sameCode(LevelId, level));
  const isSaved = ({ BookId }: CampaignBook) => ids.some((id) => sameCode(id, BookId));
  const isComplete = listed.filter(isSaved).length >= CHOICE;
  return listed.map((book) => ({
    id: book.BookId,
    level: book.Level,
    name: book.NameofBook,
    isChecked: isSaved(book) || !!book.isCheck,
    isLocked: !isSaved(book) && (isComplete || !!book.isCheckDisabled),
  }));
}

/** Three checked books lock the others. */
export function withCheck(lines: readonly BookLine[], id: Code, isChecked: boolean): BookLine[] {
  const checked = lines.map((line) => (line.id === id ? { ...line, isChecked } : line));
  const isComplete = checkedIds(checked).length >= CHOICE;
  return checked.map((line) => ({ ...line, isLocked: isComplete && !line.isChecked }));
}

export const checkedIds = (lines: readonly BookLine[]) =>
  lines.filter(({ isChecked }) => isChecked).map(({ id }) => id);

/** Of this level and those below it. */
export const largestCount = (books: readonly CampaignBook[], level: number) =>
  books.filter(({ LevelId }) => Number(LevelId) >= 1 && Number(LevelId) <= level).length;

/** What the user has entered about a pupil. */
export interface Reading {
  level?: number;
  count: string;
  books: readonly BookLine[];
  notApplicable?: Code;
  reason: string;
}

/** What the server has of a pupil, as the user would enter it. */
export function savedReading(pupil: PupilReading, campaignBooks: readonly CampaignBook[] = []): Reading {
  const level = Math.trunc(Number(pupil.level_id)) || undefined;
  return {
    level,
    count: String(countOf(pupil.book_count) || ''),
    books: booksOfLevel(campaignBooks, level, pupil.book_id),
    notApplicable: isWithBooks(level) ? undefined : Math.trunc(Number(pupil.not_appli)) || undefined,
    reason: String(pupil.reason ?? ''),
  };
}

/** Why it can't be saved yet. The books read don't become fewer, unless the saved level was too high. */
export function problemOf({ level, count, books, notApplicable, reason }: Reading, saved: PupilReading): string {
  const needsReason = level === LONG_ABSENT || sameCode(notApplicable, OTHER_REASON);
  const isFilled = isWithBooks(level) ? count : (level === LONG_ABSENT || notApplicable) && (!needsReason || reason);
  if (!level || !isFilled) return 'Field is Required';
  if (!isWithBooks(level)) return '';
  const { level_id, book_count } = saved;
  if (level >= Number(level_id) && Number(count) < Number(book_count)) return `Minimum book count is ${book_count}`;
  if (checkedIds(books).length === CHOICE) return '';
  return 'ஏதேனும்  3  புத்தகங்களை கட்டாயமாக தேர்வு செய்ய வேண்டும்';
}

/** The part of the record that the user decides. Without books it carries all that is known of the reasons. */
export const recordOf = ({ level, count, books, notApplicable, reason }: Reading): PupilReading =>
  isWithBooks(level)
    ? { level_id: level, book_count: count, book_id: checkedIds(books).join(','), reason: '', not_appli: '' }
    : { level_id: level, book_count: '', book_id: '', reason, not_appli: notApplicable ?? '' };

const FIELDS = ['level_id', 'book_count', 'book_id', 'reason', 'not_appli'] as const;
/** Nothing comes back as 0, null or an empty text. */
const textOf = (value: Code) => (sameCode(value, 0) ? '' : String(value ?? '').trim());

/** To be compared. */
export const textsOf = (reading: PupilReading) => FIELDS.map((field) => textOf(reading[field]));

export const isSameReading = (one: PupilReading, other: PupilReading) =>
  textsOf(one).every((text, i) => text === textsOf(other)[i]);
