/*
 * Runs the dashboard against a fake service and with test doubles for the map, the sheet and the
 * platform. It checks what a rider sees while loads are late, refused or unanswered, and what
 * booking, searching, scanning and returning to the app do. `city` holds healthy answers,
 * `openDashboard` lays a test's own over them, and a test changes the returned `answers` to let
 * the service say something else later. Time moves through `pass`, so the steps of a test depend
 * on the milliseconds that went by before them. `isCovered` reads the shared loading store to tell
 * whether a wait blocks the page.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { useEffect } from 'react';
import { Button as MockButton } from 'react-native';
import { getShowNetworkTimeoutModal, setNetworkTimeoutOpener } from '@/api/errorChain';
import { ApiErrorReminder } from '@/components/dialogs/ApiErrorReminder';
import { scooterMessageTransformQueue } from '@/hooks/fleet/scooterPatchQueue';
import { refetchMachinesAndStations } from '@/hooks/queries/machines';
import { useLastRentalLog, useUserFlexibleMissions } from '@/hooks/queries/userQueryHooks';
import { showAlert } from '@/platform/alert';
import { openAddress } from '@/platform/links';
import { requestPositionPermission, takePosition } from '@/platform/position';
import { loadFleet } from '@/realtime/machineSocket';
import { useLoadingStore } from '@/stores/loadingStore';
import { useNetInfoStore } from '@/stores/netInfoStore';
import { useUserStore } from '@/stores/userStore';
import { type Answers, doneButUnanswered, noAnswer, refusal } from '@/testing/fakeService';
import { NO_AREAS, testMap } from '@/testing/mapStandIn';
import { openScreen, press } from '@/testing/openScreen';
import { testSheet } from '@/testing/sheetStandIn';
import { ACCOUNT_ID } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { owePositionAlert } from '@/utils/location';
import { useRegisterChecklist } from '../onboarding/checklist/useRegisterChecklist';
import { DashboardScreenContainer } from './DashboardScreenContainer';

// Jest lifts these calls above the imports, so the factory has to `require` its module and can't
// use an imported name.
jest.mock('@/platform/map', () => require('@/testing/mapStandIn'));
jest.mock('@/platform/position');
jest.mock('@/platform/links');
jest.mock('@/platform/alert');
// The same id as the rider's `boundDeviceImei` below, so this phone counts as the one bound to the
// account.
jest.mock('@/platform/device', () => ({ getDeviceId: async () => 'this' }));
jest.mock('@/platform/reminders', () => ({
  requestAuthorisation: async () => 'denied',
  getHeldReminderIds: async () => [],
  scheduleReminder: async () => {},
  cancelReminder: async () => {},
}));
jest.mock('@gorhom/bottom-sheet', () => require('@/testing/sheetStandIn'));

// A `jest.fn`, so that the checklist tests can replace its answer; elsewhere nothing is left to
// register.
jest.mock('../onboarding/checklist/useRegisterChecklist', () => ({
  useRegisterChecklist: jest.fn(() => ({ needShowRegisterChecklist: false, isLoading: false })),
}));
jest.mock('../onboarding/checklist/RegisterTodoBottomSheet', () => ({
  // One button both shows that the checklist is open and closes it when pressed. The import is
  // renamed to `MockButton` because Jest lets a lifted factory refer to outside variables only
  // when their names begin with "mock".
  RegisterTodoBottomSheet: ({ isVisible, onClose }: { isVisible: boolean; onClose: () => void }) =>
    isVisible && <MockButton title="待辦事項" onPress={onClose} />,
}));

/**
 * Serves both as the rider's position and as the place of both stations.
 */
const HERE = { latitude: 24.8, longitude: 121 };
const SCOOTERS = 'GET scooters-infos';
const STATIONS = 'GET scooter-rental-stations/active-stations';
const RESERVATION = 'GET reservation/current';
const OPTIONS = 'GET ravo-options';
const LAST_RIDE = 'GET rental-logs/get-last-rental-log-by-account';

