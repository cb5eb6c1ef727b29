import type { Page } from '@playwright/test';
import { schools } from '../sandbox/core/school.ts';
import { screening } from '../sandbox/health/screening.ts';
import { expect, goBack, logIn, open, pressBack, START, test } from './app.ts';

const TEACHER = '1002'; // a woman, of classes 1 to 5

async function openHealth(page: Page, login = TEACHER) {
  await logIn(page, login);
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'Health & Well-being' }).click();
  await expect(page.getByRole('button', { name: 'Resources' })).toBeVisible();
}

async function openSection(page: Page, road: string, classId: string, section: string) {
  await page.getByRole('button', { name: road }).click();
  await page.getByRole('button', { name: `${classId} Std`, exact: true }).click();
  await page.getByRole('button', { name: `${section} Section`, exact: true }).click();
}

const next = (page: Page) => page.getByRole('button', { name: 'Next', exact: true }).click();
const submit = (page: Page) => page.getByRole('button', { name: 'Submit', exact: true }).click();

/** A photo whose content tells which one it is. */
async function choosePhoto(page: Page, question: string, content: string) {
  const choosing = page.waitForEvent('filechooser');
  await page.getByRole('group', { name: question }).getByRole('button', { name: 'Gallery' }).click();
  await (await choosing).setFiles({ name: `${content}.1.jpg`, mimeType: 'image/jpeg', buffer: Buffer.from(content) });
}

const hasPhoto = (page: Page, question: string) =>
  expect(page.getByRole('group', { name: question }).getByRole('button', { name: 'Delete' })).toBeVisible();

async function addPhoto(page: Page, question: string, content: string) {
  await choosePhoto(page, question, content);
  await hasPhoto(page, question);
}

const yes = (page: Page, question: string) =>
  page.getByRole('radiogroup', { name: question }).getByRole('radio', { name: 'Yes' }).click();

/** All four pages, with cavities and a rash: a photo of each. */
async function screen(page: Page, pupil: string, afterHome?: () => Promise<void>) {
  await page.getByRole('button', { name: pupil }).click();
  await page.getByRole('radio', { name: 'Yes, screen now' }).click();
  await afterHome?.();
  await next(page);
  await yes(page, 'Red eyes');
  await page.getByRole('button', { name: 'Where is the child sent' }).click();
  await page.getByRole('option', { name: 'Eye camp' }).click();
  await next(page);
  await page.getByRole('textbox', { name: 'Height' }).fill('128');
  await page.getByRole('textbox', { name: 'Weight' }).fill('25');
  await expect(page.getByRole('textbox', { name: 'BMI' })).toHaveValue('15.26');
  await next(page);
  await page.getByRole('button', { name: 'Teeth' }).click();
  await yes(page, 'Cavities');
  await addPhoto(page, 'Photo of the teeth', `teeth of ${pupil}`);
  await expect(page.getByRole('textbox', { name: 'Brushes' })).toHaveValue('2'); // as proposed
  await page.getByRole('button', { name: 'Skin' }).click();
  await yes(page, 'Rash');
  await addPhoto(page, 'Photo of the skin', `skin of ${pupil}`);
  await page.getByRole('button', { name: 'Deworming' }).click();
  await page.getByRole('option', { name: 'Given today' }).click();
  await submit(page);
}

const counts = (page: Page) => page.locator('.ion-page:not(.ion-page-hidden) dd').allTextContents();

