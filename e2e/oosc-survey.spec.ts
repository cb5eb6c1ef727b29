import type { Page } from '@playwright/test';
import { children } from '../sandbox/oosc/children.ts';
import { neverEnrolled } from '../sandbox/oosc/never-enrolled.ts';
import { expect, goBack, leaveSaving, logIn, open, tap, test } from './app.ts';

const SCHOOL = 11001;
const answer = (page: Page, question: string, text: string) => page.getByRole('textbox', { name: question }).fill(text);

async function pick(page: Page, question: string, option: string) {
  await page.getByRole('button', { name: `${question},` }).click();
  await page.getByRole('option', { name: option, exact: true }).click();
}

async function addPhoto(page: Page, name = 'house.jpg') {
  const choosing = page.waitForEvent('filechooser');
  await tap(page, 'Gallery');
  await (await choosing).setFiles({ name, mimeType: 'image/jpeg', buffer: Buffer.from('photo') });
}

/** A reason that needs no more than this. */
async function fillIn(page: Page) {
  await pick(page, '1. Reason for drop out', 'Marriage');
  await pick(page, '2. Sub-Reason for drop out', 'Married early');
  await addPhoto(page);
}

async function openPupils(page: Page) {
  await logIn(page, '1002');
  await tap(page, 'Close');
  await tap(page, 'OOSC');
  await tap(page, 'OOSC Survey');
  await tap(page, 'Thenmalai');
  await tap(page, 'Government High School, Thenmalai');
}

test('a survey asks what its reason needs, is sent once, and opens again as it was', async ({ page, sandbox }) => {
  await page.context().grantPermissions(['geolocation']);
  await page.context().setGeolocation({ latitude: 11.5, longitude: 78.25 });
  const { listed, surveys } = sandbox.of(children);
  const pupil = listed.find((child) => child.school_id === SCHOOL && child.acad_yr === '2025-26')!;
  const card = page.getByRole('group', { name: pupil.student_name! });
  await openPupils(page);
  await card.getByRole('button', { name: 'Add' }).click();

  // A surveyor who thinks better of it.
  await pick(page, '1. Reason for drop out', 'Child labour');
  await pick(page, '2. Sub-Reason for drop out', 'Works in a shop');
  await pick(page, '3. District', 'Mullai');
  await addPhoto(page);
  await expect(page.getByAltText('Photo')).toBeVisible();
  await pick(page, '1. Reason for drop out', 'To be validated');
  await expect(page.getByAltText('Photo')).toBeHidden();
  await pick(page, '2. Sub-Reason for drop out', 'Studies in an industrial training institute');

  await tap(page, 'Submit');
  await expect(page.getByText('Field is required')).toHaveCount(2); // the state and the photo
  await pick(page, 'i. State', 'Verenia');
  await pick(page, 'ii. District', 'Mullai');
  await pick(page, 'iii. Block', 'Kaadupatti');
  await answer(page, 'iv. Name of Institute', ' Weaving School');
  await answer(page, 'v. Roll No', '17');
  await answer(page, 'vi. Department', 'Weaving');
  await addPhoto(page, 'house.JPG');
  await expect(page.getByText('File Type Not Valid.')).toBeVisible();
  await addPhoto(page);
  await tap(page, 'Submit');
  await expect(page.getByText('The value should not start with a space.')).toBeVisible();
  await answer(page, 'iv. Name of Institute', 'Weaving School');

  sandbox.answerNext('/OoscSurveyAdmCUD', { body: { dataStatus: false, message: 'The survey is closed today' } });
  await tap(page, 'Submit');
  await expect(page.getByText('The survey is closed today')).toBeVisible();
  await page.context().setOffline(true);
  await tap(page, 'Submit');
  await expect(page.getByText('No network connection')).toBeVisible();
  await page.context().setOffline(false);
  const before = surveys.length;
  sandbox.answerNext('/OoscSurveyAdmCUD', 'lose');
  await tap(page, 'Submit');
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  await tap(page, 'Submit'); // the server has it already: the same survey, not another one
  await expect(page.getByText('Updated Successfully')).toBeVisible();
  expect(surveys).toHaveLength(before + 1);
  expect(surveys.at(-1)).toMatchObject({
    StudentId: pupil.stud_id,
    ReasonId: 10,
    SubReasonId: '81',
    TypeId: 1081,
    ValidateState: 124,
    ValidateDistrict: 2,
    ValidateInstituteName: 'Weaving School',
    MigrationDistrict: '',
    SurveyCls: 1,
    Latitude: 11.5,
    Longtitude: 78.25,
  });

  // The list knows it without asking.
  await expect(card).toContainText('Type : To be validated');
  await card.getByRole('button', { name: 'Edit' }).click();
  await expect(page.getByRole('button', { name: 'iii. Block, Kaadupatti' })).toBeVisible();
  await expect(page.getByRole('textbox', { name: 'v. Roll No' })).toHaveValue('17');
  const saved = structuredClone(surveys.at(-1));
  await tap(page, 'Update');
  await expect(card).toBeVisible();
  expect(surveys.at(-1)).toEqual(saved);
});

