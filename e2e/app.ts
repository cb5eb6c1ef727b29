import { expect, test as base, type Page } from '@playwright/test';
import { startSandbox } from '../sandbox/server.ts';

type Sandbox = Awaited<ReturnType<typeof startSandbox>>;

export { expect } from '@playwright/test';

/** Each test has a department of its own, which serves the built app too. */
export const test = base.extend<{ sandbox: Sandbox }>({
  sandbox: async ({}, use) => {
    const sandbox = await startSandbox({ app: 'dist/browser' });
    await use(sandbox);
    await sandbox.close();
  },
  baseURL: ({ sandbox }, use) => use(sandbox.url),
});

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

/** The page's arrow, once the page before it is out of the way. */
export async function goBack(page: Page) {
  const arrow = page.getByRole('button', { name: 'Back', exact: true });
  await expect(arrow).toHaveCount(1);
  await arrow.click();
}

export const pressBack = (page: Page) => page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
