/*
 * Shows the next period as a card. useNextPeriodFacts brings the next contract, the running one
 * and the pause; getNextRunContractInfo turns these and the last contract into a name, a button,
 * detail rows and perhaps a callout, which the block then draws. The coupon row loads the rider's
 * coupons itself, and the coupon callout waits until useHasCouponFor has an answer.
 */
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Card } from '@/components/Card';
import { LabelValue, ValueButton } from '@/components/LabelValue';
import { LoadFailed } from '@/components/LoadFailed';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { FAQ_LINK } from '@/constants/app';
import { ScreenNames } from '@/constants/screenNames';
import { getNextRunContractInfo, type NextContractInfo } from '@/hooks/plan/nextContractInfo';
import { useNextPeriodFacts } from '@/hooks/plan/useNextPeriodFacts';
import { useUserContracts, useUserCoupons } from '@/hooks/queries/userQueryHooks';
import { useCheckoutUserCoupon } from '@/hooks/useCheckoutUserCoupon';
import { CONTRACT_PAYMENT_TYPE, contractPaymentInfoFactory } from '@/models/plan/contractPaymentInfo';
import type { NextRunUserContract } from '@/models/plan/nextRunUserContract';
import { UserContractsFactory } from '@/models/userContract';
import { UserCoupon } from '@/models/userCoupon';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { openAddress } from '@/platform/links';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';

type CouponRowProps = { next: NextRunUserContract; userCouponId: number | null; buttonId: string };

/** The coupon that the renewal will use. */
function CouponRow({ next, userCouponId, buttonId }: CouponRowProps) {
  const { replace } = useAppNavigation();
  const { data: userCoupons, isKnown, isFetching, refetch } = useUserCoupons();
  // Stays undefined when no coupon is set, and also when the set id is not among the rider's
  // coupons. In that second case the label below is empty, but the button still offers a change.
  const record = userCouponId ? userCoupons.find(({ id }) => id === userCouponId) : undefined;

  // Whoever changed the coupon now would begin with another one.
  if (!isKnown) {
    // With nothing known and no request running, the load has ended without data, so the row
    // offers a retry.
    return isFetching ? (
      <LabelValue label="讀取中..." />
    ) : (
      <LoadFailed fit="row" what="優惠券" onRetry={() => void refetch()} />
    );
  }
  const choose = () =>
    replace(ScreenNames.APPLY_COUPON_TO_AUTO_RENEW_CONTRACT_SCREEN, {
      contractId: next.contract?.id,
      ridePlanId: next.ridePlan?.id,
      userCoupon: record && new UserCoupon(record),
    });
  return (
    <LabelValue label={userCouponId ? (record?.coupon?.name ?? '') : '下期方案優惠'}>
      <ValueButton text={userCouponId ? '變更' : '前往套用'} id={buttonId} onPress={choose} />
    </LabelValue>
  );
}

/** Whether one of the rider's coupons fits the next period. Undefined until that is known. */
function useHasCouponFor(next: NextRunUserContract | null) {
  // Without a next contract both are undefined and the bill is null. The hooks below still run, as
  // React needs them to at each render.
  const { contract, ridePlan } = next ?? {};
  // The memo keeps the same bill object while contract and plan stay the same, so
  // useCheckoutUserCoupon is not handed a new one at each render.
  const bill = useMemo(() => {
    // Contracts that are paid in some other way take no coupons.
    const isPayable = Object.values<unknown>(CONTRACT_PAYMENT_TYPE).includes(contract?.paymentType);
    return contract && ridePlan && isPayable ? contractPaymentInfoFactory(contract, ridePlan) : null;
  }, [contract, ridePlan]);
  const { hasUserCouponCanUse, isLoading, onRetry } = useCheckoutUserCoupon({ bill });
  // A check that is running or has failed gives undefined and not false; otherwise the callout
  // would tell the rider that no coupon fits before anyone knows.
  return isLoading || onRetry ? undefined : hasUserCouponCanUse;
}

type CalloutProps = { calloutText: NonNullable<NextContractInfo['calloutText']>; hasCoupon: boolean };

