/*
 * Builds samples of the dialogs, each a name, a group and a function that renders it. Hints and
 * warnings are made by walking their lists of kinds, so a new kind gets its sample without a
 * change here; debts are combined by hand from whose debt it is, what the rider was doing and
 * which bill is open. The callbacks do nothing, as the samples are there to be looked at.
 */
import { HintType } from '@/constants/hints';
import { BasicWarningType, WarningType } from '@/constants/warnings';
import type { Sample } from '../gallery/sample';
import { InternalErrorModal } from './ApiErrorReminder';
import { BasicWarningModal } from './BasicWarningModal';
import {
  AccountSuspendModal,
  UnCheckoutRideModal,
  UnCheckoutRidePlanMinutesModal,
  UnpaidRideBillModal,
  UnpaidUserContractModal,
} from './DebtNoticeModal';
import { HintTwoOptionsModal } from './HintTwoOptionsModal';
import type { HintActions, ShownHint } from './hintRows';
import { WarningConfirmModal } from './WarningConfirmModal';

const nothing = () => {};
const common = {
  ...{ visible: true, onNavigate: nothing, onClose: nothing },
  ...{ onReportQuestion: nothing, onReportQuestionRentalLog: nothing, onGoToHelpCenter: nothing },
};
/** Only what changes the picture: with a way to close there is an icon for it. */
const silent = { onClose: nothing } as HintActions;
/**
 * Given to the debt notices as the signed-in address; whether a debt carries this one or `OTHER`
 * decides which wording is drawn.
 */
const MINE = 'me@example.com';
/** As long as addresses get. */
const OTHER = 'a.rather.long.address.of.another.account@students.example.edu.tw';

/**
 * A fine of 0 gives the picture of a suspension with nothing to pay.
 */
const penalty = (email: string, fine: number) => ({
  isSuspended: true,
  suspended: [{ accountId: 1, email, fine, endTime: '2026-12-31' }],
});
const contractDebt = (email: string) => ({
  hasUnpaidUserContractActivate: true,
  datas: [{ account: { id: 1, email }, hasUnpaidUserContractActivate: true }],
});
/**
 * The contract id and the deprecated plan together make this a bill of an old plan; `details` is a
 * JSON string within the JSON.
 */
const OLD_PLAN_BILL = JSON.stringify({ userContractId: 4, ridePlan: { details: '{"deprecated":true}' } });
const rideDebt = (email: string, bill: string) => ({
  hasUnpaidScooterRide: true,
  datas: [{ account: { id: 1, email }, hasUnpaidScooterRide: true, earliestUnpaidRentalLog: { bill } as never }],
});

/**
 * The left-out type has no row, so `hintRow` would throw for it. The type guard tells the compiler
 * the same.
 */
const hints = Object.values(HintType)
  .filter((type): type is ShownHint => type !== HintType.ALMOST_CANCEL_RESERVATION)
  .map(
    (type): Sample => ({
      name: `hint-${type}`,
      group: 'hints',
      // The count matters to the question about giving up a booking; `hintRow` ignores it for
      // other types.
      render: () => <HintTwoOptionsModal {...silent} type={type} visible reservationTimesLeft={1} />,
    }),
  );

const warnings = Object.values(WarningType).map(
  (type): Sample => ({
    name: `warning-${type}`,
    group: 'warnings',
    render: () => <WarningConfirmModal type={type} visible onConfirmButtonPress={nothing} />,
  }),
);

const basicWarnings = Object.values(BasicWarningType).map(
  (type): Sample => ({
    name: `basic-${type}`,
    group: 'basic-warnings',
    render: () => <BasicWarningModal type={type} visible isCloseIconVisible onConfirm={nothing} />,
  }),
);

/**
 * The group is left out here and added to the whole list at the end. Two occasions with three
 * suspensions and two contracts make 10 samples, two addresses with two bills make 4, and three
 * single ones bring the list to 17. The suspension labels are picked by index, so they must stay
 * in the order of the penalties.
 */
const debts: Omit<Sample, 'group'>[] = [
  ...(['rent', 'deleteAccount'] as const).flatMap((when) => [
    ...[penalty(MINE, 0), penalty(MINE, 3000), penalty(OTHER, 3000)].map((suspendStatus, index) => ({
      name: `suspended-${['without-fine', 'mine', 'other'][index]}-${when}`,
      render: () => (
        <AccountSuspendModal {...common} when={when} currentLoginEmail={MINE} suspendStatus={suspendStatus} />
      ),
    })),
    ...[MINE, OTHER].map((email) => ({
      name: `contract-${email === MINE ? 'mine' : 'other'}-${when}`,
      render: () => (
        <UnpaidUserContractModal
          {...common}
          when={when}
          currentLoginEmail={MINE}
          hasUnpaidUserContract={contractDebt(email)}
        />
      ),
    })),
  ]),
  ...[MINE, OTHER].flatMap((email) =>
    ['{}', OLD_PLAN_BILL].map((bill) => ({
      name: `ride-${email === MINE ? 'mine' : 'other'}${bill === OLD_PLAN_BILL ? '-old-plan' : ''}`,
      render: () => (
        <UnpaidRideBillModal {...common} currentLoginEmail={MINE} hasUnpaidScooterRide={rideDebt(email, bill)} />
      ),
    })),
  ),
  { name: 'uncheckout-ride', render: () => <UnCheckoutRideModal {...common} /> },
  { name: 'uncheckout-minutes', render: () => <UnCheckoutRidePlanMinutesModal {...common} /> },
  { name: 'service-failure', render: () => <InternalErrorModal visible onCancelButtonPress={nothing} /> },
];

/** Every dialog with its longest text. */
export const dialogSamples: Sample[] = [
  ...hints,
  ...warnings,
  ...basicWarnings,
  ...debts.map((sample) => ({ ...sample, group: 'debts' })),
];
