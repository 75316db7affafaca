/*
 * Groups rows under an optional heading, with an optional tip below. The rows stand on a grey
 * ground with a gap of 1, and that ground showing through is what draws the lines.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Colors } from '@/styles/colors';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { EvenText } from './EvenText';
import { Text } from './Text';

/**
 * Only undefined leaves out title or tip; an empty text would still take up its margins.
 */
type Props = { title?: string /** Small print under the rows. */; tip?: string; children: ReactNode };

/** White rows that belong together, with a line between them. */
export function SettingsSection({ title, tip, children }: Props) {
  return (
    <View style={styles.section}>
      {title !== undefined && (
        <Text role="heading" aria-level={2} style={styles.title}>
          {title}
        </Text>
      )}
      <View style={styles.rows}>{children}</View>
      {tip !== undefined && <EvenText style={styles.tip}>{tip}</EvenText>}
    </View>
  );
}

/**
 * Rows must paint their own background, as SettingsRow does, or the grey shows all over. Three
 * rows get two lines, with none above the first or below the last.
 */
const styles = StyleSheet.create({
  section: { marginBottom: 24 },
  title: { ...Typography.caption1, color: Colors.TEXT_GRAY_1, marginHorizontal: SIDE_MARGIN, marginBottom: 8 },
  rows: { gap: 1, backgroundColor: Colors.LIGHT_GRAY },
  tip: { ...Typography.caption2, color: Colors.TEXT_GRAY_1, marginHorizontal: SIDE_MARGIN, marginTop: 8 },
});
