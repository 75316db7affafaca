import { useMemo, useState } from 'react';
import { CheckoutGate } from '@/components/CheckoutGate';
import {
  getCouponCheckoutField,
  getCouponDiscountField,
  getInArrearsRavoCoinsField,
  getRavoCoinsCheckoutField,
  getRidePlanCheckoutField,
  getRidePlanRemainingMinutesField,
} from '@/components/checkout/fieldRows';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { PAYMENT_METHODS } from '@/constants/app';
import { useEstimateBill } from '@/hooks/queries/queryHooks';
import { useUserContracts } from '@/hooks/queries/userQueryHooks';
import { type UserCouponInput, useCheckoutUserCoupon } from '@/hooks/useCheckoutUserCoupon';
import { billBeforeCoupon, RideCheckoutEstimateBill } from '@/models/checkout/estimateBill';
import { isFreeReturn, isRidePaid, type RideToPay } from '@/models/checkout/rideToPay';
import { subjectOf } from '@/models/checkout/subject';
import type { MachineType } from '@/models/records/machine';
import { UserContract } from '@/models/userContract';
import { UserCoupon } from '@/models/userCoupon';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { TakePhotoInfo } from '@/screens/rental/returnPhoto/TakePhotoInfo';
import { useValidPhotoForReturnDecorator } from '@/screens/rental/returnPhoto/useValidPhotoForReturnDecorator';
import { useUserStore } from '@/stores/userStore';
import { useCheckoutEstimateBill, useGetEstimateRideBill } from '../kinds/useCheckoutEstimateBill';
import { priceOf, useRideCheckoutAction } from '../kinds/useRideCheckoutAction';
import { CheckoutEntrance } from '../kit/CheckoutEntrance';
import { CheckoutFrame } from '../kit/CheckoutFrame';
import { useCheckoutMethod } from '../kit/useCheckoutMethod';
import { useTappayPrimeStore } from '../payment/useTappayPrimeStore';
import { isOldPlan, type RideCheckoutName, type RideFacts, rideCheckoutOf, rideFieldsOf } from './rideCheckouts';
import { useRideToPay } from './useRideToPay';

export type RideCheckoutParams = {
  /** Together: a ride of the history. Without them it is the one just returned. */
  rentalLogId?: number;
  machineType?: MachineType;
  /** The photo road brings them back. */
  uploadImageId?: number | string | null;
  isIgnorableToTakePhoto?: boolean;
  isHiddenTakePhotoInfo?: boolean;
  /** The coupon list brings it back; without an id the rider wants none. */
  userCoupon?: UserCouponInput;
};

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    RAVO_CHECKOUT_SCREEN: RideCheckoutParams;
    RAVO_CHECKOUT_UNPAID_SCREEN: RideCheckoutParams;
    SPECIAL_CHECKOUT_SCREEN: RideCheckoutParams;
    RIDE_PLAN_CHECKOUT_SCREEN: RideCheckoutParams;
  }
}

type Props = { name: RideCheckoutName; params: RideCheckoutParams; ride: RideToPay };

const useNoEstimate = () => useEstimateBill().data;

