import type { ComponentType } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { useUserProfile } from '@/hooks/queries/userQueryHooks';
import { OpenMissionPortal, useUserAlreadyOpenMissionSystem } from '@/screens/rewards/missions/missionPortals';
import { usePlanReading, usePlanState } from '@/services/planState';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import { PlanReadingFailed } from '../PlanReadingFailed';
import { ActivatedUserRidePlanBlock } from '../planInfo/ActivatedUserRidePlanBlock';
import { DosageReminderBlock } from '../planInfo/DosageReminderBlock';
import { NextContractBlock } from '../planInfo/NextContractBlock';
import { PausingUserRidePlanBlock } from '../planInfo/PausingUserRidePlanBlock';
import { CurrentMonthRentalLogSummary } from '../ridingRecord/CurrentMonthRentalLogSummary';
import { MissionComboSummary } from '../ridingRecord/MissionComboSummary';
import { useContractTasksOnce } from '../useContractTasksOnce';
import { type HomeBlock, homeBlocks } from './homeBlocks';
import { PaySettingLink, RecordLinks } from './links';
import { PersonalProfileHeader } from './PersonalProfileHeader';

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
  const { isFetching } = useUserProfile(useUserStore(({ user }) => user.id));
  const reading = usePlanReading();
  useLoadingWhile(isFetching || reading.isLoading);
  const { kind } = usePlanState();
  const { isUserAlreadyOpenMissionSystem } = useUserAlreadyOpenMissionSystem();

  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      <PersonalProfileHeader />
      <View style={styles.body}>
        <RecordLinks />
        <PaySettingLink />
        {reading.isFailed && <PlanReadingFailed onRetry={reading.reload} />}
        {(reading.isKnown ? homeBlocks(kind, isUserAlreadyOpenMissionSystem) : []).map((name) => {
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
