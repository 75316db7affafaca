import type { ModalEntry } from '@/stores/modalQueueStore';
import * as Category from './categories';

/** Which dialog shows a hint code, or a refusal of the service. */
export const HINT_MODAL_MAP: Readonly<Record<string, ModalEntry | undefined>> = {
  HAS_NO_LOGIN: { category: Category.HINT_TWO_OPTIONS_MODAL, type: 'REGISTER' },
  HAS_NO_MOBILE_VERIFIED: { category: Category.WARNING_CONFIRM_MODAL, type: 'MOBILE' },
  HAS_NO_EMAIL_VERIFIED: { category: Category.WARNING_CONFIRM_MODAL, type: 'EMAIL' },
  HAS_NO_PAYMENT_METHOD_VERIFIED: { category: Category.HINT_TWO_OPTIONS_MODAL, type: 'BIND_CREDIT_CARD' },
  HAS_UNPAID_USER_CONTRACT: { category: Category.UNPAID_USER_CONTRACT_MODAL },
  HAS_UNPAID_RIDE_BILL_CONTRACT: { category: Category.UNPAID_RIDE_BILL_MODAL },
  HAS_CHECKOUT_RIDE_PLAN_MINUTES: { category: Category.UN_CHECKOUT_RIDE_PLAN_MINUTES_MODAL },
  ALREADY_RENT: { category: Category.HINT_TWO_OPTIONS_MODAL, type: 'ALREADY_RENT' },
  HAS_NO_FINISH_CHECKOUT_RIDE: { category: Category.UN_CHECKOUT_RIDE_MODAL },
  HAS_SUSPEND: { category: Category.ACCOUNT_SUSPEND_MODAL },
  HAS_NO_EM_QUALIFICATION: { category: Category.WARNING_CONFIRM_MODAL, type: 'EM_QUALIFICATION' },
  ALREADY_BOOKED_OVER_LIMIT: { category: Category.BASIC_WARNING_MODAL, type: 'OVER_BOOKED_LIMIT' },
  OVER_VALID_DISTANCE_OF_BOOK: { category: Category.BASIC_WARNING_MODAL, type: 'OVER_BOOKED_DISTANCE' },
  BOOK_ALREADY_TIMEOUT: { category: Category.BASIC_WARNING_MODAL, type: 'BOOKED_TIMEOUT' },
  CANCEL_BOOKING_MACHINE: { category: Category.HINT_TWO_OPTIONS_MODAL, type: 'CANCEL_RESERVATION' },
  SCOOTER_CONNECTION_DROPPED: { category: Category.BASIC_WARNING_MODAL, type: 'SCOOTER_CONNECTION_DROPPED' },
  SCOOTER_OUT_OF_SERVICE: { category: Category.BASIC_WARNING_MODAL, type: 'SCOOTER_OUT_OF_SERVICE' },
  BATTERY_POWER_TOO_LOW: { category: Category.BASIC_WARNING_MODAL, type: 'BATTERY_POWER_TOO_LOW' },
  RENTED_BY_OTHERS: { category: Category.BASIC_WARNING_MODAL, type: 'RENTED_BY_OTHERS' },
  BOOKED_BY_OTHERS: { category: Category.BASIC_WARNING_MODAL, type: 'BOOKED_BY_OTHERS' },
  BOOKED: { category: Category.HINT_TWO_OPTIONS_MODAL, type: 'BOOKED' },
  RENTED_BY_ME: { category: Category.HINT_TWO_OPTIONS_MODAL, type: 'RENTED_BY_ME' },
};
