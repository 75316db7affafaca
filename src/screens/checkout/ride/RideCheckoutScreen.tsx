/*
 * Loads the ride, and mounts the page that charges it once the gate has a ride to hand over. One
 * component serves four route names: the row from rideCheckoutOf supplies the title, the photo
 * rule, the payload and the pages that follow. useRideAmounts works out bill, coupon and coins,
 * useRideCheckoutAction pays by them, and CheckoutFrame shows the fields and the button. The price
 * on the button also goes to the action as `shown`, so the two must come from the same render.
 */
import {
  getCouponCheckoutField,
  getCouponDiscountField,
  getInArrearsRavoCoinsField,
  getRavoCoinsCheckoutField,
  getRidePlanCheckoutField,
  getRidePlanRemainingMinutesField,
} from '@/components/checkout/fieldRows';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { SubjectGate } from '@/components/SubjectGate';
import { PAYMENT_METHODS } from '@/constants/app';
import { useUserContracts } from '@/hooks/queries/userQueryHooks';
import type { UserCouponInput } from '@/hooks/useCheckoutUserCoupon';
import { isFreeReturn, type RideToPay } from '@/models/checkout/rideToPay';
import { subjectOf } from '@/models/checkout/subject';
import type { MachineType } from '@/models/records/machine';
import { UserContract } from '@/models/userContract';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { TakePhotoInfo } from '@/screens/rental/returnPhoto/TakePhotoInfo';
import { useValidPhotoForReturnDecorator } from '@/screens/rental/returnPhoto/useValidPhotoForReturnDecorator';
import { useUserStore } from '@/stores/userStore';
import { priceOf, useRideCheckoutAction } from '../kinds/useRideCheckoutAction';
import { CheckoutEntrance } from '../kit/CheckoutEntrance';
import { CheckoutFrame } from '../kit/CheckoutFrame';
import { useCheckoutMethod } from '../kit/useCheckoutMethod';
import { useTappayPrimeStore } from '../payment/useTappayPrimeStore';
import { isOldPlan, type RideCheckoutName, type RideFacts, rideCheckoutOf, rideFieldsOf } from './rideCheckouts';
import { useRideAmounts } from './useRideAmounts';
import { useRideToPay } from './useRideToPay';

