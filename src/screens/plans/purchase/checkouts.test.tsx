/*
 * Runs the four plan checkouts against a fake service and checks which requests leave and where
 * the rider ends up. `open` mounts a screen with a full set of good answers, and a test overrides
 * just those it is about. The table of answers can also be changed after the page has loaded,
 * which is how a price rise or a purchase on another phone is played. Time moves by explicit
 * passes, so a test can press a button before or after an answer has come. Where two visits
 * matter, the first page is unmounted before the second opens.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { writeEntry } from '@/api/queryClient';
import { STATIONS } from '@/hooks/fleet/machinePatches';
import { useMachinesStore } from '@/stores/machinesStore';
import { type Answers, lostConnection, noAnswer } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { ACCOUNT_ID } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { ApplyCouponToAutoRenewContractScreen } from './ApplyCouponToAutoRenewContractScreen';
import { PurchaseContractScreen } from './PurchaseContractScreen';
import { PurchaseContractTopUpMinutesCheckoutScreen } from './PurchaseContractTopUpMinutesCheckoutScreen';
import { UpgradePurchaseContractScreen } from './UpgradePurchaseContractScreen';

const CARD = { id: 1, accountId: ACCOUNT_ID, cardType: 1, lastFour: '4242', isValid: true };
/**
 * The numbers in these keys tie the fixtures together: 20 is the contract in the route, 5 the user
 * contract that runs, and the last 1 the chosen top-up.
 */
const BUY = 'POST contracts/purchase-with-creditcard/20';
const ESTIMATE = 'POST contracts/estimate-purchase/20';
const END = 'POST user-contracts/terminate/5';
const LAST_RIDE = 'GET rental-logs/get-last-rental-log-by-account';
const EFFECT = 'GET user-contracts/take-self-effect';
const TOP_UP = 'POST user-contracts/top-up-with-creditcard/5/1';
/**
 * Gives 30 minutes for 45 and 60 minutes for 90, so the price on the button tells which one was
 * picked.
 */
const TOP_UPS = [1, 2].map((id) => ({ id, minutes: 30 * id, price: 45 * id }));
/**
 * The purchase replies with this record as id 9. Tests that need a running contract spread it and
 * set id 5, to match the paths above.
 */
const bought = { id: 9, contractId: 20, isActive: true, details: '{}', activateLogs: '[]' };
/**
 * The discount agrees with the fixed estimate: 0.8 of 349 is 279.2, and the estimate answers 279.
 * The tests look for 279 on the button.
 */
const coupon = {
  id: 3,
  name: '八折',
  discount: '{"contractFirstMonthDiscount":0.8}',
  usableConditions: '[[{"forContractPurchase":true}]]',
};

type Screen =
  | typeof ApplyCouponToAutoRenewContractScreen
  | typeof PurchaseContractScreen
  | typeof UpgradePurchaseContractScreen
  | typeof PurchaseContractTopUpMinutesCheckoutScreen;

/**
 * The given answers are spread last and replace a default under the same key as a whole, without
 * merging. An override of the ride plans must therefore repeat all the fields it needs.
 */
const open = (Screen: Screen, answers: Answers = {}, topUpMinutesId = 1) => {
  useMachinesStore.setState({ isAlreadyTakenMachines: true });
  // Rides wait for the names of their stations.
  writeEntry(STATIONS, { scooterStations: [{ id: 1 }], vehicleStations: [] } as never);
  // One set of parameters serves all four screens, hence the cast.
  const route = { name: 'X', params: { ridePlanId: 2, contractId: 20, topUpMinutesId } } as never;
  return openScreen(<Screen route={route} />, {
    rider: { id: ACCOUNT_ID, selectedCreditCardId: 1, userCards: [CARD] },
    answers: {
      'GET transaction-logs/get-card': [CARD],
      'GET ride-plans': [{ id: 2, planMinutes: 300, actualPayPrice: 349, details: '{}' }],
      'GET contracts': [{ id: 20, itemId: 2, paymentType: 'Monthly', details: JSON.stringify({ topUp: TOP_UPS }) }],
      'GET contracts/can-purchase/20': { canPurchase: true },
      'GET user-contracts/self': [],
      [LAST_RIDE]: [],
      'GET coupons': [coupon],
      'GET user-coupons/self': [{ id: 33, couponId: 3, usableStart: '2000-01-01', usableEnd: '2999-01-01' }],
      [ESTIMATE]: { result: { details: '{"activateDatas":[{"amount":279}]}' } },
      [EFFECT]: { activeUserContract: [], runningUserContract: [] },
      [BUY]: { success: true, createdUserContract: bought },
      ...answers,
    },
  });
};