/**
 * The imei follows from the id, so scooter 1 has '861', which the statuses and the booking refer
 * to. `fields` is spread last and can override anything, such as `accountId` to put a rider on the
 * machine.
 */
const scooter = (id: number, fields?: object) => ({
  ...{ id, imei: `86${id}`, isActive: true, accountId: null, scooterRentalStationId: 1 },
  ...{ EngineLicenseNumber: `RS-${id}`, VehicleModel: 'c5', ...fields },
});
const vehicle = {
  id: 3,
  ModemID: 'M3',
  isActive: true,
  accountId: null,
  rentalStationId: 1,
  EngineLicenseNumber: 'RM-3',
};
/**
 * Holds scooter 1 and starts now, so it is still running; the test of an expired booking moves
 * `createdAt` back.
 */
const booking = { id: 5, type: 'SCOOTER', scootersInfoId: 1, imei: '861', createdAt: new Date().toISOString() };

/** Everything that a rider needs to book. */
const rider = {
  id: ACCOUNT_ID,
  ...{ mobileNumber: '0912345678', mobileNumberVerified: true, email: 'a@b.c', emailVerified: true },
  boundDeviceImei: 'this',
};

/**
 * Without an end the ride is still going on. It belongs to scooter 2, so tests of a riding rider
 * also give that scooter the rider's `accountId`.
 */
const ride = { id: 9, scootersInfoId: 2, lastRentalStartedAt: new Date().toISOString(), lastRentalEndedAt: null };

/**
 * A test's answers come last and replace those of the same call. Both stations have the id 1, and
 * the name of one begins with the name of the other, which the search tests build on.
 */
const city = (answers: Answers = {}): Answers => ({
  ...NO_AREAS,
  [SCOOTERS]: [scooter(1), scooter(2)],
  'GET vehicles-infos': [vehicle],
  'GET scooter-statuses': [
    { imei: '861', power: 40 },
    { imei: '862', power: 90 },
  ],
  'GET vehicle-statuses': [],
  [STATIONS]: [{ id: 1, name: '圖書館', stationNumber: 'home_1', totalParkingSpace: 5, ...HERE }],
  'GET rental-stations/cache/info': [{ id: 1, name: '圖書館機車站', totalParkingSpace: 5, ...HERE }],
  [RESERVATION]: null,
  [LAST_RIDE]: [],
  'GET reservation/self-anhour': [],
  'GET announcements': [],
  'GET user-meta/get-self': [{ metaKey: 'payment_method', metaValue: 'linePay' }],
  ...answers,
});

/** The app has the fleet loaded beside it. */
function Dashboard() {
  useEffect(loadFleet, []);
  return <DashboardScreenContainer />;
}
const openDashboard = (answers?: Answers) => openScreen(<Dashboard />, { rider, answers: city(answers) });
/**
 * One entry left in the store is enough to count as covered, whichever call put it there.
 */
const isCovered = () => useLoadingStore.getState().loadingState.length > 0;
async function openStation(key = 'main_selectScooterStation_1') {
  fireEvent.press(screen.getByTestId(key));
  await pass();
}

// Sets the network state and the platform replies anew, because some tests go offline or let the
// position fail.
beforeEach(() => {
  useNetInfoStore.getState().reset();
  jest.spyOn(console, 'info').mockImplementation(() => {});
  jest.mocked(requestPositionPermission).mockResolvedValue('granted');
  jest.mocked(takePosition).mockResolvedValue({ coords: HERE, timestamp: 1 });
  jest.mocked(openAddress).mockResolvedValue();
});

