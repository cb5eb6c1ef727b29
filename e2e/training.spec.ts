import type { Page } from '@playwright/test';
import { trainingAttendance } from '../sandbox/training/attendance.ts';
import { clusterMeetings } from '../sandbox/training/crc.ts';
import { trainingFeedback } from '../sandbox/training/feedback.ts';
import { nominations } from '../sandbox/training/nominations.ts';
import { trainingSessions } from '../sandbox/training/sessions.ts';
import { expect, goBack, leaveSaving, logIn, lookAtSettings, open, pickDay, tap, test } from './app.ts';

const SCHOOL = '90010200301';

async function enter(page: Page, name: string, ...tiles: string[]) {
  await logIn(page, name);
  await page.getByRole('button', { name: 'Close' }).click();
  for (const tile of tiles) await page.getByRole('button', { name: tile, exact: true }).click();
}

async function pick(page: Page, field: string, option: string) {
  await page.getByRole('button', { name: `${field}, ` }).click();
  await page.getByRole('option', { name: option }).click();
}

async function pickTimes(page: Page, ...fields: string[]) {
  for (const field of fields) {
    await page.getByRole('button', { name: `${field}, ` }).click();
    await pickDay(page);
  }
}

async function submitSession(page: Page) {
  await page.getByRole('button', { name: 'Submit' }).click();
  await page.locator('ion-alert').getByRole('button', { name: 'Submit' }).click();
}

const udise = (page: Page) => page.getByRole('textbox', { name: 'UDISE Code' });

test('a trainer opens one session and its code lets a teacher join, also when answers get lost', async ({
  page,
  sandbox,
  otherPhone,
}) => {
  const { sessions, joined } = sandbox.of(trainingSessions);
  const own = () => sessions.filter(({ TrainerId }) => TrainerId === '1003');
  sandbox.answerNext('/DistrictList', 'drop'); // only a session elsewhere needs them
  await enter(page, '1003', 'OTP', 'Generate OTP');
  await submitSession(page);
  await expect(page.getByText('Please Enter Valid Data')).toBeVisible();
  await pick(page, 'Program', 'Spoken English');
  await pick(page, 'Sessions', 'Session 8');
  await pick(page, 'Purpose', 'To Train');
  await pickTimes(page, 'Start Time', 'End Time');
  await udise(page).fill('90010200399');
  await submitSession(page);
  await expect(page.getByText('Please Enter Valid UdiseCode').first()).toBeVisible();
  await udise(page).fill(SCHOOL);
  await expect(page.getByText('Poonthottam , Kurinji')).toBeVisible();
  expect(own()).toEqual([]);

  sandbox.answerNext('/TrainingProgSave', 'lose');
  await submitSession(page);
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  await submitSession(page);
  await expect(page.getByText(/^Recieved OTP - \d{6}$/)).toBeVisible();
  await expect(page.getByRole('button', { name: 'View OTP' })).toBeVisible();
  expect(own()).toHaveLength(1);
  const [{ Otp, IndxId }] = own();

  await otherPhone.goto(sandbox.url);
  await enter(otherPhone, '1002', 'OTP', 'Connect OTP');
  await pick(otherPhone, 'Program', 'Spoken English');
  await pick(otherPhone, 'Purpose', 'To Attend');
  await otherPhone.getByRole('textbox', { name: 'OTP' }).fill(Otp);
  const verify = otherPhone.getByRole('button', { name: 'Verify OTP' });
  await verify.click();
  await expect(otherPhone.getByText('Please Enter 11 Digit UdiseCode')).toBeVisible();
  await udise(otherPhone).fill(SCHOOL);
  sandbox.answerNext('/GetProgDetByOtp', { body: { dataStatus: true, result: [{ IndxId: null }] } });
  await verify.click();
  await expect(otherPhone.getByText('No Data Found')).toBeVisible();
  await verify.click();
  await expect(otherPhone.getByRole('heading', { name: 'Training Details' })).toBeFocused();
  sandbox.answerNext('/OtpConnectByRcvr', 'lose');
  const confirm = otherPhone.getByRole('button', { name: 'Confirm' });
  await confirm.click();
  await expect(otherPhone.getByText('Unable to connect to the server')).toBeVisible();
  await pick(otherPhone, 'Purpose', 'To Visit');
  await confirm.click();
  await expect(otherPhone.getByText('You have joined this session already')).toBeVisible();
  expect(joined.filter((row) => row.IndxId === IndxId)).toEqual([{ IndxId, user: '1002', Purpose: '1' }]);
});

