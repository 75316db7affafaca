/*
 * Checks that a booking already shown disappears only after two empty replies in a row, with fake
 * timers running through the pause between them.
 */
import { fakeService } from '@/testing/fakeService';
import { signIn } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { useUserCurrentReservation } from './booking';

jest.useFakeTimers();
const CURRENT = 'GET reservation/current';

test('a booking that runs is not gone because the service answers nothing once', async () => {
  await signIn({ id: 7 });
  const booking = { id: 3, type: 'SCOOTER', scootersInfoId: 1, createdAt: new Date().toISOString() };
  const { answers, requests } = fakeService({ [CURRENT]: booking });
  const read = async () => {
    const reading = useUserCurrentReservation.fetch();
    await pass(2000);
    return reading;
  };
  await read();
  // Empty once, then the booking again: the reply swaps itself out, so the second question within
  // the same read finds the booking.
  answers[CURRENT] = () => {
    answers[CURRENT] = booking;
    return '';
  };
  expect(await read()).toEqual(booking);
  answers[CURRENT] = '';
  expect(await read()).toBeNull();
  // Now it is known that there is none.
  const before = requests.length;
  expect(await read()).toBeNull();
  // With null in the entry there is nothing to confirm, so one request is enough.
  expect(requests.length).toBe(before + 1);
});
