import { useEffect, useRef, useState } from 'react';
import { UNHANDLED } from '@/api/errorRecord';
import type { PaymentMethod } from '@/constants/app';
import { paymentOf } from '@/hooks/mutations/payment';
import { usePaymentRecord } from '@/hooks/queries/payments';
import { showToast } from '@/hooks/useQueryErrorHandler';
import { openAddress } from '@/platform/links';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { getSessionNumber } from '@/stores/userStore';
import { useLatest } from '@/utils/useLatest';
import type { CheckoutAction, Purchase } from './checkout';
import { findOpenPayment, forgetOpenPayment, keepOpenPayment, type OpenPayment, riderId } from './openPayments';
import { useCheckoutMethod } from './useCheckoutMethod';

/** Payments are often booked a little after they are made. */
const BOOKED_WITHIN_MS = 10_000;
const ASK_AGAIN_MS = 1000;
/** For so long after LINE Pay's page was opened the rider may just have paid there. */
const PAGE_LASTS_MS = 10 * 60_000;
/** What follows a payment must not keep the rider from its receipt. */
const PATIENCE_MS = 5000;

export const NEW_AMOUNT = '金額已更新，請確認後再次付款';
const CANT_OPEN = '無法開啟 LINE Pay，請再按一次付款';

/** Where a run has led. `paidTrade`: paid on LINE Pay's page, whose landing has the receipt. */
type Settled<Receipt> =
  | { kind: 'ready' }
  | { kind: 'opened' }
  /** LINE Pay waits, but its page could not be opened: the next press does only that. */
  | { kind: 'unopened'; paymentUrl: string }
  | { kind: 'paid'; receipt: Receipt }
  | { kind: 'paidTrade'; tradeId: string }
  | { kind: 'refused'; reason: unknown };
type State<Receipt> =
  | Settled<Receipt>
  | { kind: 'running' }
  /** Nobody can say whether an earlier payment went through. `otherwise`: once the service says that it didn't. */
  | { kind: 'unknown'; otherwise: Settled<Receipt> };

const READY = { kind: 'ready' } as const;
const UNANSWERED = { kind: 'refused', reason: { error: UNHANDLED } } as const;

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

/** Runs by subject. One may outlive its screen, and the rider be back before it ends. */
const underWay = new Map<string, Promise<unknown>>();

/** `isHere`: the screen still shows, for the rider who pressed. */
type Press = { accountId: number | null; isSameRider: () => boolean; isHere: () => boolean };

type Earlier = Pick<OpenPayment, 'bookedBefore' | 'tradeId'>;

/** Whether the service has booked a payment since `earlier`. Throws when that can't be told. */
async function findPaid<Receipt>(
  { lastBooked }: Purchase<Receipt>,
  { bookedBefore, tradeId }: Earlier,
): Promise<Settled<Receipt> | null> {
  const [trade, booking] = await Promise.allSettled([tradeId ? usePaymentRecord.fetch(tradeId) : null, lastBooked?.()]);
  if (tradeId && trade.status === 'fulfilled' && trade.value?.isSuccess) {
    return { kind: 'paidTrade', tradeId };
  }
  if (booking.status === 'fulfilled' && booking.value && booking.value.id !== bookedBefore) {
    return { kind: 'paid', receipt: booking.value.receipt };
  }
  for (const answer of [trade, booking]) if (answer.status === 'rejected') throw answer.reason;
  return null;
}

/** Asks once, and on until the end. Throws when the last answer can't tell. */
async function keepAsking<Receipt>(
  purchase: Purchase<Receipt>,
  earlier: Earlier,
  { isHere }: Press,
  end: () => number,
): Promise<Settled<Receipt> | null> {
  while (isHere()) {
    const answer = await findPaid(purchase, earlier).catch((error: unknown) => ({ kind: 'unread' as const, error }));
    if (answer && answer.kind !== 'unread') return answer;
    if (Date.now() >= end()) {
      if (answer) throw answer.error;
      return null;
    }
    await wait(ASK_AGAIN_MS);
  }
  return null;
}

