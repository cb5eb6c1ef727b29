import { Code } from '../../core/http/envelope';
import { TermMark, TermScoreRow } from '../framework/answers';
import { sumOf } from './grades';

type Cell = number | '';

/** A pupil's marks of a subject, as they stand on the class's mark list. */
export interface MarksRow {
  name: string;
  faaActivities: [Cell, Cell];
  faaTotal: Cell;
  fabActivities: [Cell, Cell];
  fabTotal: Cell;
  faTotal: Cell;
  saTotal: Cell;
  total: Cell;
}

const numberOf = (text: unknown): Cell => {
  const number = Number.parseFloat(String(text));
  return Number.isNaN(number) ? '' : number;
};

const entryOf = ({ scores }: TermScoreRow, term: Code, component: string, subject: Code): TermMark | undefined =>
  scores?.[String(term)]?.[component]?.[String(subject)] || undefined;

/** A component's mark; blank where anything on the way to it is missing. */
export const markOf = (pupil: TermScoreRow, term: Code, component: string, subject: Code): Cell =>
  numberOf(entryOf(pupil, term, component, subject)?.['per']);

function activitiesOf(entry: TermMark | undefined): [Cell, Cell] {
  const [first, second] = String(entry?.pers ?? '').split(',');
  return [numberOf(first), numberOf(second)];
}

/** The sum when every mark is there and none is 0. */
export const sumOfAll = (...marks: Cell[]): Cell => (marks.every(Boolean) ? sumOf(marks.map(Number)) : '');

export function marksRow(pupil: TermScoreRow, term: Code, subject: Code): MarksRow {
  const [faaTotal, fabTotal, saTotal] = ['FA(A)', 'FA(B)', 'SA'].map((part) => markOf(pupil, term, part, subject));
  const faTotal = sumOf([Number(faaTotal), Number(fabTotal)]) || '';
  return {
    name: pupil.name,
    faaActivities: activitiesOf(entryOf(pupil, term, 'FA(A)', subject)),
    faaTotal,
    fabActivities: activitiesOf(entryOf(pupil, term, 'FA(B)', subject)),
    fabTotal,
    faTotal,
    saTotal,
    total: sumOfAll(faTotal, saTotal),
  };
}
