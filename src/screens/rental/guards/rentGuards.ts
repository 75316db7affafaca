import { HINT_MESSAGES } from '@/constants/hints';
import type { Machine } from '@/models/machine';
import { ReservationsLimit } from '@/models/reservationsLimit';
import type { UserPermissionHandler } from '@/models/userPermissionHandler';

type HintMessage = (typeof HINT_MESSAGES)[keyof typeof HINT_MESSAGES];

/**
 * `message` is the code of the hint that tells why not, and empty when nothing stands against it. It is missing where
 * the rider has been told already.
 */
export type GuardResult = { isValid: boolean; message?: HintMessage | '' };

/** Asked in order: the first that doesn't pass gives the code. */
type Guards<Situation> = readonly { passes: (situation: Situation) => boolean; code: HintMessage }[];

export function judge<Situation>(guards: Guards<Situation>, situation: Situation): GuardResult {
  const failed = guards.find(({ passes }) => !passes(situation));
  return failed ? { isValid: false, message: failed.code } : { isValid: true, message: '' };
}

type Renting = {
  rider: UserPermissionHandler;
  rentingMachine?: Machine | null;
  /** No returned ride waits for its checkout. */
  isCheckedOut: boolean;
};

/** What a rider needs to rent any machine. Debts and suspensions count over all accounts of the phone number. */
export const RENT_GUARDS: Guards<Renting> = [
  { passes: ({ rider }) => rider.isLogin, code: HINT_MESSAGES.HAS_NO_LOGIN },
  { passes: ({ rider }) => rider.isMobileVerified, code: HINT_MESSAGES.HAS_NO_MOBILE_VERIFIED },
  { passes: ({ rider }) => rider.isEmailVerified, code: HINT_MESSAGES.HAS_NO_EMAIL_VERIFIED },
  { passes: ({ rider }) => rider.isVerifiedPaymentMethod, code: HINT_MESSAGES.HAS_NO_PAYMENT_METHOD_VERIFIED },
  { passes: ({ rider }) => rider.alreadyPaidAllAccountUserContract, code: HINT_MESSAGES.HAS_UNPAID_USER_CONTRACT },
  { passes: ({ rider }) => rider.alreadyPaidAllAccountRideBill, code: HINT_MESSAGES.HAS_UNPAID_RIDE_BILL },
  {
    passes: ({ rider }) => rider.alreadyCheckoutAllRidePlanBill,
    code: HINT_MESSAGES.HAS_NO_CHECKOUT_RIDE_PLAN_MINUTES,
  },
  { passes: ({ rentingMachine }) => !rentingMachine, code: HINT_MESSAGES.ALREADY_RENT },
  { passes: ({ isCheckedOut }) => isCheckedOut, code: HINT_MESSAGES.HAS_NO_FINISH_CHECKOUT_RIDE },
  { passes: ({ rider }) => rider.isAllAccountNotSuspended, code: HINT_MESSAGES.HAS_SUSPEND },
];

type Booking = {
  rentingMachine?: Machine | null;
  anHourReservations?: readonly unknown[] | null;
  /** From the rider to the station. */
  kilometres: number;
};

export const BOOK_GUARDS: Guards<Booking> = [
  { passes: ({ rentingMachine }) => !rentingMachine, code: HINT_MESSAGES.ALREADY_RENT },
  {
    passes: ({ anHourReservations }) => !ReservationsLimit.isOverLimit(anHourReservations),
    code: HINT_MESSAGES.ALREADY_BOOKED_OVER_LIMIT,
  },
  {
    passes: ({ kilometres }) => !ReservationsLimit.isOverDistance(kilometres),
    code: HINT_MESSAGES.OVER_VALID_DISTANCE_OF_BOOK,
  },
];
