import { loginTable } from './login.ts';
import { startSandbox } from './server.ts';

// `ng serve` reads this file once, at its start, and the department runs inside it.
const { url, store } = await startSandbox();
console.log(loginTable(store.users));

export default { '/sandbox': { target: url } };
