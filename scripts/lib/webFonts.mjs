import { cpSync, existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';

const FROM = 'node_modules/@fontsource-variable/noto-sans-tc';
const TO = 'public/fonts';
const FACES = ['Noto Sans TC', 'NotoSansTC-Medium', 'NotoSansTC-Bold'];

/**
 * The font in slices, of which a browser loads what a page shows. The bundler leaves the addresses in style sheets
 * alone, so they are served beside it. All names that the app's styles use lead to the same files.
 */
export function copyWebFonts() {
  const sheet = `${TO}/index.css`;
  if (existsSync(sheet) && FACES.every((face) => readFileSync(sheet, 'utf8').includes(face))) return;
  mkdirSync(TO, { recursive: true });
  cpSync(`${FROM}/files`, `${TO}/files`, { recursive: true });
  const faces = readFileSync(`${FROM}/index.css`, 'utf8');
  const named = (name) => faces.replaceAll('Noto Sans TC Variable', name);
  writeFileSync(`${TO}/index.css`, FACES.map(named).join(''));
}
