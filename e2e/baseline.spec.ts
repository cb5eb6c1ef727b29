import type { Page } from '@playwright/test';
import { assessment } from '../sandbox/assessment/assessment.ts';
import { master, YEAR } from '../sandbox/assessment/settings.ts';
import { login, logins } from '../sandbox/core/login.ts';
import { expect, goBack, leaveSaving, logIn, open, pressBack, test } from './app.ts';
import {
  answerLevel,
  choose,
  chooseReason,
  openMenu,
  pupilOnPage,
  returnAfterLogout,
  returnToMenu,
  skip,
  submitLevel,
  TEACHER,
} from './assessments.ts';

/** From the menu to the pupils of a class. */
async function openClass(page: Page, name = 'Class 3 Tamil') {
  await page.getByText('Baseline').click();
  await page.getByRole('button', { name }).click();
  await expect(page.getByText('students assessed')).toBeVisible();
}

/** One class with all its sections, and Tamil. */
async function fillDetails(page: Page, name: string) {
  await page.getByRole('radio', { name: 'Multigrade' }).click();
  for (const [group, option] of [
    ['Select Medium of Instruction', 'Tamil'],
    ['Select class', name],
    ['Select Subjects', 'Tamil'],
  ])
    await page.getByRole('group', { name: group }).getByRole('checkbox', { name: option }).click();
}

