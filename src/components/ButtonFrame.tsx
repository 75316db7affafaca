import type { ReactNode } from 'react';
import {
  type DimensionValue,
  type GestureResponderEvent,
  Pressable,
  type PressableProps,
  type StyleProp,
  type TextStyle,
  type ViewStyle,
} from 'react-native';

/** What both kinds of button take. */
export type ButtonProps = {
  id?: string;
  title?: ReactNode;
  onPress?: (event: GestureResponderEvent) => void;
  disabled?: boolean;
  width?: DimensionValue;
  height?: number;
  customStyles?: StyleProp<ViewStyle>;
  customTextStyles?: StyleProp<TextStyle>;
  /** Only for titles that are no text. */
  accessibilityLabel?: string;
};

type Props = Pick<ButtonProps, 'id' | 'title' | 'onPress' | 'accessibilityLabel'> & {
  disabled: boolean;
  busy?: boolean;
  style: PressableProps['style'];
  children: ReactNode;
};

/** A button without a look: named by its title, found by its id. */
export function ButtonFrame({ id, title, accessibilityLabel, disabled, busy, ...props }: Props) {
  return (
    <Pressable
      testID={id}
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel ?? (typeof title === 'string' ? title : undefined)}
      aria-busy={busy}
      disabled={disabled}
      {...props}
    />
  );
}
