/*
 * Renders a tag and one line about the rider's coupons, or nothing when there are none. A single
 * coupon to name goes before the mere count.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Text } from '@/components/Text';
import { getRideCouponDiscountText, type rideUserCouponsInfoOf } from '@/models/userCoupons';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';

type Props = {
  /**
   * Taken from the function that makes the info, so the two can't drift apart.
   */
  rideUserCouponInfo: ReturnType<typeof rideUserCouponsInfoOf>;
  containerStyle?: StyleProp<ViewStyle>;
  /** What several coupons can be used for. */
  use?: string;
};

/** Reminds of coupons for the ride. */
export function RideUserCouponInfoHeader({ rideUserCouponInfo, containerStyle, use = '可用' }: Props) {
  // With a coupon to name, its discount text is shown even if there are others. With none to name
  // but three in the list, the line counts them: "您有 3 張優惠券可用".
  const { mostExpiredRideUserCoupon: first, rideUserCoupons } = rideUserCouponInfo;
  // Null instead of an empty row, so that no gap or tag is left in the header.
  if (!first && rideUserCoupons.length === 0) return null;
  return (
    <View style={[styles.row, containerStyle]}>
      <View style={styles.tag}>
        <Text style={styles.tagText}>優惠券</Text>
      </View>
      <Text style={styles.text}>
        {first ? getRideCouponDiscountText(first.coupon) : `您有 ${rideUserCoupons.length} 張優惠券${use}`}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  tag: {
    minWidth: 60,
    alignItems: 'center',
    paddingHorizontal: 4,
    paddingVertical: 1,
    borderRadius: 5,
    backgroundColor: Colors.ORANGE,
  },
  tagText: { ...Typography.caption2, color: Colors.WHITE },
  text: { ...Typography.caption2, flexShrink: 1, color: Colors.TEXT_BLACK, fontWeight: '500' },
});
