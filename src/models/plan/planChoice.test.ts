/*
 * Checks which plan is preselected, what a choice leads to and which values a hint carries, using
 * the real models without mocks. Small builders derive a plan's numbers from its id, so a table
 * row states only what differs from the defaults. Several rows meet two conditions at once,
 * because the results depend on the order in which the code under test asks its questions.
 */
import type { ContractDetails } from '../records/contract';
import { RidePlan, UserRidePlan } from '../ridePlan';
import { UserContract } from '../userContract';
import type { OfferedPlan } from './offeredPlans';
import { defaultRidePlanId, hintValues, type OwnPlan, outcomeOfChoice } from './planChoice';

/**
 * Id 2 gives 200 minutes for 200, sold by contract 20. `record` replaces whole members of the
 * plan, such as `details`, while the third argument goes to the contract.
 */
const offered = (id: number, record: Partial<OfferedPlan> = {}, details: ContractDetails = {}) => {
  const contractToBuy = { id: id * 10, itemId: id, details };
  const plan = { id, planMinutes: id * 100, actualPayPrice: id * 100, details: {}, description: {}, ...record };
  return { ...plan, contracts: [contractToBuy], contractToBuy } as OfferedPlan;
};
/**
 * The price stays 200 whatever the id, so plan 3 has 300 minutes for 200.
 */
const allowance = (id: number, details = {}) =>
  new UserRidePlan({ ridePlan: new RidePlan({ id, planMinutes: id * 100, actualPayPrice: 200, details }) });

/**
 * One paid instalment, unless `details` brings its own `activateDatas`: it is spread last and
 * replaces the list as a whole.
 */
const contract = (details = {}, isActive = true) =>
  new UserContract({ id: 1, isActive, details: JSON.stringify({ activateDatas: [{ isPaid: true }], ...details }) });
const own = (activated: UserRidePlan | null, record: Partial<OwnPlan> = {}): OwnPlan => ({
  status: 'ONLY_RUNNING_CONTRACT',
  runningUserContract: contract(),
  activatedUserRidePlan: activated,
  ...record,
});
const NO_PLAN = own(null, { status: 'NO_PLAN', runningUserContract: null });
const [A, B, C] = [1, 2, 3];

describe('the plan that is chosen at first', () => {
  const plans = [offered(A), offered(B), offered(C)];
  const usual = [
    offered(A),
    offered(B, { details: { isDefault: true } }),
    offered(C, { details: { isDefault: true } }),
  ];

  // With 3 running nothing follows in the list, so its neighbour 2 is expected. A next plan 9
  // isn't found, which leads to the first plan, 1, whereas a running plan 9 gives null.
  test.each([
    ['no plan, one recommended', NO_PLAN, plans, null, B, B],
    ['no plan, one recommended that is not sold here', NO_PLAN, usual, null, 9, B],
    ['no plan, two usual ones', NO_PLAN, usual, null, undefined, B],
    ['no plan, none usual', NO_PLAN, plans, null, undefined, null],
    ['a middle one runs', own(allowance(B)), plans, null, undefined, C],
    ['the largest runs', own(allowance(C)), plans, null, undefined, B],
    ['the next is the middle one', own(allowance(A)), plans, B, undefined, C],
    ['the next is the largest', own(allowance(B)), plans, C, undefined, B],
    ['the next is not sold here', own(allowance(B)), plans, 9, undefined, A],
    ['the running one is not sold here', own(allowance(9)), plans, null, undefined, null],
    ['the running one is the only one', own(allowance(A)), [offered(A)], null, undefined, null],
    ['a contract without an allowance', own(null), plans, null, undefined, null],
  ])('%s', (_, rider, sold, nextRidePlanId, wantedRidePlanId, expected) => {
    expect(defaultRidePlanId({ own: rider, plans: sold, nextRidePlanId, wantedRidePlanId })).toBe(expected);
  });
});

