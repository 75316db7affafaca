/*
 * Works out what the plan page says about the rider's next period: name, button, rows and callout.
 * `getNextContractStatus` first reduces the facts to one status, and `getNextRunContractInfo` then
 * builds the texts for it. Both read the payment date from the same activation logs, so status and
 * shown date agree. Nothing is fetched or kept here; the caller must hand in facts that are
 * already loaded, since a missing `next` counts as having no plan.
 */
import { ScreenNames } from '@/constants/screenNames';
import { Contract } from '@/models/contract';
import { dateText } from '@/models/dateText';
import type { NextRunUserContract } from '@/models/plan/nextRunUserContract';
import type { ActivateLog, UserContractDetails } from '@/models/records/contract';
import type { ResumeContractMeta } from '@/models/records/meta';
import { UserContract } from '@/models/userContract';
import type { PlainScreenName } from '@/navigation/screenParams';
import { DateClass } from '@/utils/date';
import { parseJsonText } from '@/utils/jsonText';

export const NEXT_CONTRACT_STATUSES = {
  UNPAID: 'UNPAID',
  PAYMENT_SUCCESS: 'PAYMENT_SUCCESS',
  PAYMENT_FAILED: 'PAYMENT_FAILED',
  NO_CONTRACT: 'NO_CONTRACT',
  PAUSING: 'PAUSING',
} as const;
export type NextContractStatus = keyof typeof NEXT_CONTRACT_STATUSES;

type Facts = {
  /** null: the rider has none. */
  next: NextRunUserContract | null;
  running: UserContract | null;
  /** The last that the rider bought. */
  last: UserContract | undefined;
  /** Empty without a pause. */
  pausing: ResumeContractMeta;
};

const logsOf = (next: NextRunUserContract) => parseJsonText<ActivateLog[]>(next.activateLogs, []);
/**
 * The date of the first log whose payment succeeded, where only a real `true` counts. Logs [{
 * paymentSuccess: false }, { paymentSuccess: true, date: D }] under `payForActivate` give D; no
 * such log gives undefined, which the status reads as unpaid.
 */
const paidAt = (next: NextRunUserContract) =>
  logsOf(next).find(({ payForActivate }) => payForActivate?.paymentSuccess === true)?.payForActivate?.date;

/** It ran out although it should have gone on. */
const isRenewalFailed = (last: UserContract | undefined) =>
  !!last && !last.isAutoRenewCanceledOrTerminated && !last.isActive;

/**
 * The order decides where several cases hold. A rider with a pause whose last contract has also
 * run out is PAUSING, not PAYMENT_FAILED, and a failed renewal outweighs a payment found in the
 * logs of `next`.
 */
export function getNextContractStatus({ next, last, pausing }: Facts): NextContractStatus {
  if (!next) return 'NO_CONTRACT';
  if (pausing.contractId) return 'PAUSING';
  if (isRenewalFailed(last)) return 'PAYMENT_FAILED';
  return paidAt(next) ? 'PAYMENT_SUCCESS' : 'UNPAID';
}

export function getNextRunContractShowName(next: NextRunUserContract) {
  const { descAttrs } = parseJsonText<UserContractDetails>(next.details, {});
  // Installments come from the contract itself, the nickname from its details; without details the
  // nickname is simply undefined.
  const installments = UserContract.getUserContractInstallment(next);
  return Contract.getShowName(next.ridePlan ?? {}, installments, descAttrs?.nickname, { suffixText: '方案' });
}

/** The rider is charged the day before the running period ends. */
function nextContractPaymentTime(running: UserContract | null) {
  const end = running?.getActivatedPeriod()[1];
  // A period that ends on 1 May gives 30 April. Without a running period there is no end, and the
  // empty text is returned before any date is reckoned from it.
  return dateText(end, 'YMD') && new DateClass(new DateClass(end).subtract('day', 1)).YMD;
}

/**
 * The variants have no tag: whoever draws a row tells them apart by which of `value`, `inertText`
 * or `coupon` is present.
 */
