import { createInstance, Identify } from '@amplitude/analytics-react-native';

type Properties = Record<string, unknown>;

export type AnalyticsClient = {
  setUserId(id: string): void;
  track(event: string, properties: Properties): void;
  identify(properties: Properties): void;
};

const SILENT: AnalyticsClient = { setUserId: () => {}, track: () => {}, identify: () => {} };

/** One project of the analytics service. Without its key nothing is sent. */
export function createAnalytics(token: string | undefined, instanceName: string): AnalyticsClient {
  if (!token) return SILENT;
  const client = createInstance();
  // Account ids begin at one digit.
  client.init(token, undefined, { minIdLength: 1, instanceName });
  return {
    setUserId: (id) => client.setUserId(id),
    track: (event, properties) => void client.track(event, properties),
    identify: (properties) => {
      const change = new Identify();
      for (const [key, value] of Object.entries(properties)) {
        // The client passes over a null that is set, and the property would keep its former value.
        if (value === null) change.unset(key);
        else change.set(key, value as string);
      }
      client.identify(change);
    },
  };
}
