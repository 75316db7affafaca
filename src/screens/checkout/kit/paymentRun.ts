import { refusalCode, UNHANDLED } from '@/api/errorRecord';
import { tellRider } from '@/components/tellRider';
import { PAYMENT_METHODS, type PaymentMethod } from '@/constants/app';
import { reload } from '@/hooks/mutations/defineMutation';
import { LOOK_MS, waitForEnd } from '@/hooks/mutations/outcomeOf';
import { paymentOf } from '@/hooks/mutations/payment';
import { type PaymentTry, paymentTries } from '@/hooks/mutations/paymentTries';
import { useUserCreditCard, useUserProfile } from '@/hooks/queries/account';
import { usePaymentRecord } from '@/hooks/queries/payments';
import { useUserCouponsOrNull } from '@/hooks/queries/rewards';
import { openAddress } from '@/platform/links';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { showToast } from '@/stores/toastStore';
import { useUserStore } from '@/stores/userStore';
import { wait } from '@/utils/wait';
import type { Purchase } from './checkout';

/*
 * One payment from the press to its outcome: nothing is charged twice, and nothing counts as paid before the service has
 * said so.
 *
 * | Who remembers      | What                                      | Until                                            |
 * | ------------------ | ----------------------------------------- | ------------------------------------------------ |
 * | the device, a try  | what to ask the service for               | the rider has seen its end, or nothing was done   |
 * | the app, a visit   | the chosen method, the way back           | the checkout is left but for a page of its own    |
 * | the page, a state  | what became of the press that it shows    | the page goes                                     |
 */

/** For so long after LINE Pay's page was opened the rider may just have paid there. */
const PAGE_LASTS_MS = 10 * 60_000;
/** What follows a payment must not keep the rider from its receipt. */
const PATIENCE_MS = 5000;

export const NEW_AMOUNT = '金額已更新，請確認後再次付款';
const OTHER_CARD = '信用卡已更新，請確認後再次付款';
const CANT_OPEN = '無法開啟 LINE Pay，請再按一次付款';

export type State<Receipt> =
  | { kind: 'ready' }
  | { kind: 'running' }
  /** LINE Pay waits for the rider. */
  | { kind: 'atLinePay' }
  /** LINE Pay waits, but its page could not be opened: the next press does only that. */
  | { kind: 'unopened'; paymentUrl: string }
  /** The service may still book what it was sent. */
  | { kind: 'unconfirmed' }
  /** `tryId`: noted until the receipt shows. */
  | { kind: 'paid'; receipt: Receipt; tryId?: string }
  /** Paid on LINE Pay's page, whose landing has the receipt. */
  | { kind: 'paidTrade'; tradeId: string }
  /** Something of the kind was bought on an earlier visit: the rider is told, and may buy again. */
  | { kind: 'boughtEarlier'; tryId: string }
  | { kind: 'refused'; reason: unknown };

export const READY = { kind: 'ready' } as const;
const UNANSWERED = { kind: 'refused', reason: { error: UNHANDLED } } as const;

/** `isHere`: the page still shows, for the rider who pressed. */
export type Press = {
  accountId: number | null;
  /** That the page has shown. */
  cardId: number | null;
  isSameRider: () => boolean;
  isHere: () => boolean;
};

function assertHere({ isHere }: Press) {
  if (!isHere()) throw new Error('Nobody waits for the payment any more.');
}

type Paid<Receipt> = { kind: 'paid'; receipt: Receipt } | { kind: 'paidTrade'; tradeId: string };

/** What the service has booked since the try; null: nothing. */
const lookFor =
  <Receipt>({ lastBooked }: Purchase<Receipt>, { subject, bookedBefore, tradeId }: PaymentTry) =>
  async (): Promise<Paid<Receipt> | null> => {
    const [trade, booking] = await Promise.allSettled([
      tradeId ? usePaymentRecord.fetch(tradeId) : null,
      lastBooked?.(subject),
    ]);
    if (tradeId && trade.status === 'fulfilled' && trade.value?.isSuccess) return { kind: 'paidTrade', tradeId };
    if (booking.status === 'fulfilled' && booking.value && booking.value.id !== bookedBefore) {
      return { kind: 'paid', receipt: booking.value.receipt };
    }
    for (const answer of [trade, booking]) if (answer.status === 'rejected') throw answer.reason;
    return null;
  };

