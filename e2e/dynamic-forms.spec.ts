import { readFileSync } from 'node:fs';
import { dynamicForms } from '../sandbox/forms/dynamic-forms.ts';
import { expect, leaveSaving, logIn, open, pickDay, pressBack, test } from './app.ts';
import type { Page } from '@playwright/test';

const SCHOOL = /Perunagar 2/;
const message = (page: Page, text: string) => expect(page.locator('ion-toast').filter({ hasText: text })).toBeVisible();

async function openRecord(page: Page, name: RegExp) {
  await page.getByRole('button', { name }).click();
  await page.getByRole('button', { name: 'Go to Form' }).click();
}

async function choose(page: Page, question: string, ...answers: string[]) {
  await page.getByRole('button', { name: question }).click();
  for (const answer of answers) await page.getByRole('option', { name: answer, exact: true }).click();
  if (answers.length > 1) await page.getByRole('button', { name: 'Ok' }).click();
}

async function chooseFile(page: Page, name: string, content = Buffer.from('%PDF-1.4')) {
  const file = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'File', exact: true }).click();
  await (await file).setFiles({ name, mimeType: '', buffer: content });
}

async function openForms(page: Page) {
  await logIn(page, '1002');
  await page.getByRole('button', { name: 'Close' }).click();
  await open(page, '/tabs/dynamic-table-list');
}

/** Like a pull at the top. */
const refresh = (page: Page) =>
  page
    .locator('app-dynamic-form ion-refresher')
    .evaluate((refresher) => refresher.dispatchEvent(new CustomEvent('ionRefresh')));

async function fillBuildings(page: Page) {
  await page.getByRole('button', { name: 'Buildings' }).click();
  await choose(page, 'compound wall', 'Yes');
  await choose(page, 'In which state', 'Needs repair');
  await page.getByLabel('How many classrooms').fill('12');
  await choose(page, 'What is missing', 'Benches', 'Fans');
  await expect(page.getByRole('button', { name: 'Save & Next' })).toBeDisabled();
  await page.getByLabel('Which furniture').fill('Benches');
  await page.getByRole('button', { name: 'painted last' }).click();
  await pickDay(page);
  await chooseFile(page, 'safety.pdf');
  await message(page, 'File Uploaded Successfully');
}

async function fillChecks(page: Page, answer = 'Yes') {
  await page.getByRole('button', { name: 'Checks' }).click();
  await choose(page, 'Name of the head master', answer);
  await page.getByRole('button', { name: 'Save & Next' }).click();
}

test('a form is filled section by section, survives an expired login, and is sent once', async ({ page, sandbox }) => {
  const { answers } = sandbox.of(dynamicForms);
  await openForms(page);
  await openRecord(page, SCHOOL);
  const submit = page.getByRole('button', { name: 'Submit' });
  await expect(submit).toBeDisabled();
  await fillBuildings(page);
  sandbox.answerNext('/forms/buildings.json', 'drop'); // the list of sections stays, with the new mark
  await page.getByRole('button', { name: 'Save & Next' }).click();
  await expect(page.getByRole('img', { name: 'Saved', exact: true })).toHaveCount(2);

  sandbox.expireTokens();
  await open(page, '/tabs/dynamic-table-list');
  await openForms(page);
  await expect(page.getByRole('button', { name: SCHOOL })).toContainText('Pending');
  await openRecord(page, SCHOOL);
  await fillChecks(page);

  sandbox.answerNext('/DynmcFrmAnswrSave', { body: { status: 400, dataStatus: 0, message: 'Not now' } });
  await submit.click();
  await message(page, 'Not now');
  sandbox.answerNext('/DynmcFrmAnswrSave', 'lose');
  await submit.click();
  await message(page, 'Unable to connect');
  await fillChecks(page, 'No');
  await submit.click();
  await message(page, 'They count, without your last changes');
  expect(answers).toHaveLength(1);
  expect(answers[0]).toMatchObject({
    user_id: '1002',
    db_pk: 9002,
    Answer: { '101': '1', '102': '2', '103': '12', '104': '1,2', '105': 'Benches', '201': '1', '202': null },
  });
  await expect(page.getByRole('button', { name: SCHOOL })).toContainText('Completed');
});

