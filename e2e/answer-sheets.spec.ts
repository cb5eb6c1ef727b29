import type { Page } from '@playwright/test';
import settings from '../src/assets/settings.json' with { type: 'json' };
import { assessment } from '../sandbox/assessment/assessment.ts';
import { expect, goBack, open, test } from './app.ts';
import { choose, chooseReason, listed, openMenu, returnToMenu } from './assessments.ts';

const SHEET = 'sandbox/media/answer-sheet.png';

/** From the menu to the pupils of class 3, Tamil. */
async function openClass(page: Page) {
  await page.getByText('Summative').click();
  await choose(page, 'Select Term', 'Term 2');
  await page.getByRole('button', { name: 'Class 3 - Tamil' }).click();
  await expect(page.getByText('students assessed')).toBeVisible();
}

async function openSheets(page: Page) {
  await openMenu(page);
  await openClass(page);
  await open(page, '/tabs/sumative-manual-dashboard');
  await page.getByText('OCR Entry').click();
  await expect(page.getByText('Subject Code')).toBeVisible();
}

async function pick(page: Page, button = 'Gallery') {
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: button }).click();
  await (await chooser).setFiles(SHEET);
}

const line = (page: Page, place: number) => page.locator('app-sheet-rows ion-card').nth(place);
const answers = (page: Page, place: number) => line(page, place).getByLabel('Answers');
const submit = (page: Page) => page.getByRole('button', { name: 'Submit' }).click();
const pending = (page: Page, text: string) => expect(page.getByText(`Images Pending ${text}`)).toBeVisible();
const stored = (page: Page) => page.getByText('Images Stored In Local');

/** How many photos the device has, read or not. */
const onDevice = (page: Page) =>
  page.evaluate(
    () =>
      new Promise<number>((resolve) => {
        indexedDB.open('pelvar_drosvit').onsuccess = ({ target }) => {
          const photos = (target as IDBOpenDBRequest).result.transaction('offline_image_store').objectStore('offline_image_store'); // prettier-ignore
          const count = photos.count();
          count.onsuccess = () => resolve(count.result);
        };
      }),
  );

test('a sheet is read, corrected and submitted, and the pupils are known at the next visit', async ({
  page,
  sandbox,
}) => {
  await openSheets(page);
  await pick(page);
  await pending(page, '1/1');
  await expect(line(page, 0)).toContainText('Kavitha S');
  await expect(answers(page, 0)).toHaveValue('YYNYYYNYYY');
  await expect(answers(page, 2)).toHaveValue('NYYYNYYYYY');

  await answers(page, 1).fill('YNYY');
  await submit(page);
  await expect(page.getByText('Form is invalid or no students matched in this sheet')).toBeVisible();
  await expect(line(page, 1)).toContainText('Minimum length of 10 characters is required');
  await answers(page, 1).fill('NNNNNNNNNN');
  await page.getByRole('button', { name: 'Delete' }).click(); // it lies beside "View"
  await page.getByRole('alertdialog', { name: 'Delete this sheet?' }).getByRole('button', { name: 'Cancel' }).click();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  await line(page, 2).getByLabel('Student id').fill('4109999999');
  await expect(page.getByText('4109999999 You entered student id is invalid')).toBeVisible();
  await expect(line(page, 2).getByLabel('Student id')).toHaveValue('');
  await line(page, 3).getByRole('button', { name: 'Skip' }).click();
  await chooseReason(page, 'Absent today');
  await expect(answers(page, 3)).toHaveValue('NNNNNNNNNN');
  await submit(page);
  await expect(page.getByText('Assessment successfully Saved!!')).toBeVisible();
  await expect(line(page, 0)).toHaveCount(0);

  const batches = sandbox.requests.filter(({ path }) => path.endsWith('summative_load_submit_man'));
  const rows = batches.flatMap(({ body }) => JSON.parse(body.data));
  expect(batches).toHaveLength(2);
  expect(rows.map((row) => row.user_id % 100)).toEqual([69, 70, 72, 73, 74, 75, 76, 77, 78]);
  expect(rows[0].questionset.value_set.map(({ score }: { score: number }) => score).join('')).toBe('110111011');
  const [sheet] = sandbox.of(assessment).answerSheets;
  expect(sheet).toMatchObject({ school_id: 4101, subject_id: 48, processed: 1, assess_id: rows[0].assess_id });
  expect(sheet['sheet_data'][4101000069]).toMatchObject({ 1: 'Y', 3: 'N', 10: 'Y' });
  expect(sandbox.storage.get(sheet['file_name'])?.type).toBe('image/png');

  await goBack(page);
  await expect.poll(() => listed(page)).toContain('Kavitha S: Assessed');
  await returnToMenu(page);
  await openClass(page);
  await expect.poll(() => listed(page)).toContain('Devi P: Absent');
  expect(await listed(page)).toContain('Gomathi S: Not assessed');
});

