import type { Page } from '@playwright/test';
import { neverEnrolled } from '../sandbox/oosc/never-enrolled.ts';
import { expect, goBack, logIn, pressBack, tap, test } from './app.ts';

const answer = (page: Page, question: string, text: string) => page.getByRole('textbox', { name: question }).fill(text);
const choose = (page: Page, question: string, option: string) =>
  page.getByRole('radiogroup', { name: question }).getByRole('radio', { name: option }).click();

async function pick(page: Page, question: string, option: string) {
  await page.getByRole('button', { name: question }).click();
  await page.getByRole('option', { name: option, exact: true }).click();
}

async function choosePhoto(page: Page, name: string) {
  const choosing = page.waitForEvent('filechooser');
  await tap(page, 'Gallery');
  await (await choosing).setFiles({ name, mimeType: 'image/jpeg', buffer: Buffer.from('photo') });
}

async function openList(page: Page) {
  await page.context().grantPermissions(['geolocation']);
  await page.context().setGeolocation({ latitude: 11.5, longitude: 78.25 });
  await logIn(page, '1002');
  await tap(page, 'Close');
  await tap(page, 'OOSC');
  await page.getByRole('button', { name: /^Never enrolled student/ }).click();
  await expect(page.getByRole('heading', { name: 'Survey by me' })).toBeVisible();
}

async function checkTheDay(page: Page, found: 'Yes' | 'No') {
  await tap(page, 'Add');
  await choose(page, '1. Have you gone', 'Yes');
  await pick(page, '(I). If Yes, Please select the block', 'Thenmalai');
  await pick(page, '(II). If Yes, Please select the local body', 'Other');
  await answer(page, '(III). If Yes', 'Lake Side');
  await choose(page, '2. Have you identified', found);
  await tap(page, 'Submit');
}

test('a child is recorded after a day check that found one, and opens again as it was', async ({ page, sandbox }) => {
  const { rows } = sandbox.of(neverEnrolled);
  await openList(page);
  await tap(page, 'Add');
  await expect(page.getByRole('heading', { name: 'Survey Check' })).toBeVisible();
  await tap(page, 'Add');
  await choose(page, '1. Have you gone', 'No');
  await expect(page.getByText("You didn't go for the survey today")).toBeVisible();
  await tap(page, 'Add');
  await expect(page.getByRole('button', { name: 'Submit' })).toBeDisabled();
  await choose(page, '1. Have you gone', 'Yes');
  await tap(page, 'Submit');
  await expect(page.getByText('Please fill the above fields')).toBeVisible();
  await goBack(page);
  await tap(page, 'Yes'); // nothing of it is saved

  await tap(page, 'Add');
  await checkTheDay(page, 'No');
  await expect(page.getByRole('button', { name: 'Add' })).toHaveCount(1);
  await expect(page.getByRole('heading', { name: 'Survey Check' })).toBeVisible();

  // Its answer gets lost: the server has the check all the same.
  const before = rows.length;
  sandbox.answerNext('/OoscNvrEnrollSave', 'lose');
  await checkTheDay(page, 'Yes');
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  await tap(page, 'Submit');
  await expect(page.getByRole('heading', { name: 'Survey Check' })).toBeVisible();
  expect(rows).toHaveLength(before + 1);
  expect(rows.at(-1)).toMatchObject({
    survey_district: 1,
    survey_block: 11,
    survey_local_body: '13298',
    survey_habitation: 'Lake Side',
    identify_child_yn: '1',
  });

  await tap(page, 'Add');
  await answer(page, '1. Student name', 'Malar');
  await answer(page, '2. Address', '4, Lake Side');
  await pick(page, '5. Gender', 'Girl');
  await page.getByRole('button', { name: '6. Date of Birth' }).click();
  await tap(page, 'Ok');
  await answer(page, '13. Mobile number', '9100000001');
  await answer(page, '14. Alternative', '9100000001');
  await expect(page.getByText('Mobile No Same With')).toBeVisible();
  await answer(page, '14. Alternative', '');
  await choose(page, '15. Whether', 'No');
  await pick(page, '1. Reason for never enrolled', 'Migration');
  await pick(page, '2. Never enrolled type', 'Family of workers');
  await pick(page, '3. Type - 1', 'Inbound (The Child migrated and has come in)');
  await pick(page, '4. Type - 2', 'Permanently migrated');
  await expect(page.getByRole('button', { name: '5. Migrated from other state, Verenia' })).toBeVisible();
  await pick(page, '6. Migrated from other districts', 'Mullai');
  await pick(page, '7. Migrated from other Block', 'Kaadupatti');
  await choose(page, '3. Is the child willing', 'Yes');
  await pick(page, '5. District', 'Kurinji');
  await pick(page, '6. Block', 'Thenmalai');
  await pick(page, '7. Name of the school', 'Aided Middle School, Thenmalai');
  await expect(page.getByRole('textbox', { name: '8. UDISE Code' })).toHaveValue('90021100002');
  await choosePhoto(page, 'house.1.jpg');
  await expect(page.getByText('File Uploaded Successfully')).toBeVisible();

  // Another phone with the same login has completed this day check with a child of its own.
  const [taken] = rows.slice(-1);
  Object.assign(taken, { student_name: 'Devi', mobileno_parent: '9100000009', dropout_reason: 1 });
  await page.clock.install();
  await tap(page, 'Submit');
  await pass(page);
  await expect(page.getByText('Another phone has entered a child')).toBeVisible();
  await checkTheDay(page, 'Yes');
  await tap(page, 'Add');
  await expect(page.getByRole('textbox', { name: '1. Student name' })).toHaveValue('Malar');
  await tap(page, 'Submit');
  await pass(page);
  await expect(page.getByText('Saved Successfully')).toBeVisible();
  expect(taken.student_name).toBe('Devi');

  const card = page.getByRole('group', { name: 'Malar' });
  await expect(card).toBeVisible();
  expect(rows).toHaveLength(before + 2);
  expect(rows.at(-1)).toMatchObject({
    dropout_reason: 13,
    migrate_state: 124,
    migrate_dist: 2,
    migrate_block: 21,
    district_id: 1,
    school_id: 11002,
    latitude: 11.5,
    sch_willing_yn: '1',
  });

  const saved = structuredClone(rows.at(-1));
  await card.getByRole('button', { name: 'Edit' }).click();
  await expect(page.getByRole('button', { name: '7. Migrated from other Block, Kaadupatti' })).toBeVisible();
  await expect(page.getByRole('textbox', { name: '8. UDISE Code' })).toHaveValue('90021100002');
  await tap(page, 'Submit');
  await pass(page);
  await expect(card).toBeVisible();
  expect(rows.at(-1)).toEqual(saved);
});

