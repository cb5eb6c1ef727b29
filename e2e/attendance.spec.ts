import type { Page } from '@playwright/test';
import type { AttendanceSummary } from '../src/app/core/api/attendance.ts';
import { internship } from '../sandbox/attendance/internship.ts';
import { marks } from '../sandbox/attendance/marks.ts';
import { schoolDays } from '../sandbox/attendance/school-day.ts';
import { schools } from '../sandbox/core/school.ts';
import { day } from '../sandbox/department/dates.ts';
import type { Row } from '../sandbox/department/room.ts';
import { expect, goBack, leaveSaving, logIn, lookAtSettings, open, pickDay, test, type Sandbox } from './app.ts';

const HEAD_MASTER = '1001';
/** A school that has not declared its day yet. */
const SCHOOL = '90010200302';

const shown = (day: string) => day.split('-').reverse().join('-');
/** What it tells of may take a while. */
const toast = (page: Page, text: string) =>
  expect(page.locator('ion-toast').getByText(text)).toBeVisible({ timeout: 15_000 });
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });

async function openTile(page: Page, login: string, tile: string) {
  await logIn(page, login);
  await button(page, 'Close').click();
  await button(page, tile).click();
}

/** From the dashboard to the classes with free-place pupils, with today's status and the lists on the device. */
async function openClasses(page: Page) {
  await openTile(page, HEAD_MASTER, 'RTE Attendance');
  await toast(page, "Please Sync Today's Status");
  await expect(page.getByText('Fully Working')).toBeVisible();
  await goBack(page);
  await button(page, 'RTE Attendance').click();
  await toast(page, 'Please Sync Student List');
  await button(page, 'Sync').last().click();
  await toast(page, 'Student List Stored Locally');
}

async function openSection(page: Page, classLabel: string, section: string) {
  await button(page, new RegExp(`^${classLabel} Std`)).click();
  await button(page, new RegExp(`^${section} Section`)).click();
  await expect(page.getByRole('heading', { name: 'Student Attendance' })).toBeVisible();
  await expect(button(page, /^[PA]$/).first()).toBeVisible();
}

/** The free-place pupils of class V, section A. */
const pupilsOfV = (sandbox: Sandbox) =>
  sandbox
    .of(schools)[0]
    .pupils.filter((pupil) => pupil.rte && pupil.class_studying_id === 5 && pupil.class_section === 'A');

/** As by another phone. */
function markAbsent(sandbox: Sandbox, { user_id }: Row) {
  const { marks: stored } = sandbox.of(marks);
  const known = [...stored.values()].find(({ ATT_ESK }) => ATT_ESK.startsWith('RTE'))!;
  const key = `RTE#${day()}#1#${user_id}`;
  const absent = { ...known, ATT_ESK: key, ATT_EPK1: 'SCH#4101#5', CLASS: '5', SECTION: 'A', PRST_ABST: '2' };
  stored.set(`SCH#4101 ${key}`, absent);
}

test('a school declares its day once', async ({ page, sandbox }) => {
  await openTile(page, SCHOOL, 'Today’s Status');
  await button(page, 'Save').click();
  await toast(page, 'Please select is this school working today');
  await page.getByRole('radio', { name: 'Partially Working' }).click();
  await page.getByRole('checkbox', { name: 'LKG', exact: true }).click();
  await button(page, /^Reason for partially working/).click();
  await page.getByRole('option', { name: 'Rain' }).click();
  await lookAtSettings(page);

  sandbox.answerNext('graphql/endpoint5', { status: 500, body: {} });
  await button(page, 'Save').click();
  await toast(page, 'Unable to connect to the server. Please try after some time.');
  sandbox.answerNext('graphql/endpoint5', { body: { data: { getAttendanceschoolopen: null } } });
  sandbox.answerNext('graphql/endpoint5', { body: { errors: [{ message: 'Today is a government holiday' }] } });
  await button(page, 'Save').click();
  await toast(page, 'Today is a government holiday');
  await goBack(page);
  await expect(page.getByRole('alertdialog')).toContainText('not submitted yet');
  await button(page, 'Cancel').click();
  await button(page, 'Save').click();
  await toast(page, 'Today Status Saved Successfully');
  expect(sandbox.of(schoolDays).get(`4102#${day()}`)).toMatchObject({ partial_yn: '3', reason: '3', lkg: 1, c1: 2 });

  await page.context().setOffline(true);
  await button(page, 'Today’s Status').click();
  await expect(page.getByText('Rain', { exact: true })).toBeVisible();
  await expect(page.getByRole('checkbox', { name: 'LKG', exact: true })).toBeChecked();
  await expect(button(page, 'Save')).toHaveCount(0);
});

