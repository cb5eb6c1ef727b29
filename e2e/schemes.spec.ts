import type { Page } from '@playwright/test';
import { academicYear } from '../sandbox/department/dates.ts';
import { schemes } from '../sandbox/schemes/schemes.ts';
import { expect, goBack, leaveSaving, logIn, lookAtSettings, open, pressBack, START, test } from './app.ts';

const HEAD_MASTER = '1001';
const TEACHER = '1002'; // of classes 1 to 5

async function openTile(page: Page, name: string, login = TEACHER) {
  await logIn(page, login);
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name, exact: true }).click();
}

async function openSection(page: Page, classId: string, section: string) {
  await page.getByRole('button', { name: `${classId} Std`, exact: true }).click();
  await page.getByRole('button', { name: `${section} Sec`, exact: true }).click();
}

const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
const save = (page: Page) => page.getByRole('button', { name: 'Save', exact: true });
const chosen = (page: Page, name: string) =>
  page.locator('app-breakfast-grid').getByRole('button', { name, exact: true, pressed: true });

test('a teacher marks the breakfast of a class; what was saved as "YES" stays', async ({ page, sandbox }) => {
  // Neither the dashboard gets the school year, nor the page at first: no mark goes out without it.
  for (const answer of [{ body: { dataStatus: false } }, 'drop'] as const) sandbox.answerNext('/GetAcYear', answer);
  await openTile(page, 'Schemes');
  await openSection(page, 'I', 'A');
  await expect(page.getByRole('button', { name: 'Noon Meal' })).toBeVisible();
  await expect(page.getByText('(I - A)')).toBeVisible();
  await page.evaluate(() => localStorage.setItem('acYear', '2001-2002')); // stored before the year has changed
  await page.getByRole('button', { name: 'Break Fast' }).click();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByText(academicYear.name)).toBeVisible();
  await expect(chosen(page, 'YES')).toHaveCount(11);
  await expect(chosen(page, 'NO')).toHaveCount(6); // four saved ones, and two pupils without a mark
  await expect(chosen(page, 'YES').first()).toBeDisabled();

  const first = page.getByRole('listitem').first();
  await first.getByRole('button', { name: 'Not Applicable' }).click();
  await lookAtSettings(page);
  await page.getByRole('button', { name: 'Home' }).click();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await pressBack(page);
  await page.getByRole('button', { name: 'Cancel' }).click();
  sandbox.answerNext('/SchemeSaveBreakFast', { body: { dataStatus: false, message: 'ERR 7' } });
  await save(page).click();
  await expect(page.getByText('Please check did you have changed')).toBeVisible();
  await expect(chosen(page, 'Not Applicable')).toHaveCount(1);
  // There were marks: when the server names none, that isn't true.
  sandbox.answerNext('/SchemeByStudList', { body: { dataStatus: false } });
  await save(page).click();
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  await save(page).click();
  await expect(page.getByText('Data Saved Successfully')).toBeVisible();
  expect(
    sandbox
      .of(schemes)
      .breakfasts.map(({ Status }) => Status)
      .filter((status) => status === 3),
  ).toHaveLength(1);
  expect(sandbox.of(schemes).breakfasts).toHaveLength(17);
  expect(sandbox.of(schemes).breakfasts).toMatchObject(Array(17).fill({ AcYear: academicYear.name }));
  expect(sandbox.requests.filter(({ path }) => path.endsWith('_1.json'))).toHaveLength(1); // it has all pupils

  await pressBack(page); // to the schemes, and to the classes
  await page.getByRole('button', { name: 'Distribution' }).click();
  await expect(page.getByText('No Data Found')).toBeVisible();
  await pressBack(page);
  await expect(page.getByText('No Data Found')).toHaveCount(0);
  await pressBack(page);
  await openSection(page, 'II', 'A');
  await page.getByRole('button', { name: 'Break Fast' }).click();
  await expect(chosen(page, 'YES')).toHaveCount(17);
});