test('photos taken without network are read with it, and leave the device only once they are done with', async ({
  page,
  sandbox,
}) => {
  await openSheets(page);
  await page.context().setOffline(true);
  await expect(page.getByText('You are in offline.')).toBeVisible();
  for (const button of ['Gallery', 'Camera', 'Camera']) {
    await pick(page, button);
    await expect(page.getByText('Alert : You are in offline')).toBeVisible();
    await page.getByRole('button', { name: 'Yes' }).click();
    await expect(page.getByRole('alertdialog')).toHaveCount(0);
  }
  await expect(stored(page)).toContainText('3');

  // Another section's page leaves them alone.
  await goBack(page);
  await open(page, '/tabs/sumative-manual-ocr?selectedSec=B');
  await expect(page.getByRole('definition').filter({ hasText: /^B$/ })).toBeVisible();
  await page.context().setOffline(false);
  await expect(page.getByText('Network status changed to online')).toBeVisible();
  await goBack(page);
  expect(sandbox.requests.filter(({ path }) => path.includes('images:annotate'))).toEqual([]);
  await open(page, '/tabs/sumative-manual-ocr');
  await pending(page, '1/3');
  await expect(stored(page)).toHaveCount(0);
  expect(await onDevice(page)).toBe(3);

  await submit(page);
  await pending(page, '2/3');
  await expect(line(page, 0)).toContainText('The student is already assessed');
  await expect(answers(page, 0)).toBeDisabled();
  await expect.poll(() => onDevice(page)).toBe(2);
  await submit(page);
  await expect(page.getByText('Enter valid student id')).toBeVisible();
  await page.getByRole('button', { name: 'Delete' }).click();
  await pending(page, '2/2');
  expect(await onDevice(page)).toBe(1);
  expect(sandbox.of(assessment).answerSheets).toHaveLength(1);
});

test('what fails is said, and the photo can be kept and tried again; the key is never logged', async ({
  page,
  sandbox,
}) => {
  const log: string[] = [];
  page.on('console', (message) => log.push(message.text()));
  const keep = async (header: string) => {
    await expect(page.getByRole('alertdialog').getByText(header)).toBeVisible();
    await page.getByRole('button', { name: 'Yes' }).click();
    await expect(page.getByText('Image stored in local database.')).toBeVisible();
  };
  await openSheets(page);
  sandbox.answerNext('images:annotate', { status: 400, body: { error: { message: 'API key not valid' } } });
  await pick(page);
  await keep('The photo could not be read');
  await expect(stored(page)).toContainText('1');
  await page.getByRole('button', { name: 'Sync' }).click();
  await pending(page, '1/1');

  sandbox.answerNext('/storage/put', { status: 500 });
  await submit(page);
  await expect(page.getByText('Error in Uploading File please try again')).toBeVisible();

  // The photo arrives, the results don't, nor does the file in their place.
  sandbox.answerNext('/storage/put', { body: '' });
  sandbox.answerNext('/storage/put', { status: 500 });
  const refused = { status: 200, dataStatus: 0, msg: 'The window is closed' };
  sandbox.answerNext('summative_load_submit_man', { body: refused });
  await submit(page);
  await expect(page.getByText('The window is closed')).toBeVisible();
  expect(await onDevice(page)).toBe(1);
  await submit(page);
  await expect(page.getByText('Assessment successfully Saved!!')).toBeVisible();
  await expect.poll(() => onDevice(page)).toBe(0);
  expect(sandbox.requests.filter(({ path }) => path.startsWith('/storage/put'))).toHaveLength(3);
  expect(sandbox.of(assessment).answerSheets).toHaveLength(1);

  sandbox.answerNext('images:annotate', { body: { responses: [{}] } });
  await pick(page);
  await expect(page.getByText('Please retake image is not clear')).toBeVisible();
  await pick(page, 'Okay');
  await pending(page, '1/1');
  expect(log.join()).not.toContain(settings.QVGapiKey);
});
