import type { Page } from '@playwright/test';
import { day } from '../sandbox/department/dates.ts';
import { grievances } from '../sandbox/staff/grievances.ts';
import { expect, goBack, leaveSaving, logIn, lookAtSettings, pickDay, pressBack, START, test } from './app.ts';

/** The list of the class teacher, in English. */
async function openList(page: Page) {
  await logIn(page, '1002');
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'Staff Grievance' }).click();
  await expect(page.getByText('விண்ணப்ப நிலை').first()).toBeVisible();
  await page.getByRole('switch').click();
}

const card = (page: Page, reference: string) =>
  page.locator('ion-card').filter({ has: page.getByText(reference, { exact: true }) });

async function pick(page: Page, field: string, option: string) {
  await page.getByRole('button', { name: new RegExp(`^${field}, `) }).click();
  await page.getByRole('option', { name: option }).click();
}

async function upload(page: Page, name: string, size = 100) {
  const choosing = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'File' }).last().click();
  await (await choosing).setFiles({ name, mimeType: 'application/pdf', buffer: Buffer.alloc(size) });
}

const submit = (page: Page) => page.getByRole('button', { name: 'Submit', exact: true });
const ok = (page: Page) => page.getByRole('button', { name: 'OK', exact: true });

async function declare(page: Page) {
  await page.getByRole('checkbox', { name: 'I certify' }).click();
  await ok(page).dblclick();
}

/** A new grievance with all that it needs. */
async function fill(page: Page) {
  await page.getByRole('button', { name: 'Raise New Grievance' }).click();
  await pick(page, 'Issue', 'Selection grade');
  await pick(page, 'Type of Application', 'New Entry');
  await upload(page, 'order.pdf');
  await expect(page.getByText('order_')).toBeVisible();
  await page.getByRole('textbox', { name: 'Explain the Issue' }).fill('Not granted yet.');
}

test('an earlier application is filed once, after what was missing or refused has been put right', async ({
  page,
  sandbox,
}) => {
  const { grievances: filed, log, messages } = sandbox.of(grievances);
  const before = filed.length;
  await openList(page);
  await page.getByRole('button', { name: 'Raise New Grievance' }).click();
  await pick(page, 'Issue', 'Other');
  await pick(page, 'Type of Application', 'Existing Grievance');
  await submit(page).click();
  await expect(page.getByText('Please Fill all the Required Fields')).toBeVisible();
  await expect(page.getByRole('textbox', { name: 'Other Issue' })).toBeFocused();
  await page.getByRole('textbox', { name: 'Other Issue' }).fill('Increment');
  await page.getByRole('textbox', { name: 'R.C. No.' }).fill('rc/12-a');
  await page.getByRole('button', { name: /^Application File Submitted Date/ }).click();
  await pickDay(page);
  await expect(page.getByText('Pending Days 0')).toBeVisible();
  await page.getByRole('textbox', { name: 'Explain the Issue' }).fill('Not paid.');

  await upload(page, 'scan.PDF');
  await expect(page.getByText('File must be a valid format')).toBeVisible();
  sandbox.answerNext('/storage/put', { status: 500 });
  await upload(page, 'scan.pdf');
  await expect(page.getByText('Error in Uploading File please try again')).toBeVisible();
  await upload(page, 'scan.pdf');
  await expect(page.getByText('scan_')).toBeVisible();
  await page.getByRole('button', { name: 'Add', exact: true }).click();
  await expect(page.getByText('Upload proof')).toHaveCount(2);
  await upload(page, 'large.pdf', 5_000_001);
  await expect(page.getByText('File can`t uploaded because file size should not exceed 5MB')).toBeVisible();
  await expect(page.getByText('Upload proof')).toHaveCount(1);

  await submit(page).dblclick();
  await ok(page).click();
  await expect(page.getByText('Please Select Checkbox')).toBeVisible();
  sandbox.answerNext('StfGrvceCUD', { body: { dataStatus: false, message: 'The office is closed' } });
  await declare(page);
  await expect(page.getByText('The office is closed')).toBeVisible();
  await submit(page).dblclick();
  await declare(page);

  await expect(page.getByText('Your Grievance has been recorded. Grievance Ref no. is GR/B011/18.')).toBeVisible();
  await expect(page.getByText('Message send successfully')).toBeVisible();
  await pressBack(page);
  await page.mouse.click(5, 5);
  await ok(page).click();
  await expect(card(page, 'GR/B011/18')).toContainText('Submitted');

  expect(filed.length).toBe(before + 1);
  expect(filed.at(-1)).toMatchObject({
    TeacherId: 1002,
    SchoolKeyId: 4101,
    MblNo: '9000001002',
    GrievanceStatus: 1,
    BlkId: 11,
    ActiveStatus: null,
    GrievanceType: '2',
    GrievanceCategory: '1',
    GrievanceDate: day(),
    grievancePendays: 0,
    GrievanceDoc1: expect.stringMatching(/^scan_\w+\.pdf$/),
    Remarks: 'Not paid.',
    FileNumber: 'RC/12-A',
    Issue: '99',
    OtherIssue: 'Increment',
  });
  expect(messages).toMatchObject([{ MobileNo: 9000001002, var: { var1: 'GR/B011/18' } }]);
  expect(log).toMatchObject([{ IndexId: '', grId: filed.at(-1)!.IndexId, GrievanceStatus: 1 }]);
});

