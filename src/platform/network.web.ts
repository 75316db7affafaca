import type { NetworkModule, NetworkState } from './network.types';

export type { NetworkState };

type Connection = EventTarget & { effectiveType?: string };

/** Browsers hide what they are connected by. Some tell how fast it is, in the words of cellular networks. */
export const onNetworkChange: NetworkModule['onNetworkChange'] = (listener) => {
  const { connection } = navigator as Navigator & { connection?: Connection };
  const report = () => {
    const cellularGeneration = connection?.effectiveType ?? null;
    listener({
      isConnected: navigator.onLine,
      type: cellularGeneration ? 'cellular' : '',
      details: { cellularGeneration },
    });
  };

  const stop = new AbortController();
  for (const event of ['online', 'offline']) window.addEventListener(event, report, { signal: stop.signal });
  connection?.addEventListener('change', report, { signal: stop.signal });
  report();
  return () => stop.abort();
};
