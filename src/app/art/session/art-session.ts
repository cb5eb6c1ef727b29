import type { ArtOtpStatus, ArtSessionGroup } from '../../core/api/art';
import { Code, sameCode } from '../../core/http/envelope';

const DAYS = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday'];

export const dayName = (day: Code) => DAYS[Number(day) - 1] ?? 'Friday';

export const groupTitle = (row: ArtSessionGroup) => `Batch - ${row.batch_id} / ${row.group_name}`;

export const isToday = (day: Code, now = new Date()) => sameCode(day, now.getDay());

/** The material goes by month and week; a week begins on the 7th, the 14th, … */
export const courseWeek = (now = new Date()) => ({
  Mont: now.getMonth() + 1,
  Week: 1 + Math.floor(now.getDate() / 7),
});

/** Each group with its state of today; the last one that the server names counts. */
export function withStatus<Group extends Pick<ArtSessionGroup, 'id'>>(
  groups: readonly Group[],
  statuses: readonly ArtOtpStatus[],
) {
  return groups.map((group) => {
    const status = statuses.findLast(({ group_id }) => sameCode(group_id, group.id));
    return {
      ...group,
      StartStatus: status?.StartStatus ?? 0,
      EndStatus: status?.EndStatus ?? 0,
      IndexId: status?.id ?? '',
    };
  });
}

export const isStarted = ({ StartStatus }: ArtSessionGroup) => sameCode(StartStatus, 1);
export const isEnded = ({ EndStatus }: ArtSessionGroup) => sameCode(EndStatus, 1);
