import NetInfo from '@react-native-community/netinfo';

/** The network as the system reports it; `cellularGeneration` is only known on phones. */
export type NetworkState = {
  isConnected: boolean | null;
  type: string;
  details?: { cellularGeneration?: string | null } | null;
};

/** Calls back at once with the present state and then at each change. Returns the end of the subscription. */
export function onNetworkChange(listener: (state: NetworkState) => void): () => void {
  return NetInfo.addEventListener((state) => listener(state as NetworkState));
}
