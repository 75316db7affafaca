import { isMotorbikeRide } from '@/models/checkout/subject';
import type { UserRidePlan } from '@/models/ridePlan';
import type { UserContract } from '@/models/userContract';
import { CheckoutViewModel } from '../kinds/CheckoutViewModel';

type Checkout = {
  /** The screen that the rider has come from and goes back to. */
  screen: string;
  subject: string | null;
};

type Plan = { activatedUserRidePlan: UserRidePlan | null; runningUserContract: UserContract | null };

/** The plan will be renewed, by card. */
export const isRenewing = (contract: UserContract | null) => !!contract && !contract.isAutoRenewCanceledOrTerminated;

/** Within a checkout its kind decides alone. Otherwise the rider's plan does: LINE Pay can't renew one. */
export function isLinePayDisabled(checkout: Checkout | null, { activatedUserRidePlan, runningUserContract }: Plan) {
  if (checkout) {
    // LINE Pay has no way to charge rides on e-motorbikes.
    const ofCardOnly = CheckoutViewModel.getDisabledLinePayCheckoutScreens();
    return ofCardOnly.includes(checkout.screen) || isMotorbikeRide(checkout.subject);
  }
  if (!activatedUserRidePlan) return false;
  return activatedUserRidePlan.ridePlan.isDeprecatedRidePlan || isRenewing(runningUserContract);
}
