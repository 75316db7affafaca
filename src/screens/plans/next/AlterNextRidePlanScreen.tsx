import { ScrollView, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { CheckoutGate } from '@/components/CheckoutGate';
import { ValueButton } from '@/components/LabelValue';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { Text } from '@/components/Text';
import { ScreenNames } from '@/constants/screenNames';
import { useNextPeriodFacts } from '@/hooks/plan/useNextPeriodFacts';
import { useRentingMachine } from '@/hooks/queries/queryHooks';
import { type NextPeriodOption, nextPeriodCaption, nextPeriodOptionsOf } from '@/models/plan/nextPeriodOptions';
import type { NoParams } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { useHandleUserContract } from '../leaving/useHandleUserContract';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    ALTER_NEXT_RIDE_PLAN_SCREEN: NoParams;
  }
}

const CHANGE = '變更方案';
const END_RENEWAL = '終止自動續約';

type Row = { title: string; actionText: string; action?: 'plans' | 'survey' | 'endPause' };

const END_PAUSE: Row = { title: END_RENEWAL, actionText: '立即終止', action: 'endPause' };
const ROWS: Record<NextPeriodOption, Row> = {
  TO_ALTER: { title: CHANGE, actionText: '前往變更', action: 'plans' },
  TO_RESUME: { title: CHANGE, actionText: '回復訂閱', action: 'plans' },
  TO_TERMINATE: { title: END_RENEWAL, actionText: '立即終止', action: 'survey' },
  TO_TERMINATE_PAUSE_CONTRACT_WITHOUT_RUNNING_USER_CONTRACT: END_PAUSE,
  TO_TERMINATE_PAUSE_CONTRACT_WHILE_RUNNING_USER_CONTRACT: END_PAUSE,
  ON_RENTING: { title: END_RENEWAL, actionText: '租借中' },
  TERMINATED: { title: END_RENEWAL, actionText: '已終止' },
};

const REQUEST = { terminationUserContract: true };

type Facts = NonNullable<ReturnType<typeof useNextPeriodFacts>['facts']>;

function Options({ next, running, isPausing, pause, isRiding }: Facts & { isRiding: boolean }) {
  const { replace } = useAppNavigation();
  const { handleUserContract, isLoading } = useHandleUserContract(REQUEST, null, { ignorePersuadeUserToStay: true });
  useLoadingWhile(isLoading);

  const { MAIN } = BUTTON_ID;
  const actions = {
    plans: { id: MAIN.GO_TO(ScreenNames.PLAN_LIST_SCREEN), onPress: () => replace(ScreenNames.PLAN_LIST_SCREEN) },
    survey: {
      id: MAIN.GO_TO(ScreenNames.TERMINATION_CONTRACT_SURVEY_SCREEN),
      onPress: () => replace(ScreenNames.TERMINATION_CONTRACT_SURVEY_SCREEN, REQUEST),
    },
    endPause: { id: MAIN.CANCEL_AUTO_RENEW_CONTRACT, onPress: () => void handleUserContract() },
  };
  const options = nextPeriodOptionsOf({ hasNext: !!next, isPausing, hasRunning: !!running, isRiding });
  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.column}>
      {options.map((option) => {
        const { title, actionText, action } = ROWS[option];
        return (
          <View key={option} style={styles.block}>
            <View style={styles.row}>
              <Text role="heading" style={styles.title}>
                {title}
              </Text>
              {action ? (
                <ValueButton text={actionText} {...actions[action]} />
              ) : (
                <Text style={styles.inert}>{actionText}</Text>
              )}
            </View>
            <Text style={styles.caption}>
              {nextPeriodCaption(option, { running, resumesAt: pause.ts, nextMinutes: next?.ridePlan?.planMinutes })}
            </Text>
          </View>
        );
      })}
    </ScrollView>
  );
}

/** What the rider can do about the next period: another plan, or none. */
export function AlterNextRidePlanScreen() {
  const { facts, onRetry } = useNextPeriodFacts();
  const riding = useRentingMachine();
  const isRidingKnown = riding.kind === 'RIDING' || riding.kind === 'NONE';
  return (
    <CheckoutGate
      subject={isRidingKnown ? facts : undefined}
      onRetry={riding.kind === 'FAILED' ? riding.reload : onRetry}
    >
      {(known) => <Options {...known} isRiding={riding.kind === 'RIDING'} />}
    </CheckoutGate>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.WHITE },
  column: { gap: 28, paddingHorizontal: 24, paddingTop: 40, paddingBottom: 40 },
  block: { gap: 18 },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 16 },
  title: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '700' },
  inert: { ...Typography.caption1, color: Colors.TEXT_GRAY_1 },
  caption: { ...Typography.caption1, color: Colors.TEXT_GRAY_1 },
});
