import type { ArtGroup, SchoolArpEntry } from '../../core/api/art';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { SeenAnswers } from '../../core/http/seen-answers';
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
export const withFacilitator = (group: ArtGroup, facilitator: Code): ArtGroup => ({
  ...group,
  ArpArtFacilitator: group.ArpArtFacilitator || facilitator,
});

export const newGroups = (count: number, BatchId: number, SchlId: Code): ArtGroup[] =>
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
export const savedGroups = (rows: readonly ArtGroup[]): ArtGroup[] =>
  rows
    .map((row) => ({
      ...row,
      teacher_id: whole(row.ArpAnchor),
      ArpArtFacilitator: whole(row.ArpArtFacilitator),
    }))
    .sort((a, b) => String(a.GroupName).localeCompare(String(b.GroupName), 'en', { numeric: true }));

/** The school's own art teachers come first: others can be chosen once each of them has a saved group of the batch. */
export const ownArePlaced = (own: readonly Pick<SchoolArpEntry, 'teacher_id'>[], saved: readonly ArtGroup[]) =>
  own.every((person) => saved.some(({ ARPid }) => sameCode(ARPid, person.teacher_id)));

const ROLES = ['ArpAnchor', 'ARPid'] as const;

/** Whom the page has chosen for a group. */
export type Choice = Partial<Record<(typeof ROLES)[number], Code>>;

const nameAt = (index: number) => `Group ${index + 1}`;

/** A new anchor names the group by its place. */
export const withChoice = (group: ArtGroup, index: number, choice: Choice = {}): ArtGroup => ({
  ...group,
  ...choice,
  ...(choice.ArpAnchor && { teacher_id: choice.ArpAnchor, GroupName: nameAt(index) }),
});

/** Each group as the server has it by now. A new one may have been saved by another phone: it is known by its name then. */
export function latestGroups(groups: readonly ArtGroup[], stored: readonly ArtGroup[]): ArtGroup[] {
  const saved = savedGroups(stored);
  return groups.map((group, index) => {
    const latest =
      saved.find(({ IndxId }) => IndxId && sameCode(IndxId, group.IndxId)) ??
      saved.find(({ GroupName }) => sameCode(GroupName, group.GroupName || nameAt(index)));
    return withFacilitator({ ...group, ...latest }, group.ArpArtFacilitator);
  });
}

/** Who has a role in a group. */
interface Post {
  group: number;
  role: (typeof ROLES)[number];
  person: Code;
  isChosen: boolean;
}

export const postsIn = (groups: readonly ArtGroup[], choices: readonly Choice[] = []): Post[] =>
  groups.flatMap((row, group) =>
    ROLES.map((role) => {
      const chosen = choices[group]?.[role];
      return { group, role, person: chosen ?? row[role], isChosen: chosen !== undefined };
    }),
  );

export const choicesIn = (posts: readonly Post[]): Choice[] =>
  [...Map.groupBy(posts, ({ group }) => group).values()].map((own) =>
    Object.fromEntries(own.flatMap(({ role, person, isChosen }) => (isChosen ? [[role, person]] : []))),
  );

/** For the choices that several phones may save. */
export const seenPosts = () =>
  new SeenAnswers<Post>({
    id: ({ group, role }) => `${group} ${role}`,
    value: ({ person }) => String(person || ''),
    isChanged: ({ isChosen }) => isChosen,
    over: (own) => own,
  });

export const lacksSomething = (group: ArtGroup) => !whole(group.ArpArtFacilitator) || !whole(group.ArpAnchor);
