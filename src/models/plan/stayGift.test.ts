/*
 * Checks whether the gift for staying riders counts as taken, and that none is offered without a
 * matching coupon.
 */
import { stayGiftOf } from './stayGift';

describe('the gift for riders who stay', () => {
  const coupon = { id: 22, name: '', discount: '{}', perUserAmountLimitation: 1 };
  const config = { giftCouponId: 22, giftCouponCode: 'STAY' };
  const held = [{ id: 1, couponId: 22, isApplied: true, coupon }];

  test.each([
    ['not had yet', config, [], false],
    ['had, and used', config, held, true],
    ['none is meant to be given', {}, [], undefined],
    ['one that no longer exists', { ...config, giftCouponId: 99 }, [], undefined],
  ])('%s', (_, given, userCoupons, expected) => {
    // Undefined stands for no gift at all, as opposed to false for one still to be had.
    expect(stayGiftOf(given, [coupon], userCoupons)?.isTaken).toBe(expected);
  });
});
