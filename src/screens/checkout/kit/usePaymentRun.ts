import { useEffect, useRef, useState } from 'react';
import { PAYMENT_METHODS } from '@/constants/app';
import { LOOK_MS } from '@/hooks/mutations/outcomeOf';
import { type PaymentTry, paymentTries } from '@/hooks/mutations/paymentTries';
import { riderId } from '@/hooks/notes';
import { useAskingOn } from '@/hooks/useAskingOn';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { holdSession } from '@/stores/heldSession';
import { useUserStore } from '@/stores/userStore';
import { turnsByName } from '@/utils/inTurn';
import { useLatest } from '@/utils/useLatest';
import type { CheckoutAction, Purchase } from './checkout';
import { isPageFresh, look, openPage, type Press, pay, READY, type State } from './paymentRun';
import { useCheckoutMethod } from './useCheckoutMethod';

/** By subject. A run may outlive its page, and the rider be back before it ends. */
const turnOf = turnsByName();

const isOpen = ({ kind }: State<unknown>) => kind === 'unconfirmed' || kind === 'atLinePay';
const ENDED: State<unknown>['kind'][] = ['paid', 'paidTrade', 'refused', 'boughtEarlier'];

/** LINE Pay's page waits for the rider, whatever a look has not found that he didn't ask for. */
const waitsOn = ({ kind }: State<unknown>, next: State<unknown>) =>
  kind !== 'unconfirmed' && (next.kind === 'ready' || next.kind === 'unconfirmed');

/** Makes of a purchase the paying half of a checkout. */
export function usePaymentRun<Receipt>(purchase: Purchase<Receipt>): CheckoutAction<Receipt> {
  const { subject, group = subject, paidBy } = purchase;
  const { isLoading: isMethodLoading, method, isVerified } = useCheckoutMethod(paidBy);
  const [state, setState] = useState<State<Receipt>>(READY);
  const latest = useLatest({ purchase, method });
  /** What `state` will be: that comes one render too late for whoever asks next. */
  const current = useRef<State<Receipt>>(READY);
  const wasAtLinePay = useRef(false);
  const show = (next: State<Receipt>) => {
    if (next.kind === 'atLinePay') wasAtLinePay.current = true;
    current.current = next;
    setState(next);
  };
  const isShown = useRef(false);
  /** One of each at a time. */
  const running = useRef({ seen: false, quiet: false });
  const [isAgreed, setIsAgreed] = useState(false);

  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
    };
  }, []);

  /** 'quiet': what the page shows stays until there is an outcome. */
  const run = async (manner: 'seen' | 'quiet', job: (press: Press) => Promise<State<Receipt>>) => {
    if (running.current.seen || running.current[manner]) return;
    running.current[manner] = true;
    const before = current.current;
    if (manner === 'seen') show({ kind: 'running' });
    const { isSameRider } = holdSession();
    const isHere = () => isShown.current && isSameRider();
    const cardId = useUserStore.getState().user.selectedCreditCardId;
    const press = { accountId: riderId(), cardId, isSameRider, isHere };
    // What broke off on the phone itself says nothing of a payment that may be on its way.
    const outcome = await turnOf(group)(() => job(press)).catch(() => ({ kind: 'unconfirmed' }) as const);
    running.current[manner] = false;
    // Whoever has pressed meanwhile gets an outcome of his own.
    if (!isHere() || running.current.seen) return;
    const next = manner === 'quiet' && waitsOn(before, outcome) ? before : outcome;
    if (next.kind === 'paid' && next.tryId) void paymentTries.endWith(next.tryId, press.accountId);
    if (next.kind === 'ready' || next.kind === 'boughtEarlier') setIsAgreed(false);
    show(next);
  };

  /** Asks for `forMs`, and sends nothing. */
  const ask = async (manner: 'seen' | 'quiet', forMs = 0) => {
    if (ENDED.includes(current.current.kind)) return;
    const end = Date.now() + forMs;
    await run(manner, (press) => look(latest.current.purchase, press, () => end));
  };

  /** Whoever has given up at LINE Pay may pay again. Whoever has paid there may have to wait until it is booked. */
  const mayBePaid = ({ kind }: State<Receipt>) => kind === 'ready' && wasAtLinePay.current;
  useAskingOn(isOpen(state) || mayBePaid(state), () => ask('quiet'));

  const onConfirm = () => {
    const { purchase: pressed, method: chosen } = latest.current;
    const shown = current.current;
    if (isOpen(shown)) void ask('seen', LOOK_MS);
    else if (shown.kind === 'unopened') void run('seen', () => openPage(shown.paymentUrl));
    else if (shown.kind === 'ready') {
      setIsAgreed(true);
      void run('seen', (press) => pay(pressed, chosen, press));
    }
  };

  /** LINE Pay's own link opens the checkout anew. What the rider has done there may be booked only later. */
  const isAtLinePay = (one: PaymentTry) => {
    const { visit, methodChosenAt } = useCheckoutContextStore.getState();
    const isWanted = latest.current.method === PAYMENT_METHODS.LINE_PAY && one.sentAt > methodChosenAt;
    return isWanted && one.visit === visit && isPageFresh(one);
  };
  const lookForEarlier = async () => {
    const tries = (await paymentTries.find()).filter((one) => one.group === group);
    if (!isShown.current || tries.length === 0) return;
    const isReady = () => current.current.kind === 'ready' && !wasAtLinePay.current;
    await ask(isReady() ? 'seen' : 'quiet');
    if (isShown.current && isReady() && tries.some(isAtLinePay)) show({ kind: 'atLinePay' });
  };

  return {
    subject,
    paidBy,
    userPaymentMethod: method,
    onConfirm,
    look: () => void lookForEarlier(),
    onToldEarlier: () => {
      if (state.kind !== 'boughtEarlier') return;
      void paymentTries.endWith(state.tryId);
      show(READY);
    },
    isConfirmable: isVerified && !isMethodLoading && !ENDED.includes(state.kind),
    checkoutStatus: {
      isLoading: isMethodLoading || state.kind === 'running',
      isSuccess: state.kind === 'paid',
      isError: state.kind === 'refused',
      isUnknown: isOpen(state),
      isAtLinePay: state.kind === 'atLinePay' || state.kind === 'unopened',
      mayBePaid: mayBePaid(state),
      isAgreed,
      paidTradeId: state.kind === 'paidTrade' ? state.tradeId : undefined,
      isBoughtEarlier: state.kind === 'boughtEarlier',
      error: state.kind === 'refused' ? state.reason : undefined,
      data: state.kind === 'paid' ? state.receipt : undefined,
    },
  };
}
