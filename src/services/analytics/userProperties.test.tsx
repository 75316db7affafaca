/*
 * Checks the functions that turn records into properties, then the hook that collects and sends
 * them. The table calls the functions directly with small records and a fixed time. The last two
 * tests mount the hook in an empty component, let a fake service answer its requests and move fake
 * time forward. That way the order of the requests and the properties that reach the analytics
 * client can be compared with what is expected.
 */
import { act, render } from '@testing-library/react-native';
import { queryClient } from '@/api/queryClient';
import type { PlanWithContracts } from '@/models/records/contract';
import { createAnalytics } from '@/platform/analytics';
import { requestPositionPermission, takePosition } from '@/platform/position';
import { useLoadingStore } from '@/stores/loadingStore';
import { StoreCleanerInvoker } from '@/stores/storeCleaner';
import { transformUserInstance } from '@/stores/userStore';
import { fakeService } from '@/testing/fakeService';
import { pass } from '@/testing/time';
import {
  contractProperties,
  couponProperties,
  missionProperties,
  passportProperties,
  positionProperties,
  rideProperties,
  surveyProperties,
} from './userProperties';
import { useUserProperties } from './useUserProperties';

jest.mock('@/platform/analytics', () => {
  // The client is made once, outside createAnalytics, so the mocks a test gets by calling it are
  // the same ones the hook's service writes to.
  const client = { setUserId: jest.fn(), track: jest.fn(), identify: jest.fn() };
  return { createAnalytics: () => client };
});
jest.mock('@/platform/position', () => ({
  // Without permission the position group skips its fetch, which the takePosition check further
  // down relies on.
  hasPositionPermission: async () => false,
  requestPositionPermission: jest.fn(),
  takePosition: jest.fn(),
}));
// The hook counts provisional as granted, just like authorised.
jest.mock('@/platform/reminders', () => ({ getAuthorisation: async () => 'provisional' }));
jest.mock('@/platform/storeVersion', () => ({ getInstalledVersion: () => '3.2.1' }));
// No bundle means no label, so bundleVersion is undefined and never sent. The exact match on a
// visitor's properties depends on that.
jest.mock('@/platform/updates', () => ({ getRunningBundle: () => null }));

const ride = (at: string) => ({ lastRentalStartedAt: new Date(at) });
/**
 * Contract ids are ten times the plan's: plan 1 sells contract 10, plan 2 sells contract 20. The
 * cast allows for the fields left out.
 */
const plan = (id: number, isHourly: boolean) =>
  ({ id, details: { isHourly }, contracts: [{ id: id * 10 }] }) as unknown as PlanWithContracts;
const CATALOGUE = [plan(1, true), plan(2, false)];
const mission = (missionId: number, startDate = '2024-05-01', endDate = '2024-06-01') => ({
  missionId,
  startDate,
  endDate,
});
const NOW = new Date('2024-05-20');

// For the rides, May 11 is the older start although it is listed second: ten days after May 1, so
// one full week and no full month. Contract 10 is held twice and counts twice, while contractId is
// 20, the first active one. Of the coupons only log 1 was paid with cash. Mission 3 appears twice
// but counts once, and neither of its periods contains May 20, so only 5 is listed as running.
test.each([
  [
    'the first ride is the oldest',
    rideProperties('2024-05-01', [ride('2024-06-30T12:00'), ride('2024-05-11T23:00')]),
    { cohortDay: 10, cohortWeek: 1, cohortMonth: 0, rentCount: 2 },
  ],
  ['no rides', rideProperties(null), { cohortDay: 0, cohortWeek: 0, cohortMonth: 0, rentCount: 0 }],
  [
    'contracts',
    contractProperties(CATALOGUE, [
      { contractId: 10, isActive: false },
      { contractId: 20, isActive: true },
      { contractId: 10, isActive: true },
    ]),
    { passContractCount: 2, longtermContractCount: 1, contractId: 20 },
  ],
  [
    'coupons',
    couponProperties(
      [
        { transactionLogId: 1, isApplied: true, appliedCategory: 'SCOOTER', appliedType: 'Ride' },
        { transactionLogId: 2, isApplied: false, appliedCategory: 'SCOOTER', appliedType: 'Ride' },
        { transactionLogId: null, isApplied: true, appliedCategory: 'CONTRACT', appliedType: 'Purchase' },
      ],
      [
        { id: 1, cash: 30 },
        { id: 2, cash: 0 },
      ],
    ),
    { purchaseCouponCount: 1, rentCouponUsageCount: 1, contractCouponUsageCount: 1 },
  ],
  [
    'missions',
    missionProperties([mission(3, '2024-01-01', '2024-02-01'), mission(3, '2024-06-01'), mission(5)], NOW),
    { missionCount: 2, missionIds: '5' },
  ],
  ['a mission without an end', missionProperties([mission(3), mission(5, '2024-05-01', '')], NOW), { missionCount: 2 }],
  [
    'the survey',
    surveyProperties({ REGISTER_PROCESS: { permission: true, usage: true, usageSurvey: { userType: 'TOURIST' } } }),
    { userType: 'visitor' },
  ],
  [
    'a pass that was not chosen',
    passportProperties({ approved: true, selected: false, applicationForm: '{"school":"NDHU"}' }),
    { passportSchool: null },
  ],
  ['no position', positionProperties(undefined, { NDHU: { lat: 23, lng: 121 } as never }), { gpsSchool: null }],
  ['no locations', positionProperties({ latitude: 23, longitude: 121 }), { gpsSchool: null }],
])('%s', (_, properties, expected) => {
  // toEqual treats an undefined value like a missing key, as the hook does when it sends. A null
  // has to match, because null is sent.
  expect(properties).toEqual(expected);
});