/** Logs out first, and ends at the menu of the assessments. */
async function logInAnew(page: Page, name: string) {
  await page.getByRole('button', { name: 'More' }).click();
  await page.getByRole('menuitem', { name: 'Logout' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Yes' }).click();
  await returnAfterLogout(page, name);
}

async function assess(page: Page): Promise<number> {
  const pupil = await pupilOnPage(page);
  while ((await pupilOnPage(page)) === pupil) {
    await answerLevel(page);
    await submitLevel(page);
  }
  return pupil;
}

test('pupils assessed with and without network all reach the department once', async ({ page, sandbox }) => {
  const arrived = (pupils: number[]) =>
    pupils.map((id) => sandbox.of(assessment).submissions.find(({ user_id }) => user_id === id)?.times ?? 0);
  await openMenu(page);
  await openClass(page);
  await page.getByRole('button', { name: 'START ASSESSMENT' }).click();
  await expect(page).toHaveURL(/student-assess/);

  const pupils = [await assess(page), await skip(page, 'Absent today')];
  await page.context().setOffline(true);
  pupils.push(await assess(page));
  await expect(page.getByText('Offline, Data stored in local!!')).toBeVisible();
  expect(arrived(pupils)).toEqual([0, 0, 0]);
  const pictures = page.locator('.ion-page:not(.ion-page-hidden) app-test-questions img');
  const shown = () => pictures.evaluateAll((all: HTMLImageElement[]) => all.map((picture) => picture.naturalWidth > 0));
  await expect.poll(shown).toEqual([true, true, true]);
  await page.context().setOffline(false);

  // The login runs out before anything was sent: nothing is lost.
  sandbox.expireTokens();
  await page.reload();
  await openMenu(page);
  await expect(page.getByText('Assessment successfully Saved!!')).toBeVisible();
  expect(arrived(pupils)).toEqual([1, 1, 1]);
  await expect(page.getByRole('button', { name: 'Sync' })).toHaveCount(0);
});

test('a refused batch is told, stays on the device and goes out with the next try', async ({ page, sandbox }) => {
  await openMenu(page);
  await openClass(page);
  await page.getByRole('button', { name: 'START ASSESSMENT' }).click();
  await expect(page).toHaveURL(/student-assess/);
  const pupils = [await skip(page, 'Absent today'), await skip(page, 'Long Absent'), await skip(page, 'CWSN student')];

  sandbox.answerNext('summative_load_submit', { body: { status: 200, dataStatus: 0, msg: 'The window is closed' } });
  pupils.push(await pupilOnPage(page));
  const refusal = page.getByText('The window is closed');
  while (!(await refusal.isVisible())) {
    await answerLevel(page);
    await submitLevel(page, refusal);
  }
  expect(await pupilOnPage(page)).toBe(pupils[3]);
  await goBack(page); // nothing is lost, and so nothing asked
  await page.getByRole('button', { name: 'START ASSESSMENT' }).click();
  await expect(page).toHaveURL(/student-assess/);

  pupils.push(await skip(page, 'Absent today'));
  await expect(page.getByText('Assessment successfully Saved!!')).toBeVisible();
  const times = pupils.map((id) => sandbox.of(assessment).submissions.find(({ user_id }) => user_id === id)?.times);
  expect(times).toEqual([1, 1, 1, 1, 1]);
});

test('a pupil can be left while the result is being sent, and for a moment between two answers', async ({
  page,
  sandbox,
}) => {
  await openMenu(page);
  await openClass(page);
  const start = page.getByRole('button', { name: 'START ASSESSMENT' });
  await start.click();
  await expect(page).toHaveURL(/student-assess/);
  for (const reason of ['Absent today', 'Long Absent', 'CWSN student']) await skip(page, reason);
  const release = sandbox.hold('summative_load_submit');
  await page.getByRole('button', { name: 'SKIP TO NEXT STUDENT' }).click();
  await page.getByRole('radio', { name: 'Absent today' }).click();
  await page.getByRole('button', { name: 'Submit', exact: true }).click();
  await expect.poll(() => sandbox.requests.at(-1)?.path).toContain('summative_load_submit');
  const pupil = await pupilOnPage(page);
  await goBack(page);
  await start.click();
  await expect(page).toHaveURL(/student-assess/);
  await skip(page, 'Long Absent');
  await goBack(page);
  await page
    .getByRole('row', { name: String(pupil) })
    .getByRole('button', { name: 'Edit' })
    .click(); // came late
  await answerLevel(page);
  release();
  await expect(page.getByText('Assessment successfully Saved!!')).toBeVisible();
  await page.waitForTimeout(300); // by now the next pupil would have come up
  expect(await pupilOnPage(page)).toBe(pupil);
  await page.getByRole('button', { name: 'More' }).click();
  await page.getByRole('menuitem', { name: 'Settings' }).click();
  await expect(page.getByRole('heading', { name: 'Sync Settings' })).toBeVisible();
  await pressBack(page);
  await expect(page).toHaveURL(/student-assess/);
  for (const leave of [() => goBack(page), () => page.getByRole('button', { name: 'Home' }).click()]) {
    await leave();
    await page.getByRole('alertdialog', { name: 'Leave this page?' }).getByRole('button', { name: 'Cancel' }).click();
    await expect(page.getByRole('alertdialog')).toHaveCount(0);
  }
  await submitLevel(page);
});

test('a pupil assessed again is sent at once, alone; who has left meanwhile is told of a refusal', async ({
  page,
  sandbox,
}) => {
  await page.clock.install();
  await openMenu(page);
  await openClass(page);
  const row = page.getByRole('row').nth(1);
  const pupil = /\((\d+)\)/.exec(await row.innerText())![1];
  await open(page, `/tabs/baseline-edit-student-assess?question_set=class&user_id=${pupil}`);
  const heading = page.getByRole('heading', { name: 'BASELINE ASSESSMENT EDIT' });
  await expect(heading).toBeVisible();
  while (await heading.isVisible()) {
    await answerLevel(page);
    await submitLevel(page);
  }
  await expect(page.getByText('Assessment successfully Saved!!')).toBeVisible();
  const sent = sandbox.requests.filter(({ path }) => path.endsWith('submit_Assessment'));
  expect(sent.map(({ body }) => JSON.parse(body.data))).toMatchObject([
    [[{ user_id: Number(pupil), isAssessed: true }]],
  ]);
  await expect(row).toContainText('Assessed');

  const [[{ assess_id }]] = JSON.parse(sent[0].body.data);
  for (const [refusal, reason] of [
    [{ dataStatus: 0, msg: 'The window is closed' }, 'The window is closed'],
    [{ dataStatus: 1, failures: [{ assess_id, student_id: pupil }] }, 'Please record it again'],
  ] as const) {
    sandbox.answerNext('summative_load_submit', { body: { status: 200, ...refusal } });
    const release = sandbox.hold('summative_load_submit');
    await open(page, `/tabs/baseline-edit-student-assess?question_set=class&user_id=${pupil}`);
    await page.getByRole('button', { name: 'SKIP TO NEXT STUDENT' }).click();
    await chooseReason(page, 'Long Absent');
    await expect.poll(() => sandbox.requests.at(-1)?.path).toContain('summative_load_submit');
    await page.clock.fastForward(20_000);
    await expect(heading).toBeVisible(); // a refusal finds the answers there
    await goBack(page);
    await expect(row).toContainText('Long_Absent');
    release();
    await expect(page.getByText(new RegExp(`^\\S.*: not saved. ${reason}`))).toBeVisible();
    await expect(row).toContainText('Assessed');
  }
});

test('much that waits arrives over a slow line, in one go', async ({ page, sandbox }) => {
  // A sixtieth of all limits, and a line of 2 kB/s that is sixty times as fast. The browser soon has it all in its buffers.
  await page.addInitScript(() => {
    const { setInterval } = window;
    window.setInterval = ((task: TimerHandler, delay = 0, ...more: unknown[]) =>
      setInterval(task, delay >= 100_000 ? delay / 60 : delay, ...more)) as typeof window.setInterval;
  });
  await openMenu(page);
  await page.evaluate((key) => {
    const remainingdata = Array.from({ length: 50 }, (_, n) => ({
      queue_id: `${n}`,
      user_id: n + 1,
      assess_id: 1,
      questionset: 'x'.repeat(6000),
    }));
    return new Promise((stored, refused) => {
      const opening = indexedDB.open('field-app');
      opening.onsuccess = () => {
        const transaction = opening.result.transaction('records', 'readwrite');
        transaction.objectStore('records').put({ remainingdata }, key);
        transaction.oncomplete = stored;
        transaction.onerror = refused;
      };
    });
  }, `remainguser@${TEACHER}`);
  sandbox.slowDown(120_000);
  await returnToMenu(page);
  await expect(page.getByText('Assessment successfully Saved!!')).toBeVisible({ timeout: 20_000 });
  expect(sandbox.requests.filter(({ path }) => path.endsWith('summative_load_submit'))).toHaveLength(1);
});

test('the classes taught decide what is offered, until the next year or a logout', async ({ page, sandbox }) => {
  await openMenu(page);
  await page.getByText('Classroom Details').click();
  const classes = page.getByRole('group', { name: 'Select class' });
  for (const name of ['Class 1', 'Class 2', 'Class 4', 'Class 5'])
    await classes.getByRole('checkbox', { name }).click();
  const subjects = page.getByRole('group', { name: 'Select Subjects' });
  for (const name of ['Tamil', 'English', 'Mathematics']) await subjects.getByRole('checkbox', { name }).click();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Please select subjects!')).toBeVisible();
  await subjects.getByRole('checkbox', { name: 'Tamil' }).click();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Classroom Details Updated')).toBeVisible();
  await page.getByText('Baseline').click();
  const offered = page.getByRole('button', { name: /^Class/ });
  await expect(offered).toHaveText([/Class 3 Tamil/]);

  const openAfterExpiry = async () => {
    sandbox.expireTokens();
    await page.reload();
    await openMenu(page);
    await page.getByText('Baseline').click();
  };
  await openAfterExpiry();
  await expect(offered).toHaveText([/Class 3 Tamil/]);
  const [year] = master.academic_year_details;
  const nextYear = { ...master, academic_year_details: [{ ...year, id: YEAR + 1 }] };
  sandbox.answerNext('qv_common_master.json', { body: nextYear });
  await openAfterExpiry();
  await expect(offered.nth(1)).toBeVisible();

  await logInAnew(page, TEACHER);
  await page.getByText('Baseline').click();
  await expect(offered.nth(1)).toBeVisible();
});

test('a class that comes late never takes the place of the one that was opened since', async ({ page, sandbox }) => {
  await page.clock.install();
  await openMenu(page);
  await page.getByText('Baseline').click();
  const release = sandbox.hold('getQuestions');
  await page.getByRole('button', { name: 'Class 3 Tamil' }).click();
  await expect(page.locator('ion-loading')).toBeVisible();
  await page.clock.fastForward(30_000);
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await page.getByRole('button', { name: 'Class 3 English' }).click();
  const english = page.getByRole('heading', { name: 'Class 3 English' });
  await expect(english).toBeVisible();
  const late = page.waitForResponse(/getQuestions/);
  release();
  await (await late).finished();
  await page.waitForTimeout(300); // by now it would have come up
  await expect(english).toBeVisible();
});

test('between school years there is nothing to assess, and nothing went wrong', async ({ page, sandbox }) => {
  sandbox.of(assessment).windows.length = 0;
  await openMenu(page);
  for (const name of ['Baseline', 'Summative']) {
    const read = page.waitForResponse(/qv_app_settings.json/);
    await page.getByText(name).click();
    await (await read).finished();
    await page.waitForTimeout(200);
    await expect(page.getByRole('button', { name: /^Class|Try again/ })).toHaveCount(0);
    await expect(page.locator('ion-toast')).toHaveCount(0);
    await goBack(page);
  }
});

test("a school's own login says which classes it has, and gets their pupils under the school's key", async ({
  page,
  sandbox,
}) => {
  const release = sandbox.hold('qv_app_settings_report'); // until then the menu asks nobody for classes
  await logIn(page, logins.largeSchool);
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'Pelvar Drosket (QV)' }).click();
  await page.getByText('Classroom Details').click();
  await fillDetails(page, 'Class 1');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Classroom Details Updated')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Menu' })).toBeVisible();
  release();
  await page.waitForTimeout(300); // by now it would have led back
  await openClass(page, 'Class 1 Tamil');
  await expect(page.getByRole('button', { name: 'START ASSESSMENT' })).toBeVisible();
});

