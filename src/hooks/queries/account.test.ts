/*
 * Checks the account queries and their neighbours for bills, locations, notices, payments and
 * coupons against a faked service. Each test sets the replies by method and path, loads through a
 * hook or its `fetch`, and looks at what comes back, at the user store or at the requests sent.
 * Much of it is about replies that are odd: empty bodies, refusals, null rows, broken JSON and
 * answers that arrive out of order.
 */
import { act, renderHook } from '@testing-library/react-native';
import { writeEntry } from '@/api/queryClient';
import { takePosition } from '@/platform/position';
import { storage } from '@/platform/storage';
import { transformUserInstance, useUserStore } from '@/stores/userStore';
import { fakeService } from '@/testing/fakeService';
import { settle } from '@/testing/time';
import { useAccountTransactionLogs, useUserCreditCard, useUserProfile, useUserUnpaidBill } from './account';
import { useBill, useEstimateBill } from './bills';
import { useGeoLocation, useIsUserToBeDeterminedArea, useMapRegions, useWarningSection } from './locations';
import { getFinalAnnouncement, getRunningFines, useAnnouncements, usePersonalPushNotifications } from './notices';
import { useSelfPaymentRecord } from './payments';
import { useUserCoupons } from './rewards';
import { useUserMissionsMeta } from './userMeta';

// No position is to be had unless a test says otherwise. A bill is still asked for then, with
// zeros as its place.
jest.mock('@/platform/position', () => ({ takePosition: jest.fn(() => Promise.reject(new Error('no position'))) }));

const user = () => useUserStore.getState().user;

test('cards and debts reach the user also without a reader', async () => {
  fakeService({
    'GET transaction-logs/get-card': [{ id: 4, isValid: true }],
    'GET accounts/has-unpaid-bills': { hasUnpaidScooterRideResult: { datas: [], hasUnpaidScooterRide: true } },
  });
  // No hook is rendered here, so the store can only have been filled by the patch that runs with
  // the load itself.
  await useUserCreditCard.fetch();
  await useUserUnpaidBill.fetch();
  expect(user().userCards).toMatchObject([{ id: 4 }]);
  expect(user().alreadyPaidAllScooterRideInAllAccount).toBe(false);
  // The reply says nothing about vehicles, and a missing result counts as paid.
  expect(user().alreadyPaidAllVehicleRideInAllAccount).toBe(true);
});

test('the profile joins the user without undoing what came while it was loading', async () => {
  fakeService({
    'GET accounts/get-user-profile': () => {
      // The cards are written while the profile request is still open. The profile's reply has no
      // cards, so a patch that replaced the whole user would lose them.
      transformUserInstance('userCards')([{ id: 4, accountId: 1, cardType: 1, lastFour: '1111', isValid: true }]);
      return { id: 1, username: 'Rider' };
    },
  });
  renderHook(() => useUserProfile(1));
  await settle();
  expect(user()).toMatchObject({ id: 1, username: 'Rider', userCards: [{ id: 4 }] });
});

// The default for the options holds only when none are given. An empty object replaces it,
// `enabled` is then undefined, and nothing is loaded; without an account id nothing is loaded
// either.
test.each([
  [1, undefined, 1],
  [1, {}, 0],
  [null, undefined, 0],
])('the profile of account %p with options %p is loaded %i times', async (accountId, options, times) => {
  const { requests } = fakeService();
  renderHook(() => useUserProfile(accountId, options));
  await settle();
  expect(requests).toHaveLength(times);
});

// A second attempt would make the rider wait through another full time-out, so a failed position
// goes straight to the caller.
test('a position that did not come is not waited for again', async () => {
  jest.mocked(takePosition).mockClear().mockRejectedValue({ code: 3, message: 'no fix in time' });
  await expect(useGeoLocation.fetch()).rejects.toThrow('no fix in time');
  expect(takePosition).toHaveBeenCalledTimes(1);
});

// One null among the rows must not cost the rider the whole list: [null, row] gives [row].
test('a row that is missing leaves the others', async () => {
  const row = { id: 1, createdAt: '2024-01-01' };
  fakeService({ 'GET notifications/self-notification-list': [null, row] });
  expect(await usePersonalPushNotifications.fetch()).toEqual([row]);
});

