import type { Pupil } from '../sandbox/core/school.ts';
import { batteryTest } from '../sandbox/sports/battery-test.ts';
import { expect, goBack, logIn, open, type Sandbox, test } from './app.ts';
import type { Locator, Page } from '@playwright/test';

const PE_TEACHER = '1004';
const SAVED = 'Saved Successfully';
const message = (page: Page, text: string) => expect(page.locator('ion-toast').filter({ hasText: text })).toBeVisible();

async function enter(page: Page) {
  await logIn(page, PE_TEACHER);
  await page.getByRole('button', { name: 'Close' }).click();
}

/** Brings the pupils of VII B onto the device. */
async function download(page: Page) {
  await page.getByRole('button', { name: 'More' }).click();
  await page.getByRole('menuitem', { name: 'Settings' }).click();
  await page.getByText('PET Student List').click();
  await page.getByRole('button', { name: /Poonthottam/ }).click();
  await page.getByRole('button', { name: 'VII Std', exact: true }).click();
  await page.getByRole('button', { name: 'B Section' }).click();
  await message(page, 'PET Student List Stored Locally');
}

async function openEvent(page: Page, name: string) {
  await open(page, '/tabs/sports-games?class=7&section=B&mappedSchoolid=4101');
  await page.getByRole('button', { name }).click();
}

const pupils = (page: Page) => page.getByRole('listitem').filter({ has: page.locator('.pupil') });

const nameOf = async (row: Locator) => (await row.locator('.name').innerText()).split('\n')[0].trim();
/** In VII B. */
const isNamed = (name: string) => (pupil: Pupil) =>
  pupil.class_studying_id === 7 && pupil.class_section === 'B' && pupil.name === name;

async function typeTime(page: Page, index: number, seconds: string, fraction: string) {
  await pupils(page).nth(index).locator('.pupil').click();
  await page.getByLabel('Seconds', { exact: true }).fill(seconds);
  await page.getByLabel('Milliseconds').fill(fraction);
}

async function enterTime(page: Page, index: number, seconds: string, fraction: string) {
  await typeTime(page, index, seconds, fraction);
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(pupils(page).nth(index)).toContainText(`${Number(seconds)}.${fraction}`);
}

async function markAbsent(page: Page, index: number) {
  await pupils(page).nth(index).getByRole('button', { name: ': Y' }).click();
  await page.getByRole('radio', { name: 'Absent' }).click();
  await page.getByRole('button', { name: 'Ok' }).click();
  await expect(pupils(page).nth(index)).toContainText('AB');
}

test('results are recorded without network, sent later, and never twice', async ({ page, context, sandbox }) => {
  const { results } = sandbox.of(batteryTest);
  await enter(page);
  await download(page);
  await openEvent(page, '50m Run');
  await page.locator('app-action').getByRole('button', { name: 'Sync' }).click();
  await expect(pupils(page)).toHaveCount(17);
  expect(sandbox.requests.filter(({ path }) => path.includes('/SprtsSveScrGetByEvtId'))).toHaveLength(1);

  await context.setOffline(true);
  await enterTime(page, 0, '08', '5');
  await enterTime(page, 1, '9', '25');
  await markAbsent(page, 2);
  await enterTime(page, 3, '9', '5');
  await page.getByRole('button', { name: 'Save' }).click();
  await message(page, 'Internet not available');
  await context.setOffline(false);

  // The server takes the save, but its answer gets lost.
  sandbox.answerNext('/SprtsSveScrCUD', 'lose');
  await page.getByRole('button', { name: 'Save' }).click();
  await message(page, 'Unable to connect');
  expect(results).toHaveLength(4);
  await enterTime(page, 0, '7', '9');
  await markAbsent(page, 3); // too late: a result that has arrived stays
  sandbox.answerNext('/SprtsSveScrGetByEvtId', { body: { dataStatus: false, message: 'Busy' } });
  await page.getByRole('button', { name: 'Save' }).click();
  await message(page, SAVED);
  expect(results.map((row) => [row.Value, row.EvtStatus, row.Cls, row.SchlId])).toEqual([
    ['7.9', '1', '7', '4101'],
    ['9.25', '1', '7', '4101'],
    ['', '2', '7', '4101'],
    ['9.5', '1', '7', '4101'],
  ]);
  await expect(pupils(page).nth(0).getByRole('button', { name: ': Y' })).toBeDisabled();

  // A saved result can be corrected; what the server hasn't accepted outlives a sync.
  await enterTime(page, 1, '8', '75');
  await page.getByRole('button', { name: 'Sync' }).click();
  await expect(pupils(page).nth(1)).toContainText('8.75');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect.poll(() => results[1].Value).toBe('8.75');
  expect(results).toHaveLength(4);
});