test('nothing is saved over a survey that could not be read', async ({ page, sandbox }) => {
  await openPupils(page);
  sandbox.answerNext('/OoscSurveyAdmGet', 'drop');
  await page.getByRole('button', { name: /^Edit/ }).first().click();
  await expect(page.getByRole('button', { name: 'Update' })).toHaveCount(0);
  await tap(page, 'Try again');
  await expect(page.getByRole('button', { name: '2. Sub-Reason for drop out, Studies in an' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Update' })).toBeVisible();
});

test('what another phone has saved meanwhile is shown if the user wants, not overwritten', async ({
  page,
  sandbox,
  otherPhone,
}) => {
  const { surveys } = sandbox.of(children);
  const address = (phone: Page) => phone.getByRole('textbox', { name: '5. Address of the Establishment' });
  const fill = async (phone: Page, text: string) => {
    await openPupils(phone);
    await phone.getByRole('button', { name: /^Add/ }).first().click();
    await pick(phone, '1. Reason for drop out', 'Child labour');
    await pick(phone, '2. Sub-Reason for drop out', 'Works in a shop');
    await pick(phone, '3. District', 'Mullai');
    await pick(phone, '4. Block', 'Kaadupatti');
    await address(phone).fill(text);
    await addPhoto(phone);
  };
  await fill(page, 'Mill Road');
  await fill(otherPhone, 'Lake Side');
  const before = surveys.length;
  await tap(page, 'Submit');
  await expect(page.getByText('Inserted Successfully')).toBeVisible();
  await tap(otherPhone, 'Submit');
  await tap(otherPhone, 'The earlier one');
  await expect(address(otherPhone)).toHaveValue('Mill Road');
  expect(surveys).toHaveLength(before + 1);

  // Its user has seen it now.
  await address(otherPhone).fill('Mill Road 5');
  sandbox.answerNext('/OoscSurveyAdmCUD', 'lose');
  await tap(otherPhone, 'Update');
  await expect(otherPhone.getByText('Unable to connect to the server')).toBeVisible();
  await address(otherPhone).fill('Mill Road 7');
  await tap(otherPhone, 'Update');
  await expect(otherPhone.getByText('Updated Successfully')).toBeVisible();
  expect(surveys.at(-1)).toMatchObject({ LabourAddress: 'Mill Road 7' });
});

for (const place of ['list', 'form']) {
  test(`who does not wait for the answer finds the survey in the ${place} once it is there`, async ({
    page,
    sandbox,
  }) => {
    await page.clock.install();
    await openPupils(page);
    const card = page.getByRole('group').first();
    await card.getByRole('button', { name: 'Add' }).click();
    await fillIn(page);
    const answer = sandbox.hold('/OoscSurveyAdmCUD');
    await tap(page, 'Submit');
    await leaveSaving(page);
    const add = card.getByRole('button', { name: 'Add' });
    await (place === 'form' ? add.click() : expect(add).toBeVisible());
    answer();
    await expect(page.getByText('Inserted Successfully')).toBeVisible();
    const shown = {
      list: card.getByRole('button', { name: 'Edit' }),
      form: page.getByRole('button', { name: 'Update' }),
    };
    await expect(shown[place as keyof typeof shown]).toBeVisible();
  });
}

test('a survey that is refused once its form was left is named', async ({ page, sandbox }) => {
  await page.clock.install();
  await openPupils(page);
  const [first, next] = sandbox.of(children).listed.filter(({ school_id, Status }) => school_id === SCHOOL && !Status);
  const add = (child: typeof first) => tap(page, `Add ${child.student_name} - ${child.new_ulor_id}`);
  await add(first);
  await fillIn(page);
  const answer = sandbox.hold('/OoscSurveyAdmCUD');
  sandbox.answerNext('/OoscSurveyAdmCUD', { body: { dataStatus: false, message: 'The survey is closed today' } });
  await tap(page, 'Submit');
  await leaveSaving(page);
  await add(next);
  await expect(page.getByRole('button', { name: 'Submit' })).toBeVisible();
  answer();
  await expect(page.getByText(`${first.student_name}: perhaps not saved`)).toBeVisible();
});

test('a list that was on its way during a survey knows of it', async ({ page, sandbox }) => {
  await openPupils(page);
  const card = page.getByRole('group').first();
  await expect(card).toBeVisible();
  const answer = sandbox.hold('/OoscSurveyAdmStudGet');
  await tap(page, 'Sync');
  await expect.poll(() => sandbox.requests.at(-1)?.path).toContain('/OoscSurveyAdmStudGet');
  await card.getByRole('button', { name: 'Add' }).click();
  await fillIn(page);
  await tap(page, 'Submit');
  await expect(card).toContainText('To be admitted');
  answer();
  await page.waitForTimeout(500);
  await expect(card.getByRole('button', { name: 'Edit' })).toBeVisible();
});

test('a stored place stays while its list can not be had', async ({ page, sandbox }) => {
  const { listed, surveys } = sandbox.of(children);
  const pupil = listed.find((child) => child.school_id === SCHOOL)!;
  const place = {
    LabourDistrict: 2,
    LabourBlock: 21,
    LabourAddress: 'Mill Road',
    TypeId: 77,
    ValidateProof: 'house.jpg',
  };
  surveys.push({ Id: 5, SchoolId: SCHOOL, StudentId: pupil.stud_id, ReasonId: 1, SubReasonId: 1, ...place });
  pupil.Status = 1;
  await openPupils(page);
  sandbox.answerNext('osc_detail_master_country.json', 'drop');
  await page.getByRole('group', { name: pupil.student_name! }).getByRole('button', { name: 'Edit' }).click();
  await expect(page.getByText('The list could not be loaded.')).toBeVisible();
  await tap(page, 'Update');
  await expect(page.getByText('Updated Successfully')).toBeVisible();
  expect(surveys.at(-1)).toMatchObject(place);
});

test('the admitted school is found by its code', async ({ page, sandbox }) => {
  await openPupils(page);
  await page.getByRole('button', { name: /^Add/ }).first().click();
  await pick(page, '1. Reason for drop out', 'To be validated');
  await pick(page, '2. Sub-Reason for drop out', 'Admitted to a school already');
  const code = page.getByRole('textbox', { name: '3 Admitted Udise.' });
  await code.fill('90010200301x');
  await expect(code).toHaveValue('90010200301');
  await expect(page.getByText(/ , Kurinji/)).toBeVisible();
  await code.fill('9001020030');
  await expect(page.getByText(/ , Kurinji/)).toBeHidden();
  await code.fill('90010200999');
  await expect(page.getByText('Please give Correct Udise Code')).toBeVisible();
  await expect(code).toHaveValue('');

  // Whose school nobody could tell is asked for again before it is sent.
  await addPhoto(page);
  sandbox.answerNext('SclDetails', { body: { dataStatus: false, message: 'Busy' } });
  await code.fill('90010200999');
  await expect(page.getByText('Busy')).toBeVisible();
  await tap(page, 'Submit');
  await expect(code).toHaveValue('');
  await expect(code).toBeFocused(); // on a small screen it may have been out of sight
  // Where nobody can tell then either, the code counts.
  for (const path of Array(2).fill('SclDetails')) sandbox.answerNext(path, { status: 500 });
  await code.fill('90010200301');
  await tap(page, 'Submit');
  await expect(page.getByText('Inserted Successfully')).toBeVisible();
  expect(sandbox.of(children).surveys.at(-1)).toMatchObject({ admitted_udise: '90010200301' });
});

test('what was typed is still there after a look into the settings', async ({ page, sandbox }) => {
  await page.context().grantPermissions(['geolocation']);
  await logIn(page, '1002');
  await tap(page, 'Close');
  const [listed] = sandbox.of(children).listed;
  const [found] = sandbox.of(neverEnrolled).rows;
  const forms = [
    { path: 'ooscnewsurvey', child: listed, reason: '1. Reason for drop out', choice: 'Child labour' },
    { path: 'ooscquestions', child: listed, reason: '1. Reason for drop-out', choice: 'Duplicate Entry' },
    { path: 'neverenrollment-quest', child: found, reason: '1. Reason for never enrolled', choice: 'Migration' },
  ];
  for (const { path, child, reason, choice } of forms) {
    const query = { Id: '1', fun: 'edit', school: String(SCHOOL), studentDetails: JSON.stringify(child) };
    await open(page, `/tabs/${path}?${new URLSearchParams(query)}`);
    await pick(page, reason, choice);
    await tap(page, 'More');
    await page.getByRole('menuitem', { name: 'Settings' }).click();
    await expect(page.getByRole('heading', { name: 'Sync Settings' })).toBeVisible();
    await goBack(page);
    await tap(page, 'Cancel'); // the arrow leads home, where the answers would be gone
    await expect(page.getByRole('heading', { name: 'Sync Settings' })).toBeHidden();
    await page.waitForTimeout(500); // a reading would have answered
    await expect(page.getByRole('button', { name: `${reason}, ${choice}` })).toBeVisible();
  }
});
