import { Code, sameCode } from '../../core/http/envelope';
import { LoChartRow } from '../framework/answers';

export interface LoDomainMaster {
  domain_list: { subject_id: Code; subjects: string; domain_id: Code; domain_name: string; medium: Code }[];
  lo_class_list: { class: Code; lo_num: Code }[];
}

export interface LoTableRow {
  tamil: number;
  english: number;
  maths: number;
}

export interface DomainChartGroup {
  subject_id: Code;
  subjects: string;
  domains: { domain_id: Code; domain_name: string; per: number }[];
}

const COLUMNS = { 48: 'tamil', 46: 'english', 3: 'maths' } as const;
const SUBJECT_ORDER = [48, 46, 3];

const number = (value: Code) => Number(value) || 0;
const mean = (values: readonly number[]) =>
  values.length ? Math.round(values.reduce((sum, value) => sum + value) / values.length) : 0;

/** A row for each learning outcome of the class, from the first to the last. */
export function loTable(master: LoDomainMaster, rows: readonly LoChartRow[], classId: Code): LoTableRow[] {
  const own = master.lo_class_list.filter((entry) => sameCode(entry.class, classId));
  const numbers = [...new Set(own.map((entry) => Number(entry.lo_num)))].sort((a, b) => a - b);
  const table = new Map(numbers.map((lo): [number, LoTableRow] => [lo, { tamil: 0, english: 0, maths: 0 }]));
  for (const row of rows) {
    const lo = Number(row.lo_num);
    const column = COLUMNS[Number(row.subject_id) as keyof typeof COLUMNS];
    const entry = lo >= 1 && lo <= 12 ? table.get(lo) : undefined;
    if (entry && column) entry[column] = Math.round(number(row.qualified_perc));
  }
  return [...table.values()];
}

export const averages = (table: readonly LoTableRow[]): LoTableRow => ({
  tamil: mean(table.map((row) => row.tamil)),
  english: mean(table.map((row) => row.english)),
  maths: mean(table.map((row) => row.maths)),
});

export const pupilCounts = (rows: readonly LoChartRow[]) => ({
  totalStudents: number(rows[0]?.total_stu),
  assessedStudents: Math.max(0, ...rows.map((row) => number(row.tot_assed))),
  cwsnAbs: Math.max(0, ...rows.map((row) => number(row.cwsn_abs))),
});

/** The domains of each subject with the share of pupils who achieved their outcomes. */
export function domainCharts(master: LoDomainMaster, rows: readonly LoChartRow[], medium: Code): DomainChartGroup[] {
  const domains = master.domain_list.filter((domain) => sameCode(domain.medium, medium));
  // Subjects that the order doesn't know come first, by their id.
  const place = (subject: Code) => SUBJECT_ORDER.indexOf(Number(subject));
  return [...Map.groupBy(domains, ({ subject_id }) => Number(subject_id)).values()]
    .map(([first, ...others]) => ({
      subject_id: first.subject_id,
      subjects: first.subjects,
      domains: [first, ...others].map(({ domain_id, domain_name }) => ({
        domain_id,
        domain_name,
        per: mean(rows.filter((row) => sameCode(row.domain, domain_id)).map((row) => number(row.qualified_perc))),
      })),
    }))
    .sort((a, b) => place(a.subject_id) - place(b.subject_id) || Number(a.subject_id) - Number(b.subject_id));
}
