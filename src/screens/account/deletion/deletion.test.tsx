/*
 * Drives the account settings screen as a rider would, by pressing its buttons, against a fake
 * service. `open` prepares a rider with nothing in the way of a deletion, and each test changes
 * only the answers it is about. The first tests cover the check before the question, the later
 * ones what a confirmed deletion leaves behind when it succeeds, goes unanswered or is refused.
 * Results are read from the screen, the requests that write, the stores and the navigation moves.
 */
import { screen } from '@testing-library/react-native';
import { AccessTokenManager } from '@/api/accessToken';
import { readEntry } from '@/api/queryClient';
import { ScreenNames as S } from '@/constants/screenNames';
import { useMachinesStore } from '@/stores/machinesStore';
import { useUserStore } from '@/stores/userStore';
import { type Answers, noAnswer } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { AccountSettingScreen } from './AccountSettingScreen';

const me = { id: 7, email: 'me@example.com' };
/**
 * A second account that appears in the same replies; its debts and suspensions must not count
 * against account 7.
 */
const other = { id: 8, email: 'other@example.com' };
const DELETE = 'POST accounts/soft-delete-self-account';
const BILLS = 'GET accounts/has-unpaid-bills';
const SUSPENDED = 'GET accounts/is-suspended';
const EFFECT = 'GET user-contracts/take-self-effect';
const RESERVATION = 'GET reservation/current';

/**
 * Takes account ids per kind of debt. `bills({ plan: { 8: true } })` sets the overall plan flag to
 * true, yet the entry of account 7 says false: a check that trusted the overall flag would stop
 * the wrong rider. The other account comes first, so taking the first entry fails as well.
 */
const bills = ({ plan = {}, scooter = {}, motorbike = {} }: Record<string, Record<number, boolean>> = {}) => ({
  hasUnpaidUserContractActivateResult: {
    hasUnpaidUserContractActivate: Object.values(plan).includes(true),
    datas: [other, me].map((account) => ({ account, hasUnpaidUserContractActivate: !!plan[account.id] })),
  },
  hasUnpaidScooterRideResult: {
    hasUnpaidScooterRide: Object.values(scooter).includes(true),
    datas: [other, me].map((account) => ({ account, hasUnpaidScooterRide: !!scooter[account.id] })),
  },
  hasUnpaidVehicleRideResult: {
    hasUnpaidVehicleRide: Object.values(motorbike).includes(true),
    datas: [other, me].map((account) => ({ account, hasUnpaidVehicleRide: !!motorbike[account.id] })),
  },
});
/**
 * The email is the rider's own whichever id is given, so only `accountId` tells whose suspension
 * it is.
 */
const suspended = (accountId: number) => ({
  isSuspended: true,
  suspended: [{ accountId, email: me.email, fine: 0, endTime: null }],
});

/**
 * The check looks at the length of `runningUserContract`; the empty default means that no plan is
 * running.
 */
const effect = (runningUserContract: object[] = []) => ({
  activeUserContract: runningUserContract,
  runningUserContract,
  activatedUserRidePlan: null,
});
const running = { id: 1, contractId: 1, details: '{}', activateLogs: '[]' };

function open(answers: Answers = {}, { isRenting = false } = {}) {
  // The check finds a ride by the accountId on a machine: 7 means that this rider is renting it,
  // null that nobody is.
  const scooter = { id: 3, accountId: isRenting ? me.id : null };
  // biome-ignore lint/suspicious/noExplicitAny: the check reads no more of a machine than this
  useMachinesStore.setState({ isAlreadyTakenMachines: true, scooters: [scooter] as any, vehicles: [] });
  // The answers of a test are spread last and so replace the defaults for the same request.
  return openScreen(<AccountSettingScreen />, {
    rider: me,
    answers: {
      [BILLS]: bills(),
      [SUSPENDED]: { isSuspended: false, suspended: [] },
      [EFFECT]: effect(),
      'GET contracts': [],
      [RESERVATION]: null,
      [DELETE]: {},
      ...answers,
    },
  });
}

const QUESTION = '確認刪除帳號?';

