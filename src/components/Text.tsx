import { Text as SystemText, type TextProps } from 'react-native';

const family = { fontFamily: 'Noto Sans TC' };

/** The app's text: the system's larger-text setting does not enlarge it, since layouts are drawn to size. */
export function Text({ style, ...props }: TextProps & { ref?: React.Ref<SystemText> }) {
  return <SystemText maxFontSizeMultiplier={1} {...props} style={[family, style]} />;
}
