/*
 * Picks the title and paragraphs that tell a rider what became of the contract, from the flags of
 * the request and the end time. A pause is checked first, then a cancelled renewal; whatever is
 * left counts as an early end and gets a title alone.
 */
import { instantOf } from '@/models/period';
import type { LeavingRequest } from '@/models/plan/leaving';
import { DateClass, type DateInput } from '@/utils/date';

type Paragraph = { heading: string; text: string };
type Handled = LeavingRequest & { pauseUserContract?: boolean; pauseUntilAt?: string };

const NBSP = '\u00a0';

/** Without a date the sentence goes on without it. */
const dated = (before: string, date: string, after: string) =>
  date ? `${before} ${NBSP}${date}${NBSP} ${after}` : before + after;

/** Without paragraphs the plan that has ended is shown. */
export function handledContractContent(
  { pauseUserContract, pauseUntilAt = '', cancelUserContractAutoRenew }: Handled,
  endTime: DateInput,
): { title: string; paragraphs?: Paragraph[] } {
  // An end time that can't be read becomes an empty string, which makes dated leave the date out
  // instead of printing an invalid one.
  const end = Number.isNaN(instantOf(endTime)) ? '' : new DateClass(endTime).YMD;
  if (pauseUserContract) {
    return {
      title: '暫停方案',
      paragraphs: [
        { heading: '方案結束日期', text: dated('方案會在您的帳單週期', end, '結束時暫停，在期間我們不會向您收費。') },
        { heading: '恢復方案', text: dated('會在您於', pauseUntilAt, '的恢復方案間向您收取費用') },
      ],
    };
  }
  if (cancelUserContractAutoRenew) {
    return {
      title: '取消自動訂閱',
      paragraphs: [
        { heading: '方案結束日期', text: dated('您的方案將在', end, '結束，結束後將不能再折抵方案內的時數。') },
        {
          heading: '優惠費率',
          text: '結束計畫後，您無法再額外加值時數跟享有無起步價的優惠費率。',
        },
      ],
    };
  }
  return { title: '提前終止成功' };
}
