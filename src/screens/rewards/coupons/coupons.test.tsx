/*
 * Runs the coupon screens against a fake service and checks what the rider sees, what is written
 * to the service and where the app moves. The tests follow codes typed by hand, the growing list,
 * failed reads, the choice for a checkout and coupons offered by a link. Most share one catalogue
 * and a wallet built from coupon ids. Tests that change the service midway do so by altering the
 * answers object that openScreen returned.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import type { CouponRecord } from '@/models/records/coupon';
import { UserCoupon } from '@/models/userCoupon';
import { routeStore } from '@/stores/routeStore';
import { useAcquireCouponModalStore } from '@/stores/useAcquireCouponModalStore';
import { doneButUnanswered, lostConnection, refusal } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { ACCOUNT_ID } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { AcquireCouponModalDecorator } from './AcquireCouponModal';
import { AcquireCouponRedirectionScreen, couponOfLink } from './AcquireCouponRedirectionScreen';
import { HistoryUserCouponListScreen, UserCouponListScreen } from './UserCouponListScreen';
import { UserCouponListWhenCheckoutScreen } from './UserCouponListWhenCheckoutScreen';

jest.mock('@gorhom/bottom-sheet', () => require('@/testing/sheetStandIn'));

const RIDE = [[{ forScooterRental: true }]];
const TOP_UP = [[{ forTopUp: true }]];
/**
 * Discount and conditions are JSON strings inside the record, hence the stringify.
 */
const coupon = (id: number, usableConditions: object): CouponRecord => ({
  id,
  name: `第 ${id} 張`,
  discount: '{"reducedPrice":10}',
  usableConditions: JSON.stringify(usableConditions),
});
/**
 * Coupons 1 to 12 are for rides and 20 is for top-ups, which gives one that a ride's bill can't
 * use.
 */
const catalogue = [...Array.from({ length: 12 }, (_, index) => coupon(index + 1, RIDE)), coupon(20, TOP_UP)];
/**
 * A held coupon's id is the coupon's id plus 100, so the two can't be mixed up unnoticed. The day
 * is the id plus 9: coupon 1 was created on the 10th, coupon 12 on the 21st. Ids from 1 to 22 keep
 * the day valid and two digits long.
 */
const held = (...couponIds: number[]) =>
  couponIds.map((couponId) => ({ id: couponId + 100, couponId, createdAt: `2024-01-${couponId + 9}T00:00:00Z` }));
const wallet = (...couponIds: number[]) => ({ 'GET coupons': catalogue, 'GET user-coupons/self': held(...couponIds) });

const ACQUIRE = 'POST coupons/acquire-by-code/';
/**
 * A function, so the field is looked up afresh and its value is the current one.
 */
const codeField = () => screen.getByLabelText('優惠碼');
/**
 * Without a code the field is sent as it stands, which is how a second attempt is made.
 */
async function submit(code?: string) {
  if (code !== undefined) fireEvent.changeText(codeField(), code);
  fireEvent(codeField(), 'submitEditing');
  await pass(100);
}

test('a code: refused, then taken, and the list gains the coupon', async () => {
  const { answers, writes } = await openScreen(<UserCouponListScreen />, {
    answers: { ...wallet(1), [ACQUIRE]: { error: 'COUPON_NOT_FOUND' } },
  });
  // The spaces are deliberate: the code goes out as typed, so they appear as %20 in the writes
  // below.
  await submit(' Gift ');
  expect(screen.getByText('此優惠碼無效！')).toBeTruthy();
  expect(codeField().props.value).toBe(' Gift ');

  // The service takes the code at once but needs three seconds for the new list.
  const late = () => new Promise((resolve) => setTimeout(resolve, 3000, held(1, 2)));
  Object.assign(answers, { [ACQUIRE]: {}, 'GET user-coupons/self': late });
  await submit();
  // An empty field would say that the coupon is there.
  expect(codeField().props.value).toBe(' Gift ');
  await pass(3000);
  // By now the list has arrived and the field is empty, so this submit must send nothing.
  await submit();
  expect(screen.queryByText('此優惠碼無效！')).toBeNull();
  expect(codeField().props.value).toBe('');
  expect(screen.getByText('第 2 張')).toBeTruthy();
  // The last one was empty.
  expect(writes()).toEqual([`${ACQUIRE}%20Gift%20`, `${ACQUIRE}%20Gift%20`]);
});

test('a code is not sent again while its answer is on its way', async () => {
  const { answers, writes } = await openScreen(<UserCouponListScreen />, { answers: wallet(1) });
  // The second submit falls well within these three seconds, so only one write may result.
  answers[ACQUIRE] = () => new Promise((resolve) => setTimeout(resolve, 3000, {}));
  await submit('GIFT');
  await submit();
  await pass(5000);
  expect(writes()).toEqual([`${ACQUIRE}GIFT`]);
  expect(codeField().props.value).toBe('');
});

