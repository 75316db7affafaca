/*
 * Shows the campus pass as a card with two answers, or as done once the rider has applied. Both
 * answers go through settle, which stores one and the same flag in the registration record;
 * applying also opens the form. The card keeps no state of its own: whether it is shown is decided
 * by its parent, from the stored facts.
 */
import { StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { tellRider } from '@/components/tellRider';
import { ScreenNames } from '@/constants/screenNames';
import { useFinishedRegisterProcess } from '@/hooks/coreInfo/coreInfoHooks';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { cardStyles, Done } from './RegisterChecklistItemCard';

/** Offers students and staff the campus pass, once: either answer settles it. */
export function RegisterChecklistApplyPassportCard({ hasAppliedPassport }: { hasAppliedPassport: boolean }) {
  const { push } = useAppNavigation();
  const { finishedRegisterProcess } = useFinishedRegisterProcess();
  // Nobody waits for this write, so it has to catch its own failure. The flag says that the
  // question is answered, not which answer was given.
  const settle = () => {
    // Then the card stays, and asks again.
    finishedRegisterProcess.setRegisterProcess({ canceledApplyPassport: true }).catch(tellRider);
  };

  return (
    <View style={cardStyles.card}>
      <View style={cardStyles.texts}>
        <Text style={cardStyles.caption}>申請認證，獲得優惠</Text>
        <Text style={cardStyles.title}>校園認證</Text>
      </View>
      {hasAppliedPassport ? (
        <Done />
      ) : (
        <View style={styles.answers}>
          <TrackedButton
            id={BUTTON_ID.MAIN.GO_TO(ScreenNames.APPLY_PASSPORT_SCREEN)}
            style={styles.answer}
            onPress={() => {
              // Stored at the press and not when the form is sent: a rider who turns back from the
              // form has settled the question too. The move does not wait for the write.
              settle();
              push(ScreenNames.APPLY_PASSPORT_SCREEN);
            }}
          >
            <Text style={[styles.text, styles.yes]}>立即申請</Text>
          </TrackedButton>
          <TrackedButton id={BUTTON_ID.MAIN.CANCEL} style={styles.answer} onPress={settle}>
            <Text style={styles.text}>先不用</Text>
          </TrackedButton>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  answers: { flexDirection: 'row', gap: 12 },
  answer: { minHeight: 44, justifyContent: 'center' },
  text: { ...Typography.caption1, color: Colors.TEXT_GRAY_1, fontWeight: '500' },
  yes: { color: Colors.DARK_GREEN, textDecorationLine: 'underline' },
});
