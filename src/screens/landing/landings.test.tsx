/*
 * Renders the landing screens with faked service answers and checks where riders end up. Two
 * traces tell the result: moves, the navigation calls that openScreen records, and
 * routeStore.previousRoutes, the routes left behind the one that opened. A test sets up the routes
 * behind, the rider and the answers first, then opens the screen, and lets time go by with pass
 * before it looks, since the landings decide asynchronously. The store and the storage outlive a
 * single render, so tests set what they depend on before they open the screen.
 */
import { screen } from '@testing-library/react-native';
import { createElement } from 'react';
import { accountApi } from '@/api/accountApi';
import { LINE_PAY_TRADE_ID } from '@/constants/app';
import { ScreenNames as S } from '@/constants/screenNames';
import { openAddress } from '@/platform/links';
import { setBadge } from '@/platform/reminders';
import { storage } from '@/platform/storage';
import { claimLinePayTrade } from '@/services/linePayTrades';
import { routeStore } from '@/stores/routeStore';
import { type Answers, lostConnection, noAnswer, refusal } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { ACCOUNT_ID } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { LinePayCheckoutResultRedirectionScreen } from './LinePayCheckoutResultRedirectionScreen';
import { RedirectionScreen } from './LinkLandings';
import { UserNotificationRedirectionScreen } from './UserNotificationRedirectionScreen';

jest.mock('@/platform/links', () => ({ openAddress: jest.fn(async () => {}) }));
// The riders' boundDeviceImei is held against this id: 'this' makes the phone their own, 'other'
// makes it a foreign one.
jest.mock('@/platform/device', () => ({ getDeviceId: async () => 'this' }));
jest.mock('@/platform/reminders', () => ({ setBadge: jest.fn(async () => {}) }));

const REGISTER = [{ name: S.REGISTER_SCREEN }];
/** Settled: the map is open to him. */
const mine = { id: 7, mobileNumber: '0912345678', mobileNumberVerified: true, boundDeviceImei: 'this' };
/**
 * The cast to never lets one helper stand in for the answer of whichever accountApi method is
 * mocked. The price is that the compiler doesn't check the shape of the body.
 */
const answers = (body: unknown) => ({ data: body }) as never;

beforeEach(() => {
  // With a route behind, a landing that has nothing to open can go back to the plan list. The test
  // of a closed app empties this again.
  routeStore.previousRoutes = [{ name: S.PLAN_LIST_SCREEN }];
});

// stackOf gives one or two routes. The last shows up in moves and what lies below it in
// previousRoutes: for a settled rider, the terms become [dashboard, terms]. The terms are no
// screen where a ride begins, so unsettled riders may read them too, with the register screen
// behind. The dashboard is a home itself and gets nothing behind it.
describe('behind a screen that a link has opened', () => {
  test.each([
    ['lies the dashboard', mine, S.TERMS_SCREEN, [{ name: S.DASHBOARD_SCREEN }]],
    ['stays the phone to be proved', { ...mine, mobileNumberVerified: false }, S.TERMS_SCREEN, REGISTER],
    ['stays the device to be checked', { ...mine, boundDeviceImei: 'other' }, S.TERMS_SCREEN, REGISTER],
    ['lies the register screen until the rider is known', {}, S.TERMS_SCREEN, REGISTER],
    ['lies nothing when it is the dashboard', mine, S.DASHBOARD_SCREEN, []],
  ])('%s', async (_, rider, screen, expected) => {
    const route = { name: S.REDIRECTION_SCREEN, params: { param: JSON.stringify({ screen }) } };
    const { moves } = await openScreen(createElement(RedirectionScreen, { route } as object), { rider });
    await pass(100);
    expect(moves).toEqual([[screen]]);
    expect(routeStore.previousRoutes).toEqual(expected);
  });
});

// These are the screens where rides begin. For an unsettled rider stackOf drops the linked route
// and answers with the register screen alone, hence the empty list behind it.
test.each([S.DASHBOARD_SCREEN, S.SCAN_QR_CODE, S.SCAN_QR_CODE_TO_RENT_DEVICE])(
  'an account that is bound to another phone comes to %s by way of the register screen',
  async (screen) => {
    const route = { name: S.REDIRECTION_SCREEN, params: { param: JSON.stringify({ screen }) } };
    const rider = { ...mine, boundDeviceImei: 'other' };
    const { moves } = await openScreen(createElement(RedirectionScreen, { route } as object), { rider });
    await pass(100);
    expect(moves).toEqual([[S.REGISTER_SCREEN]]);
    expect(routeStore.previousRoutes).toEqual([]);
  },
);

