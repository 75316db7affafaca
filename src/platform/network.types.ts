/** The network as the system reports it. What it can't tell is empty. */
export type NetworkState = {
  isConnected: boolean | null;
  type: string;
  details?: { cellularGeneration?: string | null } | null;
};

export type NetworkModule = {
  /** Calls back at once with the present state and then at each change. Returns the end of the subscription. */
  onNetworkChange(listener: (state: NetworkState) => void): () => void;
};