// Coupon 3 is the catalogue entry and 33 the rider's own copy of it. The payment must carry 33.
test('the amount shown is the one with the coupon, and the coupon goes with the payment', async () => {
  const { moves, bodyOf } = await open(PurchaseContractScreen);
  await pass(1000);
  await press('付款 279 元');
  await pass(6000);
  expect(bodyOf(BUY)).toMatchObject({ userCouponId: 33, autoRenewCanceled: false });
  expect(moves).toEqual([['SUCCESSFUL_PURCHASE_CONTRACT_SCREEN', { userContract: bought }]]);
});

/**
 * Same minutes and price as the first top-up, so an old payment can be told from a new one just by
 * its date.
 */
const payForTopUp = { minutes: 30, price: 45, date: '2026-01-01T00:00:00Z', paymentSuccess: true };
/**
 * Contract 5 is both active and running, and the ride plan points back to it through
 * `userContractId`. Its end lies in 2999 so that it doesn't run out under the test. The logs are
 * stringified because the record carries them as text.
 */
const running = (activateLogs: object[]): Answers => {
  const contract = { ...bought, id: 5, activateLogs: JSON.stringify(activateLogs) };
  const ridePlan = { id: 2, planMinutes: 300, details: '{}' };
  const activatedUserRidePlan = { id: 7, userContractId: 5, endDate: '2999-01-01', ridePlan };
  return { [EFFECT]: { activeUserContract: [contract], runningUserContract: [contract], activatedUserRidePlan } };
};

// Both buttons show the undiscounted price: 349 from the ride plan, 45 from the first top-up. The
// second case rewrites the coupon's condition to `forTopUp`, as the default one is for contract
// purchases.
test.each<[string, Screen, Answers, string]>([
  ['no answer', PurchaseContractScreen, { [ESTIMATE]: noAnswer() }, '付款 349 元'],
  [
    'an empty one',
    PurchaseContractTopUpMinutesCheckoutScreen,
    { ...running([]), 'GET coupons': [{ ...coupon, usableConditions: '[[{"forTopUp":true}]]' }] },
    '付款 45 元',
  ],
])('an estimate with %s leaves the full price, and the way to pay', async (_, Screen, answers, button) => {
  await open(Screen, answers);
  await pass(1000);
  // The coupon stays on the page although its discount could not be worked out.
  expect(screen.getByText('八折')).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: button })).toBeEnabled();
});

