import type { Page } from '@playwright/test';
import { day } from '../sandbox/department/dates.ts';
import { referrals } from '../sandbox/health/referrals.ts';
import { wellness } from '../sandbox/health/wellness.ts';
import { expect, logIn, open, pickDay, pressBack, test } from './app.ts';

async function openHealth(page: Page) {
  await logIn(page, '1002');
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'Health & Well-being' }).click();
}

async function pick(page: Page, field: string, option: string) {
  await page.getByRole('button', { name: new RegExp(`^${field}, `) }).click();
  await page.getByRole('option', { name: option, exact: true }).click();
}

test('a session is logged once, with those who were present and a photo', async ({ page, sandbox }) => {
  const { sessions } = sandbox.of(wellness);
  const before = sessions.length;
  const present = page.getByRole('region', { name: 'Student Attendance Details' }).locator('dd');
  const submit = page.getByRole('button', { name: 'Submit', exact: true });
  await page.clock.setSystemTime(`${day()}T12:00:00Z`); // the page offers the days of UTC
  await openHealth(page);
  await page.getByRole('button', { name: 'Health & Wellness' }).click();
  await submit.click();
  await expect(page.getByText('Form is invalid')).toBeVisible();
  await expect(page.getByText('Topic is required')).toBeVisible();

  await page.getByRole('button', { name: /^Date, / }).click();
  await pickDay(page);
  await pick(page, 'Theme', 'பாலின சமத்துவம் / Gender Equality');
  await pick(page, 'Class', '4');
  await pick(page, 'Section', 'A');
  await expect(present).toHaveText(['0', '0', '0']);
  const duration = page.getByRole('textbox', { name: 'Duration' });
  await duration.pressSequentially('0130');
  await expect(duration).toHaveValue('01:30'); // no thirteen minutes
  await duration.fill('');
  await duration.pressSequentially('130');
  await expect(duration).toHaveValue('1:30');
  const choose = async (name: string) => {
    const choosing = page.waitForEvent('filechooser');
    await page.getByRole('button', { name: 'Gallery' }).click();
    await (await choosing).setFiles({ name, mimeType: 'image/png', buffer: Buffer.from('photo') });
  };
  await choose('class.pdf');
  await expect(page.locator('ion-toast').filter({ hasText: 'Only jpg,jpeg and png' })).toHaveClass(/warning/);
  await choose('class.3.PNG');
  await expect(page.getByText('File Uploaded Successfully')).toBeVisible();
  await submit.click();
  await expect(page.getByText('Minimum one student is required')).toBeVisible();

  sandbox.answerNext('graphql/saveAttendanceDetails', 'drop');
  await pick(page, 'Class', '3');
  await pick(page, 'Section', 'A');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(present.first()).toHaveText('14');

  sandbox.answerNext('HealthWellnessCUD', { body: { dataStatus: false, message: 'The month is closed' } });
  await submit.click();
  await expect(page.locator('ion-toast').filter({ hasText: 'The month is closed' })).toHaveClass(/warning/);

  // Another phone has logged the same one meanwhile.
  sessions.push({ ...sessions[0], conduct_date: day(), theme: 5, Class: 3, Section: 'A', duration: '1:30' });
  await submit.click();
  await expect(page.getByText('Duplicate values')).toBeVisible();

  await pick(page, 'Theme', 'ஒருவருக்கொருவர் இடையேயான உறவுகள் / Interpersonal Relationships');
  sandbox.answerNext('HealthWellnessCUD', 'lose');
  await submit.click();
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  await duration.fill('1:20');
  await submit.dblclick();
  await expect(page.getByText('They count, without your last changes')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Date, Select Date' })).toBeVisible();

  expect(sessions.length).toBe(before + 2);
  const saved = sessions.at(-1)!;
  expect(saved).toMatchObject({
    SchlId: 4101,
    techId: '1002',
    conduct_date: day(),
    theme: '3',
    Class: '3',
    Section: 'A',
    Total: 14,
    duration: '1:30',
    docUpload: expect.stringMatching(/^class_3_\w+\.PNG$/),
    isactive: 1,
  });
  expect(saved.Boy + saved.Girl).toBe(14);

  await page.getByRole('button', { name: 'Saved Sessions' }).click();
  await expect(page.locator('app-shwp-session ion-card')).toHaveCount(before + 1); // one has a theme of long ago
  await page.getByRole('button', { name: 'view' }).first().click();
  await expect(page.getByText('View Image')).toBeVisible();
});

test('each document of the resources can be downloaded', async ({ page, sandbox }) => {
  await openHealth(page);
  await page.getByRole('button', { name: 'Resources' }).click();
  const documents = page.locator('app-health-resources li').getByRole('button');
  await expect(documents).toHaveCount(16);
  for (const document of await documents.all()) {
    const downloading = page.waitForEvent('download');
    await document.click();
    expect((await downloading).suggestedFilename()).toMatch(/_\d{13}\.(pdf|pptx)$/);
    await expect(page.getByText('Loading...')).toBeHidden();
    await page.waitForTimeout(100); // a browser takes ten downloads a second
  }
  sandbox.answerNext('RBSK_English_Book', 'drop');
  await documents.first().click();
  await expect(page.getByText('Error While getting report')).toBeVisible();
  await expect(page.getByText('Loading...')).toBeHidden();
});

test('a teacher follows up the referred pupils of a section', async ({ page, sandbox }) => {
  const pupils = page.locator('app-referred-student-list li').getByRole('button');
  await openHealth(page);
  sandbox.answerNext('korva_attd_4101_2', { status: 404 }); // a school without a file has no sections
  await open(page, '/tabs/student-cls-list');
  await expect(page.getByText('No Data Found')).toBeVisible();
  await pressBack(page);
  await expect(page.getByRole('button', { name: 'Resources' })).toBeVisible();
  await open(page, '/tabs/student-cls-list');
  await page.getByRole('button', { name: 'III Std' }).click();
  sandbox.answerNext('ReferedStdntDtls', 'drop');
  await page.getByRole('button', { name: 'A Sec' }).click();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(pupils).toHaveCount(4);

  const name = (await pupils
    .filter({ hasText: /PMOA\s*MHT/ })
    .locator('span')
    .first()
    .textContent())!;
  await page.getByRole('searchbox').fill(` ${name.toUpperCase()} `);
  await pupils
    .filter({ hasText: /PMOA\s*MHT/ })
    .first()
    .click();
  await expect(page.getByRole('heading', { name: 'Students Details' })).toBeVisible();
  await pressBack(page);
  await expect(page.getByRole('searchbox')).toHaveValue(` ${name.toUpperCase()} `);
  await page.getByRole('searchbox').fill('');

  await pupils.filter({ hasText: /^(?!.*MHT).*PMOA/ }).click();
  await page.getByRole('button', { name: 'PMOA', exact: true }).click();
  await expect(page.getByText('Spectacle Needed')).toBeVisible();
  await expect(page.getByRole('row', { name: 'Right Eye 0.75 - 0.50 90' })).toBeVisible();

  sandbox.of(referrals).clear();
  await pressBack(page);
  await expect(page.getByRole('searchbox')).toBeVisible();
  await pressBack(page);
  // Left before it is answered: says nothing on the page that follows.
  const answer = sandbox.hold('ReferedStdntDtls');
  await page.getByRole('button', { name: 'III Std' }).click();
  await page.getByRole('button', { name: 'A Sec' }).click();
  await expect(page.getByRole('heading', { name: 'Students List' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'A Sec' })).toHaveCount(0); // the page before is out of the way
  await pressBack(page);
  await expect(page.getByRole('button', { name: 'III Std' })).toBeVisible();
  const answered = page.waitForResponse(/ReferedStdntDtls/);
  answer();
  await answered;
  await page.getByRole('button', { name: 'III Std' }).click();
  await page.getByRole('button', { name: 'A Sec' }).click();
  await expect(page.getByRole('heading', { name: 'No referred students in this class' })).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByRole('button', { name: 'Resources' })).toBeVisible();
});
