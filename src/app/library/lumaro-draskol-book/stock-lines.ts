import type { CampaignBookRow, CampaignStock } from '../../core/api/library';
import { Code, sameCode } from '../../core/http/envelope';
import { brokenRule, CountRules } from '../common/count-rules';

/** A campaign book, with how many copies the school has received. */
export interface StockLine {
  book: Code;
  level: Code;
  name: Code;
  /** Of the count saved earlier. */
  id: Code;
  saved: Code;
  /** What the user has made of it. */
  typed?: string;
  /** What may have arrived of it, though nobody has answered. */
  sent?: string;
  isLocked: boolean;
  rules: CountRules;
}

export const stockLine = (row: CampaignBookRow): StockLine => {
  const isLocked = sameCode(row.EditStatus, 1);
  return {
    book: row.BookId,
    level: row.Level,
    name: row.NameofBook,
    id: row.SaveIndxId,
    saved: row.Stocks ?? '',
    isLocked,
    rules: {
      required: !isLocked && sameCode(row.Validation, 1),
      minLength: row.MinLength,
      maxLength: row.maxLength,
      pattern: row.Pattern,
    },
  };
};

export const countIn = ({ typed, saved }: StockLine) => typed ?? saved;
export const problemIn = (line: StockLine) => brokenRule(countIn(line), line.rules);

/** A zero counts when it was typed, not when it came. */
export const isFilled = ({ typed, saved }: StockLine) =>
  typed === undefined ? !['', '0'].includes(String(saved).trim()) : typed !== '';

/** The lines as the server has them now. What was typed stays, where nobody else has told another count meanwhile. */
export const withTyped = (stored: readonly StockLine[], shown: readonly StockLine[]): StockLine[] =>
  stored.map((line) => {
    const own = shown.find(({ book }) => sameCode(book, line.book));
    const isOwn = [own?.saved, own?.typed, own?.sent].some((count) => sameCode(count, line.saved));
    return isOwn && !line.isLocked ? { ...line, typed: own?.typed } : line;
  });

export const stockRecord = (line: StockLine, school_id: Code, created_by: Code): CampaignStock => ({
  id: line.id,
  school_id,
  book_id: line.book,
  stocks: countIn(line),
  created_by,
});
