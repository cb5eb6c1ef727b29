import type { Page } from '@playwright/test';
import { assessment } from '../sandbox/assessment/assessment.ts';
import { schools } from '../sandbox/core/school.ts';
import { expect, goBack, open, pressBack, test } from './app.ts';
import { choose, isDone, listed, openMenu, pupilOnPage, returnToMenu, skip } from './assessments.ts';

/** From the menu to the pupils of a class. */
async function openClass(page: Page, name: string) {
  await page.getByText('Co-Scholastic').click();
  await page.getByRole('button', { name }).click();
  await expect(page.getByText('Total students')).toBeVisible();
}

const star = (page: Page, skill: string, name: string) =>
  page.getByRole('group', { name: skill }).getByRole('button', { name }).click();

/** Gives the first skill some of its five stars; the others keep their first. */
async function rate(page: Page, count: number): Promise<number> {
  const pupil = await pupilOnPage(page);
  await star(page, 'Life Skills', `${count} of 5`);
  await page.getByRole('button', { name: 'SUBMIT ANSWER' }).click();
  const dialog = page.getByRole('alertdialog');
  await expect(dialog).toContainText(String(count + 3));
  await dialog.getByRole('button', { name: 'Submit' }).click();
  await isDone(page, pupil);
  return pupil;
}

test('stars given without network arrive once; a skipped pupil is rated later, in the place of the skip', async ({
  page,
  sandbox,
  otherPhone: other,
}) => {
  const { submissions, windows } = sandbox.of(assessment);
  submissions.length = 0; // the server's answer is empty then
  const window = windows.find((row) => row.assessment_type === 5 && row.class === 3)!;
  const scores = () =>
    submissions
      .filter(({ assess_id }) => assess_id === window.id)
      .map(({ row }) => row['scores'].map((score: { score: number }) => score.score));
  await openMenu(page);
  await openClass(page, 'Class 3 - Skills');
  await page.getByRole('button', { name: 'Enter Activity Details' }).click();
  await page.context().setOffline(true);
  await skip(page, 'Absent today');
  await rate(page, 5);
  await rate(page, 3);
  expect(scores()).toEqual([]);
  await page.context().setOffline(false);

  await returnToMenu(page);
  await expect.poll(scores).toEqual([[0], [5, 1, 1, 1], [3, 1, 1, 1]]);
  await openClass(page, 'Class 3 - Skills');
  await expect.poll(async () => (await listed(page)).slice(0, 3).join()).toMatch(/Absent.*Recorded.*Recorded/);
  await expect(page.getByRole('row').nth(2)).toContainText(/8\s*Recorded/);
  await page.getByRole('button', { name: 'Edit' }).click();
  await rate(page, 4);
  await expect.poll(scores).toEqual([
    [4, 1, 1, 1],
    [5, 1, 1, 1],
    [3, 1, 1, 1],
  ]);

  await openMenu(other);
  await openClass(other, 'Class 3 - Skills');
  await expect(other.getByRole('row').nth(1)).toContainText(/7\s*Recorded/);
});

test('the section that was chosen stays, whichever way leads back to the list', async ({ page }) => {
  await openMenu(page);
  await openClass(page, 'Class 1 - Skills');
  for (const [section, back] of [['B', goBack] as const, ['A', pressBack] as const]) {
    await choose(page, 'Select Section', section);
    await page.getByRole('button', { name: 'Enter Activity Details' }).click();
    await pupilOnPage(page);
    await back(page);
    await expect(page.getByText('Total students')).toBeVisible();
    await page.waitForTimeout(700); // until the page has read its class anew
    await expect(page.locator('.ion-page:not(.ion-page-hidden) app-select')).toContainText(section);
  }
});

test('who was skipped here and rated on another phone keeps that rating', async ({ page, sandbox }) => {
  await openMenu(page);
  await openClass(page, 'Class 3 - Skills');
  await page.getByRole('button', { name: 'Enter Activity Details' }).click();
  const pupil = await skip(page, 'Absent today');
  await returnToMenu(page);
  await openClass(page, 'Class 3 - Skills');
  await page.getByRole('button', { name: 'Edit' }).click();
  const { row } = sandbox.of(assessment).submissions.find(({ user_id, times }) => user_id === pupil && times)!;
  Object.assign(row, { status_of_assessed: 'Assessed', scores: [{ ...row['scores'][0], attribute_id: 1, score: 4 }] });

  await page.getByRole('button', { name: 'SUBMIT ANSWER' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Submit' }).click();
  await expect(page.getByText('Saved from another phone meanwhile. Please check.')).toBeVisible();
  await expect(page.getByRole('row', { name: String(pupil) })).toContainText(/4\s*Recorded/);
  expect(row['scores']).toMatchObject([{ score: 4 }]);
});

test('a pupil rated again keeps the ratings that were not touched; a refusal keeps the stars', async ({
  page,
  sandbox,
}) => {
  const { submissions } = sandbox.of(assessment);
  await openMenu(page);
  await openClass(page, 'Class 2 - Skills');
  const recorded = page.getByRole('row', { name: /10 Recorded/ }).first();
  const pupil = Number(/\((\d+)\)/.exec(await recorded.innerText())![1]);
  const stored = () =>
    submissions.findLast(({ user_id, row }) => user_id === pupil && row['scores']?.[0].attribute_id)!.row['scores'];
  const scores = () => stored().map((score: { score: number }) => score.score);
  expect(scores()).toEqual([3, 2, 3, 2]);

  const { id } = sandbox
    .of(schools)
    .flatMap((school) => school.pupils)
    .find(({ user_id }) => user_id === pupil)!;
  const [atOpening, beforeSave] = [1, 2].map(() => sandbox.hold('/saved_colastic_scores'));
  await open(page, `/tabs/co-scholastic-edit-student?id=${id}`);
  const chosen = page.getByRole('group', { name: 'Life Skills' }).getByRole('button', { pressed: true });
  await expect(chosen).toHaveAccessibleName('3 of 5');
  await star(page, 'Life Skills', '5 of 5');
  await star(page, 'Attitudes', '1 of 5');
  stored()[1].score = 4; // by another phone
  const submit = page.getByRole('button', { name: 'SUBMIT ANSWER' });
  await submit.click();
  const values = page.getByRole('group', { name: 'Attitudes' }).getByRole('button', { pressed: true });
  atOpening();
  await expect(values).toHaveAccessibleName('4 of 5');
  beforeSave();
  await expect(page.getByText('Saved from another phone meanwhile. Please check.')).toBeVisible();
  await expect(submit).toHaveAttribute('aria-busy', 'false');
  await expect(chosen).toHaveAccessibleName('5 of 5');

  sandbox.answerNext('submit_scholastic', { body: { status: 200, dataStatus: 0, msg: 'The window is closed' } });
  await submit.click();
  await expect(page.getByText('The window is closed')).toBeVisible();
  await expect(chosen).toHaveAccessibleName('5 of 5');
  await submit.click();
  await expect(page.getByRole('row', { name: String(pupil) })).toContainText(/14\s*Recorded/);
  expect(scores()).toEqual([5, 4, 3, 2]);
});
