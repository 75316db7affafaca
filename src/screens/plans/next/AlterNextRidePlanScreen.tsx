/*
 * Lists what a rider can do about the next period, each option as a row with a caption and either
 * a button or plain text. `useChangeableFacts` first decides whether the rider belongs here, is
 * sent to another page, or has nothing to change. The gate also waits until it is known whether a
 * machine is being rented. Only then does `Options` turn the facts into rows and connect them to
 * navigation or to the cancelling.
 */
import { useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { ValueButton } from '@/components/LabelValue';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { SubjectGate } from '@/components/SubjectGate';
import { Text } from '@/components/Text';
import { ScreenNames } from '@/constants/screenNames';
import { getNextContractStatus } from '@/hooks/plan/nextContractInfo';
import { useNextPeriodFacts } from '@/hooks/plan/useNextPeriodFacts';
import { usePlanState } from '@/hooks/plan/usePlanState';
import { usePauseLeft } from '@/hooks/queries/pauseLeft';
import { useRentingMachine } from '@/hooks/queries/queryHooks';
import { useUserContracts } from '@/hooks/queries/userQueryHooks';
import { type NextPeriodOption, nextPeriodCaption, nextPeriodOptionsOf } from '@/models/plan/nextPeriodOptions';
import { UserContractsFactory } from '@/models/userContract';
import type { NoParams, PlainScreenName } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { CalloutTipsBlock } from '../CalloutTipsBlock';
import { useHandleUserContract } from '../leaving/useHandleUserContract';
import { UnfinishedNotice } from '../UnfinishedNotice';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    ALTER_NEXT_RIDE_PLAN_SCREEN: NoParams;
  }
}

const CHANGE = '變更方案';
const END_RENEWAL = '終止自動續約';

/**
 * A row without an `action` shows its text only, with no button, as for ON_RENTING and TERMINATED.
 */
type Row = { title: string; actionText: string; action?: 'plans' | 'survey' | 'endPause' };

const END_PAUSE: Row = { title: END_RENEWAL, actionText: '立即終止', action: 'endPause' };
/**
 * The Record type demands a row for every option, so a new option won't compile until it has one
 * here. Several options may share an action: TO_ALTER and TO_RESUME differ in text, yet both lead
 * to the list of plans.
 */
const ROWS: Record<NextPeriodOption, Row> = {
  TO_ALTER: { title: CHANGE, actionText: '前往變更', action: 'plans' },
  TO_RESUME: { title: CHANGE, actionText: '回復訂閱', action: 'plans' },
  TO_TERMINATE: { title: END_RENEWAL, actionText: '立即終止', action: 'survey' },
  TO_TERMINATE_PAUSE_CONTRACT_WITHOUT_RUNNING_USER_CONTRACT: END_PAUSE,
  TO_TERMINATE_PAUSE_CONTRACT_WHILE_RUNNING_USER_CONTRACT: END_PAUSE,
  ON_RENTING: { title: END_RENEWAL, actionText: '租借中' },
  TERMINATED: { title: END_RENEWAL, actionText: '已終止' },
};

const NOT_CHANGEABLE = '目前沒有可變更的下期方案。';
/**
 * One request serves the survey, the pause page and the cancelling, so all three treat the rider
 * as one who terminates the contract.
 */
const REQUEST = { terminationUserContract: true };

type Facts = NonNullable<ReturnType<typeof useNextPeriodFacts>['facts']>;

/**
 * Rendered only with complete facts. Of the actions, just `endPause` does its work from this page;
 * the others hand over to another screen.
 */
