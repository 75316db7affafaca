/*
 * An outlined button that fades between full and dimmed as it is enabled or disabled. ButtonFrame
 * handles the press and reports the pressed state, from which the background is chosen; the
 * animated view around it dims border, icon and label together.
 */
import { useEffect, useState } from 'react';
import { Animated, Image, type ImageSourcePropType, Platform, StyleSheet, View } from 'react-native';
import { Colors } from '@/styles/colors';
import { ButtonFrame, type ButtonProps } from './ButtonFrame';
import { Text } from './Text';

const DIMMED = 0.4;
const FADE_MS = 300;

export type SecondButtonProps = ButtonProps & {
  borderRadius?: number;
  /**
   * Also colours the label beside an icon. Without an icon the label has a fixed colour, which
   * customTextStyles can override.
   */
  borderColor?: string;
  backgroundColor?: string;
  pressedBackgroundColor?: string;
  iconSource?: ImageSourcePropType | null;
  iconSize?: number;
  /**
   * Has an effect only with an icon.
   */
  contentDisplayDirection?: 'column' | 'row';
};

export function SecondButton({
  title = '',
  disabled = false,
  width = 335,
  height = 60,
  borderRadius = 10,
  borderColor = Colors.PRIMARY_2,
  backgroundColor = '#FFFFFF',
  pressedBackgroundColor = '#E0EBE6',
  iconSource,
  iconSize = 16,
  contentDisplayDirection = 'column',
  customStyles,
  customTextStyles,
  ...frame
}: SecondButtonProps) {
  // Made once and kept over all renders, or the fade would lose its place. It starts dimmed: an
  // enabled button fades in from 0.4 on mounting, a disabled one simply stays there.
  const [opacity] = useState(() => new Animated.Value(DIMMED));

  useEffect(() => {
    const toValue = disabled ? DIMMED : 1;
    // A new fade on the same value stops the running one and goes on from the opacity reached, so
    // quick changes don't jump. The browser has no native driver.
    Animated.timing(opacity, { toValue, duration: FADE_MS, useNativeDriver: Platform.OS !== 'web' }).start();
  }, [disabled, opacity]);

  return (
    <Animated.View style={{ opacity }}>
      <ButtonFrame
        {...frame}
        title={title}
        disabled={disabled}
        style={({ pressed }) => [
          styles.body,
          { width, height, borderRadius, borderColor },
          { backgroundColor: pressed ? pressedBackgroundColor : backgroundColor },
          customStyles,
        ]}
      >
        {iconSource ? (
          <View style={[styles.group, { flexDirection: contentDisplayDirection }]}>
            <Image source={iconSource} style={[styles.icon, { width: iconSize, height: iconSize }]} />
            <Text style={[{ color: borderColor }, customTextStyles]}>{title}</Text>
          </View>
        ) : (
          <Text style={[styles.label, customTextStyles]}>{title}</Text>
        )}
      </ButtonFrame>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  body: { borderWidth: 1, alignItems: 'center', justifyContent: 'center' },
  group: { alignItems: 'center', justifyContent: 'center' },
  icon: { marginRight: 6, resizeMode: 'contain' },
  label: { color: Colors.PRIMARY_2, fontSize: 16, fontWeight: '500', lineHeight: 23, textAlign: 'center' },
});
