/*
 * Draws pictures as SVG text and turns them into PNG bytes. `picture` chooses a scene, poster or
 * badge by kind, the matching function writes the SVG around shared parts, and `draw` renders it
 * or returns the bytes kept from an earlier request. The parts are read at load from a path
 * relative to the working directory, so the process must start where that folder and the font can
 * be found.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { Resvg } from '@resvg/resvg-js';

/** Pictures that operators and riders would have taken, drawn when they are asked for. */

const FONT = 'node_modules/@expo-google-fonts/noto-sans-tc/700Bold/NotoSansTC_700Bold.ttf';
/** The machines, the dinosaur and the things of the app's own pictures. */
const PARTS = join('pictures', 'parts');
/**
 * The files go unchanged into the `defs` of each picture, so they must be SVG fragments, and their
 * ids must be unique across all files for `use` to find the right one.
 */
const parts = readdirSync(PARTS).map((file) => readFileSync(join(PARTS, file), 'utf8'));

/**
 * These characters would break the markup in a text or an attribute. Each becomes one space, so
 * 'A&B' turns into 'A B' and the length stays the same.
 */
const plain = (text: string) => text.replace(/[<&"]/g, ' ');
/**
 * A part name that matches no id draws nothing and raises no error.
 */
const use = (part: string, place: string) => `<use href="#${plain(part)}" transform="${place}"/>`;

/**
 * The view shifts all three machines together, so that pictures of one place differ: view 0 moves
 * them by -20 to 60, 170 and 280, view 1 by 17 to 97, 207 and 317.
 */
const row = (part: string) => (view: number) =>
  [80, 190, 300].map((x) => use(part, `translate(${x + ((view * 37) % 50) - 20} 208) scale(.84)`)).join('');
/**
 * `window` is drawn around its own origin, which is moved to the middle of the shop window. The
 * view is ignored here; only the background from `place` changes with it.
 */
const shop = (window: string) => () =>
  `<path d="M100 74H300V200H100Z" fill="#FFFFFF"/>
  <path d="M92 74H308V92a18 18 0 0 1-36 0a18 18 0 0 1-36 0a18 18 0 0 1-36 0a18 18 0 0 1-36 0a18 18 0 0 1-36 0a18 18 0 0 1-36 0Z"
    fill="#EF8041"/><path d="M116 122H236V178H116Z" fill="#D1E3E4"/><path d="M250 122H284V200H250Z" fill="#007A60"/>
  <g transform="translate(176 152)">${window}</g>${use('scooter.c5', 'translate(324 212) scale(.62)')}`;

/** What stands under a sign with the place's name. */
const SCENES: Record<string, (view: number) => string> = {
  street: row('scooter.c5'),
  motorbikes: row('motorbike.EM100'),
  cafe: shop(`<path d="M-20-16H20V4a16 16 0 0 1-16 16H-4a16 16 0 0 1-16-16Z" fill="#00513F"/>
    <path d="M20-8h5a7 7 0 0 1 0 14h-6" fill="none" stroke="#00513F" stroke-width="5"/>`),
  breakfast: shop(`<path d="M20 0H52" stroke="#474341" stroke-width="8" stroke-linecap="round"/>
    <circle r="25" fill="#474341"/><circle r="18" fill="#FFFFFF"/><circle r="8" fill="#FFB300"/>`),
  museum: () => `<path d="M80 112L200 70L320 112Z" fill="#449797"/><path d="M92 112H308V196H92Z" fill="#FFFFFF"/>
    <path d="M112 118V190M156 118V190M244 118V190M288 118V190" stroke="#9EE6C5" stroke-width="16"/>
    <path d="M76 190H324V204H76Z" fill="#449797"/>${use('scooter.103pg', 'translate(200 190) scale(.6)')}`,
};
/**
 * Taken in turn by view, so view 4 has the colour of view 0 again.
 */
const GROUNDS = ['#B3DFCB', '#FFEFD3', '#D1E3E4', '#FBDFD1'];

function place(title: string, scene: (view: number) => string, view: number) {
  // Half the sign's width: about 14 for each full-width character at size 28, and some margin.
  // Four characters give 80, so the sign runs from 120 to 280.
  const half = 15 * title.length + 20;
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 400 225"><defs>${parts.join('')}</defs>
    <rect width="400" height="225" fill="#EBF5F5"/>
    <path d="M0 120H70V84H130V140H210V64H270V112H330V92H400V225H0Z" transform="translate(${view * -12})" fill="#DCEBEA"/>
    <rect y="180" width="400" height="45" fill="${GROUNDS[view % GROUNDS.length]}"/>${scene(view)}
    <rect x="${200 - half}" y="18" width="${2 * half}" height="46" rx="10" fill="#00513F"/>
    <text x="200" y="51" font-size="28" fill="#FFFFFF" text-anchor="middle">${plain(title)}</text></svg>`;
}

/** The words before the comma are the larger ones. */
function poster([width, height]: [number, number], words: string, part: string) {
  // Only the full-width comma splits. Without one the second line stays empty, and anything after
  // a second comma is dropped.
  const [title = '', line = ''] = plain(words).split('，');
  // The circle of radius 62 runs 5 units past the right edge: on a banner its centre is at 278 and
  // it reaches 340 of 335.
  const right = width - 57;
  // Things are placed at half height, other parts 8 units above the bottom edge. On a banner that
  // is 50 at scale 0.77, or 92 at about 0.53.
  const [down, scale] = part.startsWith('thing') ? [height / 2, height / 130] : [height - 8, height / 190];
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}"><defs>${parts.join('')}</defs>
    <rect width="${width}" height="${height}" fill="#E1F7ED"/>
    <circle cx="${right}" cy="${height / 2}" r="62" fill="#9EE6C5"/>${use(part, `translate(${right} ${down}) scale(${scale})`)}
    <text x="18" y="${height / 2 - 4}" font-size="22" fill="#00513F">${title}</text>
    <text x="18" y="${height / 2 + 22}" font-size="15" fill="#007A60">${line}</text></svg>`;
}

/**
 * The group's fill colours those parts that set none themselves. The egg needs its own offset and
 * a smaller scale.
 */
const badge = (part: string) => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-60 -60 120 120">
  <defs>${parts.join('')}</defs><circle r="58" fill="#EF8041"/><circle r="47" fill="#FFF3C4"/>
  <g fill="#EF8041">${use(part, part === 'egg' ? 'translate(0 34) scale(.7)' : 'scale(1.9)')}</g></svg>`;

/**
 * The key is the whole SVG text, so any change in title, part or view makes a new entry.
 */
const drawn = new Map<string, Uint8Array<ArrayBuffer>>();

/**
 * Zoom 2 doubles the size, so a place of 400 by 225 becomes 800 by 450 pixels. System fonts stay
 * off so that the text does not depend on the machine.
 */
function draw(svg: string) {
  // Callers get the very array that is stored, so they must not write to it.
  const known = drawn.get(svg);
  if (known) return known;
  const font = { fontFiles: [FONT], loadSystemFonts: false, defaultFontFamily: 'Noto Sans TC' };
  const png = new Uint8Array(new Resvg(svg, { fitTo: { mode: 'zoom', value: 2 }, font }).render().asPng());
  drawn.set(svg, png);
  return png;
}

/** `detail` is the view of a place, or the part of the app's pictures that it shows. Null: there is no such kind. */
export function picture(kind: string, title: string, detail: string) {
  // Without the own-property check a kind such as 'constructor' would find a function inherited
  // from Object and be taken for a scene.
  const scene = Object.hasOwn(SCENES, kind) ? SCENES[kind] : undefined;
  // A detail that is not a number, such as 'abc', counts as view 0.
  if (scene) return draw(place(title, scene, Number(detail) || 0));
  if (kind === 'banner') return draw(poster([335, 100], title, detail));
  if (kind === 'cover') return draw(poster([250, 141], title, detail));
  return kind === 'badge' ? draw(badge(detail)) : null;
}
/**
 * Gives the same SVG as `picture` with kind 'street', so both share one stored drawing.
 */
export const streetPicture = (title: string, view: number) => draw(place(title, row('scooter.c5'), view));
