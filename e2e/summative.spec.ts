import type { Page } from '@playwright/test';
import { assessment } from '../sandbox/assessment/assessment.ts';
import { expect, goBack, test } from './app.ts';
import { choose, chooseReason, listed, openMenu, returnToMenu } from './assessments.ts';

/** From the menu to the pupils of class 3, Tamil. */
async function openClass(page: Page, name = 'Class 3 - Tamil') {
  await page.getByText('Summative').click();
  await choose(page, 'Select Term', 'Term 2');
  await page.getByRole('button', { name, exact: true }).click();
  await expect(page.getByText('students assessed')).toBeVisible();
}

const card = (page: Page, place: number) => page.locator('app-summative-manual-ques ion-card:not([hidden])').nth(place);

/** Each mark chosen leads to the pupil's next question. */
async function mark(page: Page, place: number, marks: number[]) {
  await card(page, place).getByRole('button', { name: 'Question 1,' }).click();
  for (const [n, value] of marks.entries())
    await page
      .getByRole('group', { name: new RegExp(`Question ${n + 1}$`) })
      .getByRole('button', { name: String(value), exact: true })
      .click();
}

async function skip(page: Page, place: number, reason: string) {
  await card(page, place).getByRole('button', { name: 'Skip' }).click();
  await chooseReason(page, reason);
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
}

const batches = (requests: { path: string; body: any }[]): any[][] =>
  requests.filter(({ path }) => path.endsWith('summative_load_submit_man')).map(({ body }) => JSON.parse(body.data));

test('marks by hand go out in batches, and the list shows them at the next visit too', async ({ page, sandbox }) => {
  await openMenu(page);
  await openClass(page);
  await page.getByRole('button', { name: 'Record' }).click();
  await page.getByRole('button', { name: 'Final Submit' }).click();
  await expect(page.getByText('Please complete atleast one student')).toBeVisible();

  const marks = [3, 0, 2, 2, 2, 2, 2, 2, 2];
  await mark(page, 0, marks);
  await expect(card(page, 0)).toContainText('Completely filled');
  await expect(card(page, 0).getByRole('button', { name: 'Skip' })).toBeDisabled();
  await mark(page, 1, [1]);
  await expect(card(page, 1)).toContainText('Partially filled');
  await expect(page.getByRole('button', { name: /^Question/, expanded: true })).toHaveAccessibleName(/^Question 2,/);
  for (const place of [2, 3, 4, 5]) await skip(page, place, 'Absent today');
  await skip(page, 6, 'Long Absent');
  await page
    .getByRole('button', { name: 'Dismiss' })
    .click({ timeout: 500 })
    .catch(() => undefined);
  await page.getByRole('button', { name: 'Final Submit' }).click();
  await expect(page.getByText('Assessment successfully Saved!!')).toBeVisible();
  await expect(card(page, 0)).toContainText('Partially filled');

  expect(batches(sandbox.requests).map((rows) => rows.length)).toEqual([5, 1]);
  const [row] = batches(sandbox.requests)[0];
  expect(row.questionset.value_set.map(({ score }: { score: number }) => score)).toEqual(marks);
  expect(row).toMatchObject({ isAssessed: true, [`g${row.grade}_qa_count`]: 9, assessment_type: '4' });

  for (const [way, reply] of [
    ['Home', 'Cancel'],
    ['Back', 'Yes'],
  ]) {
    await page.getByRole('button', { name: way }).click();
    await expect(page.getByText('The answers that you have changed are not submitted yet.')).toBeVisible();
    await page.getByRole('button', { name: reply }).click();
    await expect(page.getByRole('alertdialog')).toHaveCount(0);
  }
  const states = ['Assessed', 'Not assessed', 'Absent', 'Absent', 'Absent', 'Absent', 'Long absent'];
  const shown = async () => (await listed(page)).slice(0, 7).map((line) => line.split(': ')[1]);
  await expect.poll(shown).toEqual(states);
  await returnToMenu(page);
  await openClass(page);
  await expect.poll(shown).toEqual(states);
});

test('a mark stays in its place where the next question has more of them', async ({ page }) => {
  await page.route(/question_type_4/, async (route) => {
    const response = await route.fetch();
    await route.fulfill({ response, body: (await response.text()).replaceAll('"1/2"', '"4/8"') });
  });
  await openMenu(page);
  await openClass(page);
  await page.getByRole('button', { name: 'Record' }).click();
  await card(page, 0).getByRole('button', { name: 'Question 1,' }).click();
  const places: (number | undefined)[] = [];
  for (let n = 1; n < 10; n++) {
    const two = page.getByRole('group', { name: new RegExp(`Question ${n}$`) }).getByRole('button', { name: '2' });
    places.push((await two.boundingBox())?.y);
    await two.click();
  }
  expect(places).toEqual(places.map(() => places[0]));
});

