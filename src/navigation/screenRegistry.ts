/*
 * Lists the app's screens once and derives from that list both a run-time table and the types that
 * guard moves. `ROWS` keeps the literal type of each row, `SCREENS` shows the same rows in a wider
 * form for lookups, and `RegisteredScreen` and `ClosedToLinks` are read from the literals. The
 * link rules build a map from `SCREENS` to turn links away, while `ScreenProps` uses
 * `ClosedToLinks` to decide whether a screen reads its parameters as declared or as unknown. One
 * flag on a row therefore moves both the run-time check and the compile-time one.
 */
import type { ScreenName } from '@/constants/screenNames';
import { ScreenNames as S } from '@/constants/screenNames';
import type { ScreenHeaderOptions } from '@/navigation/headerOptions';

/**
 * The flags are optional and can only be `true`, so leaving one out is how a row says no. For
 * links that makes open the default: a new row without `isClosedToLinks` can be opened by a link
 * at once, though `linkedRoute` drops its parameters until the screen has an entry in `CARRIED`.
 * The flags don't imply each other: `REGISTER_SCREEN` is a step on the way in that links may open,
 * `PHONE_NUMBER_VERIFY_CONFIRM_SCREEN` is such a step closed to them, and `RAVO_CHECKOUT_SCREEN`
 * is closed without being a step.
 */
export type ScreenRow = {
  /**
   * A name should stand in one row only. The link rules key a map by it, where a later row
   * replaces an earlier one, while `ClosedToLinks` takes in a name as soon as one of its rows is
   * marked. With two rows for one screen, the first closed and the second not, links could open
   * it, yet its parameters would still be typed as if only the app gave them. As long as names
   * don't repeat, the order of the rows has no bearing on that lookup.
   */
  name: ScreenName;
  /** Shown from the first frame. Screens without one may set their own when they mount. */
  header?: ScreenHeaderOptions;
  /**
   * A link from outside may not open it: it acts when it mounts, shows or takes pictures, needs the step before it, or
   * would show an invented receipt.
   */
  isClosedToLinks?: true;
  /** Stays as it is without a network, since it tells of the loss itself. */
  keepsItsPlaceOffline?: true;
  /** A step of signing in or registering: whoever is torn out of it begins again at the register screen. */
  isOnTheWayIn?: true;
};

/**
 * `as const` keeps the literal types, and `satisfies` checks the rows against `ScreenRow` without
 * widening them. With a plain annotation, `RegisteredScreen` would grow to the whole of
 * `ScreenName` and `ClosedToLinks` would shrink to `never`, so closed screens would lose their
 * declared parameter types. A mark also reaches beyond its own row: `RETURNING_MACHINE_SCREEN` is
 * closed, so `linkedRoute` gives null for a link that names it, and also for one to
 * `MONTHLY_SUBSCRIPTION_INSTRUCTION_SCREEN` whose `confirmScreen` names it.
 */
