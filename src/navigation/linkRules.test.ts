import { ScreenNames as S } from '@/constants/screenNames';
import { mayLinkOpen } from './linkRules';

test.each([
  [S.HISTORY_RECORD_SCREEN, {}, true],
  [S.PURCHASE_CONTRACT_SCREEN, { contractId: 4 }, true],
  [S.APPLY_RENT_QUALIFICATION_SCREEN, {}, true],
  // It would return the machine that somebody rides.
  [S.RETURNING_MACHINE_SCREEN, {}, false],
  [S.CHANGE_DEVICE_BIND_SCREEN, {}, false],
  // The first ends the plan, the second does so without its check, the third would take a code for any number.
  [S.TERMINATION_CONTRACT_SCREEN, {}, false],
  [S.APPLY_CONTRACT_REFUND_SCREEN, {}, false],
  [S.PHONE_NUMBER_UPDATE_CONFIRM_SCREEN, { phoneNumber: '0912345678' }, false],
  [S.PHONE_NUMBER_VERIFY_CONFIRM_SCREEN, { phoneNumber: '0912345678' }, false],
  [S.TERMINATION_CONTRACT_SURVEY_SCREEN, {}, true],
  [S.SUCCESSFUL_CHECKOUT_SCREEN, { checkoutBill: { amount: 1 } }, false],
  [S.PAY_SETTING_SCREEN, { next: { screen: S.GETTING_BILL_SCREEN } }, false],
  ['NO_SUCH_SCREEN', {}, false],
  [undefined, {}, false],
])('%s with %j: %s', (name, params, allowed) => {
  expect(mayLinkOpen(name, params)).toBe(allowed);
});
