/*
 * Shows a leaving rider the monthly plans as a radio list, so that he may switch instead of
 * ending. The choice is kept as an id in `PlanOffer` and opens the purchase page for that plan and
 * its contract. Declining runs the handler from `useHandleUserContract` with persuasion switched
 * off. Nothing is changed by choosing a row; that is left to the page that follows.
 */
import { useState } from 'react';
import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { CurrentChoice } from '@/components/ChoiceScrollView';
import { LoadFailed } from '@/components/LoadFailed';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { SubjectGate } from '@/components/SubjectGate';
import { Text } from '@/components/Text';
import { ScreenNames } from '@/constants/screenNames';
import { useNextPeriodFacts } from '@/hooks/plan/useNextPeriodFacts';
import { useOfferedPlans } from '@/hooks/plan/useOfferedPlans';
import type { NextRunUserContract } from '@/models/plan/nextRunUserContract';
import type { UserContractDetails } from '@/models/records/contract';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import banner from '@/styles/images/TerminationContract/change_ride_plan_list_banner.png';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { parseJsonText } from '@/utils/jsonText';
import { BannerPage } from '../BannerPage';
import { type LeavingRequest, useHandleUserContract } from '../leaving/useHandleUserContract';
import { RadioRing } from '../RadioRing';
import { startOfNextPeriod } from './dates';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    CHANGE_PLAN_LIST_SCREEN: LeavingRequest;
  }
}

/**
 * Needs a next period: its details give the date of the change, and its plan marks the row that
 * can't be chosen. If the plans can't be read, the page stays, with a retry above the list, and
 * the rider can still decline.
 */
function PlanOffer({ next, request }: { next: NextRunUserContract; request: LeavingRequest }) {
  const { push } = useAppNavigation();
  const { data: plans, isLoading, onRetry } = useOfferedPlans('MONTHLY');
  // The rider has seen the other plans by now, so declining must not lead through the persuading
  // steps again.
  const decline = useHandleUserContract(request, null, { ignorePersuadeUserToStay: true });
  const [chosenId, setChosenId] = useState<number | null>(null);
  // Looked up anew in the present list on each render. If a reload drops the chosen plan, `chosen`
  // becomes undefined and the confirm button is disabled, although the id is still held.
  const chosen = plans.find(({ id }) => id === chosenId);
  useLoadingWhile(isLoading || decline.isLoading);

  const start = startOfNextPeriod(parseJsonText<UserContractDetails>(next.details, {}));
  return (
    <BannerPage
      banner={banner}
      titles={['目前的方案不適合您？']}
      texts={[`選擇其他適合您的方案，輕鬆轉換無負擔。${start && `將於 ${start} 變更。`}`]}
      notice={decline.notice}
      buttons={[
        {
          id: BUTTON_ID.MAIN.CONFIRM,
          title: '選擇此方案',
          isDisabled: !chosen || decline.isLoading,
          // The purchase page needs both ids: that of the plan and that of the contract by which
          // it is bought.
          onPress: () =>
            chosen &&
            push(ScreenNames.UPGRADE_PURCHASE_CONTRACT_SCREEN, {
              ridePlanId: chosen.id,
              contractId: chosen.contractToBuy.id,
            }),
        },
        {
          id: BUTTON_ID.MAIN.CANCEL,
          title: '不用了',
          isSecond: true,
          isDisabled: decline.isLoading,
          onPress: decline.handleUserContract,
        },
      ]}
    >
      {onRetry && <LoadFailed fit="card" what="方案資訊" onRetry={onRetry} />}
      <View role="radiogroup">
        {plans.map(({ id, planMinutes }, index) => {
          // The plan already set for the next period stays visible but disabled, under a mask with
          // a tag. If the next period has no plan, no row matches and all can be chosen.
          const isNext = id === next.ridePlan?.id;
          // Before a choice the first row counts as current, afterwards the chosen one. With plans
          // 5, 7 and 9 that is 5 at first, and only 9 once 9 is pressed. The radio itself stays
          // unchecked until a press, so current and checked differ at the start.
          return (
            <CurrentChoice key={id} isCurrent={chosen ? id === chosenId : index === 0}>
              <TouchableOpacity
                accessibilityRole="radio"
                aria-checked={id === chosenId}
                disabled={isNext}
                style={styles.row}
                onPress={() => setChosenId(id)}
              >
                <RadioRing isSelected={id === chosenId} selectedColor={Colors.GREY} unselectedColor={Colors.GREY} />
                <Text style={styles.label}>{`${planMinutes ?? 0} 分鐘`}</Text>
                {isNext && (
                  <View style={styles.mask}>
                    <Text style={styles.tag}>下期方案</Text>
                  </View>
                )}
              </TouchableOpacity>
            </CurrentChoice>
          );
        })}
      </View>
    </BannerPage>
  );
}

/** Offers riders who leave another monthly plan. Without a next period there is nothing to change. */
export function ChangeRidePlanScreen({ route: { params: request = {} } }: ScreenProps<'CHANGE_PLAN_LIST_SCREEN'>) {
  // Facts can be known and still hold no next period; the gate then opens, but there is no offer
  // to render.
  const { facts, onRetry } = useNextPeriodFacts();
  return (
    <SubjectGate subject={facts} onRetry={onRetry}>
      {({ next }) => next && <PlanOffer next={next} request={request} />}
    </SubjectGate>
  );
}

/**
 * The mask fills the whole row and is 60 percent white, which pales the label beneath it without
 * hiding it.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 52, paddingHorizontal: SIDE_MARGIN },
  label: { ...Typography.text, color: Colors.TEXT_BLACK },
  mask: {
    ...StyleSheet.absoluteFill,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    paddingHorizontal: SIDE_MARGIN,
    backgroundColor: 'rgba(255, 255, 255, 0.6)',
  },
  tag: {
    ...Typography.caption2,
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderRadius: 11,
    overflow: 'hidden',
    color: Colors.TEXT_GRAY_1,
    backgroundColor: Colors.LIGHT_GRAY,
  },
});
