/*
 * Checks which kind `usePlanState` reports while its requests load, fail and load again, against a
 * faked service and a faked clock. The tests swap entries of `answers` between requests, and time
 * moves on only through `pass`, so each expectation sees one definite moment.
 */
import { act, renderHook } from '@testing-library/react-native';
import { fakeService } from '@/testing/fakeService';
import { runMutation } from '@/testing/runMutation';
import { signIn } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { usePurchaseContract } from '../mutations/contractPurchases';
import { usePlanState } from './usePlanState';

jest.useFakeTimers();

const EFFECT = 'GET user-contracts/take-self-effect';
const SETTINGS = 'GET user-meta/get-self';
const userContract = { id: 1, contractId: 1, details: '{}', activateLogs: '[]' };
/**
 * Contracts without a ride plan: with a pause beside them they count as PAUSED, without one as
 * NONE.
 */
const contractAlone = {
  activeUserContract: [userContract],
  runningUserContract: [userContract],
  activatedUserRidePlan: null,
};
const pause = { metaKey: 'resume_contract', metaValue: '{"contractId":1}' };

beforeEach(() => signIn());

// Runs once for each request, with the other one answering well, so either failure alone must be
// enough.
test.each([EFFECT, SETTINGS])('without %s nobody knows whether there is a plan, until it loads again', async (call) => {
  const { answers } = fakeService({ [EFFECT]: contractAlone, 'GET contracts': [], [SETTINGS]: [pause] });
  // Kept so that the reload can get the proper answer after the error.
  const answer = answers[call];
  answers[call] = new Error('BUSY');
  const { result } = renderHook(() => usePlanState());
  expect(result.current.kind).toBe('UNKNOWN');
  await pass(10_000);
  const plan = result.current;
  // Fails the test with the kind it found, and lets the compiler see that `reload` exists.
  if (plan.kind !== 'FAILED') throw new Error(plan.kind);

  // The answer takes 500 ms, which leaves time to see UNKNOWN before PAUSED.
  answers[call] = () => new Promise((done) => setTimeout(done, 500, answer));
  act(plan.reload);
  await pass();
  expect(result.current.kind).toBe('UNKNOWN');
  await pass(1000);
  expect(result.current.kind).toBe('PAUSED');
});

test('a signed-in rider whose profile fails can load it again', async () => {
  const PROFILE = 'GET accounts/get-user-profile';
  // Signed in, but without the profile's id, so the profile has to be loaded first.
  await signIn({ id: null });
  const { answers } = fakeService({ [PROFILE]: new Error('BUSY'), [EFFECT]: contractAlone, [SETTINGS]: [pause] });
  answers['GET contracts'] = [];
  const { result } = renderHook(() => usePlanState());
  await pass(10_000);
  const plan = result.current;
  if (plan.kind !== 'FAILED') throw new Error(plan.kind);
  answers[PROFILE] = { id: 7 };
  act(plan.reload);
  await pass(1000);
  expect(result.current.kind).toBe('PAUSED');
});

test('a contract without an allowance is no plan; a failed refresh changes nothing', async () => {
  const { answers } = fakeService({ [EFFECT]: contractAlone, 'GET contracts': [], [SETTINGS]: [] });
  const { result } = renderHook(() => usePlanState());
  await pass();
  expect(result.current.kind).toBe('NONE');

  answers[EFFECT] = new Error('BUSY');
  // A second reader mounts after the answer has turned into an error; the first must still say
  // NONE.
  renderHook(() => usePlanState());
  await pass(10_000);
  expect(result.current.kind).toBe('NONE');
});

test('after a purchase nobody counts as having no plan before it has been read anew', async () => {
  const none = { activeUserContract: [], runningUserContract: [] };
  const { answers } = fakeService({ [EFFECT]: none, 'GET contracts': [], [SETTINGS]: [] });
  const { result } = renderHook(() => usePlanState());
  await pass();
  expect(result.current.kind).toBe('NONE');

  // Slow and failing: right after the purchase the state is UNKNOWN, and once the request has
  // failed it is FAILED. The NONE read earlier must not come back, or a rider who has just paid
  // would seem to have no plan.
  answers[EFFECT] = () => new Promise((done) => setTimeout(done, 500, new Error('BUSY')));
  await runMutation(usePurchaseContract, { contractId: 1 });
  expect(result.current.kind).toBe('UNKNOWN');
  await pass(10_000);
  expect(result.current.kind).toBe('FAILED');
});
