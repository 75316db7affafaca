import type { LoadingKind } from '@/constants/loadingTypes';
import { createStore } from './createStore';

export type LoadingRequest = { id: number; loadingType?: LoadingKind };

/** Who is waiting for something, in order of arrival. While anybody is, a layer covers the app. */
export const useLoadingStore = createStore({ loadingState: [] as LoadingRequest[] }, (set, get) => ({
  setLoadingState: (id: number, on = false, loadingType?: LoadingKind) => {
    const { loadingState } = get();
    const isListed = loadingState.some((request) => request.id === id);
    // The kind given first stays: another one needs an "off" between.
    if (on === isListed) return;
    set({
      loadingState: on ? [...loadingState, { id, loadingType }] : loadingState.filter((request) => request.id !== id),
    });
  },
}));
