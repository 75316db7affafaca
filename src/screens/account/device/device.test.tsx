import { act, screen } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { ScreenNames as S } from '@/constants/screenNames';
import { User } from '@/models/user';
import { showAlert } from '@/platform/alert';
import type { Answers, fakeService } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { pass } from '@/testing/time';
import { ChangeDeviceBindScreen } from './ChangeDeviceBindScreen';
import { DetectDeviceBind } from './DetectDeviceBind';
import { decideDevice, transferOffer } from './deviceRules';

jest.mock('@/platform/alert', () => ({ showAlert: jest.fn() }));
jest.mock('@/platform/device', () => ({ getDeviceId: async () => 'this', getDeviceName: async () => 'This phone' }));

test.each([
  ['no phone yet', null, false, false, 'bind'],
  ['this phone', 'this', true, false, 'pass'],
  ['another phone', 'other', false, false, 'offer'],
  ['another phone, no change left', 'other', true, false, 'refuse'],
  ['another phone, the last change was counted but failed', 'other', true, true, 'offer'],
])('%s', (_, boundDeviceImei, isDeviceChangedCountOverLimit, hasUnusedChange, decision) => {
  expect(decideDevice({ boundDeviceImei, isDeviceChangedCountOverLimit }, 'this', hasUnusedChange)).toBe(decision);
});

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
const profile = { id: 7, boundDeviceImei: 'other', boundDeviceName: '舊手機', remainingDeviceChangeCount: 1 };

async function open(screenToOpen: ReactElement, answers: Answers = {}) {
  const opened = await openScreen(screenToOpen, {
    rider: {},
    answers: { [PROFILE]: profile, [UPDATE]: { success: true }, ...answers },
  });
  await pass(100);
  return opened;
}
const updates = ({ requests }: Pick<ReturnType<typeof fakeService>, 'requests'>) =>
  requests.filter(({ call }) => call === UPDATE).map(({ body }) => Object.keys(body as object));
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

test('a check that fails can be repeated', async () => {
  const failing = { [PROFILE]: { id: 7 }, [UPDATE]: { success: false } };
  const { answers, moves } = await open(<DetectDeviceBind />, failing);
  expect(screen.getByText('登出')).toBeTruthy();
  answers[UPDATE] = { success: true };
  await press('再試一次');
  expect(moves).toEqual([[S.DASHBOARD_SCREEN]]);
});

test('a transfer starts only from the rider’s consent, and a failed one costs nothing more', async () => {
  const uninvited = await open(<ChangeDeviceBindScreen />);
  expect(uninvited.moves).toEqual([[S.DETECT_DEVICE_BIND_SCREEN]]);
  expect(updates(uninvited)).toEqual([]);

  const transfer = async (answers: Answers) => {
    const check = await open(<DetectDeviceBind />, answers);
    await answerAlert('確定');
    await pass();
    expect(check.moves).toEqual([[S.CHANGE_DEVICE_BIND_SCREEN]]);
    check.unmount();
    return open(<ChangeDeviceBindScreen />, answers);
  };

  // The last change is counted, then the service breaks.
  const counted = { ...profile, remainingDeviceChangeCount: 0, isDeviceChangedCountOverLimit: true };
  let current: object = profile;
  const failed = await transfer({
    [PROFILE]: () => current,
    [UPDATE]: (body: object) => {
      current = counted;
      return { success: 'requireChangeDeviceTime' in body };
    },
  });
  expect(updates(failed)).toEqual([['requireChangeDeviceTime'], ['boundDeviceImei', 'boundDeviceName']]);
  failed.unmount();

  const { requests, moves } = await transfer({ [PROFILE]: counted });
  expect(updates({ requests })).toEqual([['boundDeviceImei', 'boundDeviceName']]);
  await pass(2000);
  expect(moves).toEqual([[S.REGISTER_SCREEN]]);
});
