import { accountApi } from '@/api/accountApi';
import { nestApi } from '@/api/nestApi';
import { newestFirst } from '@/models/period';
import { transformUserInstance } from '@/stores/userStore';
import { defineQuery } from './defineQuery';
import { rowsOf } from './rowsOf';

/** Only what the service says of the account: it is copied over the rider, who knows more. */
export const useUserProfile = defineQuery({
  key: ['user', 'profile'],
  read: async () => (await accountApi.getUserProfile()).data,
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
  read: async () => (await accountApi.getIsSuspended()).data,
  load: 'onRefetch',
  patch: (allAccountSuspendStatus) => transformUserInstance()({ allAccountSuspendStatus }),
});

/** Over all accounts of the rider's phone number. */
export const useUserUnpaidBill = defineQuery({
  key: ['user', 'unpaid', 'bill'],
  read: async () => {
    const { data } = await accountApi.getHasUnpaidBill();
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

type DateRange = { startDate: string; endDate: string };

export const useScooterRentalComboStatus = defineQuery({
  key: ({ startDate, endDate }: DateRange) => ['scooter-rental-combo-status', startDate, endDate],
  read: async (range) => (await accountApi.getScooterRentalComboStatus(range)).data,
});

/** All ranges share one entry: the last load wins. */
export const useScooterRentalComboStatusWithHPLogs = defineQuery({
  key: (_range: DateRange) => ['scooter-rental-combo-status-with-hp-logs'],
  read: async (range) => (await accountApi.getScooterRentalComboStatusWithHPLogs(range)).data,
  isReplacedByRefetch: true,
});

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
  read: async () => (await accountApi.getOnceTimeToken()).data.token,
  when: (enabled?: unknown) => enabled,
  retry: () => true,
});
