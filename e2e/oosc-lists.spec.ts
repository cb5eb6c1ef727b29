import type { Page } from '@playwright/test';
import { children } from '../sandbox/oosc/children.ts';
import { expect, goBack, logIn, lookAtSettings, open, pressBack, tap, test } from './app.ts';

const SCHOOL = 'Government High School, Thenmalai';

async function start(page: Page) {
  await logIn(page, '1002');
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'OOSC' }).click();
  await page.getByRole('button', { name: 'OOSC Survey' }).click();
}

const card = (page: Page, name: string) => page.getByRole('group', { name });
const total = (page: Page, name: string) => page.locator('dl div', { hasText: name }).getByRole('definition');

test('blocks, schools and pupils are found without network once they were seen', async ({ page, sandbox }) => {
  const asked = (path: string) => sandbox.requests.filter((request) => request.path.endsWith(path)).length;
  await start(page);
  await tap(page, 'Thenmalai');
  await expect(page.getByRole('heading', { name: 'Government Schools' })).toBeVisible();
  await expect(total(page, 'Total Schools')).toHaveText('9');
  await expect(page.getByText('School of another kind')).toHaveCount(0);
  await tap(page, SCHOOL);
  await expect(total(page, 'Total Boys')).toHaveText('4');
  expect(sandbox.requests.at(-2)?.query).toEqual({ schl_id: '11001', acyr: '"2025-26"' });

  await page.context().setOffline(true);
  await goBack(page);
  await page.getByRole('searchbox').fill(' aided MIDDLE');
  await expect(page.getByRole('button', { name: /Thenmalai/ })).toHaveCount(1);
  await goBack(page);
  await tap(page, 'Thenmalai');
  await tap(page, SCHOOL);
  await expect(total(page, 'Total Students')).toHaveText('8');
  expect([asked('OoscBlockList'), asked('OoscSchoolList'), asked('OoscStudentsListnew')]).toEqual([1, 1, 1]);

  // What was never seen can't be had, and says so; the way back stays open.
  await page.getByRole('button', { name: /Academic Year/ }).click();
  await page.getByRole('option', { name: '2024-2025' }).click();
  await expect(page.getByText(/^Unable to connect/)).toBeVisible();
  await page.context().setOffline(false);
  await tap(page, 'Try again');
  await expect(total(page, 'Total Students')).toHaveText('8');
});

test('a list is replaced whole or not at all', async ({ page, sandbox }) => {
  const { listed, surveys } = sandbox.of(children);
  await start(page);
  await tap(page, 'Thenmalai');
  await tap(page, SCHOOL);
  const [first, second] = listed.filter((child) => child.school_id === 11001);
  const name = (child: typeof first) => `${child.student_name} - ${child.new_ulor_id}`;
  await expect(card(page, name(first)).getByRole('button', { name: 'Add' })).toBeVisible();
  await expect(card(page, name(second))).toContainText('Type : To be validated');
  await expect(card(page, name(second)).getByRole('button', { name: 'Edit' })).toBeVisible();

  // Without the surveys nobody knows who was surveyed.
  surveys.push({ StudentId: first.stud_id, SchoolId: 11001, ReasonId: '3' });
  first.Status = '1';
  sandbox.answerNext('OoscSurveyAdmStudGet', 'drop');
  await tap(page, 'Sync');
  await expect(page.getByText(/^Unable to connect/)).toBeVisible();
  await expect(card(page, name(second)).getByRole('button', { name: 'Edit' })).toBeVisible();
  sandbox.answerNext('OoscStudentsListnew', { body: { dataStatus: 0 } });
  await tap(page, 'Sync');
  await expect(page.getByText('No OOSC Students Available')).toBeVisible();
  await expect(total(page, 'Total Students')).toHaveText('8');
  await tap(page, 'Sync');
  await expect(card(page, name(first))).toContainText('Type : To be admitted');

  // A list without any pupil takes nobody's place.
  const asked = page.waitForResponse(/OoscSurveyAdmStudGet/);
  sandbox.answerNext('OoscStudentsListnew', { body: { dataStatus: 1, result: [] } });
  await tap(page, 'Sync');
  await asked;
  await goBack(page);
  await tap(page, SCHOOL);
  await expect(total(page, 'Total Students')).toHaveText('8');
});

