/*
 * Starts the service with the options of the command line, prints its address and closes it on
 * SIGTERM or SIGINT.
 */
import { parseArgs } from 'node:util';
import { startLocalService } from './server';

async function main() {
  const { values } = parseArgs({
    options: {
      port: { type: 'string', default: '0' },
      host: { type: 'string' },
      build: { type: 'string' },
      dev: { type: 'string' },
      machines: { type: 'string' },
      stations: { type: 'string' },
      changes: { type: 'string' },
    },
  });
  const { build, dev, port, host, ...amounts } = values;
  // An amount that isn't given has no entry in `values`, so no NaN gets through; `--machines 40`
  // arrives as `machines: 40`.
  const { address, close } = await startLocalService({
    build,
    dev,
    port: Number(port),
    host,
    ...Object.fromEntries(Object.entries(amounts).map(([name, amount]) => [name, Number(amount)])),
  });
  console.log(address);
  for (const signal of ['SIGTERM', 'SIGINT'] as const) process.once(signal, () => close().then(() => process.exit(0)));
}

main().catch((error) => {
  console.error(error);
  process.exitCode = 1;
});
