/*
 * Decides what a start on this phone means for the account's binding, and words the alerts for an
 * offer and a refusal. The decision is pure: the caller supplies the device id and whether a
 * counted change is still unused.
 */
import { AppConstants } from '@/constants/app';
import type { User } from '@/models/user';

const { CHANGE_DEVICE_PERIOD: DAYS, CHANGE_DEVICE_TIMES_DURING_PERIOD: TIMES } = AppConstants;

type Binding = Pick<User, 'boundDeviceImei' | 'isDeviceChangedCountOverLimit'>;

/** An account belongs to one phone at a time. A change that was counted but never took place may still be used. */
export function decideDevice(user: Binding, deviceId: string, hasUnusedChange: boolean) {
  if (!user.boundDeviceImei) return 'bind';
  if (user.boundDeviceImei === deviceId) return 'pass';
  // The limit matters only for another phone, so the bound one passes even with no change left.
  // Over the limit, an unused change still gives 'offer'.
  return user.isDeviceChangedCountOverLimit && !hasUnusedChange ? 'refuse' : 'offer';
}

type Changes = Pick<User, 'isFirstChangeDeviceDurationPeriod' | 'alreadyChangeDeviceTimesDurationPeriod'>;

const getChangeDeviceNoteByChangeTimes = (user: Changes) =>
  user.isFirstChangeDeviceDurationPeriod
    ? `${DAYS} 天內有 ${TIMES} 次移轉機會`
    : `過去 ${DAYS} 天內，您已經移轉 ${user.alreadyChangeDeviceTimesDurationPeriod} 次`;

export const transferOffer = (user: Changes & Pick<User, 'boundDeviceName'>) => ({
  title: '是否要移動帳號',
  message: `發現您正使用新裝置登入，是否同意將 ${user.boundDeviceName ?? ''} 的資料轉移至本裝置，${getChangeDeviceNoteByChangeTimes(user)}。`,
});

export const transferRefusal = {
  title: '無法移動帳號',
  message: `我們發現您正使用新裝置登入，您過去 ${DAYS} 天內，已用完 ${TIMES} 次移轉機會，目前無法再轉移裝置。`,
};
