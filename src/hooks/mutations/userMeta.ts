import { accountApi } from '@/api/accountApi';
import { type PaymentMethod, USER_META_KEYS } from '@/constants/app';
import { changeMetaRow, USER_META } from '../queries/userMeta';
import { defineMutation, reload } from './defineMutation';
import { orCodeError, replyOf } from './replies';

// Readers of a row expect the form that is written here: bare text, a number, or JSON text.

export const useSaveUserNotificationInfo = defineMutation({
  isQuiet: true,
  call: ({ token, platformOS }: { token: string; platformOS: string }) =>
    replyOf(
      accountApi.saveUserMeta({ metaKey: 'notification_info', metaValue: JSON.stringify({ token, platformOS }) }),
    ),
});

/** Mostly the app's own notes: a screen whose press changes one tells of a failure with `tellRider`. */
export const useChangeUserCoreInfoMeta = defineMutation({
  isQuiet: true,
  call: (metaValue: string) => replyOf(accountApi.saveUserMeta({ metaKey: USER_META_KEYS.CORE_INFO, metaValue })),
  onSuccess: (_, metaValue) => changeMetaRow(USER_META_KEYS.CORE_INFO, metaValue),
});

export const useUpdateUserPaymentMethod = defineMutation({
  call: (metaValue: PaymentMethod) =>
    replyOf(accountApi.saveUserMeta({ metaKey: USER_META_KEYS.PAYMENT_METHOD, metaValue })),
});

export const useUpdateUserAutoReturnSetting = defineMutation({
  call: (enabled: boolean) =>
    replyOf(accountApi.saveUserMeta({ metaKey: USER_META_KEYS.AUTO_RETURN, metaValue: enabled ? 1 : 0 }), orCodeError),
  onSuccess: (_, enabled) => changeMetaRow(USER_META_KEYS.AUTO_RETURN, enabled ? '1' : '0'),
  // The answer may only have been lost.
  onError: () => reload(USER_META),
});

/** For what a payment leaves to be done, beside its receipt. */
export const useDeleteUserMetaByKey = defineMutation({
  isQuiet: true,
  call: (metaKey: string) => replyOf(accountApi.deleteUserMetaByKey(metaKey), orCodeError),
});