test('a declaration whose answer got lost opens attendance, and another phone shows it', async ({
  page,
  otherPhone,
  sandbox,
}) => {
  const phones = [page, otherPhone];
  for (const phone of phones) {
    await openTile(phone, SCHOOL, 'Today’s Status');
    await expect(phone.getByRole('radio')).toHaveCount(3);
  }
  await page.getByRole('radio', { name: 'Fully Working' }).click();
  await page.route(/graphql\/endpoint5/, async (route) => {
    const isDeclaration = route.request().postData()?.includes('mutation');
    if (!isDeclaration) return route.continue();
    await route.fetch();
    return route.abort();
  });
  await button(page, 'Save').click();
  await toast(page, 'Today Status Saved Successfully');
  await button(page, 'RTE Attendance').click();
  await toast(page, 'Please Sync Student List');

  await otherPhone.getByRole('radio', { name: 'Fully Working' }).click();
  await button(otherPhone, 'Save').click();
  await toast(otherPhone, 'Already Data Saved');
  await expect(button(otherPhone, 'Save')).toHaveCount(0);
  const declarations = sandbox.requests.filter(({ body }) => body?.query?.startsWith('mutation createAttendance'));
  expect(declarations).toHaveLength(1);
});

test('marks taken without network are sent later, each of them once', async ({ page, sandbox }) => {
  const pupils = pupilsOfV(sandbox);
  const sent = () => sandbox.requests.filter(({ path }) => path.endsWith('graphql/default')).length;
  const arrived = () => [...sandbox.of(marks).marks.values()].filter((mark) => mark['CLASS'] === '5');

  markAbsent(sandbox, pupils[0]);

  await openClasses(page);
  await openSection(page, 'V', 'A');
  await expect(button(page, 'P')).toHaveCount(pupils.length - 1);
  await page.context().setOffline(true);
  await button(page, 'Save & Sync').click();
  await toast(page, 'Student Attendance Stored Locally.Once You Got Internet Please Sync');
  expect(sent()).toBe(0);

  // A fresh list leaves them alone, whatever the store has.
  await page.context().setOffline(false);
  await goBack(page);
  await goBack(page);
  await button(page, 'Sync').click();
  await toast(page, 'Student List Stored Locally');
  await openSection(page, 'V', 'A');

  sandbox.answerNext('graphql/default', { body: { errors: [{ message: 'Busy' }] } });
  await button(page, 'Saved Locally Click to Sync Server').click();
  await toast(page, 'Busy');
  expect(sandbox.of(marks).summaries.size).toBe(0);
  await button(page, 'Saved Locally Click to Sync Server').click();
  await toast(page, 'Student Attendance Status Sync Successfully');

  expect(sent()).toBe(pupils.length + 1);
  expect(arrived()).toHaveLength(pupils.length);
  expect(arrived().filter((mark) => mark['PRST_ABST'] === '2')).toHaveLength(1);
  expect([...sandbox.of(marks).summaries.values()]).toMatchObject([
    { EATT_MON_ESK: `RTE#${day()}#5#A#1`, ETotal: pupils.length, EStuTotalAbsent: 1, EStuTotalNA: 0 },
  ]);

  await button(page, /^V Std/).click();
  await expect(button(page, /^A Section/)).toContainText(`P - ${pupils.length - 1} A - 1`);
  await button(page, /^A Section/).click();
  await button(page, 'Saved Successfully').click();
  await toast(page, 'Already Data Saved');
});

