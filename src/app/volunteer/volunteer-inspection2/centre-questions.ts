import { CentreQuestion } from '../../core/api/volunteer';
import { Code, Row, sameCode } from '../../core/http/envelope';

/** How a question is answered (`q_type_id`). */
export const KIND = {
  yesNo: 1,
  text: 2,
  number: 3,
  mail: 4,
  longText: 5,
  oneOf: 6,
  someOf: 7,
  dateAndTime: 8,
  time: 9,
  photo: 10,
};

export interface Choice {
  id: Code;
  name: string;
}

/** Several choices are a list of their ids. */
export type Answer = Code | readonly Code[];

/** A question with its answer. */
export interface CentreAnswerRow {
  question: CentreQuestion;
  qid: Code;
  qusText: string;
  qusSubId: Code;
  qusType: number;
  qusOption: readonly Choice[];
  qusRes: Answer;
  /** 1 for the red star. */
  qusValidation: Code;
  /** Some questions without the star can't stay empty either. */
  isRequired: boolean;
  /** 1 while a question below another one shows. */
  qusActive: Code;
  totalSub: number;
  DropDownType: Code;
  /** 1: only to be read. */
  qusDisable: Code;
  qusSubAnswer: Code;
  qusResScore: Code;
  qusScoreSplit: readonly { id: Code; score: Code }[];
  /** The code whose school the rows below have been filled with. */
  schoolCode?: string;
  /** Another one whenever the answer was taken away: what is still being entered must not land here then. */
  turn: object;
}

export function answerRow(question: CentreQuestion): CentreAnswerRow {
  return {
    question,
    qid: question.q_id,
    qusText: question.q_text,
    qusSubId: question.q_sub_id,
    qusType: Number(question.q_type_id),
    qusOption: listIn(question.q_option),
    qusRes: question.qusRes ?? '',
    qusValidation: question.q_validation,
    isRequired: sameCode(question.q_validation, 1),
    qusActive: question.qusActive ?? '',
    totalSub: Number(question.sub_q_count),
    DropDownType: question.dropdown_type,
    qusDisable: question.qus_disable,
    qusSubAnswer: question.qus_subanswer,
    qusResScore: '',
    qusScoreSplit: listIn(question.split_score),
    turn: {},
  };
}

function listIn(text: string | null): [] {
  try {
    return JSON.parse(text || '[]') ?? [];
  } catch {
    return [];
  }
}

export const isBelow = (row: CentreAnswerRow) => !!row.qusSubId;

export const isShown = (row: CentreAnswerRow) =>
  !isBelow(row) || (sameCode(row.qusSubId, row.qid) && sameCode(row.qusActive, 1));

export const isEmpty = ({ qusRes }: CentreAnswerRow) =>
  Array.isArray(qusRes) ? !qusRes.length : qusRes === '' || qusRes === null || qusRes === undefined;

export const textOf = ({ qusRes }: CentreAnswerRow) => String(qusRes ?? '');

const CODE_LENGTH = 11;

/** "None", among the choices of the form's first question. */
const NONE = 8;
const isNone = (at: number, answer: Answer) =>
  at === 0 && Array.isArray(answer) && answer.some((id) => sameCode(id, NONE));

/** The user has answered a question: some below it come or go. */
export function answered(rows: readonly CentreAnswerRow[], at: number, answer: Answer): readonly CentreAnswerRow[] {
  const row = rows[at];
  answer = row.qusType === KIND.someOf ? chosen(row, at, answer) : (answer ?? '');
  if (String(answer) === textOf(row)) return rows.with(at, { ...row, qusRes: answer });
  const isEmptied = row.qusType === KIND.text && !isBelow(row) && !answer;
  const next = rows.with(at, {
    ...withAnswer(row, answer),
    ...(isNone(at, answer) && { qusResScore: '' }),
    isRequired: row.isRequired || isEmptied,
    schoolCode: undefined,
  });
  if ([KIND.yesNo, KIND.oneOf, KIND.someOf].includes(row.qusType)) return followed(next, at);
  return awaitsSchool(next[at]) ? changeBelow(next, at, unlocked) : next;
}

/** In the order of the choices. "None" excludes the others. */
function chosen({ qusOption }: CentreAnswerRow, at: number, answer: Answer): readonly Code[] {
  const ids = [answer].flat();
  const inOrder = qusOption.map(({ id }) => id).filter((id) => ids.some((own) => sameCode(own, id)));
  return isNone(at, inOrder) ? inOrder.filter((id) => sameCode(id, NONE)) : inOrder;
}

const withAnswer = (row: CentreAnswerRow, qusRes: Answer): CentreAnswerRow => {
  const next = { ...row, qusRes };
  return { ...next, qusResScore: isEmpty(next) ? '' : scoreOf(next) };
};

/** Of these, only the first choice counts. */
const ONE_CHOICE_COUNTS = ['7.1', '7.2'];

function scoreOf(row: CentreAnswerRow): Code {
  const { qusType, qusScoreSplit: split, qusRes } = row;
  const scoresOf = (ids: Answer) =>
    [ids].flat().flatMap((id) => split.filter((entry) => sameCode(entry.id, id)).map(({ score }) => score));
  switch (qusType) {
    case KIND.yesNo:
    case KIND.oneOf:
      return scoresOf(qusRes)[0] ?? '';
    case KIND.text:
      return isBelow(row) ? '' : (split[0]?.score ?? '');
    case KIND.number:
      return split[0]?.score ?? '';
    case KIND.someOf: {
      const scores = scoresOf(qusRes);
      if (!scores.length || ONE_CHOICE_COUNTS.some((id) => sameCode(id, row.qid))) return scores[0] ?? '';
      return scores.reduce<number>((sum, score) => sum + Number(score), 0);
    }
    default:
      return '';
  }
}

