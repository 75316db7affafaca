/*
 * Tests the ride row, the history screen and the details screen on made-up answers. The row is
 * rendered alone; the screens are opened with openScreen, given time by settled, then pressed, and
 * the recorded moves are compared. Answers are keyed by method and path, and a test may replace
 * one midway to change what the next read gets.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Image, Text } from 'react-native';
import { readEntry } from '@/api/queryClient';
import { ScreenNames as S } from '@/constants/screenNames';
import { useRentalPhoto } from '@/hooks/queries/queryHooks';
import type { RentalLogFields, RentalLogRecord } from '@/models/records/rentalLog';
import type { RideBill } from '@/models/records/rideBill';
import { RentalLog } from '@/models/rentalLog';
import adminReturnScooter from '@/styles/images/RentalLogs/admin_return_scooter.png';
import paidScooter from '@/styles/images/RentalLogs/scooter.png';
import unpaidVehicle from '@/styles/images/RentalLogs/unpaid_vehicle.png';
import paidVehicle from '@/styles/images/RentalLogs/vehicle.png';
import { type Answers, refusal } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { testSheet } from '@/testing/sheetStandIn';
import { pass } from '@/testing/time';
import { HistoryRecordScreen } from '../HistoryRecordScreen';
import { OverviewCard, vehicleModelOf } from './OverviewCard';
import { RentalLogDetails } from './RentalLogDetails';

// Jest lifts this call above the imports, so the factory has to require its module itself.
jest.mock('@gorhom/bottom-sheet', () => require('@/testing/sheetStandIn'));

const RIDES = 'GET rental-logs/get-rental-logs-by-account';
const FINES = 'GET account-penalty/self';
const PLAN = 'GET user-contracts/take-self-effect';
const PHOTO = 'POST account-rental-images/find-by-rental-id';

/**
 * Month 5 is June, as months count from 0, and the rows show 06/07. Built from local parts, it
 * shows the same hour in whatever time zone the tests run.
 */
const start = new Date(2026, 5, 7, 14, 5);
/**
 * By default an unpaid scooter ride of ten minutes (600,000 ms). The bill travels as JSON text,
 * and a case that gives none leaves it undefined. What a case passes in comes last and wins.
 */
const record = (more: Partial<RentalLogRecord> = {}, bill?: RideBill): RentalLogRecord => ({
  id: 12,
  scootersInfoId: 3,
  isPaid: false,
  cost: 33,
  engineLicenseNumber: 'RS-0012',
  lastRentalStartedAt: start.toISOString(),
  lastRentalEndedAt: new Date(start.getTime() + 600_000).toISOString(),
  createdAt: start.toISOString(),
  bill: bill && JSON.stringify(bill),
  ...more,
});
/**
 * Spread over a record, this makes a vehicle ride of it: the scooter's id goes and a modem id
 * comes. The ride keeps number 12, so both kinds can share it.
 */
const vehicle = { scootersInfoId: undefined, ModemID: 'M7', engineLicenseNumber: 'RM-0007' };
const TENTH = { id: 1, name: '折 20 元', discount: '{"reducedPrice":20}' };
/**
 * Ten minutes for 100. The amounts in the cases start from there: 30 coins leave 70, and 20 owed
 * coins make it 120.
 */
const costs = { costPerMinDurationsAndCosts: {}, rentalDurationCeilMin: 10, rentalCost: 100 };

// Coins never push the amount below zero: 150 against a cost of 100 give $0. A running ride has
// the paid picture and no note about checkout, although it is passed as unpaid.
test.each<[string, RideBill | undefined, Partial<RentalLogRecord>, boolean, number, string[]]>([
  ['without a bill', undefined, {}, true, paidScooter, ['一般騎乘 / 0 分鐘', '06/07 週日 14:05', '$33']],
  ['paid with coins', { ...costs, points: 30 }, {}, true, paidScooter, ['一般騎乘 / 10 分鐘', '$70']],
  ['paid with coins alone', { ...costs, points: 150 }, {}, true, paidScooter, ['$0']],
  ['with owed coins', { ...costs, points: -20 }, {}, true, paidScooter, ['$120']],
  [
    'under a plan',
    { ...costs, userRidePlanId: 4, deviceType: 'EM100' },
    vehicle,
    true,
    paidVehicle,
    ['方案騎乘 / 10 分鐘'],
  ],
  ['unpaid', undefined, vehicle, false, unpaidVehicle, ['06/07 週日 14:05 - 未完成結帳']],
  ['still running', undefined, { ...vehicle, lastRentalEndedAt: null }, false, paidVehicle, ['06/07 週日 14:05']],
  [
    'ended by customer service',
    { ...costs, isAdminReturn: true },
    {},
    false,
    adminReturnScooter,
    ['客服還車 / 10 分鐘'],
  ],
  ['the same, paid', { ...costs, isAdminReturn: true }, {}, true, paidScooter, ['一般騎乘 / 10 分鐘']],
  ['of a model yet unknown', { ...costs, deviceType: 'new' }, vehicle, true, paidVehicle, ['$100']],
])('a ride %s', (_, bill, more, isPaid, picture, texts) => {
  const ride = new RentalLog({ ...record(more, bill), lastRentalStartedAt: start } as RentalLogFields);
  render(<OverviewCard rentalLog={ride} vehicleModel={vehicleModelOf(ride)} isPaid={isPaid} />);
  for (const text of texts) expect(screen.getByText(text)).toBeOnTheScreen();
  // The first image has to be the machine's picture, or this would compare another one.
  expect(screen.UNSAFE_getAllByType(Image)[0]?.props.source).toBe(picture);
});

