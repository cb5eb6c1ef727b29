import type { Page } from '@playwright/test';
import { art } from '../sandbox/art/art.ts';
import { expect, goBack, leaveSaving, logIn, open, tap, test } from './app.ts';

const message = (page: Page, text: string) => expect(page.locator('ion-toast').filter({ hasText: text })).toBeVisible();

async function enter(page: Page, login: string, entry: string) {
  await logIn(page, login);
  await tap(page, 'Close');
  await tap(page, 'Art & Culture');
  await tap(page, entry);
}

async function pick(page: Page, field: string, option: string) {
  await page.getByRole('button', { name: field }).first().click();
  await page.getByRole('option', { name: option, exact: true }).click();
  await expect(page.getByRole('option')).toHaveCount(0);
}

test('a head master maps as many resource persons as the school needs', async ({ page, sandbox }) => {
  const { mappings } = sandbox.of(art);
  sandbox.answerNext('/ArpListSchl', 'drop');
  await enter(page, '1001', 'ARP Mapping');
  await tap(page, 'Try again');
  await expect(page.getByText('needed : 1')).toBeVisible();
  await expect(page.getByRole('checkbox')).toHaveCount(0);
  await pick(page, 'Art Form', '–');
  await expect(page.getByRole('checkbox', { name: 'Ilamaran' })).toBeEnabled();
  await pick(page, 'Art Form', 'Folk Dance');
  await expect(page.getByRole('checkbox', { name: 'Amirthavalli' })).toBeDisabled();
  await page.getByRole('checkbox', { name: 'Dhanapal' }).click();
  await expect(page.getByRole('checkbox', { name: 'Gnanasekar' })).toBeDisabled();

  // The server takes the save, but its answer gets lost.
  sandbox.answerNext('/ArpMappingSchl', 'lose');
  await tap(page, 'Save');
  await message(page, 'Unable to');
  await tap(page, 'Save');
  await message(page, 'Mapped Successfully');
  expect(mappings.map(({ ARPid, Isactive }) => [ARPid, Isactive])).toEqual([
    [7001, 1],
    [7005, 0],
    [7004, 1],
  ]);
});

test('two phones together map no more persons than the school needs', async ({ page, otherPhone, sandbox }) => {
  await otherPhone.goto(sandbox.url);
  for (const [phone, person] of [[page, 'Dhanapal'] as const, [otherPhone, 'Gnanasekar'] as const]) {
    await enter(phone, '1001', 'ARP Mapping');
    await pick(phone, 'Art Form', 'Folk Dance');
    await phone.getByRole('checkbox', { name: person }).click();
  }
  await tap(otherPhone, 'Save');
  await message(otherPhone, 'Mapped Successfully');
  await tap(page, 'Save');
  await message(page, 'Saved from another phone');
  await expect(page.getByRole('checkbox', { name: 'Gnanasekar' })).toBeChecked();
  // Nobody is given up without somebody new: there is nothing to ask about.
  await page.getByRole('checkbox', { name: 'Gnanasekar' }).click();
  await goBack(page);
  await expect(page.getByRole('button', { name: 'ARP Mapping' })).toBeVisible();
  expect(sandbox.of(art).mappings.filter(({ Isactive }) => Isactive)).toHaveLength(2);
});

test('who opens the resource persons again while they are being saved sees who was chosen', async ({
  page,
  sandbox,
}) => {
  await page.clock.install();
  await enter(page, '1001', 'ARP Mapping');
  await pick(page, 'Art Form', 'Folk Dance');
  await page.getByRole('checkbox', { name: 'Dhanapal' }).click();
  const answer = sandbox.hold('/ArpMappingSchl');
  await tap(page, 'Save');
  await leaveSaving(page);
  const listed = page.waitForResponse(/ArpListSchl/, { timeout: 1000 }).catch(() => undefined);
  await tap(page, 'ARP Mapping');
  await listed;
  answer();
  await pick(page, 'Art Form', 'Folk Dance');
  await expect(page.getByRole('checkbox', { name: 'Dhanapal' })).toBeChecked();
});

