/*
 * Runs both scanner screens whole, with a fake camera, position and service, and checks the
 * requests sent and the screens moved to. The fake camera keeps the props it was last rendered
 * with, so a test shows a code by calling its handler and reads the torch from it. Time passes in
 * steps under the tests' control, since much depends on how long a code is in sight or gone.
 * Machines and stations are put into store and cache before each test.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { writeEntry } from '@/api/queryClient';
import { ScreenNames as S } from '@/constants/screenNames';
import { STATIONS } from '@/hooks/fleet/machinePatches';
import { LOOK_MS } from '@/hooks/mutations/outcomeOf';
import { BOOKED_MACHINE } from '@/hooks/queries/booking';
import { Scooter, Vehicle } from '@/models/machine';
import type { Stations } from '@/models/station';
import type { CameraViewProps } from '@/platform/camera.types';
import { takePosition } from '@/platform/position';
import { useMachinesStore } from '@/stores/machinesStore';
import { transformUserInstance } from '@/stores/userStore';
import { lostConnection, noAnswer, refusal } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { ACCOUNT_ID } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { ScanQrCode } from './ScanQrCode';
import { ScanQrCodeToRentDevice } from './ScanQrCodeToRentDevice';

/**
 * The name has to begin with "mock": Jest lifts the factory below above the imports and lets it
 * use outer variables of such names only.
 */
let mockCamera: CameraViewProps | null = null;
jest.mock('@/platform/camera', () => ({
  CameraView: (props: CameraViewProps) => {
    mockCamera = props;
    return null;
  },
  hasCameraPermission: async () => true,
}));
jest.mock('@/platform/position');

const HERE = { latitude: 24, longitude: 121 };
/**
 * A thousandth of a degree of latitude is about 111 m, far beyond the 20 m allowed for typed
 * numbers.
 */
const FAR = { latitude: 24.001, longitude: 121 };
const stand = (coords: typeof HERE) => jest.mocked(takePosition).mockResolvedValue({ coords, timestamp: 0 });

const scooter = new Scooter({ id: 1, imei: 'S1', EngineLicenseNumber: 'RS-0001', scooterRentalStationId: 3 });
const vehicle = new Vehicle({ id: 1, ModemID: 'V1', EngineLicenseNumber: 'RM-0001', rentalStationId: 3 });
/**
 * Both types get a station numbered 3, and both machines belong to a 3, so the lists must be kept
 * apart by type.
 */
const station = { id: 3, ...HERE };
const stations = {
  scooterStations: [{ ...station, type: 'SCOOTER', scootersInfo: [] }],
  vehicleStations: [{ ...station, type: 'VEHICLE', vehiclesInfo: [] }],
} as unknown as Stations;

/**
 * Sent to the scooter before the rent. Tests delay or fail this answer to see what happens in
 * between.
 */
const LOCATE = 'POST scooter-statuses/update-status';
const RENT = 'POST scooters-infos/new-rent';
const RENTED = { scooter: { id: 1, imei: 'S1', accountId: ACCOUNT_ID, scooterRentalLogId: 5 } };
/**
 * Names the same scooter by id and imei. Its own id, 9, is what a rent must carry as the
 * reservation.
 */
const BOOKING = { id: 9, type: 'SCOOTER', scootersInfoId: 1, imei: 'S1', createdAt: new Date(0).toISOString() };

/** The camera goes on telling of a code for as long as it sees it. */
async function show(plate: string, { ms = 900 } = {}) {
  // One reading every 300 ms: 900 gives three, 1500 five and 300 a single one.
  for (let passed = 0; passed < ms; passed += 300) {
    // A text with a question mark is shown as it stands, anything else is wrapped into a rent
    // link. While typing there is no handler, and the reading goes nowhere.
    act(() => mockCamera?.onCode?.(plate.includes('?') ? plate : `vovodez://rent?engineLicenseNumber=${plate}`));
    await pass(300);
  }
}
/**
 * Two seconds without a code. After such a pause a code that was dealt with can count again.
 */
const away = () => pass(2000);

