import type { Page } from '@playwright/test';
import { day } from '../sandbox/department/dates.ts';
import { books, type Shelf } from '../sandbox/library/books.ts';
import { buckets } from '../sandbox/library/buckets.ts';
import { expect, leaveSaving, logIn, lookAtSettings, open, pressBack, test } from './app.ts';

const button = (page: Page, name: string | RegExp) =>
  page
    .locator('.ion-page:not(.ion-page-hidden), ion-alert, ion-modal')
    .getByRole('button', { name, exact: true })
    .last();
const tap = (page: Page, name: string | RegExp) => button(page, name).click();
const BUSY = { body: { dataStatus: false, message: 'Busy' } };
const says = (page: Page, text: string | RegExp) => expect(page.getByText(text).last()).toBeVisible();

async function openClass(page: Page, login: string, section: string) {
  await logIn(page, login);
  await tap(page, 'Close');
  await tap(page, 'Library');
  await tap(page, section);
}

/** Everybody has one book, and nobody a copy that somebody else has. */
function expectIssued(shelf: Shelf, pupils: number) {
  const held = shelf.issues.map(({ BookId }) => BookId);
  const copies = shelf.copies.flatMap(({ BookId, BookCopies }) => Array<number>(BookCopies).fill(BookId));
  expect(new Set(shelf.issues.map(({ StudentId }) => StudentId)).size).toBe(pupils);
  expect(held.toSorted()).toEqual(copies.toSorted());
}

test('a class goes from no shelf through two fortnights, whatever the line does, and no copy is issued twice', async ({
  page,
  context,
  sandbox,
}) => {
  const library = sandbox.of(books);
  const later = async (days: number) => {
    library.today = () => day(days);
    await page.clock.setSystemTime(`${day(days)}T10:00:00`);
  };
  const shelf = () => library.shelves.filter(({ ClsId }) => ClsId === 6);
  await page.clock.install();
  await openClass(page, '1003', 'VI - A');

  // The shelf arrives, but not its answer.
  await tap(page, 'Shelf Creation');
  await tap(page, 'Auto Shelf Creation & Assign');
  sandbox.answerNext('LibrCreateBooksShelf', { body: { dataStatus: false, message: 'Closed on Sundays' } });
  await tap(page, 'Submit');
  await says(page, 'Closed on Sundays');
  await tap(page, 'Auto Shelf Creation & Assign');
  sandbox.answerNext('LibrCreateBooksShelf', 'lose');
  await tap(page, 'Submit');
  await says(page, /Unable to connect|There is some error/);
  await tap(page, 'Submit'); // the choice is still there
  await says(page, /have changed meanwhile/);
  await tap(page, 'Book Issue');
  expect(shelf().map(({ copies }) => copies.length)).toEqual([17]);

  // The first issue by hand.
  for (let left = 17; left > 0; left--) {
    const pickers = page.getByRole('button', { name: /, Add$/ });
    await expect(pickers).toHaveCount(left);
    await pickers.first().click();
    await page.getByRole('option').first().click();
  }
  await expect(page.getByRole('button', { name: 'Delete' }).last()).toBeFocused();
  await page.getByRole('button', { name: 'Delete' }).first().click(); // back into the choice
  await expect(button(page, /, Add$/)).toBeFocused();
  await tap(page, 'Assign Book');
  await says(page, 'Please Fill the Book for Students');
  await tap(page, /, Add$/);
  await page.getByRole('option').click();
  await context.setOffline(true);
  await tap(page, 'Assign Book');
  await says(page, /No network connection/);
  await context.setOffline(false);
  sandbox.answerNext('LibrBooksAsgnToStud', 'lose');
  await tap(page, 'Assign Book');
  await says(page, /Unable to connect|There is some error/);
  expectIssued(shelf()[0], 17);
  await tap(page, 'Assign Book');
  await says(page, /have changed meanwhile/);
  await tap(page, /^Shuffle Remaining 16/);
  await says(page, `until this date ${day(14)}`);
  await tap(page, 'Ok');
  expect(shelf()[0].ShuffleId).toBe(1);

  // As the server lists the pupils.
  const order = () =>
    shelf()[0]
      .issues.toSorted((a, b) => a.StudentId - b.StudentId)
      .map(({ BookId }) => BookId);
  let [first, ...others] = order();
  for (const [fortnight, answer] of [
    [1, 'lose'],
    [2, { body: { dataStatus: false, message: 'Please wait' } }],
  ] as const) {
    await later(14 * fortnight);
    if (fortnight > 1) {
      await tap(page, 'Back');
      await tap(page, 'Book Issue');
    } // else the page that was locked is still open
    sandbox.answerNext('LibrBooksAsgnToStud', answer);
    await tap(page, new RegExp(`^Shuffle Remaining ${17 - fortnight}`));
    await says(page, answer === 'lose' ? /Unable to connect|There is some error/ : 'Please wait');
    await expect(button(page, /^Delete/)).toBeHidden(); // the new order comes first
    sandbox.answerNext('LibrGetBooksFromShelf', BUSY); // the shelf is there all the same
    await tap(page, 'Assign Book');
    await says(page, answer === 'lose' ? /have changed meanwhile/ : 'Books Assigned Successfully');
    if (answer !== 'lose') await tap(page, 'Book Issue');
    await expect(button(page, new RegExp(`^Shuffle Remaining ${16 - fortnight}`))).toBeVisible();
    expect(shelf()[0].ShuffleId).toBe(1 + fortnight);
    expectIssued(shelf()[0], 17);
    expect(order()).toEqual([...others, first]);
    [first, ...others] = order();
  }
});

