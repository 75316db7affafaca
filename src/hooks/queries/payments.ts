import { accountApi } from '@/api/accountApi';
import { storage } from '@/platform/storage';
import { defineQuery } from './defineQuery';

/** The trade whose id the device keeps under the key, or null. */
export const useSelfPaymentRecord = defineQuery({
  key: (storageKey: string) => ['selfPaymentRecord', storageKey],
  read: async (storageKey) => {
    const id = await storage.getItem(storageKey);
    return id ? (await accountApi.getSelfPaymentRecord(id)).data || null : null;
  },
  isDroppedWhenUnread: true,
});