/**
 * Expects the scanner to be in scanning mode, because the button with this label is there only
 * then. A second call needs "掃 QR Code" pressed in between.
 */
async function type(number: string) {
  await press('輸入車輛編號');
  const field = screen.getByPlaceholderText('輸入車輛編號');
  fireEvent.changeText(field, number);
  fireEvent(field, 'submitEditing');
  await pass(100);
}

// The rider stands at the station by default, so a test that needs distance has to say so before
// it opens the screen.
beforeEach(() => {
  stand(HERE);
  mockCamera = null;
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  useMachinesStore.setState({ scooters: [scooter], vehicles: [vehicle], isAlreadyTakenMachines: true });
  writeEntry(STATIONS, stations);
});

/**
 * Given answers come after the default one and replace it, so a test can make the rent itself
 * fail.
 */
const openToRent = (answers = {}, rider = {}) =>
  openScreen(<ScanQrCodeToRentDevice />, {
    answers: { [RENT]: RENTED, ...answers },
    rider: { id: ACCOUNT_ID, ...rider },
  });

// The scooter takes a second to answer while the code is read ten times in three, and still one
// request of each kind goes out, in this order.
test('a scanned scooter is told, then rented once, however long its code is in sight', async () => {
  const { writes, bodyOf, moves } = await openToRent({ [LOCATE]: () => new Promise((done) => setTimeout(done, 1000)) });
  await show('RS-0001', { ms: 3000 });
  expect(writes().filter((call) => call === LOCATE || call === RENT)).toEqual([LOCATE, RENT]);
  expect(writes()).toContain('POST user-contracts/do-self-contract-tasks');
  // Without a booking the reservation is sent as null, not left out.
  expect(bodyOf(RENT)).toEqual({ imei: 'S1', reservationId: null });
  expect(moves).toEqual([[S.INSPECTION_AFTER_RENT_SCREEN]]);
});

// Each row holds the answer to the rent, the button to press in the dialog, or null where no press
// is needed, and the moves expected.
test.each([
  ['refused with a known code', refusal('RENTED_BY_OTHERS'), '換一台車試試', [[S.DASHBOARD_SCREEN]]],
  ['refused with a guard’s code', refusal('BOOKED'), '重新整理', [[S.DASHBOARD_SCREEN]]],
  ['refused for a suspension that nobody has told of', refusal('HAS_SUSPEND'), '知道了', [[S.DASHBOARD_SCREEN]]],
  ['refused with an unknown code', refusal('ODD'), null, [[S.DASHBOARD_SCREEN]]],
  ['not answered', noAnswer(), null, [[S.DASHBOARD_SCREEN]]],
  ['cut off', lostConnection(), null, [[S.DASHBOARD_SCREEN]]],
])('a rent %s is not sent again, and leads on', async (_, failure, button, expected) => {
  // The code is shown, taken away and shown again, so a second rent would have every chance to be
  // sent.
  const { writes, moves } = await openToRent({ [RENT]: failure });
  await show('RS-0001', { ms: LOOK_MS });
  await away();
  await show('RS-0001');
  if (button) await press(button);
  expect(writes().filter((call) => call === RENT)).toHaveLength(1);
  expect(moves).toEqual(expected);
});

// The answer comes a second after the scan, when the scanner is already closed. The three seconds
// of waiting reach well past it, so a late rent would be seen.
test('whoever closes the scanner while the machine is asked is given none', async () => {
  const { writes } = await openToRent({ [LOCATE]: () => new Promise((done) => setTimeout(done, 1000, {})) });
  await show('RS-0001', { ms: 300 });
  expect(writes()).toContain(LOCATE);
  await press('關閉');
  await pass(3000);
  expect(writes()).not.toContain(RENT);
});

