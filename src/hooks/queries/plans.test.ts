/*
 * Runs the contract, rate and ride-plan queries against a faked service, whose answers are keyed
 * by method and path and whose list of requests shows what was asked. Some tests fetch a query
 * directly, others render a hook and wait for it to settle. What a query takes from elsewhere,
 * such as the stations, the booked scooter or the running contract, is written into the cache or
 * the store first. Results are checked both in what a query returns and in what it leaves in the
 * ride-plan store.
 */
import { act, renderHook } from '@testing-library/react-native';
import { writeEntry } from '@/api/queryClient';
import { useRidePlanStoreWithEffectContract } from '@/hooks/plan/useRidePlanStoreWithEffectContract';
import { useUserContractRefundable } from '@/hooks/plan/useUserContractRefundable';
import { Scooter } from '@/models/machine';
import { UserContract } from '@/models/userContract';
import { useRidePlanStore } from '@/stores/ridePlanStore';
import { transformUserInstance } from '@/stores/userStore';
import { fakeService, refusal } from '@/testing/fakeService';
import { settle } from '@/testing/time';
import { useEffectContract } from './effectContract';
import { useCanPurchaseContract, useContractLiquidatedDamages, useStationRidePlan, useUserContracts } from './plans';

/** One for all tests: the app asks for it at most every ten minutes. */
const catalogue = [
  { id: 5, itemId: 1, details: '{}' },
  { id: 6, itemId: 2, details: '{}' },
];

// Contract 7 is not in the catalogue: the rider's contract stays in the list, with its contract
// undefined, instead of being dropped.
test("the rider's contracts come with their place in the catalogue", async () => {
  fakeService({
    'GET user-contracts/self': [
      { id: 1, contractId: 5 },
      { id: 2, contractId: 7 },
    ],
    'GET contracts': catalogue,
  });
  expect(await useUserContracts.fetch()).toEqual([
    { id: 1, contractId: 5, contract: catalogue[0] },
    { id: 2, contractId: 7, contract: undefined },
  ]);
});

/**
 * Cut down to two fields, so that toEqual can check the whole result.
 */
function useShownDamages(id: number | null) {
  const { data, isError } = useContractLiquidatedDamages(id);
  return { data, isError };
}

test('what ending a contract costs is never told of another, and not asked without one', async () => {
  const { answers, requests } = fakeService({ 'GET user-contracts/breach/1': { liquidatedDamages: 300 } });
  const { result, rerender } = renderHook(useShownDamages, { initialProps: null as number | null });
  await settle();
  // A null id keeps the query from running, so not even a failed request may show up here.
  expect(requests).toEqual([]);
  rerender(1);
  await settle();
  expect(result.current.data).toBe(300);
  // The second contract is refused after the first one's 300 was shown. That amount must vanish,
  // not stand in for the missing answer.
  answers['GET user-contracts/breach/2'] = refusal('BUSY');
  rerender(2);
  await settle();
  expect(result.current).toEqual({ data: undefined, isError: true });
});

// Undefined means that nobody knows yet; false would already be an answer. The hook offers onRetry
// only in that state. Once the rides are known to be none, the contract created just now is
// refundable.
test('whether a refund is possible is not told while the rides are unknown', async () => {
  const createdAt = new Date().toISOString();
  useRidePlanStore.setState({ runningUserContract: new UserContract({ id: 4, createdAt }) });
  // Rides are joined with their stations, so these are put in place before the rides are asked
  // for.
  writeEntry(['stations'], { scooterStations: [{ id: 1 }] });
  const RIDES = 'GET rental-logs/get-rental-logs-by-account';
  const { answers } = fakeService({ [RIDES]: refusal('BUSY') });
  const { result, unmount } = renderHook(() => useUserContractRefundable());
  await settle();
  expect(result.current).toEqual({ isRefundable: undefined, onRetry: expect.any(Function) });
  unmount();
  answers[RIDES] = [];
  const { result: next } = renderHook(() => useUserContractRefundable());
  await settle();
  expect(next.current).toEqual({ isRefundable: true });
});

/**
 * Both refusals below share this and differ only in their reasons.
 */
const refused = { canPurchase: false, purchaseRecords: { a: { count: 1, email: 'a@b.c' } } };