test('only a missing file means that a teacher has no classes; the first ones are sent to the server', async ({
  page,
  sandbox,
}) => {
  await page.clock.install();
  const file = /qv_class_settings/;
  await page.route(file, (route) => route.abort());
  await openMenu(page);
  await page.getByRole('button', { name: 'Okay' }).click();
  const again = page.getByRole('button', { name: 'Try again' });
  await expect(again).toBeVisible(); // what is saved can't be known: nothing may take its place
  for (const list of ['Reports', 'Baseline']) {
    await goBack(page);
    await page.getByText(list).click();
    await expect(again).toBeVisible();
  }

  await page.unroute(file);
  let isSaved = false;
  page.on('response', (response) => (isSaved ||= response.url().includes('saveClassRoom')));
  await page.route(file, (route) => (isSaved ? route.continue() : route.fulfill({ status: 404 })));
  await again.click();
  await expect(page.getByText('Please fill class room details')).toBeVisible();
  await fillDetails(page, 'Class 3');
  await pressBack(page);
  await page.getByRole('alertdialog', { name: 'Leave this page?' }).getByRole('button', { name: 'Cancel' }).click();
  const answer = sandbox.hold('saveClassRoom');
  await page.getByRole('button', { name: 'Save' }).click();
  await leaveSaving(page);
  await expect(page.getByRole('heading', { name: 'Menu' })).toBeVisible();
  await page.getByRole('list').getByText('Classroom Details').click();
  await page.getByRole('button', { name: 'Okay' }).click();
  await expect(page.getByRole('heading', { name: 'Classroom Details' })).toBeVisible();
  answer();
  await expect(page.getByText('Classroom Details Updated')).toBeVisible();
  await expect(page.getByRole('checkbox', { name: 'Class 3' })).toBeChecked(); // and not led to the dashboard
  await goBack(page);
  await page.getByText('Baseline').click();
  await expect(page.getByRole('button', { name: 'Class 3 Tamil' })).toBeVisible();
  await expect(page.getByRole('button', { name: /^Class/ })).toHaveCount(1);
});

