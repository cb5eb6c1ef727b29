import { expect, goBack, logIn, open, test } from './app.ts';

test('the focus follows the user, and a field says what is wrong with it', async ({ page }) => {
  await logIn(page, '1002');
  await page.getByRole('button', { name: 'Close' }).click();
  const more = page.getByRole('button', { name: 'More' });
  await more.click();
  await page.getByRole('menu').press('Escape');
  await expect(more).toBeFocused();
  await page.getByRole('button', { name: 'Nuvo Kelsar Tarvel Omisk' }).click();
  await expect(page.getByRole('heading', { level: 1 })).toBeFocused();
  await page.getByRole('button', { name: 'Add Learners Details' }).click();
  await expect(page.getByRole('heading', { level: 1 })).toBeFocused();
  const name = page.getByRole('textbox', { name: 'Name' }).first();
  await expect(name).toHaveAccessibleDescription('required');
  await name.focus();
  await name.blur();
  await expect(name).toHaveAccessibleDescription(/^required \S/);
});

test('a step within a page keeps the focus on it', async ({ page }) => {
  await logIn(page, '90010200301');
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'Nuvo Kelsar Tarvel Omisk' }).click();
  await page.getByRole('button', { name: 'Saved Details' }).click();
  const edit = page.getByRole('button', { name: 'Edit Murugan' });
  await edit.click();
  await expect(page.getByRole('textbox').first()).toHaveValue('Murugan');
  await expect(page.getByRole('heading', { level: 1 })).toBeFocused();
  await goBack(page);
  await expect(edit).toBeFocused();
});

test('a page that could not be fetched says so, and opens at the next tap', async ({ page }) => {
  await logIn(page, '1002');
  await page.getByRole('button', { name: 'Close' }).click();
  await page.route(/chunk-.*js/, (route) => route.abort());
  await open(page, '/tabs/my-courses');
  await expect(page.getByText(/^Unable to connect/)).toBeVisible();
  await page.unrouteAll();
  await open(page, '/tabs/my-courses');
  await expect(page).toHaveURL(/my-courses/);
  await expect(page.getByRole('heading', { level: 1 })).not.toHaveText('Dashboard');
});
