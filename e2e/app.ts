import { expect, test as base, type Page } from '@playwright/test';
import { startSandbox } from '../sandbox/server.ts';

export type Sandbox = Awaited<ReturnType<typeof startSandbox>>;

export { expect } from '@playwright/test';

/** Each test has a department of its own, which serves the built app too. */
export const test = base.extend<{ sandbox: Sandbox; otherPhone: Page }>({
  sandbox: async ({}, use) => {
    const sandbox = await startSandbox({ app: 'dist/browser' });
    await use(sandbox);
    await sandbox.close();
  },
  baseURL: ({ sandbox }, use) => use(sandbox.url),
  page: async ({ page }, use) => {
    await page.addInitScript(showOnePage);
    await use(page);
  },
  /** A second phone with the same department. */
  otherPhone: async ({ browser }, use) => {
    const context = await browser.newContext();
    await context.addInitScript(showOnePage);
    await use(await context.newPage());
    await context.close();
  },
});

/** While one page takes the place of another, both are there for some milliseconds: a test sees the one or the other. */
function showOnePage() {
  const style = new CSSStyleSheet();
  style.replaceSync('ion-router-outlet > :is(.ion-page-invisible, .app-left) { visibility: hidden !important }');
  document.adoptedStyleSheets.push(style);
}

/** The app without its animations: a page that slides out would still be found. */
export const START = '/?ionic:animated=false';

export async function logIn(page: Page, name: string, password = 'sandbox') {
  await page.goto(START);
  await page.getByLabel('User Name').fill(name);
  await page.getByLabel('Password', { exact: false }).first().fill(password);
  await page.getByRole('button', { name: 'Login' }).click();
}

/** Opens a page that no tile leads to, inside the running app: a fresh load always ends on the dashboard. */
export async function open(page: Page, path: string) {
  await page.evaluate((address) => {
    history.pushState(null, '', address);
    dispatchEvent(new PopStateEvent('popstate'));
  }, path);
}

/** The one button of that name. */
export const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

/** The page's arrow; when it leads to another page, that one is there afterwards. */
export async function goBack(page: Page) {
  const arrow = page.getByRole('button', { name: 'Back', exact: true });
  await expect(arrow).toHaveCount(1);
  const own = await arrow.elementHandle();
  await arrow.click();
  await own?.waitForElementState('hidden', { timeout: 500 }).catch(() => undefined);
}

/** Leaves a page that is still saving: after ten seconds it lets go. `page.clock` must be installed by then. */
export async function leaveSaving(page: Page) {
  await goBack(page);
  await page.clock.fastForward(10_000);
  await page.getByRole('alertdialog').getByRole('button', { name: 'Yes' }).click();
}

export const pressBack = (page: Page) => page.evaluate(() => document.dispatchEvent(new Event('backbutton')));

/** Another page lies over the open one for a while. */
export async function lookAtSettings(page: Page) {
  await page.getByRole('button', { name: 'More' }).click();
  await page.getByRole('menuitem', { name: 'Settings' }).click();
  await expect(page.getByRole('heading', { name: 'Sync Settings' })).toBeVisible();
  await pressBack(page);
  await expect(page.getByRole('heading', { name: 'Sync Settings' })).toHaveCount(0);
}

/** Chooses in the calendar that is open: the day given, or the one it opens with. It takes taps once it is ready. */
export async function pickDay(page: Page, date?: string) {
  const calendar = page.locator('ion-datetime.datetime-ready');
  await expect(calendar).toBeVisible();
  if (date) {
    const [year, month, day] = date.split('-').map(Number);
    const heading = calendar.locator('.calendar-month-year');
    const shown = new Date(`1 ${await heading.innerText()}`);
    const months = (year - shown.getFullYear()) * 12 + month - 1 - shown.getMonth();
    for (let i = 0; i < Math.abs(months); i++) {
      const before = await heading.innerText();
      await calendar.getByRole('button', { name: months < 0 ? 'Previous month' : 'Next month' }).click();
      await expect(heading).not.toHaveText(before);
    }
    await calendar.locator(`[data-year="${year}"][data-month="${month}"][data-day="${day}"]`).click();
  }
  await calendar.getByRole('button', { name: 'Ok' }).click();
  await expect(page.locator('ion-datetime')).toHaveCount(0);
}
