/*
 * Tests the pause page against a fake service on which calls break off while their effect arrives
 * later. `open` builds that service from a few mutable values, and the tests then press buttons
 * and let time pass. They check the notice on the page, the navigation in `moves` and the calls in
 * `writes`. At stake is that a pause and a termination, begun one after the other, end in exactly
 * one outcome.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { ScreenNames as S } from '@/constants/screenNames';
import { notePauseLeft } from '@/hooks/queries/pauseLeft';
import { lostConnection } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { ACCOUNT_ID, signIn } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { PauseContractScreen } from './PauseContractScreen';

const SAVE = 'POST user-meta/save-self';
const CANCEL = 'POST user-contracts/cancel-auto-renew';

/** A pause whose connection breaks, and that is saved so much later. */
async function open({ savedAfterMs = 0, isCanceled = false }) {
  // Shared by all answers: cancelling flips the flag here, and `running` writes the details anew
  // for each call, so later reads see the change.
  const details = { endTime: '2999-01-01', autoRenewCanceled: isCanceled };
  const rows: object[] = [];
  const running = () => ({
    id: 3,
    contractId: 20,
    isActive: true,
    details: JSON.stringify(details),
    activateLogs: '[]',
  });
  const opened = await openScreen(
    <PauseContractScreen
      route={{ name: S.PAUSE_CONTRACT_SCREEN, params: { terminationUserContract: true } } as never}
    />,
    {
      rider: { id: ACCOUNT_ID },
      answers: {
        'GET user-contracts/self': () => [running()],
        'GET user-contracts/take-self-effect': () => ({ runningUserContract: [running()] }),
        'GET contracts': [{ id: 20, itemId: 2, details: '{}' }],
        'GET ride-plans': [{ id: 2, details: '{}' }],
        'GET user-meta/get-self': () => [...rows],
        [CANCEL]: () => {
          details.autoRenewCanceled = true;
          return {};
        },
        [SAVE]: (row: object) => {
          // The row arrives after the delay although the caller is told at once that the
          // connection was lost. The page can learn of the saving only by reading the meta rows
          // again.
          setTimeout(() => rows.push(row), savedAfterMs);
          return lostConnection();
        },
      },
    },
  );
  await pass(1000);
  return opened;
}

const hasNotice = () => screen.queryByText(/自動續約已取消，但暫停尚未完成/) !== null;

test.each([
  ['goes on by itself', '1 個月', 1],
  ['waits for another press where the rider has chosen another one since', '2 個月', 0],
])('a pause that is saved only after the look shows as unfinished, and %s', async (_, period, steps) => {
  // At 12 seconds the row is not there yet, after 34 it is. Pressing one month again changes
  // nothing, so the first case moves on; two months makes it a different request, so the second
  // does not. The single save shows that nothing was sent twice.
  const { moves, writes } = await open({ savedAfterMs: 30_000 });
  await press('暫停方案');
  await pass(12_000);
  expect([hasNotice(), moves]).toEqual([true, []]);
  fireEvent.press(screen.getByRole('radio', { name: period }));
  await pass(22_000);
  const outcome = { pauseUserContract: true, pauseUntilAt: '2999/02/01' };
  expect(moves).toEqual(Array(steps).fill([S.SUCCESSFUL_HANDLED_CONTRACT_SCREEN, outcome]));
  expect(writes().filter((call) => call === SAVE)).toHaveLength(1);
});

test('a pause that never reached the service is sent again by itself', async () => {
  // An hour is far beyond the 67 seconds that this test lets pass, so the first save never shows
  // up. Only a second one, answered normally, can lead to the success page.
  const { answers, moves } = await open({ savedAfterMs: 3_600_000 });
  await press('暫停方案');
  await pass(12_000);
  answers[SAVE] = {};
  await pass(55_000);
  expect(moves).toEqual([[S.SUCCESSFUL_HANDLED_CONTRACT_SCREEN, expect.objectContaining({ pauseUserContract: true })]]);
});

test('nobody is told that he has left while the pause that he chose then is on its way', async () => {
  const { answers, moves } = await open({ savedAfterMs: 30_000 });
  // The original handler is kept, so that the delayed cancelling still flips the flag, about two
  // seconds after the rider has chosen the pause instead.
  const cancel = answers[CANCEL] as () => object;
  answers[CANCEL] = () => {
    setTimeout(cancel, 14_000);
    return lostConnection();
  };
  await press('不用了');
  await pass(12_000);
  expect(screen.getByText(/終止尚未完成/)).toBeOnTheScreen();
  await press('暫停方案');
  await pass(50_000);
  expect(moves).toEqual([[S.SUCCESSFUL_HANDLED_CONTRACT_SCREEN, expect.objectContaining({ pauseUserContract: true })]]);
});

test('whoever leaves while a pause is on its way waits for it, and it is ended by itself', async () => {
  const { moves, writes } = await open({ savedAfterMs: 30_000 });
  await press('暫停方案');
  await pass(12_000);
  await press('不用了');
  await pass(20_000);
  // The pause has landed by now, yet the rider is not told that he has left. That may happen only
  // once the saved pause is deleted again.
  expect(screen.getByText(/終止尚未完成/)).toBeOnTheScreen();
  expect(moves).toEqual([]);
  await pass(40_000);
  expect(writes()).toContain('DELETE user-meta/delete-self-by-key');
  expect(moves).toMatchObject([[S.SUCCESSFUL_HANDLED_CONTRACT_SCREEN, { terminationUserContract: true }]]);
});

test.each([
  ['a pause that an earlier visit has left half done', 3, true],
  ['a renewal that was cancelled without one', null, false],
])('%s: whether the page speaks of a pause', async (_, left, expected) => {
  await signIn();
  // Noted before the page opens, so that it is there for the first read. The renewal is cancelled
  // in both cases; only the noted id, 3 like the running contract or null, makes the difference.
  await notePauseLeft(left);
  await open({ isCanceled: true });
  expect(hasNotice()).toBe(expected);
});
