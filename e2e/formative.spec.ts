import type { Page } from '@playwright/test';
import { assessment } from '../sandbox/assessment/assessment.ts';
import { expect, goBack, open, pressBack, test } from './app.ts';
import {
  TEACHER,
  answerLevel,
  choose,
  listed,
  openMenu,
  pupilOnPage,
  returnToMenu,
  skip,
  submitLevel,
} from './assessments.ts';

interface Window {
  start_date: string;
  week_of_term: number;
}

/** From the menu to the classes of the week. */
async function openWeek(page: Page, { start_date, week_of_term }: Window) {
  await page.getByText('Formative', { exact: true }).click();
  await page.getByText('Formative B').click();
  await choose(page, 'Select Term', 'Term 2');
  await choose(page, 'Select Month', new Date(start_date).toLocaleString('en', { month: 'long' }));
  await page.getByRole('button', { name: `Assessment ${week_of_term}` }).click();
}

const thisWeek = (windows: { assessment_type: number; week_of_term: number; start_date: string }[]) =>
  windows.find((row) => row.assessment_type === 2 && row.week_of_term === 8)!;

async function start(page: Page) {
  await page.getByRole('button', { name: 'START ASSESSMENT' }).click();
  await expect(page.getByRole('button', { name: 'SUBMIT ANSWER' })).toBeVisible(); // the address changes sooner
}

test('five results of a week go out together; those without network go with the next menu', async ({
  page,
  sandbox,
}) => {
  const { windows, submissions } = sandbox.of(assessment);
  const sent = () => sandbox.requests.filter(({ path }) => path.endsWith('submit_Assessment_weekly'));
  await openMenu(page);
  await openWeek(page, thisWeek(windows));
  await page.getByRole('button', { name: 'Class 3 - Tamil' }).click();
  await expect(page.getByText('0 of 17 students assessed')).toBeVisible();
  await start(page);

  await page.getByRole('button', { name: 'SUBMIT ANSWER' }).click();
  await expect(page.getByText('Please fill all answers')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();
  const first = await pupilOnPage(page);
  await answerLevel(page);
  await submitLevel(page);
  await page.context().setOffline(true);
  const pupils = [first, await skip(page, 'Absent today'), await skip(page, 'Long Absent')];
  await page.context().setOffline(false);
  pupils.push(await skip(page, 'Absent today'));
  expect(sent()).toHaveLength(0);
  pupils.push(await skip(page, 'Long Absent'));
  await expect(page.getByText('Assessment successfully Saved!!')).toBeVisible();
  expect(sent()).toHaveLength(1);
  const [row, absent] = JSON.parse(sent()[0].body.data);
  expect(row).toMatchObject({ user_id: first, isAssessed: true, status_of_assessed: 'Assessed', readyToPost: 1 });
  expect(row.questionset.value[0].questions[0]).toHaveProperty('selected_option');
  expect(row[`g${row.grade}_qa_count`]).toBe(row.questionset.value.length);
  expect(absent).toMatchObject({ skippedReason: 'Absent_today', isSkipped: true });
  expect(pupils.map((id) => submissions.find(({ user_id }) => user_id === id)?.times)).toEqual([1, 1, 1, 1, 1]);

  await skip(page, 'Absent today');
  await goBack(page);
  const states = ['Assessed', 'Absent', 'Long Absent', 'Absent', 'Long Absent', 'Absent', 'Not Assessed'];
  const shown = async () => (await listed(page)).slice(0, 7).map((line) => line.split(': ')[1]);
  await expect.poll(shown).toEqual(states);
  await expect(page.getByText('1 of 17 students assessed')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Edit' })).toHaveCount(5);

  // A second visit: the sixth goes out from the menu, and all are still known.
  await returnToMenu(page);
  await expect.poll(() => sent().length).toBe(2);
  await openWeek(page, thisWeek(windows));
  await page.getByRole('button', { name: 'Class 3 - Tamil' }).click();
  await expect.poll(shown).toEqual(states);
});

test('a batch that the server refuses is uploaded in its place, and holds up nobody', async ({ page, sandbox }) => {
  await openMenu(page);
  await openWeek(page, thisWeek(sandbox.of(assessment).windows));
  await page.getByRole('button', { name: 'Class 3 - Tamil' }).click();
  await start(page);
  sandbox.answerNext('submit_Assessment_weekly', { body: { status: 200, dataStatus: 0, msg: 'Closed' } });
  for (let n = 0; n < 5; n++) await skip(page, 'Absent today');
  await expect.poll(() => [...sandbox.storage.keys()].at(-1)).toContain('FormativeJson');
  await goBack(page);
  await expect(page.getByText('0 of 17 students assessed')).toHaveCount(1); // not while the pages change
});

test('the list finds pupils by name and number, and changes the section', async ({ page, sandbox }) => {
  const { classrooms } = sandbox.of(assessment);
  classrooms[TEACHER].class = JSON.stringify([{ id: 3, class: '3', section: [{ name: 'A' }, { name: 'B' }] }]);
  await openMenu(page);
  await openWeek(page, thisWeek(sandbox.of(assessment).windows));
  await page.getByRole('button', { name: 'Class 3 - Tamil' }).click();
  const search = page.locator('.ion-page:not(.ion-page-hidden)').getByRole('searchbox');
  await expect.poll(() => listed(page)).toHaveLength(17);
  const girlsFirst = await listed(page);
  const [inA] = girlsFirst;
  await search.fill('00072');
  await expect.poll(() => listed(page)).toEqual([inA]);
  await search.fill('');
  await expect.poll(() => listed(page)).toHaveLength(17);
  expect(await listed(page)).not.toEqual(girlsFirst); // a search keeps the school's order
  await choose(page, 'Select Section', 'B');
  await expect.poll(async () => (await listed(page))[0]).not.toBe(inA);
  await start(page);
  await goBack(page);
  const section = page.locator('.ion-page:not(.ion-page-hidden) app-select');
  await expect(section).toHaveCount(1); // not while the pages change
  await expect(section).toContainText('B');
  await pressBack(page);
  await expect(page).toHaveURL(/formative-class-selection/);
});

test('a week that is over or still to come can be seen, not assessed', async ({ page, sandbox }) => {
  const { windows } = sandbox.of(assessment);
  await openMenu(page);
  await openWeek(
    page,
    windows.find((row) => row.assessment_type === 2 && row.week_of_term === 9)!,
  );
  await expect(page.getByRole('button', { name: 'Class 3 - Tamil Not open today' })).toBeDisabled();
});

test('the sample pages lead on', async ({ page }) => {
  await openMenu(page);
  await open(page, '/tabs/formative-b-student-star-ratings');
  await page.getByText('SAVE & PROCEED TO NEXT STUDENT').click();
  await expect(page.getByRole('heading', { name: 'Congratulations' })).toBeVisible();
  await page.getByText('CONTINUE TO ASSESS').click();
  await expect(page).toHaveURL(/formative-class-selection/);
});
