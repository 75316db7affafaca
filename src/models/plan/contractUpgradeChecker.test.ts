/*
 * Covers the upgrade decision: which plans are compared at all, which price counts, and the error
 * for a missing argument.
 */
import { RidePlan } from '../ridePlan';
import { ContractUpgradeChecker } from './contractUpgradeChecker';

/**
 * Both cost 1200, so only the deprecated mark separates them.
 */
const newPlan = new RidePlan({ actualPayPrice: 1200 });
const oldPlan = new RidePlan({ actualPayPrice: 1200, details: { deprecated: true } });

// In the second case the compare price 999 replaces the 1500 to pay, and 999 is below 1200. In the
// last, 0 is skipped and 1300 counts.
test.each([
  ['a cheaper plan after a new one', newPlan, undefined, 100, true],
  ['a cheaper plan after an old one', oldPlan, { price: 999 }, 1500, false],
  ['the price may be ignored', oldPlan, { price: 999, ignoreComparePrice: true }, 1500, true],
  ['the same price', oldPlan, undefined, 1200, true],
  ['a compare price of 0 is none', oldPlan, { price: 0 }, 1300, true],
])('upgrade: %s', (_, currentPlan, forCompareSpecificUpgrade, actualPayPrice, expected) => {
  const next = { details: { forCompareSpecificUpgrade } };
  expect(new ContractUpgradeChecker({}, currentPlan, next, { actualPayPrice }).isUpgrade).toBe(expected);
});

test('refuses to compare with something missing', () => {
  // A null next plan is enough to throw.
  expect(() => new ContractUpgradeChecker({}, newPlan, {}, null as never)).toThrow(
    'CurrentContract or currentRidePlan or nextContract or nextRidePlan are null.',
  );
});