describe('on a bad line', () => {
  const answerIn = <Value,>(ms: number, value: Value) =>
    new Promise<Value>((resolve) => setTimeout(() => resolve(value), ms));

  // Each fault turns a healthy answer into a bad one: late comes right after 4 seconds, refused is
  // a 403, and the last fails after 15 seconds without a reply.
  const FAULTS: Record<string, (answer: unknown) => unknown> = {
    late: (answer) => () => answerIn(4000, answer),
    refused: () => refusal('FORBIDDEN', 403),
    'without an answer': () => () => answerIn(15_000, noAnswer()),
  };
  // The same three faults for the position, under the same names, so that one `fault` picks from
  // either table.
  const POSITIONS: Record<string, () => Promise<never>> = {
    late: () => answerIn(4000, { coords: HERE, timestamp: 1 } as never),
    refused: () => Promise.reject({ code: 1, message: 'denied' }),
    'without an answer': () => answerIn(15_000, null).then(() => Promise.reject({ code: 3, message: 'time-out' })),
  };
  const CALLS = { fleet: SCOOTERS, stations: STATIONS, booking: RESERVATION, 'option rows': OPTIONS };
  // Four calls and the position, each with three faults, make 15 cases. A null call marks the
  // position, which doesn't go through the service.
  const cases = [...Object.entries(CALLS), ['position', null] as const].flatMap(([subject, call]) =>
    Object.keys(FAULTS).map((fault) => [subject, fault, call] as const),
  );

  async function openWith(fault: string, call: string | null, answers: Answers) {
    // Built from the test's own answers, so a late reply still carries the ride or booking that
    // the test is about.
    const healthy = city(answers);
    if (call === null) jest.mocked(takePosition).mockImplementation(POSITIONS[fault]);
    const opened = await openDashboard({ ...answers, ...(call && { [call]: FAULTS[fault]?.(healthy[call]) }) });
    // Changes the answers in place, so the next request gets the healthy ones. The position keeps
    // its fault.
    return { ...opened, mend: () => Object.assign(opened.answers, healthy) };
  }

  async function tryAgain() {
    // Presses whatever retry buttons there are; having none is fine, as after a load that was
    // merely late.
    for (const button of screen.queryAllByText('再試一次')) fireEvent.press(button);
    await pass(5000);
  }

  test.each(cases)('%s %s: a riding rider is never offered another machine', async (_, fault, call) => {
    const { mend } = await openWith(fault, call, {
      [SCOOTERS]: [scooter(1), scooter(2, { accountId: ACCOUNT_ID })],
      [LAST_RIDE]: [ride],
    });
    // Looks once a second for 50 seconds, so that even a scan button which shows briefly between
    // two loads fails the test. An unanswered call takes 15 of them.
    for (let seconds = 0; seconds < 50; seconds++) {
      expect(screen.queryByText('掃碼租車')).toBeNull();
      // As soon as the card is there, the machine can be returned.
      if (screen.queryByText('還車')) expect(isCovered()).toBe(false);
      await pass(1000);
    }
    expect(isCovered()).toBe(false);

    mend();
    await tryAgain();
    expect(isCovered()).toBe(false);
    expect(screen.queryByText('再試一次')).toBeNull();
    // A rider with a machine has no search, and looks for free bays.
    expect(screen.queryByTestId('stationSearchBar')).toBeNull();
    // Of five spaces scooter 1 takes one, while scooter 2 is out with the rider, so four are free.
    expect(screen.getByLabelText(/圖書館/)).toHaveTextContent('4');
  });

  test.each(cases)(
    '%s %s: whoever has no machine can scan as soon as that is certain',
    async (subject, fault, call) => {
      const { mend } = await openWith(fault, call, {});
      await pass(50_000);
      expect(isCovered()).toBe(false);
      // Only the fleet and the booking can tell whether the rider has a machine. While one of them
      // has failed, no scan button may show; a late one has arrived long before the 50 seconds are
      // over, and the other subjects don't matter here.
      const isUncertain = fault !== 'late' && (subject === 'fleet' || subject === 'booking');
      expect(screen.queryAllByText('掃碼租車')).toHaveLength(isUncertain ? 0 : 1);

      mend();
      await tryAgain();
      expect(screen.getByText('掃碼租車')).toBeOnTheScreen();
      expect(screen.queryByText('再試一次')).toBeNull();
      // One marker for each of the two stations.
      expect(testMap.markers()).toHaveLength(2);
    },
  );

  test.each([
    ['comes up for whoever rides none', 1, null],
    ['stays away from the card of a ride', 0, ACCOUNT_ID],
  ])('the news waits for the machines, then it %s', async (_, shown, accountId) => {
    // The list is asked for again after ten minutes only.
    jest.setSystemTime(Date.now() + 86_400_000);
    // The dates span a century, so the news is current whatever the clock says.
    const news = { id: 1, title: '步道施工', location: '', announcementType: 'safe', startAt: '2000-01-01' };
    const { mend } = await openWith('refused', SCOOTERS, {
      'GET announcements': [{ ...news, endAt: '2100-01-01' }],
      [SCOOTERS]: [scooter(1, { accountId })],
    });
    await pass(5000);
    // The headline is on the page already, but the dialog, known by its button for not showing it
    // again today, is still held back.
    expect(screen.getByText('步道施工')).toBeOnTheScreen();
    expect(screen.queryByText('今日不再顯示')).toBeNull();
    mend();
    // No retry is pressed, so the fleet has to be loaded again by itself within this time.
    await pass(15_000);
    expect(screen.queryAllByText('今日不再顯示')).toHaveLength(shown);
  });

  test('loads that are repeated in the background after a failure cover nothing', async () => {
    const { answers } = await openDashboard({ [SCOOTERS]: refusal('FORBIDDEN', 403) });
    // The repeated load takes 4 seconds. After the first one it is still under way: nothing is
    // covered and both retry buttons remain.
    answers[SCOOTERS] = () => answerIn(4000, []);
    void refetchMachinesAndStations(true);
    await pass(1000);
    expect(isCovered()).toBe(false);
    expect(screen.getAllByText('再試一次')).toHaveLength(2);
    await pass(6000);
    expect(screen.getByText('掃碼租車')).toBeOnTheScreen();
  });
});

