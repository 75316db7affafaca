import { writeEntry } from '@/api/queryClient';
import { instantOf } from '@/models/period';
import type { PurchaseOptions } from '@/models/records/contract';
import { storage } from '@/platform/storage';
import { StoreCleanerInvoker } from '@/stores/storeCleaner';
import { useUserStore } from '@/stores/userStore';
import { parseJsonText } from '@/utils/jsonText';
import { defineQuery } from './defineQuery';
import { isEnded, useUserContracts } from './plans';

/**
 * An old plan was ended for a new one, and the new one is not bought yet: the card was refused, say. It stays on the
 * device, since by then the service knows of nothing to replace.
 */
export type PlanLeftToBuy = {
  endedUserContractId: number;
  ridePlanId: number;
  contractId: number;
  /** As the purchase was sent: its coupon, and when the new plan starts. */
  opt?: PurchaseOptions;
  /** The end of the old period; after it the rider simply has no plan. */
  periodEnd: string | null;
  /** Converted from the old plan, not chosen for the next period. */
  isConversion?: boolean;
  /** Kept before the old plan is ended. Whether it has ended since, only the old contract tells. */
  isEnding?: boolean;
};
type Note = PlanLeftToBuy & { accountId: number | null };

const KEY = 'PLAN_LEFT_TO_BUY';
const riderId = () => useUserStore.getState().user.auth.accountId;

/** Null: nothing is left to buy. */
export const usePlanLeftToBuy = defineQuery({
  key: ['plan', 'leftToBuy'],
  read: async (): Promise<PlanLeftToBuy | null> => {
    const note = parseJsonText<Note | null>(await storage.getItem(KEY).catch(() => null), null);
    const isOver = note?.periodEnd != null && instantOf(note.periodEnd) < Date.now();
    if (!note || note.accountId !== riderId() || isOver) return null;
    if (!note.isEnding) return note;
    // It throws where the contracts can't be read: neither "ended" nor "stands" may be guessed.
    const old = (await useUserContracts.fetchAfresh()).find(({ id }) => id === note.endedUserContractId);
    return !old || isEnded(old) ? { ...note, isEnding: false } : null;
  },
  // Before the rider is recognised it would seem to be somebody else's.
  when: () => riderId(),
});

export async function keepPlanLeftToBuy(left: PlanLeftToBuy) {
  // Until the old plan has ended nothing is left to buy.
  writeEntry(usePlanLeftToBuy.key(), left.isEnding ? null : left);
  // A full device keeps nobody from paying; the app then remembers as long as it runs.
  await storage.setItem(KEY, JSON.stringify({ ...left, accountId: riderId() } satisfies Note)).catch(() => {});
}

/** Once it, or any other plan, is bought. */
export async function forgetPlanLeftToBuy() {
  writeEntry(usePlanLeftToBuy.key(), null);
  await storage.removeItem(KEY).catch(() => {});
}

StoreCleanerInvoker.addStores(() => void storage.removeItem(KEY).catch(() => {}));
