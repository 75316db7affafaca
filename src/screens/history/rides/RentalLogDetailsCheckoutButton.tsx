/*
 * Leads from an unpaid ride to the place where it can be paid. The bill and the contract choose
 * among three checkouts, but a ride that stands among the bills of an old plan goes to the list of
 * those bills. The target is chosen while rendering, because the button's id names it too.
 */
import { BUTTON_ID } from '@/components/buttonId';
import { PrimaryButton } from '@/components/PrimaryButton';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames as S } from '@/constants/screenNames';
import { isRidePaid } from '@/models/checkout/rideToPay';
import type { RentalLog } from '@/models/rentalLog';
import { useAppNavigation } from '@/navigation/useAppNavigation';

/** The checkout that fits an unpaid ride. */
export function getPayBillPageName({ billObject, isBetweenContract }: RentalLog) {
  // This check has to come first: such a return may belong to a contract as well, and would then
  // land in the plan checkout.
  if (billObject?.isSpecialReturnWithoutAnyPayment) return S.SPECIAL_CHECKOUT_SCREEN;
  return isBetweenContract ? S.RIDE_PLAN_CHECKOUT_SCREEN : S.RAVO_CHECKOUT_UNPAID_SCREEN;
}

type Props = { rentalLog: RentalLog; isPaid: boolean };

export function RentalLogDetailsCheckoutButton({ rentalLog, isPaid }: Props) {
  const { navigate } = useAppNavigation();
  if (isPaid) return null;
  const { id: rentalLogId, machineType } = rentalLog;
  // An old plan has it among its own bills. A checkout would find it done, and say that it is paid.
  const isAmongPlanBills = !rentalLog.isPaid && isRidePaid(rentalLog);
  const target = isAmongPlanBills ? S.DEPRECATED_CONTRACT_BILL_LIST_SCREEN : getPayBillPageName(rentalLog);
  const goToCheckout = () => {
    // The bill list takes no params. A checkout needs number and type, as the number alone may fit
    // two rides.
    if (target === S.DEPRECATED_CONTRACT_BILL_LIST_SCREEN) navigate(target);
    else navigate(target, { rentalLogId, machineType, isHiddenTakePhotoInfo: true, isIgnorableToTakePhoto: true });
  };
  return (
    <TrackedButton
      render={PrimaryButton}
      id={BUTTON_ID.MAIN.GO_TO(target)}
      title="開始結帳"
      width="100%"
      onPress={goToCheckout}
    />
  );
}
