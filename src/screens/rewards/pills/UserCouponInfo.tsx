/*
 * Draws a round button while at least one coupon is usable; pressed, it widens into a strip with
 * the count and a link to the coupon list. A press goes through toggle, which sets one flag. The
 * flag runs an effect that animates the width and starts the timers, and the timers write back to
 * the flag and to the resting state. The strip's content follows the flag, not the width, so it is
 * rendered from the start of the unfolding.
 */
import { memo, useEffect, useState } from 'react';
import { Animated, Image, StyleSheet } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { useUserCoupons } from '@/hooks/queries/userQueryHooks';
import { UserCoupon } from '@/models/userCoupon';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import icon from '@/styles/images/icon_coupon_white.png';
import { Shadows } from '@/styles/shadows';
import { Typography } from '@/styles/typography';
import { Marquee } from './Marquee';

const SIZE = 40;
const UNFOLDED_WIDTH = 204;
const FOLDING_MS = 325;
const SHOWN_MS = 5500;
const ID = BUTTON_ID.MAIN.DISPLAY('rideCoupon');

/** A pill that unfolds when it is pressed, and folds by itself. While it moves, presses change nothing. */
function useFolding() {
  const [isUnfolded, setIsUnfolded] = useState(false);
  /** How it stood when it last came to rest. */
  const [restedAs, setRestedAs] = useState<'UNFOLDED' | 'FOLDED' | null>(null);
  const [width] = useState(() => new Animated.Value(SIZE));

  // Runs on mount too, where the width goes from 40 to 40. Only after those 325 ms is restedAs
  // set, and until then toggle does nothing.
  useEffect(() => {
    const toValue = isUnfolded ? UNFOLDED_WIDTH : SIZE;
    // Width is a layout property, which the native driver can't animate.
    const moving = Animated.timing(width, { toValue, duration: FOLDING_MS, useNativeDriver: false });
    moving.start();
    let folding: ReturnType<typeof setTimeout>;
    const atRest = setTimeout(() => {
      setRestedAs(isUnfolded ? 'UNFOLDED' : 'FOLDED');
      // Counted from the end of the movement: an untouched pill starts to fold 325 + 5500 = 5825
      // ms after it began to unfold.
      if (isUnfolded) folding = setTimeout(() => setIsUnfolded(false), SHOWN_MS);
    }, FOLDING_MS);
    // Without this, the timer of a pill folded by hand would run on and fold it too early when it
    // is opened again.
    return () => {
      moving.stop();
      clearTimeout(atRest);
      clearTimeout(folding);
    };
  }, [isUnfolded, width]);

  const toggle = () => {
    // During a movement restedAs still holds the state that was left, so the flag gets the value
    // it already has: while unfolding it is 'FOLDED', which sets true again.
    if (restedAs !== null) setIsUnfolded(restedAs === 'FOLDED');
  };
  return { isUnfolded, width, toggle };
}

/** On the map: how many coupons wait for the rider, and the way to them. */
export const UserCouponInfo = memo(function UserCouponInfo() {
  const { push } = useAppNavigation();
  const { data: records } = useUserCoupons();
  const { isUnfolded, width, toggle } = useFolding();
  const count = records.filter((record) => new UserCoupon(record).isUsable).length;
  // Stands after the hooks, which must run in the same order on every render.
  if (count === 0) return null;

  return (
    <Animated.View style={[styles.pill, { width }]}>
      <TrackedButton
        id={ID}
        accessibilityLabel="優惠券"
        aria-expanded={isUnfolded}
        style={styles.icon}
        onPress={toggle}
      >
        <Image source={icon} style={styles.picture} />
      </TrackedButton>
      {isUnfolded && (
        <TrackedButton id={ID} style={styles.line} onPress={() => push(ScreenNames.USER_COUPON_LIST_SCREEN)}>
          <Marquee>
            <Text style={styles.text}>{`有 ${count} 張優惠券可用！`}</Text>
            <Text style={[styles.text, styles.link]}>查看優惠</Text>
          </Marquee>
        </TrackedButton>
      )}
    </Animated.View>
  );
});

const styles = StyleSheet.create({
  pill: {
    height: SIZE,
    flexDirection: 'row',
    overflow: 'hidden',
    borderRadius: SIZE / 2,
    backgroundColor: Colors.LIGHT_ORANGE,
    ...Shadows.ON_MAP,
  },
  icon: { width: SIZE, height: SIZE, alignItems: 'center', justifyContent: 'center' },
  picture: { width: 24, height: 24, resizeMode: 'contain' },
  line: { flex: 1, justifyContent: 'center', marginRight: 14 },
  text: { ...Typography.caption1, color: Colors.WHITE, fontWeight: '500' },
  link: { textDecorationLine: 'underline' },
});
