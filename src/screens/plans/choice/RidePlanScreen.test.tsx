/*
 * Opens the plan pages against a fake service and checks where a choice leads: to a purchase, to a
 * change of plan or to a hint. The shared answers describe a rider without a plan, and a test
 * overrides just what it is about. Navigation is checked through the recorded `moves`, compared as
 * a whole, so an extra move fails the test as well.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { useMachinesStore } from '@/stores/machinesStore';
import { type Answers, refusal } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { ACCOUNT_ID } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { HourlyRidePlanScreen } from './HourlyRidePlanScreen';
import { RidePlanScreen } from './RidePlanScreen';

/**
 * Named because tests replace this one answer to give the rider a plan or to make the request
 * fail.
 */
const EFFECT = 'GET user-contracts/take-self-effect';
/**
 * The minutes serve as the price too, which keeps the fixtures short. `details` is a JSON string
 * here, so the parsing is tested along with the rest.
 */
const plan = (id: number, planMinutes: number, details = {}) => ({
  id,
  planMinutes,
  isActive: true,
  isVisible: true,
  actualPayPrice: planMinutes,
  details: JSON.stringify(details),
});
const contract = (id: number, itemId: number, descAttrs = {}) => ({
  id,
  itemId,
  details: JSON.stringify({ descAttrs }),
});
/**
 * A paid contract whose period spans from 2000 to 2999, so it is running whenever the tests are
 * run.
 */
const running = {
  id: 5,
  contractId: 10,
  isActive: true,
  details: JSON.stringify({ activateDatas: [{ isPaid: true, ridePlanDuration: ['2000-01-01', '2999-01-01'] }] }),
  activateLogs: '[]',
};
/**
 * Plan 2 is the default, so it is chosen without a press. Its contract 20 is hidden, which is why
 * the tests expect 21.
 */
const SERVICE: Answers = {
  'GET ride-plans': [plan(1, 150), plan(2, 300, { isDefault: true }), plan(3, 60, { isHourly: true })],
  // The first contract of the larger plan is not on offer.
  'GET contracts': [contract(10, 1), contract(20, 2, { hidden: true }), contract(21, 2), contract(30, 3)],
  'GET ravo-options': [{ name: 'area_contract_mapping', value: '{"default":[10,20,21,30]}' }],
  'GET user-contracts/self': [],
  [EFFECT]: { activeUserContract: [], runningUserContract: [] },
};

const route = { name: 'PLAN_SCREEN' as const, params: { ridePlanType: 'MONTHLY' } };
/**
 * Later answers win over the shared ones. The returned `answers` can be changed while the screen
 * is open.
 */
const open = async (answers: Answers = {}) => {
  useMachinesStore.setState({ isAlreadyTakenMachines: true });
  const opened = await openScreen(<RidePlanScreen route={route} />, {
    rider: { id: ACCOUNT_ID },
    answers: { ...SERVICE, ...answers },
  });
  await pass(1000);
  return opened;
};

test('a rider without a plan buys the contract that is on offer', async () => {
  const { moves } = await open();
  await press('選擇 300 分鐘');
  expect(moves).toEqual([['PURCHASE_RIDE_PLAN_SCREEN', { ridePlanId: 2, contractId: 21 }]]);
});

// The plans are listed despite the refusal, but the button stays disabled. After a successful
// retry the same choice leads through the hint to a change of plan, not to a purchase.
test('nobody is sold a plan before it is known which one they have', async () => {
  const { moves, answers } = await open({ [EFFECT]: refusal('BUSY') });
  await pass(10_000);
  expect(screen.getByRole('button', { name: '請選擇' })).toBeDisabled();
  screen.getByRole('radio', { name: /300 分鐘/ });

  const activatedUserRidePlan = { id: 7, userContractId: 5, ridePlan: plan(1, 150) };
  // Changed on the open screen, so the retry below gets this answer instead of the refusal. The
  // running contract ends on 2999-01-01, the day on which the new period in the hint begins.
  answers[EFFECT] = { activeUserContract: [running], runningUserContract: [running], activatedUserRidePlan };
  await press('再試一次');
  await press('選擇 300 分鐘');
  expect(screen.getByText(/新方案時長為：【2999\/01\/01～2999\/01\/31】/)).toBeOnTheScreen();
  await press('確認');
  expect(moves).toEqual([['UPGRADE_PURCHASE_CONTRACT_SCREEN', { ridePlanId: 2, contractId: 21 }]]);
});

test.each([
  ['a rider with a monthly plan is sold no day pass', true, []],
  ['a rider without one is', false, [['PURCHASE_RIDE_PLAN_SCREEN', { ridePlanId: 3, contractId: 30 }]]],
])('%s', async (_, hasPlan, expected) => {
  useMachinesStore.setState({ isAlreadyTakenMachines: true });
  const activatedUserRidePlan = { id: 7, userContractId: 5, ridePlan: plan(1, 150) };
  const { moves } = await openScreen(<HourlyRidePlanScreen />, {
    rider: { id: ACCOUNT_ID },
    answers: {
      ...SERVICE,
      ...(hasPlan && {
        [EFFECT]: { activeUserContract: [running], runningUserContract: [running], activatedUserRidePlan },
      }),
    },
  });
  await pass(1000);
  // Finds exactly one radio or throws, so it also proves that the two monthly plans are kept off
  // the hourly page.
  fireEvent.press(screen.getByRole('radio'));
  await press('購買並套用 9 折');
  expect(moves).toEqual(expected);
  // The rider with a plan must be told why nothing happened; the other must not see that hint.
  expect(screen.queryAllByText(/您目前正在套用月租方案/)).toHaveLength(hasPlan ? 1 : 0);
});
