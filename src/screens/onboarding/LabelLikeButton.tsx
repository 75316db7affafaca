/*
 * Draws a rounded tag that acts as one radio button of a group. It keeps no state: the parent
 * passes selected and must change it in onPress, or the tag looks untouched.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, TouchableOpacity, type ViewStyle } from 'react-native';
import { Text } from '@/components/Text';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';

type Props = {
  text?: string;
  /**
   * Called without the touch event, so a handler with an optional argument doesn't receive one by
   * accident.
   */
  onPress?: () => void;
  disabled?: boolean;
  selected?: boolean;
  /**
   * Comes last in the style list and so overrides the selected and disabled looks.
   */
  buttonStyle?: StyleProp<ViewStyle>;
  /**
   * Drawn as given: selection recolours the text but not the icon.
   */
  leftIcon?: ReactNode;
};

/** A small tag that is chosen by a press. */
export function LabelLikeButton({
  text = '',
  onPress = () => {},
  disabled = false,
  selected = false,
  buttonStyle,
  leftIcon,
}: Props) {
  return (
    <TouchableOpacity
      accessibilityRole="radio"
      aria-checked={selected}
      disabled={disabled}
      style={[styles.label, selected && styles.selected, disabled && styles.disabled, buttonStyle]}
      onPress={() => onPress()}
    >
      {leftIcon}
      <Text style={[styles.text, selected && styles.selectedText]}>{text}</Text>
    </TouchableOpacity>
  );
}

/**
 * The radius is half the minimum height, which gives fully round ends at 44.
 */
const styles = StyleSheet.create({
  label: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 44,
    paddingHorizontal: 16,
    borderRadius: 22,
    backgroundColor: Colors.LIGHT_PRIMARY_2,
  },
  selected: { backgroundColor: Colors.PRIMARY_2 },
  disabled: { opacity: 0.4 },
  text: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '500' },
  selectedText: { color: Colors.TEXT_WHITE, fontWeight: '400' },
});
