/*
 * Draws the app's header band: a way back on the left, the title in the middle, an optional item
 * on the right. Whether the way back shows depends on the options and on the app's history; a
 * press runs the screen's own handler, or else goes back in that history. getScreenHeader binds
 * options to a component that a navigator can render, and the exported measures let other pages
 * keep clear of the band and of the system's bars.
 */
import { Image, StyleSheet, View } from 'react-native';
import { type ScreenHeaderOptions, ScreenHeaderTheme } from '@/navigation/headerOptions';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import darkArrow from '@/styles/images/icon_30px_arrow_back_3x.png';
import lightArrow from '@/styles/images/icon_30px_arrow-back-inv_3x.png';
import { Typography } from '@/styles/typography';
import { PlatformOS } from '@/utils/platformOS';
import { BUTTON_ID } from './buttonId';
import { Text } from './Text';
import { TrackedButton } from './TrackedButton';

/**
 * Without the room for the status bar: add HEADER_MARGIN_TOP for the full band, 100 on an iPhone
 * and 60 elsewhere.
 */
export const HEADER_HEIGHT = 60;
/** Room for the status bar, which Android keeps free by itself. */
export const HEADER_MARGIN_TOP = new PlatformOS().isIos ? 40 : 0;
/** Room at the bottom for an iPhone's home bar: nothing that is pressed may lie under it. */
export const HOME_BAR_HEIGHT = new PlatformOS().isIos ? 34 : 0;

/**
 * Looked up by the theme option, so each theme needs an entry here. The arrow has to contrast with
 * its background.
 */
const THEMES = {
  DARK: { backgroundColor: Colors.BLACK, arrow: lightArrow },
  WHITE: { backgroundColor: Colors.WHITE, arrow: darkArrow },
};

export default function ScreenHeader({
  title = '',
  customTitleStyle,
  goBack,
  shadowShown = true,
  dividerShown = false,
  ignoreDeviceMarginTop = false,
  goBackIconShown = true,
  goBackIconSource = '',
  headerRightItem = null,
  theme = ScreenHeaderTheme.WHITE,
}: ScreenHeaderOptions) {
  const navigation = useAppNavigation();
  const { backgroundColor, arrow } = THEMES[theme];
  // Added to the height and to the padding alike, so the content keeps its 60 whatever the margin.
  const marginTop = ignoreDeviceMarginTop ? 0 : HEADER_MARGIN_TOP;
  // An own way back always shows its button, even with goBackIconShown false. Without one, the
  // icon must be wanted and there must be a route to return to.
  const hasBackButton = Boolean(goBack) || (goBackIconShown && navigation.hasPerviousRoute);

  // The outer columns are rendered even when empty: their equal shares keep the title centred. A
  // title that is no string is placed as it is, without customTitleStyle.
  return (
    <View
      style={[
        styles.band,
        { backgroundColor, height: HEADER_HEIGHT + marginTop, paddingTop: marginTop },
        shadowShown && styles.shadow,
        dividerShown && styles.divider,
      ]}
    >
      <View style={styles.left}>
        {hasBackButton && (
          <TrackedButton
            id={BUTTON_ID.HEADER.GO_BACK}
            accessibilityLabel="返回"
            style={styles.back}
            onPress={goBack ?? navigation.goBack}
          >
            <Image source={goBackIconSource || arrow} style={styles.arrow} />
          </TrackedButton>
        )}
      </View>
      <View style={styles.middle}>
        {typeof title === 'string' ? (
          <Text role="heading" numberOfLines={1} style={[styles.title, customTitleStyle]}>
            {title}
          </Text>
        ) : (
          title
        )}
      </View>
      <View style={styles.right}>{headerRightItem}</View>
    </View>
  );
}

/** A header for the navigator with exactly these options. Call it again when they change. */
export function getScreenHeader(options: ScreenHeaderOptions = {}) {
  // Each call makes a new component type, which React mounts afresh, dropping the old header's
  // state. So don't call it on every render.
  return () => <ScreenHeader {...options} />;
}

/**
 * Padding of 7 around an arrow of 30 gives a target of 44. The z-index lets the shadow fall on the
 * content that follows.
 */
const styles = StyleSheet.create({
  band: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 13 },
  shadow: { boxShadow: `0px 6px 4px ${Colors.SHADOW}`, zIndex: 1 },
  divider: { borderBottomWidth: 1, borderBottomColor: Colors.LIGHT_GRAY },
  left: { flex: 1, alignItems: 'flex-start' },
  // Seven characters on the narrowest phone.
  middle: { flex: 2.3, alignItems: 'center' },
  right: { flex: 1, alignItems: 'flex-end' },
  back: { padding: 7 },
  arrow: { width: 30, height: 30, resizeMode: 'contain' },
  title: { ...Typography.title2, color: Colors.TEXT_BLACK, fontWeight: '500' },
});
