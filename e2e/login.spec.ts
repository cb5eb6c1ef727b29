import { expect, logIn, lookAtSettings, open, pressBack, START, test } from './app.ts';
import { choose, chooseReason, openMenu } from './assessments.ts';

const TEACHER = '1002';

test('a teacher logs in, finds the granted tiles, and is still there after a restart', async ({ page, sandbox }) => {
  await logIn(page, TEACHER);
  await page.getByRole('button', { name: 'Close' }).click(); // the film announcement
  await expect(page.getByRole('heading', { name: 'Kavitha R' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Pelvar Drosket (QV)' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Sports Delivery Tracking' })).toHaveCount(0);
  expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain('sandbox"');

  await page.goto('/tabs/menu');
  await expect(page).toHaveURL(/tabs\/dashboard\?loginid=2/);
  await expect(page.getByRole('heading', { name: 'Kavitha R' })).toBeVisible();
  expect(sandbox.requests.filter(({ path }) => path.endsWith('/login'))).toHaveLength(1);
});

test('a film that arrives late waits until the dashboard is seen again', async ({ page, sandbox }) => {
  const arrive = sandbox.hold('schoolapp_movie.json');
  await logIn(page, TEACHER);
  await page.getByRole('button', { name: 'Library' }).click();
  await expect(page).toHaveURL(/library-tabs/);
  const film = page.waitForEvent('requestfinished', (request) => request.url().includes('schoolapp_movie'));
  arrive();
  await film;
  await page.waitForTimeout(300);
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await pressBack(page);
  await expect(page.getByRole('heading', { name: 'View Video' })).toBeVisible();

  await open(page, '/tabs/coming-soon'); // as with a tap just before it opened
  await expect(page.getByRole('heading', { name: 'View Video' })).toBeHidden();
});

test('a login that fails says why and keeps what was typed', async ({ page, sandbox }) => {
  const said = (text: string | RegExp) => expect(page.locator('ion-toast').getByText(text)).toBeVisible();
  await page.goto(START);
  await page.getByRole('button', { name: 'Login' }).click();
  await said('Login ID and Password is required');
  expect(sandbox.requests).toEqual([]);

  await logIn(page, TEACHER, 'wrong');
  await said(/password/i);
  await expect(page.getByLabel('User Name')).toHaveValue(TEACHER);

  await page.getByRole('button', { name: 'Show password' }).press('Enter'); // shows it, and does nothing else
  await expect(page.getByLabel('Password', { exact: true })).toHaveAttribute('type', 'text');
  expect(sandbox.requests).toHaveLength(1);

  sandbox.answerNext('/login', { status: 401, body: { message: 'This account is locked' } });
  await page.getByRole('button', { name: 'Login' }).click();
  await said('This account is locked');

  sandbox.answerNext('/login', { body: { dataStatus: true, records: {} } });
  await page.getByRole('button', { name: 'Login' }).click();
  await said('There is some error');

  sandbox.answerNext('/login', { status: 500, body: {} });
  await page.getByRole('button', { name: 'Login' }).click();
  await said('Unable to connect to the server. Please try after some time.');

  await page.context().setOffline(true);
  await page.getByRole('button', { name: 'Login' }).click();
  await said('No network connection. Please Connect to the Internet');
  await page.context().setOffline(false);
  await expect(page).toHaveURL(/login/);
});

test('logging out asks first, then leaves nothing behind', async ({ page }) => {
  await logIn(page, TEACHER);
  await page.getByRole('button', { name: 'Close' }).click();
  const ask = async (answer: 'Cancel' | 'Yes') => {
    await page.getByRole('button', { name: 'More' }).click();
    await page.getByRole('menuitem', { name: 'Logout' }).click();
    await page.getByRole('alertdialog').getByRole('button', { name: answer }).click();
  };
  await ask('Cancel');
  await expect(page.getByRole('menuitem')).toHaveCount(0);
  await expect(page.getByRole('heading', { name: 'Kavitha R' })).toBeVisible();
  await ask('Yes');
  await expect(page.getByRole('button', { name: 'Login' })).toBeVisible();
  expect(await page.evaluate(() => localStorage.getItem('user_token'))).toBeNull();
  await open(page, '/tabs/menu');
  await expect(page).toHaveURL(/login$/);
});

