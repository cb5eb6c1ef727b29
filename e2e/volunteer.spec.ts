import type { Page } from '@playwright/test';
import { centreVisits } from '../sandbox/volunteer/centre-visits.ts';
import { expect, goBack, logIn, pressBack, test } from './app.ts';

test.use({ permissions: ['geolocation'], geolocation: { latitude: 11.25, longitude: 78.5 } });

const VOLUNTEER = 'Amudha Selvaraj';

async function openScheme(page: Page) {
  await logIn(page, '9001');
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'HVB Dashboard' }).click();
}

async function search(page: Page, text: string) {
  await page.getByRole('searchbox').fill(text);
  await page.getByRole('button', { name: 'Search', exact: true }).click();
}

async function startVisit(page: Page) {
  await page.getByRole('button', { name: 'HVB Center Support', exact: true }).click();
  await search(page, '70101');
  await page.getByRole('button', { name: 'Start' }).click();
}

const question = (page: Page, number: string) =>
  page.locator('app-centre-question', { hasText: new RegExp(`^\\s*${number} \\. `) });
const type = (page: Page, number: string, text: string) => question(page, number).getByRole('textbox').fill(text);

async function pick(page: Page, number: string, ...options: string[]) {
  await question(page, number).getByRole('button').click();
  for (const option of options) await page.getByRole('option', { name: option }).click();
  const ok = page.getByRole('button', { name: 'Ok', exact: true });
  if (options.length !== 1) await ok.click();
}

async function photograph(page: Page, number: string) {
  const choosing = page.waitForEvent('filechooser');
  await question(page, number).getByRole('button', { name: 'Click to Capture Image' }).click();
  await (await choosing).setFiles('sandbox/media/questions/house.png');
}

test('a volunteer is found by id or phone number', async ({ page, sandbox }) => {
  await openScheme(page);
  await page.getByRole('button', { name: 'HVB Center Support', exact: true }).click();
  const start = page.getByRole('button', { name: 'Start' });
  await search(page, '70101');
  await expect(page.getByText(VOLUNTEER)).toBeVisible();
  const release = sandbox.hold('HvbVolSrchAllDist');
  await search(page, '1');
  await expect(start).toHaveCount(0);
  await search(page, '70102');
  await expect(page.getByText('Balaji Murugesan')).toBeVisible();
  release();
  await page.getByRole('radio', { name: 'By Phone Number' }).click();
  await search(page, '520040010');
  await expect(page.getByText('Invalid phone number')).toBeVisible();
  await expect(start).toBeVisible();
  await search(page, '5200400000');
  await expect(page.getByText('No volunteer found')).toBeVisible();
  await expect(start).toHaveCount(0);
  await search(page, '5200400101');
  await start.click();
  await goBack(page);
  await expect(page.getByRole('searchbox')).toHaveValue('');
  await expect(start).toHaveCount(0);
  await goBack(page);
  await expect(page.getByRole('button', { name: 'Lead Volunteer Selection' })).toBeVisible();
});

test('a centre visit is sent once, whatever happens on its way, and is in the list', async ({ page, sandbox }) => {
  const { posted } = sandbox.of(centreVisits);
  const submit = page.getByRole('button', { name: 'சமர்பிக்க', exact: true });
  const sure = page.getByRole('button', { name: 'சமர்பிக்கிறேன்' });
  await openScheme(page);
  sandbox.answerNext('HvbCenterVolunJson', 'drop');
  await startVisit(page);
  await page.getByRole('button', { name: 'Try again' }).click();
  await submit.click();
  await expect(page.getByText('Field is Required').first()).toBeVisible();

  await pick(page, '1', 'Songs', 'None');
  await expect(question(page, '1').getByRole('button')).toHaveText('எதுவும் இல்லை / None');
  await question(page, '2').getByRole('radio', { name: 'ஆம்' }).click();
  await pick(page, '2.1', 'HVB');
  await pick(page, '3', 'School');
  sandbox.answerNext('SclDetails', 'drop');
  await type(page, '4', '90010200301');
  await question(page, '4').getByRole('button', { name: 'Try again' }).click();
  await expect(question(page, '4.1').getByRole('textbox')).toHaveValue(/Poonthottam/);
  await expect(question(page, '4.3').getByRole('button')).toHaveText('Thenmalai');
  await type(page, '4.4', 'Selvam');
  await type(page, '5', '24');
  await question(page, '7').getByRole('radio', { name: 'ஆம்' }).click();
  await pick(page, '7.1', 'By phone', 'Whatsapp');
  await pick(page, '9');
  sandbox.answerNext('/storage/put', { status: 500 });
  await photograph(page, '11');
  await expect(page.getByText('Error in Uploading File please try again')).toBeVisible();
  await photograph(page, '11');
  await expect(page.getByText('File Uploaded Successfully')).toBeVisible();
  await expect(question(page, '11').getByRole('button')).toHaveCount(1); // it stays

  await page.context().setOffline(true);
  await submit.click();
  await expect(page.getByText('No network connection. Please Connect to the Internet')).toBeVisible();
  await page.context().setOffline(false);
  await expect(page.getByText('No network connection')).toHaveCount(0);
  await submit.click();
  await page.getByRole('button', { name: 'மாற்றம் செய்ய வேண்டும்' }).click();
  sandbox.answerNext('HvbVolunCenterResponse', { body: { dataStatus: false, message: 'The month is closed' } });
  await submit.click();
  await sure.click();
  await expect(page.getByText('The month is closed')).toBeVisible();
  expect(posted).toHaveLength(0);

  sandbox.answerNext('HvbVolunCenterResponse', 'lose');
  await submit.click();
  await sure.click();
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  await submit.click();
  await sure.click();
  await expect(page.getByText('Inserted successfully')).toBeVisible();
  expect(posted).toHaveLength(1);
  const responses = posted[0]['records'].map((row: Record<string, unknown>) => [row['q_id'], row['volun_response']]);
  expect(Object.fromEntries(responses)).toMatchObject({
    1: '8',
    2: '1',
    4.1: /./,
    4.2: 1,
    7.1: '1,2',
    7.2: '',
    10: '',
  });

  await page.getByRole('button', { name: 'HVB Center Support Details' }).click();
  await page.getByRole('button', { name: VOLUNTEER }).first().click();
  await expect(page.getByRole('textbox', { name: /^4\. / })).toHaveValue('HVB');
  await expect(page.getByRole('textbox', { name: /^5\. / })).toHaveCount(0);
  await page.getByRole('button', { name: 'View image' }).click();
  await expect(page.getByRole('img', { name: 'Picture' })).toBeVisible();
  await pressBack(page);
  await pressBack(page);
  await expect(page.getByRole('button', { name: VOLUNTEER })).toHaveCount(2);
});
