/** An answer of the department's APIs. */
export interface ResponseEnvelope<Result = any> {
  /** true or 1 is success. */
  dataStatus: boolean | number;
  message?: string;
  result?: Result;
  records?: any;
  [key: string]: any;
}

/** A save's body. */
export interface RequestEnvelope<Records = unknown> {
  records: Records;
}
export type Save<Records> = RequestEnvelope<Records>;

/** A row of a server, a data file or a local table. */
export type Row = Record<string, any>;

export type Code = string | number | boolean | null | undefined;

/** Codes arrive as 1 or "1", now with a blank around them, now without. */
export const sameCode = (a: Code, b: Code) => String(a ?? '').trim() === String(b ?? '').trim();

/** A list within a row. In place of an empty one servers send null or an empty text, too. */
export const rowsWithin = (value: unknown): Row[] => (Array.isArray(value) ? value : []);

/** Of an answer without a type they are rows all the same. */
type RowsIn<Result> = 0 extends 1 & Result ? Row[] : Result extends readonly (infer T)[] ? T[] : Row[];

/** The rows of an accepted answer; none of any other. */
export const rowsOf = <Result>(answer: ResponseEnvelope<Result> | undefined) =>
  (answer?.dataStatus ? rowsWithin(answer.result) : []) as RowsIn<Result>;