describe('booking', () => {
  const BOOK = 'POST reservation/scooters-info';
  const bookButton = (plate: string) => screen.getByRole('button', { name: `預約 ${plate}` });
  // The reply comes 3 seconds after the request, which leaves room to press again in between.
  const bookingAnswers: Answers = { [BOOK]: () => new Promise((resolve) => setTimeout(resolve, 3000, booking)) };

  test('the sheet closes at once, the wait lasts until the reply, then the map shows the booking', async () => {
    const { writes, bodyOf } = await openDashboard(bookingAnswers);
    await openStation();
    // In these tests index 1 is the open sheet and -1 the closed one.
    expect(testSheet.index).toBe(1);
    // The fullest battery first.
    expect(screen.getAllByText(/^RS-/).map(({ props }) => props.children)).toEqual(['RS-2', 'RS-1']);

    fireEvent.press(bookButton('RS-1'));
    expect(isCovered()).toBe(true);
    await pass(900);
    // The button's own lock is over, the reply is not there yet: nothing is sent twice.
    expect(testSheet.index).toBe(-1);
    // Opens the station again and presses the other scooter while the first booking still waits
    // for its reply.
    await openStation('main_selectScooterStation_1');
    fireEvent.press(bookButton('RS-2'));
    await pass(1000);
    expect(isCovered()).toBe(true);
    await pass(2000);

    // One request went out, and its body names the plate of the first press.
    expect(writes().filter((call) => call === BOOK)).toHaveLength(1);
    expect(bodyOf(BOOK)).toMatchObject({ engineLicenseNumber: 'RS-1' });
    expect(isCovered()).toBe(false);
    expect(screen.queryByTestId('stationSearchBar')).toBeNull();
    expect(screen.queryByRole('button', { name: /^預約/ })).toBeNull();
  });

  test('it goes on with the station of the press when the map has moved away meanwhile', async () => {
    const { writes } = await openDashboard({
      ...bookingAnswers,
      'GET reservation/self-anhour': () => new Promise((resolve) => setTimeout(resolve, 2000, [])),
    });
    await openStation();
    fireEvent.press(bookButton('RS-1'));
    await pass(500);
    // A tenth of a degree north of the station, which ends the selection and closes the sheet
    // while the booking is still on its way.
    testMap.press({ latitude: 24.9, longitude: 121 });
    expect(testSheet.index).toBe(-1);
    await pass(6000);
    expect(writes()).toContain(BOOK);
  });

  // With the rider's own email the debt is his, and the dialog names the failed payment; with an
  // empty answer the same code gets the general wording.
  const debts = (email: string) => ({
    hasUnpaidUserContractActivateResult: {
      hasUnpaidUserContractActivate: true,
      datas: [{ account: { id: 1, email }, hasUnpaidUserContractActivate: true }],
    },
  });

  test.each([
    ['a code with a dialog', 'BOOKED_BY_OTHERS', {}, '車輛已經被其他人預約，請嘗試另外一台車預約。'],
    ['words that no dialog knows', 'Station is closed', {}, '未知錯誤，請聯繫客服'],
    ['a debt that has come up since', 'HAS_UNPAID_USER_CONTRACT', debts('a@b.c'), /目前有【方案扣款失敗】紀錄/],
    ['a debt of nobody', 'HAS_UNPAID_USER_CONTRACT', {}, 'oops ! 您有一筆未結清方案。請至帳單記錄完成付款。'],
    ['a ride that is not paid', 'HAS_UNPAID_RIDE', {}, /您有一筆未結清的租借帳單/],
  ])('refused with %s', async (_, code, owed, told) => {
    const { answers } = await openDashboard();
    await openStation();
    // The debt appears together with the refusal. Had it been there from the start, the check
    // before the booking could have stopped the rider and the refusal would go untested.
    answers[BOOK] = () => {
      answers['GET accounts/has-unpaid-bills'] = owed;
      return refusal(code);
    };
    await press('預約 RS-1');
    expect(isCovered()).toBe(false);
    expect(screen.getByText(told)).toBeOnTheScreen();
  });

  test.each([
    ['done before the look', 0, false],
    ['done during the look', 5000, false],
    ['done after the look', 15_000, true],
    ['not done', null, true],
  ])('no answer, and %s: a failure is told only when nothing is booked by then', async (_, doneAfterMs, isTold) => {
    // Takes the place of the function that opens the failure dialog, so that its calls can be
    // counted.
    const openFailure = jest.fn();
    setNetworkTimeoutOpener(openFailure);
    const { answers } = await openDashboard({
      [BOOK]: doneButUnanswered(() => {
        // The booking is made this long after the unanswered request; null means that it is never
        // made.
        if (doneAfterMs !== null) setTimeout(() => Object.assign(answers, { [RESERVATION]: booking }), doneAfterMs);
      }),
    });
    await openStation();
    await press('預約 RS-1');
    await pass(11_000);
    expect(isCovered()).toBe(false);
    // After 11 seconds the verdict is in: a booking made at 0 or 5 seconds was found in time, one
    // due at 15 was not.
    expect(openFailure).toHaveBeenCalledTimes(isTold ? 1 : 0);
    await pass(40_000);
    // Another 40 seconds bring no second report and no late one.
    expect(openFailure).toHaveBeenCalledTimes(isTold ? 1 : 0);
    // A booking that is made after the failure was told still reaches the map, so the search bar
    // stays only where nothing was ever booked.
    expect(screen.queryAllByTestId('stationSearchBar')).toHaveLength(doneAfterMs === null ? 1 : 0);
  });

  test('an e-motorbike needs its own licence, and nothing further is asked without it', async () => {
    const { requests, writes } = await openDashboard();
    await openStation('main_selectVehicleStation_1');
    await press('預約 RM-3');
    expect(screen.getByText(/電動機車服務資格/)).toBeOnTheScreen();
    // The missing licence has to stop the rider before the further checks, and not just before the
    // booking itself.
    expect(requests.map(({ call }) => call)).not.toContain('GET reservation/self-anhour');
    expect(writes()).not.toContain('POST reservation/vehicles-info');
  });

  test('offline nothing is checked and the sheet stays', async () => {
    const { requests } = await openDashboard();
    await openStation();
    await pass(1000);
    act(() => useNetInfoStore.getState().setNetInfo({ isConnected: false }));
    // Counted after going offline, so that any request caused by the press shows up as a
    // difference.
    const before = requests.length;
    await press('預約 RS-1');
    expect(showAlert).toHaveBeenCalledWith(expect.objectContaining({ title: '您目前為離線狀態' }));
    expect(requests).toHaveLength(before);
    expect(testSheet.index).toBe(1);
  });
});

