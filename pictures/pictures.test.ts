/** @jest-environment node */
import { execFileSync } from 'node:child_process';
import { readFileSync } from 'node:fs';

/** Width and height in points at which screens show a picture; their layouts count on the proportions. */
const shown: Record<string, [number, number]> = JSON.parse(readFileSync('pictures/shown.json', 'utf8'));

// The tool is a module for node, which jest can't load in place.
const list = (): { name: string; stale: boolean }[] => {
  const script = `import('./scripts/lib/pictures.mjs').then(({ pictures }) => {
    const { readFileSync } = require('node:fs');
    console.log(JSON.stringify(pictures().map(({ name, file, render }) => ({ name, stale: !readFileSync(file).equals(render()) }))));
  })`;
  return JSON.parse(execFileSync(process.execPath, ['-e', script], { maxBuffer: 1e8 }).toString());
};

const sizeOf = (file: string) => {
  const png = readFileSync(file);
  return [png.readUInt32BE(16), png.readUInt32BE(20)] as const;
};

test('every named picture is there, sharp at three pixels a point and in its proportions', () => {
  const wrong = Object.entries(shown).flatMap(([name, [width, height]]) => {
    try {
      const [pixelsWide, pixelsHigh] = sizeOf(`src/styles/images/${name}.png`);
      const sharp = pixelsWide >= Math.floor(width * 3) && pixelsHigh >= Math.floor(height * 3);
      const even = Math.abs(pixelsWide / pixelsHigh / (width / height) - 1) < 0.03;
      return sharp && even ? [] : [`${name} is ${pixelsWide} × ${pixelsHigh}, shown at ${width} × ${height}`];
    } catch {
      return [`${name} is missing`];
    }
  });
  expect(wrong).toEqual([]);
});

test('every picture is rendered from its source of today', () => {
  const stale = list().filter((picture) => picture.stale);
  expect(stale.map(({ name }) => name)).toEqual([]);
}, 60_000);
