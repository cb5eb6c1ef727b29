import type { MagazineReceipt } from '../../core/api/schemes';
import { Code, sameCode } from '../../core/http/envelope';

const MONTHS = [
  'ஜனவரி',
  'பிப்ரவரி',
  'மார்ச்',
  'ஏப்ரல்',
  'மே',
  'ஜூன்',
  'ஜூலை',
  'ஆகஸ்ட்',
  'செப்டம்பர்',
  'அக்டோபர்',
  'நவம்பர்',
  'டிசம்பர்',
];

export const EDITIONS = [
  { value: 1, label: 'முதல் பிரதி', word: 'முதல்' },
  { value: 2, label: 'இரண்டாவது பிரதி', word: 'இரண்டாவது' },
];

interface Asked {
  /** As "2026-03". */
  month: string;
  magazine: string;
  /** Undefined for the whole school. */
  edition?: Code;
  /** Of a teacher: classes 4 and 5 get one copy of an edition. */
  singleCopy?: boolean;
}

export function questionOf({ month, magazine, edition, singleCopy }: Asked): string {
  const [year, number] = month.split('-');
  const issue = `${MONTHS[Number(number) - 1]} - ${year} இல் வெளியான ${magazine} இதழின் `;
  if (edition === undefined) return `உங்கள் பள்ளிக்கு ${issue}பிரதிகள் வந்து சேர்ந்ததா?`;
  const word = EDITIONS.find(({ value }) => sameCode(value, edition))?.word ?? '';
  return `உங்கள் வகுப்பறைக்கு ${issue}${word} ${singleCopy ? 'பிரதி' : 'பிரதிகள்'} வந்து சேர்ந்ததா?`;
}

/** The saved receipt that a save replaces: that of the edition or, for the whole school, the only one. */
export const receiptOf = (rows: readonly MagazineReceipt[], edition?: Code): MagazineReceipt | undefined =>
  edition === undefined ? rows[0] : rows.find((row) => row.edition === `edition${edition}`);

/** "1" if it has arrived, "2" if not, and nothing until somebody tells. */
export const statusOf = (rows: readonly MagazineReceipt[], edition?: Code): string =>
  String(receiptOf(rows, edition)?.status ?? '');