test('a booking that has run out is told, and a machine can be found again', async () => {
  const { answers } = await openDashboard({
    [RESERVATION]: { ...booking, createdAt: new Date(Date.now() - 600_000).toISOString() },
  });
  // From here on the service knows of no booking, so the next load confirms that it is gone.
  answers[RESERVATION] = null;
  await pass(5000);
  expect(screen.getByText(/你的預約時間已經截止/)).toBeOnTheScreen();
  await pass(3000);
  await pass(2000);
  expect(screen.getByText('掃碼租車')).toBeOnTheScreen();
});

test('scanning opens once, however often it is pressed while the checks run', async () => {
  const { moves } = await openDashboard({
    'GET accounts/has-unpaid-bills': () => new Promise((resolve) => setTimeout(resolve, 3000, {})),
  });
  fireEvent.press(screen.getByText('掃碼租車'));
  await pass(1000);
  fireEvent.press(screen.getByText('掃碼租車'));
  await pass(5000);
  expect(moves).toEqual([['SCAN_QR_CODE_TO_RENT_DEVICE', { isAllowed: true }]]);
});

test('a change at the station brings its sheet back up; dragging it down ends the selection', async () => {
  await openDashboard();
  await openStation();
  testSheet.drag(0);
  // Reports scooter 1 as taken by somebody else, which leaves one of the two for hire and a count
  // of 1 in the sheet. The sheet had been dragged to 0 and comes back to 1.
  act(() => scooterMessageTransformQueue.push({ key: 1, transformData: { accountId: 99 } }));
  await pass(5000);
  expect(screen.getByText('可借車輛 (1)')).toBeOnTheScreen();
  expect(testSheet.index).toBe(1);

  // Closing it by hand has to clear the selection as well; otherwise pressing the same station
  // again would change nothing and the sheet would stay down.
  testSheet.drag(-1);
  expect(screen.getByText('掃碼租車')).toBeOnTheScreen();
  await openStation();
  expect(testSheet.index).toBe(1);
});

