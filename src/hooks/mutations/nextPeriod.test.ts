/*
 * Checks that the choices for the next period, pressed shortly after each other, leave the service
 * as the last press that reports success wanted it, even when a request is carried out long after
 * its connection broke. `useChoices` offers the presses, `presses` turns each into "done" or
 * "unfinished", and `service` holds the state that writes change and reads show. Late requests and
 * the hooks' own waiting run on one fake clock, so a test moves on by advancing it.
 */
import { renderHook } from '@testing-library/react-native';
import { UserContract } from '@/models/userContract';
import { fakeService, lostConnection } from '@/testing/fakeService';
import { signIn } from '@/testing/signIn';
import * as hooks from './machineContractMutationHooks';

// `Date.now()` is faked as well, so advancing the timers also moves the 60 s for which an
// unanswered change stays open.
jest.useFakeTimers();
beforeEach(() => signIn({ id: 7 }));

const RENEW = 'POST user-contracts/specify-auto-renew-contract-id';
const CANCEL = 'POST user-contracts/cancel-auto-renew';
const SAVE_PAUSE = 'POST user-meta/save-self';
const END_PAUSE = 'DELETE user-meta/delete-self-by-key';

const running = new UserContract({ id: 4, details: '{"activateDatas":[]}' } as never);
const plans = [{ id: 70, contracts: [{ id: 9 }] }] as never;
const useChoices = () => {
  const [end, renew, pause] = [
    hooks.useCancelUserContractAutoRenew(),
    hooks.useUpgradeMonthlyContract({ plans }),
    hooks.usePauseUserContract(),
  ];
  const renewal = { currentUserContract: running, upcomingContract: { id: 9, itemId: 70 } as never };
  return {
    end: () => end.mutateAsync(4),
    renew: () => renew.mutateAsync(renewal),
    coupon: () => renew.mutateAsync({ ...renewal, opt: { userCouponId: 5 }, keepsNextContract: true }),
    // The same contract id and time as in the row that `service` shows for a pause. A pause counts
    // as saved only when the two are equal as JSON.
    pause: () =>
      pause.mutateAsync({ userContactId: 4, pauseContractId: 9, nextRenewUserContractTime: 1_700_000_000_000 }),
  };
};
type Press = keyof ReturnType<typeof useChoices>;

/** Presses that go on beside each other, and nobody looks at the page. */
function presses() {
  const { result } = renderHook(useChoices);
  // biome-ignore lint/suspicious/noExplicitAny: React's own switch
  (globalThis as any).IS_REACT_ACT_ENVIRONMENT = false;
  // A rejection becomes a value, so a press that nobody awaits can't fail the test as an unhandled
  // one.
  return (name: Press) =>
    result.current[name]().then(
      () => 'done',
      () => 'unfinished',
    );
}

/**
 * The coupon has no place here: its write is answered with an empty object, and no read shows it.
 */
type NextPeriod = { renewsWith: number | null; isPaused: boolean };

/**
 * The next period as the service has it. `delayOf`: after so many milliseconds it carries a request out whose connection
 * has broken long before; null: at once, with an answer.
 */
function service(before: NextPeriod, delayOf: (call: string) => number | null, isDown = () => false) {
  // A copy, since the writes change it and the constants below are shared by all cases.
  const now = { ...before };
  const change = (call: string, work: (body: never) => void) => ({
    [call]: (body: never) => {
      const delay = delayOf(call);
      // Compared with null because 0 is a delay too: the connection still breaks, and the work
      // follows by timer.
      if (delay === null) return work(body);
      setTimeout(work, delay, body);
      return lostConnection();
    },
  });
  const read = (answer: () => unknown) => () => (isDown() ? lostConnection() : answer());
  fakeService({
    ...change(RENEW, ({ autoRenewContractId }: { autoRenewContractId: number }) => {
      now.renewsWith = autoRenewContractId;
    }),
    ...change(CANCEL, () => {
      now.renewsWith = null;
    }),
    ...change(SAVE_PAUSE, () => {
      now.isPaused = true;
    }),
    ...change(END_PAUSE, () => {
      now.isPaused = false;
    }),
    'POST user-contracts/set-user-coupon-id-for-auto-renew': {},
    'GET contracts': [],
    'GET user-contracts/self': read(() => {
      const details = { autoRenewCanceled: now.renewsWith === null, autoRenewContractId: now.renewsWith ?? undefined };
      return [{ id: 4, contractId: 9, isActive: true, details: JSON.stringify(details) }];
    }),
    'GET user-meta/get-self': read(() =>
      now.isPaused ? [{ metaKey: 'resume_contract', metaValue: '{"contractId":9,"ts":1700000000000}' }] : [],
    ),
  });
  return now;
}

