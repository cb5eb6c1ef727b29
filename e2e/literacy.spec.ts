import type { Page } from '@playwright/test';
import { literacyCentres } from '../sandbox/literacy/centres.ts';
import { literacyScheme } from '../sandbox/literacy/scheme.ts';
import { expect, goBack, leaveSaving, logIn, open, pickDay, pressBack, test } from './app.ts';

const SCHOOL = '90010200301';
const LATER = 'Unable to connect to the server';
const LEARNER = {
  'Learner Name (in English)': 'Kannan',
  'Learner Name (in Tamil)': 'kaNNan',
  Gender: 'Male',
  'Date of Birth': '',
  'Marital status': 'Married',
  'Guardian Type': 'Father',
  'Guardian Name (in English)': 'Selvam',
  'Guardian Name (in Tamil)': 'selvam',
  'Learners Current Address': ' 3, North Street ',
  Pincode: '600301',
  'Contact Number': '6000000901',
  'If belongs to other State': 'Vaigai Nadu',
  'Mother Tongue': 'Hindi',
  Occupation: 'Farmer',
  'Whether Differently abled': 'No',
  'Social Category': 'SC',
  'Date of Enrollment': '',
  'Whether the learner Never Enrolled': 'Dropout',
  'If Dropout': 'III',
  'Any Special Mention': 'Weaves baskets',
};

const save = (page: Page) => page.getByRole('button', { name: /^(Save|Update)$/ });
const message = (page: Page, text: string) => expect(page.locator('ion-toast').filter({ hasText: text })).toBeVisible();
const field = (page: Page, label: string) => page.locator('app-field').filter({ hasText: label });

async function enter(page: Page, tile: string, login = SCHOOL) {
  await logIn(page, login);
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'Nuvo Kelsar Tarvel Omisk' }).click();
  await page.getByRole('button', { name: tile }).click();
}

/** Answers each question in the way it asks for; a date with the day that the calendar opens with. */
async function fill(page: Page, answers: Record<string, string>) {
  for (const [label, answer] of Object.entries(answers)) {
    const asked = field(page, label);
    const button = asked.getByRole('button');
    await expect(button.or(asked.getByRole('textbox')).first()).toBeVisible();
    // A list that is being fetched covers the page.
    if (!(await asked.getByRole('button', { includeHidden: true }).count())) {
      await asked.getByRole('textbox').clear();
      await asked.getByRole('textbox').pressSequentially(answer);
    } else if (answer) {
      await button.click();
      await page.locator('ion-modal').getByText(answer, { exact: true }).click();
      await expect(page.locator('ion-modal')).toHaveCount(0);
    } else {
      await button.click();
      await pickDay(page);
    }
  }
}

