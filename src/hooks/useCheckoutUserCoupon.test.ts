/*
 * Checks the order of preference in `couponOfCheckout`. Each row lays its own inputs over a
 * default of no bill, no choice and three usable coupons, and only the id of the result is
 * compared.
 */
import { UserCoupon } from '@/models/userCoupon';
import { couponOfCheckout } from './useCheckoutUserCoupon';

/**
 * Coupons 2 and 3 end on the same day, before coupon 1, so the older `createdAt` decides for 3.
 */
const usable = [
  new UserCoupon({ id: 1, usableEnd: '2024-05-02', createdAt: '2024-01-01' }),
  new UserCoupon({ id: 2, usableEnd: '2024-05-01', createdAt: '2024-02-02' }),
  new UserCoupon({ id: 3, usableEnd: '2024-05-01', createdAt: '2024-02-01' }),
];

test.each([
  ['the rider’s choice before the bill’s own', { bill: { userCoupon: { id: 8 } }, chosen: { id: 9 } }, 9],
  ['none, by choice, whatever the bill carries', { bill: { userCoupon: { id: 8 } }, chosen: {} }, undefined],
  ['the bill’s own before any other', { bill: { userCoupon: { id: 8 } } }, 8],
  [
    'another one, if the bill’s own is spent by now',
    { bill: { userCoupon: { id: 8 } }, spent: [new UserCoupon({ id: 8 })] },
    3,
  ],
  ['another one, if the chosen one is spent by now', { chosen: { id: 9 }, spent: [new UserCoupon({ id: 9 })] }, 3],
  ['none, by choice', { chosen: {} }, undefined],
  ['the one that ends first, and of these the oldest', {}, 3],
  ['none, for want of any', { usable: [] }, undefined],
])('a checkout takes %s', (_, given, id) => {
  // `given` is spread last so that a row can replace any default, even `usable`. A null result
  // turns into undefined through `?.`.
  expect(couponOfCheckout({ bill: null, chosen: undefined, usable, ...given })?.id).toBe(id);
});