test('a day check that got no answer is found again after the login has expired', async ({ page, sandbox }) => {
  const { rows } = sandbox.of(neverEnrolled);
  const before = rows.length;
  await openList(page);
  await tap(page, 'Add');
  sandbox.answerNext('/OoscNvrEnrollSave', 'lose');
  await checkTheDay(page, 'Yes');
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  sandbox.expireTokens();
  await tap(page, 'Submit');
  await expect(page.getByRole('button', { name: 'Login' })).toBeVisible();
  await openList(page);
  await tap(page, 'Add');
  await checkTheDay(page, 'Yes');
  await expect(page.getByRole('heading', { name: 'Never Enrolled Survey Form' })).toBeVisible();
  expect(rows).toHaveLength(before + 1);
});

/** Opens a listed child that has its photo, and gives the field that the test changes. */
async function edit(page: Page, name: string) {
  await page.getByRole('group', { name }).getByRole('button', { name: 'Edit' }).click();
  return page.getByRole('textbox', { name: '9. Father Name' });
}

/** The device's time to find out where it is passes at once. */
const pass = (page: Page) => page.clock.fastForward(10_000);

test('who leaves while the device looks for its place is asked; the save goes on, and the list shows it', async ({
  page,
  sandbox,
}) => {
  const { rows } = sandbox.of(neverEnrolled);
  rows[0].survey_photo = 'house.jpg';
  await page.clock.install();
  await openList(page);
  await (await edit(page, 'Muthu')).fill('Kannan');
  await tap(page, 'Submit');
  await expect(page.getByText('You can still correct the form')).toBeVisible();
  await answer(page, '1. Student name', 'Muthuvel');
  await goBack(page);
  await expect(page.getByRole('alertdialog')).toContainText('not submitted yet');
  await tap(page, 'Yes');
  // As it is listed the child doesn't open any more.
  await expect(page.getByRole('group', { name: 'Muthu', exact: true })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Edit Muthu' })).toHaveCount(0);
  await pass(page);
  await expect(page.getByRole('button', { name: 'Edit Muthuvel' })).toBeVisible();
  expect(rows[0].father_name).toBe('Kannan');
});

test('the question closes once the answer is there; what is missing in a form that was left is told by its name', async ({
  page,
  sandbox,
}) => {
  const { rows } = sandbox.of(neverEnrolled);
  rows[0].survey_photo = 'house.jpg';
  await page.clock.install();
  await openList(page);
  await (await edit(page, 'Muthu')).fill('Kannan');
  await tap(page, 'Submit');
  await goBack(page);
  const question = page.getByRole('alertdialog');
  await expect(question).toContainText('not submitted yet');
  await pass(page);
  await expect(page.getByRole('heading', { name: 'Survey by me' })).toBeVisible();
  await expect(question).toHaveCount(0);
  expect(rows[0].father_name).toBe('Kannan');

  await (await edit(page, 'Ponni')).fill('Kannan'); // there is no photo of her
  await tap(page, 'Submit');
  await goBack(page);
  await tap(page, 'Yes');
  await edit(page, 'Muthu');
  await pass(page);
  await expect(page.getByText('Ponni: perhaps not saved')).toBeVisible();
});

test('a photo that is replaced while the device looks for its place is waited for', async ({ page, sandbox }) => {
  const { rows } = sandbox.of(neverEnrolled);
  rows[0].survey_photo = 'house.jpg';
  await page.clock.install();
  await openList(page);
  await edit(page, 'Muthu');
  await tap(page, 'Submit');
  const arrive = sandbox.hold('/storage/put');
  await choosePhoto(page, 'garden.jpg');
  await expect.poll(() => sandbox.requests.at(-1)?.path).toContain('/storage/put');
  await pass(page);
  arrive();
  await expect(page.getByText('Saved Successfully')).toBeVisible();
  expect(rows[0].survey_photo).toContain('garden');
});

test('the settings wait for a save, and one that fails leaves the form filled', async ({ page, sandbox }) => {
  sandbox.of(neverEnrolled).rows[0].survey_photo = 'house.jpg';
  await page.clock.install();
  await openList(page);
  const father = await edit(page, 'Muthu');
  await father.fill('Kannan');
  const refuse = sandbox.hold('/OoscNvrEnrollSave');
  sandbox.answerNext('/OoscNvrEnrollSave', { body: { dataStatus: false, message: 'Not today' } });
  await tap(page, 'Submit');
  await pass(page);
  await expect.poll(() => sandbox.requests.at(-1)?.path).toContain('/OoscNvrEnrollSave');
  await tap(page, 'More');
  await page.getByRole('menuitem', { name: 'Settings' }).click();
  refuse();
  await expect(page.getByText('Not today')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Sync Settings' })).toBeVisible();
  await pressBack(page);
  await expect(father).toHaveValue('Kannan');
});

test('a server that is busy right before the save takes nothing out of the form', async ({ page, sandbox }) => {
  const { rows } = sandbox.of(neverEnrolled);
  rows[0].survey_photo = 'house.jpg';
  await page.clock.install();
  await openList(page);
  const father = await edit(page, 'Muthu');
  await father.fill('Kannan');
  sandbox.answerNext('/OOSCNvrEnrlStudListPhaseTwo', { body: { dataStatus: false, message: 'Busy' } });
  await tap(page, 'Submit');
  await pass(page);
  await expect(page.getByText('Busy')).toBeVisible();
  await expect(father).toHaveValue('Kannan');
  expect(rows[0].father_name).toBeUndefined();
  await tap(page, 'Submit');
  await pass(page);
  await expect(page.getByText('Saved Successfully')).toBeVisible();
  expect(rows[0].father_name).toBe('Kannan');
});

test('what another phone has saved meanwhile is shown, not overwritten', async ({ page, sandbox, otherPhone }) => {
  const { rows } = sandbox.of(neverEnrolled);
  rows[0].survey_photo = 'house.jpg';
  const names = ['Kannan', 'Velan'];
  const fathers = [];
  for (const phone of [page, otherPhone]) {
    await phone.clock.install();
    await openList(phone);
    fathers.push(await edit(phone, 'Muthu'));
  }
  for (const [index, phone] of [page, otherPhone].entries()) {
    await fathers[index].fill(names[index]);
    await tap(phone, 'Submit');
    await pass(phone);
    await expect(phone.getByText(['Saved Successfully', 'Saved from another phone'][index])).toBeVisible();
  }
  await expect(fathers[1]).toHaveValue('Kannan');
  await fathers[1].fill('Velan');
  await tap(otherPhone, 'Submit');
  await pass(otherPhone);
  await expect(otherPhone.getByText('Saved Successfully')).toBeVisible();
  expect(rows[0]).toMatchObject({ student_name: 'Muthu', father_name: 'Velan' });
});

test('a refused list stays, but a child that was saved since opens only from a fresh one', async ({
  page,
  sandbox,
}) => {
  sandbox.of(neverEnrolled).rows[0].survey_photo = 'house.jpg';
  await page.clock.install();
  await openList(page);
  await (await edit(page, 'Muthu')).fill('Kannan');
  const accept = sandbox.hold('/OoscNvrEnrollSave');
  await tap(page, 'Submit');
  await pass(page);
  await expect.poll(() => sandbox.requests.at(-1)?.path).toContain('/OoscNvrEnrollSave');
  sandbox.answerNext('/OOSCNvrEnrlStudListPhaseTwo', { body: { dataStatus: false } });
  accept();
  await expect(page.getByRole('group', { name: 'Ponni' }).getByRole('button', { name: 'Edit' })).toBeVisible();
  await expect(page.getByRole('group', { name: 'Muthu' }).getByRole('button', { name: 'Edit' })).toHaveCount(0);
});
