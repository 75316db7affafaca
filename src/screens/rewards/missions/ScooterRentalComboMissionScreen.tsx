/*
 * Decides whether the rider has begun the missions, and shows either the streak page, the way to
 * the introduction, or a failure with a retry. The date on which the missions were created drives
 * it all: it is looked up through sign-in, account and settings, and then handed to the page as
 * the start of the streak. The page reads the streak three times over different spans and compares
 * today's record with yesterday's to choose the hint and the egg. Its parts appear as their reads
 * arrive, while the list of missions loads and fails by itself.
 */
import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { LoadFailed } from '@/components/LoadFailed';
import { LoadingAnimation } from '@/components/LoadingAnimation';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { HOME_BAR_HEIGHT } from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import { ScreenNames } from '@/constants/screenNames';
import { useTakeMissions } from '@/hooks/mutations/mutationHooks';
import {
  useCheckAuth,
  useScooterRentalComboStatus,
  useScooterRentalComboStatusWithHPLogs,
  useUserMissionsMetaCreatedAt,
  useUserProfile,
} from '@/hooks/queries/userQueryHooks';
import type { UserFlexibleMission } from '@/models/userFlexibleMission';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { DateClass } from '@/utils/date';
import { ComboDashboard } from './ComboDashboard';
import { ComboMissionHeader } from './ComboMissionHeader';
import { ComboScene } from './ComboScene';
import { Combos } from './Combos';
import { getComboHpLogsStartDate, ScooterRentalComboMissionInfo } from './comboStatus';
import { MissionDetailsBottomSheet } from './MissionDetailsBottomSheet';
import { MissionSection } from './MissionSection';
import { OutlinedNumber } from './OutlinedNumber';

/**
 * Declaration merging adds this screen to the shared list of screen parameters. It concerns types
 * only and leaves nothing at run time.
 */
declare module '@/navigation/screenParams' {
  interface ScreenParams {
    /** `fromScreen`: where the close button leads; without it to the member page. */
    SCOOTER_RENTAL_COMBO_MISSION_SCREEN: { fromScreen?: string };
  }
}

/** The streak since the missions began, as the service counts it: now, by days, and as it was yesterday. */
function useCombo(startedDate: string) {
  const rentalLogs = useUserStore(({ user }) => user.rentalLogs);
  // Taken anew at each render, so the first render after midnight asks for the new day.
  const now = new DateClass();
  const today = now.YMDHyphen;
  const yesterday = new DateClass(now.subtract('day', 1)).YMDHyphen;
  // Includes the whole day: "2030-01-31" becomes "2030-01-31 23:59:59".
  const until = (day: string) => `${day} 23:59:59`;

  const current = useScooterRentalComboStatus({ startDate: startedDate, endDate: until(today) });
  // This span may begin later than the missions did, so its answer is used for the daily points
  // and not for the streak or the record.
  const byDay = useScooterRentalComboStatusWithHPLogs({
    startDate: getComboHpLogsStartDate(startedDate, today, rentalLogs),
    endDate: until(today),
  });
  // On the very first day this span ends before it starts, as the end is yesterday.
  const before = useScooterRentalComboStatus({ startDate: startedDate, endDate: until(yesterday) });
  // `startedDate` comes after the spread so that it wins over a field of that name in the reply.
  // The cycle of seven days is counted from it.
  const infoOf = (read: typeof current) =>
    read.data && new ScooterRentalComboMissionInfo({ ...read.data, startedDate });
  // `before` is held back while it is being fetched, so that hint and egg don't compare with an
  // older answer. The other two stay visible during a refetch.
  return {
    current: infoOf(current),
    byDay: infoOf(byDay),
    before: before.isFetching ? undefined : infoOf(before),
    isFetching: current.isFetching || byDay.isFetching || before.isFetching,
    reload: () => {
      for (const read of [current, byDay, before]) if (!read.data) void read.refetch();
    },
  };
}

/** Whatever missions have come on offer, the rider gets with each visit. */
function useTakeMissionsOnce() {
  const { mutate } = useTakeMissions();
  const hasBegun = useRef(false);
  // The ref outlives repeated runs of this effect, for instance when `mutate` changes, so one
  // mounted page sends one request.
  useEffect(() => {
    if (hasBegun.current) return;
    hasBegun.current = true;
    // Its failure changes nothing here, and the next visit tries again.
    mutate();
  }, [mutate]);
}

/**
 * Must be mounted only for a rider who has begun: mounting it takes missions, which writes to the
 * service.
 */
