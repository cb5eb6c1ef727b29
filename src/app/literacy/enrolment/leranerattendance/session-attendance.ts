import { SessionAnswer, SessionLearner } from '../../../core/api/literacy';
import { Code, rowsWithin, sameCode } from '../../../core/http/envelope';
import { Present } from '../../common/roll.component';

/** The learners of an answer. Whom its first row lists is absent, everybody else present. */
export function rollOf(learners: readonly SessionLearner[]): Present[] {
  const absent = String(learners[0]?.StudentAbsentList ?? '').split(',');
  return learners.map((row) => ({
    key: row.StudId,
    name: row.StdName,
    gender: row.Gender,
    phone: row.Mobile,
    isPresent: !absent.some((id) => id && sameCode(id, row.StudId)),
  }));
}

interface Session {
  batch: Code;
  learners: readonly Present[];
  isVolunteerPresent: boolean;
}

export function sessionIn({ Volunteer_data, Attentance_data }: Partial<SessionAnswer> = {}): Session {
  const [counts] = rowsWithin(Attentance_data);
  return {
    batch: counts?.Batch,
    learners: rollOf(rowsWithin(Volunteer_data)),
    isVolunteerPresent: sameCode(counts?.VolunteerAttenace, 1),
  };
}

/** What is decided in it. */
export const decidedIn = ({ batch, learners, isVolunteerPresent }: Session) => [
  batch,
  absentOf(learners),
  isVolunteerPresent,
];

/** The counts of a session, as they are saved. */
export function countsOf(roll: readonly Present[]) {
  const count = (gender: number, isPresent: boolean) =>
    roll.filter((person) => sameCode(person.gender, gender) && person.isPresent === isPresent).length;
  const [MalePresent, FemalePresent] = [count(1, true), count(2, true)];
  const [MaleAbsent, FemaleAbsent] = [count(1, false), count(2, false)];
  return {
    MalePresent,
    FemalePresent,
    MaleAbsent,
    FemaleAbsent,
    AllPresent: MalePresent + FemalePresent,
    AllAbsent: MaleAbsent + FemaleAbsent,
    TotalStrength: roll.length,
    StudentAbsentList: absentOf(roll),
  };
}

/** One alone as the server names it; none without anybody. */
function absentOf(roll: readonly Present[]): Code {
  const ids = roll.filter(({ isPresent }) => !isPresent).map(({ key }) => key);
  return ids.length > 1 ? ids.join(',') : ids[0];
}
