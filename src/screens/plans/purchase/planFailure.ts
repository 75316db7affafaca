import { refusalText } from '@/api/apiErrorMessages';
import { ErrorRecord, refusalCode, UNHANDLED } from '@/api/errorRecord';
import { SERVICE_FAILURE } from '@/components/tellRider';
import { isCouponLeft, OTHER_NEXT_PERIOD } from '@/hooks/mutations/contractChanges';
import { isContractKept } from '@/hooks/mutations/endContract';
import { HAS_OTHER_PLAN } from '@/hooks/mutations/replaceOldPlan';
import { purchaseContractErrorTypes } from '@/hooks/queries/plans';
import type { CanPurchaseReply } from '@/models/records/contract';

/** What a payment run says of a plan that was not bought, or not changed. */
type Reason = Partial<CanPurchaseReply> & { error?: unknown };

type Facts = {
  reason: unknown;
  /** Something was to be charged. */
  isCharge: boolean;
  mobileNumber: string | null | undefined;
};

export const CARD_REFUSED = '付款的信用卡失效，請變更付款方式如果還是付款失敗，請透過「回報問題」還車';

/** Of a coupon for the next renewal; null for all else. */
export function renewalCouponText(reason: unknown) {
  if (isCouponLeft(reason)) {
    return reason.isRemoval
      ? '下期方案已設定，但原本的優惠券仍會使用。再試一次只會取消優惠券。'
      : '下期方案已設定，但優惠券尚未套用。再試一次只會套用優惠券。';
  }
  return (reason as Reason | null)?.error === OTHER_NEXT_PERIOD
    ? '下期方案已變更或終止，優惠券未套用。請至個人檔案確認。'
    : null;
}

function overLimitText({ purchaseRecords = {} }: Reason, mobileNumber: Facts['mobileNumber']) {
  const records = Object.values(purchaseRecords);
  const { email } = records.find(({ count }) => count === 1) ?? records[0] ?? {};
  return `您有相同手機 (${mobileNumber ?? ''}) 的帳號${email ? ` Email ${email} ` : ''}已購買過此限購一次方案。`;
}

/** Only a refused payment is put down to the card: whoever reads so pays again. */
export function planFailureText({ reason, isCharge, mobileNumber }: Facts): string {
  const couponText = renewalCouponText(reason);
  if (couponText) return couponText;
  const { error, canPurchase, ...rest } = (reason ?? {}) as Reason;
  if (error === purchaseContractErrorTypes.OVER_PURCHASE_LIMIT) return overLimitText(rest, mobileNumber);
  if (error === HAS_OTHER_PLAN) return '您已有其他方案，請至個人檔案確認。';
  // Another phone has used it since: the checkout shows the price without it.
  if (typeof error === 'string' && error.includes('COUPON')) return '優惠券已無法使用，請返回確認金額後再次付款。';
  if (error === UNHANDLED) return SERVICE_FAILURE.join('\n');
  const wasPaymentSent =
    error === 'PAYMENT_FAILED' || (isCharge && canPurchase === undefined && !isContractKept(reason));
  return wasPaymentSent ? CARD_REFUSED : refusalText(refusalCode(new ErrorRecord(reason)));
}
