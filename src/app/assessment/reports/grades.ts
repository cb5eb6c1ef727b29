import { Code, sameCode } from '../../core/http/envelope';
import { TermScoreRow } from '../framework/answers';

export interface ReportSubject {
  value: string;
  label: string;
  tamLabel: string;
  sortId: number;
}

/** In the order of the report. Some stand on it only for a class's medium, or for certain classes. */
const SUBJECTS: (ReportSubject & { medium?: number; classes?: readonly number[] })[] = [
  { value: '48', label: 'TAMIL', tamLabel: 'தமிழ்', sortId: 1 },
  { value: '95', label: 'TELUGU', tamLabel: 'தெலுங்கு', sortId: 1, medium: 17 },
  { value: '94', label: 'MALAYALAM', tamLabel: 'மலையாளம்', sortId: 1, medium: 8 },
  { value: '96', label: 'KANNADA', tamLabel: 'கன்னடம்', sortId: 1, medium: 5 },
  { value: '45', label: 'URDU', tamLabel: 'URDU', sortId: 1, medium: 18 },
  { value: '46', label: 'ENGLISH', tamLabel: 'ஆங்கிலம்', sortId: 2 },
  { value: '3', label: 'MATHS', tamLabel: 'கணிதம்', sortId: 3 },
  { value: '7', label: 'SCIENCE', tamLabel: 'அறிவியல்', sortId: 4, classes: [4, 5] },
  { value: '8', label: 'SOCIAL SCIENCE', tamLabel: 'சமூக அறிவியல்', sortId: 5, classes: [4, 5] },
];

export const reportSubjects = (classNumber: Code, medium: Code): ReportSubject[] =>
  SUBJECTS.filter(
    (subject) =>
      (!subject.medium || sameCode(subject.medium, medium)) &&
      (!subject.classes || subject.classes.includes(Number(classNumber))),
  );

type Mark = number | '-';

export interface SubjectReportLine {
  subjectId: string;
  subSortId: number;
  level: string;
  fAATotal: Mark;
  fABTotal: Mark;
  SATotal: Mark;
  overAllScore: Mark;
  grade: string;
}

export interface PupilTermReport extends Pick<TermScoreRow, 'class' | 'gender' | 'medium' | 'name' | 'student_id'> {
  subWiseRec: SubjectReportLine[];
}

/** Marks may have decimals, whose sum as computers add them is a trifle beside the true one. */
export const sumOf = (marks: readonly number[]) => Math.round(marks.reduce((sum, mark) => sum + mark, 0) * 100) / 100;

export function calcOverallGrade(value: number): string {
  const bands = [
    [80, 'A'],
    [60, 'B'],
    [40, 'C'],
    [20, 'D'],
  ] as const;
  return bands.find(([least]) => value >= least)?.[1] ?? 'E';
}

/** Term ids go on from year to year: 1, 4 and 7 are the first term. */
export const calcTerm = (termId: Code) => Number(termId) % 3 || 3;

export function cceReportProcess(
  rows: readonly TermScoreRow[],
  { subjects, classNumber, term }: { subjects: readonly ReportSubject[]; classNumber: Code; term: Code },
): PupilTermReport[] {
  return rows.map((row) => {
    const components = row.scores?.[String(term)];
    const markOf = (component: string, subject: string) =>
      Number((components?.[component]?.[subject] || undefined)?.per) || 0;
    const levelOf = (subject: string) =>
      row.baseline_group ? (row.baseline_group[subject] ?? '-') : sameCode(classNumber, 1) ? 'Arumbu' : '-';
    const { class: studying, gender, medium, name, student_id } = row;
    const subWiseRec = subjects.map(({ value, sortId }): SubjectReportLine => {
      const marks = ['FA(A)', 'FA(B)', 'SA'].map((component) => markOf(component, value));
      const total = marks.every(Boolean) ? sumOf(marks) : undefined;
      const [fAATotal, fABTotal, SATotal] = marks.map((mark) => mark || ('-' as const));
      return {
        subjectId: value,
        subSortId: sortId,
        level: String(levelOf(value)),
        fAATotal,
        fABTotal,
        SATotal,
        overAllScore: total ?? '-',
        grade: total === undefined ? '-' : calcOverallGrade(total),
      };
    });
    return { class: studying, gender, medium, name, student_id, subWiseRec };
  });
}

/** Only a pupil with a total in every subject has them. */
export function overallOf({ subWiseRec }: PupilTermReport): { percent: number; grade: string } | undefined {
  const totals = subWiseRec.map((line) => Number(line.overAllScore) || 0);
  if (!totals.length || totals.includes(0)) return undefined;
  const percent = Math.round(sumOf(totals) / totals.length);
  return { percent, grade: calcOverallGrade(percent) };
}
