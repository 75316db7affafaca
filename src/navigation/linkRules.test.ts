import { ScreenNames as S } from '@/constants/screenNames';
import { mayLinkOpen } from './linkRules';

test.each([
  [S.HISTORY_RECORD_SCREEN, {}, true],
  [S.PURCHASE_CONTRACT_SCREEN, { contractId: 4 }, true],
  [S.APPLY_RENT_QUALIFICATION_SCREEN, {}, true],
  // It would return the machine that somebody rides.
  [S.RETURNING_MACHINE_SCREEN, {}, false],
  [S.CHANGE_DEVICE_BIND_SCREEN, {}, false],
  [S.SUCCESSFUL_CHECKOUT_SCREEN, { checkoutBill: { amount: 1 } }, false],
  [S.PAY_SETTING_SCREEN, { next: { screen: S.GETTING_BILL_SCREEN } }, false],
  ['NO_SUCH_SCREEN', {}, false],
  [undefined, {}, false],
])('%s with %j: %s', (name, params, allowed) => {
  expect(mayLinkOpen(name, params)).toBe(allowed);
});
