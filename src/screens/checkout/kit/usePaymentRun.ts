import { useNavigation } from '@react-navigation/native';
import { useEffect, useRef, useState } from 'react';
import { PAYMENT_METHODS } from '@/constants/app';
import { LOOK_MS } from '@/hooks/mutations/outcomeOf';
import { paymentTries } from '@/hooks/mutations/paymentTries';
import { riderId } from '@/hooks/notes';
import { useAskingOn } from '@/hooks/useAskingOn';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { holdSession } from '@/stores/heldSession';
import { useUserStore } from '@/stores/userStore';
import { turnsByName } from '@/utils/inTurn';
import { useLatest } from '@/utils/useLatest';
import type { CheckoutAction, Purchase } from './checkout';
import { isPageFresh, look, openPageAgain, type Press, pay, READY, type State } from './paymentRun';
import { useCheckoutMethod } from './useCheckoutMethod';

/** By subject. A run may outlive its page, and the rider be back before it ends. */
const turnOf = turnsByName();

const ENDED: State<unknown>['kind'][] = ['paid', 'paidTrade', 'refused', 'boughtEarlier'];

/** LINE Pay's page waits for the rider as long as nobody knows of a payment. */
const waitsOn = ({ kind }: State<unknown>, next: State<unknown>) =>
  kind === 'atLinePay' && (next.kind === 'ready' || next.kind === 'unconfirmed');

/** Makes of a purchase the paying half of a checkout. */
export function usePaymentRun<Receipt>(purchase: Purchase<Receipt>): CheckoutAction<Receipt> {
  const { subject, group = subject, paidBy } = purchase;
  const { isLoading: isMethodLoading, method, isVerified } = useCheckoutMethod(paidBy);
  const [state, setState] = useState<State<Receipt>>(READY);
  const latest = useLatest({ purchase, method });
  /** What `state` will be: that comes one render too late for whoever asks next. */
  const current = useRef<State<Receipt>>(READY);
  const show = (next: State<Receipt>) => {
    current.current = next;
    setState(next);
  };
  const isShown = useRef(false);
  /** One of each at a time. */
  const running = useRef({ seen: false, quiet: false });
  const [isAgreed, setIsAgreed] = useState(false);
  const { isFocused } = useNavigation();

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
    if (manner === 'seen') show({ kind: 'running' });
    const { isSameRider } = holdSession();
    // Under a landing it could not lead to the receipt.
    const isHere = () => isShown.current && isFocused() && isSameRider();
    const cardId = useUserStore.getState().user.selectedCreditCardId;
    const press = { accountId: riderId(), cardId, isSameRider, isHere };
    // What broke off on the phone itself says nothing of a payment that may be on its way.
    const outcome = await turnOf(group)(() => job(press)).catch(() => ({ kind: 'unconfirmed' }) as const);
    running.current[manner] = false;
    // Whoever has pressed meanwhile gets an outcome of his own.
    if (running.current.seen) return;
    if (!isHere()) {
      // No loading layer may stay over what covers the page. It asks on once it shows again.
      if (manner === 'seen') show({ kind: 'unconfirmed' });
      return;
    }
    const next = manner === 'quiet' && waitsOn(current.current, outcome) ? current.current : outcome;
    if (next.kind === 'paid' && next.tryId) void paymentTries.forget(next.tryId, press.accountId);
    if (next.kind === 'ready' || next.kind === 'boughtEarlier') setIsAgreed(false);
    show(next);
  };

  /** Asks for `forMs`, and sends nothing. */
  const ask = async (manner: 'seen' | 'quiet', forMs = 0) => {
    if (ENDED.includes(current.current.kind)) return;
    const end = Date.now() + forMs;
    await run(manner, (press) => look(latest.current.purchase, press, end));
  };

  useAskingOn(state.kind === 'unconfirmed' || state.kind === 'atLinePay', () => ask('quiet'));

  /** Not for another way to pay: whoever has chosen that has given the page up. */
  const pageLeft = (shown: State<Receipt>) =>
    shown.kind === 'atLinePay' && shown.page.paymentUrl && latest.current.method === PAYMENT_METHODS.LINE_PAY
      ? shown.page
      : null;

  const onConfirm = () => {
    const { purchase: pressed, method: chosen } = latest.current;
    const shown = current.current;
    const page = pageLeft(shown);
    if (shown.kind === 'unconfirmed') void ask('seen', LOOK_MS);
    else if (page) void openPageAgain(page).then(show);
    else if (shown.kind === 'ready' || shown.kind === 'atLinePay') {
      setIsAgreed(true);
      void run('seen', (press) => pay(pressed, chosen, press));
    }
  };

  const lookForEarlier = async () => {
    const tries = (await paymentTries.find()).filter((one) => one.group === group);
    if (!isShown.current || tries.length === 0) return;
    await ask(current.current.kind === 'ready' ? 'seen' : 'quiet');
    // LINE Pay's own link opens the checkout anew. What the rider has done there may be booked only later.
    const { visit, couponChosenAt } = useCheckoutContextStore.getState();
    const page = tries.findLast((one) => one.visit === visit && one.sentAt > couponChosenAt && isPageFresh(one));
    if (page && isShown.current && current.current.kind === 'ready') show({ kind: 'atLinePay', page });
  };

  const isPageLeft = pageLeft(state) !== null;
  return {
    subject,
    paidBy,
    userPaymentMethod: method,
    onConfirm,
    look: () => void lookForEarlier(),
    onToldEarlier: () => {
      if (state.kind !== 'boughtEarlier') return;
      void paymentTries.forget(state.tryId);
      show(READY);
    },
    isConfirmable: isVerified && !isMethodLoading && !ENDED.includes(state.kind),
    checkoutStatus: {
      isLoading: isMethodLoading || state.kind === 'running',
      isSuccess: state.kind === 'paid',
      isError: state.kind === 'refused',
      isUnknown: state.kind === 'unconfirmed',
      isAtLinePay: state.kind === 'atLinePay',
      isPageLeft,
      // The next press pays what the page shows by then.
      isAgreed: isAgreed && (isPageLeft || state.kind !== 'atLinePay'),
      paidTradeId: state.kind === 'paidTrade' ? state.tradeId : undefined,
      isBoughtEarlier: state.kind === 'boughtEarlier',
      error: state.kind === 'refused' ? state.reason : undefined,
      data: state.kind === 'paid' ? state.receipt : undefined,
    },
  };
}
