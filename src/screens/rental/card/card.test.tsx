/*
 * Plays whole rides and bookings on the card against a fake service, in fake time. `openRide` sets
 * the clock, the machine and the answers, and a test then presses buttons, lets time pass and
 * reads the buttons, moves, requests or reminders. The `ride` object is the service's memory:
 * commands push into it, and each later read of the last ride is built from it anew. Tests change
 * that object, or the `answers` they get back, to imitate what happens elsewhere.
 */
import { act, screen } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { setInternalErrorOpener, setNetworkTimeoutOpener } from '@/api/errorChain';
import { writeEntry } from '@/api/queryClient';
import { scooterMessageTransform } from '@/hooks/fleet/machinePatches';
import { useLastRentalLog } from '@/hooks/queries/userQueryHooks';
import { Scooter } from '@/models/machine';
import { useLoadingStore } from '@/stores/loadingStore';
import { useMachinesStore } from '@/stores/machinesStore';
import { Colors } from '@/styles/colors';
import { type Answers, doneButUnanswered, lostConnection, noAnswer, refusal } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { ACCOUNT_ID } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { useRiderState } from '../state/useRiderState';
import { RentEmLmStatePopup } from './RentEmLmStatePopup';

// Jest lifts this call above the imports, and lets the factory name an outer variable only if it
// starts with `mock`. The set is declared further down, which works because these functions touch
// it only when they are called.
jest.mock('@/platform/reminders', () => ({
  requestAuthorisation: jest.fn(async () => 'authorised'),
  getHeldReminderIds: async () => [...mockReminders],
  // `void` drops the set that `add` returns, so the promise resolves to undefined.
  scheduleReminder: async ({ id }: { id: string }) => void mockReminders.add(id),
  cancelReminder: async (id: string) => void mockReminders.delete(id),
}));
/** What the phone is going to remind of. */
const mockReminders = new Set<string>();
// The set belongs to the module, so reminders of one test would otherwise still be there in the
// next.
beforeEach(() => mockReminders.clear());

const LAST_RIDE = 'GET rental-logs/get-last-rental-log-by-account';
const COMMAND = 'POST scooter-statuses/update-status';
const NOW = Date.parse('2024-05-01T08:00:00Z');

/**
 * What a command leaves in the record of switchings; `carryOut` records a command missing here as
 * "off".
 */
const COMMANDS: Record<string, 'on' | 'off'> = { unlock: 'on', lock: 'off' };

const onBookedTimeout = jest.fn();
const onCancelBookingMachine = jest.fn();

/**
 * Joins the rider's state to the card. The reload is handed over only after a failed read, which
 * is what the last test needs for its retry button.
 */
function Card() {
  const { rentingMachine, bookingMachine, knowledge, reload } = useRiderState();
  const onReloadRide = knowledge === 'FAILED' ? reload : undefined;
  return (
    <RentEmLmStatePopup
      {...{ rentingMachine, bookingMachine, onBookedTimeout, onCancelBookingMachine, onReloadRide }}
    />
  );
}

/**
 * An ended ride in the history, which makes the current one not the first. `isFirst` leaves it
 * out.
 */
const PAST = { id: 50, scootersInfoId: 1, lastRentalStartedAt: new Date(0), lastRentalEndedAt: new Date(9) };

/**
 * Meant to be changed while a test runs: the answers read these fields at the time of each
 * request.
 */
type Ride = { switchings: ('on' | 'off')[]; isOver?: boolean; isFirst?: boolean };