test.describe('elsewhere in the world', () => {
  const timeZone = 'Asia/Kolkata';
  test.use({ timezoneId: timeZone });

  test('an open session of another place comes back whole and is corrected; the history tells both roles', async ({
    page,
    sandbox,
  }) => {
    const { sessions } = sandbox.of(trainingSessions);
    const count = sessions.length;
    const time = new Date(sessions.at(-1)!['StartTime']).toLocaleTimeString('en-GB', { timeZone });
    await enter(page, '9001', 'OTP', 'Generate OTP');
    const place = page.getByRole('textbox', { name: 'Name of Location' });
    await expect(place).toHaveValue('Block Resource Centre, Vayalur');
    await place.fill('Town Hall');
    await submitSession(page);
    await expect(page.getByText('Recieved OTP - 640218')).toBeVisible();
    expect(sessions).toHaveLength(count);
    const about = { VenueLocation: 'Town Hall', VenueDist: '3', PgrmDuration: '2' };
    expect(sessions.at(-1)).toMatchObject({ ...about, StartTime: expect.stringContaining(` ${time}`) });

    await page.getByRole('button', { name: 'View OTP' }).click();
    await page.getByRole('button', { name: '640218' }).click();
    await expect(page.getByText('To Facilitate')).toBeVisible();
    await expect(page.getByText('Town Hall', { exact: true })).toBeVisible();
    await pick(page, 'Coordinator / Facilitator / Trainer', 'Connect OTP');
    await expect(page.getByText('No data Found', { exact: true })).toBeVisible();
  });
});

test('a session that another phone has opened meanwhile is shown if the trainer wants, not overwritten', async ({
  page,
  sandbox,
}) => {
  const session = sandbox.of(trainingSessions).sessions.at(-1)!;
  session['Status'] = 'Completed';
  await enter(page, '9001', 'OTP', 'Generate OTP');
  await pick(page, 'Program', 'Spoken English');
  await pick(page, 'Sessions', 'Session 8');
  await pick(page, 'Purpose', 'To Train');
  await pickTimes(page, 'Start Time', 'End Time');
  await udise(page).fill(SCHOOL);
  session['Status'] = 'Pending';
  await submitSession(page);
  await tap(page, 'The earlier one');
  await expect(page.getByRole('textbox', { name: 'Name of Location' })).toHaveValue(session['VenueLocation']);
  expect(session['PgrmDuration']).toBe('2');
});

test('a session that can’t be found any more is made anew only if the trainer says so', async ({ page, sandbox }) => {
  const { sessions } = sandbox.of(trainingSessions);
  const count = sessions.length;
  const busy = { dataStatus: false, message: 'Busy' };
  const none = { dataStatus: true, result: [{ IndxId: null }] };
  await enter(page, '9001', 'OTP', 'Generate OTP');
  const place = page.getByRole('textbox', { name: 'Name of Location' });
  await expect(place).toHaveValue('Block Resource Centre, Vayalur');
  await place.fill('Town Hall');
  const question = page
    .getByRole('alertdialog')
    .filter({ hasText: "Your open session can't be found. Make a new one?" });
  for (const [answer, body] of [['Cancel', busy] as const, ['Yes', none] as const]) {
    sandbox.answerNext('/GetTrainProgByTrnrId', { body });
    await submitSession(page);
    await question.getByRole('button', { name: answer }).click();
    await expect(question).toHaveCount(0);
    if (answer === 'Cancel') expect(sessions).toHaveLength(count);
    if (answer === 'Cancel') await expect(place).toHaveValue('Town Hall');
  }
  await expect(page.getByText(/^Recieved OTP/)).toBeVisible();
  expect(sessions.slice(count)).toMatchObject([{ VenueLocation: 'Town Hall' }]);
});

