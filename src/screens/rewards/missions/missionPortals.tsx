/*
 * Offers two banners that lead to the missions, one for riders who have yet to begin and one for
 * those who have. Both are thin wrappers round one shared button and differ in status, target,
 * picture and size. A hook tells from the rider's settings which of the two fits; choosing between
 * them is up to the caller. The sizes follow the window width, so they are worked out again when
 * it changes.
 */
import { ImageBackground, type ImageSourcePropType, StyleSheet, useWindowDimensions, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { computeImageScaleHeight } from '@/components/imageSize';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { useUserMissionsMetaCreatedAt } from '@/hooks/queries/userQueryHooks';
import type { PlainScreenName } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import activeBackground from '@/styles/images/Mission/portal_active_bg.png';
import openPortal from '@/styles/images/PersonalProfile/open_mission_portal.png';
import { Shadows } from '@/styles/shadows';
import { Typography } from '@/styles/typography';

export const MISSION_PORTAL_STATUS = { INACTIVE: 'INACTIVE', ACTIVE: 'ACTIVE' } as const;
export const missionPortal = { content: '每日任務全新登場！', caption: '最高領取 30 張優惠！' } as const;
/**
 * Has the same keys as the statuses, so a status picks its text directly.
 */
export const missionButtonText = { INACTIVE: '立即啟用', ACTIVE: '查看挑戰' } as const;

/**
 * The proportions of the picture, from which the banner's size at 90% of the window width is
 * computed.
 */
const OPEN_PORTAL_SIZE = { width: 338, height: 130 };
const ACTIVE_PORTAL_HEIGHT = 100;

/** From what is loaded of the rider's settings; it loads nothing. */
export function useUserAlreadyOpenMissionSystem() {
  const { data: createdAt, isFetching } = useUserMissionsMetaCreatedAt();
  // False can also mean that no answer is there yet, so look at `isLoading` first. That one
  // follows `isFetching` and is true during a refetch as well, even if an earlier answer is known.
  return { isLoading: isFetching, isUserAlreadyOpenMissionSystem: Boolean(createdAt) };
}

/**
 * `status` chooses only the text and the side of the badge. Target and picture are separate, so a
 * caller must pass ones that match it.
 */
type PortalProps = {
  status: keyof typeof MISSION_PORTAL_STATUS;
  target: PlainScreenName;
  picture: ImageSourcePropType;
  width: number;
  height: number;
};

/**
 * The size is set on the button and on the picture alike, so that the picture fills the area that
 * can be pressed. The tracking id is made from the target, which keeps the two banners apart.
 */
function MissionPortal({ status, target, picture, width, height }: PortalProps) {
  const { push } = useAppNavigation();
  return (
    <TrackedButton
      id={BUTTON_ID.MAIN.GO_TO(target)}
      style={[styles.portal, { width, height }]}
      onPress={() => push(target)}
    >
      <ImageBackground source={picture} style={[styles.texts, { width, height }]} imageStyle={styles.picture}>
        <Text style={styles.content}>{missionPortal.content}</Text>
        <Text style={styles.caption}>{missionPortal.caption}</Text>
        <View style={[styles.badge, status === 'ACTIVE' ? styles.right : styles.left]}>
          <Text style={styles.badgeText}>{missionButtonText[status]}</Text>
        </View>
      </ImageBackground>
    </TrackedButton>
  );
}

/** For riders who have not begun the missions yet. */
export function OpenMissionPortal() {
  const { width } = useWindowDimensions();
  return (
    <MissionPortal
      status="INACTIVE"
      target={ScreenNames.SCOOTER_RENTAL_COMBO_MISSION_INSTRUCTIONS_SCREEN}
      picture={openPortal}
      {...computeImageScaleHeight(OPEN_PORTAL_SIZE, width * 0.9)}
    />
  );
}

export function MissionPortalActive() {
  const { width } = useWindowDimensions();
  // The height is fixed here and only the width follows the window: 375 gives 337.5, rounded down
  // to 337.
  return (
    <MissionPortal
      status="ACTIVE"
      target={ScreenNames.SCOOTER_RENTAL_COMBO_MISSION_SCREEN}
      picture={activeBackground}
      width={Math.floor(width * 0.9)}
      height={ACTIVE_PORTAL_HEIGHT}
    />
  );
}

/**
 * The corner radius appears twice because the one on the button doesn't clip the picture inside
 * it.
 */
const styles = StyleSheet.create({
  portal: { borderRadius: 12, ...Shadows.CARD },
  texts: { paddingHorizontal: 16, paddingTop: 14, alignItems: 'flex-start' },
  picture: { borderRadius: 12 },
  content: { ...Typography.body, color: Colors.PRIMARY_2, fontWeight: '700' },
  caption: { ...Typography.caption1, color: Colors.PRIMARY_2 },
  badge: {
    position: 'absolute',
    bottom: 12,
    paddingHorizontal: 12,
    paddingVertical: 4,
    borderRadius: 14,
    backgroundColor: Colors.WHITE,
  },
  left: { left: 16 },
  right: { right: 12 },
  badgeText: { ...Typography.caption1, color: Colors.REWARD_GREEN, fontWeight: '700' },
});
