import { globSync, readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { expect, logIn, open, test } from './app.ts';

/** Without it there is no file that the page could read. */
const QUERIES: Record<string, string> = { 'new-shelf-creation': '?SchlD=4101&ClsID=6&Sectn=A' };

const paths = globSync('src/app/**/*.routes.ts')
  .filter((file) => !/app\.routes/.test(file))
  .flatMap((file) => {
    const shell = file.includes('library-tabs') ? '/library-tabs/' : '/tabs/';
    const rows = readFileSync(file, 'utf8').matchAll(/(?:path: |comingSoon\()'([^']+)'/g);
    return [...rows].map(([, path]) => shell + path.replace(':id', '1') + (QUERIES[path] ?? ''));
  });

/** Each page by its address, with whatever it reads then. */
async function openAll(page: Page, look: (path: string) => Promise<unknown>) {
  await logIn(page, '1002');
  await page.getByRole('button', { name: 'Close' }).click();
  for (const path of new Set(paths)) {
    await open(page, path);
    await expect(page.locator('.ion-page:not(.ion-page-hidden) :is(ion-title, h1)').last(), path).toBeVisible();
    await look(path);
  }
}

test('every page opens by its address, without an error', async ({ page }) => {
  const errors: string[] = [];
  page.on('pageerror', (error) => errors.push(`${page.url()}: ${error.message}`));
  await openAll(page, async () => undefined);
  expect(errors).toEqual([]);
});

// The files of the networks, the login, what defines a form and the store of attendance marks answer as ever.
const APIS =
  /\/sandbox\/(ulor-api|web-api|forms-api|reporting-api|training-api|assessment-api|gateway-\w+)\/(?!.*JSONfetch)/;

for (const [what, answer, list] of [
  ['refused', { dataStatus: false, status: 200, message: 'No Data Found', msg: 'No Data Found' }, null],
  ['empty', { dataStatus: 1, status: 200, result: [] }, []],
] as const) {
  test(`an answer is one, also when it is ${what}: no page speaks of the connection then`, async ({ page }) => {
    test.setTimeout(240_000);
    await page.route(APIS, (route) =>
      route.fulfill({ json: route.request().url().includes('/gateway-') ? list : answer }),
    );
    const wrong = new Set<string>();
    await openAll(page, async (path) => {
      await expect(page.locator('app-pending ion-spinner'), path).toHaveCount(0);
      await page.waitForTimeout(50); // a message waits until the page's buttons are drawn
      if (
        await page
          .getByText(/Unable to connect|Try again/)
          .filter({ visible: true })
          .count()
      )
        wrong.add(path);
      await page.evaluate(() => document.querySelectorAll('ion-toast').forEach((toast) => toast.remove()));
    });
    expect([...wrong]).toEqual([]);
  });
}
