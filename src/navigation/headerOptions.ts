import type { ReactNode } from 'react';
import type { ImageSourcePropType, StyleProp, TextStyle } from 'react-native';

export const ScreenHeaderTheme = { DARK: 'DARK', WHITE: 'WHITE' } as const;

/** What a screen's row in the registry, or the screen itself, may say of its header. */
export type ScreenHeaderOptions = {
  title?: ReactNode;
  customTitleStyle?: StyleProp<TextStyle>;
  /** The screen's own way back. Its presence alone shows the button. */
  goBack?: (() => void) | null;
  shadowShown?: boolean;
  dividerShown?: boolean;
  ignoreDeviceMarginTop?: boolean;
  goBackIconShown?: boolean;
  goBackIconSource?: ImageSourcePropType | '';
  headerRightItem?: ReactNode;
  theme?: keyof typeof ScreenHeaderTheme;
};
