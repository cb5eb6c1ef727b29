import { contentOf, meetingRecord } from './meeting';

it('finds what belongs to a programme and its session', () => {
  const file = Object.fromEntries([1, 3, 4, 5, 6].map((n) => [`training${n}`, { title: n }]));
  const found = [
    ['23', '1'],
    [28, 2],
    ['19', 1],
    [19, '2'],
    [17, 1],
    [23, 3],
  ].map(([programme, session]) => contentOf(file, programme, session)?.title);
  expect(found).toEqual([3, 5, 4, 6, undefined, undefined]);
});

it('sends a meeting with all of its fields', () => {
  const record = meetingRecord({ Session: '1', TrainId: 19, Subj: 5 });
  expect(Object.keys(record)).toHaveLength(20);
  expect(record).toMatchObject({ IndxId: '', TrainId: 19, Subj: '5', Session: '1', Video: '' });
});