test('who leaves while a session is being saved finds it open, and corrects it without a second code', async ({
  page,
  sandbox,
}) => {
  const { sessions } = sandbox.of(trainingSessions);
  const count = sessions.length;
  await page.clock.install();
  await enter(page, '1003', 'OTP', 'Generate OTP');
  await pick(page, 'Program', 'Spoken English');
  await pick(page, 'Sessions', 'Session 8');
  await pick(page, 'Purpose', 'To Train');
  await pickTimes(page, 'Start Time', 'End Time');
  await udise(page).fill(SCHOOL);
  const answer = sandbox.hold('/TrainingProgSave');
  await submitSession(page);
  await leaveSaving(page);
  await page.getByRole('button', { name: 'Generate OTP' }).click();
  answer();
  await expect(page.getByRole('button', { name: 'Sessions, Session 8' })).toBeVisible();
  await pick(page, 'Sessions', 'Session 7');
  await submitSession(page);
  await expect(page.getByRole('button', { name: 'View OTP' })).toBeVisible();
  expect(sessions.slice(count)).toMatchObject([{ PgrmDuration: '9' }]);
});

test('training attendance is recorded once from both sides, and the trainer finds the code to share', async ({
  page,
  sandbox,
}) => {
  const { sessions, attended } = sandbox.of(trainingAttendance);
  await enter(page, '9001');
  await open(page, '/tabs/training-attendance');
  await page.getByRole('radio', { name: 'I am a Trainer / Facilitator' }).click();
  await pick(page, 'Training Type', 'BRC Level Training');
  await page.getByRole('textbox', { name: 'UDISE code of training location' }).fill(SCHOOL);
  await page.clock.setFixedTime(new Date()); // both fields begin with the same minute
  await pickTimes(page, 'Training Start Time', 'Training End Time');
  const save = page.getByRole('button', { name: 'Save', exact: true });
  await save.click();
  await expect(page.getByText('Training start time should be smaller than training end time!')).toBeVisible();
  await page.getByRole('radio', { name: 'I am attending a Training' }).click();
  const code = page.getByRole('textbox', { name: 'Enter unique code for Training Session' });
  await code.fill('111111');
  await save.click();
  await expect(page.getByText('Invalid Training Code')).toBeVisible();
  await code.fill('482915');
  sandbox.answerNext('/TrainingModCUD', 'lose');
  await save.click();
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  await save.click();
  await expect(page.getByText('Saved successfully')).toBeVisible();
  expect(attended.filter(({ TchId }) => TchId === '9001')).toHaveLength(1);
  expect(sessions).toHaveLength(1);

  await open(page, '/tabs/saveddata?page=1');
  await expect(page.getByText('482915')).toBeVisible();
  await expect(page.getByText('CRC Level Training')).toBeVisible();
});

test('a session that is corrected after a lost answer keeps its code, and whoever doesn’t wait finds it later', async ({
  page,
  sandbox,
}) => {
  const { sessions } = sandbox.of(trainingAttendance);
  await page.clock.install({ time: new Date().setHours(10, 0, 0, 0) });
  await enter(page, '1003');
  const fill = async (type: string) => {
    await open(page, '/tabs/training-attendance');
    await page.getByRole('radio', { name: 'I am a Trainer / Facilitator' }).click();
    await pick(page, 'Training Type', type);
    await page.getByRole('textbox', { name: 'UDISE code of training location' }).fill(SCHOOL);
    await pickTimes(page, 'Training Start Time');
    await page.clock.fastForward('01:00:00');
    await pickTimes(page, 'Training End Time');
  };
  const own = () => sessions.filter(({ TraineId }) => TraineId === '1003').map(({ TrainiType }) => TrainiType);
  const save = page.getByRole('button', { name: 'Save', exact: true });
  await fill('BRC Level Training');
  sandbox.answerNext('/TrainerModCUD', 'lose');
  await save.click();
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  await pick(page, 'Training Type', 'School Level Training');
  await save.click();
  await expect(page.getByText('Saved Successfully')).toBeVisible();
  await expect(page).toHaveURL(/dashboard/);
  expect(own()).toEqual(['3']);

  // Another session, entered later, doesn't take the place of one whose answer got lost.
  await fill('BRC Level Training');
  sandbox.answerNext('/TrainerModCUD', 'lose');
  await save.click();
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  await goBack(page);
  await page.getByRole('alertdialog').getByRole('button', { name: 'Yes' }).click();
  await expect(page).toHaveURL(/dashboard/);
  await fill('CRC Level Training');
  await save.click();
  await expect(page.getByText('What you sent before has arrived')).toBeVisible();
  expect(own()).toEqual(['3', '1']);

  const answer = sandbox.hold('/TrainerModCUD');
  await save.click();
  await leaveSaving(page);
  await expect(page).toHaveURL(/dashboard/);
  await open(page, '/tabs/saveddata?page=1');
  await expect(page.getByText('Training Unique Code*')).toHaveCount(2);
  answer();
  await expect(page.getByText('Training Unique Code*')).toHaveCount(3);
});

