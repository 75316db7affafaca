/*
 * Holds the texts of the campus and the tourist gift and picks by user type which offer and which
 * give-up question the sheet shows.
 */
import { HintType } from '@/constants/hints';
import { isUserType, USER_TYPES, type UserType } from '../userTypes';

export type OfferItem = {
  /**
   * Serves as the React key in the sheet, so it must be unique within an offer; the same goes for
   * each tip within its item.
   */
  title: string;
  subTitle: string;
  isSubTitleBold?: boolean;
  tips?: readonly string[];
  /** On the button that claims the gift. Items without one only inform. */
  buttonText?: string;
};

type Offer = { bottomSheetTitle: string; coupons: readonly OfferItem[] };

const CAMPUS: Offer = {
  bottomSheetTitle: '領取期間優惠！',
  coupons: [
    { title: '單次散租', subTitle: '一次性租借計費\n隨騎隨停，用多少算多少', buttonText: '領取 5 分鐘折價券' },
    { title: '月訂閱', subTitle: '每月60 ~ 500分鐘\n適合每日通勤、日常使用' },
  ],
};

const TOURIST: Offer = {
  bottomSheetTitle: '新註冊限定優惠！',
  coupons: [
    {
      title: '單日悠遊券',
      subTitle: '先購悠遊券，享受騎行',
      isSubTitleBold: true,
      tips: ['1 HR 以上長租的最佳選擇', '適合附近到處逛街、遊歷、跑大地'],
      buttonText: '領取 9 折價券',
    },
  ],
};

const NONE: Offer = { bottomSheetTitle: '', coupons: [] };

export const isCampus = (userType: UserType | '') => userType === USER_TYPES.STUDENT_OR_STAFF.key;

/**
 * Unknown types must be sorted out first: `isCampus` is false for them too, and they would get the
 * tourist offer.
 */
export const offerFor = (userType: UserType | ''): Offer =>
  !isUserType(userType) ? NONE : isCampus(userType) ? CAMPUS : TOURIST;

/**
 * Has no third case: an empty type gets the tourist question.
 */
export const giveUpHint = (userType: UserType | '') =>
  isCampus(userType) ? HintType.CANCEL_CLAIM_STUDENT_REGISTER_COUPON : HintType.CANCEL_CLAIM_TOURIST_REGISTER_COUPON;
