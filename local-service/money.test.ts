/** @jest-environment node */
import { startLocalService } from './server';
import { TestClient } from './testClient';

let service: Awaited<ReturnType<typeof startLocalService>>;
beforeAll(async () => {
  service = await startLocalService();
});
afterAll(() => service.close());
// Puts the real `Date.now` back, so that a clock set ahead doesn't reach the next test.
afterEach(() => jest.restoreAllMocks());

/** Each in a world of its own. */
let worlds = 0;
/**
 * The counter gives worlds named `money-1`, `money-2` and so on, so tests that sign in the same
 * rider don't see each other's charges.
 */
async function signedIn(name: string) {
  worlds += 1;
  const rider = await new TestClient(`money-${worlds}`, service.address).signInAs(name);
  const charges = async (): Promise<[string, number][]> =>
    (await rider.control(`riders/${name}`)).charges.map((charge: { what: string; amount: number }) => [
      charge.what,
      charge.amount,
    ]);
  // The method is added to the client itself; a spread copy would lose the methods of its class.
  return Object.assign(rider, { charges });
}

/**
 * Kept before any mock is in place: a mock that asked `Date.now` itself would call itself without
 * end.
 */
const now = Date.now;
/** The clock goes ahead by so much from now on. */
const setAhead = (minutes: number) => jest.spyOn(Date, 'now').mockImplementation(() => now() + minutes * 60_000);

const BILL = 'scooters-infos/bill?latitude=0&longitude=0';
const BY_CARD = 'scooters-infos/checkout-with-creditcard';
const BY_LINE_PAY = 'scooters-infos/checkout-with-line-pay';

test('a ride costs what its last bill said, and a return long after that asks for a new one', async () => {
  const rider = await signedIn('riding-scooter');
  const { imei, rentalCost } = await rider.get(BILL);
  // The service runs in this same process, so the mocked clock is its clock too, and the bill is
  // now three minutes old.
  setAhead(3);
  expect(await rider.send('api/scooters-infos/return', 'POST', { imei })).toEqual({
    status: 400,
    data: { statusCode: 400, message: '還車時間過長，請重新還車' },
  });
  const afresh = await rider.get(BILL);
  expect(afresh.rentalCost).toBeGreaterThan(rentalCost);
  // Each call counts from the real time and not from the last one: the new bill was made at 3
  // minutes, so it is 1.5 minutes old here and still holds.
  setAhead(4.5);
  await rider.post('scooters-infos/return', { imei });
  const [ride] = await rider.get('rental-logs/get-last-rental-log-by-account');
  // Cost and end of the ride come from the bill, not from the moment of the return.
  expect(ride).toMatchObject({ cost: afresh.rentalCost, lastRentalEndedAt: afresh.rentalEndedAt });
  const { selectedCreditCardId: selectedCard } = await rider.get('accounts/get-user-profile');
  await rider.post(BY_CARD, { rentalLogId: ride.id, selectedCard });
  expect(await rider.charges()).toEqual([['ride', afresh.rentalCost]]);
});

test('a free return takes no owed coins and opens no page', async () => {
  const rider = await signedIn('returned-free');
  await rider.control('riders/returned-free', 'PATCH', { account: { points: -30 } });
  // Nothing is due, so the result has no `rec_trade_id` and thus no page to open, even though LINE
  // Pay was chosen and 30 coins are owed.
  expect(await rider.post(BY_LINE_PAY, { useRavoCoin: true })).toEqual({
    success: true,
    result: { amount: 0, pointsToDeduct: 0 },
  });
  expect(await rider.charges()).toEqual([]);
  expect((await rider.get('accounts/get-user-profile')).points).toBe(-30);
  // The ride counts as paid without a charge, and the debt waits for a ride that costs something.
  expect(await rider.get('rental-logs/get-last-rental-log-by-account')).toMatchObject([{ cost: 0, isPaid: true }]);
});

// The same station with and without a contract, and another station for the same rider: the plan
// depends on both. The last column holds only what must be true of the bill.
test.each([
  ['verified', 5, { isFromRentalStation: true }],
  ['verified', 6, {}],
  ['monthly', 5, { isFromContract: true }],
])('what the map promises %s at station %i is billed', async (name, stationId, stat) => {
  const rider = await signedIn(name);
  // Asked before the ride begins, so that the promise can be held against the later bill.
  const { possibleRidePlan } = await rider.get(`scooters-infos/get-possible-ride-plan/${stationId}`);
  const machines: { plate: string; type: string; unit: string; accountId: number | null }[] =
    await rider.control('machines');
  const machine = machines.findLast(({ type, accountId }) => type === 'SCOOTER' && !accountId);
  // The machine is moved to the station in question, with its model and power set, so that the
  // result doesn't hang on where chance had put it.
  await rider.control(`machines/${machine?.plate}`, 'PATCH', { stationId, model: 'c5', power: 90 });
  expect(await rider.post('scooters-infos/new-rent', { imei: machine?.unit })).toHaveProperty('scooter');
  const { ridePlan, ridePlanStat } = await rider.get(BILL);
  expect(ridePlan).toEqual(possibleRidePlan.ridePlan);
  expect(ridePlanStat).toMatchObject(stat);
});