export type NextContractRow =
  | { label: string; value: string }
  /** Grey and inert. */
  | { label: string; inertText: string }
  /** The row of the renewal's coupon, which the block draws from the rider's coupons. */
  | { coupon: { id: number | null } };

export type NextContractInfo = {
  contractName: string;
  buttonText: string;
  /** Without it the button is grey and inert. */
  goTo?: PlainScreenName;
  details: NextContractRow[];
  /** COUPON: depends on whether the rider has one to use. null: the renewal has its coupon, there is nothing to say. */
  calloutText: 'COUPON' | { text: string; hasLink?: boolean } | null;
};

/**
 * Shared by the paused and the unpaid case, the two in which the next plan can still be changed.
 */
const CHANGE = { buttonText: '變更方案', goTo: ScreenNames.ALTER_NEXT_RIDE_PLAN_SCREEN } as const;
const NO_COUPON: NextContractRow = { label: '下期方案優惠', inertText: '無法套用' };

export function getNextRunContractInfo(facts: Facts): NextContractInfo {
  const { next, running, last, pausing } = facts;
  const status = getNextContractStatus(facts);
  // The status alone would do, but testing `next` as well lets the compiler know that it isn't
  // null below.
  if (!next || status === 'NO_CONTRACT') {
    return {
      contractName: '下期尚無方案',
      buttonText: '選擇方案',
      goTo: ScreenNames.ALTER_NEXT_RIDE_PLAN_SCREEN,
      details: [],
      calloutText: { text: '使用 line pay 無法自動續約。需重新購買方案，或更換支付方式。' },
    };
  }

  const contractName = getNextRunContractShowName(next);
  const { startTime, userCouponIdForAutoRenew } = parseJsonText<UserContractDetails>(next.details, {});
  const start: NextContractRow = { label: '啟用時間', value: dateText(startTime, 'YMDHms') };
  // Keeps the coupon row and the callout in step. Id 12 gives a row with 12 and no callout;
  // undefined gives a row with null and 'COUPON', so that the page can point to a coupon.
  const withCoupon = (id: number | null | undefined, rows: NextContractRow[]) => ({
    details: [...rows, { coupon: { id: id ?? null } }],
    calloutText: id ? null : ('COUPON' as const),
  });
  switch (status) {
    // The coupon is the one noted with the pause, not the one in the details of `next`.
    case 'PAUSING':
      return {
        contractName,
        ...CHANGE,
        ...withCoupon(pausing.userCouponId, [{ label: '下期扣款時間', value: '已暫停' }, start]),
      };
    // The time of failure comes from the last contract, whose renewal it was, not from `next`. The
    // button leads to buying anew instead of changing.
    case 'PAYMENT_FAILED':
      return {
        contractName,
        buttonText: '重新購買',
        goTo: ScreenNames.PLAN_LIST_SCREEN,
        details: [
          {
            label: '扣款失敗時間',
            value: dateText(last?.parsedActivateLogs.find((log) => log.autoRenewed)?.autoRenewed?.ts, 'YMDHms'),
          },
          { label: '啟用失敗', value: '' },
          NO_COUPON,
        ],
        calloutText: { text: '無下期方案可用優惠，請確認優惠適用範圍或變更方案。', hasLink: true },
      };
    // Already charged: `goTo` is left out, and the coupon row is the inert one.
    case 'PAYMENT_SUCCESS':
      return {
        contractName,
        buttonText: '無法變更',
        details: [{ label: '扣款成功時間', value: dateText(paidAt(next), 'YMDHms') }, start, NO_COUPON],
        calloutText: {
          text: '下期方案已扣款，套用優惠期限已過。若想知道目前優惠券的內容，請至 menu > 優惠券 查詢。',
        },
      };
    // Only UNPAID gets here, as NO_CONTRACT has returned above. The charge is still to come, so
    // its date is reckoned from the running period.
    default:
      return {
        contractName,
        ...CHANGE,
        ...withCoupon(userCouponIdForAutoRenew, [
          { label: '下期扣款時間', value: nextContractPaymentTime(running) },
          start,
        ]),
      };
  }
}