test('what is corrected while the form is still being sent is said not to count', async ({ page, sandbox }) => {
  const { answers, form } = sandbox.of(dynamicForms);
  form[0].section.shift(); // only the checks are left
  await page.clock.install();
  await openForms(page);
  const fill = async (answer: string) => {
    await openRecord(page, SCHOOL);
    await fillChecks(page, answer);
    await page.getByRole('button', { name: 'Submit' }).click();
  };
  const arrive = sandbox.hold('/DynmcFrmAnswrSave');
  await fill('Yes');
  await leaveSaving(page);
  await fill('No');
  arrive();
  await message(page, 'They count, without your last changes');
  expect(answers).toMatchObject([{ Answer: { '201': '1' } }]);
  await expect(page.getByRole('button', { name: SCHOOL })).toContainText('Completed');
});

test('the records come ten at a time, and as many as a tablet has room for', async ({ page }) => {
  const records = page.getByRole('listitem');
  await openForms(page);
  await expect(records).toHaveCount(10);
  await page.setViewportSize({ width: 1024, height: 1366 });
  await expect(records).toHaveCount(20);
  await records.last().scrollIntoViewIfNeeded();
  await expect(records).toHaveCount(25);
});

test('a first submit waits for no list, a second one for the user when the first may have arrived', async ({
  page,
  sandbox,
}) => {
  const { answers } = sandbox.of(dynamicForms);
  const sent = () => sandbox.requests.filter(({ path }) => path.includes('DynmcFrmAnswrSave'));
  const refuse = () =>
    sandbox.answerNext('/JSONfetch', { body: { status: 400, dataStatus: 0, message: 'No such form' } });
  sandbox.of(dynamicForms).form[0].section.shift();
  await openForms(page);
  await openRecord(page, SCHOOL);
  await fillChecks(page);
  const submit = page.getByRole('button', { name: 'Submit' });
  refuse();
  sandbox.answerNext('/DynmcFrmAnswrSave', 'drop');
  await submit.click();
  await message(page, 'Unable to connect');
  expect(sent()).toHaveLength(1);

  refuse();
  await submit.click();
  await expect(page.getByText('The form may have arrived already')).toBeVisible();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(page.getByText('The form may have arrived already')).toHaveCount(0);
  expect(sent()).toHaveLength(1);
  await submit.click();
  await expect(page.getByText('Thank You')).toBeVisible();
  expect(answers).toHaveLength(1);
  await expect(page.getByRole('button', { name: SCHOOL })).toContainText('Completed');
});

test('who leaves during a slow submit and submits again sends the form once', async ({ page, sandbox }) => {
  const { answers, form } = sandbox.of(dynamicForms);
  form[0].section.shift();
  await page.clock.install();
  await openForms(page);
  await openRecord(page, SCHOOL);
  await fillChecks(page);
  const submit = page.getByRole('button', { name: 'Submit' });
  const answer = sandbox.hold('/DynmcFrmAnswrSave');
  await submit.click();
  await leaveSaving(page);
  await openRecord(page, SCHOOL);
  await submit.click();
  answer();
  await expect(page.getByRole('button', { name: SCHOOL })).toContainText('Completed');
  expect(answers).toHaveLength(1);
});

test('no answer waits for a document: it follows once there is network, or when the line is fast enough', async ({
  page,
  context,
  sandbox,
}) => {
  await openForms(page);
  await openRecord(page, SCHOOL);
  await page.getByRole('button', { name: 'Buildings' }).click();
  await choose(page, 'compound wall', 'No');
  await page.getByLabel('How many classrooms').fill('12');
  await page.getByRole('button', { name: 'painted last' }).click();
  await pickDay(page);
  await context.setOffline(true);
  await chooseFile(page, 'safety.pdf');
  await expect(page.getByRole('button', { name: 'Try again safety.pdf' })).toBeVisible();
  const save = page.getByRole('button', { name: 'Save & Next' });
  await save.click();
  await message(page, 'Your answers are saved');
  await context.setOffline(false);
  await save.click();
  await expect(page.getByRole('img', { name: 'Saved', exact: true })).toHaveCount(2);
  await page.getByRole('button', { name: 'Buildings' }).click();
  await expect(page.getByLabel('How many classrooms')).toHaveValue('12');
  await expect(page.getByRole('button', { name: /^safety.*pdf$/ })).toBeVisible();

  await page.getByRole('button', { name: 'Delete' }).click();
  const arrive = sandbox.hold('/resource-preurl');
  await chooseFile(page, 'plan.pdf');
  await page.getByLabel('How many classrooms').fill('13');
  await save.click();
  await pressBack(page);
  await page.getByRole('alertdialog').getByRole('button', { name: 'Yes' }).click();
  await page.getByRole('button', { name: 'Buildings' }).click();
  await expect(page.getByLabel('How many classrooms')).toHaveValue('13');
  arrive();
});

