/*
 * Fills a world with ready-made riders, one for each situation in the imported groups. Each starts
 * from the same verified defaults, a card and some coupons, which the situation's account values
 * and its prepare step then adapt. That step runs before the next situation's rider is created, so
 * it can't rely on later ones. Return photos come last because they are spread over everybody's
 * finished rides.
 */
import type { AccountRecord } from '@/models/records/account';
import { newId } from '../ids';
import type { World } from '../world';
import { addCoupons, leaveReturnPhotos } from './past';
import { createRider } from './rider';
import { ago, DAY_MS, type Situation } from './seeding';
import { accountRiders } from './situations/account';
import { checkoutRiders } from './situations/checkout';
import { helpRiders } from './situations/help';
import { historyRiders } from './situations/history';
import { jobsRiders } from './situations/jobs';
import { onboardingRiders } from './situations/onboarding';
import { passportRiders } from './situations/passport';
import { plansRiders } from './situations/plans';
import { rentalRiders } from './situations/rental';
import { rewardsRiders } from './situations/rewards';

const SITUATIONS = [
  accountRiders,
  rentalRiders,
  checkoutRiders,
  plansRiders,
  historyRiders,
  rewardsRiders,
  passportRiders,
  onboardingRiders,
  helpRiders,
  jobsRiders,
];

/**
 * Eleven family names and eight given names share no factor, so a full name repeats only after 88
 * riders: index 12 gives 陳思妤, and index 100 gives it again.
 */
const FAMILIES = [...'林陳黃張李王吳劉蔡楊許'];
const GIVEN = ['小安', '柏宇', '詠晴', '家豪', '思妤', '宥廷', '品妍', '承翰'];
/** The name on the account; here riders go by their situation. */
const nameOf = (index: number) => `${FAMILIES[index % FAMILIES.length]}${GIVEN[index % GIVEN.length]}`;

function create(world: World, { name, about, account, samePhoneAs }: Situation, group: string) {
  // The rider whose number is shared has to be created earlier; without a match the number is made
  // from the new id instead.
  const owner = world.riders.find((rider) => rider.name === samePhoneAs);
  const rider = createRider(world, {}, { name, about });
  const { id } = rider.account;
  rider.group = group;
  rider.cards = [{ id: newId(world), accountId: id, cardType: 1, lastFour: '4242', isValid: true }];
  Object.assign(rider.account, {
    email: `${name}@example.com`,
    emailVerified: true,
    mobileNumber: owner?.account.mobileNumber ?? `091200${id}`,
    mobileNumberVerified: true,
    username: nameOf(world.riders.length),
    points: 20,
    isIdCardVerified: true,
    isDrivingLicenceVerified: true,
    isStudentCardVerified: true,
    selectedCreditCardId: rider.cards[0]?.id,
    createdAt: new Date(ago(200 * DAY_MS)).toISOString(),
    ...account,
  } satisfies Partial<AccountRecord>);
  // The fourth of these is already applied, which leaves three to use, ending 3, 4 and 5 days from
  // now.
  addCoupons(world, rider, 4);
  return rider;
}

/** In this order, since the machines that ride are taken one after the other. */
export function seedRiders(world: World) {
  for (const [group, situations] of SITUATIONS.flatMap((riders) => Object.entries(riders))) {
    for (const situation of situations) {
      const rider = create(world, situation, group);
      situation.prepare?.(world, rider);
    }
  }
  leaveReturnPhotos(world);
}