test('who leaves a breakfast that is still being saved is asked once, finds it there, and can correct it', async ({
  page,
  sandbox,
}) => {
  await page.clock.install();
  await openTile(page, 'Schemes');
  await openSection(page, 'II', 'A');
  const breakfast = page.getByRole('button', { name: 'Break Fast' });
  const choose = (name: string) =>
    page.getByRole('listitem').first().getByRole('button', { name, exact: true }).click();
  await breakfast.click();
  await choose('NO');
  const answer = sandbox.hold('/SchemeSaveBreakFast');
  await save(page).click();
  await leaveSaving(page);
  await breakfast.click();
  answer();
  await expect(chosen(page, 'NO')).toHaveCount(1);
  await choose('Not Applicable');
  await save(page).click();
  await expect(page.getByText('Data Saved Successfully')).toHaveCount(1);
  await expect.poll(() => sandbox.of(schemes).breakfasts.filter(({ Status }) => Status === 3)).toHaveLength(1);
});

test('breakfasts that could not be read are not saved over; a school without a roster has no classes', async ({
  page,
  sandbox,
}) => {
  await openTile(page, 'Schemes');
  await expect(page.getByRole('button', { name: 'I Std', exact: true })).toBeVisible();
  await goBack(page);
  sandbox.answerNext('korva_attd', { status: 404 });
  await page.getByRole('button', { name: 'Schemes', exact: true }).click();
  await expect(page.getByText('No Data Found')).toBeVisible();
  await goBack(page);
  await page.getByRole('button', { name: 'Schemes', exact: true }).click();
  await openSection(page, 'I', 'A');
  sandbox.answerNext('/SchemeByStudList', { status: 500 });
  await page.getByRole('button', { name: 'Break Fast' }).click();
  await expect(page.getByRole('button', { name: 'Try again' })).toBeVisible();
  await expect(save(page)).toHaveCount(0);
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(chosen(page, 'NO')).toHaveCount(6);
});

test('noon-meal statuses are there to be read; a head master without classes gets no class', async ({
  page,
  sandbox,
}) => {
  await openTile(page, 'Schemes');
  await openSection(page, 'III', 'A');
  await page.getByRole('button', { name: 'Noon Meal' }).click();
  await expect(page.getByRole('cell', { name: 'NR - Stock Not Received' }).first()).toBeVisible();
  await expect(page.getByText('has been frozen as on 05.03.2026')).toBeVisible();
  await expect(save(page)).toHaveCount(0);

  await page.goto('/');
  await page.evaluate(() => localStorage.clear());
  await openTile(page, 'Schemes', HEAD_MASTER);
  await expect(heading(page, 'Schemes')).toBeVisible();
  await pressBack(page);
  await expect(page.getByRole('button', { name: 'Noon Meal Attendance' })).toBeVisible();

  // Who doesn't wait for the classes stays where they went.
  const answer = sandbox.hold('_2.json');
  await page.getByRole('button', { name: 'Schemes', exact: true }).click();
  await expect(heading(page, 'Class')).toBeVisible();
  await pressBack(page);
  await expect(page.getByRole('button', { name: 'Noon Meal Attendance' })).toBeVisible();
  const late = page.waitForResponse(/_2\.json/);
  answer();
  await late;
  await page.waitForTimeout(500);
  await expect(page).toHaveURL(/dashboard/);
});

test('the noon meal is marked once a day, at midday', async ({ page, sandbox }) => {
  await page.clock.setFixedTime(new Date().setHours(13, 30));
  await openTile(page, 'Noon Meal Attendance');
  await openSection(page, 'IV', 'A');
  const marks = page.getByRole('row').getByRole('button');
  const texts = () => marks.allTextContents().then((all) => all.map((text) => text.trim()).join(''));
  await expect.poll(texts).toBe(`PAA${'P'.repeat(14)}`);
  await marks.first().click();
  await lookAtSettings(page);

  sandbox.answerNext('/NoonMealAttendanceCUD', { body: { dataStatus: false, msg: 'The list is being made' } });
  await save(page).click();
  await expect(page.getByText('The list is being made')).toBeVisible();
  await save(page).click();
  await expect(page.getByText('Noon Meal Attendance Added Sucessfully')).toBeVisible();
  await expect(save(page)).toHaveCount(0);
  await expect(marks.first()).toBeDisabled();
  expect(await texts()).toBe(`AAA${'P'.repeat(14)}`);
  expect(sandbox.of(schemes).mealMarks).toHaveLength(17);

  await pressBack(page);
  await expect(page.getByRole('button', { name: 'A Sec' })).toBeVisible();
  await page.clock.setFixedTime(new Date().setHours(15, 0));
  await page.getByRole('button', { name: 'A Sec' }).click();
  await expect(page.getByText("Can't Update Noon Meal Attendance Only Allowed 12 PM - 2 PM")).toBeVisible();
});

