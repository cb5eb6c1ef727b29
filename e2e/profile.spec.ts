import type { Page } from '@playwright/test';
import { profile } from '../sandbox/staff/profile.ts';
import { expect, goBack, logIn, pressBack, test } from './app.ts';

async function openProfile(page: Page, teacher: string) {
  await logIn(page, teacher);
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'e-Profile' }).click();
  await page.getByRole('button', { name: 'My Profile' }).click();
  await expect(page.getByRole('heading', { name: 'My Profile' })).toBeVisible();
}

test('a section is asked for once, and again after "Data Refreshed"', async ({ page, sandbox }) => {
  const asked = () => sandbox.requests.filter(({ path }) => path.endsWith('/getTeachrBankDet')).length;
  const bank = page.getByRole('button', { name: 'Bank Details' });
  const account = (number: string) => expect(page.getByRole('definition').getByText(number)).toBeVisible();
  await openProfile(page, '1002');

  sandbox.answerNext('getTeachrBankDet', { status: 500, body: {} });
  await bank.click();
  await expect(page.getByText('Unable to connect to the server. Please try after some time.')).toBeVisible();
  await page.getByRole('button', { name: 'Try again' }).click();
  await account('000123456789');
  expect(asked()).toBe(2);

  sandbox.of(profile)[1002]['getTeachrBankDet'][0]['bankAcc'] = '000987654321';
  await goBack(page);
  await bank.click();
  await account('000123456789');
  expect(asked()).toBe(2);

  await goBack(page);
  await page.getByRole('button', { name: 'Refresh' }).click();
  await expect(page.getByText('Data Refreshed')).toBeVisible();
  sandbox.answerNext('getTeachrBankDet', 'drop');
  await bank.click();
  await account('000123456789'); // what is stored stays until the new answer is there
  await goBack(page);
  await bank.click();
  await account('000987654321');
  expect(asked()).toBe(4);

  sandbox.of(profile)[1002]['getTeachrBankDet'].length = 0;
  await goBack(page);
  await page.getByRole('button', { name: 'Refresh' }).click();
  await bank.click();
  await expect(page.getByText('No Data Found')).toBeVisible();
});

test('a record with gaps shows what it has, from the department and from the device', async ({ page }) => {
  await openProfile(page, '1003');
  for (let opening = 0; opening < 2; opening++) {
    await page.getByRole('button', { name: 'Training Details' }).click();
    await expect(page.getByText('Training Received')).toHaveCount(2);
    await goBack(page);
    await page.getByRole('button', { name: 'Bank Details' }).click();
    await expect(page.getByText('No Data Found')).toBeVisible();
    await goBack(page);
  }
});

test('the hub leads back to where the user was', async ({ page }) => {
  await openProfile(page, '1002');
  await goBack(page);
  await page.getByRole('button', { name: 'Leave Management' }).click();
  await expect(page.getByRole('button', { name: 'My Leaves' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Leave Sanction' })).toHaveCount(0);
  await pressBack(page);
  await expect(page.getByRole('button', { name: 'My Profile' })).toBeVisible();
  await goBack(page);
  await expect(page).toHaveURL(/dashboard/);
});
