import type { Page } from '@playwright/test';
import { deliveries } from '../sandbox/schemes/deliveries.ts';
import { expect, logIn, test } from './app.ts';

async function openTerm(page: Page) {
  await page.getByRole('button', { name: 'SWB' }).click();
  await page.getByRole('button', { name: '3', exact: true }).click();
  await page.getByRole('button', { name: /Term 2/ }).click();
}

const fill = async (page: Page, count: string) => {
  await expect(page.getByRole('textbox').first()).toBeVisible();
  for (const field of await page.getByRole('textbox').all()) await field.fill(count);
};

test('books confirmed without network wait on the device over a restart, and arrive once', async ({
  page,
  sandbox,
}) => {
  const received = () => sandbox.of(deliveries).kits.map((row) => row['recive_qty']);
  await logIn(page, '90010200301');
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'QV Book & Kit Tracking' }).click();
  // Two classes chosen before the terms are known: each term is there once.
  const terms = sandbox.hold('kitstatus');
  await page.getByRole('button', { name: 'SWB' }).click();
  await page.getByRole('button', { name: '1', exact: true }).click();
  await page.getByRole('button', { name: '2', exact: true }).click();
  terms();
  await expect(page.getByRole('button', { name: /^Term/ })).toHaveCount(3);
  await page.getByRole('button', { name: '1', exact: true }).click();
  await expect(page.getByRole('heading', { name: 'Class 1 - Term' })).toBeVisible();
  await expect(page.getByRole('button', { name: /^Term/ })).toHaveCount(3);
  await page.getByRole('button', { name: 'Back' }).last().click();
  await openTerm(page);
  await page.getByRole('button', { name: 'SUBMIT' }).click();
  await expect(page.getByText('Please enter valid data')).toBeVisible();
  await page.context().setOffline(true);
  await fill(page, '17');
  await page.getByRole('button', { name: 'SUBMIT' }).click();
  await expect(page.getByText('Offline, Data stored in local!!')).toBeVisible();
  await expect(page.getByRole('button', { name: /Term 2.*recorded/ })).toBeVisible();

  // Corrected before it was sent: only the last receipt counts.
  await page.getByRole('button', { name: /Term 2/ }).click();
  await fill(page, '18');
  await page.getByRole('button', { name: 'SUBMIT' }).click();
  await expect(page.getByRole('button', { name: /Term 2.*recorded/ })).toBeVisible();
  expect(received()).toEqual([]);

  await page.context().setOffline(false);
  sandbox.answerNext('kitlCRUD', { body: { dataStatus: false, message: 'Closed for today' } });
  await page.reload();
  await page.getByRole('button', { name: 'QV Book & Kit Tracking' }).click();
  await expect(page.getByText('Closed for today')).toBeVisible();
  expect(received()).toEqual([]);
  sandbox.answerNext('kitlCRUD', { body: { dataStatus: false, message: 'Still closed' } });
  await page.getByRole('button', { name: 'SWB' }).click();
  await expect(page.getByText('Still closed')).toBeVisible();
  await page.getByRole('button', { name: '3', exact: true }).click();
  await page.getByRole('button', { name: /Term 2/ }).click();
  await expect(page.getByRole('textbox').first()).toHaveValue('18'); // not what the server has
  // Corrected with network, but the answer gets lost: what waits must not bring the old number back.
  await fill(page, '19');
  sandbox.answerNext('kitlCRUD', 'lose');
  await page.getByRole('button', { name: 'SUBMIT' }).click();
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  const repeated = page.waitForResponse(/kitlCRUD/);
  await page.getByRole('button', { name: 'Back' }).last().click();
  await repeated;
  expect(received()).toEqual(['19', '19', '19', '19']);

  await page.getByRole('button', { name: '3', exact: true }).click();
  await page.getByRole('button', { name: /Term 2/ }).click();
  await expect(page.getByRole('textbox').first()).toHaveValue('19');
  await fill(page, '20');
  await page.getByRole('button', { name: 'SUBMIT' }).click();
  await expect(page.getByText('Saved')).toBeVisible();
  expect(received()).toEqual(['20', '20', '20', '20']);

  // Another phone has corrected them since.
  await page.getByRole('button', { name: /Term 2/ }).click();
  for (const kit of sandbox.of(deliveries).kits) kit['recive_qty'] = '25';
  await fill(page, '21');
  await page.getByRole('button', { name: 'SUBMIT' }).click();
  await expect(page.getByText('Saved from another phone meanwhile')).toBeVisible();
  await expect(page.getByRole('textbox').first()).toHaveValue('25');
});
