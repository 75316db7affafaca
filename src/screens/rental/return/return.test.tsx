/*
 * Takes both steps of a return through a faked service: reading the bill, then giving the machine
 * back. Answers are keyed by call and can be changed between presses, so a test can fail first and
 * succeed on the retry; moves collects where the screen sent the rider. Waits are checked from
 * both sides, one millisecond before the move is due and shortly after. The store holds one
 * scooter of the signed-in account at the start of each test.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { setNetworkTimeoutOpener } from '@/api/errorChain';
import { readEntry, writeEntry } from '@/api/queryClient';
import { ScreenNames as S } from '@/constants/screenNames';
import { ZENDESK_CONFIG } from '@/constants/zendesk';
import { LOOK_MS } from '@/hooks/mutations/outcomeOf';
import { RETURNING_MACHINE } from '@/hooks/mutations/rideCheckout';
import { useBill } from '@/hooks/queries/queryHooks';
import { Scooter } from '@/models/machine';
import { useMachinesStore } from '@/stores/machinesStore';
import { doneButUnanswered, lostConnection, noAnswer, refusal } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { ACCOUNT_ID } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { GettingBillScreen } from './GettingBillScreen';
import { ReturningMachineScreen } from './ReturningMachineScreen';

jest.mock('@/platform/position', () => ({
  takePosition: async () => ({ coords: { latitude: 24, longitude: 121 }, timestamp: 0 }),
}));

const BILL = 'GET scooters-infos/bill';
const RETURN = 'POST scooters-infos/return';
const LAST_RIDE = 'GET rental-logs/get-last-rental-log-by-account';
const scooter = new Scooter({ id: 1, imei: 'S1', accountId: ACCOUNT_ID });
const RETURNED = { scooter: { id: 1, scooterRentalStationId: 3 } };
const bill = { imei: 'S1', scooterRentalLogId: 5 };

/**
 * Builds a new promise for each request, so the delay counts from the request and not from the
 * set-up of the test.
 */
const within = (ms: number, answer: unknown) => () => new Promise((done) => setTimeout(done, ms, answer));

beforeEach(() => {
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  useMachinesStore.setState({ scooters: [scooter], isAlreadyTakenMachines: true });
});

describe('the bill', () => {
  const open = (answer: unknown) => openScreen(<GettingBillScreen />, { answers: { [BILL]: answer } });

  test.each([
    [50, 300],
    [700, 900],
  ])('that comes after %d ms leads on after %d ms', async (comes, leads) => {
    // The bill is noticed at the next look of the 300 ms interval: one that comes after 50 waits
    // for 300, one after 700 for 900.
    const { moves } = await open(within(comes, bill));
    await pass(leads - 1);
    expect(moves).toEqual([]);
    await pass(10);
    expect(moves).toEqual([[S.RETURNING_MACHINE_SCREEN]]);
  });

  test('that can’t be read is read again, or the ride goes on', async () => {
    const { answers, requests, moves } = await open(noAnswer());
    await press('重新整理');
    // One request from the opening and one from the first retry, which fails as well.
    expect(requests.filter(({ call }) => call === BILL)).toHaveLength(2);
    expect(moves).toEqual([]);
    answers[BILL] = bill;
    await press('重新整理');
    expect(moves).toEqual([[S.RETURNING_MACHINE_SCREEN]]);
  });

  test('moves nobody who has left', async () => {
    const { moves, unmount } = await open(within(50, bill));
    // The bill is here after 50 ms, but the first look would come at 300: leaving in between has
    // to stop the interval.
    await pass(100);
    unmount();
    await pass(5000);
    expect(moves).toEqual([]);
  });

  test('that fails is told by one dialog', async () => {
    const onTimeout = jest.fn();
    setNetworkTimeoutOpener(onTimeout);
    await open(noAnswer());
    await pass(20_000);
    expect(screen.getByRole('button', { name: '重新整理' })).toBeOnTheScreen();
    expect(onTimeout).not.toHaveBeenCalled();
  });

  test('of no ride: back to the map', async () => {
    // Without a ridden machine there is nothing to ask the bill for, so the dialog opens although
    // the service has one ready.
    useMachinesStore.setState({ scooters: [] });
    const { moves } = await open(bill);
    await pass(10_000);
    await press('關閉');
    expect(moves).toEqual([[S.DASHBOARD_SCREEN]]);
  });
});

