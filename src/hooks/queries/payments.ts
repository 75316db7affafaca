import { accountApi } from '@/api/accountApi';
import { storage } from '@/platform/storage';
import { defineQuery } from './defineQuery';
import { recordOrNone } from './recordOf';

/** A LINE Pay trade as the service has booked it; null when it knows of none. */
export const usePaymentRecord = defineQuery({
  key: (tradeId: string) => ['paymentRecord', tradeId],
  read: (tradeId) => recordOrNone(accountApi.getSelfPaymentRecord(tradeId)),
  isDroppedWhenUnread: true,
});

/** The trade whose id the device keeps under the key, or null. */
export const useSelfPaymentRecord = defineQuery({
  key: (storageKey: string) => ['selfPaymentRecord', storageKey],
  read: async (storageKey) => {
    const id = await storage.getItem(storageKey);
    return id ? recordOrNone(accountApi.getSelfPaymentRecord(id)) : null;
  },
  isDroppedWhenUnread: true,
});
