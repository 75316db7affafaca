/*
 * Feeds nextRunUserContractOf one rider's facts at a time and compares the id, plan and start of
 * the contract it foresees. The shared facts hold one bought contract, a catalogue with one plan
 * and an allowance of another plan, so the id and plan in a result show which source it was built
 * from.
 */
import { parseJsonText } from '@/utils/jsonText';
import type { PlanWithContracts, UserContractDetails } from '../records/contract';
import { UserRidePlan } from '../ridePlan';
import { UserContract } from '../userContract';
import { nextRunUserContractOf } from './nextRunUserContract';

const plans = [
  { id: 10, details: {}, description: {}, contracts: [{ id: 1, itemId: 10, details: {} }] },
] as PlanWithContracts[];
/**
 * The period ends on 2024/04/01, the day on which the renewals are expected to start. `details` is
 * spread last, so a row can add a cancelled renewal or a change of plan.
 */
const runningOf = (details: UserContractDetails = {}) =>
  new UserContract({
    id: 5,
    details: JSON.stringify({
      activateDatas: [{ isActivated: true, ridePlanDuration: ['2024/03/01', '2024/04/01'] }],
      ...details,
    }),
    activateLogs: '[{"payForActivate":{"paymentSuccess":true}}]',
  });
/**
 * Its logs hold an entry, so that the check for '[]' at the end can tell emptied logs from copied
 * ones.
 */
const bought = {
  id: 6,
  contractId: 1,
  isActive: false,
  createdAt: '',
  details: '{"endTime":"x"}',
  activateLogs: '[{}]',
};
/**
 * With no plan attached, the comparison below looks at its id alone.
 */
const onRecord = { ...bought, ridePlan: null, contract: undefined };
/**
 * Plan 20 is not in the catalogue, so a renewal of the same plan must take it from the activated
 * allowance.
 */
const facts = {
  nextRunUserContract: null,
  runningUserContract: null,
  activatedUserRidePlan: new UserRidePlan({ id: 7, ridePlan: { id: 20 } }),
  pausing: {},
  userContracts: [bought],
  plans,
};
/**
 * Months count from 0, so this is 2 May 2024 at 9:00 local time, expected as '2024/05/02'.
 */
const pausing = { contractId: 1, ts: new Date(2024, 4, 2, 9).getTime() };

test.each([
  ['no plan and no pause', {}, null],
  [
    'a contract on record, though renewal is cancelled',
    {
      runningUserContract: runningOf({ autoRenewCanceled: true }),
      nextRunUserContract: onRecord,
    },
    { id: 6 },
  ],
  ['renewal cancelled', { runningUserContract: runningOf({ autoRenewCanceled: true }) }, null],
  ['the catalogue not loaded', { runningUserContract: runningOf(), plans: undefined }, null],
  ['a renewal of the same plan', { runningUserContract: runningOf() }, { id: 5, plan: 20, startTime: '2024/04/01' }],
  [
    'a renewal into another plan',
    { runningUserContract: runningOf({ autoRenewContractId: 1 }) },
    { id: 5, plan: 10, startTime: '2024/04/01' },
  ],
  ['a renewal into a plan that is gone', { runningUserContract: runningOf({ autoRenewContractId: 9 }) }, null],
  ['a pause', { pausing }, { id: 6, plan: 10, startTime: '2024/05/02' }],
  ['a pause before the contracts are loaded', { pausing, userContracts: [] }, null],
])('%s', (_, given, expected) => {
  const next = nextRunUserContractOf({ ...facts, ...given });
  // A null result passes through as null; otherwise only the fields that tell the cases apart are
  // kept.
  expect(
    next && {
      id: next.id,
      ...(next.ridePlan && {
        plan: next.ridePlan.id,
        startTime: parseJsonText<UserContractDetails>(next.details, {}).startTime,
      }),
    },
  ).toEqual(expected);
  // What happened to the source has not happened to its successor.
  if (next && next !== onRecord) expect(next.activateLogs).toBe('[]');
});
