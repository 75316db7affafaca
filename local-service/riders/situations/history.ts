/*
 * Builds riders with a long past: one by sheer number, one with rides, fines and coin records in
 * many forms, one with months of plans. The functions work from the oldest event to the newest
 * where they can and then adjust the records they got back, so they depend on the helpers
 * returning the very objects the rider holds. Day counts are chosen to fall inside or outside the
 * contracts, so changing one number may move a ride into another period.
 */
import { newId } from '../../ids';
import type { World } from '../../world';
import { noteCharge } from '../contracts';
import { addCoupons, addPastRide, addPastRides } from '../past';
import type { Rider } from '../rider';
import { ago, contract, DAY_MS, HOUR_MS, type Situations } from '../seeding';
import { suspend } from './checkout';

const isoAgo = (days: number) => new Date(ago(days * DAY_MS)).toISOString();

/**
 * Points may be null, and a type may occur twice; the rows go from oldest to newest.
 */
const COIN_RECORDS: [type: string, points: number | null, description: string | null][] = [
  ['Deposit', 50, '儲值'],
  ['Invite', 20, '邀請好友'],
  ['BeInvited', 20, '受邀加入'],
  ['Mission', 10, '每日任務'],
  ['RidePlan', 30, '方案贈送'],
  ['RidePlanDiscount', 25, '方案折抵'],
  // Neither got nor used, and one that moved nothing.
  ['Adjust', 5, '客服調整'],
  ['Mission', null, '未完成的任務'],
];

/**
 * Ten days lie between the records: the first is 90 days old, the eighth 90 - 70 = 20.
 */
function addCoinRecords(world: World, rider: Rider) {
  for (const [index, [type, points, description]] of COIN_RECORDS.entries()) {
    const createdAt = isoAgo(90 - 10 * index);
    const accountId = rider.account.id;
    rider.transactions.push({ id: newId(world), accountId, type, points, amount: 0, cash: 0, description, createdAt });
  }
}

/**
 * The contract begins 10 days ago, so only the rides of 5 and 2 days ago fall into it; the others
 * were taken without it.
 */
function rideInEveryForm(world: World, rider: Rider) {
  // Whatever is in more is spread last and wins over the two plain numbers.
  const ride = (daysAgo: number, minutes: number, more: Partial<Parameters<typeof addPastRide>[2]> = {}) =>
    addPastRide(world, rider, { daysAgo, minutes, ...more });
  ride(118, 12);
  ride(112, 25, { type: 'VEHICLE' });
  ride(100, 31, { couponId: 1 });
  ride(92, 32, { couponId: 3 });
  ride(85, 28, { coins: 15 });
  ride(70, 22, { payType: 'linePay' });
  ride(62, 0.5);
  for (const type of ['SCOOTER', 'VEHICLE'] as const) {
    // Unpaid rides of 95 minutes, one for each type of machine. The mark is set afterwards on the
    // bill that comes back.
    const { bill } = ride(50, 95, { type, isPaid: false });
    if (bill) bill.isAdminReturn = true;
  }
  // Its id is used again for the motorbike ride in the next step, so an id alone does not tell a
  // ride: the type is needed as well.
  const { id } = ride(35, 26, { isPaid: false });
  ride(33, 17, { id, type: 'VEHICLE' });
  // Its machine is scrapped.
  Object.assign(ride(20, 14), { machineId: 0 });
  contract(world, rider, 112, ago(10 * DAY_MS));
  ride(5, 18);
  ride(2, 320);

  // The change below goes to penalties[0], which is this penalty only as long as the rider had
  // none before. It becomes the settled one, with the card in its remark.
  suspend(world, rider, 300);
  Object.assign(rider.penalties[0] ?? {}, {
    isSatisfied: true,
    description: '雙載',
    startingTime: isoAgo(3),
    createdAt: isoAgo(3),
    remark: JSON.stringify({ imposed: rider.cards[0] }),
  });
  // Stays open, as only the first penalty was altered.
  suspend(world, rider, 500);
  addCoinRecords(world, rider);
}

