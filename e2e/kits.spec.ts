import type { Page } from '@playwright/test';
import { deliveries } from '../sandbox/schemes/deliveries.ts';
import { expect, leaveSaving, logIn, pressBack, tap, test } from './app.ts';

async function openClasses(page: Page) {
  await logIn(page, '90010200301');
  for (const name of ['Close', 'QV Book & Kit Tracking']) await tap(page, name);
}

async function openTerm(page: Page) {
  await page.getByRole('button', { name: 'SWB' }).click();
  await page.getByRole('button', { name: '3', exact: true }).click();
  await page.getByRole('button', { name: /Term 2/ }).click();
}

const term2 = (page: Page) => page.getByRole('button', { name: /Term 2/ });

const fill = async (page: Page, count: string) => {
  await expect(page.getByRole('textbox').first()).toBeVisible();
  for (const field of await page.getByRole('textbox').all()) await field.fill(count);
};

test('books confirmed without network wait on the device over a restart, and arrive once', async ({
  page,
  sandbox,
}) => {
  const received = () => sandbox.of(deliveries).kits.map((row) => row['recive_qty']);
  await openClasses(page);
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

test('a receipt from the device overwrites no other phone, and blames none for its own answer that got lost', async ({
  page,
  sandbox,
}) => {
  const { kits } = sandbox.of(deliveries);
  const received = () => kits.map(({ recive_qty }) => recive_qty);
  await openClasses(page);
  await openTerm(page);
  sandbox.answerNext('kitlCRUD', 'lose');
  await fill(page, '17');
  await tap(page, 'SUBMIT');
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  await page.context().setOffline(true);
  await fill(page, '18');
  await tap(page, 'SUBMIT');
  await expect(page.getByText('Offline, Data stored in local!!')).toBeVisible();
  kits[1].recive_qty = '25';
  await page.context().setOffline(false);
  await page.getByRole('button', { name: 'Back' }).last().click();
  await tap(page, 'SWB');
  await expect(page.getByText('Not sent from here: English, class 3, term 2: 18')).toBeVisible();
  await expect.poll(received).toEqual(['18', '25', '18', '18']);
  await tap(page, '3');
  await term2(page).click();
  await expect(page.getByRole('textbox').nth(1)).toHaveValue('25');
});

test('the last number counts, however long the first one takes; the phone leads back to the class', async ({
  page,
  sandbox,
}) => {
  await page.clock.install();
  await openClasses(page);
  await openTerm(page);
  const answer = sandbox.hold('kitlCRUD');
  await fill(page, '17');
  await tap(page, 'SUBMIT');
  await leaveSaving(page);
  await page.clock.fastForward(31_000);
  await term2(page).click();
  answer();
  await fill(page, '18');
  await tap(page, 'SUBMIT');
  const received = () => sandbox.of(deliveries).kits.map(({ recive_qty }) => recive_qty);
  await expect.poll(received).toEqual(['18', '18', '18', '18']);

  await tap(page, '4');
  await term2(page).click();
  await expect(page.getByRole('textbox').first()).toBeVisible();
  await pressBack(page);
  await expect(page.getByRole('heading', { name: 'Class 4 - Term' })).toBeVisible();
});

test('in a new school year the terms and books are new, and a receipt that was not sent arrives', async ({
  page,
  sandbox,
}) => {
  const { kits, terms } = sandbox.of(deliveries);
  await openClasses(page);
  await openTerm(page);
  await fill(page, '17');
  await tap(page, 'SUBMIT');
  await expect(page.getByText('Saved')).toBeVisible();
  await page.getByRole('button', { name: /Term 3/ }).click();
  await expect(page.getByRole('textbox').first()).toBeVisible();
  await page.context().setOffline(true);
  await fill(page, '6');
  await tap(page, 'SUBMIT');
  await expect(page.getByRole('button', { name: /Term 3.*recorded/ })).toBeVisible();
  await page.context().setOffline(false);

  sandbox.expireTokens();
  await page.reload();
  await expect(page.getByRole('button', { name: 'Login' })).toBeVisible();
  kits.length = 0;
  for (const term of terms) term.status = 0;
  sandbox.answerNext('kitlCRUD', { body: { dataStatus: false, message: 'Closed for today' } });
  await openClasses(page);
  await expect(page.getByText('Closed for today')).toBeVisible();
  await openTerm(page);
  await expect(page.getByRole('textbox').first()).toHaveValue('');
  await pressBack(page);
  await expect(page.getByRole('button', { name: /recorded/ })).toHaveText([/Term 3/]);
  expect(kits.map(({ recive_qty, term_id }) => [recive_qty, term_id])).toEqual(Array(4).fill(['6', '3']));
});