// The last column is what the error carries, or null where the purchase is allowed. The limit is
// found anywhere among the reasons, here in second place, and then only the code and the purchase
// records are passed on. For other reasons the whole answer is.
test.each([
  ['allowed', { canPurchase: true }, null],
  [
    'over the limit, whatever else',
    { ...refused, reasons: ['OTHER', 'OVER_PURCHASE_LIMIT'] },
    { error: 'OVER_PURCHASE_LIMIT', purchaseRecords: refused.purchaseRecords },
  ],
  ['refused', { ...refused, reasons: ['OTHER'] }, { ...refused, reasons: ['OTHER'] }],
])('a purchase that is %s', async (_, answer, data) => {
  fakeService({ 'GET contracts/can-purchase/5': answer });
  const outcome = useCanPurchaseContract.fetch(5);
  await (data ? expect(outcome).rejects.toMatchObject({ data }) : expect(outcome).resolves.toEqual(answer));
});

describe('the rates of a station', () => {
  const at7 = { scooterRentalStationId: 7 };
  // Only the minimum price differs, so it tells which rate was used: 10 is the station's, 20 the
  // basic one, 30 that of plan 3.
  const rate = (minPrice: number) => ({ minMinute: 5, minPrice, normalRate: 2 });
  const possibleRidePlan = { ridePlan: rate(10), ridePlanStat: { isFromRentalStation: true } };
  const answers = {
    'GET scooters-infos/get-possible-ride-plan/7': {
      possibleRidePlan,
      basicRidePlan: rate(20),
      scooterModelRidePlan: { c5: 3 },
    },
    'GET ride-plans': [{ id: 3, ...rate(30) }],
  };
  // Writes the booking each time, null included, so that a scooter booked in one case doesn't
  // count in the next. The stations must be there before the fetch: where a model has a rate of
  // its own, a station that isn't loaded makes the query throw.
  const setMachines = (models: string[], booked: Scooter | null = null) => {
    const scootersInfo = models.map((VehicleModel) => new Scooter({ VehicleModel, ...at7 }));
    writeEntry(['stations'], { scooterStations: [{ id: 7, scootersInfo }], vehicleStations: [] });
    writeEntry(['machine', 'booking'], booked);
  };
  const modelRates = async () =>
    (await useStationRidePlan.fetch('SCOOTER', 7)).vehicleModelRidePlans.map((intro) => [
      intro.vehicleType,
      intro.ridePlan.minPrice,
      intro.type,
    ]);

  // Two c5 scooters give one row. The c5 is mapped to plan 3 and costs 30; the wgt has no plan of
  // its own and takes the station's 10, but is listed beside the c5 under the same label. Alone,
  // the wgt gives an empty list, since no model there has its own rate. A booked scooter is added
  // only if it belongs to station 7.
  test.each([
    ['a model with a rate of its own', ['c5', 'c5'], null, [['c5', 30, '車種優惠']]],
    [
      'beside one without',
      ['wgt', 'c5'],
      null,
      [
        ['wgt', 10, '車種優惠'],
        ['c5', 30, '車種優惠'],
      ],
    ],
    ['the booked scooter counts', [], new Scooter({ VehicleModel: 'c5', ...at7 }), [['c5', 30, '車種優惠']]],
    ['one booked elsewhere does not', [], new Scooter({ VehicleModel: 'c5', scooterRentalStationId: 8 }), []],
    ['no model with a rate of its own', ['wgt'], null, []],
  ])('%s', async (_, models, booked, expected) => {
    fakeService(answers);
    setMachines(models, booked);
    expect(await modelRates()).toEqual(expected);
  });

  test('are those of the station and the basic ones; e-motorbike stations have none', async () => {
    fakeService(answers);
    setMachines([]);
    const { ridePlan, basicRidePlan } = await useStationRidePlan.fetch('SCOOTER', 7);
    expect([ridePlan.ridePlan.minPrice, ridePlan.type, basicRidePlan.ridePlan.minPrice]).toEqual([10, '站點優惠', 20]);

    // Number 7 can be a station of either kind, so without the machine type in the key one would
    // be shown the other's rates.
    expect(useStationRidePlan.key('VEHICLE', 7)).not.toEqual(useStationRidePlan.key('SCOOTER', 7));
    // For e-motorbikes the model rates are empty before stations or plans are looked at.
    expect(await useStationRidePlan.fetch('VEHICLE', 7)).toMatchObject({
      ridePlan: { billingIntro: '' },
      vehicleModelRidePlans: [],
    });
  });
});

