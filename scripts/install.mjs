// Runs on whatever Node the machine has, before any package is there. What comes after it runs on the Node it installs.
import { spawnSync } from 'node:child_process';
import { readFileSync } from 'node:fs';

const packages = (lockFile) => {
  try {
    return JSON.parse(readFileSync(lockFile, 'utf8')).packages;
  } catch {
    return {};
  }
};

const installed = packages('node_modules/.package-lock.json');
const missing = Object.entries(packages('package-lock.json')).some(
  // Optional ones may be for another kind of machine.
  ([path, { version, optional }]) => path && !optional && installed[path]?.version !== version,
);
if (missing) {
  console.log('Installing the packages …');
  const { status } = spawnSync('npm ci --loglevel=error --no-audit --no-fund', { shell: true, stdio: 'inherit' });
  process.exitCode = status;
}
