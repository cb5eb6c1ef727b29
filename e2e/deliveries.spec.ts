import type { Page } from '@playwright/test';
import { deliveries } from '../sandbox/schemes/deliveries.ts';
import { expect, leaveSaving, logIn, pickDay, pressBack, START, test } from './app.ts';

const SCHOOL = '90010200301';

async function openTile(page: Page, login: string, tile: string) {
  await logIn(page, login);
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: tile, exact: true }).click();
}

test('a school tells what arrived; what it told before is there, and a refusal keeps the form', async ({
  page,
  sandbox,
}) => {
  const { accessories, termAnswers } = sandbox.of(deliveries);
  await openTile(page, SCHOOL, 'Schemes Tracking');

  sandbox.answerNext('SchemesAccessoriesGet', { status: 500, body: {} });
  await page.getByRole('button', { name: 'Computers Delivery' }).click();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByRole('textbox', { name: '4. No.of Cables received' })).toHaveValue('8');
  await page.getByRole('textbox', { name: '4. No.of Cables received' }).fill('22');
  await expect(page.getByText('Enter only 0-21')).toBeVisible();
  await page.getByRole('textbox', { name: '4. No.of Cables received' }).fill('12');
  sandbox.answerNext('SchemesAccessoriesCUD', { body: { dataStatus: false, message: 'Not open yet' } });
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(page.getByText('Not open yet')).toBeVisible();
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(page.getByRole('button', { name: 'Headsets Delivery' })).toBeVisible();
  expect(accessories).toMatchObject([{ IndexId: 7, CablesRec: '12', ComputersRec: 9 }]);

  // The first save arrives, but its answer gets lost: the second one replaces it.
  await page.getByRole('button', { name: 'Headsets Delivery' }).click();
  await page.getByRole('radio', { name: 'No' }).click();
  sandbox.answerNext('SchemesAccessoriesCUD', 'drop');
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(page.getByText('There is some error')).toBeVisible();
  accessories.push({ IndexId: 8, SchlId: accessories[0]['SchlId'], Type: '1', HtLabs: 2 });
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(page.getByRole('button', { name: 'Headsets Delivery' })).toBeVisible();
  expect(accessories).toMatchObject([{ IndexId: 7 }, { IndexId: 8, HtLabs: '2', HeadSetsRec: 40 }]);

  await page.getByRole('button', { name: 'QV Kit Delivery' }).click();
  const second = page.getByRole('group', { name: /Term 2/ });
  await expect(page.getByRole('group', { name: /Term 1/ }).getByRole('radio', { name: 'No' })).toBeDisabled();
  await second.getByRole('radio', { name: 'Yes' }).click();
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(page.getByText('Please Enter The Value')).toBeVisible();
  await second.getByRole('textbox').fill('15');
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(page.getByRole('button', { name: 'Headsets Delivery' })).toBeVisible();
  expect(termAnswers).toMatchObject([{ IndxId: 31 }, { IndxId: 32, Res: '1', NoOfItems: '15' }]);
});

test('who leaves a receipt that is still being saved finds it there, and can correct it', async ({ page, sandbox }) => {
  const { accessories } = sandbox.of(deliveries);
  await page.clock.install();
  await openTile(page, SCHOOL, 'Schemes Tracking');
  const answer = sandbox.hold('SchemesAccessoriesCUD');
  const connected = (answer: string) => page.getByRole('radio', { name: answer });
  await page.getByRole('button', { name: 'Headsets Delivery' }).click();
  await connected('No').click();
  await page.getByRole('button', { name: 'Submit' }).click();
  await leaveSaving(page);
  await page.getByRole('button', { name: 'Headsets Delivery' }).click();
  answer();
  await expect(connected('No')).toBeChecked();
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(page.getByRole('button', { name: 'Headsets Delivery' })).toBeVisible();
  expect(accessories.filter(({ Type }) => Type === '1')).toHaveLength(1);
});

test('a teacher confirms an edition of the magazine for a class, and corrects that very answer', async ({
  page,
  sandbox,
}) => {
  sandbox.of(deliveries);
  await openTile(page, '1002', 'Schemes Tracking');
  const confirm = async (answer: string) => {
    await page.getByRole('button', { name: /மாதத்தைத்/ }).click();
    await pickDay(page);
    await page.getByRole('button', { name: /பிரதியை/ }).click();
    await page.getByRole('option', { name: 'இரண்டாவது பிரதி' }).click();
    await page.getByRole('radio', { name: answer }).click();
  };
  const openClass = async () => {
    await page.getByRole('button', { name: 'Magazine Delivery' }).click();
    await page.getByRole('button', { name: /^V / }).click();
    await page.getByRole('button', { name: /^A/ }).click();
  };
  await openClass();
  await expect(page.getByRole('button', { name: /மாதத்தைத்/ })).toBeVisible();
  await pressBack(page); // to the sections
  await page.getByRole('button', { name: /^A/ }).click();
  await confirm('ஆம்');
  await page.getByRole('button', { name: 'save' }).click();
  await expect(page.getByText('Saved Successfully')).toBeVisible();
  await openClass(); // from the tiles
  await expect(page.getByRole('button', { name: /மாதத்தைத்/ })).toBeVisible();
  await pressBack(page);
  await page.getByRole('button', { name: /^A/ }).click();
  await confirm('இல்லை');
  await expect(page.getByRole('alertdialog')).toContainText('Main Road');
  await page.getByRole('button', { name: 'OK' }).click();
  await page.getByRole('button', { name: 'save' }).click();
  await expect(page.getByRole('button', { name: 'Magazine Delivery' })).toBeVisible();
  expect(sandbox.of(deliveries).magazines).toMatchObject([{ Status: '2', Editions: 2, Class: '5', sec: 'A' }]);
});