test('a sheet that takes no orders goes all the same', async () => {
  await openDashboard();
  await openStation();
  // Makes the fake sheet ignore orders, so the page has to drop the station without its help.
  testSheet.isMeasured = false;
  testMap.press({ latitude: 24.9, longitude: 121 });
  await pass(1000);
  // Put back because the fake sheet is shared, and to show that it stays closed once it takes
  // orders again.
  testSheet.isMeasured = true;
  expect(testSheet.index).toBe(-1);
  expect(screen.queryByText(/可借車輛/)).toBeNull();
});

test('stations that arrive during a search are found, and before that nobody says that none match', async () => {
  const { answers } = await openDashboard({ [STATIONS]: refusal('FORBIDDEN', 403) });
  fireEvent.changeText(screen.getByTestId('stationSearchBar'), '圖書館');
  await pass(1000);
  // While the stations have failed to load, an empty result says nothing about the search, so no
  // "none match" may appear.
  expect(screen.queryByText(/沒有符合/)).toBeNull();
  Object.assign(answers, city());
  await act(async () => void refetchMachinesAndStations());
  await pass(1000);
  expect(screen.getByText('圖書館機車站')).toBeOnTheScreen();
});

test('a found e-motorbike station opens, not the scooter station of the same number', async () => {
  await openDashboard();
  // This text fits the name of the e-motorbike station alone. Both have the id 1, so a lookup by
  // id without the kind would open the scooters; the plate RM-3 shows that the right one opened.
  fireEvent.changeText(screen.getByTestId('stationSearchBar'), '圖書館機車');
  await pass(1000);
  fireEvent.press(screen.getByText('圖書館機車站'));
  await pass(1000);
  expect(screen.getByText('RM-3')).toBeOnTheScreen();
});