test('results are entered while others are being sent, and Save takes what still stands in the fields', async ({
  page,
  sandbox,
}) => {
  const { results } = sandbox.of(batteryTest);
  await enter(page);
  await download(page);
  await openEvent(page, '50m Run');
  await page.locator('app-action').getByRole('button', { name: 'Sync' }).click();
  await typeTime(page, 0, '8', '5');
  const arrive = sandbox.hold('/SprtsSveScrCUD');
  await page.getByRole('button', { name: 'Save' }).click();
  const sent = () => sandbox.requests.filter(({ path }) => path.endsWith('/SprtsSveScrCUD'));
  await expect.poll(sent).toHaveLength(1);
  await enterTime(page, 1, '9', '25');
  await goBack(page);
  await page.getByRole('button', { name: '50m Run' }).click();
  await page.getByRole('button', { name: 'Save' }).click();
  arrive();
  await expect.poll(sent).toHaveLength(2);
  await message(page, SAVED);
  await expect(page.getByText('not sent yet').last()).toBeHidden();
  expect(results.map(({ Value }) => Value)).toEqual(['8.5', '9.25']);
});

test('no name moves while results are entered', async ({ page }) => {
  await enter(page);
  await download(page);
  await openEvent(page, '600/800m Run');
  await page.locator('app-action').getByRole('button', { name: 'Sync' }).click();
  for (const index of [1, 16]) {
    const name = pupils(page).nth(index - 1);
    await pupils(page).nth(index).scrollIntoViewIfNeeded();
    const place = async () => Math.round((await name.boundingBox())!.y);
    const before = await place();
    await typeTime(page, index, '8', '5');
    expect(await place()).toBe(before);
    await page.getByRole('button', { name: 'Submit' }).click();
    await expect(pupils(page).nth(index)).toContainText(index === 1 ? /8\.5 Seconds/ : /8\.5 Y/); // a boy, a girl
    expect(await place()).toBe(before);
  }
  await expect(page.getByText('was not submitted')).toHaveCount(0);
});

test('an answer that comes late still shows, and a pupil with an unsent result stays listed', async ({
  page,
  sandbox,
}) => {
  const { results, schools } = sandbox.of(batteryTest);
  const [section, first] = [schools[0].pupils, pupils(page).nth(0)];
  await page.clock.install();
  await enter(page);
  await download(page);
  await openEvent(page, '50m Run');
  const answer = sandbox.hold('/SprtsSveScrGetByEvtId');
  await page.locator('app-action').getByRole('button', { name: 'Sync' }).click();
  await expect.poll(() => sandbox.requests.at(-1)?.path).toContain('/SprtsSveScrGetByEvtId');
  await page.clock.fastForward(10_000);
  await markAbsent(page, 0);
  await enterTime(page, 1, '9', '25');
  const idOf = async (index: number) => section.findIndex(isNamed(await nameOf(pupils(page).nth(index))));
  const place = { SchlId: '4101', Cls: '7', Sec: 'B', EvtId: '1' };
  results.push({ ...place, IndxId: 9, StuId: section[await idOf(0)].id, EvtStatus: '1', Value: '9.1' });
  answer();
  await expect(first).toContainText('9.1');
  await enterTime(page, 0, '8', '8');
  await markAbsent(page, 0);

  section.splice(await idOf(1), 1);
  await download(page);
  await openEvent(page, '50m Run');
  await expect(pupils(page)).toHaveCount(17);
  await page.getByRole('button', { name: 'Save' }).click();
  await message(page, SAVED);
  await expect(pupils(page)).toHaveCount(16);
  await expect(first).toContainText('9.1');
  expect(results.map(({ Value }) => Value)).toEqual(['9.1', '9.25']);
});

