import type { Page } from '@playwright/test';
import { pupilsOf, schools } from '../sandbox/core/school.ts';
import { campaign } from '../sandbox/library/campaign.ts';
import { expect, goBack, leaveSaving, logIn, pressBack, test } from './app.ts';

async function openTerm(page: Page, term: string) {
  await logIn(page, '1002');
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'Lumero Draskel', exact: true }).click();
  await page.getByRole('button', { name: 'Student Status' }).click();
  await chooseFrom(page, 'Select Term', term);
}

async function chooseFrom(page: Page, list: string, option: string) {
  await page.getByRole('button', { name: new RegExp(`^${list}`) }).click();
  await page.getByRole('option', { name: option, exact: true }).click();
}

const classCard = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) });
const count = (page: Page) => page.getByRole('textbox', { name: /எண்ணிக்கை/ });
const submit = (page: Page) => page.getByRole('button', { name: 'Submit' }).click();
const LEVEL = 'மாணவரின் நிலை';

test('a pupil gets a level with three books, once, though the answer was lost, and the class counts it', async ({
  page,
  sandbox,
}) => {
  const { readings } = sandbox.of(campaign);
  const before = readings.length;
  await openTerm(page, 'Term 3');
  await expect(classCard(page, '5 - A')).toContainText('Not Updated17');
  await classCard(page, '5 - A').click();
  await page.getByRole('row', { name: /Yazhini/ }).click();
  await chooseFrom(page, LEVEL, 'நட');
  await count(page).fill('15');
  await expect(page.getByText('Maximum count is 14')).toBeVisible();
  await expect(count(page)).toHaveValue('');
  await submit(page);
  await expect(page.getByText('Field is Required')).toBeVisible();
  await count(page).fill('14');
  const books = page.getByRole('checkbox');
  await books.nth(0).click();
  await books.nth(2).click();
  await submit(page);
  await expect(page.getByText(/ஏதேனும்/)).toBeVisible();
  await books.nth(3).click();
  await expect(books.nth(1)).toBeDisabled();

  sandbox.answerNext('LDStudLevelCountStore', { body: { dataStatus: false, message: 'The term is closed' } });
  await submit(page);
  await expect(page.getByText('The term is closed')).toBeVisible();
  sandbox.answerNext('LDStudLevelCountStore', 'lose');
  await submit(page);
  await expect(page.getByText(/Unable to connect/)).toBeVisible();
  await count(page).fill('13');
  await submit(page);
  await expect(page.getByText('Saved successfully')).toBeVisible();
  await expect(page.getByRole('row', { name: /Yazhini/ })).toContainText('Updated');
  expect(readings.slice(before)).toMatchObject([{ level_id: 2, book_count: '13', book_id: '508,510,511', term: '3' }]);

  await goBack(page);
  await expect(page.getByRole('button', { name: /^Select Term/ })).toContainText('Term 3');
  await expect(classCard(page, '5 - A')).toContainText('Not Updated16');
});

test('what another phone saved meanwhile is shown, not overwritten', async ({ page, sandbox }) => {
  const { readings } = sandbox.of(campaign);
  await openTerm(page, 'Term 3');
  await classCard(page, '4 - A').click();
  const pupil = page.getByRole('row').nth(1);
  await pupil.click();
  await chooseFrom(page, LEVEL, 'Long Absent');
  await page.getByRole('textbox', { name: 'காரணம்' }).fill('Ill');

  const { id: student_id } = pupilsOf(sandbox.of(schools)[0], 4, 'A')[0];
  const other = { id: 77, term: 3, student_id, level_id: 1, book_count: 3, book_id: '400,401,402' };
  readings.push(other);
  await submit(page);
  await expect(page.getByText(/another phone/)).toBeVisible();
  await expect(count(page)).toHaveValue('3');
  await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(3);
  await count(page).fill('2');
  await submit(page);
  await expect(page.getByText('Minimum book count is 3')).toBeVisible();
  await count(page).fill('5');
  await submit(page);
  await expect(pupil).toContainText('Updated');
  expect(readings.filter((row) => row['student_id'] === student_id && String(row['term']) === '3')).toMatchObject([
    { id: 77, book_count: '5' },
  ]);
});