test('a list that was refused is asked for again when the page is entered again', async ({ page, sandbox }) => {
  const refuse = (path: string) => sandbox.answerNext(path, { body: { dataStatus: 0 } });
  refuse('OoscBlockList');
  await start(page);
  await expect(page.getByText('No OOSC students Available')).toBeVisible();
  await lookAtSettings(page);
  refuse('OoscSchoolList');
  await tap(page, 'Thenmalai');
  await expect(page.getByText('No OOSC students available in this block')).toBeVisible();
  await lookAtSettings(page);
  await tap(page, SCHOOL);
  await expect(total(page, 'Total Students')).toHaveText('8');
});

test('each login asks for the lists again, and the older ones serve while nobody answers', async ({
  page,
  sandbox,
}) => {
  const open = async () => {
    await start(page);
    await tap(page, 'Thenmalai');
    await tap(page, SCHOOL);
  };
  await open();
  await expect(total(page, 'Total Students')).toHaveText('8');
  for (const child of sandbox.of(children).listed) child.student_name = 'New Child';
  for (const [answer, count] of [
    ['drop', 0],
    [undefined, 8],
  ] as const) {
    sandbox.expireTokens();
    await page.reload();
    await expect(page.getByRole('button', { name: 'Login' })).toBeVisible();
    if (answer) sandbox.answerNext('OoscStudentsListnew', answer);
    await open();
    await expect(total(page, 'Total Students')).toHaveText('8');
    await expect(card(page, 'New Child')).toHaveCount(count);
  }
});

test('a late list is kept for its own school, and the survey leads back to the pupils', async ({ page, sandbox }) => {
  await start(page);
  await tap(page, 'Thenmalai');
  const release = sandbox.hold('OoscStudentsListnew');
  await tap(page, SCHOOL);
  await goBack(page);
  await tap(page, 'Panchayat Union Primary School, Thenmalai');
  await expect(total(page, 'Total Students')).toHaveText('8');
  const own = page.getByText('Class - 13');
  await own.scrollIntoViewIfNeeded();
  const before = await page.getByRole('group').first().getAttribute('aria-label');
  release();
  await page.waitForResponse(/OoscSurveyAdmStudGet/);
  expect(await page.getByRole('group').first().getAttribute('aria-label')).toBe(before);

  for (const back of [pressBack, goBack]) {
    await page.getByRole('button', { name: 'Add' }).last().click();
    await expect(page).toHaveURL(/ooscnewsurvey\?studentDetails=.*school=11000&block=11&Id=1/);
    await back(page);
    await expect(own).toBeInViewport();
  }
  await page.getByRole('button', { name: 'Add' }).last().click();
  await open(page, `/tabs/ooscsurvey?school=11001&schoolname=${SCHOOL}&block=11&year=2025-26&Id=1`);
  await expect(page.getByRole('heading', { name: SCHOOL })).toBeVisible();
  await expect(total(page, 'Total Students')).toHaveText('8');
  await goBack(page);
  await expect(page.getByRole('heading', { name: 'Government Schools' })).toBeVisible();

  // The address still names the school before.
  await tap(page, 'Panchayat Union Primary School, Thenmalai');
  await page.getByRole('button', { name: 'Add' }).last().click();
  await expect(page).toHaveURL(/ooscnewsurvey/);
  await pressBack(page);
  await lookAtSettings(page);
  await expect(page.getByRole('heading', { name: 'Panchayat Union Primary School' })).toBeVisible();
});
