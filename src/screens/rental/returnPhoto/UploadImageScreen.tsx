import { useEffect, useRef, useState } from 'react';
import { BUTTON_ID } from '@/components/buttonId';
import { CustomizeLoadingModal } from '@/components/loading/CustomizeLoadingModal';
import { PhotoUploadPage, type UploadState } from '@/components/PhotoUploadPage';
import { type ScreenName, ScreenNames } from '@/constants/screenNames';
import { useUploadRentalImage } from '@/hooks/mutations/mutationHooks';
import { useIsShown } from '@/hooks/useIsShown';
import type { MachineType } from '@/models/records/machine';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { Colors } from '@/styles/colors';

type Upload = {
  /** Null: there is no photo. The service then refuses, and the rider may pay without one. */
  file: FormData | null;
  type: MachineType;
  when: string;
};

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    UPLOAD_IMAGE_PROGRESS_IMAGE_SCREEN: Partial<Upload>;
  }
}

const SUCCESS_SHOWN_MS = 2000;

const ADVICE = '請檢查是否開啟 ravo 相機權限，\n如持續無法上傳，請先透過手機拍照留存，\n並聯絡我們。';

/** Back to the checkout that asked for the photo, with all that it was opened with. */
function useGoToCheckout() {
  const { navigate } = useAppNavigation();
  return (uploadImageId?: number) => {
    const checkout = useCheckoutContextStore.getState().currentCheckoutRouteContext;
    navigate((checkout?.name ?? ScreenNames.DASHBOARD_SCREEN) as ScreenName, {
      ...checkout?.params,
      uploadImageId,
      isIgnorableToTakePhoto: true,
    });
  };
}

export function UploadImageScreen({ route }: ScreenProps<'UPLOAD_IMAGE_PROGRESS_IMAGE_SCREEN'>) {
  const { file = null, type = 'SCOOTER', when = 'RETURN' } = route.params ?? {};
  const goToCheckout = useGoToCheckout();
  const isShown = useIsShown();
  const { mutateAsync: upload } = useUploadRentalImage();
  const [state, setState] = useState<UploadState>('ON_GOING');
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);

  const send = async () => {
    setState('ON_GOING');
    // A reply that names no photo is none: the checkout would take it for a missing one.
    const id = await upload({ file: file ?? new FormData(), type, when }).then(
      (reply) => reply?.raw?.id,
      () => undefined,
    );
    if (!isShown.current) return;
    setState(id ? 'SUCCESS' : 'FAILURE');
    if (id) timer.current = setTimeout(() => goToCheckout(id), SUCCESS_SHOWN_MS);
  };

  const isSent = useRef(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: sent when the screen opens, then only when the rider asks
  useEffect(() => {
    // Development runs effects twice.
    if (!isSent.current) void send();
    isSent.current = true;
    return () => clearTimeout(timer.current);
  }, []);

  return (
    <PhotoUploadPage
      state={state}
      advice={ADVICE}
      adviceColor={Colors.LIGHT_ORANGE}
      onRetry={send}
      giveUp={{ id: BUTTON_ID.MAIN.CANCEL, title: '取消上傳', onPress: () => goToCheckout() }}
    >
      <CustomizeLoadingModal visible loadingType="LOADING" />
    </PhotoUploadPage>
  );
}
