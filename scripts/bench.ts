import { globSync, readFileSync, writeFileSync } from 'node:fs';
import { brotliCompressSync } from 'node:zlib';
import { chromium, type BrowserContextOptions, type Page } from 'playwright';
import { logins, PASSWORD } from '../sandbox/core/login.ts';
import { startSandbox } from '../sandbox/server.ts';
import { findChromium } from './chromium.ts';
import { mustRun } from './run.ts';

const ROUNDS = 7;
const RESULTS = 500;
const SLOWDOWN = 4; // an inexpensive phone beside this machine
/** A village's line: 1.6 Mbit/s, and 150 ms until anything comes. */
const SLOW_LINE = { offline: false, latency: 150, downloadThroughput: 200_000, uploadThroughput: 50_000 };

const executablePath = await findChromium();
await mustRun('Building the app', 'ng build');
await mustRun('Building its services alone', 'ng build --configuration bench');
// As a web server sends them.
for (const file of globSync('dist/browser/**/*.{html,js,css,json}')) {
  writeFileSync(`${file}.br`, brotliCompressSync(readFileSync(file)));
}
const app = await startSandbox({ app: 'dist/browser' });
const services = await startSandbox({ app: 'dist/bench/browser' });

/** Each task has a browser of its own, which has loaded nothing yet. */
async function inBrowser<T>(task: (page: Page) => Promise<T>, options?: BrowserContextOptions): Promise<T> {
  const browser = await chromium.launch({ executablePath });
  try {
    return await task(await browser.newPage(options));
  } finally {
    await browser.close();
  }
}

/** All files that the login page needs, compressed as a web server sends them. */
async function firstLoad(page: Page): Promise<number> {
  const sizes: Promise<number>[] = [];
  page.on('response', (answer) => sizes.push(answer.body().then((body) => brotliCompressSync(body).length)));
  await page.goto(app.url);
  await page.getByRole('button', { name: 'Login' }).waitFor();
  page.removeAllListeners('response'); // the dashboard follows, ahead of time
  return (await Promise.all(sizes)).reduce((sum, size) => sum + size);
}

/** Gives what the app then keeps in the browser. */
async function logIn(page: Page) {
  await page.goto(app.url);
  await page.getByLabel('User Name').fill(logins.classTeacher);
  await page.getByLabel('Password').first().fill(PASSWORD);
  await page.getByRole('button', { name: 'Login' }).click();
  await page.getByRole('button', { name: 'Close' }).click();
  return page.context().storageState({ indexedDB: true });
}

/** Until the button can be seen. */
const coldStart = (button: string, line?: typeof SLOW_LINE) => async (page: Page) => {
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  if (line) await devtools.send('Network.emulateNetworkConditions', line);
  const start = performance.now();
  await page.goto(app.url, { waitUntil: 'commit' });
  await page.getByRole('button', { name: button }).waitFor();
  return performance.now() - start;
};

async function loadRoster(page: Page): Promise<{ pupils: number; load: number; inserts: number }> {
  await page.goto(services.url);
  return page.evaluate('loadRoster()');
}

/** Milliseconds of the phone's own work, without the time that it waits for the servers. */
async function sendResults(page: Page): Promise<number> {
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Performance.enable', { timeDomain: 'threadTicks' });
  const work = async () => {
    const { metrics } = await devtools.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'TaskDuration')!.value * 1000;
  };
  await page.goto(services.url);
  await page.evaluate(`recordResults(${RESULTS})`);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  const before = await work();
  await page.evaluate('sendResults()');
  return (await work()) - before;
}

async function repeat<T>(measure: () => Promise<T>): Promise<T[]> {
  const results: T[] = [];
  while (results.length < ROUNDS) results.push(await measure());
  return results;
}

const median = (numbers: number[]) => numbers.toSorted((a, b) => a - b)[Math.floor(numbers.length / 2)];
const seconds = (milliseconds: number[]) => `${(median(milliseconds) / 1000).toFixed(1)} s`;

const size = await inBrowser(firstLoad);
const storageState = await inBrowser(logIn);
const toLogin = await repeat(() => inBrowser(coldStart('Login')));
const toDashboard = await repeat(() => inBrowser(coldStart('Pelvar Drosket'), { storageState }));
const slowToLogin = await repeat(() => inBrowser(coldStart('Login', SLOW_LINE)));
const slowToDashboard = await repeat(() => inBrowser(coldStart('Pelvar Drosket', SLOW_LINE), { storageState }));
const rosters = await repeat(() => inBrowser(loadRoster));
const sending = await repeat(() => inBrowser(sendResults));
const load = rosters.map((roster) => roster.load);
const ratio = median(rosters.map((roster) => roster.load / roster.inserts));

console.log(`
First load, up to the login page   ${Math.round(size / 1000)} kB with Brotli (at most 230 kB)
Cold start to the login page       ${seconds(toLogin)} on a processor slowed down ${SLOWDOWN} times
Cold start to the dashboard        ${seconds(toDashboard)} on the same
Both over a slow line, uncached    ${seconds(slowToLogin)} and ${seconds(slowToDashboard)}, with 1.6 Mbit/s and 150 ms
Roster of ${rosters[0].pupils} pupils              ${seconds(load)}, ${ratio.toFixed(1)} times the bare inserts (at most 2 times)
${RESULTS} results sent in fours          ${seconds(sending)} of the phone's own work on the slowed processor
`);

await Promise.all([app.close(), services.close()]);