test('a verdict on a document can be changed later', async ({ page }) => {
  const certificate = 'Is this the certificate of last year?';
  await openForms(page);
  await openRecord(page, SCHOOL);
  await page.getByRole('button', { name: 'Checks' }).click();
  await page.getByRole('button', { name: 'click to view pdf' }).click();
  await message(page, 'File Not Uploaded');
  await choose(page, certificate, 'Yes');
  await choose(page, 'Name of the head master', 'Yes');
  await page.getByRole('button', { name: 'Save & Next' }).click();
  await page.getByRole('button', { name: 'Checks' }).click();
  await choose(page, certificate, 'No');
  await expect(page.getByRole('button', { name: certificate })).toContainText('No');
});

test('what was typed outlives a failed refresh and the settings, and a wrong file is refused', async ({
  page,
  sandbox,
}) => {
  await openForms(page);
  await openRecord(page, SCHOOL);
  await page.getByRole('button', { name: 'Buildings' }).click();
  await page.getByLabel('How many classrooms').fill('61');
  await page.getByLabel('How many classrooms').blur();
  await expect(page.getByText('Enter proper max value 60')).toBeVisible();
  sandbox.answerNext('/forms/buildings.json', { status: 500 });
  await refresh(page);
  await message(page, 'Unable to connect');
  await expect(page.getByLabel('How many classrooms')).toHaveValue('61');

  // A look into the settings takes nothing away, and nobody leaves the answers by mistake.
  await page.getByRole('button', { name: 'More' }).click();
  await page.getByRole('menuitem', { name: 'Settings' }).click();
  await expect(page.getByRole('heading', { name: 'Sync Settings' })).toBeVisible();
  await pressBack(page);
  await expect(page.getByLabel('How many classrooms')).toHaveValue('61');
  await page.getByRole('button', { name: 'Back', exact: true }).last().click();
  await expect(page.getByText('Leave this page?')).toBeVisible();
  await page.getByRole('button', { name: 'Cancel' }).click();

  await chooseFile(page, 'report.final.pdf');
  await message(page, 'Please upload only pdf,jpg,png format');

  // A file on its way arrives although the form is read anew, and is asked about like an answer.
  const arrive = sandbox.hold('/resource-preurl');
  await chooseFile(page, 'safety.pdf');
  await refresh(page);
  await pressBack(page);
  await page.getByRole('button', { name: 'Cancel' }).click();
  arrive();
  await message(page, 'File Uploaded Successfully');

  await page.getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByRole('button', { name: 'File', exact: true })).toBeFocused();
  await chooseFile(page, 'plan.png', readFileSync('sandbox/media/answer-sheet.png'));
  await expect(page.getByRole('button', { name: 'Delete' })).toBeVisible(); // it has arrived
  await page.getByRole('button', { name: 'View', exact: true }).click();
  await expect(page.getByRole('img', { name: 'Picture' })).toBeVisible();
  await expect(page.getByRole('link', { name: 'Picture' })).toHaveCount(0);
});

test('a teacher reads what was observed in a lesson', async ({ page, sandbox }) => {
  await logIn(page, '9001');
  await page.getByRole('button', { name: 'Close' }).click();
  sandbox.answerNext('/hmobsreg', 'drop');
  await page.getByRole('button', { name: 'Observation' }).click();
  await page.getByRole('button', { name: 'Try again' }).click();
  await page.getByRole('button', { name: 'View' }).first().click();
  await expect(page.getByRole('heading', { name: 'Observation of 6 - A' })).toBeVisible();
  await expect(page.getByText('Leave more time for questions')).toBeVisible();
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.getByText('Meenakshi T').click({ force: true });
  await expect(page.getByRole('heading', { name: 'Observation of 7 - B' })).toBeVisible();
});
