/*
 * Draws one coupon as a row: picture and texts on the left, status and the link to the rules on
 * the right. If it can be chosen, a checkbox lies under the whole row and catches the presses that
 * the parts above let through, while the link keeps its own. The card is memoized and compares its
 * props by identity, so it relies on its list to pass the same objects and functions as long as
 * nothing has changed.
 */
import { memo } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { instantOf } from '@/models/period';
import type { UserCoupon } from '@/models/userCoupon';
import { Colors } from '@/styles/colors';
import picture from '@/styles/images/Coupon/coupon.png';
import selectedPicture from '@/styles/images/Coupon/selected_coupon.png';
import { Typography } from '@/styles/typography';
import { DateClass } from '@/utils/date';

type Props = {
  /**
   * A changed coupon must come as a new object: a change inside the same one goes unnoticed by
   * `memo`.
   */
  userCoupon: UserCoupon;
  isDimmed?: boolean;
  /**
   * Changes border and picture, and is what the checkbox reports as checked. The card doesn't keep
   * it itself.
   */
  isSelected?: boolean;
  /** Must stay the same functions: cards are rendered again only when something about them has changed. */
  onShowUserCouponDetails: (id: number | null) => void;
  /** Left out: the card can't be chosen. */
  onSelect?: (userCoupon: UserCoupon) => void;
};

/** One coupon of a list. */
export const UserCouponCard = memo(function UserCouponCard({
  userCoupon,
  isDimmed = false,
  isSelected = false,
  onShowUserCouponDetails,
  onSelect,
}: Props) {
  const { id, coupon, usableEnd, statusString, isHistories } = userCoupon;
  // Put on the main part and the status tag, but not on the card: the link to the rules keeps its
  // full colour, since it works for dimmed coupons, too.
  const dimmed = isDimmed && styles.dimmed;
  // The checkbox comes first because later siblings are drawn above it. It carries the coupon's
  // name as its label, as it has no text of its own. Lines without content are left out: an empty
  // description, an empty status, and an end that gives no valid instant, for which `instantOf`
  // yields NaN.
  return (
    <View style={[styles.card, isSelected && styles.selected]}>
      {/* Below the rest, which lets presses through: a link inside a button would be out of reach for some riders. */}
      {onSelect && (
        <TrackedButton
          id={BUTTON_ID.MAIN.SELECT(id)}
          accessibilityRole="checkbox"
          aria-checked={isSelected}
          accessibilityLabel={coupon.name}
          style={StyleSheet.absoluteFill}
          onPress={() => onSelect(userCoupon)}
        />
      )}
      <View style={[styles.main, dimmed]}>
        <Image source={isSelected ? selectedPicture : picture} style={styles.picture} />
        <View style={styles.texts}>
          <Text numberOfLines={2} style={styles.name}>
            {coupon.name}
          </Text>
          {coupon.description !== '' && (
            <Text numberOfLines={2} style={styles.description}>
              {coupon.description}
            </Text>
          )}
          {!Number.isNaN(instantOf(usableEnd)) && (
            <Text style={styles.end}>{`期限：${new DateClass(usableEnd).YMDHm}`}</Text>
          )}
        </View>
      </View>
      <View style={styles.right}>
        {statusString !== '' && (
          <View style={[styles.tag, isHistories && styles.historyTag, dimmed]}>
            <Text style={[styles.tagText, isHistories && styles.historyTagText]}>{statusString}</Text>
          </View>
        )}
        <TrackedButton
          id={BUTTON_ID.MAIN.DISPLAY(id)}
          hitSlop={12}
          style={styles.link}
          onPress={() => onShowUserCouponDetails(id)}
        >
          <Text style={styles.linkText}>使用規則</Text>
        </TrackedButton>
      </View>
    </View>
  );
});

/**
 * The values of `pointerEvents` belong to the order in the card. With 'none', `main` and `tag` let
 * presses fall through to the checkbox; 'box-none' on `right` does so for its empty area but
 * leaves the link pressable. Without them these parts would swallow the press. The border is 2
 * wide on each card, so choosing one changes its colour and moves nothing. `marginTop: 'auto'`
 * holds the link at the bottom, also when there is no tag.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    padding: 10,
    borderRadius: 12,
    borderWidth: 2,
    borderColor: Colors.LIGHT_GREY,
    backgroundColor: Colors.WHITE,
  },
  selected: { borderColor: Colors.PRIMARY_1 },
  dimmed: { opacity: 0.5 },
  main: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 8, pointerEvents: 'none' },
  picture: { width: 50, height: 42 },
  texts: { flex: 1, gap: 2 },
  name: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '700' },
  description: { ...Typography.caption1, color: Colors.TEXT_BLACK },
  end: { ...Typography.caption2, color: Colors.TEXT_GRAY_1 },
  right: { alignSelf: 'stretch', alignItems: 'flex-end', pointerEvents: 'box-none' },
  tag: {
    paddingHorizontal: 4,
    paddingVertical: 2,
    borderRadius: 5,
    backgroundColor: Colors.LIGHT_ORANGE,
    pointerEvents: 'none',
  },
  historyTag: { backgroundColor: Colors.LIGHT_GRAY },
  tagText: { ...Typography.caption2, color: Colors.WHITE, fontWeight: '700' },
  historyTagText: { color: Colors.TEXT_GRAY_1 },
  link: { marginTop: 'auto' },
  linkText: { ...Typography.caption1, color: Colors.DARK_GREEN, fontWeight: '500', textDecorationLine: 'underline' },
});
