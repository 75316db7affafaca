/*
 * Draws the dialogs that tell a rider of something owed or unfinished: a suspension, a failed plan
 * payment, an unpaid ride or a ride not yet checked out. For suspensions, contracts and unpaid
 * rides, the functions of debtRows.ts pick wording, button and target screen from the account
 * records, and the components turn presses into calls of the host's callbacks. When no account can
 * be named, contract and ride debts fall back to a general hint, while a suspension keeps a
 * general notice.
 */
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { ScreenNames } from '@/constants/screenNames';
import type {
  AllAccountScooterRide,
  AllAccountSuspendStatus,
  AllAccountUserContract,
  AllAccountVehicleRide,
} from '@/models/records/account';
import type { PlainScreenName } from '@/navigation/screenParams';
import { captureMessageToSentry } from '@/utils/crashReport';
import { BasicModal } from '../BasicModal';
import { ModalText } from '../ModalText';
import { TwoOptionsModal } from '../TwoOptionsModal';
import { ConfirmModal } from './ConfirmModal';
import * as Category from './categories';
import {
  contractDebtNotice,
  type DebtNotice,
  getCurrentPenalty,
  rideDebtNotice,
  suspensionNotice,
  type When,
} from './debtRows';
import { GoToHelpCenterText } from './GoToHelpCenterText';
import { HintTwoOptionsModal } from './HintTwoOptionsModal';
import type { HintActions } from './hintRows';
import { runSteps } from './steps';

type Common = { visible: boolean; onNavigate: (screen: PlainScreenName) => void; onClose: () => void };

/** The rider was refused, but no account is to blame. */
function useReport(isNothing: boolean, message: string, value: unknown) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each time that there is nothing to show
  useEffect(() => {
    // A report goes out when `isNothing` turns true, or is true on the first render. If `value`
    // were a dependency, a reloaded record, being a new object, would send the same report again.
    if (!isNothing) return;
    captureMessageToSentry(message, (scope) => scope.setContext('errorInfo', { value: JSON.stringify(value) }));
  }, [isNothing]);
}

/**
 * Has a single button, and `onConfirm` falls back to `onClose` when undefined, so a notice without
 * a target can still be dismissed.
 */
function Notice({
  type,
  text,
  button,
  target,
  height,
  visible,
  onNavigate,
  onClose,
  onConfirm = onClose,
}: Common & DebtNotice & { type: string; onConfirm?: () => void }) {
  return (
    <ConfirmModal
      type={type}
      visible={visible}
      noticeContent={<ModalText content={text} customStyles={styles.text} />}
      buttonContent={button}
      customModalHeight={height}
      onPress={() => {
        // Without a target, `onConfirm` alone runs, so a host that passes its own has to close the
        // dialog in it. With a target, `onConfirm` is ignored: the notice navigates, then closes.
        if (!target) return onConfirm();
        onNavigate(target);
        onClose();
      }}
    />
  );
}

export type AccountSuspendModalProps = Common & {
  /** In place of `onClose`, where the notice leads nowhere by itself. */
  onConfirm?: () => void;
  when?: When;
  currentLoginEmail: string;
  suspendStatus?: AllAccountSuspendStatus | null;
};

export function AccountSuspendModal({
  when = 'rent',
  currentLoginEmail,
  suspendStatus,
  ...common
}: AccountSuspendModalProps) {
  const notice = suspensionNotice(suspendStatus, currentLoginEmail, when);
  // Tests for a missing penalty, not a missing fine: a suspension that only has to be waited out
  // is an ordinary case and isn't reported.
  useReport(common.visible && !getCurrentPenalty(suspendStatus), 'Suspended Unhandled error', suspendStatus);
  return <Notice type={Category.ACCOUNT_SUSPEND_MODAL} {...notice} {...common} />;
}

/** Of the hints that tell of a debt when no account is known to have it. */
type WaysOn = Pick<HintActions, 'onReportQuestion' | 'onReportQuestionRentalLog' | 'onGoToHelpCenter'>;

/**
 * The contract notice itself uses none of these ways on; they are required because the hint shown
 * in its place does.
 */