/** A phone and a service that agree on a ride which began 65 seconds ago, until somebody changes `ride`. */
async function openRide(ride: Ride | null, answers: Answers = {}) {
  // Comes first, so that the ride's beginning and the card's clock are measured from the same
  // moment.
  jest.setSystemTime(NOW);
  writeEntry(['stations'], { scooterStations: [{ id: 1 }], vehicleStations: [] });
  const accountId = ride ? ACCOUNT_ID : null;
  // Without a ride the machine belongs to nobody; with one it carries the rider's account, in
  // agreement with the rental log.
  const scooter = new Scooter({ id: 1, imei: 'imei-1', EngineLicenseNumber: 'RS-0001', accountId });
  useMachinesStore.setState({ scooters: [scooter], isAlreadyTakenMachines: true });

  const createdAt = new Date(NOW - 65_000).toISOString();
  // A function rather than a value, so that a switching pushed by a command, or `isOver` set by a
  // test, shows in the next answer. Without a ride it gives null, which the lists below filter
  // out.
  const last = () =>
    ride && {
      id: 55,
      scootersInfoId: 1,
      lastRentalStartedAt: createdAt,
      lastRentalEndedAt: ride.isOver ? createdAt : null,
      onOffActionsRecord: JSON.stringify(ride.switchings.map((type) => ({ type, createdAt }))),
    };
  // The test's own answers are spread last and so replace the usual ones for the same call.
  const opened = await openScreen(<Card />, {
    answers: {
      'GET reservation/current': '',
      [LAST_RIDE]: () => [last()].filter(Boolean),
      'GET rental-logs/get-rental-logs-by-account': () => [last(), ...(ride?.isFirst ? [] : [PAST])].filter(Boolean),
      [COMMAND]: carryOut(ride),
      ...answers,
    },
  });
  // Lets the first answers arrive. This second counts on the clock too: a ride 65 seconds old now
  // shows 01:06.
  await pass(1000);
  return opened;
}
const carryOut =
  (ride: Ride | null) =>
  ({ commandType }: { commandType: string }) => {
    // The push changes the caller's object, which is how the next read of the ride learns of the
    // command.
    ride?.switchings.push(COMMANDS[commandType] ?? 'off');
    return {};
  };

/** The card's buttons, from left to right. */
const buttons = () =>
  screen
    .queryAllByRole('button')
    .map(({ props }) => props.accessibilityLabel)
    .filter((name) => !/幫助|位置/.test(name));

test('a ride: switched on, parked, ridden on, and asked about before it is returned', async () => {
  // One "off" and no "on" is a machine rented but not yet started, hence the start button on the
  // right.
  const { moves, bodyOf } = await openRide({ switchings: ['off'] });
  expect(screen.getByText('01:06')).toBeOnTheScreen();
  expect(buttons()).toEqual(['還車', '啟動車子']);
  await press('啟動車子');
  expect(bodyOf(COMMAND)).toMatchObject({ commandType: 'unlock', imei: 'imei-1' });
  expect(buttons()).toEqual(['臨停', '還車']);
  await press('臨停');
  expect(buttons()).toEqual(['還車', '開機']);
  await press('開機');
  expect(buttons()).toEqual(['臨停', '還車']);
  // Asked for twice: the first time the rider rides on and the question closes, the second time
  // the return is confirmed and the bill follows.
  await press('還車');
  await press('繼續騎乘');
  expect(screen.queryByText('確認還車')).toBeNull();
  await press('還車');
  await press('確認還車');
  expect(moves).toEqual([['GETTING_BILL_SCREEN']]);
});

test('the phone reminds of the start, then of the return, and of nothing once the machine is given back', async () => {
  await openRide({ switchings: ['off'] });
  expect([...mockReminders]).toEqual(['FORGET_START']);
  await press('啟動車子');
  // A set keeps the order of insertion, so this also checks that the reminders were scheduled from
  // the earliest to the latest.
  expect([...mockReminders]).toEqual(['FORGET_RETURN_30', 'FORGET_RETURN_60', 'FORGET_RETURN_90']);
  await press('還車');
  expect([...mockReminders]).toEqual([]);
});

