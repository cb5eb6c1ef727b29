import type { Page } from '@playwright/test';
import { expect, logIn, open, pressBack, test } from './app.ts';

const TEACHER = '1002'; // a woman, of classes 1 to 5

async function openHealth(page: Page, login = TEACHER) {
  await logIn(page, login);
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'Health & Well-being' }).click();
  await expect(page.getByRole('button', { name: 'Resources' })).toBeVisible();
}

async function openSection(page: Page, road: string, classId: string, section: string) {
  await page.getByRole('button', { name: road }).click();
  await page.getByRole('button', { name: `${classId} Std`, exact: true }).click();
  await page.getByRole('button', { name: `${section} Section`, exact: true }).click();
}

const counts = (page: Page) => page.locator('.ion-page:not(.ion-page-hidden) dd').allTextContents();

test('a teacher finds the pupils to screen, of own classes and of assigned ones, also without network', async ({
  page,
}) => {
  await openHealth(page);
  await openSection(page, 'Health Screening', 'III', 'A');
  await expect.poll(() => counts(page)).toEqual(['17', '15', '2']);
  await page.getByRole('button', { name: 'View Student List' }).click();
  await expect(page.getByRole('listitem').filter({ hasText: 'Screened' })).toHaveCount(2);
  await expect(page.getByRole('link', { name: 'Call' }).first()).toHaveAttribute('href', /^tel:5\d{9}$/);

  await pressBack(page); // to the counts, the sections, the classes and the hub
  await expect(page.getByRole('heading', { name: 'Health Dashboard' })).toBeVisible();
  await pressBack(page);
  await expect(page.getByRole('button', { name: 'A Section' })).toBeVisible();
  await pressBack(page);
  await pressBack(page);

  const classes = page.getByRole('button', { name: /Std$/ });
  await page.getByRole('button', { name: 'Other Class Screening' }).click();
  await expect(classes).toHaveText([/IX/, /VI/]); // as assigned
  await page.getByRole('button', { name: 'VI Std' }).click();
  await expect(page.getByRole('button', { name: /Section$/ })).toHaveText([/A/, /B/]);
  await page.getByRole('button', { name: 'A Section' }).click();
  await expect.poll(() => counts(page)).toEqual(['17', '15', '2']);
  await page.context().setOffline(true);
  await page.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('button', { name: 'A Section' }).click();
  await expect.poll(() => counts(page)).toEqual(['17', '15', '2']);
});

test('who has no classes, or none to screen, is told and led on', async ({ page, sandbox }) => {
  await openHealth(page, '1003');
  sandbox.answerNext('AssignTechScreen', { status: 500 });
  await page.getByRole('button', { name: 'Other Class Screening' }).click();
  const again = page.getByRole('button', { name: 'Try again' });
  await expect(again).toBeVisible();
  await page.context().setOffline(true);
  await again.click();
  await expect(page.getByText(/^Internet not available/)).toBeVisible();
  await page.context().setOffline(false);
  await again.click();
  await expect(page.getByText('No Data Found').first()).toBeVisible();

  await open(page, '/tabs/health-studentlist?data={');
  await expect(page.getByText('No Data Found').last()).toBeVisible();
  await open(page, '/tabs/health-studentlist?class=12&section=A');
  await expect(page.getByText('Please Sync Student List')).toBeVisible();
  await expect(page).toHaveURL(/sync-settings/);
});

test("the school's own login is sent to fetch its classes, and pre-primary classes aren't screened", async ({
  page,
}) => {
  await openHealth(page, '90010200301');
  await page.getByRole('button', { name: 'Other Class Screening' }).click();
  await page.getByRole('button', { name: 'LKG Std' }).click();
  await expect(page.getByText('Invalid Class')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Resources' })).toBeVisible();
  await page.getByRole('button', { name: 'Health Screening' }).click();
  await page.getByRole('button', { name: 'III Std', exact: true }).click();
  await page.getByRole('button', { name: 'A Section' }).click();
  await expect(page.getByText('Class Teacher Not Found').first()).toBeVisible();
});
