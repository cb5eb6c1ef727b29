import type { Page } from '@playwright/test';
import { books } from '../sandbox/library/books.ts';
import { campaign } from '../sandbox/library/campaign.ts';
import { stock } from '../sandbox/library/stock.ts';
import { expect, goBack, leaveSaving, logIn, pressBack, tap, test } from './app.ts';

const SCHOOL = '90010200301';
const ID = 4101;

async function openLibrary(page: Page, ...tiles: string[]) {
  await logIn(page, SCHOOL);
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'Library', exact: true }).first().click();
  for (const name of tiles) await tap(page, name);
}

const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });

test('the register is read page by page, and a book goes with its reason', async ({ page, sandbox }) => {
  const register = sandbox.of(books).registers[ID];
  const total = register.length;
  await openLibrary(page, 'Book Stock', 'View Books');
  await page.getByRole('button', { name: `Total no of books in library ${total}` }).click();
  await expect(page.getByRole('listitem')).toHaveCount(100);
  await tap(page, 'Previous');
  await expect(page.getByText('No data found')).toBeVisible();

  sandbox.answerNext('LibrBooksFrmShelfCntAndDet', 'drop');
  await tap(page, 'Next');
  await expect(page.getByText(/Unable to connect/)).toBeVisible();
  await expect(page.getByRole('listitem').first()).toContainText(register[0].name);
  await tap(page, 'Next');
  await expect(page.getByRole('listitem').first()).toContainText(register[100].name);

  await page.getByRole('searchbox').fill('Good Night Monkey');
  await expect(page.getByRole('listitem')).toHaveCount(1);
  await tap(page, 'Delete Good Night Monkey');
  await tap(page, 'Submit');
  await tap(page, 'Yes');
  await expect(page.getByText('Please select the reason for delete')).toBeVisible();
  await page.getByRole('radio', { name: 'Others' }).click();
  await tap(page, 'Yes');
  await page.getByRole('textbox', { name: 'Reason' }).fill('Wet');
  await tap(page, 'Submit');
  await expect(page.getByText('Book Deleted Successfully')).toBeVisible();
  await expect(page.getByRole('listitem').first()).toContainText(register[0].name);
  await expect(page.getByRole('button', { name: /^Edit/ }).first()).toBeFocused();
  expect(register).toHaveLength(total - 1);
  const sent = sandbox.requests.findLast(({ path }) => path.endsWith('LibrDelBookFromMastr'));
  expect(sent?.body.records).toMatchObject({ Reason: '4', ReasonText: 'Wet' });

  // A class takes the next one for its shelf, while the reason is asked.
  const next = page.getByRole('listitem').filter({ has: page.getByRole('button', { name: 'Delete' }) });
  const name = await next.first().getByRole('heading').innerText();
  await next.first().getByRole('button', { name: 'Delete' }).click();
  await tap(page, 'Submit');
  await page.getByRole('radio', { name: 'Book Lost' }).click();
  const { BookId } = register.find((book) => book.name === name)!;
  sandbox.of(books).shelves[0].copies.push({ BookId, BookCopies: 1 });
  await tap(page, 'Yes');
  await expect(page.getByText(/have changed meanwhile/)).toBeVisible();
  await expect(next.filter({ hasText: name })).toHaveCount(0);
  expect(register).toHaveLength(total - 1);
});