test('a teacher finds the pupils to screen, of own classes and of assigned ones, also without network', async ({
  page,
  sandbox,
}) => {
  await openHealth(page);
  const arrive = sandbox.hold('HealthScrngStdntGet');
  await openSection(page, 'Health Screening', 'III', 'A');
  await expect.poll(() => counts(page)).toEqual(['17', '', '']); // not yet known
  arrive();
  await expect.poll(() => counts(page)).toEqual(['17', '15', '2']);
  await page.getByRole('button', { name: 'View Student List' }).click();
  await expect(page.getByRole('listitem').filter({ hasText: 'Screened' })).toHaveCount(2);
  await expect(page.getByRole('link', { name: 'Call' }).first()).toHaveAttribute('href', /^tel:5\d{9}$/);

  await page.getByRole('button', { name: 'Gomathi S' }).click();
  await expect(page.getByRole('heading', { name: 'Health Screening' })).toBeVisible();
  await pressBack(page); // to the list, the counts, the sections, the classes and the hub
  await expect(page.getByRole('heading', { name: 'Students List' })).toBeVisible();
  await pressBack(page);
  await expect(page.getByRole('heading', { name: 'Health Dashboard' })).toBeVisible();
  await pressBack(page);
  await expect(page.getByRole('button', { name: 'A Section' })).toBeVisible();
  await pressBack(page);
  await expect(page.getByRole('button', { name: 'III Std', exact: true })).toBeVisible();
  await pressBack(page);

  const classes = page.getByRole('button', { name: /Std$/ });
  await page.getByRole('button', { name: 'Other Class Screening' }).click();
  await expect(classes).toHaveText([/IX/, /VI/]); // as assigned
  await page.getByRole('button', { name: 'VI Std' }).click();
  await expect(page.getByRole('button', { name: /Section$/ })).toHaveText([/A/, /B/]);
  await page.getByRole('button', { name: 'A Section' }).click();
  await expect.poll(() => counts(page)).toEqual(['17', '15', '2']);
  await page.context().setOffline(true);
  await goBack(page);
  await page.getByRole('button', { name: 'A Section' }).click();
  await expect.poll(() => counts(page)).toEqual(['17', '15', '2']);
});

test('who has no classes, or none to screen, is told and led on', async ({ page, sandbox }) => {
  await openHealth(page, '1003');
  sandbox.answerNext('AssignTechScreen', { status: 500 });
  await page.getByRole('button', { name: 'Other Class Screening' }).click();
  const again = page.getByRole('button', { name: 'Try again' });
  await expect(again).toBeVisible();
  await page.context().setOffline(true);
  await again.click();
  await expect(page.getByText(/^Internet not available/)).toBeVisible();
  await page.context().setOffline(false);
  await again.click();
  await expect(page.getByText('No Data Found').first()).toBeVisible();

  await open(page, '/tabs/health-studentlist?data={');
  await expect(page.getByText('No Data Found').last()).toBeVisible();
  await open(page, '/tabs/health-dashboards');
  await open(page, '/tabs/health-studentlist?class=12&section=A');
  await expect(page.getByText('Please Sync Student List')).toBeVisible();
  await expect(page).toHaveURL(/sync-settings/);
});

