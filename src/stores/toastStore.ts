import type { RefObject } from 'react';
import { createStore } from './createStore';

export type ToastHandle = { show: (text: string, durationMs: number) => void };
export type ToastReference = RefObject<ToastHandle | null>;

/** The app-wide toast, for code outside components. null until the root is shown. */
export const useToastStore = createStore({ toastInstance: null as ToastReference | null }, (set) => ({
  setToastInstance: (toastInstance: ToastReference) => set({ toastInstance }),
}));

const TOAST_MS = 2000;

export function showToast(text: string) {
  useToastStore.getState().toastInstance?.current?.show(text, TOAST_MS);
}
