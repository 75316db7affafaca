import { Resvg } from '@resvg/resvg-js';

/** Pictures that operators and riders would have taken, drawn when they are asked for. */

const FONT = 'node_modules/@expo-google-fonts/noto-sans-tc/700Bold/NotoSansTC_700Bold.ttf';
const GROUNDS = ['#B3DFCB', '#FFEFD3', '#D1E3E4', '#FBDFD1'];

const plain = (text: string) => text.replace(/[<&]/g, ' ');

/** A street with a sign. `view` shifts what stands on it. Screens cut off up to 36 units above and below. */
function street(title: string, view: number) {
  const ground = GROUNDS[view % GROUNDS.length];
  const scooters = [0, 1, 2].map((index) => {
    const x = 60 + ((index * 90 + view * 50) % 280);
    return `<g transform="translate(${x} 190)" fill="none" stroke="#00513F" stroke-width="7" stroke-linecap="round">
      <path d="M0 40H36L52-14H40"/><circle cx="0" cy="46" r="8"/><circle cx="40" cy="46" r="8"/></g>`;
  });
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 400 300">
    <rect width="400" height="300" fill="#EBF5F5"/><rect y="170" width="400" height="130" fill="${ground}"/>
    <rect x="${30 + view * 40}" y="60" width="150" height="110" fill="#FFFFFF"/>
    <rect x="60" y="46" width="280" height="52" rx="10" fill="#00513F"/>
    <text x="200" y="82" font-size="28" fill="#FFFFFF" text-anchor="middle">${plain(title)}</text>${scooters.join('')}</svg>`;
}

const banner = (title: string) => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 335 100">
    <rect width="335" height="100" fill="#C3EFDB"/><circle cx="300" cy="20" r="70" fill="#69D7A5"/>
    <text x="20" y="58" font-size="22" fill="#00513F">${plain(title)}</text></svg>`;

const drawn = new Map<string, Uint8Array<ArrayBuffer>>();

function draw(svg: string) {
  const known = drawn.get(svg);
  if (known) return known;
  const font = { fontFiles: [FONT], loadSystemFonts: false, defaultFontFamily: 'Noto Sans TC' };
  const png = new Uint8Array(new Resvg(svg, { fitTo: { mode: 'zoom', value: 2 }, font }).render().asPng());
  drawn.set(svg, png);
  return png;
}

export const streetPicture = (title: string, view: number) => draw(street(title, view));
export const bannerPicture = (title: string) => draw(banner(title));
