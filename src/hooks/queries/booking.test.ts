import { queryClient } from '@/api/queryClient';
import { fakeService } from '@/testing/fakeService';
import { signIn } from '@/testing/signIn';
import { pass, settle } from '@/testing/time';
import { expectBooking, useUserCurrentReservation } from './booking';

jest.useFakeTimers();
const CURRENT = 'GET reservation/current';

test('a booking that runs is not gone because the service answers nothing once, also after a new start', async () => {
  await signIn({ id: 7 });
  const booking = { id: 3, type: 'SCOOTER', scootersInfoId: 1, createdAt: new Date().toISOString() };
  const { answers, requests } = fakeService({ [CURRENT]: booking });
  const read = async () => {
    const reading = useUserCurrentReservation.fetch();
    await pass(2000);
    return reading;
  };
  await read();
  await settle();

  queryClient.clear();
  answers[CURRENT] = () => {
    answers[CURRENT] = booking;
    return '';
  };
  expect(await read()).toEqual(booking);
  answers[CURRENT] = '';
  expect(await read()).toBeNull();

  // Cancelled: surely none.
  queryClient.clear();
  await expectBooking(null);
  const before = requests.length;
  expect(await read()).toBeNull();
  expect(requests.length).toBe(before + 1);
});
