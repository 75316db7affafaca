/*
 * Renders the conversion checkout and the bill checkout of an old plan against a faked service,
 * then checks which calls that pay, end or buy were sent and where the rider landed. `open`
 * supplies the default answers and lets the page load. Tests then often change an entry of the
 * returned `answers` before pressing, so the page shows one state while the press meets a newer
 * one. `charges` reads back the order of the calls that matter.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { writeEntry } from '@/api/queryClient';
import { STATIONS } from '@/hooks/fleet/machinePatches';
import type { Answers } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { ACCOUNT_ID } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { ContractBillCheckoutScreen } from './ContractBillCheckoutScreen';
import { ConvertContractCheckoutScreen } from './ConvertContractCheckoutScreen';

const CARD = { id: 1, accountId: ACCOUNT_ID, cardType: 1, lastFour: '4242', isValid: true };
const SELF = 'GET user-contracts/self';
const CAN_BUY = 'GET contracts/can-purchase/20';
const BILLS = 'POST user-contracts/pay-unpaid-bill-by-user';
const END = 'POST user-contracts/terminate/5';
const BUY = 'POST contracts/purchase-with-creditcard/20';
const START = '2024-01-01T00:00:00+08:00';

/** An old plan with so many instalments left open. */
const owing = (count: number, amount = 299) => ({
  id: 5,
  contractId: 1,
  isActive: true,
  details: JSON.stringify({
    startTime: START,
    endTime: '2999-01-01',
    activateDatas: Array.from({ length: count }, (_, idx) => ({
      idx,
      isPaid: false,
      isActivated: true,
      date: START,
      amount,
      ridePlanDuration: [`2024-0${idx + 1}-01T00:00:00+08:00`, `2024-0${idx + 2}-01T00:00:00+08:00`],
      activatedUserRidePlanId: 7,
    })),
  }),
  activateLogs: '[]',
});

/**
 * Shares id 1 with the item of contract 1 below, and its details mark it as a plan that can be
 * converted.
 */
const oldPlan = { id: 1, actualPayPrice: 299, details: '{"deprecated":true}' };

/**
 * `others` is spread last, so a test can replace any default answer before the first render.
 */
async function open(
  Screen: typeof ConvertContractCheckoutScreen | typeof ContractBillCheckoutScreen,
  others: Answers = {},
) {
  // Contract 1 points to contract 20, whose item 2 is the plan for 349. With one open instalment
  // of 299 the conversion button reads 299 + 349 = 648, and the bill page reads 299.
  const answers: Answers = {
    'GET transaction-logs/get-card': [CARD],
    'GET ride-plans': [oldPlan, { id: 2, planMinutes: 300, actualPayPrice: 349, details: '{}' }],
    'GET contracts': [
      { id: 1, itemId: 1, paymentType: 'Monthly', details: '{"convertContractId":20}' },
      { id: 20, itemId: 2, paymentType: 'Monthly', details: '{}' },
    ],
    [CAN_BUY]: { canPurchase: true },
    [SELF]: [owing(1)],
    'GET rental-logs/get-rental-logs-by-account': [],
    'GET coupons': [],
    'GET user-coupons/self': [],
    'POST contracts/estimate-purchase/20': { result: { details: '{"activateDatas":[{"amount":349}]}' } },
    'GET user-contracts/take-self-effect': {
      activeUserContract: [owing(1)],
      runningUserContract: [owing(1)],
      activatedUserRidePlan: { id: 7, userContractId: 5, endDate: '2999-01-01', ridePlan: oldPlan },
    },
    ...others,
  };
  const rider = { id: ACCOUNT_ID, selectedCreditCardId: 1, userCards: [CARD] };
  const opened = await openScreen(<Screen route={{ name: 'X', params: {} } as never} />, { rider, answers });
  // The buttons are found by the amount in their name, so the answers have to arrive before a test
  // presses.
  await pass(3000);
  // A function, because the writes go on growing after `open` returns. Other writes, such as the
  // estimate, which is a POST too, are filtered out.
  const charges = () => opened.writes().filter((call) => [BILLS, END, BUY].includes(call));
  return { ...opened, charges };
}