test('a school gets one schedule, and its groups are saved once', async ({ page, otherPhone, sandbox }) => {
  const data = sandbox.of(art);
  const plan = async (phone: Page, day: string) => {
    await pick(phone, 'No of batches preferred', '1');
    await tap(phone, day);
    await tap(phone, 'Period 3 - 4');
  };
  await enter(page, '2001', 'Session Creation');
  await tap(page, 'Submit');
  await message(page, 'Please Select all the slots and day');
  await plan(page, 'Tue');
  await otherPhone.goto(sandbox.url);
  await enter(otherPhone, '2001', 'Session Creation');
  await plan(otherPhone, 'Fri');
  await tap(otherPhone, 'Submit');
  await expect(otherPhone.getByText('Select Batch')).toBeVisible();
  await tap(page, 'Submit');
  await message(page, 'Saved from another phone');
  await expect(page.getByRole('button', { name: 'Fri', pressed: true })).toBeVisible();
  expect(data.batches.filter(({ SchlId }) => SchlId === 4102)).toHaveLength(1);

  await tap(page, 'Next');
  await pick(page, 'Select Batch', '1');
  for (const name of ['Anbu K', 'Valli S', 'Hema D', 'Hema D', 'Jothi M'])
    await pick(page, 'Select Anchor, Select', name);
  await pick(page, 'Choose the art facilitator', 'Anbu K');
  await tap(page, 'Submit');
  await message(page, 'Please fill all the fields');
  await pick(page, 'Select Batch, Select', '1');
  // Who was chosen stays while the instructions are read, and when somebody else is to be the facilitator.
  await tap(page, 'Instructions');
  await goBack(page);
  await pick(page, 'Choose the art facilitator', 'Hema D');
  sandbox.answerNext('/SchlGroupsSave', 'lose');
  await tap(page, 'Submit');
  await message(page, 'Unable to connect');
  const saved = () =>
    data.groups
      .filter(({ SchlId }) => SchlId === 4102)
      .map(({ GroupName, ArpArtFacilitator }) => [GroupName, ArpArtFacilitator]);
  const groupsOf = (facilitator: number) => [1, 2, 3, 4, 5].map((number) => [`Group ${number}`, facilitator]);
  expect(saved()).toEqual(groupsOf(2010));
  await pick(page, 'Choose the art facilitator', 'Valli S');
  await tap(page, 'Submit');
  await message(page, 'Submitted Successfully');
  expect(saved()).toEqual(groupsOf(2004));

  // The other phone shows whom the school has by now.
  await pick(otherPhone, 'Choose the art facilitator', 'Jothi M');
  await pick(otherPhone, 'Select Batch', '1');
  await expect(otherPhone.getByRole('definition')).toHaveText('Valli S');
});

test('the groups of one batch are saved, and only they', async ({ page, sandbox }) => {
  const { groups } = sandbox.of(art);
  await enter(page, '1001', 'Session Creation');
  await tap(page, 'Next');
  await pick(page, 'Select Batch', '1');
  await pick(page, 'Select ARP', 'Amirthavalli Subramanian (Tr)');
  await pick(page, 'Select Batch', '3');
  await tap(page, 'Cancel');
  await expect(page.getByRole('button', { name: 'Select Batch, 1' })).toBeVisible();
  await tap(page, 'Submit');
  await message(page, 'Submitted Successfully');
  expect(groups.map(({ IndxId, BatchId, ARPid }) => [IndxId, BatchId, ARPid])).toEqual([
    [502, 1, 7001],
    [501, 1, 7001],
    [503, 3, 1017],
  ]);
});