test('a mark that the store refuses, since it has one, counts as it has it', async ({ page, sandbox }) => {
  await openClasses(page);
  await openSection(page, 'V', 'A');
  await button(page, 'P').first().click();
  const name = (await page.getByRole('listitem').last().innerText()).split('\n')[0];
  markAbsent(
    sandbox,
    pupilsOfV(sandbox).find((pupil) => pupil.name === name)!,
  );

  sandbox.answerNext('graphql/default', 'lose'); // that of the first pupil
  await button(page, 'Save & Sync').click();
  await toast(page, 'Saved from another phone meanwhile. Please check.');
  await expect(button(page, 'A')).toHaveCount(2);
  sandbox.answerNext('graphql/endpoint2', 'lose');
  await button(page, 'Saved Locally Click to Sync Server').click();
  await toast(page, 'Student Attendance Sync Successfully');
  await expect.poll(() => sandbox.of(marks).summaries.size).toBe(1);
  await button(page, 'Saved Locally Click to Sync Server').click();
  await toast(page, 'Student Attendance Status Sync Successfully');
  expect([...sandbox.of(marks).summaries.values()]).toMatchObject([{ EStuTotalAbsent: 2 }]);
});

test('a section that is opened again while it is being sent shows what comes of it', async ({ page, sandbox }) => {
  await openClasses(page);
  await openSection(page, 'V', 'A');
  const arrive = sandbox.hold('graphql/default');
  await button(page, 'Save & Sync').click();
  await expect.poll(() => sandbox.requests.at(-1)?.path).toContain('graphql/default');
  await goBack(page);
  await button(page, /^A Section/).click();
  await expect(button(page, 'Saved Locally Click to Sync Server')).toBeVisible();
  arrive();
  await expect(button(page, 'Saved Successfully')).toBeVisible();
});

test('a section that another phone has marked in part, and summed up, can be finished', async ({ page, sandbox }) => {
  await openClasses(page);
  markAbsent(sandbox, pupilsOfV(sandbox)[0]);
  const { summaries } = sandbox.of(marks);
  summaries.set(`SCH#4101 RTE#${day()}#5#A#1`, { ETotal: 1 } as AttendanceSummary);
  await openSection(page, 'V', 'A');
  await button(page, 'Save & Sync').click();
  await toast(page, 'Student Attendance Status Sync Successfully');
  await expect(button(page, 'Saved Successfully')).toBeVisible();
});

test('a lost answer holds up no class that has more marks than the store tells', async ({ page, sandbox }) => {
  const { marks: stored } = sandbox.of(marks);
  const [known] = stored.values();
  for (let i = 0; i < 300; i++) {
    const ATT_ESK = `SMC#${day()}#1#${i}`;
    stored.set(ATT_ESK, { ...known, ATT_ESK, ATT_EPK1: 'SCH#4101#5', CLASS: '5', SECTION: 'C' });
  }
  await openClasses(page);
  await openSection(page, 'V', 'A');
  sandbox.answerNext('graphql/default', 'lose');
  await button(page, 'Save & Sync').click();
  await toast(page, 'Unable to connect to the server');
  await button(page, 'Saved Locally Click to Sync Server').click();
  await toast(page, 'Student Attendance Status Sync Successfully');
});

test('marks outlast a look into the settings, and nobody leaves them by accident', async ({ page }) => {
  await openClasses(page);
  await openSection(page, 'V', 'A');
  await button(page, 'P').nth(1).click();
  await lookAtSettings(page);
  await expect(button(page, 'A')).toHaveCount(1);
  for (const leave of [() => goBack(page), () => button(page, 'Home').click()]) {
    await leave();
    await expect(page.getByRole('alertdialog')).toContainText('not submitted yet');
    await button(page, 'Cancel').click();
    await expect(page.getByRole('alertdialog')).toHaveCount(0);
  }
  await expect(button(page, 'A')).toHaveCount(1);
  await button(page, 'Save & Sync').click();
  await toast(page, 'Student Attendance Status Sync Successfully');
});