test("the school's own login is sent to fetch its classes, and pre-primary classes aren't screened", async ({
  page,
}) => {
  await openHealth(page, '90010200301');
  await page.getByRole('button', { name: 'Other Class Screening' }).click();
  await page.getByRole('button', { name: 'LKG Std' }).click();
  await expect(page.getByText('Invalid Class')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Resources' })).toBeVisible();
  await page.getByRole('button', { name: 'Health Screening' }).click();
  await page.getByRole('button', { name: 'III Std', exact: true }).click();
  await page.getByRole('button', { name: 'A Section' }).click();
  await expect(page.getByText('Class Teacher Not Found').first()).toBeVisible();
});

test('a class is screened with and without network, and every photo arrives at its answer', async ({
  page,
  sandbox,
}) => {
  const row = (pupil: string) => page.getByRole('listitem').filter({ hasText: pupil });
  const sync = (pupil: string) => row(pupil).getByRole('button', { name: 'Sync' });
  const arrived = (pupil: string) => {
    const [school] = sandbox.of(schools);
    const { id } = school.pupils.find((own) => own.name === pupil && own.class_studying_id === 3)!;
    const saved = sandbox.of(screening).screenings.get(String(id));
    const answer = (Qid: number) => saved?.answers.find((own) => own.Qid === Qid)?.ResChar;
    const photo = (Qid: number) => String(sandbox.storage.get(String(answer(Qid)))?.content);
    return saved && { times: saved.times, answers: [5, 13, 16, 30].map(answer), photos: [photo(31), photo(37)] };
  };
  const whole = (pupil: string) => ({
    ...{ times: 1, answers: ['1', '3', '15.26', '1'], photos: [`teeth of ${pupil}`, `skin of ${pupil}`] },
  });
  await openHealth(page);
  await openSection(page, 'Health Screening', 'III', 'A');
  await page.getByRole('button', { name: 'View Student List' }).click();

  await screen(page, 'Gomathi S');
  await expect(page.getByText('Health Details Saved Successfully')).toBeVisible();
  await expect(row('Gomathi S')).toContainText('Screened');
  expect(arrived('Gomathi S')).toEqual(whole('Gomathi S'));

  await screen(page, 'Devi P', () => page.context().setOffline(true));
  await expect(page.getByText('Data Stored in Local')).toBeVisible();
  await expect(row('Devi P')).toContainText('Screened');
  await sync('Devi P').click();
  await expect(page.getByText('No Internet')).toBeVisible();
  await page.context().setOffline(false);
  expect(arrived('Devi P')).toBeUndefined();

  sandbox.answerNext('resource-preurl', { body: {} });
  await sync('Devi P').click();
  await expect(page.getByText('Error in Uploading File please try again')).toBeVisible();
  sandbox.answerNext('HealthScrnSave', { body: { dataStatus: false, message: 'Not today' } });
  await sync('Devi P').click();
  await expect(page.getByText('Local Files Uploaded Successfully')).toBeVisible();
  await expect(page.getByText('Not today')).toBeVisible();
  sandbox.answerNext('HealthScrnSave', 'drop');
  await sync('Devi P').click();
  await expect(page.getByText(/^Unable to connect/)).toBeVisible();
  expect(arrived('Devi P')).toBeUndefined();
  await page.getByRole('button', { name: 'Refresh' }).click(); // the server doesn't know the pupil yet
  await sync('Devi P').click();
  await expect(page.getByText('Health Details Saved Successfully')).toBeVisible();
  await expect(sync('Devi P')).toHaveCount(0);
  await expect.poll(() => arrived('Devi P')).toEqual(whole('Devi P'));
  expect([...sandbox.storage.keys()].filter((key) => /^(teeth|skin)/.test(key))).toHaveLength(4);
});

test('a screening that the server refuses stays in the form, and its photos go once', async ({ page, sandbox }) => {
  await openHealth(page);
  await openSection(page, 'Health Screening', 'III', 'A');
  await page.getByRole('button', { name: 'View Student List' }).click();
  const uploads = () => [...sandbox.storage.keys()].filter((key) => /^(teeth|skin)/.test(key)).length;

  sandbox.answerNext('resource-preurl', 'drop'); // the photo waits in the answer
  sandbox.answerNext('HealthScrnSave', { body: { dataStatus: false, message: 'Not today' } });
  await screen(page, 'Gomathi S');
  await expect(page.getByText('Not today')).toBeVisible();
  expect(uploads()).toBe(2);
  await page.getByRole('button', { name: 'Previous' }).click();
  await expect(page.getByRole('textbox', { name: 'Height' })).toHaveValue('128');
  await next(page);
  await submit(page);
  await expect(page.getByText('Health Details Saved Successfully')).toBeVisible();
  expect(uploads()).toBe(2);
});

test('what a late refusal has turned down opens again, and counts as not submitted', async ({ page, sandbox }) => {
  await page.clock.install();
  await openHealth(page);
  await openSection(page, 'Health Screening', 'III', 'A');
  await page.getByRole('button', { name: 'View Student List' }).click();
  const choice = page.getByRole('radio', { name: 'The parents do not agree' });
  // One was screened before, the other one wasn't.
  for (const name of ['Kavitha S', 'Gomathi S']) {
    const pupil = page.getByRole('button', { name }).first();
    await pupil.click();
    await choice.click();
    sandbox.answerNext('HealthScrnSave', { body: { dataStatus: false, message: 'Not today' } });
    const release = sandbox.hold('HealthScrnSave');
    await submit(page);
    await expect.poll(() => sandbox.requests.at(-1)?.path).toContain('HealthScrnSave');
    await page.clock.fastForward(11_000);
    await expect(pupil).toBeVisible();
    release();
    await expect(page.getByText(`${name}: Not today`)).toBeVisible();
    await expect(page.getByRole('button', { name: `Sync ${name}` })).toHaveCount(0);
    // A server that is busy then has lost nothing.
    sandbox.answerNext('GetStudHealthScrn', { body: { dataStatus: false, message: 'Busy' } });
    await pupil.click();
    await expect(choice).toBeChecked();
    await submit(page);
    await expect(page.getByText('Health Details Saved Successfully').last()).toBeVisible();
    await expect(pupil).toBeVisible();
  }
});

test('earlier answers that a busy server did not show are not overwritten unasked', async ({ page, sandbox }) => {
  await openHealth(page);
  await openSection(page, 'Health Screening', 'III', 'A');
  await page.getByRole('button', { name: 'View Student List' }).click();
  const pupil = page.getByRole('button', { name: 'Kavitha S' }).first();
  for (const choice of ['The earlier ones', 'The new ones']) {
    sandbox.answerNext('GetStudHealthScrn', { body: { dataStatus: false, message: 'Busy' } });
    await pupil.click();
    await page.getByRole('radio', { name: 'The parents do not agree' }).click();
    await submit(page);
    await page.getByRole('button', { name: choice }).click();
    await expect(pupil).toBeVisible();
  }
  await expect(page.getByText('Health Details Saved Successfully')).toBeVisible();
  expect(sandbox.requests.filter(({ path }) => path.endsWith('/HealthScrnSave'))).toHaveLength(1);
});

test('a pupil who was screened before is never shown as a new one', async ({ page, sandbox }) => {
  await openHealth(page);
  sandbox.answerNext('HealthScrngStdntGet', { status: 500 }); // this device doesn't know it
  await openSection(page, 'Health Screening', 'III', 'A');
  await page.getByRole('button', { name: 'View Student List' }).click();
  sandbox.answerNext('GetStudHealthScrn', { status: 500 });
  await page.getByRole('button', { name: 'Kavitha S' }).click();
  await expect(page.getByRole('button', { name: 'Try again' })).toBeVisible();
  await goBack(page);

  sandbox.answerNext('GetStudHealthScrn', { status: 500 });
  await page.getByRole('button', { name: 'Kavitha S' }).click();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByRole('radio', { name: 'Yes, screen now' })).toBeChecked();
  await next(page);
  await expect(page.getByRole('radiogroup', { name: 'third line' }).getByRole('radio', { name: 'Yes' })).toBeChecked();
  await yes(page, 'Squint');
  await next(page);
  await expect(page.getByRole('textbox', { name: 'Height' })).toHaveValue('131.5');

  // What was entered stays, also when the questions are fetched anew.
  await page.getByRole('textbox', { name: 'Height' }).fill('133');
  await page.getByRole('button', { name: 'Sync' }).last().click();
  await expect(page.getByRole('radio', { name: 'Yes, screen now' })).toBeChecked();
  await next(page);
  await expect(page.getByRole('radiogroup', { name: 'Squint' }).getByRole('radio', { name: 'Yes' })).toBeChecked();
  await next(page);
  await expect(page.getByRole('textbox', { name: 'Height' })).toHaveValue('133');
  await goBack(page);
  await page.getByRole('button', { name: 'Yes', exact: true }).click(); // leaves what isn't submitted
  await expect(page.getByRole('heading', { name: 'Students List' })).toBeVisible();
});

