/*
 * Fills a world with ready-made riders, each put into one named state. seedRiders walks the table
 * group by group; for each entry create builds a rider in good order with a card and four coupons,
 * and the entry's prepare then bends that rider, starting rides, adding contracts or taking cards
 * away. All of it works by changing the world and the rider passed in, so the order of the table
 * counts: a later rider can look up an earlier one, and sees the machines and ids that earlier
 * ones left behind. Times are counted back from the clock at the moment of seeding, with few
 * exceptions.
 */
import type { AccountRecord } from '@/models/records/account';
import { contractById } from '../catalogue/plans';
import type { Machine } from '../city/machines';
import { reserve } from '../city/reservations';
import { newId } from '../ids';
import type { World } from '../world';
import { addContract, draftContract, type OwnedContract, terminateContract } from './contracts';
import { addCoupons, addPastRide, addPastRides } from './past';
import { createRider, type Rider, setMeta } from './rider';
import { returnRide, startRide, switchMachine } from './rides';

const MINUTE_MS = 60_000;
const DAY_MS = 86_400_000;
/**
 * A negative span gives a moment ahead: ago(-6 * DAY_MS) is six days from now.
 */
const ago = (ms: number) => Date.now() - ms;

/**
 * One row of the table. The name has to be unique, as samePhoneAs finds its owner by it and the
 * e-mail address is made from it.
 */
type Situation = {
  name: string;
  about: string;
  /**
   * Laid over the defaults in create, so a value given here wins, null included.
   */
  account?: Partial<AccountRecord>;
  /** The rider whose phone number this one has too. */
  samePhoneAs?: string;
  /**
   * Runs last, when the account, the card and the four coupons are already there to be changed.
   */
  prepare?: (world: World, rider: Rider) => void;
};

/** A machine that stands free; seeded riders take them in the fleet's order. */
function freeMachine(world: World, type: Machine['type']): Machine {
  // Finding a machine does not claim it. The caller has to start a ride or make a reservation
  // before the next search, or the same machine comes up again.
  const machine = world.machines.find(
    (candidate) =>
      candidate.type === type &&
      candidate.accountId === null &&
      !candidate.refuses &&
      !world.reservations.has(candidate),
  );
  // Nothing catches this, so a fleet too small for the table stops the seeding at the rider who
  // goes without.
  if (!machine) throw new Error(`No ${type} is free.`);
  return machine;
}

/**
 * Starts a ride that began the given minutes ago: 12 minutes put its start 720,000 ms back. The
 * machine is handed back for callers that go on to park or return it.
 */
function ride(world: World, rider: Rider, type: Machine['type'], minutes: number) {
  const machine = freeMachine(world, type);
  startRide(world, rider, machine, ago(minutes * MINUTE_MS));
  return machine;
}

/**
 * An unknown id throws before anything is drafted, so no half-made contract stays with the rider.
 * startAt may lie in the past or, for a month that follows another, in the future.
 */
function contract(world: World, rider: Rider, contractId: number, startAt: number): OwnedContract {
  const record = contractById(contractId);
  if (!record) throw new Error(`No contract ${contractId}.`);
  const owned = draftContract(world, rider, record, { startAt });
  addContract(world, rider, owned);
  return owned;
}

/**
 * The penalty began a day ago and ends six days from now, a span of seven days. Only the fine
 * differs between callers: 0 leaves just the time to wait for, 500 adds a sum to pay.
 */
const suspend = (world: World, rider: Rider, fine: number) =>
  rider.penalties.push({
    id: newId(world),
    type: 'suspended',
    fine,
    description: '未依規定停放車輛',
    isRevoked: false,
    isSatisfied: false,
    startingTime: new Date(ago(DAY_MS)).toISOString(),
    endTime: new Date(ago(-6 * DAY_MS)).toISOString(),
    remark: null,
  });

/**
 * Within this table a rider named by samePhoneAs has to stand above the one who refers to it,
 * because the owner is looked up among riders already created. The prepare functions run while
 * seeding, but plain values such as the createdAt of 'new' are worked out once, when the module
 * loads.
 */
