import { refusalCode, UNHANDLED } from '@/api/errorRecord';
import { tellRider } from '@/components/tellRider';
import { PAYMENT_METHODS, type PaymentMethod } from '@/constants/app';
import { reload } from '@/hooks/mutations/defineMutation';
import { waitForEnd } from '@/hooks/mutations/outcomeOf';
import { paymentOf } from '@/hooks/mutations/payment';
import { type PaymentTry, paymentTries } from '@/hooks/mutations/paymentTries';
import { riderId } from '@/hooks/notes';
import { useUserCreditCard, useUserProfile } from '@/hooks/queries/account';
import { usePaymentRecord } from '@/hooks/queries/payments';
import { useUserCouponsOrNull } from '@/hooks/queries/rewards';
import { openAddress } from '@/platform/links';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { showToast } from '@/stores/toastStore';
import { useUserStore } from '@/stores/userStore';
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

/** For so long LINE Pay's page takes the payment. */
const PAGE_LASTS_MS = 10 * 60_000;

export const NEW_AMOUNT = '金額已更新，請確認後再次付款';
const OTHER_CARD = '信用卡已更新，請確認後再次付款';
const CANT_OPEN = '無法開啟 LINE Pay，請再按一次付款';
const NOT_DONE = '付款尚未完成，請再按一次付款';

export type State<Receipt> =
  | { kind: 'ready' }
  | { kind: 'running' }
  /** LINE Pay waits for the rider, who may have paid by now. The next press opens its page again, if it may. */
  | { kind: 'atLinePay'; page: PaymentTry }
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
  <Receipt>({ lastBooked, isRepeatable }: Purchase<Receipt>, { subject, bookedBefore, tradeId }: PaymentTry) =>
  async (): Promise<Paid<Receipt> | null> => {
    const [trade, booking] = await Promise.allSettled([
      tradeId ? usePaymentRecord.fetchQuietly(tradeId) : null,
      lastBooked?.(subject),
    ]);
    if (tradeId && trade.status === 'fulfilled' && trade.value?.isSuccess) return { kind: 'paidTrade', tradeId };
    // Then something of the kind that was bought since was paid another way, and the rider has its receipt.
    if (tradeId && isRepeatable && trade.status === 'fulfilled' && trade.value) return null;
    if (booking.status === 'fulfilled' && booking.value && booking.value.id !== bookedBefore) {
      return { kind: 'paid', receipt: booking.value.receipt };
    }
    for (const answer of [trade, booking]) if (answer.status === 'rejected') throw answer.reason;
    return null;
  };

const groupOf = ({ group, subject }: Pick<PaymentTry, 'subject'> & { group?: string }) => group ?? subject;

/** Paid is paid, whatever becomes of the rest. That would change the next rider's account, if there is one by now. */
function finish({ afterwards }: Purchase<unknown>, { isSameRider }: Press) {
  if (isSameRider()) void afterwards?.().catch(() => {});
  // The payment may have spent one, which the next checkout would offer again.
  reload(useUserCouponsOrNull.key());
}

function settlePaid<Receipt>(
  purchase: Purchase<Receipt>,
  paid: Paid<Receipt>,
  press: Press,
  tryId?: string,
): State<Receipt> {
  // LINE Pay's landing does the rest itself.
  if (paid.kind === 'paidTrade') return paid;
  finish(purchase, press);
  return { ...paid, tryId };
}

/**
 * What became of the tries before, in this visit or an earlier one. Ready: nothing is open, and nothing was paid that
 * the rider doesn't know of. `until`: how long to ask for a try without an end; each is asked for once in any case.
 */
