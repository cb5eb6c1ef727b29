import type { Page } from '@playwright/test';
import { leave } from '../sandbox/staff/leave.ts';
import { expect, goBack, leaveSaving, logIn, pickDay, pressBack, START, test } from './app.ts';

const TEACHER = '1002';
const HEAD_MASTER = '1001';
const MIDDLE_SCHOOL_HEAD = '1028';

async function openLeave(page: Page, login: string, tile: string) {
  await logIn(page, login);
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'e-Profile' }).click();
  await page.getByRole('button', { name: 'Leave Management' }).click();
  await page.getByRole('button', { name: tile }).click();
}

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const said = (page: Page, text: string) => expect(page.locator('ion-toast').getByText(text)).toBeVisible();
const field = (page: Page, label: string) => page.locator('app-field', { hasText: label });

async function select(page: Page, label: string, option: string, which = 0) {
  await field(page, label).nth(which).getByRole('button').click();
  await page.getByRole('option', { name: option, exact: true }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
}

/** Of this month. */
async function chooseDay(page: Page, label: string, day: number) {
  await field(page, label).getByRole('button').click();
  await pickDay(page, dateOf(day));
}

const dateOf = (day: number) => `${new Date().toLocaleDateString('sv').slice(0, 8)}${String(day).padStart(2, '0')}`;

async function applyFor(page: Page, day: number) {
  await select(page, 'Leave Type', 'Casual Leave');
  await chooseDay(page, 'From Date', day);
  await chooseDay(page, 'To Date', day);
  await select(page, 'Sessions', 'Forenoon');
  await select(page, 'Sessions', 'Afternoon', 1);
  await button(page, 'Submit').click();
}

test('casual leave from noon to noon is refused once and applied for once', async ({ page, sandbox }) => {
  const { applications, holidays } = sandbox.of(leave);
  const before = applications.length;
  holidays[1].push(dateOf(12).slice(5));
  await openLeave(page, TEACHER, 'Apply Leaves');

  await select(page, 'Leave Type', 'Casual Leave');
  await button(page, 'Submit').click();
  await said(page, 'Field is Required');
  await chooseDay(page, 'From Date', 10);
  await select(page, 'Sessions', 'Afternoon');
  await chooseDay(page, 'To Date', 12);
  await select(page, 'Sessions', 'Forenoon', 1);
  await expect(page.getByText('No of leave days/permission : 2')).toBeVisible();

  sandbox.answerNext('TchrApplyLeave', 'drop');
  await button(page, 'Submit').click();
  await said(page, 'Unable to connect to the server');
  sandbox.answerNext('TchrApplyLeave', { body: { dataStatus: false, message: 'The register is closed' } });
  await button(page, 'Submit').click();
  await said(page, 'The register is closed');
  await expect(field(page, 'To Date')).toContainText('12/');
  await button(page, 'Submit').dblclick();
  await said(page, 'You select date is matched with public holiday');
  await said(page, 'Thank you for applying.');
  await expect(button(page, 'View Leaves History')).toBeVisible();
  expect(applications.slice(before)).toEqual([
    {
      IndxId: expect.any(Number),
      TchrId: 1002,
      SchlId: 4101,
      TchrType: 41,
      AppliedDate: new Date().toLocaleDateString('sv'),
      LeaveTypeId: 2,
      LeaveDayType: 0,
      LeaveFromDate: dateOf(10),
      LeaveToDate: dateOf(12),
      LeaveSession: '2',
      LeaveSession2: '1',
      LeaveDays: 2,
      file: '',
      Remarks: '',
      ApplicationStatus: 1,
      LvelimitId: 11,
      LveChgFlag: 0,
      LveChgDays: '',
    },
  ]);
});

test('who applies anew after a lost answer applies once, whatever was decided on it meanwhile', async ({
  page,
  sandbox,
}) => {
  const { applications } = sandbox.of(leave);
  const before = applications.length;
  await openLeave(page, TEACHER, 'Apply Leaves');
  const posts = () => sandbox.requests.filter(({ path }) => path.endsWith('TchrApplyLeave')).length;
  const loseAnswer = async (day: number) => {
    sandbox.answerNext('TchrApplyLeave', 'lose');
    await applyFor(page, day);
    await expect.poll(() => applications.at(-1)!.LeaveFromDate).toBe(dateOf(day)); // the message may be the one before
    await said(page, 'Unable to connect to the server');
  };
  await loseAnswer(10);
  applications.at(-1)!.ApplicationStatus = 4;
  sandbox.answerNext('TchrLeaveHistory', { body: { dataStatus: false, message: 'Busy' } });
  await button(page, 'Submit').click();
  await said(page, 'Your leave application has arrived.');
  expect(applications.slice(before)).toMatchObject([{ LeaveFromDate: dateOf(10), ApplicationStatus: 4 }]);

  // Another leave doesn't take its place, and a rejected or a cancelled one isn't it.
  await button(page, 'Apply Leaves').click();
  await loseAnswer(11);
  applications.at(-1)!.ApplicationStatus = 2;
  await button(page, 'Submit').click();
  await said(page, 'Thank you for applying.');
  await button(page, 'Apply Leaves').click();
  await loseAnswer(12);
  applications.pop();
  await chooseDay(page, 'From Date', 5);
  await chooseDay(page, 'To Date', 5);
  await button(page, 'Submit').click();
  const days = () => applications.slice(before).map((row) => row.LeaveFromDate);
  await expect.poll(days).toEqual([10, 11, 11, 5].map(dateOf));
  expect(posts()).toBe(5);
});

test('an application is there after a restart, and a late answer leads nobody away', async ({ page, sandbox }) => {
  const { applications, balances } = sandbox.of(leave);
  const before = applications.length;
  await page.clock.install();
  await openLeave(page, TEACHER, 'Apply Leaves');
  sandbox.answerNext('TchrApplyLeave', 'lose');
  await applyFor(page, 10);
  await said(page, 'Unable to connect to the server');
  await page.goto(START);
  await button(page, 'e-Profile').click();
  await button(page, 'Leave Management').click();
  await button(page, 'Apply Leaves').click();
  await applyFor(page, 10);
  await said(page, 'Your leave application has arrived.');
  expect(applications).toHaveLength(before + 1);

  await button(page, 'Apply Leaves').click();
  const release = sandbox.hold('TchrApplyLeave');
  await applyFor(page, 11);
  await expect.poll(() => sandbox.requests.at(-1)?.path).toContain('TchrApplyLeave');
  await leaveSaving(page);
  await button(page, 'My Leaves').click();
  await button(page, 'Challenge').click();
  balances[1002].find((row) => row.LeaveTypeId === 2)!.LeaveBalance = 4;
  release();
  await said(page, 'Thank you for applying.');
  await expect(page.getByRole('textbox', { name: 'Casual Leave', exact: true })).toHaveValue('4');
  await expect(page.getByRole('checkbox', { name: 'Challenge Earned Leave' })).toBeVisible();
  expect(applications).toHaveLength(before + 2);
});

test('a restricted holiday must be one, and the document of a longer leave must arrive', async ({ page, sandbox }) => {
  const { applications, holidays } = sandbox.of(leave);
  const before = applications.length;
  holidays[2] = [dateOf(11).slice(5)];
  await openLeave(page, TEACHER, 'Apply Leaves');
  await chooseDay(page, 'From Date', 10);
  await said(page, 'Pleace Select Leave Type');
  await expect(field(page, 'From Date')).toContainText('Select Date');

  await select(page, 'Leave Type', 'Restricted Holiday');
  await chooseDay(page, 'From Date', 10);
  await chooseDay(page, 'To Date', 10);
  await button(page, 'Submit').click();
  await said(page, 'You select date is not matched with restricted holiday');

  await select(page, 'Leave Type', 'Unearned Leave on Medical Certificate');
  await chooseDay(page, 'From Date', 10);
  await chooseDay(page, 'To Date', 13);
  await field(page, 'Reason').getByRole('textbox').fill('Fever\nand cold');
  await expect(page.getByText('Invalid Format')).toBeVisible();
  await field(page, 'Reason').getByRole('textbox').fill('Fever and cold');

  const attach = async () => {
    const chooser = page.waitForEvent('filechooser');
    await button(page, 'File').click();
    await (await chooser).setFiles({ name: 'dr. mani.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF') });
  };
  sandbox.answerNext('/storage/put/', { status: 500 });
  const arrive = sandbox.hold('/storage/put/');
  await attach();
  await button(page, 'Submit').click();
  arrive();
  await said(page, 'Error in Uploading File please try again');
  expect(applications).toHaveLength(before);
  await attach();
  await said(page, 'File Uploaded Successfully');
  await button(page, 'Submit').click();
  await said(page, 'Thank you for applying.');
  expect(applications.at(-1)).toMatchObject({
    LeaveTypeId: 6,
    LeaveDays: 4,
    Remarks: 'Fever and cold',
    LvelimitId: 12,
  });
  expect([...sandbox.storage.keys()]).toContain(applications.at(-1)!.file);
});

