import type { Page } from '@playwright/test';
import { assessment } from '../sandbox/assessment/assessment.ts';
import { expect, goBack, logIn, open, test } from './app.ts';

const choose = async (page: Page, field: string, option: string) => {
  await page.getByRole('button', { name: field }).click();
  await page.getByRole('option', { name: option, exact: true }).click();
  await expect(page.getByRole('option')).toHaveCount(0);
};

const downloaded = async (page: Page, tap: () => Promise<void>) => {
  const download = page.waitForEvent('download');
  await tap();
  return (await download).suggestedFilename();
};

async function openClass(page: Page) {
  await logIn(page, '1002');
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'Pelvar Drosket (QV)' }).click();
  await page.getByText('Reports').click();
  await page.getByRole('button', { name: 'Class-4' }).click();
}

test('the report cards and the chart of a section come as PDFs', async ({ page, sandbox }) => {
  await openClass(page);
  sandbox.answerNext('get_students_term_score', { status: 500, body: {} });
  await choose(page, 'Select Section', 'A');
  await expect(page.getByText('There is some error while getting score')).toBeVisible();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByRole('row')).toHaveCount(18);

  const chart = page.getByRole('button', { name: 'Download' });
  const row = page.getByRole('row').nth(1);
  for (const report of [chart, row.getByRole('button', { name: 'Tamil' })]) {
    await report.click();
    await expect(page.locator('ion-toast').getByText('Select Term')).toBeVisible();
    await expect(page.locator('ion-toast')).toHaveCount(0);
  }
  await choose(page, 'Select Term', 'Term 2');
  await choose(page, 'Select Section', 'A');

  for (const language of ['Tamil', 'English']) {
    const print = () => row.getByRole('button', { name: language }).click();
    expect(await downloaded(page, print)).toBe('QV_std_reportcard.pdf');
    await expect(page.getByText('PDF opened successfully').last()).toBeVisible();
  }

  sandbox.answerNext('lrnJrnChartGet', { body: { dataStatus: true, result: [] } });
  await chart.click();
  await expect(page.getByText('No Data Found')).toBeVisible();
  expect(await downloaded(page, () => chart.click())).toBe('LearningJourney_Tamil.pdf');
});

test('on a weak line a section has its terms, pupils and medium, and no logo or chart holds the page', async ({
  page,
  sandbox,
}) => {
  await page.clock.install();
  await page.route(/korva_attd_4101_1/, (route) => route.abort());
  sandbox.answerNext('qv_app_settings_report', 'drop');
  await openClass(page);
  await choose(page, 'Select Section', 'A');
  await expect(page.getByText('There is some error while getting score')).toBeVisible();
  await page.unroute(/korva_attd_4101_1/);
  const release = sandbox.hold('korva_attd_4101_1');
  await page.getByRole('button', { name: 'Try again' }).click();
  release();
  await choose(page, 'Select Term', 'Term 2');
  await choose(page, 'Select Section', 'A');
  await expect(page.getByRole('row')).toHaveCount(18);

  await page.route(/mission-logo/, () => undefined); // it never comes
  const chart = page.getByRole('button', { name: 'Download' });
  let name = '';
  page.on('download', (download) => (name = download.suggestedFilename()));
  await Promise.all([page.waitForRequest(/mission-logo/), chart.click()]);
  await expect(async () => {
    await page.clock.fastForward(10_000);
    expect(name).toBe('LearningJourney_Tamil.pdf');
  }).toPass();

  sandbox.hold('lrnJrnChartGet');
  await chart.click();
  await goBack(page);
  await expect(page.getByRole('button', { name: 'Class-4' })).toBeVisible();
});

test("a class saved without sections has all of them, also when the school's lists got lost on the way", async ({
  page,
  sandbox,
}) => {
  sandbox.of(assessment).classrooms['1002'].class = JSON.stringify([{ id: 4, class: '4', section: [] }]);
  await page.route(/korva_attd_4101_1/, (route) => route.abort());
  await openClass(page);
  const again = page.getByRole('button', { name: 'Try again' });
  await expect(again).toBeVisible();
  await page.unroute(/korva_attd_4101_1/);
  await again.click();
  await choose(page, 'Select Term', 'Term 2');
  await choose(page, 'Select Section', 'B');
  await expect(page.getByRole('row')).toHaveCount(18);
  await expect(again).toHaveCount(0);
  // This section is taught in English, the one before it in Tamil.
  const chart = () => page.getByRole('button', { name: 'Download' }).click();
  expect(await downloaded(page, chart)).toBe('LearningJourney_English.pdf');
});

test("last year's mark lists and report cards come as PDFs", async ({ page, sandbox }) => {
  await logIn(page, '1002');
  await page.getByRole('button', { name: 'Close' }).click();
  await open(page, '/tabs/previous-assessment-menu');
  await page.getByText('Summative Reports').click();
  await choose(page, 'Select Term', 'Term 1');
  await choose(page, 'Select Chart', 'CCE REPORTS');
  expect(await downloaded(page, () => page.getByRole('button', { name: 'Class 3 - Tamil' }).click())).toBe(
    'Student.pdf',
  );

  await choose(page, 'Select Chart', 'STUDENT REPORT CARD');
  await page.getByRole('button', { name: 'Class 3', exact: true }).click();
  const card = page.getByRole('button', { name: 'Pdf Tamil' }).first();
  sandbox.answerNext('get_student_report_card_archived', { body: { status: 200, dataStatus: 0, msg: 'No results' } });
  await card.click();
  await expect(page.getByText('No results')).toBeVisible();
  expect(await downloaded(page, () => card.click())).toBe('Student.pdf');
});