test('an event begins without network, its results may replace older ones, and who is absent keeps theirs', async ({
  page,
  context,
  sandbox,
}) => {
  const { results, schools } = sandbox.of(batteryTest);
  await enter(page);
  await download(page);
  await openEvent(page, '50m Run');
  await context.setOffline(true);
  await page.locator('app-action').getByRole('button', { name: 'Sync' }).click();
  const [present, absent] = [pupils(page).nth(0), pupils(page).nth(1)];
  await enterTime(page, 0, '8', '5');
  await markAbsent(page, 1);
  await expect(page.getByText('not sent yet: 2')).toBeVisible();
  await goBack(page);
  await expect(page.getByText('not sent yet: 50m Run')).toBeVisible();
  await page.getByRole('button', { name: '50m Run' }).click();

  const names = [await nameOf(absent), await nameOf(present)];
  for (const [IndxId, name] of names.entries()) {
    const StuId = schools[0].pupils.find(isNamed(name))!.id;
    results.push({ SchlId: '4101', Cls: '7', Sec: 'B', EvtId: '1', IndxId, StuId, EvtStatus: '1', Value: '9.1' });
  }
  await context.setOffline(false);
  sandbox.answerNext('/SprtsSveScrCUD', 'lose');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText(`${names[1]} 8.5 (9.1)`)).toBeVisible();
  const beBusy = () => {
    for (let n = 0; n < 2; n++) sandbox.answerNext('/SprtsSveScrGetByEvtId', { body: { dataStatus: false } });
  };
  beBusy();
  expect(await page.locator('ion-loading').count()).toBe(0); // nothing lies over the question
  await page.getByRole('button', { name: 'The new ones' }).click();
  await message(page, 'Unable to connect');
  beBusy();
  await page.getByRole('button', { name: 'Save' }).click(); // asks no second time
  await message(page, SAVED);
  await expect(absent).toContainText('9.1');
  expect(results.map((row) => row.Value)).toEqual(['9.1', '8.5']);
});

test('a result that another phone has saved meanwhile is shown, and can be corrected', async ({ page, sandbox }) => {
  const { results, schools } = sandbox.of(batteryTest);
  const [first, second] = [pupils(page).nth(0), pupils(page).nth(1)];
  await enter(page);
  await download(page);
  await openEvent(page, '50m Run');
  await page.locator('app-action').getByRole('button', { name: 'Sync' }).click();
  await enterTime(page, 0, '8', '5');
  await enterTime(page, 1, '8', '6');
  const names = [await nameOf(first), await nameOf(second)];
  const saveElsewhere = (index: number) => {
    const StuId = schools[0].pupils.find(isNamed(names[index]))!.id;
    const place = { SchlId: '4101', Cls: '7', Sec: 'B', EvtId: '1' };
    results.push({ ...place, IndxId: index + 9, StuId, EvtStatus: '1', Value: '9.1' });
  };
  saveElsewhere(0);
  await page.getByRole('button', { name: 'Save' }).click();
  const question = page.getByRole('alertdialog');
  await expect(question).toContainText(`${names[0]} 8.5 (9.1)`);
  saveElsewhere(1); // while the teacher thinks it over
  await question.getByRole('button', { name: 'The earlier ones' }).click();
  await expect(question).toContainText(`${names[1]} 8.6 (9.1)`);
  await question.getByRole('button', { name: 'The new ones' }).click();
  await message(page, SAVED);
  await expect(first).toContainText('9.1');
  expect(results.map(({ Value }) => Value)).toEqual(['9.1', '8.6']);

  await enterTime(page, 0, '8', '5');
  results[0].Value = '9.3';
  await page.getByRole('button', { name: 'Save' }).click();
  await page.getByRole('button', { name: 'The earlier ones' }).click();
  await expect(first).toContainText('9.3');
  await enterTime(page, 0, '8', '5');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect.poll(() => results.map(({ Value }) => Value)).toEqual(['8.5', '8.6']);
});

/** Until the next one. */
async function endLogin(page: Page, sandbox: Sandbox) {
  sandbox.expireTokens();
  await page.reload();
  await expect(page.getByRole('button', { name: 'Login' })).toBeVisible();
}

test("another login has the teacher's new schools, and an older one until its results are sent", async ({
  page,
  sandbox,
}) => {
  const mapped = { AssiSchlId: 4202, AssiSchlName: 'A new school', MapedClsSec: '8-A-30' };
  const [older, newer] = [/Poonthottam/, 'A new school'].map((name) => page.getByRole('button', { name }));
  await enter(page);
  await download(page);
  await openEvent(page, '50m Run');
  await page.locator('app-action').getByRole('button', { name: 'Sync' }).click();
  await enterTime(page, 0, '8', '5');
  await open(page, '/tabs/sync-schoollist');
  await expect(older).toBeVisible();
  expect(sandbox.requests.filter(({ path }) => path.endsWith('/TechMapSchlClsSecSteth'))).toHaveLength(1);
  await endLogin(page, sandbox);

  await enter(page);
  for (let i = 0; i < 2; i++)
    sandbox.answerNext('/TechMapSchlClsSecSteth', { body: { dataStatus: true, result: [mapped] } });
  await open(page, '/tabs/sync-schoollist');
  await expect(newer).toBeVisible();
  await older.click();
  await expect(page.getByRole('button', { name: /Std$/ })).toHaveCount(1); // no other class waits for anything
  await page.getByRole('button', { name: 'VII Std', exact: true }).click();
  await page.getByRole('button', { name: 'B Section' }).click();
  await page.getByRole('button', { name: '50m Run' }).click();
  await page.getByRole('button', { name: 'Save' }).click();
  await message(page, SAVED);
  await open(page, '/tabs/sync-schoollist');
  await expect(newer).toBeVisible();
  await expect(older).toHaveCount(0);
});

