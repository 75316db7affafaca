/*
 * Takes the card payment for one fine and leads on to its receipt. The screen finds the fine by
 * the id in the route and waits until it is known; one that is found paid at the start is sent to
 * its details instead. FineCheckout gives usePaymentRun the steps of the payment, and both the
 * check before it and the search for a booking read the list of fines afresh rather than rely on
 * what the page shows.
 */
import { useEffect, useRef } from 'react';
import { SubjectGate } from '@/components/SubjectGate';
import { ScreenNames as S } from '@/constants/screenNames';
import { useSuspendedImposeFineCheckout } from '@/hooks/mutations/mutationHooks';
import { type Payment, paymentOf } from '@/hooks/mutations/payment';
import { getRunningFines, useSelfPenalties } from '@/hooks/queries/notices';
import { SuspendedImposeCheckoutFields } from '@/models/checkout/fineFields';
import { subjectOf } from '@/models/checkout/subject';
import { routeTo, type ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { showToast } from '@/stores/toastStore';
import { useLatest } from '@/utils/useLatest';
import { CheckoutEntrance } from '../kit/CheckoutEntrance';
import { CheckoutFrame } from '../kit/CheckoutFrame';
import { usePaymentRun } from '../kit/usePaymentRun';
import { type Fine, useFine } from './useFine';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    SUSPENDED_IMPOSE_FINE_CHECKOUT_SCREEN: { suspendedId: number };
  }
}

/** Paid on another phone, or by a try that got no answer: the list of fines has the receipt. */
const isPaidAlready = (payment: Payment<unknown>) =>
  payment.kind === 'refused' && (payment.reason as { error?: unknown } | null)?.error === 'ALREADY_PAID';

const NOTHING_TO_PAY = '停權已解除，無需付款';

function FineCheckout({ fine, goBack }: { fine: Fine; goBack: () => void }) {
  const { mutateAsync: pay } = useSuspendedImposeFineCheckout();
  const readFine = async () => (await useSelfPenalties.fetchAfresh()).find(({ id }) => id === fine.id);
  const action = usePaymentRun<unknown>({
    subject: subjectOf.fine(fine),
    paidBy: 'card',
    // Satisfied is asked before running, so a paid fine is handed back as its receipt and never
    // meets the toast that there is nothing to pay. One that is gone or no longer running ends
    // here with that toast and the way back.
    check: async () => {
      const now = await readFine();
      if (now?.isSatisfied) return now;
      if (!now || getRunningFines([now]).length === 0) {
        showToast(NOTHING_TO_PAY);
        goBack();
        return 'told';
      }
      // Shown at 500 and now 800: the rider has to agree to the new sum first. Still 500, or
      // lowered to 300: undefined, and there is no objection.
      return now.fine > fine.fine ? 'ask again' : undefined;
    },
    send: async () => {
      const payment = await paymentOf(pay(fine.id));
      // The service refuses, yet the fine is paid. Turned into 'unknown', this does not count as a
      // refused card, and lastBooked can find the satisfied fine.
      return isPaidAlready(payment) ? { kind: 'unknown' } : payment;
    },
    // Only a satisfied fine counts as booked. One that is still open, or missing from the list,
    // gives null.
    lastBooked: async () => {
      const booked = await readFine();
      return booked?.isSatisfied ? { id: fine.id, receipt: booked } : null;
    },
    afterwards: () => useSelfPenalties.fetchAfresh(),
  });

  return (
    <CheckoutFrame
      action={action}
      header={{ title: '結帳', faq: 'MEMBER', goBack }}
      fields={new SuspendedImposeCheckoutFields({ amount: fine.fine, suspendedImposeReason: fine.description }).value}
      confirm={{ text: `付款 ${fine.fine} 元`, payload: { type: '' } }}
      next={{
        paid: () => routeTo(S.SUCCESSFUL_SUSPENDED_IMPOSE_FINE_CHECKOUT_SCREEN, { suspendedImpose: fine }),
        refused: () => routeTo(S.FAIL_CHECKOUT_SCREEN),
      }}
    />
  );
}

/** Pays the fine that ends a suspension. */
export function SuspendedImposeFineCheckoutScreen({
  route: { params },
}: ScreenProps<'SUSPENDED_IMPOSE_FINE_CHECKOUT_SCREEN'>) {
  const { push, reset } = useAppNavigation();
  const { fine: current, onRetry } = useFine(params.suspendedId);
  // Unpaid if it was found so: paying it here must lead to the receipt, not to the details.
  const found = useRef(current);
  // Found at 500 and then read as 800: the page follows to 800. Then read as paid: the ref keeps
  // the unpaid one, so paidId stays null and the receipt can open. Paid at the first find: it is
  // taken as it is, and the effect below leads away.
  if (!found.current || !current?.isPaid) found.current = current;
  const fine = found.current;
  const goToHistory = () => push(S.HISTORY_RECORD_SCREEN);

  // Lets the effect call the reset of the latest render while it depends on paidId alone.
  const latest = useLatest({ reset });
  const paidId = fine?.isPaid ? fine.id : null;
  useEffect(() => {
    if (paidId === null) return;
    // The way back must not lead through here again.
    const details = routeTo(S.SUSPENDED_LOG_DETAILS_SCREEN, { suspendedId: paidId });
    // The history lies beneath the details, so going back from them has somewhere to lead.
    latest.current.reset({ routes: [routeTo(S.HISTORY_RECORD_SCREEN), details] });
  }, [paidId]);
  // Without this the form to pay would be drawn for a paid fine until the reset has taken hold. It
  // stands after the hooks, which must run on every render.
  if (paidId !== null) return null;

  return (
    <SubjectGate subject={fine} onRetry={onRetry} goBack={goToHistory}>
      {(known) => (
        <CheckoutEntrance subject={subjectOf.fine(known)}>
          <FineCheckout fine={known} goBack={goToHistory} />
        </CheckoutEntrance>
      )}
    </SubjectGate>
  );
}