test('after a refused rent the scanner takes no second one, its dialog closed', async () => {
  const { answers, writes, moves } = await openToRent({ [RENT]: refusal('HAS_UNPAID_RIDE') });
  await show('RS-0001');
  // From here a rent would succeed, so its absence below is the scanner's doing and not the
  // service's.
  answers[RENT] = RENTED;
  // The scanner has a close button of its own, and the dialog's comes after it, hence the last
  // match.
  fireEvent.press(screen.getAllByRole('button', { name: /^(關閉|取消|稍後|知道了)$/ }).at(-1) as never);
  await away();
  expect(moves).toEqual([]);
  await show('RS-0001');
  expect(writes().filter((call) => call === RENT)).toHaveLength(1);
});

// The code must first leave the sight: shown on without a pause it is not tried again, though the
// scooter would answer by now. After two seconds away it rents.
test('without an answer from the machine nothing is rented, and the code can be shown again', async () => {
  const { answers, writes, moves } = await openToRent({ [LOCATE]: lostConnection() });
  await show('RS-0001');
  expect(writes()).not.toContain(RENT);
  answers[LOCATE] = {};
  await show('RS-0001');
  expect(writes()).not.toContain(RENT);
  await away();
  await show('RS-0001');
  expect(moves).toEqual([[S.INSPECTION_AFTER_RENT_SCREEN]]);
});

// While the dialog is open even a right code is passed over and nothing is sent. Closing it is
// enough here, without a pause.
test('a code of somebody else is told; the next one counts once that is closed', async () => {
  const { writes, moves } = await openToRent();
  await show('https://elsewhere.test?engineLicenseNumber=RS-0001');
  expect(screen.getByText(/請確認此 QR Code/)).toBeOnTheScreen();
  await show('RS-0001');
  expect(writes()).toEqual([]);
  // The dialog's, not the scanner's.
  fireEvent.press(screen.getAllByRole('button', { name: '關閉' }).at(-1) as never);
  await show('RS-0001');
  expect(moves).toEqual([[S.INSPECTION_AFTER_RENT_SCREEN]]);
});

// Identity card and licence are verified but the student card isn't. The dialog comes before the
// machine is asked, so no request goes to it.
test('an e-motorbike asks for papers', async () => {
  const papers = { isIdCardVerified: true, isDrivingLicenceVerified: true, isStudentCardVerified: false };
  const { writes } = await openToRent({}, papers);
  await show('RM-0001');
  expect(screen.getByText(/申請電動機車服務資格/)).toBeOnTheScreen();
  expect(writes()).not.toContain('POST vehicle-statuses/update-status');
});

// "RS0001" fails for its form, before distance matters. "RS-0001" has the right form but is 111 m
// off.
test('a typed number counts at the machine only; whoever has come closer is measured again', async () => {
  stand(FAR);
  const { writes, moves } = await openToRent();
  await type('RS0001');
  expect(screen.getByText(/非本公司產品/)).toBeOnTheScreen();
  await press('掃 QR Code');
  await type('RS-0001');
  expect(screen.getByText(/再靠近一點點/)).toBeOnTheScreen();
  expect(mockCamera?.onCode).toBeUndefined();

  // The same text is submitted again without retyping. That it now rents shows that the position
  // is taken anew at each try.
  stand(HERE);
  fireEvent(screen.getByPlaceholderText('輸入車輛編號'), 'submitEditing');
  await pass(100);
  // Here a typed number differs from a scanned one, which does send this request.
  expect(writes()).not.toContain('POST user-contracts/do-self-contract-tasks');
  expect(moves).toEqual([[S.INSPECTION_AFTER_RENT_SCREEN]]);
});

// The closing press must reach the camera as a dark torch and still lead to the dashboard, also
// when the torch was never lit.
test.each([false, true])('the scanner closes, torch on: %s', async (isTorchOn) => {
  const { moves } = await openToRent();
  if (isTorchOn) await press('手電筒');
  expect(mockCamera?.isTorchOn).toBe(isTorchOn);
  await press('關閉');
  expect(mockCamera?.isTorchOn).toBe(false);
  expect(moves).toEqual([[S.DASHBOARD_SCREEN]]);
});

