/*
 * Runs the rider's state against a fake service under a fake clock. Answers are set at the start
 * and changed in place while seconds pass; the checks then read the last rendered result. `reload`
 * is not called here: what has changed must be found by the hook's own repeated reads, so the
 * seconds in the tests hang together with the waiting times in the hook. Changing those times can
 * break the tests without any change in behaviour.
 */
import { renderHook } from '@testing-library/react-native';
import { useBookMachine } from '@/hooks/mutations/machineContractMutationHooks';
import { beginStart } from '@/hooks/queries/appStart';
import { useUserCurrentReservation } from '@/hooks/queries/booking';
import { loadFleet } from '@/realtime/machineSocket';
import { type Answers, fakeService, lostConnection, noAnswer, refusal } from '@/testing/fakeService';
import { ACCOUNT_ID, signIn } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { useRiderState } from './useRiderState';

jest.useFakeTimers();

const SCOOTERS = 'GET scooters-infos';
const RESERVATION = 'GET reservation/current';
const LAST_RIDE = 'GET rental-logs/get-last-rental-log-by-account';

/**
 * Neither ended nor paid, so the log alone says that the rider is on machine 2.
 */
const ride = { id: 9, scootersInfoId: 2, lastRentalStartedAt: new Date().toISOString(), lastRentalEndedAt: null };
const booking = { id: 5, type: 'SCOOTER', scootersInfoId: 1 };
/**
 * Machine 2 is the rider's when it carries his account, and nobody's with null. Machine 1 stays
 * free: it is the one that `booking` names.
 */
const scooters = (accountId: number | null) => [
  { id: 1, imei: '861', accountId: null },
  { id: 2, imei: '862', accountId },
];

/**
 * By default a signed-in rider with neither ride nor booking. `answers` are spread last and so
 * replace the defaults; the returned `answers` can be changed later, and the next read gets the
 * new ones.
 */
async function open(answers: Answers) {
  await signIn();
  const service = fakeService({
    [SCOOTERS]: scooters(null),
    'GET scooter-statuses': [],
    'GET vehicles-infos': [],
    'GET vehicle-statuses': [],
    [RESERVATION]: null,
    [LAST_RIDE]: [],
    ...answers,
  });
  loadFleet();
  const { result } = renderHook(() => ({ state: useRiderState(), book: useBookMachine() }));
  return { ...service, result };
}

/** One by one: what a second brings is rendered before the next one. */
async function letGoBy(seconds: number) {
  for (let second = 0; second < seconds; second++) await pass(1000);
}

/**
 * Both sources must change together: `useRide` stays at odds as long as only the machines or only
 * the log know of the ride.
 */
const riding = { [SCOOTERS]: scooters(ACCOUNT_ID), [LAST_RIDE]: [ride] };

// Each row gives what is unreadable or at odds, the answers at the start, those that mend it, and
// what must then be found. In the second row the log has an open ride while no machine carries the
// account, which counts as FAILED once it was read again in vain.
test.each<[string, Answers, Answers, object]>([
  ['the machines', { [SCOOTERS]: refusal('BUSY') }, riding, { rentingMachine: { id: 2 } }],
  ['the machine that the log tells of', { [LAST_RIDE]: [ride] }, riding, { rentingMachine: { id: 2 } }],
  ['the booking', { [RESERVATION]: refusal('BUSY') }, { [RESERVATION]: booking }, { bookingMachine: { id: 1 } }],
])('until %s can be read no rider passes for idle, and then he needs no press', async (_, answers, mended, found) => {
  const opened = await open(answers);
  await letGoBy(60);
  expect(opened.result.current.state).toMatchObject({ rentingMachine: null, knowledge: 'FAILED' });
  Object.assign(opened.answers, mended);
  // Longer than the 20 seconds of `FLEET_WAIT_MS`, so that a new read falls within them even if
  // the last one came just before the answers were mended.
  await letGoBy(26);
  expect(opened.result.current.state).toMatchObject({ ...found, knowledge: 'KNOWN' });
});

// The hook looks again 0, 10 and 30 seconds after it was mounted, and each case aims at one of
// these looks: 0 + 4 covers the first, 8 + 4 = 12 the second, 28 + 4 = 32 the third.
test.each([0, 8, 28])('%i s of empty answers at a start hide no booking for good', async (seconds) => {
  await signIn();
  const { answers } = fakeService({ [RESERVATION]: '', [SCOOTERS]: scooters(null) });
  beginStart();
  // Read before the hook is mounted, so that it begins with an empty answer that is already there,
  // as when the pages of a start share one.
  await useUserCurrentReservation.fetch();
  if (seconds === 0) answers[RESERVATION] = booking;
  loadFleet();
  const { result } = renderHook(() => useRiderState());
  await letGoBy(seconds);
  answers[RESERVATION] = booking;
  await letGoBy(4);
  expect(result.current.bookingMachine).toMatchObject({ id: 1 });
});

test('a ride that has been paid is over, whatever else its log says', async () => {
  // The log still lacks an end, so `isPaid` alone decides. No machine carries the account either,
  // hence both sources agree and the state is KNOWN.
  const { result } = await open({ [LAST_RIDE]: [{ ...ride, isPaid: true }] });
  await letGoBy(3);
  expect(result.current.state).toMatchObject({ rentingMachine: null, knowledge: 'KNOWN' });
});

test('a machine that was booked without an answer is looked for until the service can be asked', async () => {
  const { result, answers } = await open({ 'POST reservation/scooters-info': noAnswer() });
  await letGoBy(3);
  expect(result.current.state.knowledge).toBe('KNOWN');
  answers[RESERVATION] = lostConnection();
  result.current.book.mutate({ engineLicenseNumber: 'RS-1' });
  await letGoBy(90);
  expect(result.current.state.knowledge).toBe('FAILED');
  answers[RESERVATION] = booking;
  await letGoBy(13);
  expect(result.current.state).toMatchObject({ bookingMachine: { id: 1 }, knowledge: 'KNOWN' });
});

test('a booking that begins or ends without a word to this phone is noticed', async () => {
  const { result, answers } = await open({ 'POST reservation/scooters-info': noAnswer() });
  await letGoBy(3);
  result.current.book.mutate({ engineLicenseNumber: 'RS-1' });
  await letGoBy(40);
  answers[RESERVATION] = booking;
  // The booking appears 43 seconds after mounting, when the last of the hook's looks, at 30
  // seconds, is over. It has to be found by other reads.
  await letGoBy(20);
  expect(result.current.state.bookingMachine).toMatchObject({ id: 1 });
  answers[RESERVATION] = null;
  // A booking that is held is asked for at intervals of 15 seconds (`BOOKING_MAY_END_MS`), so 20
  // seconds are enough to see it gone.
  await letGoBy(20);
  expect(result.current.state).toMatchObject({ bookingMachine: null, knowledge: 'KNOWN' });
});