const SITUATIONS: Record<string, Situation[]> = {
  Account: [
    {
      name: 'verified',
      about: 'everything in order, no plan',
      prepare: (world, rider) => addPastRides(world, rider, 5),
    },
    {
      name: 'new',
      about: 'signed in by e-mail, no phone number yet',
      account: { mobileNumber: null, mobileNumberVerified: false, username: null, createdAt: new Date().toISOString() },
      // The account fields above cannot take the card away, since the cards are a list on the
      // rider and not part of the account.
      prepare: (_, rider) => removeCards(rider),
    },
    {
      name: 'half-registered',
      about: 'the permission step and the survey are open',
      prepare: (_, rider) =>
        setMeta(rider, 'core_info', { REGISTER_PROCESS: { permission: false, usage: false, usageSurvey: null } }),
    },
    {
      name: 'second-phone',
      about: 'bound to another phone, may transfer',
      account: { boundDeviceImei: 'another-phone', boundDeviceName: 'Another phone' },
    },
    {
      name: 'second-phone-spent',
      about: 'bound to another phone, no transfer left',
      account: {
        boundDeviceImei: 'another-phone',
        boundDeviceName: 'Another phone',
        remainingDeviceChangeCount: 0,
        isDeviceChangedCountOverLimit: true,
      },
    },
    { name: 'no-card', about: 'no way to pay yet', prepare: (_, rider) => removeCards(rider) },
    {
      name: 'declined',
      about: 'the bank refuses the card',
      prepare: (_, rider) => {
        // Only the digits change, from 4242 to 0002; isValid stays true, so the card still looks
        // usable until it is charged.
        if (rider.cards[0]) rider.cards[0].lastFour = '0002';
      },
    },
    {
      name: 'line-pay',
      about: 'pays by LINE Pay',
      prepare: (_, rider) => setMeta(rider, 'payment_method', 'linePay'),
    },
  ],
  Riding: [
    {
      name: 'riding-scooter',
      about: 'on a scooter for 12 minutes',
      prepare: (world, rider) => void ride(world, rider, 'SCOOTER', 12),
    },
    {
      name: 'parked',
      about: 'on a scooter, parked and locked',
      // The inner call runs first: the ride is 20 minutes old before its machine is switched off,
      // and it stays open.
      prepare: (world, rider) => switchMachine(world, rider, ride(world, rider, 'SCOOTER', 20), 'off'),
    },
    {
      name: 'riding-motorbike',
      about: 'on an e-motorbike for 15 minutes',
      prepare: (world, rider) => void ride(world, rider, 'VEHICLE', 15),
    },
    {
      name: 'booked',
      about: 'a scooter is booked',
      prepare: (world, rider) => {
        // The rider notes the reservation under the same id and time that reserve gave it, so the
        // two records agree.
        const { id, createdAt } = reserve(world, freeMachine(world, 'SCOOTER'), rider.account.id);
        rider.bookedAt.push({ id, at: createdAt });
      },
    },
    {
      name: 'returned',
      about: 'returned a scooter, has not paid yet',
      // The ride has to be started before it can be returned; it began 18 minutes ago and ends
      // now.
      prepare: (world, rider) => void returnRide(world, rider, ride(world, rider, 'SCOOTER', 18)),
    },
  ],
  Owing: [
    {
      name: 'owes-scooter',
      about: 'an unpaid scooter ride',
      prepare: (world, rider) => void addPastRide(world, rider, { daysAgo: 2, minutes: 25, isPaid: false }),
    },
    {
      name: 'owes-motorbike',
      about: 'an unpaid e-motorbike ride',
      prepare: (world, rider) =>
        void addPastRide(world, rider, { daysAgo: 2, minutes: 25, isPaid: false, type: 'VEHICLE' }),
    },
    {
      name: 'owes-plan',
      about: 'an unpaid instalment of a plan',
      // The same contract as in 'old-plan', which is 10 days old; at 40 days it has run past its
      // first month.
      prepare: (world, rider) => void contract(world, rider, 131, ago(40 * DAY_MS)),
    },
    {
      name: 'other-owes-scooter',
      about: 'another account of the phone owes a scooter ride',
      samePhoneAs: 'owes-scooter',
    },
    { name: 'other-owes-motorbike', about: 'another account owes an e-motorbike ride', samePhoneAs: 'owes-motorbike' },
    { name: 'other-owes-plan', about: 'another account owes an instalment', samePhoneAs: 'owes-plan' },
  ],
  Suspended: [
    { name: 'suspended', about: 'until next week', prepare: (world, rider) => void suspend(world, rider, 0) },
    { name: 'fined', about: 'until a fine is paid', prepare: (world, rider) => void suspend(world, rider, 500) },
    { name: 'other-suspended', about: 'another account of the phone is suspended', samePhoneAs: 'suspended' },
    { name: 'other-fined', about: 'another account has a fine to pay', samePhoneAs: 'fined' },
  ],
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
        // Has to follow the contract, as it overwrites the minutes of the plan the rider holds by
        // then.
        if (rider.plan) rider.plan.remainingMinutes = 12;
      },
    },
    {
      name: 'monthly-next',
      about: 'monthly minutes, the next month is paid',
      prepare: (world, rider) => {
        // The second contract starts at the very moment the first one ends, read from its own
        // record, so there is neither a gap nor an overlap between the two.
        const running = contract(world, rider, 111, ago(28 * DAY_MS));
        contract(world, rider, 112, Date.parse(running.details.endTime ?? ''));
      },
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
      name: 'paused',
      about: 'the plan is paused',
      prepare: (world, rider) => {
        // The contract of 35 days ago is ended first; the note that it is to resume carries a time
        // 20 days ahead.
        terminateContract(rider, contract(world, rider, 112, ago(35 * DAY_MS)));
        setMeta(rider, 'resume_contract', { contractId: 112, ts: ago(-20 * DAY_MS) });
      },
    },
    {
      name: 'failed-renewal',
      about: 'the renewal could not be charged',
      prepare: (world, rider) => {
        // Ended by hand instead of through terminateContract. The log is replaced as a whole,
        // leaving a single renewal entry of four days ago, which is 31 days after the start, and
        // no next plan is left.
        const ended = contract(world, rider, 112, ago(35 * DAY_MS));
        ended.isActive = false;
        ended.activateLogs = [{ autoRenewed: { ts: ago(4 * DAY_MS) } }];
        rider.nextPlan = null;
      },
    },
  ],
  'Much of everything': [
    {
      name: 'collector',
      about: '500 rides, 200 coupons',
      prepare: (world, rider) => {
        addPastRides(world, rider, 500);
        addCoupons(world, rider, 200);
      },
    },
  ],
};

