import type { ArtGroupMember, StudListEntry } from '../../core/api/art';
import { RowRules } from '../../core/http/edited-record';
import { Code, Row, sameCode } from '../../core/http/envelope';
import type { SectionCount } from '../../core/viewers/missingstudents.page';

/** Where a pupil is: the batch and the group, or nothing. */
export type Place = { batch: Code; group: Code } | null;

/** A pupil of the roster. */
export interface Member {
  pupil: Row;
  /** Of the saved membership; the empty text when there is none. */
  IndxId: Code;
  place: Place;
  /** It was ticked or unticked on this page. */
  isChanged?: boolean;
}

export const idOf = ({ id }: { id?: Code }) => String(id);

/** As the server has them. */
export function membersOf(pupils: readonly Row[], saved: readonly StudListEntry[]): Member[] {
  const rows = new Map(saved.map((row) => [idOf(row), row]));
  return pupils.map((pupil) => {
    const row = rows.get(idOf(pupil));
    return { pupil, IndxId: row?.indexid ?? '', place: row ? { batch: row.batch_id, group: row.group_id } : null };
  });
}

export const MEMBER_RULES: RowRules<Member> = {
  id: ({ pupil }) => idOf(pupil),
  value: ({ place }) => place?.group,
  isChanged: ({ isChanged }) => !!isChanged,
  over: ({ place, isChanged }, stored) => ({ ...stored, place, isChanged }),
};

/** Who goes on while a save is on its way keeps what was ticked since: `sent` is how the members were then. */
export function withLaterTicks(members: readonly Member[], now: readonly Member[], sent: readonly Member[]): Member[] {
  const later = now.filter((member) => member.isChanged && !sent.includes(member));
  const ticked = new Map(later.map((member) => [idOf(member.pupil), member]));
  return members.map((member) => MEMBER_RULES.over(ticked.get(idOf(member.pupil)) ?? member, member));
}

export const isIn = ({ place }: Member, group: Code) => !!place && sameCode(place.group, group);

const isOfSection = (pupil: Row, cls: Code, section: Code) =>
  sameCode(pupil['class_studying_id'], cls) && sameCode(pupil['class_section'], section);

/** Pupils of a section who are in this group, or free. Those saved in another group can be taken out only there. */
export const candidates = (members: readonly Member[], cls: Code, section: Code, group: Code): Member[] =>
  members
    .filter(({ pupil }) => isOfSection(pupil, cls, section))
    .filter((member) => !member.IndxId || !member.place || isIn(member, group))
    .sort((a, b) => Number(a.pupil['name'] > b.pupil['name']) - Number(a.pupil['name'] < b.pupil['name']));

/** Sections of which some pupils are in groups and others are not, in the order of their classes. */
export function incompleteSections(members: readonly Member[]): SectionCount[] {
  const sections = new Map<string, SectionCount & { totalstudCount: number; studCount: number }>();
  // Those with a pupil in a group, as they come; then all their pupils are counted.
  for (const { pupil, place } of members) {
    const { class_studying_id, class_section } = pupil;
    const key = sectionKey(pupil);
    if (place && !sections.has(key))
      sections.set(key, { class_studying_id, class_section, totalstudCount: 0, studCount: 0 });
  }
  for (const { pupil, place } of members) {
    const section = sections.get(sectionKey(pupil));
    if (!section) continue;
    section.totalstudCount += 1;
    section.studCount += Number(!!place);
  }
  const classes = [...new Set([...sections.values()].map((row) => Number(row.class_studying_id)))];
  return [...sections.values()]
    .filter(({ totalstudCount, studCount }) => totalstudCount !== studCount)
    .sort((a, b) => classes.indexOf(Number(a.class_studying_id)) - classes.indexOf(Number(b.class_studying_id)));
}

const sectionKey = (pupil: Row) => `${Number(pupil['class_studying_id'])} ${String(pupil['class_section']).trim()}`;

/** Everybody who is in a group, of whatever batch. */
export const memberRecords = (members: readonly Member[], SchlId: Code): ArtGroupMember[] =>
  members.flatMap(({ pupil, IndxId, place }) =>
    place
      ? {
          IndxId,
          SchlId,
          StudenId: pupil['id'],
          BatchId: place.batch,
          GroupId: place.group,
          Cls: pupil['class_studying_id'],
          Sec: pupil['class_section'],
        }
      : [],
  );
