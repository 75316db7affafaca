import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { AppState, type AppStateStatus } from 'react-native';
import { accountApi } from '@/api/accountApi';
import { queryClient } from '@/api/queryClient';
import { NavigationService } from '@/navigation/NavigationService';
import * as updates from '@/platform/updates';
import { StoreCleanerInvoker } from '@/stores/storeCleaner';
import { useUserStore } from '@/stores/userStore';
import { pass } from '@/testing/time';
import { CodePushManager } from './CodePushManager';
import { getIsForceUpdateCodePush, stepOfChecks } from './updateRules';

jest.mock('@/platform/updates', () => ({
  checkForUpdate: jest.fn(async () => null),
  getRunningBundle: () => null,
  downloadUpdate: jest.fn(async () => true),
  restartWithUpdate: jest.fn(async () => {}),
  useDownloadProgress: () => 0.413,
}));
const { checkForUpdate, downloadUpdate, restartWithUpdate } = jest.mocked(updates);
const mockStore = jest.fn(async (): Promise<{ isNeeded: boolean; storeUrl?: string }> => ({ isNeeded: false }));
jest.mock('@/platform/storeVersion', () => ({
  getInstalledVersion: () => '3.2.1',
  checkStoreVersion: () => mockStore(),
}));
const mockAlert = jest.fn();
jest.mock('@/platform/alert', () => ({ showAlert: (alert: unknown) => mockAlert(alert) }));
jest.mock('@/components/Modal', () => ({
  Modal: ({ visible, children }: { visible: boolean; children: unknown }) => (visible ? children : null),
}));

jest.useFakeTimers();
/** Up to the point where every check that answers has answered. */
async function start() {
  await render(<CodePushManager />);
  await pass(100);
}
const isFree = () => useUserStore.getState().isAlreadyCheckedUpdate;
const never = () => new Promise<never>(() => {});

function configure(forceUpdateCodePush: object) {
  const value = JSON.stringify({ forceUpdateCodePush });
  jest.spyOn(accountApi, 'getAppConfig').mockResolvedValue({ data: [{ value }] } as never);
}

beforeEach(() => {
  useUserStore.setState({ isAlreadyShowSplash: true, isAlreadyCheckedUpdate: false });
  configure({});
});

test.each([
  ['the last number counts', '3.2.1', 'v7', [5, 9], true],
  ['the bundle is new enough', '3.2.1', 'v9', [5, 9], false],
  ['another app version', '3.2.2', 'v7', [5, 9], false],
  ['the bundle that came with the app', '3.2.1', undefined, [1], true],
  ['an empty list', '3.2.1', undefined, [], false],
])('forced or not: %s', (_case, version, label, numbers, expected) => {
  expect(getIsForceUpdateCodePush(version, label, { ios: { '3.2.1': numbers } })).toBe(expected);
  expect(getIsForceUpdateCodePush(version, label, { android: { '3.2.1': numbers } })).toBe(false);
});

test('a required store update comes before everything else', () => {
  const bundle = { isOffered: true, isForced: true };
  expect(stepOfChecks({ store: { isNeeded: true }, bundle, hasGivenUp: true })).toBe('storeUpdate');
  expect(stepOfChecks({ store: { isNeeded: false }, bundle, hasGivenUp: false })).toBe('bundleUpdate');
});

test('the rider is let in after the checks, and again when he signs in a second time', async () => {
  await start();
  expect(isFree()).toBe(true);
  await act(() => {
    queryClient.clear();
    StoreCleanerInvoker.clear();
  });
  await pass(100);
  expect(mockStore).toHaveBeenCalledTimes(2);
  expect(isFree()).toBe(true);
});

test('an update that the store requires only at the second sign-in holds the rider too', async () => {
  await start();
  mockStore.mockResolvedValueOnce({ isNeeded: true });
  await act(() => useUserStore.setState({ isAlreadyCheckedUpdate: false }));
  await pass(100);
  expect(mockAlert).toHaveBeenCalledTimes(1);
  expect(isFree()).toBe(false);
});

