/*
 * Runs the ride mutation hooks, from booking to payment and rating, against a fake service, then
 * looks at what they leave on the phone: query entries, the user and machines stores, and storage.
 * Answers are keyed by method and path, and a test may swap one halfway to play a service that
 * changes its mind or finishes late. Each test starts from the same two machines with account 1
 * signed in. Effects that arrive after the mutation has ended, such as reloads and queued scooter
 * patches, are awaited with `waitFor`; the rest is read at once.
 */
import { waitFor } from '@testing-library/react-native';
import { readEntry, writeEntry } from '@/api/queryClient';
import { useRentalLogs } from '@/hooks/queries/rentalLogs';
import { RENTAL_LOGS } from '@/hooks/queries/rideStations';
import { Scooter, Vehicle } from '@/models/machine';
import { storage } from '@/platform/storage';
import { useMachinesStore } from '@/stores/machinesStore';
import { transformUserInstance, useUserStore } from '@/stores/userStore';
import { doneButUnanswered, fakeService, noAnswer } from '@/testing/fakeService';
import { runMutationToEnd as runMutation } from '@/testing/runMutation';
import { pass } from '@/testing/time';
import * as hooks from './machineContractMutationHooks';
import { useScoreRentalLog } from './mutationHooks';

/**
 * Both machines have id 7, so a mix-up of the two kinds would not show in the id. Patches find a
 * scooter by `imei` and an e-motorbike by `modemID`.
 */
const scooter = new Scooter({ id: 7, imei: 'imei-7', EngineLicenseNumber: 'AB-7', isActive: true });
const vehicle = new Vehicle({ id: 7, ModemID: 'modem-7', EngineLicenseNumber: 'EM-7', isActive: true });
const reservation = { id: 3, type: 'SCOOTER', scootersInfoId: 7, imei: 'imei-7', createdAt: '2024-01-01' } as const;

/**
 * Spelled out rather than imported, so these must match the keys the hooks write under;
 * `RETURNING`, for one, equals `RETURNING_MACHINE` in rideCheckout.ts.
 */
const BOOKED = ['machine', 'booking'];
const RETURNING = ['machine', 'return'];
const FIRST_RIDE = ['is', 'user', 'first', 'time', 'riding'];
/**
 * A function, so that each check reads the store as it stands then, not as it was before the
 * mutation.
 */
const user = () => useUserStore.getState().user;

// Looks for a late ride must not outlast the tests.
jest.useFakeTimers({ advanceTimers: true });

// Jest runs this before the `beforeEach` of an inner `describe`, so those may build on the
// signed-in user and the machines set here.
beforeEach(() => {
  useMachinesStore.setState({ scooters: [scooter], vehicles: [vehicle], isAlreadyTakenMachines: true });
  transformUserInstance()({ auth: { accountId: 1, accessToken: 't' } });
});

describe('booking', () => {
  test('holds the machine, also one that the phone does not know', async () => {
    const service = fakeService({ 'POST reservation/scooters-info': reservation });
    // `toBe` asks for the very object in the store, not a copy built from the reply.
    expect((await runMutation(hooks.useBookMachine, { engineLicenseNumber: 'AB-7' })).value).toBe(scooter);
    expect(readEntry(BOOKED)).toBe(scooter);
    expect(user().reservation).toMatchObject({ id: 3 });

    // No machine on the phone has id 99. The booking still succeeds, but the entry has to become
    // null instead of keeping scooter 7 from the booking before.
    service.answers['POST reservation/scooters-info'] = { ...reservation, scootersInfoId: 99, imei: 'imei-99' };
    expect((await runMutation(hooks.useBookMachine, { engineLicenseNumber: 'ZZ-9' })).error).toBeUndefined();
    expect(readEntry(BOOKED)).toBeNull();
  });

  // Only the second answer names an error. `{}` and `null` would pass `orCodeError`, yet hold no
  // reservation, so they must count as failures too.
  test.each([{}, { error: 'BOOKED_BY_OTHERS' }, null])('answered with %j has failed', async (answer) => {
    const service = fakeService({ 'POST reservation/scooters-info': answer, 'GET reservation/current': null });
    expect((await runMutation(hooks.useBookMachine, { engineLicenseNumber: 'AB-7' })).error).toBeDefined();
    await waitFor(() => expect(service.requests.map(({ call }) => call)).toContain('GET reservation/current'));
    expect(user().reservation).toEqual({});
  });

  test('is made also when only its answer is lost', async () => {
    // The callback plays the service's side: the reservation exists from then on, though the phone
    // gets no reply and can learn of it only by asking for the current one.
    const service = fakeService({
      'POST reservation/scooters-info': doneButUnanswered(() => {
        service.answers['GET reservation/current'] = reservation;
      }),
    });
    // `toEqual` skips undefined properties, so this also proves that no error was reported.
    expect(await runMutation(hooks.useBookMachine, { engineLicenseNumber: 'AB-7' })).toEqual({ value: scooter });
    expect(readEntry(BOOKED)).toBe(scooter);
    expect(user().reservation).toMatchObject({ id: 3 });
  });

  test.each([
    [{}, null],
    [new Error('TOO_LATE'), scooter],
  ])('cancelled with %s', async (answer, left) => {
    writeEntry(BOOKED, scooter);
    fakeService({ 'POST reservation/cancel': answer });
    await runMutation(hooks.useCancelReservation, 3);
    expect(readEntry(BOOKED)).toBe(left);
  });
});

