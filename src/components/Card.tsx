import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Colors } from '@/styles/colors';
import { Shadows } from '@/styles/shadows';
import { Typography } from '@/styles/typography';
import { Text } from './Text';

/** For cards that are pressed as a whole, or set their parts in their own way. */
export const cardFace = {
  backgroundColor: Colors.WHITE,
  borderRadius: 12,
  ...Shadows.CARD,
} as const;

type Props = { title?: string; style?: StyleProp<ViewStyle>; children?: ReactNode };

/** The white card on a grey page; its parts stand below one another. */
export function Card({ title, style, children }: Props) {
  return (
    <View style={[styles.card, style]}>
      {title !== undefined && (
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
      )}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { ...cardFace, paddingHorizontal: 16, paddingVertical: 14, gap: 10 },
  title: { ...Typography.body, color: Colors.PRIMARY_2, fontWeight: '700' },
});