test('a shelf makes itself, and the teacher has the last word on its books and on who gets which', async ({
  page,
  sandbox,
}) => {
  await openClass(page, '1003', 'VI - A');
  await tap(page, 'Shelf Creation');
  await tap(page, 'Auto Shelf Creation & Assign');
  const lines = page.locator('ion-modal li');
  const firstTitle = lines.first().locator('> span');
  const first = await firstTitle.innerText();
  await tap(page, 'Refresh');
  await expect(firstTitle).not.toHaveText(first);
  await lines.first().getByRole('button').click();
  await expect(lines.first().getByRole('button')).toBeFocused();
  await tap(page, 'Submit');
  await says(page, 'Please select books');
  await lines.first().getByRole('button').click();
  const chosen = page.getByRole('option').last();
  const title = await chosen.innerText();
  await chosen.click();
  await expect(lines.first()).toContainText(title);
  const library = sandbox.of(books);
  const taken = library.registers[4101].find((book) => book.name === title)!;
  library.shelves[0].copies.push({ BookId: taken.BookId, BookCopies: taken.copies });
  await tap(page, 'Submit');
  await says(page, `Taken by another class meanwhile: ${title}`);
  await expect(firstTitle).toHaveText(first);
  await tap(page, 'Submit');

  // The first two pupils change their books.
  const names = [lines.nth(0).locator('small'), lines.nth(1).locator('small')];
  await expect(page.getByText('Auto Assign')).toBeVisible();
  const [one, two] = [await names[0].innerText(), await names[1].innerText()];
  await pressBack(page); // only its own buttons close the dialog
  for (const line of [0, 1]) await lines.nth(line).getByRole('button', { name: 'Delete' }).click();
  for (const [line, book] of [two, one].entries()) {
    await lines.nth(line).getByRole('button').click();
    await page.getByRole('option', { name: book }).click();
  }
  await expect(names[0]).toHaveText(two);
  await tap(page, 'Submit');
  await says(page, 'Books Assigned Successfully');
  const shelf = sandbox.of(books).shelves.find(({ ClsId }) => ClsId === 6)!;
  expectIssued(shelf, 17);
  expect(shelf.ShuffleId).toBe(1);
});

