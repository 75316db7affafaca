/**
 * Renders the pictures that differ from their SVG sources.
 *
 *   npm run pictures                  all
 *   npm run pictures -- Mission icon  those whose names contain one of these words
 *   npm run pictures -- --sheet       and a contact sheet on white, green and dark in .cache/look
 *   npm run pictures -- --video       and the looping egg (needs ffmpeg)
 */
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { install } from './lib/install.mjs';

await install();
const { animations } = await import('./lib/animations.mjs');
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

for (const [name, animation] of Object.entries(animations)) {
  writeFileSync(`src/styles/animations/${name}.json`, `${JSON.stringify(animation)}\n`);
}

if (process.argv.includes('--video')) {
  const { eggVideo } = await import('./lib/eggVideo.mjs');
  console.log(await eggVideo());
}

if (process.argv.includes('--sheet')) {
  const { pictureSheet } = await import('./lib/pictureSheet.mjs');
  console.log(await pictureSheet(chosen));
}