test('what the pressed areas mean is told for three seconds after the last press', async () => {
  // A square of a hundredth of a degree to each side of `HERE`, so the presses fall inside it.
  const polygon = [
    [24.79, 120.99],
    [24.79, 121.01],
    [24.81, 121.01],
    [24.81, 120.99],
  ];
  const properties = { polygon, color: '#123456', isEFenceShowOnApp: true, enterActions: [{ action: 'slowdown' }] };
  await openDashboard({ 'GET location-meta/multi-feature-efences': [{ id: 1, properties }] });
  testMap.press(HERE);
  // The second press at 2 seconds starts the time again: the text is still there at 4.9 seconds
  // and gone at 5.1. Counted from the first press, it would have ended at 3.
  await pass(2000);
  testMap.press(HERE);
  await pass(2900);
  expect(screen.getByText('減速區')).toBeOnTheScreen();
  await pass(200);
  expect(screen.queryByText('減速區')).toBeNull();
});

test.each([
  ['idle', {}, 'idle'],
  ['renting', { [SCOOTERS]: [scooter(2, { accountId: ACCOUNT_ID })], [LAST_RIDE]: [ride] }, 'renting'],
  ['reserving', { [RESERVATION]: booking }, 'reserving'],
  [
    'reserving, which is told late',
    { [RESERVATION]: () => new Promise((resolve) => setTimeout(resolve, 2000, booking)) },
    'reserving',
  ],
])('each return to the app records once where the rider is: %s', async (_, answers, status) => {
  const RECORD = 'POST user-status-log/self/location';
  const { writes, bodyOf } = await openDashboard(answers);
  const records = () => writes().filter((call) => call === RECORD).length;
  // Longer than the 2 seconds of the late booking. That case must give a single record that says
  // "reserving", not an early "idle" one followed by a correction.
  await pass(3000);
  expect(records()).toBe(1);
  expect(bodyOf(RECORD)).toEqual({ status, ...HERE });
  // Clearing this flag stands for coming back to the app, and allows one more record.
  act(() => useUserStore.setState({ isAlreadyRecordedLocationWhenActive: false }));
  await pass(1000);
  expect(records()).toBe(2);
});

test('a failure that nobody asked for never lies over the card of a ride, nor one that was told before it came', async () => {
  const MISSIONS = 'GET user-flexible-mission/get-self';
  const machines = [scooter(1), scooter(2, { accountId: ACCOUNT_ID })];
  await openScreen(
    <ApiErrorReminder>
      <Dashboard />
    </ApiErrorReminder>,
    {
      rider,
      answers: city({
        // The ride becomes known after 9 seconds, so the first failure is told while nobody knows
        // of it yet.
        [SCOOTERS]: () => new Promise((resolve) => setTimeout(resolve, 9000, machines)),
        [LAST_RIDE]: [ride],
        [MISSIONS]: refusal('DOWN', 500),
      }),
    },
  );
  const isTold = () => screen.queryByText('我知道了') !== null;
  const readMissions = async () => {
    // The rejection is dropped because the test is about the dialog, not about the caller.
    await act(async () => void useUserFlexibleMissions.fetch().catch(() => {}));
    await pass(6000);
  };
  await readMissions();
  expect(isTold()).toBe(true);
  // Ten seconds have gone by in all: the card of the ride is there and has removed the dialog that
  // was open.
  await pass(4000);
  expect([screen.queryAllByText('還車').length, isTold()]).toEqual([1, false]);
  await readMissions();
  expect(isTold()).toBe(false);
  // Somebody has pressed something.
  act(getShowNetworkTimeoutModal());
  // A failure that follows from a press is told even over the card of a ride.
  expect(isTold()).toBe(true);
});

