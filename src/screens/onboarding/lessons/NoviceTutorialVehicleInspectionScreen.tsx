/*
 * Sets the inspection content from the rental screens into the new member's lessons, with a
 * progress bar above it and texts, ids and actions of the lesson's own. Confirming finishes
 * LESSONS.INSPECTION, while cancelling goes to the dashboard and finishes nothing.
 */
import { StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { ProgressBar } from '@/components/ProgressBar';
import { ScreenNames } from '@/constants/screenNames';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { InspectionContent } from '@/screens/rental/inspection/InspectionContent';
import { LESSONS } from './chain';
import { useFinishLesson } from './useFinishLesson';
import { useLessonHeader, useWayBack } from './useLessonHeader';

/** What a new member checks on each machine before riding it. */
export function NoviceTutorialVehicleInspectionScreen() {
  const { push } = useAppNavigation();
  const finish = useFinishLesson();
  useLessonHeader(LESSONS.INSPECTION.title, useWayBack());

  // The confirm id names the riding area screen, which is also the next of LESSONS.INSPECTION. The
  // two are written separately, so a change in the order of lessons has to be made in both places.
  return (
    <View style={styles.page}>
      <ProgressBar percent={LESSONS.INSPECTION.bar} />
      <InspectionContent
        confirmButtonId={BUTTON_ID.MAIN.GO_TO(ScreenNames.NOVICE_TUTORIAL_FORBID_RIDE_OUT_E_FENCE_SCREEN)}
        confirmButtonText="我同意並遵守上述注意事項"
        confirmButtonPayload={LESSONS.INSPECTION.payload}
        onConfirmButtonPress={() => finish(LESSONS.INSPECTION)}
        cancelButtonId={BUTTON_ID.MAIN.GO_TO(ScreenNames.DASHBOARD_SCREEN)}
        cancelButtonText="我再想想看"
        onCancelButtonPress={() => push(ScreenNames.DASHBOARD_SCREEN)}
        tipsText="若有異常，請使用選單中的「問題回報」聯繫客服人員，並操作還車流程。"
      />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
