import type { StyleProp, ViewStyle } from 'react-native';

/** A message of the page: always a text. `url` is the sender's address; a browser tells only its origin. */
export type PageMessageEvent = { nativeEvent: { data: string; url: string } };

/** What the app asks of a page's view. A phone's web view takes all its own settings besides. */
export type WebPageProps = {
  source: { uri: string; headers?: Record<string, string> };
  style?: StyleProp<ViewStyle>;
  injectedJavaScript?: string;
  onLoad?: () => void;
  /** It can't be loaded. A browser only says so of an address on the app's own host. */
  onError?: () => void;
  /** The host has answered with a failure; its page shows all the same, and `onLoad` follows. */
  onHttpError?: () => void;
  onMessage?: (event: PageMessageEvent) => void;
  /** false keeps the page from going there. A browser asks only about the first address and pages of the app's host. */
  onShouldStartLoadWithRequest?: (request: { url: string }) => boolean;
  /** A phone opens other addresses outside the app by itself, whatever they are; '*' leaves none. */
  originWhitelist?: string[];
  incognito?: boolean;
  cacheEnabled?: boolean;
  /** Android's own say about the cache. */
  cacheMode?: 'LOAD_DEFAULT' | 'LOAD_CACHE_ELSE_NETWORK' | 'LOAD_NO_CACHE' | 'LOAD_CACHE_ONLY';
  setSupportMultipleWindows?: boolean;
};
