import { Row, sameCode } from '../../core/http/envelope';

/** The rows' terms or units, each where it comes first. */
export const distinct = (rows: readonly Row[], field: 'term' | 'Unit') =>
  rows.filter((row, i) => rows.findIndex((other) => sameCode(other[field], row[field])) === i).map((row) => row[field]);

export const periodsOf = (rows: readonly Row[], term: unknown, unit: unknown) =>
  rows
    .filter((row) => sameCode(row['term'], term as string) && sameCode(row['Unit'], unit as string))
    .sort((a, b) => Number(a['Period']) - Number(b['Period']));
