import type { Page } from '@playwright/test';
import { trainingSessions } from '../sandbox/training/sessions.ts';
import { expect, logIn, pickDay, test } from './app.ts';

test.describe.configure({ timeout: 60_000 });

const SCHOOL = '90010200301';

async function enter(page: Page, name: string, ...tiles: string[]) {
  await logIn(page, name);
  await page.getByRole('button', { name: 'Close' }).click();
  for (const tile of tiles) await page.getByRole('button', { name: tile, exact: true }).click();
}

async function pick(page: Page, field: string, option: string) {
  await page.getByRole('button', { name: `${field}, ` }).click();
  await page.getByRole('option', { name: option }).click();
}

async function pickTimes(page: Page, ...fields: string[]) {
  for (const field of fields) {
    await page.getByRole('button', { name: `${field}, ` }).click();
    await pickDay(page);
  }
}

async function submitSession(page: Page) {
  await page.getByRole('button', { name: 'Submit' }).click();
  await page.locator('ion-alert').getByRole('button', { name: 'Submit' }).click();
}

const udise = (page: Page) => page.getByRole('textbox', { name: 'UDISE Code' });

test('a trainer opens one session and its code lets a teacher join, also when answers get lost', async ({
  page,
  sandbox,
  otherPhone,
}) => {
  const { sessions, joined } = sandbox.of(trainingSessions);
  const own = () => sessions.filter(({ TrainerId }) => TrainerId === '1003');
  await enter(page, '1003', 'OTP', 'Generate OTP');
  await submitSession(page);
  await expect(page.getByText('Please Enter Valid Data')).toBeVisible();
  await pick(page, 'Program', 'Spoken English');
  await pick(page, 'Sessions', 'Session 8');
  await pick(page, 'Purpose', 'To Train');
  await pickTimes(page, 'Start Time', 'End Time');
  await udise(page).fill('90010200399');
  await submitSession(page);
  await expect(page.getByText('Please Enter Valid UdiseCode').first()).toBeVisible();
  await udise(page).fill(SCHOOL);
  await expect(page.getByText('Poonthottam , Kurinji')).toBeVisible();
  expect(own()).toEqual([]);

  sandbox.answerNext('/TrainingProgSave', 'lose');
  await submitSession(page);
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  await submitSession(page);
  await expect(page.getByText(/^Recieved OTP - \d{6}$/)).toBeVisible();
  await expect(page.getByRole('button', { name: 'View OTP' })).toBeVisible();
  expect(own()).toHaveLength(1);
  const [{ Otp, IndxId }] = own();

  await otherPhone.goto(sandbox.url);
  await enter(otherPhone, '1002', 'OTP', 'Connect OTP');
  await pick(otherPhone, 'Program', 'Spoken English');
  await pick(otherPhone, 'Purpose', 'To Attend');
  await otherPhone.getByRole('textbox', { name: 'OTP' }).fill(Otp);
  const verify = otherPhone.getByRole('button', { name: 'Verify OTP' });
  await verify.click();
  await expect(otherPhone.getByText('Please Enter 11 Digit UdiseCode')).toBeVisible();
  await udise(otherPhone).fill(SCHOOL);
  await verify.click();
  await expect(otherPhone.getByText('Training Details')).toBeVisible();
  sandbox.answerNext('/OtpConnectByRcvr', 'lose');
  const confirm = otherPhone.getByRole('button', { name: 'Confirm' });
  await confirm.click();
  await expect(otherPhone.getByText('Unable to connect to the server')).toBeVisible();
  await confirm.click();
  await expect(otherPhone.getByText('Saved successfully')).toBeVisible();
  expect(joined.filter((row) => row.IndxId === IndxId)).toEqual([{ IndxId, user: '1002', Purpose: '1' }]);
});

test('an open session of another place comes back whole and is corrected; the history tells both roles', async ({
  page,
  sandbox,
}) => {
  const { sessions } = sandbox.of(trainingSessions);
  const count = sessions.length;
  await enter(page, '9001', 'OTP', 'Generate OTP');
  const place = page.getByRole('textbox', { name: 'Name of Location' });
  await expect(place).toHaveValue('Block Resource Centre, Vayalur');
  await place.fill('Town Hall');
  await submitSession(page);
  await expect(page.getByText('Recieved OTP - 640218')).toBeVisible();
  expect(sessions).toHaveLength(count);
  expect(sessions.at(-1)).toMatchObject({ VenueLocation: 'Town Hall', VenueDist: '3', PgrmDuration: '2' });

  await page.getByRole('button', { name: 'View OTP' }).click();
  await page.getByRole('button', { name: '640218' }).click();
  await expect(page.getByText('To Facilitate')).toBeVisible();
  await expect(page.getByText('Town Hall', { exact: true })).toBeVisible();
  await pick(page, 'Coordinator / Facilitator / Trainer', 'Connect OTP');
  await expect(page.getByText('No data Found', { exact: true })).toBeVisible();
});