test('classes that are still being loaded are waited for', async ({ page, sandbox }) => {
  const release = sandbox.hold('qv_class_settings');
  await openMenu(page);
  await page.getByText('Baseline').click();
  await expect(page.getByLabel('Loading')).toBeVisible();
  release();
  await expect(page.getByRole('button', { name: 'Class 3 Tamil' })).toBeVisible();
});

test('lists that could not be fetched are said to be missing, and fetched again', async ({ page, sandbox }) => {
  for (const path of Array(3).fill('korva_attd_4101_1')) sandbox.answerNext(path, { status: 500 });
  const again = page.getByRole('button', { name: 'Try again' });
  const report = sandbox.hold('qv_app_settings_report');
  await openMenu(page);
  await page.getByText('Baseline').click();
  await expect(async () => {
    await again.click({ timeout: 2000 });
    await expect(page.getByRole('button', { name: 'Class 3 Tamil' })).toBeVisible({ timeout: 2000 });
  }).toPass();

  await goBack(page);
  await page.getByText('Classroom Details').click();
  await expect(page.getByRole('checkbox', { name: 'Class 3' })).toBeChecked();
  report();
});

test('a teacher without classes is asked for them once, and sees none of the teacher before', async ({
  page,
  sandbox,
}) => {
  sandbox.of(login)['1003'].claims['mod1'] += ',51';
  await openMenu(page);
  await page.getByText('Classroom Details').click();
  await expect(page.getByRole('checkbox', { name: 'Class 3' })).toBeChecked();
  await logInAnew(page, '1003');
  await expect(page.getByRole('heading', { name: 'Classroom Details' })).toBeVisible();
  await expect(page.getByText('Select the class type first')).toBeVisible();
  await pressBack(page);
  await page.getByText('Baseline').click();
  await expect(page.getByText('No classes to display')).toBeVisible();

  sandbox.answerNext('korva_attd_4101_1', { status: 500 });
  await logInAnew(page, '1003');
  await page.getByText('Baseline').click();
  await expect(page.getByText('No classes to display')).toBeVisible(); // by the second look
  await goBack(page);
  await expect(page.getByRole('heading', { name: 'Classroom Details' })).toBeVisible();
});

