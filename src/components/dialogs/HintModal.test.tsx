/*
 * Tests the hint dialog against a fake service, from the refusal code to the closing of the
 * dialog. `show` opens it with one current scooter booking and one booking in this hour, and a
 * test overrides the answers it cares about. Most of the weight lies on cancelling a booking,
 * where the reply may be a refusal, may never come, or may be lost after the work was done.
 */
import { act, screen } from '@testing-library/react-native';
import { ScreenNames as S } from '@/constants/screenNames';
import { useUserCurrentReservation } from '@/hooks/queries/booking';
import { useLoadingStore } from '@/stores/loadingStore';
import { useModalQueueStore } from '@/stores/modalQueueStore';
import { type Answers, doneButUnanswered, lostConnection, refusal } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { pass } from '@/testing/time';
import { HintModal } from './HintModal';
import { type HintCode, hintOf } from './hintMap';

const CANCEL = 'POST reservation/cancel';
const onClose = jest.fn();
/**
 * `answers` is spread last, so an entry given by a test replaces the default for the same request.
 */
const show = (hintType: HintCode, answers: Answers = {}) =>
  openScreen(<HintModal hintType={hintType} onClose={onClose} />, {
    answers: {
      'GET reservation/current': { id: 3, type: 'SCOOTER' },
      'GET reservation/self-anhour': [{ id: 3 }],
      ...answers,
    },
  });

// The queue is a store that outlives a test; a dialog left in it would show up in the next one.
beforeEach(() => useModalQueueStore.getState().reset());

test('a refusal is told in the dialog of its code', async () => {
  const hint = hintOf({ statusCode: 400, message: 'RENTED_BY_OTHERS' });
  if (!hint) throw new Error('There is no hint.');
  await show(hint);
  expect(screen.getByText(/車輛已經被其他人租借/)).toBeOnTheScreen();
});

// Covers an unknown code, a name that every plain object inherits, a code under status 500, and a
// timeout without any status.
test.each([
  { statusCode: 400, message: 'A_REFUSAL_THAT_NOBODY_KNOWS' },
  { statusCode: 400, message: 'constructor' },
  { statusCode: 500, message: 'BOOKED' },
  { message: 'timeout of 15000ms exceeded', code: 'ECONNABORTED' },
])('$message has no hint', (error) => {
  expect(hintOf(error)).toBeNull();
});

test('a hint that leads on is closed for good', async () => {
  const { moves } = await show('HAS_NO_PAYMENT_METHOD_VERIFIED');
  await press('前往設定');
  expect(moves).toEqual([[S.PAY_SETTING_SCREEN]]);
  // Both are checked because closing has two halves: the queue is emptied and the host is told.
  expect(useModalQueueStore.getState().modal).toBeNull();
  expect(onClose).toHaveBeenCalledTimes(1);
});

describe('the question whether to give up a booking', () => {
  test('counts the bookings of this hour anew, and stays open when the service refuses', async () => {
    const { bodyOf } = await show('CANCEL_BOOKING_MACHINE', { [CANCEL]: refusal('TOO_LATE') });
    expect(screen.getByText(/還可預約 1 次/)).toBeOnTheScreen();
    await press('放棄預約');
    expect(bodyOf(CANCEL)).toEqual({ reservationId: 3 });
    expect(onClose).not.toHaveBeenCalled();
  });

  test('is sent once, however long the service takes', async () => {
    // This promise never settles, so the cancelling stays in progress during the second press.
    const { writes } = await show('CANCEL_BOOKING_MACHINE', { [CANCEL]: () => new Promise(() => {}) });
    await press('放棄預約');
    expect(useLoadingStore.getState().loadingState).toHaveLength(1);
    await press('放棄預約');
    expect(writes()).toEqual([CANCEL]);
  });

  test.each([
    ['at once', true],
    ['only by a later reload', false],
  ])('closes when the booking is cancelled without an answer, which shows %s', async (_, isToldAtOnce) => {
    const opened = await show('CANCEL_BOOKING_MACHINE');
    // The answers are changed while the dialog is open: the booking goes, but the reply to the
    // cancelling is lost. The next reload either shows that at once or fails too.
    opened.answers[CANCEL] = doneButUnanswered(() => {
      opened.answers['GET reservation/current'] = isToldAtOnce ? '' : lostConnection();
    });
    await press('放棄預約');
    expect(onClose).toHaveBeenCalledTimes(isToldAtOnce ? 1 : 0);
    opened.answers['GET reservation/current'] = '';
    await pass(10_000);
    await act(async () => void (await useUserCurrentReservation.fetchAfresh()));
    // The total is 1 in both cases: the dialog that closed at once isn't closed again by the
    // reload, and the other one closes now.
    expect(onClose).toHaveBeenCalledTimes(1);
  });

  test('closes when the booking has ended meanwhile', async () => {
    const { writes } = await show('CANCEL_BOOKING_MACHINE', { 'GET reservation/current': '' });
    await press('放棄預約');
    expect(onClose).toHaveBeenCalledTimes(1);
    // With no booking in the store, there is no id to cancel, so the dialog closes without sending
    // anything.
    expect(writes()).toEqual([]);
  });
});