test('what another phone has saved meanwhile is shown, not overwritten, and a refusal is no missing network', async ({
  page,
  otherPhone,
  sandbox,
}) => {
  const choice = (phone: Page, name: string) => phone.getByRole('radio', { name });
  for (const phone of [page, otherPhone]) {
    await openHealth(phone);
    await openSection(phone, 'Health Screening', 'III', 'A');
    await phone.getByRole('button', { name: 'View Student List' }).click();
  }
  for (const pupil of ['Kavitha S', 'Gomathi S']) {
    for (const phone of [page, otherPhone]) {
      await phone.getByRole('button', { name: pupil }).click();
      await choice(phone, 'The parents do not agree').click();
    }
    await choice(otherPhone, 'Absent').click();
    await submit(otherPhone);
    await expect(otherPhone.getByRole('listitem').filter({ hasText: pupil })).toContainText('Screened');
    await submit(page);
    await expect(page.getByText('Saved from another phone meanwhile')).toBeVisible();
    await expect(choice(page, 'Absent')).toBeChecked();
    await goBack(page);
  }
  // A screening that waited, since nobody could tell what the server has: who has made it decides.
  const noLine = () => page.context().setOffline(true);
  const lostReading = () => sandbox.answerNext('GetStudHealthScrn', 'drop');
  for (const [pupil, fail] of [['Devi P', noLine] as const, ['Mugilan V', lostReading] as const]) {
    const row = page.getByRole('listitem').filter({ hasText: pupil });
    for (const phone of [page, otherPhone]) {
      await phone.getByRole('button', { name: pupil }).first().click();
      await choice(phone, 'The parents do not agree').click();
    }
    await choice(otherPhone, 'Absent').click();
    await submit(otherPhone);
    await expect(otherPhone.getByRole('listitem').filter({ hasText: pupil })).toContainText('Screened');
    await fail();
    await submit(page);
    await expect(page.getByText('Data Stored in Local')).toBeVisible();
    await page.context().setOffline(false);
    await row.getByRole('button', { name: 'Sync' }).click();
    await page.getByRole('button', { name: 'Those of the other phone' }).click();
    await expect(row.getByRole('button', { name: 'Sync' })).toHaveCount(0);
    await row.getByRole('button', { name: pupil }).first().click();
    await expect(choice(page, 'Absent')).toBeChecked();
    await goBack(page);
  }
  sandbox.answerNext('HealthScrngStdntGet', { body: { dataStatus: false, message: 'The lists are being made' } });
  await page.getByRole('button', { name: 'Refresh' }).click();
  await expect(page.getByText('The lists are being made')).toBeVisible();
});

