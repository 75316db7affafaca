import { version } from '@fontsource-variable/noto-sans-tc/package.json';
import { workbenchRequest } from './workbench';

const RULES = `/fonts/${version}/index.css`;
const NAME = 'Noto Sans TC Variable';
/** As the app's styles call it, and phones too. All lead to the same files. */
const NAMES = ['Noto Sans TC', 'NotoSansTC-Medium', 'NotoSansTC-Bold'];

/** Only what the browser has kept. */
const keptRules = () =>
  fetch(RULES, { cache: 'only-if-cached', mode: 'same-origin' }).then(
    (answer) => (answer.ok ? answer : null),
    () => null,
  );

async function addRules(untilNobodyWaits: () => Promise<void>) {
  let answer = await keptRules();
  if (!answer) {
    if (!workbenchRequest()) await untilNobodyWaits();
    answer = await fetch(RULES);
  }
  if (!answer.ok) return;
  const rules = await answer.text();
  const sheet = document.createElement('style');
  sheet.textContent = NAMES.map((name) => rules.replaceAll(NAME, name)).join('');
  document.head.append(sheet);
}

/**
 * In slices beside the page, of which the browser takes what it shows, and keeps it. On a first visit they would hold up
 * the map for seconds: until nobody waits for anything the texts stand in the system's font.
 */
export function loadFonts(untilNobodyWaits: () => Promise<void>) {
  addRules(untilNobodyWaits).catch(console.warn);
  // No sign is left alone on a last line. Phones are told so with each text.
  Object.assign(document.documentElement.style, { textWrap: 'pretty' });
}