test('a report opens as a PDF, and a kind that the server refuses is not chosen', async ({ page, sandbox }) => {
  await openMenu(page);
  await open(page, '/tabs/baseline-report');
  await choose(page, 'Select Chart', 'Class-wise and Student-wise');
  const download = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Class 3 - Tamil' }).click();
  expect((await download).suggestedFilename()).toBe('Student.pdf');

  sandbox.answerNext('get_group_buttons', { body: { status: 200, dataStatus: 0, msg: 'No groups yet' } });
  await choose(page, 'Select Chart', 'Level-wise');
  await expect(page.getByText('No groups yet')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Class 3 - Tamil' })).toBeVisible();
});

test('a login that runs out while results are being sent takes none of them along', async ({ page, sandbox }) => {
  await openMenu(page);
  await openClass(page);
  await page.getByRole('button', { name: 'START ASSESSMENT' }).click();
  await expect(page).toHaveURL(/student-assess/);
  const pupils = [await skip(page, 'Absent today'), await skip(page, 'Long Absent'), await skip(page, 'CWSN student')];
  sandbox.answerNext('summative_load_submit', { status: 401, body: {} });
  const refuse = sandbox.hold('summative_load_submit');
  pupils.push(await pupilOnPage(page));
  await page.getByRole('button', { name: 'SKIP TO NEXT STUDENT' }).click();
  await page.getByRole('radio', { name: 'Absent today' }).click();
  await page.getByRole('button', { name: 'Submit', exact: true }).click();
  await expect.poll(() => sandbox.requests.at(-1)?.path).toContain('summative_load_submit');
  refuse();
  await expect(page.getByRole('button', { name: 'Login' })).toBeVisible();
  await expect(page.locator('ion-toast')).toHaveCount(0);

  await openMenu(page);
  await expect(page.getByText('Assessment successfully Saved!!')).toBeVisible();
  const times = pupils.map((id) => sandbox.of(assessment).submissions.find(({ user_id }) => user_id === id)?.times);
  expect(times).toEqual([1, 1, 1, 1]);
});

test('on a full device a teacher can work, and is told that a result is not stored', async ({ page, sandbox }) => {
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Storage.overrideQuotaForOrigin', { origin: sandbox.url, quotaSize: 1 });
  await openMenu(page, 'This device is full');
  await returnToMenu(page); // who it is must still be known
  await openClass(page);
  await page.getByRole('button', { name: 'START ASSESSMENT' }).click();
  await expect(page).toHaveURL(/student-assess/);
  const pupil = await pupilOnPage(page);
  await page.getByRole('button', { name: 'SKIP TO NEXT STUDENT' }).click();
  await page.getByRole('radio', { name: 'Absent today' }).click();
  await page.getByRole('button', { name: 'Submit', exact: true }).click();
  await expect(page.getByText('The result could not be stored on this device')).toBeVisible();
  expect(await pupilOnPage(page)).toBe(pupil);
  await devtools.send('Storage.overrideQuotaForOrigin', { origin: sandbox.url });
  await skip(page, 'Absent today');
});
