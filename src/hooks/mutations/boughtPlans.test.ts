import { fakeService } from '@/testing/fakeService';
import { runMutation } from '@/testing/runMutation';
import { signIn } from '@/testing/signIn';
import { useEndOvertakenPause } from './boughtPlans';

test.each([
  ['ends where a plan was bought since', '2026-12-03', ['DELETE user-meta/delete-self-by-key']],
  ['stands where the rider has set it since', '2026-12-01', []],
])('a pause %s', async (_, boughtAt, ended) => {
  await signIn({ id: 7 });
  const { writes } = fakeService({
    'GET user-contracts/self': [
      { id: 1, contractId: 9, createdAt: '2026-11-01', details: '{}' },
      { id: 2, contractId: 3, createdAt: boughtAt, details: '{}' },
    ],
    'GET contracts': [],
    'GET user-meta/get-self': [
      { metaKey: 'resume_contract', metaValue: '{"contractId":9,"ts":1}', createdAt: '2026-12-02' },
    ],
  });
  await runMutation(useEndOvertakenPause, undefined);
  expect(writes()).toEqual(ended);
});
