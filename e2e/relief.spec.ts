import type { Page } from '@playwright/test';
import { schools } from '../sandbox/core/school.ts';
import { relief } from '../sandbox/schemes/relief.ts';
import { expect, leaveSaving, logIn, open, pickDay, pressBack, tap, test } from './app.ts';

async function openPage(page: Page, path: string) {
  await logIn(page, '1002');
  await page.getByRole('button', { name: 'Close' }).click();
  await open(page, path);
}

const fill = (page: Page, label: string, text: string) => page.getByRole('textbox', { name: label }).fill(text);

async function pick(page: Page, field: string, option: string) {
  await page.getByRole('button', { name: field }).click();
  await page.getByRole('option', { name: option, exact: true }).click();
}

async function add(page: Page, document: string) {
  const choosing = page.waitForEvent('filechooser');
  await page.getByRole('group', { name: document, exact: true }).getByRole('button', { name: 'File' }).click();
  const file = { name: `${document}.1.pdf`, mimeType: 'application/pdf', buffer: Buffer.from('%PDF') };
  await (await choosing).setFiles(file);
}

test('a relief application goes its two steps, and is sent with its documents', async ({ page, sandbox }) => {
  const pupil = sandbox.of(schools)[0].pupils[0];
  await openPage(page, `/tabs/studentdetails?id=${pupil.id}&studenttype=parent&injurytype=1`);
  await expect(page.getByText('Schemes>Bread Winning>Parent>Fully Disabled')).toBeVisible();
  const next = page.getByRole('button', { name: 'NEXT' });
  await next.click();
  await expect(page.getByText('Please fill all required fields')).toBeVisible();
  await pick(page, 'Which parent was died?', 'Father');
  await fill(page, 'Father Name', 'Kumar S');
  await fill(page, 'Mother Name', 'Devi K');
  await fill(page, 'Religion', 'None');
  await fill(page, 'Caste', 'None');
  await expect(page.getByRole('button', { name: 'Block, Thenmalai' })).toBeVisible();
  await pick(page, 'District', 'Mullai');
  await pick(page, 'Block, Block List', 'Kaadupatti');
  await fill(page, 'Class Studied', '6-A');
  await fill(page, 'Parent/Guardian Details', 'Devi K, 3/1 Temple Street');
  await page.getByRole('button', { name: 'Date On Which incident happened' }).click();
  await pickDay(page);
  await fill(page, 'Bank Account No', '1234567890');
  await fill(page, 'Account Holder name', pupil.name);
  await fill(page, 'Bank Name', 'Kaveri Bank');
  await fill(page, 'IFSC code', 'KVRB000123');
  await next.click();
  await expect(page.getByText('Invalid IFSC code.')).toBeInViewport({ ratio: 1 });
  await fill(page, 'IFSC code', 'KVRB0001234');
  await fill(page, 'MICR code', '600002001');
  await next.click();

  const save = page.getByRole('button', { name: 'Save', exact: true });
  await expect(page.getByRole('group')).toHaveCount(11);
  await pressBack(page); // the form is as it was
  await expect(page.getByRole('textbox', { name: 'Father Name' })).toHaveValue('Kumar S');
  await next.click();
  await save.click();
  await expect(page.getByText('field is required.')).toHaveCount(11);

  const documents = await page.getByRole('group').evaluateAll((all) => all.map((one) => one.ariaLabel!));
  sandbox.answerNext('/storage/put', { status: 500 });
  await add(page, documents[0]);
  await expect(page.getByText('Error in Uploading File please try again')).toBeVisible();
  for (const document of documents) await add(page, document);
  await expect(page.getByRole('button', { name: 'Delete' })).toHaveCount(11);
  sandbox.answerNext('/BreadWinnigsSchemeSave', { body: { dataStatus: false, message: 'Applied for already' } });
  await save.click();
  await expect(page.getByText('Applied for already')).toBeVisible();
  sandbox.answerNext('/BreadWinnigsSchemeSave', 'lose');
  await save.click();
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  await save.click();
  await expect(page.getByText('Form submitted successfully')).toBeVisible();
  await expect(save).toHaveCount(0);
  await tap(page, 'Home');
  await expect(page).toHaveURL(/dashboard/); // nothing is left to ask about
  expect(sandbox.of(relief).applications).toMatchObject([
    {
      IndxId: '',
      injrytyp: '1',
      stdtyp: 'parent',
      applicationData: { StudId: String(pupil.id), SchlId: 4101, Districtlist: 2, Blocklist: 21, Dropdown: '1' },
    },
  ]);
});

