/*
 * Sets up riders who differ in the plan they hold, from a month just begun to a renewal that
 * failed. An entry's prepare gets the world and a rider and changes them in place: it makes a
 * contract whose start lies some time back, then may edit what that call returned or the rider's
 * own plan, cards and meta. Starts are relative to now, so a situation looks the same on whatever
 * day it is prepared.
 */
import type { ActivateData } from '@/models/records/contract';
import { terminateContract } from '../contracts';
import { addPastRide } from '../past';
import { setMeta } from '../rider';
import { ago, contract, DAY_MS, MINUTE_MS, type Situations } from '../seeding';

/** On each kind of plan. */
export const plansRiders: Situations = {
  Plans: [
    {
      name: 'monthly',
      about: 'monthly minutes',
      prepare: (world, rider) => void contract(world, rider, 112, ago(10 * DAY_MS)),
    },
    {
      name: 'monthly-low',
      about: 'monthly minutes nearly used up',
      prepare: (world, rider) => {
        contract(world, rider, 111, ago(10 * DAY_MS));
        // Comes after the contract is made, so that 12 is the last word on the minutes left.
        if (rider.plan) rider.plan.remainingMinutes = 12;
      },
    },
    {
      name: 'monthly-next',
      about: 'monthly minutes, the next month is paid',
      prepare: (world, rider) => {
        const running = contract(world, rider, 111, ago(28 * DAY_MS));
        // Starts at the moment the running month ends, so the two join without a gap or an
        // overlap.
        contract(world, rider, 112, Date.parse(running.details.endTime ?? ''));
      },
    },
    {
      name: 'monthly-new',
      about: 'monthly minutes since yesterday, not ridden yet',
      prepare: (world, rider) => void contract(world, rider, 112, ago(DAY_MS)),
    },
    {
      name: 'hourly',
      about: 'an hourly pass that runs',
      prepare: (world, rider) => void contract(world, rider, 121, ago(30 * MINUTE_MS)),
    },
    {
      name: 'old-plan',
      about: 'one of the old monthly rents',
      prepare: (world, rider) => void contract(world, rider, 131, ago(10 * DAY_MS)),
    },
    {
      name: 'old-plan-single',
      about: 'an old rent of one month since yesterday, not ridden yet',
      prepare: (world, rider) => void contract(world, rider, 132, ago(DAY_MS)),
    },
    {
      name: 'old-plan-owing',
      about: 'an old rent with an unpaid month and unpaid rides; the bank refuses the card',
      prepare: (world, rider) => {
        const owned = contract(world, rider, 131, ago(70 * DAY_MS));
        const [first, second] = owned.details.activateDatas ?? [];
        // Only the second period is marked here; a later one stays as the contract made it.
        if (second) second.isPaid = true;
        // Adds a past ride, then swaps its bill for a copy that names the plan period it belongs
        // to. The id goes back to the caller for the payment log.
        const ridden = (daysAgo: number, minutes: number, period: ActivateData | undefined, isPaid = false) => {
          const ride = addPastRide(world, rider, { daysAgo, minutes, isPaid });
          ride.bill = { ...ride.bill, userRidePlanId: period?.activatedUserRidePlanId, checkoutParams: {} };
          return ride.id;
        };
        // The contract began 70 days ago, so it was 10 days old at this ride, and 39 and 42 days
        // old at the two below: hence the first period here and the second there.
        const paidRentalLogs = [ridden(60, 52, first, true)];
        owned.activateLogs.push({ payUnpaidContractRentalBill: { paidRentalLogs, lastFour: '4242' } });
        ridden(31, 44, second);
        ridden(28, 60, second);
        if (rider.cards[0]) rider.cards[0].lastFour = '0002';
      },
    },
    {
      name: 'once-only',
      about: 'has the plan that is sold once to each phone number',
      prepare: (world, rider) => void contract(world, rider, 114, ago(3 * DAY_MS)),
    },
    { name: 'once-only-spent', about: 'another account of the phone number has that plan', samePhoneAs: 'once-only' },
    {
      name: 'paused',
      about: 'the plan is paused',
      prepare: (world, rider) => {
        terminateContract(rider, contract(world, rider, 112, ago(35 * DAY_MS)));
        // A negative "ago" lies ahead: the plan resumes 20 days from now. The contractId repeats
        // the 112 terminated above.
        setMeta(rider, 'resume_contract', { contractId: 112, ts: ago(-20 * DAY_MS) });
      },
    },
    {
      name: 'failed-renewal',
      about: 'the renewal could not be charged',
      prepare: (world, rider) => {
        const ended = contract(world, rider, 112, ago(35 * DAY_MS));
        ended.isActive = false;
        // Replaces the whole log, so this entry, 31 days after the start, is the only one.
        ended.activateLogs = [{ autoRenewed: { ts: ago(4 * DAY_MS) } }];
      },
    },
  ],
};