describe('renting', () => {
  const rentScooter = { type: 'SCOOTER', imei: 'imei-7', engineLicenseNumber: 'AB-7', reservationId: 3 } as const;

  // Everything a successful rent has to clear is filled in first; otherwise the checks for null
  // would pass without the hook doing anything.
  beforeEach(async () => {
    writeEntry(BOOKED, scooter);
    transformUserInstance('reservation')(reservation);
    await storage.setItem('LINE_PAY_TRADE_ID', 'earlier ride');
  });

  test('a scooter ends the booking and starts the ride on the phone', async () => {
    // The first-ride answer is kept twice, in a query entry and in the user store. Renting removes
    // the one and sets the other to null, hence `toBeUndefined` and `toBeNull` below.
    writeEntry(FIRST_RIDE, true);
    useUserStore.setState({ isFirstTimeRiding: true });
    fakeService({ 'POST scooters-infos/new-rent': { scooter: { id: 7, accountId: 1, scooterRentalLogId: 55 } } });
    await runMutation(hooks.useRentMachine, rentScooter);
    expect(readEntry(BOOKED)).toBeNull();
    expect(user().reservation).toEqual({});
    expect(useMachinesStore.getState().rentingScooterId).toBe(7);
    expect(await storage.getItem('LINE_PAY_TRADE_ID')).toBeNull();
    expect(useUserStore.getState().isFirstTimeRiding).toBeNull();
    expect(readEntry(FIRST_RIDE)).toBeUndefined();
    // The scooter patch goes through a queue, while `rentingScooterId` is set directly and needs
    // no waiting.
    await waitFor(() => expect(useMachinesStore.getState().scooters[0]?.accountId).toBe(1));
  });

  test('shows the ride also when the rides were being loaded', async () => {
    const ride = (id: number) => ({ id, scootersInfoId: 7, lastRentalStartedAt: '2024-01-01' });
    writeEntry(['stations'], { scooterStations: [{ id: 1 }] });
    // Replaced by the promise's `resolve` as soon as the promise below is built, which lets the
    // test decide when the old load is answered.
    let answer = (_rides: unknown) => {};
    const { answers } = fakeService({
      'GET rental-logs/get-rental-logs-by-account': new Promise((resolve) => {
        answer = resolve;
      }),
    });
    // Started before the answer is swapped, so this load stands for one from before the rent. It
    // may be dropped along the way, so its failure is swallowed.
    const earlier = useRentalLogs.fetch().catch(() => {});
    answers['GET rental-logs/get-rental-logs-by-account'] = [ride(1), ride(2)];
    await runMutation(hooks.useRentMachine, rentScooter);
    // The old load now reports one ride, after the service already has two. If it won, the list
    // would have length 1.
    answer([ride(1)]);
    await earlier;
    await waitFor(() => expect(readEntry(['user', 'rentalLogs'])).toHaveLength(2));
  });

  test('shows the ride also when it has begun though no answer came', async () => {
    const rides = [{ id: 1, scootersInfoId: 7, lastRentalStartedAt: '2024-01-01' }];
    writeEntry(['stations'], { scooterStations: [{ id: 1 }] });
    // A fresh copy for each load. With the same array, the `push` below would also change the
    // cached list, and the test would pass without any reload.
    fakeService({
      'GET rental-logs/get-rental-logs-by-account': () => [...rides],
      'POST scooters-infos/new-rent': doneButUnanswered(() => {
        rides.push({ id: 2, scootersInfoId: 7, lastRentalStartedAt: '2024-01-02' });
      }),
    });
    await useRentalLogs.fetch();
    expect((await runMutation(hooks.useRentMachine, rentScooter)).error).toBeDefined();
    await waitFor(() => expect(readEntry(RENTAL_LOGS)).toHaveLength(2));
  });

  test('shows the ride also when it begins after the app has given up', async () => {
    writeEntry(['stations'], { scooterStations: [{ id: 1 }] });
    const LAST = 'GET rental-logs/get-last-rental-log-by-account';
    const { answers } = fakeService({ 'POST scooters-infos/new-rent': noAnswer(), [LAST]: [] });
    expect((await runMutation(hooks.useRentMachine, rentScooter)).error).toBeDefined();
    // Swapped only after the rent has failed, so nothing but a later look can find this ride.
    // `pass` moves the clock on to let that look happen.
    answers[LAST] = [{ id: 2, scootersInfoId: 7, lastRentalStartedAt: '2024-01-02' }];
    await pass(5000);
    expect(user().isLatestRentalRenting).toBe(true);
  });

  test('an e-motorbike shows as ridden without a socket message', async () => {
    fakeService();
    // The reply brings no scooter, so the account id comes from the signed-in user, and
    // `rentingScooterId` stays null.
    await runMutation(hooks.useRentMachine, { type: 'VEHICLE', modemID: 'modem-7', engineLicenseNumber: 'EM-7' });
    expect(useMachinesStore.getState().vehicles[0]?.accountId).toBe(1);
    expect(useMachinesStore.getState().rentingScooterId).toBeNull();
  });

  test.each([
    ['still there', reservation, scooter],
    ['used up', '', null],
  ])('refused: the booking follows the service, where it is %s', async (_case, current, booked) => {
    fakeService({
      'POST scooters-infos/new-rent': new Error('BATTERY_POWER_TOO_LOW'),
      'GET reservation/current': current,
    });
    const { error } = await runMutation(hooks.useRentMachine, rentScooter);
    expect(error?.message).toBe('BATTERY_POWER_TOO_LOW');
    // The refusal alone doesn't settle the booking: `onError` reloads it, and the reloaded
    // reservation decides whether the scooter stays.
    await waitFor(() => expect(readEntry(BOOKED)).toBe(booked));
    expect(useMachinesStore.getState().rentingScooterId).toBeNull();
  });
});

