/**
 * Renders the pictures that differ from their SVG sources.
 *
 *   npm run pictures                  all
 *   npm run pictures -- Mission icon  those whose names contain one of these words
 *   npm run pictures -- --sheet       and a contact sheet on white, green and dark in .cache/look
 */
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { install } from './lib/install.mjs';

await install();
const { pictures } = await import('./lib/pictures.mjs');

const words = process.argv.slice(2).filter((word) => !word.startsWith('--'));
const chosen = pictures().filter(({ name }) => !words.length || words.some((word) => name.includes(word)));

let changed = 0;
for (const { file, render } of chosen) {
  const png = render();
  if (existsSync(file) && readFileSync(file).equals(png)) continue;
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, png);
  changed++;
}
console.log(`${changed} of ${chosen.length} pictures rendered anew.`);

if (process.argv.includes('--sheet')) {
  const { pictureSheet } = await import('./lib/pictureSheet.mjs');
  console.log(await pictureSheet(chosen));
}
