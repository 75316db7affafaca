/*
 * Lets a rider on an old monthly rent terminate the plan, stop its renewal or apply for a refund,
 * as far as the contract allows. Once usePlanState knows the plan, managedPlanOf makes one object
 * of the ride plan store, and that object is handed down to the blocks and their buttons. A single
 * installment contract gets termination and the seven day refund; the others get termination and,
 * while the contract is active, the end of renewal.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { ValueButton } from '@/components/LabelValue';
import { SubjectGate } from '@/components/SubjectGate';
import { Text } from '@/components/Text';
import { usePlanState } from '@/hooks/plan/usePlanState';
import { useRidePlanStoreWithEffectContract } from '@/hooks/plan/useRidePlanStoreWithEffectContract';
import { useUserContractRefundable } from '@/hooks/plan/useUserContractRefundable';
import { isKnownPlan } from '@/models/plan/planState';
import type { NoParams } from '@/navigation/screenParams';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { CancelAutoRenewContractButton, NotEligible, TerminateContractButton } from './manageButtons';
import { type ManagedPlan, managedPlanOf, renewalText, terminationBlock } from './managedPlan';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    MANAGE_PLAN_QUALIFICATION_SCREEN: NoParams;
  }
}

type BlockProps = { title: string; button: ReactNode; description: string | readonly string[] };

/**
 * Wrapping and flattening makes a list of either form: 'a' becomes ['a'], and ['a', 'b'] stays as
 * it is. A paragraph is its own key, so the texts within one block have to differ.
 */
const ManagePlanQualificationActionContainer = ({ title, button, description }: BlockProps) => (
  <View style={styles.block}>
    <View style={styles.row}>
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
      {button}
    </View>
    {[description].flat().map((paragraph) => (
      <Text key={paragraph} style={styles.description}>
        {paragraph}
      </Text>
    ))}
  </View>
);

type Props = { plan: ManagedPlan };

function TerminateContract({ plan }: Props) {
  // Text and endsRenewalOnly come from the same call, so the words fit the button beside them.
  // When only the renewal ends, the cancel button is used, but under the labels of a termination.
  const { title, description, endsRenewalOnly } = terminationBlock(plan);
  const button = endsRenewalOnly ? (
    <CancelAutoRenewContractButton plan={plan} cancelText="立即終止" canceledText="已終止" />
  ) : (
    <TerminateContractButton plan={plan} />
  );
  return <ManagePlanQualificationActionContainer title={title} button={button} description={description} />;
}

function ContractRefundButton({ plan }: Props) {
  const { isRefundable, onRetry } = useUserContractRefundable();
  // Looked at before the answer itself, since below this line a missing boolean is taken to mean
  // that the query is still under way. In the other order a failure without an answer would show
  // the loading text and no way to retry.
  if (onRetry) return <ValueButton text="再試一次" id={BUTTON_ID.MAIN.RELOAD} onPress={onRetry} />;
  if (typeof isRefundable !== 'boolean') return <NotEligible text="讀取中..." />;
  if (!isRefundable) return <NotEligible text="不符合" />;
  // The refund goes through the same button as a plain termination. The flag isRefundUserContract
  // tells the two apart, and the labels speak of an application.
  return <TerminateContractButton plan={plan} isRefundUserContract terminateText="提交申請" terminatedText="已通過" />;
}

const SingleInstallmentContract = ({ plan }: Props) => (
  <>
    <TerminateContract plan={plan} />
    <ManagePlanQualificationActionContainer
      title="申請七日退訂"
      button={<ContractRefundButton plan={plan} />}
      description="7天內如無任何騎乘紀錄，將可獲得一次性特許全額退款，但須支付5%手續費。"
    />
  </>
);

/**
 * The first block depends on running.isActive, the termination block is there either way. When
 * terminationBlock sets endsRenewalOnly, both blocks hold a button that cancels the renewal.
 */
const MultipleInstallmentsContract = ({ plan }: Props) => (
  <>
    {plan.running.isActive && (
      <ManagePlanQualificationActionContainer
        title="終止自動續約"
        button={<CancelAutoRenewContractButton plan={plan} />}
        description={renewalText(plan)}
      />
    )}
    <TerminateContract plan={plan} />
  </>
);

/** What a rider on one of the old monthly rents can do about it. */
export function ManagePlanQualificationScreen() {
  const planState = usePlanState();
  const store = useRidePlanStoreWithEffectContract();
  // The store is read on each render, but managedPlanOf runs only after this holds. Before that
  // the subject is undefined, and a retry is offered only for a plan state that FAILED.
  const isKnown = isKnownPlan(planState);
  return (
    <SubjectGate
      subject={isKnown ? managedPlanOf(store) : undefined}
      onRetry={planState.kind === 'FAILED' && planState.reload}
    >
      {(plan) => (
        <ScrollView style={styles.page} contentContainerStyle={styles.column}>
          {plan.running.isSingleInstallmentContract ? (
            <SingleInstallmentContract plan={plan} />
          ) : (
            <MultipleInstallmentsContract plan={plan} />
          )}
        </ScrollView>
      )}
    </SubjectGate>
  );
}

/**
 * In title, flexShrink makes a long title wrap instead of pushing the button out of its row.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.WHITE },
  column: { gap: 28, paddingHorizontal: 24, paddingTop: 32, paddingBottom: 40 },
  block: { gap: 12 },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 16 },
  title: { ...Typography.text, flexShrink: 1, color: Colors.PRIMARY_2, fontWeight: '700' },
  description: { ...Typography.caption1, color: Colors.TEXT_GRAY_1 },
});