export async function look<Receipt>(purchase: Purchase<Receipt>, press: Press, until = 0): Promise<State<Receipt>> {
  const { visit } = useCheckoutContextStore.getState();
  const group = groupOf(purchase);
  const tries = (await paymentTries.find(press.accountId)).filter((earlier) => earlier.group === group);
  let outcome: State<Receipt> = READY;
  const ends = await Promise.all(
    tries.map(async (earlier) => {
      const assertWanted = () => assertHere(press);
      // A page can be paid for as long as it stands open: nobody waits for that.
      const [sentAt, end] = earlier.tradeId ? [Number.POSITIVE_INFINITY, 0] : [earlier.sentAt, until];
      return { earlier, end: await waitForEnd(lookFor(purchase, earlier), sentAt, { assertWanted, until: end }) };
    }),
  );
  // The newest first: its receipt is the one that the rider waits for.
  for (const { earlier, end } of ends.reverse()) {
    if (end.kind === 'done') {
      const isOwn = earlier.visit === visit && earlier.subject === purchase.subject;
      if (isOwn || !purchase.isRepeatable) return settlePaid(purchase, end.found, press, earlier.id);
      finish(purchase, press);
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

export const isPageFresh = ({ tradeId, sentAt }: PaymentTry) =>
  tradeId !== undefined && Date.now() - sentAt < PAGE_LASTS_MS;

type AtLinePay = Extract<State<never>, { kind: 'atLinePay' }>;

async function openPage(page: PaymentTry, pageAfterwards = page): Promise<AtLinePay> {
  const isOpened = await openAddress(page.paymentUrl as string).then(
    () => true,
    () => false,
  );
  if (!isOpened) showToast(CANT_OPEN);
  return { kind: 'atLinePay', page: isOpened ? pageAfterwards : page };
}

/**
 * For whoever is back from LINE Pay and presses again: on the same page nobody pays twice, however late the service books
 * it. Once only: LINE Pay may refuse a page that was given up, and the next press asks for another one.
 */
export async function openPageAgain(page: PaymentTry): Promise<AtLinePay> {
  const accountId = riderId();
  const left = await openPage(page, { ...page, paymentUrl: undefined });
  await paymentTries.keep(left.page, accountId);
  return left;
}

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
  const { subject, isRepeatable, lastBooked, check, prepare, send } = purchase;
  const { accountId, isHere } = press;
  // An earlier run may have taken its time.
  if (!isHere()) return READY;
  const earlier = await look(purchase, press);
  // One that was not done doesn't stand in the way of this one.
  if (earlier.kind !== 'ready' && earlier.kind !== 'refused') return earlier;

  let bookedBefore: PaymentTry['bookedBefore'];
  try {
    // Side by side, since the rider waits for them. It is asked for first: the check joins what it reads.
    const booking = isRepeatable ? lastBooked?.(subject) : null;
    const [booked, checked, isAgreed] = await Promise.all([
      booking,
      check?.(),
      isCardAgreed(purchase, method, press.cardId),
    ]);
    if (checked === 'told') return READY;
    if (checked === 'ask again' || !isAgreed) {
      showToast(isAgreed ? NEW_AMOUNT : OTHER_CARD);
      return READY;
    }
    if (checked !== undefined) return settlePaid(purchase, { kind: 'paid', receipt: checked }, press);
    bookedBefore = booked?.id ?? null;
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
  const note: PaymentTry = { id: `${sentAt}/${++count}`, subject, group, visit, sentAt, bookedBefore };
  // Without a way to ask for it later there is nothing to remember.
  if (lastBooked) await paymentTries.keep(note, accountId);
  const payment = await send(method);

  switch (payment.kind) {
    case 'paid':
      return settlePaid(purchase, payment, press, note.id);
    case 'refused':
      await paymentTries.forget(note.id, accountId);
      return payment;
    case 'opened': {
      const page = { ...note, tradeId: payment.tradeId, paymentUrl: payment.paymentUrl };
      await paymentTries.keep(page, accountId);
      return isHere() ? openPage(page) : READY;
    }
    case 'unknown': {
      if (!lastBooked) return UNANSWERED;
      // Nobody has paid on a page that never opened: without one only what costs nothing is done, and that at once. So the
      // first look that gets through tells.
      const isPageLost = method === PAYMENT_METHODS.LINE_PAY;
      const assertWanted = () => assertHere(press);
      const found = await waitForEnd(lookFor(purchase, note), isPageLost ? 0 : sentAt, { assertWanted });
      if (found.kind === 'done') return settlePaid(purchase, found.found, press, note.id);
      if (isPageLost) {
        await paymentTries.forget(note.id, accountId);
        showToast(NOT_DONE);
        return READY;
      }
      return found.kind === 'open' ? { kind: 'unconfirmed' } : UNANSWERED;
    }
  }
}