function Options({ next, running, isPausing, pause, isRiding }: Facts & { isRiding: boolean }) {
  const { replace } = useAppNavigation();
  const { handleUserContract, isLoading, notice } = useHandleUserContract(REQUEST, null, {
    ignorePersuadeUserToStay: true,
  });
  useLoadingWhile(isLoading);

  const { MAIN } = BUTTON_ID;
  // The keys are the values of `Row['action']`. Each entry is spread into the button of its row,
  // which supplies the id and the press.
  const actions = {
    plans: { id: MAIN.GO_TO(ScreenNames.PLAN_LIST_SCREEN), onPress: () => replace(ScreenNames.PLAN_LIST_SCREEN) },
    survey: {
      id: MAIN.GO_TO(ScreenNames.TERMINATION_CONTRACT_SURVEY_SCREEN),
      onPress: () => replace(ScreenNames.TERMINATION_CONTRACT_SURVEY_SCREEN, REQUEST),
    },
    endPause: { id: MAIN.CANCEL_AUTO_RENEW_CONTRACT, onPress: () => void handleUserContract() },
  };
  const { data: pauseLeft } = usePauseLeft();
  // A cancelled renewal alone proves no broken pause, since the rider may simply have left. The id
  // noted for the pause must match too: with running contract 3 the tip shows for a noted 3, but
  // not for null or another id.
  const isHalfPaused = !isPausing && !!running?.isAutoRenewCanceled && running.id === pauseLeft;
  // `nextPeriodOptionsOf` sees only yes or no for each fact; the dates and minutes go to the
  // caption of each row instead.
  const options = nextPeriodOptionsOf({ hasNext: !!next, isPausing, hasRunning: !!running, isRiding });
  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.column}>
      <CalloutTipsBlock
        isVisible={isHalfPaused}
        title="暫停尚未完成"
        content="自動續約已取消，但暫停尚未完成。"
        buttonText="暫停方案"
        goTo={ScreenNames.PAUSE_CONTRACT_SCREEN}
        onPress={() => replace(ScreenNames.PAUSE_CONTRACT_SCREEN, REQUEST)}
      />
      <UnfinishedNotice text={notice} />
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

/**
 * The member page leads here only while the next period can still be changed. Links lead here too: whoever has another way
 * there is sent that way, and null stands for those who have none.
 */
function useChangeableFacts(facts: Facts | undefined) {
  // The result has three meanings for the gate: facts to show, null for nothing to change, and
  // undefined while loading or while the rider is being sent elsewhere.
  const { replace } = useAppNavigation();
  const { kind } = usePlanState();
  const last = UserContractsFactory.createUserContracts(useUserContracts().data.slice(-1))[0];
  // Stays undefined until the facts are there, so neither redirect below can happen before that.
  const status = facts && getNextContractStatus({ ...facts, last, pausing: facts.pause });

  let elsewhere: PlainScreenName | undefined;
  if (facts && kind === 'OLD') elsewhere = ScreenNames.MANAGE_PLAN_QUALIFICATION_SCREEN;
  else if (kind === 'MONTHLY' && status === 'PAYMENT_FAILED') elsewhere = ScreenNames.PLAN_LIST_SCREEN;
  // Navigation has to wait for the effect, because rendering must not cause it. `elsewhere` is a
  // plain name, so a new render with the same target does not navigate again.
  useEffect(() => {
    if (elsewhere) replace(elsewhere, {}, { ignoreAddCurrentPageToRouteHistory: true });
  }, [elsewhere, replace]);

  // Undefined rather than null during a redirect, or the text for "nothing to change" could appear
  // just before the page is left.
  if (!facts || elsewhere) return undefined;
  const isOffered = kind === 'MONTHLY' || kind === 'PAUSED';
  // A paused rider passes even with PAYMENT_FAILED, as only MONTHLY is redirected for it.
  // PAYMENT_SUCCESS gives null for both kinds.
  return isOffered && status !== 'PAYMENT_SUCCESS' ? facts : null;
}

/** What the rider can do about the next period: another plan, or none. */
export function AlterNextRidePlanScreen() {
  const { facts, onRetry } = useNextPeriodFacts();
  const changeable = useChangeableFacts(facts);
  const riding = useRentingMachine();
  // Any other state must not pass for "not riding", as `isRiding` helps to decide which options
  // are shown. If the lookup has failed, its own reload takes precedence over that of the facts.
  const isRidingKnown = riding.kind === 'RIDING' || riding.kind === 'NONE';
  return (
    <SubjectGate
      subject={isRidingKnown ? changeable : undefined}
      onRetry={riding.kind === 'FAILED' ? riding.reload : onRetry}
      absence={NOT_CHANGEABLE}
    >
      {(known) => <Options {...known} isRiding={riding.kind === 'RIDING'} />}
    </SubjectGate>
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
