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

/** A group that has none takes the one of the school. */
export const withFacilitator = (group: Row, facilitator: Code): Row => ({
  ...group,
  ArpArtFacilitator: group['ArpArtFacilitator'] || facilitator,
});

export const newGroups = (count: number, BatchId: number, SchlId: Code): Row[] =>
  Array.from({ length: count }, () => ({
    BatchId,
    IndxId: '',
    ARPid: '',
    SchlId,
    GroupName: '',
    ArpArtFacilitator: undefined,
    ArpAnchor: 0,
  }));

/** As the server has them, in the order of their names. */
export const savedGroups = (rows: readonly Row[]): Row[] =>
  rows
    .map((row) => ({
      ...row,
      teacher_id: whole(row['ArpAnchor']),
      ArpArtFacilitator: whole(row['ArpArtFacilitator']),
    }))
    .sort((a: Row, b: Row) => String(a['GroupName']).localeCompare(b['GroupName'], 'en', { numeric: true }));

/** The school's own art teachers come first: others can be chosen once each of them has a saved group of the batch. */
export const ownArePlaced = (own: readonly Row[], saved: readonly Row[]) =>
  own.every((person) => saved.some(({ ARPid }) => sameCode(ARPid, person['teacher_id'])));

/** What was chosen for a group on the page. */
export type Choice = Partial<Record<'ArpAnchor' | 'teacher_id' | 'GroupName' | 'ARPid', Code>>;

/** What the server has of a group by now. A new one may have been saved by another phone: it is known by its name then. */
const latestOf = (group: Row, choice: Choice | undefined, latest: readonly Row[]) =>
  latest.find(({ IndxId }) => IndxId && sameCode(IndxId, group['IndxId'])) ??
  latest.find(({ GroupName }) => sameCode(GroupName, group['GroupName'] || choice?.GroupName));

/** What was chosen here goes over what the server has by now: ids, and what somebody else has chosen meanwhile. */
export function groupRecords(groups: readonly Row[], choices: readonly Choice[], stored: readonly Row[]): Row[] {
  const latest = savedGroups(stored);
  return groups.map((group, index) => ({
    ...withFacilitator({ ...group, ...latestOf(group, choices[index], latest) }, group['ArpArtFacilitator']),
    ...choices[index],
  }));
}

const samePerson = (a: Code, b: Code) => sameCode(a || 0, b || 0);

/** Whether somebody else has meanwhile chosen another person where one was chosen here. */
export const isOvertaken = (groups: readonly Row[], choices: readonly Choice[], stored: readonly Row[]) =>
  groups.some((group, index) => {
    const choice = choices[index];
    const now = latestOf(group, choice, stored);
    return (['ArpAnchor', 'ARPid'] as const).some(
      (role) => now && choice?.[role] && !samePerson(now[role], group[role]) && !samePerson(now[role], choice[role]),
    );
  });

export const lacksSomething = (group: Row) => !whole(group['ArpArtFacilitator']) || !whole(group['ArpAnchor']);