// None of these failures proves the token dead, so the landing counts the link as unread and
// offers another try. The 429 shows that being refused is not enough: the refusal must be about
// the token.
test.each([
  ['a time-out', noAnswer()],
  ['a server fault', refusal('DOWN', 500)],
  ['a lost connection', lostConnection()],
  ['a refusal that says nothing of the token', refusal('Too many requests', 429)],
])('a link is kept over %s', async (_, failure) => {
  const AUTH = 'GET accounts/auth/';
  const route = { name: S.REDIRECTION_SCREEN, params: { param: JSON.stringify({ screen: S.TERMS_SCREEN }) } };
  // The answers taken from openScreen are the live table of the fake service, and here they hide
  // the helper of the same name.
  const { answers, moves } = await openScreen(createElement(RedirectionScreen, { route } as object), {
    answers: { [AUTH]: failure },
  });
  await pass(100);
  expect(moves).toEqual([]);
  // Changed in place before the press, so that the second try finds a session. The press sets the
  // landing back to deciding, and it reads the same link once more.
  answers[AUTH] = { userId: ACCOUNT_ID };
  await press('再試一次');
  expect(moves).toEqual([[S.TERMS_SCREEN]]);
});

describe('back from LINE Pay', () => {
  // An 'Acquire' trade has no receipt, so once it is paid linePayOutcome leads to the dashboard.
  const payment = (isSuccess: boolean) => answers({ id: 5, tradeType: 'Acquire', details: '{}', isSuccess });

  // The trade must be in storage before the screen opens: without a kept id, readLinePayPayment
  // answers null at once and asks nobody.
  async function land(tradeId: string, others?: Answers) {
    await storage.setItem(LINE_PAY_TRADE_ID, tradeId);
    claimLinePayTrade(tradeId);
    return openScreen(<LinePayCheckoutResultRedirectionScreen />, { rider: mine, answers: others });
  }

  // The first read finds the payment unbooked, the second fails and counts as no answer, the third
  // finds it paid. With a second between reads, that falls within the three seconds that
  // readLinePayPayment allows. After 500 ms there is one answer at most, so nothing may have moved
  // yet.
  test('a payment that is booked while the rider waits counts as paid', async () => {
    const read = jest.spyOn(accountApi, 'getSelfPaymentRecord');
    read
      .mockResolvedValueOnce(payment(false))
      .mockRejectedValueOnce(new Error('offline'))
      .mockResolvedValue(payment(true));
    const { moves } = await land('late');
    await pass(500);
    expect(moves).toEqual([]);
    await pass(9000);
    expect(moves).toEqual([[S.DASHBOARD_SCREEN]]);
    expect(await storage.getItem(LINE_PAY_TRADE_ID)).toBeNull();
  });

  test('the receipt of a ride waits for nothing but the rides', async () => {
    const details = '{"scooterRentalLogId":57}';
    const record = { id: 5, tradeType: 'Ride', details, isSuccess: true };
    jest.spyOn(accountApi, 'getSelfPaymentRecord').mockResolvedValue(answers(record));
    // A promise that never settles: if the landing waited for one of these reads, moves would
    // still be empty after five seconds. The user meta answers once with an empty list and hangs
    // from then on.
    const never = () => new Promise(() => {});
    const metas = jest.fn(never).mockResolvedValueOnce([]);
    const { moves } = await land('ride', {
      'GET rental-logs/get-rental-logs-by-account': [{ id: 57, scootersInfoId: 3, cost: 30 }],
      'GET user-meta/get-self': metas,
      'GET scooters-infos': never,
      'GET scooter-rental-stations/active-stations': never,
    });
    await pass(5000);
    expect(moves.map(([name]) => name)).toEqual([S.SUCCESSFUL_CHECKOUT_SCREEN]);
  });

  // Twelve seconds outlast the three in which the payment is asked for. The outcome is then
  // 'unpaid', and as there is a screen behind, the rider goes back to the plan list.
  test('an unpaid trade leads back and is kept for the checkout, which may still find it paid', async () => {
    jest.spyOn(accountApi, 'getSelfPaymentRecord').mockResolvedValue(payment(false));
    const { moves } = await land('unpaid');
    await pass(12_000);
    expect(moves).toEqual([[S.PLAN_LIST_SCREEN]]);
    expect(await storage.getItem(LINE_PAY_TRADE_ID)).toBe('unpaid');
    // The trade can be claimed anew although land has claimed it before, which the checkout needs
    // to take it over.
    expect(claimLinePayTrade('unpaid')).toBe(true);
  });
});

