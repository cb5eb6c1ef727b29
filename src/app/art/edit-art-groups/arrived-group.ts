import type { AllocatedGroup, ArtGroup, ArtGroupEdit, StudListEntry } from '../../core/api/art';
import { sameCode } from '../../core/http/envelope';

// Did the group arrive, although nobody answered? A save names no id to look for. The group is there when both are true:
// - A group of the school has the name that was sent, and all pupils that were sent are in it.
// - In the list of its batch, a group has that name and the three people who look after it.

/** By its name and its pupils. */
export const arrivedGroup = (
  { group_detial, studen_list }: ArtGroupEdit,
  groups: readonly AllocatedGroup[],
  members: readonly StudListEntry[],
): AllocatedGroup | undefined =>
  groups.find(({ group_id, group_name }) => {
    const inGroup = members.filter((member) => sameCode(member.group_id, group_id));
    return (
      sameCode(group_name, group_detial.GroupName) &&
      studen_list.every(({ StudenId }) => inGroup.some(({ studId }) => sameCode(studId, StudenId)))
    );
  });

const PEOPLE = ['ARPid', 'ArpArtFacilitator', 'ArpAnchor'] as const;

/** By its name and its people, of whom some may be missing. */
export const isInBatch = ({ group_detial: sent }: ArtGroupEdit, batch: readonly ArtGroup[]): boolean =>
  batch.some((group) =>
    (['GroupName', ...PEOPLE] as const).every((field) => sameCode(group[field] || '', sent[field])),
  );