test('another login has the pupils of the new school year, in every event, and Sync those who join later', async ({
  page,
  sandbox,
}) => {
  const { results, schools } = sandbox.of(batteryTest);
  const [first, second, ...others] = schools[0].pupils.filter(
    (pupil) => pupil.class_studying_id === 7 && pupil.class_section === 'B',
  );
  await enter(page);
  await download(page);
  for (const event of ['Long Jump', '50m Run']) {
    await openEvent(page, event);
    await page.locator('app-action').getByRole('button', { name: 'Sync' }).click();
    await expect(pupils(page)).toHaveCount(17);
  }
  await enterTime(page, 0, '8', '5');
  await endLogin(page, sandbox);
  for (const pupil of [second, ...others]) pupil.class_studying_id = 8;
  Object.assign(first, { id: 990001, unique_id_no: 990001, name: 'New Child' });

  await enter(page);
  await openEvent(page, 'Long Jump');
  await expect(pupils(page)).toHaveText([/New Child/]);
  await openEvent(page, '50m Run');
  await expect(pupils(page)).toHaveCount(2); // with the one whose result isn't sent
  await expect(page.getByText('New Child')).toBeVisible();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect.poll(() => results.map(({ Value }) => Value)).toEqual(['8.5']);
  await expect(pupils(page)).toHaveText([/New Child/]);

  Object.assign(second, { class_studying_id: 7, id: 990002, unique_id_no: 990002, name: 'Newer Child' });
  await page.getByRole('button', { name: 'Sync' }).click();
  await expect(page.getByText('Newer Child')).toBeVisible();
});

test('a failed sync takes nothing away', async ({ page, sandbox }) => {
  await enter(page);
  await download(page);
  await openEvent(page, 'Long Jump');
  await page.locator('app-action').getByRole('button', { name: 'Sync' }).click();
  await pupils(page).nth(0).locator('.pupil').click();
  await page.getByLabel('Meter', { exact: false }).first().click();
  await page.getByText('3', { exact: true }).click();
  await page.getByLabel('Centimeter').fill('5');
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(pupils(page).nth(0)).toContainText('3.05');
  sandbox.answerNext('/SprtsSveScrGetByEvtId', 'drop');
  await page.getByRole('button', { name: 'Sync' }).click();
  await message(page, 'Unable to connect');
  await goBack(page);
  await page.getByRole('button', { name: 'Long Jump' }).click();
  await expect(pupils(page).nth(0)).toContainText('3.05');
});

test('the questionnaire opens the sports pages, and is stored once', async ({ page, sandbox }) => {
  await enter(page);
  await page.getByRole('button', { name: 'Sports', exact: true }).click();
  await page.getByRole('button', { name: 'Save' }).click();
  await message(page, 'Please fill all required fields');
  await page.getByRole('radio', { name: 'Yes' }).click();
  await expect(page.getByText('4: Please mention')).toBeVisible();
  await page.getByRole('radio', { name: 'No' }).click();
  await page.getByLabel('Which sports or game').fill('Kabaddi');
  await page.getByLabel('Please mention').fill('District team');
  await goBack(page);
  await expect(page.getByText('Leave this page?')).toBeVisible();
  await page.getByRole('button', { name: 'Cancel' }).click();
  sandbox.answerNext('/PetTchrDtls', 'lose');
  await page.getByRole('button', { name: 'Save' }).click();
  await message(page, 'Unable to connect');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page).toHaveURL(/sports-dashboard/);
  expect(sandbox.requests.filter(({ path }) => path.endsWith('/PetTchrDtls'))).toHaveLength(1);
  expect(Object.values(sandbox.of(batteryTest).profiles)).toMatchObject([
    { WrkngIntrst: '2', SportsSpclztn: 'Kabaddi' },
  ]);
});