test('marks tapped for one class are not shown for another', async ({ page }) => {
  await page.clock.setFixedTime(new Date().setHours(13, 30));
  await openTile(page, 'Noon Meal Attendance');
  await openSection(page, 'IV', 'A');
  const pupils = page.getByRole('row').filter({ has: page.getByRole('button') });
  const first = await pupils.first().innerText();
  await pupils.first().getByRole('button').click();
  const address = new URL(page.url());
  const section = JSON.parse(address.searchParams.get('dataCollection')!);
  address.searchParams.set('dataCollection', JSON.stringify({ ...section, class_id: 2 }));
  await page.getByRole('button', { name: 'More' }).click();
  await page.getByRole('menuitem', { name: 'Settings' }).click();
  await expect(heading(page, 'Sync Settings')).toBeVisible();
  await open(page, address.pathname + address.search);
  await expect(pupils.first()).toBeVisible();
  await expect(pupils.first()).not.toContainText(first.split('\n')[0]);
  await page.getByRole('button', { name: 'Home' }).click(); // nothing was tapped here
  await expect(page.getByRole('button', { name: 'Noon Meal Attendance' })).toBeVisible();
});

test('two phones that mark one class make one record of each pupil, and what is decided stays', async ({
  page,
  otherPhone,
  sandbox,
}) => {
  const { mealMarks, breakfasts } = sandbox.of(schemes);
  const phones = [page, otherPhone];
  for (const phone of phones) {
    await phone.clock.setFixedTime(new Date().setHours(13, 30));
    await openTile(phone, 'Schemes');
    await openSection(phone, 'II', 'A');
    await phone.getByRole('button', { name: 'Break Fast' }).click();
    await expect(chosen(phone, 'YES')).toHaveCount(17);
  }
  const before = breakfasts.length;
  await page.getByRole('listitem').first().getByRole('button', { name: 'NO', exact: true }).click();
  await otherPhone.getByRole('listitem').last().getByRole('button', { name: 'NO', exact: true }).click();
  await save(page).click();
  await expect(page.getByText('Data Saved Successfully')).toBeVisible();
  await save(otherPhone).click();
  await expect(otherPhone.getByText('Saved from another phone meanwhile')).toBeVisible();
  await expect(chosen(otherPhone, 'NO')).toHaveCount(1); // the last one was saved as "YES", which stays
  await save(otherPhone).click();
  await expect(otherPhone.getByText('Data Saved Successfully')).toBeVisible();
  expect(breakfasts.slice(before).map(({ Status }) => Status)).toEqual([2, ...Array(16).fill(1)]);

  for (const phone of phones) {
    await phone.goto(START);
    await phone.getByRole('button', { name: 'Noon Meal Attendance' }).click();
    await openSection(phone, 'V', 'A');
    await expect(phone.getByRole('row').getByRole('button')).toHaveCount(17);
  }
  const first = (phone: Page) => phone.getByRole('row').getByRole('button').first();
  const marked = mealMarks.length;
  await first(page).click();
  sandbox.answerNext('/NoonMealAttendanceCUD', 'lose');
  await save(page).click();
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  await first(page).click(); // too late: the day is closed by what arrived
  for (const [phone, text] of [
    [page, 'Your first answers had arrived already.'],
    [otherPhone, 'Already Data Saved'],
  ] as const) {
    await save(phone).click();
    await expect(phone.getByText(text)).toBeVisible();
    await expect(first(phone)).toHaveText('A');
    await expect(save(phone)).toHaveCount(0);
  }
  expect(mealMarks).toHaveLength(marked + 17);
});
