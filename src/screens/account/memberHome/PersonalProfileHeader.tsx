/*
 * Draws the top of the member home: a picture with the back and settings buttons, the plan's
 * status in the middle, a round mission button and a pill that leads to a shop screen. The plan
 * state goes through getHeaderStatusConfig, which settles the texts and which links appear; what
 * is left here is layout, chosen by the shape of that answer. A title that is a string is drawn as
 * text, and one that is an object goes to Countdown.
 */
import { Image, ImageBackground, StyleSheet, useWindowDimensions, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { computeImageScaleHeight } from '@/components/imageSize';
import { HEADER_MARGIN_TOP } from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { usePlanState } from '@/hooks/plan/usePlanState';
import type { PlainScreenName } from '@/navigation/screenParams';
import { slideAnimationFromLeft } from '@/navigation/transitions';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { LoopingVideo } from '@/platform/loopingVideo';
import { Colors } from '@/styles/colors';
import backArrow from '@/styles/images/icon_30px_arrow-back-inv_3x.png';
import background from '@/styles/images/PersonalProfile/header_background.png';
import { Shadows } from '@/styles/shadows';
import { Typography } from '@/styles/typography';
import egg from '@/styles/video/egg.mp4';
import { Countdown } from './Countdown';
import { getHeaderStatusConfig } from './headerStatus';

/**
 * Used with the window's width to find the least height of the picture. It is a minimum, so longer
 * content can still stretch the header.
 */
const BACKGROUND_SIZE = { width: 380, height: 205 };
/**
 * Doesn't depend on the window, so it is worked out once on load and spread into the video as its
 * size.
 */
const EGG_SIZE = computeImageScaleHeight({ width: 268, height: 406 }, 24);

/** What the rider rides on, and the ways to settings, missions and more minutes. */
export function PersonalProfileHeader() {
  const { replace } = useAppNavigation();
  const { width } = useWindowDimensions();
  const plan = usePlanState();
  const status = getHeaderStatusConfig(plan);
  const { statusTitle, statusTitleSuffix, title, shoppingLinkScreen } = status;
  // Decides two things: whether the status row is drawn, and whether the title has to stand in for
  // it. A paused plan has neither part, so its title takes the bold suffix style.
  const hasStatus = Boolean(statusTitle || statusTitleSuffix);
  // Builds the id and the press handler from one screen name, so that what a button is called and
  // where it leads can't drift apart. The result is spread into TrackedButton.
  const open = (screen: PlainScreenName) => ({ id: BUTTON_ID.MAIN.GO_TO(screen), onPress: () => replace(screen) });

  // Three looks come out of the status. With a suffix, the figure is large: "42" beside 分鐘.
  // Without one, as for a pass, statusTitle is a name and takes the smaller headline style on up
  // to two lines. On a window of 350, "1200" has four characters and gets longFigure, while "120"
  // keeps the full size, as does "1200" from a width of 360 on. The mission button and the pill
  // are placed against the header, not the picture, so they must stay outside ImageBackground.
  return (
    <View style={styles.header}>
      <ImageBackground
        source={background}
        resizeMode="cover"
        // Without a size of its own the picture is drawn as large as it was made.
        imageStyle={styles.picture}
        style={[
          styles.background,
          // Where the plan is not known there is nothing to make room for.
          plan.kind !== 'FAILED' && { minHeight: computeImageScaleHeight(BACKGROUND_SIZE, width).height },
        ]}
      >
        <View style={styles.topRow}>
          <TrackedButton
            id={BUTTON_ID.MAIN.GO_BACK}
            accessibilityLabel="返回"
            onPress={() => replace(ScreenNames.DASHBOARD_SCREEN, {}, { animation: slideAnimationFromLeft })}
          >
            <Image source={backArrow} style={styles.backArrow} />
          </TrackedButton>
          <TrackedButton {...open(ScreenNames.MEMBER_SETTING_SCREEN)} hitSlop={12}>
            <Text style={styles.settings}>用戶設定</Text>
          </TrackedButton>
        </View>

        <View style={[styles.status, typeof title !== 'string' && styles.besideMission]}>
          {hasStatus && (
            <View style={styles.statusRow}>
              {statusTitle !== undefined && (
                <Text
                  numberOfLines={2}
                  style={[
                    styles.statusTitle,
                    !statusTitleSuffix && styles.name,
                    statusTitleSuffix && width < SMALL_PHONE && statusTitle.length > 3 && styles.longFigure,
                  ]}
                >
                  {statusTitle}
                </Text>
              )}
              {statusTitleSuffix !== undefined && <Text style={styles.suffix}>{statusTitleSuffix}</Text>}
            </View>
          )}
          {typeof title === 'string' ? (
            <Text style={[styles.title, !hasStatus && styles.suffix]}>{title}</Text>
          ) : (
            <Countdown endsAt={title.endsAt} />
          )}
        </View>
      </ImageBackground>

      {status.displayComboMissionLink && (
        <TrackedButton {...open(ScreenNames.SCOOTER_RENTAL_COMBO_MISSION_SCREEN)} style={styles.mission}>
          <LoopingVideo source={egg} {...EGG_SIZE} />
          <Text style={styles.missionText}>連擊任務</Text>
        </TrackedButton>
      )}
      {status.displayShoppingLink && shoppingLinkScreen && (
        <TrackedButton {...open(shoppingLinkScreen)} style={styles.shop}>
          <Text style={styles.shopText}>{status.shoppingLinkText}</Text>
        </TrackedButton>
      )}
    </View>
  );
}

/**
 * The pill sits at the header's bottom, 40 high over a padding of 20, so its upper half covers the
 * picture. The picture's own bottom padding of 28 is that half and a gap of 8 above it; change the
 * height here and these follow.
 */
const PILL_HEIGHT = 40;
/** On narrower ones four figures don't fit beside the mission button. */
const SMALL_PHONE = 360;

/**
 * The mission circle starts 12 from the left and is 68 wide, so it ends at 80, just inside the
 * status's side padding of 84. Its top lies 8 below the row of buttons, which is 48 high. Move or
 * enlarge the circle and these numbers have to be matched again by hand.
 */
const styles = StyleSheet.create({
  // Half of the pill hangs over the picture's edge; presses count only within the header's own box.
  header: { paddingBottom: PILL_HEIGHT / 2 },
  background: { width: '100%', paddingTop: HEADER_MARGIN_TOP, paddingBottom: PILL_HEIGHT / 2 + 8 },
  picture: { width: '100%', height: '100%' },
  topRow: {
    height: 48,
    paddingHorizontal: 16,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  backArrow: { width: 30, height: 30 },
  settings: { ...Typography.text, color: Colors.WHITE, fontWeight: '500' },
  // Room on both sides, so that the status stays centred beside the mission button.
  status: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 84 },
  // A pass has a name and a countdown, too wide for the middle of small phones.
  besideMission: { paddingRight: 16 },
  statusRow: { flexDirection: 'row', alignItems: 'baseline', justifyContent: 'center', gap: 6 },
  statusTitle: { ...Typography.largeTitle2, lineHeight: 56, color: Colors.WHITE, fontWeight: '700' },
  name: { ...Typography.headline, textAlign: 'center' },
  longFigure: Typography.largeTitle,
  suffix: { ...Typography.headline, color: Colors.WHITE, fontWeight: '700' },
  title: { ...Typography.text, color: Colors.WHITE },
  mission: {
    position: 'absolute',
    left: 12,
    top: HEADER_MARGIN_TOP + 56,
    width: 68,
    height: 68,
    borderRadius: 34,
    alignItems: 'center',
    justifyContent: 'center',
    // Lifts the text to where the circle is wide enough for it.
    paddingBottom: 10,
    backgroundColor: Colors.WHITE,
  },
  missionText: { ...Typography.caption2, color: Colors.PRIMARY_2, fontWeight: '700' },
  shop: {
    position: 'absolute',
    bottom: 0,
    alignSelf: 'center',
    height: PILL_HEIGHT,
    minWidth: 140,
    paddingHorizontal: 24,
    borderRadius: PILL_HEIGHT / 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.PRIMARY_1,
    ...Shadows.ON_MAP,
  },
  shopText: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '700' },
});
