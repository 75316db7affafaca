/*
 * Sells a plan from the catalogue, passing it through several layers before anything can be paid.
 * `useCataloguePlan` finds the plan named by the route, `ChoiceGate` decides whether this rider
 * may buy it, and `CheckoutEntrance` ties the checkout to that contract. `PlanCheckout` can
 * therefore take `sold` as given and only puts together amounts, payment method and action. On the
 * press, sale and price are both checked again, and the outcome leads to the success or the
 * failure screen.
 */
import { StyleSheet } from 'react-native';
import { SubjectGate } from '@/components/SubjectGate';
import { PAYMENT_METHODS } from '@/constants/app';
import { ScreenNames as S } from '@/constants/screenNames';
import { useOriginUserPaymentMethod } from '@/hooks/queries/userQueryHooks';
import type { UserCouponInput } from '@/hooks/useCheckoutUserCoupon';
import { getLinePayResultRedirectUrl } from '@/models/checkout/paymentInfo';
import { subjectOf } from '@/models/checkout/subject';
import { RidePlan } from '@/models/ridePlan';
import { RIDE_PLAN_TYPE_MAP } from '@/models/ridePlanBilling';
import { routeTo, type ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { CheckoutViewModel } from '@/screens/checkout/kinds/CheckoutViewModel';
import { usePurchaseContractCheckoutAction } from '@/screens/checkout/kinds/planActions';
import { CheckoutEntrance } from '@/screens/checkout/kit/CheckoutEntrance';
import { CheckoutFrame } from '@/screens/checkout/kit/CheckoutFrame';
import { useCheckoutMethod } from '@/screens/checkout/kit/useCheckoutMethod';
import { useTappayPrimeStore } from '@/screens/checkout/payment/useTappayPrimeStore';
import type { CheckoutRoute } from '@/stores/checkoutContextStore';
import { useUserStore } from '@/stores/userStore';
import { PauseNotice } from '../PauseNotice';
import { ChoiceGate } from './ChoiceGate';
import { type CataloguePlan, type PlanRoute, useCataloguePlan } from './useCataloguePlan';
import { useCatalogueAmounts } from './usePlanAmounts';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    /** `userCoupon`: the coupon list brings it back; without an id the rider wants none. */
    PURCHASE_RIDE_PLAN_SCREEN: PlanRoute & { userCoupon?: UserCouponInput };
  }
}

/**
 * The hourly and the monthly checkout each have their own type here; `PlanCheckout` picks one to
 * get the class that lays out its rows.
 */
const { PURCHASE_HOURLY_CONTRACT_CHECKOUT, PURCHASE_MONTHLY_CONTRACT_CHECKOUT } = CheckoutViewModel.getTypes();

const RENEWS_BY_CARD_ONLY =
  '提醒您！您目前預設支付設定為 LINE Pay 支付，此預設將無法自動續約，請於購買完成後至選單中修改支付設定。';

type Props = {
  sold: CataloguePlan;
  route: CheckoutRoute;
  chosen: UserCouponInput;
  isStillSold: () => Promise<boolean>;
};

/**
 * Runs inside the gates, so its hooks start once the plan is found and allowed. `isStillSold`
 * comes from `ChoiceGate`, which keeps the refusal itself.
 */
function PlanCheckout({ sold, route, chosen, isStillSold }: Props) {
  const { goBack } = useAppNavigation();
  const { ridePlan, contract, bill } = sold;
  const { isHourlyRidePlan: isHourly } = new RidePlan(ridePlan);
  // This is the method stored for the rider, not the one of this checkout below. The renewal
  // callout depends on the stored one, because it speaks of the default setting, and it is left
  // out for hourly plans.
  const { data: storedMethod } = useOriginUserPaymentMethod(useUserStore(({ user }) => user.id));
  const { method } = useCheckoutMethod('any');
  // The prime store is enabled for LINE Pay alone; with another method it stays disabled, though
  // the action and the frame are still handed its value.
  const prime = useTappayPrimeStore({ enabled: method === PAYMENT_METHODS.LINE_PAY });
  const { Fields } = CheckoutViewModel.create(
    isHourly ? PURCHASE_HOURLY_CONTRACT_CHECKOUT : PURCHASE_MONTHLY_CONTRACT_CHECKOUT,
  );
  const { userCoupon, isReady, billCost, checkPrice, coupons } = useCatalogueAmounts(sold, { chosen, route });
  const action = usePurchaseContractCheckoutAction({
    contractId: contract.id,
    // Runs before the purchase is sent, because plan, ride or price may have changed while the
    // page was open.
    check: async () => {
      // The two questions don't depend on each other, so they are asked together to shorten the
      // wait. If the plan is no longer sold, 'told' is returned in place of the price:
      // `isStillSold` has by then set the gate's refusal, and the rider is shown that. A rejection
      // of either one rejects the whole check.
      const [isSold, price] = await Promise.all([isStillSold(), checkPrice()]);
      return isSold ? price : 'told';
    },
    opt: {
      userCouponId: userCoupon?.id ?? undefined,
      prime: prime.prime,
      frontendRedirectUrl: getLinePayResultRedirectUrl(),
    },
  });

  return (
    <CheckoutFrame
      action={action}
      header={{ title: isHourly ? '購買悠遊券' : '購買方案', faq: 'CONTRACT', goBack }}
      callout={!isHourly && storedMethod === PAYMENT_METHODS.LINE_PAY ? RENEWS_BY_CARD_ONLY : undefined}
      notice={<PauseNotice style={styles.notice} />}
      fields={new Fields({ bill, billCost, ...coupons }).value}
      confirm={{
        isReady,
        text: `付款 ${billCost} 元`,
        payload: {
          source: 'purchase',
          type: isHourly ? RIDE_PLAN_TYPE_MAP.HOURLY : RIDE_PLAN_TYPE_MAP.MONTHLY,
          contractId: contract.id,
          couponId: userCoupon?.coupon.id,
        },
      }}
      prime={prime}
      next={{
        // The receipt screen needs a record, so an answer without `createdUserContract` becomes an
        // empty one, and the purchase is still reported as done.
        paid: ({ createdUserContract }) =>
          routeTo(S.SUCCESSFUL_PURCHASE_CONTRACT_SCREEN, { userContract: createdUserContract ?? {} }),
        refused: (error) => routeTo(S.FAIL_PURCHASE_CONTRACT_SCREEN, { error }),
      }}
    />
  );
}

/** Sells a monthly plan or a day pass. */
export function PurchaseContractScreen({ route: { name, params = {} } }: ScreenProps<'PURCHASE_RIDE_PLAN_SCREEN'>) {
  // `params` falls back to an empty object, so a route opened without any still reaches
  // `useCataloguePlan`, which supplies both the subject and the way to retry.
  const { subject, onRetry } = useCataloguePlan(params);
  return (
    <SubjectGate subject={subject} onRetry={onRetry}>
      {(sold) => (
        <ChoiceGate sold={sold}>
          {(isStillSold) => (
            <CheckoutEntrance subject={subjectOf.contract(sold.contract.id)}>
              <PlanCheckout
                sold={sold}
                route={{ name, params }}
                chosen={params.userCoupon as UserCouponInput}
                isStillSold={isStillSold}
              />
            </CheckoutEntrance>
          )}
        </ChoiceGate>
      )}
    </SubjectGate>
  );
}

const styles = StyleSheet.create({ notice: { margin: 20 } });
