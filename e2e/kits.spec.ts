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
  await page.getByRole('textbox').first().focus();
  await page.getByRole('textbox').nth(1).focus();
  await expect(page.getByText('Field is required')).toHaveCount(1);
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
  await expect(page.getByText('Class 3, Term 2, SWB: Closed for today')).toBeVisible();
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
  await expect(page.getByText('stays on this device until the server accepts it')).toBeVisible();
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

test('a correction is compared with what this phone has sent, also after a restart, and with what another one has told', async ({
  page,
  sandbox,
}) => {
  const { kits } = sandbox.of(deliveries);
  const received = () => kits.map(({ recive_qty }) => recive_qty);
  const first = page.getByRole('textbox').first();
  await openClasses(page);
  await openTerm(page);
  await fill(page, '17');
  await tap(page, 'SUBMIT');
  await expect(page.getByText('Saved')).toBeVisible();
  await term2(page).click();
  await fill(page, '18');
  sandbox.answerNext('kitlCRUD', 'lose');
  await tap(page, 'SUBMIT');
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  await page.reload();
  await tap(page, 'QV Book & Kit Tracking');
  await openTerm(page);
  await expect(first).toHaveValue('18');
  await fill(page, '19');
  await tap(page, 'SUBMIT');
  await expect(page.getByText('Saved')).toBeVisible();

  await term2(page).click();
  await expect(first).toHaveValue('19');
  kits[0].recive_qty = kits[1].recive_qty = '25';
  await first.fill('20');
  await tap(page, 'SUBMIT');
  await expect(page.getByText(/another phone.*Not sent from here: தமிழ், class 3, term 2: 20$/)).toBeVisible();
  await expect(first).toHaveValue('25');
  await pressBack(page);
  await term2(page).click();
  await expect(first).toHaveValue('25');
  await first.fill('20');
  await tap(page, 'SUBMIT');
  await expect.poll(received).toEqual(['20', '25', '19', '19']);
});

test('a receipt waits while the server lists none of its books, and names a book that has gone from the list', async ({
  page,
  sandbox,
}) => {
  const { kits } = sandbox.of(deliveries);
  const received = () => kits.map(({ recive_qty }) => recive_qty);
  const listNext = (...ids: number[]) => {
    const kit_details = ids.map((kit_id, i) => ({
      ...{ id: kits[i]?.id ?? 1, kit_id, kit_name: `Book ${kit_id}` },
      recive_qty: received()[0],
    }));
    sandbox.answerNext('kitlist', { body: { result: [{ kit_details }] } });
  };
  await openClasses(page);
  await openTerm(page);
  await fill(page, '17');
  listNext(900);
  await tap(page, 'SUBMIT');
  await expect(page.getByText('The receipt stays on this device')).toBeVisible();
  expect(received()).toEqual([]);
  await pressBack(page);
  await expect.poll(received).toEqual(['17', '17', '17', '17']);

  await term2(page).click();
  await fill(page, '18');
  listNext(30, 31, 32);
  await tap(page, 'SUBMIT');
  await expect(page.getByText(/Not sent from here: తెలుగు, class 3, term 2: 18$/)).toBeVisible();
  expect(received()).toEqual(['18', '18', '18', '17']);
  await expect(page.getByRole('textbox')).toHaveCount(4);
});

test('on a full device a receipt goes out all the same, and who has no line is told that it is not stored', async ({
  page,
  sandbox,
}) => {
  await openClasses(page);
  await openTerm(page);
  await fill(page, '16');
  await tap(page, 'SUBMIT');
  await term2(page).click();
  await expect(page.getByRole('textbox').first()).toHaveValue('16');
  await fill(page, '17');
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Storage.overrideQuotaForOrigin', { origin: sandbox.url, quotaSize: 1 });
  sandbox.answerNext('kitlCRUD', 'drop');
  await tap(page, 'SUBMIT');
  await expect(page.getByText('The receipt could not be stored on this device')).toBeVisible();
  await tap(page, 'SUBMIT');
  const received = () => sandbox.of(deliveries).kits.map(({ recive_qty }) => recive_qty);
  await expect.poll(received).toEqual(['17', '17', '17', '17']);
  await term2(page).click();
  await expect(page.getByRole('textbox').first()).toHaveValue('17');

  await page.reload();
  await tap(page, 'QV Book & Kit Tracking');
  await openTerm(page);
  await fill(page, '18');
  await tap(page, 'SUBMIT');
  await expect.poll(received).toEqual(['18', '18', '18', '18']);
});