test.each([
  ['nothing', 1, null, false],
  ['a ride', 0, ACCOUNT_ID, false],
  ['nothing, and has allowed it since', 0, null, true],
])(
  'a position that the start has asked for in vain is told late to whoever holds %s: %i',
  async (_, told, accountId, isAllowed) => {
    // When the position is allowed, the mock of `beforeEach` stays in force and the rider is
    // located.
    if (!isAllowed) jest.mocked(takePosition).mockRejectedValue({ code: 1, message: '' });
    // The start learns after 15 seconds that it got no position, so nothing may be told at 14
    // seconds, and by 16 it must be.
    owePositionAlert(new Promise((resolve) => setTimeout(resolve, 15_000, false)));
    await openDashboard({ [SCOOTERS]: [scooter(1, { accountId })] });
    await pass(14_000);
    expect(showAlert).not.toHaveBeenCalled();
    await pass(2000);
    expect(showAlert).toHaveBeenCalledTimes(told);
  },
);

test('whoever has a machine is not kept from it by the checklist, which opens stations for him too', async () => {
  jest.mocked(useRegisterChecklist).mockReturnValue({ needShowRegisterChecklist: true, isLoading: false } as never);
  const { answers } = await openDashboard({
    // For 3 seconds it is unknown whether the rider has a machine, and the checklist has to wait
    // for that.
    [SCOOTERS]: () => new Promise((resolve) => setTimeout(resolve, 3000, [])),
  });
  expect(screen.queryByText('待辦事項')).toBeNull();
  await pass(4000);
  expect(screen.getByText('待辦事項')).toBeOnTheScreen();

  // The ride was begun on another phone.
  answers[SCOOTERS] = [scooter(1), scooter(2, { accountId: ACCOUNT_ID })];
  // Both the scooter and the last ride have to name the new state, since each is loaded by a call
  // of its own.
  answers[LAST_RIDE] = [ride];
  await act(async () => {
    void refetchMachinesAndStations();
    void useLastRentalLog.fetch();
  });
  await pass(1000);
  expect(screen.getByText('還車')).toBeOnTheScreen();
  expect(screen.queryByText('待辦事項')).toBeNull();
  await openStation();
  // The checklist is still unfinished, yet the station opens, because the rider has a machine.
  expect(testSheet.index).toBe(1);
  expect(screen.queryByText('待辦事項')).toBeNull();
});

test('whoever still has to register is led there instead of to a station or the scanner', async () => {
  jest.mocked(useRegisterChecklist).mockReturnValue({ needShowRegisterChecklist: true, isLoading: false } as never);
  await openDashboard();
  // It comes up by itself, and again with each tap.
  for (const tap of ['圖書館，2 輛車', '填寫資料準備騎乘']) {
    // Each round first closes the checklist: in the first it came up by itself, in the second
    // through the tap before.
    fireEvent.press(screen.getByText('待辦事項'));
    expect(screen.queryByText('待辦事項')).toBeNull();
    await press(tap);
    expect(screen.getByText('待辦事項')).toBeOnTheScreen();
  }
  // Neither tap got as far as opening the sheet of the station.
  expect(testSheet.index).toBe(-1);
});
