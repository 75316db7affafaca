import { useState } from 'react';
import { refetchEntries } from '@/api/queryClient';
import { USER_META_KEYS } from '@/constants/app';
import { useDeleteUserMetaByKey } from '../mutations/userMeta';

/** Ends the pause of a plan. `onDone` follows once everybody knows. */
export function useCancelPausingUserContract(onDone?: () => void, onFailed?: (error: unknown) => void) {
  const { mutateAsync: deleteMeta, isLoading, isSuccess } = useDeleteUserMetaByKey();
  const [isReloading, setIsReloading] = useState(false);

  const handleCancelPausingUserContract = async () => {
    try {
      await deleteMeta(USER_META_KEYS.RESUME_CONTRACT);
    } catch (error) {
      onFailed?.(error);
      return;
    }
    setIsReloading(true);
    await refetchEntries(['user', 'meta']);
    setIsReloading(false);
    onDone?.();
  };
  return { handleCancelPausingUserContract, isLoading: isLoading || isReloading, isSuccess };
}
