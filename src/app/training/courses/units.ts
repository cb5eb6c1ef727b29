import type { TrainingListRow } from '../../core/api/training';
import { Code, sameCode } from '../../core/http/envelope';

type Place = Pick<TrainingListRow, 'term' | 'Unit' | 'Period'>;

/** The rows' terms or units, each where it comes first. */
export const distinct = (rows: readonly Place[], field: 'term' | 'Unit') =>
  rows.filter((row, i) => rows.findIndex((other) => sameCode(other[field], row[field])) === i).map((row) => row[field]);

export const periodsOf = <T extends Place>(rows: readonly T[], term: Code, unit: Code) =>
  rows
    .filter((row) => sameCode(row.term, term) && sameCode(row.Unit, unit))
    .sort((a, b) => Number(a.Period) - Number(b.Period));
