/*
 * Maps a kind of warning to the content of its dialog: the text, the label of the button and, for
 * some kinds, a target screen and a height. It is plain data, read by key. The fallback is not
 * built into the table: an unknown kind gives undefined, as the type of the record says, and the
 * reader has to take the DEFAULT row itself.
 */
import { ScreenNames } from '@/constants/screenNames';
import type { PlainScreenName } from '@/navigation/screenParams';

/**
 * `target` accepts a PlainScreenName only, so a mistyped screen fails the type check. Rows about a
 * missing qualification, phone or email check name the member settings; URL_ERROR, NO_RIDE_PLAN
 * and ALREADY_BUY_RIDE_PLAN name the dashboard. RING and SHARE_POSITION have labels that promise
 * an action but no target, so that action has to come from whoever shows the row. `height` is 380
 * or 404 where a row gives one.
 */
export type WarningRow = { content: string; button: string; target?: PlainScreenName; height?: number };

/** The texts of the warnings. A kind without a row shows the last one. */
export const WARNING_ROWS: Readonly<Record<string, WarningRow | undefined>> = {
  BOOKED_TIMEOUT: { content: '你的預約時間已經截止，要用車的話請重新借車', button: '我知道了' },
  IS_RENTING: { content: '您目前仍在騎乘中，如欲預約車輛，請先進行還車手續', button: '我知道了' },
  RING: { content: '這台不是你預約的車，使用『響鈴找車』幫你認車', button: '響鈴找車' },
  FAR_FROM_CAR: { content: '你離車還太遠，請不要害羞再靠近一點點', button: '我知道了' },
  VERIFYING: {
    content: '很抱歉，你的電動機車服務資格還在審核，待客服確認後，就會傳送審核結果到你的Email地址喔',
    button: '我知道了',
    height: 404,
  },
  VERIFY_PASS: {
    content: '你的電動機車服務資格已經審核成功了!你現在可以使用ravo的電動機車服務!快點來咘吧~',
    button: '我知道了',
    height: 404,
  },
  SHARE_POSITION: { content: '分享你的位置給我，我才能幫你找到附近的ravo車子喔', button: '分享我的位置' },
  RIDE_PLAN_PURCHASED: { content: '你已購買過此方案，確認再次購買嗎？', button: '我知道了', height: 404 },
  EM_QUALIFICATION: {
    content: '你需要先申請電動機車服務資格才可以進行租借喔～',
    button: '去申請',
    target: ScreenNames.MEMBER_SETTING_SCREEN,
  },
  MOBILE: {
    content: '很抱歉，你沒有完成驗證手機號碼的設定，完成前無法租車喔！',
    button: '請至個人檔案完成驗證',
    target: ScreenNames.MEMBER_SETTING_SCREEN,
  },
  EMAIL: {
    content: '很抱歉，你沒有完成驗證 Email 的設定，完成前無法租車喔！',
    button: '請至個人檔案完成驗證',
    target: ScreenNames.MEMBER_SETTING_SCREEN,
  },
  URL_ERROR: { content: '連結參數錯誤', button: '返回首頁', target: ScreenNames.DASHBOARD_SCREEN },
  NO_RIDE_PLAN: { content: '查無方案', button: '返回首頁', target: ScreenNames.DASHBOARD_SCREEN },
  ALREADY_BUY_RIDE_PLAN: { content: '已購買此方案', button: '返回首頁', target: ScreenNames.DASHBOARD_SCREEN },
  IS_RENTING_WHEN_DELETE_ACCOUNT: {
    content: '您目前仍在騎乘中，如欲刪除帳號，請先進行還車手續',
    button: '我知道了',
    height: 380,
  },
  IS_RESERVING_WHEN_DELETE_ACCOUNT: {
    content: '您目前仍在預約中，如欲刪除帳號，請先取消預約',
    button: '我知道了',
    height: 380,
  },
  IS_RUNNING_USER_CONTRACT_WHEN_DELETE_ACCOUNT: {
    content: '您目前仍有進行中方案，如欲刪除帳號，請先中止方案或聯絡客服',
    button: '我知道了',
    height: 380,
  },
  IS_RENTING_WHEN_PURCHASE_CONTRACT: {
    content: '您目前仍在騎乘中，如欲購買方案，請先進行還車手續',
    button: '我知道了',
    height: 380,
  },
  OVERBOOKING: {
    content: '很抱歉，你本週已達2天取消預約超過2次，如果想騎車可到車旁直接掃碼喔~',
    button: '我知道了',
    height: 404,
  },
  BOOKED: { content: '你目前已經有一張預約單', button: '我知道了' },
  BOOKED_BY_OTHERS: { content: '目前此車已經被其他人預約了', button: '我知道了' },
  DEFAULT: { content: '未知錯誤，請聯繫客服', button: '我知道了' },
};
