import { ageOn } from './age';

it.each([
  ['1996-03-05', 30],
  ['1996-03-06', 29],
  ['1996-02-29', 30],
  ['', ''],
])('born on %s, people are %s years old', (birth, age) => expect(ageOn(birth, '2026-03-05')).toBe(age));
