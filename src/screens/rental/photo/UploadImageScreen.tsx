/*
 * Uploads a rental photo as soon as it opens and then returns to the checkout that wanted it. One
 * state value picks the texts, the picture, the buttons and the loading modal. A reply with an id
 * shows the success for two seconds and goes back with that id; a failure waits for the rider, who
 * may send the same file again or go back without a photo. The way back is read from the checkout
 * context store, so the checkout's name and params have to be there by then.
 */
import { useEffect, useRef, useState } from 'react';
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { CustomizeLoadingModal } from '@/components/loading/CustomizeLoadingModal';
import { PrimaryButton } from '@/components/PrimaryButton';
import { HEADER_MARGIN_TOP, HOME_BAR_HEIGHT } from '@/components/ScreenHeader';
import { SecondButton } from '@/components/SecondButton';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { type ScreenName, ScreenNames } from '@/constants/screenNames';
import { useUploadRentalImage } from '@/hooks/mutations/mutationHooks';
import { useIsShown } from '@/hooks/useIsShown';
import type { MachineType } from '@/models/records/machine';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { Colors } from '@/styles/colors';
import failed from '@/styles/images/illustration_ip_tumbix-break_3x.png';
import succeeded from '@/styles/images/uploadImageSuccessImage.png';
import { Typography } from '@/styles/typography';

type Upload = {
  /** Null: there is no photo. The service then refuses, and the rider may pay without one. */
  file: FormData | null;
  type: MachineType;
  when: string;
};

/**
 * Adds the screen's params to the shared navigation types. Partial, as the screen may be opened
 * with none: it then falls back to no file, SCOOTER and RETURN.
 */
declare module '@/navigation/screenParams' {
  interface ScreenParams {
    UPLOAD_IMAGE_PROGRESS_IMAGE_SCREEN: Partial<Upload>;
  }
}

const SUCCESS_SHOWN_MS = 2000;

const TEXTS = {
  ON_GOING: { title: '正在上傳你的照片', line: '上傳中...' },
  SUCCESS: { title: '上傳成功', line: '' },
  FAILURE: {
    title: '上傳失敗',
    line: '請檢查是否開啟 ravo 相機權限，\n如持續無法上傳，請先透過手機拍照留存，\n並聯絡我們。',
  },
};

/** Back to the checkout that asked for the photo, with all that it was opened with. */
function useGoToCheckout() {
  const { navigate } = useAppNavigation();
  return (uploadImageId?: number) => {
    // Read at the moment of leaving, so it is the current context without a subscription. Where
    // there is none, the way leads to the dashboard.
    const checkout = useCheckoutContextStore.getState().currentCheckoutRouteContext;
    // The stored params come first, so the new uploadImageId replaces an older one among them,
    // even with undefined after a cancelled upload.
    navigate((checkout?.name ?? ScreenNames.DASHBOARD_SCREEN) as ScreenName, {
      ...checkout?.params,
      uploadImageId,
      isIgnorableToTakePhoto: true,
    });
  };
}

export function UploadImageScreen({ route }: ScreenProps<'UPLOAD_IMAGE_PROGRESS_IMAGE_SCREEN'>) {
  const { file = null, type = 'SCOOTER', when = 'RETURN' } = route.params ?? {};
  const { width, height } = useWindowDimensions();
  const goToCheckout = useGoToCheckout();
  const isShown = useIsShown();
  const { mutateAsync: upload } = useUploadRentalImage();
  const [state, setState] = useState<keyof typeof TEXTS>('ON_GOING');
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);

  // Serves the first sending and the retries. Both handlers end in an id or undefined, so a
  // refused upload doesn't reject here: a reply { raw: { id: 7 } } gives 7 and SUCCESS, while a
  // reply without raw and a lost connection both give undefined and FAILURE.
  const send = async () => {
    setState('ON_GOING');
    // A reply that names no photo is none: the checkout would take it for a missing one.
    const id = await upload({ file: file ?? new FormData(), type, when }).then(
      (reply) => reply?.raw?.id,
      () => undefined,
    );
    // The rider may have left while the upload ran. A timer set now would escape the clean-up
    // below, which has already run, and would pull them to the checkout.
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

  const { title, line } = TEXTS[state];
  return (
    <View style={styles.screen}>
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
      {line !== '' && <Text style={[styles.line, state === 'FAILURE' && styles.advice]}>{line}</Text>}
      {state === 'SUCCESS' && <Image source={succeeded} style={{ width, height: width }} />}
      {state === 'FAILURE' && (
        <>
          <Image
            source={failed}
            resizeMode="contain"
            style={{ width: width * 0.37, height: width * 0.33, marginTop: height * 0.1 }}
          />
          <View style={styles.buttons}>
            <TrackedButton
              render={PrimaryButton}
              id={BUTTON_ID.MAIN.RETRY('upload')}
              title="再試一次"
              width={width * 0.9}
              onPress={send}
            />
            <TrackedButton
              render={SecondButton}
              id={BUTTON_ID.MAIN.CANCEL}
              title="取消上傳"
              width={width * 0.9}
              onPress={() => goToCheckout()}
            />
          </View>
        </>
      )}
      <CustomizeLoadingModal visible={state === 'ON_GOING'} loadingType="LOADING" />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: {
    flex: 1,
    alignItems: 'center',
    paddingTop: HEADER_MARGIN_TOP + 80,
    paddingBottom: Math.max(24, HOME_BAR_HEIGHT),
    backgroundColor: Colors.WHITE,
  },
  title: { ...Typography.title, color: Colors.PRIMARY_2, fontWeight: '700' },
  line: { ...Typography.text, marginTop: 12, color: Colors.TEXT_GRAY_1, textAlign: 'center' },
  advice: { color: Colors.LIGHT_ORANGE },
  buttons: { gap: 12, marginTop: 'auto' },
});