test('a new book is added once, though the answer was lost', async ({ page, sandbox }) => {
  const register = sandbox.of(books).registers[ID];
  const total = register.length;
  await openLibrary(page, 'Book Stock', 'Add Books');
  await tap(page, 'Save');
  await expect(page.getByText('Please Fill all the Required Fields')).toBeVisible();
  await field(page, 'Name of the Book').fill('மழை');
  await field(page, 'No of copies available').fill('0');
  await expect(field(page, 'No of copies available')).toHaveValue('');
  await field(page, 'No of copies available').fill('12');
  await page.getByRole('button', { name: /^Book Genre/ }).click();
  await page.getByRole('option', { name: 'Others' }).click();
  await field(page, 'Remarks').fill('A gift');
  await tap(page, '6 to 8');

  for (const [answer, length] of [
    ['drop', total],
    ['lose', total + 1],
  ] as const) {
    sandbox.answerNext('SaveLibrBookDetails', answer);
    await tap(page, 'Save');
    await expect(page.getByText(/Unable to connect/)).toBeVisible();
    await expect(page.getByText(/Unable to connect/)).toBeHidden();
    expect(register).toHaveLength(length);
  }
  await tap(page, 'Save');
  await expect(page.getByText('Book Details Saved Successfully')).toBeVisible();
  await expect(field(page, 'Name of the Book')).toHaveValue('');
  expect(register.slice(total)).toMatchObject([{ name: 'மழை', copies: 12, grade: 2, genre: 11, remarks: 'A gift' }]);

  // What is corrected after a lost answer is corrected in the book that arrived.
  await field(page, 'Name of the Book').fill('Sun');
  await field(page, 'No of copies available').fill('1');
  await page.getByRole('button', { name: /^Book Genre/ }).click();
  await page.getByRole('option', { name: 'Poems' }).click();
  await tap(page, '4 to 5');
  for (const copies of ['1', '2']) {
    await field(page, 'No of copies available').fill(copies);
    sandbox.answerNext('SaveLibrBookDetails', 'lose');
    await tap(page, 'Save');
    await expect(page.getByText(/Unable to connect/)).toBeVisible();
    await expect(page.getByText(/Unable to connect/)).toBeHidden();
  }
  await tap(page, 'Save');
  await expect(page.getByText('Book Details Saved Successfully')).toBeVisible();
  expect(register.slice(total + 1)).toMatchObject([{ name: 'Sun', copies: 2, grade: 1 }]);
});

test('a new book that is entered again after leaving is there once, as corrected', async ({ page, sandbox }) => {
  const register = sandbox.of(books).registers[ID];
  const total = register.length;
  await page.clock.install();
  await openLibrary(page, 'Book Stock');
  const enter = async (name: string, copies: string) => {
    await tap(page, 'Add Books');
    await field(page, 'Name of the Book').fill(name);
    await field(page, 'No of copies available').fill(copies);
    await page.getByRole('button', { name: /^Book Genre/ }).click();
    await page.getByRole('option', { name: 'Poems' }).click();
    await tap(page, '6 to 8');
    await tap(page, 'Save');
  };
  sandbox.answerNext('SaveLibrBookDetails', 'lose');
  await enter('Moon', '3');
  await expect(page.getByText(/Unable to connect/)).toBeVisible();
  await goBack(page);
  await page.getByRole('alertdialog').getByRole('button', { name: 'Yes' }).click();
  await enter('Moon', '4');
  await expect(page.getByText('Book Details Saved Successfully')).toBeVisible();
  expect(register.slice(total)).toMatchObject([{ name: 'Moon', copies: 4 }]);
  await goBack(page);

  // The next one waits until it is known what became of the one before.
  const answer = sandbox.hold('SaveLibrBookDetails');
  await enter('Sun', '1');
  await expect.poll(() => sandbox.requests.at(-1)?.path).toMatch(/SaveLibrBookDetails$/);
  await leaveSaving(page);
  await tap(page, 'Add Books');
  await expect(page.getByRole('progressbar', { name: 'Loading' })).toBeVisible();
  answer();
  await expect(field(page, 'Name of the Book')).toHaveValue('');
  expect(register).toHaveLength(total + 2);
});

const left = [
  {
    tile: 'Delivery Tracking',
    save: /LibBookRcvd$/,
    records: 8,
    enter: async (page: Page, value: number) => {
      await page.getByRole('button', { name: ', Damaged' }).nth(value).click();
      await tap(page, 'Submit');
    },
  },
  {
    tile: 'Luumero Draskel Book List',
    save: /LDBookStockListStore$/,
    records: 1,
    enter: async (page: Page, value: number) => {
      await field(page, 'மழை வருது').fill(`${value}`);
      await tap(page, 'Submit');
    },
  },
];
for (const { tile, save, records, enter } of left) {
  test(`${tile}: who leaves while it is being sent, and corrects it, has it once`, async ({ page, sandbox }) => {
    const { receipts } = sandbox.of(stock);
    const { stocks } = sandbox.of(campaign);
    const before = receipts.length + stocks.length;
    await page.clock.install();
    await openLibrary(page, tile);
    const answer = sandbox.hold(save);
    await enter(page, 3);
    await expect.poll(() => sandbox.requests.at(-1)?.path).toMatch(save);
    await leaveSaving(page);
    await tap(page, tile);
    answer(); // the page waits for that
    await enter(page, 4);
    await expect(page.getByRole('button', { name: 'Book Stock' })).toBeVisible();
    expect(receipts.length + stocks.length - before).toBe(records);
    if (records === 1) expect(stocks.at(-1)).toMatchObject({ stocks: '4' });
    else expect(receipts.slice(-8).flatMap((row, i) => (row.DfctvBksPrsnce === 1 ? [i] : []))).toEqual([3, 4]);
  });
}

