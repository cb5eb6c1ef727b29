import { artSessions } from '../sandbox/art/art-sessions.ts';
import { day } from '../sandbox/department/dates.ts';
import { expect, leaveSaving, logIn, open, pressBack, test } from './app.ts';
import type { Page } from '@playwright/test';

const RESOURCE_PERSON = '1017';
const HEAD_MASTER = '1001';
const message = (page: Page, text: string) => expect(page.locator('ion-toast').filter({ hasText: text })).toBeVisible();

async function enter(page: Page, login: string, path: string) {
  await logIn(page, login);
  await page.getByRole('button', { name: 'Close' }).click();
  await open(page, path);
}

test('a session is started, its pupils are rated once, and it is ended', async ({ page, sandbox }) => {
  const data = sandbox.of(artSessions);
  const { batches } = data.art;
  batches[0]['Day'] = String(new Date().getDay());
  data.passwords.push('111', '222');
  await enter(page, RESOURCE_PERSON, '/tabs/my-session-detail');
  const group = page.locator('ion-card').filter({ hasText: 'Batch - 1 / Group 1' });
  await expect(group.getByRole('button', { name: 'end' })).toBeDisabled();

  await group.getByRole('button', { name: 'start' }).click();
  await page.getByLabel('Please enter the OTP').fill('999');
  await page.getByRole('button', { name: 'Submit' }).click();
  await message(page, 'Invalid OTP');
  // The server takes the password, but its answer gets lost.
  await page.getByLabel('Please enter the OTP').fill('111');
  sandbox.answerNext('/ArpVerifyOtp', 'lose');
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(group.getByRole('button', { name: 'start' })).toBeDisabled();

  await group.getByRole('button', { name: 'end' }).click();
  await expect(page.getByText('Masks of the harvest festival')).toBeVisible();
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('button', { name: 'Submit' }).click();
  await message(page, 'Please Select Ratings');
  const first = page.getByRole('listitem').first();
  await first.getByRole('button', { name: '4 of 5' }).click();
  await first.getByRole('button', { name: '2 of 5' }).click();
  // Whether stars have arrived can't be read: nobody sends them twice without being asked.
  sandbox.answerNext('/ArpStudRating', 'lose');
  await page.getByRole('button', { name: 'Submit' }).click();
  await message(page, 'Unable to connect');
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(page.getByRole('alertdialog')).toContainText('It may have arrived');
  await page.getByRole('button', { name: 'No', exact: true }).click();
  await expect(page).toHaveURL(/otp-submission/);
  expect(data.ratings).toHaveLength(49);
  expect(data.ratings.filter(({ Rating }) => Rating)).toMatchObject([{ Rating: 2, RatingBY: RESOURCE_PERSON }]);

  // Whoever comes back without the second password is led straight to it.
  await expect(page.getByRole('button', { name: 'Back', exact: true })).toHaveCount(1);
  await pressBack(page);
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByLabel('Please enter the OTP').fill('222');
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(group.getByRole('button', { name: 'end' })).toBeDisabled();
  expect(data.ratings).toHaveLength(49);
  expect(data.sessions).toMatchObject([{ StartStatus: 1, EndStatus: 1 }]);
});

test('a session that another phone has ended is not rated again', async ({ page, sandbox }) => {
  const data = sandbox.of(artSessions);
  data.art.batches[0]['Day'] = String(new Date().getDay());
  data.sessions.push({ id: 70, group_id: 501, StartStatus: 1, EndStatus: 0, date: day() });
  await enter(page, RESOURCE_PERSON, '/tabs/my-session-detail');
  await page.getByRole('button', { name: /^end/, disabled: false }).click();
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('button', { name: '4 of 5' }).first().click();
  data.sessions[0]['EndStatus'] = 1;
  await page.getByRole('button', { name: 'Submit' }).click();
  await message(page, 'Saved from another phone');
  await expect(page.getByRole('button', { name: 'start' }).first()).toBeVisible();
  await expect(page.getByRole('button', { name: /^end/, disabled: false })).toHaveCount(0);
  expect(data.ratings).toEqual([]);
});

test('stars that are changed while the first ones are still being sent are told not to count', async ({
  page,
  sandbox,
}) => {
  const data = sandbox.of(artSessions);
  data.art.batches[0]['Day'] = String(new Date().getDay());
  data.sessions.push({ id: 70, group_id: 501, StartStatus: 1, EndStatus: 0, date: day() });
  await page.clock.install();
  await enter(page, RESOURCE_PERSON, '/tabs/my-session-detail');
  const rate = async (stars: string) => {
    await page.getByRole('button', { name: /^end/, disabled: false }).click();
    await page.getByRole('button', { name: 'Next' }).click();
    await page.getByRole('button', { name: stars }).first().click();
    await page.getByRole('button', { name: 'Submit' }).click();
  };
  const arrive = sandbox.hold('/ArpStudRating');
  await rate('2 of 5');
  await leaveSaving(page);
  await open(page, '/tabs/my-session-detail');
  await rate('5 of 5');
  arrive();
  await message(page, 'Your first answers had arrived already');
  expect(data.ratings.filter(({ Rating }) => Rating)).toMatchObject([{ Rating: 2 }]);
});

