import { type ReactNode, useState } from 'react';
import {
  type DimensionValue,
  type GestureResponderEvent,
  Image,
  type ImageSourcePropType,
  type ImageStyle,
  Pressable,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { Colors } from '@/styles/colors';
import { LoadingAnimation } from './LoadingAnimation';
import { Text } from './Text';

export type PrimaryButtonProps = {
  id?: string;
  title?: ReactNode;
  onPress?: (event: GestureResponderEvent) => void;
  disabled?: boolean;
  width?: DimensionValue;
  height?: number;
  /** The rings don't disable the button: pass `disabled` too where a second press must not run. */
  isPlayLoadingAnimation?: boolean;
  icon?: { source?: ImageSourcePropType | null; styles?: StyleProp<ImageStyle> };
  customStyles?: StyleProp<ViewStyle>;
  customTextStyles?: StyleProp<TextStyle>;
  accessibilityLabel?: string;
};

export function PrimaryButton({
  id,
  title = '',
  onPress,
  disabled = false,
  width = 335,
  height = 60,
  isPlayLoadingAnimation = false,
  icon,
  customStyles,
  customTextStyles,
  accessibilityLabel,
}: PrimaryButtonProps) {
  const [isPressed, setIsPressed] = useState(false);
  const label = <Text style={[styles.label, customTextStyles]}>{title}</Text>;

  return (
    <Pressable
      testID={id}
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel ?? (typeof title === 'string' ? title : undefined)}
      accessibilityState={{ disabled, busy: isPlayLoadingAnimation }}
      disabled={disabled}
      onPress={onPress}
      onPressIn={() => setIsPressed(true)}
      onPressOut={() => setIsPressed(false)}
      style={[styles.body, { width, height }, (isPressed || disabled) && styles.light, customStyles]}
    >
      {isPlayLoadingAnimation ? (
        <LoadingAnimation dotColor={Colors.WHITE} />
      ) : icon?.source ? (
        <View style={styles.row}>
          <Image source={icon.source} style={[styles.icon, icon.styles]} />
          {label}
        </View>
      ) : (
        label
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  body: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
    backgroundColor: Colors.PRIMARY_2,
    boxShadow: '1px 4px 4px rgba(0, 0, 0, 0.4)',
    zIndex: 1,
  },
  light: { backgroundColor: Colors.LIGHT_GREEN_5 },
  row: { flexDirection: 'row', alignItems: 'center' },
  icon: { width: 30, height: 30, marginRight: 8 },
  label: {
    color: Colors.WHITE,
    fontFamily: 'NotoSansTC-Medium',
    fontSize: 16,
    fontWeight: '500',
    textAlign: 'center',
  },
});
