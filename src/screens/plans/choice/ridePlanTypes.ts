/*
 * Ties each of the two kinds of plan on sale to its fixed texts, banner and intro lines, and to a
 * function that words a plan's length from its minutes. The guard narrows a type of unknown
 * origin, so that a lookup in the table is sure to find an entry.
 */
import type { ImageSourcePropType } from 'react-native';
import type { PlanWithContracts } from '@/models/records/contract';
import hourlyBanner from '@/styles/images/RidePlan/hourly_bg.png';
import billing from '@/styles/images/RidePlan/icon_billing_2x.png';
import cancellation from '@/styles/images/RidePlan/icon_cancellation_2x.png';
import scooter from '@/styles/images/RidePlan/icon_scooter_2x.png';
import topUp from '@/styles/images/RidePlan/icon_topup_2x.png';
import unlock from '@/styles/images/RidePlan/icon_unlock_2x.png';
import monthlyBanner from '@/styles/images/RidePlan/monthly_bg.png';

/** What riders can buy: minutes for a month, or a pass for some hours. */
export type PlanTypeOnSale = 'MONTHLY' | 'HOURLY';

type PlanType = {
  title: string;
  banner: ImageSourcePropType;
  introItems: { icon: ImageSourcePropType; caption: string }[];
  lengthOf: (plan: Pick<PlanWithContracts, 'planMinutes'>) => string;
  priceUnit: string;
};

export const RIDE_PLAN_TYPES: Record<PlanTypeOnSale, PlanType> = {
  MONTHLY: {
    title: '月用量方案',
    banner: monthlyBanner,
    introItems: [
      { icon: billing, caption: '免起步價計費，短程單趟更划算' },
      { icon: scooter, caption: '超出時數，每分鐘 2.4 元計費' },
      { icon: topUp, caption: '時數不夠隨時可再加值優惠騎乘' },
      { icon: cancellation, caption: '隨時免費取消續約' },
    ],
    // A plan without minutes reads as 0 分鐘 instead of printing null or undefined.
    lengthOf: ({ planMinutes }) => `${planMinutes ?? 0} 分鐘`,
    priceUnit: '每月',
  },
  HOURLY: {
    title: '單日悠遊券',
    banner: hourlyBanner,
    introItems: [
      { icon: scooter, caption: '當日一段時間內自由借還' },
      { icon: billing, caption: '免起步價做長時間騎乘的最佳解' },
      { icon: cancellation, caption: '超出時數，每分鐘 1 元計費' },
      { icon: unlock, caption: '免等待購買當下即刻生效' },
    ],
    // Plain division without rounding: 180 minutes give 3 小時, 90 give 1.5 小時, and missing minutes
    // give 0 小時.
    lengthOf: ({ planMinutes }) => `${(planMinutes ?? 0) / 60} 小時`,
    priceUnit: '單日',
  },
};

/**
 * Strict comparison turns down null, undefined and other spellings such as 'monthly'. A kind added
 * to PlanTypeOnSale must be added here by hand: the compiler demands only its entry in the table.
 */
export const isPlanTypeOnSale = (type: unknown): type is PlanTypeOnSale => type === 'MONTHLY' || type === 'HOURLY';