test('who has no post on the department’s list can apply; without a calendar no day is a restricted holiday', async ({
  page,
  sandbox,
}) => {
  await openLeave(page, '1004', 'Apply Leaves');
  sandbox.answerNext('TchrLeaveCalender', { body: { dataStatus: false, message: 'No calendar' } });
  await select(page, 'Leave Type', 'Restricted Holiday');
  await chooseDay(page, 'From Date', 10);
  await chooseDay(page, 'To Date', 10);
  await button(page, 'Submit').click();
  await said(page, 'You select date is not matched with restricted holiday');
  await applyFor(page, 10);
  await said(page, 'Thank you for applying.');
});

test('who looks into the history finds the application as it was left', async ({ page }) => {
  await openLeave(page, TEACHER, 'Apply Leaves');
  await select(page, 'Leave Type', 'Maternity Leave');
  await field(page, 'Reason').getByRole('textbox').fill('From January on');
  await button(page, 'Leave History').click();
  await expect(page.getByRole('button', { name: 'Details' }).first()).toBeVisible();
  await pressBack(page);
  await expect(field(page, 'Reason').getByRole('textbox')).toHaveValue('From January on');
  await button(page, 'Leave Balance').click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Cancel' }).click();
  await expect(field(page, 'Reason').getByRole('textbox')).toHaveValue('From January on');

  const edit = page.getByRole('button', { name: 'Edit' }).first();
  const answer = (name: string) => page.getByRole('alertdialog').getByRole('button', { name }).click();
  await button(page, 'Leave History').click();
  await goBack(page);
  await answer('Cancel');
  await expect(field(page, 'Reason').getByRole('textbox')).toHaveValue('From January on');
  await button(page, 'Leave History').click();
  await edit.click();
  await answer('Yes');
  await expect(page.getByRole('heading', { name: 'Edit Leaves' })).toBeVisible();
  await expect(field(page, 'Leave Type')).toContainText('Casual Leave');

  await select(page, 'Leave Type', 'Unearned Leave on Medical Certificate');
  await button(page, 'Leave History').click();
  await answer('Yes');
  await expect(page.getByRole('heading', { name: 'Leave History' })).toBeVisible();
  await goBack(page); // nobody is asked twice
  await expect(button(page, 'View Leaves History')).toBeVisible();
});