test('marks entered without network wait on the device, and go out once', async ({ page, sandbox }) => {
  // A second assessment of the same class and subject in the term.
  const { windows } = sandbox.of(assessment);
  const first = windows.find((row) => row.assessment_type === 4 && row.term === 5 && row.class === 3)!;
  const again = { ...first, id: 99_999, assessment_name: 'Class 3 - Tamil again' };
  windows.push(again);
  await openMenu(page);
  await openClass(page, again.assessment_name);
  await page.getByRole('button', { name: 'Record' }).click();
  await expect(card(page, 0)).toBeVisible();
  await page.context().setOffline(true);
  await skip(page, 0, 'Absent today');
  await page.getByRole('button', { name: 'Final Submit' }).click();
  await expect(page.getByText('Data stored in local')).toBeVisible();
  await goBack(page);
  await expect.poll(async () => (await listed(page))[0]).toContain('Absent');
  await page.context().setOffline(false);
  await returnToMenu(page);
  await expect.poll(() => batches(sandbox.requests)).toHaveLength(1);
  await expect(page.getByRole('button', { name: 'Sync' })).toHaveCount(0);
});

test('refused marks stay on the page and the device, and the next try sends them once', async ({ page, sandbox }) => {
  await openMenu(page);
  await openClass(page);
  await page.getByRole('button', { name: 'Record' }).click();
  await skip(page, 0, 'Long Absent');
  sandbox.answerNext('summative_load_submit_man', {
    body: { status: 200, dataStatus: 0, msg: 'The window is closed' },
  });
  sandbox.answerNext('resource-preurl', { status: 500 });
  await page.getByRole('button', { name: 'Final Submit' }).click();
  await expect(page.getByText('The window is closed')).toBeVisible();
  await expect(card(page, 0)).toContainText('Long Absent');
  await page.getByRole('button', { name: 'Final Submit' }).click();
  await expect(page.getByText('Assessment successfully Saved!!')).toBeVisible();
  await expect(card(page, 0)).toContainText('Not yet filled');
  const { submissions, windows } = sandbox.of(assessment);
  const summative = windows.filter((row) => row.assessment_type === 4).map((row) => row.id);
  expect(submissions.filter(({ assess_id }) => summative.includes(assess_id)).map(({ times }) => times)).toEqual([1]);
});

test('questions that come late show on the open page, and so does what another device has recorded since', async ({
  page,
  sandbox,
}) => {
  await page.clock.install();
  await openMenu(page);
  await openClass(page);
  await page.getByRole('button', { name: 'Record' }).click();
  await skip(page, 0, 'Absent today');
  await page.getByRole('button', { name: 'Final Submit' }).click();
  await expect(page.getByText('Assessment successfully Saved!!')).toBeVisible();
  const { submissions, windows } = sandbox.of(assessment);
  const summative = windows.filter((row) => row.assessment_type === 4).map((row) => row.id);
  submissions.find(({ assess_id }) => summative.includes(assess_id))!.row['status_of_assessed'] = 'Assessed';

  sandbox.expireTokens();
  await page.reload();
  await openMenu(page);
  const release = sandbox.hold('QV_GetAssResult_new');
  await page.getByText('Summative').click();
  await choose(page, 'Select Term', 'Term 2');
  await page.getByRole('button', { name: 'Class 3 - Tamil', exact: true }).click();
  await expect.poll(() => sandbox.requests.at(-1)?.path).toContain('QV_GetAssResult_new');
  await page.clock.fastForward(20_000);
  await expect.poll(async () => (await listed(page))[0]).toContain('Absent');
  await page.getByRole('button', { name: 'Record' }).click();
  await expect(card(page, 1)).toContainText('No questions to display');
  await skip(page, 1, 'Long Absent');
  release();
  await expect(card(page, 1).getByRole('button', { name: /^Question/ })).toHaveCount(9);
  await expect(card(page, 0)).toContainText('Long Absent'); // the first pupil is assessed
  await page.getByRole('button', { name: 'Final Submit' }).click();
  await expect(page.getByText('Assessment successfully Saved!!')).toBeVisible();
  await goBack(page);
  await expect
    .poll(async () => (await listed(page)).slice(0, 2).map((line) => line.split(': ')[1]))
    .toEqual(['Assessed', 'Long absent']);
});
