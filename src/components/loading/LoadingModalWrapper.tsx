import { type ReactNode, useEffect, useState } from 'react';
import { type LoadingKind, LoadingType } from '@/constants/loadingTypes';
import { useLoadingStore } from '@/stores/loadingStore';
import { CustomizeLoadingModal } from './CustomizeLoadingModal';

/** A request that follows this soon keeps the layer up without a flicker. */
const HIDE_AFTER_MS = 50;

/** The one loading layer of the app, for whoever waits. */
export function LoadingModalWrapper({ children }: { children: ReactNode }) {
  const wanted = useLoadingStore(({ loadingState }): LoadingKind | null =>
    loadingState.length === 0
      ? null
      : (loadingState.find(({ loadingType }) => loadingType)?.loadingType ?? LoadingType.LOADING),
  );
  const [shown, setShown] = useState<LoadingKind | null>(null);

  useEffect(() => {
    if (wanted) {
      setShown(wanted);
      return;
    }
    const timer = setTimeout(() => setShown(null), HIDE_AFTER_MS);
    return () => clearTimeout(timer);
  }, [wanted]);

  return (
    <>
      <CustomizeLoadingModal visible={shown !== null} loadingType={shown ?? LoadingType.LOADING} />
      {children}
    </>
  );
}