/** Only the first of these requests breaks off. */
function late(call: string) {
  let isFirst = true;
  return (sent: string) => {
    if (sent !== call || !isFirst) return null;
    isFirst = false;
    // Longer than the 10 s that a press looks for a missing answer, and well within the 60 s in
    // which the service may still act.
    return 24_000;
  };
}

const ENDS: NextPeriod = { renewsWith: null, isPaused: false };
const PAUSES = { renewsWith: null, isPaused: true };
const RENEWS = { renewsWith: 9, isPaused: false };

test.each<[string, string, NextPeriod, Press, Press, NextPeriod]>([
  ['a renewal, and the rider leaves', RENEW, ENDS, 'renew', 'end', ENDS],
  ['a renewal, and the rider pauses', RENEW, ENDS, 'renew', 'pause', PAUSES],
  ['the end of the renewal, and the rider stays', CANCEL, RENEWS, 'end', 'renew', RENEWS],
  ['an end that stood already, and the rider stays', CANCEL, ENDS, 'end', 'renew', RENEWS],
  ['a pause, and the rider leaves', SAVE_PAUSE, RENEWS, 'pause', 'end', ENDS],
  ['a pause, and the rider stays', SAVE_PAUSE, RENEWS, 'pause', 'renew', RENEWS],
  ['the end of a pause, and the rider pauses again', END_PAUSE, PAUSES, 'end', 'pause', PAUSES],
])(
  'nothing else is chosen while an older choice may still be carried out, and then it stands: %s',
  async (_, call, before, first, then, after) => {
    const now = service(before, late(call));
    const press = presses();
    void press(first);
    // The first press has given up looking by now, but its request lands only at 24 s.
    await jest.advanceTimersByTimeAsync(12_000);
    const outcome = press(then);
    await jest.advanceTimersByTimeAsync(5_000);
    // At 17 s the second press must have been turned down already: awaiting doesn't move the fake
    // clock, so a press still waiting would hang here. At 77 s the old request has landed and its
    // 60 s are over, so the same press goes through.
    expect(await outcome).toBe('unfinished');
    await jest.advanceTimersByTimeAsync(60_000);
    const again = press(then);
    await jest.advanceTimersByTimeAsync(60_000);
    expect([await again, now]).toEqual(['done', after]);
  },
);

test('what another phone has chosen since stays', async () => {
  const now = service(ENDS, late(RENEW));
  const press = presses();
  void press('renew');
  await jest.advanceTimersByTimeAsync(12_000);
  void press('end');
  await jest.advanceTimersByTimeAsync(5_000);
  now.renewsWith = 5;
  // This ends at 22 s, 2 s before the late renewal lands, so the 5 could be overwritten only by a
  // request that the turned-down press still sent.
  await jest.advanceTimersByTimeAsync(5_000);
  expect(now.renewsWith).toBe(5);
});

test('the last press stands, whatever comes late, fails or goes on beside it', async () => {
  const results = [
    ['end', ENDS],
    ['pause', PAUSES],
    ['renew', RENEWS],
    ['coupon', RENEWS],
  ] as const;
  // A fixed seed gives the same roads at each run, so a failure can be repeated. The first step
  // makes it 1103527590, about 0.514 of the modulus, and `random(4)` yields 2: road 0 starts as
  // `RENEWS`.
  let seed = 1;
  const random = (below: number) => {
    seed = (seed * 1_103_515_245 + 12_345) % 2_147_483_648;
    return Math.floor((seed / 2_147_483_648) * below);
  };
  const choose = <Item>(items: readonly Item[]) => items[random(items.length)] as Item;

  for (let road = 0; road < 100; road++) {
    await signIn({ id: 7 });
    const now = service(
      choose(results)[1],
      () => (random(2) ? random(50_000) : null),
      () => !random(5),
    );
    const press = presses();
    void press(choose(results)[0]);
    await jest.advanceTimersByTimeAsync(random(15_000));
    void press(choose(results)[0]);
    await jest.advanceTimersByTimeAsync(random(15_000));
    const [last, wanted] = choose(results);
    const outcome = press(last);
    // Long enough for the late requests to land and for the 60 s of open changes to pass, so that
    // one road leaves nothing pending for the next.
    await jest.advanceTimersByTimeAsync(200_000);
    // Nothing is promised to a rider who has read that it isn't finished.
    if ((await outcome) === 'done') expect([road, now]).toEqual([road, wanted]);
  }
});