test('a change that is half made is asked about before the history takes its place', async ({ page }) => {
  await openLeave(page, TEACHER, 'View Leaves History');
  await page.getByRole('button', { name: 'Edit' }).first().click();
  await select(page, 'Leave Type', 'Unearned Leave on Medical Certificate');
  await button(page, 'Leave History').click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Cancel' }).click();
  await expect(field(page, 'Leave Type')).toContainText('Unearned Leave on Medical Certificate');
  await button(page, 'Leave History').click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Yes' }).click();
  await expect(page.getByRole('heading', { name: 'Leave History' })).toBeVisible();
});

test('back from the history, the balance is the latest, and another leave is another application', async ({
  page,
  sandbox,
}) => {
  const { applications, balances } = sandbox.of(leave);
  const before = applications.length;
  const casual = balances[1002].find((row) => row.LeaveTypeId === 2)!;
  const lookIntoHistory = async () => {
    await button(page, 'Leave History').click();
    await expect(page.getByRole('button', { name: 'Details' }).first()).toBeVisible();
  };
  casual.LeaveBalance = 0;
  await openLeave(page, TEACHER, 'Apply Leaves');
  await applyFor(page, 10);
  await said(page, 'You have insufficient leave balance');
  await lookIntoHistory();
  casual.LeaveBalance = 2;
  const asked = page.waitForResponse(/TchrAvailLeaveGet/);
  await pressBack(page);
  await asked;
  sandbox.answerNext('TchrApplyLeave', 'lose');
  await button(page, 'Submit').click();
  await said(page, 'Unable to connect to the server');

  await lookIntoHistory();
  await pressBack(page);
  await applyFor(page, 5);
  await said(page, 'What you sent before has arrived. Save again to add this one, too.');
  await button(page, 'Submit').click();
  await said(page, 'Thank you for applying.');
  expect(applications.slice(before).map((row) => row.LeaveFromDate)).toEqual([dateOf(10), dateOf(5)]);
});

