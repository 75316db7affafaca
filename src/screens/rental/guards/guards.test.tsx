/*
 * Runs the rental guards through their real hook against a fake service, with the platform's
 * position and alert modules and the crash report mocked. `open` sets the scene: it prepares the
 * service's answers, signs in, renders the hook, lets its first loads settle and empties the
 * request log. Tests then put questions through `ask` and compare the answer, and some also look
 * at the requests made since. Position mocks set inside a test come on top of what `beforeEach`
 * has set.
 */
import { act, renderHook } from '@testing-library/react-native';
import { Scooter } from '@/models/machine';
import type { UserInput } from '@/models/user';
import { requestPositionPermission, takePosition } from '@/platform/position';
import { fakeService } from '@/testing/fakeService';
import { ACCOUNT_ID, signIn } from '@/testing/signIn';
import { useUserPermissionGuard } from './useUserPermissionGuard';

jest.mock('@/platform/position');
jest.mock('@/platform/alert');
jest.mock('@/utils/crashReport');

/**
 * Passes the renting guards as it stands, so a row has to spoil only what it is about. Card 3 is
 * also the one card `open` answers with.
 */
const RIDER: UserInput = {
  id: ACCOUNT_ID,
  mobileNumber: '0912',
  mobileNumberVerified: true,
  email: 'a@b.tw',
  emailVerified: true,
  selectedCreditCardId: 3,
  isIdCardVerified: true,
  isDrivingLicenceVerified: true,
  isStudentCardVerified: true,
};
const scooter = new Scooter({ id: 1, imei: 'imei-1' });
const STATION = { latitude: 24, longitude: 121 };
/** A degree of latitude is 111.19 km long. */
const north = (kilometres: number) => ({ latitude: 24 + kilometres / 111.19, longitude: 121 });

const BILLS = 'GET accounts/has-unpaid-bills';
/**
 * The debt rows flip one flag and leave `datas` empty, so the flag must decide, not the list.
 */
const noDebts = {
  hasUnpaidScooterRideResult: { datas: [], hasUnpaidScooterRide: false },
  hasUnpaidVehicleRideResult: { datas: [], hasUnpaidVehicleRide: false },
  hasUnpaidUserContractActivateResult: { datas: [], hasUnpaidUserContractActivate: false },
};
/**
 * Ended but unpaid, with a bill that is itself a JSON string. `noDebts` still holds in the row
 * that uses it, so this log alone must bring the refusal.
 */
const lastRide = {
  id: 1,
  lastRentalStartedAt: new Date(0),
  lastRentalEndedAt: new Date(9),
  bill: JSON.stringify({ userContractId: 5 }),
  isPaid: false,
};

/**
 * `rider` changes the profile the service answers with; `answers` is spread last, so it replaces a
 * default for the same call.
 */
async function open({ rider = {}, answers = {} }: { rider?: UserInput; answers?: object } = {}) {
  const record = { ...RIDER, ...rider };
  const service = fakeService({
    'GET accounts/get-user-profile': record,
    'GET transaction-logs/get-card': [{ id: 3 }],
    'GET accounts/is-suspended': { suspended: [], isSuspended: false },
    'GET user-meta/get-self': [],
    [BILLS]: noDebts,
    ...answers,
  });
  // The phone knows little more than who is there: the guards must go by what the service says now.
  await signIn({ id: ACCOUNT_ID, rentalLogs: rider.rentalLogs });
  const { result } = renderHook(() => useUserPermissionGuard());
  // Lets the loads begun by rendering settle. Without it they could reach the log after it is
  // emptied and count towards the first question.
  await act(async () => {});
  // Emptied in place: the spread below hands out this same array, so a test's `requests` goes on
  // filling.
  service.requests.length = 0;
  return {
    ...service,
    // `result.current` is read when the question is put, so a later question gets the guards of
    // the latest render. `act` is needed because a guard raises and lowers its running count in
    // state. The comma in `<Answer,>` keeps it from being parsed as JSX.
    ask: <Answer,>(question: (guards: typeof result.current) => Promise<Answer>) => act(() => question(result.current)),
  };
}

beforeEach(() => {
  jest.mocked(requestPositionPermission).mockResolvedValue('granted');
  jest.mocked(takePosition).mockResolvedValue({ coords: STATION, timestamp: 0 } as never);
});