// Name, changed answers, expected text, and whether a ride is going on. The row with both a failed
// payment and a reservation settles the order: only the first obstacle is told, and debts come
// before reservations.
test.each<[string, Answers, string, { isRenting?: boolean }?]>([
  ['nothing', {}, QUESTION],
  ['a failed payment of the plan', { [BILLS]: bills({ plan: { 7: true } }) }, '【方案扣款失敗】'],
  [
    'a failed payment and a reservation',
    { [BILLS]: bills({ plan: { 7: true } }), [RESERVATION]: { id: 1, type: 'SCOOTER' } },
    '【方案扣款失敗】',
  ],
  ['an unpaid scooter ride', { [BILLS]: bills({ scooter: { 7: true } }) }, '問題回報'],
  ['an unpaid e-motorbike ride', { [BILLS]: bills({ motorbike: { 7: true } }) }, '問題回報'],
  ['a suspension', { [SUSPENDED]: suspended(7) }, '在這段期間無法刪除帳號。'],
  ['a reservation', { [RESERVATION]: { id: 1, type: 'SCOOTER' } }, '您目前仍在預約中，如欲刪除帳號，請先取消預約'],
  ['a ride', {}, '您目前仍在騎乘中，如欲刪除帳號，請先進行還車手續', { isRenting: true }],
  ['a running plan', { [EFFECT]: effect([running]) }, '您目前仍有進行中方案，如欲刪除帳號，請先中止方案或聯絡客服'],
  ['debts of another account', { [BILLS]: bills({ plan: { 8: true }, scooter: { 8: true } }) }, QUESTION],
  ['a suspension of another account', { [SUSPENDED]: suspended(8) }, QUESTION],
])('deleting with %s', async (_, answers, text, situation = {}) => {
  const { writes } = await open(answers, situation);
  await press('刪除帳號');
  expect(screen.queryAllByText(text, { exact: false })).not.toHaveLength(0);
  // The question must be there exactly when it is expected, so an obstacle's notice may not appear
  // along with it.
  expect(screen.queryByText(QUESTION) !== null).toBe(text === QUESTION);
  // The check only reads; no deletion may be sent before the rider confirms.
  expect(writes()).toEqual([]);
});

test.each([BILLS, SUSPENDED, EFFECT, RESERVATION, 'GET accounts/get-user-profile'])(
  'nobody is asked to confirm when %s fails, also at the second press',
  async (call) => {
    const { answers } = await open();
    // The first press succeeds and is cancelled, so good replies to every read already exist when
    // one begins to fail. The second press must not fall back on them.
    await press('刪除帳號');
    await press('取消');
    answers[call] = new Error('BUSY');
    await press('刪除帳號');
    expect(screen.queryByText(QUESTION)).toBeNull();
  },
);

test('a deleted account leaves nothing on the phone', async () => {
  const { writes, moves } = await open();
  await press('刪除帳號');
  await press('確認');
  expect(writes()).toEqual([DELETE]);
  // The check itself had read the bills into the query cache, so this entry existed before the
  // deletion.
  expect(readEntry(['user', 'unpaid', 'bill'])).toBeUndefined();
  expect(useUserStore.getState().user.auth.accountId).toBeNull();
  expect(await new AccessTokenManager().get()).toBeFalsy();
  expect(moves).toEqual([[S.REGISTER_SCREEN]]);
});

// With no answer to the deletion, a request about the account decides: INVALID_TOKEN counts as
// gone and leads to the register screen, while a reply with user id 7 means no move.
test.each([
  ['gone', { error: 'INVALID_TOKEN' }, [[S.REGISTER_SCREEN]]],
  ['still there', { userId: me.id }, []],
])('a deletion without an answer ends the session only when the account is %s', async (_, auth, expected) => {
  const { moves } = await open({ [DELETE]: noAnswer(), 'GET accounts/auth/': auth });
  await press('刪除帳號');
  await press('確認');
  expect(moves).toEqual(expected);
});

test('a refused deletion leaves the rider signed in', async () => {
  // Here the service does answer, with an error, so the account surely still exists: session,
  // token and screen must all stay as they were.
  const { moves } = await open({ [DELETE]: { error: 'HAS_UNPAID_RIDE' } });
  await press('刪除帳號');
  await press('確認');
  expect(useUserStore.getState().user.auth.accountId).toBe(7);
  expect(await new AccessTokenManager().get()).toBe('token');
  expect(moves).toEqual([]);
});