test('what was typed outlasts a look into the settings, and is asked about before it is left', async ({ page }) => {
  await openList(page);
  await page.getByRole('button', { name: 'Raise New Grievance' }).click();
  await goBack(page); // the number has come by itself
  await page.getByRole('button', { name: 'Raise New Grievance' }).click();
  await page.getByRole('textbox', { name: 'Staff Mobile' }).fill('9000000000');
  await goBack(page);
  await page.getByRole('alertdialog').getByRole('button', { name: 'Yes' }).click();
  await fill(page);
  await lookAtSettings(page);
  for (const leave of [() => pressBack(page), () => page.getByRole('button', { name: 'Home' }).click()]) {
    await leave();
    await page.getByRole('alertdialog').getByRole('button', { name: 'Cancel' }).click();
    await expect(page.getByRole('alertdialog')).toHaveCount(0);
  }
  await expect(page.getByRole('textbox', { name: 'Explain the Issue' })).toHaveValue('Not granted yet.');
  await goBack(page);
  await page.getByRole('alertdialog').getByRole('button', { name: 'Yes' }).click();
  await expect(page.getByRole('button', { name: 'Raise New Grievance' })).toBeVisible();
});

test('a grievance that got no number is declared again, and still filed once', async ({ page, sandbox }) => {
  const { grievances: filed } = sandbox.of(grievances);
  const before = filed.length;
  await openList(page);
  await fill(page);
  // It was kept, and the answer has no number.
  filed.push({ ...filed[0], Issue: '', IndexId: 777, GrNo: 19, TeacherId: 1002, GrievanceStatus: 1 });
  sandbox.answerNext('StfGrvceCUD', { body: { dataStatus: true, message: 'Saved', IndxID: 777 } });
  await submit(page).click();
  await declare(page);
  await expect(page.getByRole('checkbox', { name: 'I certify' })).not.toBeChecked();
  await declare(page);
  await expect(page.getByText('Grievance Ref no. is GR/B011/19.')).toBeVisible();
  await ok(page).click();
  await expect(card(page, 'GR/B011/19')).toContainText('Submitted');
  expect(filed.length).toBe(before + 1);
  expect(filed.at(-1)).toMatchObject({ IndexId: 777, Issue: '3' });
});

test('a grievance that got neither number nor key is not filed again', async ({ page, sandbox }) => {
  await openList(page);
  await fill(page);
  sandbox.answerNext('StfGrvceCUD', { body: { dataStatus: true, message: 'Saved' } });
  await submit(page).click();
  await declare(page);
  await expect(page.getByText('Saved', { exact: true })).toBeVisible();
  await expect(submit(page)).toHaveCount(0);
  expect(sandbox.requests.filter(({ path }) => path.endsWith('StfGrvceCUD'))).toHaveLength(1);
});

test('a grievance whose answer got lost is filed once', async ({ page, sandbox }) => {
  const { grievances: filed } = sandbox.of(grievances);
  const before = filed.length;
  await openList(page);
  await fill(page);
  sandbox.answerNext('StfGrvceCUD', 'lose');
  await submit(page).click();
  await declare(page);
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  await page.getByRole('textbox', { name: 'Explain the Issue' }).fill('Still not granted.');
  await submit(page).click();
  await declare(page);
  await expect(page.getByText('Grievance Ref no. is GR/B011/18.')).toBeVisible();
  await ok(page).click();
  await expect(card(page, 'GR/B011/18')).toBeVisible();
  expect(filed.slice(before)).toMatchObject([{ Remarks: 'Still not granted.', GrNo: 18, GrievanceLevel: 4 }]);
});

