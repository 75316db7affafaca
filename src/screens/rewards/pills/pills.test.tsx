/*
 * Renders the pill over canned answers and moves the time by hand, to check that it folds by the
 * timer and by a press, and that it is absent when no coupon can be used.
 */
import { screen } from '@testing-library/react-native';
import { openScreen, press } from '@/testing/openScreen';
import { pass } from '@/testing/time';
import { UserCouponInfo } from './UserCouponInfo';

const wallet = (isApplied: boolean) => ({
  'GET coupons': [{ id: 1, name: '', discount: '{}' }],
  'GET user-coupons/self': [{ id: 1, couponId: 1, isApplied }],
});
const isUnfolded = () => screen.queryAllByText('查看優惠').length > 0;

test('the pill unfolds when it is pressed, and folds by itself or by a press', async () => {
  await openScreen(<UserCouponInfo />, { answers: wallet(false) });
  // The first movement has to end before a press counts.
  await pass(325);
  await press('優惠券');
  expect(isUnfolded()).toBe(true);
  // A press has taken a second of its time.
  await pass(4800);
  expect(isUnfolded()).toBe(true);
  // 1000 + 4800 + 100 = 5900 ms since the press, past the 5825 at which the folding starts.
  await pass(100);
  expect(isUnfolded()).toBe(false);

  await pass(325);
  await press('優惠券');
  await press('優惠券');
  expect(isUnfolded()).toBe(false);
  // Longer than a whole unfolding, so a timer left over from the first press would show.
  await pass(10_000);
  expect(isUnfolded()).toBe(false);
});

test('without a usable coupon there is no pill', async () => {
  await openScreen(<UserCouponInfo />, { answers: wallet(true) });
  expect(screen.queryByRole('button')).toBeNull();
});
