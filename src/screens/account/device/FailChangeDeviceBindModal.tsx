/*
 * Shows the dialog for a failed transfer, with the number of changes left and two answers: one
 * calls openCSPhone, the other signs the rider out rather than just closing the dialog. The number
 * adds up the count in the user store and a change that was counted but not used, which is looked
 * up when the dialog becomes visible.
 */
import { useEffect, useState } from 'react';
import { Image, StyleSheet } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { DialogAnswer, DialogCard } from '@/components/DialogCard';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { Modal } from '@/components/Modal';
import { Text } from '@/components/Text';
import { hasUnusedDeviceChange } from '@/hooks/mutations/deviceChange';
import { useLogout } from '@/hooks/queries/userQueryHooks';
import { openCSPhone } from '@/services/openCSPhone';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import illustration from '@/styles/images/ChangeDeviceBind/failed_open_require_setting.png';
import { Typography } from '@/styles/typography';

type Props = { visible?: boolean; type?: string };

export function FailChangeDeviceBindModal({ visible = false, type = 'FailChangeDeviceBindModal' }: Props) {
  const logout = useLogout();
  // Follows the store, so a profile that arrives while the dialog is open corrects the number.
  // With 0 here and 1 unused the text offers 1 change.
  const remaining = useUserStore(({ user }) => user.remainingDeviceChangeCount ?? 0);
  // A change that the service has counted is still to be had.
  const [unused, setUnused] = useState(0);
  // Setting 0 matters as much as setting 1: a later opening must not keep the 1 of an earlier
  // failure.
  useEffect(() => {
    if (visible)
      void hasUnusedDeviceChange(useUserStore.getState().user).then((isUnused) => setUnused(isUnused ? 1 : 0));
  }, [visible]);
  useLoadingWhile(logout.isFetching);

  return (
    <Modal type={type} visible={visible}>
      <DialogCard>
        <Image source={illustration} style={styles.illustration} />
        <Text role="heading" style={styles.title}>
          授權失敗
        </Text>
        <Text
          style={styles.text}
        >{`裝置轉移失敗。您依舊還有 ${remaining + unused} 次轉移機會，若有問題，請聯繫客服。`}</Text>
        <DialogAnswer id={BUTTON_ID.MODAL(type).CS_PHONE} title="聯繫客服" onPress={openCSPhone} />
        <DialogAnswer isSecond id={BUTTON_ID.MODAL(type).CANCEL} title="返回" onPress={logout.refetch} />
      </DialogCard>
    </Modal>
  );
}

const styles = StyleSheet.create({
  illustration: { width: 150, height: 150, resizeMode: 'contain', marginTop: 30 },
  title: { ...Typography.headline, color: Colors.PRIMARY_2, fontWeight: '700', marginTop: 16 },
  text: { ...Typography.text, color: Colors.PRIMARY_2, textAlign: 'center', marginTop: 8, marginBottom: 24 },
});