test('a code whose answer is lost: the list shows what the service has given', async () => {
  const { answers } = await openScreen(<UserCouponListScreen />, { answers: wallet(1) });
  // The callback gives the rider coupon 2 although the request gets no answer. It can appear only
  // if the screen reads the list again after the failure.
  answers[ACQUIRE] = doneButUnanswered(() => Object.assign(answers, wallet(1, 2)));
  await submit('GIFT');
  expect(screen.getByText('第 2 張')).toBeTruthy();
});

test('the list grows when a scroll ends at its foot, and begins anew with another filter', async () => {
  await openScreen(<UserCouponListScreen />, {
    answers: wallet(...Array.from({ length: 12 }, (_, index) => index + 1)),
  });
  // The foot is reached when offset plus visible height equals the content height of 1000. An
  // offset of 300 makes 900 and is too early; 400 makes exactly 1000.
  const scroll = (y: number) => {
    const nativeEvent = { contentOffset: { y }, layoutMeasurement: { height: 600 }, contentSize: { height: 1000 } };
    fireEvent(screen.getByText('滑動查看更多'), 'scrollEndDrag', { nativeEvent });
  };
  // Twelve coupons, newest first, and ten to a page: 12 down to 3 show, while 2 and 1 wait for the
  // next step.
  scroll(300);
  expect(screen.queryByText('第 2 張')).toBeNull();
  scroll(400);
  expect(screen.getByText('第 2 張')).toBeTruthy();
  expect(screen.getByText('到達最後一筆記錄')).toBeTruthy();
  // The ride filter matches the same twelve coupons, so coupon 2 can only be gone because the
  // count went back to ten.
  fireEvent.press(screen.getByRole('tab', { name: '騎乘' }));
  await pass(1000);
  expect(screen.queryByText('第 2 張')).toBeNull();
  // On a screen taller than the list nothing can be scrolled.
  await press('滑動查看更多');
  expect(screen.getByText('第 2 張')).toBeTruthy();
});

// The wallet's one coupon is unused, so after a retry the wallet shows it and the history is truly
// empty.
test.each([
  ['wallet', <UserCouponListScreen key="wallet" />, '第 1 張'],
  ['history', <HistoryUserCouponListScreen key="history" />, '尚無優惠券'],
])('the %s that could not be read is not taken for an empty one', async (_, element, expected) => {
  const { answers } = await openScreen(element, {
    answers: { ...wallet(1), 'GET user-coupons/self': lostConnection() },
  });
  // Claiming "no coupons" after a failed read would mislead the rider, so that text has to wait
  // for an answer.
  expect(screen.queryByText('尚無優惠券')).toBeNull();
  Object.assign(answers, wallet(1));
  await press('再試一次');
  expect(screen.getByText(expected)).toBeTruthy();
});

describe('the choice for a checkout', () => {
  const checkout = { name: 'RAVO_CHECKOUT_SCREEN', params: { rentalId: 5 } };
  // The rider holds 101, 102 and 120, and the bill has only a rental cost. The top-up coupon 120
  // therefore doesn't fit.
  const open = async (currentUserCoupon: UserCoupon | null, answers = {}) => {
    const params = { bill: { rentalCost: 30 }, checkoutScreenRoute: checkout, currentUserCoupon };
    const route = { name: 'USER_COUPON_LIST_WHEN_CHECKOUT_SCREEN' as const, params };
    return openScreen(<UserCouponListWhenCheckoutScreen route={route} />, {
      answers: { ...wallet(1, 2, 20), 'GET user-contracts/self': [], 'GET contracts': [], ...answers },
    });
  };
  // Carries nothing but the id, so the screen has to match the current choice by id and not by
  // object.
  const current = () => new UserCoupon({ id: 101 });

  // The start is always 101. Pressing coupon 1 clears it; pressing coupon 2 twice goes from 101 to
  // 102 to none, not back to 101.
  test.each([
    ['as it was', [], 101],
    ['another one', ['第 2 張'], 102],
    ['none: the chosen one was pressed', ['第 1 張'], null],
    ['none: pressed twice', ['第 2 張', '第 2 張'], null],
  ])('%s', async (_, presses, expected) => {
    routeStore.previousRoutes = [checkout];
    const { moves } = await open(current());
    expect(screen.queryByText('第 20 張')).toBeNull();
    for (const name of presses) {
      fireEvent.press(screen.getByRole('checkbox', { name }));
      await pass(1000);
    }
    await press('儲存');
    const [[name, params] = []] = moves;
    expect([name, params]).toEqual([
      checkout.name,
      { rentalId: 5, userCoupon: expect.objectContaining({ id: expected }) },
    ]);
    // The checkout's old entry must be gone, or going back from it would lead to itself.
    expect(routeStore.previousRoutes).toEqual([]);
  });

  test('the arrow leads back to the checkout as it was, and leaves no trace in the way back', async () => {
    routeStore.previousRoutes = [checkout];
    const { moves, options } = await open(current());
    // Something is chosen but not saved, so the expected parameters hold no userCoupon.
    fireEvent.press(screen.getByRole('checkbox', { name: '第 2 張' }));
    options.header?.().props.goBack?.();
    await pass(100);
    expect(moves).toEqual([[checkout.name, checkout.params]]);
    expect(routeStore.previousRoutes).toEqual([]);
  });

  test('without the rider’s contracts nobody knows what fits', async () => {
    // The coupons themselves were read; the refused contracts alone must keep them off the screen.
    const { answers } = await open(null, { 'GET user-contracts/self': refusal('BROKEN') });
    expect(screen.queryByText('第 1 張')).toBeNull();
    answers['GET user-contracts/self'] = [];
    await press('再試一次');
    expect(screen.getByText('第 1 張')).toBeTruthy();
  });

  test('what does not fit the bill can be read, not chosen', async () => {
    await open(null);
    fireEvent.press(screen.getByRole('tab', { name: '不可用優惠' }));
    await pass(1000);
    expect(screen.getByText('第 20 張')).toBeTruthy();
    // The coupon's text is there, yet nothing in this tab has the role of a checkbox.
    expect(screen.queryByRole('checkbox')).toBeNull();
  });
});

