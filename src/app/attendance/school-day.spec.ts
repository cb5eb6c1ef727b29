import { declared, fromServer, levelsOf, mayBeMarked, missingIn, toServer } from './school-day';

const form = (Partialyn: string, Reason = '', ...working: string[]) => ({
  Partialyn,
  Reason,
  ...Object.fromEntries(working.map((column) => [column, true])),
});
const labels = (category: unknown) => levelsOf(category as string).map(({ label }) => label);

it('offers the classes of the school', () => {
  expect(labels(1)).toEqual(['PRE-KG', 'LKG', 'UKG']);
  expect(labels('2').at(-1)).toBe('V');
  expect(labels(3).at(-1)).toBe('VIII');
  expect(labels(4).at(-1)).toBe('X');
  expect(labels('')).toHaveLength(15);
});

it.each([
  [form(''), 'Please select is this school working today'],
  [form('1'), undefined],
  [form('2'), 'Please fill reason field'],
  [form('2', '3'), undefined],
  [form('3'), 'Please select classes working today'],
  [form('3', '', 'lkg'), 'Please select reason'],
  [form('3', '1', 'lkg'), undefined],
])('%j lacks: %s', (choice, missing) => {
  expect(missingIn(choice)).toBe(missing);
});

describe('A declared day', () => {
  const sent = (choice: object) => toServer(declared(choice));
  const everyClass = (flag: number) => Array.from({ length: 12 }, (_, i) => [`c${i + 1}`, flag]);

  it('says of each class whether it works, when only some do', () => {
    const others = Object.fromEntries(everyClass(2));
    expect(sent(form('3', '4', 'lkg'))).toEqual({ partial_yn: '3', reason: '4', Prkg: 2, lkg: 1, ukg: 2, ...others });
    expect(sent(form('1', '4', 'lkg'))).toMatchObject({ partial_yn: '1', reason: '4', lkg: 0, c12: 0 });
  });

  it.each([
    ['all of them', form('1'), [1, 8, 13, 15]],
    ['none', form('2', '1'), []],
    ['those that work', form('3', '1', 'prkg', 'Class8'), [8, 15]],
  ])('lets %s be marked', (_, choice, open) => {
    const day = fromServer(sent(choice));
    expect([1, 8, 13, 15].filter((classId) => mayBeMarked(day, String(classId)))).toEqual(open);
  });
});
