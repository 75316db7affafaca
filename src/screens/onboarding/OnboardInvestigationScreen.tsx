/*
 * Asks the rider to pick one type and saves it as the end of the registration. The choice lives in
 * local state. A press on the button checks that this step is still due, saves through
 * finishSurvey, and then puts the dashboard in place of this screen. If something fails, the rider
 * is told and stays here with the choice kept, free to press again.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { PrimaryButton } from '@/components/PrimaryButton';
import { HEADER_MARGIN_TOP } from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { tellRider } from '@/components/tellRider';
import { ScreenNames } from '@/constants/screenNames';
import { useFinishedRegisterProcess } from '@/hooks/coreInfo/coreInfoHooks';
import { useIsShown } from '@/hooks/useIsShown';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { finishSurvey } from './finishSurvey';
import { LabelLikeButton } from './LabelLikeButton';
import { useDueStep } from './useDueStep';
import { USER_TYPES, type UserType } from './userTypes';

/** The last step of the registration: what the rider is, and so which offers fit. */
export function OnboardInvestigationScreen() {
  const { replace } = useAppNavigation();
  const isShown = useIsShown();
  const { finishedRegisterProcess, isUpdateRegisterProcessing } = useFinishedRegisterProcess();
  const step = useDueStep(ScreenNames.ONBOARD_INVESTIGATION_SCREEN);
  // Null until a tag is pressed, and the button stays disabled that long. A tag can be swapped for
  // another but not cleared.
  const [userType, setUserType] = useState<UserType | null>(null);
  // The record is read before it is saved: on a slow line the press would seem lost until then.
  const [isSubmitting, setIsSubmitting] = useState(false);

  // The order matters: a check that answers false ends it before anything is saved, and the
  // dashboard comes after the save, so a failed save doesn't let the rider past. The rider may
  // have left during the waits, so replace runs only while the screen is still shown.
  const finish = async (chosen: UserType) => {
    if (!(await step.check())) return;
    await finishSurvey(finishedRegisterProcess, chosen);
    if (isShown.current) replace(ScreenNames.DASHBOARD_SCREEN);
  };
  // The guard also narrows the type, so finish gets a real choice. Errors from the check and from
  // the save both end in tellRider, and the loading state is lifted either way.
  const submit = () => {
    if (!userType) return;
    setIsSubmitting(true);
    finish(userType)
      .catch(tellRider)
      .finally(() => setIsSubmitting(false));
  };

  // The button sits outside the scroll view and so stays in reach when the tags fill a small
  // display. Its animation joins three waits, the check, the submission and the register update,
  // so that it doesn't stop between them.
  return (
    <View style={styles.screen}>
      <ScrollView contentContainerStyle={styles.content}>
        <Text role="heading" style={styles.title}>
          建立您的使用設定
        </Text>
        <Text style={styles.text}>立即領取專屬您的優惠！</Text>
        <Text style={styles.question}>我是</Text>
        <View role="radiogroup" aria-label="我是" style={styles.types}>
          {Object.values(USER_TYPES).map(({ key, value }) => (
            <LabelLikeButton key={key} text={value} selected={key === userType} onPress={() => setUserType(key)} />
          ))}
        </View>
      </ScrollView>
      <TrackedButton
        render={PrimaryButton}
        id={BUTTON_ID.MAIN.CONFIRM}
        payload={{ answer: userType && USER_TYPES[userType].value }}
        title="下一步"
        width="100%"
        disabled={!userType}
        isPlayLoadingAnimation={step.isChecking || isSubmitting || isUpdateRegisterProcessing}
        onPress={submit}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, padding: 20, paddingBottom: 32, backgroundColor: Colors.WHITE },
  content: { flexGrow: 1, paddingTop: 40 + HEADER_MARGIN_TOP },
  title: { ...Typography.title, color: Colors.PRIMARY_2, fontWeight: '700' },
  text: { ...Typography.text, color: Colors.TEXT_GRAY_1, marginTop: 8 },
  question: { ...Typography.body, color: Colors.PRIMARY_2, fontWeight: '500', marginTop: 40, marginBottom: 16 },
  types: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
});
