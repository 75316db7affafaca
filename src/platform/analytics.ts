type Properties = Record<string, unknown>;

export type AnalyticsClient = {
  setUserId(id: string): void;
  track(event: string, properties: Properties): void;
  identify(properties: Properties): void;
};

const SILENT: AnalyticsClient = { setUserId: () => {}, track: () => {}, identify: () => {} };

async function connect(token: string, instanceName: string) {
  const { createInstance, Identify } = await import('@amplitude/analytics-react-native');
  const client = createInstance();
  // Account ids begin at one digit.
  client.init(token, undefined, { minIdLength: 1, instanceName });
  return { client, Identify };
}

/** One project of the analytics service. Without its key nothing is sent, nor is the client's code loaded. */
export function createAnalytics(token: string | undefined, instanceName: string): AnalyticsClient {
  if (!token) return SILENT;
  const connection = connect(token, instanceName);
  const send = (work: (ready: Awaited<typeof connection>) => unknown) => {
    connection.then(work).catch(console.warn);
  };
  return {
    setUserId: (id) => send(({ client }) => client.setUserId(id)),
    track: (event, properties) => send(({ client }) => void client.track(event, properties)),
    identify: (properties) =>
      send(({ client, Identify }) => {
        const change = new Identify();
        for (const [key, value] of Object.entries(properties)) {
          // The client passes over a null that is set, and the property would keep its former value.
          if (value === null) change.unset(key);
          else change.set(key, value as string);
        }
        client.identify(change);
      }),
  };
}