test('a book that a class has taken on its shelf meanwhile keeps its copies', async ({ page, sandbox }) => {
  const { registers, shelves } = sandbox.of(books);
  const book = registers[ID].findLast(({ copies }) => copies === 5)!;
  await openLibrary(page, 'Book Stock', 'View Books');
  await page.getByRole('button', { name: /available in library/ }).click();
  for (const number of ['2', '3']) {
    await tap(page, 'Next');
    await expect(page.getByText(number, { exact: true })).toBeVisible();
  }
  await tap(page, `Edit ${book.name}`);
  await expect(field(page, 'Name of the Book')).toHaveValue(book.name);
  await pressBack(page);
  await expect(page.getByText('3', { exact: true })).toBeVisible(); // still that page of the list
  await tap(page, `Edit ${book.name}`);
  await field(page, 'No of copies available').fill('1');
  shelves[0].copies.push({ BookId: book.BookId, BookCopies: 5 });
  await tap(page, 'Save');
  await expect(page.getByText(/another phone/)).toBeVisible();
  await expect(field(page, 'No of copies available')).toHaveValue('5');
  await expect(field(page, 'Name of the Book')).toBeDisabled();
  await field(page, 'No of copies available').fill('4');
  await tap(page, 'Save');
  await expect(page.getByText('Minimum 5 allowed')).toBeVisible();
  expect(book.copies).toBe(5);
});

test('a book that was deleted while it is corrected is not called saved, and what was entered can be added', async ({
  page,
  sandbox,
}) => {
  const register = sandbox.of(books).registers[ID];
  const { name } = register[5]; // on no shelf
  await openLibrary(page, 'Book Stock', 'View Books');
  await page.getByRole('button', { name: /books in library/ }).click();
  await tap(page, `Edit ${name}`);
  await field(page, 'No of copies available').fill('7');
  sandbox.answerNext('LibrBooksFrmShelfCntAndDet', { body: { dataStatus: false, message: 'Busy' } });
  await tap(page, 'Save');
  await expect(page.getByText(/Unable to connect/)).toBeVisible();
  const [deleted] = register.splice(5, 1);
  const total = register.length;
  await tap(page, 'Save');
  await expect(page.getByText(/deleted meanwhile/)).toBeVisible();
  expect(register).toHaveLength(total);
  await tap(page, 'Yes');
  await expect(page.getByText('Book Details Saved Successfully')).toBeVisible();
  expect(register.slice(total)).toMatchObject([{ name, copies: 7, grade: deleted.grade, genre: deleted.genre }]);
});

test('a book on a shelf keeps its name and its copies, and the list its place', async ({ page, sandbox }) => {
  const { registers, shelves } = sandbox.of(books);
  const book = registers[ID].find(({ BookId }) => shelves.some(({ copies }) => copies[0]?.BookId === BookId))!;
  book.copies = 5;
  await openLibrary(page, 'Book Stock', 'View Books');
  await page.getByRole('button', { name: /added in shelf/ }).click();
  await expect(page.getByRole('button', { name: 'Delete' })).toHaveCount(0);
  await page.getByRole('listitem').filter({ hasText: book.name }).getByRole('button', { name: 'Edit' }).click();
  await expect(field(page, 'Name of the Book')).toBeDisabled();
  await field(page, 'No of copies available').fill('4');
  await tap(page, 'Save');
  await expect(page.getByText('Minimum 5 allowed')).toBeVisible();
  await field(page, 'No of copies available').fill('6');
  await tap(page, 'Save');
  await expect(page.getByRole('heading', { name: 'Total no of books added in shelf' })).toBeVisible();
  await expect(page.getByRole('listitem').filter({ hasText: book.name })).toContainText('6 Copies');
  await goBack(page);
  await expect(page.getByRole('heading', { name: 'Books List' })).toBeVisible();
});

