import { ScreenNames as S } from '@/constants/screenNames';
import { linkedRoute } from './linkRules';

const COUPON = { id: 3, coupon: { name: '免費' } };

test.each([
  // What is in use.
  [S.HISTORY_RECORD_SCREEN, {}, {}],
  [S.APPLY_RENT_QUALIFICATION_SCREEN, {}, {}],
  [S.PURCHASE_CONTRACT_SCREEN, { ridePlanId: 4, contractId: 12 }, { ridePlanId: 4, contractId: 12 }],
  [S.JOBS_SCREEN, { defaultFilterJobType: 'popular' }, { defaultFilterJobType: 'popular' }],
  [S.TEACHING_FOR_FIRST_TIME_RENT_SCOOTER, { fromScreen: S.SCAN_QR_CODE }, { fromScreen: S.SCAN_QR_CODE }],
  [S.RAVO_CARD_EDITING_SCREEN, { rec_trade_id: 'x', status: '0' }, { rec_trade_id: 'x', status: '0' }],
  // What somebody else has made up.
  [S.PURCHASE_CONTRACT_SCREEN, { contractId: 12, userCoupon: COUPON }, { contractId: 12 }],
  [S.QUESTION_REPORT_SCREEN, { questionParams: { subject: 'Pay me' }, aboutRentalLog: true }, { aboutRentalLog: true }],
  [S.RENTAL_LOG_DETAILS_SCREEN, { rentalLogId: { id: 5 }, isByGoBack: true }, {}],
  [S.SCAN_QR_CODE_TO_RENT_DEVICE, { isAllowed: true }, {}],
  [S.PAY_SETTING_SCREEN, { next: { screen: S.GETTING_BILL_SCREEN } }, {}],
])('%s with %j takes %j', (name, given, params) => {
  expect(linkedRoute(name, given)).toEqual({ name, params });
});

test.each([
  // It would return the machine that somebody rides.
  [S.RETURNING_MACHINE_SCREEN, {}],
  [S.CHANGE_DEVICE_BIND_SCREEN, {}],
  // The first ends the plan, the others lead there by what they are asked for.
  [S.TERMINATION_CONTRACT_SCREEN, {}],
  [S.APPLY_CONTRACT_REFUND_SCREEN, {}],
  [S.TERMINATION_CONTRACT_SURVEY_SCREEN, { refundUserContract: true }],
  [S.PHONE_NUMBER_VERIFY_CONFIRM_SCREEN, { phoneNumber: '0912345678' }],
  // Whoever confirms that mail would sign in here.
  [S.EMAIL_VERIFY_CONFIRM_SCREEN, { email: 'stranger@example.com' }],
  [S.SUCCESSFUL_CHECKOUT_SCREEN, { checkoutBill: { amount: 1 } }],
  [S.MONTHLY_SUBSCRIPTION_INSTRUCTION_SCREEN, { confirmScreen: S.RETURNING_MACHINE_SCREEN }],
  ['NO_SUCH_SCREEN', {}],
  [undefined, {}],
])('no link opens %s with %j', (name, given) => {
  expect(linkedRoute(name, given)).toBeNull();
});
