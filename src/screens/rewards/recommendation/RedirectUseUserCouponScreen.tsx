/*
 * Offers one recommended coupon, or sends the rider to the dashboard when there is none to offer.
 * The screen component waits for the recommendation, the plans and the state of the rider's own
 * plan, and renders nothing until they have settled. Only then does it mount Invitation, which
 * gets a coupon and a config that are known to be present. Invitation reads a clock that ticks
 * each second, derives the countdown and the minutes ridden in the last seven days, and hands the
 * id of the nearest monthly plan to the purchase button.
 */
import { useEffect, useMemo, useState } from 'react';
import { Image, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { PageFooter } from '@/components/PageFooter';
import { PrimaryButton } from '@/components/PrimaryButton';
import { HEADER_MARGIN_TOP } from '@/components/ScreenHeader';
import { SecondButton } from '@/components/SecondButton';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { usePlanState } from '@/hooks/plan/usePlanState';
import { usePlanContracts } from '@/hooks/queries/queryHooks';
import { instantOf } from '@/models/period';
import type { UserCoupon } from '@/models/userCoupon';
import { tenfold } from '@/models/userCoupons';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useRecommendUseUserCoupon } from '@/screens/checkout/kinds/useRecommendUseUserCoupon';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import picture from '@/styles/images/Coupon/redirect_use_user_coupon.png';
import { Typography } from '@/styles/typography';
import { convertMillisecondsToTimeUnit } from '@/utils/timeUnits';
import { billedRidesOf, minutesOfLastWeek, recommendedPlan } from './recommendedPlan';

const HOME = ScreenNames.DASHBOARD_SCREEN;
const BUTTON = BUTTON_ID.MAIN.GO_TO(HOME);
/** A minute on a scooter saves two on foot. */
const SAVED_BY_MINUTE = 2;

function useClock() {
  // Date.now is passed, not called, so React calls it for the first render only.
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), 1000);
    return () => clearInterval(timer);
  }, []);
  return now;
}

/**
 * `left` is in milliseconds: 3,723,000 is shown as 01：02：03. It drops below zero once the end has
 * passed, and the test expects 00：00：00 from then on.
 */
function Countdown({ left }: { left: number }) {
  const { hours, minutes, seconds } = convertMillisecondsToTimeUnit(left);
  // The remainders keep minutes and seconds below 60. Hours are not reduced here, and padStart
  // leaves a figure of three digits as it is.
  const figures = [hours, minutes % 60, seconds % 60].map((figure) => String(figure).padStart(2, '0'));
  return (
    <View style={styles.countdown}>
      <Text style={styles.text}>優惠倒數</Text>
      <View accessible role="timer" accessibilityLabel={figures.join('：')} style={styles.figures}>
        {figures.map((figure, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: hours, minutes and seconds keep their places
          <View key={index} style={styles.figures}>
            {index > 0 && <Text style={styles.colon}>：</Text>}
            <View style={styles.box}>
              <Text style={styles.figure}>{figure}</Text>
            </View>
          </View>
        ))}
      </View>
    </View>
  );
}

type Recommendation = ReturnType<typeof useRecommendUseUserCoupon>;
/**
 * Leaves out the config whose id is null, so that Invitation can use the discount key and the
 * functions without a check.
 */
type Config = Extract<ReturnType<Recommendation['getTargetCouponConfig']>, { id: number }>;
type Props = { userCoupon: UserCoupon; config: Config; plans: Parameters<typeof recommendedPlan>[0] };