test('an expired login leads to the login page, and nothing is left over it', async ({ page, sandbox }) => {
  await logIn(page, TEACHER);
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'Pelvar Drosket (QV)' }).click();
  await page.getByText('Baseline').click();
  sandbox.expireTokens();
  await page.getByRole('button', { name: 'Class 3 Tamil' }).click();
  await expect(page.getByRole('button', { name: 'Login' })).toBeVisible();
  await expect(page.locator('ion-loading, ion-toast')).toHaveCount(0);
});

test('the Sports tile asks a physical-education teacher for the questionnaire first', async ({ page }) => {
  await logIn(page, '1004');
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'Sports', exact: true }).click();
  await expect(page).toHaveURL(/sports-question/);
});

test('a newer version lets nobody go on', async ({ page, sandbox }) => {
  sandbox.answerNext('/graphql/endpoint7', {
    body: { data: { getMobileversion: { Version: '3.10.0', release_notes: 'Faster lists' } } },
  });
  const answerYear = sandbox.hold('/GetAcYear');
  const answerVersion = sandbox.hold('/graphql/endpoint7');
  await logIn(page, '90010200301');
  await expect(page.getByRole('button', { name: 'Close' })).toBeVisible();
  answerVersion(); // the question comes over the film, and a logout closes both
  const alert = page.getByRole('alertdialog');
  await expect(alert).toContainText('Latest Version Is Available. Please Update! (V 3.10.0)');
  await expect(alert).toContainText('Faster lists');

  sandbox.expireTokens();
  answerYear();
  await expect(page.getByRole('button', { name: 'Login' })).toBeVisible();
  await expect(alert).toHaveCount(0);

  sandbox.answerNext('schoolapp_movie.json', { status: 404 });
  await logIn(page, '90010200301'); // the answer of the day still counts
  await expect(alert).toContainText('Latest Version Is Available. Please Update! (V 3.10.0)');
  const store = page.waitForEvent('popup');
  await alert.getByRole('button', { name: 'Okay' }).click();
  await expect(await store).toHaveURL(/outside\/store/);
  await expect(page.getByRole('button', { name: 'Login' })).toBeVisible();
});

test('a newer version that is told late interrupts no other page', async ({ page, sandbox }) => {
  sandbox.answerNext('/graphql/endpoint7', {
    body: { data: { getMobileversion: { Version: '3.10.0', release_notes: 'Faster lists' } } },
  });
  const answer = sandbox.hold('/graphql/endpoint7');
  await logIn(page, TEACHER);
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'e-Profile' }).click();
  await expect(page).toHaveURL(/e-sr/);
  const version = page.waitForEvent('requestfinished', (request) => request.url().includes('endpoint7'));
  answer();
  await version;
  await page.waitForTimeout(300);
  const alert = page.getByRole('alertdialog');
  await expect(alert).toHaveCount(0);
  await pressBack(page);
  await expect(alert).toContainText('Latest Version Is Available. Please Update! (V 3.10.0)');
});

test('the back button goes back, and asks on the dashboard and the login page', async ({ page, sandbox }) => {
  await logIn(page, TEACHER);
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'e-Profile' }).click();
  await expect(page).toHaveURL(/e-sr/);
  await pressBack(page);
  await expect(page).toHaveURL(/dashboard/);

  await open(page, '/tabs/profile');
  await expect(page.getByRole('heading', { name: 'My Profile' })).toBeVisible();
  await pressBack(page);
  await expect(page.getByRole('heading', { name: 'Kavitha R' })).toBeVisible();

  const alert = page.getByRole('alertdialog');
  await page.getByRole('button', { name: 'More' }).click();
  await pressBack(page); // closes the menu
  await expect(page.getByRole('menuitem')).toHaveCount(0);
  await pressBack(page);
  await expect(alert).toContainText('Logout Confirmation');
  await pressBack(page); // closes the question and does nothing else
  await expect(alert).toHaveCount(0);
  await pressBack(page);
  await alert.getByRole('button', { name: 'Yes' }).click();
  await expect(page).toHaveURL(/login/);

  // A message that comes meanwhile doesn't keep the question open.
  const refuse = sandbox.hold('/login');
  await logIn(page, TEACHER, 'wrong');
  await pressBack(page);
  await expect(alert).toContainText('Do you want to Exit App?');
  refuse();
  await expect(page.locator('ion-toast')).toContainText(/password/i);
  await pressBack(page);
  await expect(alert).toHaveCount(0);
});

