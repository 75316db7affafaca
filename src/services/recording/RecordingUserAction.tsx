import { type ReactNode, useEffect } from 'react';
import { useRecordUserAction } from '@/hooks/mutations/recordUserAction';
import { endStart } from '@/hooks/queries/appStart';
import { useCheckAuth } from '@/hooks/queries/userQueryHooks';
import { useUserActionRecorderStore } from '@/stores/userActionRecorderStore';
import { useUserStore } from '@/stores/userStore';
import { useLatest } from '@/utils/useLatest';
import {
  initialAmplitudeTrackCustomEventService,
  initialAmplitudeTrackUserLogService,
} from '../analytics/analyticsServices';
import { useUserProperties } from '../analytics/useUserProperties';
import { useAppActive } from '../useAppActive';

/** Parameters of a route can be anything, and recording must never keep a rider from moving on. */
function textOf(event: object | undefined) {
  try {
    return event && JSON.stringify(event);
  } catch {
    const { fromPage, toPage } = event as { fromPage?: string; toPage?: string };
    return JSON.stringify({ fromPage, toPage });
  }
}

/** By way of the store, whose recorders never fail their caller. */
const recordStart = () => useUserActionRecorderStore.getState().record({ type: 'AppStart' });

/** Records what riders do: for the service, and for the two analytics projects. */
export function RecordingUserAction({ children }: { children: ReactNode }) {
  const { mutate } = useRecordUserAction();
  const accountId = useUserStore(({ user }) => user.auth.accountId);
  const { isSuccess } = useCheckAuth();
  useUserProperties();

  useEffect(() => {
    const { setRecord, setRecordAmplitudeEvent } = useUserActionRecorderStore.getState();
    setRecord(({ type, event, payload }) => {
      if (type === 'Press') endStart();
      const entry = {
        accountId: useUserStore.getState().user.auth.accountId,
        data: {
          type,
          ...(event && { event: textOf(event) }),
          ...(payload && { payload: payload as Record<string, unknown> }),
        },
      };
      mutate(entry);
      initialAmplitudeTrackCustomEventService().track(entry);
      initialAmplitudeTrackUserLogService().track(entry);
    });
    setRecordAmplitudeEvent((entry) => initialAmplitudeTrackCustomEventService().track(entry));
  }, [mutate]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each account that is found begins anew
  useEffect(() => {
    if (isSuccess) recordStart();
  }, [isSuccess, accountId]);

  const isKnown = useLatest(isSuccess);
  useAppActive({ onAppActivated: () => isKnown.current && recordStart() });
  return children;
}
