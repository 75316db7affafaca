/*
 * Runs the ride checkout against a fake service and checks what is sent, what the button says and
 * where the page leads. `open` renders the page with default answers; a test then changes
 * `page.answers` to alter what the service says at the press. The rule behind most cases is that
 * no price is charged that the rider has not seen: the first press brings the new price onto the
 * button, and the second one pays it. Time is passed by hand, so the waits in `open` and `press`
 * matter.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { readEntry, writeEntry } from '@/api/queryClient';
import { ScreenNames as S } from '@/constants/screenNames';
import { STATIONS } from '@/hooks/fleet/machinePatches';
import { useBill } from '@/hooks/queries/queryHooks';
import { USER_META } from '@/hooks/queries/userMeta';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { useLoadingStore } from '@/stores/loadingStore';
import { StoreCleanerInvoker } from '@/stores/storeCleaner';
import { type Answers, noAnswer, refusal } from '@/testing/fakeService';
import { openScreen, press as pressOnce } from '@/testing/openScreen';
import { ACCOUNT_ID } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { type RideCheckoutParams, RideCheckoutScreen } from './RideCheckoutScreen';
import type { RideCheckoutName } from './rideCheckouts';

const CARD = { id: 1, accountId: ACCOUNT_ID, cardType: 1, lastFour: '4242', isValid: true };
/**
 * The ride's id is also part of its imei, so a request for the wrong ride shows in both fields.
 */
const bill = (id: number, rentalCost: number, more: object = {}) => ({
  scooterRentalLogId: id,
  imei: `imei${id}`,
  deviceType: '103pg',
  rentalCost,
  ...more,
});
/**
 * The id is the day of the month as well: 7 is a later ride than 5, and ids must stay within 1 to
 * 9 for the date to be valid. The bill is JSON text inside the log, so a test that changes its
 * contents has to replace the whole string through `more`.
 */
const log = (id: number, cost: number, more: object = {}) => ({
  id,
  scootersInfoId: id,
  lastRentalStartedAt: `2026-12-0${id}T08:00:00Z`,
  lastRentalEndedAt: `2026-12-0${id}T09:00:00Z`,
  cost,
  isPaid: false,
  bill: JSON.stringify(bill(id, cost)),
  ...more,
});
/**
 * Takes 10 off, so a ride of 30 comes to 20. The discount and the conditions are JSON text, as the
 * log's bill is.
 */
const COUPON = {
  id: 1,
  name: '折 10 元',
  discount: '{"reducedPrice":10}',
  usableConditions: '[[{"forScooterRental":true}]]',
};
/**
 * The rider's own coupon has the id 4 and points to coupon 1; bills that carry a coupon refer to
 * it by the 4.
 */
const withCoupon = { 'GET coupons': [COUPON], 'GET user-coupons/self': [{ id: 4, couponId: 1 }] };

const PAY = 'POST scooters-infos/checkout-with-creditcard';
const PROFILE = 'GET accounts/get-user-profile';
const LOGS = 'GET rental-logs/get-rental-logs-by-account';
const BILL = 'GET scooters-infos/bill';
const ESTIMATE = 'GET scooters-infos/estimate-bill';

type Options = {
  name?: RideCheckoutName;
  params?: RideCheckoutParams;
  answers?: Answers;
  cards?: (typeof CARD)[];
  points?: number;
};

/**
 * Signs in a rider with one card and opens the page for ride 5 at 30 元, unless told otherwise. The
 * photo is ignorable by default, so it doesn't stand between the press and the payment. Entries in
 * `answers` replace the defaults of the same call.
 */
