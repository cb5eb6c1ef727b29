import { spawn } from 'node:child_process';

/** Runs a command to its end and keeps what it prints. */
export function run(command: string): Promise<{ ok: boolean; output: string }> {
  return new Promise((done) => {
    const child = spawn(command, { shell: true, stdio: ['ignore', 'pipe', 'pipe'] });
    let output = '';
    for (const stream of [child.stdout, child.stderr]) {
      stream.setEncoding('utf8').on('data', (text: string) => (output += text));
    }
    child.on('close', (code) => done({ ok: code === 0, output }));
  });
}

/** Says what is going on; what the command prints is shown only when it fails, and then nothing else is done. */
export async function mustRun(doing: string, command: string) {
  console.log(`${doing} …`);
  const { ok, output } = await run(command);
  if (ok) return;
  console.error(output);
  process.exit(1);
}