jest.mock('@/platform/device', () => ({
  ...jest.requireActual('@/platform/device'),
  // Equals the rider's boundDeviceImei below, so the rider counts as being on the bound device.
  getDeviceId: async () => 'this',
}));

describe('a coupon by link', () => {
  // A link needs a numeric id found in the catalogue and a code. Text that isn't valid JSON gives
  // undefined instead of throwing.
  test.each([
    ['{"id":12,"code":"LINK"}', 'LINK'],
    ['{"id":"12","code":"LINK"}', undefined],
    ['{"id":12}', undefined],
    ['{"id":99,"code":"LINK"}', undefined],
    ['{"id":', undefined],
  ])('%s', (param, code) => {
    expect(couponOfLink(param, catalogue)?.code).toBe(code);
  });

  const link = (param: object) => ({
    route: { name: 'ACQUIRE_COUPON_REDIRECTION_SCREEN', params: { param: JSON.stringify(param) } },
  });

  // The two screens are opened one after the other, and the offer passes between them through the
  // store. The first must be unmounted so that the texts found later belong to the second.
  test('leads to the dashboard, which offers it once and takes it by the code of the link', async () => {
    const landing = await openScreen(
      <AcquireCouponRedirectionScreen {...(link({ id: 12, code: 'LINK' }) as object)} />,
      {
        rider: {
          id: ACCOUNT_ID,
          mobileNumber: '0912345678',
          mobileNumberVerified: true,
          boundDeviceImei: 'this',
        },
        answers: wallet(),
      },
    );
    await pass(100);
    expect(landing.moves).toEqual([['DASHBOARD_SCREEN']]);
    landing.unmount();

    const { moves, writes } = await openScreen(<AcquireCouponModalDecorator>{null}</AcquireCouponModalDecorator>, {
      answers: wallet(),
    });
    expect(screen.getByText('送您 第 12 張')).toBeTruthy();
    await press('領取優惠');
    expect(writes()).toEqual([`${ACQUIRE}LINK`]);
    expect(moves).toEqual([['USER_COUPON_LIST_SCREEN']]);
    // Clearing the store is what keeps the offer from being made again.
    expect(useAcquireCouponModalStore.getState().acquireCoupon).toBeNull();
  });

  test.each([
    ['OVER_PERUSER_COUNT', '此手機號碼已領取超過優惠券上限！'],
    ['ACQUIRED_BY_OTHERS', null],
  ])('that is refused with %s', async (error, text) => {
    // Puts the offer straight into the store, which skips the link and the catalogue.
    useAcquireCouponModalStore.getState().setAcquireCoupon({ id: 12, name: '第 12 張', code: 'LINK' });
    const { moves } = await openScreen(<AcquireCouponModalDecorator>{null}</AcquireCouponModalDecorator>, {
      answers: { [ACQUIRE]: { error } },
    });
    await press('領取優惠');
    // Looks for a message ending in a full-width exclamation mark. The second refusal has no text,
    // so null is expected, but the offer closes all the same.
    expect(screen.queryByText(/！$/)?.props.children ?? null).toBe(text);
    expect(screen.queryByText('領取優惠券')).toBeNull();
    expect(moves).toEqual([]);
  });
});
