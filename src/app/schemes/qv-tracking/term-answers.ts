import type { TermReceipt } from '../../core/api/schemes';
import { RowRules } from '../../core/http/edited-record';
import { Code, sameCode } from '../../core/http/envelope';

/** Whether a term's kit or books arrived. */
export interface TermAnswer {
  Term: number;
  /** 1 yes, 2 no, or empty. */
  Res: string;
  NoOfItems: string;
  IndexId: Code;
  /** As it is saved. A saved yes is final. */
  saved: string;
}

const orEmpty = (code: Code) => (!code || sameCode(code, 0) ? '' : String(code));

export const termAnswers = (rows: readonly TermReceipt[]): TermAnswer[] =>
  [1, 2, 3].map((Term) => {
    const row = rows.findLast((own) => sameCode(own.Term, Term));
    const Res = orEmpty(row?.Res);
    return { Term, Res, saved: Res, NoOfItems: orEmpty(row?.NoOfItems), IndexId: row?.IndxId ?? '' };
  });

export const isFinal = ({ saved }: TermAnswer) => saved === '1';
export const changed = (answers: readonly TermAnswer[]) => answers.filter(({ Res, saved }) => Res !== saved);

export const TERM_RULES: RowRules<TermAnswer> = {
  id: ({ Term }) => Term,
  value: ({ Res, NoOfItems }) => [Res, NoOfItems],
  isChanged: ({ Res, saved }) => Res !== saved,
  isFinal,
  over: (own, { saved, IndexId }) => ({ ...own, saved, IndexId }),
};

/** From 1 to 999; anything else empties the field. */
export const countOf = (text: string) => (/^\d+$/.test(text) && Number(text) >= 1 && Number(text) <= 999 ? text : '');
export const lacksCount = ({ Res, NoOfItems }: TermAnswer) => Res === '1' && !(Number(NoOfItems) > 0);