describe('what has become dearer since the page opened is not charged before the rider has seen it', () => {
  const plan = (price: number) => [{ id: 2, planMinutes: 300, actualPayPrice: price, details: '{}' }];

  // The columns are the answers at opening, what changes afterwards, and the button before and
  // after the first press. In the second row the coupon is gone, so 279 goes back to 349.
  test.each<[string, Answers, Answers, [string, string]]>([
    ['a plan', { 'GET user-coupons/self': [] }, { 'GET ride-plans': plan(399) }, ['付款 349 元', '付款 399 元']],
    [
      'a coupon that was spent on another phone',
      {},
      { [ESTIMATE]: { error: 'COUPON_NOT_FOUND' }, 'GET user-coupons/self': [] },
      ['付款 279 元', '付款 349 元'],
    ],
  ])('%s', async (_, before, since, [shown, next]) => {
    const page = await open(PurchaseContractScreen, before);
    await pass(1000);
    // Changes the table the open page reads from, without a new render. Only a fresh read at the
    // press can notice it.
    Object.assign(page.answers, since);
    await press(shown);
    expect(page.writes()).not.toContain(BUY);
    await press(next);
    await pass(6000);
    expect(page.writes()).toContain(BUY);
  });

  // This button carries no amount, so the label can't show that the price moved. The proof is that
  // the first press neither writes nor navigates, and the second one does.
  test('the next period', async () => {
    const own = { ...running([]), 'GET user-contracts/self': [{ ...bought, id: 5 }], 'GET user-coupons/self': [] };
    const page = await open(UpgradePurchaseContractScreen, own);
    await pass(1000);
    page.answers['GET ride-plans'] = plan(399);
    await press('確認變更');
    expect([page.writes(), page.moves]).toEqual([[], []]);
    await press('確認變更');
    expect(page.writes()).toContain('POST user-contracts/specify-auto-renew-contract-id');
  });

  // The top-up keeps its id and minutes and goes from 45 to 80, so the price is the one thing the
  // rider has to see again.
  test('more minutes', async () => {
    const page = await open(PurchaseContractTopUpMinutesCheckoutScreen, {
      ...running([]),
      'GET user-coupons/self': [],
    });
    await pass(1000);
    const details = JSON.stringify({ topUp: [{ id: 1, minutes: 30, price: 80 }] });
    page.answers['GET contracts'] = [{ id: 20, itemId: 2, paymentType: 'Monthly', details }];
    await press('付款 45 元');
    expect(page.writes()).not.toContain(TOP_UP);
    await press('付款 80 元');
    expect(page.writes()).toContain(TOP_UP);
  });

  // The empty moves matter as much as the missing purchase: going to the failure screen would tell
  // the rider that a payment was refused.
  test('and where the price can’t be read, nothing is sent and nothing is put down to the card', async () => {
    const page = await open(PurchaseContractScreen);
    await pass(1000);
    page.answers[ESTIMATE] = noAnswer();
    await press('付款 279 元');
    await pass(6000);
    expect(page.writes()).not.toContain(BUY);
    expect(page.moves).toEqual([]);
  });
});

test.each<[string, Screen, Answers, string, string]>([
  ['a plan', PurchaseContractScreen, {}, '付款 279 元', BUY],
  ['a plan without a coupon', PurchaseContractScreen, { 'GET user-coupons/self': [] }, '付款 349 元', BUY],
  ['more minutes', PurchaseContractTopUpMinutesCheckoutScreen, running([]), '付款 45 元', TOP_UP],
  [
    'the next period',
    UpgradePurchaseContractScreen,
    { ...running([]), 'GET user-contracts/self': [{ ...bought, id: 5 }] },
    '確認變更',
    'POST user-contracts/specify-auto-renew-contract-id',
  ],
])('on a slow line the request for %s leaves after one answer', async (_, Screen, given, button, call) => {
  const page = await open(Screen, given);
  await pass(1000);
  // Delays all answers but that of the request under test. The entries are copied before the loop,
  // so replacing them on the way is harmless.
  for (const [read, answer] of Object.entries(page.answers)) {
    if (read !== call) page.answers[read] = () => new Promise((done) => setTimeout(done, 3000, answer));
  }
  fireEvent.press(screen.getByRole('button', { name: button }));
  // Reads that start together at the press are back after 3000 ms. At 2900 nothing may have left,
  // and at 3100 the request must have. Two reads in a row would need 6000 and fail here.
  await pass(2900);
  expect(page.writes()).not.toContain(call);
  await pass(200);
  expect(page.writes()).toContain(call);
});