export type RideCheckoutParams = {
  /** Together: a ride of the history. Without them it is the one just returned. */
  rentalLogId?: number;
  machineType?: MachineType;
  /** The photo road brings them back. */
  uploadImageId?: number | string | null;
  /**
   * Not read here by name: it reaches the photo decorator through the spread of `params`.
   */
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

function RideCheckout({ name, params, ride: known }: Props) {
  const row = rideCheckoutOf(name);
  const { goBack, navigate, replace } = useAppNavigation();
  const user = useUserStore((state) => state.user);
  // The route decides about free, not the price: a ride of 0 元 under RAVO_CHECKOUT_SCREEN is still
  // paid by 'any'. A VEHICLE is held to the card, so LINE Pay is out of the question for it
  // whatever method is stored.
  const paidBy = row.isFree ? 'none' : known.type === 'VEHICLE' ? 'card' : 'any';
  const { method } = useCheckoutMethod(paidBy);
  const isByLinePay = paidBy === 'any' && method === PAYMENT_METHODS.LINE_PAY;
  const { data: userContracts, isKnown: hasContracts, isFetching: isReadingContracts } = useUserContracts();
  const contractRecord = userContracts.find(({ id }) => id === known.bill.userContractId);
  // Holds the fields back just while a contract that the bill names is still being read. When that
  // read fails, fetching ends and so does the wait; the fields then appear with `userContract` as
  // null.
  const isWaiting = !!known.bill.userContractId && !hasContracts && isReadingContracts;

  // From here on `ride` is the one that the amounts were worked out for, which is why the prop is
  // renamed to `known`. A `chosen` of undefined means the rider has not decided about coupons,
  // unlike an object without an id.
  const {
    ride,
    amounts,
    bill,
    billCost,
    usedRavoCost,
    userCoupon,
    isCouponOpen,
    isReady,
    coupons: { hasUserCouponCanUse, mayChoose, isLoading, onRetry },
  } = useRideAmounts(known, { isFree: row.isFree, chosen: params.userCoupon });
  useLoadingWhile(isWaiting || isLoading);
  // A prime is asked for when LINE Pay is chosen and there is something to pay. At a price of 0 it
  // stays off, so a free ride doesn't wait for it.
  const prime = useTappayPrimeStore({ enabled: isByLinePay && priceOf(ride.bill).toPay > 0 });
  const couponDiscount = amounts.getCouponDiscount();

  // A missing photo id stays undefined under a plan and becomes null under the other names, so the
  // action can tell the two apart.
  const uploadImageId = name === 'RIDE_PLAN_CHECKOUT_SCREEN' ? params.uploadImageId : (params.uploadImageId ?? null);
  const action = useRideCheckoutAction({
    ride,
    paidBy,
    uploadImageId,
    prime: prime.prime,
    userCouponId: isCouponOpen ? userCoupon?.id : null,
    shown: { toPay: billCost, coins: usedRavoCost },
  });
  // The photo check wraps the payment, so the button must get handleConfirm and not
  // action.onConfirm. Rows whose photoCard is 'never' pass no handler of their own.
  const { takePhotoType, handleConfirm } = useValidPhotoForReturnDecorator({ ...params, onConfirm: action.onConfirm });

  // 'always' overrules isHiddenTakePhotoInfo; the flag counts for 'unlessHidden' alone.
  const hasPhotoCard =
    row.photoCard === 'always' || (row.photoCard === 'unlessHidden' && !params.isHiddenTakePhotoInfo);
  // One set of values feeds the fields, the payload and the pages after the payment, so they can't
  // disagree within a render. The coupon row also appears when a coupon is on the bill but may not
  // be changed; it then gets no onNavigate.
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
      mayChoose || userCoupon
        ? getCouponCheckoutField({
            userCoupon,
            originalBill: ride.bill,
            checkoutScreenRoute: { name, params },
            hasUserCouponCanUse,
            onNavigate: mayChoose ? navigate : undefined,
            onRetry,
          })
        : undefined,
    couponDiscountField: getCouponDiscountField({ userCoupon, couponDiscount }),
    ravoCoinsCheckoutField: getRavoCoinsCheckoutField({ usedRavoCoinCost: usedRavoCost }),
    inArrearsRavoCoinsField: getInArrearsRavoCoinsField({ userPoints: user.points }),
    ridePlanRemainingMinutesField: getRidePlanRemainingMinutesField(amounts.estimateBill || ride.bill),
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
        isReady,
      }}
      hidesMethod={billCost === 0 || isOldPlan(facts)}
      prime={paidBy === 'any' ? prime : undefined}
      next={{ paid: (receipt) => row.paid(facts, receipt), refused: (reason) => row.refused(facts, reason) }}
    />
  );
}

/** A return that was free by its first bill may have cost something by its end. */
function pageOf(name: RideCheckoutName, { bill }: RideToPay): RideCheckoutName {
  // A SPECIAL_CHECKOUT_SCREEN whose bill rises from 0 to 65 goes on as RAVO_CHECKOUT_SCREEN, or as
  // the plan page if the bill names a contract. The result is also the key of RideCheckout, so the
  // switch mounts it anew and no state of the free page is carried over.
  if (!rideCheckoutOf(name).isFree || isFreeReturn(bill)) return name;
  return bill.userContractId ? 'RIDE_PLAN_CHECKOUT_SCREEN' : 'RAVO_CHECKOUT_SCREEN';
}

/** Pays a ride: the one just returned, or one that was left unpaid. */
export function RideCheckoutScreen({ route: { name, params = {} } }: ScreenProps<RideCheckoutName>) {
  const { rentalLogId, machineType } = params;
  // Half a pair counts as none: with just one of the two, null asks for the ride just returned.
  const { ride, onRetry } = useRideToPay(rentalLogId && machineType ? { type: machineType, id: rentalLogId } : null);
  return (
    <SubjectGate subject={ride} onRetry={onRetry}>
      {(known) => (
        <CheckoutEntrance subject={subjectOf.ride(known)}>
          <RideCheckout key={pageOf(name, known)} name={pageOf(name, known)} params={params} ride={known} />
        </CheckoutEntrance>
      )}
    </SubjectGate>
  );
}
