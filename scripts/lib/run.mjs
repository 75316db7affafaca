import { spawn } from 'node:child_process';

/** Runs a program to its end. Its output is shown, or collected when `quiet`. Never rejects for an exit code. */
export function run(command, args, { quiet = false, env, cwd } = {}) {
  return new Promise((resolve, reject) => {
    const child = spawn(command, args, {
      cwd,
      env: { ...process.env, ...env },
      stdio: quiet ? ['ignore', 'pipe', 'pipe'] : ['ignore', 'inherit', 'inherit'],
    });
    let output = '';
    for (const stream of [child.stdout, child.stderr]) {
      stream?.on('data', (chunk) => {
        output += chunk;
      });
    }
    child.on('error', reject);
    child.on('close', (code) => resolve({ code: code ?? 1, output }));
  });
}

/** The same, but a failure ends the script with the program's output. */
export async function must(command, args, options) {
  const { code, output } = await run(command, args, options);
  if (code === 0) return output;
  console.error(`${output}\n${command} ${args.join(' ')} ended with ${code}.`);
  process.exit(1);
}

/** A program of node_modules. */
export const bin = (name) => `node_modules/.bin/${name}`;
