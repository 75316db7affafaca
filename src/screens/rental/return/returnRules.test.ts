/*
 * Pins down which checkout a returned ride is paid at, one table row per case. The order of the
 * checks in `checkoutAfterReturn` matters: machine type first, then the special return, then the
 * plan.
 */
import { ScreenNames as S } from '@/constants/screenNames';
import { checkoutAfterReturn } from './returnRules';

const special = { isSpecialReturnWithoutAnyPayment: true };
const underContract = { userContractId: 7 };

// The e-motorbike row sets every plan and special flag at once, so it fails if another check comes
// before the machine type. An explicit `false` beats the bill's `userContractId: 7`; only
// `undefined` falls back to it.
test.each([
  ['a ride on its own', 'SCOOTER', {}, false, S.RAVO_CHECKOUT_SCREEN],
  ['a ride on a plan', 'SCOOTER', {}, true, S.RIDE_PLAN_CHECKOUT_SCREEN],
  ['returned within a minute, on a plan', 'SCOOTER', special, true, S.SPECIAL_CHECKOUT_SCREEN],
  ['nobody knows of a plan, the bill names one', 'SCOOTER', underContract, undefined, S.RIDE_PLAN_CHECKOUT_SCREEN],
  ['nobody knows of a plan, the bill names none', 'SCOOTER', {}, undefined, S.RAVO_CHECKOUT_SCREEN],
  ['the plan has ended since the bill', 'SCOOTER', underContract, false, S.RAVO_CHECKOUT_SCREEN],
  ['an e-motorbike', 'VEHICLE', { ...special, ...underContract }, true, S.RAVO_CHECKOUT_SCREEN],
] as const)('%s', (_, type, bill, hasRunningContract, checkout) =>
  expect(checkoutAfterReturn({ type, bill, hasRunningContract })).toBe(checkout),
);
