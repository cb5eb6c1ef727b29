import type { Page } from '@playwright/test';
import { children } from '../sandbox/oosc/children.ts';
import { questionnaires } from '../sandbox/oosc/questionnaire.ts';
import { expect, goBack, logIn, open, tap, test } from './app.ts';

test.use({ geolocation: { latitude: 11, longitude: 78 }, permissions: ['geolocation'] });
async function start(page: Page) {
  await logIn(page, '1002');
  await page.getByRole('button', { name: 'Close' }).click();
}

async function pick(page: Page, question: string, option: string) {
  await page.getByRole('button', { name: `${question}, ` }).click();
  await page.getByRole('option', { name: option, exact: true }).click();
  await expect(page.getByRole('listbox')).toHaveCount(0);
}

const photo = { name: 'child.jpg', mimeType: 'image/jpeg', buffer: Buffer.from('a photo') };
async function addPhoto(page: Page) {
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Gallery' }).click();
  await (await chooser).setFiles(photo);
  await expect(page.getByText('File Uploaded Successfully')).toBeVisible();
}

/** The device's time to find out where it is passes at once; until then the form can be corrected. */
async function submit(page: Page, correct?: () => Promise<void>) {
  await page.clock.install();
  await tap(page, 'Submit');
  await correct?.();
  await page.clock.fastForward(10_000);
  await page.clock.resume();
}

test('why a listed child left school is saved once, and opens again as it was', async ({ page, sandbox }) => {
  const { records } = sandbox.of(questionnaires);
  const [child] = sandbox.of(children).listed;
  const address = (row: typeof child) =>
    `/tabs/ooscquestions?${new URLSearchParams({ Id: '1', school: '4101', block: '11', studentDetails: JSON.stringify(row) })}`;
  await start(page);
  await open(page, address(child));
  await submit(page);
  await expect(page.getByText('Please fill all the required fields')).toBeVisible();
  await pick(page, 'Reason for drop-out', 'Migrated to other Block');
  await pick(page, 'District', 'Mullai');
  await pick(page, 'Block', 'Kaadupatti');
  await page.getByRole('textbox', { name: 'Outgoing Address' }).fill('5, North Street');
  await addPhoto(page);

  sandbox.answerNext('OOSCStudCUD', { body: { dataStatus: 0, message: 'Not today' } });
  await submit(page);
  await expect(page.getByText('Not today')).toBeVisible();
  sandbox.answerNext('OOSCStudCUD', 'lose');
  await submit(page);
  await expect(page.getByText(/^Unable to connect/)).toBeVisible();
  await submit(page);
  await expect(page).toHaveURL(/ooscsurvey\?school=4101.*year=2025-26/);
  expect(records).toHaveLength(1);
  expect(records[0]).toMatchObject({
    ...{ StudID: child.stud_id, Status: '1', Latitude: 11, Longitude: 78, RatnCrdNum: '', Gender: '' },
    MigratBlock: { label: 'Kaadupatti', value: 21 },
    MigratCountry: { label: '', value: '' },
  });

  // The form doesn't ask for these, so they can't be corrected here.
  Object.assign(records[0], { MobilenoParent: '9000000001', AlternativeMobileno: '9000000001' });
  await open(page, address(child));
  await expect(page.getByRole('button', { name: 'Block, Kaadupatti' })).toBeVisible();
  await expect(page.getByRole('textbox', { name: 'Outgoing Address' })).toHaveValue('5, North Street');
  await expect(page.getByRole('img', { name: 'Photo' })).toBeVisible();

  await submit(page, () => page.getByRole('textbox', { name: 'Outgoing Address' }).fill('7, Lake Side'));
  await expect.poll(() => records).toMatchObject([{ StudID: child.stud_id, MigrntAddrs: '7, Lake Side' }]);
});

