import { marksRow } from './last-year-marks';

const row = (scores: object | null) =>
  marksRow({ class: 3, gender: '1', name: 'Anbu', student_id: 1, scores: scores && { 1: scores } }, '1', 48);

it.each([
  [
    { 'FA(A)': { 48: { per: '15', pers: '7,8' } }, SA: { 48: { per: 40 } } },
    { faaActivities: [7, 8], faaTotal: 15, fabTotal: '', faTotal: 15, saTotal: 40, total: 55 },
  ],
  [
    { 'FA(A)': { 48: { per: 0 } }, 'FA(B)': { 48: { per: 0 } }, SA: { 48: { per: 40 } } },
    { faaActivities: ['', ''], faaTotal: 0, faTotal: '', total: '' },
  ],
  [
    { 'FA(A)': { 48: { per: 9 } }, 'FA(B)': { 48: { per: 10 } }, SA: { 48: null } },
    { faTotal: 19, saTotal: '', total: '' },
  ],
  [
    { 'FA(A)': { 48: { per: 12.2 } }, 'FA(B)': { 48: { per: '19.9' } }, SA: { 48: { per: 27.9 } } },
    { faTotal: 32.1, total: 60 },
  ],
  [
    { 'FA(A)': { 48: '' }, SA: null },
    { faaTotal: '', saTotal: '' },
  ],
  [null, { name: 'Anbu', faTotal: '', total: '' }],
])('Marks of %j', (scores, expected) => {
  expect(row(scores)).toMatchObject(expected);
});
