/*
 * Builds the rows of a checkout that concern the rate, the coupon, coins and the minutes of a
 * plan, as `CheckoutFieldRow` objects for a field group to draw. Most functions here take a piece
 * of the bill and return a title and an info as elements, already styled. The coupon row is the
 * one that can be pressed: it opens the coupon list through the caller's `onNavigate`, or tries
 * again through `onRetry`. Nothing is fetched or kept here.
 */
import { Image, type ImageSourcePropType, StyleSheet, useWindowDimensions, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { ChangeTag } from '@/components/checkout/paymentRows';
import { RidePlanTypeTag } from '@/components/checkout/RidePlanTypeTag';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import type { CheckoutFieldRow } from '@/models/checkout/fieldGroup';
import type { DiscountInfo } from '@/models/coupon';
import type { PossibleRidePlan } from '@/models/records/plan';
import type { RideBill } from '@/models/records/rideBill';
import { ridePlanBillingIntroFactory } from '@/models/ridePlanBilling';
import type { UserCoupon } from '@/models/userCoupon';
import type { ForwardMove } from '@/navigation/useAppNavigation';
import type { CheckoutRoute } from '@/stores/checkoutContextStore';
import { Colors } from '@/styles/colors';
import couponIcon from '@/styles/images/CheckOut/coupon_icon.png';
import coinIcon from '@/styles/images/icon_30px_coin_3x.png';
import { Typography } from '@/styles/typography';

/** What the coupon list is opened with; it comes back to the route with the parameter `userCoupon`. */
export type CheckoutCouponListParams = {
  bill: object;
  checkoutScreenRoute: CheckoutRoute;
  currentUserCoupon: UserCoupon | null | undefined;
};

/**
 * Keeps a gap between an icon and its text, or a name and its note, at which a line can't break.
 */
const NBSP = '\u00a0';
const LIST = ScreenNames.USER_COUPON_LIST_WHEN_CHECKOUT_SCREEN;

/** The rate of the ride. */
export function getRidePlanCheckoutField(bill: PossibleRidePlan & Pick<RideBill, 'deviceType'>): CheckoutFieldRow {
  // The factory picks the wording and the colours by device type; this function only lays them
  // out.
  const { type, typeColorStyle, billingIntro, infoTextColorStyle } = ridePlanBillingIntroFactory(bill.deviceType, bill);
  return {
    title: (
      <View style={styles.tag}>
        <RidePlanTypeTag type={type} backgroundColor={typeColorStyle.background} color={typeColorStyle.text} />
      </View>
    ),
    info: <Text style={[styles.rate, { color: infoTextColorStyle }]}>{billingIntro}</Text>,
  };
}

type TitleProps = { icon: ImageSourcePropType; iconHeight: number; text: string; note?: string };

/**
 * The title gets at most 72% of the window, about 281 of 390, so the info beside it keeps some
 * room. The note is nested in the same `Text`, so the limit of one line covers name and note
 * together.
 */
function IconTitle({ icon, iconHeight, text, note }: TitleProps) {
  const { width } = useWindowDimensions();
  return (
    <View style={[styles.title, { maxWidth: width * 0.72 }]}>
      <Image source={icon} style={{ width: 26, height: iconHeight }} />
      <Text numberOfLines={1} style={styles.name}>
        {NBSP + text}
        {note && <Text style={styles.note}>{NBSP + note}</Text>}
      </Text>
    </View>
  );
}

/**
 * A coupon's name comes first. Without one, or with an empty one, the text depends on whether the
 * rider has a coupon that can be used.
 */
const CouponFieldTitle = ({ couponName = '', hasUserCouponCanUse = false }) => (
  <IconTitle
    icon={couponIcon}
    iconHeight={15}
    text={couponName || (hasUserCouponCanUse ? '有一個可用的優惠' : '新增優惠序號')}
  />
);

const CouponDiscountFieldTitle = () => <IconTitle icon={couponIcon} iconHeight={15} text="優惠券折抵" />;

const RavoCoinFieldTitle = ({ title }: { title: string }) => (
  <IconTitle icon={coinIcon} iconHeight={20} text={title} note="(1咘幣 = 1元)" />
);

type CouponInfoProps = {
  bill?: { userCoupon?: { id?: number | null } | null };
  couponId?: number | null;
  onPressSelectUserCoupon: () => void;
};

/** A coupon that the service has applied can't be changed any more. */
function CouponFieldInfo({ bill, couponId, onPressSelectUserCoupon }: CouponInfoProps) {
  // The bill decides here, not the rider's choice: `couponId` belongs to a coupon that is merely
  // selected and only changes the word on the tag.
  if (bill?.userCoupon?.id) return <View />;
  return (
    <TrackedButton id={BUTTON_ID.MAIN.GO_TO(LIST)} hitSlop={12} onPress={onPressSelectUserCoupon}>
      <ChangeTag text={couponId ? '變更' : '新增'} />
    </TrackedButton>
  );
}

type CouponOptions = {
  userCoupon: UserCoupon | null | undefined;
  /**
   * Searched for a coupon already applied, and handed on to the coupon list.
   */
  originalBill: object;
  checkoutScreenRoute: CheckoutRoute;
  /**
   * Matters only while no coupon with a name is selected.
   */
  hasUserCouponCanUse?: boolean;
  /** Left out where the coupon is only told of. */
  onNavigate?: ForwardMove;
  /** The rider's coupons can't be read. */
  onRetry?: () => void;
};

/** The coupon, and the way to another one. */
export function getCouponCheckoutField({
  userCoupon,
  originalBill,
  checkoutScreenRoute,
  hasUserCouponCanUse,
  onNavigate,
  onRetry,
}: CouponOptions): CheckoutFieldRow {
  // Comes before everything else: when `onRetry` is given, the selected coupon and `onNavigate`
  // are ignored and the row offers only another try.
  if (onRetry) {
    return {
      title: <CouponFieldTitle couponName="無法讀取優惠券" />,
      info: (
        <TrackedButton id={BUTTON_ID.MAIN.RELOAD} hitSlop={12} onPress={onRetry}>
          <ChangeTag text="再試一次" />
        </TrackedButton>
      ),
    };
  }
  const params: CheckoutCouponListParams = { bill: originalBill, checkoutScreenRoute, currentUserCoupon: userCoupon };
  // The title and the tag share this function, so both open the list with the same bill, route and
  // current coupon.
  const openList = () => onNavigate?.(LIST, params);
  const title = <CouponFieldTitle couponName={userCoupon?.coupon.name} hasUserCouponCanUse={hasUserCouponCanUse} />;
  // The title becomes a button only when there is somewhere to go.
  return {
    title: onNavigate ? (
      <TrackedButton id={BUTTON_ID.MAIN.GO_TO(LIST)} style={styles.tag} onPress={openList}>
        {title}
      </TrackedButton>
    ) : (
      title
    ),
    info: <CouponFieldInfo bill={originalBill} couponId={userCoupon?.coupon.id} onPressSelectUserCoupon={openList} />,
  };
}

/**
 * A cost of 50 gives "- $ 50" and 10 minutes give "- 10 分". No discount, or one of another type,
 * gives an empty text, and the row keeps its title.
 */
function discountText(discount: DiscountInfo | null | undefined) {
  if (discount?.type === 'cost') return `- $ ${discount.discount}`;
  return discount?.type === 'minutes' ? `- ${discount.discount} 分` : '';
}

type DiscountOptions = { userCoupon?: UserCoupon | null; couponDiscount: DiscountInfo | null | undefined };

export const getCouponDiscountField = ({ couponDiscount }: DiscountOptions): CheckoutFieldRow => ({
  title: <CouponDiscountFieldTitle />,
  info: <Text style={styles.deduction}>{discountText(couponDiscount)}</Text>,
});

/**
 * The minus sign is added here, so the cost is passed as a positive number: 30 shows as "- $ 30".
 * Coins can be shown in dollars because one is worth 1元, as the note in the title says.
 */
export const getRavoCoinsCheckoutField = ({ usedRavoCoinCost }: { usedRavoCoinCost: number }): CheckoutFieldRow => ({
  title: <RavoCoinFieldTitle title="咘幣折抵" />,
  info: <Text style={styles.deduction}>{`- $ ${usedRavoCoinCost}`}</Text>,
});

/**
 * Drops the sign of the balance: -25 shows as "$ 25", the amount still to be made up.
 */
export const getInArrearsRavoCoinsField = ({ userPoints }: { userPoints: number }): CheckoutFieldRow => ({
  title: <RavoCoinFieldTitle title="待補咘幣" />,
  info: <Text style={styles.amount}>{`$ ${Math.abs(userPoints)}`}</Text>,
});

type PlanMinutes = Pick<RideBill, 'remainingMinutesBeforeApplied' | 'remainingMinutesToBeAppliedToTotalTime'>;

/** What the ride takes of the plan's minutes. */
export function getRidePlanRemainingMinutesField(bill: PlanMinutes | null | undefined): CheckoutFieldRow {
  // Without a bill, or with one that leaves these fields out, both numbers read 0, so the row can
  // be drawn before a bill is there.
  const { remainingMinutesBeforeApplied = 0, remainingMinutesToBeAppliedToTotalTime = 0 } = bill ?? {};
  return {
    title: (
      <Text style={styles.name}>
        方案時數
        <Text style={styles.note}>{`${NBSP}${NBSP}本期分鐘數 ${remainingMinutesBeforeApplied} 分鐘 `}</Text>
      </Text>
    ),
    info: <Text style={styles.deduction}>{`- ${remainingMinutesToBeAppliedToTotalTime} 分`}</Text>,
  };
}

/**
 * `as const` keeps '500' and 'right' as literal types. Widened to string, they would not fit the
 * text styles that spread this object.
 */
const amount = { ...Typography.caption1, fontWeight: '500', textAlign: 'right' } as const;

/**
 * Title and name may both shrink, which lets a long coupon name be cut instead of pushing the info
 * out of the row.
 */
const styles = StyleSheet.create({
  tag: { alignSelf: 'center', flexShrink: 1 },
  rate: { ...Typography.caption1, flex: 1, textAlign: 'right', alignSelf: 'center' },
  title: { flexDirection: 'row', alignItems: 'center', alignSelf: 'center', flexShrink: 1 },
  name: { ...Typography.caption1, color: Colors.TEXT_BLACK, flexShrink: 1 },
  note: { ...Typography.caption1, color: Colors.TEXT_GRAY },
  deduction: { ...amount, color: Colors.PRIMARY_1 },
  amount: { ...amount, color: Colors.TEXT_BLACK },
});