const ROWS = [
  // Accounts and member area
  { name: S.REGISTER_SCREEN, isOnTheWayIn: true },
  { name: S.PHONE_NUMBER_UPDATE_SCREEN },
  { name: S.PHONE_NUMBER_UPDATE_CONFIRM_SCREEN, header: { shadowShown: false }, isClosedToLinks: true },
  { name: S.PHONE_NUMBER_VERIFY_SCREEN, isOnTheWayIn: true },
  {
    name: S.PHONE_NUMBER_VERIFY_CONFIRM_SCREEN,
    header: { shadowShown: false },
    isClosedToLinks: true,
    isOnTheWayIn: true,
  },
  { name: S.EMAIL_VERIFY_SCREEN, isOnTheWayIn: true },
  { name: S.EMAIL_VERIFY_CONFIRM_SCREEN, header: { shadowShown: false }, isClosedToLinks: true, isOnTheWayIn: true },
  { name: S.MEMBER_INFO_SCREEN },
  { name: S.MEMBER_SETTING_SCREEN },
  { name: S.USERNAME_UPDATE_SCREEN, header: { title: '姓名', shadowShown: false, dividerShown: true } },
  { name: S.TERMS_SCREEN, header: { title: '服務條款' } },
  { name: S.PRIVACY_SCREEN, header: { title: '隱私說明' } },
  { name: S.DETECT_DEVICE_BIND_SCREEN, isClosedToLinks: true, isOnTheWayIn: true },
  { name: S.CHANGE_DEVICE_BIND_SCREEN, isClosedToLinks: true, isOnTheWayIn: true },
  { name: S.PERSONAL_PROFILE_SCREEN },
  { name: S.INVOICE_SETTING_SCREEN, header: { title: '發票設定', shadowShown: false, dividerShown: true } },
  { name: S.AUTO_RETURN_SETTING_SCREEN, header: { title: '用戶設定', shadowShown: false, dividerShown: true } },
  { name: S.ABOUT_SCREEN },
  { name: S.ACCOUNT_SETTING_SCREEN },
  // Checkout and payment
  { name: S.RAVO_CARD_BINDING_SCREEN, header: { shadowShown: false }, isOnTheWayIn: true },
  { name: S.RAVO_CHECKOUT_SCREEN, isClosedToLinks: true },
  { name: S.SUCCESSFUL_CHECKOUT_SCREEN, isClosedToLinks: true },
  { name: S.FAIL_CHECKOUT_SCREEN, isClosedToLinks: true },
  { name: S.RAVO_CHECKOUT_UNPAID_SCREEN, isClosedToLinks: true },
  { name: S.SUCCESSFUL_UNPAID_CHECKOUT_SCREEN, isClosedToLinks: true },
  { name: S.FAIL_UNPAID_CHECKOUT_SCREEN, isClosedToLinks: true },
  { name: S.SPECIAL_CHECKOUT_SCREEN, isClosedToLinks: true },
  { name: S.SUCCESSFUL_SPECIAL_CHECKOUT_SCREEN, isClosedToLinks: true },
  { name: S.FAIL_SPECIAL_CHECKOUT_SCREEN, isClosedToLinks: true },
  { name: S.PAY_SETTING_SCREEN },
  { name: S.PAYMENT_METHOD_SETTING_SCREEN, isClosedToLinks: true, isOnTheWayIn: true },
  { name: S.RAVO_CARD_EDITING_SCREEN, header: { shadowShown: false } },
  { name: S.RIDE_PLAN_CHECKOUT_SCREEN, isClosedToLinks: true },
  { name: S.SUCCESSFUL_RIDE_PLAN_CHECKOUT_SCREEN, isClosedToLinks: true },
  { name: S.FAILED_RIDE_PLAN_CHECKOUT_SCREEN, isClosedToLinks: true },
  { name: S.FAILED_CHECKOUT_SCREEN, isClosedToLinks: true },
  { name: S.SUSPENDED_IMPOSE_FINE_CHECKOUT_SCREEN, isClosedToLinks: true },
  { name: S.SUCCESSFUL_SUSPENDED_IMPOSE_FINE_CHECKOUT_SCREEN, isClosedToLinks: true },
  { name: S.SUSPENDED_LOG_DETAILS_SCREEN },
  // Onboarding and tutorials
  { name: S.TEACHING_AFTER_REGISTERED },
  { name: S.TEACHING_FOR_FIRST_TIME_RENT_SCOOTER },
  { name: S.TEACHING_FOR_FIRST_TIME_RENT_VEHICLE },
  { name: S.REQUEST_PERMISSIONS_SCREEN, isOnTheWayIn: true },
  { name: S.ONBOARD_INVESTIGATION_SCREEN, isOnTheWayIn: true },
  { name: S.NOVICE_TUTORIAL_MANIPULATE_DEMO_SCREEN },
  { name: S.NOVICE_TUTORIAL_FORBID_RIDE_OUT_E_FENCE_SCREEN },
  { name: S.NOVICE_TUTORIAL_RIDE_ADVICE_SCREEN },
  { name: S.NOVICE_TUTORIAL_VEHICLE_INSPECTION_SCREEN },
  { name: S.NOVICE_TUTORIAL_TEMP_PARK_REMINDER_SCREEN },
  { name: S.NOVICE_TUTORIAL_RETURN_SCOOTER_REMINDER_SCREEN },
  {
    name: S.NOVICE_TUTORIAL_WARNING_SECTION_SCREEN,
    header: { title: '注意特定路段', shadowShown: false, dividerShown: true },
  },
  { name: S.SCOOTER_RIDE_TUTORIAL_SCREEN },
  // Dashboard and map
  { name: S.DASHBOARD_SCREEN, keepsItsPlaceOffline: true },
  { name: S.E_FENCE_INTRODUCTION_SCREEN, header: { title: '電子圍籬', goBackIconShown: false, shadowShown: false } },
  { name: S.GUEST_DASHBOARD_SCREEN },
  // Rental and return
  { name: S.SCAN_QR_CODE },
  { name: S.SCAN_QR_CODE_TO_RENT_DEVICE },
  { name: S.TAKE_PICTURE_FOR_RETURN, isClosedToLinks: true },
  { name: S.DISPLAY_PICTURE_AND_UPLOAD, isClosedToLinks: true },
  { name: S.UPLOAD_IMAGE_PROGRESS_IMAGE_SCREEN, isClosedToLinks: true },
  { name: S.DEVICE_LAST_PICTURE_SCREEN, isClosedToLinks: true },
  { name: S.GETTING_BILL_SCREEN, isClosedToLinks: true },
  { name: S.RETURNING_MACHINE_SCREEN, isClosedToLinks: true },
  { name: S.INSPECTION_AFTER_RENT_SCREEN },
  // Ride plans and contracts
  { name: S.TOP_UP_MINUTES_SCREEN, header: { title: '加值時數', shadowShown: false, dividerShown: true } },
  { name: S.MANAGE_PLAN_QUALIFICATION_SCREEN, header: { title: '管理會員資格' } },
  { name: S.DEPRECATED_CONTRACT_BILL_LIST_SCREEN },
  { name: S.CONTRACT_BILL_CHECKOUT_SCREEN, isClosedToLinks: true },
  { name: S.SUCCESSFUL_CONTRACT_BILL_CHECKOUT_SCREEN, isClosedToLinks: true },
  { name: S.PLAN_LIST_SCREEN },
  { name: S.MONTHLY_SUBSCRIPTION_INSTRUCTION_SCREEN },
  { name: S.SWITCH_PLAN_NOTICE_SCREEN },
  { name: S.PLAN_SCREEN },
  { name: S.INTRO_HOURLY_RIDE_PLAN_SCREEN },
  { name: S.TERMINATION_CONTRACT_SURVEY_SCREEN, isClosedToLinks: true },
  { name: S.LIQUIDATED_DAMAGES_CHECK_SCREEN },
  { name: S.LIQUIDATED_DAMAGES_CHECKOUT_SCREEN, isClosedToLinks: true },
  { name: S.TERMINATION_CONTRACT_SCREEN, isClosedToLinks: true },
  { name: S.SUCCESSFUL_HANDLED_CONTRACT_SCREEN, isClosedToLinks: true },
  { name: S.APPLY_CONTRACT_REFUND_SCREEN, isClosedToLinks: true },
  { name: S.PURCHASE_CONTRACT_SCREEN },
  { name: S.SUCCESSFUL_PURCHASE_CONTRACT_SCREEN, isClosedToLinks: true },
  { name: S.FAIL_PURCHASE_CONTRACT_SCREEN, isClosedToLinks: true },
  { name: S.UPGRADE_PURCHASE_CONTRACT_SCREEN, isClosedToLinks: true },
  { name: S.SUCCESSFUL_UPGRADE_PURCHASE_CONTRACT_SCREEN, isClosedToLinks: true },
  { name: S.ALTER_NEXT_RIDE_PLAN_SCREEN, header: { title: '變更下期方案', shadowShown: false, dividerShown: true } },
  { name: S.PURCHASE_CONTRACT_TOP_UP_MINUTES_CHECKOUT_SCREEN, isClosedToLinks: true },
  { name: S.SUCCESSFUL_PURCHASE_CONTRACT_TOP_UP_MINUTES_CHECKOUT_SCREEN, isClosedToLinks: true },
  { name: S.CONVERT_CONTRACT_CHECKOUT_SCREEN, isClosedToLinks: true },
  { name: S.SUCCESSFUL_CONVERT_CONTRACT_CHECKOUT_SCREEN, isClosedToLinks: true },
  {
    name: S.PAUSE_CONTRACT_SCREEN,
    header: { title: '變更下期方案', shadowShown: false, dividerShown: true },
    isClosedToLinks: true,
  },
  {
    name: S.CHANGE_PLAN_LIST_SCREEN,
    header: { title: '變更方案', shadowShown: false, dividerShown: true },
    isClosedToLinks: true,
  },
  { name: S.SAVED_COMMUTING_TIME_SCREEN, header: { shadowShown: false, dividerShown: true }, isClosedToLinks: true },
  {
    name: S.ACQUIRE_STOP_CANCEL_AUTO_RENEW_CONTRACT_COUPON_SCREEN,
    header: { shadowShown: false, dividerShown: true },
    isClosedToLinks: true,
  },
  { name: S.APPLY_COUPON_TO_AUTO_RENEW_CONTRACT_SCREEN, isClosedToLinks: true },
  // Help centre, announcements and notifications
  { name: S.HELP_CENTER_SCREEN },
  { name: S.QUESTION_REPORT_SCREEN },
  { name: S.ANNOUNCEMENT_SCREEN, header: { title: '公告', shadowShown: false } },
  { name: S.NOTIFICATION_SCREEN },
  { name: S.CUSTOMER_SERVICE_CHAT_BOT, header: { title: '幫助中心', shadowShown: false, dividerShown: true } },
  // Passport applications and rent qualification
  { name: S.RENT_QUALIFICATION_TAKE_MAIN_PIC_SCREEN },
  { name: S.APPLY_PASSPORT_SCREEN },
  { name: S.APPLY_PASSPORT_FORM_SCREEN },
  { name: S.APPLY_RENT_QUALIFICATION_SCREEN },
  { name: S.TAKE_APPLY_PICTURE_SCREEN, header: { shadowShown: false, theme: 'DARK' }, isClosedToLinks: true },
  { name: S.DISPLAY_APPLY_PASSPORT_PICTURE_SCREEN, isClosedToLinks: true },
  { name: S.UPLOAD_APPLY_PASSPORT_PICTURE_SCREEN, isClosedToLinks: true },
  // Ride history and records
  { name: S.HISTORY_RECORD_SCREEN },
  { name: S.RENTAL_LOG_DETAILS_SCREEN },
  { name: S.RAVO_COIN_RECORD_SCREEN, header: { title: '咘幣紀錄', shadowShown: false, dividerShown: true } },
  { name: S.CONTRACT_BILL_LIST_SCREEN, header: { title: '方案紀錄', shadowShown: false, dividerShown: true } },
  {
    name: S.RIDE_PLAN_MINUTES_RECORD_LIST_SCREEN,
    header: { title: '時數紀錄', shadowShown: false, dividerShown: true },
  },
  // App shell and app services
  { name: S.SPLASH_SCREEN, isClosedToLinks: true },
  { name: S.CONTRACT_REDIRECTION_SCREEN, isClosedToLinks: true },
  { name: S.LINE_PAY_CHECKOUT_RESULT_REDIRECTION_SCREEN, isClosedToLinks: true },
  { name: S.BIND_CARD_RESULT_REDIRECTION_SCREEN, isClosedToLinks: true },
  { name: S.USER_NOTIFICATION_REDIRECTION_SCREEN, isClosedToLinks: true },
  { name: S.REDIRECTION_SCREEN, isClosedToLinks: true },
  // Coupons, missions and rewards
  { name: S.USER_COUPON_LIST_SCREEN },
  { name: S.HISTORY_USER_COUPON_LIST_SCREEN, header: { title: '歷史紀錄', shadowShown: false, dividerShown: true } },
  { name: S.ACQUIRE_COUPON_REDIRECTION_SCREEN, isClosedToLinks: true },
  { name: S.USER_COUPON_LIST_WHEN_CHECKOUT_SCREEN, isClosedToLinks: true },
  { name: S.RAVO_LIFE_CIRCLE_SCREEN },
  { name: S.SCOOTER_RENTAL_COMBO_MISSION_INSTRUCTIONS_SCREEN },
  { name: S.SCOOTER_RENTAL_COMBO_MISSION_SCREEN },
  { name: S.ACHIEVE_USER_MISSION_HINT_SCREEN },
  { name: S.RAVO_LIFE_CIRCLE_ADVERTISEMENT_USE_SCREEN },
  { name: S.RAVO_LIFE_CIRCLE_ADVERTISEMENT_SCREEN, header: { title: '詳細資訊', shadowShown: false } },
  { name: S.REDIRECT_USE_USER_COUPON_SCREEN },
  // Jobs map
  { name: S.JOBS_SCREEN },
  { name: S.JOB_FILTER_SCREEN },
] as const satisfies readonly ScreenRow[];

/** Every screen of the app. What is rendered for a name stands in screenComponents.ts. */
export const SCREENS: readonly (ScreenRow & { name: RegisteredScreen })[] = ROWS;
/**
 * Read from `ROWS` and not from `SCREENS`, whose own type is built on this one. A screen that has
 * a name but no row is left out: it can't be a key of `ScreenLoaders`, and `isScreenName` doesn't
 * know it, so a link to it comes to null. `SCREENS` is widened to `ScreenRow` so that a lookup can
 * ask any row for an optional flag; the literal type of a row such as that of `ABOUT_SCREEN` has
 * no `isClosedToLinks` to read. The intersection there puts the narrower name back.
 */
export type RegisteredScreen = (typeof ROWS)[number]['name'];

/** Only the app itself opens them, so their parameters are what the move has given. */
export type ClosedToLinks = Extract<(typeof ROWS)[number], { isClosedToLinks: true }>['name'];
