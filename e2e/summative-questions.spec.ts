import type { Page } from '@playwright/test';
import { assessment } from '../sandbox/assessment/assessment.ts';
import { expect, goBack, open, test } from './app.ts';
import {
  answerLevel,
  choose,
  chooseReason,
  isDone,
  listed,
  openMenu,
  pupilOnPage,
  returnToMenu,
  skip,
  submitLevel,
} from './assessments.ts';

const KAVITHA = 4101000069;
const REFUSED = { body: { status: 200, dataStatus: 0, msg: 'The window is closed' } };

/** From the menu to the pupils of class 3, Tamil. */
async function openClass(page: Page) {
  await page.getByText('Summative').click();
  await choose(page, 'Select Term', 'Term 2');
  await page.getByRole('button', { name: 'Class 3 - Tamil' }).click();
  await expect(page.getByText('students assessed')).toBeVisible();
}

async function start(page: Page) {
  await openMenu(page);
  await openClass(page);
  await open(page, `/tabs/summative-questions/${KAVITHA}?SelectedClass=3&selectedSec=A`);
  await expect(page).toHaveURL(/summative-questions/);
}

/** Answers level after level until another page comes up. */
async function assess(page: Page): Promise<number> {
  const pupil = await pupilOnPage(page);
  const address = page.url();
  while (page.url() === address) {
    await answerLevel(page);
    await submitLevel(page);
  }
  await isDone(page, pupil); // the address changes first
  return pupil;
}

test('five results go out together, with and without network, and are known at the next visit', async ({
  page,
  sandbox,
}) => {
  const sent = () => sandbox.requests.filter(({ path }) => path.endsWith('/summative_load_submit'));
  await start(page);
  await page.getByRole('button', { name: 'SUBMIT ANSWER' }).click();
  await expect(page.getByText('Please fill all answers')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();
  const pupils = [await assess(page), await skip(page, 'Absent today')];
  await page.context().setOffline(true);
  pupils.push(await assess(page), await skip(page, 'CWSN student'));
  await page.context().setOffline(false);
  expect(sent()).toHaveLength(0);
  pupils.push(await skip(page, 'Long Absent'));
  await expect(page.getByText('Assessment successfully Saved!!')).toBeVisible();

  const rows = JSON.parse(sent()[0].body.data);
  expect(rows.map((row: { user_id: number }) => row.user_id)).toEqual(pupils);
  expect(rows[0]).toMatchObject({ isAssessed: true, assessment_type: '4', academic_id: 2, teacher_id: '1002' });
  expect(rows[0].questionset.value_set[0]).toMatchObject({ grade: '1' });
  expect(rows[3]).toMatchObject({ Status: 'cwsn', isSkipped: true });

  await goBack(page);
  const states = async () =>
    (await listed(page)).map((line) => line.split(': ')[1]).filter((text) => !/^Not/.test(text));
  const known = ['Absent', 'Assessed', 'Assessed', 'Cwsn', 'Long absent'];
  await expect.poll(async () => (await states()).sort()).toEqual(known);
  await returnToMenu(page);
  await openClass(page);
  await expect.poll(async () => (await states()).sort()).toEqual(known);
});

test('a batch that nobody takes holds up no pupil, and goes out from the menu', async ({ page, sandbox }) => {
  await start(page);
  sandbox.answerNext('summative_load_submit', REFUSED);
  sandbox.answerNext('resource-preurl', { status: 500 });
  const pupils: number[] = [];
  for (let n = 0; n < 5; n++) pupils.push(await skip(page, 'Absent today'));
  const times = () =>
    pupils.map((id) => sandbox.of(assessment).submissions.find(({ user_id }) => user_id === id)?.times ?? 0);
  expect(times()).toEqual([0, 0, 0, 0, 0]);
  await returnToMenu(page);
  await expect.poll(times).toEqual([1, 1, 1, 1, 1]);
});

test('a pupil assessed again is sent at once; a refusal keeps the questions, a dead line the result', async ({
  page,
  sandbox,
}) => {
  const sent = () => sandbox.requests.filter(({ path }) => path.endsWith('/summative_load_submit'));
  const edit = () => open(page, '/tabs/summative-edit-student?id=41010069');
  await openMenu(page);
  await openClass(page);
  await edit();
  await expect(page.getByRole('heading', { name: 'SUMMATIVE ASSESSMENT EDIT' })).toBeVisible();
  sandbox.answerNext('summative_load_submit', REFUSED);
  await page.getByRole('button', { name: 'SKIP TO NEXT STUDENT' }).click();
  await chooseReason(page, 'Absent today');
  await expect(page.getByText('The window is closed')).toBeVisible();
  await assess(page);
  await expect(page.getByText('Assessment successfully Saved!!')).toBeVisible();
  expect(sent().map(({ body }) => JSON.parse(body.data))).toMatchObject([
    [{ user_id: KAVITHA, isSkipped: true, questionset: [] }],
    [{ user_id: KAVITHA, isAssessed: true, isSkipped: false }],
  ]);
  await expect.poll(() => listed(page)).toContain('Kavitha S: Assessed');

  // Who gives up after a refusal leaves everything as it was.
  await edit();
  sandbox.answerNext('summative_load_submit', REFUSED);
  await page.getByRole('button', { name: 'SKIP TO NEXT STUDENT' }).click();
  await chooseReason(page, 'Long Absent');
  await expect.poll(() => sent().length).toBe(3); // the first refusal may still stand on the page
  await goBack(page);
  await page.getByRole('alertdialog', { name: 'Leave this page?' }).getByRole('button', { name: 'Yes' }).click();
  await expect.poll(() => listed(page)).toContain('Kavitha S: Assessed');
  await returnToMenu(page);
  await openClass(page);
  await expect.poll(() => listed(page)).toContain('Kavitha S: Assessed');
  expect(sent()).toHaveLength(3);

  await page.context().setOffline(true);
  await edit();
  await assess(page);
  await expect(page.getByText('Offline, Data stored in local!!')).toBeVisible();
  await page.context().setOffline(false);
  await returnToMenu(page);
  await expect.poll(() => sent().length).toBe(4);
});

test('the papers of a month are found by term and month', async ({ page, sandbox }) => {
  const { windows } = sandbox.of(assessment);
  const { start_date, assessment_name } = windows.findLast((row) => row.assessment_type === 6)!;
  const openMonth = async () => {
    await choose(page, 'Select Term', 'Term 2');
    await choose(page, 'Select Month', new Date(start_date).toLocaleString('en', { month: 'long' }));
  };
  await openMenu(page);
  sandbox.answerNext('get_Appsetting', 'drop');
  await open(page, '/tabs/monthly-summative');
  await page.getByRole('button', { name: 'Try again' }).click();
  await openMonth();
  await page.getByRole('button', { name: assessment_name }).click();
  const paper = page.getByRole('link', { name: 'click to Mathematics questions pdf' });
  expect((await page.request.get((await paper.getAttribute('href'))!)).headers()['content-type']).toContain('pdf');

  // The page begins anew.
  await goBack(page);
  await expect(page.getByRole('button', { name: assessment_name })).toHaveCount(0);
  await openMonth();
  sandbox.answerNext('get_Appsetting', REFUSED);
  await page.getByRole('button', { name: assessment_name }).click();
  await expect(page.getByText('The window is closed')).toBeVisible();
});