test('whoever may not buy the new plan keeps the old one', async () => {
  const { answers, charges, moves } = await open(ConvertContractCheckoutScreen);
  // Set after the page has opened, so the refusal is met during the press. The old plan must not
  // be ended or its bills paid before this answer is in, or the rider would be left without either
  // plan.
  answers[CAN_BUY] = { canPurchase: false, reasons: ['OVER_PURCHASE_LIMIT'] };
  await press('付款 $ 648 元');
  await pass(8000);
  await pass(100);
  expect(charges()).toEqual([]);
  expect(moves).toMatchObject([['FAILED_CHECKOUT_SCREEN', { reason: { error: 'OVER_PURCHASE_LIMIT' } }]]);
});

// A second open instalment turns 299 into 598, and with the new plan 648 into 947. The press was
// for the smaller sum, so nothing may be sent; the button takes the new amount and waits for
// another press.
test.each([
  ['a conversion', ConvertContractCheckoutScreen, '付款 $ 648 元', '付款 $ 947 元'],
  ['the payment of the bills', ContractBillCheckoutScreen, '付款 299 元', '付款 598 元'],
])('%s asks again when more is owed by now', async (_, Screen, agreed, grown) => {
  const { answers, charges, moves } = await open(Screen);
  answers[SELF] = [owing(2)];
  await press(agreed);
  await pass(3000);
  expect(charges()).toEqual([]);
  expect(moves).toEqual([]);
  expect(screen.getByRole('button', { name: grown })).toBeEnabled();
});

test('on a slow line an old plan without open bills ends after one answer, and the new one is bought after the next', async () => {
  // Rides wait for the names of their stations.
  writeEntry(STATIONS, { scooterStations: [{ id: 1 }], vehicleStations: [] } as never);
  // Without open instalments the old plan adds nothing to the price, which leaves 349, and the
  // bill call is not expected among the charges.
  const { answers, charges } = await open(ConvertContractCheckoutScreen, { [SELF]: [owing(0)] });
  for (const [call, answer] of Object.entries({ ...answers, [END]: { terminatedUserContract: {} } })) {
    // The third argument of `setTimeout` is handed to `done`, so each call resolves with its
    // former answer after three seconds.
    answers[call] = () => new Promise((done) => setTimeout(done, 3000, answer));
  }
  // The checks answer at 3000 ms, so the end has been sent by 3500. Its own answer comes at about
  // 6000, and by 6500 the purchase has followed. Checks made one after another would miss the
  // first mark.
  fireEvent.press(screen.getByRole('button', { name: '付款 $ 349 元' }));
  await pass(3500);
  expect(charges()).toEqual([END]);
  await pass(3000);
  expect(charges()).toEqual([END, BUY]);
});

test('a bill of 0 dollars is paid too: until then the list calls it failed', async () => {
  const { answers, charges, moves } = await open(ContractBillCheckoutScreen, { [SELF]: [owing(1, 0)] });
  answers[BILLS] = { payUnpaidActivateDataResult: [{ paymentSuccess: true, orderId: 'c-5_a-0' }] };
  await press('付款 0 元');
  await pass(6000);
  expect(charges()).toEqual([BILLS]);
  expect(moves.map(([name]) => name)).toEqual(['SUCCESSFUL_CONTRACT_BILL_CHECKOUT_SCREEN']);
});

// Here the check itself fails instead of answering no. The failure screen still receives
// `canPurchase: false` as its reason, and no charge has been sent.
test('a check that is refused is not put down to the card', async () => {
  const { answers, charges, moves } = await open(ConvertContractCheckoutScreen);
  answers[CAN_BUY] = { error: 'CONTRACT_NOT_FOUND' };
  await press('付款 $ 648 元');
  await pass(8000);
  await pass(100);
  expect(charges()).toEqual([]);
  expect(moves).toMatchObject([['FAILED_CHECKOUT_SCREEN', { reason: { canPurchase: false } }]]);
});
