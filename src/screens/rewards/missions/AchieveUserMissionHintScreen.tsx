/*
 * Shows the missions whose rewards wait to be claimed and leads on to the missions or home;
 * nothing is claimed here. The rider's missions pass through AchieveUserMissionsChecker, whose
 * result fills the grid, and the definitions supply icon and title by missionId. Not knowing is
 * kept apart from having none: while the rider's missions are undefined there is no heading and
 * both buttons stay, whereas an empty result changes the heading and leaves only the way home.
 */
import { Image, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { LoadFailed } from '@/components/LoadFailed';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { PrimaryButton } from '@/components/PrimaryButton';
import { HEADER_MARGIN_TOP } from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { useFlexibleMissions } from '@/hooks/queries/queryHooks';
import { useUserFlexibleMissions } from '@/hooks/queries/userQueryHooks';
import { AchieveUserMissionsChecker } from '@/models/achieveUserMissionsChecker';
import { FlexibleMission } from '@/models/userFlexibleMission';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';

/**
 * Each name serves twice, as the target of push and within the id of the button that leads there.
 */
const { SCOOTER_RENTAL_COMBO_MISSION_SCREEN: MISSIONS, DASHBOARD_SCREEN: HOME } = ScreenNames;

/** After a ride: which missions it has completed. */
export function AchieveUserMissionHintScreen() {
  const { width } = useWindowDimensions();
  const { push } = useAppNavigation();
  const { data: definitions } = useFlexibleMissions();
  const { data: userFlexibleMissions, isLoading, refetch } = useUserFlexibleMissions();
  // Only the rider's own missions drive the loading sign and the retry card; the definitions
  // merely add names and icons.
  useLoadingWhile(isLoading);
  // Built on each render, also before the missions are known, so the length of the result alone
  // cannot tell unknown from none.
  const achieved = new AchieveUserMissionsChecker({ userFlexibleMissions }).currentAchievedUserFlexibleMissions;
  // Undefined missions give false, known missions with none achieved give true, and one achieved
  // mission gives false again. A failed read therefore never claims that there is nothing to
  // collect.
  const isNothingToClaim = userFlexibleMissions !== undefined && achieved.length === 0;
  // Spread into both buttons to keep them the same size: 360 by 60 in a window 400 wide.
  const button = { width: width * 0.9, height: 60 };

  return (
    <View style={styles.page}>
      <ScrollView contentContainerStyle={styles.content}>
        {userFlexibleMissions && (
          <Text role="heading" style={styles.title}>
            {isNothingToClaim ? '目前沒有待領取的獎勵' : '完成挑戰'}
          </Text>
        )}
        {!userFlexibleMissions && !isLoading && <LoadFailed fit="card" what="任務" onRetry={refetch} />}
        <View style={styles.grid}>
          {achieved.map(({ id, missionId }) => {
            // This is undefined when no definition has that id; the mission still keeps its place
            // in the grid.
            const definition = definitions.find((candidate) => candidate.id === missionId);
            // The icon is drawn only for a non-empty address, so no Image is mounted without a
            // source.
            const { iconUrl, title } = new FlexibleMission(definition).descAttrs;
            return (
              <View key={id} style={styles.mission}>
                {iconUrl ? <Image source={{ uri: iconUrl }} style={styles.icon} /> : null}
                <Text style={styles.name}>{title}</Text>
              </View>
            );
          })}
        </View>
      </ScrollView>
      <View style={styles.footer}>
        {!isNothingToClaim && (
          <TrackedButton
            render={PrimaryButton}
            id={BUTTON_ID.MAIN.GO_TO(MISSIONS)}
            title="前往領取"
            customStyles={styles.claim}
            customTextStyles={styles.claimText}
            onPress={() => push(MISSIONS)}
            {...button}
          />
        )}
        <TrackedButton
          render={PrimaryButton}
          id={BUTTON_ID.MAIN.GO_TO(HOME)}
          title={isNothingToClaim ? '返回首頁' : '不領取，返回首頁'}
          customStyles={styles.leave}
          customTextStyles={styles.leaveText}
          onPress={() => push(HOME)}
          {...button}
        />
      </View>
    </View>
  );
}

/**
 * The content grows to the free height and is centred in it, so a few missions stand in the middle
 * while many scroll. The footer has a fixed height of 200: two buttons and the gap take 60 + 12 +
 * 60 = 132, and the area above does not move when only one button is drawn.
 */
const styles = StyleSheet.create({
  page: { flex: 1, paddingTop: 40 + HEADER_MARGIN_TOP, backgroundColor: Colors.PRIMARY_2 },
  title: { ...Typography.title1, color: Colors.WHITE, fontWeight: '700', textAlign: 'center', marginBottom: 24 },
  content: { flexGrow: 1, justifyContent: 'center', padding: 20 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 24 },
  mission: { width: 120, alignItems: 'center', gap: 8 },
  icon: { width: 80, height: 80 },
  name: { ...Typography.text, color: Colors.WHITE, fontWeight: '700', textAlign: 'center' },
  footer: { height: 200, alignItems: 'center', justifyContent: 'center', gap: 12 },
  claim: { backgroundColor: Colors.LIGHT_GREEN, boxShadow: 'none' },
  claimText: { color: Colors.PRIMARY_2, fontWeight: '700' },
  leave: { backgroundColor: Colors.TRANSPARENT, boxShadow: 'none' },
  leaveText: { fontWeight: '700' },
});