test('locking and unlocking are written into the latest ride, refused commands are not', async () => {
  const command = { type: 'SCOOTER', imei: 'imei-7', accountId: 1 } as const;
  // The id doubles as the start time in milliseconds, so ride 2 is the latest and the one that
  // gets the actions.
  const ride = (id: number) => ({ id, lastRentalStartedAt: new Date(id), onOffActionsRecord: null });
  writeEntry(RENTAL_LOGS, [ride(1), ride(2)]);
  const service = fakeService();
  await runMutation(hooks.useLockMachine, command);
  await runMutation(hooks.useUnlockMachine, command);
  expect(service.bodyOf('POST scooter-statuses/update-status')).toMatchObject({
    commandType: 'unlock',
    imei: 'imei-7',
  });
  service.answers['POST scooter-statuses/update-status'] = new Error('SCOOTER_CONNECTION_DROPPED');
  await runMutation(hooks.useLockMachine, command);
  const actions = Object.fromEntries(
    user().rentalLogs.map((log) => [log.id, log.onOffActions.map(({ type }) => type)]),
  );
  // Three commands were sent, but the refused lock adds no second 'off'.
  expect(actions).toEqual({ 1: [], 2: ['off', 'on'] });
});

describe('returning', () => {
  const ridden = new Scooter({ ...scooter, accountId: 1 });
  beforeEach(() => useMachinesStore.setState({ scooters: [ridden], rentingScooterId: 7 }));
  const ids = { type: 'SCOOTER', imei: 'imei-7' } as const;

  test('frees the machine at its station and keeps it for photo and payment', async () => {
    fakeService({ 'POST scooters-infos/return': { scooter: { id: 7, scooterRentalStationId: 4 } } });
    await runMutation(() => hooks.useReturnMachine(ridden), ids);
    expect(readEntry(RETURNING)).toBe(ridden);
    expect(useMachinesStore.getState().rentingScooterId).toBeNull();
    await waitFor(() =>
      expect(useMachinesStore.getState().scooters[0]).toMatchObject({ accountId: null, scooterRentalStationId: 4 }),
    );
  });

  test('refused leaves the ride as it was', async () => {
    fakeService({ 'POST scooters-infos/return': new Error('OUT_OF_STATION') });
    await runMutation(() => hooks.useReturnMachine(ridden), ids);
    // `onMutate` had written the machine before the request went out; null shows that `onError`
    // took it back.
    expect(readEntry(RETURNING)).toBeNull();
    expect(useMachinesStore.getState().rentingScooterId).toBe(7);
  });
});

