import { keepAnnouncementsAway } from './announcements.mjs';
import { startService } from './service.mjs';

/** So late every answer comes: the seconds after a press are then the answers that its rider waits for. */
const ANSWER_MS = 1000;
/** What a start leaves for afterwards would hold up a press: browsers and phones send only a few requests at once. */
const AFTERWARDS_MS = 9000;

/** Who presses what on which page, the request that decides, and how its outcome is told. */
const PRESSES = [
  {
    name: 'ride',
    rider: 'returned',
    screen: 'RAVO_CHECKOUT_SCREEN',
    params: { isIgnorableToTakePhoto: true },
    button: /^付款 \d+ 元/,
    request: 'scooters-infos/checkout-with-creditcard',
    outcome: '還車成功',
  },
  {
    name: 'plan',
    rider: 'verified',
    screen: 'PURCHASE_RIDE_PLAN_SCREEN',
    params: { ridePlanId: 12, contractId: 112 },
    button: /^付款 \d+ 元/,
    request: 'contracts/purchase-with-creditcard/',
    outcome: '購買成功',
  },
  {
    name: 'next period',
    rider: 'monthly',
    screen: 'UPGRADE_PURCHASE_CONTRACT_SCREEN',
    params: { ridePlanId: 13, contractId: 113 },
    button: '確認變更',
    request: 'user-contracts/specify-auto-renew-contract-id',
    outcome: '變更成功',
  },
];

async function press(browser, address, { name, rider, screen, params, button, request, outcome }) {
  // A world of their own: nobody else gets late answers.
  const world = `${address}w/${rider}/`;
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, locale: 'zh-TW' });
  await keepAnnouncementsAway(context);
  const page = await context.newPage();
  await page.goto(`${world}as/${rider}?screen=${screen}&params=${encodeURIComponent(JSON.stringify(params))}`);
  const pressed = page.getByRole('button', { name: button });
  await pressed.waitFor();
  await page.waitForTimeout(AFTERWARDS_MS);

  await context.request.post(`${world}control/faults`, { data: { kind: 'delay', ms: ANSWER_MS } });
  const from = Date.now();
  const answers = () => ((Date.now() - from) / ANSWER_MS).toFixed(1);
  const [sent, shown] = await Promise.all([
    page.waitForRequest((one) => one.url().includes(request)).then(answers),
    page.getByText(outcome).waitFor().then(answers),
    pressed.click(),
  ]);
  await context.close();
  return `${name} ${sent} / ${shown}`;
}

/** How many answers riders wait for, one after the other, from a press on. */
export async function benchPresses(browser, builds, presses = PRESSES) {
  const figures = [];
  for (const build of builds) {
    const { address, stop } = await startService({ build });
    const told = [];
    for (const one of presses) told.push(await press(browser, address, one));
    figures.push(told.join(', '));
    stop();
  }
  console.log(`answers before a press is sent / shows its end: ${figures.join(' | before: ')}`);
}