export type UnpaidUserContractModalProps = Common &
  WaysOn & {
    when?: When;
    currentLoginEmail: string;
    hasUnpaidUserContract?: AllAccountUserContract | null;
  };

export function UnpaidUserContractModal({
  when = 'rent',
  currentLoginEmail,
  hasUnpaidUserContract,
  ...actions
}: UnpaidUserContractModalProps) {
  const notice = contractDebtNotice(hasUnpaidUserContract, currentLoginEmail, when);
  // `actions` still holds `visible`, so the hint appears and disappears just as the notice would.
  if (!notice) return <HintTwoOptionsModal type="HAS_UNPAID_USER_CONTRACT" {...actions} />;
  return <Notice type={Category.UNPAID_USER_CONTRACT_MODAL} {...notice} {...actions} />;
}

/**
 * Shared by two sentences: the ride text puts 的騎乘紀錄 between these parts, the plan text joins them
 * directly.
 */
const UNFINISHED = '尚未完成還車流程';
const EFFECT = '，可能會影響騎車權益，請前往帳單紀錄結帳';

export function UnCheckoutRideModal(props: Common) {
  const notice = {
    text: `目前有${UNFINISHED}的騎乘紀錄${EFFECT}`,
    button: '前往帳單紀錄',
    target: ScreenNames.HISTORY_RECORD_SCREEN,
    height: 400,
  };
  return <Notice type={Category.UN_CHECKOUT_RIDE_MODAL} {...notice} {...props} />;
}

export function UnCheckoutRidePlanMinutesModal({ visible, onNavigate, onClose }: Common) {
  return (
    <BasicModal
      type={Category.UN_CHECKOUT_RIDE_PLAN_MINUTES_MODAL}
      visible={visible}
      noticeContent={<ModalText content={`目前有方案騎乘${UNFINISHED}${EFFECT}`} customStyles={styles.text} />}
      buttonContent="前往帳單紀錄"
      onPress={() => {
        onNavigate(ScreenNames.HISTORY_RECORD_SCREEN);
        onClose();
      }}
    />
  );
}

export type UnpaidRideBillModalProps = Common &
  WaysOn & {
    currentLoginEmail: string;
    hasUnpaidScooterRide?: AllAccountScooterRide | null;
    hasUnpaidVehicleRide?: AllAccountVehicleRide | null;
  };

export function UnpaidRideBillModal({
  visible,
  currentLoginEmail,
  hasUnpaidScooterRide,
  hasUnpaidVehicleRide,
  ...actions
}: UnpaidRideBillModalProps) {
  const notice = rideDebtNotice(hasUnpaidScooterRide, hasUnpaidVehicleRide, currentLoginEmail);
  // Has to stay above the early return: React needs the same hooks on each render, whether or not
  // there is a notice.
  useReport(visible && !notice, 'UnpaidScooterRide Unhandled error', hasUnpaidScooterRide);
  if (!notice) return <HintTwoOptionsModal type="HAS_UNPAID_RIDE" visible={visible} {...actions} />;
  // `link` is a bare action name, so it is wrapped in an array for `runSteps`. It needs no closing
  // step, because GoToHelpCenterText calls `onClose` after it; the steps of the two buttons name
  // `onClose` themselves. The lines serve as React keys and so must differ from each other.
  const { lines, help, link, main, second, height } = notice;
  return (
    <TwoOptionsModal
      type={Category.UNPAID_RIDE_BILL_MODAL}
      visible={visible}
      contentAlign="center"
      noticeContent={
        <>
          {lines.map((line, index) => (
            <ModalText key={line} content={line} customStyles={index === 0 && styles.first} />
          ))}
          <GoToHelpCenterText
            situationDescText={help}
            onGoToHelpCenter={() => runSteps([link], actions)}
            onClose={actions.onClose}
          />
        </>
      }
      customModalHeight={height}
      primaryButtonContent={main.text}
      onPrimaryButtonPress={() => runSteps(main.steps, actions)}
      secondButtonContent={second.text}
      onSecondButtonPress={() => runSteps(second.steps, actions)}
    />
  );
}

const styles = StyleSheet.create({
  text: { fontWeight: '500', marginBottom: 34 },
  first: { marginTop: 30 },
});
