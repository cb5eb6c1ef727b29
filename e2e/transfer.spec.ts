import type { Page } from '@playwright/test';
import { transfers } from '../sandbox/staff/transfers.ts';
import { expect, goBack, logIn, open, pressBack, test } from './app.ts';

async function openHub(page: Page) {
  await logIn(page, '1002');
  await page.getByRole('button', { name: 'Close' }).click();
  await open(page, '/tabs/concelling-dashbord');
}

const picker = (page: Page) => page.getByRole('button', { name: /^கலந்தாய்வு/ });

async function choose(page: Page, counselling: string) {
  await picker(page).click();
  await page.getByRole('option', { name: counselling }).click();
}

test('a transfer is followed from counselling to counselling, and its order shared', async ({ page, sandbox }) => {
  await openHub(page);
  await page.getByRole('button', { name: 'Teacher Transfer' }).click();
  await choose(page, 'General transfer counselling 2022');
  await expect(page.getByText('Approval Pending')).toBeVisible();
  await expect(page.getByText('கடுமையாக பாதிக்கப்பட்ட புற்றுநோயாளிகள்')).toBeVisible();
  await page.getByRole('button', { name: 'View' }).dblclick();
  await expect(page.getByRole('heading', { name: 'View Pdf' })).toBeVisible();
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);

  // The answer to the earlier choice comes last.
  const release = sandbox.hold('GetTeacherTransAppDet');
  await choose(page, 'City corporation');
  await choose(page, 'other departments');
  await expect(page.getByText('Not Willing')).toBeVisible();
  release();
  await expect(page.getByText('Enquiry closed in 2019')).toBeVisible();
  await expect(page.getByText('AEO')).toHaveCount(0);

  sandbox.answerNext('GetTeacherTransAppDet', 'drop');
  await choose(page, 'within the district');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByText('Approved by CEO')).toBeVisible();

  // The list comes anew while the order is asked for.
  const orderCopy = page.getByRole('button', { name: 'Order copy' });
  const sharing = page.waitForEvent('download');
  await orderCopy.dblclick();
  await expect(page.getByText('முதன்மைக் கல்வி அலுவலரின் செயல்முறைகள்')).toBeVisible();
  const document = await sharing;
  expect(document.suggestedFilename()).toBe('order_copy.pdf');
  await expect(orderCopy).toBeVisible();
  await expect(page.getByText('Approved by CEO')).toBeVisible();
  const asked = sandbox.requests.filter(({ path }) => path.endsWith('/CnslPdfDwnGet'));
  expect(asked.map(({ query }) => query)).toEqual([
    { CnslId: '120', RcFlag: '2', Type: '1', TeacherId: '1002', TchSts: '1', Sub: '3' },
  ]);
});

test('a mutual transfer shows both teachers, and says why there is no order copy', async ({ page, sandbox }) => {
  await openHub(page);
  sandbox.answerNext('MutTransDetSveGet', 'drop');
  await page.getByRole('button', { name: 'Mutual Transfer' }).click();
  await page.getByRole('button', { name: 'Try again' }).click();
  await choose(page, 'Mutual transfer');
  await expect(page.getByText('விருப்ப மாறுதல்')).toBeVisible();
  await expect(page.getByText('Hema D')).toBeVisible();
  await expect(page.getByText('Approved', { exact: true })).toBeVisible();

  const orders = sandbox.of(transfers);
  const { order } = orders;
  sandbox.answerNext('CnslPdfDwnGet', { body: { dataStatus: true, result: [] } });
  const orderCopy = page.getByRole('button', { name: 'Order copy' });
  await orderCopy.click();
  await expect(page.getByText('The order copy could not be made.')).toBeVisible();
  await pressBack(page);
  sandbox.answerNext('CnslPdfDwnGet', { body: { dataStatus: false, message: 'Not published' } });
  const refused = page.waitForResponse(/CnslPdfDwnGet/);
  await orderCopy.click();
  await refused;
  await expect(page.getByRole('heading', { name: 'Order copy' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Try again' })).toHaveCount(0);
  await pressBack(page);
  await expect(orderCopy).toBeVisible();

  // Scripts in the department's texts don't run, and a missing signature leaves its place empty.
  order['content_after'] = '<p>Join at once<img src=x onerror="document.title = \'unsafe\'"></p>';
  order['Signature'] = 'lost.png';
  const sharing = page.waitForEvent('download');
  await orderCopy.click();
  await expect(page.getByText('Join at once')).toBeVisible();
  await expect(page.getByRole('cell', { name: 'Hema D' })).toBeVisible();
  await sharing;
  expect(await page.title()).not.toBe('unsafe');
});

test('someone who goes back gets no copy, and one who applied for nothing is told', async ({ page, sandbox }) => {
  await openHub(page);
  await page.getByRole('button', { name: 'Teacher Transfer' }).click();
  await choose(page, 'within the district');
  const release = sandbox.hold('CnslOrderCopyGet');
  await page.getByRole('button', { name: 'Order copy' }).click();
  await expect.poll(() => sandbox.requests.some(({ path }) => path.endsWith('/CnslOrderCopyGet'))).toBe(true);
  let shared = 0;
  page.on('download', () => shared++);
  await pressBack(page);
  await expect(picker(page)).toBeVisible();
  release();

  sandbox.of(transfers).mutualTransfers.length = 0;
  await goBack(page);
  await page.getByRole('button', { name: 'Mutual Transfer' }).click();
  await expect(page.getByText('No Data Found')).toBeVisible();
  await page.waitForTimeout(1500); // as long as a copy takes
  expect(shared).toBe(0);
});
