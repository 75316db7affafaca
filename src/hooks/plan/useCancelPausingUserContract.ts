import { useEndPause } from '../mutations/leavingContracts';

/** Ends the pause of a plan. `onDone` follows once everybody knows. */
export function useCancelPausingUserContract(onDone?: () => void, onFailed?: (error: unknown) => void) {
  const { mutateAsync: endPause, isLoading, isSuccess } = useEndPause();

  const handleCancelPausingUserContract = async () => {
    try {
      await endPause();
    } catch (error) {
      onFailed?.(error);
      return;
    }
    onDone?.();
  };
  return { handleCancelPausingUserContract, isLoading, isSuccess };
}