test('nobody goes home with a half-filled form by mistake', async ({ page, sandbox }) => {
  sandbox.of(trainingFeedback);
  const type = (field: string) => page.getByRole('textbox', { name: field }).first().fill('1002');
  const programme = 'ஆசிரியர் பணித்திறன் மேம்பாட்டு பயிற்சி வகை';
  await enter(page, '1003');
  for (const [path, change] of [
    ['generate', () => type('I am Training')],
    ['otp-connect', () => type('OTP')],
    [
      'training-attendance',
      async () => {
        await page.getByRole('radio', { name: 'I am attending a Training' }).click();
        await type('Enter unique code');
      },
    ],
    [
      'crc-dashboard',
      async () => {
        await pick(page, programme, 'Nomination of Facilitators');
        await type('Staff ID');
      },
    ],
    [
      'training-feedback',
      async () => {
        await pick(page, programme, 'Spoken English');
        await page.getByRole('button', { name: '1. ' }).click();
        await page.getByRole('option').first().click();
      },
    ],
  ] as const) {
    await open(page, `/tabs/${path}`);
    await change();
    await lookAtSettings(page);
    await page.getByRole('button', { name: 'Home' }).click();
    await expect(page.getByText('not submitted yet'), path).toBeVisible();
    await page.getByRole('button', { name: 'Yes' }).click();
    await expect(page).toHaveURL(/dashboard/);
  }
});

test('a training is rated once a day, also when the answer got lost', async ({ page, sandbox }) => {
  const given = sandbox.of(trainingFeedback);
  await enter(page, '1003', 'Training Feedback');
  await pick(page, 'ஆசிரியர் பணித்திறன் மேம்பாட்டு பயிற்சி வகை', 'Spoken English');
  const save = page.getByRole('button', { name: 'Save', exact: true });
  await save.click();
  await expect(page.getByText('Field is required')).toHaveCount(5);
  for (const n of [1, 2, 4, 5]) {
    await page.getByRole('button', { name: `${n}. ` }).click();
    await page.getByRole('option').first().click();
  }
  await page.getByRole('button', { name: '3. ' }).click();
  for (const name of ['Model lesson', 'TLM']) await page.getByRole('option', { name }).click();
  await page.getByRole('button', { name: 'Ok' }).click();
  sandbox.answerNext('/TchrTrngCrcFeedBack', 'lose');
  await save.click();
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  await save.click();
  await expect(page.getByText('Saved successfully')).toBeVisible();
  expect(given).toHaveLength(1);
  expect(given[0].rows[2]).toEqual({
    TchrId: '1003',
    TrainType: '31',
    QuestId: 4,
    QuestTyp: 5,
    QuestResp: 'TLM,Model lesson',
  });
  expect(given[0].rows[4]).toMatchObject({ QuestResp: '1' });
  await page.getByRole('button', { name: 'Training Feedback' }).click();
  await expect(page.getByText('Already Feedback Taken')).toBeVisible();
});

