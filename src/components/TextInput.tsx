import type { Ref } from 'react';
import { TextInput as SystemTextInput, type TextInputProps } from 'react-native';
import { appFont } from './Text';

/** The app's text field, of a fixed size like its texts. */
export function TextInput({ style, ...props }: TextInputProps & { ref?: Ref<SystemTextInput> }) {
  return <SystemTextInput maxFontSizeMultiplier={1} {...props} style={[appFont, style]} />;
}