function ComboMission({ createdAt }: { createdAt: string }) {
  const { current, byDay, before, isFetching, reload } = useCombo(new DateClass(createdAt).YMDHyphen);
  useTakeMissionsOnce();
  // The mission whose details are open; null empties the sheet.
  const [mission, setMission] = useState<UserFlexibleMission | null>(null);
  // Judged only when all three reads have come to rest. One missing answer is enough to offer the
  // retry, and what was read stays on the page above it.
  const hasFailed = !isFetching && !(current && byDay && before);
  // Undefined until yesterday is known, and hint and egg wait for it. With 12 here, a record of 13
  // today is a new high, while 12 is not.
  const yesterday = before && { yesterdayMaxCombo: before.recordHighCombo };

  return (
    <View style={styles.page}>
      <ScrollView bounces={false} contentContainerStyle={styles.content}>
        <ComboScene
          hint={current && yesterday && current.getHintStatus(yesterday)}
          egg={current && yesterday && current.getEggStyle(yesterday)}
        >
          <ComboMissionHeader />
        </ComboScene>
        {current && (
          <>
            <OutlinedNumber number={current.latestCombo} />
            <Text style={styles.unit}>次連擊！</Text>
          </>
        )}
        {byDay && (
          <View style={styles.days}>
            <Combos combos={byDay.hpLogs} />
          </View>
        )}
        {current && <ComboDashboard missionInfo={current} />}
        {isFetching && !current && <LoadingAnimation />}
        {hasFailed && (
          <View style={styles.failed}>
            <LoadFailed fit="card" what="連擊紀錄" onRetry={reload} />
          </View>
        )}
        <View style={styles.missions}>
          <View>
            <Text role="heading" style={styles.title}>
              騎乘任務
            </Text>
            <Text style={styles.subtitle}>達成騎乘任務，獲取每日折價券！</Text>
          </View>
          <MissionSection onShowMissionsDetails={setMission} />
        </View>
      </ScrollView>
      <MissionDetailsBottomSheet mission={mission} onClose={() => setMission(null)} />
    </View>
  );
}

/** The rider's streak and missions. Whoever has not begun them is told first what they are. */
export function ScooterRentalComboMissionScreen() {
  const { replace } = useAppNavigation();
  const accountId = useUserStore(({ user }) => user.id);
  const signedIn = useUserStore(({ user }) => user.auth.accountId);
  // Each waits for the one before: who is signed in, the account's record, the missions.
  const auth = useCheckAuth();
  // The profile is asked for with the signed-in id only as long as the account's id is missing.
  const profile = useUserProfile(accountId ? null : signedIn);
  const settings = useUserMissionsMetaCreatedAt(accountId);
  const { data: createdAt } = settings;
  // Picks the first step that is still open, so that both the waiting and the retry below concern
  // that one: settings once the account is known, else the profile, else the sign-in.
  const { isFetching, isSuccess, isFetched, refetch } = accountId ? settings : signedIn ? profile : auth;
  // Success is required because a failed read has no `createdAt` either, and would send a rider
  // with running missions to the introduction.
  const isNew = !!accountId && !createdAt && !isFetching && isSuccess;
  // A refetch with the date already known doesn't cover the page.
  useLoadingWhile(!createdAt && isFetching);

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, as soon as it is known
  useEffect(() => {
    // Replaces this screen instead of stacking on it, so going back from the introduction doesn't
    // land here and redirect again.
    if (isNew) replace(ScreenNames.SCOOTER_RENTAL_COMBO_MISSION_INSTRUCTIONS_SCREEN);
  }, [isNew]);

  // Comes before the checks below, so a later refetch or failure doesn't unmount the page and its
  // open sheet.
  if (createdAt) return <ComboMission createdAt={createdAt} />;
  // Nothing is drawn while the answer is awaited or the redirect is about to happen.
  if (isFetching || !isFetched || isNew) return null;
  // Left over is a step that has ended without bringing the rider further. The header is kept so
  // that the screen can still be closed.
  return (
    <View style={styles.page}>
      <View style={styles.band}>
        <ComboMissionHeader />
      </View>
      <LoadFailed what="任務" onRetry={refetch} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.WHITE },
  band: { backgroundColor: Colors.PRIMARY_2 },
  content: { alignItems: 'center', paddingBottom: 32 + HOME_BAR_HEIGHT },
  unit: { ...Typography.headline, color: Colors.PRIMARY_2, fontWeight: '700', marginBottom: 16 },
  days: { width: '90%', marginBottom: 16 },
  failed: { width: '90%', marginTop: 16 },
  missions: { width: '90%', gap: 12, marginTop: 24 },
  title: { ...Typography.headline, color: Colors.PRIMARY_2, fontWeight: '700' },
  subtitle: { ...Typography.caption1, color: Colors.TEXT_GRAY_1 },
});
