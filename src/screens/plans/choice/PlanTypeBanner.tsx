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

/** What a kind of plan is good for. `onGoBack`: left out where there is no way back. */
export function PlanTypeBanner({ ridePlanType, onGoBack }: { ridePlanType: PlanTypeOnSale; onGoBack?: () => void }) {
  const { width } = useWindowDimensions();
  const { title, banner, introItems } = RIDE_PLAN_TYPES[ridePlanType];
  return (
    <ImageBackground source={banner} style={[styles.banner, computeImageScaleHeight(BANNER, width)]}>
      <View style={styles.heading}>
        <View style={styles.side}>{onGoBack && <BackArrow onPress={onGoBack} />}</View>
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
        <View style={[styles.side, styles.right]}>
          <FaqLinkIcon type="CONTRACT" />
        </View>
      </View>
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

const styles = StyleSheet.create({
  banner: { paddingTop: HEADER_MARGIN_TOP },
  heading: { height: 60, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 13 },
  side: { width: 44 },
  right: { alignItems: 'flex-end' },
  title: { ...Typography.title2, flex: 1, color: Colors.PRIMARY_2, fontWeight: '700', textAlign: 'center' },
  items: { flex: 1, gap: 12, paddingHorizontal: 24, paddingTop: 8 },
  item: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  icon: { width: 50, height: 50 },
  caption: { ...Typography.text, flex: 1, color: Colors.PRIMARY_2, fontWeight: '500' },
});