test('a ride that began unseen: the machines are read again for the one it is on', async () => {
  const { answers } = await openRide(null);
  expect(buttons()).toEqual([]);
  // Changes the answers object already in use, so the service answers differently from the next
  // request on. The scooter now carries the rider's account, which the store learns only if the
  // machines are read again.
  Object.assign(answers, {
    [LAST_RIDE]: [{ id: 55, scootersInfoId: 1, lastRentalStartedAt: new Date(NOW), onOffActionsRecord: '[]' }],
    'GET vehicles-infos': [],
    'GET scooter-statuses': [],
    'GET vehicle-statuses': [],
    'GET scooters-infos': [{ id: 1, imei: 'imei-1', accountId: ACCOUNT_ID }],
  });
  // Not awaited, because the fake time has to be moved on for the answer to arrive.
  void useLastRentalLog.fetchQuietly();
  await pass();
  await pass(2000);
  expect(buttons()).toEqual(['臨停', '還車']);
});

/**
 * Registered once for the whole file, in place of the dialogs that the error handling would open.
 */
const dialogs = { onTimeout: jest.fn(), onInternalError: jest.fn() };
setNetworkTimeoutOpener(dialogs.onTimeout);
setInternalErrorOpener(dialogs.onInternalError);

// Each row gives the command's answer, the buttons expected afterwards, and the toast. Null as
// toast means that the timeout dialog is expected instead. The answer is made from the ride, so
// that one case can carry the command out and still leave it unanswered.
test.each<[string, (ride: Ride) => unknown, string[], RegExp | null]>([
  ['refused with a known code', () => refusal('SCOOTER_CONNECTION_DROPPED'), ['還車', '啟動車子'], /未知錯誤/],
  ['refused with an unknown one', () => refusal('WHATEVER'), ['還車', '啟動車子'], /未知錯誤/],
  ['without an answer', () => noAnswer(), ['還車', '啟動車子'], null],
  ['carried out without an answer', (ride) => doneButUnanswered(carryOut(ride)), ['臨停', '還車'], null],
  ['sent on a lost line', () => lostConnection(), ['還車', '啟動車子'], /網路/],
])('a command %s: the card shows how the machine is, and the rider is told', async (_case, answerOf, shown, toast) => {
  // The same object goes to the service and to `answerOf`; with two separate ones the card could
  // not find out that the unanswered command was carried out.
  const ride: Ride = { switchings: ['off'] };
  await openRide(ride, { [COMMAND]: answerOf(ride) });
  await press('啟動車子');
  await pass(500);
  expect(buttons()).toEqual(shown);
  // No loading state may be left behind, however the command ended.
  expect(useLoadingStore.getState().loadingState).toEqual([]);
  if (toast) expect(screen.getByText(toast)).toBeOnTheScreen();
  else expect(dialogs.onTimeout).toHaveBeenCalledTimes(1);
});

test('on the first ride, parking and returning are explained instead, also when that is known only after the press', async () => {
  const first = { switchings: ['off', 'on'], isFirst: true } as Ride;
  // The third argument of `setTimeout` is passed on to `resolve`: after five seconds the history
  // arrives with this ride alone in it.
  const late = () => new Promise((resolve) => setTimeout(resolve, 5000, [{ id: 55 }]));
  const { moves, writes } = await openRide(first, { 'GET rental-logs/get-rental-logs-by-account': late });
  await press('臨停');
  // The history is still on its way, so the press has led nowhere yet.
  expect(moves).toEqual([]);
  await pass(5000);
  expect(moves).toEqual([['NOVICE_TUTORIAL_TEMP_PARK_REMINDER_SCREEN']]);
  // The explanation takes the place of the command, so the machine must not have been told to
  // lock.
  expect(writes()).not.toContain(COMMAND);
});

test('a ride history that stays silent keeps nobody from parking', async () => {
  // Never settles. Unlike the late answer above, this one must not hold up the parking: after five
  // seconds the command has gone out.
  const silent = new Promise(() => {});
  await openRide({ switchings: ['off', 'on'] }, { 'GET rental-logs/get-rental-logs-by-account': silent });
  await press('臨停');
  await pass(5000);
  expect(buttons()).toEqual(['還車', '開機']);
});

