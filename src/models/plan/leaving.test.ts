/*
 * Runs leavingStep through a table of requests and facts about the rider, and mayCostDamages
 * through three states of the next contract. A row of the first table names only what differs from
 * a neutral rider. Several rows combine facts that would lead to different steps on their own,
 * which pins the order in which leavingStep tests them.
 */
import { type LeavingRequest, leavingStep, mayCostDamages } from './leaving';

const END: LeavingRequest = { terminationUserContract: true };
const REFUND: LeavingRequest = { refundUserContract: true };
const STOP_RENEWAL: LeavingRequest = { cancelUserContractAutoRenew: true };
const old = { isOldPlan: true };
/**
 * Makes one answer true and leaves the others absent; leavingStep reads an absent answer as a no.
 */
const saying = (key: string) => ({ answers: { [key]: true } });
/**
 * Shared by two rows that differ only in `hasOtherPlans`: with other plans it leads to an offer,
 * without them to the end of the period.
 */
const UNSUITABLE = saying('ridePlanMinutesIsNotSuitableForMe');

test.each<[string, LeavingRequest, Partial<Parameters<typeof leavingStep>[0]>, ReturnType<typeof leavingStep>]>([
  ['a refund comes before a pause ahead', REFUND, { isPausing: true }, 'ASK_FOR_REFUND'],
  ['a refund of an old plan', REFUND, old, 'ASK_FOR_REFUND'],
  ['a pause ends, whatever else was asked for', END, { isPausing: true, ...old, damages: 300 }, 'END_NEXT_PERIOD'],
  ['an old plan, its renewal', STOP_RENEWAL, { ...old, damages: 300 }, 'END_NEXT_PERIOD'],
  ['an old plan with damages', END, { ...old, damages: 300 }, 'PAY_DAMAGES'],
  ['an old plan without, whatever the answer', END, { ...old, ...saying('wantToPause') }, 'TERMINATE'],
  ['damages are for old plans alone', END, { damages: 300, isDecided: true }, 'END_NEXT_PERIOD'],
  ['declined', END, { ...saying('wantToPause'), isDecided: true }, 'END_NEXT_PERIOD'],
  ['a pause', END, saying('wantToPause'), 'OFFER_PAUSE'],
  ['another plan', END, UNSUITABLE, 'OFFER_OTHER_PLAN'],
  ['no other plan', END, { ...UNSUITABLE, hasOtherPlans: false }, 'END_NEXT_PERIOD'],
  ['too few scooters', END, saying('insufficientQuantityOfScootersOrStations'), 'SHOW_SAVED_TIME'],
  ['another way to travel', END, saying('thereHaveOtherAlternatives'), 'SHOW_SAVED_TIME'],
  ['trouble with riding', END, saying('thereIsAProblemWithRiding'), 'SHOW_SAVED_TIME'],
  ['an answer that nothing follows', END, saying('price'), null],
  ['only the renewal of a current plan', STOP_RENEWAL, {}, null],
])('%s', (_, request, facts, step) => {
  // The row's facts are spread last and win. A row's `answers` replaces the empty object as a
  // whole.
  const usual = { answers: {}, isDecided: false, isPausing: false, isOldPlan: false, damages: 0, hasOtherPlans: true };
  expect(leavingStep({ ...usual, request, ...facts })).toBe(step);
});

// Only the presence of the next contract is read, so an empty object will do for one. With {} the
// flag alone decides: true gives true, false gives false.
test.each([
  ['no next plan', null, false, true],
  ['a larger next plan', {}, true, true],
  ['another next plan', {}, false, false],
])('damages with %s', (_, nextRunUserContract, isExistNextUpgradeUserContract, isDue) => {
  expect(mayCostDamages({ nextRunUserContract, isExistNextUpgradeUserContract })).toBe(isDue);
});
