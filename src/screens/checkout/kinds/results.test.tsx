/*
 * Exercises what the rider meets after a checkout: where the confirm button leads, how the stars
 * of a ride are sent, and what a failed payment says and offers. Each case opens a component
 * through openScreen with canned answers or a canned rider, presses by label, then compares the
 * recorded moves or writes with the expected ones. Stores, the query cache and the route history
 * live outside the components, so the tests put values there before opening and read them again
 * after a press.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { readEntry, writeEntry } from '@/api/queryClient';
import { PrimaryButton } from '@/components/PrimaryButton';
import { AppConstants } from '@/constants/app';
import { ScreenNames as S } from '@/constants/screenNames';
import { useBill } from '@/hooks/queries/queryHooks';
import { useUserMissionsMetaCreatedAt } from '@/hooks/queries/userQueryHooks';
import { showAlert } from '@/platform/alert';
import { storage } from '@/platform/storage';
import { askForReview } from '@/platform/storeReview';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { routeStore } from '@/stores/routeStore';
import { useFirstRentalProcessStore } from '@/stores/useFirstRentalProcessStore';
import { refusal } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { ACCOUNT_ID } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { FailCheckoutScreen } from '../ride/FailCheckoutScreen';
import { SuccessfulCheckoutScreen } from '../ride/SuccessfulCheckoutScreen';
import { useSuccessfulCheckoutActionFactory } from './useSuccessfulCheckoutActionFactory';

jest.mock('@/platform/alert', () => ({ showAlert: jest.fn() }));
jest.mock('@/platform/storeReview', () => ({ askForReview: jest.fn(async () => {}) }));

beforeEach(() => {
  jest.spyOn(console, 'info').mockImplementation(() => {});
  // This store outlives a test: a flag left on by the student's case would fail the next row,
  // which expects false.
  useFirstRentalProcessStore.getState().reset();
});

const LOGS = 'GET rental-logs/get-rental-logs-by-account';
/**
 * Its list is empty, and still the row alone makes the difference between the missions and the
 * dashboard for a student after the first ride.
 */
const missionsRow = { metaKey: 'missions', metaValue: '[]', createdAt: '2026-01-01' };
/**
 * The period is wide enough to be running on whatever day the tests run.
 */
const achieved = {
  startDate: '2020-01-01',
  endDate: '2120-01-01',
  eventLogs: '[{"status":"achieved"}]',
};
/**
 * The rider's copy has the id 1 and the coupon another one, so code that compared the wrong id
 * would find nothing for 19 or 21.
 */
const coupon = (couponId: number) => ({
  'GET coupons': [{ id: couponId, discount: '{}' }],
  'GET user-coupons/self': [{ id: 1, couponId }],
});
/**
 * The details decide the kind: none stand for a monthly plan, isHourly for a pass, deprecated for
 * an old rent.
 */
const plan = (details: object) => ({
  'GET user-contracts/take-self-effect': { activatedUserRidePlan: { id: 1, ridePlan: { id: 2, details } } },
});
/**
 * One log in the list makes the ride the first; the default answer further down is an empty list.
 */
const first = { [LOGS]: [{ id: 1, lastRentalStartedAt: '2026-01-01' }] };

function Result({ route }: { route: { name: string } }) {
  const { isLoading, onConfirm } = useSuccessfulCheckoutActionFactory(route.name);
  return <PrimaryButton title="確認" disabled={isLoading} onPress={onConfirm} />;
}