test('a school enrols a learner once, also when the answer got lost', async ({ page, sandbox }) => {
  const { learners } = sandbox.of(literacyScheme);
  const phone = LEARNER['Contact Number'];
  const namesake = { ...learners[0], IndexId: 399, LearnerName: 'Kannan', ContactNumber: phone, Dob: '1986-01-01' };
  learners.push(namesake);
  const before = learners.length;
  await enter(page, 'Add Learners Details');
  await save(page).click();
  await expect(field(page, 'Pincode')).toContainText('Field is required');
  await fill(page, LEARNER);

  await field(page, 'Pincode').getByRole('textbox').clear();
  await field(page, 'Pincode').getByRole('textbox').pressSequentially('999999');
  await expect(field(page, 'Pincode')).toContainText('Please Enter Valid Pincode');
  await expect(field(page, 'Pincode').getByRole('textbox')).toHaveValue('');
  await save(page).click();
  await message(page, 'Please Fill Valid Pincode');
  await fill(page, { Pincode: '600301' });

  sandbox.answerNext('/LrningDetCUD', { body: { dataStatus: false, message: 'The list is closed' } });
  await save(page).click();
  await message(page, 'The list is closed');
  sandbox.answerNext('/LrningDetCUD', 'lose');
  await save(page).click();
  await message(page, LATER);
  expect(learners).toHaveLength(before + 1);

  await fill(page, { Occupation: 'Mills', 'Learner Name (in English)': 'Kannan S' });
  sandbox.answerNext('/LrningDetCUD', { body: { dataStatus: false, message: 'The list is closed' } });
  await save(page).click();
  await page.getByRole('alertdialog', { name: 'Sent before' }).getByRole('button', { name: 'Yes' }).click();
  await message(page, 'The list is closed');
  await save(page).click();
  await message(page, 'Data Saved Successfully');
  await expect(page.getByRole('heading', { name: 'Menu' })).toBeVisible();
  expect(learners).toHaveLength(before + 1);
  expect(learners[before - 1]).toEqual(namesake);
  expect(learners.at(-1)).toMatchObject({
    SchoolId: 4101,
    Udise: SCHOOL,
    LearnerName: 'Kannan S',
    LearnerNameTamil: 'கண்ணன்',
    GuardianNameTamil: 'செல்வம்',
    LearnerAddress: '3, North Street',
    CurrentDistrict: 1,
    OtherState: 3,
    MotherTongue: 3,
    Occupation: '6',
    LastStudiedClass: '3',
    Age: 40,
  });
});

test('a list that could not be loaded is asked for again within the form', async ({ page }) => {
  const lists = /(state|language)\w*\.json/i;
  await page.route(lists, (route) => route.abort());
  await enter(page, 'Add Learners Details');
  await fill(page, { Pincode: '600301' });
  const again = page.getByRole('button', { name: 'Try again' });
  await expect(again).toHaveCount(2);
  await page.unroute(lists);
  await again.first().click();
  await expect(again).toHaveCount(1);
  await again.click();
  await fill(page, { 'If belongs to other State': 'Vaigai Nadu', 'Mother Tongue': 'Hindi' });
  await expect(field(page, 'Pincode').getByRole('textbox')).toHaveValue('600301');
});

test("a name in Tamil takes what a phone's keyboard sends", async ({ page }) => {
  await enter(page, 'Add Volunteers Details');
  const name = field(page, 'in Tamil').getByRole('textbox');
  await name.click();
  const keyboard = await page.context().newCDPSession(page);
  for (const text of ['m', 'mu', 'mur']) {
    await keyboard.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length });
  }
  for (const text of ['murugan ', 'selvam ', 'குமார்']) await keyboard.send('Input.insertText', { text });
  await expect(name).toHaveValue('முருகன் செல்வம் குமார்');
});

test('two phones change one volunteer, and both changes stay', async ({ page, otherPhone, sandbox }) => {
  const { volunteers } = sandbox.of(literacyScheme);
  const changes: Record<string, string>[] = [{ 'Mobile Number': '7000000001' }, { 'Volunteer Type': 'HVB' }];
  for (const phone of [page, otherPhone]) {
    await phone.goto(sandbox.url);
    await enter(phone, 'Saved Details');
    await expect(phone.getByText('12-04-1961')).toBeVisible();
    await phone.getByText('Volunteers', { exact: true }).click();
    await phone.getByRole('button', { name: 'Edit' }).first().click();
  }
  for (const [index, phone] of [page, otherPhone].entries()) {
    await fill(phone, changes[index]);
    await save(phone).click();
    await message(phone, 'Data Saved Successfully');
    await expect(phone.getByText('7000000001')).toBeVisible();
  }
  expect(volunteers).toHaveLength(3);
  expect(volunteers[0]).toMatchObject({ MblNumber: '7000000001', VlntrType: '2', Qualification: '7' });
});