test('where the app was closed at LINE Pay, the landing says that the payment is open, and asks on', async () => {
  // With no route behind, 'unpaid' has nowhere to go back to, so the landing stays and shows the
  // notice. The record has no isSuccess at all, which counts as unpaid too.
  routeStore.previousRoutes = [];
  const record = { id: 5, tradeType: 'Acquire', details: '{}' };
  const read = jest.spyOn(accountApi, 'getSelfPaymentRecord').mockResolvedValue(answers(record));
  await storage.setItem(LINE_PAY_TRADE_ID, 'cold');
  const { moves } = await openScreen(<LinePayCheckoutResultRedirectionScreen />, { rider: mine });
  await pass(12_000);
  expect(moves).toEqual([]);
  expect(screen.getByText(/尚未確認付款結果/)).toBeOnTheScreen();
  // Nobody presses a button here: the landing's own repeated asking must pick up the new answer.
  read.mockResolvedValue(answers({ ...record, isSuccess: true }));
  await pass(6000);
  expect(moves).toEqual([[S.DASHBOARD_SCREEN]]);
});

describe('a tapped notification', () => {
  // The two numbers of a row are kept 100 apart, so a lookup by the wrong one finds nothing. The
  // tapped payload names the row by id: 1 finds the first row, not 101.
  const row = (id: number, deepLink: object) => ({
    id,
    notificationId: id + 100,
    haveRead: false,
    deepLink: JSON.stringify(deepLink),
    createdAt: '2026-12-22T00:00:00Z',
  });
  const rows = [
    row(1, { type: 'screen', destination: { name: S.PLAN_LIST_SCREEN, params: { tab: 2 } } }),
    row(2, { type: 'link', destination: 'https://example.test/news' }),
    row(3, { type: 'screen', destination: { name: 'GONE_SCREEN' } }),
  ];

  test.each([
    ['leads to its screen', 1, [[S.PLAN_LIST_SCREEN, { tab: 2 }]]],
    ['opens its address outside, with the dashboard behind', 2, [[S.DASHBOARD_SCREEN]]],
    ['for a screen that is no more leads to the dashboard', 3, [[S.DASHBOARD_SCREEN]]],
    ['that is not in the list leads to the dashboard', 9, [[S.DASHBOARD_SCREEN]]],
  ])('%s', async (_, id, expected) => {
    jest.spyOn(accountApi, 'getSelfPersonalPushNotifications').mockResolvedValue(answers(rows));
    jest.spyOn(accountApi, 'readPersonalPushNotifications').mockResolvedValue(answers({}));
    // The payload carries the id as text while the rows hold numbers, so the screen has to bridge
    // the two.
    const notification = JSON.stringify({ data: { notificationId: String(id) } });
    const { moves } = await openScreen(
      <UserNotificationRedirectionScreen
        route={{ name: S.USER_NOTIFICATION_REDIRECTION_SCREEN, params: { notification } }}
      />,
    );
    await pass(100);
    expect(moves).toEqual(expected);
    // The count is for this case alone, so calls must not carry over from the row before.
    expect(openAddress).toHaveBeenCalledTimes(id === 2 ? 1 : 0);
    // The faked list stays the same after the reading is reported, so its three rows still have
    // haveRead false and the badge ends at 3.
    expect(setBadge).toHaveBeenLastCalledWith(3);
  });

  // Row 1 would lead to the plan list. The failed mark sends the rider to the dashboard instead of
  // leaving the landing stuck.
  test('that cannot be marked read leads to the dashboard', async () => {
    jest.spyOn(accountApi, 'getSelfPersonalPushNotifications').mockResolvedValue(answers(rows));
    jest.spyOn(accountApi, 'readPersonalPushNotifications').mockRejectedValue(new Error('offline'));
    const notification = '{"data":{"notificationId":"1"}}';
    const { moves } = await openScreen(
      <UserNotificationRedirectionScreen
        route={{ name: S.USER_NOTIFICATION_REDIRECTION_SCREEN, params: { notification } }}
      />,
    );
    await pass(100);
    expect(moves).toEqual([[S.DASHBOARD_SCREEN]]);
  });

  test('is not opened again on the way back', async () => {
    // The params carry isByGoBack in place of a notification, so there is no row to look up and
    // the dashboard is what remains.
    const { moves } = await openScreen(
      <UserNotificationRedirectionScreen
        route={{ name: S.USER_NOTIFICATION_REDIRECTION_SCREEN, params: { isByGoBack: true } }}
      />,
    );
    await pass(100);
    expect(moves).toEqual([[S.DASHBOARD_SCREEN]]);
  });
});
