/*
 * Runs the loading layer from the hook through the store to what is on the screen, on a fake
 * clock. The waiters stand for separate components, each with a request of its own, while the
 * wrapper or the customized modal is rendered beside them.
 */
import { PortalProvider } from '@gorhom/portal';
import { act, render, renderHook, screen } from '@testing-library/react-native';
import { useLoadingStore } from '@/stores/loadingStore';
import { NetInfoFactory, useNetInfoStore } from '@/stores/netInfoStore';
import { CustomizeLoadingModal } from './CustomizeLoadingModal';
import { LoadingModalWrapper } from './LoadingModalWrapper';
import { useLoadingModalEvent } from './useLoadingModalEvent';

const wrapper = PortalProvider;
const wait = (ms: number) => act(() => jest.advanceTimersByTime(ms));
/**
 * Mounts the hook as a component would; `ask` goes through `act`, so the layer has re-rendered
 * before the next expectation.
 */
const waiter = () => {
  const { result, unmount } = renderHook(useLoadingModalEvent);
  return {
    ask: (...request: [boolean, 'PAYING'?]) => act(() => result.current.events.setLoadingState(...request)),
    unmount,
  };
};

// Both stores outlive a test, so a request or an offline state left by one would show in the next.
beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(console, 'info').mockImplementation(() => {});
  useLoadingStore.getState().reset();
  useNetInfoStore.getState().reset();
});

test('the layer shows the first kind that anybody gave, until the last one who waits is done or gone', () => {
  const [ride, payment] = [waiter(), waiter()];
  render(<LoadingModalWrapper>{null}</LoadingModalWrapper>, { wrapper });
  expect(screen.toJSON()).toBeNull();
  ride.ask(true);
  // The layer is there at once, but its box stays away until 200 ms have passed.
  expect(screen.toJSON()).not.toBeNull();
  expect(screen.queryByTestId('loadingModal')).toBeNull();
  wait(200);
  expect(screen.getByTestId('loadingModal')).toBeOnTheScreen();

  payment.ask(true, 'PAYING');
  expect(screen.getByText('付款中')).toBeOnTheScreen();
  // The ride still waits and gave no kind, so the layer falls back to the plain one.
  payment.ask(false);
  expect(screen.queryByText('付款中')).toBeNull();
  expect(screen.getByTestId('loadingModal')).toBeOnTheScreen();

  // A kind that comes while the component waits already is not taken.
  ride.ask(true, 'PAYING');
  expect(screen.queryByText('付款中')).toBeNull();

  // Unmounting withdraws the last request. The wrapper keeps the layer for 50 ms more: still there
  // after 49, gone after one more.
  ride.unmount();
  wait(49);
  expect(screen.getByTestId('loadingModal')).toBeOnTheScreen();
  wait(1);
  expect(screen.toJSON()).toBeNull();
});

test('a request that comes after its component has gone is ignored', () => {
  const { ask, unmount } = waiter();
  unmount();
  ask(true);
  expect(useLoadingStore.getState().loadingState).toEqual([]);
});

test('offline there is no box, and it comes back with the connection', () => {
  const setOnline = (isConnected: boolean) =>
    act(() => useNetInfoStore.getState().setNetInfo(NetInfoFactory.create({ isConnected })));
  setOnline(false);
  render(<CustomizeLoadingModal visible loadingType="BOUND" />, { wrapper });
  expect(screen.queryByText('綁定成功')).toBeNull();
  setOnline(true);
  expect(screen.getByText('綁定成功')).toBeOnTheScreen();
});