describe('nobody is sold what the page of plans would not sell', () => {
  const ridePlan = { id: 1, planMinutes: 100, actualPayPrice: 100, details: '{}' };
  // Hides the helper of the same name above. This contract belongs to ride plan 1, while the page
  // sells ride plan 2, so it counts as another plan.
  const running = {
    id: 5,
    contractId: 1,
    isActive: true,
    details: '{"activateDatas":[{"isPaid":true}]}',
    activateLogs: '[]',
  };
  const activatedUserRidePlan = { id: 7, userContractId: 5, endDate: '2999-01-01', ridePlan };
  const PLAN: Answers = {
    [EFFECT]: { activeUserContract: [running], runningUserContract: [running], activatedUserRidePlan },
  };

  // Agreeing leads to the upgrade screen with the same plan and contract, and no purchase is sent
  // on the way.
  test('whoever has a plan is asked whether to change it', async () => {
    const { moves, writes } = await open(PurchaseContractScreen, PLAN);
    await pass(1000);
    expect(writes()).not.toContain(BUY);
    await press('確認');
    expect(moves).toEqual([['UPGRADE_PURCHASE_CONTRACT_SCREEN', { ridePlanId: 2, contractId: 20 }]]);
  });

  // The page opens for a rider without a plan, and the running one appears in the answers just
  // before the press. The question must come up then, in place of the payment.
  test('a plan that was bought on another phone since the page opened is found at the press', async () => {
    const page = await open(PurchaseContractScreen);
    await pass(1000);
    Object.assign(page.answers, PLAN);
    await press('付款 279 元');
    await pass(6000);
    expect(page.writes()).not.toContain(BUY);
    expect(screen.getByText('要變更方案嗎？')).toBeOnTheScreen();
  });
});

test('after a refused card the old plan has ended, and only the purchase is left', async () => {
  const old = { id: 5, contractId: 1, isActive: true, details: '{"endTime":"2999-01-01"}', activateLogs: '[]' };
  // The deprecated mark makes this a replacement: the old contract is ended and the new one bought
  // in the same run.
  const ridePlan = { id: 1, details: '{"deprecated":true}' };
  const activatedUserRidePlan = { id: 7, userContractId: 5, endDate: '2999-01-01', ridePlan };
  const first = await open(UpgradePurchaseContractScreen, {
    'GET user-contracts/self': [old],
    [EFFECT]: { activeUserContract: [old], runningUserContract: [old], activatedUserRidePlan },
    [END]: { terminatedUserContract: {} },
    [BUY]: { error: 'PAYMENT_FAILED' },
  });
  await pass(1000);
  await press('確認變更');
  await pass(6000);
  expect(first.moves.map(([name]) => name)).toEqual(['FAIL_PURCHASE_CONTRACT_SCREEN']);
  // Checks order and number together: one end, then one purchase. Other writes are filtered out as
  // they don't matter here.
  expect(first.writes().filter((call) => call === END || call === BUY)).toEqual([END, BUY]);
  first.unmount();

  // By now the service knows of no plan that runs.
  const second = await open(UpgradePurchaseContractScreen, {
    'GET user-contracts/self': [{ ...old, isActive: false }],
  });
  await pass(1000);
  expect(screen.getByText(/您的舊方案已終止/)).toBeOnTheScreen();
  await press('確認變更');
  await pass(6000);
  expect(second.writes().filter((call) => call === END || call === BUY)).toEqual([BUY]);
  expect(second.moves.map(([name]) => name)).toEqual(['SUCCESSFUL_UPGRADE_PURCHASE_CONTRACT_SCREEN']);
});

