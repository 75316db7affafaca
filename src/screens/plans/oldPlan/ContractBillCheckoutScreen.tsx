/*
 * Settles the open ride plan and rental bills of an old plan in one card payment. Once the bills
 * are loaded, BillCheckout turns them into a receipt, which is the price on the button, the
 * yardstick for the check before paying and the content of the success screen. The payment run
 * gets three steps: check compares the receipt with the bills read afresh, send pays, and
 * lastBooked tells from the bills whether a payment has already gone through.
 */
import { SubjectGate } from '@/components/SubjectGate';
import { ScreenNames as S } from '@/constants/screenNames';
import { readOldPlanBills, usePayOldPlanBills } from '@/hooks/mutations/oldPlanBills';
import { paymentOf } from '@/hooks/mutations/payment';
import { useOldPlanBills } from '@/hooks/plan/useOldPlanBills';
import { computeTotalAmount, getCheckoutFields } from '@/models/checkout/contractFields';
import { subjectOf } from '@/models/checkout/subject';
import { hasUnpaid, isOwing, type LegacyContractTransaction, type OldPlanBills } from '@/models/plan/oldPlanBills';
import { type NoParams, routeTo } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { CheckoutEntrance } from '@/screens/checkout/kit/CheckoutEntrance';
import { CheckoutFrame } from '@/screens/checkout/kit/CheckoutFrame';
import { usePaymentRun } from '@/screens/checkout/kit/usePaymentRun';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    CONTRACT_BILL_CHECKOUT_SCREEN: NoParams;
  }
}

/**
 * Handed to the success screen as its route parameters, so the fields must match those declared
 * there.
 */
type Receipt = { checkoutItems: LegacyContractTransaction[]; checkoutActivateTotalAmount: number };

function receiptOf({ unpaidRidePlans, unpaidRentalLogs }: OldPlanBills): Receipt {
  const checkoutItems = [...unpaidRidePlans, ...unpaidRentalLogs];
  return { checkoutItems, checkoutActivateTotalAmount: computeTotalAmount(checkoutItems) };
}

function BillCheckout({ bills }: { bills: OldPlanBills }) {
  const { push } = useAppNavigation();
  const { mutateAsync: pay } = usePayOldPlanBills();
  // The run keeps those of the press: by the end of it nothing is open any more.
  const receipt = receiptOf(bills);
  const action = usePaymentRun<Receipt>({
    subject: subjectOf.oldPlanBills,
    paidBy: 'card',
    check: async () => {
      // Read afresh, since bills may have been added or paid while the page was open. With 300
      // shown, a new total of 450 gives 'ask again'; 300 or less gives undefined, as paying no
      // more than was agreed to needs no new consent.
      const now = await readOldPlanBills();
      // Nothing is left to pay, so the receipt is returned in place of a go-ahead.
      if (!hasUnpaid(now)) return receipt;
      // The service charges all that is open, also what the rider hasn't seen yet.
      return receiptOf(now).checkoutActivateTotalAmount > receipt.checkoutActivateTotalAmount ? 'ask again' : undefined;
    },
    send: async () => {
      const payment = await paymentOf(pay());
      // An outcome other than paid is passed on as it is, with its own kind.
      return payment.kind === 'paid' ? { kind: 'paid', receipt } : payment;
    },
    // No single booking is looked up: once nothing is owing, the payment counts as booked, under
    // the fixed id 'paid'. While something is owing, null says that there is none.
    lastBooked: async () => (isOwing(await readOldPlanBills()) ? null : { id: 'paid', receipt }),
  });
  return (
    <CheckoutFrame
      action={action}
      header={{ title: '一次付清', faq: 'CONTRACT', goBack: () => push(S.DEPRECATED_CONTRACT_BILL_LIST_SCREEN) }}
      fields={getCheckoutFields('UNPAID_CONTRACT_CHECKOUT', bills).value}
      confirm={{ text: `付款 ${receipt.checkoutActivateTotalAmount} 元`, payload: {} }}
      next={{
        paid: (paid) => routeTo(S.SUCCESSFUL_CONTRACT_BILL_CHECKOUT_SCREEN, paid),
        refused: (reason) => routeTo(S.FAILED_CHECKOUT_SCREEN, { reason }),
      }}
    />
  );
}

/** Pays all open bills of the old monthly rents at once. */
export function ContractBillCheckoutScreen() {
  const { bills, onRetry } = useOldPlanBills();
  return (
    <SubjectGate subject={bills} onRetry={onRetry}>
      {(known) => (
        <CheckoutEntrance subject={subjectOf.oldPlanBills}>
          <BillCheckout bills={known} />
        </CheckoutEntrance>
      )}
    </SubjectGate>
  );
}
