import { accountApi } from '@/api/accountApi';
import { nestApi } from '@/api/nestApi';
import { newestFirst } from '@/models/period';
import { transformUserInstance } from '@/stores/userStore';
import { defineQuery } from './defineQuery';
import { recordOf } from './recordOf';
import { rowsOf } from './rowsOf';

/** Only what the service says of the account: it is copied over the rider, who knows more. */
export const useUserProfile = defineQuery({
  key: ['user', 'profile'],
  read: () => recordOf(accountApi.getUserProfile()),
  when: (accountId?: number | null, options: { enabled?: boolean } = { enabled: true }) => accountId && options.enabled,
  patch: transformUserInstance(),
});

export const useUserCreditCard = defineQuery({
  key: ['user', 'credit', 'card'],
  read: () => rowsOf(accountApi.getUserCards()),
  load: 'onRefetch',
  patch: (userCards) => transformUserInstance()({ userCards }),
});

/** Over all accounts of the rider's phone number. */
export const useUserIsSuspended = defineQuery({
  key: ['user', 'is', 'suspended'],
  read: () => recordOf(accountApi.getIsSuspended()),
  load: 'onRefetch',
  patch: (allAccountSuspendStatus) => transformUserInstance()({ allAccountSuspendStatus }),
});

/** Over all accounts of the rider's phone number. */
export const useUserUnpaidBill = defineQuery({
  key: ['user', 'unpaid', 'bill'],
  read: async () => {
    const data = await recordOf(accountApi.getHasUnpaidBill());
    return {
      allAccountScooterRide: data.hasUnpaidScooterRideResult,
      allAccountVehicleRide: data.hasUnpaidVehicleRideResult,
      allAccountUserContract: data.hasUnpaidUserContractActivateResult,
    };
  },
  load: 'onRefetch',
  patch: transformUserInstance(),
});

/** Newest first. */
export const useAccountTransactionLogs = defineQuery({
  key: ['transactionLogs'],
  read: () => rowsOf(nestApi.getAccountTransactionLogs()),
}).selecting((logs) => newestFirst(logs));

export const useSameMobileAccountsInfo = defineQuery({
  key: ['sameMobile', 'accountsInfo'],
  read: async () => (await accountApi.getSameMobileAccountsInfo()).data,
  isDroppedWhenUnread: true,
});

/** Asks the service to publish the sign-in data again on the login socket. */
export const useEmailVerifyMessage = defineQuery({
  key: (email: string) => ['Email', 'Verify', 'Message', email],
  read: async (email) => (await accountApi.getEmailVerifyMessage(email)).data || [],
  load: 'onRefetch',
  placeholder: [],
});

/** All sockets open with the same token; without one they stay closed, so it is asked for until it comes. */
export const useOnceTimeToken = defineQuery({
  key: ['useOnceTimeToken'],
  read: async () => (await recordOf(accountApi.getOnceTimeToken())).token,
  when: (enabled?: unknown) => enabled,
  retry: () => true,
});