test('a book deleted from a shelf is settled once, by whoever comes first', async ({ page, sandbox }) => {
  const { deleted } = sandbox.of(books);
  const count = deleted.length;
  await openLibrary(page, 'Delete books from shelf');
  const entries = page.locator('ion-card');
  await expect(entries).toHaveCount(count);
  await entries.first().getByRole('button', { name: 'Remove' }).click();
  await tap(page, 'Yes');
  await expect(page.getByText('Book Removed Successfully')).toBeVisible();
  await expect(entries).toHaveCount(count - 1);
  await entries.first().getByRole('button', { name: 'Delete' }).click();
  sandbox.answerNext('LibrDeletedBkListFrmShelf', { body: { dataStatus: false, message: 'Busy' } });
  await tap(page, 'Yes');
  await expect(page.getByText('Busy')).toBeVisible();
  await expect(entries).toHaveCount(count - 1);
  deleted.shift();
  await entries.first().getByRole('button', { name: 'Delete' }).click();
  await tap(page, 'Yes');
  await expect(page.getByText('This book has been settled meanwhile')).toBeVisible();
  await expect(entries).toHaveCount(count - 2);
  expect(sandbox.requests.filter(({ path }) => path.endsWith('DeleteMisdBkListFrmMastr'))).toHaveLength(1);

  // The last one, without an answer.
  deleted.splice(0, deleted.length - 1);
  sandbox.answerNext('DeleteMisdBkListFrmMastr', 'lose');
  for (const says of [/Unable to connect/, 'This book has been settled meanwhile']) {
    await entries.last().getByRole('button', { name: 'Remove' }).click();
    await tap(page, 'Yes');
    await expect(page.getByText(says)).toBeVisible();
  }
  await expect(page.getByText('No Data Found')).toBeVisible();
});

test('the school tells once what was delivered, and corrects it later', async ({ page, sandbox }) => {
  const { receipts, master } = sandbox.of(stock);
  const own = () => receipts.filter(({ SchoolId }) => SchoolId === ID);
  await openLibrary(page, 'Delivery Tracking');
  const mark = (name: string) => page.getByRole('button', { name: `The Weaver and the Moon, ${name}` });
  await mark('Damaged').click();
  await mark('Received').click();
  await expect(mark('Damaged')).toHaveText('N');
  await expect(mark('Damaged')).toBeDisabled();
  // The first one answers the look at what is there, the second one the save.
  sandbox.answerNext('LibBookRcvd', { body: { dataStatus: false, message: 'No Data Found' } });
  sandbox.answerNext('LibBookRcvd', 'lose');
  await tap(page, 'Submit');
  await expect(page.getByText(/Unable to connect/)).toBeVisible();
  await page.getByRole('button', { name: 'Numbers All Around Us, Damaged' }).click();
  await tap(page, 'Submit');
  await expect(page.getByText('Updated Successfully')).toBeVisible();
  expect(own()).toHaveLength(master.length);
  expect(own()[3]['DfctvBksPrsnce']).toBe(1);

  await tap(page, 'Delivery Tracking');
  await expect(mark('Received')).toHaveText('N');
  await mark('Received').click();
  own()[0]['DfctvBksPrsnce'] = own()[1]['DfctvBksPrsnce'] = own()[1]['StckRcvdYN'] = 1;
  await tap(page, 'Submit');
  await expect(page.getByText(/another phone/)).toBeVisible();
  await mark('Damaged').click();
  await tap(page, 'Submit');
  await expect
    .poll(() => own().slice(0, 2))
    .toMatchObject([{ DfctvBksPrsnce: 1 }, { StckRcvdYN: 1, DfctvBksPrsnce: 2 }]);
});

test('the campaign books that arrived are counted within their limits', async ({ page, sandbox }) => {
  const { stocks } = sandbox.of(campaign);
  await openLibrary(page, 'Luumero Draskel Book List');
  await expect(field(page, 'Red Ball')).toHaveAttribute('readonly');
  await field(page, 'My Cat').fill('0');
  await field(page, 'My Cat').fill('0');
  await expect(field(page, 'My Cat')).toHaveValue('0');
  await tap(page, 'Submit');
  await expect(page.getByText('Field is Required')).toBeVisible();
  await field(page, 'மழை வருது').fill('08');
  sandbox.answerNext('LDBookStockListStore', 'lose');
  await tap(page, 'Submit');
  await expect(page.getByText(/Unable to connect/)).toBeVisible();
  stocks.find(({ book_id }) => book_id === 4)!.stocks = 8; // as a server of numbers has it
  await field(page, 'மழை வருது').fill('9');
  await tap(page, 'Submit');
  await expect(page.getByText('Saved Successfully')).toBeVisible();
  const own = stocks.filter(({ school_id }) => school_id === ID).map(({ book_id, stocks }) => [book_id, stocks]);
  expect(own).toEqual([
    [1, 12],
    [2, 0],
    [3, '30'],
    [4, '9'],
    [6, '0'],
  ]);
});
