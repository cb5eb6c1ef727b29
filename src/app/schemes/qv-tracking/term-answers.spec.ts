import { changed, countOf, isFinal, lacksCount, termAnswers } from './term-answers';

it('Saved answers are found by their term; a yes is final, and only changes are sent', () => {
  const answers = termAnswers([
    { Term: '2', IndxId: 8, Res: 2, NoOfItems: 0 },
    { Term: 1, IndxId: 7, Res: '1', NoOfItems: 12 },
    { Term: 3, IndxId: 9, Res: 0, NoOfItems: null },
  ]);
  expect(answers).toMatchObject([
    { Res: '1', NoOfItems: '12', IndexId: 7 },
    { Res: '2', NoOfItems: '' },
    { Res: '', IndexId: 9 },
  ]);
  expect(answers.map(isFinal)).toEqual([true, false, false]);
  expect(changed(answers)).toEqual([]);
  const yes = { ...answers[1], Res: '1' };
  expect(changed([answers[0], yes])).toEqual([yes]);
  expect(lacksCount(yes)).toBe(true);
  expect(['0', '1', '999', '1000', 'a'].map(countOf)).toEqual(['', '1', '999', '', '']);
});
