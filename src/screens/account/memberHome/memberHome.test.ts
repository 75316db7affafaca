/*
 * Checks what the member home shows for each sort of rider: the header's texts and links, the list
 * of blocks, and the time left on a pass. The main table starts from raw facts and sends them
 * through planStateOf, so it also covers how a plan's kind is found. The other tests call the
 * functions directly with a kind or a fixed time.
 */
import { type PlanState, planStateOf } from '@/models/plan/planState';
import { UserRidePlan } from '@/models/ridePlan';
import { UserContract } from '@/models/userContract';
import { timeLeft } from './Countdown';
import { getHeaderStatusConfig } from './headerStatus';
import { homeBlocks } from './homeBlocks';

const runningUserContract = new UserContract({ id: 1 });
/**
 * The details decide the kind of plan, and fields come last, so they can override the defaults.
 * The 42 minutes left differ from the plan's 120, so a header that showed the wrong number would
 * fail.
 */
const planOf = (details: object, fields = {}) =>
  new UserRidePlan({ id: 2, remainingMinutes: 42, ridePlan: { planMinutes: 120, details }, ...fields });
const monthly = planOf({});
const hourly = planOf({ isHourly: true }, { endDate: '2024-03-20T00:00:00Z' });
const old = planOf({ deprecated: true });
const both = { runningUserContract, isPausing: false };

const current = 'ActivatedUserRidePlanBlock';
const rides = 'CurrentMonthRentalLogSummary';
/**
 * Shared by the rows whose header counts minutes, the old rent among them.
 */
const minutesLeft = { statusTitle: '42', statusTitleSuffix: '分鐘', title: '可用時數', shoppingLinkText: '加值時數' };
const noPlan = {
  statusTitleSuffix: '快來購買方案',
  shoppingLinkScreen: 'PLAN_LIST_SCREEN',
  displayComboMissionLink: false,
};

// The rows cover combinations as well as plain cases. A pause that has been asked for doesn't hide
// a plan that is still running, and a contract without an allowance, or an allowance without a
// contract, counts as no plan.
test.each([
  {
    rider: 'with minutes by the month',
    facts: { ...both, activatedUserRidePlan: monthly },
    header: minutesLeft,
    blocks: [current, 'DosageReminderBlock', 'NextContractBlock'],
  },
  {
    rider: 'who pauses after the running month',
    facts: { runningUserContract, activatedUserRidePlan: monthly, isPausing: true },
    header: minutesLeft,
    blocks: [current, 'DosageReminderBlock', 'NextContractBlock'],
  },
  {
    rider: 'with an hourly pass',
    facts: { ...both, activatedUserRidePlan: hourly },
    header: {
      statusTitle: '120 分鐘月用量悠遊券',
      title: { endsAt: '2024-03-20T00:00:00Z' },
      displayShoppingLink: false,
      displayComboMissionLink: true,
    },
    blocks: [current],
  },
  {
    rider: 'with an old monthly rent',
    facts: { ...both, activatedUserRidePlan: old },
    header: minutesLeft,
    blocks: [current],
  },
  {
    rider: 'who pauses',
    facts: { runningUserContract: null, activatedUserRidePlan: null, isPausing: true },
    header: { title: '方案暫停中', displayShoppingLink: false, displayComboMissionLink: true },
    blocks: ['PausingUserRidePlanBlock', 'NextContractBlock'],
  },
  {
    rider: 'without a plan',
    facts: { runningUserContract: null, activatedUserRidePlan: null, isPausing: false },
    header: noPlan,
    blocks: ['MissionComboSummary', rides],
  },
  {
    rider: 'whose contract has no allowance',
    facts: { ...both, activatedUserRidePlan: null },
    header: noPlan,
    blocks: ['MissionComboSummary', rides],
  },
  {
    rider: 'whose allowance has no contract',
    facts: { runningUserContract: null, activatedUserRidePlan: monthly, isPausing: false },
    header: noPlan,
    blocks: ['MissionComboSummary', rides],
  },
])('the member home of a rider $rider', ({ facts, header, blocks }) => {
  const plan = planStateOf(facts);
  // Compares just the keys a row lists, whereas the blocks below must match exactly, order
  // included.
  expect(getHeaderStatusConfig(plan)).toMatchObject(header);
  expect(homeBlocks(plan.kind, true)).toEqual(blocks);
});

// These two states are written out by hand instead of being derived from facts.
test.each<PlanState>([{ kind: 'UNKNOWN' }, { kind: 'FAILED', reload: jest.fn() }])(
  'a rider whose plan is $kind is offered none',
  (plan) => {
    expect(getHeaderStatusConfig(plan)).toMatchObject({ displayShoppingLink: false, displayComboMissionLink: false });
    expect(homeBlocks(plan.kind, true)).toEqual([]);
  },
);

test('a rider without a plan who has not begun the missions is invited to', () => {
  expect(homeBlocks('NONE', false)).toEqual(['OpenMissionPortal', rides]);
});

// Measured from midnight on 15 March: 04:00 on the 19th is four days and four hours away, which
// makes 100 hours. Seconds are dropped, so 59 of them give 00, and an end in the past or a missing
// one gives zeros as well.
test.each([
  ['2024-03-19T04:00:00Z', '100', '00'],
  ['2024-03-15T02:05:30Z', '02', '05'],
  ['2024-03-15T00:00:59Z', '00', '00'],
  ['2024-03-14T00:00:00Z', '00', '00'],
  [null, '00', '00'],
])('a pass that ends at %s has %s hours and %s minutes left', (endsAt, hours, minutes) => {
  expect(timeLeft(endsAt, Date.parse('2024-03-15T00:00:00Z'))).toEqual({ hours, minutes });
});
