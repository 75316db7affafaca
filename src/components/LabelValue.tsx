import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { Text } from './Text';
import { TrackedButton } from './TrackedButton';

/** The label on the left; on the right its value, or what stands in its place. */
export function LabelValue({ label, value, children }: { label: string; value?: string; children?: ReactNode }) {
  return (
    <View style={styles.row}>
      <Text style={styles.label}>{label}</Text>
      <View style={styles.right}>{children ?? <Text style={styles.value}>{value}</Text>}</View>
    </View>
  );
}

/** Takes the place of a value. Without `onPress` it is a grey text that takes no presses. */
export function ValueButton({ text, id, onPress }: { text: string; id: string; onPress?: () => void }) {
  return (
    <TrackedButton id={id} disabled={!onPress} hitSlop={12} onPress={onPress}>
      <Text style={[styles.button, !onPress && styles.inert]}>{text}</Text>
    </TrackedButton>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start', justifyContent: 'space-between', gap: 16 },
  label: { ...Typography.caption1, color: Colors.TEXT_GRAY_1, flexShrink: 0, maxWidth: '55%' },
  right: { flex: 1, alignItems: 'flex-end' },
  value: { ...Typography.caption1, color: Colors.TEXT_BLACK, textAlign: 'right' },
  button: {
    ...Typography.caption1,
    color: Colors.DARK_GREEN,
    fontWeight: '500',
    textAlign: 'right',
    textDecorationLine: 'underline',
  },
  inert: { color: Colors.TEXT_GRAY_1, fontWeight: '400', textDecorationLine: 'none' },
});