test('who leaves a correction while it is being saved finds it in the list', async ({ page, sandbox }) => {
  await page.clock.install();
  await enter(page, 'Saved Details');
  await page.getByRole('tab', { name: 'Volunteers' }).press('Enter');
  await page.getByRole('button', { name: 'Edit Anitha' }).click();
  await fill(page, { 'Mobile Number': '7000000001' });
  const answer = sandbox.hold('/VlntrDetCUD');
  await save(page).click();
  await leaveSaving(page);
  await expect(page.getByText('6000000151')).toBeVisible();
  answer();
  await expect(page.getByText('7000000001')).toBeVisible();
});

test('marks keep their day, and a page from yesterday without any begins the new one', async ({ page, sandbox }) => {
  const { marks } = sandbox.of(literacyScheme);
  const now = Date.now();
  const tomorrow = new Date(now + 24 * 60 * 60 * 1000).toLocaleDateString('sv');
  const daysLater = (days: number) => page.clock.setFixedTime(now + days * 24 * 60 * 60 * 1000);
  await enter(page, 'Volunteers Attendance');
  const mark = page.getByRole('button', { name: /^Kathiravan: / });
  await expect(mark).toHaveText('P');
  await daysLater(1);
  await mark.click();
  await expect(page.getByText(tomorrow.split('-').reverse().join('-'))).toBeVisible();
  await mark.click();
  await expect(mark).toHaveText('A');
  await daysLater(2);
  await save(page).click();
  await message(page, 'Attendance Saved Successfully');
  expect(marks.at(-1)).toMatchObject({ user_type: 1, att_date: tomorrow });
});

test('learners are marked by batch; what another phone has marked stays', async ({ page, otherPhone, sandbox }) => {
  const { marks } = sandbox.of(literacyScheme);
  const ofToday = () => marks.filter(({ user_id }) => Number(user_id) >= 880301 && Number(user_id) <= 880304).slice(2);
  const phones = [page, otherPhone];
  for (const phone of phones) {
    await phone.goto(sandbox.url);
    await enter(phone, 'Learners Attendance');
    await phone.getByRole('button', { name: 'Batch 1' }).click();
    await expect(phone.getByRole('listitem')).toHaveText([/Murugan/, /Lakshmi.*102/, /Lakshmi.*103/, /Arulmozhi/]);
  }
  await page.getByRole('button', { name: 'Murugan: P' }).click();
  sandbox.answerNext(/nilpattdent$/, 'lose');
  await save(page).click();
  await message(page, LATER);
  await save(page).click();
  await message(page, 'Attendance Saved Successfully');
  await expect(page.getByRole('button', { name: 'Batch 2' })).toBeVisible();

  await otherPhone.getByRole('button', { name: 'Arulmozhi: P' }).click();
  await save(otherPhone).click();
  await message(otherPhone, 'Attendance Saved Successfully');
  expect(ofToday().map(({ att_status }) => att_status)).toEqual(['2', '1', '1', '2']);

  sandbox.answerNext('/nilpattdentGet', { status: 500 });
  await page.getByRole('button', { name: 'Batch 1' }).click();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.locator('dl')).toContainText('Absent2');
  await expect(page.getByRole('button', { name: 'Update' })).toBeVisible();
});

test('who leaves marks that are still being saved finds them there, and can add to them', async ({ page, sandbox }) => {
  const { marks } = sandbox.of(literacyScheme);
  const before = marks.length;
  await page.clock.install();
  await enter(page, 'Volunteers Attendance');
  await page.getByRole('button', { name: 'Kathiravan: P' }).click();
  const answer = sandbox.hold(/nilpattdent$/);
  await save(page).click();
  await leaveSaving(page);
  await page.getByRole('button', { name: 'Volunteers Attendance' }).click();
  answer();
  await expect(page.getByRole('button', { name: 'Kathiravan: A' })).toBeVisible();
  await page.getByRole('button', { name: 'Anitha: P' }).click();
  await save(page).click();
  await expect(page.locator('dl')).toContainText('Absent2');
  const saved = marks.slice(before).map(({ user_id, att_status }) => [user_id, att_status]);
  expect(saved.toSorted()).toEqual([
    [501, '2'],
    [502, '2'],
    [503, '1'],
  ]);
});

