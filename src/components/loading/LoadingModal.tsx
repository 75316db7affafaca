/*
 * Draws a small centred box for a wait or its outcome, inside the shared Modal. The outer
 * component fills in the defaults and lays out the clear layer, then hands what is left to the
 * inner box. That box holds the sole state here, a flag set by a timer, so the layer can be up
 * while the box is still held back. The image type decides between spinner, error image and
 * success image, and the colour of the message.
 */
import { memo, useEffect, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { Colors } from '@/styles/colors';
import failed from '@/styles/images/error_3x.png';
import succeeded from '@/styles/images/icon_check_success_3x.png';
import { Typography } from '@/styles/typography';
import { Modal } from '../Modal';
import { Text } from '../Text';
import { LoadingSpinAnimation } from './LoadingSpinAnimation';

/**
 * Also attached to the component below, so callers can write `LoadingModal.ImageTypeEnum.ERROR`
 * without a second import.
 */
export const ImageTypeEnum = { SUCCESS: 'success', ERROR: 'error', LOADING: 'loading' } as const;
export type ImageType = (typeof ImageTypeEnum)[keyof typeof ImageTypeEnum];

/** Most waits are over before: taps are blocked at once, but the box comes only after this. */
const BOX_AFTER_MS = 200;

type Props = {
  type: string;
  visible?: boolean;
  loadingMessage?: string;
  customModalHeight?: number;
  customModalWidth?: number;
  imageType?: ImageType;
};

function LoadingBox({
  loadingMessage,
  customModalHeight,
  customModalWidth,
  imageType,
}: Omit<Props, 'type' | 'visible'>) {
  // Starts false on each mount, so the delay counts from when the box is mounted, not from a
  // change of its props.
  const [isDue, setIsDue] = useState(false);
  // The empty dependency list lets a new message or image go by without restarting the delay.
  // Clearing the timer keeps a box that goes away early from setting state afterwards.
  useEffect(() => {
    const timer = setTimeout(() => setIsDue(true), BOX_AFTER_MS);
    return () => clearTimeout(timer);
  }, []);
  // A result is news and shows at once.
  if (!isDue && imageType === ImageTypeEnum.LOADING) return null;

  return (
    <View
      testID="loadingModal"
      accessibilityLiveRegion="polite"
      style={[styles.box, { minHeight: customModalHeight, width: customModalWidth }]}
    >
      {loadingMessage ? (
        <Text style={[styles.message, imageType === ImageTypeEnum.ERROR && styles.error]}>{loadingMessage}</Text>
      ) : null}
      {imageType === ImageTypeEnum.LOADING ? (
        <LoadingSpinAnimation tintColor={Colors.LIGHT_GREEN_2} />
      ) : (
        <Image source={imageType === ImageTypeEnum.ERROR ? failed : succeeded} style={styles.result} />
      )}
    </View>
  );
}

/** The box of a wait or of its result, over a clear layer that takes all taps. */
export const LoadingModal = Object.assign(
  memo(function LoadingModal({
    type,
    visible = false,
    loadingMessage = '',
    customModalHeight = 90,
    customModalWidth = 90,
    imageType = ImageTypeEnum.LOADING,
  }: Props) {
    return (
      <Modal type={type} visible={visible} maskVisible={false}>
        <View style={styles.layer}>
          <LoadingBox {...{ loadingMessage, customModalHeight, customModalWidth, imageType }} />
        </View>
      </Modal>
    );
  }),
  { ImageTypeEnum },
);

/**
 * `error` follows `message` in the style array, so its orange replaces the green.
 */
const styles = StyleSheet.create({
  layer: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  box: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: 5,
    paddingVertical: 8,
    backgroundColor: Colors.WHITE,
    borderRadius: 10,
    borderWidth: 1,
    borderColor: Colors.LIGHT_GRAY,
  },
  message: { ...Typography.body, color: Colors.LIGHT_GREEN_2, textAlign: 'center' },
  error: { color: Colors.ORANGE },
  result: { width: 30, height: 30 },
});
