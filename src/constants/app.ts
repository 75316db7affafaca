import { EnvConfig } from './environment';

/** Storage keys, card codes and the service's error codes, by the names that everybody uses. */
export const AppConstants = {
  ACCESS_TOKEN: 'ACCESS_TOKEN',
  ONBOARD_USER_TYPE: 'USER_TYPE',
  BIND_CARD_RESULT_FAILED: 'BIND_CARD_RESULT_FAILED',
  REDIRECT_TO_3D_VERIFY: 'REDIRECT_TO_3D_VERIFY',
  VISA: 1,
  MASTER_CARD: 2,
  JCB: 3,
  UNION_PAY: 4,
  AMEX: 5,
  HANDLE_DEEP_LINK_URL_BASE: `${EnvConfig.WEB_HOST ?? ''}/appLink`,
  CHANGE_DEVICE_TIMES_DURING_PERIOD: 2,
  /** In days. */
  CHANGE_DEVICE_PERIOD: 30,
  EMAIL_TEMPLATE: { ACCOUNT_APPLY_SUCCESS: 'accountApplySuccess' },
  ACCOUNT_NOT_FOUND: 'ACCOUNT_NOT_FOUND',
  ACCOUNT_NO_EMAIL: 'ACCOUNT_NO_EMAIL',
  SCOOTER_NOT_FOUND: 'SCOOTER_NOT_FOUND',
  RENTED_BY_ME: 'RENTED_BY_ME',
  RENTED_BY_OTHERS: 'RENTED_BY_OTHERS',
  SCOOTER_OUT_OF_SERVICE: 'SCOOTER_OUT_OF_SERVICE',
  BATTERY_POWER_TOO_LOW: 'BATTERY_POWER_TOO_LOW',
  BOOKED_BY_OTHERS: 'BOOKED_BY_OTHERS',
  SCOOTER_CONNECTION_DROPPED: 'SCOOTER_CONNECTION_DROPPED',
  BOOKED: 'BOOKED',
  HAS_UNPAID_RIDE: 'HAS_UNPAID_RIDE',
  HAS_UNPAID_USER_CONTRACT: 'HAS_UNPAID_USER_CONTRACT',
  HAS_UNCHECKOUT_MACHINE: 'HAS_UNCHECKOUT_MACHINE',
  ALREADY_RENT: 'ALREADY_RENT',
} as const;

/** Bookings that a rider may make within one hour. */
export const RESERVATION_LIMIT_TIMES = 2;
/** From the rider to the station of the machine to book. */
export const MAX_KM_DISTANCE_RESERVABLE = 1;
export const DAY_CAN_REFUNDABLE = 7;

/** Device storage: the payment that was begun with LINE Pay and has not come back yet. */
export const LINE_PAY_TRADE_ID = 'LINE_PAY_TRADE_ID';

/** Rows that the service keeps for each rider. */
export const USER_META_KEYS = {
  /** A replacement token that the service left after the rider changed the e-mail address. */
  UPDATE_TOKEN_META_KEY: 'update_token',
  RESUME_CONTRACT: 'resume_contract',
  AUTO_RETURN: 'auto_return_if_forget',
  RENTING_MACHINE: 'renting_machine',
  CORE_INFO: 'core_info',
  MISSIONS: 'missions',
  PAYMENT_METHOD: 'payment_method',
} as const;

export const LOCATION_META_KEYS = {
  IS_USER_TO_BE_DETERMINED_AREA: 'is_user_to_be_determined_area',
  WARNING_SECTION: 'warning_section',
} as const;

export const MACHINE_COMMAND_TYPES = {
  SCOOTER: { LOCK: 'lock', UNLOCK: 'unlock', LOCATION: 'location' },
  VEHICLE: { LOCK: 'Off', UNLOCK: 'IGNOn', LOCATION: 'location' },
} as const;

export const PAYMENT_METHODS = { LINE_PAY: 'linePay', CREDIT_CARD: 'creditCard' } as const;
export type PaymentMethod = (typeof PAYMENT_METHODS)[keyof typeof PAYMENT_METHODS];

export const LOGIN_TYPES = { APPLE: 'apple', GOOGLE: 'google' } as const;

/** Where maps start before the rider's position is known. */
export const INITIAL_COORDINATE = { latitude: 24.786910883028696, longitude: 120.99727397867707 } as const;

const helpPage = (path: string) => `${EnvConfig.HELP_WEB_HOST ?? ''}/hc/zh-tw${path}`;

/** Pages of the help centre, opened in the device's browser. */
export const FAQ_LINK = {
  MAIN: helpPage(''),
  CONTRACT: helpPage('/categories/7344901802255-方案訂閱'),
  MISSION: EnvConfig.FAQ_MISSION_PAGE ?? helpPage(''),
  MEMBER: helpPage('/categories/6924277937167-會員與支付'),
  PAY: helpPage('/sections/7345072036623-支付設定'),
  ACTIVATE: helpPage('/categories/8324859563151-活動'),
  RIDE_ADVICE: helpPage('/categories/6527207888143-%E9%A8%8E%E4%B9%98%E8%88%87%E5%AE%89%E5%85%A8'),
  AUTO_RENEW_CONTRACT: EnvConfig.FAQ_AUTO_RENEW_PAGE ?? helpPage(''),
  HOW_TO_RIDE_SCOOTER: EnvConfig.FAQ_HOW_TO_RIDE_PAGE ?? helpPage(''),
  TERMS: EnvConfig.FAQ_TERMS_PAGE ?? helpPage(''),
  HOW_TO_USE_COUPON: EnvConfig.FAQ_COUPON_PAGE ?? helpPage(''),
} as const;