/**
 * It began a day ago and ends a day from now, so it runs whenever the tests do.
 */
const fine = {
  id: 9,
  type: 'suspended',
  fine: 500,
  description: '雙載',
  isRevoked: false,
  isSatisfied: false,
  startingTime: new Date(Date.now() - 86_400_000).toISOString(),
  endTime: new Date(Date.now() + 86_400_000).toISOString(),
};

/** What one answer has rendered may read on, and failed reads are repeated. */
async function settled() {
  for (const _ of [1, 2, 3]) await pass(5000);
}

/**
 * Without further answers there are no rides, fines or plan, so a test names only what it is
 * about.
 */
async function openHistory(answers: Answers) {
  const page = await openScreen(<HistoryRecordScreen />, {
    answers: { [RIDES]: [], [FINES]: [], [PLAN]: {}, ...answers },
  });
  await settled();
  return page;
}

test('an open fine stays within reach while the rides can’t be read', async () => {
  // Only the rides fail. The page has to name that failure and still list the fine, whose row
  // leads to its checkout.
  const { moves } = await openHistory({ [RIDES]: refusal('BROKEN', 500), [FINES]: [fine] });
  expect(screen.getByText('無法讀取騎乘紀錄')).toBeOnTheScreen();
  await press('停權罰金');
  expect(moves).toEqual([[S.SUSPENDED_IMPOSE_FINE_CHECKOUT_SCREEN, { suspendedId: 9 }]]);
});

test('a row leads to its own ride among two of the same number', async () => {
  // Both rides have number 12. The amount picks the row, and the type in the recorded move shows
  // that the right ride was meant.
  const { moves } = await openHistory({
    [RIDES]: [record({ isPaid: true }), record({ ...vehicle, isPaid: true, cost: 44 })],
  });
  await press(/\$44/ as never);
  expect(moves).toEqual([[S.RENTAL_LOG_DETAILS_SCREEN, { rentalLogId: 12, machineType: 'VEHICLE' }]]);
});

/**
 * A new key unmounts the history screen and mounts another, like a rider who leaves and comes back
 * while the app stays open.
 */
function Visits() {
  const [visit, setVisit] = useState(1);
  return (
    <>
      <Text onPress={() => setVisit(visit + 1)}>another visit</Text>
      <HistoryRecordScreen key={visit} />
    </>
  );
}

test('each visit has the rides loaded afresh', async () => {
  const { answers } = await openScreen(<Visits />, { answers: { [RIDES]: [record()], [FINES]: [], [PLAN]: {} } });
  await settled();
  expect(screen.getByText(/未完成結帳/)).toBeOnTheScreen();
  // Paid on another phone.
  answers[RIDES] = [record({ isPaid: true })];
  // The changed answer is seen only by a new request. If the screen were content with the rides it
  // had already read, the note about the open checkout would remain.
  fireEvent.press(screen.getByText('another visit'));
  await settled();
  expect(screen.queryByText(/未完成結帳/)).toBeNull();
});

/**
 * Params are typed loosely, since a link may leave some out or bring numbers as text. Unless a
 * test says otherwise there is no photo and no running plan.
 */
async function openDetails(params: object, answers: Answers) {
  const route = { name: S.RENTAL_LOG_DETAILS_SCREEN, params };
  const page = await openScreen(<RentalLogDetails route={route} />, {
    answers: { [PHOTO]: { link: null }, [PLAN]: {}, 'GET contracts': [], ...answers },
  });
  await settled();
  return page;
}

// The first bill has a contract too, which shows that a special return outranks the plan checkout.
// The last two show that a ride without a contract takes the same way with or without a bill.
test.each([
  [S.SPECIAL_CHECKOUT_SCREEN, { isSpecialReturnWithoutAnyPayment: true, userContractId: 4 }],
  [S.RIDE_PLAN_CHECKOUT_SCREEN, { userContractId: 4 }],
  [S.RAVO_CHECKOUT_UNPAID_SCREEN, {}],
  [S.RAVO_CHECKOUT_UNPAID_SCREEN, undefined],
])('an unpaid ride is paid at %s, by its number and type', async (target, bill) => {
  // The paid scooter ride with the same number comes first. A lookup by number alone would find
  // that one, and there would be no button to press.
  const rides = [record({ isPaid: true }), record(vehicle, bill)];
  const { moves } = await openDetails({ rentalLogId: 12, machineType: 'VEHICLE' }, { [RIDES]: rides });
  expect(screen.getByText('RM-0007')).toBeOnTheScreen();
  await press('開始結帳');
  const ride = { rentalLogId: 12, machineType: 'VEHICLE' };
  expect(moves).toEqual([[target, { ...ride, isHiddenTakePhotoInfo: true, isIgnorableToTakePhoto: true }]]);
});

