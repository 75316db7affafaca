/*
 * Tries the hooks that read the operator's options and the rider's own rows against a fake
 * service, whose replies are keyed by method and path. A test gives the replies, renders a hook,
 * lets the load settle and compares `data`. The `answers` object stays live, so a test can replace
 * a reply between the first load and a refetch. The checkout store outlives a single test and
 * takes part in what the payment method hook answers, so it is emptied before each one.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { fakeService } from '@/testing/fakeService';
import { settle } from '@/testing/time';
import type { ReadState } from './defineQuery';
import { useAdvertisements, useFlexibleMissions, useLocationSettings, useRavoOptions } from './options';
import {
  useOriginUserPaymentMethod,
  useUserCoreInfoMeta,
  useUserEnabledAutoReturn,
  useUserMissionsMeta,
  useUserMissionsMetaCreatedAt,
  useUserPaymentMeta,
  useUserPaymentMethod,
  useUserRentingMachineMeta,
} from './userMeta';

beforeEach(() => {
  useCheckoutContextStore.setState({ checkoutPaymentMethod: null });
});

test("the operator's settings survive a failed reload, and are read once", async () => {
  // Only one option is stored, so the missions show what a hook answers when the rows have come
  // but its own is missing.
  const { answers } = fakeService({
    'GET ravo-options': [{ name: 'location_settings', value: '{"hsinchu":{"lat":24}}' }],
  });
  const { result } = renderHook(() => [useLocationSettings(), useFlexibleMissions(), useRavoOptions()] as const);
  // Nothing has come yet: each hook answers its own empty value, not undefined.
  expect(result.current.map(({ data }) => data)).toEqual([{}, [], []]);
  await settle();
  const [locations, missions] = result.current.map(({ data }) => data);
  expect([locations, missions]).toEqual([{ hsinchu: { lat: 24 } }, []]);

  // An Error in place of a reply makes the request fail, here for a reload after a good first
  // load.
  answers['GET ravo-options'] = new Error('DOWN');
  await act(() => result.current[0].refetch());
  // `toBe` asks for the very same object: a failed reload must neither empty the settings nor
  // rebuild them.
  expect(result.current[0].data).toBe(locations);
  // A reader that mounts after the failure gets the kept settings too, and no error.
  expect(renderHook(() => useLocationSettings()).result.current).toMatchObject({ data: locations, isError: false });
});

// Only the bad part goes. The null place is dropped and "lake" stays; from
// `[null,"x",{"name":"a"}]` one advertisement is left; a value that is no list at all gives an
// empty list.
test.each([
  ['a place', useLocationSettings, '{"home":null,"lake":{"lat":24}}', { lake: { lat: 24 } }],
  ['an advertisement', useAdvertisements, '[null,"x",{"name":"a"}]', [{ name: 'a' }]],
  ['a list', useAdvertisements, '{"name":"a"}', []],
  ['a text in place of a list', useAdvertisements, '"soon"', []],
])('%s that is written wrongly is left out', async (_, useOption: () => ReadState<unknown>, value, expected) => {
  // Both options carry the same text, so one table serves both hooks and each finds its row.
  const names = ['location_settings', 'advertisements'];
  fakeService({ 'GET ravo-options': names.map((name) => ({ name, value })) });
  const { result } = renderHook(() => useOption());
  await settle();
  expect(result.current.data).toEqual(expected);
});

describe("the rider's own settings", () => {
  const row = (metaKey: string, metaValue: string | null) => ({ metaKey, metaValue, createdAt: '2024-01-01' });
  const rows = [
    row('renting_machine', '{"imei":"7"}'),
    row('core_info', '{"askedForNotificationPermission":true}'),
    row('missions', '[{"id":1}]'),
    row('payment_method', 'linePay'),
    row('auto_return_if_forget', '1'),
  ];

  // Each row names a hook, its value when the rows are there, and its value without its row.
  // `rows[3]` is the payment method row, which that hook hands out whole.
  test.each([
    ['the machine that waits for its payment', useUserRentingMachineMeta, { imei: '7' }, undefined],
    ['the missions', useUserMissionsMeta, [{ id: 1 }], []],
    ['the age of the missions', useUserMissionsMetaCreatedAt, '2024-01-01', undefined],
    ['the payment method', useUserPaymentMethod, 'linePay', 'creditCard'],
    ['the stored payment method', useOriginUserPaymentMethod, 'linePay', undefined],
    ['the row of the payment method', useUserPaymentMeta, rows[3], {}],
    ['the automatic return', useUserEnabledAutoReturn, true, false],
  ])('%s', async (_, useMeta: (accountId: number) => ReadState<unknown>, value, withoutRow) => {
    const { answers } = fakeService({ 'GET user-meta/get-self': rows });
    const { result } = renderHook(() => useMeta(1));
    // While nothing is loaded the answer is the same as for a missing row.
    expect(result.current.data).toEqual(withoutRow);
    await settle();
    expect(result.current.data).toEqual(value);
    // The rows disappear on the service. After the reload the hook has to fall back to its absent
    // value and may not hold on to the old one.
    answers['GET user-meta/get-self'] = [];
    await act(() => result.current.refetch());
    expect(result.current.data).toEqual(withoutRow);
  });

  // The text goes through `Number` and then `Boolean`: '0', '' and null become 0, 'yes' becomes
  // NaN, and all of these count as false.
  test.each(['0', '', null, 'yes'])('no automatic return for %p', async (value) => {
    fakeService({ 'GET user-meta/get-self': [row('auto_return_if_forget', value)] });
    expect(await useUserEnabledAutoReturn.fetch(1)).toBe(false);
  });

  test('a checkout in progress has its own payment method', async () => {
    fakeService({ 'GET user-meta/get-self': [row('payment_method', 'creditCard')] });
    const { result } = renderHook(() => [useUserPaymentMethod(1), useOriginUserPaymentMethod(1)] as const);
    await settle();
    // Chosen after the load, so the change can reach the hook only through the store. The stored
    // method beside it has to stay 'creditCard'.
    act(() => useCheckoutContextStore.setState({ checkoutPaymentMethod: 'linePay' }));
    expect(result.current.map(({ data }) => data)).toEqual(['linePay', 'creditCard']);
    // The service still answers 'creditCard' here; the refetch has to lay the checkout's choice
    // over what it loaded.
    await act(async () => expect((await result.current[0].refetch()).data).toBe('linePay'));
  });

  test('the core information loads by itself unless switched off', async () => {
    const { requests } = fakeService({ 'GET user-meta/get-self': rows });
    // `enabled: false` makes the hook pass null for the account, and without an account nothing
    // loads by itself.
    const { result } = renderHook(() => useUserCoreInfoMeta({ accountId: 1, options: { enabled: false } }));
    await settle();
    expect(requests).toEqual([]);
    expect(result.current.data).toEqual({});
    await act(async () => {
      // A refetch by hand loads even while the hook is switched off.
      expect((await result.current.refetch()).data).toEqual({ askedForNotificationPermission: true });
    });
  });
});
