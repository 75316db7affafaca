import type { ReactNode } from 'react';
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';
import { Colors } from '@/styles/colors';
import defaultBanner from '@/styles/images/Modal/illustration_popup_tobrin_3x.png';
import { Typography } from '@/styles/typography';
import { BUTTON_ID } from '../buttonId';
import { DialogCard, DialogCloseIcon, useDialogWidth } from '../DialogCard';
import { Modal } from '../Modal';
import { PrimaryButton } from '../PrimaryButton';
import { Text } from '../Text';
import { TrackedButton } from '../TrackedButton';

/** The banner's: it picks the close icon that can be seen on it. */
export const ThemeTypeEnum = { LIGHT: 'LIGHT', DARK: 'DARK' } as const;

const BANNER_HEIGHT = 176 / 355;

export type ConfirmModalProps = {
  type?: string;
  visible?: boolean;
  onPress?: () => void;
  onPressClose?: () => void;
  hasCloseIcon?: boolean;
  noticeContent?: ReactNode;
  buttonContent?: string;
  buttonDisabled?: boolean;
  /** At least; a longer text makes the card grow. */
  customModalHeight?: number;
  bannerConfig?: { bannerImage?: ImageSourcePropType | null; theme?: keyof typeof ThemeTypeEnum };
  hasButton?: boolean;
};

/** A notice under a banner, with one button. */
export function ConfirmModal({
  type = '',
  visible = false,
  onPress,
  onPressClose = () => {},
  hasCloseIcon = false,
  noticeContent = '',
  buttonContent = '',
  buttonDisabled = false,
  customModalHeight = 358,
  bannerConfig: { bannerImage, theme = ThemeTypeEnum.LIGHT } = {},
  hasButton = true,
}: ConfirmModalProps) {
  const width = useDialogWidth();
  return (
    <Modal type={type} visible={visible}>
      <View style={styles.mask}>
        <DialogCard
          minHeight={customModalHeight}
          banner={
            <Image
              source={bannerImage || defaultBanner}
              style={[styles.banner, { width, height: width * BANNER_HEIGHT }]}
            />
          }
          closeIcon={
            hasCloseIcon && <DialogCloseIcon type={type} light={theme !== ThemeTypeEnum.DARK} onPress={onPressClose} />
          }
        >
          <View style={styles.notice}>
            {typeof noticeContent === 'string' ? <Text style={styles.text}>{noticeContent}</Text> : noticeContent}
          </View>
          {hasButton && (
            <TrackedButton
              render={PrimaryButton}
              id={BUTTON_ID.MODAL(type).CONFIRM}
              width={width - 60}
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
  banner: { resizeMode: 'contain' },
  notice: { paddingTop: 24, width: '100%' },
  text: { ...Typography.body, color: Colors.PRIMARY_2, textAlign: 'center', marginBottom: 30 },
});
