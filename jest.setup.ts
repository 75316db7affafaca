import 'react-native-gesture-handler/jestSetup';

jest.mock('@react-native-async-storage/async-storage', () =>
  require('@react-native-async-storage/async-storage/jest/async-storage-mock'),
);
jest.mock('@react-native-community/netinfo', () => require('@react-native-community/netinfo/jest/netinfo-mock.js'));
jest.mock('react-native-safe-area-context', () => require('react-native-safe-area-context/jest/mock').default);
jest.mock('expo-video', () => ({ useVideoPlayer: () => ({}), VideoView: 'VideoView' }));
jest.mock('react-native-webview', () => ({ WebView: 'WebView' }));
jest.mock('expo-secure-store', () => {
  // Made inside the factory because Jest lifts mocks above the other code. Tests that share the
  // mocked module also share what was saved.
  const kept = new Map<string, string>();
  return {
    AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY: 0,
    // A missing key gives null, not the undefined of a Map.
    getItemAsync: async (key: string) => kept.get(key) ?? null,
    setItemAsync: async (key: string, value: string) => void kept.set(key, value),
    deleteItemAsync: async (key: string) => void kept.delete(key),
  };
});
jest.mock('@react-native-firebase/messaging', () => ({
  AuthorizationStatus: { AUTHORIZED: 1 },
  getMessaging: () => ({}),
  getAPNSToken: async () => null,
  getToken: async () => 'device-token',
  deleteToken: async () => {},
  // Equals AUTHORIZED above, so notifications count as allowed.
  hasPermission: async () => 1,
  getInitialNotification: async () => null,
  // Subscribing returns a function, which callers can use to unsubscribe.
  onMessage: () => () => {},
  onNotificationOpenedApp: () => () => {},
  setBackgroundMessageHandler: () => {},
}));
jest.mock('@/platform/riderPhone', () => {
  // One object for all calls, so a test that spies on a method reaches the same one the app uses.
  const phone = { claimLaunch: async () => true, clearWebData: async () => {} };
  return { riderPhone: () => phone };
});
// Tests can't load code on demand.
jest.mock('@/components/Markdown', () => ({
  // A getter puts off loading the real text component until something first reads Markdown.
  get Markdown() {
    return jest.requireActual('@/components/MarkdownText').MarkdownText;
  },
}));
jest.mock('@react-native-google-signin/google-signin', () => ({
  GoogleSignin: {
    configure: () => {},
    hasPlayServices: async () => true,
    signIn: async () => ({ type: 'cancelled' }),
    revokeAccess: async () => null,
  },
}));
// Importing the real one keeps a timer running, and jest from ending.
jest.mock('@sentry/react-native', () => ({
  init: () => {},
  wrap: (root: unknown) => root,
  captureMessage: () => {},
  setTag: () => {},
  setContext: () => {},
}));
// The feature-flag client takes a missing XMLHttpRequest for a server and refuses to start.
globalThis.XMLHttpRequest ??= class {} as never;
