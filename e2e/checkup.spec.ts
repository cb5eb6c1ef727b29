import type { Page } from '@playwright/test';
import { checkups } from '../sandbox/health/checkups.ts';
import { expect, logIn, open, test } from './app.ts';

const girl = {
  schoolid: '4101',
  class: '7',
  section: 'A',
  studentname: 'Devi P',
  studentid: '501',
  clsteacherid: '77',
  screenedteachergender: '2',
  studentgender: 'Female',
  menu: 'Health Screening',
};
const boy = { ...girl, studentname: 'Arun K', studentid: '502', studentgender: 'Male' };

async function start(page: Page) {
  await logIn(page, '1002');
  await page.getByRole('button', { name: 'Close' }).click();
}

const openPage = (page: Page, path: string, pupil: Record<string, string>) =>
  open(page, `/tabs/${path}?${new URLSearchParams(pupil)}`);

const shown = (page: Page) => page.locator('.ion-page:not(.ion-page-hidden) app-page');
const heading = (page: Page, name: string) =>
  expect(page.getByRole('heading', { name, level: 1, exact: true })).toBeVisible();
const tap = (page: Page, name: string) => shown(page).getByRole('button', { name, exact: true }).click();

/** Every question, or some. */
async function answer(page: Page, choice: string, from = 0, to?: number) {
  const questions = shown(page).getByRole('radiogroup');
  await expect(questions.first()).toBeVisible();
  for (const question of (await questions.all()).slice(from, to)) {
    await question.getByRole('radio', { name: choice }).click();
  }
}

async function fillEyes(page: Page, pupil: Record<string, string>) {
  await openPage(page, 'health-eyescreening', pupil);
  await answer(page, 'இல்லை', 0, 9);
  await tap(page, 'Next');
  await expect(page.getByText('Please Fill all the Required Fields')).toBeVisible();
  await expect(page.getByText('Field is required')).toHaveCount(1);
  await answer(page, 'ஆம்', 9);
  await tap(page, 'Next');
}

async function fillBmi(page: Page) {
  await heading(page, 'BMI');
  await shown(page).getByRole('spinbutton', { name: 'height' }).fill('150');
  await shown(page).getByRole('spinbutton', { name: 'weight' }).fill('45');
  await tap(page, 'Calculate');
  await expect(page.getByText('BMI : 20')).toBeVisible();
  await shown(page).getByRole('spinbutton', { name: 'weight' }).fill('48.5');
  await tap(page, 'Next');
  await expect(page.getByText('Please calculate BMI value')).toBeVisible();
  await tap(page, 'Calculate');
  await expect(page.getByText('BMI : 21.6')).toBeVisible();
  await tap(page, 'Next');
  await heading(page, 'General Health Checkup');
}