test('an application can be corrected, also while it is being sent; but another phone is not overwritten', async ({
  page,
  sandbox,
}) => {
  const { applications } = sandbox.of(relief);
  const [{ id: StudId }] = sandbox.of(schools)[0].pupils;
  await page.clock.install();
  await openPage(page, '/tabs/studentdetails?id=7&studenttype=parent&injurytype=1');
  await expect(page.getByText('No Data Found')).toBeVisible();
  await expect(page.getByRole('button', { name: 'NEXT' })).toHaveCount(0);

  sandbox.answerNext('/alldistrictlist', { body: { dataStatus: false } });
  await open(page, `/tabs/studentdetails?id=${StudId}&studenttype=parent&injurytype=1`);
  await expect(page.getByRole('textbox', { name: 'Father Name' })).toBeVisible();
  await open(page, `/tabs/studentdetails?id=${StudId}&studenttype=student&injurytype=1`);
  await expect(page.getByRole('textbox', { name: 'Home Address' })).toBeVisible();
  const texts = {
    ...{ Class: '1-A', 'Home Address': '3/1 Temple Street', "Student's parent Name": 'Devi K', 'Bank Name': 'Kaveri' },
    ...{ "Student's Aadhar": '123412341234', "Student's Father": '123412341234', "Student's Mother": '123412341234' },
    ...{ 'Bank Account No': '1234567890', 'Account Holder name': 'Devi K' },
    ...{ 'IFSC code': 'KVRB0001234', 'MICR code': '600002001' },
  };
  for (const [label, text] of Object.entries(texts)) await fill(page, label, text);
  for (const date of ['Date on Which incident happened', 'Application Date']) {
    await page.getByRole('button', { name: date }).click();
    await pickDay(page);
  }
  await tap(page, 'NEXT');
  await tap(page, 'Home');
  await tap(page, 'Cancel');
  await tap(page, 'NEXT');
  const addAll = async () => {
    await expect(page.getByRole('group')).toHaveCount(5);
    const documents = await page.getByRole('group').evaluateAll((all) => all.map((one) => one.ariaLabel!));
    for (const document of documents) await add(page, document);
    await expect(page.getByRole('button', { name: 'Delete' })).toHaveCount(5);
  };
  await addAll();
  const answer = sandbox.hold('/BreadWinnigsSchemeSave');
  await tap(page, 'Save');
  await leaveSaving(page);
  await fill(page, 'Home Address', '5 Temple Street');
  await tap(page, 'NEXT');
  answer();
  await addAll();
  await tap(page, 'Save');
  await expect(page.getByText('Form submitted successfully')).toBeVisible();
  const [{ applicationData }] = applications;
  expect(applicationData).toMatchObject({ HomeAddress: '5 Temple Street' });

  await pressBack(page);
  await expect(page.getByRole('textbox', { name: 'Home Address' })).toHaveValue('5 Temple Street');
  await tap(page, 'NEXT');
  await addAll();
  applications[0].applicationData = { ...applicationData, HomeAddress: '9 Lake Street' };
  await tap(page, 'Save');
  await expect(page.getByText('Saved from another phone meanwhile')).toBeVisible();
  await expect(page.getByRole('textbox', { name: 'Home Address' })).toHaveValue('9 Lake Street');
  expect(applications).toHaveLength(1);
});

test('the stock of a scheme is added up by size', async ({ page }) => {
  await openPage(page, '/tabs/scheme/stock-inventory');
  await page.getByRole('button', { name: 'Closing Balance' }).click();
  await expect(page.getByRole('button', { name: 'Noon Meal' })).toHaveCount(0);
  await page.getByRole('button', { name: 'Bag' }).click();
  await page.getByRole('spinbutton', { name: 'S Good Condition' }).fill('5');
  await page.getByRole('textbox', { name: 'S Damages' }).fill('2');
  await expect(page.getByRole('row', { name: /^S/ }).getByRole('status')).toHaveText('7');
  await pressBack(page);
  await page.getByRole('button', { name: 'Crayons' }).click();
  await expect(page.getByRole('status')).toHaveText('7');
  await pressBack(page);
  await expect(page.getByRole('button', { name: 'Crayons' })).toBeVisible();
  await pressBack(page);
  await expect(page.getByRole('button', { name: 'Closing Balance' })).toBeVisible();
});
