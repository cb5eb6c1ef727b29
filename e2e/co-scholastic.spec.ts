import type { Page } from '@playwright/test';
import { assessment } from '../sandbox/assessment/assessment.ts';
import { expect, logIn, open, test } from './app.ts';

async function openList(page: Page) {
  await page.getByText('Co-Scholastic').click();
  await page.getByRole('button', { name: 'Class 3 - Skills' }).click();
  await expect(page.getByText('Class 3 (Term 2)')).toBeVisible();
}

async function openMenu(page: Page) {
  await logIn(page, '1002');
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'Pelvar Drosket (QV)' }).click();
}

const pupil = (page: Page) => page.locator('app-who strong').last();

test('stars given offline, and through a refusal, arrive once; a skipped pupil is rated later', async ({
  page,
  sandbox,
}) => {
  const saved = () => sandbox.of(assessment).submissions.filter(({ row }) => row['scores']?.[0]?.attribute_id);
  await openMenu(page);
  await openList(page);
  await page.getByRole('button', { name: 'Enter Activity Details' }).click();
  await page.context().setOffline(true);

  const skipped = await pupil(page).innerText();
  await page.getByRole('button', { name: 'SKIP' }).click();
  await page.getByRole('radio', { name: 'Absent today' }).click();
  await page.getByRole('button', { name: 'Submit', exact: true }).click();
  await expect(pupil(page)).not.toHaveText(skipped);
  for (const stars of ['5 of 5', '3 of 5']) {
    const name = await pupil(page).innerText();
    await page.getByRole('button', { name: stars }).first().click();
    await page.getByRole('button', { name: 'SUBMIT ANSWER' }).click();
    await page.getByRole('button', { name: 'Submit', exact: true }).click();
    await expect(pupil(page)).not.toHaveText(name);
  }
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByRole('row').nth(2)).toContainText(/8\s*Recorded/);
  const row = page.getByRole('row').nth(1);
  await expect(row).toContainText('Absent');
  await row.getByRole('button', { name: 'Edit' }).click();
  await expect(pupil(page)).toHaveText(skipped);
  await page.getByRole('button', { name: 'SUBMIT ANSWER' }).click();
  await page.getByRole('button', { name: 'Submit', exact: true }).click();
  await expect(pupil(page)).not.toHaveText(skipped);
  expect(saved()).toEqual([]);

  await page.context().setOffline(false);
  sandbox.answerNext('submit_scholastic', { body: { status: 200, dataStatus: 0, msg: 'Closed' } });
  sandbox.answerNext('resource-preurl', { status: 500, body: {} }); // nor can the file in its place be uploaded
  for (const arrow of [1, 2, 3]) {
    await page.getByRole('button', { name: 'Back' }).click();
    await page.waitForTimeout(arrow);
  }
  await expect(page.getByRole('heading', { name: 'Menu' })).toBeVisible();
  await page.getByRole('button', { name: 'Sync' }).click();
  await expect
    .poll(() => saved().map(({ row, times }) => [row['score'], times]))
    .toEqual([
      [8, 1],
      [6, 1],
      [4, 1],
    ]);
});

test('a pupil rated again keeps the ratings that were not touched', async ({ page, sandbox }) => {
  await openMenu(page);
  await openList(page);
  await page.getByRole('button', { name: 'Enter Activity Details' }).click();
  const id = Number(/\((\d+)\)/.exec(await page.locator('app-who').innerText())![1]);
  const { submissions, windows } = sandbox.of(assessment);
  const window = windows.find((row) => row.assessment_type === 5 && row.class === 3)!;
  const scores = [1, 2, 3, 4].map((attribute_id) => ({ attribute_id, score: 4, idx_id: attribute_id }));
  submissions.push({ user_id: id, assess_id: window.id, times: 1, IndexId: 1, row: { scores } });

  await open(page, `/tabs/co-scholastic-edit-student?id=${41010072}`);
  await expect(page.getByRole('button', { name: '4 of 5', pressed: true })).toHaveCount(4);
  await page.getByRole('button', { name: '2 of 5' }).first().click();
  await page.getByRole('button', { name: 'SUBMIT ANSWER' }).click();
  await expect(page.getByText('Assessment successfully Saved!!').last()).toBeVisible();
  expect(
    submissions
      .at(-1)!
      .row['scores'].map((own: { score: number }) => own.score)
      .toSorted(),
  ).toEqual([2, 4, 4, 4]);
  await expect(page.getByRole('row').nth(1)).toContainText('Recorded');
});
