/*
 * The filled button: it chooses what to draw inside and how the body looks, and leaves the press
 * itself to the shared frame. Rings take precedence over an icon with text, and that over text
 * alone. The title goes to the frame as well, so the frame still has it while the rings hide the
 * label.
 */
import { Image, type ImageSourcePropType, type ImageStyle, type StyleProp, StyleSheet, View } from 'react-native';
import { Colors } from '@/styles/colors';
import { ButtonFrame, type ButtonProps } from './ButtonFrame';
import { LoadingAnimation } from './LoadingAnimation';
import { Text } from './Text';

export type PrimaryButtonProps = ButtonProps & {
  /** The rings don't disable the button: pass `disabled` too where a second press must not run. */
  isPlayLoadingAnimation?: boolean;
  /**
   * With a null or missing source the label is drawn alone, without the row.
   */
  icon?: { source?: ImageSourcePropType | null; styles?: StyleProp<ImageStyle> };
};

export function PrimaryButton({
  title = '',
  disabled = false,
  width = 335,
  height = 60,
  isPlayLoadingAnimation = false,
  icon,
  customStyles,
  customTextStyles,
  ...frame
}: PrimaryButtonProps) {
  // Built once, for use with or without an icon.
  const label = <Text style={[styles.label, customTextStyles]}>{title}</Text>;
  // Later styles win: the light colour replaces the body's while pressed or disabled, and the
  // caller's styles can override even that, along with the size. Loading by itself does not
  // lighten the button.
  return (
    <ButtonFrame
      {...frame}
      title={title}
      disabled={disabled}
      busy={isPlayLoadingAnimation}
      style={({ pressed }) => [styles.body, { width, height }, (pressed || disabled) && styles.light, customStyles]}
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
    </ButtonFrame>
  );
}

/**
 * The label has no margin of its own. The gap beside an icon comes from the icon's right margin.
 */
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