test('a girl and a boy are checked, each with the questions meant for them, and both arrive whole', async ({
  page,
  sandbox,
}) => {
  await start(page);
  await fillEyes(page, girl);
  await fillBmi(page);
  await answer(page, 'இல்லை', 0, 44);
  await tap(page, 'Save');
  await expect(page.getByText('Field is required')).toHaveCount(2);
  await answer(page, 'NA', 44);

  // Refused, unreached: everything stays, and the button is live again.
  sandbox.answerNext('StudentCheckUp', { body: { dataStatus: false, message: 'Not today' } });
  await tap(page, 'Save');
  await expect(page.getByText('Not today')).toBeVisible();
  sandbox.answerNext('StudentCheckUp', 'drop');
  await tap(page, 'Save');
  await expect(page.getByText(/^Unable to connect/)).toBeVisible();
  expect(sandbox.of(checkups).arrived).toEqual([]);
  await tap(page, 'Save');
  await expect(page.getByText('Data Saved Successfully')).toBeVisible();
  await expect(page).toHaveURL(/health-studentlist\?schoolid=4101&class=7&section=A/);

  const [first] = sandbox.of(checkups).arrived;
  expect(first.Eyescreen).toMatchObject([{ SchlId: '4101', SurveyId: '1005', StuId: '501', TeacherId: '1002' }]);
  expect(first.EyescreenDetails.map(({ QID, RespInt }) => [QID, RespInt])).toEqual(
    Array.from({ length: 10 }, (_, index) => [String(index + 1), index < 9 ? '2' : '1']),
  );
  expect(first.BMICheck).toMatchObject([{ StudentHeight: '150', StudentWeight: '48.5', StudentBmi: '21.6' }]);
  const [general] = first.HealthCheckUp;
  expect(Object.keys(general)).toHaveLength(60);
  expect(general).toMatchObject({ ...{ school_id: 4101, StudentId: '501', ClsTchId: '77', ScreenTchId: '1002' } });
  expect(general).toMatchObject({ HeadSizeYn: '2', AdhdYn: '2', MensesRegularYn: '3', Flag: null, status: 1 });

  await fillEyes(page, boy);
  await fillBmi(page);
  await expect(shown(page).getByRole('radiogroup')).toHaveCount(44);
  await expect(shown(page).getByRole('radio', { checked: true })).toHaveCount(0);
  await answer(page, 'இல்லை');
  await tap(page, 'Save');
  await expect.poll(() => sandbox.of(checkups).arrived.length).toBe(2);
  const [, second] = sandbox.of(checkups).arrived;
  expect(second.HealthCheckUp).toMatchObject([{ student_id: '502', AdhdYn: '2', MensesRegularYn: '' }]);
  expect(second.EyescreenDetails).toHaveLength(10);
});

test('a checkup without network is kept, and sent from its last page', async ({ page, sandbox }) => {
  await start(page);
  // On a phone the pages are there; a browser must have fetched them.
  await openPage(page, 'health-studentlist', boy);
  await heading(page, 'Students List');
  await openPage(page, 'health-general', boy);
  await heading(page, 'General Health Checkup');
  await openPage(page, 'health-bmi', boy);
  await heading(page, 'BMI');
  await openPage(page, 'health-eyescreening', boy);
  await heading(page, 'Eye Screening');
  await page.context().setOffline(true);
  await fillEyes(page, boy);
  await fillBmi(page);
  await answer(page, 'இல்லை');
  await tap(page, 'Save');
  await expect(page.getByText(/^General Checkup Stored Successfully.*Internet not available/)).toBeVisible();
  await heading(page, 'Students List');

  await openPage(page, 'health-eyescreening', boy);
  await expect(shown(page).getByRole('radio', { checked: true })).toHaveCount(10);
  await expect(shown(page).getByRole('radio').first()).toBeDisabled();
  await tap(page, 'Next');
  await expect(shown(page).getByRole('spinbutton', { name: 'height' })).toHaveValue('150');
  await tap(page, 'Next');
  await tap(page, 'Saved Locally Click to Sync Server');
  await expect(page.getByText(/^Internet not available/)).toBeVisible();
  await heading(page, 'Students List');

  await page.context().setOffline(false);
  await openPage(page, 'health-general', boy);
  await tap(page, 'Saved Locally Click to Sync Server');
  await expect(page.getByText('Data Saved Successfully')).toBeVisible();
  expect(sandbox.of(checkups).arrived).toHaveLength(1);
});

test('with a part missing nothing is sent, until that is filled in too', async ({ page, sandbox }) => {
  await start(page);
  await openPage(page, 'health-general', boy);
  await answer(page, 'இல்லை');
  await tap(page, 'Save');
  await expect(page.getByText(/Eye Screening is missing/)).toBeVisible();
  await tap(page, 'Back');
  await heading(page, 'BMI');
  await tap(page, 'Back');
  await heading(page, 'Eye Screening');
  await answer(page, 'இல்லை');
  await tap(page, 'Back');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Cancel' }).click();
  await tap(page, 'Next');
  await fillBmi(page);
  expect(sandbox.of(checkups).arrived).toEqual([]);
  await tap(page, 'Saved Locally Click to Sync Server');
  await expect(page.getByText('Data Saved Successfully')).toBeVisible();
  expect(sandbox.of(checkups).arrived).toHaveLength(1);
});