/** The old rent: one period is charged at the second try, then a month as a gift. */
function rentForMonths(world: World, rider: Rider) {
  // Begun 245 days ago and marked as no longer running.
  const rent = contract(world, rider, 131, ago(245 * DAY_MS));
  rent.isActive = false;
  const { activateDatas = [], endTime = '' } = rent.details;
  // The first period is skipped, as the charges below concern the second and third.
  const [, second, third] = activateDatas;
  // The second period fails on its own date and succeeds a day later; the third succeeds on its
  // date at once.
  for (const [period, paymentSuccess] of [
    [second, false],
    [second, true],
    [third, true],
  ] as const) {
    if (period)
      noteCharge(rent, period, { at: Date.parse(period.date) + (paymentSuccess ? DAY_MS : 0), paymentSuccess });
  }
  // endTime keeps the old end, so the gift runs from there for 30 days.
  const giftEnd = new Date(Date.parse(endTime) + 30 * DAY_MS).toISOString();
  // Taken before the push, the length is the next free index: after three periods the gift gets
  // idx 3.
  activateDatas.push({
    idx: activateDatas.length,
    date: endTime,
    isGift: true,
    isPaid: true,
    isActivated: true,
    ridePlanDuration: [endTime, giftEnd],
    ridePlanId: third?.ridePlanId,
    activatedUserRidePlanId: newId(world),
    amount: 0,
  });
  // Moved along with the gift, or the added month would lie beyond the end of the contract.
  rent.details.endTime = giftEnd;

  // Five and nine days into the contract; their ids go into the log as rides settled together.
  const paidRentalLogs = [240, 236].map((daysAgo) => addPastRide(world, rider, { daysAgo, minutes: 52 }).id);
  rent.activateLogs.push({ payUnpaidContractRentalBill: { paidRentalLogs, lastFour: '4242' } });
  // Gone through its checkout; the plan's own bill has still to charge it.
  const open = addPastRide(world, rider, { daysAgo: 200, minutes: 44, isPaid: false });
  // The rest of the bill is kept; only points and checkoutParams are set.
  open.bill = { ...open.bill, points: 0, checkoutParams: {} };
}

/**
 * Three stretches: the old rent, an hourly pass, then four monthly contracts.
 */
function holdEveryPlan(world: World, rider: Rider) {
  rentForMonths(world, rider);

  const pass = contract(world, rider, 121, ago(118 * DAY_MS));
  pass.isActive = false;
  // An hour after the pass began: 118 days less one twenty-fourth.
  addPastRide(world, rider, { daysAgo: 118 - HOUR_MS / DAY_MS, minutes: 40 });

  // Starts 31 days apart, oldest first, so that the last contract is the current one.
  const months = [105, 74, 43, 12].map((daysAgo) => contract(world, rider, 112, ago(daysAgo * DAY_MS)));
  for (const [index, month] of months.entries()) {
    const start = Date.parse(month.details.startTime ?? '');
    const at = (day: number) => new Date(start + day * DAY_MS).toISOString();
    // Of the four only the newest stays active.
    month.isActive = index === months.length - 1;
    // One top-up that worked, with its 60 minutes, one that failed and so added none, and 15
    // minutes that came without a payment. Day 6 has passed even in the newest month, which is 12
    // days old.
    month.activateLogs.push(
      { payForTopUp: { minutes: 60, price: 102, date: at(4), paymentSuccess: true } },
      { addRemainingMinutes: { addedDate: at(4), minutesAdded: 60, description: 'topUp' } },
      { payForTopUp: { minutes: 30, price: 54, date: at(5), paymentSuccess: false } },
      { addRemainingMinutes: { addedDate: at(6), minutesAdded: 15, description: null } },
    );
    // Counted from the recorded start, so the rides fall two and eight days into each month: for
    // the one of 105 days ago, at 103 and 97. The long ride is unpaid only in the second month.
    const daysAgo = (Date.now() - start) / DAY_MS;
    addPastRide(world, rider, { daysAgo: daysAgo - 2, minutes: 18 });
    // Longer than the month allows.
    addPastRide(world, rider, { daysAgo: daysAgo - 8, minutes: 330, isPaid: index !== 1 });
  }
}

/** With a long past. */
export const historyRiders: Situations = {
  'Much of everything': [
    {
      name: 'collector',
      about: '500 rides, 200 coupons',
      prepare: (world, rider) => {
        addPastRides(world, rider, 500);
        addCoupons(world, rider, 200);
      },
    },
    {
      name: 'every-ride',
      about: 'rides of four months in every form, two fines, all coin records',
      prepare: rideInEveryForm,
    },
    { name: 'every-plan', about: 'eight months of plans of every kind', prepare: holdEveryPlan },
  ],
};
