import { type ComponentProps, useEffect, useRef } from 'react';
import type { TextInput as SystemTextInput } from 'react-native';
import { TextInput } from './TextInput';

/** The keyboard would cut the screen's own motion short if it came at once. */
const FOCUS_AFTER_MS = 500;

export function AutoFocusTextInput(props: Omit<ComponentProps<typeof TextInput>, 'ref'>) {
  const input = useRef<SystemTextInput>(null);
  useEffect(() => {
    const timer = setTimeout(() => input.current?.focus(), FOCUS_AFTER_MS);
    return () => clearTimeout(timer);
  }, []);
  return <TextInput {...props} ref={input} />;
}
