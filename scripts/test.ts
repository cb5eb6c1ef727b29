import { stripVTControlCharacters } from 'node:util';
import { findChromium } from './chromium.ts';
import { run } from './run.ts';

const browser = await findChromium();
process.env['CHROMIUM_PATH'] = browser; // for Playwright
process.env['CHROME_BIN'] = browser; // for the unit tests

const total = { passed: 0, failed: 0 };

async function step(name: string, command: string): Promise<boolean> {
  const start = Date.now();
  const { ok, output } = await run(command);
  const { passed, failed } = countTests(output);
  total.passed += passed;
  total.failed += ok ? 0 : failed || 1; // what fails without a failed test counts as one
  if (!ok) console.log(output);
  const counts = passed || failed ? `: ${passed} passed, ${failed} failed` : '';
  console.log(`${ok ? '✓' : '✗'} ${name}${counts} (${Math.round((Date.now() - start) / 1000)} s)`);
  const flaky = ok && stripVTControlCharacters(output).match(/^ +\d+ flaky\n(?: {4}.*\n)+/m);
  if (flaky) console.log(flaky[0]); // passed only at the second try
  return ok;
}

/** Reads the closing lines of Vitest ("Tests  1 failed | 20 passed") and Playwright ("1 failed", "20 passed"). */
function countTests(output: string) {
  const closing = stripVTControlCharacters(output).match(/^ +(Tests +)?\d+ (passed|failed).*$/gm) ?? [];
  const count = (word: string) => Number(new RegExp(`(\\d+) ${word}`).exec(closing.join())?.[1] ?? 0);
  return { passed: count('passed'), failed: count('failed') };
}

console.log('Linting, building and testing …');
const [built] = await Promise.all([
  step('Build', 'npm run -s build'),
  step('Lint and types', 'npm run -s lint'),
  step('Unit tests', 'npm run -s unit'),
]);
if (built) await step('Browser tests', 'npm run -s e2e');
else console.log('✗ Browser tests: not run, for want of a build');

console.log(`\n${total.passed} passed, ${total.failed} failed`);
process.exitCode = total.failed ? 1 : 0;
