import { instantOf } from '@/models/period';
import type { UserRidePlan } from '@/models/ridePlan';
import type { UserContract } from '@/models/userContract';
import { DateClass, type DateInput } from '@/utils/date';

type Facts = {
  hasUnpaid: boolean;
  /** Some extra rides were ridden with an hourly pass. */
  hasHourly: boolean;
  running: Pick<UserContract, 'isActive' | 'getNextPayDate'> | null;
  activated: UserRidePlan | null;
  /** Of the allowance in force. */
  period: { start: DateInput; end: DateInput };
};

const dateText = (date: DateInput, form: 'YMD' | 'MD' | 'Hm') =>
  Number.isNaN(instantOf(date)) ? '' : new DateClass(date)[form];

/** How the bills are charged, or why one could not be. A date that isn't known is left out. */
export function billNotice({ hasUnpaid, hasHourly, running, activated, period }: Facts) {
  if (hasUnpaid) {
    return {
      title: hasHourly ? '額外騎乘費用扣款失敗' : '扣款失敗',
      content: '我們嘗試透過自動付款機制向您的帳戶收費卻遭到拒絕，請點選 「立即付清 」後，查明付款問題的原因。',
    };
  }
  if (activated?.ridePlan.isHourlyRidePlan) {
    const [start, end] = [dateText(period.start, 'Hm'), dateText(period.end, 'Hm')];
    const times = start && end ? `（${start}-${end}）` : '';
    return {
      title: '悠遊券套用中',
      content: `若悠遊券時間到期後${times}，將替您套入後續費率 ${activated.ridePlan.normalRate} 元/分。此金額會優先用咘幣幫您折抵。`,
    };
  }
  if (!running?.isActive) {
    const end = dateText(activated?.endDate, 'YMD');
    return { title: '您已完成解約', content: `${end && `方案優惠套用至 ${end}，`}把握最後期限！` };
  }
  const payDate = dateText(running.getNextPayDate(), 'MD');
  return {
    title: '扣款說明',
    content: `本服務為自動扣款。若超出方案時數的費用，將於下期一併繳清${payDate && `，您下期的繳費時間為 ${payDate}`}`,
  };
}
