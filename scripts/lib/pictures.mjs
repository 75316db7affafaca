import { readdirSync, readFileSync } from 'node:fs';
import { join, relative } from 'node:path';
import { Resvg } from '@resvg/resvg-js';

export const SOURCES = 'pictures';
const PARTS = join(SOURCES, 'parts');
/** A source's viewBox is the size in points at which the app shows it; phones have up to three pixels a point. */
const PIXELS_PER_POINT = 3;

function svgFiles(folder) {
  return readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile() && entry.name.endsWith('.svg'))
    .map((entry) => join(entry.parentPath, entry.name));
}

/** Shapes that several pictures share: every element with an id directly inside a file of pictures/parts. */
function readParts() {
  const parts = new Map();
  for (const file of svgFiles(PARTS)) {
    const text = readFileSync(file, 'utf8');
    for (const [whole, , id] of text.matchAll(/^ {2}<(\w+) id="([^"]+)"[\s\S]*?^ {2}<\/\1>/gm)) {
      if (parts.has(id)) throw new Error(`Two parts are called ${id}.`);
      parts.set(id, whole);
    }
  }
  return parts;
}

const partsUsed = (svg) => [...svg.matchAll(/<use href="#([^"]+)"/g)].map(([, id]) => id);

/** Puts the parts that a picture uses, and those that they use, into the picture. */
function withParts(svg, parts, file) {
  const needed = new Map();
  const take = (text) => {
    for (const id of partsUsed(text)) {
      if (needed.has(id) || svg.includes(`id="${id}"`)) continue;
      const part = parts.get(id);
      if (!part) throw new Error(`${file} uses the unknown part ${id}.`);
      needed.set(id, part);
      take(part);
    }
  };
  take(svg);
  return svg.replace(/<svg[^>]*>/, (head) => `${head}<defs>${[...needed.values()].join('')}</defs>`);
}

/** Pictures of the system's own surfaces (launcher, status bar) lie with the build's files, all others with the styles. */
const fileOf = (name) => (name.startsWith('app/') ? `assets/${name.slice(4)}.png` : `src/styles/images/${name}.png`);

/**
 * Markers without a number: a phone's map draws them pixel by pixel, without asking for a size. So they come in one
 * file for each density, of which the app takes the one that fits.
 */
const isDrawnByMap = (name) => /^(marker_all_(80|\w+_1_\w+)|SafetyInstruction\/warning_section)$/.test(name);
const filesOf = (name) =>
  isDrawnByMap(name)
    ? ['', '@2x', '@3x'].map((mark, index) => ({ file: fileOf(`${name}${mark}`), scale: index + 1 }))
    : [{ file: fileOf(name), scale: PIXELS_PER_POINT }];

/** All pictures: their name (the source's path without its ending), their file and how to render them. */
export function pictures() {
  const parts = readParts();
  return svgFiles(SOURCES)
    .filter((file) => !file.startsWith(PARTS))
    .sort()
    .map((file) => ({ file, name: relative(SOURCES, file).replace(/\.svg$/, '') }))
    .flatMap(({ file: source, name }) =>
      filesOf(name).map(({ file, scale }) => ({
        name,
        file,
        render: () => {
          const svg = withParts(readFileSync(source, 'utf8'), parts, source);
          // Fonts differ between machines, and no picture holds text that needs one.
          const options = { fitTo: { mode: 'zoom', value: scale }, font: { loadSystemFonts: false } };
          return new Resvg(svg, options).render().asPng();
        },
      })),
    );
}
