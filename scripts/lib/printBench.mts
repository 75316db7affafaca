/*
 * Imports the module named by the first argument, awaits its run and prints one line for each row.
 */
import { resolve } from 'node:path';

type Row = { what: string; ours: number; naive?: number };

const { run } = (await import(resolve(process.argv[2] as string))) as { run: () => Row[] | Promise<Row[]> };
for (const { what, ours, naive } of await run()) {
  console.log(`${what}: ${ours.toFixed(2)} ms${naive === undefined ? '' : ` (naively ${naive.toFixed(2)} ms)`}`);
}
