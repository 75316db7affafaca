/*
 * Opens the screen over canned answers and checks where it ends up: an offer with a countdown, an
 * offer without one, or a redirect to the dashboard.
 */
import { screen } from '@testing-library/react-native';
import { refusal } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { pass } from '@/testing/time';
import { RedirectUseUserCouponScreen } from './RedirectUseUserCouponScreen';

/**
 * A factor of 0.8 is offered as 8 折, which the first test looks for.
 */
const wallet = (usableEnd: string | null) => ({
  'GET coupons': [{ id: 19, name: '首月 8 折', discount: '{"contractFirstMonthDiscount":0.8}' }],
  'GET user-coupons/self': [{ id: 1, couponId: 19, usableEnd }],
});
/**
 * Gives each path an empty list: rows('coupons') is { 'GET coupons': [] }.
 */
const rows = (...paths: string[]) => Object.fromEntries(paths.map((path) => [`GET ${path}`, []]));
const noPlan = rows('contracts', 'ride-plans', 'user-contracts/self', 'user-ride-plans/self');

test('counts down to the end of the coupon, and stands still then', async () => {
  // 3600 + 120 + 3 seconds ahead, so 1 hour, 2 minutes and 3 seconds.
  const end = new Date(Date.now() + 3_723_000).toISOString();
  await openScreen(<RedirectUseUserCouponScreen />, { answers: { ...noPlan, ...wallet(end) } });
  expect(screen.getByText(' 8 折優惠')).toBeTruthy();
  expect(screen.getByRole('timer', { name: '01：02：03' })).toBeTruthy();
  await pass(2000);
  expect(screen.getByRole('timer', { name: '01：02：01' })).toBeTruthy();
  // Goes about 279 seconds past the end: 2,000 + 4,000,000 - 3,723,000 ms.
  await pass(4_000_000);
  expect(screen.getByRole('timer', { name: '00：00：00' })).toBeTruthy();
});

test('a coupon without an end, and no plan to propose: the ways on stay open', async () => {
  const { moves } = await openScreen(<RedirectUseUserCouponScreen />, { answers: { ...noPlan, ...wallet(null) } });
  expect(screen.queryByRole('timer')).toBeNull();
  // With no plan there are no minutes to put into the recommendation text.
  expect(screen.queryByText(/undefined/)).toBeNull();
  await press('前往購買');
  // The purchase stays possible, with no plan selected beforehand.
  expect(moves).toEqual([['PLAN_SCREEN', { ridePlanType: 'MONTHLY', defaultSelectedRidePlanId: undefined }]]);
});

test.each([
  ['without a coupon', rows('coupons')],
  ['when the rider’s plan can’t be read', { ...wallet(null), 'GET user-meta/get-self': refusal('BROKEN') }],
])('%s it leads home', async (_, answers) => {
  const { moves } = await openScreen(<RedirectUseUserCouponScreen />, { answers: { ...noPlan, ...answers } });
  await pass(100);
  // Exactly one move, so the redirect must not repeat on later renders.
  expect(moves).toEqual([['DASHBOARD_SCREEN']]);
});