describe('paying', () => {
  const CARD = 'POST scooters-infos/checkout-with-creditcard';
  const LINE = 'POST scooters-infos/checkout-with-line-pay';
  const payload = { extraFee: 0, firstImgId: 1, selectedCard: 1, useRavoCoin: false };
  const unhandled = { error: 'Unhandled exception' };

  // With a `result`, the error carries that result; without one, or without a reply, it carries
  // the unhandled form. The last case has no `success` at all and fails just the same.
  test.each([
    ['refused', CARD, { success: false, result: { error: 'PAYMENT_FAILED' } }, { error: 'PAYMENT_FAILED' }],
    ['without a reason', CARD, { success: false }, unhandled],
    ['without a reply', CARD, new Error('timeout'), unhandled],
    ['refused by LINE Pay', LINE, { result: { error: 'X' } }, { error: 'X' }],
  ])('%s: the machine stays the one being returned', async (_case, call, answer, data) => {
    // Must be there before the checkout runs: `onMutate` remembers this entry and `onError` writes
    // it back.
    writeEntry(RETURNING, scooter);
    fakeService({ [call]: answer });
    const useHook = call === CARD ? hooks.useCheckout : hooks.useCheckoutByLinePay;
    const { error } = await runMutation<unknown, { type: 'SCOOTER'; payload: typeof payload }>(useHook as never, {
      type: 'SCOOTER',
      payload,
    });
    expect(error?.data).toEqual(data);
    expect(readEntry(RETURNING)).toBe(scooter);
  });

  test('LINE Pay opens its page and keeps the trade; e-motorbikes have none', async () => {
    const result = { rec_trade_id: 'T9', payment_url: 'https://pay' };
    const service = fakeService({ [LINE]: { success: true, result } });
    const paid = await runMutation(hooks.useCheckoutByLinePay, { type: 'SCOOTER', payload });
    expect(paid.value).toEqual({ success: true, result, paymentUrl: 'https://pay' });
    expect(await storage.getItem('LINE_PAY_TRADE_ID')).toBe('T9');
    const refused = await runMutation(hooks.useCheckoutByLinePay, { type: 'VEHICLE', payload });
    expect(refused.error?.data).toEqual(unhandled);
    // Just one write for two checkouts: the e-motorbike attempt ended before anything was sent.
    expect(service.writes()).toEqual([LINE]);
  });
});

test('a rating changes its ride only, and only once the service has taken it', async () => {
  const ride = (fields: object) => ({ id: 2, lastRentalStartedAt: new Date(2), ...fields });
  // Both rides have id 2, and only `ModemID` marks the second as an e-motorbike ride. A rating of
  // 4 for 'VEHICLE' therefore turns [0, 0] into [0, 4].
  writeEntry(RENTAL_LOGS, [ride({ scootersInfoId: 7 }), ride({ ModemID: 'modem-7' })]);
  const RATE = 'PATCH rental-logs/satisfaction/2/4';
  const service = fakeService({ [RATE]: { error: 'RENTAL_LOG_NOT_FOUND' } });
  const rate = () => runMutation(() => useScoreRentalLog('VEHICLE'), { rentalLogId: 2, rate: 4 });
  expect((await rate()).error).toBeTruthy();
  expect(user().rentalLogs.map(({ satisfaction }) => satisfaction)).toEqual([0, 0]);
  service.answers[RATE] = {};
  await rate();
  expect(service.writes()).toEqual([RATE, RATE]);
  expect(user().rentalLogs.map(({ satisfaction }) => satisfaction)).toEqual([0, 4]);
});
