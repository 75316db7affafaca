/*
 * Checks how the catalogue is put together from plans and contracts, which plans are on offer for
 * a type, and which contracts are sold at a position. The first test starts from records whose
 * details are JSON text; the others use a small builder of plans with parsed details. Results are
 * mostly compared by contract id, as a plan may survive a filter with only some of its contracts.
 */
import type { ContractDetails, PlanWithContracts } from '../records/contract';
import {
  filterRidePlanAndContractByRidePlanType,
  getPlansWithinContracts,
  offeredPlans,
  plansOfArea,
} from './offeredPlans';

test('the catalogue lists the plans that contracts sell, in the order of the contracts', () => {
  const contract = (id: number, itemId: number) => ({
    id,
    itemId,
    series: `series ${id}`,
    details: `{"topUp":[${id}]}`,
  });
  // The three plans have details as text, as null and not at all. The third is sold by no contract
  // and must not appear.
  const plans = [
    { id: 1, name: 'A', details: '{"isHourly":true}', description: '{"text":"a"}' },
    { id: 2, name: 'B', details: null },
    { id: 3, name: 'sold by nobody' },
  ];
  // Plan 2 leads because contract 10 names it first, although plan 1 comes first in `plans`. It
  // also takes its series from contract 10, not 12.
  expect(getPlansWithinContracts({ plans, contracts: [contract(10, 2), contract(11, 1), contract(12, 2)] })).toEqual([
    {
      ...plans[1],
      series: 'series 10',
      details: {},
      description: {},
      contracts: [
        { ...contract(10, 2), details: { topUp: [10] } },
        { ...contract(12, 2), details: { topUp: [12] } },
      ],
    },
    expect.objectContaining({ id: 1, details: { isHourly: true }, description: { text: 'a' } }),
  ]);
  // A contract for an unknown plan stops the whole catalogue instead of being left out.
  expect(() => getPlansWithinContracts({ plans, contracts: [contract(10, 4)] })).toThrow('plan 4');
});

/**
 * Integer keys are enumerated in ascending order, so the contracts are sorted by id however a test
 * writes them. `record` comes last and can replace any default.
 */
const plan = (id: number, contracts: Record<number, ContractDetails>, record: Partial<PlanWithContracts> = {}) =>
  ({
    id,
    planMinutes: 100,
    isActive: true,
    isVisible: true,
    details: {},
    contracts: Object.entries(contracts).map(([contractId, details]) => ({ id: Number(contractId), details })),
    ...record,
  }) as PlanWithContracts;

test('on offer is what is on sale, smallest first, each with its first offered contract', () => {
  const hidden = { descAttrs: { hidden: true } };
  // Plan 1 loses contracts 10 and 11 and is bought through 12, the first one left. Plan 3 has no
  // contract left, and plans 4 and 5 are not on sale.
  const plans = [
    plan(1, { 10: hidden, 11: { disabled: true }, 12: {}, 13: {} }, { planMinutes: 300 }),
    plan(2, { 20: {} }),
    plan(3, { 30: hidden }),
    plan(4, { 40: {} }, { isVisible: false }),
    plan(5, { 50: {} }, { isActive: false }),
    plan(6, { 60: {} }, { details: { isHourly: true } }),
    plan(7, { 70: {} }, { planMinutes: 50, details: { deprecated: true } }),
  ];
  const boughtOf = (type: string) => offeredPlans(plans, type).map(({ contractToBuy }) => contractToBuy.id);
  // Sorted by minutes: 50, 100, 300. The deprecated plan 7 still counts as monthly.
  expect(boughtOf('MONTHLY')).toEqual([70, 20, 12]);
  expect(boughtOf('HOURLY')).toEqual([60]);
  expect(filterRidePlanAndContractByRidePlanType(plans, 'NO_RIDE_PLAN')).toEqual([]);
});

describe('the plans of an area', () => {
  const plans = [plan(1, { 10: {}, 11: {} }), plan(2, { 20: {} })];
  // Has no `localRidePlanEffectiveRadius`; the last row uses it as it is, while `settings` adds
  // one.
  const far = { lat: 25, lng: 121.5, effectiveRadius: 1 };
  const settings = {
    campus: { lat: 24.8, lng: 121, effectiveRadius: 1, localRidePlanEffectiveRadius: 2 },
    island: { ...far, localRidePlanEffectiveRadius: 2 },
  };
  // An empty list and a missing one differ: `island` sells nothing, whereas an area without an
  // entry falls back to `default`.
  const mapping = { default: [20], campus: [11], island: [] };
  const atCampus = { latitude: 24.8, longitude: 121 };

  test.each([
    ['its own', atCampus, settings, mapping, [11]],
    ['none, where none are meant to be sold', { latitude: 25, longitude: 121.5 }, settings, mapping, []],
    ['the usual ones far from everywhere', { latitude: 23, longitude: 120 }, settings, mapping, [20]],
    ['the usual ones without a position', null, settings, mapping, [20]],
    ['the usual ones where the area has no list', atCampus, settings, { default: [20] }, [20]],
    ['none without a list at all', null, settings, {}, []],
    ['a location without a radius reaches everywhere', { latitude: 23, longitude: 120 }, { island: far }, mapping, []],
  ])('%s', (_, position, locations, sold, expected) => {
    const here = plansOfArea(plans, { position, settings: locations, mapping: sold as Record<string, number[]> });
    // Plan 1 also has contract 10, but at the campus only 11 may be left of it; plans without a
    // sold contract vanish.
    expect(here.flatMap(({ contracts }) => contracts.map(({ id }) => id))).toEqual(expected);
  });
});
