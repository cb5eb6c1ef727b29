import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { PASSWORD } from './login.ts';
import { startSandbox } from './server.ts';

const app = join(import.meta.dirname, '../dist/browser');
const { url, store } = await startSandbox({ port: Number(process.env['PORT'] ?? 8100), app });

const logins = Object.entries(store.users).map(([name, { about }]) => `  ${name.padEnd(14)}${about}`);

console.log(`
The school app and a pretend department: ${url}
${existsSync(app) ? '' : '\nThe app is not built yet: run "npm run build" first.\n'}
  Login         Who that is
${logins.join('\n')}

  The password is "${PASSWORD}" for everybody.
`);