test('the head master gets a password, or hears why not', async ({ page, sandbox }) => {
  await enter(page, HEAD_MASTER, '/tabs/generate-otp');
  sandbox.answerNext('/ArpHmOtpGenerate', { body: { dataStatus: false, message: 'No session today' } });
  await page.getByRole('button', { name: 'Start Session' }).click();
  await message(page, 'No session today');
  await page.getByRole('button', { name: 'End Session' }).click();
  await expect(page.getByText('104729')).toBeVisible();
});

test('the anchor proves a session with two photos and a film', async ({ page, sandbox }) => {
  const { art, uploads } = sandbox.of(artSessions);
  art.batches[0]['Day'] = String(new Date().getDay());
  art.groups[0]['ArpAnchor'] = 1003; // of "Group 2", too
  await enter(page, '1003', '/tabs/group-anchor');
  await page.getByRole('button', { name: 'Please Select' }).click();
  await page.getByRole('option', { name: 'Batch 1' }).click();
  await page.getByRole('row', { name: 'Group 1' }).getByRole('button').click();
  await page.getByRole('button', { name: 'Submit' }).click();
  await message(page, 'Please Upload the File');

  const choose = async (field: string, name: string, button: string) => {
    const chooser = page.waitForEvent('filechooser');
    await page.getByRole('group', { name: field }).getByRole('button', { name: button }).click();
    await (await chooser).setFiles({ name, mimeType: 'image/png', buffer: Buffer.from('x') });
  };
  await choose('Please Upload Video', 'my.clip.mp4', 'File');
  await message(page, 'File Type Not Valid.');
  await choose('Please Upload Video', 'clip.mp4', 'File');
  const impatient = page.waitForEvent('filechooser');
  await page.getByRole('group', { name: 'Please Upload File 1' }).getByRole('button', { name: 'Camera' }).click();
  await impatient;
  await choose('Please Upload File 1', 'one.png', 'Camera');
  await choose('Please Upload File 2', 'two.png', 'Camera');
  await expect(page.getByRole('button', { name: 'Delete' })).toHaveCount(3);

  // A film isn't uploaded twice for a wrong tap.
  await pressBack(page);
  await expect(page.getByRole('row', { name: 'Group 1' })).toBeVisible();
  await pressBack(page);
  await expect(page.getByText('Leave this page?')).toBeVisible();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await page.getByRole('row', { name: 'Group 2' }).getByRole('button').click();
  await expect(page.getByRole('group', { name: 'Please Upload Video' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Delete' })).toHaveCount(0); // these are of Group 1
  await pressBack(page);
  await page.getByRole('row', { name: 'Group 1' }).getByRole('button').click();
  await expect(page.getByRole('button', { name: 'Delete' })).toHaveCount(3);
  const submit = page.getByRole('button', { name: 'Submit' });
  sandbox.answerNext('/ArpFileUploads', { body: { dataStatus: false, message: 'Try later' } });
  await submit.click();
  await message(page, 'Try later');

  // Who doesn't send it again after a lost answer has sent nothing, and is asked the next time, too.
  sandbox.answerNext('/ArpFileUploads', 'drop');
  await submit.click();
  await message(page, 'Unable to connect');
  const again = page.getByRole('alertdialog', { name: 'Submit again?' });
  await submit.click();
  await again.getByRole('button', { name: 'No', exact: true }).click();
  await expect(again).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Delete' })).toHaveCount(3);

  // The film of another group is still on its way: this one doesn't wait for it, and the page does.
  await pressBack(page);
  await page.getByRole('row', { name: 'Group 2' }).getByRole('button').click();
  const film = sandbox.hold('/storage/put/');
  await choose('Please Upload Video', 'other.mp4', 'File');
  await submit.click();
  await pressBack(page);
  await page.getByRole('row', { name: 'Group 1' }).getByRole('button').click();
  await submit.click();
  await again.getByRole('button', { name: 'Yes' }).click();
  await message(page, 'Uploaded Successfully');
  await expect(page.getByRole('row', { name: 'Group 2' })).toBeVisible();
  expect(uploads).toMatchObject([{ GroupId: 501, ArpId: '1003', Video: expect.stringMatching(/^clip/) }]);
  await pressBack(page);
  await expect(page.getByText('Leave this page?')).toBeVisible();
  await page.getByRole('button', { name: 'Cancel' }).click();
  film();
  await message(page, 'File Uploaded Successfully');
  await page.getByRole('row', { name: 'Group 2' }).getByRole('button').click();
  await submit.click();
  await message(page, 'Please Upload the File');
});

test("the school's own login sees the groups, too", async ({ page, sandbox }) => {
  const { groups, schools } = sandbox.of(artSessions).art;
  groups[1].SchlId = schools[1].id; // its login carries a school_key_id, too: another number
  await enter(page, schools[1].udise, '/tabs/group-anchor');
  await page.getByRole('button', { name: 'Please Select' }).click();
  await page.getByRole('option', { name: 'Batch 1' }).click();
  await expect(page.getByRole('row', { name: 'Group 1 Oviyan S' })).toBeVisible();
});
