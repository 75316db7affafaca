/*
 * Checks who gets through the gate to the scanner, for which a plain text stands. `open` prepares
 * a rider who may rent, with position, machines and answers, and each test changes the one thing
 * that should matter. What counts afterwards is whether the text is there and where the navigation
 * went.
 */
import { screen } from '@testing-library/react-native';
import { writeEntry } from '@/api/queryClient';
import { Text } from '@/components/Text';
import { ScreenNames as S } from '@/constants/screenNames';
import { BOOKED_MACHINE } from '@/hooks/queries/booking';
import { Scooter } from '@/models/machine';
import { requestPositionPermission, takePosition } from '@/platform/position';
import { useMachinesStore } from '@/stores/machinesStore';
import type { Answers } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { ACCOUNT_ID } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { RentGate } from './RentGate';

jest.mock('@/platform/position');
// The same id as the rider's `boundDeviceImei`; a rider bound to any other id is sent to
// registration.
jest.mock('@/platform/device', () => ({ getDeviceId: async () => 'this' }));

const rider = {
  id: ACCOUNT_ID,
  ...{ mobileNumber: '0912345678', mobileNumberVerified: true, email: 'a@b.c', emailVerified: true },
  boundDeviceImei: 'this',
};
const scooter = new Scooter({ id: 1, imei: 'S1' });
/**
 * Names the scooter that `open` puts into the store, by id and by `imei`.
 */
const BOOKING = { id: 9, type: 'SCOOTER', scootersInfoId: 1, imei: 'S1', createdAt: new Date().toISOString() };
const RESERVATION = 'GET reservation/current';
const LAST_RIDE = 'GET rental-logs/get-last-rental-log-by-account';
const RIDE = { id: 8, scootersInfoId: 1, lastRentalStartedAt: new Date().toISOString() };
const DEBT = { hasUnpaidScooterRideResult: { datas: [{ id: 3 }], hasUnpaidScooterRide: true } };

/**
 * The defaults describe somebody without a booking, ride or debt who comes by a link, so the gate
 * has to ask.
 */
async function open({
  isAllowed = false,
  isForPickUp = false,
  who = rider,
  answers = {} as Answers,
  machine = scooter,
} = {}) {
  jest.mocked(requestPositionPermission).mockResolvedValue('granted');
  jest.mocked(takePosition).mockResolvedValue({ coords: { latitude: 24, longitude: 121 }, timestamp: 0 });
  // Marks the machines as already taken, so that the rider's state can be settled from the store.
  useMachinesStore.setState({ scooters: [machine], vehicles: [], isAlreadyTakenMachines: true });
  const element = (
    <RentGate isAllowed={isAllowed} isForPickUp={isForPickUp}>
      <Text>掃描器</Text>
    </RentGate>
  );
  const opened = await openScreen(element, {
    rider: who,
    answers: {
      [RESERVATION]: null,
      [LAST_RIDE]: [],
      'GET user-meta/get-self': [{ metaKey: 'payment_method', metaValue: 'linePay' }],
      'GET transaction-logs/get-card': [],
      ...answers,
    },
  });
  // The gate decides only after several answers; looking sooner could find it still asking.
  await pass(6000);
  return opened;
}
/**
 * `queryByText` gives null where `getByText` would throw, so a closed gate can be checked as well.
 */
const isOpen = () => screen.queryByText('掃描器') !== null;

test('whoever may rent comes to the scanner, by a link too', async () => {
  const { moves } = await open();
  expect([isOpen(), moves]).toEqual([true, []]);
});

// The ride needs both halves: the scooter carries the rider's account, and the last rental log has
// no end.
test.each([
  ['a debt', { answers: { 'GET accounts/has-unpaid-bills': DEBT } }, /未結清的租借帳單/],
  [
    'a ride',
    { machine: new Scooter({ id: 1, imei: 'S1', accountId: ACCOUNT_ID }), answers: { [LAST_RIDE]: [RIDE] } },
    /您已成功租借其他車輛/,
  ],
])('%s is told instead of opening the scanner, and there is a way back to the map', async (_, situation, told) => {
  const { moves } = await open(situation);
  expect(isOpen()).toBe(false);
  expect(screen.getByText(told)).toBeOnTheScreen();
  await press('返回');
  expect(moves).toEqual([[S.DASHBOARD_SCREEN]]);
});

// Neither case shows a hint: the gate replaces itself with another screen. The booking leads to
// the other scanner because `isForPickUp` is not set.
test.each([
  ['an account that is bound to another phone', { who: { ...rider, boundDeviceImei: 'other' } }, S.REGISTER_SCREEN],
  ['a booking', { answers: { [RESERVATION]: BOOKING } }, S.SCAN_QR_CODE],
])('%s leads elsewhere', async (_, situation, expected) => {
  const { moves } = await open(situation);
  expect([isOpen(), moves]).toEqual([false, [[expected]]]);
});

test('the map has asked already: its answer opens one scanner, and a booking the other', async () => {
  // A debt would refuse the rider if the gate asked, so an open scanner proves that it did not.
  const owing = { answers: { 'GET accounts/has-unpaid-bills': DEBT } };
  const { unmount } = await open({ ...owing, isAllowed: true });
  expect(isOpen()).toBe(true);
  // The gate decides on mounting whether it starts open, so the second case needs a fresh one.
  unmount();
  // Has to be there before the gate mounts: `isForPickUp` alone does not open it without a booked
  // machine.
  writeEntry(BOOKED_MACHINE, scooter);
  await open({ ...owing, isForPickUp: true });
  expect(isOpen()).toBe(true);
});
