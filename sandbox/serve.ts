import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { login, loginTable } from './core/login.ts';
import { startSandbox } from './server.ts';

const app = join(import.meta.dirname, '../dist/browser');
const port = Number(process.env['PORT'] ?? 8100);

const { url, of } = await startSandbox({ port, app }).catch((error: NodeJS.ErrnoException) => {
  if (error.code !== 'EADDRINUSE') throw error;
  console.log(`Port ${port} is taken: another one serves as well.`);
  return startSandbox({ app });
});

console.log(`
The school app and a pretend department: ${url}   (another port: PORT=8200 npm start)
${existsSync(app) ? '' : '\nThe app is not built yet: run "npm run build" first.\n'}${loginTable(of(login))}`);
