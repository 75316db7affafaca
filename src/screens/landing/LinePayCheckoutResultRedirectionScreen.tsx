import { refetchEntries } from '@/api/queryClient';
import { LINE_PAY_TRADE_ID, USER_META_KEYS } from '@/constants/app';
import { useDeleteUserMetaByKey } from '@/hooks/mutations/mutationHooks';
import { useInitialMachines, useInitialStations } from '@/hooks/queries/queryHooks';
import {
  useEffectContract,
  useRentalLogs,
  useSelfPaymentRecord,
  useUserContracts,
} from '@/hooks/queries/userQueryHooks';
import type { PaymentRecordRecord } from '@/models/records/payment';
import { storage } from '@/platform/storage';
import { giveBackLinePayTrade } from '@/services/linePayTrades';
import { linePayOutcome } from './linePayOutcome';
import { useLanding } from './useLanding';

/** The rider is often back before the payment is booked. */
const BOOKED_WITHIN_MS = 10_000;
const ASK_AGAIN_MS = 1000;

async function readPayment(): Promise<PaymentRecordRecord | null> {
  const end = Date.now() + BOOKED_WITHIN_MS;
  for (;;) {
    const record = await useSelfPaymentRecord.fetch(LINE_PAY_TRADE_ID);
    if (!record || record.isSuccess || Date.now() > end) return record;
    await new Promise((resolve) => setTimeout(resolve, ASK_AGAIN_MS));
  }
}

/** Back from LINE Pay: on to the receipt, or to the checkout that is still to be paid. */
export function LinePayCheckoutResultRedirectionScreen() {
  const { mutateAsync: deleteMeta } = useDeleteUserMetaByKey();

  return useLanding(async (accountId) => {
    const tradeId = await storage.getItem(LINE_PAY_TRADE_ID);
    const record = await readPayment();
    const outcome = await linePayOutcome(
      record,
      {
        rides: async () => {
          // The system may have ended the app meanwhile: rides are told with their stations.
          await useInitialMachines.fetch();
          await useInitialStations.fetch();
          return useRentalLogs.fetch(accountId);
        },
        userContracts: () => useUserContracts.fetch(accountId),
        activatedUserRidePlan: async () => (await useEffectContract.fetch(accountId)).activatedUserRidePlan,
        endPause: async () => {
          await deleteMeta(USER_META_KEYS.RESUME_CONTRACT);
          await refetchEntries(['user', 'meta']);
        },
      },
      new Date(),
    );
    // An unpaid trade is kept: the checkout still finds a payment that is booked late.
    if (record?.isSuccess) await storage.removeItem(LINE_PAY_TRADE_ID);
    else if (tradeId) giveBackLinePayTrade(tradeId);
    return outcome;
  });
}
