/** @jest-environment node */
import { execFileSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { Colors } from '@/styles/colors';

/** Width and height in points at which screens show a picture; their layouts count on the proportions. */
const shown: Record<string, [number, number]> = JSON.parse(readFileSync('pictures/shown.json', 'utf8'));

// The tool is a module for node, which jest can't load in place.
const list = (): { name: string; stale: boolean }[] => {
  // Runs in a node process of its own, renders each picture again and compares the result with the
  // stored file byte by byte. Only names and verdicts come back, as JSON on the output.
  const script = `import('./scripts/lib/pictures.mjs').then(({ pictures }) => {
    const { readFileSync } = require('node:fs');
    console.log(JSON.stringify(pictures().map(({ name, file, render }) => ({ name, stale: !readFileSync(file).equals(render()) }))));
  })`;
  return JSON.parse(execFileSync(process.execPath, ['-e', script], { maxBuffer: 1e8 }).toString());
};

const sizeOf = (name: string) => {
  const [dense, plain] = ['@3x', ''].map((mark) => `src/styles/images/${name}${mark}.png`) as [string, string];
  const png = readFileSync(existsSync(dense) ? dense : plain);
  // A PNG starts with 8 bytes of signature, then 8 of length and type of its first chunk; width
  // and height follow as big-endian numbers at 16 and 20.
  return [png.readUInt32BE(16), png.readUInt32BE(20)] as const;
};

test('every named picture is there, sharp at three pixels a point and in its proportions', () => {
  const wrong = Object.entries(shown).flatMap(([name, [width, height]]) => {
    try {
      const [pixelsWide, pixelsHigh] = sizeOf(name);
      // Rounded down for sizes with fractions: 10.5 points make 31.5 pixels, and 31 are enough.
      const sharp = pixelsWide >= Math.floor(width * 3) && pixelsHigh >= Math.floor(height * 3);
      // Proportions may differ by less than 3 percent: 300 × 200 pixels shown at 100 × 66 is about
      // 1 percent off and passes.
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

/**
 * Relative luminance as WCAG defines it: each channel is made linear, then weighted. Index 0 reads
 * characters 1 and 2, the red part; white gives 1 and black 0.
 */
const brightness = (hex: string) =>
  [0.2126, 0.7152, 0.0722].reduce((sum, weight, index) => {
    const part = Number.parseInt(hex.slice(1 + index * 2, 3 + index * 2), 16) / 255;
    return sum + weight * (part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4);
  }, 0);
const contrast = (one: string, other: string) => {
  // The 0.05 is part of the WCAG formula and keeps the divisor above zero. White against black
  // gives 1.05 / 0.05 = 21, in either order.
  const [a, b] = [brightness(one) + 0.05, brightness(other) + 0.05] as const;
  return Math.max(a, b) / Math.min(a, b);
};

test.each(['LM', 'EM', 'parking'])('the number on a %s marker can be read in the sun', (kind) => {
  const fieldOf = (state: string) => {
    const source = readFileSync(`pictures/marker_all_${kind}_${state}.svg`, 'utf8');
    // Takes the first path with a six-digit fill as the marker's field. 'none' turns into NaN
    // further on, so a marker without such a path fails the test.
    return /<path [^>]*fill="(#[\dA-F]{6})"/.exec(source)?.[1] ?? 'none';
  };
  // 4.5 is the WCAG AA minimum for text of normal size.
  expect(contrast(fieldOf('available'), Colors.TEXT_PRIMARY)).toBeGreaterThanOrEqual(4.5);
  expect(contrast(fieldOf('empty'), Colors.TEXT_WHITE)).toBeGreaterThanOrEqual(4.5);
});