test('what was begun opens again, also when the server has an empty record or nobody who is screened', async ({
  page,
  sandbox,
}) => {
  const { screenings } = sandbox.of(screening);
  screenings.clear();
  await openHealth(page);
  await openSection(page, 'Health Screening', 'III', 'A');
  await expect.poll(() => counts(page)).toEqual(['17', '17', '0']);
  await page.getByRole('button', { name: 'View Student List' }).click();
  for (const pupil of ['Gomathi S', 'Devi P']) {
    await page.getByRole('button', { name: pupil }).click();
    await page.getByRole('radio', { name: 'Yes, screen now' }).click();
    await next(page);
    await yes(page, 'Squint');
    await goBack(page);
    await page.getByRole('button', { name: pupil }).click();
    await expect(page.getByRole('radio', { name: 'Yes, screen now' })).toBeChecked();
    await next(page);
    await expect(page.getByRole('radiogroup', { name: 'Squint' }).getByRole('radio', { name: 'Yes' })).toBeChecked();
    await goBack(page);
  }
});

test('the answers of a new pupil outlast an app that the phone has closed', async ({ page }) => {
  await openHealth(page);
  await openSection(page, 'Health Screening', 'III', 'A');
  await page.getByRole('button', { name: 'View Student List' }).click();
  await page.getByRole('button', { name: 'Gomathi S' }).click();
  await page.getByRole('radio', { name: 'Yes, screen now' }).click();
  await page.evaluate(() => {
    Object.defineProperty(document, 'hidden', { value: true });
    document.dispatchEvent(new Event('visibilitychange'));
  });
  await page.waitForTimeout(500);
  await page.goto(START);
  await page.getByRole('button', { name: 'Health & Well-being' }).click();
  await openSection(page, 'Health Screening', 'III', 'A');
  await page.getByRole('button', { name: 'View Student List' }).click();
  await page.getByRole('button', { name: 'Gomathi S' }).click();
  await expect(page.getByRole('radio', { name: 'Yes, screen now' })).toBeChecked();
});

test('a screening outlasts a login that ends while it is sent, but not the list of assigned classes', async ({
  page,
  sandbox,
}) => {
  const pupil = page.getByRole('listitem').filter({ hasText: 'Gomathi S' });
  const toPupils = async (assigned: RegExp[]) => {
    await openHealth(page);
    await page.getByRole('button', { name: 'Other Class Screening' }).click();
    await expect(page.getByRole('button', { name: /Std$/ })).toHaveText(assigned);
    await goBack(page);
    await openSection(page, 'Health Screening', 'III', 'A');
    await page.getByRole('button', { name: 'View Student List' }).click();
  };
  await toPupils([/IX/, /VI/]);
  await page.getByRole('button', { name: 'Gomathi S' }).click();
  await page.getByRole('radio', { name: 'Absent' }).click();
  sandbox.of(screening).assigned[TEACHER] = ['8-A'];
  sandbox.expireTokens();
  await submit(page);
  await expect(page.getByRole('button', { name: 'Login' })).toBeVisible();
  await toPupils([/VIII/]);
  await pupil.getByRole('button', { name: 'Sync' }).click();
  await expect(page.getByText('Health Details Saved Successfully')).toBeVisible();
  await expect(pupil.getByRole('button', { name: 'Sync' })).toHaveCount(0);
});

