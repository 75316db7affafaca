/*
 * Lays out a notice inside a modal layer: a dark mask, a card on it, then the caller's content and
 * a confirm button. The caller holds the state, since presses on the button and the close icon go
 * straight to its handlers and nothing here hides the notice. Left undefined, the visible flag
 * counts as false in the modal.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Colors } from '@/styles/colors';
import { BUTTON_ID } from './buttonId';
import { DialogAnswer, DialogCard, DialogCloseIcon } from './DialogCard';
import { Modal } from './Modal';

/** What notices with one button have in common. */
export type NoticeProps = {
  /**
   * Goes into the ids of both the confirm button and the close icon, so presses can be told apart
   * by notice.
   */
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

/**
 * The content is taken out of the shared props because the frame receives it as children.
 */
type Props = Omit<NoticeProps, 'noticeContent'> & {
  banner?: ReactNode;
  isCloseIconLight?: boolean;
  minHeight?: number;
  children: ReactNode;
};

export function NoticeFrame({
  type = '',
  visible,
  buttonContent = '',
  onPress,
  buttonDisabled,
  hasButton = true,
  hasCloseIcon = false,
  onPressClose,
  banner,
  isCloseIconLight,
  minHeight,
  children,
}: Props) {
  // The modal gets no closable mask, so a tap beside the card does nothing.
  return (
    <Modal type={type} visible={visible}>
      <View style={styles.mask}>
        <DialogCard
          minHeight={minHeight}
          banner={banner}
          closeIcon={hasCloseIcon && <DialogCloseIcon type={type} light={isCloseIconLight} onPress={onPressClose} />}
        >
          <View style={[styles.notice, banner ? styles.belowBanner : hasCloseIcon && styles.belowIcon]}>
            {children}
          </View>
          {hasButton && (
            <DialogAnswer
              id={BUTTON_ID.MODAL(type).CONFIRM}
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

/**
 * The space above the content depends on what stands there: 24 below a banner, even when there is
 * a close icon too, 44 below an icon alone, and 30 with neither.
 */
const styles = StyleSheet.create({
  mask: { flex: 1, backgroundColor: Colors.BLACK_OPACITY60 },
  notice: { paddingTop: 30, width: '100%' },
  belowBanner: { paddingTop: 24 },
  belowIcon: { paddingTop: 44 },
});