const groupOf = ({ group, subject }: Pick<PaymentTry, 'subject'> & { group?: string }) => group ?? subject;

/** Paid is paid, whatever becomes of the rest. That would change the next rider's account, if there is one by now. */
async function finish<Receipt>({ afterwards }: Purchase<Receipt>, { ends }: Pick<PaymentTry, 'ends'>, press: Press) {
  const rest = press.isSameRider() ? afterwards?.(ends ?? null).catch(() => {}) : undefined;
  // The payment may have spent one, which the next checkout would offer again.
  reload(useUserCouponsOrNull.key());
  // The receipt waits for nothing else: it tells of a pause that stands.
  if (ends) await Promise.race([rest, wait(PATIENCE_MS)]);
}

async function settlePaid<Receipt>(
  purchase: Purchase<Receipt>,
  paid: Paid<Receipt>,
  { id, ends }: Partial<PaymentTry>,
  press: Press,
): Promise<State<Receipt>> {
  // LINE Pay's landing does the rest itself.
  if (paid.kind === 'paidTrade') return paid;
  await finish(purchase, { ends }, press);
  return { ...paid, tryId: id };
}

/**
 * What became of the tries before, in this visit or an earlier one. Ready: nothing is open, and nothing was paid that
 * the rider doesn't know of. `until`: how long to ask for a try without an end.
 */
export async function look<Receipt>(
  purchase: Purchase<Receipt>,
  press: Press,
  until: (earlier: PaymentTry) => number = () => 0,
): Promise<State<Receipt>> {
  const { visit } = useCheckoutContextStore.getState();
  const group = groupOf(purchase);
  const tries = (await paymentTries.find(press.accountId)).filter((earlier) => earlier.group === group);
  let outcome: State<Receipt> = READY;
  // The newest first: its receipt is the one that the rider waits for.
  for (const earlier of tries.reverse()) {
    // A page can be paid for as long as it stands open.
    const sentAt = earlier.tradeId ? Number.POSITIVE_INFINITY : earlier.sentAt;
    const end = await waitForEnd(lookFor(purchase, earlier), sentAt, {
      assertWanted: () => assertHere(press),
      until: until(earlier),
    });
    if (end.kind === 'done') {
      const isOwn = earlier.visit === visit && earlier.subject === purchase.subject;
      if (isOwn || !purchase.isRepeatable) return settlePaid(purchase, end.found, earlier, press);
      await finish(purchase, earlier, press);
      return { kind: 'boughtEarlier', tryId: earlier.id };
    }
    if (end.kind === 'notDone') {
      await paymentTries.forget(earlier.id, press.accountId);
      if (earlier.visit === visit && outcome.kind === 'ready') outcome = UNANSWERED;
    } else if (!earlier.tradeId || !end.isRead) {
      outcome = { kind: 'unconfirmed' };
    }
    // A page that was left unpaid holds nobody up: nothing was taken there. It stays noted, since it may still be paid.
  }
  return outcome;
}

export async function openPage(paymentUrl: string): Promise<State<never>> {
  try {
    await openAddress(paymentUrl);
    return { kind: 'atLinePay' };
  } catch {
    showToast(CANT_OPEN);
    return { kind: 'unopened', paymentUrl };
  }
}

/** Before the rider pays another way: a page that was opened a moment ago may just have been paid. */
export const isPageFresh = ({ tradeId, sentAt }: PaymentTry) =>
  tradeId !== undefined && Date.now() - sentAt < PAGE_LASTS_MS;

