/*
 * Covers how a ride's pay status is chosen and how unpaid entries are sorted to the front. The
 * factory cases pass through one fixed contract and one user with two rides, so that the paid
 * mark, the old plan's period and a waiting return can each be seen to decide the result. The last
 * two tests take the plan-charged check and the sorting by themselves.
 */
import type { RidePlanRecord } from './records/plan';
import type { RentalLogFields } from './records/rentalLog';
import type { RideBill } from './records/rideBill';
import { RentalLog } from './rentalLog';
import { isChargedByPlan, rentalLogPayStatusFactory, sortByPayStatus } from './rentalLogPayStatus';
import { UserRidePlan } from './ridePlan';
import { User } from './user';
import { UserContract } from './userContract';
import { UserUnCheckoutChecker } from './userUnCheckoutChecker';

/**
 * Months count from 0, so 4 is May. The times are local ones.
 */
const day = (date: number, hour = 8) => new Date(2026, 4, date, hour);

type Ride = { id?: number; on?: number; isPaid?: boolean; bill?: RideBill; isVehicle?: boolean; isRunning?: boolean };
/**
 * By default an unpaid scooter ride on the 5th, from 8 to 9 o'clock. A vehicle ride gets a ModemID
 * in place of scootersInfoId, which is what sets its machine type apart from a scooter's.
 */
const ride = ({ id = 1, on = 5, isPaid = false, bill, isVehicle = false, isRunning = false }: Ride = {}) =>
  new RentalLog({
    id,
    isPaid,
    ...(isVehicle ? { ModemID: 'M1' } : { scootersInfoId: 7 }),
    bill: bill && JSON.stringify(bill),
    createdAt: day(on).toISOString(),
    lastRentalStartedAt: day(on),
    lastRentalEndedAt: isRunning ? null : day(on, 9),
  } as RentalLogFields);

/**
 * The empty object is enough: isChargedByPlan asks whether checkoutParams is there, not what it
 * holds.
 */
const settled = { checkoutParams: {} };
/**
 * The period ends on the 20th at 9, the very moment at which a ride made with `on: 20` ends. That
 * case pins down that ending on the bound is not inside the period.
 */
const duration = [day(1).toISOString(), day(20, 9).toISOString()];
const contract = new UserContract({
  details: JSON.stringify({ activateDatas: [{ idx: 0, isActivated: true, ridePlanDuration: duration }] }),
});
const plan = (deprecated: boolean) =>
  new UserRidePlan({ id: 3, ridePlan: { details: JSON.stringify({ deprecated }) } as RidePlanRecord });

// An old plan alone does not make a ride count as paid: it must also be settled and lie within the
// contract's period, which a running ride or one ending on the bound does not. The last three
// cases show that a waiting return turns the latest ride unpaid even if it is marked paid, and
// that id and machine type must both match for that.
test.each<[string, boolean, RentalLog, { waits?: boolean; plan?: UserRidePlan | null }]>([
  ['paid', true, ride({ isPaid: true }), {}],
  ['unpaid', false, ride(), {}],
  ['unpaid though settled, without an old plan', false, ride({ bill: settled }), { plan: plan(false) }],
  ['unpaid though settled, with its plan not known', false, ride({ bill: settled }), { plan: null }],
  ['settled under an old plan', true, ride({ bill: settled }), { plan: plan(true) }],
  ['not settled under an old plan', false, ride({ bill: {} }), { plan: plan(true) }],
  ['settled, but ended on the bound of the period', false, ride({ on: 20, bill: settled }), { plan: plan(true) }],
  ['still running under an old plan', false, ride({ bill: settled, isRunning: true }), { plan: plan(true) }],
  ['the latest, paid, while its return waits', false, ride({ id: 9, on: 9, isPaid: true }), { waits: true }],
  ['an older one while a return waits', true, ride({ id: 2, isPaid: true }), { waits: true }],
  [
    'an e-motorbike ride with the number of the latest',
    true,
    ride({ id: 9, isPaid: true, isVehicle: true }),
    { waits: true },
  ],
])('a ride: %s', (_, isPaid, log, { waits = false, plan: userRidePlan = null }) => {
  // The latest ride is number 9, on the 9th. The tested rides are separate objects, so they are
  // matched by id and machine type, not by identity.
  const user = new User({ rentalLogs: [ride({ id: 2 }), ride({ id: 9, on: 9 })] });
  const checker = new UserUnCheckoutChecker(waits ? {} : undefined);
  expect(rentalLogPayStatusFactory(log, user, checker, contract, userRidePlan).isPaid).toBe(isPaid);
});

// With no user the latest ride is undefined, its id equals no ride's id, and the status falls back
// to the paid mark.
test('without any rides known, none is the latest', () => {
  const status = rentalLogPayStatusFactory(ride({ isPaid: true }), null, new UserUnCheckoutChecker({}), null, null);
  expect(status.value).toBe('PAID');
});

test('only a ride that is settled and unpaid is left to its plan', () => {
  const left = [ride({ bill: settled }), ride({ bill: settled, isPaid: true }), ride({ bill: {} }), ride()];
  expect(left.map(isChargedByPlan)).toEqual([true, false, false, false]);
});

// Fines carry their own isPaid and createdAt, rides carry them nested, and both kinds are mixed by
// date. An undefined isPaid is not false, so `strange` is not among the unpaid, and having no date
// it counts as 0 and goes last. The final check makes sure that the given array keeps its order.
test('unpaid entries come first, then the newest', () => {
  const entry = (on: number, isPaid: boolean) => ({ originRentalLog: ride({ on }), payStatus: { isPaid } });
  const fine = (on: number, isPaid?: boolean) => ({ createdAt: day(on).toISOString(), isPaid });
  const paidRide = entry(3, true);
  const unpaidRide = entry(1, false);
  const [unpaidFine, paidFine, strange] = [fine(2, false), fine(4, true), { isPaid: undefined }];
  const given = [strange, paidRide, unpaidRide, unpaidFine, paidFine];
  expect(sortByPayStatus(given)).toEqual([unpaidFine, unpaidRide, paidFine, paidRide, strange]);
  expect(given[0]).toBe(strange);
});