test('sports goods are told by name, and no more than were assigned', async ({ page, sandbox }) => {
  await openTile(page, SCHOOL, 'Sports Delivery Tracking');
  const ropes = page.locator('ion-card', { hasText: 'Skipping rope' });
  await expect(ropes.getByRole('textbox', { name: 'Received Quantity' })).toHaveValue('18');
  await ropes.getByRole('textbox', { name: 'Received Quantity' }).fill('21');
  await ropes.getByRole('textbox', { name: 'Received Quantity' }).blur();
  await expect(page.getByText('The assigned quantity is 20.')).toBeVisible();
  await ropes.getByRole('textbox', { name: 'Received Quantity' }).fill('20');
  await ropes.getByRole('textbox', { name: 'Received Quantity' }).blur();

  const football = page.locator('ion-card', { hasText: 'Football' });
  await football.getByRole('switch').click();
  await football.getByRole('textbox', { name: 'Received Quantity' }).fill('7');
  await football.getByRole('textbox', { name: 'Received Quantity' }).blur();
  await expect(football.getByRole('textbox', { name: 'Received Quantity' })).toHaveValue('');
  await football.getByRole('switch').click();
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(page.getByText('Saved Successfully')).toBeVisible();
  expect(sandbox.of(deliveries).sports[0]).toMatchObject({ stockRecYn: 1, recQty: '20', indexId: 52, toBeDeliv: 0 });
});

test('two phones tell of one delivery, and neither undoes what the other has told', async ({
  page,
  otherPhone,
  sandbox,
}) => {
  const { accessories, termAnswers, sports } = sandbox.of(deliveries);
  const phones = [page, otherPhone];
  const submit = (phone: Page) => phone.getByRole('button', { name: 'Submit' });
  for (const phone of phones) {
    await openTile(phone, SCHOOL, 'Schemes Tracking');
    await phone.getByRole('button', { name: 'Headsets Delivery' }).click();
    await phone.getByRole('radio', { name: 'No' }).click();
  }
  for (const phone of phones) {
    await submit(phone).click();
    await expect(phone.getByText('Saved Successfully')).toBeVisible();
    await phone.getByRole('button', { name: 'QV Book Delivery' }).click();
    await phone
      .getByRole('group', { name: /Term 1/ })
      .getByRole('radio', { name: 'No' })
      .click();
  }
  expect(accessories.filter(({ Type }) => Type === '1')).toHaveLength(1);

  const first = (phone: Page) => phone.getByRole('group', { name: /Term 1/ });
  await first(page).getByRole('radio', { name: 'Yes' }).click();
  await first(page).getByRole('textbox').fill('15');
  await submit(page).click();
  await expect(page.getByRole('button', { name: 'QV Book Delivery' })).toBeVisible();
  await submit(otherPhone).click();
  await expect(otherPhone.getByText('Saved from another phone meanwhile')).toBeVisible();
  await expect(first(otherPhone).getByRole('textbox')).toHaveValue('15');
  expect(termAnswers.filter(({ Flag }) => Flag === 2)).toMatchObject([{ Term: 1, Res: '1', NoOfItems: '15' }]);

  const item = (phone: Page, name: string) => phone.locator('ion-card', { hasText: name });
  const enter = async (phone: Page, name: string, count: string) => {
    await item(phone, name).getByRole('switch').click();
    await item(phone, name).getByRole('textbox', { name: 'Received Quantity' }).fill(count);
    await item(phone, name).getByRole('textbox', { name: 'Defectives' }).fill('0');
    await item(phone, name).getByRole('textbox', { name: 'Defectives' }).blur();
  };
  for (const phone of phones) {
    await phone.goto(START);
    await phone.getByRole('button', { name: 'Sports Delivery Tracking' }).click();
    await expect(item(phone, 'Football')).toBeVisible();
  }
  await enter(page, 'Football', '5');
  await submit(page).click();
  await expect(page.getByText('Saved Successfully')).toBeVisible();
  await enter(otherPhone, 'Cricket', '4');
  await submit(otherPhone).click();
  await expect(otherPhone.getByText('Saved Successfully')).toBeVisible();
  await expect(item(otherPhone, 'Football').getByRole('textbox', { name: 'Received Quantity' })).toHaveValue('5');
  expect(sports.filter(({ stockRecYn, recQty }) => stockRecYn === 1 && recQty === '5')).toHaveLength(1);
});
