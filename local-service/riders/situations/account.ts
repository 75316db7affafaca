/*
 * Describes riders who differ in registration, bound phone or way to pay, as data plus small
 * prepare steps. Account fields are given as overrides, while cards, coupons and meta entries live
 * outside the account and are changed in prepare.
 */
import { addPastRides } from '../past';
import { setMeta } from '../rider';
import { holdPlanCoupons, removeCards, type Situations } from '../seeding';

/** Registration, phones and ways to pay. */
export const accountRiders: Situations = {
  Account: [
    {
      name: 'verified',
      about: 'everything in order, no plan',
      // Five past rides, then the coupons for a plan and for more minutes. Those two are skipped
      // when already held, and otherwise run out in two days.
      prepare: (world, rider) => {
        addPastRides(world, rider, 5);
        holdPlanCoupons(world, rider);
      },
    },
    {
      name: 'new',
      about: 'signed in by e-mail, no phone number yet',
      account: { mobileNumber: null, mobileNumberVerified: false, username: null, createdAt: new Date().toISOString() },
      // The card is not an account field, so the overrides above cannot remove it.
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
      // The card stays selected and valid on record; only its last four digits tell it apart.
      prepare: (_, rider) => {
        if (rider.cards[0]) rider.cards[0].lastFour = '0002';
      },
    },
    {
      name: 'line-pay',
      about: 'pays by LINE Pay',
      // The card is kept beside it: the choice is a meta entry, not a change to the cards.
      prepare: (_, rider) => setMeta(rider, 'payment_method', 'linePay'),
    },
  ],
};
