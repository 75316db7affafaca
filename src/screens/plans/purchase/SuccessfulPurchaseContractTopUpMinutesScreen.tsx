/*
 * Turns the answer to a top-up into a receipt and shows it through `PlanResult`. The rows need
 * nothing from the catalogue, so the plans offered to the `receipt` callback are ignored, though
 * `PlanResult` still holds the rows back until they have loaded.
 */
import type { CheckoutFieldGroup } from '@/models/checkout/fieldGroup';
import { instantOf } from '@/models/period';
import type { PayForTopUp } from '@/models/records/contract';
import type { ScreenProps } from '@/navigation/screenParams';
import { DateClass, type DateInput } from '@/utils/date';
import { PlanResult } from './PlanResult';

type TopUpReceipt = {
  /** Twice, one inside the other: the entry of the log, and what it holds. */
  payForTopUp?: { payForTopUp: Partial<Omit<PayForTopUp, 'date'>> & { date?: DateInput } };
  updatedUserRidePlan?: { endDate?: string | null };
};

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    SUCCESSFUL_PURCHASE_CONTRACT_TOP_UP_MINUTES_CHECKOUT_SCREEN: { purchaseContractTopUpMinutes: TopUpReceipt };
  }
}

/**
 * Each row is added only if its value is there, so a partial answer gives a shorter receipt
 * instead of an error. With no `payForTopUp` at all, the amount is undefined too.
 */
function topUpReceipt({ payForTopUp, updatedUserRidePlan }: TopUpReceipt) {
  const { price, minutes, date } = payForTopUp?.payForTopUp ?? {};
  const end = updatedUserRidePlan?.endDate;
  const children: CheckoutFieldGroup['children'] = [];
  // Compared with undefined and not tested for truth, so a price of 0 still gets its row, `$ 0`.
  if (price !== undefined) children.push({ title: '時數費用', info: `$ ${price}` });
  if (minutes !== undefined) children.push({ title: '時數加值', info: `${minutes} 分` });
  // `instantOf` yields NaN for a date that can't be used, which keeps such a date away from
  // `DateClass`.
  if (!Number.isNaN(instantOf(date))) children.push({ title: '開始時間', info: new DateClass(date).YMD });
  if (!Number.isNaN(instantOf(end))) children.push({ title: '結束時間', info: new DateClass(end).YMDHms });
  return { amount: price, groups: [{ title: '加值時數', children }] };
}

/** The minutes are added. */
export function SuccessfulPurchaseContractTopUpMinutesScreen({
  route: { name, params },
}: ScreenProps<'SUCCESSFUL_PURCHASE_CONTRACT_TOP_UP_MINUTES_CHECKOUT_SCREEN'>) {
  const receipt = topUpReceipt(params.purchaseContractTopUpMinutes);
  return <PlanResult name={name} title="加值成功" receipt={() => receipt} />;
}
