/*
 * Draws a plan as a picture with text over it and, if the caller gives one, a bar joined to its
 * lower edge. Texts, colour and picture come ready from the caller; the card keeps no state.
 */
import type { ReactNode } from 'react';
import { ImageBackground, type ImageSourcePropType, StyleSheet, View } from 'react-native';
import { Text } from '@/components/Text';
import { Colors } from '@/styles/colors';
import { Shadows } from '@/styles/shadows';
import { Typography } from '@/styles/typography';
import type { PlanTag } from './planUsage';

type Props = {
  /**
   * Without a tag no badge is drawn, which is what runningPlanTag asks for with an ordinary
   * contract by returning undefined.
   */
  tag?: PlanTag;
  /**
   * Held to three lines and 62% of the width; a longer name is cut off.
   */
  name: string;
  caption: string;
  dates: string;
  picture: ImageSourcePropType;
  /** The bar under the card. */
  children?: ReactNode;
};

/** One plan of the rider: the current or the next. */
export function PlanCard({ tag, name, caption, dates, picture, children }: Props) {
  // Children decide the shape: with a bar the picture loses its lower rounding so that the two
  // meet in a straight edge. An element that renders nothing still counts as a bar, so pass null
  // or false when there is none.
  return (
    <View style={styles.card}>
      <ImageBackground
        source={picture}
        style={styles.body}
        imageStyle={[styles.picture, !!children && styles.aboveBar]}
      >
        {tag && (
          <View style={[styles.tag, { backgroundColor: tag.color }]}>
            <Text style={styles.tagText}>{tag.text}</Text>
          </View>
        )}
        <Text numberOfLines={3} style={styles.name}>
          {name}
        </Text>
        <Text style={styles.caption}>{caption}</Text>
        <Text style={styles.dates}>{dates}</Text>
      </ImageBackground>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { borderRadius: 12, ...Shadows.CARD },
  body: { width: '100%', minHeight: 150, alignItems: 'flex-start', justifyContent: 'center', padding: 16 },
  // Without a size of its own a browser draws the picture as large as its file.
  picture: { width: '100%', height: '100%', borderRadius: 12 },
  aboveBar: { borderBottomLeftRadius: 0, borderBottomRightRadius: 0 },
  tag: { borderRadius: 10, paddingHorizontal: 10, paddingVertical: 2, marginBottom: 6 },
  tagText: { ...Typography.caption2, color: Colors.WHITE, fontWeight: '500' },
  // The picture's figure stands on the right.
  name: { ...Typography.headline, color: Colors.WHITE, fontWeight: '700', maxWidth: '62%' },
  caption: { ...Typography.caption2, color: Colors.WHITE, marginTop: 8 },
  dates: { ...Typography.caption1, color: Colors.WHITE },
});
