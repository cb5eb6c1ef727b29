import { Code, Row, sameCode } from '../../core/http/envelope';

/** A table of the department's file: the column names once, then bare rows. */
interface MasterTable {
  columns: string[];
  data: (unknown[] | null)[];
}

export interface HealthQuestionMaster {
  questions: MasterTable;
  options: MasterTable;
}

/** A choice: its answer code, and the text shown for it. */
export interface HealthOption {
  id: string;
  value: string;
}

export const KIND = {
  heading: 0,
  choice: 1,
  text: 2,
  card: 3,
  date: 4,
  dropdown: 5,
  several: 6,
  photo: 7,
  flag: 12,
} as const;

export interface HealthQuestion {
  /** The question's id: answers are kept and sent under it. */
  controlName: number;
  /** The parent's id, 0 for none. */
  map: number;
  page: number;
  seq_id: number;
  class: string[];
  gender: string[];
  ques_text: string;
  ques_type: number;
  ques_option: HealthOption[];
  /** Answers that open the sub-questions. */
  expected: (string | boolean)[];
  /** Lines of a note (`infoType` 1), the address of a picture (3), or nothing. */
  info: string | string[];
  infoType: number;
  required: number;
  pattern: string;
  error_msg: string;
  disable: number;
  hidden: number;
  sub_heading: string;
  value: string;
  subques: HealthQuestion[];
}

export interface HealthFilters {
  class: string;
  gender: string;
}

const TITLES = ['Home', 'கண் பரிசோதனை EYE Screening', 'அளவீடுகள் BMI', 'சுகாதார பரிசோதனை Health'];

/** A page of the stored list: its questions stand under "Page1" to "Page4". */
export type HealthQuestionPage = { Page_Title: string } & Record<string, HealthQuestion[] | string>;
export type HealthQuestionPages = HealthQuestionPage[];

export const questionsOn = (pages: HealthQuestionPages, index: number) =>
  pages[index][`Page${index + 1}`] as HealthQuestion[];

/** Builds the four pages. What makes no sense in the file is left out, and nothing else with it. */
export function questionPages(master: HealthQuestionMaster, pictures: string): HealthQuestionPages {
  const options = records(master.options);
  const questions = records(master.questions)
    .map((row) => questionOf(row, options, pictures))
    .toSorted((a, b) => a.page - b.page);
  const top = questions.filter(({ map }) => map === 0);
  if (!top.length) return [];

  const attached = new Set(top);
  const attachTo = (parent: HealthQuestion) => {
    parent.subques = questions.filter((own) => !attached.has(own) && own.map === parent.controlName);
    for (const own of parent.subques) attached.add(own);
    parent.subques.forEach(attachTo);
    parent.subques.sort((a, b) => a.seq_id - b.seq_id);
  };
  top.forEach(attachTo);

  const pages: HealthQuestion[][] = TITLES.map(() => []);
  pages[0].push(top[0]); // whatever its page
  for (const question of top.slice(1)) {
    const page = pages[question.page - 1];
    if (page && !page.some(({ controlName }) => controlName === question.controlName)) page.push(question);
  }
  return pages.map((page, index) => ({ [`Page${index + 1}`]: page, Page_Title: TITLES[index] }));
}

/** The questions that are meant for a pupil, with their sub-questions. */
export function dynamicFilter(questions: readonly HealthQuestion[], filters: HealthFilters): HealthQuestion[] {
  return questions
    .filter((question) => question.class.includes(filters.class) && question.gender.includes(filters.gender))
    .map((question) => ({ ...question, subques: dynamicFilter(question.subques, filters) }));
}

function records(table?: MasterTable): Row[] {
  const columns = table?.columns ?? [];
  return (table?.data ?? [])
    .filter((row) => Array.isArray(row))
    .map((row) => Object.fromEntries(columns.map((name, i) => [name, row[i]])));
}

function questionOf(row: Row, options: readonly Row[], pictures: string): HealthQuestion {
  const own = list(row['options']);
  return {
    controlName: Number(row['controlName']),
    map: Number(row['map']),
    page: Number(row['page']) || 0,
    seq_id: Number(row['seq_id']) || 0,
    class: list(row['class']),
    gender: list(row['gender']),
    ques_text: text(row['q_type']),
    ques_type: Number(row['ques_type']),
    ques_option: options
      .filter(({ id }) => own.some((wanted) => sameCode(wanted, id)))
      .map(({ value, label }) => ({ id: text(value), value: text(label) })),
    expected: list(row['expected']).map((answer) => YES_NO.get(answer) ?? answer),
    info: infoOf(row, pictures),
    infoType: Number(row['infoType']),
    required: Number(row['required']),
    pattern: text(row['pattern']),
    error_msg: text(row['error_msg']),
    disable: Number(row['disable']),
    hidden: Number(row['hidden']),
    sub_heading: text(row['sub_heading']),
    value: text(row['value']),
    subques: [],
  };
}

const YES_NO = new Map([
  ['true', true],
  ['TRUE', true],
  ['false', false],
  ['FALSE', false],
]);

function infoOf(row: Row, pictures: string): string | string[] {
  const info = text(row['info']);
  if (sameCode(row['infoType'], 1)) return info.split('-').map((line) => line.trim());
  return sameCode(row['infoType'], 3) ? `${pictures}health_docs/${info}` : '';
}

const text = (value: Code) => String(value ?? '').trim();
const list = (value: Code) =>
  text(value)
    .split(',')
    .filter(Boolean)
    .map((item) => item.trim());