test('a battery is drawn once the machine has told its charge', async () => {
  await openRide({ switchings: ['off'] });
  expect(screen.queryByLabelText(/電量/)).toBeNull();
  // The message's key is the scooter's id. The scooter was made without a charge, and the card
  // draws a battery only once `power` has a value.
  await act(async () => scooterMessageTransform([{ key: 1, transformData: { power: 80 } }]));
  expect(screen.getByLabelText('電量 80%')).toBeOnTheScreen();
});

describe('while the app was in the background', () => {
  const comeBack = async () => {
    // Calls the listeners registered with the mocked `AppState` by hand, first with "background",
    // so that "active" arrives as a return.
    for (const [, onChange] of jest.mocked(AppState.addEventListener).mock.calls) {
      onChange('background');
      onChange('active');
    }
    await pass(100);
  };

  test('the ride ended', async () => {
    const ride: Ride = { switchings: ['off', 'on'] };
    await openRide(ride);
    expect(buttons()).toEqual(['臨停', '還車']);
    // Nothing tells the phone of this; only the read on coming back can find the end of the ride.
    ride.isOver = true;
    await comeBack();
    expect(buttons()).toEqual([]);
  });

  test('the booking ended', async () => {
    const { answers } = await openRide(null, {
      'GET reservation/current': booking(60_000),
    });
    expect(buttons()).toEqual(['取消預約', '掃碼解鎖']);
    answers['GET reservation/current'] = '';
    await comeBack();
    // A service in trouble answers so too: it is asked twice.
    await pass(2000);
    expect(buttons()).toEqual([]);
  });
});

/**
 * Dated back from `NOW`, so the age is the one at opening. The tests above can use it because
 * their bodies run after the whole module has been evaluated.
 */
const booking = (ageMs: number) => ({
  id: 3,
  type: 'SCOOTER',
  scootersInfoId: 1,
  createdAt: new Date(NOW - ageMs).toISOString(),
});

test('a booking counts down, is told of once when it is over, and stays until the service has let it go', async () => {
  const { answers, requests } = await openRide(null, { 'GET reservation/current': booking(270_000) });
  // 270 seconds at opening and one more in `openRide` make 271, and the 29 shown are what is left
  // of 300.
  expect(screen.getByText('00:29')).toHaveStyle({ fontSize: 56, color: Colors.ORANGE });
  // Brings the booking to exactly 300 seconds. The callback is due only with the following second.
  await pass(29_000);
  expect(onBookedTimeout).not.toHaveBeenCalled();
  // Empties the array in place, so that only requests from the end of the countdown on are
  // counted.
  requests.length = 0;
  await pass(1000);
  expect(onBookedTimeout).toHaveBeenCalledTimes(1);
  await pass(3000);
  await pass(3000);
  // Two reads in the seven seconds since the clock ran out, and the buttons stay as long as the
  // service still holds the booking.
  expect(requests.map(({ call }) => call)).toEqual(Array(2).fill('GET reservation/current'));
  expect(buttons()).toEqual(['取消預約', '掃碼解鎖']);
  answers['GET reservation/current'] = '';
  await pass(3000);
  await pass(2000);
  expect(buttons()).toEqual([]);
  await pass(20_000);
  // Two reads while the booking was held and two until it was gone; twenty further seconds add
  // none, so the asking has stopped.
  expect(requests).toHaveLength(4);
  expect(onBookedTimeout).toHaveBeenCalledTimes(1);
});

test("a ride whose log can't be read can be tried again", async () => {
  const { answers } = await openRide({ switchings: ['off', 'on'] }, { [LAST_RIDE]: refusal('X') });
  // The service recovers before the retry. With an empty record of switchings the card offers
  // parking and returning.
  answers[LAST_RIDE] = [{ id: 55, scootersInfoId: 1, lastRentalStartedAt: new Date(NOW), onOffActionsRecord: '[]' }];
  await press('再試一次');
  expect(buttons()).toEqual(['臨停', '還車']);
});