test('counts from before a save do not stay when the new ones cannot be had', async ({ page, sandbox }) => {
  await openTerm(page, 'Term 3');
  for (const [list, answer, left] of [
    ['TermMasterApi', 'drop', 16],
    ['TermMasterApi', { body: { dataStatus: false } }, 15],
    ['ClsTchrWiseStudCount', 'drop', 14],
  ] as const) {
    await classCard(page, '5 - A').click();
    await page
      .getByRole('row', { name: /Not updated/ })
      .first()
      .click();
    await chooseFrom(page, LEVEL, 'Long Absent');
    await page.getByRole('textbox', { name: 'காரணம்' }).fill('Ill');
    await submit(page);
    await expect(page.getByRole('dialog')).toHaveCount(0);
    sandbox.answerNext(list, answer);
    await goBack(page);
    if (answer === 'drop') await page.getByRole('button', { name: 'Try again' }).click();
    await expect(classCard(page, '5 - A')).toContainText(`Not Updated${left}`);
  }
});

test('who leaves a save behind and enters the same again has one record, and the list shows it', async ({
  page,
  sandbox,
}) => {
  const { readings } = sandbox.of(campaign);
  const before = readings.length;
  await page.clock.install();
  await openTerm(page, 'Term 3');
  await classCard(page, '4 - A').click();
  const pupil = page.getByRole('row').nth(1);
  const enter = async () => {
    await pupil.click();
    await chooseFrom(page, LEVEL, 'Long Absent');
    await page.getByRole('textbox', { name: 'காரணம்' }).fill('Ill');
    await submit(page);
  };
  const answer = sandbox.hold('LDStudLevelCountStore');
  await enter();
  await leaveSaving(page);
  answer(); // the form waits for that
  await enter();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(pupil).toContainText('Updated');
  expect(readings).toHaveLength(before + 1);
});

test('each class has its own books, and a closed term only lets reasons be saved', async ({ page, sandbox }) => {
  await openTerm(page, 'Term 1');
  sandbox.answerNext('ClassWiseBookListShow', 'drop');
  for (const cls of ['1', '2']) {
    await classCard(page, `${cls} - A`).click();
    await page.getByRole('row').nth(1).click();
    await chooseFrom(page, LEVEL, 'ஓடு');
    if (cls === '1') await page.getByRole('button', { name: 'Refresh' }).click();
    await expect(count(page)).toBeVisible();
    await expect(page.getByRole('checkbox')).toHaveCount(5);
    await expect(page.getByRole('button', { name: 'Submit' })).toBeHidden();
    await chooseFrom(page, LEVEL, 'Long Absent');
    await expect(page.getByRole('button', { name: 'Submit' })).toBeVisible();
    await pressBack(page);
    await page.getByRole('alertdialog').getByRole('button', { name: 'Yes' }).click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await goBack(page);
  }
  const asked = sandbox.requests.filter(({ path }) => path.endsWith('ClassWiseBookListShow'));
  expect(asked.map(({ body }) => body.class_id)).toEqual(['1', '1', '2']);
});

test('without network the terms are asked for again, and the status shows each class', async ({ page, sandbox }) => {
  await logIn(page, '1002');
  await page.getByRole('button', { name: 'Close' }).click();
  sandbox.answerNext('lumaro_drasskol_test', { status: 404 });
  await page.getByRole('button', { name: 'Lumero Draskel', exact: true }).click();
  await expect(page.getByText('Note:')).toBeVisible(); // the department has none yet
  await page.getByRole('button', { name: 'Refresh' }).click();
  await expect(page.getByText(/Reading week/)).toBeVisible();
  sandbox.answerNext('TermlyUpdateStatus', 'drop');
  await page.getByRole('button', { name: 'Termly Update Status' }).click();
  await page.getByRole('button', { name: 'Try again' }).click();
  await page.getByRole('button', { name: 'Term 1' }).click();
  await expect(page.getByRole('row', { name: /^5 - A 17 17/ })).toBeVisible();
  await pressBack(page);
  await expect(page.getByText('Not started')).toBeVisible();
});