test('a component that reads the ride-plan store has it filled, for a rider who is signed in', async () => {
  const { requests } = fakeService({
    'GET contracts': catalogue,
    'GET user-contracts/take-self-effect': { activeUserContract: [] },
  });
  const { result } = renderHook(() => useRidePlanStoreWithEffectContract((state) => state.isAlreadyTakenRidePlanInfo));
  // An empty act lets effects and pending promises run, so the empty list of requests means that a
  // visitor causes none.
  await act(async () => {});
  expect([result.current, requests]).toEqual([false, []]);
  // Signing in is all that changes: the mounted component must then have the store filled without
  // being rendered anew by the test.
  await act(async () => transformUserInstance()({ id: 1 }));
  await act(async () => {});
  expect(result.current).toBe(true);
});

describe('the ride-plan store', () => {
  // The start time sits inside a JSON text, and the order of contracts depends on it.
  const bought = (id: number, contractId: number, startTime: string) => ({
    id,
    contractId,
    isActive: true,
    details: JSON.stringify({ startTime }),
  });
  const running = bought(1, 5, '2024-01-01');
  const next = bought(2, 6, '2024-02-01');
  const activatedUserRidePlan = { id: 9, ridePlan: { actualPayPrice: 100, details: '{"deprecated":true}' } };

  // After the reply come the status, the running id, the next id and whether the next plan is an
  // upgrade. Contract 3 started in 2023, before the running one, so it is not the next. The
  // running plan costs 100: a next one at 200 is an upgrade, one at 50 is not. Without an
  // allowance now, the next contract is stored, yet the status still speaks of the running one
  // alone.
  test.each([
    ['nothing runs', { activeUserContract: [next] }, 'NO_PLAN', null, null, true],
    [
      'nothing follows',
      {
        runningUserContract: [running],
        activeUserContract: [running, bought(3, 5, '2023-01-01')],
        activatedUserRidePlan,
      },
      'ONLY_RUNNING_CONTRACT',
      1,
      null,
      false,
    ],
    [
      'a dearer one follows',
      {
        runningUserContract: [running],
        activeUserContract: [running, next],
        activatedUserRidePlan,
        nextActivateRidePlan: { id: 2, actualPayPrice: 200 },
      },
      'HAS_NEXT_CONTRACT',
      1,
      2,
      true,
    ],
    [
      'a cheaper one follows',
      {
        runningUserContract: [running],
        activeUserContract: [running, next],
        activatedUserRidePlan,
        nextActivateRidePlan: { id: 2, actualPayPrice: 50 },
      },
      'HAS_NEXT_CONTRACT',
      1,
      2,
      false,
    ],
    [
      'one follows, without an allowance now',
      { runningUserContract: [running], activeUserContract: [next] },
      'ONLY_RUNNING_CONTRACT',
      1,
      2,
      false,
    ],
  ])('when %s', async (_, reply, status, runningId, nextId, isUpgrade) => {
    // Set beforehand, so that a false afterwards proves the fetch wrote it. When nothing runs, the
    // expected true is this very value, left untouched.
    useRidePlanStore.setState({ isExistNextUpgradeUserContract: true });
    fakeService({ 'GET user-contracts/take-self-effect': reply, 'GET contracts': catalogue });
    await useEffectContract.fetch();
    const state = useRidePlanStore.getState();
    expect(state).toMatchObject({
      status,
      isAlreadyTakenRidePlanInfo: true,
      isExistNextUpgradeUserContract: isUpgrade,
    });
    expect(state.runningUserContract?.id ?? null).toBe(runningId);
    // A null id stays null through the &&; otherwise the running contract is number 5, and the
    // next one, number 6, must carry the second catalogue entry.
    expect(state.runningUserContract?.contractId ?? null).toBe(runningId && 5);
    expect(state.nextRunUserContract?.id ?? null).toBe(nextId);
    expect(state.nextRunUserContract?.contract ?? null).toEqual(nextId && catalogue[1]);
  });
});

// Each of these arrives as a success. Taken for an answer, it would show a paying rider as one
// without a plan, so the fetch must fail and the store must not be marked as filled.
test.each([
  ['nothing at all', {}],
  ['no body', ''],
  ['a refusal', { error: 'BUSY' }],
])('%s in a successful reply doesn’t say that the rider has no plan', async (_, answer) => {
  fakeService({ 'GET contracts': catalogue, 'GET user-contracts/take-self-effect': answer });
  await expect(useEffectContract.fetch(true)).rejects.toThrow();
  expect(useRidePlanStore.getState().isAlreadyTakenRidePlanInfo).toBe(false);
});