/** The clock ticks here, and leaves the choice of the coupon alone: one that ends before the rider's eyes stays. */
function Invitation({ userCoupon, config, plans }: Props) {
  const { width } = useWindowDimensions();
  const { replace } = useAppNavigation();
  const now = useClock();
  const rentalLogs = useUserStore(({ user }) => user.rentalLogs);
  const rides = useMemo(() => billedRidesOf(rentalLogs), [rentalLogs]);
  // Summed at each tick, because a ride can leave the seven-day window while the screen is open.
  // The sum is a plain number, so the plan below is chosen again only when the sum or the list of
  // plans changes.
  const minutes = minutesOfLastWeek(rides, now);
  const plan = useMemo(() => recommendedPlan(plans, minutes), [plans, minutes]);
  const { coupon, usableEnd } = userCoupon;
  // NaN for a coupon without an end, which is what hides the countdown below.
  const endsAt = instantOf(usableEnd);
  // The text for contractFirstMonthDiscount needs the minutes of a plan, so without a plan the
  // sentence is left out. For other discount keys it stays, plan or not.
  const hasReason = config.discountKey !== 'contractFirstMonthDiscount' || plan !== undefined;

  return (
    <View style={styles.page}>
      <ScrollView contentContainerStyle={styles.content}>
        <View>
          <Text role="heading" style={styles.title}>
            享受更多騎乘
          </Text>
          <Text style={styles.offer}>
            {`立即套用${config.discountTarget}`}
            <Text style={styles.highlight}>{` ${tenfold(coupon.discountObject[config.discountKey])} 折優惠`}</Text>
          </Text>
        </View>
        <Image source={picture} style={styles.picture} />
        {!Number.isNaN(endsAt) && <Countdown left={endsAt - now} />}
        <Text style={styles.text}>
          恭喜！過去 7 天您已經透過 ravo 省下了
          <Text style={styles.highlight}>{` ${minutes * SAVED_BY_MINUTE} 分鐘`}</Text>
          的交通時間。
          {hasReason && (
            <>
              {`\n現在透過「${coupon.name}」優惠券`}
              {config.getRecommendText(plan?.planMinutes)}
            </>
          )}
        </Text>
        <Text style={styles.note}>＊購買時將會自動套用優惠券</Text>
      </ScrollView>
      <PageFooter>
        <TrackedButton
          render={PrimaryButton}
          id={BUTTON}
          title="前往購買"
          width={width - 40}
          onPress={() => config.handleRedirectScreen(replace, plan?.id)}
        />
        <TrackedButton
          render={SecondButton}
          id={BUTTON}
          title="不購買，返回首頁"
          width={width - 40}
          onPress={() => replace(HOME)}
        />
      </PageFooter>
    </View>
  );
}

/** After a ride: a coupon that the rider holds, and what it would be good for. */
export function RedirectUseUserCouponScreen() {
  const { replace } = useAppNavigation();
  const recommendation = useRecommendUseUserCoupon({ recommendReasonHighLightTextStyle: styles.highlight });
  const { data: plans, isFetching } = usePlanContracts();
  // Which coupon suits the rider depends on the plan.
  const { kind: plan } = usePlanState();

  // 'UNKNOWN' counts as loading, since the choice of the coupon may still change. 'FAILED' is a
  // final answer and is dealt with in isPointless.
  const isLoading = recommendation.isLoading || isFetching || plan === 'UNKNOWN';
  const userCoupon = recommendation.recommendUseUserCoupon;
  const config = recommendation.getTargetCouponConfig();
  // Can't be true while loading, so a coupon that has yet to arrive sends no one away.
  const isPointless = !isLoading && (plan === 'FAILED' || !userCoupon || config.id === null);
  // This component returns null while it waits, so the sign of loading is left to this hook.
  useLoadingWhile(isLoading);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => {
    // The effect depends on isPointless alone: a later render, or a new `replace` function, does
    // not navigate a second time.
    if (isPointless) replace(HOME);
  }, [isPointless]);

  // isPointless already covers the last two tests. They stand here so that TypeScript narrows
  // userCoupon and config to what the props below accept.
  if (isLoading || isPointless || !userCoupon || config.id === null) return null;
  return <Invitation userCoupon={userCoupon} config={config} plans={plans} />;
}

const styles = StyleSheet.create({
  page: { flex: 1, paddingTop: HEADER_MARGIN_TOP, backgroundColor: Colors.WHITE },
  content: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: 20, padding: 20 },
  title: { ...Typography.title1, color: Colors.PRIMARY_2, fontWeight: '700', textAlign: 'center' },
  offer: { ...Typography.headline, color: Colors.PRIMARY_2, fontWeight: '500', textAlign: 'center' },
  highlight: { color: Colors.LIGHT_ORANGE, fontWeight: '700' },
  picture: { width: 148, height: 115 },
  countdown: { alignItems: 'center', gap: 8 },
  figures: { flexDirection: 'row', alignItems: 'center' },
  box: { minWidth: 48, alignItems: 'center', padding: 8, borderRadius: 8, backgroundColor: Colors.LIGHT_GREEN_6 },
  figure: { ...Typography.title2, color: Colors.PRIMARY_2, fontWeight: '700' },
  colon: { ...Typography.title2, color: Colors.PRIMARY_2 },
  text: { ...Typography.text, color: Colors.TEXT_BLACK, textAlign: 'center' },
  note: { ...Typography.caption1, color: Colors.TEXT_GRAY_1 },
});