test('one leave is one application, whatever its reason is by now', async ({ page, sandbox }) => {
  const { applications } = sandbox.of(leave);
  const before = applications.length;
  const apply = async (reason: string) => {
    await select(page, 'Leave Type', 'Unearned Leave on Private Affairs');
    await chooseDay(page, 'From Date', 10);
    await chooseDay(page, 'To Date', 11);
    await field(page, 'Reason').getByRole('textbox').fill(reason);
    await button(page, 'Submit').click();
  };
  await openLeave(page, TEACHER, 'Apply Leaves');
  sandbox.answerNext('TchrApplyLeave', 'lose');
  await apply('Wedding');
  await said(page, 'Unable to connect to the server');
  await page.goto(START);
  for (const tile of ['e-Profile', 'Leave Management', 'Apply Leaves']) await button(page, tile).click();
  await apply('Wedding of my sister');
  await said(page, 'Your first answers had arrived already. They count, without your last changes.');
  await expect(button(page, 'Apply Leaves')).toBeVisible();
  expect(applications.slice(before)).toMatchObject([{ Remarks: 'Wedding' }]);
});

/** Casual leave that has been sanctioned, and nothing else. */
const SANCTIONED = {
  IndxId: 7,
  TchrId: 1002,
  SchlId: 4101,
  LeaveTypeId: 2,
  LeaveFromDate: dateOf(10),
  LeaveToDate: dateOf(12),
  LeaveSession: '2',
  LeaveSession2: '1',
  LeaveDays: 2,
  AppliedDate: dateOf(1),
  Remarks: '',
  file: '',
  ApplicationStatus: 4,
};

test('sanctioned casual leave turns into medical leave', async ({ page, sandbox }) => {
  const { applications } = sandbox.of(leave);
  applications.splice(0, Infinity, { ...SANCTIONED });
  await openLeave(page, TEACHER, 'View Leaves History');
  sandbox.answerNext('TchrLeaveAplctnDtls', 'drop');
  await page.getByRole('button', { name: 'Edit' }).click();
  await expect(page.getByRole('heading', { name: 'Edit Leaves' })).toBeVisible();
  await expect(button(page, 'Submit')).toHaveCount(0); // nothing is saved over what could not be read
  await button(page, 'Try again').click();

  await expect(field(page, 'From Date').getByRole('button')).toBeDisabled();
  await select(page, 'Leave Type', 'Unearned Leave on Medical Certificate');
  await expect(page.getByText('No of leave days/permission : 3')).toBeVisible();
  await select(page, 'Leave Type', 'Casual Leave');
  await expect(field(page, 'Sessions').first()).toContainText('Afternoon');
  await expect(page.getByText('No of leave days/permission : 2')).toBeVisible();
  await select(page, 'Leave Type', 'Unearned Leave on Medical Certificate');
  await button(page, 'Submit').click();
  await said(page, 'Thank you for applying.');
  expect(applications).toHaveLength(1);
  expect(applications[0]).toMatchObject({
    LeaveTypeId: 6,
    LeaveFromDate: dateOf(10),
    LeaveSession: '',
    LeaveDays: 3,
    ApplicationStatus: 7,
    LveChgFlag: 1,
    LveChgDays: 2,
  });
});

test('a changed leave whose form was left during the save can be corrected', async ({ page, sandbox }) => {
  await page.clock.install();
  const { applications } = sandbox.of(leave);
  applications.splice(0, Infinity, { ...SANCTIONED });
  const change = async (reason: string) => {
    await page.getByRole('button', { name: 'Edit' }).click();
    await select(page, 'Leave Type', 'Unearned Leave on Medical Certificate');
    await field(page, 'Reason').getByRole('textbox').fill(reason);
    await button(page, 'Submit').click();
  };
  await openLeave(page, TEACHER, 'View Leaves History');
  const release = sandbox.hold('TchrApplyLeave');
  await change('Fever');
  await expect.poll(() => sandbox.requests.at(-1)?.path).toContain('TchrApplyLeave');
  await leaveSaving(page);
  await button(page, 'View Leaves History').click();
  const changed = change('Fever and cold'); // the form waits for the save before it
  await expect(page.getByRole('heading', { name: 'Edit Leaves' })).toBeVisible();
  release();
  await changed;
  await expect.poll(() => applications).toMatchObject([{ LeaveTypeId: 6, Remarks: 'Fever and cold' }]);
});

