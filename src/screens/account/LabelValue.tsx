import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';

/** A white card of facts about the rider: a title over rows of `LabelValue`. */
export function LabelValueBlock({ title, children }: { title?: string; children: ReactNode }) {
  return (
    <View style={styles.block}>
      {title !== undefined && (
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
      )}
      {children}
    </View>
  );
}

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
    <TrackedButton id={id} disabled={!onPress} onPress={onPress}>
      <Text style={[styles.button, !onPress && styles.inert]}>{text}</Text>
    </TrackedButton>
  );
}

const styles = StyleSheet.create({
  block: {
    backgroundColor: Colors.WHITE,
    borderRadius: 12,
    paddingHorizontal: 16,
    paddingVertical: 14,
    gap: 10,
    boxShadow: '0 2px 8px rgba(0, 81, 63, 0.1)',
  },
  title: { ...Typography.body, color: Colors.PRIMARY_2, fontWeight: '700' },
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