test('a receipt that is refused while the user sees it is his: nothing is recorded, and nothing goes out later', async ({
  page,
  sandbox,
}) => {
  await openClasses(page);
  await openTerm(page);
  const first = page.getByRole('textbox').first();
  const refuse = async (count: string) => {
    await fill(page, count);
    sandbox.answerNext('kitlCRUD', { body: { dataStatus: false, message: 'Closed' } });
    await tap(page, 'SUBMIT');
    await expect(page.getByText('Closed')).toBeVisible();
    await page.getByRole('button', { name: 'Back' }).last().click();
    await tap(page, 'Yes');
  };
  await refuse('17');
  await expect(page.getByRole('button', { name: /recorded/ })).toHaveText([/Term 1/]);
  await term2(page).click();
  await expect(first).toHaveValue('');

  // What waited before still does.
  await page.context().setOffline(true);
  await fill(page, '18');
  await tap(page, 'SUBMIT');
  await term2(page).click();
  await expect(first).toHaveValue('18');
  await page.context().setOffline(false);
  await refuse('19');
  await expect.poll(() => sandbox.of(deliveries).kits.map(({ recive_qty }) => recive_qty)).toEqual(Array(4).fill('18'));
});

test("a kit's number waits for a busy server, and is the first one of a new school year", async ({ page, sandbox }) => {
  const { kits } = sandbox.of(deliveries);
  const received = () => kits.map(({ recive_qty }) => recive_qty);
  const kit = page.getByRole('textbox');
  const correct = async (from: string, to: string) => {
    await tap(page, '4');
    await expect(kit).toHaveValue(from);
    await kit.fill(to);
    await tap(page, 'SUBMIT');
    await expect(page.getByRole('heading', { name: 'QV kit', exact: true })).toBeVisible();
  };
  await openClasses(page);
  await tap(page, 'QV kit');
  await correct('', '0');
  await correct('0', '12');
  await tap(page, '4');
  await expect(kit).toHaveValue('12');
  await page.context().setOffline(true);
  await kit.fill('13');
  await tap(page, 'SUBMIT');
  await correct('13', '14');
  await page.context().setOffline(false);
  const busy = { body: { dataStatus: false, message: 'Busy' } };
  sandbox.answerNext('kitlist', busy);
  sandbox.answerNext('kitlist', busy);
  await page.getByRole('button', { name: 'Back' }).last().click();
  await expect(page.getByText('Class 4, QV kit: Busy')).toBeVisible();
  expect(received()).toEqual(['12']);

  kits.length = 0;
  await tap(page, 'QV kit');
  await correct('14', '30');
  expect(received()).toEqual(['30']);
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
  await fill(page, '18'); // the page doesn't wait for a dead line
  answer();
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

test('a correction is on the device while the receipt before it still hangs', async ({ page, sandbox }) => {
  await page.clock.install();
  await openClasses(page);
  await openTerm(page);
  sandbox.hold('kitlCRUD');
  for (const count of ['17', '18']) {
    await fill(page, count);
    await tap(page, 'SUBMIT');
    await leaveSaving(page);
    await term2(page).click();
    await page.clock.fastForward(3100);
    await expect(page.getByRole('textbox').first()).toHaveValue(count);
  }
  await page.reload();
  await tap(page, 'QV Book & Kit Tracking');
  const received = () => sandbox.of(deliveries).kits.map(({ recive_qty }) => recive_qty);
  await expect.poll(received).toEqual(['18', '18', '18', '18']);
});

test('a receipt that is accepted while its page is opened again is shown there', async ({ page, sandbox }) => {
  await page.clock.install();
  await openClasses(page);
  await openTerm(page);
  const save = sandbox.hold('kitlCRUD');
  await fill(page, '17');
  await tap(page, 'SUBMIT');
  await leaveSaving(page);
  await page.route(/kitlist/, async (route) => {
    const response = await route.fetch(); // without the receipt
    save();
    await expect(page.getByText('Saved', { exact: true })).toBeVisible();
    await route.fulfill({ response });
  });
  await term2(page).click();
  await page.clock.fastForward(3100);
  await expect(page.getByRole('textbox').first()).toHaveValue('17');
});

test("another phone's number of kits stays, also where this one couldn't see it", async ({ page, sandbox }) => {
  const { kits } = sandbox.of(deliveries);
  const count = async (number: string) => {
    await tap(page, '4');
    await expect(page.getByRole('textbox')).toHaveValue('');
    await page.getByRole('textbox').fill(number);
    await tap(page, 'SUBMIT');
  };
  const countOffline = async (number: string) => {
    await page.context().setOffline(true);
    await count(number);
    await expect(page.getByRole('heading', { name: 'QV kit', exact: true })).toBeVisible();
    await page.context().setOffline(false);
    await pressBack(page);
  };
  await openClasses(page);
  await tap(page, 'QV kit');
  await count('12');
  await expect(page.getByText('Saved')).toBeVisible();
  await countOffline('13');
  await expect.poll(() => kits[0].recive_qty).toBe('13');

  kits[0].recive_qty = '25';
  sandbox.answerNext('kitlist', { body: { dataStatus: false, message: 'Busy' } });
  await tap(page, 'QV kit');
  await count('14');
  await expect(page.getByText('Not sent from here: Class 4, QV kit: 14')).toBeVisible();
  await expect(page.getByRole('textbox')).toHaveValue('25');
  await pressBack(page);
  kits[0].recive_qty = '26';
  for (const number of ['15', '16']) {
    await countOffline(number);
    await expect(page.getByText(`Not sent from here: Class 4, QV kit: ${number}`)).toBeVisible();
    await tap(page, 'QV kit');
  }
  expect(kits).toMatchObject([{ recive_qty: '26' }]);
  await tap(page, '4');
  await expect(page.getByRole('textbox')).toHaveValue('26');
  await pressBack(page);
  await countOffline('27');
  await expect.poll(() => kits[0].recive_qty).toBe('27');
});

test("another phone's number that was told of, but never shown, is not overwritten", async ({ page, sandbox }) => {
  const { kits } = sandbox.of(deliveries);
  const received = () => kits.map(({ recive_qty }) => recive_qty);
  const fields = page.getByRole('textbox');
  await openClasses(page);
  await openTerm(page);
  await fill(page, '10');
  await tap(page, 'SUBMIT');
  await term2(page).click();
  await expect(fields.first()).toHaveValue('10');
  await page.context().setOffline(true);
  await fill(page, '17');
  await tap(page, 'SUBMIT');
  await expect(fields).toHaveCount(0);
  kits[0].recive_qty = '25';
  await page.context().setOffline(false);
  // It is opened again while 17 is on its way.
  const answer = sandbox.hold('kitlist');
  await pressBack(page);
  await openTerm(page);
  await expect(fields.first()).toHaveValue('17');
  answer();
  await expect(page.getByText(/Not sent from here: தமிழ், class 3, term 2: 17$/)).toBeVisible();
  await expect.poll(received).toEqual(['25', '17', '17', '17']);
  await fields.nth(1).fill('19');
  await tap(page, 'SUBMIT');
  await expect.poll(received).toEqual(['25', '19', '17', '17']);
});