// The failed read of the plan must not be taken for a rider without a plan: the footer offers the
// retry in place of the checkout.
test('what a plan may charge can’t be paid before the plan is known', async () => {
  const bill = { ...costs, checkoutParams: {}, ridePlan: { details: JSON.stringify({ deprecated: true }) } };
  const page = await openDetails({ rentalLogId: 12 }, { [RIDES]: [record({}, bill)], [PLAN]: refusal('BROKEN', 500) });
  expect(screen.queryByText('開始結帳')).toBeNull();
  expect(screen.getByText('無法讀取方案')).toBeOnTheScreen();
  // The next read says that no contract runs. That is an answer too: the plan now counts as known,
  // and the button may appear.
  page.answers[PLAN] = { activeUserContract: [] };
  await press('再試一次');
  await settled();
  // It belongs to a plan that is over: there its bills are paid.
  await press('開始結帳');
  // The move names the screen alone, because the bill list gets no ride.
  expect(page.moves).toEqual([[S.DEPRECATED_CONTRACT_BILL_LIST_SCREEN]]);
});

// The patterns are anchored, so a total of $ 100 can't be mistaken for a deduction of - $ 100. In
// the coupon case the bill already stands at 80: the 20 appears as a row of its own and isn't
// taken off again. Nor may a finished ride offer to add or change a coupon.
test.each<[string, RideBill, boolean, shown: RegExp[], hidden: RegExp[]]>([
  ['by card', { ...costs, points: 30 }, true, [/^\$ 100$/, /^- \$ 30$/, /^\$ 70$/, /4242/], [/LINE Pay/]],
  ['by LINE Pay', { ...costs, payType: 'linePay' }, true, [/^使用 LINE Pay 付款$/], [/4242/]],
  ['with coins alone', { ...costs, points: 150 }, true, [/^- \$ 100$/, /^\$ 0$/], [/4242/, /LINE Pay/]],
  [
    'with a coupon',
    {
      ...costs,
      rentalCost: 80,
      userCoupon: { id: 4, couponId: 1, coupon: TENTH, propsToDetectUsable: { rentalCost: 100 } },
    },
    true,
    [/^折 20 元$/, /^- \$ 20$/, /^\$ 80$/],
    [/變更|新增/],
  ],
  ['not yet', costs, false, [/^開始結帳$/], [/^總價$/, /4242/]],
])('a ride that was paid %s', async (_, bill, isPaid, shown, hidden) => {
  // Each bill names a card, even those not paid by one. Where 4242 is missing, the row was held
  // back and not merely without data.
  const ride = record({ isPaid }, { ...bill, cardType: 1, lastFour: '4242' });
  await openDetails({ rentalLogId: 12 }, { [RIDES]: [ride] });
  // The same amount may stand in more than one row, so one match or more will do.
  for (const text of shown) expect(screen.getAllByText(text)).not.toHaveLength(0);
  for (const text of hidden) expect(screen.queryByText(text)).toBeNull();
});

test('the photo hides the way to pay until it is closed', async () => {
  const answers = { [RIDES]: [record(), record(vehicle)], [PHOTO]: { link: 'https://web.example/photo' } };
  // The number comes as text, as from a link, and still finds the ride. Of the two rides numbered
  // 12, the type picks the vehicle.
  await openDetails({ rentalLogId: '12', machineType: 'VEHICLE' }, answers);
  // Photos are numbered like their rides.
  expect(readEntry(useRentalPhoto.key('VEHICLE', 12))).toBe('https://web.example/photo');
  await press('點我查看');
  expect(screen.getByLabelText('還車照片')).toBeOnTheScreen();
  expect(screen.queryByText('開始結帳')).toBeNull();
  // Index -1 is the closed sheet. Closing clears the flag that kept the footer empty.
  testSheet.drag(-1);
  expect(screen.getByText('開始結帳')).toBeOnTheScreen();
});

test('a problem with the ride is reported', async () => {
  const { moves } = await openDetails({ rentalLogId: 12 }, { [RIDES]: [record()] });
  await press('回報騎乘問題');
  expect(moves).toEqual([[S.QUESTION_REPORT_SCREEN, { questionParams: {}, aboutRentalLog: true }]]);
});

test('a ride that still runs can’t be paid', async () => {
  const running = record({ ...vehicle, lastRentalEndedAt: null });
  // No type is given here, so the number alone finds the vehicle ride.
  await openDetails({ rentalLogId: 12 }, { [RIDES]: [running] });
  // The plate shows that the ride is on the page, so the missing button isn't just a page that
  // still waits.
  expect(screen.getByText('RM-0007')).toBeOnTheScreen();
  expect(screen.queryByText('開始結帳')).toBeNull();
});

test('a ride that nobody knows', async () => {
  // The rides are known and none has this number. The page says so and offers a way back instead
  // of waiting on.
  await openDetails({ rentalLogId: 99 }, { [RIDES]: [record()] });
  expect(screen.getByText('尚無資訊')).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: '返回' })).toBeOnTheScreen();
});
