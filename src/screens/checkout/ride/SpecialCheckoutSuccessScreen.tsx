/*
 * Result page for a ride that was returned without a charge. It leaves the amount out and gives
 * RideResult a callout as its children, which appears below the title and leads to the question
 * report. The button that confirms and the clearing of the checkout context are RideResult's part,
 * so nothing here has to end the checkout.
 */
import { StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { SecondButton } from '@/components/SecondButton';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import type { RideBill } from '@/models/records/rideBill';
import type { ScreenProps } from '@/navigation/screenParams';
import { useGoToQuestionReport } from '@/navigation/useGoToQuestionReport';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { RideResult } from './RideResult';
import type { PageOfRide } from './rideCheckouts';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    SUCCESSFUL_SPECIAL_CHECKOUT_SCREEN: PageOfRide & { bill: RideBill | null };
  }
}

/** Returned within a minute: nothing was charged, but something may have been wrong with the machine. */
export function SpecialCheckoutSuccessScreen({ route }: ScreenProps<'SUCCESSFUL_SPECIAL_CHECKOUT_SCREEN'>) {
  // The report is the one for rental logs, opened without arguments.
  const { goToQuestionReportRentalLog } = useGoToQuestionReport();
  return (
    <RideResult name={route.name} title="一分鐘歸還成功" bill={route.params.bill}>
      <View style={styles.callout}>
        <View style={styles.texts}>
          <Text style={styles.heading}>遇到問題了嗎？</Text>
          <Text style={styles.text}>透過問題回報告訴我們，一起改善校園交通環境！</Text>
        </View>
        <TrackedButton
          render={SecondButton}
          id={BUTTON_ID.MAIN.GO_TO(ScreenNames.QUESTION_REPORT_SCREEN)}
          title="問題回報"
          width={96}
          height={44}
          onPress={() => goToQuestionReportRentalLog()}
        />
      </View>
    </RideResult>
  );
}

/**
 * `texts` takes the width that the button of 96 and the gap of 12 leave over, so the longer line
 * wraps instead of pushing the button out of the row.
 */
const styles = StyleSheet.create({
  callout: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    alignSelf: 'stretch',
    padding: 12,
    borderRadius: 8,
    backgroundColor: Colors.LIGHT_GREEN_6,
  },
  texts: { flex: 1, gap: 4 },
  heading: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '700' },
  text: { ...Typography.caption2, color: Colors.TEXT_GRAY_1 },
});