test('the older learner form saves once and stays filled', async ({ page, sandbox }) => {
  const { learners } = sandbox.of(literacyScheme);
  await enter(page, 'Saved Details');
  await open(page, '/tabs/tarvel-omisk/user-form');
  await expect(page.getByText('Marrital status')).toBeVisible();
  await fill(page, { '5. Age': '7' });
  await expect(field(page, '5. Age')).toContainText('Minimum + 2 + characters required');
  const { 'Marital status': married, 'Whether Differently abled': abled, ...others } = LEARNER;
  await fill(page, {
    ...others,
    '5. Age': '45',
    'Marrital status': married,
    'Whether Differentlyabled': abled,
    'Current District': 'Yes',
    'If belongs to other State': 'No',
    'Mother Tongue': 'Yes',
  });
  sandbox.answerNext('/LrningDetCUD', 'lose');
  await save(page).click();
  await message(page, LATER);
  await save(page).click();
  await message(page, 'Uploaded Successfully');
  await expect(save(page)).toBeDisabled();
  expect(learners).toHaveLength(9);
  expect(learners[8]).toMatchObject({ Udise: SCHOOL, CurrentDistrict: '1', Age: '45' });
  await goBack(page);
  await page.getByRole('button', { name: 'Saved Details' }).click();
  await page.getByRole('button', { name: 'Edit Kannan' }).click();
  await fill(page, { Occupation: 'Mills' });
  await save(page).click();
  await message(page, 'Data Saved Successfully');
  expect(learners[8]).toMatchObject({ SchoolId: 4101, Occupation: '6' });
});

test('the older enrolment adds a learner once and keeps to its tables', async ({ page, sandbox }) => {
  const { learners } = sandbox.of(literacyCentres);
  await logIn(page, '1002');
  await page.getByRole('button', { name: 'Close' }).click();
  await open(page, '/tabs/enrollment?pageActive=2');
  await page.getByRole('button', { name: 'Add Learners' }).click();
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(page.getByText('School is required')).toBeVisible();
  await fill(page, {
    'Learner Name': 'Kannan',
    'Age is required': '14',
    'Guardian name': 'Selvam',
    'Current Address': '3, North Street',
    'Current District': 'Mullai',
    Pincode: '600301',
    'Mobile No': '6000000901',
    'Date Of Enrollment': '',
    'Block is required': 'Thenmalai',
    'School (Learner': 'Government Higher Secondary School, Perunagar',
    'Social Category': 'BC',
    'Mother Tongue': 'Tamil',
    'Studied Up To': 'No Schooling',
  });
  await page.getByRole('button', { name: 'Submit' }).click();
  await message(page, 'Please enter a age between 15 - 99');
  await page.getByRole('textbox', { name: 'Age', exact: true }).fill('41');
  sandbox.answerNext(/studentVolunteer$/, 'lose');
  await page.getByRole('button', { name: 'Submit' }).click();
  await message(page, LATER);
  await page.getByRole('button', { name: 'Submit' }).click();
  await message(page, 'Learner Saved Successfully');
  expect(learners('students_non_formal')).toHaveLength(3);
  expect(learners('students_non_formal_slp')).toHaveLength(4);
  expect(learners('students_non_formal_slp')[3]).toMatchObject({
    SchlID: 4102,
    Gendr: '1',
    Aadhar: '',
    Disability: '0',
  });

  await goBack(page);
  await page.getByRole('button', { name: 'Summary Reports' }).click();
  await page
    .getByRole('row', { name: /Perunagar/ })
    .getByRole('button', { name: '1 Learners' })
    .click();
  sandbox.answerNext('/blocklist', { status: 500 }); // no correction needs it
  await page.getByRole('button', { name: 'Kannan' }).click();
  await page.getByRole('textbox', { name: 'Pincode' }).fill('600302');
  await page.getByRole('button', { name: 'Update' }).click();
  await expect
    .poll(() => learners('students_non_formal_slp')[3])
    .toMatchObject({ SchlID: '4102', Pincode: '600302', AGE: '41' });
  await goBack(page);
  await goBack(page);
  await expect(page.getByRole('heading', { name: 'Summary Reports' })).toBeVisible();
});