test('what makes no sense is not guessed at', () => {
  // With no rides a missing registration date is harmless, as nothing is measured; with one ride
  // there is no day to count from.
  expect(() => rideProperties(null, [ride('2024-05-11')])).toThrow();
  expect(() => contractProperties(CATALOGUE, [{ contractId: 99, isActive: true }])).toThrow();
});

function Root() {
  useUserProperties();
  return null;
}

jest.useFakeTimers();
/** Every group has had its turn. */
const LONG_MS = 20_000;
const signIn = (accountId: number) => act(async () => transformUserInstance('auth')({ accountId, accessToken: 'x' }));

test("a rider's properties are neither taken over by the next one nor asked of a visitor", async () => {
  const { setUserId, identify } = jest.mocked(createAnalytics('', ''));
  const sent: [user: string, properties: object][] = [];
  jest.mocked(identify).mockImplementation((properties) => {
    // Notes the user id set last before each call, to show under whose name the properties went
    // out. Before any id is set it is an empty text.
    sent.push([jest.mocked(setUserId).mock.lastCall?.[0] ?? '', properties]);
  });
  const answers: Record<string, unknown> = {
    'GET accounts/get-user-profile': { id: 7, createdAt: '2024-05-01T00:00:00.000Z' },
    'GET user-flexible-mission/get-self': [mission(3)],
    'GET account-apply/self-apply': [],
    'GET user-contracts/self': new Error('BUSY'),
    'GET rental-logs/get-rental-logs-by-account': new Error('BUSY'),
  };
  const { requests } = fakeService(answers);

  await render(<Root />);
  await pass(LONG_MS);
  expect(requests).toEqual([]);
  // Both phone properties are expected in one call, although the hook identifies them one by one.
  expect(sent.at(-1)).toEqual(['', { pushPermission: 'granted', storeVersion: '3.2.1' }]);

  await signIn(7);
  await pass(LONG_MS);
  expect(sent.at(-1)).toEqual(['7', expect.objectContaining({ missionCount: 1, pushPermission: 'granted' })]);

  // Signs the first rider out: the cached replies and the stores are emptied before the next one
  // signs in.
  await act(async () => {
    queryClient.clear();
    StoreCleanerInvoker.clear();
  });
  // The next rider's missions never come.
  answers['GET accounts/get-user-profile'] = { id: 8, createdAt: '2024-05-02T00:00:00.000Z' };
  // The groups run one after the other, so the second rider's run stops here for good. A
  // missionCount under user 8 could then only be left over from user 7.
  answers['GET user-flexible-mission/get-self'] = () => new Promise(() => {});
  await signIn(8);
  await pass(LONG_MS);
  const ofNext = sent.filter(([user]) => user === '8').map(([, properties]) => properties);
  expect(ofNext.at(-1)).toMatchObject({ createdAt: '2024-05-02T00:00:00.000Z', storeVersion: '3.2.1' });
  expect(ofNext.some((properties) => 'missionCount' in properties)).toBe(false);
  expect(requestPositionPermission).not.toHaveBeenCalled();
  expect(takePosition).not.toHaveBeenCalled();
});

test('what no rider looks at is asked for when nobody waits any more, the long history last', async () => {
  const { requests } = fakeService({ 'GET accounts/get-user-profile': { id: 7 } });
  const calls = () => requests.map(({ call }) => call);
  const wait = (isOn: boolean) => act(async () => useLoadingStore.getState().setLoadingState(1, isOn));
  await wait(true);
  await render(<Root />);
  await signIn(7);
  await pass(LONG_MS);
  expect(calls()).toEqual(['GET accounts/get-user-profile']);

  await wait(false);
  // Long enough for the first group to be asked for, but too short for the second, the coupons.
  await pass(1500);
  expect(calls()).toContain('GET user-contracts/self');
  // Somebody waits again between two groups. The hook awaits its turn before each group, not just
  // before the first, so the coupons have to hold back.
  await wait(true);
  await pass(LONG_MS);
  expect(calls()).not.toContain('GET user-coupons/self');
  await wait(false);
  await pass(LONG_MS);
  expect(calls().at(-1)).toBe('GET rental-logs/get-rental-logs-by-account');
});
