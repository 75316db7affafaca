/*
 * Runs the payment page of a fine, and the details page of a paid one, against a fake service
 * whose answers can be changed while a page is open. The payment cases open with an unpaid fine,
 * change an answer, press the button and then compare what was written and where the rider was
 * moved.
 */
import { screen } from '@testing-library/react-native';
import { ScreenNames as S } from '@/constants/screenNames';
import { SuspendedLogDetailsScreen } from '@/screens/history/SuspendedLogDetailsScreen';
import type { Answers } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { ACCOUNT_ID } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { SuspendedImposeFineCheckoutScreen } from './SuspendedImposeFineCheckoutScreen';

const CARD = { id: 12, accountId: ACCOUNT_ID, cardType: 1, lastFour: '4242', isValid: true };
const FINES = 'GET account-penalty/self';
const PAY = 'POST account-penalty/impose-fine/9';
/**
 * Began a day ago, ends in a day, and is neither revoked nor satisfied: it can be paid unless a
 * case overrides one of these fields.
 */
const fine = (more: object = {}) => ({
  id: 9,
  type: 'suspended',
  fine: 500,
  description: '未依規定停放車輛',
  isRevoked: false,
  isSatisfied: false,
  startingTime: new Date(Date.now() - 86_400_000).toISOString(),
  endTime: new Date(Date.now() + 86_400_000).toISOString(),
  remark: null,
  ...more,
});

beforeEach(() => jest.spyOn(console, 'info').mockImplementation(() => {}));

async function open(answers: Answers) {
  const route = { name: S.SUSPENDED_IMPOSE_FINE_CHECKOUT_SCREEN, params: { suspendedId: 9 } };
  const page = await openScreen(<SuspendedImposeFineCheckoutScreen route={route} />, {
    rider: { id: ACCOUNT_ID, selectedCreditCardId: 12 },
    answers: { 'GET transaction-logs/get-card': [CARD], ...answers },
  });
  await pass(1000);
  return page;
}

test.each([
  ['paid', { success: true }],
  ['paid elsewhere meanwhile', { success: false, error: 'ALREADY_PAID' }],
])('a fine that is %s leads to the receipt', async (_, answer) => {
  const page = await open({ [FINES]: [fine()] });
  // The fine becomes satisfied at the moment of the answer, so reads before it still find it open.
  // In the second row the answer is an error, and only a later read can show that the fine is
  // paid.
  page.answers[PAY] = () => {
    page.answers[FINES] = [fine({ isSatisfied: true })];
    return answer;
  };
  await press('付款 500 元');
  await pass(2000);
  // Exactly one: ALREADY_PAID must not bring on a second charge.
  expect(page.writes().filter((call) => call === PAY)).toHaveLength(1);
  expect(page.moves).toMatchObject([
    [S.SUCCESSFUL_SUSPENDED_IMPOSE_FINE_CHECKOUT_SCREEN, { suspendedImpose: { id: 9, fine: 500 } }],
  ]);
});

test('a fine that was raised meanwhile is not charged unseen', async () => {
  const page = await open({ [FINES]: [fine()], [PAY]: { success: true } });
  // Raised after the page was drawn, so its button still says 500. The first press reads 800 and
  // sends nothing; the second is on the new button and pays.
  page.answers[FINES] = [fine({ fine: 800 })];
  await press('付款 500 元');
  await pass(2000);
  expect(page.writes()).not.toContain(PAY);
  await press('付款 800 元');
  await pass(2000);
  expect(page.writes()).toContain(PAY);
});

test.each([
  ['revoked', [fine({ isRevoked: true })]],
  ['ended', [fine({ endTime: '2001-01-01' })]],
  ['removed', []],
])('a fine that was %s meanwhile is not charged', async (_, now) => {
  // The payment would succeed if it were sent, so it is the check before it that has to hold it
  // back.
  const page = await open({ [FINES]: [fine()], [PAY]: { success: true } });
  page.answers[FINES] = now;
  await press('付款 500 元');
  await pass(2000);
  // Compared as a pair: no payment went out, and the one move was to the history.
  expect([page.writes().includes(PAY), page.moves]).toEqual([false, [[S.HISTORY_RECORD_SCREEN]]]);
});

test('one that was paid before leads to its details', async () => {
  const page = await open({ [FINES]: [fine({ isSatisfied: true })] });
  // The screen resets to the history with the details on top; the recorded move names the details.
  expect(page.moves).toEqual([[S.SUSPENDED_LOG_DETAILS_SCREEN, { suspendedId: 9 }]]);
});

test('one that nobody knows leads back to the history', async () => {
  // An empty list that was read without an error makes useFine answer null, not undefined, so the
  // page offers a way back instead of waiting on.
  const page = await open({ [FINES]: [] });
  await press('返回');
  expect(page.moves).toEqual([[S.HISTORY_RECORD_SCREEN]]);
});

// The remark is JSON within a string, and the card's digits are read from its imposed part. Text
// that does not parse must leave them out.
test.each([
  ['the card', JSON.stringify({ imposed: CARD }), 1],
  ['no digits for a remark that can’t be read', '{broken', 0],
])('the details of a paid fine show %s', async (_, remark, count) => {
  const route = { name: S.SUSPENDED_LOG_DETAILS_SCREEN, params: { suspendedId: 9 } };
  await openScreen(<SuspendedLogDetailsScreen route={route} />, {
    answers: { [FINES]: [fine({ isSatisfied: true, remark })] },
  });
  await pass(1000);
  expect(screen.queryAllByText('4242')).toHaveLength(count);
});