test('nominations made without network wait over a restart, and arrive once beside those of another phone', async ({
  page,
  sandbox,
  context,
}) => {
  const { list } = sandbox.of(nominations);
  const active = (programme: string) => {
    const rows = list.filter(({ NomProgram, isactive }) => NomProgram === programme && Number(isactive) === 1);
    return [...new Set(rows.map(({ teacher_id }) => teacher_id))].sort();
  };
  const choose = async (programme: string) => {
    await page.getByRole('button', { name: 'Nominating Teacher' }).click();
    await pick(page, 'Select Programs', programme);
  };
  const teacher = (name: string) => page.getByRole('checkbox', { name });
  const save = page.getByRole('button', { name: 'Save', exact: true });

  await enter(page, SCHOOL);
  sandbox.answerNext('/GetTeacNominPro', 'drop'); // said, and one can go on
  await choose('Science Exhibition');
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  await expect(teacher('Kavitha R')).toBeEnabled();
  await save.click();
  await expect(page.getByText('No teachers assigned for the selected program')).toBeVisible();
  await goBack(page);

  await choose('School Health Programme');
  await expect(teacher('Valli S')).toBeChecked();
  await context.setOffline(true);
  await teacher('Valli S').click();
  await teacher('Anbu K').click();
  await save.click();
  await expect(page.getByText('Internet not available')).toBeVisible();
  await expect(page.getByText('Saved Locally')).toBeVisible();
  expect(active('2')).toEqual(['1004']);

  // Meanwhile another phone nominates the same teacher and one more.
  const row = (IndxID: number, teacher_id: string) => ({ ...list[2], IndxID, teacher_id });
  list.push(row(901, '1003'), row(902, '1010'));
  await context.setOffline(false);
  await page.goto(sandbox.url);
  await choose('School Health Programme');
  const sync = page.getByRole('button', { name: 'Saved Locally Click to Sync Server' });
  await expect(teacher('Anbu K')).toBeChecked();
  sandbox.answerNext('/TeacNominProSave', { body: { dataStatus: 0 } });
  await sync.click();
  await expect(page.getByText('No Data Saved')).toBeVisible();
  await choose('School Health Programme');
  sandbox.answerNext('/TeacNominProSave', 'lose');
  await sync.click();
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  await choose('School Health Programme');
  await sync.click();
  await expect(page.getByText('Saved Successfully')).toBeVisible();
  expect(active('2')).toEqual(['1003', '1010']);

  await choose('School Health Programme');
  await expect(teacher('Hema D')).toBeChecked();
  await expect(teacher('Valli S')).not.toBeChecked();
  await expect(save).toBeVisible();
});

test('a line that hangs holds up no nomination', async ({ page, sandbox }) => {
  const { list } = sandbox.of(nominations);
  await page.clock.install();
  await enter(page, SCHOOL);
  const hang = async (path: string) => {
    await expect.poll(() => sandbox.requests.some((request) => request.path.endsWith(path))).toBe(true);
    await page.clock.fastForward(10_000);
  };
  const answers = [/GetTeacNominPro$/, /GetTeacNominProID$/].map((path) => sandbox.hold(path));
  await page.getByRole('button', { name: 'Nominating Teacher' }).click();
  await hang('/GetTeacNominPro');
  await pick(page, 'Select Programs', 'Science Exhibition');
  await hang('/GetTeacNominProID');
  await page.getByRole('checkbox', { name: 'Kavitha R' }).click();
  for (const answer of answers) answer();
  const accept = sandbox.hold('/TeacNominProSave');
  const save = page.getByRole('button', { name: 'Save', exact: true });
  await save.click();
  await page.getByRole('button', { name: 'Nominating Teacher' }).click();
  await pick(page, 'Select Programs', 'Science Exhibition');
  await expect(page.getByRole('button', { name: 'Saved Locally' })).toBeVisible();
  accept();
  await expect(page.getByText('Saved Successfully')).toBeVisible();
  await expect(save).toBeVisible();
  await expect(page.getByRole('cell', { name: 'Science Exhibition' })).toBeVisible();
  expect(list.at(-1)).toMatchObject({ NomProgram: '3', teacher_id: '1002', isactive: 1 });
});

