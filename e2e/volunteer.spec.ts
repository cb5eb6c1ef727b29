import type { Page } from '@playwright/test';
import { centreVisits } from '../sandbox/volunteer/centre-visits.ts';
import { olderVisits } from '../sandbox/volunteer/older-visits.ts';
import { expect, goBack, leaveSaving, logIn, lookAtSettings, open, pressBack, test } from './app.ts';

test.use({ permissions: ['geolocation'], geolocation: { latitude: 11.25, longitude: 78.5 } });

const VOLUNTEER = 'Amudha Selvaraj';

async function openScheme(page: Page) {
  await logIn(page, '9001');
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'HVB Dashboard' }).click();
}

async function search(page: Page, text: string) {
  await page.getByRole('searchbox').fill(text);
  await page.getByRole('button', { name: 'Search', exact: true }).click();
}

async function startVisit(page: Page) {
  await page.getByRole('button', { name: 'HVB Center Support', exact: true }).click();
  await search(page, '70101');
  await page.getByRole('button', { name: 'Start' }).click();
}

const question = (page: Page, number: string) =>
  page.locator('app-centre-question', { hasText: new RegExp(`^\\s*${number} \\. `) });
const type = (page: Page, number: string, text: string) => question(page, number).getByRole('textbox').fill(text);

async function pick(page: Page, number: string, ...options: string[]) {
  await question(page, number).getByRole('button').click();
  for (const option of options) await page.getByRole('option', { name: option }).click();
  const ok = page.getByRole('button', { name: 'Ok', exact: true });
  if (options.length !== 1) await ok.click();
}

async function photograph(page: Page, number: string) {
  const choosing = page.waitForEvent('filechooser');
  await question(page, number).getByRole('button', { name: 'Click to Capture Image' }).click();
  await (await choosing).setFiles('sandbox/media/questions/house.png');
}

test('a volunteer is found by id or phone number', async ({ page, sandbox }) => {
  await openScheme(page);
  await page.getByRole('button', { name: 'HVB Center Support', exact: true }).click();
  const start = page.getByRole('button', { name: 'Start' });
  await search(page, '70101');
  await expect(page.getByText(VOLUNTEER)).toBeVisible();
  const release = sandbox.hold('HvbVolSrchAllDist');
  await search(page, '1');
  await expect(start).toHaveCount(0);
  await search(page, '70102');
  await expect(page.getByText('Balaji Murugesan')).toBeVisible();
  release();
  await page.getByRole('radio', { name: 'By Phone Number' }).click();
  await search(page, '520040010');
  await expect(page.getByText('Invalid phone number')).toBeVisible();
  await expect(start).toBeVisible();
  sandbox.answerNext('HvbVolSrchAllDist', 'drop');
  await search(page, '5200400000');
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  await expect(start).toBeVisible();
  await search(page, '5200400000');
  await expect(page.getByText('No volunteer found')).toBeVisible();
  await expect(start).toHaveCount(0);
  await search(page, '5200400101');
  await start.click();
  await goBack(page);
  await expect(page.getByRole('searchbox')).toHaveValue('');
  await expect(start).toHaveCount(0);
  await goBack(page);
  await expect(page.getByRole('button', { name: 'Lead Volunteer Selection' })).toBeVisible();
});