describe('a booked machine', () => {
  // The booked machine is put into the cache, while the reservation comes as an answer of the
  // service. Tests vary the second to change the booking's state.
  const openPickUp = (answers = {}, booking: object = BOOKING) => {
    writeEntry(BOOKED_MACHINE, scooter);
    return openScreen(<ScanQrCode />, { answers: { 'GET reservation/current': booking, [RENT]: RENTED, ...answers } });
  };

  // Codes are shown for 1500 ms here, as a single reading doesn't count yet for a booked machine.
  test('another machine’s code is told, the right one is rented with its booking', async () => {
    const { writes, bodyOf, moves } = await openPickUp();
    await show('RM-0001', { ms: 1500 });
    expect(screen.getByText(/和預約預約的車號不符/)).toBeOnTheScreen();
    expect(writes()).toEqual([]);
    // Small letters and a trailing blank are accepted, but the request carries the number as the
    // booked machine has it.
    await show('rs-0001 ', { ms: 1500 });
    expect(bodyOf(RENT)).toEqual({ engineLicenseNumber: 'RS-0001', imei: 'S1', reservationId: 9 });
    expect(moves).toEqual([[S.INSPECTION_AFTER_RENT_SCREEN]]);
  });

  // "rs0001" equals the booked "RS-0001" once hyphen and case are dropped. With the booking picked
  // up already, the same number leads nowhere.
  test.each([
    [false, [[S.INSPECTION_AFTER_RENT_SCREEN]]],
    [true, []],
  ])('numbers are typed without the hyphen too; picked up already: %s', async (isPickUp, expected) => {
    const { moves } = await openPickUp({}, { ...BOOKING, isPickUp });
    await type('rs0001');
    expect(moves).toEqual(expected);
  });

  // One reading is not enough, and changing to typing and back drops it: a second later nothing
  // has been sent. The typed number is sent within 100 ms, and the scan begun before it adds no
  // second rent.
  test('typing ends a scan that does not count yet, and the number counts at once', async () => {
    const { writes, moves } = await openPickUp({ [LOCATE]: () => new Promise((done) => setTimeout(done, 3000, {})) });
    await show('RS-0001', { ms: 300 });
    await press('輸入車輛編號');
    await press('掃 QR Code');
    await pass(1000);
    expect(writes()).toEqual([]);
    await show('RS-0001', { ms: 300 });
    await type('RS-0001');
    expect(writes()).toContain(LOCATE);
    // The scooter answers after three seconds, so five cover both the answer and the rent.
    await pass(5000);
    expect(writes().filter((call) => call === RENT)).toHaveLength(1);
    expect(moves).toEqual([[S.INSPECTION_AFTER_RENT_SCREEN]]);
  });

  // The booking is emptied from within the scooter's answer, between the two requests. The rent
  // still names 9, so the id must be taken before the scooter is asked.
  test('is rented with its booking also when that runs out while the machine answers', async () => {
    const { bodyOf } = await openPickUp({
      [LOCATE]: () => {
        transformUserInstance('reservation')({});
        return {};
      },
    });
    await show('RS-0001', { ms: 1500 });
    expect(bodyOf(RENT)).toMatchObject({ reservationId: 9 });
  });

  // Unlike a refusal for debt on the other screen, this one leaves the scanner at work: after a
  // pause the same code is tried again and rents.
  test('a booking that has run out is told, and the scanner reads on', async () => {
    const { answers, moves } = await openPickUp({ [RENT]: refusal('NO_RESERVATION_TO_PICKUP') });
    await show('RS-0001', { ms: 1500 });
    expect(screen.getByText('你的預約時間已經截止，要用車的話請重新借車')).toBeOnTheScreen();
    answers[RENT] = RENTED;
    await away();
    await show('RS-0001', { ms: 1500 });
    expect(moves).toEqual([[S.INSPECTION_AFTER_RENT_SCREEN]]);
  });

  // The refusal alone moves nobody. It is the dialog's button that leads to the history screen.
  test('a debt leads to the rides, with the map behind them', async () => {
    const { moves } = await openPickUp({ [RENT]: refusal('HAS_UNPAID_RIDE') });
    await show('RS-0001', { ms: 1500 });
    await press('前往記錄');
    expect(moves).toEqual([[S.HISTORY_RECORD_SCREEN]]);
  });
});