test('an unpaid LINE Pay page takes nothing, can be paid later, and no more once the ride was paid by card', async () => {
  // The first round pays on the page alone, the second by card before the page is used. Each signs
  // in anew and so has its own world.
  for (const isPaidByCard of [false, true]) {
    const rider = await signedIn('returned');
    const { scooterRentalLogId: rentalLogId, rentalCost } = await rider.get(BILL);
    const { result } = await rider.post(BY_LINE_PAY, { rentalLogId });
    const isBooked = async () => (await rider.get(`payment-records/self/${result.rec_trade_id}`)).isSuccess;
    // Asking for the page makes a payment record, but nothing is charged or booked yet.
    expect([await rider.charges(), await isBooked()]).toEqual([[], false]);
    const { selectedCreditCardId: selectedCard } = await rider.get('accounts/get-user-profile');
    if (isPaidByCard) await rider.post(BY_CARD, { rentalLogId, selectedCard });
    await rider.send(`web/line-pay/${result.rec_trade_id}`, 'POST');
    // Both rounds end with exactly one charge for the ride. Only the record differs: booked when
    // the page took the money, not booked when the card was faster.
    expect([await rider.charges(), await isBooked()]).toEqual([[['ride', rentalCost]], !isPaidByCard]);
  }
});

test('a plan is sold once, and a coupon spent once', async () => {
  const rider = await signedIn('verified');
  const buy = (userCouponId?: number) => rider.post('contracts/purchase-with-creditcard/111', { userCouponId });
  // The unknown coupon stops the purchase before the plan is sold; otherwise the next call would
  // be told that it was already bought.
  expect(await buy(1)).toEqual({ error: 'COUPON_NOT_FOUND' });
  expect(await buy()).toMatchObject({ success: true });
  expect(await buy()).toEqual({ error: 'ALREADY_BUY_RIDE_PLAN' });
  expect(await rider.charges()).toEqual([['contract', 199]]);
});

test('the next renewal: without an id its coupon is off, and only a choice of plan takes a cancellation back', async () => {
  const rider = await signedIn('monthly');
  const [{ id }] = await rider.get('user-contracts/self');
  const coupons: { id: number; couponId: number }[] = await rider.get('user-coupons/self');
  // `couponId` only serves to find the coupon; what the service is sent is the `id` of the rider's
  // own entry.
  const userCouponIdForAutoRenew = coupons.find(({ couponId }) => couponId === 19)?.id;
  const setCoupon = (coupon: object) =>
    rider.post('user-contracts/set-user-coupon-id-for-auto-renew', { userContractId: id, ...coupon });
  // `details` comes as JSON inside a string, so it has to be parsed before its fields can be
  // compared.
  const details = async () => JSON.parse((await rider.get('user-contracts/self'))[0].details);

  await setCoupon({ userCouponIdForAutoRenew });
  expect(await details()).toMatchObject({ userCouponIdForAutoRenew, autoRenewCanceled: false });
  await rider.post('user-contracts/cancel-auto-renew', { id });
  // A missing id takes the coupon off, and the cancellation made just before stays in force.
  await setCoupon({});
  expect(await details()).toMatchObject({ userCouponIdForAutoRenew: null, autoRenewCanceled: true });
  const next = { userContractId: id, autoRenewContractId: 113 };
  expect(await rider.post('user-contracts/specify-auto-renew-contract-id', next)).toEqual({});
  expect(await details()).toMatchObject({ autoRenewContractId: 113, autoRenewCanceled: false });
});

test('the streak counts from the opening of the missions, whatever days are asked for', async () => {
  const rider = await signedIn('missions');
  // As long as somebody listens the world isn't forgotten.
  await rider.listenAsRider(['scooterReserved__any']);
  // The Swedish format writes a day as YYYY-MM-DD in local time, where `toISOString` would give
  // the UTC day. It reads `Date.now`, so the days move along with `setAhead`.
  const day = (daysAgo: number) => new Date(Date.now() - daysAgo * 86_400_000).toLocaleDateString('sv');
  const combo = (from: number) =>
    rider.get(`user-flexible-mission/get-combo-status-for-scooter-rental-with-hp-logs/${day(from)}/${day(0)} 23:59:59`);
  // `hpLogs` depends on the days asked for and is set apart; the rest must be equal for both
  // ranges.
  const { hpLogs: _, ...whole } = await combo(10);
  expect(whole.lastCombo).toBe(10);
  const { hpLogs, ...since } = await combo(3);
  expect(since).toEqual(whole);
  // Both ends count: 3, 2, 1 and 0 days ago make four.
  expect(hpLogs).toHaveLength(4);
  // Two days without a ride cost nothing, the third half of the streak.
  setAhead(24 * 60);
  expect((await combo(10)).lastCombo).toBe(10);
  // Two days from the real time, not from the day set above. The streak of 10 is halved to 5.
  setAhead(2 * 24 * 60);
  expect(await combo(10)).toMatchObject({ lastCombo: 5, stars: -1 });
});
