/*
 * Runs the hook inside an empty component against a fake service, and checks which hint reaches
 * the map and whether the booking request goes out. `Road` puts the hook's result into `road` on
 * each render, and `open` mounts it for a rider who can pass the checks. `open` also keeps the
 * unmounting function in `leave`, with which an answer can close the map in the middle of a run.
 */
import { act } from '@testing-library/react-native';
import type { HintCode } from '@/components/dialogs/hintMap';
import { Scooter } from '@/models/machine';
import { requestPositionPermission, takePosition } from '@/platform/position';
import { type Answers, refusal } from '@/testing/fakeService';
import { openScreen } from '@/testing/openScreen';
import { ACCOUNT_ID } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { useBookingRoad } from './useBookingRoad';

jest.mock('@/platform/position');

/**
 * The rider's position is `HERE` in all cases and the station's place varies. `FAR` is one degree
 * of latitude away, about 111 km.
 */
const HERE = { latitude: 24.8, longitude: 121 };
const FAR = { latitude: 25.8, longitude: 121 };
const BOOK = 'POST reservation/scooters-info';
const LAST_CHECK = 'GET reservation/self-anhour';
const rider = {
  id: ACCOUNT_ID,
  ...{ mobileNumber: '0912345678', mobileNumberVerified: true, email: 'a@b.c', emailVerified: true },
};

let road: ReturnType<typeof useBookingRoad>;
let leave = () => {};
const onHint = jest.fn();
function Road({ rentingMachine }: { rentingMachine: Scooter | null }) {
  road = useBookingRoad({ rentingMachine, onHint, onSent: () => {} });
  return null;
}

/**
 * The case's own answers are spread last and so replace the defaults of the same name.
 */
async function open(rentingMachine: Scooter | null, answers: Answers = {}) {
  const opened = await openScreen(<Road rentingMachine={rentingMachine} />, {
    rider,
    answers: {
      'GET user-meta/get-self': [{ metaKey: 'payment_method', metaValue: 'linePay' }],
      [LAST_CHECK]: [],
      [BOOK]: { id: 5, type: 'SCOOTER' },
      ...answers,
    },
  });
  leave = opened.unmount;
  return opened;
}
/**
 * The hook also reports null after a check that passes, so this looks for the last call with a
 * code and gives null if there is none.
 */
const lastHint = () => onHint.mock.calls.findLast(([code]) => code)?.[0] ?? null;

beforeEach(() => {
  jest.spyOn(console, 'info').mockImplementation(() => {});
  jest.mocked(requestPositionPermission).mockResolvedValue('granted');
  jest.mocked(takePosition).mockResolvedValue({ coords: HERE, timestamp: 1 });
});

// `mayRent` starts as undefined, so the expected false can come only from the guard.
test('nobody rents a second machine', async () => {
  await open(new Scooter({ id: 1 }));
  let mayRent: boolean | undefined;
  await act(async () => {
    mayRent = await road.rentGuard();
  });
  expect([mayRent, lastHint()]).toEqual([false, 'ALREADY_RENT' satisfies HintCode]);
});

type Case = [what: string, station: typeof HERE, answers: Answers, hint: HintCode | null, isSent: boolean];
test.each<Case>([
  ['who may', HERE, {}, null, true],
  ['too far from the station', FAR, {}, 'OVER_VALID_DISTANCE_OF_BOOK', false],
  [
    'who has left the map during the checks',
    HERE,
    {
      // `leave` is looked up when the request is answered; while the table is built it is still
      // the empty function. The check then ends on a map that is gone, `passes` gives false, and
      // nothing is sent.
      [LAST_CHECK]: () => {
        leave();
        return [];
      },
    },
    null,
    false,
  ],
  [
    'who has left the map before the refusal',
    HERE,
    {
      // The request is out by then, so `isSent` is true. The refusal finds the map gone, and the
      // hook gives it to `tellRider` instead of `onHint`.
      [BOOK]: () => {
        leave();
        return refusal('BOOKED_BY_OTHERS');
      },
    },
    null,
    true,
  ],
])('booking for a rider %s', async (_, station, answers, hint, isSent) => {
  const { writes } = await open(null, answers);
  // `void` drops the promise of the run, which is why time has to pass before the outcome is
  // checked. The station is just a pair of coordinates, hence the cast.
  await act(async () => void road.bookMachine({ type: 'SCOOTER', engineLicenseNumber: 'RS-1' }, station as never));
  await pass(3000);
  expect(lastHint()).toBe(hint);
  expect(writes().includes(BOOK)).toBe(isSent);
});
