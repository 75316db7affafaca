import { useEffect, useRef } from 'react';
import { readEntry } from '@/api/queryClient';
import { LINE_PAY_TRADE_ID } from '@/constants/app';
import { reload } from '@/hooks/mutations/defineMutation';
import { useCancelPausingUserContract } from '@/hooks/mutations/machineContractMutationHooks';
import { useDeleteUserMetaByKey } from '@/hooks/mutations/mutationHooks';
import { forgetTrade } from '@/hooks/mutations/paymentTries';
import { useInitialStations } from '@/hooks/queries/queryHooks';
import { useEffectContract, useRentalLogs, useUserContracts, useUserProfile } from '@/hooks/queries/userQueryHooks';
import { RentalLog } from '@/models/rentalLog';
import { storage } from '@/platform/storage';
import { endReturn } from '@/screens/checkout/kinds/returnedRide';
import { giveBackLinePayTrade } from '@/services/linePayTrades';
import { linePayOutcome } from './linePayOutcome';
import { readLinePayPayment } from './readLinePayPayment';
import { useLanding } from './useLanding';

/** Rides are told with their stations, and the system may have ended the app while the rider paid. */
async function readRides(accountId: number) {
  if (!readEntry(useInitialStations.key())) useInitialStations.fetchQuietly().catch(() => {});
  return (await useRentalLogs.fetch(accountId)).map((log) => new RentalLog(log));
}

/** Back from LINE Pay: on to the receipt, or to the checkout that is still to be paid. */
export function LinePayCheckoutResultRedirectionScreen() {
  const { mutateAsync: deleteMeta } = useDeleteUserMetaByKey();
  const { mutateAsync: endPause } = useCancelPausingUserContract();

  const isPaid = useRef(false);
  useEffect(() => {
    const stored = storage.getItem(LINE_PAY_TRADE_ID);
    return () => {
      // The checkout, or another link, may go on with a trade that is still unpaid here.
      if (!isPaid.current) void stored.then((tradeId) => tradeId && giveBackLinePayTrade(tradeId));
    };
  }, []);

  return useLanding(async (accountId, _, payment) => {
    const tradeId = await storage.getItem(LINE_PAY_TRADE_ID);
    // Its receipt has been shown, perhaps it still is: the link was followed once more.
    if (!tradeId) return { kind: 'back' };
    const record = await payment;
    const outcome = await linePayOutcome(
      record,
      {
        rides: () => readRides(accountId),
        userContracts: () => useUserContracts.fetch(accountId),
        activatedUserRidePlan: async () => (await useEffectContract.fetch(accountId)).activatedUserRidePlan,
        endReturn: () => endReturn(accountId, deleteMeta),
        endPause: () => endPause(),
      },
      new Date(),
    );
    // Only now, when nothing more can fail: without the trade there is no second try. An unpaid one is kept, since the
    // checkout still finds a payment that is booked late.
    if (record?.isSuccess) {
      isPaid.current = true;
      // Coins may have been spent.
      reload(useUserProfile.key());
      await storage.removeItem(LINE_PAY_TRADE_ID);
      void forgetTrade(tradeId);
    }
    return outcome;
  }, readLinePayPayment);
}
