/*
 * Checks the rules behind the card without drawing it: which state a rider is in, from when the
 * clock counts, how the time is written, and what an area changes. The riders are built from short
 * strings of switchings, such as "off on off", which `ride` turns into the JSON record that `User`
 * reads. The tables then compare the results of the plain functions, so no service or fake time is
 * involved.
 */
import type { RentalLogFields } from '@/models/records/rentalLog';
import type { CurrentReservation } from '@/models/records/reservation';
import { User } from '@/models/user';
import { RentCardSpecification } from './rentCardSpecification';
import { getRentingStateType, getStartedRentedAt, handleCounter } from './rentingState';

const STARTED = new Date('2024-05-01T08:00:00Z');
/**
 * Two minutes older than the ride, so the clock's origin shows which of the two was taken.
 */
const BOOKING: CurrentReservation = { id: 3, type: 'SCOOTER', createdAt: '2024-05-01T07:58:00Z' };
/**
 * An ISO string, while `STARTED` is a `Date`. For minute 0 both mean the same moment, yet
 * `toEqual` tells them apart, which shows whether the last "off" or the rent was used.
 */
const at = (minute: number) => new Date(STARTED.getTime() + minute * 60_000).toISOString();

/**
 * Places the switchings a minute apart: "off on" becomes "off" at 08:00 and "on" at 08:01. An
 * empty string gives an empty record, and `fields` can replace anything, even with a record that
 * can't be parsed.
 */
const ride = (switchings: string, fields: Partial<RentalLogFields> = {}): RentalLogFields => ({
  id: 1,
  lastRentalStartedAt: STARTED,
  onOffActionsRecord: JSON.stringify(
    switchings
      .split(' ')
      .filter(Boolean)
      .map((type, minute) => ({ type, createdAt: at(minute) })),
  ),
  ...fields,
});
const riderOf = (rentalLogs: RentalLogFields[], reservation: CurrentReservation | null = null) =>
  new User({ id: 7, rentalLogs, reservation });

// A booking wins over a running ride, and only the latest ride counts: one still open behind an
// ended one shows nothing.
test.each([
  ['nobody', null, null],
  ['an idle rider', riderOf([]), null],
  ['a booking', riderOf([], BOOKING), 'RESERVATION'],
  ['a booking during a ride', riderOf([ride('off on')], BOOKING), 'RESERVATION'],
  ['an ended ride', riderOf([ride('off on', { lastRentalEndedAt: STARTED })]), null],
  [
    'a running ride behind an ended one',
    riderOf([ride('off', { lastRentalStartedAt: new Date(0) }), ride('off on', { lastRentalEndedAt: STARTED })]),
    null,
  ],
  ['a rented machine', riderOf([ride('off')]), 'START'],
  ['a machine switched on once', riderOf([ride('off on')]), 'START_ONCE_TIME'],
  ['a parked one', riderOf([ride('off on off')]), 'TURN_OFF'],
  ['one parked before', riderOf([ride('off on off on')]), 'TAKE_OVER'],
  ['one parked again', riderOf([ride('off on off on off')]), 'TURN_OFF'],
  ['a record of two ending in "off"', riderOf([ride('on off')]), 'TURN_OFF'],
  ['a single "on"', riderOf([ride('on')]), 'START'],
  ['no record', riderOf([ride('', { onOffActionsRecord: null })]), 'TAKE_OVER'],
  ['an unreadable record', riderOf([ride('', { onOffActionsRecord: '{' })]), 'TAKE_OVER'],
])('%s', (_case, user, state) => expect(getRentingStateType(user)).toBe(state));

test.each([
  ['the booking', riderOf([ride('off on')], BOOKING), BOOKING.createdAt],
  ['the last "off", once switched on', riderOf([ride('off on')]), at(0)],
  ['the rent, while not switched on', riderOf([ride('off')]), STARTED],
  ['the rent, later on', riderOf([ride('off on off')]), STARTED],
])('the clock counts from %s', (_case, user, origin) => expect(getStartedRentedAt(user)).toEqual(origin));

// A moment of 0 or NaN counts as unknown, and so does an order that is equal or reversed. Parts of
// a second are cut off: 65,999 ms give 01:05. Minutes don't turn into hours: 7,384 seconds are 123
// * 60 + 4, so 123:04.
test.each([
  [0, 5000, '--:--'],
  [5000, 0, '--:--'],
  [5000, 5000, '--:--'],
  [5000, 6000, '--:--'],
  [5000, Number.NaN, '--:--'],
  [66_999, 1000, '01:05'],
  [7_385_000, 1000, '123:04'],
])('from %s to %s: %s', (later, earlier, text) => expect(handleCounter(later, earlier)).toBe(text));

/**
 * Disabling the user's `lock` command is what makes this a no-parking area. Its id is a number,
 * while the log below names it as the string "4".
 */
const areas = [
  {
    id: 4,
    properties: {
      priority: 1,
      enterActions: [{ action: 'disableCommands', commandsToDisable: { user: { lock: [] } } }],
    },
  },
];
test.each([
  ['nowhere in particular', [], [false, true, '']],
  ['in a no-parking area', ['4'], [true, true, '已進入禁止臨停區，請勿將車子停放此處']],
  ['outside', ['outside'], [false, false, '將車子牽回營運範圍']],
])('%s', (_case, types, [isParkingDisabled, hasButtons, instruction]) => {
  // No types means no log at all, rather than a log with an empty list.
  const logs = types.length ? [{ types, ts: 1 }] : [];
  // With parking on the left and returning on the right, only the left button can be disabled; a
  // return stays possible in a no-parking area.
  expect(RentCardSpecification.getStatePopupConfig(areas as never, logs, 'TURN_OFF', 'RETURN')).toEqual({
    disabledLeftButton: isParkingDisabled,
    disabledRightButton: false,
    isOperationButtonsVisible: hasButtons,
    instructionConfig: { isVisible: instruction !== '', instruction },
  });
});
