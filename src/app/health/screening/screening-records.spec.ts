import { refCalc } from './screening-records';

it.each([
  [{ 61: '1' }, ['rbsk', 'mentalHealth', 'cwsn']],
  [{ 3: 1 }, ['pmoa', 'rbsk', 'cwsn']],
  [{ 1: '1' }, ['rbsk']],
  [{ 30: '2,1,', 3: '2' }, []],
  [{ 30: '1' }, ['rbsk', 'dentalSpeciallist']],
])('the answers %j refer a child', (answers, expected) => {
  const flags = refCalc(Object.entries(answers).map(([Qid, ResChar]) => ({ Qid, ResChar })));
  expect(Object.entries(flags).flatMap(([flag, value]) => (value ? [flag] : []))).toEqual(expected);
});