test('a grievance that the office has taken up meanwhile stays as it is', async ({ page, sandbox }) => {
  const { grievances: filed } = sandbox.of(grievances);
  const before = filed.length;
  await openList(page);
  await fill(page);
  sandbox.answerNext('StfGrvceCUD', 'lose');
  await submit(page).click();
  await declare(page);
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  filed.at(-1)!.GrievanceStatus = 2;
  await page.getByRole('textbox', { name: 'Explain the Issue' }).fill('Still not granted.');
  await submit(page).click();
  await declare(page);
  await expect(page.getByText('Grievance Ref no. is GR/B011/18.')).toBeVisible();
  await ok(page).click();
  expect(filed.slice(before)).toMatchObject([{ GrievanceStatus: 2, Remarks: 'Not granted yet.' }]);

  const edit = card(page, 'GR/B011/17').getByRole('button', { name: 'Edit' });
  await edit.click();
  const issue = page.getByRole('textbox', { name: 'Explain the Issue' });
  const update = page.getByRole('button', { name: 'Update' });
  await issue.fill('Still not granted.');
  sandbox.answerNext('StfGrvceGET', { body: { dataStatus: false, message: 'Busy' } });
  await update.click();
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  await expect(issue).toHaveValue('Still not granted.');
  filed[0].Remarks = 'Written on another phone.';
  await update.click();
  await expect(page.getByText('This application has changed meanwhile')).toBeVisible();
  await expect(issue).toHaveValue('Written on another phone.');
  filed[0].GrievanceStatus = 3;
  await issue.fill('Still not granted.');
  await update.click();
  await expect(update).toHaveCount(0);
  await expect(issue).toHaveValue('Written on another phone.');
  await goBack(page);
  await expect(card(page, 'GR/B011/17').getByRole('button', { name: 'View' })).toBeVisible();
  expect(filed[0].GrievanceStatus).toBe(3);
});

test('a submitted grievance can be changed, a resolved one reopened', async ({ page, sandbox }) => {
  const { grievances: filed, levels, log } = sandbox.of(grievances);
  await openList(page);
  await card(page, 'GR/B011/17').getByRole('button', { name: 'Edit' }).click();
  await page.getByRole('textbox', { name: 'Explain the Issue' }).fill('Still not granted.');
  sandbox.answerNext('grievanceStsCUD', { body: { dataStatus: false, message: 'The office is closed' } });
  await page.getByRole('button', { name: 'Update' }).dblclick();
  await expect(page.getByText('The office is closed')).toBeVisible();
  await expect(page.getByText('Updated Successfully', { exact: true })).toBeVisible();
  const release = sandbox.hold('StfGrvceGET');
  await card(page, 'GR/B011/17').getByRole('button', { name: 'Edit' }).click();
  await goBack(page); // nothing was entered: nobody is asked
  await card(page, 'GR/B011/17').getByRole('button', { name: 'Edit' }).click();
  release();
  await page.getByRole('button', { name: 'Update' }).click();
  await expect(page.getByText('Status Updated Successfully')).toBeVisible();
  await expect(card(page, 'GR/B011/17')).toBeVisible();
  expect(filed[0]).toMatchObject({ IndexId: 517, GrNo: 17, Remarks: 'Still not granted.' });
  expect(levels).toMatchObject([{ IndexId: 81, grId: 517, Level4Sts: 1, Level4Date: day(), Level4Rmks: '' }]);

  const resolved = card(page, 'GR/B011/12');
  const reopen = resolved.getByRole('button', { name: 'Reopened' });
  sandbox.answerNext('StfGrvceCUD', { body: { dataStatus: false, message: 'Too late' } });
  await reopen.click();
  await expect(page.getByText('Too late')).toBeVisible();
  sandbox.answerNext('StfGrvceCUD', 'lose'); // the list shows that it has arrived
  await reopen.dblclick();
  await expect(reopen).toHaveCount(0);
  await expect(resolved).toContainText('Reopened');
  await expect.poll(() => log.length).toBe(2);
  await card(page, 'GR/B011/11').getByRole('button', { name: 'Reopened' }).click();
  await expect(card(page, 'GR/B011/11').getByRole('button')).toHaveCount(1);

  await expect.poll(() => log.length).toBe(3);
  expect(log[1]).toMatchObject({ IndexId: '', grId: 512, Level4Sts: 5, GrievanceStatus: 5, ResolveDoc1: 'reply.pdf' });
  expect(log[2]).toEqual({ IndexId: '', grId: 511, TeacherId: 1002, GrievanceStatus: 5 });
  expect(levels.length).toBe(2);
});

