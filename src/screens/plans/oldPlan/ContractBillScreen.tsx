/*
 * Lists the bills of the old monthly rents, under a notice that appears when something is unpaid
 * or a ride plan is activated. SubjectGate holds the list back until useOldPlanBills has the
 * bills; Notice then joins them with the running contract and the activated plan from the ride
 * plan store to choose its words. From the notice the rider can go on to pay all open bills, and
 * that checkout takes the place of this screen.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { cardFace } from '@/components/Card';
import { LabelValue } from '@/components/LabelValue';
import { NoData } from '@/components/NoData';
import { PrimaryButton } from '@/components/PrimaryButton';
import ScreenHeader from '@/components/ScreenHeader';
import { SubjectGate } from '@/components/SubjectGate';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames as S } from '@/constants/screenNames';
import { useOldPlanBills } from '@/hooks/plan/useOldPlanBills';
import { useRidePlanStoreWithEffectContract } from '@/hooks/plan/useRidePlanStoreWithEffectContract';
import { useUserRidePlanDuration } from '@/hooks/plan/useUserRidePlanDuration';
import { instantOf } from '@/models/period';
import type { LegacyContractTransaction, OldPlanBills } from '@/models/plan/oldPlanBills';
import type { NoParams } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useGoToMemberInfo } from '@/services/useGoToMemberInfo';
import { Colors } from '@/styles/colors';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { DateClass, type DateInput } from '@/utils/date';
import { billNotice } from './billNotice';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    DEPRECATED_CONTRACT_BILL_LIST_SCREEN: NoParams;
  }
}

/**
 * A date that instantOf can't read becomes an empty text, so that no invalid date is printed.
 */
const YMD = (date: DateInput) => (Number.isNaN(instantOf(date)) ? '' : new DateClass(date).YMD);

function Notice({ all }: OldPlanBills) {
  // The hooks all stand before the early return below, because React needs them called in the same
  // order on every render. That is also why the ids may be undefined when there is no running
  // contract or activated plan.
  const { replace } = useAppNavigation();
  const { runningUserContract: running, activatedUserRidePlan: activated } = useRidePlanStoreWithEffectContract();
  const { userRidePlanStartTime: start, userRidePlanEndTime: end } = useUserRidePlanDuration(
    running?.id,
    activated?.id,
  );
  // Compared with false and not just negated: a bill whose isPaid is undefined doesn't count as
  // unpaid, and Bill shows no failed charge for it either.
  const hasUnpaid = all.some(({ isPaid }) => isPaid === false);
  // One unpaid bill is enough for the notice, so from here on activated may still be missing.
  if (!hasUnpaid && !activated) return null;

  // For hasHourly one hourly plan among the bills is enough, whether it is paid or not.
  const getCalloutContext = () =>
    billNotice({
      hasUnpaid,
      hasHourly: all.some(({ isHourlyRidePlan }) => isHourlyRidePlan),
      running,
      activated,
      period: { start, end },
    });
  const { title, content } = getCalloutContext();
  return (
    <View style={styles.notice}>
      <Text role="heading" style={styles.noticeTitle}>
        {title}
      </Text>
      <Text style={styles.noticeText}>{content}</Text>
      {hasUnpaid && (
        <TrackedButton
          render={PrimaryButton}
          id={BUTTON_ID.MAIN.GO_TO(S.CONTRACT_BILL_CHECKOUT_SCREEN)}
          title="立即付清"
          width="100%"
          height={48}
          onPress={() => replace(S.CONTRACT_BILL_CHECKOUT_SCREEN)}
        />
      )}
    </View>
  );
}

/**
 * The order number and the card digits default to empty texts, so their rows keep their place even
 * without a value.
 */
function Bill({
  name,
  isPaid,
  date,
  ridePlanDuration,
  orderId = '',
  lastFour = '',
  amount,
}: LegacyContractTransaction) {
  // Without a duration both ends are undefined and pass through YMD like any other date.
  const [start, end] = ridePlanDuration ?? [];
  return (
    <View style={styles.bill}>
      <View style={styles.head}>
        <Text role="heading" style={styles.name}>
          {name}
        </Text>
        <Text style={styles.name}>{`NT $ ${amount}`}</Text>
      </View>
      <LabelValue label="方案使用" value={`${YMD(start)} - ${YMD(end)}`} />
      <LabelValue label="扣款日期">
        <Text style={styles.value}>
          {YMD(date)}
          {isPaid === false && <Text style={styles.failed}>{'  扣款失敗'}</Text>}
        </Text>
      </LabelValue>
      <LabelValue label="訂單編號" value={orderId} />
      <LabelValue label="卡號" value={lastFour} />
    </View>
  );
}

/** The bills of the old monthly rents. */
export function ContractBillScreen() {
  // Header and gate both lead to the member page and not one step back: the checkout's back button
  // pushes this screen, so the step before may be the checkout itself.
  const { goToMemberInfo } = useGoToMemberInfo();
  const { bills, onRetry } = useOldPlanBills();
  return (
    <View style={styles.page}>
      <ScreenHeader title="帳單紀錄" goBack={goToMemberInfo} />
      <SubjectGate subject={bills} onRetry={onRetry} goBack={goToMemberInfo}>
        {(known) => (
          <ScrollView contentContainerStyle={styles.list}>
            <Notice {...known} />
            {known.all.length === 0 && <NoData />}
            {known.all.map((bill) => (
              <Bill key={bill.id} {...bill} />
            ))}
          </ScrollView>
        )}
      </SubjectGate>
    </View>
  );
}

/**
 * In list, flexGrow lets a short or empty list fill the height of the page, while a long one still
 * scrolls.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.WHITE },
  list: { flexGrow: 1, paddingBottom: 40 },
  notice: { ...cardFace, gap: 10, margin: 20, padding: 16 },
  noticeTitle: { ...Typography.body, color: Colors.PRIMARY_2, fontWeight: '700' },
  noticeText: { ...Typography.caption1, color: Colors.TEXT_BLACK },
  bill: {
    gap: 8,
    marginHorizontal: SIDE_MARGIN,
    paddingVertical: 16,
    borderBottomWidth: 1,
    borderBottomColor: Colors.LIGHT_GRAY,
  },
  head: { flexDirection: 'row', justifyContent: 'space-between', gap: 12 },
  name: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '700' },
  value: { ...Typography.caption1, color: Colors.TEXT_BLACK, textAlign: 'right' },
  failed: { color: Colors.DARK_ORANGE, fontWeight: '500' },
});
