import { expect, goBack, logIn, open, test } from './app.ts';
import { openMenu, skip } from './assessments.ts';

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

test('the focus goes to the heading when what was tapped has gone, and to the next part of a form', async ({
  page,
  sandbox,
}) => {
  const heading = page.getByRole('heading', { level: 1 });
  await logIn(page, '1002');
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'e-Profile' }).click();
  await page.getByRole('button', { name: 'My Profile' }).click();
  sandbox.answerNext('getTeachrBankDet', { status: 500, body: {} });
  await page.getByRole('button', { name: 'Bank Details' }).click();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByText('Account Number')).toBeVisible();
  await expect(heading).toBeFocused();

  await page.getByRole('button', { name: 'Home' }).click();
  await page.getByRole('button', { name: 'Health & Well-being' }).click();
  await page.getByRole('button', { name: 'Health Screening' }).click();
  await page.getByRole('button', { name: 'III Std', exact: true }).click();
  await page.getByRole('button', { name: 'A Section' }).click();
  await page.getByRole('button', { name: 'View Student List' }).click();
  await page.getByRole('button', { name: 'Gomathi S' }).first().click();
  await page.getByRole('radio', { name: 'Yes, screen now' }).click();
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(page.getByRole('heading', { name: 'EYE Screening' })).toBeFocused();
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

test('a pupil whose page is drawn late has the focus too, and so has a button after its work', async ({ page }) => {
  await openMenu(page);
  await page.getByText('Reports').click();
  await page.getByRole('button', { name: 'Class-4' }).click();
  for (const [field, option] of [
    ['Select Term', 'Term 2'],
    ['Select Section', 'A'],
  ]) {
    await page.getByRole('button', { name: field }).click();
    await page.getByRole('option', { name: option, exact: true }).click();
    await expect(page.getByRole('option')).toHaveCount(0);
  }
  const print = page.getByRole('button', { name: 'Tamil' }).first();
  await print.click();
  await expect(page.getByText('PDF opened successfully')).toBeVisible();
  await expect(print).toBeFocused();

  await page.getByRole('button', { name: 'Home' }).click();
  await page.getByRole('button', { name: 'Pelvar Drosket (QV)' }).click();
  await page.getByText('Baseline').click();
  await page.getByRole('button', { name: 'Class 3 Tamil' }).click();
  await page.getByRole('button', { name: 'START ASSESSMENT' }).click();
  await expect(page).toHaveURL(/student-assess/);
  const heading = page.getByRole('heading', { level: 1 });
  await expect(heading).toBeFocused();
  await skip(page, 'Absent today');
  await expect(heading).toBeFocused();
});

test.describe('letters at 130 % on the smallest phone', () => {
  test.use({ viewport: { width: 320, height: 568 }, isMobile: true });

  test('leave every column on the screen and every word whole', async ({ page }) => {
    await page.addInitScript(() => {
      const style = new CSSStyleSheet();
      style.replaceSync(':is(html, body) { text-size-adjust: 130% !important }');
      document.adoptedStyleSheets.push(style);
    });
    await openMenu(page);
    await page.getByText('Co-Scholastic').click();
    await page.getByRole('button', { name: 'Class 2 - Skills' }).click();
    const edit = page.getByRole('columnheader', { name: 'EDIT' });
    await expect.poll(() => edit.evaluate((head) => head.getBoundingClientRect().right)).toBeLessThanOrEqual(320);
    await page.getByRole('button', { name: 'Home' }).click();
    const lines = () =>
      page.getByText('Counselling Tracking').evaluate((tile) => {
        const word = document.createRange();
        word.setStart(tile.firstChild!, 0);
        word.setEnd(tile.firstChild!, 'Counselling'.length);
        return word.getClientRects().length;
      });
    await expect.poll(lines).toBe(1);
  });
});