async function open({
  name = S.RAVO_CHECKOUT_SCREEN,
  params = {},
  answers = {},
  cards = [CARD],
  points = 0,
}: Options = {}) {
  const rider = { id: ACCOUNT_ID, selectedCreditCardId: 1, userCards: cards, points };
  const page = await openScreen(
    <RideCheckoutScreen route={{ name, params: { isIgnorableToTakePhoto: true, ...params } }} />,
    {
      rider,
      answers: {
        'GET transaction-logs/get-card': cards,
        'GET user-contracts/self': [],
        'GET contracts': [],
        'GET coupons': [],
        'GET user-coupons/self': [],
        [LOGS]: [log(5, 30)],
        [PAY]: { success: true, result: { amount: 30 } },
        ...answers,
      },
    },
  );
  // Lets the first reads settle, so the button has its price before a test looks for it by name.
  await pass(4000);
  return page;
}
/** The press reads the ride afresh, without its stations after a while. The outcome is rendered first, and leads on then. */
async function press(name: string) {
  await pressOnce(name);
  await pass(5000);
  await pass(100);
}
/**
 * Counts requests by a pattern. The dot in /scooters-infos.bill/ stands for the slash, and the
 * pattern leaves out estimate-bill, which /bill/ would count too.
 */
const sent = ({ requests }: Awaited<ReturnType<typeof open>>, part: RegExp) =>
  requests.filter(({ call }) => part.test(call)).length;

// Keeps console.info out of the test output.
beforeEach(() => jest.spyOn(console, 'info').mockImplementation(() => {}));

// Ride 7 is the latest and ride 5 is asked for by id. The payment must name 5 in both its id and
// its imei, and the coupon the rider holds is not offered for it.
test('a ride of the history is charged, not the latest one, which is paid', async () => {
  const logs = [log(7, 50, { isPaid: true }), log(5, 30)];
  const page = await open({
    name: S.RAVO_CHECKOUT_UNPAID_SCREEN,
    params: { rentalLogId: 5, machineType: 'SCOOTER' },
    answers: { ...withCoupon, [LOGS]: logs },
  });
  expect(screen.queryByText('折 10 元')).toBeNull();
  await press('付款 30 元');
  expect(page.bodyOf(PAY)).toMatchObject({ rentalLogId: 5, imei: 'imei5', selectedCard: 1 });
  // The service's bills and estimates are of the latest ride alone.
  expect(sent(page, /bill/)).toBe(0);
  expect(page.moves).toEqual([
    [S.SUCCESSFUL_UNPAID_CHECKOUT_SCREEN, expect.objectContaining({ checkoutBill: { amount: 30 } })],
  ]);
});

// The three things that could change the price are all there: a coupon, 7 coins and an estimate of
// 900. The button still says 30, because the ride is settled, and the press leads on without a
// payment.
test('a ride that turns out to be paid shows what it cost, and is not charged again', async () => {
  const page = await open({
    params: { rentalLogId: 5, machineType: 'SCOOTER' },
    answers: {
      ...withCoupon,
      [LOGS]: [log(5, 30, { isPaid: true })],
      [ESTIMATE]: bill(5, 900),
    },
    points: 7,
  });
  await press('付款 30 元');
  expect(page.writes()).not.toContain(PAY);
  expect(page.moves).toHaveLength(1);
});