test('another login asks for the list of its school anew', async ({ page, sandbox }) => {
  await openClasses(page);
  await expect(button(page, /^V Std/)).toBeVisible();
  for (const pupil of sandbox.of(schools)[0].pupils) if (pupil.class_studying_id === 5) pupil.rte = false;
  sandbox.expireTokens();
  await button(page, 'Sync').click();
  await openTile(page, HEAD_MASTER, 'RTE Attendance');
  await expect(button(page, /^III Std/)).toBeVisible();
  await expect(button(page, /^V Std/)).toHaveCount(0);
});

test('another login sees the figures of its school', async ({ page, sandbox }) => {
  const viewSchool = async (sync: boolean) => {
    await openTile(page, SCHOOL, 'More');
    await page.getByRole('menuitem', { name: 'Settings' }).click();
    if (sync) await button(page, 'Sync School Information').click();
    if (sync) await toast(page, 'School Information Stored Locally');
    await button(page, 'View School Information').click();
  };
  await viewSchool(true);
  const school = sandbox.of(schools)[1];
  await expect(page.getByRole('heading', { name: school.name })).toBeVisible();
  sandbox.expireTokens();
  await page.reload();
  await expect(button(page, 'Login')).toBeVisible();
  const { name } = school;
  school.name = 'Model School, Perunagar';
  sandbox.answerNext('school_info', { body: { dataStatus: false, message: 'Busy' } });
  const asked = page.waitForResponse(/school_info/);
  await viewSchool(false);
  await asked;
  await expect(page.getByRole('heading', { name })).toBeVisible();
  await goBack(page);
  await button(page, 'View School Information').click();
  await expect(page.getByRole('heading', { name: school.name })).toBeVisible();
});

test('a class that does not work today stays closed', async ({ page, sandbox }) => {
  Object.assign(sandbox.of(schoolDays).get(`4101#${day()}`)!, { partial_yn: '3', reason: '1', c1: 2, c2: 1 });
  await openTile(page, HEAD_MASTER, 'Today’s Status');
  await expect(page.getByText('Partially Working', { exact: true })).toBeVisible();
  await goBack(page);
  await button(page, 'RTE Attendance').click();
  await button(page, 'Sync').last().click();
  await button(page, /^I Std/).click();
  await expect(page.getByRole('alertdialog')).toContainText(
    `Your school is marked as Partially Functional for ${shown(day())}.`,
  );
  await button(page, 'OK').click();
  await button(page, /^II Std/).click();
  await expect(button(page, /^A Section/)).toBeVisible();
});

test('after midnight everything starts anew', async ({ page, sandbox }) => {
  const evening = new Date();
  evening.setHours(23, 50);
  await page.clock.install({ time: evening });
  await openClasses(page);
  await openSection(page, 'V', 'A');
  const pupils = await button(page, 'P').count();
  await page.context().setOffline(true);
  await button(page, 'Save & Sync').click();
  await expect(button(page, 'Saved Locally Click to Sync Server')).toBeVisible();
  await page.context().setOffline(false);

  await page.clock.fastForward('20:00');
  await button(page, 'Saved Locally Click to Sync Server').click();
  await toast(page, "Please Sync Today's Status");
  await expect(page.getByText(shown(day(1)))).toBeVisible();
  expect(sandbox.requests.filter(({ path }) => path.endsWith('graphql/default'))).toEqual([]);
  await page.getByRole('radio', { name: 'Fully Working' }).click();
  await button(page, 'Save').click();
  await button(page, 'RTE Attendance').click();

  await openSection(page, 'V', 'A');
  await expect(page.getByRole('alertdialog')).toContainText(`${pupils} marks of ${shown(day())}`);
  await button(page, 'OK').click();
  await button(page, 'Save & Sync').click();
  await toast(page, 'Student Attendance Status Sync Successfully');
  const arrived = [...sandbox.of(marks).marks.values()].filter((mark) => mark['CLASS'] === '5');
  expect(arrived.map(({ EDate, ATT_ESK }) => [EDate, ATT_ESK.split('#')[1]])).toEqual(
    Array(pupils).fill([day(1), day(1)]),
  );
  await openSection(page, 'V', 'A');
  await expect(button(page, 'Saved Successfully')).toBeVisible();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
});

