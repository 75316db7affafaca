/*
 * Holds the missions as constant data, built once when the module loads. An entry joins the record
 * for the app with what is kept beside it: type, target number, reward coupon and badge. The first
 * four share one window of availability, while the fifth has a window that is already over.
 */
import type { FlexibleMissionRecord, UserFlexibleMissionRecord } from '@/models/records/mission';
import { NORTH_LAKE } from '../city/stations';
import { daysFromNow } from './coupons';
import { LOCATION_KEY } from './places';

/** What the service knows of a mission beside what the app reads. */
export type Mission = FlexibleMissionRecord & {
  /**
   * Tells how to read `times`: mission 1 wants 3 riding days, mission 2 a combo of 5, and mission
   * 3 has no number at all.
   */
  type: UserFlexibleMissionRecord['type'];
  /** Days; nothing for those that ask for a new record. */
  times?: number;
  /**
   * Only the number is kept here, and nothing in this module checks that such a coupon exists.
   */
  rewardCouponId: number;
  /** The part of the app's pictures on its badge. */
  badge?: string;
};

/**
 * Worked out at load, so the window does not move while the process runs. Mission 5 sets its own,
 * ending at `daysFromNow(-1)`, to be out of date from the start.
 */
const availableDuration: Mission['availableDuration'] = [daysFromNow(-60), daysFromNow(60)];

/** One of each type, and two that nobody gets. */
export const missions: Mission[] = [
  {
    id: 1,
    type: 'scooterRentalDays',
    times: 3,
    rewardCouponId: 2,
    availableConditions: [[{ registerType: 'new' }], [{ registerType: 'old' }]],
    availableDuration,
    repeatTimes: 4,
    durationDays: 7,
    descAttrs: {
      title: '每週騎乘',
      subtitle: '一週內騎乘 3 天',
      caption: '完成可得騎乘折價券',
      description: '## 怎麼完成\n\n七天內有 **三天** 騎乘滑板車，就能領取獎勵。',
    },
  },
  {
    id: 2,
    type: 'scooterRentalCombo',
    times: 5,
    rewardCouponId: 1,
    badge: 'thing.coin',
    availableConditions: [[{ registerType: 'new' }], [{ locations: [LOCATION_KEY] }]],
    availableDuration,
    durationDays: 30,
    descAttrs: {
      title: '五日連擊',
      subtitle: '連擊達到 5 次',
      caption: '完成可得騎乘 8 折',
      description: '每日首次騎乘可得一次連擊。',
    },
  },
  {
    id: 3,
    type: 'highestScooterRentalCombo',
    rewardCouponId: 3,
    badge: 'egg',
    availableConditions: [[{ registerBetween: ['2020-01-01', daysFromNow(1)] }]],
    availableDuration,
    durationDays: 60,
    descAttrs: {
      title: '突破自己',
      subtitle: '打破自己的連擊紀錄',
      caption: '每次創新高可得免費 5 分鐘',
      description: '連擊創新高的當天可以領取獎勵。',
    },
  },
  {
    id: 4,
    type: 'scooterRentalDays',
    times: 1,
    rewardCouponId: 2,
    availableConditions: [[{ locations: [NORTH_LAKE.key] }]],
    availableDuration,
    durationDays: 7,
    descAttrs: { title: '北湖初體驗', subtitle: '騎乘 1 天' },
  },
  {
    id: 5,
    type: 'scooterRentalDays',
    times: 1,
    rewardCouponId: 2,
    availableConditions: [[{ registerType: 'new' }]],
    availableDuration: [daysFromNow(-60), daysFromNow(-1)],
    durationDays: 7,
    descAttrs: { title: '暑期挑戰', subtitle: '騎乘 1 天' },
  },
];
