/*
 * Draws an announcement's banner: either its own picture, or the picture of its type with the
 * type's name and the title laid over it. An own picture that fails to load is remembered in the
 * state, and the next render falls back to the type's picture with the texts. The texts are laid
 * out at a fixed width and then scaled as one block, so they keep their place on the picture at
 * other sizes.
 */
import { useState } from 'react';
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { computeImageScaleHeight } from '@/components/imageSize';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { type AnnouncementType, announcementTypeNameMap } from '@/constants/announcementTypes';
import { Colors } from '@/styles/colors';
import closeIcon from '@/styles/images/icon_30px_close_3x.png';
import { announcementTypeBannerImageMap, announcementTypeBannerStyleMap } from './announcementTypes';

/**
 * Exported because the modal has to know the banner's height before it can size its card.
 */
export const BANNER_IMAGE_SCALE = { width: 71, height: 40 };
/** The banners' light and dark fields lie where the texts fall at this width; at others the texts grow with them. */
const PICTURE_WIDTH = 355;

type Props = {
  /** 0: that of a banner as wide as the window. */
  height?: number;
  /** Of the upper corners. */
  borderRadius?: number;
  announcementType: AnnouncementType;
  announcementTitle?: string;
  /** The announcement's own picture. It speaks for itself: no text is laid over it. */
  announcementImage?: string | null;
  /**
   * Without it no close button is drawn.
   */
  onClose?: () => void;
};

export function AnnouncementBannerImage({
  height = 0,
  borderRadius = 0,
  announcementType,
  announcementTitle = '',
  announcementImage,
  onClose,
}: Props) {
  const window = useWindowDimensions();
  // A height of 200 gives a width of 200 / 40 * 71 = 355, at which the texts are scaled by 1. This
  // width serves only the scale: the box itself fills its parent, so a caller that hands in a
  // height must keep to the same proportions.
  const size = height
    ? { width: (height / BANNER_IMAGE_SCALE.height) * BANNER_IMAGE_SCALE.width, height }
    : computeImageScaleHeight(BANNER_IMAGE_SCALE, window.width);
  // Holds the address that failed rather than a flag, so a different picture handed in later is
  // still tried.
  const [brokenImage, setBrokenImage] = useState<string | null>(null);
  // Without the picture nothing would say what it is about.
  const ownImage = announcementImage === brokenImage ? null : announcementImage;
  // An empty address counts as no picture too. If the type's own picture fails, nothing is
  // remembered, as there is no further one to fall back to.
  const source = ownImage ? { uri: ownImage } : announcementTypeBannerImageMap[announcementType];
  const text = announcementTypeBannerStyleMap[announcementType];

  return (
    <View
      style={[
        styles.banner,
        { height: size.height, borderTopLeftRadius: borderRadius, borderTopRightRadius: borderRadius },
      ]}
    >
      <Image source={source} style={styles.picture} onError={() => ownImage && setBrokenImage(ownImage)} />
      {!ownImage && (
        <View style={[styles.texts, { transform: [{ scale: size.width / PICTURE_WIDTH }] }]}>
          <Text style={[styles.type, text.type]}>{announcementTypeNameMap[announcementType]}</Text>
          <View style={text.titleWrap}>
            <Text numberOfLines={2} style={[styles.title, text.title]}>
              {announcementTitle}
            </Text>
          </View>
        </View>
      )}
      {onClose && (
        <TrackedButton
          id={BUTTON_ID.MODAL('announcement').CLOSE}
          accessibilityLabel="關閉"
          style={styles.close}
          onPress={onClose}
        >
          <Image source={closeIcon} style={styles.closeIcon} />
        </TrackedButton>
      )}
    </View>
  );
}

/**
 * The origin at the top left keeps the scaled texts in their corner; from the centre, which is the
 * default, they would drift as they grow or shrink.
 */
const styles = StyleSheet.create({
  banner: { width: '100%', overflow: 'hidden', backgroundColor: Colors.LIGHT_GREEN },
  picture: { ...StyleSheet.absoluteFill, width: '100%', height: '100%', resizeMode: 'stretch' },
  texts: { width: PICTURE_WIDTH, transformOrigin: 'top left' },
  type: { fontSize: 20, lineHeight: 29, fontWeight: '700' },
  title: { fontSize: 28, lineHeight: 41, fontWeight: '700' },
  close: { position: 'absolute', top: 6, right: 6 },
  closeIcon: { width: 30, height: 30 },
});
