import type { Page } from '@playwright/test';
import { centreAttendance } from '../sandbox/volunteer/attendance.ts';
import { bankDetails } from '../sandbox/volunteer/bank.ts';
import { evaluations } from '../sandbox/volunteer/evaluations.ts';
import { leaders } from '../sandbox/volunteer/leaders.ts';
import { expect, goBack, leaveSaving, logIn, pressBack, test } from './app.ts';

const AMUDHA = 'Amudha Selvaraj';
const UNREACHED = 'Unable to connect to the server';
const refusal = { body: { dataStatus: false, message: 'The month is closed' } };

async function openTile(page: Page, tile: string) {
  await logIn(page, '1002');
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'HVB Dashboard' }).click();
  await page.getByRole('button', { name: tile }).click();
}

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const openVolunteer = (page: Page, name: string) => page.getByRole('row', { name }).getByRole('button').click();

async function pick(page: Page, field: string, option: string) {
  await page.getByRole('button', { name: field }).click();
  await page.getByRole('option', { name: option }).click();
}

test('a month of photos gets its status once, whatever happens on its way', async ({ page, otherPhone, sandbox }) => {
  const { statuses } = sandbox.of(centreAttendance);
  const before = statuses.length;
  sandbox.answerNext('hvbattendencetimeline_month', 'drop');
  await openTile(page, 'HVB Student Attendance');
  await openVolunteer(page, AMUDHA);
  await button(page, 'Try again').click();
  await pick(page, 'Select Month', 'June');
  await expect(page.getByText('Attendance not available for this month')).toBeVisible();
  await expect(button(page, 'Save')).toHaveCount(0);

  const late = sandbox.hold('HvbAttndceImgDtls');
  await pick(page, 'Select Month', 'February');
  await pick(page, 'Select Month', 'March');
  late();
  const days = page.getByRole('listitem');
  await expect(days.first()).toContainText(/31-03-\d{4}/);
  await expect(days.getByText('No image')).toHaveCount(1);
  await button(page, 'Save').click();
  await expect(page.getByText('Field required', { exact: true })).toBeVisible();
  await pick(page, 'Select Attendance Option', 'Good Attendance');
  sandbox.answerNext('HvbTimLineImgSts', { status: 500 }); // the question whether there is one
  await button(page, 'Save').click();
  await expect(page.getByText(UNREACHED)).toBeVisible();
  expect(statuses).toHaveLength(before);

  await openTile(otherPhone, 'HVB Student Attendance');
  await openVolunteer(otherPhone, AMUDHA);
  await pick(otherPhone, 'Select Month', 'March');
  await pick(otherPhone, 'Select Attendance Option', 'Less Attendance');
  await button(otherPhone, 'Save').click();
  await expect(otherPhone.getByRole('row', { name: AMUDHA })).toContainText('March');
  await button(page, 'Save').click();
  await expect(page.getByText('Already Data Saved')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Select Attendance Option' })).toHaveText('Less Attendance');
  await expect(button(page, 'Save')).toHaveCount(0);
  expect(statuses.slice(before)).toMatchObject([{ IndxId: '', TchrId: 1002, VolId: 70101, Mnth: '3', Status: '3' }]);
  await pressBack(page);
  await expect(page.getByRole('row', { name: AMUDHA })).toContainText('March');
});

test('who leaves a month while it is being saved stays with the next volunteer', async ({ page, sandbox }) => {
  await page.clock.install();
  await openTile(page, 'HVB Student Attendance');
  await openVolunteer(page, AMUDHA);
  await pick(page, 'Select Month', 'March');
  await pick(page, 'Select Attendance Option', 'Good Attendance');
  await goBack(page);
  await expect(page.getByText('not submitted yet')).toBeVisible();
  await button(page, 'Cancel').click();
  const answer = sandbox.hold('HvbTimLineImgSts');
  await button(page, 'Save').click();
  await leaveSaving(page);
  await openVolunteer(page, 'Balaji Murugesan');
  answer();
  await expect(page.getByText('Status Saved Successfully')).toBeVisible();
  await expect(page.getByText('Balaji Murugesan')).toBeVisible();
  await goBack(page);
  await expect(page.getByRole('row', { name: AMUDHA })).toContainText('March');
});

for (const [what, status, word] of [
  ['its save', undefined, 'Status Saved Successfully'],
  ['the word that another phone was faster', '3', 'Already Data Saved'],
] as const)
  test(`a month is left alone by ${what} for the month before`, async ({ page, sandbox }) => {
    const { statuses } = sandbox.of(centreAttendance);
    await page.clock.install();
    await openTile(page, 'HVB Student Attendance');
    await openVolunteer(page, AMUDHA);
    await pick(page, 'Select Month', 'March');
    await pick(page, 'Select Attendance Option', 'Good Attendance');
    const answer = sandbox.hold('HvbTimLineImgSts');
    await button(page, 'Save').click();
    await leaveSaving(page);
    await openVolunteer(page, AMUDHA);
    await pick(page, 'Select Month', 'April');
    await pick(page, 'Select Attendance Option', 'High Attendance');
    if (status) statuses.push({ ...statuses[0], VolId: 70101, Mnth: '3', Status: status });
    answer();
    await expect(page.getByText(word)).toBeVisible();
    await expect(page.getByRole('button', { name: 'Select Month' })).toHaveText('April');
    await expect(page.getByRole('button', { name: 'Select Attendance Option' })).toHaveText('High Attendance');
    await button(page, 'Save').click();
    await expect(page.getByRole('row', { name: AMUDHA })).toContainText('April');
    expect(statuses.at(-1)).toMatchObject({ VolId: 70101, Mnth: 4, Status: '1' });
  });

test('the way back from a volunteer leads to the same row', async ({ page }) => {
  await openTile(page, 'HVB Student Attendance');
  await page.setViewportSize({ width: 320, height: 400 });
  const last = page.getByRole('row', { name: 'Dinesh Kumar P' });
  await last.getByRole('button').click();
  await expect(page.getByRole('button', { name: 'Select Month' })).toBeInViewport();
  await pressBack(page);
  await expect(last).toBeInViewport();
});

test('who marked no attendance gets a status from the teacher', async ({ page, sandbox }) => {
  const { statuses } = sandbox.of(centreAttendance);
  const before = statuses.length;
  await openTile(page, 'Unmarked Attendance');
  await button(page, 'Search').click();
  await expect(page.getByText('Select Drop down')).toBeVisible();
  await pick(page, 'Select Month', 'January');
  const submit = async (status?: string) => {
    if (status) await page.getByRole('radio', { name: status }).click();
    await button(page, 'Submit').click();
  };
  const volunteer = page.getByRole('row', { name: 'Dinesh Kumar P' });
  await volunteer.getByRole('button').click();
  await submit();
  await expect(page.getByText('Field Required')).toBeVisible();
  sandbox.answerNext('HvbTimLineImgSts', refusal);
  await submit('Less Attendance');
  await expect(page.getByText('The month is closed')).toBeVisible();
  sandbox.answerNext('HvbTimLineImgSts', 'lose');
  await volunteer.getByRole('button').click();
  await submit('Less Attendance');
  await expect(page.getByText(UNREACHED)).toBeVisible();
  await volunteer.getByRole('button').click();
  await submit('Less Attendance');
  await expect(volunteer).toContainText('January');
  expect(statuses.slice(before)).toMatchObject([{ VolId: 70107, Mnth: 1, Status: '7' }]);
});

test('a volunteer is evaluated: photos, months and verdicts', async ({ page, sandbox }) => {
  const { saved } = sandbox.of(evaluations);
  const submit = button(page, 'சமர்பிக்க');
  const months = button(page, 'View Attendance & Rate this activity');
  const dialog = page.locator('app-volunteer-image');
  const chooseMonth = async (month: string) => {
    await dialog.getByRole('button', { name: 'Select Month' }).click();
    await page.getByRole('radio', { name: month }).click();
    await button(page, 'Submit').click();
  };
  await openTile(page, 'HVB Center Evaluation');
  await openVolunteer(page, AMUDHA);
  await submit.click();
  await expect(page.getByText('Please fill all months attendance')).toBeVisible();

  await months.click();
  await chooseMonth('January');
  await expect(dialog.getByRole('listitem').first()).toContainText('31-01-2024');
  await button(page, 'Save').click();
  await expect(dialog.getByRole('button', { name: 'Give Attendance Rating' })).toBeInViewport();
  await pick(page, 'Give Attendance Rating', 'High');
  await pressBack(page);
  await button(page, 'Close').click(); // without a save nothing counts
  await months.click();
  for (const [month, rating] of Object.entries({ January: 'Good', February: 'Irrelevant', March: 'High' })) {
    await expect(dialog.getByRole('button', { name: 'Select Month' })).toContainText('Please select');
    await chooseMonth(month);
    await pick(page, 'Give Attendance Rating', rating);
    await button(page, 'Save').click();
  }
  await expect(dialog).toHaveCount(0);
  await expect(page.getByText('Please fill all months attendance')).toHaveCount(0);

  const section = (number: string) => page.getByRole('region', { name: number, exact: true });
  for (const number of ['3.1', '3.2', '4.1', '4.2', '6.1'])
    await section(number).getByText('4', { exact: true }).click();
  await pick(page, 'இந்த செயல்பாட்டை மதிப்பிடவும்', '6-7 meetings');
  await section('7.1').getByRole('button', { name: 'Accept' }).click();
  await section('7.1.1').getByRole('button', { name: 'Reject' }).click();
  await button(page, '3 of 5').click();
  await submit.click();
  await expect(page.getByText('Please verify all questions')).toBeVisible();
  await expect(page.getByText('Verify is Required')).toBeInViewport();
  for (const label of ['Orvane', 'Belvintor', 'Lumero Draskel']) {
    await page.getByRole('group', { name: label }).getByRole('button', { name: 'Accept' }).click();
  }
  await pressBack(page);
  await expect(submit).toBeVisible();

  const send = async () => {
    await submit.click();
    await button(page, 'சமர்பிக்கிறேன்').click();
  };
  sandbox.answerNext('HvbVolunResponseTcVerify', refusal);
  await send();
  await expect(page.getByText('The month is closed')).toBeVisible();
  sandbox.answerNext('HvbVolunResponseTcVerify', 'lose');
  await send();
  await expect(page.getByText(UNREACHED)).toBeVisible();
  expect(saved.get(70101)).toMatchObject({
    ...{ volu_res_attd_jan: '2', volu_res_attd_score_jan: 3, volu_res_attd_feb: '4', volu_res_attd_score_feb: '' },
    ...{ initiate_have_participate: 'Orvane,Belvintor ,Lumero Draskel', initiate_have_participate_score: 10 },
    ...{ upload_score1: 4, upload_score3: '', ac_year_verify: 2, ac_year_score: '4', created_by: 1002 },
    ...{ did_you_talk_them_score: '2', stud_lrn_sts_parnts_score: '0', volun_overall_performance_score: 3 },
  });
  await goBack(page);
  await page.getByRole('alertdialog').getByRole('button', { name: 'Yes' }).click();
  await expect(page.getByRole('row', { name: AMUDHA }).getByRole('button', { name: 'View' })).toBeVisible();
});

test('a bank account is verified, with its passbook', async ({ page, otherPhone, sandbox }) => {
  const { posted, records } = sandbox.of(bankDetails);
  Object.assign(records[2], { Initial_Bank: null, Initial_Branch: '' }); // its code is there
  const submit = button(page, 'Submit');
  const field = (name: string) => page.getByRole('textbox', { name });
  const upload = async (name: string, size: number) => {
    const choosing = page.waitForEvent('filechooser');
    await button(page, 'Gallery').click();
    await (await choosing).setFiles({ name, mimeType: 'application/pdf', buffer: Buffer.alloc(size, 'x') });
  };
  await openTile(page, 'HVB Volunteer Bank Details');
  await page.getByRole('button', { name: AMUDHA }).click();
  await submit.click();
  await expect(page.getByText('Form is invalid')).toBeVisible();

  const late = sandbox.hold('RetrieveIfscBankdet');
  await field('IFSC Code :').fill('MULG0VAYAL1');
  await expect(field('Bank Name :')).toHaveValue('');
  await expect(submit).toBeDisabled();
  await field('IFSC Code :').fill('KURB0000512');
  late();
  await expect(field('Branch Name :')).toHaveValue(/Thenmalai/);
  await field('No of Month').fill('3');
  await field('Remarks :').fill('Passbook seen');
  await upload('large.pdf', 2 * 1024 * 1024 + 1);
  await expect(page.getByText('should not exceed 2MB')).toBeVisible();
  sandbox.answerNext('/storage/put', { status: 500 });
  await upload('passbook.2026.pdf', 9);
  await expect(page.getByText('Error in Uploading File please try again')).toBeVisible();
  const arrives = sandbox.hold('/storage/put');
  await upload('passbook.2026.pdf', 9);
  await submit.click(); // waits for the file
  await expect(page.getByText('File Uploaded Successfully')).toHaveCount(0);
  sandbox.answerNext('HvbBankAndSalaryDetUpdate', refusal);
  arrives();
  await expect(page.getByText('The month is closed')).toBeVisible();
  sandbox.answerNext('HvbBankAndSalaryDetUpdate', 'lose');
  await submit.click();
  await expect(page.getByText('Error Getting Volunteers List')).toBeVisible();
  await field('Remarks :').fill('Passbook and card seen');
  sandbox.answerNext('HvbBankAndSalaryDetUpdate', 'lose');
  await submit.click(); // it has arrived, and is corrected
  await expect.poll(() => posted).toHaveLength(2);
  await expect(submit).toHaveAttribute('aria-busy', 'false');
  await submit.click();
  await expect(page.getByRole('button', { name: AMUDHA })).toContainText('Completed');
  const sent = { VolunteerID: 70101, New_IFSC: 'KURB0000512', WrkStatus: '1', LastWorkingDate: '00-00-0000' };
  expect(posted).toMatchObject([
    { ...sent, Pending_Mths: '3', NewPassbookImg: expect.stringMatching(/\.pdf$/) },
    { ...sent, Coord_Remarks: 'Passbook and card seen' },
  ]);

  const verify = async (phone: Page, months: string) => {
    await phone.getByRole('textbox', { name: 'No of Month' }).fill(months);
    await phone.getByRole('textbox', { name: 'Remarks :' }).fill('Seen');
    await button(phone, 'Submit').click();
  };
  const other = 'Kayalvizhi Ramanathan';
  await page.getByRole('button', { name: other }).click();
  await openTile(otherPhone, 'HVB Volunteer Bank Details');
  await otherPhone.getByRole('button', { name: other }).click();
  await verify(otherPhone, '1');
  await expect(otherPhone.getByRole('button', { name: other })).toContainText('Completed');
  await verify(page, '2');
  await expect(page.getByText('Already Data Saved')).toBeVisible();
  await expect(submit).toHaveCount(0);
  expect(posted).toHaveLength(3);
  await goBack(page);
  await expect(page.getByRole('button', { name: other })).toContainText('Completed');
});

test('leaders are chosen, then the one among them', async ({ page, sandbox }) => {
  const { posted } = sandbox.of(leaders);
  const submit = button(page, 'சமர்பிக்க');
  const box = (name: string) => page.getByRole('checkbox', { name });
  await openTile(page, 'Lead Volunteer Selection');
  await expect(box('Kayalvizhi')).toBeChecked();
  await button(page, 'Go Lead Volunteer').click();
  await expect(page.getByRole('heading', { name: 'Lead Volunteer Selection' })).toBeVisible();
  await box(AMUDHA).click();
  sandbox.answerNext('HVBLeagueVolunteerVerify', { status: 500 });
  await submit.click();
  await expect(page.getByText(UNREACHED)).toBeVisible();
  await submit.click();
  await expect(page.getByRole('heading', { name: 'Lead Volunteer Final Selection' })).toBeVisible();
  const ids = posted[0].map(({ volunteer_id, id, select_leader }) => [volunteer_id, !!id, select_leader]);
  expect(ids).toEqual([
    [70101, false, undefined],
    [70102, true, undefined],
    [70103, true, undefined],
  ]);

  await pressBack(page);
  await box(AMUDHA).click();
  await expect(box('Kayalvizhi')).not.toBeChecked();
  sandbox.answerNext(/HVBLeagueVolunteerVerify$/, 'lose');
  await submit.click();
  await expect(page.getByText(UNREACHED)).toBeVisible();
  await submit.click();
  await expect(page.getByRole('button', { name: 'HVB Center Support', exact: true })).toBeVisible();
  expect(posted.slice(1).map((choices) => choices.map(({ select_leader }) => select_leader))).toEqual([[1, '', '']]);
  await page.getByRole('button', { name: 'Lead Volunteer Selection' }).click();
  await expect(submit).toBeDisabled();
  await expect(button(page, 'Go Lead Volunteer')).toBeDisabled();
  await page.getByText('Kayalvizhi').click();
  await expect(box(AMUDHA)).toBeChecked();
});

test('a server that is busy right after the leaders were chosen makes none of them final', async ({
  page,
  sandbox,
}) => {
  const { posted } = sandbox.of(leaders);
  const submit = button(page, 'சமர்பிக்க');
  await openTile(page, 'Lead Volunteer Selection');
  await button(page, 'Go Lead Volunteer').click();
  await page.getByRole('checkbox', { name: AMUDHA }).click();
  const answer = sandbox.hold('HVBLeagueVolunteerVerifyGet');
  const asked = () => sandbox.requests.filter(({ path }) => path.endsWith('VolunteerVerifyGet')).length;
  const before = asked();
  await submit.click();
  await expect.poll(asked).toBe(before + 1);
  sandbox.answerNext('HVBLeagueVolunteerVerifyGet', { body: { dataStatus: false, message: 'Busy' } });
  answer();
  await expect(page.getByRole('heading', { name: 'Lead Volunteer Final Selection' })).toBeVisible();
  await submit.click();
  await expect(page.getByText('Busy')).toBeVisible();
  await submit.click();
  await expect.poll(() => posted[1]?.map(({ select_leader }) => select_leader)).toEqual(['', '', 1]);
});

test('who leaves leaders that are still being saved, and opens them again, sees who was chosen', async ({
  page,
  sandbox,
}) => {
  await page.clock.install();
  await openTile(page, 'Lead Volunteer Selection');
  await button(page, 'Go Lead Volunteer').click();
  await page.getByRole('checkbox', { name: AMUDHA }).click();
  const answer = sandbox.hold(/HVBLeagueVolunteerVerify$/);
  await button(page, 'சமர்பிக்க').click();
  await leaveSaving(page);
  const opened = page.waitForRequest(/HVBLeagueVolunteer/, { timeout: 1000 }).catch(() => undefined);
  await page.getByRole('button', { name: 'Lead Volunteer Selection' }).click();
  await opened;
  answer();
  await expect(page.getByRole('heading', { name: 'Lead Volunteer Final Selection' })).toBeVisible();
  await expect(page.getByRole('checkbox', { name: AMUDHA })).toBeVisible();
});
