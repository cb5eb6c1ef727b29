import { LeadVolunteerCandidate, LeadVolunteerChoice } from '../../core/api/volunteer';
import { Code, ResponseEnvelope, rowsOf, sameCode } from '../../core/http/envelope';

/** First the leaders are chosen among a teacher's volunteers, then one of them. */
export type Step = 'selection' | 'final';
/** What the server has of a step. */
export type Stored = ResponseEnvelope<LeadVolunteerCandidate[]> & { step: Step };
/** The ids of who is ticked, in order. */
export type Ticks = readonly string[];

const idOf = ({ VolId }: LeadVolunteerCandidate) => String(VolId);
export const isTicked = (ticks: Ticks, row: LeadVolunteerCandidate) => ticks.includes(idOf(row));
export const onlyThis = (row: LeadVolunteerCandidate): Ticks => [idOf(row)];
export const toggled = (ticks: Ticks, row: LeadVolunteerCandidate): Ticks =>
  isTicked(ticks, row) ? ticks.filter((id) => id !== idOf(row)) : [...ticks, idOf(row)].toSorted();

export const ticksIn = (stored: Stored): Ticks =>
  rowsOf(stored)
    .filter(({ Leader, SelectLeader }) => (stored.step === 'final' ? sameCode(SelectLeader, 1) : Leader))
    .map(idOf)
    .toSorted();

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
