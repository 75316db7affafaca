/*
 * Shows the plan that is running and the one for the next period as cards. CurrentRidePlan picks
 * the layout: an hourly pass gets a single card, and other cases get the monthly card followed by
 * a section about the next period. The cards take no props; they read the store through the small
 * hooks below and render nothing when their plan is missing, so they can also be used by
 * themselves.
 */
import { Image, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { useRidePlanStoreWithEffectContract } from '@/hooks/plan/useRidePlanStoreWithEffectContract';
import { dateText } from '@/models/dateText';
import type { UserRidePlan } from '@/models/ridePlan';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import planPicture from '@/styles/images/MemberInfo/activated_user_ride_plan.png';
import emptyPlanPicture from '@/styles/images/MemberInfo/activated_user_ride_plan_remaining_minutes_already_empty.png';
import nextPlanPicture from '@/styles/images/MemberInfo/next_user_ride_plan.png';
import whiteArrow from '@/styles/images/navigation_arrow_right_white.png';
import { Typography } from '@/styles/typography';
import { BuyRidePlan } from './BuyRidePlan';
import { PlanCard } from './PlanCard';
import { nextPlanOf, runningPlanName, runningPlanTag, validHours } from './planUsage';

export const BlockTitle = ({ text }: { text: string }) => (
  <Text role="heading" style={styles.title}>
    {text}
  </Text>
);

/**
 * The cards and CurrentRidePlan share these three selectors, so the choice of layout and the
 * cards' content rest on the same fields.
 */
const useActivatedPlan = () => useRidePlanStoreWithEffectContract((state) => state.activatedUserRidePlan);
const useRunningContract = () => useRidePlanStoreWithEffectContract((state) => state.runningUserContract);
const useNextContract = () => useRidePlanStoreWithEffectContract((state) => state.nextRunUserContract);
/**
 * The empty picture is for exactly 0 minutes; with 1 minute left the normal one stays.
 */
const pictureOf = ({ remainingMinutes }: UserRidePlan) => (remainingMinutes === 0 ? emptyPlanPicture : planPicture);

export function MonthlyRidePlan() {
  const { push } = useAppNavigation();
  const plan = useActivatedPlan();
  const userContract = useRunningContract();
  // Has to come after the hooks, because React needs the same hooks to run on each render, with or
  // without a plan.
  if (!plan) return null;

  // Without a running contract in the store, the contract id noted on the plan itself is used, so
  // the list of minutes can still be opened.
  const openMinutes = () =>
    push(ScreenNames.RIDE_PLAN_MINUTES_RECORD_LIST_SCREEN, {
      userContractId: userContract?.id ?? plan.userContractId,
      userRidePlanId: plan.id,
    });
  return (
    <PlanCard
      tag={runningPlanTag(plan, userContract)}
      name={runningPlanName(plan, userContract)}
      caption="本期方案"
      dates={`${dateText(plan.startDate, 'YMD')} - ${dateText(plan.endDate, 'YMD')}`}
      picture={pictureOf(plan)}
    >
      <TrackedButton
        id={BUTTON_ID.MAIN.GO_TO(ScreenNames.RIDE_PLAN_MINUTES_RECORD_LIST_SCREEN)}
        style={styles.bar}
        onPress={openMinutes}
      >
        <View style={styles.minutes}>
          <Text style={styles.barText}>本期剩餘時間</Text>
          <Text style={styles.amount}>{plan.remainingMinutes}</Text>
          <Text style={styles.barText}>分鐘</Text>
        </View>
        <View style={styles.link}>
          <Text style={styles.barText}>查看方案時數</Text>
          <Image source={whiteArrow} style={styles.arrow} />
        </View>
      </TrackedButton>
    </PlanCard>
  );
}

/**
 * Unlike the monthly card it has no tag and no bar with minutes: what counts for a pass is how
 * long it is valid, so validHours supplies the dates.
 */
export function HourlyRidePlanCard() {
  const plan = useActivatedPlan();
  const userContract = useRunningContract();
  if (!plan) return null;
  return (
    <PlanCard
      name={runningPlanName(plan, userContract)}
      caption="有效期限"
      dates={validHours(plan)}
      picture={pictureOf(plan)}
    />
  );
}

/** The plan that is bought for the next period. */
export function NextActivateRidePlan() {
  const next = useNextContract();
  if (!next) return null;
  // Name and start both come from the contract, since the store is asked for no plan here.
  const { name, startDate } = nextPlanOf(next);
  return (
    <PlanCard
      tag={{ text: '已購買', color: Colors.DARK_GREEN }}
      name={name}
      caption="啟用時間"
      dates={startDate}
      picture={nextPlanPicture}
    />
  );
}

export function CurrentRidePlan() {
  // Without a plan this is undefined, which leads to the monthly branch: the first heading then
  // stands with nothing under it, and the section for the next period still appears.
  const isHourly = useActivatedPlan()?.ridePlan.isHourlyRidePlan;
  // Asked here as well as inside the card, because a card that renders nothing could not make way
  // for the offer to change plans.
  const hasNext = !!useNextContract();
  return (
    <View style={styles.block}>
      <BlockTitle text="本期方案" />
      {isHourly ? (
        <HourlyRidePlanCard />
      ) : (
        <>
          <MonthlyRidePlan />
          <BlockTitle text="下期欲變更方案" />
          {hasNext ? (
            <NextActivateRidePlan />
          ) : (
            <BuyRidePlan type="change" title="目前的方案不適合您嗎？" linkText="變更方案" />
          )}
        </>
      )}
    </View>
  );
}

/**
 * The bar may wrap on narrow screens. The link's automatic left margin keeps it at the right edge
 * even when it falls on a line of its own, where space-between alone would put it on the left.
 */
const styles = StyleSheet.create({
  block: { gap: 12 },
  title: { ...Typography.body, color: Colors.PRIMARY_2, fontWeight: '700' },
  bar: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: 8,
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderBottomLeftRadius: 12,
    borderBottomRightRadius: 12,
    backgroundColor: Colors.PRIMARY_2,
  },
  minutes: { flexDirection: 'row', alignItems: 'baseline', gap: 4 },
  amount: { ...Typography.title, color: Colors.WHITE, fontWeight: '700' },
  barText: { ...Typography.caption2, color: Colors.WHITE },
  link: { flexDirection: 'row', alignItems: 'center', marginLeft: 'auto' },
  arrow: { width: 20, height: 20 },
});
