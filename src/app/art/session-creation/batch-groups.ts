import type { ArtGroup, SchoolArpEntry } from '../../core/api/art';
import { RowRules } from '../../core/http/edited-record';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { isArtClass, PUPILS_PER_GROUP } from '../common/art-pupils';

const GROUPS_PER_BATCH = 5;

/** The groups that the school's pupils make are dealt out batch by batch. */
export function groupsInBatch(pupils: number, batch: number): number {
  const left = Math.ceil(pupils / PUPILS_PER_GROUP) - GROUPS_PER_BATCH * (batch - 1);
  return Math.min(GROUPS_PER_BATCH, Math.max(0, left));
}

/** Teachers whose first class is one of 6 to 9, as in "6-A,10-B". */
export const artClassTeachers = (staff: readonly Row[]) => staff.filter((row) => isArtClass(row['class']));

export const whole = (code: unknown) => parseInt(String(code), 10) || 0;

const nameAt = (index: number) => `Group ${index + 1}`;

/** Whom the page has chosen for a group. */
type Choice = Pick<ArtGroup, 'ArpAnchor' | 'ARPid'>;

/** A group as the server has it, and what the page makes of it. */
export interface PlannedGroup {
  stored: ArtGroup;
  choice: Choice;
}

/** Of a batch that has no groups yet. */
const newGroups = (count: number, BatchId: number, SchlId: Code): ArtGroup[] =>
  Array.from({ length: count }, (_, index) => ({
    BatchId,
    IndxId: '',
    ARPid: '',
    SchlId,
    GroupName: nameAt(index),
    ArpArtFacilitator: undefined,
    ArpAnchor: 0,
  }));

/** As the server has them, in the order of their names. */
const savedGroups = (rows: readonly ArtGroup[]): ArtGroup[] =>
  rows
    .map((row) => ({
      ...row,
      teacher_id: whole(row.ArpAnchor),
      ArpArtFacilitator: whole(row.ArpArtFacilitator),
    }))
    .sort((a, b) => String(a.GroupName).localeCompare(String(b.GroupName), 'en', { numeric: true }));

/** The groups of a batch: those that are saved or, for so many pupils, new ones. */
export function plannedGroups(
  saved: readonly ArtGroup[],
  { pupils, batch, school }: { pupils: number; batch: number; school: Code },
): PlannedGroup[] {
  const groups = saved.length ? savedGroups(saved) : newGroups(groupsInBatch(pupils, batch), batch, school);
  return groups.map((stored) => ({ stored, choice: {} }));
}

export const facilitatorIn = (saved: readonly ArtGroup[]): Code =>
  saved.map(({ ArpArtFacilitator }) => whole(ArpArtFacilitator)).find(Boolean);

/** The school's own art teachers come first: others can be chosen once each of them has a saved group of the batch. */
export const ownArePlaced = (own: readonly Pick<SchoolArpEntry, 'teacher_id'>[], saved: readonly ArtGroup[]) =>
  own.every((person) => saved.some(({ ARPid }) => sameCode(ARPid, person.teacher_id)));

/**
 * As they are to be saved. The facilitator whom the server knows is for groups that have none; as long as it knows nobody, the
 * one chosen here is for all. A new anchor names the group by its place.
 */
export const groupRecords = (groups: readonly PlannedGroup[], known: Code, chosen?: Code): ArtGroup[] =>
  groups.map(({ stored, choice }, index) => ({
    ...stored,
    ...choice,
    ArpArtFacilitator: known ? stored.ArpArtFacilitator || known : chosen,
    ...(choice.ArpAnchor && { teacher_id: choice.ArpAnchor, GroupName: nameAt(index) }),
  }));

/** Where a group stands in a list. A new one may have been saved by now: then its name tells. */
export const placeIn = (groups: readonly PlannedGroup[], { stored }: PlannedGroup) =>
  groups.findIndex(({ stored: own }) =>
    own.IndxId && stored.IndxId ? sameCode(own.IndxId, stored.IndxId) : sameCode(own.GroupName, stored.GroupName),
  );

export const withChoicesOf = (groups: readonly PlannedGroup[], own: readonly PlannedGroup[]) =>
  groups.map((group) => ({ ...group, choice: own[placeIn(own, group)]?.choice ?? group.choice }));

export const GROUP_RULES: Omit<RowRules<PlannedGroup>, 'id'> = {
  value: ({ stored, choice }) => [whole(choice.ArpAnchor ?? stored.ArpAnchor), (choice.ARPid ?? stored.ARPid) || ''],
  isChanged: ({ choice }) => Object.keys(choice).length > 0,
  over: ({ choice }, { stored }) => ({ stored, choice }),
};

export const lacksSomething = (group: ArtGroup) => !whole(group.ArpArtFacilitator) || !whole(group.ArpAnchor);
