/*
 * Holds the texts of the plain warnings, keyed by code. Small builders make the rows that differ
 * only in a reason, a verb or a coupon message, so that their shared wording stays the same.
 */
import { ACQUIRE_COUPON_ERROR_MESSAGES } from '@/constants/warnings';

export type BasicWarningRow = {
  /** One paragraph each. */
  lines: readonly string[];
  button: string;
  /** The sentence that leads to the help centre follows. */
  hasHelp?: true;
};

const ANOTHER = '換一台車試試';

/**
 * `reason` lands in mid-sentence: 電量不足 gives 此車輛電量不足無法租借。 It must therefore read on without
 * punctuation.
 */
const notRentable = (reason: string): BasicWarningRow => ({
  lines: [`為了最佳的騎乘體驗，此車輛${reason}無法租借。`, '已通知維運單位處理，請嘗試另一台車輛進行租借。'],
  button: ANOTHER,
});

const takenByOthers = (verb: string): BasicWarningRow => ({
  lines: ['喔不，差一點點...', `車輛已經被其他人${verb}，請嘗試另外一台車${verb}。`],
  button: ANOTHER,
});

/**
 * A code without a message gives an empty paragraph, which keeps `lines` a list of strings.
 */
const couponRow = (code: string): BasicWarningRow => ({
  lines: [ACQUIRE_COUPON_ERROR_MESSAGES[code] ?? ''],
  button: '知道了',
});

/**
 * The value type includes undefined, so a reader has to deal with a code that has no row.
 */
export const BASIC_WARNING_ROWS: Readonly<Record<string, BasicWarningRow | undefined>> = {
  BOOKED_TIMEOUT: { lines: ['你的預約時間已經截止，要用車的話請重新借車'], button: '我知道了' },
  OVER_BOOKED_LIMIT: {
    lines: ['喔不，這一小時內的預約次數已達上限，請改至現場直接掃碼租借。'],
    button: '我知道了',
    hasHelp: true,
  },
  OVER_BOOKED_DISTANCE: { lines: ['你離這台車有點遠，\n無法幫您預約此車喔！'], button: '我知道了' },
  SCOOTER_CONNECTION_DROPPED: notRentable('連線不穩定'),
  SCOOTER_OUT_OF_SERVICE: notRentable('維護中'),
  BATTERY_POWER_TOO_LOW: notRentable('電量不足'),
  RENTED_BY_OTHERS: takenByOthers('租借'),
  BOOKED_BY_OTHERS: takenByOthers('預約'),
  CHECK_VERSION_FAILED: { lines: ['更新檔下載逾時'], button: '知道了' },
  COUPON_NOT_FOUND: couponRow('COUPON_NOT_FOUND'),
  NOT_AVAILABLE_DURATION: couponRow('NOT_AVAILABLE_DURATION'),
  NOT_MATCH_CONDITIONS: couponRow('NOT_MATCH_CONDITIONS'),
  OVER_OVERALL_COUNT: couponRow('OVER_OVERALL_COUNT'),
  OVER_PERUSER_COUNT: couponRow('OVER_PERUSER_COUNT'),
};
