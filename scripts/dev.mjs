import { spawn } from 'node:child_process';
import { parseArgs } from 'node:util';
import { install } from './lib/install.mjs';

await install();
const { port } = await import('./lib/port.mjs');
const { bin } = await import('./lib/run.mjs');
const { startService } = await import('./lib/service.mjs');
const { copyWebFonts } = await import('./lib/webFonts.mjs');

const { values } = parseArgs({ options: { host: { type: 'string' } } });

copyWebFonts();
const bundlerPort = (await port(8421)) || 8431;
// Whoever reaches the bundler can read the settings of `.env`. Others on the network are let in by the service alone.
const bundler = spawn(bin('expo'), ['start', '--localhost', '--port', String(bundlerPort)], {
  stdio: ['ignore', 'inherit', 'inherit'],
  env: { ...process.env, EXPO_NO_TELEMETRY: '1', BROWSER: 'none' },
});
bundler.on('exit', (code) => process.exit(code ?? 1));
process.once('exit', () => bundler.kill());
const { address } = await startService({ port: await port(8420), dev: `http://127.0.0.1:${bundlerPort}`, ...values });
console.log(`\n  Open ${address} : every saved change shows at once.\n`);
