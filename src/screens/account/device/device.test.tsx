import { PortalProvider } from '@gorhom/portal';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { AccessTokenManager } from '@/api/accessToken';
import { queryClient } from '@/api/queryClient';
import { ScreenNames as S } from '@/constants/screenNames';
import { fakeService } from '@/hooks/mutations/fakeService';
import { User } from '@/models/user';
import { NavigationService } from '@/navigation/NavigationService';
import { showAlert } from '@/platform/alert';
import { StoreCleanerInvoker } from '@/stores/storeCleaner';
import { transformUserInstance } from '@/stores/userStore';
import { ChangeDeviceBindScreen } from './ChangeDeviceBindScreen';
import { DetectDeviceBind } from './DetectDeviceBind';
import { decideDevice, transferOffer } from './deviceRules';

const mockMoves = { navigate: jest.fn(), replace: jest.fn() };
jest.mock('@/navigation/useAppNavigation', () => ({ useAppNavigation: () => mockMoves }));
jest.mock('@/platform/alert', () => ({ showAlert: jest.fn() }));
jest.mock('@/platform/device', () => ({ getDeviceId: async () => 'this', getDeviceName: async () => 'This phone' }));

jest.useFakeTimers();
const pass = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));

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

beforeEach(async () => {
  jest.clearAllMocks();
  jest.spyOn(NavigationService, 'getCurrentRouteName').mockReturnValue('');
  queryClient.clear();
  StoreCleanerInvoker.clear();
  await new AccessTokenManager().set('token');
  transformUserInstance('auth')({ accountId: 7, accessToken: 'token' });
});

const service = (answers = {}) =>
  fakeService({
    [PROFILE]: profile,
    [UPDATE]: { success: true },
    [META]: [],
    'GET accounts/auth/': { userId: 7 },
    'POST accounts/keep-login': { token: { id: 'token' } },
    ...answers,
  });
const updates = ({ requests }: ReturnType<typeof fakeService>) =>
  requests.filter(({ call }) => call === UPDATE).map(({ body }) => Object.keys(body as object));
const press = (text: string) => {
  const alert = jest.mocked(showAlert).mock.lastCall?.[0];
  return act(async () => alert?.buttons?.find((button) => button.text === text)?.onPress?.());
};

test('the account is compared with this phone before anything is bound', async () => {
  const { requests } = service();
  render(<DetectDeviceBind />);
  await pass(100);
  expect(requests.some(({ call }) => call === UPDATE)).toBe(false);
  expect(showAlert).toHaveBeenCalledWith(expect.objectContaining({ title: '是否要移動帳號' }));
});

test('a first phone is bound in silence, and the registration goes on where it stopped', async () => {
  const metaValue = JSON.stringify({ REGISTER_PROCESS: { permission: false } });
  const fake = service({ [PROFILE]: { id: 7 }, [META]: [{ metaKey: 'core_info', metaValue }] });
  render(<DetectDeviceBind />);
  await pass(100);
  expect(fake.bodyOf(UPDATE)).toEqual({ boundDeviceImei: 'this', boundDeviceName: 'This phone' });
  expect(mockMoves.replace.mock.calls).toEqual([[S.REQUEST_PERMISSIONS_SCREEN]]);
  expect(showAlert).not.toHaveBeenCalled();
});

test('a check that fails can be repeated', async () => {
  const fake = service({ [PROFILE]: { id: 7 }, [UPDATE]: { success: false } });
  render(<DetectDeviceBind />);
  await pass(100);
  expect(screen.getByText('登出')).toBeTruthy();
  fake.answers[UPDATE] = { success: true };
  fireEvent.press(screen.getByText('再試一次'));
  await pass(100);
  expect(mockMoves.replace).toHaveBeenCalledWith(S.DASHBOARD_SCREEN);
});

test('a transfer starts only from the rider’s consent, and a failed one costs nothing more', async () => {
  const fake = service();
  const open = render(<ChangeDeviceBindScreen />, { wrapper: PortalProvider });
  await pass(100);
  expect(mockMoves.replace).toHaveBeenCalledWith(S.DETECT_DEVICE_BIND_SCREEN);
  expect(updates(fake)).toEqual([]);
  open.unmount();

  const transfer = async () => {
    const check = render(<DetectDeviceBind />);
    await pass(100);
    await press('確定');
    check.unmount();
    const change = render(<ChangeDeviceBindScreen />, { wrapper: PortalProvider });
    await pass(100);
    return change;
  };

  // The last change is counted, then the service breaks.
  fake.answers[UPDATE] = (body: object) => {
    fake.answers[PROFILE] = { ...profile, remainingDeviceChangeCount: 0, isDeviceChangedCountOverLimit: true };
    return { success: 'requireChangeDeviceTime' in body };
  };
  const failed = await transfer();
  expect(updates(fake)).toEqual([['requireChangeDeviceTime'], ['boundDeviceImei', 'boundDeviceName']]);
  failed.unmount();

  fake.requests.length = 0;
  fake.answers[UPDATE] = { success: true };
  await transfer();
  expect(updates(fake)).toEqual([['boundDeviceImei', 'boundDeviceName']]);
  await pass(2000);
  expect(mockMoves.replace).toHaveBeenLastCalledWith(S.REGISTER_SCREEN);
});
