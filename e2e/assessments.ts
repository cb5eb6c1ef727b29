import type { Locator, Page } from '@playwright/test';
import { expect, logIn } from './app.ts';

export const TEACHER = '1002';

/** The menu is there; a question may lie over it already. */
const menuOpened = (page: Page) =>
  expect(page.getByRole('heading', { name: 'Menu', includeHidden: true })).toBeVisible();

/** With a text, the dashboard must say it first. */
export async function openMenu(page: Page, seen?: string) {
  await logIn(page, TEACHER);
  if (seen) await expect(page.getByText(seen)).toBeVisible();
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'Pelvar Drosket (QV)' }).click();
  await menuOpened(page);
}

/** The app is closed and opened again, with the login that it has. */
export async function returnToMenu(page: Page) {
  await page.reload();
  await page.getByRole('button', { name: 'Pelvar Drosket (QV)' }).click();
  await menuOpened(page);
}

/** The app has just logged out, and still tidies the device: a fresh load would cut that short. */
export async function returnAfterLogout(page: Page, name = TEACHER) {
  await page.getByLabel('User Name').fill(name);
  await page.getByLabel('Password', { exact: false }).first().fill('sandbox');
  await page.getByRole('button', { name: 'Login' }).click();
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'Pelvar Drosket (QV)' }).click();
}

const onPage = (page: Page, selector: string) => page.locator(`.ion-page:not(.ion-page-hidden) ${selector}`);

/** The number of the pupil whose turn it is. */
export async function pupilOnPage(page: Page): Promise<number> {
  await expect(onPage(page, 'app-who')).toHaveCount(1); // not while one pupil's page gives way to the next
  return Number(/\((\d+)\)/.exec((await onPage(page, 'app-who').textContent())!)![1]);
}

/** Gives every question that is shown its first answer. */
export async function answerLevel(page: Page) {
  await expect(onPage(page, 'app-test-questions')).toHaveCount(1);
  for (const group of await onPage(page, 'app-test-questions').getByRole('radiogroup').all())
    await group.getByRole('radio').first().click();
}

/** Done when the page shows something else, or says why it doesn't. Two pupils may be asked the very same. */
export async function submitLevel(page: Page, refusal?: Locator) {
  const shown = async () => page.url() + (await onPage(page, 'app-test-questions').allInnerTexts()).join();
  const before = await shown();
  await page.getByRole('button', { name: 'SUBMIT ANSWER' }).click();
  const wentOn = async () => (await refusal?.isVisible()) || (await shown()) !== before;
  await expect(async () => expect(await wentOn()).toBe(true)).toPass();
}

export async function chooseReason(page: Page, reason: string) {
  await page.getByRole('radio', { name: reason }).click();
  await page.getByRole('button', { name: 'Submit', exact: true }).click();
}

/** The next pupil's page, or the list, takes the place of this one's; it waits ten seconds for a slow server. */
export const isDone = (page: Page, pupil: number) =>
  expect(onPage(page, 'app-who').filter({ hasText: String(pupil) })).toHaveCount(0, { timeout: 15_000 });

export async function skip(page: Page, reason: string): Promise<number> {
  const pupil = await pupilOnPage(page);
  await page.getByRole('button', { name: 'SKIP TO NEXT STUDENT' }).click();
  await chooseReason(page, reason);
  await isDone(page, pupil);
  return pupil;
}

/** Picks from the list behind a field. */
export async function choose(page: Page, label: string, option: string) {
  await onPage(page, 'app-field').filter({ hasText: label }).getByRole('button').click();
  await page.getByRole('option', { name: option, exact: true }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
}

/** The pupils in the list on the page, as "Devi P: Not assessed". */
export const listed = (page: Page) =>
  onPage(page, 'tr[app-pupil]').evaluateAll((rows) =>
    rows.map((row) => {
      const text = (selector: string) => row.querySelector(selector)!.textContent!;
      return `${text('.name').split('(')[0].trim()}: ${text('.status').trim()}`;
    }),
  );
