import { PortalProvider } from '@gorhom/portal';
import { QueryClientProvider } from '@tanstack/react-query';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { accountApi } from '@/api/accountApi';
import { queryClient } from '@/api/queryClient';
import { useModalQueueStore } from '@/stores/modalQueueStore';
import { transformUserInstance } from '@/stores/userStore';
import { HintModal } from './HintModal';

const mockPush = jest.fn();
jest.mock('@/navigation/useAppNavigation', () => ({ useAppNavigation: () => ({ push: mockPush }) }));
jest.mock('@/navigation/useGoToQuestionReport', () => ({ useGoToQuestionReport: () => ({}) }));
jest.mock('@/navigation/useGoToHelpCenter', () => ({ useGoToHelpCenter: () => ({}) }));

const onClose = jest.fn();
const show = (hintType: string) =>
  render(
    <QueryClientProvider client={queryClient}>
      <PortalProvider>
        <HintModal hintType={hintType} onClose={onClose} />
      </PortalProvider>
    </QueryClientProvider>,
  );
const press = (name: string) => act(async () => void fireEvent.press(screen.getByText(name)));

beforeEach(() => {
  jest.clearAllMocks();
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  jest.spyOn(accountApi, 'getAnHourReservations').mockResolvedValue({ data: [{ id: 3 }] } as never);
});
afterEach(() => {
  jest.useRealTimers();
  queryClient.clear();
  useModalQueueStore.getState().reset();
});

test.each([
  ['RENTED_BY_OTHERS', /車輛已經被其他人租借/],
  ['A_REFUSAL_THAT_NOBODY_KNOWS', /未知錯誤/],
])('%s is told', (code, text) => {
  show(code);
  expect(screen.getByText(text)).toBeOnTheScreen();
});

test.each(['timeout of 30000ms exceeded', 'Internal server error'])('%s has been told already', (message) => {
  show(message);
  expect(screen.queryAllByRole('button')).toEqual([]);
});

test('a hint that leads on is out of the queue before the screen changes', async () => {
  mockPush.mockImplementation(() => expect(useModalQueueStore.getState().modal).toBeNull());
  show('HAS_NO_PAYMENT_METHOD_VERIFIED');
  await press('前往設定');
  expect(mockPush).toHaveBeenCalledWith('PAY_SETTING_SCREEN');
  expect(onClose).toHaveBeenCalledTimes(1);
});

describe('the question whether to give up a booking', () => {
  test('counts the bookings of this hour anew, and stays open when the service refuses', async () => {
    transformUserInstance('reservation')({ id: 3 } as never);
    const cancel = jest.spyOn(accountApi, 'reservationCancel').mockRejectedValue({ message: 'refused' });
    show('CANCEL_BOOKING_MACHINE');
    expect(await screen.findByText(/還可預約 1 次/)).toBeOnTheScreen();
    await press('放棄預約');
    expect(cancel).toHaveBeenCalledWith({ reservationId: 3 });
    expect(onClose).not.toHaveBeenCalled();
  });

  test('is sent once, however long the service takes', async () => {
    jest.useFakeTimers();
    transformUserInstance('reservation')({ id: 3 } as never);
    const cancel = jest.spyOn(accountApi, 'reservationCancel').mockReturnValue(new Promise(() => {}) as never);
    cancel.mockClear();
    show('CANCEL_BOOKING_MACHINE');
    await press('放棄預約');
    // The button's own lock has ended by now.
    act(() => jest.advanceTimersByTime(1000));
    await press('放棄預約');
    expect(cancel).toHaveBeenCalledTimes(1);
  });

  test('closes when the booking has ended meanwhile', async () => {
    transformUserInstance('reservation')({});
    show('CANCEL_BOOKING_MACHINE');
    await press('放棄預約');
    expect(onClose).toHaveBeenCalledTimes(1);
  });
});
