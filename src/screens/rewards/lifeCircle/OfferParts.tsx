/*
 * Holds the parts that offer screens share: a cover picture, a labelled row and what stands in
 * when there is no offer to show. The last one takes the whole result of useOffer, so a screen can
 * spread its state into it.
 */
import type { ReactNode } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { computeImageScaleHeight } from '@/components/imageSize';
import { LoadFailed } from '@/components/LoadFailed';
import { NoData } from '@/components/NoData';
import { Text } from '@/components/Text';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import type { useOffer } from './offers';

/**
 * Only the ratio of three to two matters; the wanted width is passed in beside it.
 */
const COVER = { width: 3, height: 2 };

/** Pictures of every size come in one shape. */
export const OfferCover = ({ source, width, radius = 0 }: { source?: string; width: number; radius?: number }) => (
  <Image
    source={source ? { uri: source } : undefined}
    style={[styles.cover, computeImageScaleHeight(COVER, width), { borderRadius: radius }]}
  />
);

export const OfferRow = ({ label, children }: { label: string; children: ReactNode }) => (
  <View style={styles.row}>
    <Text style={styles.label}>{label}</Text>
    <Text style={styles.value}>{children}</Text>
  </View>
);

/** In place of an offer that is over, was withdrawn, or could not be read. */
export function MissingOffer({ isLoading, hasFailed, reload }: ReturnType<typeof useOffer>) {
  // Draws nothing while loading, which leaves the loading sign to the screen. A failed read can be
  // retried; an offer that is simply absent gets no retry.
  if (isLoading) return null;
  return hasFailed ? <LoadFailed what="優惠" onRetry={reload} /> : <NoData />;
}

const styles = StyleSheet.create({
  cover: { backgroundColor: Colors.LIGHT_GRAY },
  row: { flexDirection: 'row', gap: 16 },
  label: { ...Typography.text, color: Colors.TEXT_GRAY_1 },
  value: { ...Typography.text, flex: 1, color: Colors.TEXT_BLACK, textAlign: 'right' },
});