test('what was decided since the form or the list was opened is not undone', async ({ page, otherPhone, sandbox }) => {
  const { applications, balances } = sandbox.of(leave);
  const casual = balances[1002].find((row) => row.LeaveTypeId === 2)!;
  applications.splice(0, Infinity, { ...SANCTIONED, ApplicationStatus: 1, LeaveToDate: '2099-01-01' });
  await openLeave(page, TEACHER, 'View Leaves History');
  await openLeave(otherPhone, TEACHER, 'View Leaves History');
  await page.getByRole('button', { name: 'Edit' }).click();
  await expect(field(page, 'Leave Type')).toContainText('Casual Leave');
  applications[0].ApplicationStatus = 4;
  casual.LeaveBalance = 5.5;
  await button(page, 'Submit').click();
  await said(page, 'The status of this leave has changed meanwhile');
  expect(applications).toMatchObject([{ ApplicationStatus: 4 }]);

  await otherPhone.getByRole('button', { name: 'Delete' }).click();
  await otherPhone.getByRole('alertdialog').getByRole('button', { name: 'Ok' }).click();
  await expect(otherPhone.getByText('No leaves found')).toBeVisible();
  expect(casual.LeaveBalance).toBeGreaterThan(5.5); // a sanctioned leave gives its days back
});

test('a leave is cancelled once, after the question', async ({ page, sandbox }) => {
  await page.clock.install();
  const { applications } = sandbox.of(leave);
  applications.splice(0, Infinity, { ...SANCTIONED, LeaveToDate: '2099-01-01' });
  const answer = (name: string) => page.getByRole('alertdialog').getByRole('button', { name, exact: true }).click();
  await openLeave(page, TEACHER, 'View Leaves History');

  await page.getByRole('button', { name: 'Delete' }).dblclick();
  await answer('Cancel');
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  sandbox.answerNext('TchrLeaveHistory', { body: { dataStatus: false, message: 'Busy', result: [] } });
  await page.getByRole('button', { name: 'Delete' }).click();
  await answer('Ok');
  await said(page, 'Busy');
  sandbox.answerNext('TchrLeaveDelete', { body: { dataStatus: false, message: 'Ask your head master' } });
  await page.getByRole('button', { name: 'Delete' }).click();
  await answer('Ok');
  await said(page, 'Ask your head master');
  await expect(page.getByText('Casual Leave')).toBeVisible();

  const release = sandbox.hold('TchrLeaveDelete');
  const cancellations = () => sandbox.requests.filter(({ path }) => path.endsWith('TchrLeaveDelete')).length;
  await page.getByRole('button', { name: 'Delete' }).click();
  await answer('Ok');
  await expect.poll(cancellations).toBe(2);
  await leaveSaving(page);
  await button(page, 'View Leaves History').click();
  await page.getByRole('searchbox').fill('casual');
  await page.getByRole('button', { name: 'Delete' }).click();
  await answer('Ok');
  release();
  await expect(page.getByText('No leaves found')).toBeVisible();
  await expect(page.getByRole('searchbox')).toHaveValue('casual'); // the same list, read anew
  expect([applications, cancellations()]).toEqual([[], 2]);
});

