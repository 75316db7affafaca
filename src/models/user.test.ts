/*
 * Checks what a `User` derives from its record: sign-in, the state of the running ride, cards and
 * experience. It also covers the patch, where a spread copy of an old `User` with some fields
 * replaced goes back into the constructor. The clock is frozen, because some getters read the
 * current time whenever they are asked.
 */
import type { CardRecord } from './records/payment';
import type { OnOffAction, RentalLogFields } from './records/rentalLog';
import { User } from './user';

const NOW = new Date('2024-05-20T10:00:00Z');
const DAY = 86_400_000;

// Without a fixed clock the fallback of `machineLastPowerOffAt` would differ from NOW, and the 14
// days would be counted from the day of the run.
beforeEach(() => jest.useFakeTimers({ now: NOW }));
afterEach(() => jest.useRealTimers());

const ride = (id: number, daysAgo: number, fields: Partial<RentalLogFields> = {}): RentalLogFields => ({
  id,
  scootersInfoId: 1,
  lastRentalStartedAt: new Date(NOW.getTime() - daysAgo * DAY),
  lastRentalEndedAt: new Date(NOW.getTime() - daysAgo * DAY + 600_000),
  ...fields,
});
const card = (id: number, isValid = true): CardRecord => ({
  id,
  accountId: 12,
  cardType: 1,
  lastFour: '4242',
  isValid,
});

// No argument brings the defaults, with `location` as an empty object. An empty record brings none
// of them, so its `location` is missing and `canGetLocation` is false.
test.each([
  ['nothing', new User(), true],
  ['an empty record', new User({}), false],
])('a visitor built from %s', (_, user, canGetLocation) => {
  expect(user).toMatchObject({
    isLogin: false,
    isNewUser: true,
    showName: 'ravo 騎士',
    email: '',
    registrationDate: null,
    thirdPartySignType: '',
    latestRentalLog: undefined,
    isLatestRentalRenting: false,
    machineLastPowerOffAt: NOW.toISOString(),
    alreadyPaidAllScooterRideInAllAccount: true,
    alreadyPaidAllVehicleRideInAllAccount: true,
    alreadyPaidAllUserContractInAllAccount: true,
    isSuspendedInAllAccount: false,
    canGetLocation,
  });
});

test('is signed in only when profile and session name the same account', () => {
  const auth = { accountId: 12, accessToken: 'token' };
  // The ids 0 and null stand for no account, and 13 belongs to another one than the session.
  expect([12, 13, 0, null].map((id) => new User({ id, auth }).isLogin)).toEqual([true, false, false, false]);
});

const on: OnOffAction = { type: 'on', createdAt: '2024-05-20T09:00:00.000Z' };
const off: OnOffAction = { type: 'off', createdAt: '2024-05-20T09:10:00.000Z' };

// The two "just started" getters go by the number of actions alone, which is why "on, on" counts
// as started once without being locked. With no "off" in the record, the time of the last
// power-off is the present.
test.each<[string, string | null, { started: boolean; startedOnce: boolean; locked: boolean; offAt: string }]>([
  ['no record', null, { started: false, startedOnce: false, locked: false, offAt: NOW.toISOString() }],
  ['a broken record', '[{', { started: false, startedOnce: false, locked: false, offAt: NOW.toISOString() }],
  ['on', JSON.stringify([on]), { started: true, startedOnce: false, locked: false, offAt: NOW.toISOString() }],
  ['on, off', JSON.stringify([on, off]), { started: false, startedOnce: true, locked: true, offAt: off.createdAt }],
  ['on, on', JSON.stringify([on, on]), { started: false, startedOnce: true, locked: false, offAt: NOW.toISOString() }],
  [
    'on, off, on',
    JSON.stringify([on, off, on]),
    { started: false, startedOnce: false, locked: false, offAt: off.createdAt },
  ],
])('tells the state of the running ride: %s', (_, onOffActionsRecord, expected) => {
  // Ride 2 is the newer one and has no end, so the getters must read its actions and not those of
  // ride 1.
  const user = new User({ rentalLogs: [ride(1, 3), ride(2, 0, { onOffActionsRecord, lastRentalEndedAt: null })] });
  expect(user.isLatestRentalRenting).toBe(true);
  expect({
    started: user.isCurrentRentalLogJustStart,
    startedOnce: user.isCurrentRentalLogJustStartOnce,
    locked: user.isLockMachine,
    offAt: user.machineLastPowerOffAt,
  }).toEqual(expected);
});