describe('after a refused card the next press pays, whatever was bought before', () => {
  // The first visit is pressed at 1000 ms while the earlier purchases arrive only after 3000, and
  // is refused. The second has them at once. If an earlier purchase were taken for the receipt of
  // the refused one, the second press would send nothing.
  const payAgain = async (Screen: Screen, button: string, call: string, before: Answers) => {
    // What was bought last is not loaded yet when the rider presses.
    const late = Object.fromEntries(
      Object.entries(before).map(([read, answer]) => [
        read,
        () => new Promise((done) => setTimeout(done, 3000, answer)),
      ]),
    );
    const refused = await open(Screen, { ...late, [call]: { error: 'PAYMENT_FAILED' } });
    await pass(1000);
    await press(button);
    await pass(10_000);
    await pass(10_000);
    expect(refused.moves.map(([name]) => name)).toEqual(['FAIL_PURCHASE_CONTRACT_SCREEN']);
    refused.unmount();
    const again = await open(Screen, { ...before, [call]: { error: 'PAYMENT_FAILED' } });
    await pass(1000);
    await press(button);
    await pass(20_000);
    // The card is refused again on this visit, so what counts is that the request left, not how it
    // ended.
    expect(again.writes()).toContain(call);
    again.unmount();
  };

  test('a day pass', async () => {
    // This visit reads a service that has no purchase yet. `bought` turns up only in the answers
    // given to `payAgain`.
    const first = await open(PurchaseContractScreen);
    await pass(1000);
    first.unmount();
    await payAgain(PurchaseContractScreen, '付款 279 元', BUY, { 'GET user-contracts/self': [bought] });
  });

  test('a top-up', async () => {
    // As with the day pass, the first visit sees an empty log, and the paid top-up is in the later
    // answers.
    const first = await open(PurchaseContractTopUpMinutesCheckoutScreen, running([]));
    await pass(1000);
    first.unmount();
    await payAgain(PurchaseContractTopUpMinutesCheckoutScreen, '付款 45 元', TOP_UP, running([{ payForTopUp }]));
  });
});

test('a top-up without an answer: an older one is no receipt for it, and none is sold beside it', async () => {
  const before = running([{ payForTopUp }]);
  const first = await open(PurchaseContractTopUpMinutesCheckoutScreen, { ...before, [TOP_UP]: lostConnection() });
  await pass(1000);
  await press('付款 45 元');
  await pass(20_000);
  // One request and no navigation: with the connection lost, neither success nor failure may be
  // claimed.
  expect([first.writes(), first.moves]).toEqual([[TOP_UP], []]);
  first.unmount();
  // Opens the other top-up, id 2. While the first is unsettled, the page offers to ask for the
  // result again.
  const other = await open(PurchaseContractTopUpMinutesCheckoutScreen, before, 2);
  await pass(1000);
  // Only the date differs, 2 January against 1 January. That later entry is what settles the open
  // payment, as the older one was there before it.
  Object.assign(other.answers, running([{ payForTopUp: { ...payForTopUp, date: '2026-01-02T00:00:00Z' } }]));
  await press('重新查詢付款結果');
  expect(screen.getByText(/你已購買過此方案/)).toBeOnTheScreen();
  // Minutes don't wait for a plan to end.
  expect(screen.queryByText(/上一個方案結束後自動啟用/)).toBeNull();
});

test('a coupon is not set for another plan than the page shows', async () => {
  const SET = 'POST user-contracts/set-user-coupon-id-for-auto-renew';
  // Sets which contract the running one renews with. The page is about 20, so 21 is a mismatch and
  // 20 a match.
  const renewsWith = (autoRenewContractId: number) => {
    const contract = { ...bought, id: 5, details: JSON.stringify({ endTime: '2999-01-01', autoRenewContractId }) };
    return { ...running([]), 'GET user-contracts/self': [contract] };
  };
  const page = await open(ApplyCouponToAutoRenewContractScreen, renewsWith(21));
  await pass(1000);
  await press('確認變更');
  await pass(6000);
  // The rider would otherwise put the coupon on contract 21 while looking at contract 20.
  expect(page.writes()).not.toContain(SET);
  page.unmount();
  const same = await open(ApplyCouponToAutoRenewContractScreen, renewsWith(20));
  await pass(1000);
  await press('確認變更');
  await pass(6000);
  expect(same.writes()).toContain(SET);
});
