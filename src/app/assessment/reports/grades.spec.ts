import { calcOverallGrade, calcTerm, cceReportProcess, overallOf, PupilTermReport, reportSubjects } from './grades';

const pupil = { class: 2, gender: '2', name: 'Devi', student_id: 7 };
const marks = (fa_a: number, fa_b: number, sa: number) => ({
  scores: { 5: { 'FA(A)': { 48: { per: fa_a } }, 'FA(B)': { 48: { per: fa_b } }, SA: { 48: { per: sa } } } },
});
const firstLine = (row: object, classNumber = 2) =>
  cceReportProcess([{ ...pupil, ...row }], { subjects: reportSubjects(classNumber, 16), classNumber, term: '5' })[0]
    .subWiseRec[0];

it('Languages of the medium and subjects of the class stand in their order', () => {
  const labels = (classNumber: string, medium: unknown) =>
    reportSubjects(classNumber, medium as number).map(({ label }) => label);
  expect(labels('4', '17')).toEqual(['TAMIL', 'TELUGU', 'ENGLISH', 'MATHS', 'SCIENCE', 'SOCIAL SCIENCE']);
  expect(labels('3', undefined)).toEqual(['TAMIL', 'ENGLISH', 'MATHS']);
});

it.each([
  [marks(15, 18, 47), { fAATotal: 15, fABTotal: 18, SATotal: 47, overAllScore: 80, grade: 'A', level: '-' }],
  [marks(12.2, 19.9, 27.9), { overAllScore: 60, grade: 'B' }],
  [marks(15, 0, 50), { fAATotal: 15, fABTotal: '-', SATotal: 50, overAllScore: '-', grade: '-' }],
  [{ scores: { 4: {} } }, { fAATotal: '-', SATotal: '-', overAllScore: '-' }],
  [
    { scores: null, baseline_group: { 48: 'Malar' } },
    { level: 'Malar', grade: '-' },
  ],
  [{ baseline_group: { 46: 'Malar' } }, { level: '-' }],
])('A subject with %j', (row, line) => {
  expect(firstLine(row)).toMatchObject(line);
});

it('Class 1 begins with Arumbu, unless the baseline says otherwise', () => {
  expect(firstLine({}, 1).level).toBe('Arumbu');
  expect(firstLine({ baseline_group: {} }, 1).level).toBe('-');
});

it.each([
  [[80, 70, 66], { percent: 72, grade: 'B' }],
  [[79, 80], { percent: 80, grade: 'A' }],
  [[80, '-', 66], undefined],
  [[], undefined],
])('Totals of %j give %j', (totals, overall) => {
  const subWiseRec = totals.map((overAllScore) => ({ overAllScore })) as PupilTermReport['subWiseRec'];
  expect(overallOf({ ...pupil, subWiseRec })).toEqual(overall);
});

it('Grades and terms', () => {
  expect([104, 80, 79.5, 60, 40, 20, 19.5, 0].map(calcOverallGrade).join('')).toBe('AABBCDEE');
  expect(['1', 5, 6, 7].map(calcTerm)).toEqual([1, 2, 3, 1]);
});