// Both replies must reject. An empty list in their place would look like a true answer, and the
// caller could not tell it from a rider without entries.
test.each([
  ['a refusal', { error: 'BUSY' }],
  ['an empty reply', ''],
])('%s in place of a list doesn’t say that there is nothing', async (_, reply) => {
  fakeService({ 'GET user-meta/get-self': reply });
  await expect(useUserMissionsMeta.fetch(1)).rejects.toThrow();
});

// Here the empty body is a regular answer and gives an empty list, unlike the missions above,
// where it is a failure.
test('where there are no notifications no body comes', async () => {
  fakeService({ 'GET notifications/self-notification-list': '' });
  expect(await usePersonalPushNotifications.fetch()).toEqual([]);
});

// The same rows go to both queries. By date they run 2 (March), 3 (February), 1 (January); the
// notifications also leave out row 2 because of its tag.
test('lists come newest first', async () => {
  const rows = [
    { id: 1, createdAt: '2024-01-01' },
    { id: 2, createdAt: '2024-03-01', tag: 'efence_return' },
    { id: 3, createdAt: '2024-02-01' },
  ];
  fakeService({
    'GET transaction-logs/get-transaction-logs-by-account': rows,
    'GET notifications/self-notification-list': rows,
  });
  expect((await useAccountTransactionLogs.fetch()).map(({ id }) => id)).toEqual([2, 3, 1]);
  expect((await usePersonalPushNotifications.fetch()).map(({ id }) => id)).toEqual([3, 1]);
});

test('one failed reload does not empty the wallet', async () => {
  const { answers } = fakeService({ 'GET coupons': [{ id: 5 }], 'GET user-coupons/self': [{ id: 1, couponId: 5 }] });
  const wallet = [{ id: 1, couponId: 5, coupon: { id: 5 } }];
  expect(await useUserCoupons.fetch()).toEqual(wallet);
  // Only the list of coupons fails, while the rider's own rows still arrive. Each must keep the
  // coupon that was joined to it by the first load.
  answers['GET coupons'] = new Error('DOWN');
  expect(await useUserCoupons.fetch()).toEqual(wallet);
});

// The last row never reaches the service: a device type without a machine type gives null before
// any request is made, whatever the reply would have been.
test.each([
  ['c5', { rentalCost: 12 }, { rentalCost: 12 }],
  ['c5', { error: 'NO_RENTAL_LOG' }, null],
  ['unknown', { rentalCost: 12 }, null],
])('the estimate for a %s that answers %j', async (deviceType, answer, expected) => {
  fakeService({ 'GET scooters-infos/estimate-bill': answer });
  expect(await useEstimateBill.fetch({ deviceType })).toEqual(expected);
});

test("the bill is that of the coupon chosen last, however late the other's comes", async () => {
  // With a bill already in the entry, both loads below are reloads, which is the case where a
  // newer one has to replace the running one.
  writeEntry(['bill'], { rentalCost: 0 });
  // Holds the open requests in the order they were sent: index 0 is for coupon 1, index 1 for
  // coupon 2.
  const replies: ((bill: object) => void)[] = [];
  const bill = (rentalCost: number) => ({ scooterRentalLogId: 5, rentalCost });
  fakeService({ 'GET scooters-infos/bill': () => new Promise((resolve) => replies.push(resolve)) });
  // `disabled` stops the hook from loading by itself, so the two refetches are the only requests.
  const { result, rerender } = renderHook(
    ({ userCouponId }: { userCouponId: number }) => useBill('SCOOTER', { disabled: true, userCouponId }),
    {
      initialProps: { userCouponId: 1 },
    },
  );
  // The promise is not awaited, since the reply comes only further down and the test would hang.
  await act(async () => void result.current.refetch());
  rerender({ userCouponId: 2 });
  await act(async () => void result.current.refetch());
  // Coupon 2 is answered first and coupon 1 after it. Both bills share one entry, so the late one
  // would overwrite the right one if its load were still listened to.
  await act(async () => replies[1]?.(bill(2)));
  await act(async () => replies[0]?.(bill(1)));
  expect(result.current.data).toEqual(bill(2));
});

test('a payment is looked up by the id that the device keeps', async () => {
  const { requests } = fakeService({ 'GET payment-records/self/T1': { id: 1 } });
  // The argument names the place in the device's storage, not the payment. With nothing stored
  // there is no id to ask for, hence null and no request.
  expect(await useSelfPaymentRecord.fetch('LINE_PAY_TRADE_ID')).toBeNull();
  expect(requests).toEqual([]);
  await storage.setItem('LINE_PAY_TRADE_ID', 'T1');
  expect(await useSelfPaymentRecord.fetch('LINE_PAY_TRADE_ID')).toEqual({ id: 1 });
});

