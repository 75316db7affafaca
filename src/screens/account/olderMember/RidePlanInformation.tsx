/*
 * Shows the plan tab: the rider's current plan with its bills, payment and termination, or an
 * offer to buy one. planUsageOf turns the plan store into a few flags, and the page draws its
 * parts by them. An empty store does not yet prove that there is no plan, so NoRidePlan asks
 * usePlanState before it offers anything.
 */
import { type DimensionValue, ScrollView, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Card } from '@/components/Card';
import { LabelValue, ValueButton } from '@/components/LabelValue';
import { LoadFailed } from '@/components/LoadFailed';
import { ScreenNames } from '@/constants/screenNames';
import { usePlanState } from '@/hooks/plan/usePlanState';
import { useRidePlanStoreWithEffectContract } from '@/hooks/plan/useRidePlanStoreWithEffectContract';
import type { PlainScreenName } from '@/navigation/screenParams';
import type { AppNavigation } from '@/navigation/useAppNavigation';
import { SwitchToMonthlySubscriptionPlan } from '@/screens/plans/SwitchToMonthlySubscriptionPlan';
import {
  MissionPortalActive,
  OpenMissionPortal,
  useUserAlreadyOpenMissionSystem,
} from '@/screens/rewards/missions/missionPortals';
import { Colors } from '@/styles/colors';
import { BuyRidePlan } from './BuyRidePlan';
import { BlockTitle, CurrentRidePlan } from './CurrentRidePlan';
import { planUsageOf } from './planUsage';

type Props = { width?: DimensionValue; navigation: Pick<AppNavigation, 'push'> };

/** Sells a plan, but only once it is known that the rider has none. */
function NoRidePlan() {
  const plan = usePlanState();
  // Offering a plan at this point could show the buy link for a moment to a rider who has one.
  if (plan.kind === 'UNKNOWN') return null;
  // Whatever is neither UNKNOWN nor FAILED ends in the offer to buy, so a new kind of plan state
  // needs a branch of its own here.
  return (
    <>
      <BlockTitle text="本期方案" />
      {plan.kind === 'FAILED' ? (
        <LoadFailed fit="card" what="方案資訊" onRetry={plan.reload} />
      ) : (
        <BuyRidePlan type="purchase" title="目前尚未購買方案" linkText="立即購買" />
      )}
    </>
  );
}

/** The rider's plan, and what goes with it: bills, payment, termination. */
export function RidePlanInformation({ width = '100%', navigation }: Props) {
  // The flags are independent of each other. An hourly pass has hasPlan true and nextPayDate null,
  // so its bills are listed without the row for the next charge. A plan whose contract is gone
  // still has hasPlan true, which keeps bills and payment within reach.
  const { isSwitchOffered, hasPlan, nextPayDate, isTerminable } = planUsageOf(useRidePlanStoreWithEffectContract());
  const { isUserAlreadyOpenMissionSystem } = useUserAlreadyOpenMissionSystem();
  // The same name makes the button id and the target, so the two can not drift apart. No params
  // are passed, so a screen that needs some can not be opened by this link.
  const link = (text: string, screen: PlainScreenName) => (
    <ValueButton text={text} id={BUTTON_ID.MAIN.GO_TO(screen)} onPress={() => navigation.push(screen)} />
  );

  // The width is set on the parts and not on the scroll view, because the grey band between them
  // has to stretch from edge to edge.
  return (
    <ScrollView contentContainerStyle={styles.column} showsVerticalScrollIndicator={false}>
      <View style={[styles.part, { width }]}>
        {isSwitchOffered && <SwitchToMonthlySubscriptionPlan />}
        {isUserAlreadyOpenMissionSystem ? <MissionPortalActive /> : <OpenMissionPortal />}
        {hasPlan ? <CurrentRidePlan /> : <NoRidePlan />}
      </View>
      {hasPlan && (
        <>
          <View style={styles.band} />
          <View style={[styles.part, { width }]}>
            <Card title="訂閱消費紀錄">
              <LabelValue label="帳單紀錄">{link('查看', ScreenNames.DEPRECATED_CONTRACT_BILL_LIST_SCREEN)}</LabelValue>
              {nextPayDate !== null && <LabelValue label="下期扣款" value={nextPayDate} />}
            </Card>
            <Card title="付款詳細資訊">
              <LabelValue label="付款方式">{link('變更', ScreenNames.PAY_SETTING_SCREEN)}</LabelValue>
            </Card>
            {isTerminable && (
              <Card title="管理會員資格">
                <LabelValue label="終止會員資格">
                  {link('變更', ScreenNames.MANAGE_PLAN_QUALIFICATION_SCREEN)}
                </LabelValue>
              </Card>
            )}
          </View>
        </>
      )}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  column: { alignItems: 'center', paddingBottom: 40, gap: 20 },
  part: { gap: 16 },
  band: { alignSelf: 'stretch', height: 8, backgroundColor: Colors.LIGHT_GRAY_8 },
});