const RIDE = S.SUCCESSFUL_CHECKOUT_SCREEN;
// Columns: title, screen that was confirmed, extra answers, stored user type, expected screen.
// Some rows hold two reasons at once to fix which wins: achieved missions come before coupon 19,
// and a tourist after the first ride goes home although coupon 19 is there.
test.each([
  ['goes home', RIDE, {}, null, S.DASHBOARD_SCREEN],
  [
    'tells of achieved missions first',
    RIDE,
    { 'GET user-flexible-mission/get-self': [achieved], ...coupon(19) },
    null,
    S.ACHIEVE_USER_MISSION_HINT_SCREEN,
  ],
  ['offers the coupon for a first plan', RIDE, coupon(19), null, S.REDIRECT_USE_USER_COUPON_SCREEN],
  [
    'offers the coupon for more minutes to who has a month',
    RIDE,
    { ...coupon(21), ...plan({}) },
    null,
    S.REDIRECT_USE_USER_COUPON_SCREEN,
  ],
  ['offers nothing under a pass', RIDE, { ...coupon(21), ...plan({ isHourly: true }) }, null, S.DASHBOARD_SCREEN],
  [
    'leads a student from the first ride to the missions',
    RIDE,
    first,
    'STUDENT_OR_STAFF',
    S.SCOOTER_RENTAL_COMBO_MISSION_INSTRUCTIONS_SCREEN,
  ],
  [
    'not one who has missions',
    RIDE,
    { ...first, 'GET user-meta/get-self': [missionsRow] },
    'STUDENT_OR_STAFF',
    S.DASHBOARD_SCREEN,
  ],
  ['lets a tourist go after the first ride', RIDE, { ...first, ...coupon(19) }, 'TOURIST', S.DASHBOARD_SCREEN],
  ['lets go whom it can’t ask for the first ride', RIDE, { [LOGS]: refusal('BUSY') }, null, S.DASHBOARD_SCREEN],
  ['offers nothing after a free return', S.SUCCESSFUL_SPECIAL_CHECKOUT_SCREEN, coupon(19), null, S.DASHBOARD_SCREEN],
  [
    'leads from a plan to the member’s page',
    S.SUCCESSFUL_PURCHASE_CONTRACT_SCREEN,
    {},
    null,
    S.PERSONAL_PROFILE_SCREEN,
  ],
  [
    'which is the old one under an old rent',
    S.APPLY_CONTRACT_REFUND_SCREEN,
    plan({ deprecated: true }),
    null,
    S.MEMBER_INFO_SCREEN,
  ],
])('the button %s', async (_, name, answers, userType, goal) => {
  if (userType) await storage.setItem(AppConstants.ONBOARD_USER_TYPE, userType);
  // Put there so that the last check means something: after a ride the entry has to be gone, and
  // without this line it would be null from the start.
  writeEntry(useBill.key(), {});
  // The row's answers are spread last and replace the defaults, as the refusal does with the empty
  // list of logs.
  const { moves } = await openScreen(<Result route={{ name }} />, {
    answers: {
      'GET coupons': [],
      'GET user-coupons/self': [],
      'GET contracts': [],
      [LOGS]: [],
      'GET user-flexible-mission/get-self': [],
      ...answers,
    },
  });
  await act(() => useUserMissionsMetaCreatedAt.fetch(ACCOUNT_ID));
  await pass(5000);
  await press('確認');
  await pass(100);
  // Compares the whole list, so a second move or a detour fails as well.
  expect(moves.map(([screenName]) => screenName)).toEqual([goal]);
  expect(useFirstRentalProcessStore.getState().isEnterAfterFirstRentalProcess).toBe(/INSTRUCTIONS/.test(goal));
  if (name === RIDE) expect(readEntry(useBill.key())).toBeNull();
});

describe('the stars', () => {
  const log = (fields: object) => ({ id: 5, scootersInfoId: 1, lastRentalStartedAt: new Date(2026, 1, 1), ...fields });
  // Months count from zero: this ride is of 1 March, the rated one of 1 February. The bill names
  // ride 5, so a screen that simply rated the newest ride would send 8 and fail.
  const latest = { id: 8, scootersInfoId: 1, lastRentalStartedAt: new Date(2026, 2, 1) };
  const bill = { scooterRentalLogId: 5, deviceType: '103pg' };
  const open = (fields: object = {}) =>
    openScreen(<SuccessfulCheckoutScreen route={{ name: RIDE, params: { bill, checkoutBill: { amount: 0 } } }} />, {
      rider: { id: ACCOUNT_ID, rentalLogs: [latest, log(fields)] },
    });
  // Reads the number at the front of the label, as parseInt stops at the first character that is
  // no digit. getByRole throws unless exactly one star is checked.
  const lit = () => Number.parseInt(screen.getByRole('radio', { checked: true }).props.accessibilityLabel, 10);

  // Columns: stars, alerts, requests for a store review. Two stars bring one alert and no request,
  // five the reverse.
  test.each([
    [2, 1, 0],
    [5, 0, 1],
  ])('%i are sent once, for this very ride', async (stars, complaints, reviews) => {
    const { writes } = await open();
    expect(screen.getByText('$ 0')).toBeOnTheScreen();
    await press(`${stars} 顆星`);
    // The second press must change nothing: the first choice stays lit, and a single PATCH goes
    // out.
    await press('1 顆星');
    expect(lit()).toBe(stars);
    expect(writes().filter((call) => call.includes('satisfaction'))).toEqual([
      `PATCH scooter-rental-log/satisfaction/5/${stars}`,
    ]);
    expect(showAlert).toHaveBeenCalledTimes(complaints);
    expect(askForReview).toHaveBeenCalledTimes(reviews);
  });

  test('of an earlier visit stay', async () => {
    const { writes } = await open({ satisfaction: 4 });
    await press('1 顆星');
    expect(lit()).toBe(4);
    expect(writes()).toEqual([]);
  });
});