describe('the coupon reaches the service with the bill', () => {
  const answers = { ...withCoupon, [ESTIMATE]: bill(5, 20) };
  // A bill after the coupon: `cost` is what is left to pay, and the 30 inside is the price without
  // it.
  const applied = (cost: number) =>
    bill(5, cost, { userCoupon: { id: 4, coupon: COUPON, propsToDetectUsable: { rentalCost: 30 } } });

  // All reads but the payment take 3000 ms. Nothing is paid at 2900 and the payment is out by
  // 3100, which holds as long as the reads run side by side; two in a row would need 6000.
  test('beside all else that the press reads: on a slow line the payment leaves after one answer', async () => {
    // With stations in the cache, the map doesn't add to the measured time.
    writeEntry(STATIONS, { scooterStations: [{ id: 1 }] } as never);
    const page = await open({ answers: { ...answers, [BILL]: applied(20) } });
    for (const [read, answer] of Object.entries(page.answers)) {
      if (read !== PAY) page.answers[read] = () => new Promise((done) => setTimeout(done, 3000, answer));
    }
    fireEvent.press(screen.getByRole('button', { name: '付款 20 元' }));
    await pass(2900);
    expect(page.writes()).not.toContain(PAY);
    await pass(200);
    expect(page.writes()).toContain(PAY);
  });

  test('and the payment follows', async () => {
    const page = await open({ answers: { ...answers, [BILL]: applied(20) } });
    await press('付款 20 元');
    expect(page.writes().filter((call) => call === PAY)).toHaveLength(1);
    expect(page.moves[0]?.[0]).toBe(S.SUCCESSFUL_CHECKOUT_SCREEN);
  });

  // Asking for the bill is what hands the coupon over, so a ride of 0 元 must go through without
  // that request.
  test('but is not spent on a free ride', async () => {
    const page = await open({ answers: { ...withCoupon, [ESTIMATE]: bill(5, 0), [LOGS]: [log(5, 0)] } });
    await press('付款 0 元');
    expect(sent(page, /scooters-infos.bill/)).toBe(0);
    expect(page.moves[0]?.[0]).toBe(S.SUCCESSFUL_CHECKOUT_SCREEN);
  });

  // The bill is refused and the fresh list says that the coupon is used. The rider stays on the
  // page instead of being sent to the failure page, and the button goes from 20 to 30 for the
  // second press.
  test('or nothing is paid: one that was spent elsewhere goes, and the next press pays without it', async () => {
    const spent = [{ ...withCoupon['GET user-coupons/self'][0], isApplied: true }];
    const page = await open({ answers: { ...answers, [BILL]: refusal('COUPON_NOT_USABLE') } });
    page.answers['GET user-coupons/self'] = spent;
    await press('付款 20 元');
    // The card has nothing to do with it.
    expect([page.writes().includes(PAY), page.moves]).toEqual([false, []]);
    page.answers[BILL] = bill(5, 30);
    await press('付款 30 元');
    expect(page.moves[0]?.[0]).toBe(S.SUCCESSFUL_CHECKOUT_SCREEN);
  });

  // The bill of ride 6 has the very price that is shown, so comparing amounts would let it
  // through; the ride's id has to match as well. An empty answer is turned down in the same way.
  test('whose answer may be that of another ride, or nothing, which nobody pays', async () => {
    const page = await open({ answers: { ...answers, [BILL]: bill(6, 20) } });
    await press('付款 20 元');
    page.answers[BILL] = {};
    await press('付款 20 元');
    expect(page.writes()).not.toContain(PAY);
    // The card has nothing to do with it.
    expect(page.moves).toEqual([]);
  });

  // The first request gets no answer, so the service may have applied the coupon all the same.
  // Paying without it therefore has to ask for the bill again first, and `asked` records that
  // order.
  test('and is taken back where the rider pays without it after all', async () => {
    const asked: unknown[] = [];
    // push returns the new length, which is truthy, so the expression goes on to give the answer
    // after it.
    const page = await open({ answers: { ...answers, [BILL]: () => asked.push('with') && noAnswer() } });
    await press('付款 20 元');
    page.unmount();
    const plain = () => asked.push('without') && bill(5, 30);
    // A userCoupon without an id says that the rider wants none, which differs from leaving the
    // param out.
    const again = await open({ answers: { ...answers, [BILL]: plain }, params: { userCoupon: {} } });
    await press('付款 30 元');
    expect(asked).toEqual(['with', 'without']);
    expect(again.writes()).toContain(PAY);
  });

  // The page showed 20 and the bill comes back as 25, so the first press stops there and the
  // second pays what the button now says.
  test('and a higher price asks for another press', async () => {
    const page = await open({ answers: { ...answers, [BILL]: applied(25) } });
    await press('付款 20 元');
    expect(page.writes()).not.toContain(PAY);
    await press('付款 25 元');
    expect(page.writes()).toContain(PAY);
  });
});

// 20 coins bring 30 down to 10 on the button. Once the profile says 0 coins, the press must stop
// and show 30. In the second row the bill's 30 already has the coupon taken off 40, and the same
// rule has to hold.
test.each([
  ['', {}],
  [', with a coupon on the bill', { userCoupon: { id: 4, coupon: COUPON, propsToDetectUsable: { rentalCost: 40 } } }],
])('coins spent meanwhile are not charged unseen%s', async (_, more) => {
  const page = await open({
    points: 20,
    answers: { [LOGS]: [log(5, 30, { bill: JSON.stringify(bill(5, 30, more)) })], [BILL]: bill(5, 30, more) },
  });
  // Set after the page is open, so the new balance is first met by the read that the press makes.
  page.answers[PROFILE] = { id: ACCOUNT_ID, points: 0 };
  await press('付款 10 元');
  expect(page.writes()).not.toContain(PAY);
  await press('付款 30 元');
  expect(page.writes()).toContain(PAY);
});

