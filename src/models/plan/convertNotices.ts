/*
 * Composes the notices shown before an old monthly rent is converted: both plan names, the new
 * period and the minutes carried over. The constructor checks the four needed options, the getters
 * derive one value each, and `value` puts them into the texts. Link and style are generic, so the
 * caller decides what they are and how the pieces are drawn.
 */
import { convertedPlanEnd } from '../checkout/contractFields';
import { assertGiven } from '../checkout/rideFields';
import { Contract } from '../contract';
import type { ContractRecord } from '../records/contract';
import type { RidePlanRecord } from '../records/plan';
import { RidePlan, type UserRidePlan } from '../ridePlan';
import type { UserContract } from '../userContract';

type Emphasised<Style> = { text: string; style: Style };
/** A notice is one text, or pieces that run on. */
export type Notice<Link, Style> = string | (string | Emphasised<Style> | Link)[];

type Options<Link, Style> = {
  currentUserContract?: UserContract | null;
  currentUserRidePlan?: UserRidePlan | null;
  /** What the old plan is converted into. */
  convertContract?: object | null;
  convertRidePlan?: RidePlanRecord | null;
  /** Stands inside the last notice. */
  referenceLink?: Link | null;
  importantStyles?: Style;
};

/** What a rider must know before an old monthly rent becomes one of today's plans. */
export class ConvertRidePlanNotices<Link = never, Style = object> {
  /**
   * The getters cast these options to non-null types and rely on this check; link and styles may
   * be missing.
   */
  constructor(private readonly options: Options<Link, Style>) {
    const { currentUserContract, currentUserRidePlan, convertContract, convertRidePlan } = options;
    assertGiven('ConvertRidePlanNotices', {
      currentUserContract,
      currentUserRidePlan,
      convertContract,
      convertRidePlan,
    });
  }

  private get userRidePlan() {
    return this.options.currentUserRidePlan as UserRidePlan;
  }

  /**
   * Named from the running contract and the plan the rider holds, by the same `getShowName` as the
   * new one, so the two names in the first notice are built alike.
   */
  get currentContractName() {
    const { installments, nickname } = (this.options.currentUserContract as UserContract).contract;
    return Contract.getShowName(this.userRidePlan.ridePlan, installments, nickname);
  }

  get convertContractName() {
    const { installments, nickname } = new Contract(this.options.convertContract as ContractRecord);
    return Contract.getShowName(this.options.convertRidePlan as RidePlanRecord, installments, nickname);
  }

  /**
   * Counted from the end of the running plan, not from today. The notice has its 30 days as fixed
   * text, so keep that in step with `convertedPlanEnd`.
   */
  get convertContractEndDate() {
    return convertedPlanEnd(this.userRidePlan.endDate).YMD;
  }

  get currentRidePlanMinutes() {
    return this.userRidePlan.remainingMinutes;
  }

  /**
   * The new plan's own minutes, without what is left of the old; the notice shows both as a sum,
   * such as 600 + 45, and doesn't add them up.
   */
  get convertRidePlanMinutes() {
    return new RidePlan(this.options.convertRidePlan).planMinutes;
  }

  get value(): Notice<Link | null, Style>[] {
    // Without a link the last notice holds null in its place, so whoever draws the pieces must
    // accept null.
    const { referenceLink = null, importantStyles = {} as Style } = this.options;
    const important = (text: string) => ({ text, style: importantStyles });
    // Pieces of one inner array run on as one sentence, so their order and the spaces at their
    // edges matter.
    return [
      ['您將從 ', important(this.currentContractName), '方案 轉換為 ', important(this.convertContractName), '方案 。'],
      '此轉換將免違約金立即終止現在的月租方案，且會在購買當下馬上啟用新版的月用量方案。',
      [
        '月用量方案將從轉換當下開始，並到原訂本期結束時間後 30 天；如您是在贈送期間內，將到贈送該期結束後 30 天，即',
        important(`從今天開始到 ${this.convertContractEndDate}`),
        '。',
      ],
      [
        '此轉換也會將現有時數加值到新版方案，即 ',
        important(`${this.convertRidePlanMinutes} 分鐘 + 現有 ${this.currentRidePlanMinutes} 分鐘`),
        '，可於轉換成功後至時數記錄查看。',
      ],
      [
        '轉換後月用量方案延續自月租方案，將不能在 7 天內退費。關於月租方案與月用量方案的更多不同，可以',
        referenceLink,
        '。',
      ],
    ];
  }
}
