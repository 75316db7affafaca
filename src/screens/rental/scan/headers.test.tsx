/*
 * Renders the two header lines with made-up plans and coupons and checks the text that wins when
 * several could be shown.
 */
import { render, screen } from '@testing-library/react-native';
import { ridePlanBillingIntroFactory } from '@/models/ridePlanBilling';
import { UserCoupon } from '@/models/userCoupon';
import { RidePlanInfoHeader } from './RidePlanInfoHeader';
import { RideUserCouponInfoHeader } from './RideUserCouponInfoHeader';

/**
 * Minutes and later rate are the same throughout, so the first price tells the plans apart: 15 for
 * the station, 12 for the model.
 */
const rate = (minPrice: number) => ({ ridePlan: { minMinute: 6, minPrice, normalRate: 2 } });
const ofModel = ridePlanBillingIntroFactory('c5', { ...rate(12), ridePlanStat: { isFromScooterModel: true } });

// Each row gives the marks of the station's plan, the plans of models and the text expected. The
// last one has both a campus plan and a model's, and the campus wins.
test.each([
  ['of the station', {}, [], '6 分鐘內 15 元，之後每分鐘 2 元'],
  ['of each model', {}, [ofModel], '前 6 分鐘 12 元，後續 2 元'],
  [
    'of the rider’s campus, before those of models',
    { isFromPassport: true },
    [ofModel],
    '6 分鐘內 15 元，之後每分鐘 2 元',
  ],
])('the rate %s', (_, ridePlanStat, models, text) => {
  const ridePlan = ridePlanBillingIntroFactory('SCOOTER', { ...rate(15), ridePlanStat });
  render(<RidePlanInfoHeader ridePlan={ridePlan} vehicleModelRidePlans={models} />);
  expect(screen.getByText(text)).toBeOnTheScreen();
  // Exactly one text speaks of minutes, so the losing rate isn't shown beside the winning one.
  expect(screen.queryAllByText(/分鐘/)).toHaveLength(1);
});

/**
 * The cast lets a coupon with nothing but a description pass for a whole one.
 */
const coupon = new UserCoupon({ coupon: { description: '騎乘 8 折' } } as never);
test.each([
  ['one to name', { mostExpiredRideUserCoupon: coupon, rideUserCoupons: [coupon] }, '騎乘 8 折'],
  [
    'three, none to name',
    { mostExpiredRideUserCoupon: undefined, rideUserCoupons: [coupon, coupon, coupon] },
    '您有 3 張優惠券可用',
  ],
  ['none', { mostExpiredRideUserCoupon: undefined, rideUserCoupons: [] }, null],
])('coupons for the ride: %s', (_, info, text) => {
  render(<RideUserCouponInfoHeader rideUserCouponInfo={info} />);
  // A null text stands for no output at all, not for an empty row.
  if (text) expect(screen.getByText(text)).toBeOnTheScreen();
  else expect(screen.toJSON()).toBeNull();
});
