import { Code } from '../../core/http/envelope';
import { candidates, incompleteSections, memberRecords, membersOf, Place } from './places';

const pupil = (id: number, name: string, class_studying_id: unknown = 6, class_section = 'A') => ({
  id,
  name,
  class_studying_id,
  class_section,
});
const saved = (id: Code, indexid: number, group_id: Code) => ({ id, indexid, batch_id: '1', group_id });
const pupils = [pupil(1, 'Selvi'), pupil(2, 'Arun'), pupil(3, 'Mani'), pupil(4, 'Devi'), pupil(5, 'Hari', '7', 'B')];
const inGroup = (group: number): Place => ({ batch: 1, group });

it('offers who is free and who is in the group', () => {
  const ticks = new Map([
    ['3', null], // taken out of another group
    ['4', inGroup(12)], // new, in another group
  ]);
  const members = membersOf(pupils, [saved('1', 91, '11'), saved(2, 92, 12), saved(3, 93, 12)], ticks);
  expect(candidates(members, '6', 'A', 11).map((member) => member.pupil.name)).toEqual(['Devi', 'Mani', 'Selvi']);
});

it('names the sections that are only partly in groups', () => {
  const members = membersOf(pupils, [saved(5, 95, 11), saved(1, 91, 11)], new Map([['2', inGroup(12)]]));
  expect(incompleteSections(members)).toEqual([
    { class_studying_id: 6, class_section: 'A', totalstudCount: 4, studCount: 2 },
  ]);
  expect(incompleteSections(membersOf(pupils, [saved(5, 95, 11)], new Map()))).toEqual([]);
});

it('sends everybody who is in a group, with the saved ids', () => {
  const members = membersOf(
    pupils,
    [saved('1', 91, '11'), saved(2, 92, 12)],
    new Map([
      ['2', null],
      ['3', inGroup(11)],
    ]),
  );
  expect(memberRecords(members, 4101)).toEqual([
    { IndxId: 91, SchlId: 4101, StudenId: 1, BatchId: '1', GroupId: '11', Cls: 6, Sec: 'A' },
    { IndxId: '', SchlId: 4101, StudenId: 3, BatchId: 1, GroupId: 11, Cls: 6, Sec: 'A' },
  ]);
});