test('a teacher who is unticked while the save before is still on its way is withdrawn', async ({ page, sandbox }) => {
  const { list } = sandbox.of(nominations);
  const choose = async () => {
    await page.getByRole('button', { name: 'Nominating Teacher' }).click();
    await pick(page, 'Select Programs', 'Science Exhibition');
  };
  const save = page.getByRole('button', { name: /^Save/ });
  await enter(page, SCHOOL);
  await choose();
  for (const name of ['Kavitha R', 'Anbu K']) await page.getByRole('checkbox', { name }).click();
  const answer = sandbox.hold('/GetTeacNominProID');
  await save.click();
  await choose();
  await page.getByRole('checkbox', { name: 'Kavitha R' }).click();
  await save.click();
  await expect(page).toHaveURL(/dashboard/);
  answer();
  const active = () => list.filter(({ NomProgram, isactive }) => NomProgram === '3' && Number(isactive) === 1);
  await expect.poll(() => active().map(({ teacher_id }) => teacher_id)).toEqual(['1003']);
});

for (const [why, answer] of [
  ['the list got lost', 'drop'],
  ['the server was busy', { body: { dataStatus: 0 } }],
  ['the app was closed', undefined],
] as const)
  test(`a nomination that arrived, but could not be read back as ${why}, can be withdrawn on a weak line`, async ({
    page,
    sandbox,
  }) => {
    const { list } = sandbox.of(nominations);
    const change = async (isNominated: boolean) => {
      const teacher = page.getByRole('checkbox', { name: 'Kavitha R' });
      await page.getByRole('button', { name: 'Nominating Teacher' }).click();
      await pick(page, 'Select Programs', 'Science Exhibition');
      await expect(teacher).toBeChecked({ checked: !isNominated });
      await teacher.click();
      if (isNominated && answer) sandbox.answerNext(/GetTeacNominPro$/, answer);
      else if (isNominated) sandbox.hold(/GetTeacNominPro$/);
      await page.getByRole('button', { name: /^Save/ }).click();
      await expect.poll(() => list.at(-1)).toMatchObject({ NomProgram: '3', isactive: Number(isNominated) });
    };
    await enter(page, SCHOOL);
    await change(true);
    if (answer) await expect(page.getByText('Saved Successfully')).toBeVisible();
    else await page.goto(sandbox.url);
    for (const answer of ['drop', { body: { dataStatus: 0 } }] as const)
      sandbox.answerNext('/GetTeacNominProID', answer);
    await change(false);
  });

test('after an expired login a new training can be chosen, and an older list serves until it is there', async ({
  page,
  sandbox,
}) => {
  const look = async () => {
    await open(page, '/tabs/crc-dashboard');
    await page.getByRole('button', { name: 'ஆசிரியர் பணித்திறன் மேம்பாட்டு பயிற்சி வகை, ' }).click();
  };
  const offered = page.getByRole('option');
  await enter(page, '1003');
  await look();
  await expect(offered).toHaveCount(7);
  sandbox.expireTokens();
  await page.reload();
  await expect(page.getByRole('button', { name: 'Login' })).toBeVisible();
  await enter(page, '1003');
  sandbox.answerNext('/GetOtpPgrmList', 'drop');
  await look();
  await expect(offered).toHaveCount(7);
  await page.keyboard.press('Escape');
  await expect(offered).toHaveCount(0);
  await goBack(page);
  const result = [{ IndxId: 99, ProgramName: 'New Training' }];
  sandbox.answerNext('/GetOtpPgrmList', { body: { dataStatus: true, result } });
  await look();
  await expect(offered).toHaveText(['New Training']);
});

test('a school whose staff file names nobody is told so', async ({ page, sandbox }) => {
  const name = `school_profile_info_data_${sandbox.of(nominations).schools[0].id}.json`;
  sandbox.storage.set(name, { ...sandbox.storage.get(name)!, content: '{}' });
  await enter(page, SCHOOL, 'Nominating Teacher');
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  await expect(page.getByText('No Data Found')).toBeVisible();
});

