import type { ComponentProps, ElementType, Ref } from 'react';
import { TouchableOpacity } from 'react-native';
import { useTrackedPress } from './useTrackedPress';

type Own<Render> = {
  /** What is rendered. It must take no presses while `disabled`. */
  render?: Render;
  /** From `BUTTON_ID`; it is the test id too. */
  id?: string;
  disabled?: boolean;
  // biome-ignore lint/suspicious/noExplicitAny: what a press brings is the rendered component's own affair
  onPress?: (...args: any[]) => void;
  /** Recorded with the press. */
  payload?: object | null;
  /** For buttons without a visible text: a short Chinese name. */
  accessibilityLabel?: string;
  // biome-ignore lint/suspicious/noExplicitAny: the reference belongs to the rendered component
  ref?: Ref<any>;
};

const isPressEvent = (args: unknown[]) =>
  args.length === 1 && typeof args[0] === 'object' && args[0] !== null && 'nativeEvent' in args[0];

/** Every control that riders press: recorded under the screen on which it was pressed, then locked for a moment. */
export function TrackedButton<Render extends ElementType = typeof TouchableOpacity>({
  render,
  id = '',
  disabled = false,
  onPress,
  payload = null,
  ...props
}: Own<Render> & Omit<ComponentProps<Render>, keyof Own<Render>>) {
  const Rendered: ElementType = render ?? TouchableOpacity;
  const { isLocked, press } = useTrackedPress();

  return (
    <Rendered
      accessibilityRole="button"
      {...(Rendered === TouchableOpacity && { activeOpacity: 0.6, hitSlop: 8 })}
      {...props}
      id={Rendered === TouchableOpacity ? undefined : id}
      testID={id}
      disabled={disabled || isLocked}
      onPress={(...args: unknown[]) => {
        if (!disabled) press(id, () => onPress?.(...(isPressEvent(args) ? [] : args)), payload);
      }}
    />
  );
}
