/*
 * Mounts the app's one toast in a portal and hands out a reference to it in two ways: by context
 * to components, and by the store to code outside React.
 */
import { Portal } from '@gorhom/portal';
import { createContext, type ReactNode, useContext, useEffect, useRef } from 'react';
import { type ToastHandle, type ToastReference, useToastStore } from '@/stores/toastStore';
import { ToastView } from './ToastView';

/**
 * The text `'toast'` is a mark for "no provider", which the hook turns into an empty reference.
 */
const ToastContext = createContext<ToastReference | 'toast'>('toast');

/** The app-wide toast: `useToastContext().current?.show(text, 2000)`. */
export function useToastContext(): ToastReference {
  const toast = useContext(ToastContext);
  // Outside the provider there is none, and a notice is dropped.
  return toast === 'toast' ? { current: null } : toast;
}

export function ToastProvider({ children }: { children: ReactNode }) {
  const toast = useRef<ToastHandle>(null);
  // Stores the reference, not the handle, so its `current` may be filled later.
  useEffect(() => useToastStore.getState().setToastInstance(toast), []);
  return (
    <ToastContext.Provider value={toast}>
      {children}
      <Portal>
        <ToastView ref={toast} position={ToastView.PositionEnum.CENTER} fadeInDuration={200} fadeOutDuration={200} />
      </Portal>
    </ToastContext.Provider>
  );
}
