/** An answer of the department's APIs. */
export interface ResponseEnvelope<Result = any> {
  /** true or 1 is success. */
  dataStatus: boolean | number;
  message?: string;
  result?: Result;
  records?: any;
  [key: string]: any;
}

/** An answer without a body says that there is nothing, as a refusal does. */
export const withBody = <Answer extends object>(answer: Answer | null | undefined): Answer | undefined =>
  answer === null ? ({ dataStatus: false } as Answer) : answer;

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

/** Of a list without a type they are rows all the same. */
type RowsIn<List> = 0 extends 1 & List ? Row[] : TypedRows<Extract<List, readonly unknown[]>>;
type TypedRows<List extends readonly unknown[]> = [List] extends [never] ? Row[] : List[number][];

/** A list within a row. In place of an empty one servers send null or an empty text, too. */
export const rowsWithin = <List>(list: List) => (Array.isArray(list) ? list : []) as RowsIn<List>;

/** The rows of an accepted answer; none of any other. */
export const rowsOf = <Result>(answer: ResponseEnvelope<Result> | undefined) =>
  rowsWithin(answer?.dataStatus ? answer.result : undefined) as RowsIn<Result>;
