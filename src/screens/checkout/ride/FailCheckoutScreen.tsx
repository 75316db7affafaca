/*
 * Shows the outcome of a ride or a fine that could not be paid, with one component under four
 * route names. The name and the params pick which question report opens, while the failed reason
 * passes through to the wrapper as it came. Paying again, the report and the help center are
 * callbacks, and the wrapper is also given the call that clears the checkout context for when the
 * rider leaves.
 */
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useGoToHelpCenter } from '@/navigation/useGoToHelpCenter';
import { useGoToQuestionReport } from '@/navigation/useGoToQuestionReport';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { useReCheckoutByCheckoutRouteContext } from '../kit/useReCheckout';
import { FailedCheckoutRideScreenWrapper, type FailedReason } from './CheckoutFailure';
import type { PageOfRide } from './rideCheckouts';

type Params = PageOfRide & { failedReason?: unknown };

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    /** `rentalCheckout`: of a ride; fines come here too. */
    FAIL_CHECKOUT_SCREEN: Params & { rentalCheckout?: boolean };
    FAIL_UNPAID_CHECKOUT_SCREEN: Params;
    FAIL_SPECIAL_CHECKOUT_SCREEN: Params;
    FAILED_RIDE_PLAN_CHECKOUT_SCREEN: Params;
  }
}

type Name =
  | 'FAIL_CHECKOUT_SCREEN'
  | 'FAIL_UNPAID_CHECKOUT_SCREEN'
  | 'FAIL_SPECIAL_CHECKOUT_SCREEN'
  | 'FAILED_RIDE_PLAN_CHECKOUT_SCREEN';

/** A ride or a fine could not be paid. The four names are one page. */
export function FailCheckoutScreen({ route: { name, params } }: ScreenProps<Name>) {
  const { navigate } = useAppNavigation();
  const { goToReCheckoutScreen } = useReCheckoutByCheckoutRouteContext();
  const { goToQuestionReport, goToQuestionReportRentalLog } = useGoToQuestionReport();
  const { goToHelpCenter } = useGoToHelpCenter();

  // Three of the names mean a ride by themselves, so the flag matters for FAIL_CHECKOUT_SCREEN
  // alone. There `{ rentalCheckout: true }` leads to the rental log report, while missing params
  // or a missing flag lead to the general one, as for a fine.
  const isOfRide = name !== 'FAIL_CHECKOUT_SCREEN' || (params && 'rentalCheckout' in params && params.rentalCheckout);
  const report = isOfRide ? goToQuestionReportRentalLog : goToQuestionReport;
  return (
    <FailedCheckoutRideScreenWrapper
      reason={params?.failedReason as FailedReason}
      onNavigate={(screen) => navigate(screen)}
      onBeforeLeaveCheckout={useCheckoutContextStore.getState().clearCheckoutContext}
      onReCheckout={goToReCheckoutScreen}
      onReportQuestion={(questionParams) => report(questionParams)}
      onGoToHelpCenter={() => goToHelpCenter()}
    />
  );
}
