import { distinctNames } from './namesakes';

it('Only people who share a name in a list have their number behind it', () => {
  const people = [
    { name: 'Anbu K', phone: 51 },
    { name: 'ANBU  K ', phone: '52' },
    { name: 'Anbu K', phone: null },
    { name: 'Banu', phone: 53 },
    { name: 'Banu', phone: '53' }, // listed twice
    { name: null, phone: 54 },
    { phone: 55 },
  ];
  const nameOf = distinctNames(
    () => people,
    ({ name, phone }) => [name, phone],
  );
  expect(people.map(nameOf)).toEqual(['Anbu K (51)', 'ANBU  K  (52)', 'Anbu K', 'Banu', 'Banu', ' (54)', ' (55)']);
});
