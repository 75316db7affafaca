/*
 * Puts the member home together: the header, a card for a plan that failed to load, the links, and
 * then the blocks that suit the plan. The plan's kind and the state of the mission system go into
 * homeBlocks, which answers with names in display order, and BLOCKS turns these into components.
 * The blocks get no props, so they have to find their data themselves.
 */
import type { ComponentType } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { LoadFailed } from '@/components/LoadFailed';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { useContractTasksOnce } from '@/hooks/plan/useContractTasksOnce';
import { usePlanState } from '@/hooks/plan/usePlanState';
import { useUserProfile } from '@/hooks/queries/userQueryHooks';
import { useIsConversionLeft } from '@/screens/plans/oldPlan/useConversion';
import { SwitchToMonthlySubscriptionPlan } from '@/screens/plans/SwitchToMonthlySubscriptionPlan';
import { UnfinishedPlanChanges } from '@/screens/plans/UnfinishedPlanChanges';
import { OpenMissionPortal, useUserAlreadyOpenMissionSystem } from '@/screens/rewards/missions/missionPortals';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import { ActivatedUserRidePlanBlock } from '../planInfo/ActivatedUserRidePlanBlock';
import { DosageReminderBlock } from '../planInfo/DosageReminderBlock';
import { NextContractBlock } from '../planInfo/NextContractBlock';
import { PausingUserRidePlanBlock } from '../planInfo/PausingUserRidePlanBlock';
import { CurrentMonthRentalLogSummary } from '../ridingRecord/CurrentMonthRentalLogSummary';
import { MissionComboSummary } from '../ridingRecord/MissionComboSummary';
import { type HomeBlock, homeBlocks } from './homeBlocks';
import { PaySettingLink, RecordLinks } from './links';
import { PersonalProfileHeader } from './PersonalProfileHeader';

/**
 * The Record type demands an entry for each HomeBlock, so a name added there without a component
 * fails the type check.
 */
const BLOCKS: Record<HomeBlock, ComponentType> = {
  ActivatedUserRidePlanBlock,
  DosageReminderBlock,
  NextContractBlock,
  PausingUserRidePlanBlock,
  MissionComboSummary,
  OpenMissionPortal,
  CurrentMonthRentalLogSummary,
};

export function PersonalProfileScreen() {
  useContractTasksOnce();
  const accountId = useUserStore(({ user }) => user.auth.accountId);
  // Just the loading flag is taken from this query, to hold the loading display until the profile
  // has arrived.
  const { isLoading } = useUserProfile(accountId);
  const plan = usePlanState();
  const isConversionLeft = useIsConversionLeft();
  // Without a rider nothing is on its way.
  useLoadingWhile(isLoading || (accountId !== null && plan.kind === 'UNKNOWN'));
  const { isUserAlreadyOpenMissionSystem } = useUserAlreadyOpenMissionSystem();

  // When the plan fails, homeBlocks returns an empty list and the retry card takes its place; the
  // links remain usable.
  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      {accountId !== null && <UnfinishedPlanChanges accountId={accountId} />}
      <PersonalProfileHeader />
      <View style={styles.body}>
        {plan.kind === 'FAILED' && <LoadFailed fit="card" what="方案資訊" onRetry={plan.reload} />}
        {isConversionLeft && <SwitchToMonthlySubscriptionPlan />}
        <RecordLinks />
        <PaySettingLink />
        {homeBlocks(plan.kind, isUserAlreadyOpenMissionSystem).map((name) => {
          // The capital letter matters: JSX would take a lower-case name for a built-in element.
          // No list from homeBlocks repeats a name, so the name can serve as key.
          const Block = BLOCKS[name];
          return <Block key={name} />;
        })}
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.LIGHT_GRAY_8 },
  content: { paddingBottom: 32 },
  body: { paddingHorizontal: '5%', paddingTop: 16, gap: 16 },
});
