/*
 * Provides the two pieces at the top of a plan page: a heading that stays in place and a banner
 * that lists what the plan offers. Both take their content from RIDE_PLAN_TYPES by the plan's
 * type. They depend on each other's size, as the banner is pulled up by exactly the height of the
 * heading.
 */
import { Image, ImageBackground, StyleSheet, useWindowDimensions, View } from 'react-native';
import { BackArrow } from '@/components/BackArrow';
import { FaqLinkIcon } from '@/components/FaqLinkIcon';
import { computeImageScaleHeight } from '@/components/imageSize';
import { HEADER_MARGIN_TOP } from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { type PlanTypeOnSale, RIDE_PLAN_TYPES } from './ridePlanTypes';

const BANNER = { width: 750, height: 772 };
/** The pictures' own ground: the heading passes into them. */
const GROUND = '#C3EFDB';
/**
 * Does not include HEADER_MARGIN_TOP. The heading's height and the banner's offsets all add the
 * two, so a change here moves them together.
 */
const HEADING_HEIGHT = 60;

type HeadingProps = { ridePlanType: PlanTypeOnSale /** Left out where there is no way back. */; onGoBack?: () => void };

/** The top of the banner. It stays where it is while the banner scrolls away under it. */
export const PlanTypeHeading = ({ ridePlanType, onGoBack }: HeadingProps) => (
  <View style={styles.heading}>
    <View style={styles.side}>{onGoBack && <BackArrow onPress={onGoBack} />}</View>
    <Text role="heading" style={styles.title}>
      {RIDE_PLAN_TYPES[ridePlanType].title}
    </Text>
    <View style={[styles.side, styles.right]}>
      <FaqLinkIcon type="CONTRACT" />
    </View>
  </View>
);

/** What a kind of plan is good for. */
export function PlanTypeBanner({ ridePlanType }: { ridePlanType: PlanTypeOnSale }) {
  const { width } = useWindowDimensions();
  const { banner, introItems } = RIDE_PLAN_TYPES[ridePlanType];
  // Kept to its proportions, a picture of 750 by 772 is 386 high in a window 375 wide.
  const size = computeImageScaleHeight(BANNER, width);
  return (
    <ImageBackground source={banner} style={[size, styles.banner]}>
      <View style={styles.items}>
        {introItems.map(({ icon, caption }) => (
          <View key={caption} style={styles.item}>
            <Image source={icon} style={styles.icon} />
            <Text style={styles.caption}>{caption}</Text>
          </View>
        ))}
      </View>
    </ImageBackground>
  );
}

/**
 * The negative margin of `banner` lifts the picture by the heading's height, and the equal padding
 * pushes the items back down. With a top margin of 40 both are 100, and the first item starts 8
 * below the heading. Both `side` boxes are 44 wide, and the left one stays without an arrow, so
 * the title remains centred.
 */
const styles = StyleSheet.create({
  heading: {
    height: HEADER_MARGIN_TOP + HEADING_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    paddingTop: HEADER_MARGIN_TOP,
    paddingHorizontal: 13,
    backgroundColor: GROUND,
  },
  banner: { marginTop: -HEADER_MARGIN_TOP - HEADING_HEIGHT, paddingTop: HEADER_MARGIN_TOP + HEADING_HEIGHT },
  side: { width: 44 },
  right: { alignItems: 'flex-end' },
  title: { ...Typography.title2, flex: 1, color: Colors.PRIMARY_2, fontWeight: '700', textAlign: 'center' },
  items: { flex: 1, gap: 12, paddingHorizontal: 24, paddingTop: 8 },
  item: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  icon: { width: 50, height: 50 },
  caption: { ...Typography.text, flex: 1, color: Colors.PRIMARY_2, fontWeight: '500' },
});
