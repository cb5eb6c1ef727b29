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

export const newGroups = (count: number, BatchId: number, SchlId: Code, ArpArtFacilitator: Code): Row[] =>
  Array.from({ length: count }, () => ({
    BatchId,
    IndxId: '',
    ARPid: '',
    SchlId,
    GroupName: '',
    ArpArtFacilitator,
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

/**
 * What was chosen here goes over what the server has by now: ids, and what somebody else has chosen meanwhile. A new group
 * may have been saved by another phone: it is known by its name then.
 */
export function groupRecords(groups: readonly Row[], choices: readonly Choice[], stored: readonly Row[]): Row[] {
  const latest = savedGroups(stored);
  return groups.map((group, index) => {
    const name = group['GroupName'] || choices[index]?.GroupName;
    const known =
      latest.find(({ IndxId }) => IndxId && sameCode(IndxId, group['IndxId'])) ??
      latest.find(({ GroupName }) => sameCode(GroupName, name));
    return { ...group, ...known, ...choices[index] };
  });
}

export const lacksSomething = (group: Row) => !whole(group['ArpArtFacilitator']) || !whole(group['ArpAnchor']);