/** Why nothing was sent, in the form of a refused payment's reason. */
async function reasonOf(error: unknown) {
  const payment = await paymentOf(Promise.reject(error));
  return payment.kind === 'refused' ? payment.reason : UNANSWERED.reason;
}

/** One that was refused: nothing is open, but the thing may have been paid elsewhere since. */
function refusedTry(subject: string): Earlier | undefined {
  const context = useCheckoutContextStore.getState();
  return (context.subject === subject && context.attempt) || undefined;
}

/** Rides and fines are paid once: any booking is the payment. */
async function bookingBefore<Receipt>(purchase: Purchase<Receipt>): Promise<OpenPayment['bookedBefore']> {
  if (!('bookedBefore' in purchase)) return null;
  if (purchase.bookedBefore !== undefined) return purchase.bookedBefore;
  return (await purchase.lastBooked?.())?.id ?? null;
}

async function settlePaid<Receipt>(
  { afterwards }: Purchase<Receipt>,
  receipt: Receipt,
  { isSameRider }: Press,
): Promise<Settled<Receipt>> {
  // Paid is paid, whatever becomes of the rest. That would change the next rider's account, if there is one by now.
  const rest = isSameRider() ? afterwards?.().catch(() => {}) : undefined;
  await Promise.race([rest, wait(PATIENCE_MS)]);
  return { kind: 'paid', receipt };
}

const settle = async <Receipt>(purchase: Purchase<Receipt>, found: Settled<Receipt>, press: Press) =>
  found.kind === 'paid' ? settlePaid(purchase, found.receipt, press) : found;

async function openPage(paymentUrl: string): Promise<Settled<never>> {
  try {
    await openAddress(paymentUrl);
    return { kind: 'opened' };
  } catch {
    showToast(CANT_OPEN);
    return { kind: 'unopened', paymentUrl };
  }
}

/**
 * One payment from the press to its outcome: nothing is charged twice, and nothing counts as paid before the service
 * has said so.
 */
async function pay<Receipt>(purchase: Purchase<Receipt>, method: PaymentMethod, press: Press): Promise<State<Receipt>> {
  const { subject } = purchase;
  const { accountId, isHere } = press;
  const stillOpen = await findOpenPayment(subject, accountId);
  // An earlier run may have taken its time.
  if (!isHere()) return READY;
  const earlier = stillOpen ?? refusedTry(subject);
  if (earlier) {
    const isPageFresh = stillOpen?.tradeId && Date.now() - (stillOpen.at ?? 0) < PAGE_LASTS_MS;
    const end = isPageFresh ? Date.now() + BOOKED_WITHIN_MS : 0;
    try {
      const found = await keepAsking(purchase, earlier, press, () => end);
      if (found) return await settle(purchase, found, press);
    } catch {
      return { kind: 'unknown', otherwise: READY };
    }
  }

  let bookedBefore: OpenPayment['bookedBefore'];
  try {
    bookedBefore = earlier ? earlier.bookedBefore : await bookingBefore(purchase);
    const prepared = await purchase.prepare?.();
    if (prepared === 'ask again') {
      showToast(NEW_AMOUNT);
      return READY;
    }
    if (prepared !== undefined) return await settlePaid(purchase, prepared, press);
  } catch (error) {
    return { kind: 'refused', reason: await reasonOf(error) };
  }
  if (!isHere()) return READY;

  const open: OpenPayment = { subject, bookedBefore };
  useCheckoutContextStore.getState().setAttempt({ bookedBefore });
  // Without a way to ask for it later there is nothing to remember.
  if (purchase.lastBooked) await keepOpenPayment(open, accountId);
  const payment = await purchase.send(method);

  switch (payment.kind) {
    case 'paid':
      return settlePaid(purchase, payment.receipt, press);
    case 'refused':
      // An earlier one may still be booked.
      await (stillOpen ? keepOpenPayment(stillOpen, accountId) : forgetOpenPayment(subject, accountId));
      return payment;
    case 'opened':
      await keepOpenPayment({ ...open, tradeId: payment.tradeId }, accountId);
      return isHere() ? openPage(payment.paymentUrl) : READY;
    case 'unknown':
      return awaitBooking(purchase, open, press);
  }
}