describe('a failure', () => {
  const open = (params: object = {}) =>
    openScreen(<FailCheckoutScreen route={{ name: S.FAIL_CHECKOUT_SCREEN, params }} />);

  // Columns: code, text, buttons in their order, message of the issuer. A row without the fourth
  // gets the default message, since a default replaces undefined but not null; so the two
  // PAYMENT_FAILED rows differ in the message alone, and null falls back to the network text.
  test.each<[string | undefined, string | RegExp, string[], null?]>([
    ['NO_RENTAL_LOG', '查無此租借紀錄，請聯繫客服。', ['問題回報', '撥打客服']],
    ['ALREADY_PAID', '此租借已完成付款，可至騎乘記錄確認付款資訊。', ['返回主頁']],
    ['REMAINING_MINUTES_ALREADY_UPDATED', /此帳單已成功付款/, ['返回主頁', '重新付款']],
    ['PAYMENT_FAILED', /發卡行的訊息：\s+額度不足$/, ['返回主頁', '編輯付款方式']],
    ['PAYMENT_FAILED', /^1. 網路異常/, ['返回主頁', '編輯付款方式'], null],
    ['Unhandled exception', /^1. 網路異常/, ['返回主頁', '編輯付款方式']],
    [undefined, /^1. 網路異常/, ['返回主頁', '編輯付款方式']],
  ])(
    'with the code %s says why, and what to do',
    async (error, text, buttons, ofIssuer: string | null = '額度不足') => {
      // Without a code there is no reason at all, and the screen has to show the same text as for
      // an unknown code.
      await open({ failedReason: error && { error, paymentStatus: { bank_result_msg: ofIssuer } } });
      expect(screen.getByText(text)).toBeOnTheScreen();
      expect(screen.getAllByRole('button').map(({ props }) => props.accessibilityLabel)).toEqual(buttons);
    },
  );

  test('leads back into its checkout, or leaves it behind', async () => {
    const context = useCheckoutContextStore.getState();
    const route = { name: S.RAVO_CHECKOUT_SCREEN, params: { uploadImageId: 3 } };
    context.setFailedCheckoutRouteContext(route);
    const failedReason = { error: 'REMAINING_MINUTES_ALREADY_UPDATED' };
    const wayBack = [{ name: S.HISTORY_RECORD_SCREEN, params: {} }];
    // The history holds a page, the checkout and a page opened after it. Paying again must cut it
    // back to the first, as the checkout is entered anew by the move itself; otherwise it would
    // stand there twice.
    routeStore.previousRoutes = [...wayBack, route, { name: S.HELP_CENTER_SCREEN, params: {} }];
    const { moves, unmount } = await open({ failedReason });
    await press('重新付款');
    expect(moves).toEqual([[route.name, route.params]]);
    expect(routeStore.previousRoutes).toEqual(wayBack);
    unmount();

    const again = await open({ failedReason, rentalCheckout: true });
    fireEvent.press(screen.getByText(' 問題回報 '));
    await pass(100);
    // The failure's code travels along to the help page.
    expect(again.moves[0]?.[1]).toMatchObject({
      aboutRentalLog: true,
      questionParams: { 7039857481359: failedReason.error },
    });
    // Asking for help keeps the way back to the checkout; going home, below, is what clears it.
    expect(context.getExistCheckoutRouteContext()).toEqual(route);
    again.unmount();

    await open({ failedReason });
    await press('返回主頁');
    expect(context.getExistCheckoutRouteContext()).toBeNull();
  });
});
