import { useState } from 'react';
import { readEntry } from '@/api/queryClient';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { tellRider } from '@/components/tellRider';
import { useUpdateUserAutoReturnSetting } from '@/hooks/mutations/mutationHooks';
import { USER_META } from '@/hooks/queries/userMeta';
import { useUserEnabledAutoReturn } from '@/hooks/queries/userQueryHooks';
import { useUserStore } from '@/stores/userStore';

/** Whether the service returns a machine that the rider has forgotten at a station. */
export function useAutoReturnSetting() {
  const accountId = useUserStore(({ user }) => user.auth.accountId);
  // Loaded only where nobody has done so yet: a page opened by a message would show "off" whatever is stored.
  const [isKnown] = useState(() => readEntry(USER_META) !== undefined);
  const stored = useUserEnabledAutoReturn(isKnown ? null : accountId);
  const { mutateAsync, isLoading: isSaving } = useUpdateUserAutoReturnSetting();
  const [chosen, setChosen] = useState<boolean | null>(null);
  useLoadingWhile(isSaving || stored.isFetching);

  const change = async (isOn: boolean) => {
    setChosen(isOn);
    await mutateAsync(isOn).catch(tellRider);
    setChosen(null);
  };
  return { isOn: chosen ?? stored.data, isBusy: isSaving || stored.isFetching, change };
}
