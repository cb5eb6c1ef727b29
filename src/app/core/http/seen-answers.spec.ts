import { SeenAnswers } from './seen-answers';

interface Answer {
  id: number;
  text: string;
  index?: number;
  isChanged?: boolean;
}

const answers = () =>
  new SeenAnswers<Answer>({
    id: ({ id }) => id,
    value: ({ text }) => text,
    isChanged: ({ isChanged }) => !!isChanged,
    isFinal: ({ text }) => text === 'yes',
    over: (own, { index }) => ({ ...own, index }),
  });

it('What the user has answered goes over what the page has shown; the rest is as the server has it by now', () => {
  const seen = answers();
  seen.show([1, 2, 3].map((id) => ({ id, text: '' })));
  const own = [
    { id: 1, text: 'no', isChanged: true },
    { id: 2, text: '' },
    { id: 3, text: 'no', isChanged: true },
  ];
  const stored = [
    { id: 1, text: '', index: 7 },
    { id: 2, text: 'maybe', index: 8 },
    { id: 3, text: 'no', index: 9 },
  ];
  expect(seen.beside(stored, own)).toEqual({
    isOvertaken: false,
    rows: [{ ...own[0], index: 7 }, stored[1], { ...own[2], index: 9 }],
  });
});

it('An answer from another phone is shown before it can be replaced, a final one stays, and an own one that got no answer does neither', () => {
  const seen = answers();
  const own = (text: string) => [{ id: 1, text, isChanged: true }];
  const stored = (text: string) => [{ id: 1, text, index: 7 }];
  seen.show([{ id: 1, text: '' }]);
  expect(seen.beside(stored('maybe'), own('no'))).toEqual({ isOvertaken: true, rows: stored('maybe') });
  expect(seen.beside(stored('maybe'), own('no')).isOvertaken).toBe(false); // sent now, but the answer gets lost
  expect(seen.beside(stored('no'), own('never')).isOvertaken).toBe(false);
  expect(seen.beside(stored('yes'), own('no'))).toEqual({ isOvertaken: true, rows: stored('yes') });
});