test('a list gives way only to a new one', async ({ page, sandbox }) => {
  await openTile(page, SCHOOL, 'Today’s Status');
  const openSettings = async () => {
    await button(page, 'More').click();
    await page.getByRole('menuitem', { name: 'Settings' }).click();
  };
  const sync = () => button(page, 'Sync School Information').click();
  const school = page.getByRole('heading', { name: 'Government Higher Secondary School, Perunagar' });
  const viewSchool = async () => {
    await button(page, 'View School Information').click();
    await expect(school).toBeVisible();
    await goBack(page);
  };
  await openSettings();
  await button(page, 'View School Information').click();
  await toast(page, 'Please Sync School Information');
  await sync();
  await toast(page, 'School Information Stored Locally');
  await viewSchool();
  sandbox.answerNext('graphql/endpoint9', { body: { errors: [{ message: 'No marks of teachers' }] } });
  await button(page, 'Sync Staff List').click();
  await toast(page, 'No marks of teachers');
  await toast(page, 'Staff List Stored Locally'); // the other groups have theirs

  sandbox.answerNext('school_info', { status: 500, body: {} });
  await sync();
  await toast(page, 'Unable to connect to the server. Please try after some time.');
  await page.context().setOffline(true);
  await sync();
  await toast(page, 'Internet not available, Cross check your internet connectivity and try again');
  await viewSchool();
  await page.context().setOffline(false);

  sandbox.answerNext('school_info', { body: { dataStatus: false, message: 'No such school' } });
  await sync();
  await toast(page, 'No such school');
  await button(page, 'View School Information').click();
  await toast(page, 'Please Sync School Information');
});

test('what the settings have fetched is not asked for again', async ({ page, sandbox }) => {
  const days = sandbox.of(schoolDays);
  days.set(`4102#${day()}`, days.get(`4101#${day()}`)!);
  const asked = () => sandbox.requests.filter(({ path }) => /korva_attd|endpoint5|classsection/.test(path)).length;
  await openTile(page, SCHOOL, 'More');
  await page.getByRole('menuitem', { name: 'Settings' }).click();
  await button(page, "Sync Today's Status").click();
  await button(page, 'Student List').click();
  await expect(page.locator('app-sync-settings ion-icon[name="checkmark"]')).toHaveCount(2);
  const before = asked();
  await goBack(page);
  await button(page, 'Today’s Status').click();
  await expect(page.getByText('Fully Working')).toBeVisible();
  await goBack(page);
  await button(page, 'Health & Well-being').click();
  await button(page, 'Health Screening').click();
  await expect(button(page, /^I Std/)).toBeVisible();
  await open(page, '/tabs/common-classlist');
  await expect(page.getByText('School Name')).toBeVisible();
  await expect(button(page, /^I Std/)).toBeVisible();
  expect(asked()).toBe(before);
});

test('a physical-education teacher goes on to the mapped schools', async ({ page, sandbox }) => {
  await logIn(page, '1004');
  await button(page, 'Close').click();
  await button(page, 'More').click();
  await page.getByRole('menuitem', { name: 'Settings' }).click();
  const card = button(page, 'PET Student List');
  const answer = sandbox.hold('TechMapSchlClsSecSteth');
  await card.click();
  await card.click();
  answer();
  await toast(page, 'PET School List Stored Locally');
  await expect(page).toHaveURL(/sync-petschoollist/);
  expect(sandbox.requests.filter(({ path }) => path.endsWith('TechMapSchlClsSecSteth'))).toHaveLength(1);
});

