import { queryClient } from '@/api/queryClient';
import { fakeService } from '@/testing/fakeService';
import { signIn } from '@/testing/signIn';
import { settle } from '@/testing/time';
import { useUserCurrentReservation } from './booking';

const CURRENT = 'GET reservation/current';
const HOUR = 'GET reservation/self-anhour';

test('a booking that runs is not gone because the service answers nothing at all, also after a new start', async () => {
  await signIn({ id: 7 });
  const booking = { id: 3, type: 'SCOOTER', scootersInfoId: 1, createdAt: new Date().toISOString() };
  const { answers } = fakeService({ [CURRENT]: booking, [HOUR]: [booking] });
  await useUserCurrentReservation.fetch();
  await settle();

  queryClient.clear();
  Object.assign(answers, { [CURRENT]: '', [HOUR]: '' });
  await expect(useUserCurrentReservation.fetch()).rejects.toThrow();
  answers[HOUR] = [booking];
  let isFirst = true;
  answers[CURRENT] = () => {
    const answer = isFirst ? {} : booking;
    isFirst = false;
    return answer;
  };
  expect(await useUserCurrentReservation.fetch()).toEqual(booking);

  answers[CURRENT] = '';
  expect(await useUserCurrentReservation.fetch()).toBeNull();
  // Now it is known that there is none: the list isn't asked again.
  answers[HOUR] = '';
  await settle();
  expect(await useUserCurrentReservation.fetch()).toBeNull();
});
