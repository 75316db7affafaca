/*
 * Tests the device rules on their own, and then the two screens against a fake service whose
 * answers can be lost, refused or changed on the way. The screen tests read the moves made by
 * navigation, the update requests and the alert. For a transfer they go through both screens in
 * turn, because the consent given in the first is what the second needs to begin. The last group
 * keeps an account that changes with the updates, to show that a change which was counted but not
 * completed isn't paid for twice.
 */
import { act, screen } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { setInternalErrorOpener, setNetworkTimeoutOpener } from '@/api/errorChain';
import { queryClient } from '@/api/queryClient';
import { ScreenNames as S } from '@/constants/screenNames';
import { endSession } from '@/hooks/queries/session';
import { User } from '@/models/user';
import { showAlert } from '@/platform/alert';
import { PaymentMethodSettingScreen } from '@/screens/checkout/PaymentMethodSettingScreen';
import { type Answers, type fakeService, lostConnection, noAnswer, refusal } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { pass } from '@/testing/time';
import { ChangeDeviceBindScreen } from './ChangeDeviceBindScreen';
import { DetectDeviceBind } from './DetectDeviceBind';
import { decideDevice, transferOffer } from './deviceRules';

jest.mock('@/platform/alert', () => ({ showAlert: jest.fn() }));
// This phone is 'this' in all tests, so a profile bound to 'other' leads to the offer and one
// bound to 'this' passes.
jest.mock('@/platform/device', () => ({ getDeviceId: async () => 'this', getDeviceName: async () => 'This phone' }));

// The last two rows differ only in the unused change, which alone turns a refusal into an offer.
test.each([
  ['no phone yet', null, false, false, 'bind'],
  ['this phone', 'this', true, false, 'pass'],
  ['another phone', 'other', false, false, 'offer'],
  ['another phone, no change left', 'other', true, false, 'refuse'],
  ['another phone, the last change was counted but failed', 'other', true, true, 'offer'],
])('%s', (_, boundDeviceImei, isDeviceChangedCountOverLimit, hasUnusedChange, decision) => {
  expect(decideDevice({ boundDeviceImei, isDeviceChangedCountOverLimit }, 'this', hasUnusedChange)).toBe(decision);
});

// With 2 changes left the note names what may be used, with 1 left it names the 1 already spent.
test.each([
  [2, '30 天內有 2 次移轉機會'],
  [1, '過去 30 天內，您已經移轉 1 次'],
])('the offer with %i changes left', (remainingDeviceChangeCount, note) => {
  const { message } = transferOffer(new User({ remainingDeviceChangeCount, boundDeviceName: '舊手機' }));
  expect(message).toBe(`發現您正使用新裝置登入，是否同意將 舊手機 的資料轉移至本裝置，${note}。`);
});

const PROFILE = 'GET accounts/get-user-profile';
const UPDATE = 'POST accounts/update-user-profile';
const META = 'GET user-meta/get-self';
const SAVE = 'POST user-meta/save-self';
const LOGOUT = 'POST accounts/logout';
const profile = { id: 7, boundDeviceImei: 'other', boundDeviceName: '舊手機', remainingDeviceChangeCount: 1 };

/**
 * Stands for the app's general error pages. The screens here report failures themselves, so a call
 * to it would mean that the rider is told twice.
 */
const openAnother = jest.fn();
setInternalErrorOpener(openAnother);
setNetworkTimeoutOpener(openAnother);

/**
 * The answers of a test replace the defaults of the same call. By default the account is bound to
 * another phone and has one change left.
 */
async function open(screenToOpen: ReactElement, answers: Answers = {}) {
  const opened = await openScreen(screenToOpen, {
    rider: {},
    answers: { [PROFILE]: profile, [UPDATE]: { success: true }, ...answers },
  });
  await pass(100);
  return opened;
}
/**
 * Keeps only the field names of each update, which is enough to tell the announcement of a change
 * from the binding.
 */
const updates = ({ requests }: Pick<ReturnType<typeof fakeService>, 'requests'>) =>
  requests.filter(({ call }) => call === UPDATE).map(({ body }) => Object.keys(body as object));
/**
 * Presses a button of the latest alert. If there is no such alert or button nothing happens, and
 * it is the expectations after it that fail.
 */
const answerAlert = (text: string) => {
  const alert = jest.mocked(showAlert).mock.lastCall?.[0];
  return act(async () => alert?.buttons?.find((button) => button.text === text)?.onPress?.());
};

