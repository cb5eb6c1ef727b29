import { artClassTeachers, groupRecords, groupsInBatch, ownArePlaced, placeIn, plannedGroups } from './batch-groups';
import { batchesFor } from './batches';

it.each([
  [0, 0, [0, 0, 0]],
  [1, 1, [1, 0, 0]],
  [81, 1, [3, 0, 0]],
  [200, 1, [5, 0, 0]],
  [201, 2, [5, 1, 0]],
  [450, 3, [5, 5, 2]],
  [3500, 15, [5, 5, 5]],
])('%i pupils make %i batches, with %j groups', (pupils, batches, groups) => {
  expect(batchesFor(pupils)).toBe(batches);
  expect([1, 2, 3].map((batch) => groupsInBatch(pupils, batch))).toEqual(groups);
});

it('goes by the first class of a teacher', () => {
  const staff = ['6-A', '10-A,7-B', '9-B,10-A', 0, '', '1-A'].map((taught) => ({ class: taught }));
  expect(artClassTeachers(staff).map((row) => row['class'])).toEqual(['6-A', '9-B,10-A']);
});

const about = { pupils: 80, batch: 1, school: 4101 };

it('sends saved groups with what was chosen here, and takes the facilitator of the school where they have none', () => {
  const saved = [
    { IndxId: 78, GroupName: 'Group 2', ARPid: 7001, ArpAnchor: '1004', ArpArtFacilitator: '1003' },
    { IndxId: 77, GroupName: 'Drums', ArpAnchor: 1003, ArpArtFacilitator: null },
  ];
  const [drums, second] = plannedGroups(saved, about);
  const own = [
    { ...drums, choice: { ARPid: 7002 } },
    { ...second, choice: { ArpAnchor: 1010 } },
  ];
  expect(groupRecords(own, 1009)).toEqual([
    { ...saved[1], ARPid: 7002, ArpAnchor: 1003, teacher_id: 1003, ArpArtFacilitator: 1009 },
    { ...saved[0], ArpAnchor: 1010, teacher_id: 1010, ArpArtFacilitator: 1003 },
  ]);
});

it('finds a new group by its name once it is saved, and keeps apart two saved ones of one name', () => {
  const planned = plannedGroups([], about);
  const saved = (...rows: [id: number, name: string][]) =>
    plannedGroups(
      rows.map(([IndxId, GroupName]) => ({ IndxId, GroupName })),
      about,
    );
  expect(planned.map(({ stored }) => stored.GroupName)).toEqual(['Group 1', 'Group 2']);
  expect(saved([77, 'Group 2'], [78, 'Group 1']).map((group) => placeIn(planned, group))).toEqual([0, 1]);
  const twins = saved([5, 'Group 1'], [6, 'Group 1']);
  expect(twins.map((group) => placeIn(twins, group))).toEqual([0, 1]);
});

it('opens the list of others once the own art teachers have groups', () => {
  const own = [{ teacher_id: 1017 }];
  expect(ownArePlaced(own, [])).toBe(false);
  expect(ownArePlaced(own, [{ ARPid: '1017' }])).toBe(true);
  expect(ownArePlaced([], [])).toBe(true);
});
