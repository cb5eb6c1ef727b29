import type { Page } from '@playwright/test';
import { busPasses } from '../sandbox/schemes/bus-pass.ts';
import { expect, goBack, leaveSaving, logIn, open, tap, test } from './app.ts';

const SCHOOL = '90010200301';

async function openPasses(page: Page) {
  await logIn(page, SCHOOL);
  await page.getByRole('button', { name: 'Close' }).click();
  await showPasses(page);
}

async function showPasses(page: Page) {
  await page.getByRole('button', { name: 'Schemes', exact: true }).click();
  await page.getByRole('button', { name: 'VI Std', exact: true }).click();
  await page.getByRole('button', { name: 'A Sec', exact: true }).click();
  await page.getByRole('button', { name: 'Bus Pass' }).click();
}

async function takePhoto(page: Page) {
  const choosing = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Click here to Capture the Photo' }).click();
  const png = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';
  await (await choosing).setFiles({ name: 'me.png', mimeType: 'image/png', buffer: Buffer.from(png, 'base64') });
}

test("a school applies for a pupil's bus pass, with a photo", async ({ page, sandbox }) => {
  await openPasses(page);
  await expect(page.getByRole('button', { name: /^APPLIED/ })).toHaveCount(3);
  await expect(page.getByRole('button', { name: /^APPLIED/, disabled: true })).toHaveCount(2);
  await expect(page.getByRole('row').filter({ hasText: 'Not willing' })).toHaveCount(1);

  // The fifth pupil has no photo at all.
  await page.getByRole('row').nth(5).getByRole('button').click();
  const save = page.getByRole('button', { name: 'Save', exact: true });
  await page.getByRole('textbox', { name: 'Journey- From Residence' }).fill('Temple/Tank');
  await page.getByRole('textbox', { name: 'Journey- To School' }).fill('School Gate');
  await save.click();
  await expect(page.getByText('Please enter valid field values.')).toBeVisible();
  await expect(page.getByText('Allow Only Alphanumeric And Space.')).toBeVisible();
  await expect(page.getByText('Field is required.')).toBeVisible();
  await page.getByRole('textbox', { name: 'Journey- From Residence' }).fill('Banyan Tree');

  sandbox.answerNext('/storage/put', 'drop');
  await takePhoto(page);
  await expect(page.getByText('No network connection').or(page.getByText('Error in Uploading File'))).toBeVisible();
  await takePhoto(page);
  await expect(page.getByRole('img', { name: 'Photo' })).toBeVisible();

  sandbox.answerNext('/SchemesBusPassDetalSave', { body: { dataStatus: false, message: 'Applications are closed' } });
  await save.click();
  await expect(page.getByText('Applications are closed')).toBeVisible();
  await save.click();
  await expect(page.getByText('Applied Successfully.')).toBeVisible();
  await expect(page.getByRole('button', { name: /^APPLIED/ })).toHaveCount(4);
  const record = sandbox.of(busPasses).applications.find(({ FromResidBusStop }) => FromResidBusStop === 'Banyan Tree')!;
  expect(record).toMatchObject({ SchlId: 4101, RoutNo: '7,45,12', CheckRout: '1', Active: 1 });
  expect(sandbox.storage.has(record.StudNewPhoto!)).toBe(true);
});

test('an application that could not be read, or was approved meanwhile, is not saved over', async ({
  page,
  sandbox,
}) => {
  await openPasses(page);
  sandbox.answerNext('/BusPassStudDetals', { status: 500 });
  await page.getByRole('row').nth(2).getByRole('button').click();
  await expect(page.getByRole('button', { name: 'Save', exact: true })).toHaveCount(0);
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByRole('textbox', { name: 'Journey- From Residence' })).toHaveValue('Old Mill');
  await expect(page.getByRole('img', { name: 'Photo' })).toBeVisible();

  const record = sandbox.of(busPasses).applications.find(({ FromResidBusStop }) => FromResidBusStop === 'Old Mill')!;
  record['HmRecive'] = 1;
  await page.getByRole('textbox', { name: 'Journey- From Residence' }).fill('New Mill');
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(page.getByText('The head master has approved this application already')).toBeVisible();
  await expect(page.getByRole('button', { name: /^APPLIED/, disabled: true })).toHaveCount(3);
  expect(record['FromResidBusStop']).toBe('Old Mill');
});

