/*
 * Two receipts for a paid ride, built from the same params on top of RideResult. The amount comes
 * from the result of the payment and not from the bill, which may be null. The first adds a rating
 * below it.
 */
import type { CheckoutResult } from '@/models/records/payment';
import type { RideBill } from '@/models/records/rideBill';
import type { ScreenProps } from '@/navigation/screenParams';
import { RideResult } from './RideResult';
import type { PageOfRide } from './rideCheckouts';
import { RideRate, useRideRate } from './rideInfo';

type Params = PageOfRide & { bill: RideBill | null; checkoutBill: Pick<CheckoutResult, 'amount'> };

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    SUCCESSFUL_CHECKOUT_SCREEN: Params;
    SUCCESSFUL_UNPAID_CHECKOUT_SCREEN: Params;
  }
}

/** The ride is paid. */
export function SuccessfulCheckoutScreen({ route }: ScreenProps<'SUCCESSFUL_CHECKOUT_SCREEN'>) {
  const { bill, checkoutBill } = route.params;
  const { rate, handleChangeRate } = useRideRate(bill);
  return (
    <RideResult name={route.name} title="還車成功" bill={bill} amount={checkoutBill.amount}>
      <RideRate rate={rate} onChangeRate={handleChangeRate} />
    </RideResult>
  );
}

/** The receipt for a ride of an earlier day, which nobody rates any more. */
export function SuccessfulUnpaidCheckoutScreen({ route }: ScreenProps<'SUCCESSFUL_UNPAID_CHECKOUT_SCREEN'>) {
  const { bill, checkoutBill } = route.params;
  // Without RideRate the rating hook is not needed either, so this page has no state of its own.
  // The route name still has to be passed on, since RideResult takes its button's action from it.
  return <RideResult name={route.name} title="還車成功" bill={bill} amount={checkoutBill.amount} />;
}
