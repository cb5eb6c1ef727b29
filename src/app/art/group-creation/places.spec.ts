import { Code } from '../../core/http/envelope';
import { candidates, incompleteSections, Member, memberRecords, membersOf, Place, withLaterTicks } from './places';

const pupil = (id: number, name: string, class_studying_id: unknown = 6, class_section = 'A') => ({
  id,
  name,
  class_studying_id,
  class_section,
});
const saved = (id: Code, indexid: number, group_id: Code) => ({ id, indexid, batch_id: '1', group_id });
const pupils = [pupil(1, 'Selvi'), pupil(2, 'Arun'), pupil(3, 'Mani'), pupil(4, 'Devi'), pupil(5, 'Hari', '7', 'B')];
const inGroup = (group: number): Place => ({ batch: 1, group });
const tick = (members: readonly Member[], places: Record<number, Place>) =>
  members.map((member) => {
    const place = places[member.pupil['id']];
    return place === undefined ? member : { ...member, place, isChanged: true };
  });

it('offers who is free and who is in the group', () => {
  // One is taken out of another group, a new one is in another.
  const stored = [saved('1', 91, '11'), saved(2, 92, 12), saved(3, 93, 12)];
  const members = tick(membersOf(pupils, stored), { 3: null, 4: inGroup(12) });
  expect(candidates(members, '6', 'A', 11).map((member) => member.pupil.name)).toEqual(['Devi', 'Mani', 'Selvi']);
});

it('names the sections that are only partly in groups', () => {
  const members = tick(membersOf(pupils, [saved(5, 95, 11), saved(1, 91, 11)]), { 2: inGroup(12) });
  expect(incompleteSections(members)).toEqual([
    { class_studying_id: 6, class_section: 'A', totalstudCount: 4, studCount: 2 },
  ]);
  expect(incompleteSections(membersOf(pupils, [saved(5, 95, 11)]))).toEqual([]);
});

it('sends everybody who is in a group, with the saved ids', () => {
  const members = tick(membersOf(pupils, [saved('1', 91, '11'), saved(2, 92, 12)]), { 2: null, 3: inGroup(11) });
  expect(memberRecords(members, 4101)).toEqual([
    { IndxId: 91, SchlId: 4101, StudenId: 1, BatchId: '1', GroupId: '11', Cls: 6, Sec: 'A' },
    { IndxId: '', SchlId: 4101, StudenId: 3, BatchId: 1, GroupId: 11, Cls: 6, Sec: 'A' },
  ]);
});

it('keeps what was ticked during a save, and shows the rest as it is saved', () => {
  const sent = tick(membersOf(pupils, []), { 1: inGroup(11), 2: inGroup(11) });
  const now = tick(sent, { 2: null, 3: inGroup(12) });
  const members = withLaterTicks(membersOf(pupils, [saved(1, 91, 11), saved(2, 92, 11)]), now, sent);
  expect(members.map(({ IndxId, place, isChanged }) => [IndxId, place?.group, isChanged])).toEqual([
    [91, 11, undefined],
    [92, undefined, true],
    ['', 12, true],
    ['', undefined, undefined],
    ['', undefined, undefined],
  ]);
});