test.describe('an internship', () => {
  test.use({ permissions: ['geolocation'], geolocation: { latitude: 11.25, longitude: 78.5 } });

  const choose = async (page: Page, field: RegExp, option: string) => {
    await button(page, field).click();
    await page.getByRole('option', { name: option, exact: true }).click();
    await expect(page.locator('ion-modal')).toHaveCount(0);
  };
  const chooseDay = async (page: Page, date?: string) => {
    await button(page, /^Select Visited Date/).click();
    await pickDay(page, date);
  };

  test('is recorded in the forenoon, then in the afternoon', async ({ page, sandbox }) => {
    await openTile(page, '1003', 'VE Internship Attendance');
    await chooseDay(page);
    const late = sandbox.hold('vocStuList');
    await choose(page, /^Select Sub Department/, 'பராமரிப்பு / Maintenance');
    await choose(page, /^Select Sub Department/, 'Assembly');
    late();
    await button(page, 'AN').click();
    await toast(page, 'Please save the FN details');
    await choose(page, /^FN Visit Status/, 'Ongoing');
    await expect(button(page, 'P')).toHaveCount(5);
    await button(page, 'Save').click();
    await toast(page, 'Please fill all the fields');

    for (const present of await button(page, 'P').all()) await present.click();
    await button(page, 'A').first().click();
    await lookAtSettings(page);
    const chooser = page.waitForEvent('filechooser');
    await button(page, 'Gallery').click();
    await (await chooser).setFiles({ name: 'visit.JPG', mimeType: 'image/jpeg', buffer: Buffer.from('photo') });
    sandbox.answerNext('vocAtteUpt', { body: { dataStatus: false, message: 'The visit is locked' } });
    await button(page, 'Save').click();
    await toast(page, 'The visit is locked');
    await expect(button(page, 'A').first()).toHaveAttribute('aria-pressed', 'true');
    sandbox.answerNext('vocAtteUpt', 'lose');
    await button(page, 'Save').click();
    await toast(page, 'Unable to connect to the server');
    sandbox.answerNext('vocStuList', { body: { dataStatus: false, message: 'Busy' } });
    await button(page, 'Save').click();
    await toast(page, 'Busy');
    await expect(button(page, 'A').first()).toHaveAttribute('aria-pressed', 'true');
    const [{ visit_id }] = sandbox.of(internship)[0].departments[0].pupils;
    await button(page, 'Save').click();
    await toast(page, 'Internship attendance saved');

    await button(page, 'AN').click();
    await choose(page, /^AN Visit Status/, 'Cancelled');
    await page.getByLabel('Reason for Cancelled').fill('Heavy rain');
    await button(page, 'Save').click();
    await expect.poll(() => sandbox.requests.filter(({ path }) => path.endsWith('vocAtteUpt')).length).toBe(4);
    const { records } = sandbox.requests.findLast(({ path }) => path.endsWith('vocAtteUpt'))!.body;
    expect(records).toMatchObject({
      id: visit_id,
      ...{ visit_idx_id: 800, visit_date: day(), visit_status_fn: '1', visit_status_an: '3', latitude: 11.25 },
      visit_photo: expect.stringMatching(/jpg$/i),
    });
    expect(records.stuAttendance.map((pupil: any) => pupil.attendance_fn)).toEqual(['2', '1', '1', '1', '1']);
  });

  test('keeps the afternoon that another phone has saved', async ({ page, otherPhone, sandbox }) => {
    const [{ departments }] = sandbox.of(internship);
    for (const phone of [page, otherPhone]) {
      await openTile(phone, '1003', 'VE Internship Attendance');
      await button(phone, /^Select Visited Date/).click();
      await pickDay(phone);
      await choose(phone, /^Select Sub Department/, 'Assembly');
      await choose(phone, /^FN Visit Status/, 'Weekend');
    }
    await button(page, 'Save').click();
    await toast(page, 'Internship attendance saved');
    const { visit_id, id } = departments[0].pupils[0];
    await button(page, 'AN').click();
    await choose(page, /^AN Visit Status/, 'Weekend');
    await button(page, 'Save').click();
    await expect.poll(() => departments[0].pupils[0].visit_status_an).toBe('2');
    await button(otherPhone, 'Save').click();
    await toast(otherPhone, 'Internship attendance saved');
    expect(departments[0].pupils[0]).toMatchObject({ visit_id, id, visit_status_fn: '2', visit_status_an: '2' });

    // The same half of the day: the second one sees what the first has saved.
    await button(page, 'FN').click();
    await expect(button(page, 'FN Visit Status, Weekend')).toBeVisible();
    for (const phone of [otherPhone, page]) {
      await choose(phone, /^FN Visit Status/, 'Cancelled');
      await phone.getByLabel('Reason for Cancelled').fill(phone === page ? 'Rain' : 'Strike');
      await button(phone, 'Save').click();
      await toast(phone, phone === page ? 'Saved from another phone meanwhile' : 'Internship attendance saved');
    }
    await expect(page.getByLabel('Reason for Cancelled')).toHaveValue('Strike');
  });

  test('is one visit, also when its page is left during the save and opened again', async ({ page, sandbox }) => {
    await page.clock.install();
    const [{ departments }] = sandbox.of(internship);
    const saves = () => sandbox.requests.filter(({ path }) => path.endsWith('vocAtteUpt'));
    const record = async (reason: string, arrive?: () => void) => {
      await chooseDay(page);
      await choose(page, /^Select Sub Department/, 'Assembly');
      arrive?.();
      await choose(page, /^FN Visit Status/, 'Cancelled');
      await page.getByLabel('Reason for Cancelled').fill(reason);
      await button(page, 'Save').click();
    };
    await openTile(page, '1003', 'VE Internship Attendance');
    const release = sandbox.hold('vocAtteUpt');
    await record('Strike');
    await expect.poll(saves).toHaveLength(1);
    await leaveSaving(page);
    await button(page, 'VE Internship Attendance').click();
    await record('Rain', release); // the page waits for the save before it
    await expect.poll(() => departments[0].pupils[0].visit_remark_fn).toBe('Rain');
    expect(saves().map(({ body }) => body.records.id)).toEqual(['', departments[0].pupils[0].visit_id]);
  });

  test('of an earlier day can only be read', async ({ page }) => {
    await openTile(page, '1003', 'VE Internship Attendance');
    await chooseDay(page, day(-1));
    await toast(page, 'No visit found on this day.');
    await chooseDay(page, day(-2));
    await choose(page, /^Select Sub Department/, 'Assembly');
    await expect(button(page, 'FN Visit Status, Ongoing')).toBeDisabled();
    await expect(button(page, 'P').first()).toBeDisabled();
    await expect(button(page, 'Save')).toHaveCount(0);
  });
});

