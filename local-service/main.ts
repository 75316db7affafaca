import { parseArgs } from 'node:util';
import { startLocalService } from './server';

async function main() {
  const { values } = parseArgs({
    options: {
      port: { type: 'string', default: '0' },
      build: { type: 'string' },
      dev: { type: 'string' },
      machines: { type: 'string', default: '400' },
    },
  });
  const { address, close } = await startLocalService({
    ...values,
    port: Number(values.port),
    machines: Number(values.machines),
  });
  console.log(address);
  for (const signal of ['SIGTERM', 'SIGINT'] as const) process.once(signal, () => close().then(() => process.exit(0)));
}

main().catch((error) => {
  console.error(error);
  process.exitCode = 1;
});