describe('what follows a choice', () => {
  const hourly = { details: { isHourly: true } };
  const old = allowance(A, { deprecated: true });
  const unpaid = contract({ activateDatas: [{ isPaid: true }, { isPaid: false }] });
  const ended = contract({}, false);
  const cheap = { actualPayPrice: 100 };

  // The `isLinePay` rows that expect something else pin the order: no plan, a booked contract and
  // an hourly choice are decided before the way of paying.
  test.each([
    ['riding', NO_PLAN, {}, { isRiding: true }, 'RIDING'],
    ['no plan, with LINE Pay too', NO_PLAN, {}, { isLinePay: true }, 'PURCHASE'],
    [
      'the next is booked',
      own(allowance(A), { status: 'HAS_NEXT_CONTRACT' }),
      {},
      { isLinePay: true },
      'HAS_NEXT_CONTRACT',
    ],
    ['a pass runs', own(allowance(A, { isHourly: true })), {}, {}, 'EXIST_HOURLY_RIDE_PLAN'],
    ['a pass beside a plan', own(old), hourly, { isLinePay: true }, 'EXIST_MONTHLY_RIDE_PLAN_AND_BUY_HOURLY'],
    ['a plan runs, LINE Pay', own(allowance(A)), {}, { isLinePay: true }, 'LINE_PAY'],
    ['a cheaper plan after a plan of today', own(allowance(C)), cheap, {}, 'UPGRADE_WITH_FINISH_CONTRACT'],
    ['with open instalments', own(old, { runningUserContract: unpaid }), {}, {}, 'UPGRADE_WITHOUT_FINISH_CONTRACT'],
    ['a cheaper plan after an old rent', own(old), cheap, {}, 'DOWNGRADE'],
    ['the same, and the rent has ended', own(old, { runningUserContract: ended }), cheap, {}, 'CHANGE'],
    ['a contract without an allowance', own(null), {}, {}, 'UNCLEAR'],
  ])('%s', (_, rider, chosen, facts, expected) => {
    const outcome = outcomeOfChoice({
      own: rider,
      selected: offered(B, chosen),
      isRiding: false,
      isLinePay: false,
      ...facts,
    });
    // Hint names and outcome kinds don't overlap, so one string per row tells them apart.
    expect(outcome.kind === 'HINT' ? outcome.hint : outcome.kind).toBe(expected);
  });
});

describe('what a hint names', () => {
  const due = (date: string) => own(allowance(A), { runningUserContract: contract({ activateDatas: [{ date }] }) });

  test('the new period: 30 days, and a month with all instalments and gifts after an old rent', () => {
    const kind = 'UPGRADE_WITH_FINISH_CONTRACT';
    // Thirty days from 31 January 2999, which is no leap year: 28 of them reach 28 February, two
    // more 2 March.
    expect(hintValues(kind, due('2999-01-31'), offered(B))).toMatchObject({
      nextPeriodStartDate: '2999/01/31',
      nextContractEndDate: '2999/03/02',
    });
    // Only the running plan is swapped for a deprecated one; the due date stays the same.
    const fromOldRent = { ...due('2999-01-31'), activatedUserRidePlan: allowance(A, { deprecated: true }) };
    const long = offered(B, {}, { installments: 3, giftRidePlans: [{ type: 'TwoWeeks' }] });
    expect(hintValues(kind, fromOldRent, long).nextContractEndDate).toBe('2999/05/15');
  });

  test('no date where none is due', () => {
    // The due date is long past, so the end must stay empty instead of being counted from an old
    // day.
    expect(hintValues('UPGRADE_WITH_FINISH_CONTRACT', due('2000-01-01'), offered(B)).nextContractEndDate).toBe('');
  });

  test('both plans of a smaller choice', () => {
    // Both plans cost 200, so it is the nickname, used in place of the price, that sets the two
    // names apart.
    const small = offered(B, {}, { descAttrs: { nickname: '小資' } });
    expect(hintValues('DOWNGRADE', own(allowance(A, { deprecated: true })), small)).toMatchObject({
      currentContractName: '200 月租方案',
      currentBuyContractName: '小資方案',
    });
  });
});
