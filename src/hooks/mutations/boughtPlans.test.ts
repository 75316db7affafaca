/*
 * Runs the mutation against a rider with a pause noted on 2 December and a second, active
 * contract, and checks whether the one request that ends the pause goes out.
 */
import { fakeService } from '@/testing/fakeService';
import { runMutation } from '@/testing/runMutation';
import { signIn } from '@/testing/signIn';
import { useEndOvertakenPause } from './boughtPlans';

const END_PAUSE = 'DELETE user-meta/delete-self-by-key';

// 3 December is later than the pause, so the date alone decides the first row. Bought on 1
// December, the others depend on a renewal that runs now.
test.each([
  ['ends where a plan was bought since', '2026-12-03', { autoRenewCanceled: true }, [END_PAUSE]],
  ['ends where its plan renews after all', '2026-12-01', { autoRenewCanceled: false }, [END_PAUSE]],
  ['stands where the rider has set it since', '2026-12-01', { autoRenewCanceled: true }, []],
  ['stands beside a plan that has not begun', '2026-12-01', { startTime: '2999-11-01' }, []],
])('a pause %s', async (_, boughtAt, details, ended) => {
  await signIn({ id: 7 });
  // `details` comes last, so the fourth row's start in 2999 replaces this one.
  const running = JSON.stringify({ startTime: '2026-11-20', endTime: '2999-12-20', ...details });
  const { writes } = fakeService({
    'GET user-contracts/self': [
      { id: 1, contractId: 9, createdAt: '2026-11-01', isActive: false, details: '{}' },
      { id: 2, contractId: 3, createdAt: boughtAt, isActive: true, details: running },
    ],
    'GET contracts': [],
    'GET user-meta/get-self': [
      { metaKey: 'resume_contract', metaValue: '{"contractId":9,"ts":1}', createdAt: '2026-12-02' },
    ],
  });
  await runMutation(useEndOvertakenPause, undefined);
  expect(writes()).toEqual(ended);
});