test.describe('the calendar', () => {
  test.use({ timezoneId: 'Asia/Kolkata' });

  test('tells who has booked which slot', async ({ page, sandbox }) => {
    await page.clock.setFixedTime(`${day()}T06:00:00Z`);
    const month = (date: string) =>
      new Date(date).toLocaleDateString('en', { month: 'long', year: 'numeric', timeZone: 'UTC' });
    sandbox.answerNext('SchedulingCalendarHM', { status: 500, body: {} });
    await openTile(page, HEAD_MASTER, 'Event Calendar');
    await button(page, 'Try again').click();
    await button(page, `09:00 - 16:00 ${day()}`).click();
    await expect(page.getByRole('alertdialog')).toContainText('9:00:00 AM');
    await button(page, 'OK').click();
    await expect(button(page, 'Slot 1')).toHaveCount(0);

    await page.locator('ion-datetime.datetime-ready .calendar-day-today').click();
    await expect(button(page, 'Slot 1')).toBeEnabled();
    await expect(button(page, 'Slot 2')).toBeDisabled();
    await expect(page.getByText('Science Exhibition')).toBeVisible();

    await expect(page.getByText(month(day()))).toBeVisible();
    await button(page, 'Next month').click();
    await expect(page.getByText('Science Exhibition')).toHaveCount(0);
  });
});
