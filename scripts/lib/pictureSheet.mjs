/*
 * Lays finished PNG files out on one HTML page, each repeated on three ground colours above its
 * name, and photographs that page in Chromium. The caller gets the path of the sheet, not its
 * bytes.
 */
import { mkdirSync, readFileSync } from 'node:fs';
import { chromium as launcher } from '@playwright/test';
import { chromium, NO_CHROMIUM } from './chromium.mjs';

const GROUNDS = ['#FFFFFF', '#69D7A5', '#05132F'];

/** One contact sheet of finished pictures, each on the three grounds that the app shows them on. */
export async function pictureSheet(pictures) {
  const executablePath = await chromium();
  if (!executablePath) throw new Error(NO_CHROMIUM);
  const cell = ({ name, file }) => {
    // The picture travels inside the page as a data URL, so the page has no file to load.
    const source = `data:image/png;base64,${readFileSync(file).toString('base64')}`;
    const views = GROUNDS.map(
      (
        ground,
      ) => `<span style="background:${ground};flex:1;display:flex;height:90px;align-items:center;justify-content:center;padding:4px;min-width:0">
        <img src="${source}" style="max-width:100%;max-height:100%"></span>`,
    );
    return `<div><div style="display:flex">${views.join('')}</div>${name}</div>`;
  };
  const browser = await launcher.launch({ executablePath });
  const page = await browser.newPage({ viewport: { width: 1500, height: 900 } });
  await page.setContent(`<body style="margin:8px;font:11px sans-serif;display:grid;gap:8px;grid-template-columns:repeat(5,1fr);overflow-wrap:anywhere">
    ${pictures.map(cell).join('')}`);
  const sheet = `.cache/look/pictures-${process.pid}.png`;
  mkdirSync('.cache/look', { recursive: true });
  // The viewport is only 900 pixels high; fullPage also takes in the rows below it.
  await page.screenshot({ path: sheet, fullPage: true });
  await browser.close();
  return sheet;
}
