import { mappingRecords, ownArtStaff } from './mapping';

const person = (id: number, IndxId: number | null, checkStaus: number, map_status = 0) => ({
  id,
  name: '',
  key_art_form: 'Theatre',
  IndxId,
  checkStaus,
  map_status,
});

it('sends who was ticked, and who is not mapped but has a record', () => {
  const persons = [
    person(1, null, 0), // ticked: new
    person(2, 12, 0), // ticked: again
    person(3, 13, 1), // unticked
    person(4, 14, 0), // inactive before
    person(5, 15, 1), // mapped, untouched
    person(6, null, 0), // ticked and unticked
    person(7, 17, 0, 1), // locked
  ];
  const ticks = new Map([
    [1, true],
    [2, true],
    [3, false],
    [6, false],
  ]);
  expect(mappingRecords(persons, ticks, 4101)).toEqual([
    { IndxId: '', ARPid: 1, SchlId: 4101, Isactive: 1 },
    { IndxId: 12, ARPid: 2, SchlId: 4101, Isactive: 1 },
    { IndxId: 13, ARPid: 3, SchlId: 4101, Isactive: 0 },
    { IndxId: 14, ARPid: 4, SchlId: 4101, Isactive: 0 },
  ]);
});

it("counts the school's own staff of four designations", () => {
  const staff = [18, '31', 40, 132, 13, 41, 42, 54].map((Designation_id) => ({ Designation_id }));
  expect(ownArtStaff(staff)).toBe(4);
});