test('a patch keeps everything else, unchanged lists as the same objects', () => {
  const old = new User({
    id: 12,
    email: 'a@b.tw',
    rentalLogs: [ride(1, 3), ride(2, 1)],
    userCards: [card(3)],
    location: {},
  });
  // Spreading copies the object's own fields but no getters, so `showName` is worked out anew from
  // the patched name.
  const patched = new User({ ...old, username: 'Mei' });
  expect(patched).toMatchObject({ id: 12, email: 'a@b.tw', showName: 'Mei', location: {} });
  expect(patched.rentalLogs).toBe(old.rentalLogs);
  expect(patched.userCards).toBe(old.userCards);
});

test('sorts rides newest first and finds one that was added by a patch', () => {
  const old = new User({ rentalLogs: [ride(1, 3), ride(2, 1)] });
  expect(old.latestRentalLog?.id).toBe(2);
  // This list mixes models with one plain record; only the record still has to become a model.
  const patched = new User({ ...old, rentalLogs: [...old.rentalLogs, ride(3, 0)] });
  expect(patched.sortedRentalLogs.map(({ id }) => id)).toEqual([3, 2, 1]);
  // Sorting happens in place, so after it the list itself begins with the latest ride.
  expect(patched.latestRentalLog).toBe(patched.rentalLogs[0]);
});

test('only the latest ride under a contract can wait for its payment', () => {
  const bill = JSON.stringify({ userContractId: 4 });
  const waiting = new User({ rentalLogs: [ride(1, 1, { bill }), ride(2, 2)] });
  // Ride 2 is unpaid under the same contract, yet it is not reported, since the paid ride 1 is
  // newer.
  const paid = new User({ rentalLogs: [ride(1, 1, { bill, isPaid: true }), ride(2, 2, { bill })] });
  expect([waiting.unCheckoutRidePlanRentalLog?.id, paid.unCheckoutRidePlanRentalLog]).toEqual([1, null]);
});

// With card 7 refused there is no latest valid card, although card 3 is valid. The order [7, 3]
// shows that the highest id decides, not the position.
test.each<[string, CardRecord[], number | null, { selected?: number; latest?: number }]>([
  ['none', [], null, {}],
  ['newest refused', [card(3), card(7, false)], 3, { selected: 3 }],
  ['newest valid', [card(7), card(3)], 3, { selected: 3, latest: 7 }],
  ['the selected one is gone', [card(7)], 3, { latest: 7 }],
])('cards: %s', (_, userCards, selectedCreditCardId, { selected, latest }) => {
  const user = new User({ userCards, selectedCreditCardId });
  expect([user.selectedCreditCard?.id, user.latestValidCreditCard?.id]).toEqual([selected, latest]);
  expect(user.isVerifiedCard).toBe(!!selected);
});

test('three scooter rides within 14 days make an experienced rider', () => {
  const recent = [ride(1, 13), ride(2, 13), ride(3, 13)];
  // In the first list the ride without a scooter is simply not counted. The second has only two
  // rides, and in the third the ride of 15 days ago is too old to be the third.
  const rides = [
    [...recent, ride(4, 0, { scootersInfoId: undefined, ModemID: 'm' })],
    recent.slice(1),
    [...recent.slice(1), ride(4, 15)],
  ];
  expect(rides.map((rentalLogs) => new User({ rentalLogs }).isExperiencedRider)).toEqual([true, false, false]);
});