test('pupils join groups by whole sections, and those of another phone stay', async ({ page, sandbox }) => {
  const data = sandbox.of(art);
  await enter(page, '1003', 'Group Creation');
  await expect(page.getByRole('button', { name: /^Batch/ })).toHaveText(['Batch 1', 'Batch 3']);
  await tap(page, 'Batch 1');
  await page.getByRole('button', { name: 'Group 1' }).click();
  await pick(page, 'Select Class', 'Class - 9');
  await pick(page, 'Select Section', 'A');
  await page.getByRole('checkbox', { name: 'Bharathi P' }).click();
  await expect(page.getByRole('button', { name: 'Group 1 50' })).toBeVisible();
  await expect(page.getByRole('checkbox', { name: 'Ganesh A' })).toBeDisabled();
  await tap(page, 'Home');
  await expect(page.getByText('Leave this page?')).toBeVisible();
  await tap(page, 'Cancel');
  await tap(page, 'Save');
  await message(page, 'Please Select Missing Student');
  await expect(page.getByRole('row', { name: 'IX A 1' })).toBeVisible();
  await tap(page, 'Close');

  // Somebody else places the last one.
  const [pupil] = data.schools[0].pupils.filter(({ name, class_studying_id: cls }) => cls === 9 && name === 'Ganesh A');
  data.members.push({ ...data.members[116], IndxId: 9500, StudenId: pupil.id });
  sandbox.answerNext('/AddStudToGroup', { body: { dataStatus: false, message: 'Groups are closed today' } });
  const roster = sandbox.hold(/korva_attd_\d+_1/); // no save waits for the file of all pupils
  await tap(page, 'Save');
  await message(page, 'Groups are closed today');
  await tap(page, 'Save');
  await message(page, 'Insert Successfully');
  expect(data.members).toHaveLength(119);
  expect(data.members.find(({ StudenId }) => StudenId === pupil.id)).toMatchObject({ IndxId: 9500, GroupId: '503' });

  // Whom another phone has moved meanwhile isn't taken out of the new group.
  const moved = data.schools[0].pupils.find(({ name, class_studying_id: cls }) => cls === 9 && name === 'Bharathi P')!;
  await page.getByRole('checkbox', { name: 'Bharathi P' }).click();
  Object.assign(
    data.members.find(({ StudenId }) => StudenId === moved.id)!,
    { GroupId: 502 },
  );
  await tap(page, 'Save');
  await message(page, 'Saved from another phone');
  await expect(page.getByRole('checkbox', { name: 'Bharathi P' })).toHaveCount(0);

  roster();
  await goBack(page);
  await goBack(page);
  await tap(page, 'Student List');
  await pick(page, 'Select Batch', '3');
  await expect(page.getByRole('row', { name: 'Ganesh A' })).toContainText('Group 1');
});

test('who goes on in another batch during a slow save keeps what is ticked there', async ({ page, sandbox }) => {
  const data = sandbox.of(art);
  // Class 8 is free, and everybody else is in a group or in a section without groups.
  data.members = data.members.filter(({ Cls }) => Cls === 7);
  data.members.push({ ...data.members[0], IndxId: 9500, StudenId: 0, GroupId: 503, BatchId: 3 });
  await page.clock.install();
  await enter(page, '1003', 'Group Creation');
  const place = async (batch: string, section: string) => {
    await tap(page, batch);
    await page.getByRole('button', { name: /^Group 1/ }).click();
    await pick(page, 'Select Class', 'Class - 8');
    await pick(page, 'Select Section', section);
    for (const box of await page.getByRole('checkbox').all()) await box.click();
  };
  await place('Batch 3', 'A');
  const answer = sandbox.hold('/AddStudToGroup');
  await tap(page, 'Save');
  await expect.poll(() => sandbox.requests.some(({ path }) => path.endsWith('/AddStudToGroup'))).toBe(true);
  await leaveSaving(page);
  await place('Batch 1', 'B');
  const list = sandbox.hold('/GetStudList');
  answer();
  await message(page, 'Insert Successfully');
  list();
  await expect(page.locator('app-saved[inert]')).toHaveCount(0);
  const ticked = await page.getByRole('checkbox').count();
  expect(ticked).toBeGreaterThan(10);
  await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(ticked);
});

test('a group is saved, though the answer for the one before was lost', async ({ page, sandbox }) => {
  const { groups } = sandbox.of(art);
  const [one, other] = groups;
  await enter(page, '1003', 'Group Creation');
  const save = async (group: string, teach: unknown) => {
    await open(page, `/tabs/edit-art-groups?data=${encodeURIComponent(JSON.stringify({ group, teach }))}`);
    await tap(page, 'Add');
    await page.getByRole('checkbox').first().click();
    await goBack(page);
    await tap(page, 'Submit');
  };
  sandbox.answerNext('/SchlGroupsSave', 'lose');
  await save('Drums', one.ARPid);
  await message(page, 'Unable to connect');
  await save('Flutes', other.ARPid);
  await message(page, 'Insert Successfully');
  expect(groups.map(({ GroupName }) => GroupName)).toEqual(expect.arrayContaining(['Drums', 'Flutes']));
});
