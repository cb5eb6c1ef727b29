import { isSame, Visit } from './sent-visits.service';

const visit: Visit = { day: '2026-03-04', phone: 52, answers: ['1', 'HVB'], photos: ['a.jpg'] };

it.each<[string, Partial<Visit>, boolean]>([
  ['the same one, its phone number as text', { phone: '52' }, true],
  ['another volunteer’s with the same answers', { phone: 53 }, false],
  ['another day', { day: '2026-03-05' }, false],
  ['another answer', { answers: ['2', 'HVB'] }, false],
  ['another photo', { photos: ['b.jpg'] }, false],
])('a listed visit: %s', (_, change, same) => {
  expect(isSame(visit, { ...visit, ...change })).toBe(same);
});

it('without a phone number, a photo must tell whose centre it was', () => {
  const unknown = { ...visit, phone: undefined };
  expect(isSame(unknown, visit)).toBe(true);
  expect(isSame({ ...unknown, photos: [] }, { ...visit, photos: [] })).toBe(false);
});