/**
 * A card that was replaced on another phone would be charged unseen, and one that is gone can't be: the page shows the
 * new one then, and another press decides.
 */
async function isCardAgreed(
  { paidBy, namesCard }: Purchase<unknown>,
  method: PaymentMethod,
  shownCardId: number | null,
) {
  if (paidBy === 'none' || method === PAYMENT_METHODS.LINE_PAY) return true;
  // Quietly: whoever asks tells of a failure.
  const { selectedCreditCardId } = await useUserProfile.fetchQuietly(useUserStore.getState().user.id);
  if (selectedCreditCardId === shownCardId) return true;
  const cards = await useUserCreditCard.fetchAfreshQuietly();
  return namesCard === true && cards.some(({ id }) => id === shownCardId);
}

/** A read that failed says nothing against the card, whatever the service has answered. */
function unread(error: unknown): State<never> {
  tellRider(error);
  return READY;
}

/** What was refused has a page of its own. */
async function notPrepared(error: unknown): Promise<State<never>> {
  if (refusalCode(error) === null) return unread(error);
  const payment = await paymentOf(Promise.reject(error));
  return payment.kind === 'refused' ? payment : UNANSWERED;
}

let count = 0;

export async function pay<Receipt>(
  purchase: Purchase<Receipt>,
  method: PaymentMethod,
  press: Press,
): Promise<State<Receipt>> {
  const { subject, isRepeatable, lastBooked, check, prepare, findWhatEnds, send } = purchase;
  const { accountId, isHere } = press;
  // An earlier run may have taken its time.
  if (!isHere()) return READY;
  const end = Date.now() + LOOK_MS;
  const earlier = await look(purchase, press, (one) => (isPageFresh(one) ? end : 0));
  // One that was not done doesn't stand in the way of this one.
  if (earlier.kind !== 'ready' && earlier.kind !== 'refused') return earlier;

  let bookedBefore: PaymentTry['bookedBefore'];
  let ends: PaymentTry['ends'];
  try {
    // Side by side, since the rider waits for them. The booking comes first: the check joins what it reads.
    const [booked, checked, isAgreed, found] = await Promise.all([
      isRepeatable ? lastBooked?.(subject) : null,
      check?.(),
      isCardAgreed(purchase, method, press.cardId),
      findWhatEnds?.(),
    ]);
    if (checked === 'told') return READY;
    if (checked === 'ask again' || !isAgreed) {
      showToast(isAgreed ? NEW_AMOUNT : OTHER_CARD);
      return READY;
    }
    if (checked !== undefined) return await settlePaid(purchase, { kind: 'paid', receipt: checked }, {}, press);
    bookedBefore = booked?.id ?? null;
    ends = found;
  } catch (error) {
    return unread(error);
  }
  try {
    await prepare?.();
  } catch (error) {
    return notPrepared(error);
  }
  if (!isHere()) return READY;

  const { visit } = useCheckoutContextStore.getState();
  const sentAt = Date.now();
  const group = groupOf(purchase);
  const note: PaymentTry = { id: `${sentAt}/${++count}`, subject, group, visit, sentAt, bookedBefore, ends };
  // Without a way to ask for it later there is nothing to remember.
  if (lastBooked) await paymentTries.keep(note, accountId);
  const payment = await send(method);

  switch (payment.kind) {
    case 'paid':
      return settlePaid(purchase, payment, note, press);
    case 'refused':
      await paymentTries.forget(note.id, accountId);
      return payment;
    case 'opened':
      await paymentTries.keep({ ...note, tradeId: payment.tradeId }, accountId);
      return isHere() ? openPage(payment.paymentUrl) : READY;
    case 'unknown': {
      if (!lastBooked) return UNANSWERED;
      const found = await waitForEnd(lookFor(purchase, note), sentAt, { assertWanted: () => assertHere(press) });
      if (found.kind === 'done') return settlePaid(purchase, found.found, note, press);
      return found.kind === 'open' ? { kind: 'unconfirmed' } : UNANSWERED;
    }
  }
}
