import { UserContract } from '@/models/userContract';
import { fakeService, lostConnection } from '@/testing/fakeService';
import { runMutation } from '@/testing/runMutation';
import { signIn } from '@/testing/signIn';
import * as hooks from './machineContractMutationHooks';

jest.useFakeTimers();
beforeEach(() => signIn({ id: 7 }));

const RENEW = 'POST user-contracts/specify-auto-renew-contract-id';
const CANCEL = 'POST user-contracts/cancel-auto-renew';
const SAVE_PAUSE = 'POST user-meta/save-self';
const END_PAUSE = 'DELETE user-meta/delete-self-by-key';

const running = new UserContract({ id: 4, details: '{"activateDatas":[]}' } as never);
const plans = [{ id: 70, contracts: [{ id: 9 }] }] as never;
const end = () => runMutation(hooks.useEndNextPeriod, 4);
const renew = () =>
  runMutation(() => hooks.useUpgradeMonthlyContract({ plans }), {
    currentUserContract: running,
    upcomingContract: { id: 9, itemId: 70 } as never,
  });
const pause = () =>
  runMutation(hooks.usePauseUserContract, {
    userContactId: 4,
    pauseContractId: 9,
    nextRenewUserContractTime: 1_700_000_000_000,
  });

/** The next period as the service has it. `late`: the first such request breaks off, and is carried out 24 s later. */
function service(late: string) {
  const now = { renewsWith: 9 as number | null, isPaused: false };
  const answers = {
    [RENEW]: ({ autoRenewContractId }: { autoRenewContractId: number }) => {
      now.renewsWith = autoRenewContractId;
    },
    [CANCEL]: () => {
      now.renewsWith = null;
    },
    [SAVE_PAUSE]: () => {
      now.isPaused = true;
    },
    [END_PAUSE]: () => {
      now.isPaused = false;
    },
  };
  const work = answers[late as keyof typeof answers] as (body: never) => void;
  fakeService({
    ...answers,
    [late]: (body: never) => {
      if (fakes.isLate) return work(body);
      fakes.isLate = true;
      setTimeout(work, 24_000, body);
      return lostConnection();
    },
    'POST user-contracts/set-user-coupon-id-for-auto-renew': {},
    'GET contracts': [],
    'GET user-contracts/self': () => {
      const details = { autoRenewCanceled: now.renewsWith === null, autoRenewContractId: now.renewsWith ?? undefined };
      return [{ id: 4, contractId: 9, isActive: true, details: JSON.stringify(details) }];
    },
    'GET user-meta/get-self': () =>
      now.isPaused ? [{ metaKey: 'resume_contract', metaValue: '{"contractId":9,"ts":1700000000000}' }] : [],
  });
  const fakes = { isLate: false };
  return now;
}

const ENDS = { renewsWith: null, isPaused: false };
const PAUSES = { renewsWith: null, isPaused: true };
const RENEWS = { renewsWith: 9, isPaused: false };

test.each([
  ['a renewal, and the rider leaves', RENEW, ENDS, renew, end, ENDS],
  ['a renewal, and the rider pauses', RENEW, ENDS, renew, pause, PAUSES],
  ['the end of the renewal, and the rider stays', CANCEL, RENEWS, end, renew, RENEWS],
  ['an end that stood already, and the rider stays', CANCEL, ENDS, end, renew, RENEWS],
  ['a pause, and the rider leaves', SAVE_PAUSE, RENEWS, pause, end, ENDS],
  ['a pause, and the rider stays', SAVE_PAUSE, RENEWS, pause, renew, RENEWS],
  ['the end of a pause, and the rider pauses again', END_PAUSE, PAUSES, end, pause, PAUSES],
])(
  'the newest choice stands though an older one is carried out after it: %s',
  async (_, late, before, first, then, after) => {
    const now = Object.assign(service(late), before);
    void first();
    await jest.advanceTimersByTimeAsync(12_000);
    const outcome = then();
    await jest.advanceTimersByTimeAsync(5_000);
    expect((await outcome).error).toBeUndefined();
    await jest.advanceTimersByTimeAsync(60_000);
    expect(now).toEqual(after);
  },
);

test('what another phone has chosen since stays', async () => {
  const now: ReturnType<typeof service> = Object.assign(service(RENEW), ENDS);
  void renew();
  await jest.advanceTimersByTimeAsync(12_000);
  void end();
  await jest.advanceTimersByTimeAsync(5_000);
  now.renewsWith = 5;
  await jest.advanceTimersByTimeAsync(5_000);
  expect(now.renewsWith).toBe(5);
});
