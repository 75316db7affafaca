import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Colors } from '@/styles/colors';
import { BUTTON_ID } from './buttonId';
import { DialogCard, DialogCloseIcon, useDialogWidth } from './DialogCard';
import { Modal } from './Modal';
import { ModalText } from './ModalText';
import { PrimaryButton } from './PrimaryButton';
import { TrackedButton } from './TrackedButton';

type Props = {
  type?: string;
  visible?: boolean;
  noticeContent?: ReactNode;
  buttonContent?: string;
  onPress?: () => void;
  buttonDisabled?: boolean;
  hasButton?: boolean;
  hasCloseIcon?: boolean;
  onPressClose?: () => void;
};

/** A notice with one button. The caller shows and hides it. */
export function BasicModal({
  type = '',
  visible = false,
  noticeContent = '',
  buttonContent = '',
  onPress,
  buttonDisabled = false,
  hasButton = true,
  hasCloseIcon = false,
  onPressClose = () => {},
}: Props) {
  const width = useDialogWidth() - 60;
  return (
    <Modal type={type} visible={visible}>
      <View style={styles.mask}>
        <DialogCard closeIcon={hasCloseIcon && <DialogCloseIcon type={type} onPress={onPressClose} />}>
          <View style={[styles.notice, hasCloseIcon && styles.belowIcon]}>
            {typeof noticeContent === 'string' ? <ModalText content={noticeContent} /> : noticeContent}
          </View>
          {hasButton && (
            <TrackedButton
              render={PrimaryButton}
              id={BUTTON_ID.MODAL(type).CONFIRM}
              width={width}
              title={buttonContent}
              disabled={buttonDisabled}
              onPress={onPress}
            />
          )}
        </DialogCard>
      </View>
    </Modal>
  );
}

const styles = StyleSheet.create({
  mask: { flex: 1, backgroundColor: Colors.BLACK_OPACITY60 },
  notice: { paddingTop: 30, width: '100%' },
  belowIcon: { paddingTop: 44 },
});
