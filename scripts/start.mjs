/*
 * Builds the web app, serves it through the local service and shows the service's log here.
 */
import { parseArgs } from 'node:util';
import { install } from './lib/install.mjs';

await install();
const { build } = await import('./lib/build.mjs');
const { port } = await import('./lib/port.mjs');
const { startService } = await import('./lib/service.mjs');

const { values } = parseArgs({ options: { host: { type: 'string' } } });

console.log('Preparing the app for the browser ...');
const { folder } = await build('web');
/**
 * When 8420 is taken, port answers 0. The host is passed on only if given.
 */
const { address } = await startService({ port: await port(8420), build: folder, ...values }, { showLog: true });
console.log(`\n  Open ${address}\n\n  Ctrl+C ends it.`);