test('the assessment menu opens although the network went while the dashboard was open', async ({ page }) => {
  const menu = page.waitForResponse(
    async (answer) => answer.url().endsWith('.js') && (await answer.text()).includes('Join our Telegram group'),
  );
  await logIn(page, TEACHER);
  await page.getByRole('button', { name: 'Close' }).click();
  await menu;
  let last = Date.now(); // what the menu needs itself follows it
  page.on('requestfinished', () => (last = Date.now()));
  await expect.poll(() => Date.now() - last).toBeGreaterThan(1500);
  await page.context().setOffline(true);
  await page.getByRole('button', { name: 'Pelvar Drosket (QV)' }).click();
  await expect(page.getByRole('heading', { name: 'Menu' })).toBeVisible();
});

test('the dashboard asks for the school year until there is an answer, and never without network', async ({
  page,
  sandbox,
}) => {
  const asked = () => sandbox.requests.filter(({ path }) => path.endsWith('/GetAcYear')).length;
  for (let n = 0; n < 2; n++) sandbox.answerNext('/GetAcYear', 'drop');
  await logIn(page, TEACHER);
  await page.getByRole('button', { name: 'Close' }).click();
  await lookAtSettings(page);
  await expect.poll(asked).toBe(2);
  await page.waitForLoadState('networkidle'); // the other files are there
  const toasts = page.locator('ion-toast');
  await expect(toasts).toHaveCount(0);
  await page.context().setOffline(true);
  await lookAtSettings(page);
  await page.waitForTimeout(500); // by now it would have complained
  await expect(toasts).toHaveCount(0);
  await page.context().setOffline(false);
  await lookAtSettings(page);
  await expect.poll(() => page.evaluate(() => localStorage.getItem('acYear'))).toBeTruthy();
  await lookAtSettings(page);
  await page.waitForTimeout(500);
  expect(asked()).toBe(3);
});

test('the way back leads from the main pages to those of the library', async ({ page }) => {
  await logIn(page, TEACHER);
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'Library' }).click();
  await expect(page).toHaveURL(/library-tabs/);
  await page.getByRole('button', { name: 'More' }).click();
  await page.getByRole('menuitem', { name: 'Settings' }).click();
  await expect(page.getByRole('heading', { name: 'Sync Settings' })).toBeVisible();
  await pressBack(page);
  await expect(page).toHaveURL(/library-tabs/);
  await pressBack(page);
  await expect(page.getByRole('heading', { name: 'Kavitha R' })).toBeVisible();
});

test('"Home" asks for answers that lie under the settings, and leads back to them', async ({ page }) => {
  await openMenu(page);
  await page.getByText('Summative').click();
  await choose(page, 'Select Term', 'Term 2');
  await page.getByRole('button', { name: 'Class 3 - Tamil' }).click();
  await page.getByRole('button', { name: 'Record' }).click();
  await page.getByRole('button', { name: 'Skip' }).first().click();
  await chooseReason(page, 'Absent today');
  const toSettings = async () => {
    await page.getByRole('button', { name: 'More' }).click();
    await page.getByRole('menuitem', { name: 'Settings' }).click();
    await expect(page.getByRole('heading', { name: 'Sync Settings' })).toBeVisible();
    await page.getByRole('button', { name: 'Home' }).click();
    await expect(page.getByRole('alertdialog')).toContainText('not submitted yet');
  };
  await toSettings();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(page.getByText('Absent today')).toBeVisible();
  await toSettings();
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect(page).toHaveURL(/dashboard/);
  await page.getByRole('button', { name: 'More' }).click();
  await page.getByRole('menuitem', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'Home' }).click();
  await expect(page).toHaveURL(/dashboard/); // nothing is left to ask for
});