test('a centre visit is sent once, whatever happens on its way, and is in the list', async ({ page, sandbox }) => {
  const { posted } = sandbox.of(centreVisits);
  const submit = page.getByRole('button', { name: 'சமர்பிக்க', exact: true });
  const sure = page.getByRole('button', { name: 'சமர்பிக்கிறேன்' });
  await openScheme(page);
  sandbox.answerNext('HvbCenterVolunJson', 'drop');
  await startVisit(page);
  await page.getByRole('button', { name: 'Try again' }).click();
  await submit.click();
  await expect(page.getByText('Field is Required').first()).toBeVisible();

  await pick(page, '1', 'Songs', 'None');
  await expect(question(page, '1').getByRole('button')).toHaveText('எதுவும் இல்லை / None');
  await question(page, '2').getByRole('radio', { name: 'ஆம்' }).click();
  await pick(page, '2.1', 'HVB');
  await pick(page, '3', 'School');
  sandbox.answerNext('SclDetails', 'drop');
  await type(page, '4', '90010200301');
  await question(page, '4').getByRole('button', { name: 'Try again' }).click();
  await expect(question(page, '4.1').getByRole('textbox')).toHaveValue(/Poonthottam/);
  await expect(question(page, '4.3').getByRole('button')).toHaveText('Thenmalai');
  await type(page, '4.4', 'Selvam');
  await type(page, '5', '24');
  await type(page, '13', '52004001011'); // as long as a school's code
  await lookAtSettings(page);
  await question(page, '7').getByRole('radio', { name: 'ஆம்' }).click();
  await pick(page, '7.1', 'By phone', 'Whatsapp');
  await pick(page, '9');
  sandbox.answerNext('/storage/put', { status: 500 });
  await photograph(page, '11');
  await expect(page.getByText('Error in Uploading File please try again')).toBeVisible();
  await photograph(page, '11');
  await expect(page.getByText('File Uploaded Successfully')).toBeVisible();
  await expect(question(page, '11').getByRole('button')).toHaveCount(1); // it stays

  await page.context().setOffline(true);
  await submit.click();
  await expect(page.getByText('No network connection. Please Connect to the Internet')).toBeVisible();
  await page.context().setOffline(false);
  await expect(page.getByText('No network connection')).toHaveCount(0);
  await submit.click();
  await page.getByRole('button', { name: 'மாற்றம் செய்ய வேண்டும்' }).click();
  sandbox.answerNext('HvbVolunCenterResponse', { body: { dataStatus: false, message: 'The month is closed' } });
  await submit.click();
  await sure.click();
  await expect(page.getByText('The month is closed')).toBeVisible();
  expect(posted).toHaveLength(0);

  sandbox.answerNext('HvbVolunCenterResponse', 'lose');
  await submit.click();
  await sure.click();
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  await type(page, '5', '25');
  sandbox.answerNext('hvbSurveyget', { body: { dataStatus: false, message: 'Busy' } });
  await submit.click();
  await sure.click();
  await expect(page.getByText('It may have arrived. Submit it again?')).toBeVisible();
  await page.getByRole('button', { name: 'No', exact: true }).click();
  await expect(page.getByText('Your answers are still here')).toBeVisible();
  await submit.click();
  await sure.click();
  await expect(page.getByText('has arrived with the answers you gave then')).toBeVisible();
  await page.getByRole('button', { name: 'No', exact: true }).click();
  await expect(page.getByText('Inserted successfully')).toBeVisible();
  expect(posted).toHaveLength(1);
  const responses = posted[0].records.map(({ q_id, volun_response }) => [q_id, volun_response]);
  expect(Object.fromEntries(responses)).toMatchObject({
    1: '8',
    2: '1',
    4.1: /./,
    4.2: 1,
    7.1: '1,2',
    7.2: '',
    10: '',
    13: '52004001011',
  });

  await page.getByRole('button', { name: 'HVB Center Support Details' }).click();
  await page.getByRole('button', { name: VOLUNTEER }).first().click();
  await expect(page.getByRole('textbox', { name: /^4\. / })).toHaveValue('HVB');
  await expect(page.getByRole('textbox', { name: /^5\. / })).toHaveCount(0);
  await page.getByRole('button', { name: 'View image' }).click();
  await expect(page.getByRole('img', { name: 'Picture' })).toBeVisible();
  await pressBack(page);
  await expect(page.getByRole('img', { name: 'Picture' })).toHaveCount(0);
  await pressBack(page);
  await expect(page.getByRole('button', { name: VOLUNTEER })).toHaveCount(2);
});

