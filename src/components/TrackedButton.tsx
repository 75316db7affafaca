import { type ComponentProps, type ElementType, type Ref, useEffect, useRef, useState } from 'react';
import { TouchableOpacity } from 'react-native';
import { NavigationService } from '@/navigation/NavigationService';
import { useUserActionRecorderStore } from '@/stores/userActionRecorderStore';

/** One tap must not count twice. It is no guard against sending a request twice: whoever pays asks its own state. */
const LOCK_MS = 800;

type Own<Render> = {
  /** What is drawn. It must take no presses while `disabled`. */
  render?: Render;
  /** From `BUTTON_ID`; it is the test id too. */
  id?: string;
  disabled?: boolean;
  // biome-ignore lint/suspicious/noExplicitAny: what a press brings is the drawn component's own affair
  onPress?: (...args: any[]) => void;
  /** Recorded with the press. */
  payload?: object | null;
  /** For buttons without a visible text: a short Chinese name. */
  accessibilityLabel?: string;
  // biome-ignore lint/suspicious/noExplicitAny: the reference belongs to the drawn component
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
  const Drawn: ElementType = render ?? TouchableOpacity;
  const [isLocked, setIsLocked] = useState(false);
  // The state comes one drawing too late for a quick second finger, and some things drawn here ignore `disabled`.
  const lock = useRef(false);

  useEffect(() => {
    if (!isLocked) return;
    const timer = setTimeout(() => {
      lock.current = false;
      setIsLocked(false);
    }, LOCK_MS);
    return () => clearTimeout(timer);
  }, [isLocked]);

  const press = (...args: unknown[]) => {
    if (lock.current || disabled) return;
    const buttonId = `${NavigationService.getCurrentRouteName()}_${id}`;
    useUserActionRecorderStore
      .getState()
      .record({ type: 'Press', event: { buttonId }, ...(payload !== null && { payload }) });
    lock.current = true;
    setIsLocked(true);
    onPress?.(...(isPressEvent(args) ? [] : args));
  };

  return (
    <Drawn
      accessibilityRole="button"
      {...(Drawn === TouchableOpacity && { activeOpacity: 0.6, hitSlop: 8 })}
      {...props}
      id={Drawn === TouchableOpacity ? undefined : id}
      testID={id}
      disabled={disabled || isLocked}
      onPress={press}
    />
  );
}