test('balances are entered by the teacher and verified', async ({ page, sandbox }) => {
  const balances = () => sandbox.of(leave).balances[1003];
  const states = () => new Set(balances().map((row) => row.ApprovalStatus));
  const submit = async () => {
    await button(page, 'Submit').click();
    for (const name of ['Please note', 'Alert'])
      await page.getByRole('alertdialog', { name }).getByRole('button', { name: 'OK' }).click();
  };
  await openLeave(page, '1003', 'My Leaves');
  const fields = page.getByRole('textbox');
  await fields.first().fill('7.5');
  await submit();
  await said(page, 'Please enter valid field values');
  for (const input of (await fields.all()).slice(1)) await input.fill('2');
  await submit();
  await said(page, 'Leave balance saved successfully');
  expect(states()).toEqual(new Set([1]));

  await page.getByRole('button', { name: 'More' }).click();
  await page.getByRole('menuitem', { name: 'Logout' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Yes' }).click();
  await expect(button(page, 'Login')).toBeVisible(); // else the fresh load cuts the logout short
  // A type of leave that has come meanwhile holds nobody up.
  balances().push({ ...balances()[0], LeaveTypeId: 99, LeaveBalance: null!, ApprovalStatus: 0 });
  await openLeave(page, HEAD_MASTER, 'Leave Sanction');
  await page.locator('ion-card', { hasText: 'Anbu K' }).last().getByRole('button', { name: 'View Details' }).click();
  await expect(page.getByRole('heading', { name: 'Leave Available' })).toBeVisible();
  const first = page.getByRole('textbox').first();
  const toggle = page.getByRole('switch').first();
  await toggle.click();
  await button(page, 'Proceed').click(); // without the tick
  await expect(first).toHaveAttribute('readonly');
  await toggle.click();
  await toggle.click();
  await page.getByRole('checkbox', { name: 'I acknowledge' }).click();
  await button(page, 'Proceed').click();
  await first.fill('8');
  await submit();
  await said(page, 'Leave balance saved successfully');
  expect(states()).toEqual(new Set([8]));
  expect(
    balances()
      .map((row) => row.LeaveBalance)
      .slice(0, 2),
  ).toEqual([8, 2]);
});

test('a verified balance can be challenged, and the others stay as they are by then', async ({ page, sandbox }) => {
  const [casual, earned] = [2, 5].map((type) =>
    sandbox.of(leave).balances[1002].find((row) => row.LeaveTypeId === type)!,
  );
  await openLeave(page, TEACHER, 'My Leaves');
  await button(page, 'Challenge').click();
  await button(page, 'Submit').click();
  await button(page, 'OK').click();
  await said(page, 'select at least one checkbox');
  await page.getByRole('checkbox', { name: 'Challenge Earned Leave' }).click();
  casual.LeaveBalance = 6; // a leave has been sanctioned
  sandbox.answerNext('TchrAvailLeaveGet', { body: { dataStatus: false, message: 'Busy' } });
  await button(page, 'Submit').click();
  await button(page, 'OK').click();
  await said(page, 'Busy');
  await button(page, 'Submit').click();
  await button(page, 'OK').click();
  await said(page, 'Leave balance saved successfully');
  expect(casual).toMatchObject({ ApprovalStatus: 8, LeaveBalance: 6 });
  expect(earned).toMatchObject({ ApprovalStatus: 10, LeaveBalance: 121, ChlgLimit: 0 });

  await button(page, 'My Leaves').click();
  await expect(page.getByRole('checkbox', { name: 'Challenge Earned Leave' })).toBeDisabled();
  await expect(button(page, 'Submit')).toHaveCount(0);
});

test('an approver sanctions, rejects with a reason, and sees a refusal', async ({ page, sandbox }) => {
  const { applications } = sandbox.of(leave);
  const [verified, asked, fresh] = applications.filter((row) => row.TchrId === 1005);
  const card = (leaveType: string) => page.locator('ion-card', { hasText: leaveType });
  await openLeave(page, HEAD_MASTER, 'Leave Sanction');
  await page.locator('ion-card', { hasText: 'Chitra P' }).first().getByRole('button', { name: 'View Details' }).click();

  await page.getByText('hospital.jpg').click();
  await expect(page.getByRole('img', { name: 'Picture' })).toBeVisible();
  await button(page, 'Close').click();

  sandbox.answerNext('TchrLeaveApprove', { body: { status: 409, message: 'Decided by somebody else' } });
  await card('HL').getByRole('button', { name: 'Sanction' }).click();
  await said(page, 'Decided by somebody else');
  await card('HL').getByRole('button', { name: 'Sanction' }).dblclick();
  await said(page, 'Leave Sactioned');
  await expect(page.getByText('hospital.jpg')).toHaveCount(0);
  expect(sandbox.requests.filter(({ path }) => path.endsWith('TchrLeaveApprove'))).toHaveLength(2);

  await card('SCL').getByRole('button', { name: 'Reject' }).click();
  await button(page, 'Save').click(); // not without a reason
  await page.getByPlaceholder('Enter Reject Reason').fill('Inspection that week');
  await button(page, 'Save').click();
  await said(page, 'Leave Rejected');
  expect([verified, asked, fresh].map((row) => row.ApplicationStatus)).toEqual([4, 2, 1]);
  expect(asked).toMatchObject({ reject_reason: 'Inspection that week', ApproverUserName: '1001' });
});

test('a decision that was still on its way is no other approver’s', async ({ page, sandbox }) => {
  await page.clock.install();
  const [, asked] = sandbox.of(leave).applications.filter((row) => row.TchrId === 1005);
  const decisions = () => sandbox.requests.filter(({ path }) => path.endsWith('TchrLeaveApprove')).length;
  const decide = async (decision: string) => {
    await page
      .locator('ion-card', { hasText: 'Chitra P' })
      .first()
      .getByRole('button', { name: 'View Details' })
      .click();
    await page.locator('ion-card', { hasText: 'SCL' }).getByRole('button', { name: decision }).click();
  };
  await openLeave(page, HEAD_MASTER, 'Leave Sanction');
  const release = sandbox.hold('TchrLeaveApprove');
  await decide('Sanction');
  await expect.poll(decisions).toBe(1);
  await leaveSaving(page);
  await decide('Reject');
  await page.getByPlaceholder('Enter Reject Reason').fill('Inspection that week');
  await button(page, 'Save').click();
  release();
  await said(page, 'Your first answers had arrived already.');
  expect([asked.ApplicationStatus, decisions()]).toEqual([4, 1]);
});

test('a leave that its teacher has changed meanwhile is shown to the approver, not decided', async ({
  page,
  sandbox,
}) => {
  const [, asked] = sandbox.of(leave).applications.filter((row) => row.TchrId === 1005);
  await openLeave(page, HEAD_MASTER, 'Leave Sanction');
  await page.locator('ion-card', { hasText: 'Chitra P' }).first().getByRole('button', { name: 'View Details' }).click();
  const special = page.locator('ion-card', { hasText: 'SCL' });
  await expect(special).toHaveCount(1);
  Object.assign(asked, { LeaveTypeId: 2 });
  await special.getByRole('button', { name: 'Sanction' }).click();
  await said(page, 'The status of this leave has changed meanwhile');
  await expect(special).toHaveCount(0);
  expect(sandbox.requests.filter(({ path }) => path.endsWith('TchrLeaveApprove'))).toHaveLength(0);
});

test('the head of a middle school forwards', async ({ page, sandbox }) => {
  const fresh = sandbox.of(leave).applications.at(-1)!;
  await openLeave(page, MIDDLE_SCHOOL_HEAD, 'Leave Sanction');
  await page.locator('ion-card', { hasText: 'Chitra P' }).first().getByRole('button', { name: 'View Details' }).click();
  await expect(button(page, 'Forward').first()).toBeDisabled(); // verified already
  await button(page, 'Forward').last().click();
  await said(page, 'Leave Forwarded');
  expect(fresh).toMatchObject({ ApplicationStatus: 6, VerifiedUserName: '1028', ApproverUserName: '1001' });
  await pressBack(page);
  await expect(page.getByText('(2) Leave Application')).toHaveCount(2);
});

test('the rules of a leave open, and what is missing is told from what failed', async ({ page, sandbox }) => {
  sandbox.answerNext('TchrAvailLeaveGet', { body: { dataStatus: false, message: 'No balances yet' } });
  await openLeave(page, TEACHER, 'Know Your Leaves');
  await said(page, 'No balances yet');
  await expect(button(page, 'Try again')).toHaveCount(0);
  await pressBack(page);
  await button(page, 'Know Your Leaves').click();
  await button(page, 'View Casual Leave').click();
  await expect(page.getByRole('heading', { name: 'View Pdf' })).toBeVisible();
  await button(page, 'Close').click();
  await button(page, 'View Permission').click();
  await said(page, 'Error in getting image file');
  sandbox.answerNext('resource-listurl', 'drop');
  await button(page, 'View Casual Leave').click();
  await said(page, 'Unable to connect to the server. Please try after some time.');
});
