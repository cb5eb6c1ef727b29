import type { Page } from '@playwright/test';
import { busPasses } from '../sandbox/schemes/bus-pass.ts';
import { expect, goBack, logIn, pressBack, test } from './app.ts';

const stop = (page: Page) => page.getByRole('textbox', { name: 'Journey- From Residence' });
const question = (page: Page) => page.getByRole('alertdialog');

/** A pupil's application, changed and on its way to a slow server. */
async function save(page: Page) {
  await page.clock.install();
  await logIn(page, '90010200301');
  await page.getByRole('button', { name: 'Close' }).click();
  for (const name of ['Schemes', 'VI Std', 'A Sec', 'Bus Pass'])
    await page.getByRole('button', { name, exact: true }).click();
  await page.getByRole('row').nth(2).getByRole('button').click();
  await stop(page).fill('New Mill');
  await page.getByRole('button', { name: 'Save', exact: true }).click();
}

test.beforeEach(({ sandbox }) => void sandbox.of(busPasses));

test('a page that saves can not be changed, and the way back waits for the answer', async ({ page, sandbox }) => {
  const answer = sandbox.hold('/SchemesBusPassDetalSave');
  await save(page);
  await expect.poll(() => sandbox.requests.at(-1)?.path).toContain('/SchemesBusPassDetalSave');
  await expect(page.getByRole('status', { name: 'Loading' })).toBeVisible();
  const { x, y, width, height } = (await stop(page).boundingBox())!;
  await page.mouse.click(x + width / 2, y + height / 2);
  await page.keyboard.type('Old');
  await goBack(page);
  await pressBack(page);
  await expect(stop(page)).toHaveValue('New Mill');
  answer();
  await expect(page.getByText('Applied Successfully.')).toBeVisible();
  await expect(page.getByRole('button', { name: /^APPLIED/ })).toHaveCount(3); // one page back, not two
  await page.waitForTimeout(500);
  await expect(page.getByRole('button', { name: /^APPLIED/ })).toHaveCount(3);
  await expect(question(page)).toHaveCount(0);
});

test('who wants to leave is asked when the save was refused, or takes long', async ({ page, sandbox }) => {
  const refuse = sandbox.hold('/SchemesBusPassDetalSave');
  sandbox.answerNext('/SchemesBusPassDetalSave', { body: { dataStatus: false, message: 'Closed today' } });
  await save(page);
  await page.getByRole('button', { name: 'Home' }).click();
  refuse();
  await expect(page.getByText('Closed today')).toBeVisible();
  await expect(question(page)).toContainText('not submitted yet');
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(question(page)).toHaveCount(0);

  const answer = sandbox.hold('/SchemesBusPassDetalSave');
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(page.getByText('Closed today')).toHaveCount(0);
  await pressBack(page);
  await page.clock.fastForward(10_000);
  await expect(question(page)).toContainText('still being sent');
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(question(page)).toHaveCount(0);
  await page.getByRole('button', { name: 'Home' }).click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect(stop(page)).toHaveCount(0);
  answer();
  await expect(page.getByText('Applied Successfully.')).toBeVisible();
  await expect(page).toHaveURL(/dashboard/);
});

test('a login that ends during a save leaves no question behind', async ({ page, sandbox }) => {
  const answer = sandbox.hold('/SchemesBusPassDetalSave');
  await save(page);
  await pressBack(page);
  sandbox.expireTokens();
  answer();
  await expect(page.getByRole('button', { name: 'Login' })).toBeVisible();
  await page.clock.fastForward(11_000);
  await page.waitForTimeout(300);
  await expect(question(page)).toHaveCount(0);
});
