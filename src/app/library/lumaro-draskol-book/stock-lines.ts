import type { CampaignBookRow, CampaignStock } from '../../core/api/library';
import { RowRules } from '../../core/http/edited-record';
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

export const LINE_RULES: RowRules<StockLine> = {
  id: ({ book }) => book,
  value: (line) => String(countIn(line)).replace(/^0+(?=\d)/, ''), // a server may tell "08" as 8
  isChanged: ({ typed }) => typed !== undefined,
  isFinal: ({ isLocked }) => isLocked,
  over: ({ typed }, stored) => ({ ...stored, typed }),
};

export const stockRecord = (line: StockLine, school_id: Code, created_by: Code): CampaignStock => ({
  id: line.id,
  school_id,
  book_id: line.book,
  stocks: countIn(line),
  created_by,
});