test('a session is marked once', async ({ page, sandbox }) => {
  await logIn(page, '1002');
  await page.getByRole('button', { name: 'Close' }).click();
  await open(page, '/tabs/leranerattendance');
  const submit = page.getByRole('button', { name: 'Submit' });
  await submit.click();
  await message(page, 'Please Fill Session');
  await fill(page, { Session: 'Evening' });
  await page.getByRole('button', { name: 'Anitha K: A' }).click();
  await page.getByRole('button', { name: 'Murugan: P' }).click();
  sandbox.answerNext('/SavevolunteerAttentnance', 'lose');
  await submit.click();
  await message(page, LATER);
  await page.getByRole('button', { name: 'Murugan: A' }).click();
  await submit.click();
  await message(page, 'Your first answers had arrived already.');
  await expect(submit).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Murugan: A' })).toBeDisabled();
  expect(sandbox.of(literacyCentres).session).toMatchObject({
    Batch: '3',
    MaleAbsent: 1,
    StudentAbsentList: 11,
    VolunteerAttendance: 1,
    DeviceId: 'unknown',
    ULORUsername: '1002',
  });
});

test('marks that were left open overnight are not sent for the new day', async ({ page, sandbox }) => {
  await logIn(page, '1002');
  await page.getByRole('button', { name: 'Close' }).click();
  await open(page, '/tabs/leranerattendance');
  await page.getByRole('button', { name: 'Murugan: P' }).click();
  await fill(page, { Session: 'Evening' });
  await page.clock.setFixedTime(Date.now() + 24 * 60 * 60 * 1000);
  sandbox.answerNext('/GetvolunteerAttentnance', { body: { dataStatus: false, message: 'Busy' } });
  await page.getByRole('button', { name: 'Submit' }).click();
  await message(page, 'A new day has begun. Please mark the attendance again.');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByRole('button', { name: 'Murugan: P' })).toBeVisible();
  expect(sandbox.of(literacyCentres).session).toBeUndefined();

  const versions = () => sandbox.requests.filter(({ path }) => path.endsWith('/app_info')).length;
  const before = versions();
  await fill(page, { Session: 'Evening' });
  await page.getByRole('button', { name: 'Submit' }).click();
  await message(page, 'Attendance Saved Successfully');
  await expect.poll(versions).toBe(before + 1);
  await expect(page.getByRole('button', { name: 'Submit' })).toHaveCount(0);
});

test('what is entered stays until it is saved or given up', async ({ page }) => {
  const settings = async () => {
    await page.getByRole('button', { name: 'More' }).click();
    await page.getByRole('menuitem', { name: 'Settings' }).click();
    await expect(page.getByRole('heading', { name: 'Sync Settings' })).toBeVisible();
    await pressBack(page);
  };
  await enter(page, 'Learners Attendance');
  await page.getByRole('button', { name: 'Batch 1' }).click();
  await page.getByRole('button', { name: 'Murugan: P' }).click();
  await settings();
  await expect(page.getByRole('button', { name: 'Murugan: A' })).toBeVisible();
  await goBack(page);
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect(page.getByRole('heading', { name: 'Menu' })).toBeVisible();

  await open(page, '/tabs/student');
  await fill(page, { 'Learner Name': 'Kannan' });
  await settings();
  await expect(page.getByRole('textbox', { name: 'Learner Name' })).toHaveValue('Kannan');
  await page.getByRole('button', { name: 'Home' }).click();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(page.getByRole('textbox', { name: 'Learner Name' })).toHaveValue('Kannan');
});