test('a required store update holds the rider, whatever else comes', async () => {
  mockStore.mockResolvedValueOnce({ isNeeded: true, storeUrl: 'itms-apps://store/app' });
  await start();
  await pass(30_000);
  expect(mockAlert).toHaveBeenCalledTimes(1);
  expect(mockAlert.mock.calls[0][0]).toMatchObject({ title: '新版更新提示', buttons: [{ text: '更新' }] });
  expect(isFree()).toBe(false);
});

test('a store that never answers holds nobody longer than ten seconds', async () => {
  mockStore.mockImplementationOnce(never);
  await start();
  await pass(9000);
  expect(isFree()).toBe(false);
  await pass(1500);
  expect(isFree()).toBe(true);
  expect(screen.getByText('更新檔下載逾時')).toBeTruthy();
});

test('whoever was let in without an answer is asked for a required update when he comes back', async () => {
  let appState = (_state: AppStateStatus) => {};
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    appState = listener;
    return { remove: () => {} };
  });
  const comeBack = async () => {
    for (const state of ['background', 'active'] as const) appState(state);
    await pass(100);
  };
  mockStore.mockImplementationOnce(never);
  await start();
  await pass(11_000);
  expect(isFree()).toBe(true);

  mockStore.mockResolvedValueOnce({ isNeeded: true });
  await comeBack();
  expect(mockAlert).toHaveBeenCalledTimes(1);
  await comeBack();
  const asked = mockStore.mock.calls.length;
  await comeBack();
  expect(mockStore).toHaveBeenCalledTimes(asked);
  jest.restoreAllMocks();
});

test('a bundle that is only newer is loaded in the background, and started when the rider comes back to the map', async () => {
  checkForUpdate.mockResolvedValueOnce({ label: 'v8' });
  let appState = (_state: AppStateStatus) => {};
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    appState = listener;
    return { remove: () => {} };
  });
  await start();
  expect(isFree()).toBe(true);
  expect(downloadUpdate).toHaveBeenCalledTimes(1);

  const comeBackTo = (screenName: string) => {
    jest.spyOn(NavigationService, 'getCurrentRouteName').mockReturnValue(screenName);
    for (const state of ['inactive', 'background', 'active'] as const) appState(state);
  };
  comeBackTo('EMAIL_VERIFY_CONFIRM_SCREEN');
  expect(restartWithUpdate).not.toHaveBeenCalled();
  comeBackTo('DASHBOARD_SCREEN');
  expect(restartWithUpdate).toHaveBeenCalledTimes(1);
  jest.restoreAllMocks();
});

describe('a forced bundle', () => {
  beforeEach(() => {
    configure({ ios: { '3.2.1': [8] } });
    checkForUpdate.mockResolvedValueOnce({ label: 'v8' });
  });

  test('waits for the rider, shows its download and starts the app anew', async () => {
    let finish = (_isReady: boolean) => {};
    downloadUpdate.mockReturnValueOnce(new Promise((resolve) => (finish = resolve)));
    await start();
    await pass(30_000);
    expect(downloadUpdate).not.toHaveBeenCalled();
    await fireEvent.press(screen.getByText('下載'));
    expect(screen.getByText('42 %')).toBeTruthy();
    await act(() => finish(true));
    expect(restartWithUpdate).toHaveBeenCalledTimes(1);
    expect(isFree()).toBe(true);
  });

  test('that can not be loaded lets the rider in with a notice, and is not tried again at the next sign-in', async () => {
    downloadUpdate.mockRejectedValueOnce(new Error('offline'));
    await start();
    await pass(100);
    await fireEvent.press(screen.getByText('下載'));
    await pass(100);
    expect(screen.getByText('更新檔下載逾時')).toBeTruthy();
    expect(screen.queryByText('下載')).toBeNull();
    expect(isFree()).toBe(true);

    checkForUpdate.mockResolvedValueOnce({ label: 'v8' });
    await act(() => {
      queryClient.clear();
      StoreCleanerInvoker.clear();
    });
    await pass(100);
    expect(downloadUpdate).toHaveBeenCalledTimes(1);
    expect(isFree()).toBe(true);
  });
});
