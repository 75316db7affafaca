/*
 * Draws one choice of a set as a ring with a dot, or as the caller's icon, followed by its
 * question. It keeps no state: `checked` comes in from the caller and a press only goes out
 * through `onPress`, so the mark moves when the caller renders again with another value.
 */
import type { ReactNode } from 'react';
import {
  Image,
  type ImageSourcePropType,
  Pressable,
  type PressableProps,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { Text } from '@/components/Text';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';

type Props = {
  checked?: boolean;
  /** Rendered in place of the circle. */
  customIcon?: ImageSourcePropType;
  size?: number;
  /**
   * A string is put in a styled `Text`; anything else is rendered as it comes.
   */
  question?: ReactNode;
  style?: StyleProp<ViewStyle>;
  customProps?: PressableProps;
  onPress?: (checked: boolean) => void;
};

/**
 * One of several choices. Unlike `ColoredCheckbox` it never flips by itself. Without `onPress` it is the mark of a row that
 * takes the press, and says nothing of its own.
 */
export function CircleColoredCheckbox({
  checked = false,
  customIcon,
  size = 24,
  question = '',
  style,
  customProps,
  onPress,
}: Props) {
  const content = (
    <>
      {customIcon ? (
        <Image source={customIcon} style={{ width: size, height: size }} />
      ) : (
        <View style={[styles.ring, checked && [styles.checked, { width: size, height: size }]]}>
          {checked && <View style={styles.dot} />}
        </View>
      )}
      {typeof question === 'string' ? <Text style={styles.question}>{question}</Text> : question}
    </>
  );
  if (!onPress) return <View style={[styles.row, style]}>{content}</View>;
  // `customProps` comes after the role, so it can replace that, but before `style` and `onPress`,
  // which it can't. A press hands over the opposite of `checked`: a choice already marked reports
  // false.
  return (
    <Pressable
      {...(!customIcon && { accessibilityRole: 'radio', 'aria-checked': checked })}
      {...customProps}
      style={[styles.row, style]}
      onPress={() => onPress(!checked)}
    >
      {content}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  ring: {
    width: 24,
    height: 24,
    borderRadius: 12,
    borderWidth: 2,
    borderColor: Colors.LIGHT_GREY,
    alignItems: 'center',
    justifyContent: 'center',
  },
  checked: { borderColor: Colors.TEXT_PRIMARY },
  dot: { width: 13, height: 13, borderRadius: 7, backgroundColor: Colors.TEXT_PRIMARY },
  question: { ...Typography.body, color: Colors.TEXT_BLACK },
});
