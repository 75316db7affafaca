/*
 * Describes riders who have just registered, with lessons open, partly done or finished. Each goes
 * through register, which writes survey answer, lessons and gift state into one meta entry and
 * takes the gift coupons out of those handed out when the rider was created. It therefore has to
 * run after the default coupons are in place, as prepare does.
 */
import type { CoreInfoMeta, NoviceCheckListProcess, RegisterProcess } from '@/models/records/meta';
import { couponByCode } from '../../catalogue/coupons';
import { type Rider, setMeta } from '../rider';
import { removeCards, type Situations } from '../seeding';

/**
 * Shared by several riders, so it is copied before a lesson is changed.
 */
const NOTHING: NoviceCheckListProcess = {
  tutorial: { howToRide: false, advice: false, inspect: false },
  safetyInstruction: { eFence: false, warningSection: false },
};
const EVERYTHING: NoviceCheckListProcess = {
  tutorial: { howToRide: true, advice: true, inspect: true },
  safetyInstruction: { eFence: true, warningSection: true },
};

/** Registered a moment ago: the gift is still on offer, so nobody has it yet. */
function register(rider: Rider, lessons: NoviceCheckListProcess, registration: Partial<RegisterProcess>) {
  // The given registration is spread last, so its survey answer replaces the null.
  const coreInfo: CoreInfoMeta = {
    REGISTER_PROCESS: { permission: true, usage: true, usageSurvey: null, ...registration },
    NOVICE_CHECK_LIST_PROCESS: lessons,
    REGISTER_COUPON: { claimedCoupon: false, cancelClaimCoupon: false },
  };
  setMeta(rider, 'core_info', coreInfo);
  // A code without a coupon gives undefined, which takes no held coupon away.
  const gifts = ['CAMPUS', 'WELCOME'].map((code) => couponByCode(code)?.id);
  rider.coupons = rider.coupons.filter(({ couponId }) => !gifts.includes(couponId));
}

/**
 * As const keeps the literal user type, where a plain string would be too wide for the
 * registration type.
 */
const STUDENT = { usageSurvey: { userType: 'STUDENT_OR_STAFF' } } as const;
const TOURIST = { usageSurvey: { userType: 'TOURIST' } } as const;

/** None of them has ridden yet. */
export const onboardingRiders: Situations = {
  'First steps': [
    {
      name: 'beginner',
      about: 'a student, all lessons open, no way to pay yet',
      // The default card has to be taken away, as register touches only the coupons and the meta
      // entry.
      prepare: (_, rider) => {
        removeCards(rider);
        register(rider, NOTHING, STUDENT);
      },
    },
    {
      name: 'beginner-half',
      about: 'a card is bound, the first lesson and the riding area are done',
      // Spreading makes new objects, so one lesson of three and one of two safety steps are done
      // here while NOTHING stays as it is for 'beginner'.
      prepare: (_, rider) => {
        const tutorial = { ...NOTHING.tutorial, howToRide: true };
        const safetyInstruction = { ...NOTHING.safetyInstruction, eFence: true };
        register(rider, { tutorial, safetyInstruction }, TOURIST);
      },
    },
    {
      name: 'gift-student',
      about: 'a student who is ready to ride and is offered the gift',
      // The same survey answer as 'beginner', but with the offer of a pass already turned down.
      prepare: (_, rider) => register(rider, EVERYTHING, { ...STUDENT, canceledApplyPassport: true }),
    },
    {
      name: 'gift-tourist',
      about: 'a tourist who is ready to ride and is offered the gift',
      prepare: (_, rider) => register(rider, EVERYTHING, TOURIST),
    },
  ],
};
