/*
 * Joins two reads, the mission definitions and the rider's own records, into a list of cards. The
 * states are checked in a fixed order: waiting, failed, empty, list. Both reads are needed, so one
 * that is missing fails the whole section. Pressing through to the details is left to the parent
 * by way of the callback.
 */
import { StyleSheet, View } from 'react-native';
import { LoadFailed } from '@/components/LoadFailed';
import { LoadingAnimation } from '@/components/LoadingAnimation';
import { PageNotice } from '@/components/PageNotice';
import { isAwaited } from '@/hooks/queries/locations';
import { useFlexibleMissions } from '@/hooks/queries/queryHooks';
import { useUserFlexibleMissions } from '@/hooks/queries/userQueryHooks';
import { currentUserMissions, type UserFlexibleMission } from '@/models/userFlexibleMission';
import { MissionCard } from './MissionCard';

type Props = { onShowMissionsDetails: (mission: UserFlexibleMission) => void };

/** The rider's missions of today. */
export function MissionSection({ onShowMissionsDetails }: Props) {
  const definitions = useFlexibleMissions();
  const { data: records, isLoading, refetch } = useUserFlexibleMissions();

  if (isLoading || isAwaited(definitions)) {
    return (
      <View style={styles.waiting}>
        <LoadingAnimation />
      </View>
    );
  }
  // An empty array of records is truthy and goes on to the notice below.
  if (!records || !definitions.isKnown) {
    // Asks again only for what is missing, so a read that succeeded is not repeated.
    const retry = () => {
      if (!records) void refetch();
      if (!definitions.isKnown) void definitions.refetch();
    };
    return <LoadFailed fit="card" what="任務" onRetry={retry} />;
  }
  if (records.length === 0) return <PageNotice text="敬請期待" />;
  return (
    <View style={styles.list}>
      {currentUserMissions(records, definitions.data).map((mission) => (
        <MissionCard key={mission.id} mission={mission} onShowMissionsDetails={onShowMissionsDetails} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ list: { gap: 12 }, waiting: { alignItems: 'center', paddingVertical: 24 } });