test('a shelf that is still on its way is not made twice', async ({ page, sandbox }) => {
  await page.clock.install();
  await openClass(page, '1003', 'VI - A');
  const answer = sandbox.hold('LibrCreateBooksShelf');
  for (const isLeft of [true, false]) {
    await tap(page, 'Shelf Creation');
    await expect(button(page, 'Manual Shelf Creation')).toBeVisible();
    await pressBack(page); // only the arrow leads back
    await tap(page, 'Auto Shelf Creation & Assign');
    await tap(page, 'Submit');
    if (isLeft) await leaveSaving(page);
  }
  answer();
  await says(page, /have changed meanwhile/);
  await expect(button(page, 'Book Issue')).toBeVisible();
  const [shelf] = sandbox.of(books).shelves.filter(({ ClsId }) => ClsId === 6);
  expect(shelf.copies.reduce((sum, { BookCopies }) => sum + BookCopies, 0)).toBe(17);

  // Nor is it closed as that of an empty class when the server is busy: only a class with pupils is asked for its tagging.
  await tap(page, 'Back');
  sandbox.answerNext('StudentsListFrmMstr', BUSY);
  await Promise.all([page.waitForRequest(/LibrGetAsignedBooksFrmTagging/), tap(page, 'VI - A')]);
  await expect(button(page, 'Book Issue')).toBeVisible();
});