test('the office hears of a reopened grievance later, when the line has dropped', async ({ page, sandbox }) => {
  const { levels } = sandbox.of(grievances);
  await openList(page);
  // Right after the reopening, and when the new list has come.
  for (let i = 0; i < 2; i++) sandbox.answerNext('grievanceStsCUD', 'drop');
  const tries = () => sandbox.requests.filter(({ path }) => path.endsWith('grievanceStsCUD')).length;
  await card(page, 'GR/B011/12').getByRole('button', { name: 'Reopened' }).click();
  await expect(page.getByText('Unable to connect to the server')).toBeVisible();
  await expect.poll(tries).toBe(2);
  expect(levels).toEqual([]);
  await page.goto(START);
  const open = () => page.getByRole('button', { name: 'Staff Grievance' }).click();
  await open();
  await expect.poll(() => levels).toMatchObject([{ grId: 512, Level4Sts: 5 }]);
  await goBack(page);
  const list = page.waitForResponse(/StfGrvceGET/);
  await open();
  await list;
  await expect(card(page, 'GR/B011/12')).toBeVisible();
  expect(levels).toHaveLength(1);
});

test('a change outlasts a list that does not come, and a user who does not wait', async ({ page, sandbox }) => {
  await page.clock.install();
  await openList(page);
  const edit = card(page, 'GR/B011/17').getByRole('button', { name: 'Edit' });
  const issue = page.getByRole('textbox', { name: 'Explain the Issue' });
  await edit.click();
  await issue.fill('Still not granted.');
  const release = sandbox.hold('StfGrvceCUD');
  await page.getByRole('button', { name: 'Update' }).click();
  await expect.poll(() => sandbox.requests.at(-1)?.path).toContain('StfGrvceCUD');
  const list = page.waitForResponse(/StfGrvceGET/);
  await leaveSaving(page);
  await list;
  sandbox.answerNext('StfGrvceGET', 'drop');
  release();
  await expect(page.getByText('Status Updated Successfully')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Try again' })).toBeVisible();
  sandbox.answerNext('StfGrvceGET', { body: { dataStatus: false, message: 'Busy' } });
  await edit.click();
  await expect(edit).toHaveCount(0); // and with it the list's own "Try again"
  await page.getByRole('button', { name: 'Try again' }).click(); // no empty form for a new one
  await expect(issue).toHaveValue('Still not granted.');
});

test('of two changes the later one stays, also when the first one was still on its way', async ({ page, sandbox }) => {
  await page.clock.install();
  const { grievances: filed } = sandbox.of(grievances);
  await openList(page);
  const edit = () => card(page, 'GR/B011/17').getByRole('button', { name: 'Edit' }).click();
  const change = async (text: string) => {
    await page.getByRole('textbox', { name: 'Explain the Issue' }).fill(text);
    await page.getByRole('button', { name: 'Update' }).click();
  };
  const release = sandbox.hold('StfGrvceCUD');
  await edit();
  await change('Still not granted.');
  await expect.poll(() => sandbox.requests.at(-1)?.path).toContain('StfGrvceCUD');
  await leaveSaving(page);
  await edit();
  release();
  await change('Granted, but not paid.');
  await expect(page.getByText('Status Updated Successfully')).toBeVisible();
  await expect.poll(() => filed[0].Remarks).toBe('Granted, but not paid.');
  await expect(page.getByRole('button', { name: 'Raise New Grievance' })).toBeVisible();
});

test('the list says why it is empty, and finds what it has', async ({ page, sandbox }) => {
  sandbox.answerNext('StfGrvceGET', 'drop');
  await logIn(page, '1002');
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'Staff Grievance' }).click();
  await page.getByRole('button', { name: 'Try again' }).click();
  await page.getByRole('switch').click();
  await page.getByRole('searchbox').fill('resolved');
  await expect(page.locator('ion-card')).toHaveCount(2);
  await page.getByRole('searchbox').fill('nothing');
  await expect(page.getByText('No Data Found')).toBeVisible();
  await page.getByRole('searchbox').fill('');

  await card(page, 'GR/B011/12').getByRole('button', { name: 'View' }).click();
  await expect(page.getByText('Updated Documents')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Submit', exact: true })).toHaveCount(0);
  await page.getByRole('button', { name: 'View', exact: true }).last().dblclick();
  await expect(page.getByRole('heading', { name: 'View Image' })).toBeVisible();
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(page.getByRole('heading', { name: 'View Image' })).toHaveCount(0);

  sandbox.answerNext('StfGrvceGET', { body: { dataStatus: false } });
  await pressBack(page);
  await expect(page.getByText('No Data Found')).toBeVisible();

  await goBack(page);
  await page.getByRole('button', { name: 'Staff Grievance' }).click();
  await expect(page.getByRole('button', { name: 'புதிய விண்ணப்பம்' })).toBeVisible();
});