test('a course leads to the document of a period and to its films', async ({ page, sandbox }) => {
  await enter(page, '1003', 'My Courses', 'Spoken English', 'Activity', 'Grade 6', 'Term - 2', 'Unit - 1');
  sandbox.answerNext('resource-listurl', { body: {} });
  await page.getByRole('button', { name: 'Period 2' }).click();
  await expect(page.getByText('Error in getting file')).toBeVisible();
  await page.getByRole('button', { name: 'Period 2' }).click();
  await expect(page.getByRole('heading', { name: 'View Pdf' })).toBeVisible();
  await page.getByRole('button', { name: 'Close' }).click();
  await open(page, '/tabs/video1');
  await page.getByRole('button', { name: 'Transaction Activity - Robo Activity' }).click();
  await expect(page.frameLocator('iframe').getByText('Course video 5')).toBeVisible();
});

test('a cluster meeting is recorded in the morning, then in the afternoon', async ({ page, sandbox }) => {
  const { records } = sandbox.of(clusterMeetings);
  const save = page.getByRole('button', { name: 'Save', exact: true });
  const fill = async (label: string) => {
    for (const n of [1, 2, 3]) await page.getByRole('textbox', { name: `${label} ${n}` }).fill(`${label} ${n}`);
  };
  await enter(page, '1003');
  await open(page, '/tabs/crc-dashboard');
  await pick(page, 'ஆசிரியர் பணித்திறன் மேம்பாட்டு பயிற்சி வகை', 'CRC Meeting - Science');
  await page.getByRole('button', { name: 'மதிய பாட தலைப்பு' }).click();
  await expect(page.getByText('Only If You Complete The Morning Session')).toBeVisible();
  await page.getByRole('button', { name: 'காலை பாட தலைப்பு' }).click();
  await pick(page, 'Select', 'Mathematics');
  await fill('மாணவ / மாணவியரின் சிறந்த கேள்வி');
  sandbox.answerNext('/TchrTrainingCrc', 'lose');
  await save.click();
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  const question = page.getByRole('textbox', { name: 'மாணவ / மாணவியரின் சிறந்த கேள்வி 1' });
  const before = await question.inputValue();
  await question.fill('Another one');
  await save.click();
  await expect(page.getByText('What you sent before has arrived')).toBeVisible();
  expect(records).toHaveLength(1);
  await question.fill(before);
  await goBack(page);
  await page.getByRole('alertdialog').getByRole('button', { name: 'Yes' }).click();

  await page.getByRole('button', { name: 'மதிய பாட தலைப்பு' }).click();
  await expect(page.getByText('Ratio and Proportion')).toBeVisible();
  await fill('ஆசிரியர்களின் சிறந்த கேள்வி');
  await fill('சவால்');
  const ids = page.getByRole('textbox', { name: 'Staff ID' });
  const look = page.getByRole('button', { name: 'Click to View Staff Name' });
  for (const [n, id] of ['1002', '9999'].entries()) {
    await ids.nth(n).fill(id);
    await look.nth(n).click();
  }
  await expect(page.getByText('Plaese Give Valid Teacher ID')).toBeVisible();
  await save.click();
  await expect(page.getByText('Please Upload Image or Video')).toBeVisible();
  const choosing = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Click to Upload Image' }).click();
  await (await choosing).setFiles({ name: 'tlm.jpg', mimeType: 'image/jpeg', buffer: Buffer.alloc(100) });
  await expect(page.getByText('File Uploaded Successfully')).toBeVisible();
  await save.click();
  await expect(page.getByText('Invalid Facilitator ID')).toBeVisible();
  await ids.nth(1).fill('1004');
  await look.nth(1).click();
  await lookAtSettings(page);
  await expect(page.getByText('Valli S')).toBeVisible();
  sandbox.answerNext('/TchrTrainingCrc', 'lose');
  await save.click();
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  await save.click();
  await expect(page.getByText('Saved successfully')).toBeVisible();
  expect(records).toHaveLength(2);
  expect(records[1]).toMatchObject({
    TrainId: '28',
    Subj: '2',
    Topic1: '',
    Topic2: 'Ratio and Proportion',
    Session: '2',
    Nominee2: '1004',
    Image: expect.stringMatching(/^tlm_.*jpg$/),
    Video: '',
  });
});
