import { type DimensionValue, ScrollView, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { type ScreenName, ScreenNames } from '@/constants/screenNames';
import { useRidePlanStoreWithEffectContract } from '@/hooks/queries/ridePlanStore';
import type { AppNavigation } from '@/navigation/useAppNavigation';
import { SwitchToMonthlySubscriptionPlan } from '@/screens/plans/SwitchToMonthlySubscriptionPlan';
import {
  MissionPortalActive,
  OpenMissionPortal,
  useUserAlreadyOpenMissionSystem,
} from '@/screens/rewards/missions/missionPortals';
import { usePlanReading } from '@/services/planState';
import { Colors } from '@/styles/colors';
import { LabelValue, LabelValueBlock, ValueButton } from '../LabelValue';
import { PlanReadingFailed } from '../PlanReadingFailed';
import { BuyRidePlan } from './BuyRidePlan';
import { BlockTitle, CurrentRidePlan } from './CurrentRidePlan';
import { planUsageOf } from './planUsage';

type Props = { width?: DimensionValue; navigation: Pick<AppNavigation, 'push'> };

/** The rider's plan, and what goes with it: bills, payment, termination. */
export function RidePlanInformation({ width = '100%', navigation }: Props) {
  const { isSwitchOffered, hasPlan, nextPayDate, isTerminable } = planUsageOf(useRidePlanStoreWithEffectContract());
  const { isKnown, isFailed, reload } = usePlanReading();
  const { isUserAlreadyOpenMissionSystem } = useUserAlreadyOpenMissionSystem();
  const link = (text: string, screen: ScreenName) => (
    <ValueButton text={text} id={BUTTON_ID.MAIN.GO_TO(screen)} onPress={() => navigation.push(screen)} />
  );

  return (
    <ScrollView contentContainerStyle={styles.column} showsVerticalScrollIndicator={false}>
      <View style={[styles.part, { width }]}>
        {isSwitchOffered && <SwitchToMonthlySubscriptionPlan />}
        {isUserAlreadyOpenMissionSystem ? <MissionPortalActive /> : <OpenMissionPortal />}
        {hasPlan ? (
          <CurrentRidePlan />
        ) : (
          (isKnown || isFailed) && (
            <>
              <BlockTitle text="本期方案" />
              {isKnown ? (
                <BuyRidePlan type="purchase" title="目前尚未購買方案" linkText="立即購買" />
              ) : (
                <PlanReadingFailed onRetry={reload} />
              )}
            </>
          )
        )}
      </View>
      {hasPlan && (
        <>
          <View style={styles.band} />
          <View style={[styles.part, { width }]}>
            <LabelValueBlock title="訂閱消費紀錄">
              <LabelValue label="帳單紀錄">{link('查看', ScreenNames.DEPRECATED_CONTRACT_BILL_LIST_SCREEN)}</LabelValue>
              {nextPayDate !== null && <LabelValue label="下期扣款" value={nextPayDate} />}
            </LabelValueBlock>
            <LabelValueBlock title="付款詳細資訊">
              <LabelValue label="付款方式">{link('變更', ScreenNames.PAY_SETTING_SCREEN)}</LabelValue>
            </LabelValueBlock>
            {isTerminable && (
              <LabelValueBlock title="管理會員資格">
                <LabelValue label="終止會員資格">
                  {link('變更', ScreenNames.MANAGE_PLAN_QUALIFICATION_SCREEN)}
                </LabelValue>
              </LabelValueBlock>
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
