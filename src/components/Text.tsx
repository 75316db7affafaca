import { Text as SystemText, type TextProps } from 'react-native';

/**
 * By itself Android leaves room above the first line and below the last for the font's tallest sign: in this font a text
 * without a line height would stand nearly twice as high.
 */
export const appFont = { fontFamily: 'Noto Sans TC', includeFontPadding: false };

/** The app's text: the system's larger-text setting does not enlarge it, since layouts are drawn to size. */
export function Text({ style, ...props }: TextProps & { ref?: React.Ref<SystemText> }) {
  return (
    <SystemText
      maxFontSizeMultiplier={1}
      // No single sign is left for the last line.
      textBreakStrategy="balanced"
      lineBreakStrategyIOS="push-out"
      {...props}
      style={[appFont, style]}
    />
  );
}