test('what was entered for a new pupil outlasts a login that ends', async ({ page, sandbox }) => {
  const absent = page.getByRole('radio', { name: 'Absent' });
  const toPupil = async () => {
    await openHealth(page);
    await openSection(page, 'Health Screening', 'III', 'A');
    await page.getByRole('button', { name: 'View Student List' }).click();
    await page.getByRole('button', { name: 'Gomathi S' }).click();
  };
  await toPupil();
  await absent.click();
  sandbox.answerNext('health24_quest_master', { status: 401 });
  await page.getByRole('button', { name: 'Sync' }).click();
  await expect(page.getByRole('button', { name: 'Login' })).toBeVisible();
  await toPupil();
  await expect(absent).toBeChecked();
});

test('changed answers are asked about, also when the list did not know of the screening', async ({ page, sandbox }) => {
  await openHealth(page);
  sandbox.answerNext('HealthScrngStdntGet', { status: 500 });
  await openSection(page, 'Health Screening', 'III', 'A');
  await page.getByRole('button', { name: 'View Student List' }).click();
  await page.getByRole('button', { name: 'Kavitha S' }).click();
  await expect(page.getByRole('radio', { name: 'Yes, screen now' })).toBeChecked();
  await next(page);
  await yes(page, 'Squint');
  await goBack(page);
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(page.getByRole('radiogroup', { name: 'Squint' }).getByRole('radio', { name: 'Yes' })).toBeChecked();
});

test('what was entered for a new pupil is there again after the back arrow', async ({ page, sandbox }) => {
  await openHealth(page);
  await openSection(page, 'Health Screening', 'III', 'A');
  await page.getByRole('button', { name: 'View Student List' }).click();
  const toLastPage = async () => {
    await next(page);
    await expect(page.getByRole('radiogroup', { name: 'Red eyes' })).toBeVisible();
    await next(page);
    await expect(page.getByRole('textbox', { name: 'Height' })).toBeVisible();
    await page.getByRole('textbox', { name: 'Height' }).fill('128');
    await page.getByRole('textbox', { name: 'Weight' }).fill('25');
    await next(page);
  };
  await page.getByRole('button', { name: 'Gomathi S' }).click();
  await page.getByRole('radio', { name: 'Yes, screen now' }).click();
  await toLastPage();
  const missing = page.getByRole('button', { name: 'Vaccinations' });
  await missing.click();
  for (const name of ['Tetanus', 'Polio']) await page.getByRole('option', { name }).click();
  await page.getByRole('button', { name: 'Ok', exact: true }).click();
  await expect(missing).toContainText(/Tetanus.*Polio/);
  await page.getByRole('button', { name: 'Teeth' }).click();
  await yes(page, 'Cavities');
  const arrive = sandbox.hold('resource-preurl');
  await choosePhoto(page, 'Photo of the teeth', 'teeth');
  await expect(page.getByRole('progressbar', { name: 'Uploading' })).toBeVisible();

  await goBack(page);
  await page.getByRole('alertdialog').getByRole('button', { name: 'Yes' }).click(); // the photo is on its way
  arrive();
  await page.getByRole('button', { name: 'Gomathi S' }).click();
  await toLastPage();
  await expect(missing).toContainText(/Tetanus.*Polio/);
  await page.getByRole('button', { name: 'Teeth' }).click();
  await hasPhoto(page, 'Photo of the teeth');
});

test('pupils to screen wait for the lists of the school', async ({ page, sandbox }) => {
  await logIn(page, TEACHER);
  await page.getByRole('button', { name: 'Close' }).click();
  const arrive = sandbox.hold('attendanceapp_version_info');
  await page.getByRole('button', { name: 'Health & Well-being' }).click();
  await openSection(page, 'Other Class Screening', 'VI', 'A');
  await expect(page.getByRole('heading', { name: 'Health Dashboard' })).toBeVisible();
  arrive();
  await expect.poll(() => counts(page)).toEqual(['17', '15', '2']);
});
