import { storage } from '@/platform/storage';
import { useUserStore } from '@/stores/userStore';
import { parseJsonText } from '@/utils/jsonText';

export type Refund = {
  /** The running contract and the next one. */
  userContractIds: number[];
  hasPause: boolean;
  /** For the staff, who pay the money back. */
  ticket: { subject: string; description: string };
  notice: { id: number; contractTitle: string };
};

/** What is sent once the contracts have ended. Staff who are told twice may pay twice. */
export type RefundStep = 'ticket' | 'notice';

/**
 * A request for money back that is not through. It stays on the device from before the contracts end: afterwards the
 * service knows of no plan to refund. SENT: there was no answer, or none yet.
 */
export type RefundLeft = Refund & { steps: Partial<Record<RefundStep, 'SENT' | 'DONE'>> };

const riderId = () => useUserStore.getState().user.auth.accountId;
/** One for each account, and it outlasts a sign-out: it is the rider's money. */
const keyOf = (accountId: number | null) => `REFUND_LEFT/${accountId}`;

export const findRefundLeft = async (accountId = riderId()) =>
  parseJsonText<RefundLeft | null>(await storage.getItem(keyOf(accountId)).catch(() => null), null);

/** A full device keeps nobody from the money. */
export const keepRefundLeft = (left: RefundLeft, accountId = riderId()) =>
  storage.setItem(keyOf(accountId), JSON.stringify(left)).catch(() => {});

/** Once all is done, nothing has ended, or the rider knows that customer service has to see to it. */
export const forgetRefundLeft = (accountId = riderId()) => storage.removeItem(keyOf(accountId)).catch(() => {});
