import { LeadVolunteerCandidate, LeadVolunteerChoice } from '../../core/api/volunteer';
import { Code, sameCode } from '../../core/http/envelope';

type Ticks = ReadonlySet<string>;

const idOf = ({ VolId }: LeadVolunteerCandidate) => String(VolId);
export const isTicked = (ticks: Ticks, row: LeadVolunteerCandidate) => ticks.has(idOf(row));
export const ticksOf = (
  rows: readonly LeadVolunteerCandidate[],
  isSet: (row: LeadVolunteerCandidate) => unknown,
): Ticks => new Set(rows.filter((row) => isSet(row)).map(idOf));

export const toggled = (ticks: Ticks, row: LeadVolunteerCandidate): Ticks =>
  isTicked(ticks, row) ? new Set([...ticks].filter((id) => id !== idOf(row))) : new Set([...ticks, idOf(row)]);
export const onlyThis = (row: LeadVolunteerCandidate): Ticks => new Set([idOf(row)]);
export const areSame = (some: Ticks, others: Ticks) =>
  some.size === others.size && [...some].every((id) => others.has(id));

export const isLeader = ({ Leader }: LeadVolunteerCandidate) => !!Leader;
export const isFinal = ({ SelectLeader }: LeadVolunteerCandidate) => sameCode(SelectLeader, 1);

const choice = (id: Code, { VolId, TchrId, PhoneNo, BlkId }: LeadVolunteerCandidate): LeadVolunteerChoice => ({
  id: id || '',
  volunteer_id: VolId,
  teacher_id: TchrId,
  phone_no: PhoneNo,
  block: BlkId,
  leader: 1,
});

/** The leaders among the candidates. */
export const leaderChoices = (candidates: readonly LeadVolunteerCandidate[], ticks: Ticks) =>
  candidates.filter((row) => isTicked(ticks, row)).map((row) => choice(row.IndexId, row));

/** All leaders, with a mark at the final one. */
export const finalChoices = (leaders: readonly LeadVolunteerCandidate[], ticks: Ticks): LeadVolunteerChoice[] =>
  leaders.map((row) => ({ ...choice('', row), select_leader: isTicked(ticks, row) ? 1 : '' }));
