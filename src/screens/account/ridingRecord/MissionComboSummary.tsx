/*
 * Draws a card with the rider's current streak on a coloured band and the days of the cycle below
 * it. The creation date of the mission data and the rental logs in the user store give the start
 * date of the query; its reply, together with the mission start, is turned into the streak and the
 * list of days. Until both the creation date and the reply are there the card shows a spinner. The
 * band is sized from the card's own width, which is known only after layout.
 */
import { useMemo, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { cardFace } from '@/components/Card';
import { computeImageScaleHeight } from '@/components/imageSize';
import { LoadFailed } from '@/components/LoadFailed';
import { LoadingAnimation } from '@/components/LoadingAnimation';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { useScooterRentalComboStatusWithHPLogs, useUserMissionsMetaCreatedAt } from '@/hooks/queries/userQueryHooks';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Combos } from '@/screens/rewards/missions/Combos';
import { getComboHpLogsStartDate, ScooterRentalComboMissionInfo } from '@/screens/rewards/missions/comboStatus';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import background from '@/styles/images/PersonalProfile/mission_combo_background.png';
import { Typography } from '@/styles/typography';
import { DateClass } from '@/utils/date';

/**
 * The proportions from which the band's size is worked out for the card's real width.
 */
const BACKGROUND_SIZE = { width: 338, height: 40 };

/** The rider's streak and the days of its running cycle. */
export function MissionComboSummary() {
  const { replace } = useAppNavigation();
  // Zero until the first layout; onLayout then brings the real width and the band is computed
  // again.
  const [width, setWidth] = useState(0);
  const rentalLogs = useUserStore(({ user }) => user.rentalLogs);
  const { data: createdAt } = useUserMissionsMetaCreatedAt();
  // Not a real mission start until createdAt has been loaded, which is why the spinner below waits
  // for createdAt as well as for the reply.
  const missionStart = new DateClass(createdAt).YMDHyphen;
  const today = new DateClass().YMDHyphen;
  const band = computeImageScaleHeight(BACKGROUND_SIZE, width);

  // Both days are strings, so the memo compares them by value. Date objects made anew in each
  // render would never be equal, and the start date would be worked out every time.
  const startDate = useMemo(
    () => getComboHpLogsStartDate(missionStart, today, rentalLogs),
    [missionStart, today, rentalLogs],
  );
  // The end carries a time of 23:59:59, so that the range takes in the whole of today and not just
  // its first instant. It also stays the same text all day, where the current time would differ
  // from render to render.
  const {
    data: reply,
    isError,
    isFetching,
    refetch,
  } = useScooterRentalComboStatusWithHPLogs({
    startDate,
    endDate: `${today} 23:59:59`,
  });
  // Before the reply arrives, spreading undefined adds nothing and the object holds just
  // startedDate. What comes out then is not shown.
  const { latestCombo, hpLogs } = useMemo(
    () => new ScooterRentalComboMissionInfo({ ...reply, startedDate: missionStart }),
    [reply, missionStart],
  );

  // The error box needs all three: nothing to show, a failure, and no request under way. With a
  // reply in hand the days stay in sight even if a later request fails, and a retry brings the
  // spinner back.
  if (!reply && isError && !isFetching) return <LoadFailed fit="card" what="連擊紀錄" onRetry={() => void refetch()} />;
  return (
    <TrackedButton
      id={BUTTON_ID.MAIN.GO_TO(ScreenNames.SCOOTER_RENTAL_COMBO_MISSION_SCREEN)}
      style={styles.card}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      onPress={() => replace(ScreenNames.SCOOTER_RENTAL_COMBO_MISSION_SCREEN)}
    >
      {!reply || !createdAt ? (
        <View style={styles.loading}>
          <LoadingAnimation />
        </View>
      ) : (
        <>
          <Image source={background} style={[styles.background, band]} />
          <View style={[styles.streak, { height: band.height }]}>
            <Text style={styles.unit}>連擊</Text>
            <Text style={styles.count}>{latestCombo}</Text>
            <Text style={styles.unit}>日</Text>
          </View>
          <View style={styles.days}>
            <Combos combos={hpLogs} comboIconWidth={28} />
          </View>
        </>
      )}
    </TrackedButton>
  );
}

/**
 * The picture is taken out of the flow and lies behind the streak row, which is drawn after it.
 * The row is given the band's height, so the days start right below the picture.
 */
const styles = StyleSheet.create({
  card: { ...cardFace, minHeight: 120 },
  loading: { minHeight: 120, alignItems: 'center', justifyContent: 'center' },
  background: { position: 'absolute', top: 0, left: 0, borderTopLeftRadius: 12, borderTopRightRadius: 12 },
  streak: { flexDirection: 'row', alignItems: 'center', gap: 6, paddingHorizontal: 16 },
  unit: { ...Typography.caption1, color: Colors.PRIMARY_2, fontWeight: '500' },
  count: { ...Typography.title, color: Colors.PRIMARY_2, fontWeight: '700' },
  days: { paddingHorizontal: 16, paddingTop: 14, paddingBottom: 14 },
});