describe('a coupon that the bill carries', () => {
  const coupon = { userCoupon: { id: 4, coupon: COUPON, propsToDetectUsable: { rentalCost: 40 } } };
  // The log's cost of 30 is the price after the coupon; without it the ride costs 40.
  const reduced = log(5, 30, { bill: JSON.stringify(bill(5, 30, coupon)) });

  // The fresh bill comes without the coupon, at 40. The 30 on the button is no longer right, so it
  // takes a second press to pay.
  test('and that was spent elsewhere, is not counted on', async () => {
    const page = await open({ answers: { [LOGS]: [reduced], [BILL]: bill(5, 40) } });
    await press('付款 30 元');
    expect(page.writes()).not.toContain(PAY);
    await press('付款 40 元');
    expect(page.writes()).toContain(PAY);
  });

  // Ride 7 is the latest, so the service's bill says nothing about ride 5, and the rider's coupon
  // list has to tell whether the coupon still holds. A list that can't be read stops the payment
  // too. Once it says the coupon is used, the price goes from 30 to 40 and waits for another
  // press.
  test('neither on an older ride, whose bill the service doesn’t work out again', async () => {
    const page = await open({
      name: S.RAVO_CHECKOUT_UNPAID_SCREEN,
      params: { rentalLogId: 5, machineType: 'SCOOTER' },
      answers: { ...withCoupon, [LOGS]: [log(7, 50, { isPaid: true }), reduced] },
    });
    // Kept so that the list can be given back after the refusal, with its coupons marked as used.
    const held = page.answers['GET user-coupons/self'];
    page.answers['GET user-coupons/self'] = refusal('BUSY');
    await press('付款 30 元');
    expect(page.writes()).not.toContain(PAY);
    page.answers['GET user-coupons/self'] = (held as object[]).map((one) => ({ ...one, isApplied: true }));
    await press('付款 30 元');
    expect(page.writes()).not.toContain(PAY);
    await press('付款 40 元');
    expect(page.writes()).toContain(PAY);
  });

  // The button starts at 40, the price without the coupon. One request for the bill has to go out
  // before the payment to take the coupon off.
  test('is taken off where the rider wants none', async () => {
    const page = await open({
      params: { userCoupon: {} },
      answers: { ...withCoupon, [LOGS]: [reduced], [BILL]: bill(5, 40) },
    });
    await press('付款 40 元');
    // The service would spend it otherwise.
    expect(sent(page, /scooters-infos.bill/)).toBe(1);
    expect(page.writes()).toContain(PAY);
  });
});

/**
 * Cost 0 together with the flag on the bill makes a free return; a cost of 0 without the flag is
 * an ordinary ride.
 */
const free = (id: number) =>
  log(id, 0, { bill: JSON.stringify(bill(id, 0, { isSpecialReturnWithoutAnyPayment: true })) });

// Each row has the options to open with, the log that the press then finds, and the button before
// and after. With 100 coins the button says 0 both times, yet the first press must stop, since the
// coins spent would rise from 30 to 65. The last row opens on the free page and has to end on the
// ordinary success page, so the page changes its kind on the way.
test.each<[string, Options, Record<string, unknown>, [string, string]]>([
  ['', {}, log(5, 65), ['付款 30 元', '付款 65 元']],
  [', where coins pay for it', { points: 100 }, log(5, 65), ['付款 0 元', '付款 0 元']],
  [
    ', where it was free',
    { name: S.SPECIAL_CHECKOUT_SCREEN, answers: { [LOGS]: [free(5)] } },
    log(5, 65, { bill: JSON.stringify(bill(5, 65, { isSpecialReturnWithoutAnyPayment: false })) }),
    ['付款 0 元', '付款 65 元'],
  ],
])(
  'a ride that has cost more by its end than its bill said is not charged unseen%s',
  async (_, given, now, buttons) => {
    const page = await open(given);
    // The ride changes after it was shown; opening with this log would put 65 on the button at
    // once.
    page.answers[LOGS] = [now];
    await press(buttons[0]);
    expect(page.writes()).not.toContain(PAY);
    await press(buttons[1]);
    expect(page.writes()).toContain(PAY);
    expect(page.moves[0]?.[0]).toBe(S.SUCCESSFUL_CHECKOUT_SCREEN);
  },
);

