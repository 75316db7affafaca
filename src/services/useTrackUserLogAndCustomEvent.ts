import { useCallback } from 'react';
import { type UserActionTypes, useUserActionRecorderStore } from '@/stores/userActionRecorderStore';
import { useUserStore } from '@/stores/userStore';

type Press = { buttonId: string; payload?: object };
type Navigate = { fromPage: string; toPage: string; toPageParams?: object };

/** For what the business counts as a press or a move though nobody pressed or moved. */
export function useTrackUserLogAndCustomEvent(type: keyof typeof UserActionTypes) {
  return useCallback(
    ({ payload, ...event }: Partial<Press & Navigate>) => {
      if (type === 'AppStart') return null;
      useUserActionRecorderStore.getState().recordAmplitudeEvent({
        accountId: useUserStore.getState().user.auth.accountId,
        data: { event: JSON.stringify(event), type, ...(payload && { payload }) },
      });
      return undefined;
    },
    [type],
  );
}