test('a visit is of the day of its first answer, and known after an expired login', async ({ page, sandbox }) => {
  const { posted, questions } = sandbox.of(centreVisits);
  questions.splice(0, questions.length, ...questions.filter(({ q_id }) => q_id === 11));
  const days = [1, 2].map((days) => new Date(Date.now() + days * 24 * 60 * 60 * 1000));
  const send = async () => {
    await page.getByRole('button', { name: 'சமர்பிக்க', exact: true }).click();
    await page.getByRole('button', { name: 'சமர்பிக்கிறேன்' }).click();
  };
  await openScheme(page);
  await startVisit(page);
  await page.clock.setFixedTime(days[0]);
  const arrive = sandbox.hold('/storage/put');
  await photograph(page, '11');
  await lookAtSettings(page);
  await goBack(page);
  await page.getByRole('alertdialog').getByRole('button', { name: 'Cancel' }).click();
  arrive();
  await expect(page.getByText('File Uploaded Successfully')).toBeVisible();
  await page.clock.setFixedTime(days[1]);
  sandbox.answerNext('HvbVolunCenterResponse', 'lose');
  await send();
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  sandbox.expireTokens();
  await send();
  await expect(page.getByRole('button', { name: 'Login' })).toBeVisible();

  await page.clock.setFixedTime(days[0]);
  await openScheme(page);
  await startVisit(page);
  await photograph(page, '11');
  await expect(page.getByText('File Uploaded Successfully')).toBeVisible();
  await send();
  await expect(page.getByText('Inserted successfully')).toBeVisible();
  expect(posted).toHaveLength(1);
  expect(posted[0].HvbVolunteer[0].surveyDate).toBe(days[0].toLocaleDateString('sv'));
});

test('a visit that is entered again while it is still being sent is one visit', async ({ page, sandbox }) => {
  const { posted, questions } = sandbox.of(centreVisits);
  questions.splice(0, questions.length, ...questions.filter(({ q_id }) => q_id === 11));
  const enterVisit = async () => {
    await startVisit(page);
    await photograph(page, '11');
    await page.getByRole('button', { name: 'சமர்பிக்க', exact: true }).click();
    await page.getByRole('button', { name: 'சமர்பிக்கிறேன்' }).click();
  };
  await page.clock.install();
  await openScheme(page);
  const arrive = sandbox.hold('HvbVolunCenterResponse');
  await enterVisit();
  await leaveSaving(page);
  await goBack(page);
  await enterVisit();
  arrive();
  await expect(page.getByRole('button', { name: 'HVB Center Support Details' })).toBeVisible();
  expect(posted).toHaveLength(1);
});