// The estimate with the coupon is 50 against 30 without. Left to itself the page stays at 30, but
// a coupon that the rider picked is kept even though it costs more.
test('a coupon that would make the ride dearer is not offered by itself', async () => {
  const answers = { ...withCoupon, [ESTIMATE]: bill(5, 50) };
  const page = await open({ answers });
  expect(screen.getByRole('button', { name: '付款 30 元' })).toBeEnabled();
  page.unmount();
  await open({ answers, params: { userCoupon: { id: 4, coupon: COUPON } } });
  expect(screen.getByRole('button', { name: '付款 50 元' })).toBeEnabled();
});

// The page opened with card 1, and by the press card 2 is the selected one and the only one left.
// The first press charges neither and shows the new card; the second charges card 2.
test('the card that the page has shown is charged, or none', async () => {
  const OTHER = { ...CARD, id: 2, lastFour: '1881' };
  const page = await open();
  // Another phone has chosen the other card, and then deleted the first one.
  Object.assign(page.answers, {
    [PROFILE]: { id: ACCOUNT_ID, points: 0, selectedCreditCardId: 2 },
    'GET transaction-logs/get-card': [OTHER],
  });
  await press('付款 30 元');
  expect(page.writes()).not.toContain(PAY);
  expect(screen.getByText(/1881/)).toBeOnTheScreen();
  await press('付款 30 元');
  expect(page.bodyOf(PAY)).toMatchObject({ selectedCard: 2 });
});

// Without the lists the page can't tell that 20 would do, so it shows 30 but keeps the button
// disabled. The retry reads them again, and the button opens at the reduced price.
test.each([
  ['coupons', 'GET user-coupons/self'],
  ['contracts, which decide about them,', 'GET user-contracts/self'],
])('%s that can’t be read hold the payment back until they are', async (_, call) => {
  const page = await open({
    answers: { ...withCoupon, [ESTIMATE]: () => bill(5, 20), [call]: refusal('BUSY') },
  });
  expect(screen.getByText(/無法讀取優惠券/)).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: '付款 30 元' })).toBeDisabled();
  Object.assign(page.answers, { 'GET user-contracts/self': [], ...withCoupon });
  await press('再試一次');
  expect(screen.getByRole('button', { name: '付款 20 元' })).toBeEnabled();
});

// The route is the ordinary one, so LINE Pay applies even at 0 元. The empty loading state shows
// that nothing is being waited for before the press, and the text for LINE Pay appears after it.
test('a free ride waits for nothing of LINE Pay, and has another way on beside its page', async () => {
  const trade = { rec_trade_id: 'T1', payment_url: 'https://pay' };
  await open({
    answers: {
      [LOGS]: [log(5, 0)],
      'GET user-meta/get-self': [{ metaKey: 'payment_method', metaValue: 'linePay', createdAt: '' }],
      'POST scooters-infos/checkout-with-line-pay': { success: true, result: trade },
    },
  });
  expect(useLoadingStore.getState().loadingState).toEqual([]);
  expect(screen.queryByText('使用 LINE Pay 付款')).toBeNull();
  await press('付款 0 元');
  expect(screen.getByText('使用 LINE Pay 付款')).toBeOnTheScreen();
});

test('what follows a payment is left undone once another rider may be here', async () => {
  const page = await open({
    answers: {
      'GET user-meta/get-self': [{ metaKey: 'renting_machine', metaValue: '{}', createdAt: '' }],
      // The stores are cleared while the payment is under way, as when the rider signs out, and
      // the service still reports success.
      [PAY]: () => {
        StoreCleanerInvoker.clear();
        return { success: true, result: { amount: 30 } };
      },
    },
  });
  await press('付款 30 元');
  // Passes more time than `press` does, so that a late write or move would still be caught. The
  // renting_machine mark stays, although a payment would otherwise delete it.
  await pass(20_000);
  expect(page.writes()).toEqual([PAY]);
  expect(page.moves).toEqual([]);
});

