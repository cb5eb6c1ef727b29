import { mustRun } from './run.ts';

await mustRun('Building the app', 'ng build');
await import('../sandbox/serve.ts');