test('the older visit is sent once, then the centre’s pupils are marked', async ({ page, sandbox }) => {
  const { visits, marks, summaries } = sandbox.of(olderVisits);
  const before = visits.length;
  const save = page.getByRole('button', { name: 'Save', exact: true });
  const card = (number: string) => page.locator('ion-card', { hasText: new RegExp(`^\\s*${number}\\. `) });
  await openScheme(page);
  await open(page, '/tabs/teacher/my-inspections');
  await page.getByRole('button', { name: VOLUNTEER }).click();
  await expect(card('1').getByRole('button')).toHaveText('EVS');
  await expect(save).toHaveCount(0);
  sandbox.answerNext('HvbVolInspResByUsrId', { body: { dataStatus: false, message: 'Busy' } });
  await goBack(page);
  await expect(page.getByText('Busy')).toBeVisible();
  await expect(page.getByRole('button', { name: VOLUNTEER })).toBeVisible(); // as it was

  const data = encodeURIComponent(JSON.stringify({ VolunteerId: 70101, CenterId: 9, DistId: 1, VolBlockId: 11 }));
  await open(
    page,
    `/tabs/teacher/volunteer-inspection;details=volunteer;data=${data};volunteerId=70101;searchTxt=70101`,
  );
  await save.click();
  await expect(page.getByText('Please Fill all the Required Fields')).toBeVisible();
  await card('1').getByRole('button').click();
  await page.getByRole('option', { name: 'மனமகிழ் செயல்பாடுகள்' }).click();
  for (let number = 2; number <= 14; number++) await card(`${number}`).getByRole('radio', { name: 'ஆம்' }).click();
  await card('2').getByRole('button').click();
  await page.getByRole('option', { name: 'HVB TLM' }).click();
  await page.getByRole('button', { name: 'Ok', exact: true }).click();
  await card('2').getByRole('radio', { name: 'இல்லை' }).click();
  await lookAtSettings(page);
  const choosing = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Click to Upload Centre Photo' }).click();
  await (await choosing).setFiles('sandbox/media/questions/house.png');
  sandbox.answerNext('SaveHvbVolInspResult', { body: { dataStatus: 0, message: 'The month is closed' } });
  await save.click();
  await expect(page.getByText('The month is closed')).toBeVisible();
  sandbox.answerNext('SaveHvbVolInspResult', 'lose');
  await save.click();
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  await save.click();

  await expect(page.getByRole('heading', { name: 'Student Attendance' })).toBeVisible();
  expect(visits).toHaveLength(before + 1);
  expect(visits.at(-1)).toMatchObject({ VolId: 70101, CentrId: 9, DistId: 1, BlkId: 11, Latitude: '11.25' });
  expect(visits.at(-1)!.resultData[0].result).toBe('மனமகிழ் செயல்பாடுகள்- பாட்டு, விளையாட்டு ');
  expect(visits.at(-1)!.resultData[1]).toMatchObject({ result: 'இல்லை', min_result: ['HVB TLM'] });

  const pupils = page.getByRole('listitem');
  await expect(pupils).toHaveCount(16);
  await expect(page.getByRole('definition').first()).toHaveText('17');
  const mark = (place: number) => pupils.nth(place).getByRole('button', { name: /: (P|A|NA)$/ });
  const now = Date.now();
  const daysLater = (days: number) => page.clock.setFixedTime(now + days * 24 * 60 * 60 * 1000);
  await daysLater(1);
  const again = page.waitForResponse(/StuLisMapdWithVoluntr/);
  await mark(0).click(); // into yesterday's page: the new day begins
  await again;
  await mark(0).click();
  await daysLater(2);
  for (const word of ['A', 'NA', 'P']) {
    await mark(1).click();
    await expect(mark(1)).toHaveText(word);
  }
  await lookAtSettings(page);
  sandbox.answerNext('graphql/endpoint3', 'lose');
  await save.click();
  await expect(page.getByText('1 of 16 pupils are not stored yet')).toBeVisible();
  expect(summaries).toEqual([]);
  await mark(0).click();
  const sent = () => sandbox.requests.filter(({ path }) => path.includes('endpoint3')).length;
  const first = sent();
  sandbox.answerNext('graphql/endpoint4', 'lose');
  await save.click();
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  await save.click();
  await expect(page.getByText('They count as they were')).toContainText(/: A$/);
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByRole('button', { name: 'HVB Dashboard' })).toBeVisible();
  expect(sent() - first).toBeLessThanOrEqual(2);
  expect([...marks.values()].map((row) => row['PRST_ABST']).sort()).toEqual([...Array(15).fill(1), '2']);
  const [year, month, day] = new Date(now + 24 * 60 * 60 * 1000).toLocaleDateString('sv').split('-');
  expect(summaries).toMatchObject([{ EHVBM_SK: '70101', ETotal: 16, EDate: `${day}-${month}-${year}` }]);
});

test('a centre whose marks arrive late does not hold up the next one', async ({ page, sandbox }) => {
  const { marks, summaries } = sandbox.of(olderVisits);
  const save = page.getByRole('button', { name: 'Save', exact: true });
  const openCentre = (id: number) =>
    open(page, `/tabs/teacher/student-attendance;searchTxt=${id};volunteerId=${id};details=volunteer`);
  await page.clock.install();
  await openScheme(page);
  await openCentre(70101);
  const arrive = sandbox.hold('graphql/endpoint3');
  await save.click();
  await leaveSaving(page);
  await openCentre(70102);
  sandbox.answerNext('graphql/endpoint3', 'lose');
  await save.click();
  await expect(page.getByText('1 of 16 pupils are not stored yet')).toBeVisible();
  arrive();
  await expect.poll(() => summaries.length).toBe(1);
  await save.click();
  await expect.poll(() => summaries.length).toBe(2);
  expect(marks.size).toBe(32);
});
