import { globSync, readFileSync } from 'node:fs';
import { expect, logIn, open, test } from './app.ts';

const paths = globSync('src/app/**/*.routes.ts')
  .filter((file) => !/app\.routes/.test(file))
  .flatMap((file) => {
    const shell = file.includes('library-tabs') ? '/library-tabs/' : '/tabs/';
    const rows = readFileSync(file, 'utf8').matchAll(/(?:path: |comingSoon\()'([^']+)'/g);
    return [...rows].map(([, path]) => shell + path.replace(':id', '1'));
  });

test('every page opens by its address, without an error', async ({ page }) => {
  test.setTimeout(120_000);
  const errors: string[] = [];
  await logIn(page, '1002');
  await page.getByRole('button', { name: 'Close' }).click();
  page.on('pageerror', (error) => errors.push(`${page.url()}: ${error.message}`));
  for (const path of new Set(paths)) {
    await open(page, path);
    await expect(page.locator('.ion-page:not(.ion-page-hidden) :is(ion-title, h1)').last(), path).toBeVisible();
  }
  expect(errors).toEqual([]);
});
