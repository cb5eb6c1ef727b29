import { existsSync, readFileSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { chromium } from 'playwright';
import { mustRun } from './run.ts';

const onPath = () =>
  ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome']
    .flatMap((name) => process.env['PATH']!.split(delimiter).map((folder) => join(folder, name)))
    .find(existsSync);

const playwrightsOwn = () => [chromium.executablePath()].find(existsSync);

const isDebian = () => existsSync('/etc/os-release') && /^ID=debian$/m.test(readFileSync('/etc/os-release', 'utf8'));

/** Where the browser for the tests is. It is installed only on a machine that has none. */
export async function findChromium(): Promise<string> {
  const found = process.env['CHROMIUM_PATH'] || onPath() || playwrightsOwn();
  if (found) return found;

  const install =
    isDebian() && process.getuid?.() === 0
      ? 'apt-get update && DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends chromium-headless-shell fonts-noto-core'
      : 'playwright install chromium';
  await mustRun('Installing Chromium', install);
  return onPath() ?? chromium.executablePath();
}
