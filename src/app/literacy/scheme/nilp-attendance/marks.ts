import { LiteracyLearnerRow, NilpAttendanceRecord } from '../../../core/api/literacy';
import { RowRules } from '../../../core/http/edited-record';
import { Code, Row, sameCode } from '../../../core/http/envelope';
import { boysThenGirls } from '../../../core/school/boys-first';
import { dayText } from '../../../core/ui/day';
import { Present } from '../../common/roll.component';
import { Kind, LEARNER, VOLUNTEER } from '../scheme-people.service';

const PRESENT = '1';
const ABSENT = '2';

/** How the two kinds of people are named in their rows and in the marks. */
export const MARKED: Record<Kind, { userType: number; key: string; name: string; phone: string }> = {
  [LEARNER]: { userType: 2, key: 'UniqueId', name: 'LearnerName', phone: 'ContactNumber' },
  [VOLUNTEER]: { userType: 1, key: 'IndexId', name: 'VlntrName', phone: 'MblNumber' },
};

export interface Marked extends Present {
  /** Here, and it isn't saved. */
  isTapped?: boolean;
}

export const MARK_RULES: RowRules<Marked> = {
  id: ({ key }) => key,
  value: ({ isPresent }) => isPresent,
  isChanged: ({ isTapped }) => !!isTapped,
  over: (own) => own,
};

/** The values of a column, each once, as they come. */
export const batchesOf = (learners: readonly Pick<LiteracyLearnerRow, 'Batch'>[]): Code[] => {
  const batches = learners.map(({ Batch }) => Batch).filter((batch) => batch !== undefined && batch !== null);
  return batches.filter((batch, index) => batches.findIndex((other) => sameCode(other, batch)) === index);
};

/** Men by name, women by name, then others; who has no mark yet is present. */
export function rollOf(kind: Kind, people: readonly Row[], marks: readonly NilpAttendanceRecord[]): Marked[] {
  const { key, name, phone } = MARKED[kind];
  return boysThenGirls(people, 'Gender', name).map((row) => ({
    key: row[key],
    name: String(row[name] ?? ''),
    gender: row['Gender'],
    phone: row[phone],
    isPresent: !sameCode(markOf(row[key], marks)?.att_status, ABSENT),
  }));
}

/** Those of the day, and those that name no day. */
export const marksOf = (day: string, marks: readonly NilpAttendanceRecord[]) =>
  marks.filter(({ att_date }) => [day, ''].includes(dayText(att_date, 'yyyy-MM-dd')));

const markOf = (key: Code, marks: readonly NilpAttendanceRecord[]) =>
  marks.findLast(({ user_id }) => sameCode(user_id, key));

interface Marking {
  kind: Kind;
  school: Code;
  day: string;
  roll: readonly Marked[];
  stored: readonly NilpAttendanceRecord[];
}

export const recordsOf = ({ kind, school, day, roll, stored }: Marking): NilpAttendanceRecord[] =>
  roll.map(({ key, isPresent, isTapped }) => {
    const saved = markOf(key, stored);
    const own = isPresent ? PRESENT : ABSENT;
    return {
      id: saved?.id ?? '',
      school_id: school,
      user_type: MARKED[kind].userType,
      user_id: key,
      att_date: day,
      att_status: isTapped ? own : String(saved?.att_status ?? own),
    };
  });