test('a photo on its way is asked about, another phone is not overwritten, and a late save shows in the list', async ({
  page,
  sandbox,
}) => {
  await page.clock.install();
  await openPasses(page);
  await page.getByRole('row').nth(4).getByRole('button').click();
  const stop = page.getByRole('textbox', { name: 'Journey- From Residence' });
  await expect(stop).toBeVisible();
  const arrives = sandbox.hold('/storage/put');
  await takePhoto(page);
  await goBack(page);
  await tap(page, 'Cancel');
  arrives();
  await expect(page.getByRole('button', { name: 'Delete' })).toBeVisible();

  const { applications } = sandbox.of(busPasses);
  const record = applications.find(({ HmNwilSts }) => HmNwilSts)!;
  Object.assign(record, { FromResidBusStop: 'Mango Tree', ToSchoolBusStop: 'School Gate' });
  await stop.fill('New Mill');
  await page.getByRole('textbox', { name: 'Journey- To School' }).fill('School Gate');
  await tap(page, 'Save');
  await expect(page.getByText('Saved from another phone meanwhile')).toBeVisible();
  await expect(stop).toHaveValue('Mango Tree');

  await stop.fill('New Mill');
  const answer = sandbox.hold('/SchemesBusPassDetalSave');
  await Promise.all([page.waitForRequest(/SchemesBusPassDetalSave/), tap(page, 'Save')]);
  const list = page.waitForResponse(/BusPassStudList/);
  await leaveSaving(page);
  await list;
  await expect(page.getByRole('button', { name: /^APPLIED/ })).toHaveCount(3);
  sandbox.answerNext('/BusPassStudList', { status: 500 });
  answer();
  await tap(page, 'Try again'); // the list from before would deny the save
  await expect(page.getByRole('button', { name: /^APPLIED/ })).toHaveCount(4);
  expect(record['FromResidBusStop']).toBe('New Mill');
});

test('back from an application the list is read once, also while the pages slide', async ({ page, sandbox }) => {
  await logIn(page, SCHOOL);
  await tap(page, 'Close');
  await page.goto('/'); // with animations
  await showPasses(page);
  await page.getByRole('row').nth(2).getByRole('button').click();
  await expect(page.getByRole('textbox', { name: 'Journey- From Residence' })).toBeVisible();
  const before = sandbox.requests.length;
  await page.locator('app-application').getByRole('button', { name: 'Back' }).click();
  await expect(page.locator('app-application')).toHaveCount(0);
  await page.waitForTimeout(500);
  expect(sandbox.requests.slice(before).filter(({ path }) => path.endsWith('/BusPassStudList'))).toHaveLength(1);
});

const HEAD_MASTER = '1001';

async function openPage(page: Page, path: string, login = HEAD_MASTER) {
  await logIn(page, login);
  await page.getByRole('button', { name: 'Close' }).click();
  await open(page, path);
}

test('the head master approves the applications of a class section, and sees their forms', async ({
  page,
  sandbox,
}) => {
  await openPage(page, '/tabs/class-list');
  const row = page.getByRole('row').filter({ hasText: '6 - A' });
  await expect(row).toContainText('Applied - 3 Pending - 2');
  sandbox.answerNext('/SchemesBusPassHMSave', { body: { dataStatus: 0, message: 'The year is closed' } });
  await row.getByRole('button').click();
  await expect(page.getByText('The year is closed')).toBeVisible();
  await row.getByRole('button').click();
  await expect(page.getByText('saved successfully')).toBeVisible();
  await expect(row).toContainText('Pending - 0');
  await expect(row.getByRole('button')).toBeDisabled();
  const [, body] = sandbox.requests.filter(({ path }) => path.endsWith('/SchemesBusPassHMSave'));
  expect(body.body.records).toHaveLength(3);

  await page.getByRole('button', { name: 'Students Application' }).click();
  await page.getByRole('button', { name: 'Please Select Class' }).click();
  await expect(page.getByRole('option')).toHaveText(['6', '7', '8', '9', '10', '11', '12']);
  await page.getByRole('option', { name: '9', exact: true }).click();
  await expect(page.locator('app-bus-pass-form')).toHaveCount(3);
  await expect(page.getByRole('img', { name: 'Photo' })).toHaveCount(3);
});

test('what another phone has approved is shown, and not approved again', async ({ page, otherPhone, sandbox }) => {
  const approve = (phone: Page) => phone.getByRole('row').filter({ hasText: '6 - A' }).getByRole('button');
  for (const phone of [page, otherPhone]) {
    await openPage(phone, '/tabs/class-list');
    await expect(approve(phone)).toBeEnabled();
  }
  await approve(page).click();
  await expect(page.getByText('saved successfully')).toBeVisible();
  await approve(otherPhone).click();
  await expect(otherPhone.getByText('Already Data Saved')).toBeVisible();
  await expect(approve(otherPhone)).toBeDisabled();
  expect(sandbox.requests.filter(({ path }) => path.endsWith('/SchemesBusPassHMSave'))).toHaveLength(1);
});

test('a teacher sees the applications and approves none', async ({ page }) => {
  await openPage(page, '/tabs/class-list', '1002');
  await expect(page.getByRole('button', { name: /^Approve/, disabled: true })).not.toHaveCount(0);
  await expect(page.getByRole('button', { name: /^Approve/, disabled: false })).toHaveCount(0);
});

test('each challan comes as a PDF of its own', async ({ page }) => {
  await openPage(page, '/tabs/chellan');
  await expect(page.locator('app-challan')).toHaveCount(2);
  const sharing = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Download Pdf' }).last().click();
  const file = await sharing;
  expect(file.suggestedFilename()).toBe('buspass_chellan.pdf');
  if (process.env['KEEP_PDF']) await file.saveAs(process.env['KEEP_PDF']);
});