/**
 * Both go together: with the list emptied alone, the account would still select a card that is
 * gone.
 */
function removeCards(rider: Rider) {
  rider.cards = [];
  rider.account.selectedCreditCardId = null;
}

/**
 * Builds a rider before its prepare runs. Without samePhoneAs, or when no rider of that name
 * exists yet, the number is made from the rider's own id, so a misspelt name raises no error and
 * merely gives a phone of its own.
 */
function create(world: World, { name, about, account, samePhoneAs }: Situation, group: string) {
  const owner = world.riders.find((rider) => rider.name === samePhoneAs);
  const rider = createRider(world, {}, { name, about });
  const { id } = rider.account;
  rider.group = group;
  // Made before the account is filled in, because selectedCreditCardId below takes the id of this
  // card.
  rider.cards = [{ id: newId(world), accountId: id, cardType: 1, lastFour: '4242', isValid: true }];
  Object.assign(rider.account, {
    email: `${name}@example.com`,
    emailVerified: true,
    mobileNumber: owner?.account.mobileNumber ?? `091200${id}`,
    mobileNumberVerified: true,
    username: `騎士 ${name}`,
    points: 20,
    isIdCardVerified: true,
    isDrivingLicenceVerified: true,
    isStudentCardVerified: true,
    selectedCreditCardId: rider.cards[0]?.id,
    createdAt: new Date(ago(200 * DAY_MS)).toISOString(),
    ...account,
  } satisfies Partial<AccountRecord>);
  addCoupons(world, rider, 4);
  return rider;
}

/**
 * Each rider is finished, prepare included, before the next one is created. A second call on the
 * same world would add all of them again.
 */
export function seedRiders(world: World) {
  for (const [group, situations] of Object.entries(SITUATIONS)) {
    for (const situation of situations) {
      const rider = create(world, situation, group);
      situation.prepare?.(world, rider);
    }
  }
}
