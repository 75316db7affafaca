import { cpSync, existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';

const FROM = 'node_modules/@fontsource-variable/noto-sans-tc';
const TO = 'public/fonts';

/**
 * The font in slices, of which a browser loads what a page shows. The bundler leaves the addresses in style sheets
 * alone, so they are served beside it. Their folder is named by the version: what lies there never changes, and browsers
 * keep it.
 */
export function copyWebFonts() {
  const { version } = JSON.parse(readFileSync(`${FROM}/package.json`, 'utf8'));
  const folder = `${TO}/${version}`;
  if (existsSync(`${folder}/index.css`)) return;
  rmSync(TO, { recursive: true, force: true });
  mkdirSync(folder, { recursive: true });
  cpSync(`${FROM}/files`, `${folder}/files`, { recursive: true });
  const faces = readFileSync(`${FROM}/index.css`, 'utf8');
  writeFileSync(`${folder}/index.css`, faces.replaceAll('./files/', `/fonts/${version}/files/`));
}