function RideCheckout({ name, params, ride: known }: Props) {
  const row = rideCheckoutOf(name);
  const { goBack, navigate, replace } = useAppNavigation();
  const user = useUserStore((state) => state.user);
  const paidBy = row.isFree ? 'none' : known.type === 'VEHICLE' ? 'card' : 'any';
  const { method } = useCheckoutMethod(paidBy);
  const isByLinePay = paidBy === 'any' && method === PAYMENT_METHODS.LINE_PAY;
  const { data: userContracts, isKnown: hasContracts, isFetching: isReadingContracts } = useUserContracts();
  const contractRecord = userContracts.find(({ id }) => id === known.bill.userContractId);
  const isWaiting = !!known.bill.userContractId && !hasContracts && isReadingContracts;

  // A ride whose payment got no answer may come here once more: it cost what it cost, whatever the rider holds today.
  const [wasPaid] = useState(!!known.log && isRidePaid(known.log));
  const userRavoCoin = wasPaid ? known.bill.points : user.points;

  const mayChooseCoupon = !wasPaid && known.isLatest && known.type === 'SCOOTER' && !row.isFree;
  const choice = useCheckoutUserCoupon({
    bill: known.bill,
    chosen: params.userCoupon,
    isFixed: !mayChooseCoupon,
  });
  useLoadingWhile(isWaiting || (mayChooseCoupon && choice.isLoading));
  const ownCoupon = known.bill.userCoupon ? new UserCoupon(known.bill.userCoupon) : null;
  const offered = wasPaid ? ownCoupon : choice.userCoupon;
  // What the service has worked out with another coupon than the rider's is not what is to pay.
  const isAsBilled = offered?.id === ownCoupon?.id;
  const ride = useMemo(
    () => (isAsBilled ? known : { ...known, bill: { ...billBeforeCoupon(known.bill), userCoupon: null } }),
    [known, isAsBilled],
  );
  const prime = useTappayPrimeStore({ enabled: isByLinePay && priceOf(ride.bill).toPay > 0 });

  // Estimates are always of the latest ride, and a bill that carries its coupon needs none.
  const isEstimated = mayChooseCoupon && !ride.bill.userCoupon;
  const modelWith = (userCoupon: UserCoupon | null) =>
    new RideCheckoutEstimateBill({ originalBill: ride.bill, userCoupon, userRavoCoin });
  // The amount without the coupon that the page names is not what the rider agrees to.
  const { data: withOffered, isLoading: isEstimateAwaited } = useEstimateBill(
    isEstimated && offered ? modelWith(offered).getEstimateBillParams() : undefined,
  );
  // A new rate can cost more than the plan's minutes. Only the rider himself would take such a coupon.
  const isLoss = !params.userCoupon && (withOffered?.rentalCost ?? 0) > (ride.bill.rentalCost ?? 0);
  const userCoupon = isLoss ? null : offered;
  const model = modelWith(userCoupon);
  const amounts = useCheckoutEstimateBill(model, isEstimated ? useGetEstimateRideBill : useNoEstimate);
  // Without its coupon a bill still names the rate of that.
  const bill = (!isAsBilled && !userCoupon && amounts.estimateBill) || amounts.getCurrentBill();
  // Without a coupon the bill itself is charged, whatever an estimate says.
  const paidCost = userCoupon ? amounts.getEstimatedBillCost() : model.getEstimateBillCost(ride.bill);
  const billCost = row.isFree ? 0 : paidCost;
  const couponDiscount = amounts.getCouponDiscount();
  const usedRavoCost = userCoupon ? amounts.getUsedRavoCoinCost() : model.getUsedRavoCoinCost(ride.bill);

  // On a free ride it would be spent for nothing.
  const isCouponOpen = !!amounts.originalBill.rentalCost;
  const uploadImageId = name === 'RIDE_PLAN_CHECKOUT_SCREEN' ? params.uploadImageId : (params.uploadImageId ?? null);
  const action = useRideCheckoutAction({
    ride,
    paidBy,
    uploadImageId,
    prime: prime.prime,
    userCouponId: isCouponOpen ? userCoupon?.id : null,
    shown: { toPay: billCost, coins: usedRavoCost },
  });
  const { takePhotoType, handleConfirm } = useValidPhotoForReturnDecorator({ ...params, onConfirm: action.onConfirm });

  const hasPhotoCard =
    row.photoCard === 'always' || (row.photoCard === 'unlessHidden' && !params.isHiddenTakePhotoInfo);
  const facts: RideFacts = {
    ride,
    user,
    originalBill: amounts.originalBill,
    bill,
    billCost,
    couponDiscount,
    usedRavoCost,
    userCoupon,
    userContract: contractRecord ? new UserContract(contractRecord) : null,
    ridePlanInfoField: getRidePlanCheckoutField(bill),
    couponCheckoutField:
      mayChooseCoupon || userCoupon
        ? getCouponCheckoutField({
            userCoupon,
            originalBill: ride.bill,
            checkoutScreenRoute: { name, params },
            hasUserCouponCanUse: choice.hasUserCouponCanUse,
            onNavigate: mayChooseCoupon ? navigate : undefined,
            onRetry: mayChooseCoupon ? choice.onRetry : undefined,
          })
        : undefined,
    couponDiscountField: getCouponDiscountField({ userCoupon, couponDiscount }),
    ravoCoinsCheckoutField: getRavoCoinsCheckoutField({ usedRavoCoinCost: usedRavoCost }),
    inArrearsRavoCoinsField: getInArrearsRavoCoinsField({ userPoints: user.points }),
    ridePlanRemainingMinutesField: getRidePlanRemainingMinutesField((isEstimated && amounts.estimateBill) || ride.bill),
  };

  return (
    <CheckoutFrame
      action={action}
      header={{
        title: row.title,
        faq: 'RIDE',
        goBack: row.hasAlwaysWayBack || ride.isUnpaidBill ? goBack : undefined,
      }}
      photoCard={hasPhotoCard ? <TakePhotoInfo type={takePhotoType} onNavigate={replace} /> : undefined}
      fields={isWaiting ? [] : rideFieldsOf(name, facts)}
      confirm={{
        text: `付款 ${billCost} 元`,
        payload: row.payload(facts),
        onPress: row.photoCard === 'never' ? undefined : handleConfirm,
        isReady: !isEstimateAwaited && !(mayChooseCoupon && isCouponOpen && (choice.isLoading || choice.onRetry)),
      }}
      hidesMethod={billCost === 0 || isOldPlan(facts)}
      prime={paidBy === 'any' ? prime : undefined}
      next={{ paid: (receipt) => row.paid(facts, receipt), refused: (reason) => row.refused(facts, reason) }}
    />
  );
}

/** A return that was free by its first bill may have cost something by its end. */
function pageOf(name: RideCheckoutName, { bill }: RideToPay): RideCheckoutName {
  if (!rideCheckoutOf(name).isFree || isFreeReturn(bill)) return name;
  return bill.userContractId ? 'RIDE_PLAN_CHECKOUT_SCREEN' : 'RAVO_CHECKOUT_SCREEN';
}

/** Pays a ride: the one just returned, or one that was left unpaid. */
export function RideCheckoutScreen({ route: { name, params = {} } }: ScreenProps<RideCheckoutName>) {
  const { rentalLogId, machineType } = params;
  const { ride, onRetry } = useRideToPay(rentalLogId && machineType ? { type: machineType, id: rentalLogId } : null);
  return (
    <CheckoutGate subject={ride} onRetry={onRetry}>
      {(known) => (
        <CheckoutEntrance subject={subjectOf.ride(known)}>
          <RideCheckout key={pageOf(name, known)} name={pageOf(name, known)} params={params} ride={known} />
        </CheckoutEntrance>
      )}
    </CheckoutGate>
  );
}
