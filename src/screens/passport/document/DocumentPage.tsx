/*
 * Lays out the page on which a document is photographed or its photo is checked: texts on top, the
 * window in the middle, the caller's controls below. `look` brings the sizes, texts and colours,
 * while `DocumentCamera` and `DocumentPreview` supply what fills the window and lies over it. The
 * page keeps no state.
 */
import type { ReactNode } from 'react';
import { Image, type ImageSourcePropType, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { HOME_BAR_HEIGHT } from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import { Typography } from '@/styles/typography';
import type { DocumentLook } from './documentLooks';

type Props = {
  look: DocumentLook;
  /**
   * Picks which of the look's two sets of texts and colours applies.
   */
  part: 'camera' | 'review';
  /** Over what the window shows. */
  overlays: ImageSourcePropType[];
  /**
   * Clipped to the look's rounded corners. With `false` the area stays empty but keeps its size,
   * which is set on the view around it.
   */
  window: ReactNode;
  /** Below the window. */
  children: ReactNode;
};

/** Texts, a window on the document, and what the rider can do. */
export function DocumentPage({ look, part, overlays, window, children }: Props) {
  // Follows the window when it is resized. The frame and the overlays share this one size, so the
  // images stay aligned with the window.
  const size = look.sizeWithin(useWindowDimensions().width);
  // The lines serve as their own keys below, so no text may stand twice in one list.
  const { title, lines, color, background } = look[part];
  return (
    <ScrollView style={{ backgroundColor: background }} contentContainerStyle={styles.page}>
      <View>
        {title && (
          <Text role="heading" style={[styles.title, { color }]}>
            {title}
          </Text>
        )}
        {lines.map((line) => (
          <Text key={line} style={[styles.line, { color }]}>
            {line}
          </Text>
        ))}
      </View>
      <View style={styles.middle}>
        <View style={size}>
          <View style={[styles.window, { borderRadius: look.radius }]}>{window}</View>
          {overlays.map((source, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: they never change places
            <Image key={index} source={source} resizeMode="stretch" style={[styles.overlay, size]} />
          ))}
        </View>
        {look.caption && <Text style={[styles.line, { color }]}>{look.caption}</Text>}
      </View>
      {children}
    </ScrollView>
  );
}

/**
 * `flexGrow` makes a short page fill the screen, so that `space-evenly` has room to share out; a
 * longer one scrolls. `paddingBottom` wins over `paddingVertical`: a home bar of 34 gives 34, one
 * of 0 gives 16.
 */
const styles = StyleSheet.create({
  page: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'space-evenly',
    gap: 16,
    paddingVertical: 16,
    paddingBottom: Math.max(16, HOME_BAR_HEIGHT),
  },
  title: { ...Typography.middleTitle, fontWeight: '700', textAlign: 'center', marginBottom: 8 },
  line: { ...Typography.text, textAlign: 'center' },
  middle: { alignItems: 'center', gap: 12 },
  window: { flex: 1, overflow: 'hidden' },
  overlay: { position: 'absolute', top: 0, left: 0 },
});
