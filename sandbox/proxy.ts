import { login, loginTable } from './core/login.ts';
import { startSandbox } from './server.ts';

// `ng serve` reads this file once, at its start, and the department runs inside it.
const { url, of } = await startSandbox();
console.log(loginTable(of(login)));

export default { '/sandbox': { target: url } };
