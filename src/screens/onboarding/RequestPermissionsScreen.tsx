/*
 * Lets a new rider grant the position, and moves him on in the registration. A press runs ask: it
 * has the step checked, asks the system, tracks the answer and, if it was granted, stores the
 * finished step before it changes the screen. Meanwhile two hooks look up the area, the second fed
 * with the key from the first; the result decides whether the survey is skipped.
 */
import { useState } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { PrimaryButton } from '@/components/PrimaryButton';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { tellRider } from '@/components/tellRider';
import { ScreenNames } from '@/constants/screenNames';
import { useFinishedRegisterProcess } from '@/hooks/coreInfo/coreInfoHooks';
import { OFFERED } from '@/hooks/coreInfo/registerCoupon';
import { useIsUserToBeDeterminedArea } from '@/hooks/queries/queryHooks';
import { useIsShown } from '@/hooks/useIsShown';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useWindowDimensions } from '@/platform/window';
import { useTrackUserLogAndCustomEvent } from '@/services/useTrackUserLogAndCustomEvent';
import { holdSession } from '@/stores/heldSession';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import cover from '@/styles/images/TeachingAfterRegister/tutorial_scooter_7.png';
import { Typography } from '@/styles/typography';
import { finishSurvey } from './finishSurvey';
import { useDueStep } from './useDueStep';
import { useNearestLocationKeySpecialOffer } from './useNearestLocationKeySpecialOffer';

/** Asks for the position, without which the app can't show machines nearby. */
export function RequestPermissionsScreen() {
  const { replace } = useAppNavigation();
  const { width, height } = useWindowDimensions();
  const track = useTrackUserLogAndCustomEvent('Press');
  const isShown = useIsShown();
  const { finishedRegisterProcess, isUpdateRegisterProcessing } = useFinishedRegisterProcess();
  const { locationKey, isLoading: isLocating } = useNearestLocationKeySpecialOffer();
  const { isUserToBeDeterminedArea, isLoading } = useIsUserToBeDeterminedArea(locationKey);
  const step = useDueStep(ScreenNames.REQUEST_PERMISSIONS_SCREEN);
  const [isBusy, setIsBusy] = useState(false);
  // ask reads isUserToBeDeterminedArea as it stood at the press. The button therefore waits for
  // the lookups: pressed earlier, a rider in such an area would be sent to the survey.
  const isWaiting = isBusy || step.isChecking || isLocating || isLoading || isUpdateRegisterProcessing;

  const ask = async () => {
    // Taken before the first await, so that what is held is the session of the rider who pressed.
    const { assertSameRider } = holdSession();
    if (!(await step.check())) return;
    const isGranted = await useUserStore.getState().user.checkHasLocationPermission();
    // The system's question can stay open for long, and the account may change behind it. Then ask
    // ends here, with nothing tracked or stored for the next rider.
    assertSameRider();
    track({
      buttonId: `${ScreenNames.REQUEST_PERMISSIONS_SCREEN}_${BUTTON_ID.MAIN.CONFIRM}`,
      payload: { answer: isGranted ? 'granted' : 'not_granted' },
    });
    // A refusal is tracked too, but leaves the step open: the button comes free again for another
    // press.
    if (!isGranted) return;
    await finishedRegisterProcess.finishPermission({ REGISTER_COUPON: OFFERED });
    // There the operator takes everybody for a tourist, and asks nothing.
    if (isUserToBeDeterminedArea) await finishSurvey(finishedRegisterProcess, 'TOURIST');
    // The finished step stays stored, but whoever has left this screen is not pulled to another
    // one.
    if (!isShown.current) return;
    replace(isUserToBeDeterminedArea ? ScreenNames.DASHBOARD_SCREEN : ScreenNames.ONBOARD_INVESTIGATION_SCREEN);
  };

  const confirm = () => {
    // Taken back in finally, so that a failure, which goes to tellRider, does not leave the button
    // locked.
    setIsBusy(true);
    ask()
      .catch(tellRider)
      .finally(() => setIsBusy(false));
  };

  // A window of 390 × 800 gives min(350, 360) = 350, one of 390 × 600 gives min(350, 270) = 270:
  // in a low window the height sets the limit.
  const side = Math.min(width - 40, height * 0.45);
  return (
    <View style={styles.screen}>
      <ScrollView contentContainerStyle={styles.content}>
        <Image source={cover} style={[styles.cover, { width: side, height: side }]} />
        <Text role="heading" style={styles.title}>
          {'開啟權限讓我們能\n找到您'}
        </Text>
        <Text style={styles.text}>{'ravo 需要取得您的的定位，\n才能推薦附近的車輛給您。'}</Text>
      </ScrollView>
      <TrackedButton
        render={PrimaryButton}
        id={BUTTON_ID.MAIN.GO_TO(ScreenNames.DASHBOARD_SCREEN)}
        title="確認"
        width="100%"
        disabled={isWaiting}
        isPlayLoadingAnimation={isWaiting}
        onPress={confirm}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, padding: 20, paddingBottom: 32, backgroundColor: Colors.WHITE },
  content: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', paddingBottom: 20 },
  cover: { resizeMode: 'contain' },
  title: { ...Typography.title, color: Colors.PRIMARY_2, fontWeight: '700', textAlign: 'center', marginTop: 24 },
  text: { ...Typography.text, color: Colors.TEXT_GRAY_1, textAlign: 'center', marginTop: 12 },
});