type Change = (row: CentreAnswerRow, place: number) => CentreAnswerRow;

/** The rows that belong to a question, counted from 1. */
const changeBelow = (rows: readonly CentreAnswerRow[], at: number, change: Change) =>
  rows.map((row, i) => (i > at && i <= at + rows[at].totalSub ? change(row, i - at) : row));

function followed(rows: readonly CentreAnswerRow[], at: number) {
  const parent = rows[at];
  const { qusType, qid } = parent;
  return changeBelow(rows, at, (row) => {
    if (!isAskedAt(row, parent)) return hidden(row);
    if (qusType !== KIND.someOf && !sameCode(row.question.match_sub_quest, qid)) return row;
    return shown(row, qusType !== KIND.yesNo || sameCode(row.question.q_validation, 1));
  });
}

function isAskedAt({ qusSubAnswer }: CentreAnswerRow, { qusType, qusRes }: CentreAnswerRow): boolean {
  const text = String(qusSubAnswer ?? '');
  if (!text) return false;
  const all = text.split(',');
  const answers = { [KIND.yesNo]: [text], [KIND.oneOf]: all.slice(0, 3), [KIND.someOf]: all }[qusType];
  return [qusRes].flat().some((id) => answers!.some((answer) => sameCode(answer, id)));
}

const emptied = (row: CentreAnswerRow): CentreAnswerRow => ({
  ...row,
  qusRes: '',
  qusResScore: '',
  schoolCode: undefined,
  turn: {},
});

const shown = (row: CentreAnswerRow, isRequired: boolean): CentreAnswerRow => ({
  ...emptied(row),
  qusActive: '1',
  qusValidation: sameCode(row.question.q_validation, 1) ? '1' : row.qusValidation,
  isRequired,
});

const hidden = (row: CentreAnswerRow): CentreAnswerRow => ({
  ...emptied(row),
  qusActive: '',
  qusValidation: '',
  isRequired: false,
});

/** Not where a longer number is asked for, as of a bank account. Only a school fills rows below a number. */
const asksForCode = ({ qusType, totalSub, question }: CentreAnswerRow) =>
  qusType === KIND.number && (totalSub > 0 || !(Number(question.q_max_valid) > CODE_LENGTH));

/** A complete school code, until the answer for it is there: the rows below belong to another one, or to none. */
export const awaitsSchool = (row: CentreAnswerRow) =>
  asksForCode(row) && textOf(row).length === CODE_LENGTH && row.schoolCode !== textOf(row);

const isLocked = (row: CentreAnswerRow) => sameCode(row.qusDisable, 1);

/** What the school before has filled in goes. */
const unlocked = (row: CentreAnswerRow) =>
  isLocked(row) ? { ...emptied(row), qusDisable: row.question.qus_disable } : row;

/** The school whose code was typed, or that there is none: then the code goes as well. */
export function withSchool(rows: readonly CentreAnswerRow[], at: number, school: Row | undefined) {
  const row = rows[at];
  if (!isSchool(school)) {
    const withoutCode = { ...row, qusRes: '', qusResScore: '', isRequired: true };
    return changeBelow(rows.with(at, withoutCode), at, (below) => hidden(unlocked(below)));
  }
  const { SclNam, DistID, BlkID } = school;
  const known = rows.with(at, { ...row, schoolCode: textOf(row) });
  return changeBelow(known, at, (below, place) => {
    const open = { ...below, qusActive: '1', qusValidation: '1', isRequired: true };
    if (place === 1) return SclNam ? filled(open, SclNam) : emptied(open);
    if (place === 2) return sameCode(below.DropDownType, 1) ? filled(open, Number(DistID)) : open;
    if (place === 3) return sameCode(below.DropDownType, 2) ? filled(open, Number(BlkID)) : open;
    return emptied(open);
  });
}

export const isSchool = (school: Row | undefined): school is Row =>
  !!(school?.['BlkID'] && school['DistID'] && school['SclId']);

const filled = (row: CentreAnswerRow, answer: Code) => ({ ...withAnswer(emptied(row), answer), qusDisable: '1' });

const TYPED = [KIND.text, KIND.number, KIND.mail, KIND.longText];
const PICKED_TIMES = [KIND.dateAndTime, KIND.time];

/** What is wrong with an answer, however empty the form still is. Of a locked one nothing: nobody could correct it. */
export function faultsOf(row: CentreAnswerRow): string[] {
  if (isEmpty(row) || isLocked(row)) return [];
  const { q_pattern, q_min_valid: min, q_max_valid: max } = row.question;
  const text = textOf(row);
  const fits = matches(q_pattern, text);
  const isShort = !!min && text.length < Number(min);
  const isLong = !!max && text.length > Number(max);
  if (PICKED_TIMES.includes(row.qusType)) return fits && !isShort && !isLong ? [] : [INVALID];
  if (!TYPED.includes(row.qusType)) return [];
  const unit = row.qusType === KIND.number ? 'digit number' : 'text';
  return [
    fits ? [] : INVALID,
    isShort ? `Enter the minimum ${min} ${unit}` : [],
    isLong ? `Enter the maximum ${max} ${unit}` : [],
  ].flat();
}

const INVALID = 'Enter valid data';

export const isMissing = (row: CentreAnswerRow) => row.isRequired && isEmpty(row);

export const isComplete = (row: CentreAnswerRow) => !isMissing(row) && !faultsOf(row).length && !awaitsSchool(row);

/** The whole answer; a pattern that makes no sense forbids nothing. */
function matches(pattern: string | null, text: string): boolean {
  try {
    return !pattern || new RegExp(`^(?:${pattern})$`).test(text);
  } catch {
    return true;
  }
}
