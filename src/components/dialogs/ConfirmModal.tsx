import { Image, type ImageSourcePropType, StyleSheet } from 'react-native';
import defaultBanner from '@/styles/images/Modal/illustration_popup_tobrin_3x.png';
import { useDialogWidth } from '../DialogCard';
import { ModalText } from '../ModalText';
import { NoticeFrame, type NoticeProps } from '../NoticeFrame';

/** The banner's: it picks the close icon that can be seen on it. */
export const ThemeTypeEnum = { LIGHT: 'LIGHT', DARK: 'DARK' } as const;

const BANNER_HEIGHT = 176 / 355;

export type ConfirmModalProps = NoticeProps & {
  /** At least; a longer text makes the card grow. */
  customModalHeight?: number;
  bannerConfig?: { bannerImage?: ImageSourcePropType | null; theme?: keyof typeof ThemeTypeEnum };
};

/** A notice under a banner, with one button. */
export function ConfirmModal({
  noticeContent = '',
  customModalHeight = 358,
  bannerConfig: { bannerImage, theme = ThemeTypeEnum.LIGHT } = {},
  ...frame
}: ConfirmModalProps) {
  const width = useDialogWidth();
  const size = { width, height: width * BANNER_HEIGHT };
  return (
    <NoticeFrame
      {...frame}
      minHeight={customModalHeight}
      banner={<Image source={bannerImage || defaultBanner} style={[styles.banner, size]} />}
      isCloseIconLight={theme !== ThemeTypeEnum.DARK}
    >
      {typeof noticeContent === 'string' ? (
        <ModalText content={noticeContent} customStyles={styles.text} />
      ) : (
        noticeContent
      )}
    </NoticeFrame>
  );
}

const styles = StyleSheet.create({
  banner: { resizeMode: 'cover' },
  text: { marginBottom: 30 },
});
