import type { StyleProp, ViewStyle } from 'react-native';

/** What the app asks of a page's view. A phone's web view takes all its own settings besides. */
export type WebPageProps = {
  source: { uri: string; headers?: Record<string, string> };
  style?: StyleProp<ViewStyle>;
  injectedJavaScript?: string;
  onLoad?: () => void;
  /** A message of the page: always a text. */
  onMessage?: (event: { nativeEvent: { data: string } }) => void;
  /** false keeps the page from going there. A browser can only veto the first address. */
  onShouldStartLoadWithRequest?: (request: { url: string }) => boolean;
  incognito?: boolean;
  cacheEnabled?: boolean;
  setSupportMultipleWindows?: boolean;
};
