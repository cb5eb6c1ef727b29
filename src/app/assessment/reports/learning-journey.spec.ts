import { averages, domainCharts, LoDomainMaster, loTable, pupilCounts } from './learning-journey';
import { learningJourneyTexts } from './qv-report-stdlist/learning-journey-texts';

const domain = (subject_id: number, domain_id: number, medium = 16) => ({
  ...{ subject_id, domain_id, medium },
  ...{ subjects: `Subject ${subject_id}`, domain_name: `Domain ${domain_id}` },
});
const master: LoDomainMaster = {
  lo_class_list: [6, 2, 4, 2].map((lo_num) => ({ class: '3', lo_num })).concat({ class: '4', lo_num: 1 }),
  domain_list: [domain(3, 5), domain(48, 1), domain(7, 9), domain(48, 2), domain(48, 3, 17)],
};
const row = (lo_num: unknown, subject_id: unknown, qualified_perc: unknown, domain = 1) =>
  ({ lo_num, subject_id, qualified_perc, domain }) as Parameters<typeof pupilCounts>[0][number];

it('The table has the outcomes of the class, and each percent in its subject', () => {
  const rows = [row(2, 48, 10), row('2', '48', 80), row(4, 48, 60.6), row(6, 46, null), row(13, 3, 90), row(1, 3, 90)];
  const table = loTable(master, rows, 3);
  expect(table.map(({ tamil }) => tamil)).toEqual([80, 61, 0]);
  expect(table.every(({ maths, english }) => !maths && !english)).toBe(true);
  expect(averages(table.slice(0, 2)).tamil).toBe(71);
  expect(averages([]).tamil).toBe(0);
});

it('Domains stand by subject, and count outcomes that the table leaves out', () => {
  const groups = domainCharts(master, [row(0, 48, 40), row(13, 48, 81), row(1, 3, 9, 5)], '16');
  expect(groups.map(({ subject_id }) => subject_id)).toEqual([7, 48, 3]);
  expect(groups[1].domains.map(({ domain_id, per }) => [domain_id, per])).toEqual([
    [1, 61],
    [2, 0],
  ]);
});

it('Pupils are counted from the largest numbers', () => {
  const rows = [
    { ...row(1, 3, 1), total_stu: '17', tot_assed: 3 },
    { ...row(1, 3, 1), total_stu: 99, tot_assed: '15', cwsn_abs: 2 },
  ];
  expect(pupilCounts(rows)).toEqual({ totalStudents: 17, assessedStudents: 15, cwsnAbs: 2 });
  expect(pupilCounts([])).toEqual({ totalStudents: 0, assessedStudents: 0, cwsnAbs: 0 });
});

it('The chart names the chosen term in both languages', () => {
  const { title, subTitle } = learningJourneyTexts('Eng', '5');
  expect([title, subTitle]).toEqual([expect.stringMatching(/SA Term 2$/), expect.stringContaining('Assessment 2,')]);
  expect(learningJourneyTexts('Tam', 6).title).toMatch(/பருவம் 3$/);
});
