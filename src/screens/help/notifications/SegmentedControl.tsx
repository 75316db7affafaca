/*
 * Draws a row of options as tabs and marks the one whose key equals the value. It keeps no state:
 * a press reports the key, and the mark moves only when the parent passes a new value.
 */
import { StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';

/**
 * Key is taken from the options, so the value and the callback accept just those keys. They also
 * serve as React keys and must differ from one another.
 */
type Props<Key extends string> = {
  options: readonly { key: Key; label: string }[];
  /** The selected one's key. */
  value?: Key;
  /**
   * Also called when the selected option is pressed again.
   */
  onChange: (key: Key) => void;
};

/** Two or three answers side by side, one of which holds. */
export function SegmentedControl<Key extends string>({ options, value, onChange }: Props<Key>) {
  return (
    <View role="tablist" style={styles.pill}>
      {options.map(({ key, label }) => (
        <TrackedButton
          key={key}
          id={BUTTON_ID.MAIN.SELECT(key)}
          accessibilityRole="tab"
          aria-selected={key === value}
          style={[styles.option, key === value && styles.selected]}
          onPress={() => onChange(key)}
        >
          <Text style={styles.label}>{label}</Text>
        </TrackedButton>
      ))}
    </View>
  );
}

/**
 * The options are as round as the frame, so the selected one's fill follows its ends.
 */
const styles = StyleSheet.create({
  pill: { flexDirection: 'row', borderWidth: 1, borderColor: Colors.PRIMARY_1, borderRadius: 20 },
  option: { paddingHorizontal: 36, paddingVertical: 4, borderRadius: 20 },
  selected: { backgroundColor: Colors.PRIMARY_1 },
  label: { ...Typography.text, color: Colors.PRIMARY_2 },
});
