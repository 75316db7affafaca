/*
 * Drives the paying writes through `paymentOf` against a faked service and checks how each payment
 * is said to have ended. The tables `byCard` and `byLinePay` pair a hook with its variables and
 * the request it sends, and `pay` turns such a row and an answer into a payment. Cases that hold
 * for both tables run first; the tests after them take up LINE Pay's page, a machine it does not
 * pay for, and bills charged one by one.
 */
import { act, renderHook } from '@testing-library/react-native';
import { writeEntry } from '@/api/queryClient';
import { RENTAL_LOGS } from '@/hooks/queries/rideStations';
import { fakeService, lostConnection, noAnswer, refusal } from '@/testing/fakeService';
import { signIn } from '@/testing/signIn';
import type { MutationHandle } from './defineMutation';
import * as contractHooks from './machineContractMutationHooks';
import * as hooks from './mutationHooks';
import { type Payment, paymentOf } from './payment';

/**
 * With `never` as the variables type, hooks that take quite different variables fit one table.
 * `refused` is set where a refusal inside a reply has a shape of its own.
 */
type Write = { useHook: () => MutationHandle<unknown, never>; variables: unknown; call: string; refused?: object };

const ride = { type: 'SCOOTER', payload: {} };
const purchase = { contractId: 3 };
const topUp = { userContractId: 12, topUpMinutesId: 1 };
/**
 * The code sits one level deeper than in the default refusal, yet the test still expects `error`
 * at the top of the reason.
 */
const refusedRide = { success: false, result: { error: 'CARD_NOT_FOUND' } };

const byCard: Record<string, Write> = {
  'a ride': {
    useHook: contractHooks.useCheckout,
    variables: ride,
    call: 'POST scooters-infos/checkout-with-creditcard',
    refused: refusedRide,
  },
  'a contract': {
    useHook: contractHooks.usePurchaseContract,
    variables: purchase,
    call: 'POST contracts/purchase-with-creditcard/3',
  },
  'a top-up': {
    useHook: contractHooks.usePurchaseContractTopUpMinutes,
    variables: topUp,
    call: 'POST user-contracts/top-up-with-creditcard/12/1',
  },
  'old bills': {
    useHook: hooks.usePayUnpaidUserContract,
    variables: undefined,
    call: 'POST user-contracts/pay-unpaid-bill-by-user',
  },
  'a fine': { useHook: hooks.useSuspendedImposeFineCheckout, variables: 7, call: 'POST account-penalty/impose-fine/7' },
};
const byLinePay: Record<string, Write> = {
  'a ride by LINE Pay': {
    useHook: contractHooks.useCheckoutByLinePay,
    variables: ride,
    call: 'POST scooters-infos/checkout-with-line-pay',
    refused: refusedRide,
  },
  'a contract by LINE Pay': {
    useHook: contractHooks.usePurchaseContractByLinePay,
    variables: purchase,
    call: 'POST contracts/purchase-with-line-pay/3',
  },
  'a top-up by LINE Pay': {
    useHook: contractHooks.usePurchaseContractTopUpMinutesByLinePay,
    variables: topUp,
    call: 'POST user-contracts/top-up-with-line-pay/12/1',
  },
};

/**
 * The one call named by the row gets the answer under test, so a second `pay` in the same test
 * starts with a service of its own.
 */
async function pay({ useHook, variables, call }: Write, answer: unknown) {
  await signIn();
  writeEntry(RENTAL_LOGS, []);
  fakeService({ [call]: answer });
  const { result } = renderHook(() => useHook());
  let payment: Payment<unknown> | undefined;
  await act(async () => {
    // `paymentOf` turns a rejection into a payment, so failing answers need no `catch` here.
    payment = await paymentOf(result.current.mutateAsync(variables as never));
  });
  return payment;
}

describe.each(Object.entries({ ...byCard, ...byLinePay }))('%s', (_, write) => {
  test('is paid', async () => {
    // This holds for LINE Pay too: with neither a page nor a trade id, `paymentOfReply` falls
    // through to `paid`.
    expect(await pay(write, { success: true })).toMatchObject({ kind: 'paid', receipt: expect.anything() });
  });

  test.each([
    ['inside a successful reply', write.refused ?? { success: false, error: 'CARD_NOT_FOUND' }],
    ['by its status', refusal('CARD_NOT_FOUND')],
  ])('is refused %s', async (_form, answer) => {
    expect(await pay(write, answer)).toMatchObject({ kind: 'refused', reason: { error: 'CARD_NOT_FOUND' } });
  });

  // In these cases the charge may have gone through, so none may pass for a refusal, not even the
  // 502 with its text. `toEqual` also rules out a reason or a receipt beside the kind.
  test.each([
    ['without an answer in time', noAnswer()],
    ['when the connection is lost', lostConnection()],
    ['after a crash', refusal('Bad gateway', 502)],
    ['after a page', '<!doctype html><p>Welcome to our hotel'],
    ['after an empty reply', ''],
    ['after an empty record', {}],
  ])('is perhaps paid %s', async (_case, answer) => {
    expect(await pay(write, answer)).toEqual({ kind: 'unknown' });
  });
});

const trade = { rec_trade_id: 'T1', payment_url: 'https://pay' };
// The trade lies elsewhere in each reply: under `result`, at the top, or in an object under
// `paymentUrl`.
test.each([
  ['a ride by LINE Pay', (result: object) => ({ success: true, result })],
  ['a contract by LINE Pay', (result: object) => ({ success: true, ...result })],
  ['a top-up by LINE Pay', (paymentUrl: object) => ({ success: true, paymentUrl })],
])('%s goes on with its page, and without one is perhaps paid', async (name, replyWith) => {
  const write = byLinePay[name] as Write;
  expect(await pay(write, replyWith(trade))).toEqual({ kind: 'opened', tradeId: 'T1', paymentUrl: 'https://pay' });
  // A trade id shows that a trade was begun; without its page it can be neither opened nor called
  // paid.
  expect(await pay(write, replyWith({ rec_trade_id: 'T1' }))).toEqual({ kind: 'unknown' });
});

test('a machine that LINE Pay does not pay for is refused: nothing was sent', async () => {
  // An empty record from the service would give `unknown`, as tested above, so `refused` shows
  // that the write stopped before its request.
  const write = { ...(byLinePay['a ride by LINE Pay'] as Write), variables: { ...ride, type: 'VEHICLE' } };
  expect((await pay(write, {}))?.kind).toBe('refused');
});

test('old bills of which one stays open are not paid', async () => {
  // One `false` among the bills is enough, although the reply has no `success` member.
  const bills = [{ paymentSuccess: true }, { paymentSuccess: false }];
  const payment = await pay(byCard['old bills'] as Write, { payUnpaidActivateDataResult: bills });
  expect(payment?.kind).toBe('refused');
});
