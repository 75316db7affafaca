import AsyncStorage from '@react-native-async-storage/async-storage';
import { notifyManager } from '@tanstack/react-query';
import { AccessTokenManager } from '@/api/accessToken';
import { queryClient } from '@/api/queryClient';
import { routeStore, useCurrentRouteStore } from '@/stores/routeStore';
import { StoreCleanerInvoker } from '@/stores/storeCleaner';

// Readers are told at once, not in a later turn.
notifyManager.setScheduler(queueMicrotask);

/**
 * Each test begins as the app does after an install: nobody is signed in, nothing is loaded or stored. The other tools
 * bring this along; a test that uses none of them imports it for itself.
 */
beforeEach(async () => {
  jest.clearAllMocks();
  queryClient.clear();
  StoreCleanerInvoker.clear();
  routeStore.clearRoutes();
  useCurrentRouteStore.getState().reset();
  await AsyncStorage.clear();
  await new AccessTokenManager().remove();
});