describe('a location', () => {
  // One stored value serves two readers: '1' marks the area as to be determined, while a JSON list
  // holds the warning sections. Undefined stands for a location without a row.
  test.each([
    ['1', true, []],
    ['0', false, []],
    ['[{"name":"crossing"}]', false, [{ name: 'crossing' }]],
    [undefined, false, []],
  ])('with the row %p', async (metaValue, isToBeDetermined, sections) => {
    // The hooks are given a name, but the second path needs an id. Only 9, the id of 'campus', has
    // a reply, so the lookup by name is tested too.
    fakeService({
      'GET location/custom-nest-query': [
        { id: 8, name: 'another' },
        { id: 9, name: 'campus' },
      ],
      'GET location-meta/find-by-location-id-and-key-for-user/9/': metaValue ? [{ metaValue }] : [],
    });
    const { result } = renderHook(() => [useIsUserToBeDeterminedArea('campus'), useWarningSection('campus')] as const);
    await settle();
    expect(result.current[0].isUserToBeDeterminedArea).toBe(isToBeDetermined);
    if (metaValue !== '1' && metaValue !== '0') expect(result.current[1].data).toEqual(sections);
  });

  // Name 'a' comes twice and the later row wins; its pairs are read as latitude, then longitude.
  // The row that can't be parsed leaves 'b' with an empty list instead of failing the load.
  test('has its last polygons on the map, and a broken row stops nothing', async () => {
    const region = (name: string, metaValue: string) => ({ name, metaValue });
    fakeService({
      'GET location-meta/cache/efence-display-ranges': [
        region('a', '[[[1,2]]]'),
        region('a', '[[[3,4],[5,6]]]'),
        region('b', 'broken'),
      ],
    });
    expect(await useMapRegions.fetch()).toEqual({
      a: [
        [
          { latitude: 3, longitude: 4 },
          { latitude: 5, longitude: 6 },
        ],
      ],
      b: [],
    });
  });
});

describe('at noon', () => {
  const noon = new Date('2024-05-05T12:00:00Z');
  const time = (clock: string) => `2024-05-05T${clock}Z`;

  test('announcements are up between their times, newest first', () => {
    const row = (id: number, startAt: string, endAt: string) =>
      ({ id, title: '', announcementType: 'safe', startAt: time(startAt), endAt: time(endAt) }) as const;
    // Both ends are exclusive: row 4 ends at noon sharp and row 5 starts then, and neither is up.
    // Rows 1 and 2 start within the same second, 0.8 seconds apart, and the later one comes first.
    const rows = [
      row(1, '10:00:00.900', '13:00:00'),
      row(2, '10:00:00.100', '13:00:00'),
      row(3, '11:00:00', '13:00:00'),
      row(4, '10:00:00', '12:00:00'),
      row(5, '12:00:00', '13:00:00'),
    ];
    expect(getFinalAnnouncement(rows, noon).map(({ id }) => id)).toEqual([3, 1, 2]);
    expect(getFinalAnnouncement(null)).toEqual([]);
  });

  test('fines run that can be paid, or have been', () => {
    const fine = {
      id: 1,
      type: 'suspended',
      fine: 100,
      isRevoked: false,
      isSatisfied: true,
      startingTime: time('11:00:00'),
      endTime: time('13:00:00'),
    };
    // Each variant spoils one property of a fine that would otherwise run: no amount, another
    // type, revoked, or ended at noon sharp. A satisfied fine stays in the list and is marked as
    // paid.
    const others = [{ fine: 0 }, { type: 'other' }, { isRevoked: true }, { endTime: time('12:00:00') }];
    const rows = [fine, ...others.map((change) => ({ ...fine, ...change }))];
    expect(getRunningFines(rows, noon)).toEqual([{ ...fine, isPaid: true }]);
  });
});

// A type that the app doesn't know must still be shown, so 'new' becomes 'temporary' while 'safe'
// stays as it is.
test('an announcement of an unknown type is a temporary one', async () => {
  const row = { startAt: '2000-01-01', endAt: '2999-01-01' };
  fakeService({
    'GET announcements': [
      { ...row, announcementType: 'new' },
      { ...row, announcementType: 'safe' },
    ],
  });
  expect((await useAnnouncements.fetch()).map(({ announcementType }) => announcementType)).toEqual([
    'temporary',
    'safe',
  ]);
});
