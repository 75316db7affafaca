/*
 * Checks which position goes out with a bill, before and after the ride has ended. The first bill
 * asks for a new position; the second, with an end time, takes what the first one left behind.
 */
import { machineApi } from '@/api/machineApi';
import { takePosition } from '@/platform/position';
import { fakeService } from '@/testing/fakeService';
import { signIn } from '@/testing/signIn';
import { useBill } from './bills';
import { useGeoLocation } from './locations';

jest.mock('@/platform/position', () => ({ takePosition: jest.fn() }));

const at = (latitude: number) =>
  jest.mocked(takePosition).mockResolvedValue({ coords: { latitude, longitude: 121 }, timestamp: 0 } as never);

test.each([
  ['the payment has the ride billed where the return was', () => at(25), 25],
  ['a return without a position is not paid for elsewhere', () => jest.mocked(takePosition).mockRejectedValue({}), 0],
])('%s', async (_, move, latitude) => {
  fakeService({ 'GET scooters-infos/bill': { scooterRentalLogId: 5, rentalLogId: 5, id: 5 } });
  await signIn();
  const getBill = jest.spyOn(machineApi.SCOOTER, 'getBill').mockClear();
  // An older position is kept on purpose: should 24 turn up in either query, the bill was reckoned
  // for a place from before the return.
  at(24);
  await useGeoLocation.fetch();
  move();
  await useBill.fetch('SCOOTER').catch(() => {});
  await useBill.fetch('SCOOTER', { rentalEndedAt: '2026-01-01T00:00:00Z' }).catch(() => {});
  expect(getBill.mock.calls.map(([query]) => query.location?.latitude)).toEqual([latitude, latitude]);
});