test('the account is compared with this phone before anything is bound', async () => {
  const { requests } = await open(<DetectDeviceBind />);
  expect(requests.some(({ call }) => call === UPDATE)).toBe(false);
  expect(showAlert).toHaveBeenCalledWith(expect.objectContaining({ title: '是否要移動帳號' }));
});

test('a first phone is bound in silence, and the registration goes on where it stopped', async () => {
  const metaValue = JSON.stringify({ REGISTER_PROCESS: { permission: false } });
  const answers = { [PROFILE]: { id: 7 }, [META]: [{ metaKey: 'core_info', metaValue }] };
  const { bodyOf, moves } = await open(<DetectDeviceBind />, answers);
  expect(bodyOf(UPDATE)).toEqual({ boundDeviceImei: 'this', boundDeviceName: 'This phone' });
  expect(moves).toEqual([[S.REQUEST_PERMISSIONS_SCREEN]]);
  expect(showAlert).not.toHaveBeenCalled();
});

test('a registration whose beginning was lost with the closed app still has its last steps', async () => {
  // What the service has stored. It stays empty while saving fails, and the read of the metadata
  // returns a copy of it as it is at that moment.
  const rows: object[] = [];
  const answers = { [PROFILE]: { id: 7 }, [META]: () => [...rows] };
  const { unmount } = await open(<PaymentMethodSettingScreen />, { ...answers, [SAVE]: lostConnection() });
  unmount();
  const save = (row: object) => {
    rows.push(row);
    return {};
  };
  const first = await open(<DetectDeviceBind />, { ...answers, [SAVE]: save });
  expect(first.moves).toEqual([[S.REQUEST_PERMISSIONS_SCREEN]]);
  first.unmount();
  // Otherwise the next start could take the progress from the cache and not from the new answer.
  queryClient.clear();

  const done = JSON.stringify({ REGISTER_PROCESS: { permission: true, usage: true } });
  const { moves } = await open(<DetectDeviceBind />, {
    ...answers,
    [META]: [{ metaKey: 'core_info', metaValue: done }],
  });
  expect(moves).toEqual([[S.DASHBOARD_SCREEN]]);
});

// The silent answer is a promise that never settles, so only the limit of 4000 ms can end the
// wait. The 5000 ms in the test go past it.
test.each([
  ['unreadable', refusal('BUSY')],
  ['silent', () => new Promise(() => {})],
])(
  'whoever is known on this phone is led to the map, also while the progress of the registration is %s',
  async (_, answer) => {
    const answers = { [PROFILE]: { id: 7, boundDeviceImei: 'this' }, [META]: answer };
    const { moves } = await open(<DetectDeviceBind />, answers);
    await pass(5000);
    expect(moves).toEqual([[S.DASHBOARD_SCREEN]]);
  },
);

test('a check without an answer is repeated once the service is well again', async () => {
  const { answers, moves } = await open(<DetectDeviceBind />, { [PROFILE]: refusal('DOWN', 503) });
  await pass(20_000);
  // Changes the answers that the open screen is still using. Nothing is pressed afterwards: the
  // repeated read has to find the profile by itself.
  answers[PROFILE] = { id: 7, boundDeviceImei: 'this' };
  for (let second = 0; second < 15; second++) await pass(1000);
  expect(moves).toEqual([[S.DASHBOARD_SCREEN]]);
});

test('whoever could not sign out either is let in by another try', async () => {
  const down = refusal('DOWN', 503);
  const { answers, moves } = await open(<DetectDeviceBind />, { [PROFILE]: down, [LOGOUT]: down });
  await pass(10_000);
  // The sign-out fails too, which must bring the page with the retry back. That retry must also
  // undo the mark of leaving, or the check would succeed without a move.
  await press('登出');
  await pass(20_000);
  answers[PROFILE] = { id: 7, boundDeviceImei: 'this' };
  await press('再試一次');
  await pass(5000);
  expect(moves).toEqual([[S.DASHBOARD_SCREEN]]);
});

test.each([
  ['the binding is refused', UPDATE, { success: false }],
  ['the service is down for the binding', UPDATE, refusal('DOWN', 500)],
  ['the binding is not answered', UPDATE, noAnswer()],
  ['the progress of the registration is not answered', META, noAnswer()],
])('a check that fails can be repeated, and only its page tells: %s', async (_, call, answer) => {
  const { answers, moves } = await open(<DetectDeviceBind />, { [PROFILE]: { id: 7 }, [call]: answer });
  expect(screen.getByText('登出')).toBeTruthy();
  expect(openAnother).not.toHaveBeenCalled();
  // Mends only the call that was broken: an update now succeeds, and the metadata is an empty
  // list.
  answers[call] = { [UPDATE]: { success: true }, [META]: [] }[call];
  await press('再試一次');
  expect(moves).toEqual([[S.DASHBOARD_SCREEN]]);
});

