import type { Page } from '@playwright/test';
import { assessment } from '../sandbox/assessment/assessment.ts';
import { expect, goBack, test } from './app.ts';
import {
  chooseReason,
  isDone,
  listed,
  openMenu,
  pupilOnPage,
  returnAfterLogout,
  returnToMenu,
  skip,
} from './assessments.ts';

/** From the menu to the pupils of a class. */
async function openClass(page: Page, name: string) {
  await page.getByText('Formative', { exact: true }).click();
  await page.getByText('Formative A').click();
  await page.getByRole('button', { name }).click();
  await expect(page.getByText('Total students')).toBeVisible();
}

/** A pupil who has scores already. */
async function openScored(page: Page): Promise<number> {
  await openMenu(page);
  await openClass(page, 'Class 2 - English');
  await page.getByRole('button', { name: 'Edit' }).first().click();
  return pupilOnPage(page);
}

const card = (page: Page, activity: number) =>
  page.locator('ion-card', { hasText: new RegExp(`Activity ${activity}`) });

async function chooseActivity(page: Page, place: number, activity: string) {
  await card(page, place).locator('app-picker').getByRole('button').click();
  await page.getByRole('option', { name: activity }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
}

const rate = (page: Page, score: number, place = 1) =>
  card(page, place)
    .getByRole('button', { name: String(score), exact: true })
    .click();

async function submit(page: Page): Promise<number> {
  const pupil = await pupilOnPage(page);
  await page.getByRole('button', { name: 'Submit Record' }).click();
  await isDone(page, pupil);
  return pupil;
}

test('activities scored with and without network arrive once, and are known on another device', async ({
  page,
  sandbox,
  otherPhone: other,
}) => {
  const { submissions, windows } = sandbox.of(assessment);
  submissions.length = 0; // the server's answer is empty then
  const window = windows.find((row) => row.assessment_type === 3 && row.class === 3 && row.subject === 46)!;
  const scores = () =>
    submissions
      .filter(({ assess_id }) => assess_id === window.id)
      .map(({ row }) => row['scores'].map((score: { score: number }) => score.score));
  await openMenu(page);
  await openClass(page, 'Class 3 - English');
  await page.getByRole('button', { name: 'Enter Activity Details' }).click();

  await chooseActivity(page, 1, 'Show and tell');
  await page.getByRole('button', { name: 'Submit Record' }).click();
  await expect(page.getByText('Rate the activity')).toBeVisible();
  await rate(page, 7);
  await page.getByRole('button', { name: 'Add Activity' }).click();
  await chooseActivity(page, 2, 'Show and tell');
  await expect(page.getByText('Already the project is selected')).toBeVisible();
  await chooseActivity(page, 2, 'Market talk');
  await rate(page, 10, 2);
  await page.getByRole('button', { name: 'Add Activity' }).click();
  await expect(page.getByText('Maxmimum select 2 activities')).toBeVisible();
  await submit(page);

  await page.context().setOffline(true);
  await chooseActivity(page, 1, 'Market talk');
  await rate(page, 5);
  await submit(page);
  await submit(page); // without an activity
  await skip(page, 'Absent today');
  expect(scores()).toEqual([]);
  await page.context().setOffline(false);
  await skip(page, 'Long Absent');
  await expect.poll(scores).toEqual([[7, 10], [5], [0], [0], [0]]);

  await goBack(page);
  const states = ['Recorded', 'Partial', 'Not Recorded', 'Absent', 'Long Absent', 'Not Recorded'];
  const shown = async (on: Page) => (await listed(on)).slice(0, 6).map((line) => line.split(': ')[1]);
  await expect.poll(() => shown(page)).toEqual(states);
  await expect(page.getByRole('button', { name: 'Edit' })).toHaveCount(5);

  await openMenu(other);
  await other.getByText('Formative', { exact: true }).click();
  const asked = other.waitForResponse(/QV_GetAssResult_faa1/);
  await other.getByText('Formative A').click();
  await (await asked).finished();
  await other.waitForTimeout(200); // until it is stored
  await other.context().setOffline(true);
  await other.getByRole('button', { name: 'Class 3 - English' }).click();
  await expect.poll(() => shown(other)).toEqual(states);
  await other.context().setOffline(false);
  await other.getByRole('button', { name: 'Edit' }).first().click();
  await rate(other, 8);
  await submit(other);
  await expect.poll(scores).toEqual([[8, 10], [5], [0], [0], [0]]);
  await returnToMenu(other);
  await openClass(other, 'Class 3 - English');
  await expect.poll(() => shown(other)).toEqual(states);
});

test('two phones that score a pupil in two activities keep both; nothing is sent before the first is known', async ({
  page,
  sandbox,
  otherPhone: other,
}) => {
  const { submissions, windows } = sandbox.of(assessment);
  const window = windows.find((row) => row.assessment_type === 3 && row.class === 3 && row.subject === 46)!;
  const scores = () =>
    submissions
      .filter(({ assess_id }) => assess_id === window.id)
      .map(({ row }) => row['scores'].map((score: { score: number }) => score.score));
  const score = async (on: Page, activity: string, mark: number) => {
    await on.getByRole('button', { name: 'Enter Activity Details' }).click();
    await chooseActivity(on, 1, activity);
    await rate(on, mark);
    await submit(on);
  };
  for (const phone of [page, other]) {
    await openMenu(phone);
    await openClass(phone, 'Class 3 - English');
  }
  await score(page, 'Show and tell', 7);
  await returnToMenu(page);
  await expect.poll(scores).toEqual([[7]]);

  await score(other, 'Market talk', 9);
  sandbox.answerNext('QV_GetAssResult_faa1', 'drop');
  await returnToMenu(other);
  await expect(other.getByRole('button', { name: 'Sync' })).toBeVisible();
  expect(scores()).toEqual([[7]]);
  await other.getByRole('button', { name: 'Sync' }).click();
  await expect.poll(scores).toEqual([[7, 9]]);
});

test('a score that another phone has corrected meanwhile is shown, not overwritten', async ({ page, sandbox }) => {
  const pupil = await openScored(page);
  const { submissions, windows } = sandbox.of(assessment);
  const window = windows.find((row) => row.assessment_type === 3 && row.class === 2 && row.subject === 46)!;
  const stored = () =>
    submissions.find(({ user_id, assess_id }) => user_id === pupil && assess_id === window.id)!.row['scores'];
  await rate(page, 9);
  stored()[0].score = 6;
  await page.getByRole('button', { name: 'Submit Record' }).click();
  await expect(page.getByText('Saved from another phone meanwhile. Please check.')).toBeVisible();
  await expect(card(page, 1)).toContainText(/Score :\s*6/);
  expect(stored()[0].score).toBe(6);

  stored()[0].fa_proof = 'other-phone.jpg';
  await rate(page, 8);
  await page.getByRole('button', { name: 'Submit Record' }).click();
  await expect(card(page, 1)).toContainText(/Score :\s*6/);
  await rate(page, 8);
  await submit(page);
  await expect.poll(() => stored()[0]).toMatchObject({ score: 8, fa_proof: 'other-phone.jpg' });
});

test('what is submitted when the login has expired waits for the next one', async ({ page, sandbox }) => {
  const pupil = await openScored(page);
  await rate(page, 9);
  sandbox.expireTokens();
  await page.getByRole('button', { name: 'Submit Record' }).click();
  await returnAfterLogout(page);
  const sent = () => sandbox.of(assessment).submissions.find(({ user_id, times }) => user_id === pupil && times);
  await expect.poll(() => sent()?.row['scores'][0].score).toBe(9);
});

test('a skip counts as unsaved while the server is asked for the scores that it replaces, and no longer', async ({
  page,
  sandbox,
}) => {
  const pupil = await openScored(page);
  const answer = sandbox.hold('QV_GetAssResult_faa1');
  await page.getByRole('button', { name: 'SKIP TO NEXT STUDENT' }).click();
  await chooseReason(page, 'Absent today');
  await goBack(page);
  const question = page.getByRole('alertdialog', { name: 'Leave this page?' });
  await expect(question).toBeVisible();
  answer();
  await isDone(page, pupil);
  await expect(question).toHaveCount(0);
});

test('a class whose saved scores can not be read says so, and takes them when they come', async ({ page, sandbox }) => {
  await openMenu(page);
  for (let n = 0; n < 2; n++) sandbox.answerNext('QV_GetAssResult_faa1', 'drop');
  await openClass(page, 'Class 2 - English');
  const known = async () => (await listed(page)).filter((line) => !line.endsWith('Not Recorded')).length;
  expect(await known()).toBe(0);
  await expect(page.getByText('The results so far could not be loaded')).toBeVisible();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect.poll(known).toBeGreaterThan(5);
  await expect(page.getByRole('button', { name: 'Try again' })).toHaveCount(0);
});

test('a photo that does not arrive is asked about and holds up nobody; the next one goes with the score', async ({
  page,
  sandbox,
}) => {
  const pupil = await openScored(page);
  const take = async () => {
    const chooser = page.waitForEvent('filechooser');
    await page.getByRole('button', { name: 'Take Photo' }).first().click();
    await (await chooser).setFiles('sandbox/media/film-poster.png');
  };
  const stored = () =>
    sandbox
      .of(assessment)
      .submissions.find(({ user_id, times }) => user_id === pupil && times)
      ?.row['scores'].map((score: { fa_proof?: string }) => score.fa_proof);

  for (let n = 0; n < 2; n++) sandbox.answerNext('/storage/put', { status: 500, body: {} });
  await take();
  await expect(page.getByText('Error in Uploading File please try again')).toBeVisible();
  await page.getByRole('button', { name: 'Submit Record' }).click(); // sends it again
  await page.getByRole('alertdialog', { name: 'Go on without the new photo?' }).getByText('Yes').click();
  await isDone(page, pupil);
  await expect.poll(stored).toEqual([undefined, undefined]);

  await goBack(page);
  await page.getByRole('button', { name: 'Edit' }).first().click();
  await take();
  await expect(page.getByText('File Uploaded Successfully')).toBeVisible();
  await submit(page);
  await expect.poll(stored).toEqual([expect.stringMatching(/\.jpg$/), undefined]);
  expect(sandbox.storage.get(stored()[0])?.type).toBe('image/jpeg');
});

test('a batch that the server refuses is uploaded in its place, and holds up nobody', async ({ page, sandbox }) => {
  await openMenu(page);
  await openClass(page, 'Class 3 - English');
  await page.getByRole('button', { name: 'Enter Activity Details' }).click();
  sandbox.answerNext('submit_formativeA_list1', { body: { status: 200, dataStatus: 0, msg: 'Closed' } });
  for (let n = 0; n < 5; n++) await skip(page, 'Absent today');
  await expect.poll(() => [...sandbox.storage.keys()].join()).toContain('FormativeJson');
  await goBack(page);
  await expect.poll(async () => (await listed(page)).filter((line) => line.endsWith('Absent')).length).toBe(5);
});