// An empty code stands for a pass. With both mobile number and email unverified the mobile code is
// expected, because `judge` stops at the first guard that fails.
test.each<[string, Parameters<typeof open>[0], Scooter | null]>([
  ['', {}, null],
  ['HAS_NO_LOGIN', { rider: { id: 99 } }, null],
  ['HAS_NO_MOBILE_VERIFIED', { rider: { mobileNumberVerified: false, emailVerified: false } }, null],
  ['HAS_NO_EMAIL_VERIFIED', { rider: { emailVerified: false } }, null],
  ['HAS_NO_PAYMENT_METHOD_VERIFIED', { rider: { selectedCreditCardId: null } }, null],
  [
    '',
    {
      rider: { selectedCreditCardId: null },
      answers: { 'GET user-meta/get-self': [{ metaKey: 'payment_method', metaValue: 'linePay' }] },
    },
    null,
  ],
  [
    'HAS_UNPAID_USER_CONTRACT',
    {
      answers: {
        [BILLS]: {
          ...noDebts,
          hasUnpaidUserContractActivateResult: { datas: [], hasUnpaidUserContractActivate: true },
        },
      },
    },
    null,
  ],
  [
    'HAS_UNPAID_RIDE_BILL_CONTRACT',
    { answers: { [BILLS]: { ...noDebts, hasUnpaidVehicleRideResult: { datas: [], hasUnpaidVehicleRide: true } } } },
    null,
  ],
  ['HAS_CHECKOUT_RIDE_PLAN_MINUTES', { rider: { rentalLogs: [lastRide] } }, null],
  ['ALREADY_RENT', {}, scooter],
  [
    'HAS_NO_FINISH_CHECKOUT_RIDE',
    { answers: { 'GET user-meta/get-self': [{ metaKey: 'renting_machine', metaValue: '{"id":1}' }] } },
    null,
  ],
  ['HAS_SUSPEND', { answers: { 'GET accounts/is-suspended': { suspended: [], isSuspended: true } } }, null],
])('renting: "%s"', async (message, situation, rentingMachine) => {
  const { ask } = await open(situation);
  expect(await ask((guards) => guards.permissionGuard(rentingMachine))).toEqual({ isValid: message === '', message });
});

test('five reads before the first answer, two before each later one, and none for papers that are known', async () => {
  const { ask, requests } = await open();
  await ask((guards) => guards.permissionGuard(null));
  expect(requests).toHaveLength(5);
  await ask((guards) => guards.vehicleLicenseGuard('VEHICLE'));
  expect(requests).toHaveLength(5);
  await ask((guards) => guards.permissionGuard(null));
  // From index 5 on, the log holds the third question only: cards, suspension and metadata are not
  // read again.
  expect(requests.slice(5).map(({ call }) => call)).toEqual(['GET accounts/get-user-profile', BILLS]);
});

// The limits are bracketed: 0.99 km passes and 1.01 km doesn't, one reservation passes and two
// don't. At 5 km the distance would fail as well, so the last two rows prove the order of the
// guards.
test.each([
  ['', north(0.99), 1, null],
  ['OVER_VALID_DISTANCE_OF_BOOK', north(1.01), 0, null],
  ['ALREADY_BOOKED_OVER_LIMIT', north(5), 2, null],
  ['ALREADY_RENT', north(5), 2, scooter],
])('booking: "%s"', async (message, coords, bookings, rentingMachine) => {
  jest.mocked(takePosition).mockResolvedValue({ coords, timestamp: 0 } as never);
  const { ask } = await open({ answers: { 'GET reservation/self-anhour': Array(bookings).fill({}) } });
  const answer = await ask((guards) => guards.bookGuard(rentingMachine, STATION));
  expect(answer).toEqual({ isValid: message === '', message });
});

test('a fix that fails between the proof and the booking leaves the last one; without any it is too far', async () => {
  const { ask } = await open({ answers: { 'GET reservation/self-anhour': [] } });
  // One `bookGuard` takes two positions: the first proves the permission, the second, which fails
  // here, is for measuring the distance.
  const book = () => {
    jest
      .mocked(takePosition)
      .mockResolvedValueOnce({ coords: STATION, timestamp: 0 } as never)
      .mockRejectedValueOnce({ code: 3 });
    return ask((guards) => guards.bookGuard(null, STATION));
  };
  // No earlier fix is stored, so the distance is measured from latitude 0, longitude 0, far beyond
  // the limit.
  expect(await book()).toMatchObject({ message: 'OVER_VALID_DISTANCE_OF_BOOK' });
  // Both positions succeed here and the fix is stored. The next failure falls back on it and
  // measures 0 km.
  await ask((guards) => guards.bookGuard(null, STATION));
  expect(await book()).toMatchObject({ isValid: true });
});

test('without a permission nothing is asked, and no code says why', async () => {
  jest.mocked(requestPositionPermission).mockResolvedValue('denied' as never);
  const { ask, requests } = await open();
  expect(await ask((guards) => guards.permissionGuard(null))).toEqual({ isValid: false });
  expect(await ask((guards) => guards.bookGuard(null, STATION))).toEqual({ isValid: false });
  expect(requests).toEqual([]);
});

// A scooter passes before the papers are looked at, hence its empty log. For a vehicle, losing the
// student card alone is enough to be refused.
test.each([
  ['SCOOTER', { isStudentCardVerified: false }, ''],
  ['VEHICLE', { isStudentCardVerified: false }, 'HAS_NO_EM_QUALIFICATION'],
  ['VEHICLE', {}, ''],
] as const)('papers for a %s', async (type, rider, message) => {
  const { ask, requests } = await open({ rider });
  expect(await ask((guards) => guards.vehicleLicenseGuard(type))).toEqual({ isValid: message === '', message });
  if (type === 'SCOOTER') expect(requests).toEqual([]);
});