test('a child who never went to school is found by a day check, and completes it', async ({ page, sandbox }) => {
  const { records, dayChecks } = sandbox.of(questionnaires);
  const answer = (question: string, choice: string) =>
    page.getByRole('radiogroup', { name: question }).getByRole('radio', { name: choice }).click();
  dayChecks.push({ TeachID: 1002, id: 5, survey_NEC: 1 });
  await start(page);
  await open(page, '/tabs/ooscquestions?Id=2');
  await tap(page, 'Add');
  await tap(page, 'Submit');
  await expect(page.getByText('Please fill the above fields')).toBeVisible();
  await answer('Have you gone', 'No');
  await expect(page.getByText("You didn't go for the survey today")).toBeVisible();
  await tap(page, 'Add');
  await expect(page.getByRole('button', { name: 'Submit' })).toBeDisabled();

  await answer('Have you gone', 'Yes');
  await pick(page, 'select the district', 'Kurinji');
  await pick(page, 'select the block', 'Thenmalai');
  await pick(page, 'select the local body', 'Puthur Thenmalai');
  await pick(page, 'select the habitation', 'Colony');
  await pick(page, 'select the local body', 'Other');
  await expect(page.getByText('select the habitation')).toHaveCount(0);
  await answer('Never Enrolled child', 'Yes');
  // Its answer is lost: the next tap finds it, and sends nothing.
  sandbox.answerNext('OOSCStudCUD', 'lose');
  await tap(page, 'Submit');
  await expect(page.getByText(/^Unable to connect/)).toBeVisible();
  await tap(page, 'Submit');
  await expect(page.getByText('Survey Check')).toBeVisible();
  expect(dayChecks).toHaveLength(2);
  const [, check] = dayChecks;
  expect(check).toMatchObject({ survey_block: 11, survey_habitation: '92298', DrpOutRsn: 0, SchlID: null });

  await tap(page, 'Add');
  await page.getByRole('textbox', { name: 'Student name' }).fill('Muthu');
  await page.getByRole('textbox', { name: 'Address of the child' }).fill('4, Lake Side');
  await pick(page, 'Gender', 'Boy');
  for (const name of ['Mobile number of parent', 'Alternative Mobile No']) {
    await page.getByRole('textbox', { name }).fill('9000000001');
  }
  await expect(page.getByText('Mobile No Same With Parent / Guardian Mobile No')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Submit' })).toBeDisabled();
  await page.getByRole('textbox', { name: 'Alternative Mobile No' }).fill('9000000002');
  await answer('differently abled', 'No');
  await pick(page, 'Reason for Never Enrolled', 'Rag Pickers');
  await pick(page, 'through Direct Enrolment or Special Training Centre', 'Special Training Centre');
  await pick(page, '(NRSTC/RSTC/KGBV/ARS)', 'KGBV');
  await pick(page, 'Special Training centers', 'Government High School, Kunnam');
  await pick(page, 'District', 'Kurinji');
  await pick(page, 'Block', 'Thenmalai');
  await pick(page, 'enrolled after identification', 'Government High School, Thenmalai');
  await addPhoto(page);
  await submit(page);
  await expect(page.getByText('UDISE Code not matching')).toBeVisible();
  await pick(page, 'Block', 'Kunnam');
  await pick(page, 'enrolled after identification', 'Government High School, Kunnam');
  // The form closes without a name for the reason, too: the next child must not take this one's place.
  sandbox.hold('OoscReasonType');
  await submit(page);
  await expect(page).toHaveURL(/never-enrolled-stu-list/);
  expect(records).toMatchObject([{ IndxID: check.id, flag: 1, StudentName: 'Muthu', StudentType: 2, Dob: null }]);

  const details = JSON.stringify({ student_name: 'Muthu' });
  await open(page, `/tabs/ooscquestions?Id=2&fun=edit&IndxID=${check.id}&studentDetails=${details}`);
  await expect(page.getByRole('textbox', { name: 'Address of the child' })).toHaveValue('4, Lake Side');
  await expect(page.getByRole('radio', { name: 'No' })).toBeChecked();
  for (const choice of ['Gender, Boy', 'Enrolled, Rag Pickers', 'centers, Government High School, Kunnam']) {
    await expect(page.getByRole('button', { name: choice })).toBeVisible();
  }
  await submit(page);
  await expect(page.getByText('Updated Successfully')).toBeVisible();
  expect(records).toHaveLength(1);
});

test('referred children are surveyed without a school, a duplicate only once it is confirmed', async ({
  page,
  sandbox,
}) => {
  const { records, duplicates } = sandbox.of(questionnaires);
  const holder = sandbox.of(children).listed[2];
  await start(page);
  await open(page, '/tabs/other-district-survey');
  const card = (name: string) => page.getByRole('group', { name });
  await expect(card('Oviya R').getByRole('button', { name: 'Edit' })).toBeVisible();
  await expect(card('Pandian K').getByRole('button')).toHaveCount(0);

  // For the first the server knows of nothing, for the second it fails.
  for (const name of ['Kannan P', 'Malathi S']) {
    await card(name).getByRole('button', { name: 'Add' }).click();
    await pick(page, 'Reason for drop-out', 'Duplicate Entry');
    await page.getByRole('radio', { name: 'No' }).click();
    await page.getByRole('textbox', { name: 'Actual ULOR No' }).fill(String(holder.new_ulor_id));
    await addPhoto(page);
    await submit(page);
    await expect(page.getByText('Please confirm duplicate student details')).toBeVisible();
    await tap(page, 'Confirm');
    await expect(page.getByText('Inserted Successfully')).toBeVisible();
    await submit(page);
    await expect(page).toHaveURL(/other-district-survey\?Id=4/);
    await expect(card(name).getByRole('button', { name: 'Edit' })).toBeVisible();
  }
  expect(records.map(({ StudID, Status }) => [StudID, Status])).toEqual([
    [70001, '2'],
    [70002, '2'],
  ]);
  // Also what nobody knows of such a child is sent.
  const sent = sandbox.requests.filter(({ path }) => path.endsWith('OOSCStudCUD')).map(({ body }) => body);
  expect(Object.keys(sent[0])).toHaveLength(84);
  expect(sent[0]).toMatchObject({ father_name: null, SchlID: '', IndxID: '', Type: '4' });
  expect(duplicates[0]).toMatchObject({ OldUserId: '3370000001', Name: holder.student_name });
  sandbox.answerNext('OOSCStudInfoGet', 'drop');
  await card('Oviya R').getByRole('button', { name: 'Edit' }).click();
  await expect(page.getByRole('button', { name: 'Try again' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Submit' })).toHaveCount(0);
});

test('a survey that fails once its form was left is not taken for the open one', async ({ page, sandbox }) => {
  const [refused, lost, next] = sandbox.of(children).listed;
  const openSurvey = (child: typeof next) =>
    open(page, `/tabs/ooscquestions?${new URLSearchParams({ Id: '1', studentDetails: JSON.stringify(child) })}`);
  await start(page);
  for (const left of [refused, lost]) {
    await openSurvey(left);
    await pick(page, 'Reason for drop-out', 'Sibling Care');
    await addPhoto(page);
    sandbox.answerNext('OOSCStudCUD', left === lost ? 'drop' : { body: { dataStatus: 0, message: 'Not today' } });
    await submit(page, async () => {
      await goBack(page);
      await tap(page, 'Yes');
      await openSurvey(next);
    });
    await expect(page.getByText(`${left.student_name}: perhaps not saved`)).toBeVisible();
  }
});

test('what another phone has saved meanwhile is replaced only if the user says so', async ({
  page,
  sandbox,
  otherPhone,
}) => {
  const { records } = sandbox.of(questionnaires);
  const [child] = sandbox.of(children).listed;
  const query = { Id: '5', school: '4101', studentDetails: JSON.stringify(child) };
  for (const phone of [page, otherPhone]) {
    await start(phone);
    await open(phone, `/tabs/ooscquestions?${new URLSearchParams(query)}`);
    await pick(phone, 'Reason for drop-out', phone === page ? 'Sibling Care' : 'Rag Pickers');
    await addPhoto(phone);
  }
  await submit(page);
  await expect(page.getByText('Inserted Successfully')).toBeVisible();
  await submit(otherPhone);
  const question = otherPhone.getByRole('alertdialog');
  await expect(question).toContainText(`${child.student_name}: Which entry counts?`);
  expect(records).toMatchObject([{ DrpOutRsn: { label: 'Sibling Care' } }]);
  await question.getByRole('button', { name: 'The new one' }).click();
  await expect(otherPhone.getByText('Updated Successfully')).toBeVisible();
  expect(records).toMatchObject([{ DrpOutRsn: { label: 'Rag Pickers' } }]);
});

test('a survey without an answer is sent again only if the user wants, when the server can not tell', async ({
  page,
  sandbox,
}) => {
  const { records } = sandbox.of(questionnaires);
  await start(page);
  await open(page, '/tabs/other-district-survey');
  await page.getByRole('group', { name: 'Malathi S' }).getByRole('button', { name: 'Add' }).click();
  await pick(page, 'Reason for drop-out', 'Sibling Care');
  await addPhoto(page);
  sandbox.answerNext('OOSCStudCUD', 'lose');
  await submit(page);
  await expect(page.getByText(/^Unable to connect/)).toBeVisible();
  // What was sent is looked for twice.
  for (let i = 0; i < 2; i++) sandbox.answerNext('OOSCStudInfoGet', 'drop');
  await submit(page);
  await expect(page.getByRole('alertdialog')).toContainText('It may have arrived');
  await tap(page, 'No');
  expect(records).toHaveLength(1);
  await submit(page); // now it finds what has arrived
  await expect(page).toHaveURL(/other-district-survey/);
  expect(records).toHaveLength(1);
});

test("a school's list that no menu has opened leads to the older questionnaire, and back", async ({
  page,
  sandbox,
}) => {
  await start(page);
  await open(page, '/tabs/ooscsurvey?school=4101');
  await page.getByRole('button', { name: /^Add / }).first().click();
  await pick(page, 'Reason for drop-out', 'Sibling Care');
  await addPhoto(page);
  await submit(page);
  await expect(page).toHaveURL(/ooscsurvey\?school=4101/);
  await expect(page.getByRole('heading', { name: 'To be verified' })).toBeVisible();
  expect(sandbox.of(questionnaires).records).toMatchObject([{ SchlID: '4101', Status: '1' }]);
});

test('the surveys of a year are those of the year chosen', async ({ page, sandbox }) => {
  await start(page);
  await open(page, '/tabs/survey-by-me');
  const release = sandbox.hold('OOSCAcYearWiseStudList');
  await pick(page, 'Academic Year', '2023-2024');
  await pick(page, 'Academic Year', '2022-2023');
  await expect(page.getByText('No Data Found')).toBeVisible();
  release();
  await page.waitForTimeout(300);
  await expect(page.getByText('No Data Found')).toBeVisible();

  await pick(page, 'Academic Year', '2023-2024');
  await expect(page.getByRole('heading', { name: 'To be verified' })).toBeVisible();
  await expect(page.getByRole('heading', { name: 'To be surveyed' })).toHaveCount(0);
  await page
    .getByRole('button', { name: /^(Add|Edit) / })
    .first()
    .click();
  await expect(page).toHaveURL(/ooscquestions\?studentDetails=.*school=4101&Id=5/);
  await expect(page.getByRole('heading', { name: 'OOSC Survey Questions' })).toBeVisible();
});
