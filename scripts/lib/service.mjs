/*
 * Runs the local service in a child process and takes the first line that it prints as its
 * address.
 */
import { spawn } from 'node:child_process';
import { createInterface } from 'node:readline';

/** Starts the local service as a process of its own; answers once it can be reached. */
export async function startService(options, { showLog = false } = {}) {
  // { build: 'x' } becomes --port 0 --build x; a port among the options replaces the 0.
  const args = Object.entries({ port: 0, ...options }).flatMap(([name, value]) => [`--${name}`, String(value)]);
  const child = spawn(process.execPath, ['--import', 'tsx', 'local-service/main.ts', ...args], {
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  const lines = createInterface({ input: child.stdout });
  const address = await new Promise((resolve, reject) => {
    lines.once('line', resolve);
    // Only an exit before the first line fails the start; later the promise is settled already.
    child.once('exit', (code) => reject(new Error(`The local service ended with ${code}.`)));
  });
  if (showLog) lines.on('line', (line) => console.log(line));
  const stop = () => child.kill();
  process.once('exit', stop);
  return { address, stop };
}
