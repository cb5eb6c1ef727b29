import type { Page } from '@playwright/test';
import { assessment } from '../sandbox/assessment/assessment.ts';
import { expect, logIn, test } from './app.ts';

async function openList(page: Page) {
  await logIn(page, '1002');
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'Pelvar Drosket (QV)' }).click();
  await page.getByText('Formative', { exact: true }).click();
  await openClass(page);
}

async function openClass(page: Page) {
  await page.getByText('Formative A').click();
  await page.getByRole('button', { name: 'Class 3 - English' }).click();
  await expect(page.getByText('Class 3 English')).toBeVisible();
}

const pupil = (page: Page) => page.locator('app-who strong').last();

async function score(page: Page, mark: string) {
  const name = await pupil(page).innerText();
  await page.getByRole('button', { name: /^Activity 1/ }).click();
  await page.getByRole('option', { name: 'Show and tell' }).click();
  await page.getByRole('button', { name: mark, exact: true }).click();
  await page.getByRole('button', { name: 'Submit Record' }).click();
  await expect(pupil(page)).not.toHaveText(name);
}

test('activities scored with and without network arrive once, and are corrected under their id', async ({
  page,
  sandbox,
}) => {
  const saved = () => sandbox.of(assessment).submissions.filter(({ row }) => row['scores']?.[0]?.project_id);
  await openList(page);
  await page.getByRole('button', { name: 'Enter Activity Details' }).click();

  await page.getByRole('button', { name: /^Activity 1/ }).click();
  await page.getByRole('option', { name: 'Show and tell' }).click();
  await page.getByRole('button', { name: 'Submit Record' }).click();
  await expect(page.getByText('Rate the activity')).toBeVisible();

  await score(page, '7');
  await page.context().setOffline(true);
  for (const mark of ['6', '5', '4']) await score(page, mark);
  expect(saved()).toEqual([]);
  await page.context().setOffline(false);
  await score(page, '3');
  await expect.poll(() => saved().map(({ row }) => row['scores'][0].score)).toEqual([7, 6, 5, 4, 3]);

  await page.getByRole('button', { name: 'Back' }).click();
  const first = page.getByRole('row').nth(1);
  await expect(first).toContainText('Partial');
  const id = saved()[0].row['scores'][0].idx_id;
  await first.getByRole('button', { name: 'Edit' }).click();
  await expect(page.getByText('Score : 7 /10')).toBeVisible();
  await page.getByRole('button', { name: '9', exact: true }).click();
  await page.getByRole('button', { name: 'Submit Record' }).click();
  await expect.poll(() => saved()[0].row['scores']).toMatchObject([{ score: 9, idx_id: id }]);
  expect(saved().map(({ times }) => times)).toEqual([2, 1, 1, 1, 1]);

  await page.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('button', { name: 'Back' }).click();
  await openClass(page);
  await expect(page.getByText('Partial', { exact: true })).toHaveCount(5);
});

test('a photo that does not arrive stops the save, and one that does goes with the score', async ({
  page,
  sandbox,
}) => {
  await openList(page);
  await page.getByRole('button', { name: 'Enter Activity Details' }).click();
  await page.getByRole('button', { name: /^Activity 1/ }).click();
  await page.getByRole('option', { name: 'Show and tell' }).click();
  await page.getByRole('button', { name: '8', exact: true }).click();

  const take = async () => {
    const chooser = page.waitForEvent('filechooser');
    await page.getByRole('button', { name: 'Camera' }).click();
    await (await chooser).setFiles('sandbox/media/film-poster.png');
  };
  sandbox.answerNext('/storage/put', { status: 500, body: {} });
  await take();
  await expect(page.getByText('Error in Uploading File please try again')).toBeVisible();
  await take();
  await expect(page.getByText('File Uploaded Successfully')).toBeVisible();
  await page.getByRole('button', { name: 'Submit Record' }).click();
  await expect(page.getByText('Score : 8')).toHaveCount(0);
  const queued = await page.evaluate(
    () =>
      new Promise<any>((resolve) => {
        indexedDB.open('field-app').onsuccess = (event) => {
          const records = (event.target as IDBOpenDBRequest).result.transaction('records').objectStore('records');
          records.get('remainguserformative_A@1002').onsuccess = ({ target }) =>
            resolve((target as IDBRequest).result.remainingdata);
        };
      }),
  );
  expect(sandbox.storage.get(queued[0].scores[0].fa_proof)?.type).toBe('image/jpeg');
});