test('a transfer starts only from the rider’s consent', async () => {
  const uninvited = await open(<ChangeDeviceBindScreen />);
  expect(uninvited.moves).toEqual([[S.DETECT_DEVICE_BIND_SCREEN]]);
  expect(updates(uninvited)).toEqual([]);
});

describe('the last transfer', () => {
  /** The service, whose answers to some updates are lost or refusals. */
  function service(answerTo: (field: 'requireChangeDeviceTime' | 'boundDeviceImei') => Answers[string]) {
    // Lives as long as the service object, so a second transfer meets the account as the first one
    // left it.
    let account: object = profile;
    return {
      [PROFILE]: () => account,
      [UPDATE]: (body: object) => {
        const isCounted = 'requireChangeDeviceTime' in body;
        const answer = answerTo(isCounted ? 'requireChangeDeviceTime' : 'boundDeviceImei');
        // A refusal returns before the account changes. Any other answer, a lost one included,
        // comes after the change has been made, so the service and the phone then disagree.
        if (answer === 'refused') return { success: false };
        const spent = { remainingDeviceChangeCount: 0, isDeviceChangedCountOverLimit: true };
        account = { ...account, ...(isCounted ? spent : body) };
        return answer;
      },
    };
  }
  // Opens the check first and agrees to its offer, since the transfer screen does nothing without
  // that consent. The 2000 ms at the end let the screen that shows success move on.
  async function transfer(answers: Answers) {
    const check = await open(<DetectDeviceBind />, answers);
    await answerAlert('確定');
    await pass();
    expect(check.moves).toEqual([[S.CHANGE_DEVICE_BIND_SCREEN]]);
    check.unmount();
    const opened = await open(<ChangeDeviceBindScreen />, answers);
    await pass(2000);
    return opened;
  }
  // The order matters: the change is announced and counted first, then the phone is bound.
  const BOTH = [['requireChangeDeviceTime'], ['boundDeviceImei', 'boundDeviceName']];

  test.each([
    ['the answer to its announcement is lost', 'requireChangeDeviceTime', noAnswer(), BOTH.slice(0, 1)],
    ['the binding is refused', 'boundDeviceImei', 'refused', BOTH],
  ])('is not spent twice when %s, also after a sign-out', async (_, field, answer, sent) => {
    // Read at each update, so setting it to false mends the same service while its account keeps
    // the spent change.
    let isBroken = true;
    const answers = service((updated) => (isBroken && updated === field ? answer : { success: true }));
    const failed = await transfer(answers);
    expect(updates(failed)).toEqual(sent);
    // The service says 0 left by now. The 1 comes from the change that was counted without a
    // binding.
    expect(screen.getByText(/您依舊還有 1 次轉移機會/)).toBeTruthy();
    failed.unmount();
    await endSession();

    isBroken = false;
    const next = await transfer(answers);
    // Only the binding is sent this time, as the announcement has been counted already.
    expect(updates(next)).toEqual(BOTH.slice(1));
    expect(next.moves).toEqual([[S.REGISTER_SCREEN]]);
  });

  test('fails with one dialog', async () => {
    await transfer({ [PROFILE]: profile, [UPDATE]: refusal('DOWN', 500) });
    expect(screen.getByText('授權失敗')).toBeTruthy();
    expect(openAnother).not.toHaveBeenCalled();
  });

  test('counts again after the account has moved to yet another phone', async () => {
    let isBroken = true;
    const answers = service((updated) => (isBroken && updated === 'boundDeviceImei' ? 'refused' : { success: true }));
    (await transfer(answers)).unmount();
    await endSession();
    isBroken = false;
    // Bound to a third phone since, so the unused change of the earlier binding no longer holds
    // and a new one must be announced.
    const moved = { ...profile, boundDeviceImei: 'third', remainingDeviceChangeCount: 0 };
    expect(updates(await transfer({ ...answers, [PROFILE]: moved }))).toEqual(BOTH);
  });

  // The service has stored this phone although its answer was lost. The screen reads the profile
  // again, finds its own device id there and counts the transfer as done.
  test('is done when only the answer to the binding is lost', async () => {
    const { moves } = await transfer(
      service((updated) => (updated === 'boundDeviceImei' ? noAnswer() : { success: true })),
    );
    expect(moves).toEqual([[S.REGISTER_SCREEN]]);
  });
});
