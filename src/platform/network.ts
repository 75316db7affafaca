/*
 * Passes NetInfo's states on to a listener and hands back the end of the subscription.
 */
import NetInfo from '@react-native-community/netinfo';
import type { NetworkModule, NetworkState } from './network.types';

export type { NetworkState };

export const onNetworkChange: NetworkModule['onNetworkChange'] = (listener) =>
  NetInfo.addEventListener((state) => listener(state as NetworkState));
