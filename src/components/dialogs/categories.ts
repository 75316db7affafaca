// Kinds of dialogs in the queue. Two of them have values of an older form, which records of presses know.
export const HINT_TWO_OPTIONS_MODAL = 'HINT_TWO_OPTIONS_MODAL';
export const WARNING_CONFIRM_MODAL = 'WARNING_CONFIRM_MODAL';
export const ACCOUNT_SUSPEND_MODAL = 'ACCOUNT_SUSPEND_MODAL';
export const UNPAID_RIDE_BILL_MODAL = 'unpaidRideBillModal';
export const UNPAID_USER_CONTRACT_MODAL = 'unpaidUserContractModal';
export const UN_CHECKOUT_RIDE_PLAN_MINUTES_MODAL = 'UN_CHECKOUT_RIDE_PLAN_MINUTES_MODAL';
export const UN_CHECKOUT_RIDE_MODAL = 'UN_CHECKOUT_RIDE_MODAL';
export const BASIC_WARNING_MODAL = 'BASIC_WARNING_MODAL';