/** For a payment that got no answer. */
async function awaitBooking<Receipt>(
  purchase: Purchase<Receipt>,
  open: OpenPayment,
  press: Press,
): Promise<State<Receipt>> {
  if (!purchase.lastBooked) return UNANSWERED;
  const end = Date.now() + BOOKED_WITHIN_MS;
  try {
    const found = await keepAsking(purchase, open, press, () => end);
    return found ? await settle(purchase, found, press) : UNANSWERED;
  } catch {
    return { kind: 'unknown', otherwise: UNANSWERED };
  }
}

/** Makes of a purchase the paying half of a checkout. */
export function usePaymentRun<Receipt>(purchase: Purchase<Receipt>): CheckoutAction<Receipt> {
  const { subject, paidBy } = purchase;
  const { isLoading: isMethodLoading, method, isVerified } = useCheckoutMethod(paidBy);
  const [state, setState] = useState<State<Receipt>>(READY);
  const latest = useLatest({ purchase, method, state });
  const isRunning = useRef(false);
  const isShown = useRef(false);
  const askUntil = useRef(0);

  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
    };
  }, []);

  const run = async (job: (press: Press) => Promise<State<Receipt>>, { isQuiet = false } = {}) => {
    // A state comes one drawing too late for a second press.
    if (isRunning.current) return;
    isRunning.current = true;
    if (!isQuiet) setState({ kind: 'running' });
    const session = getSessionNumber();
    const isSameRider = () => session === getSessionNumber();
    const isHere = () => isShown.current && isSameRider();
    const press = { accountId: riderId(), isSameRider, isHere };
    const before = underWay.get(subject);
    const running = Promise.resolve(before).then(() => job(press));
    const ended = running.catch(() => {});
    underWay.set(subject, ended);
    const next = await running.catch(() => ({ kind: 'unknown', otherwise: UNANSWERED }) as const);
    if (underWay.get(subject) === ended) underWay.delete(subject);
    isRunning.current = false;
    if (isHere()) setState(next);
  };

  /** Asks, and sends nothing. */
  const look = async () => {
    const { state: before } = latest.current;
    // Also for a search that still runs: the rider may have been at LINE Pay's page once more.
    askUntil.current = Date.now() + BOOKED_WITHIN_MS;
    if (isRunning.current || before.kind === 'paid' || before.kind === 'refused') return;
    const isAsked = before.kind === 'unknown';
    const earlier = (await findOpenPayment(subject)) ?? (isAsked ? refusedTry(subject) : undefined);
    if (!isShown.current) return;
    if (!earlier) {
      if (isAsked) setState(before.otherwise);
      return;
    }
    // Back from LINE Pay's page: meanwhile the rider may choose another method.
    const isBack = before.kind === 'opened';
    const search = async (press: Press) => {
      const { purchase: current } = latest.current;
      try {
        const found = await keepAsking(current, earlier, press, () => (isBack ? askUntil.current : 0));
        if (found) return await settle(current, found, press);
        return isAsked ? before.otherwise : before;
      } catch {
        return before;
      }
    };
    await run(search, { isQuiet: isBack });
  };

  const onConfirm = () => {
    const { purchase: pressed, method: chosen, state: shown } = latest.current;
    if (shown.kind === 'unknown') void look();
    else if (shown.kind === 'ready') void run((press) => pay(pressed, chosen, press));
    else if (shown.kind === 'unopened') void run(() => openPage(shown.paymentUrl));
  };

  return {
    subject,
    paidBy,
    userPaymentMethod: method,
    onConfirm,
    look,
    isConfirmable: isVerified && !isMethodLoading && ['ready', 'running', 'unknown', 'unopened'].includes(state.kind),
    checkoutStatus: {
      isLoading: isMethodLoading || state.kind === 'running',
      isSuccess: state.kind === 'paid',
      isError: state.kind === 'refused',
      isUnknown: state.kind === 'unknown',
      isAtLinePay: state.kind === 'opened' || state.kind === 'unopened',
      paidTradeId: state.kind === 'paidTrade' ? state.tradeId : undefined,
      error: state.kind === 'refused' ? state.reason : undefined,
      data: state.kind === 'paid' ? state.receipt : undefined,
    },
  };
}