// The price of 0 doesn't lift the need for a card: the button stays disabled and the text asks for
// one.
test('without a card that works, a free ride shows the way to one', async () => {
  await open({ cards: [], answers: { [LOGS]: [log(5, 0)] } });
  expect(screen.getByRole('button', { name: '付款 0 元' })).toBeDisabled();
  expect(screen.getByText('你還尚未綁卡 請先完成綁卡動作')).toBeOnTheScreen();
});

// The mission update fails with 503, and the rider still reaches the success page. The mark must
// be deleted as well, apart from that failure.
test('paid is paid: the mark of the return goes, and failing missions decide nothing', async () => {
  const page = await open({
    answers: {
      'GET user-meta/get-self': [
        { metaKey: 'renting_machine', metaValue: '{}', createdAt: '' },
        { metaKey: 'missions', metaValue: '[{"id":1}]', createdAt: '' },
      ],
      'POST user-flexible-mission/update-mission-progress': refusal('BUSY', 503),
    },
  });
  await press('付款 30 元');
  expect(page.writes()).toContain('DELETE user-meta/delete-self-by-key');
  expect(page.moves[0]?.[0]).toBe(S.SUCCESSFUL_CHECKOUT_SCREEN);
});

test('a ride just paid doesn’t show as unpaid while the mark of its return is still being taken away', async () => {
  // Rides don't wait for the map.
  writeEntry(STATIONS, { scooterStations: [{ id: 1 }] } as never);
  const rows = [{ metaKey: 'renting_machine', metaValue: '{}', createdAt: '' }];
  const page = await open({ answers: { 'GET user-meta/get-self': rows } });
  // The read still has the old row and takes 3500 ms, while the delete below never ends. Neither
  // may bring the mark back into the cache.
  page.answers['GET user-meta/get-self'] = () => new Promise((resolve) => setTimeout(() => resolve(rows), 3500));
  page.answers['DELETE user-meta/delete-self-by-key'] = () => new Promise(() => {});
  // A single press without the waits of `press`, which would skip the first check.
  await pressOnce('付款 30 元');
  // The checks fall at 1100 and 6200 ms, before and after an answer that takes 3500 ms could
  // arrive.
  for (const ms of [1000, 5000]) {
    await pass(ms);
    await pass(100);
    expect(page.moves[0]?.[0]).toBe(S.SUCCESSFUL_CHECKOUT_SCREEN);
    expect(readEntry(USER_META)).toEqual([]);
  }
});

// The context first belongs to a contract, and opening the ride has to drop its method and replace
// its route. The method set for the ride itself must outlast the page, so that the same ride opens
// with it again.
test('what another checkout has left behind doesn’t count; its own does', async () => {
  const context = useCheckoutContextStore.getState();
  context.enterCheckout('contract/112');
  context.setCheckoutPaymentMethod('linePay');
  context.setFailedCheckoutRouteContext({ name: S.PURCHASE_CONTRACT_SCREEN });
  const { unmount } = await open();
  expect(screen.queryByText('使用 LINE Pay 付款')).toBeNull();
  expect(useCheckoutContextStore.getState().getExistCheckoutRouteContext()?.name).toBe(S.RAVO_CHECKOUT_SCREEN);

  // The page is still mounted and may render again on this change, hence `act`.
  act(() => context.setCheckoutPaymentMethod('linePay'));
  unmount();
  await open();
  expect(screen.getByText('使用 LINE Pay 付款')).toBeOnTheScreen();
});

// With no log and no cached bill there is nothing to pay, and the page says so. A cached bill is
// enough without any log: it opens at that bill's 12 元.
test('the ride just returned has no way back, one without a bill isn’t there', async () => {
  const page = await open({ answers: { [LOGS]: [] } });
  expect(screen.getByText(/找不到相關資料/)).toBeOnTheScreen();
  page.unmount();
  writeEntry(useBill.key(), bill(6, 12));
  await open({ answers: { [LOGS]: [] } });
  expect(screen.getByRole('button', { name: '付款 12 元' })).toBeEnabled();
});
