import { ConfigCatProvider } from 'configcat-react';
import type { ReactNode } from 'react';
import { storage } from './storage';

const options = {
  // Phones have no storage that the client would find by itself.
  cache: {
    get: (key: string) => storage.getItem(key),
    set: (key: string, value: string) => storage.setItem(key, value),
  },
};

/** The client throws at any other text. */
const SDK_KEY = /^(configcat-sdk-1\/)?[^/]{22}\/[^/]{22}$/;

/** Connects the feature-flag service. Without its key the app runs as it is. */
export function FeatureFlags({ sdkKey, children }: { sdkKey: string | undefined; children: ReactNode }) {
  if (!sdkKey || !SDK_KEY.test(sdkKey)) return children;
  return (
    <ConfigCatProvider sdkKey={sdkKey} options={options}>
      {children}
    </ConfigCatProvider>
  );
}