describe('the return', () => {
  // Puts the bill into the cache, where the first step would have left it. The plan's answer
  // stands before the spread, so that a test can replace it.
  const open = async (answers: Record<string, unknown>) => {
    writeEntry(useBill.key(), bill);
    return openScreen(<ReturningMachineScreen />, {
      answers: { 'GET user-contracts/take-self-effect': {}, ...answers },
    });
  };
  const returnsIn = (writes: string[]) => writes.filter((call) => call === RETURN).length;

  test.each([
    [200, 1000],
    [1500, 1500],
  ])('that takes %d ms leads to the checkout after %d ms, with its machine', async (takes, leads) => {
    const { moves, bodyOf } = await open({
      [RETURN]: within(takes, RETURNED),
    });
    // The screen stays for at least a second: 200 ms is stretched to 1000, while 1500 is already
    // past it and gets no extra wait.
    await pass(leads - 1);
    expect(moves).toEqual([]);
    await pass(10);
    expect(moves).toEqual([[S.RAVO_CHECKOUT_SCREEN]]);
    expect(bodyOf(RETURN)).toEqual({ imei: 'S1' });
    expect(readEntry(RETURNING_MACHINE)).toBe(scooter);
  });

  test.each([
    ['refused: too far', refusal('Can not return, because of distance between too far'), /站點有一段距離/],
    ['refused: no such ride', refusal('NO_RENTAL_LOG'), /重新整理進行還車/],
    ['refused with an unknown code', refusal('ODD'), /重新整理進行還車/],
    ['not answered', noAnswer(), /重新整理進行還車/],
    ['cut off', lostConnection(), /重新整理進行還車/],
  ])('%s: it can be tried again, for the same machine', async (_, failure, text) => {
    const { answers, writes, bodyOf, moves } = await open({ [RETURN]: failure });
    // Without a reply the outcome is looked for first, so the dialog may come as late as this.
    await pass(LOOK_MS + 100);
    expect(screen.getByText(text)).toBeOnTheScreen();
    // A message of the service, on its way while the rider reads.
    useMachinesStore.setState({ scooters: [new Scooter({ ...scooter, accountId: null })] });
    answers[RETURN] = RETURNED;
    await press('重新整理');
    // The store no longer shows the scooter as ridden, yet the retry names the same imei, because
    // the screen keeps its first pick.
    expect(returnsIn(writes())).toBe(2);
    expect(bodyOf(RETURN)).toEqual({ imei: 'S1' });
    expect(moves).toEqual([[S.RAVO_CHECKOUT_SCREEN]]);
  });

  test('before the plan is known: the bill tells how the ride is paid', async () => {
    // The plan's promise never settles, which keeps the plan unknown for the whole test.
    const { moves } = await open({
      [RETURN]: within(100, RETURNED),
      'GET user-contracts/take-self-effect': new Promise(() => {}),
    });
    // Written after the opening and still used, since the bill is read once the return has
    // succeeded. Its userContractId makes the checkout that of a ride plan.
    writeEntry(useBill.key(), { ...bill, userContractId: 8 });
    await pass(2000);
    expect(moves).toEqual([[S.RIDE_PLAN_CHECKOUT_SCREEN]]);
  });

  test('done, but unanswered: on to the checkout, and not sent again', async () => {
    const ride = { id: 5, scootersInfoId: 1, lastRentalStartedAt: new Date(0), lastRentalEndedAt: null as Date | null };
    const { writes, moves } = await open({
      // A function, so that each look gets the ride as it is by then: without an end before the
      // return, with one after it. The end is what shows that the unanswered return was done.
      [LAST_RIDE]: () => [ride],
      [RETURN]: doneButUnanswered(() => {
        ride.lastRentalEndedAt = new Date();
      }),
    });
    await pass(5000);
    expect(moves).toEqual([[S.RAVO_CHECKOUT_SCREEN]]);
    expect(returnsIn(writes())).toBe(1);
  });

  test.each([
    ['重新整理', [[S.GETTING_BILL_SCREEN]]],
    ['關閉', [[S.DASHBOARD_SCREEN]]],
    [
      '回報問題',
      [
        [
          S.QUESTION_REPORT_SCREEN,
          {
            questionParams: { [ZENDESK_CONFIG.FIELDS.ERROR_STATUS_CODE]: '還車時間過長，請重新還車' },
            aboutRentalLog: true,
          },
        ],
      ],
    ],
  ])('that took too long: %s', async (button, expected) => {
    // This refusal has a dialog of its own: 重新整理 goes back to the bill instead of sending the
    // return again, and the report carries the service's message.
    const { moves } = await open({ [RETURN]: refusal('還車時間過長，請重新還車') });
    await pass(100);
    fireEvent.press(screen.getByRole('button', { name: button }));
    await pass(1000);
    expect(moves).toEqual(expected);
  });

  test('moves nobody who has left', async () => {
    const { moves, unmount } = await open({ [RETURN]: within(200, RETURNED) });
    // The return is done after 200 ms and the move is due at 1000; leaving at 500 has to clear
    // that timer.
    await pass(500);
    unmount();
    await pass(5000);
    expect(moves).toEqual([]);
  });
});