test('two phones on one class: the second one shows what the first one did', async ({
  page,
  browser,
  sandbox,
  baseURL,
}) => {
  const other = await browser.newPage({ baseURL });
  sandbox.answerNext('LibrCrntWkData', { status: 500 }); // of the first phone's class page
  sandbox.answerNext('LibrCrntWkData', { status: 500 }); // and of its issue page: the tap asks again
  for (const phone of [page, other]) {
    await openClass(phone, '1003', 'VII - B');
    await tap(phone, 'Book Issue');
    await expect(button(phone, /^Shuffle Remaining 16/)).toBeVisible();
  }
  await tap(page, /^Shuffle Remaining/);
  await says(page, 'Books Assigned Successfully');
  await tap(other, /^Shuffle Remaining/);
  await says(other, /have changed meanwhile/);
  await tap(other, /^Shuffle Remaining 15/);
  await says(other, /You can't assign the books/);
  const shelf = sandbox.of(books).shelves.find(({ ClsId, ClsSec }) => ClsId === 7 && ClsSec === 'B')!;
  expect(shelf.ShuffleId).toBe(2);
  expectIssued(shelf, 17);
  await other.close();
});

test('a shelf follows its pupils: a spare copy goes, a missing one is added, a lost book leaves with its reason', async ({
  page,
  sandbox,
}) => {
  const { shelves, deleted } = sandbox.of(books);
  const shelfOf = (cls: number) => shelves.find(({ ClsId }) => ClsId === cls)!;
  const copies = (cls: number) => shelfOf(cls).copies.reduce((sum, { BookCopies }) => sum + BookCopies, 0);
  // Who leaves the class before it is known changes nothing.
  const release = sandbox.hold('LibrGetAsignedBooksFrmTagging');
  await openClass(page, '1003', 'VIII - A');
  await expect(button(page, 'Book Issue')).toBeVisible();
  await tap(page, 'Back');
  release();
  await tap(page, 'VII - A');
  await says(page, 'Library Book (7 - A)');
  await expect(button(page, 'Book Issue')).toBeVisible();
  expect(copies(8)).toBe(18);
  await tap(page, 'Back');

  // Nor does anything leave the shelf while the list of pupils is empty, or nobody holds a book.
  const asked = (path: string) => sandbox.requests.filter((request) => request.path.endsWith(path)).length;
  const { issues, ShuffleId } = shelfOf(8);
  for (const change of [
    () => sandbox.answerNext('StudentsListFrmMstr', { body: { dataStatus: true, result: [] } }),
    () => Object.assign(shelfOf(8), { issues: issues.map((row) => ({ ...row, BookId: 0 })), ShuffleId: 40 }),
  ]) {
    const before = asked('LibrCrntWkData');
    change();
    await tap(page, 'VIII - A');
    await expect.poll(() => asked('LibrCrntWkData')).toBe(before + 1);
    await tap(page, 'Back');
  }
  expect(copies(8)).toBe(18);
  Object.assign(shelfOf(8), { issues, ShuffleId });

  const remove = sandbox.hold('LibrRemoveBksFrmShelf');
  await tap(page, 'VIII - A');
  await expect.poll(() => asked('LibrRemoveBksFrmShelf')).toBe(1);
  await tap(page, 'Back');
  await tap(page, 'VIII - A');
  remove();
  await expect.poll(() => copies(8)).toBe(17);

  await tap(page, 'Book Issue');
  expect(asked('LibrRemoveBksFrmShelf')).toBe(1);
  await page.getByRole('button', { name: 'Delete' }).first().click();
  await page.locator('ion-modal').getByRole('button', { name: 'Delete' }).click();
  await tap(page, 'Submit');
  await tap(page, 'Yes');
  await says(page, 'Please select the reason for delete');
  await page.getByRole('radio', { name: 'Book Lost' }).click();
  sandbox.answerNext('LibrDeleteBooksFrmShelf', 'lose');
  await tap(page, 'Yes');
  await says(page, /Unable to connect|There is some error/);
  await page.getByRole('button', { name: 'Delete' }).first().click();
  await page.locator('ion-modal').getByRole('button', { name: 'Replace' }).click();
  await says(page, /have changed meanwhile/);
  expect([copies(8), deleted.at(-1)]).toMatchObject([16, { Reason: '2', ClsId: '8' }]);

  for (const left of [15, 14]) {
    await page.getByRole('button', { name: 'Delete' }).first().click();
    await page.locator('ion-modal').getByRole('button', { name: 'Replace' }).click();
    await expect(page.getByRole('button', { name: 'Add Book' })).toHaveCount(17 - left);
    expect(copies(8)).toBe(left);
  }

  await tap(page, 'Add Book');
  await tap(page, 'Submit');
  await says(page, /Selected Books\s*0\s*\/ 3/);
  const fields = page.getByRole('textbox', { name: /^Copies of/ });
  await fields.nth(1).fill('4');
  await says(page, 'You are selecting more books than the number of students.');
  await expect(fields.nth(1)).toHaveValue('');
  for (const place of [1, 2, 3]) await fields.nth(place).fill('1');
  const lost = shelfOf(8).copies.findLast(({ BookCopies }) => BookCopies)!; // another phone replaces one more
  lost.BookCopies = 0;
  shelfOf(8).issues.find(({ BookId }) => BookId === lost.BookId)!.BookId = 0;
  await tap(page, 'Create Shelf');
  await says(page, /have changed meanwhile/);
  await says(page, /Selected Books\s*3\s*\/ 4/);
  await fields.nth(4).fill('1');
  await tap(page, 'Create Shelf');
  await says(page, 'Books Added to Shelf Successfully');
  expect(copies(8)).toBe(17);
  await tap(page, 'Book Issue');
  await tap(page, /, Add$/);
  const pick = await page.getByRole('option').last().innerText();
  await page.getByRole('option').last().click();
  const picked = page.getByRole('listitem').filter({ hasText: pick.replace(/ - \d+ pcs$/, '') });
  const pupil = await picked.innerText();

  // One more goes: the pick is still there once the shelf has another one.
  await page.getByRole('listitem').nth(8).getByRole('button', { name: 'Delete' }).click();
  await page.locator('ion-modal').getByRole('button', { name: 'Replace' }).click();
  await page.getByRole('button', { name: 'Add Book' }).first().click();
  await tap(page, 'Submit');
  await says(page, /Selected Books\s*0\s*\/ 1/);
  await fields.nth(5).fill('1');
  await tap(page, 'Create Shelf');
  await tap(page, 'Book Issue');
  await expect(picked).toHaveText(pupil, { useInnerText: true });
  for (const left of [4, 3, 2, 1]) {
    await expect(page.getByRole('option')).toHaveCount(0);
    await tap(page, /, Add$/);
    await expect(page.getByRole('option')).toHaveCount(left);
    await page.getByRole('option').first().click();
  }
  await tap(page, /^Shuffle Remaining/);
  await says(page, 'Books Assigned Successfully');
  expectIssued({ ...shelfOf(8), copies: shelfOf(8).copies.filter((row) => row.BookCopies) }, 17);
});

test('a cycle ends by itself, with its last shuffle or by hand with a reason', async ({ page, sandbox }) => {
  const { shelves } = sandbox.of(books);
  const [middle, due, last] = shelves;
  const closed = () => sandbox.requests.findLast(({ path }) => path.includes('Close'))?.body.records;
  last.ShuffleId = 18;
  await openClass(page, '1003', 'VIII - A');
  await says(page, 'Shelf Closed Successfully');
  await expect(button(page, 'Book Issue')).toBeHidden();
  expect(closed()).toEqual({ SchlId: '4101', TchrId: 1003, ClsId: '8', ClsSec: 'A' });

  middle.ShuffleId = 17;
  await tap(page, 'Back');
  await tap(page, 'VII - A');
  await tap(page, 'Book Issue');
  await tap(page, 'Shuffle Book');
  await tap(page, 'Submit');
  await expect.poll(closed).toMatchObject({ ClsId: '7', ClsSec: 'A', ShuffleId: '17' });
  await says(page, 'Library Book (7 - A)');
  await expect(button(page, 'Book Issue')).toBeHidden();

  await tap(page, 'Back');
  await tap(page, 'VII - B');
  await tap(page, 'Manual Shlef Close');
  await tap(page, 'Ok');
  await tap(page, 'Submit');
  await says(page, 'Please enter the valid information for delete');
  await page.getByRole('radio', { name: 'புத்தகங்களை புதுபிக்க' }).click();
  await tap(page, 'Submit');
  await expect(button(page, 'Book Issue')).toBeHidden();
  expect(closed()).toMatchObject({ ClsSec: 'B', Remarks: 'புத்தகங்களை புதுபிக்க' });
  expect(shelves).not.toContain(due);
});

test('a shelf made by hand keeps what is typed while its books are searched', async ({ page, sandbox }) => {
  await openClass(page, '1003', 'VI - A');
  await tap(page, 'Shelf Creation');
  const unchanged = { body: { dataStatus: false, message: 'No' } };
  sandbox.answerNext('LibrRecentBooksForShelfCrtn', unchanged);
  await tap(page, 'Manual Shelf Creation');
  const search = page.getByRole('searchbox');
  const fields = page.getByRole('textbox', { name: /^Copies of/ });
  await fields.first().fill('9');
  await says(page, /^Minimum Available Books \d$/);
  for (let place = 0; place < 10; place++) await fields.nth(place).fill('1');
  await search.fill('last train');
  await expect(page.getByText('Songs of Uppalam')).toBeHidden();
  for (let place = 0; place < 6; place++) await fields.nth(place).fill('1');
  await tap(page, 'Create Shelf');
  await says(page, 'Books not equal to total student');
  await search.fill('');
  await expect(fields.first()).toHaveValue('1');
  await pressBack(page);
  await says(page, /not submitted yet/);
  await tap(page, 'Cancel');
  await lookAtSettings(page);
  await expect(fields.first()).toHaveValue('1');
  const all = page.getByText(/Selected Books\s*17\s*\/ 17/);
  let place = 10;
  while (!(await all.isVisible())) await fields.nth(place++).fill('1');

  const library = sandbox.of(books);
  const label = (await fields.first().getAttribute('aria-label'))!;
  const { BookId, copies, name } = library.registers[4101].find((book) => label.endsWith(book.name))!;
  library.shelves[0].copies.push({ BookId, BookCopies: copies });
  await tap(page, 'Create Shelf');
  await says(page, `Taken by another class meanwhile: ${name}`);
  await expect(page.getByRole('textbox', { name: label })).toBeHidden();
  while (!(await all.isVisible())) await fields.nth(place++).fill('1');
  sandbox.answerNext('LibrRecentBooksForShelfCrtn', unchanged);
  sandbox.answerNext('LibrCreateBooksShelf', 'lose');
  await tap(page, 'Create Shelf');
  await says(page, /Unable to connect|There is some error/);
  await tap(page, 'Create Shelf'); // it is this class that has taken the books
  await says(page, /have changed meanwhile/);
  await expect(button(page, 'Create Shelf')).toBeHidden();
  const [shelf] = sandbox.of(books).shelves.filter(({ ClsId }) => ClsId === 6);
  expect(shelf.copies.reduce((sum, { BookCopies }) => sum + BookCopies, 0)).toBe(17);
});

test('books that are searched one by one complete a shelf', async ({ page, sandbox }) => {
  const shelf = sandbox.of(books).shelves.find(({ ClsId }) => ClsId === 5)!;
  shelf.copies.pop();
  await logIn(page, '1002');
  await tap(page, 'Close');
  await open(page, '/library-tabs/new-shelf-creation?SchlD=4101&ClsID=5&Sectn=A&Delete=1');
  const search = page.getByRole('searchbox');
  for (const name of ['The Little Crow', 'The Sleepy Crow']) {
    await search.fill(name);
    await page.getByRole('textbox', { name: `Copies of ${name}` }).fill('1');
    await expect(page.getByRole('listitem')).toHaveCount(1);
    await tap(page, 'Create Shelf');
    await says(page, 'Books not equal to add books');
  }
  await expect(search).toHaveValue(''); // now all of them show
  await tap(page, 'Create Shelf');
  await says(page, 'Books Added to Shelf Successfully');
  expect(shelf.copies.slice(-2)).toMatchObject([{ BookCopies: 1 }, { BookCopies: 1 }]);
});

test('books chosen for one class are not shown for the next one', async ({ page }) => {
  await logIn(page, '1003');
  await tap(page, 'Close');
  const shelfOf = (classId: number) => `/library-tabs/new-shelf-creation?SchlD=4101&ClsID=${classId}&Sectn=A`;
  await open(page, shelfOf(6));
  const fields = page.getByRole('textbox', { name: /^Copies of/ });
  await fields.first().fill('1');
  await tap(page, 'More');
  await page.getByRole('menuitem', { name: 'Settings' }).click();
  await says(page, 'Sync Settings');
  await open(page, shelfOf(7)); // has its shelf
  await says(page, 'Shelf Creation (7 - A)');
  await expect(fields).toHaveCount(0);
});

test('the older bucket: who lacks a book gets one, and a lost answer fills the bucket only once', async ({
  page,
  sandbox,
}) => {
  const { lines, assignments } = sandbox.of(buckets);
  const copies = () => lines.filter(({ Cls }) => Cls === '8').reduce((sum, { BkQty }) => sum + Number(BkQty), 0);
  await logIn(page, '1003');
  await tap(page, 'Close');
  await open(page, '/tabs/school/library-studentlist?SchlD=4101&ClsID=8&Sectn=A');
  await tap(page, 'Shuffle');
  await tap(page, 'Save');
  await says(page, 'Need to add books for 1 student');
  sandbox.answerNext('mobileattendance/studentlist', 'drop'); // what is missing is known without it
  await tap(page, 'Okay');
  const before = copies();
  const own = new Set(lines.map(({ BkId }) => Number(BkId)));
  const spare = sandbox
    .of(books)
    .registers[4101].find((book) => book.grade === 2 && book.copies && !own.has(book.BookId))!;
  const field = page.getByRole('textbox', { name: `Quantity of ${spare.name}` });
  await field.fill(String(spare.copies + 1));
  await says(page, 'Book quantity not greater than book copies');
  await field.fill('1');
  await tap(page, 'Add');
  await tap(page, 'View Added Books');
  sandbox.answerNext('BktListCrtCUD', 'lose');
  await tap(page, 'Save');
  await says(page, /Unable to connect|There is some error/);
  sandbox.answerNext('BktListCrtGet', BUSY);
  await tap(page, 'Save');
  await says(page, 'Assign Books for Students');
  expect(copies()).toBe(before + 1);
  await tap(page, 'Shuffle');
  await tap(page, 'Save');
  await says(page, 'Books Assigned Successfully');
  expect(new Set(assignments.map(({ BkId }) => BkId!.split(',').length))).toEqual(new Set([2]));
});

test('the older bucket: what the teacher gave out stays while the missing book is added', async ({ page, sandbox }) => {
  const { lines, assignments } = sandbox.of(buckets);
  const [{ BkNme }] = lines.splice(5, 1);
  await logIn(page, '1003');
  await tap(page, 'Close');
  await open(page, '/tabs/school/library-studentlist?SchlD=4101&ClsID=7&Sectn=A');
  const pupils = page.getByRole('listitem').getByRole('button');
  await pupils.first().click();
  const chosen = await page.getByRole('option').last().innerText();
  await page.getByRole('option').last().click();
  await tap(page, 'Save');
  await tap(page, 'Okay');
  await page.getByRole('textbox', { name: `Quantity of ${BkNme}` }).fill('1');
  await tap(page, 'Add');
  await tap(page, 'View Added Books');
  await tap(page, 'Save');
  await says(page, 'Bucket Saved Successfully');
  await expect(pupils.first()).toContainText(chosen);
  await expect(pupils.filter({ hasText: 'Select Book' })).toHaveCount(0);
  sandbox.answerNext('TchAssBkCUD', 'lose');
  await tap(page, 'Save');
  await says(page, /Unable to connect|There is some error/);
  sandbox.answerNext('TchAssBkGet', BUSY);
  await tap(page, 'Save');
  await says(page, 'Saved successfully');
  expect(assignments.filter(({ Cls }) => Cls === '7')).toHaveLength(17);
});

test('the older bucket: books that could not be had are asked for again', async ({ page, sandbox }) => {
  await logIn(page, '1003');
  await tap(page, 'Close');
  await open(page, '/library-tabs/create-bucket?SchlD=4101&ClsID=7&Sectn=B');
  const list = 'CrteBuktListByClass';
  const shown = page.getByRole('textbox', { name: /^Quantity of/ }).first();
  const first = await shown.getAttribute('aria-label');
  sandbox.answerNext(list, 'drop');
  await tap(page, 'Load More Books');
  await says(page, /Unable to connect/);
  await tap(page, 'Load More Books');
  await expect(shown).not.toHaveAttribute('aria-label', first!);
  await tap(page, 'View Added Books');
  sandbox.answerNext(list, 'drop');
  await tap(page, 'Reset');
  await tap(page, 'Load More Books');
  await expect(shown).toHaveAttribute('aria-label', first!);
  await tap(page, 'Load More Books');
  await expect(shown).not.toHaveAttribute('aria-label', first!);
  await tap(page, 'Load More Books');
  await expect(shown).toHaveAttribute('aria-label', first!);
  const asked = sandbox.requests.filter(({ path }) => path.endsWith(list)).map(({ query }) => query['limit']);
  expect(asked).toEqual(['1', '2', '2', '1', '1', '2', '3', '1']);
});

test('the older bucket: the pupils are counted once a day, and anew after each login', async ({ page, sandbox }) => {
  const asked = () => sandbox.requests.filter(({ path }) => path.endsWith('mobileattendance/studentlist')).length;
  for (const login of [1, 2]) {
    await logIn(page, '1003');
    await tap(page, 'Close');
    for (const section of ['A', 'B', 'A']) {
      await open(page, `/library-tabs/create-bucket?SchlD=4101&ClsID=7&Sectn=${section}`);
      await says(page, /Total Students\s*17/);
    }
    expect(asked()).toBe(2 * login);
    sandbox.expireTokens();
    await open(page, '/library-tabs/create-bucket?SchlD=4101&ClsID=7&Sectn=B');
    await expect(page.getByLabel('User Name')).toBeVisible();
  }
});

test('the library logs out at once, and the back button works again', async ({ page }) => {
  await openClass(page, '1003', 'VI - A');
  await tap(page, 'Shelf Creation');
  await expect(button(page, 'Manual Shelf Creation')).toBeVisible();
  const logout = page.getByRole('menuitem', { name: 'Logout' });
  await page.getByRole('button', { name: 'More' }).click();
  await expect(logout).toBeVisible();
  await pressBack(page);
  await expect(logout).toHaveCount(0);
  await page.getByRole('button', { name: 'More' }).click();
  await logout.click();
  await expect(page.getByLabel('User Name')).toBeVisible();
  await pressBack(page);
  await expect(page.getByText('Do you want to Exit App?')).toBeVisible();
});
