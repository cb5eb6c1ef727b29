import type { Page } from '@playwright/test';
import { expect, logIn, test } from './app.ts';

const TEACHER = '1002';

/** From the dashboard to the pupils of class 3, Tamil. */
async function openClass(page: Page) {
  await page.getByRole('button', { name: 'Pelvar Drosket (QV)' }).click();
  await page.getByText('Baseline').click();
  await page.getByRole('button', { name: 'Class 3 Tamil' }).click();
  await expect(page.getByText('students assessed')).toBeVisible();
}

const pupilOnPage = async (page: Page) => Number(/assess\/(\d+)/.exec(page.url())?.[1]);

/** Gives every question the same answer and submits until the next pupil, or the list, is there. */
async function assess(page: Page): Promise<number> {
  const pupil = await pupilOnPage(page);
  while ((await pupilOnPage(page)) === pupil) {
    const shown = page.locator('.ion-page:not(.ion-page-hidden) app-questions');
    for (const group of await shown.getByRole('radiogroup').all()) await group.getByRole('radio').first().click();
    const heading = await shown.innerText();
    await page.getByRole('button', { name: 'SUBMIT ANSWER' }).click();
    await expect(async () => expect(await shown.innerText().catch(() => '')).not.toBe(heading)).toPass();
  }
  return pupil;
}

async function skip(page: Page, reason: string): Promise<number> {
  const pupil = await pupilOnPage(page);
  await page.getByRole('button', { name: 'SKIP TO NEXT STUDENT' }).click();
  await page.getByRole('radio', { name: reason }).click();
  await page.getByRole('button', { name: 'Submit', exact: true }).click();
  await expect(page).not.toHaveURL(new RegExp(`${pupil}`));
  return pupil;
}

test('pupils assessed with and without network all reach the department once', async ({ page, sandbox }) => {
  const arrived = (pupils: number[]) =>
    pupils.map((id) => sandbox.store.submissions.find(({ user_id }) => user_id === id)?.times ?? 0);
  await logIn(page, TEACHER);
  await page.getByRole('button', { name: 'Close' }).click();
  await openClass(page);
  await page.getByRole('button', { name: 'START ASSESSMENT' }).click();
  await expect(page).toHaveURL(/student-assess/);

  const pupils = [await assess(page), await skip(page, 'Absent today')];
  await page.context().setOffline(true);
  pupils.push(await assess(page));
  await expect(page.getByText('Offline, Data stored in local!!')).toBeVisible();
  expect(arrived(pupils)).toEqual([0, 0, 0]);
  await page.context().setOffline(false);

  // The login runs out before anything was sent: nothing is lost.
  sandbox.expireTokens();
  await page.reload();
  await logIn(page, TEACHER);
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'Pelvar Drosket (QV)' }).click();
  await expect(page.getByText('Assessment successfully Saved!!')).toBeVisible();
  expect(arrived(pupils)).toEqual([1, 1, 1]);
  await expect(page.getByRole('button', { name: 'Sync' })).toHaveCount(0);
});
