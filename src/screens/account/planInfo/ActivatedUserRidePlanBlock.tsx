/*
 * Shows the running plan as a card: its name, its dates and, for a monthly plan, the state of a
 * refund. The block draws nothing while the plan state has no userRidePlan. The refund hook is
 * called before that check, because React needs the same hooks in the same order at each render,
 * and its result is spread into RefundRow.
 */
import { BUTTON_ID } from '@/components/buttonId';
import { Card } from '@/components/Card';
import { LabelValue, ValueButton } from '@/components/LabelValue';
import { LoadFailed } from '@/components/LoadFailed';
import { ScreenNames } from '@/constants/screenNames';
import { usePlanState } from '@/hooks/plan/usePlanState';
import { useUserContractRefundable } from '@/hooks/plan/useUserContractRefundable';
import { Contract } from '@/models/contract';
import { dateText } from '@/models/dateText';
import { getRefundableState } from '@/models/plan/refundability';
import type { UserRidePlan } from '@/models/ridePlan';
import type { UserContract } from '@/models/userContract';
import { useAppNavigation } from '@/navigation/useAppNavigation';

const REFUND_BUTTON_ID = BUTTON_ID.MAIN.GO_TO(ScreenNames.TERMINATION_CONTRACT_SURVEY_SCREEN);

/**
 * An hourly pass gives its day once, as in '2024/03/15 09:00 - 13:00', and the end shows hours
 * alone. Other plans give both days, even when they are the same.
 */
export function usageDates({ startDate, endDate, ridePlan }: UserRidePlan) {
  return ridePlan.isHourlyRidePlan
    ? `${dateText(startDate, 'YMDHm')} - ${dateText(endDate, 'Hm')}`
    : `${dateText(startDate, 'YMD')} - ${dateText(endDate, 'YMD')}`;
}

type Refundable = ReturnType<typeof useUserContractRefundable>;

function RefundRow({ userContract, isRefundable, onRetry }: Refundable & { userContract: UserContract }) {
  const { replace } = useAppNavigation();
  // The order matters: a failed load offers its retry first, then a value that is not yet a
  // boolean reads as loading, and just a real true or false reaches getRefundableState.
  if (onRetry) return <LoadFailed fit="row" what="騎乘紀錄" onRetry={onRetry} />;
  if (typeof isRefundable !== 'boolean') return <LabelValue label="申請退款" value="讀取中..." />;
  const state = getRefundableState(isRefundable, userContract.createdAt);
  return (
    <LabelValue label="申請退款">
      {state === 'REFUNDABLE' ? (
        <ValueButton
          text="申請"
          id={REFUND_BUTTON_ID}
          onPress={() => replace(ScreenNames.TERMINATION_CONTRACT_SURVEY_SCREEN, { refundUserContract: true })}
        />
      ) : (
        <ValueButton text={state === 'EXPIRED' ? '退款時間已到期' : '租借過無法申請'} id={REFUND_BUTTON_ID} />
      )}
    </LabelValue>
  );
}

/** The current period. */
export function ActivatedUserRidePlanBlock() {
  const plan = usePlanState();
  // Reloads the rider's rides, for every kind of plan.
  const refundable = useUserContractRefundable();
  if (!('userRidePlan' in plan)) return null;

  const { userRidePlan, userContract } = plan;
  const { installments, nickname } = userContract.contract;
  return (
    <Card title="本期方案">
      <LabelValue
        label="目前方案"
        value={Contract.getShowName(userRidePlan.ridePlan, installments, nickname, { suffixText: '方案' })}
      />
      <LabelValue label="使用日期" value={usageDates(userRidePlan)} />
      {userRidePlan.ridePlan.isMonthlyRidePlan && <RefundRow userContract={userContract} {...refundable} />}
    </Card>
  );
}