function Callout({ calloutText, hasCoupon }: CalloutProps) {
  const couponText = hasCoupon
    ? '有一個方案優惠可使用，記得在期限內套用優惠！'
    : '無下期方案可用優惠，請確認優惠適用範圍或變更方案';
  // 'COUPON' is a marker whose text depends on hasCoupon and which gets no link. Other callouts
  // bring their own text, and a hasLink of their own overrides the false because it is spread
  // after it.
  const { text, hasLink } = calloutText === 'COUPON' ? { text: couponText } : { hasLink: false, ...calloutText };
  return (
    <View style={styles.callout}>
      <Text style={styles.calloutText}>{text}</Text>
      {hasLink && (
        <TrackedButton
          id={BUTTON_ID.MAIN.OPEN(FAQ_LINK.AUTO_RENEW_CONTRACT)}
          hitSlop={12}
          // A phone without a browser stays where it is.
          onPress={() => void openAddress(FAQ_LINK.AUTO_RENEW_CONTRACT).catch(() => {})}
        >
          <Text style={[styles.calloutText, styles.link]}>{'進一步了解 >'}</Text>
        </TrackedButton>
      )}
    </View>
  );
}

/** The next period: its plan, when it is charged, when it starts and with which coupon. */
export function NextContractBlock() {
  const { replace } = useAppNavigation();
  const { facts, onRetry } = useNextPeriodFacts();
  const { data: userContracts } = useUserContracts();
  // Called before the early return below, so that the order of hooks stays the same while the
  // facts are loading; null stands for no next contract.
  const hasCoupon = useHasCouponFor(facts?.next ?? null);

  if (!facts) {
    return (
      <Card title="下期方案">
        {onRetry ? (
          <LoadFailed fit="row" what="方案資訊" onRetry={onRetry} />
        ) : (
          <Text style={styles.loading}>讀取中...</Text>
        )}
      </Card>
    );
  }

  const { next, running, pause: pausing } = facts;
  // Just the last record is turned into a contract. For an empty list slice(-1) is empty too, and
  // last is undefined.
  const last = UserContractsFactory.createUserContracts(userContracts.slice(-1))[0];
  const info = getNextRunContractInfo({ next, running, last, pausing });
  const { contractName, buttonText, goTo, details, calloutText } = info;
  // The button beside the name, the coupon row and the buttons without an action share this id.
  const buttonId = BUTTON_ID.MAIN.GO_TO(goTo);
  return (
    <Card title="下期方案">
      <View style={styles.nameRow}>
        <Text style={styles.name}>{contractName}</Text>
        <ValueButton text={buttonText} id={buttonId} onPress={goTo && (() => replace(goTo))} />
      </View>
      {details.map((row) => {
        // Rows are told apart by the field they carry: a coupon, a value, or else an inertText.
        // The coupon row needs the next contract for its target screen and is left out without
        // one.
        if ('coupon' in row) {
          return next && <CouponRow key="coupon" next={next} userCouponId={row.coupon.id} buttonId={buttonId} />;
        }
        // The label doubles as the key, so two rows of one list must not have the same label.
        if ('value' in row) return <LabelValue key={row.label} {...row} />;
        // What remains is a row whose button has no onPress and just states why nothing can be
        // done.
        return (
          <LabelValue key={row.label} label={row.label}>
            <ValueButton text={row.inertText} id={buttonId} />
          </LabelValue>
        );
      })}
      {calloutText && (calloutText !== 'COUPON' || hasCoupon !== undefined) && (
        <Callout calloutText={calloutText} hasCoupon={!!hasCoupon} />
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  loading: { ...Typography.caption1, color: Colors.TEXT_GRAY_1 },
  nameRow: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 16 },
  name: { ...Typography.text, flex: 1, color: Colors.TEXT_BLACK, fontWeight: '500' },
  callout: { padding: 12, gap: 4, borderRadius: 8, backgroundColor: Colors.LIGHT_GREEN_6 },
  calloutText: { ...Typography.caption1, color: Colors.PRIMARY_2 },
  link: { textDecorationLine: 'underline' },
});
