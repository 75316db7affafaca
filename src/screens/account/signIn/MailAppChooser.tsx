/*
 * Lists the given mail apps in a dialog, one button for each, with a cancel button below. It keeps
 * no state: the owner shows it by passing a list and must pass null after onClose to hide it.
 */
import { StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { DialogCard, useDialogWidth } from '@/components/DialogCard';
import { Modal } from '@/components/Modal';
import { PrimaryButton } from '@/components/PrimaryButton';
import { SecondButton } from '@/components/SecondButton';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import type { MailApp } from '@/platform/mailApps.types';
import { showToast } from '@/stores/toastStore';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';

/**
 * Names both the modal and the ids of its buttons, so the two stay in step.
 */
const TYPE = 'openEmail';

type Props = {
  /** null: not shown. */
  apps: MailApp[] | null;
  onClose: () => void;
};

/** Which of the installed mail apps is to open. */
export function MailAppChooser({ apps, onClose }: Props) {
  const width = useDialogWidth() - 60;
  // Closes the chooser first, without waiting for the app to open. If opening fails, the dialog is
  // already dismissed, so the failure is told by a toast that names the app.
  const open = (app: MailApp) => {
    onClose();
    app.open().catch(() => showToast(`無法開啟 ${app.label}`));
  };

  // An empty list is not the same as null: the dialog still shows, but tells the rider to go to
  // the mailbox himself and offers nothing but cancel.
  return (
    <Modal type={TYPE} visible={apps !== null}>
      <DialogCard>
        <Text style={styles.title}>開啟 email</Text>
        <Text style={styles.message}>
          {apps?.length ? '請問要開啟哪一個 email' : '找不到可以開啟的 Email App，請自行前往您的信箱。'}
        </Text>
        <View style={styles.apps}>
          {apps?.map((app) => (
            <TrackedButton
              key={app.label}
              render={PrimaryButton}
              id={BUTTON_ID.MODAL(TYPE).OPEN(app.label)}
              title={app.label}
              width={width}
              height={48}
              onPress={() => open(app)}
            />
          ))}
          <TrackedButton
            render={SecondButton}
            id={BUTTON_ID.MODAL(TYPE).CANCEL}
            title="取消"
            width={width}
            height={48}
            onPress={onClose}
          />
        </View>
      </DialogCard>
    </Modal>
  );
}

const styles = StyleSheet.create({
  title: { ...Typography.headline, color: Colors.PRIMARY_2, fontWeight: '700', marginTop: 30 },
  message: { ...Typography.text, color: Colors.PRIMARY_2, textAlign: 'center', marginTop: 8, marginBottom: 24 },
  apps: { gap: 12 },
});
