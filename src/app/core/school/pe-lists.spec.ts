import { peSections } from './pe-lists';

it("names a physical-education teacher's sections and their strengths", () => {
  const schools = [
    { AssiSchlId: 1, MapedClsSec: '6-A-40, 13-B-1-35' },
    { AssiSchlId: 2, MapedClsSec: '8-A-30' },
    { AssiSchlId: 3, MapedClsSec: null },
  ];
  expect(peSections(schools, 'pet', '05-03-2026')).toEqual([
    [null, 1, 'pet', '6', 'A', '40', 'VI', '', '05-03-2026', ''],
    [null, 1, 'pet', '13', 'B-1', '35', 'LKG', '', '05-03-2026', ''],
    [null, 2, 'pet', '8', 'A', '30', 'VIII', '', '05-03-2026', ''],
  ]);
});
