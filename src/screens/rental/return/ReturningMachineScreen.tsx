/*
 * Asks the service to take the machine back and then replaces itself with the right checkout. The
 * machine is picked once at opening, and send() uses it for the first request and for retries from
 * the dialog. On success the cached bill and the ride plan decide on the checkout; on failure the
 * error picks the dialog, and its message is kept for a question report. The bill of the previous
 * step also helps to find a machine that the store no longer shows as ridden.
 */
import { useEffect, useRef, useState } from 'react';
import type { RequestError } from '@/api/errorRecord';
import { readEntry } from '@/api/queryClient';
import { HINT_TWO_OPTIONS_MODAL } from '@/components/dialogs/categories';
import { ModalsRenderer } from '@/components/dialogs/ModalsRenderer';
import { useDialogHost } from '@/components/dialogs/useDialogHost';
import { ScreenNames } from '@/constants/screenNames';
import { ZENDESK_CONFIG } from '@/constants/zendesk';
import { useReturnMachine } from '@/hooks/mutations/machineContractMutationHooks';
import { Unconfirmed } from '@/hooks/mutations/outcomeOf';
import { useRidePlanStoreWithEffectContract } from '@/hooks/plan/useRidePlanStoreWithEffectContract';
import { findRentingMachine } from '@/hooks/queries/machines';
import { useBill } from '@/hooks/queries/queryHooks';
import { useIsShown } from '@/hooks/useIsShown';
import type { Machine } from '@/models/machine';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useGoToQuestionReport } from '@/navigation/useGoToQuestionReport';
import { useMachinesStore } from '@/stores/machinesStore';
import { useUserStore } from '@/stores/userStore';
import receipt from '@/styles/images/Loading/return_machine.png';
import { useLatest } from '@/utils/useLatest';
import { machineIdsOf } from '../machineIds';
import { checkoutAfterReturn, returnHintOf } from './returnRules';
import { WaitingPage } from './WaitingPage';

/** Shorter, riders would not see what happens. */
const SHOWN_MS = 1000;

/** The machine that the rider rides. Taken back in the meantime, it is still the one that the bill is for. */
function machineToReturn(): Machine | null {
  const machines = useMachinesStore.getState();
  // The bill may lack either id. Each search below tests its id first, or a missing one would
  // match a machine that has none itself.
  const { imei, ModemID } = readEntry(useBill.key()) ?? {};
  return (
    findRentingMachine(machines, useUserStore.getState().user.auth.accountId) ??
    machines.scooters.find((scooter) => imei && scooter.imei === imei) ??
    machines.vehicles.find((vehicle) => ModemID && vehicle.ModemID === ModemID) ??
    null
  );
}

/** Second step of a return: the service takes the machine back. Then the rider pays. */
export function ReturningMachineScreen() {
  const { replace } = useAppNavigation();
  const { goToQuestionReportRentalLog } = useGoToQuestionReport();
  const isShown = useIsShown();
  const [openedAt] = useState(Date.now);
  // It is no longer ridden as soon as the service has taken it back: retries and the checkout need the same one.
  const [machine] = useState(machineToReturn);
  const { mutateAsync: giveBack } = useReturnMachine(machine);
  const plan = useRidePlanStoreWithEffectContract();
  // The send() of the opening effect holds the values of the first render; through this ref it
  // sees a plan that arrived while the service was busy.
  const latestPlan = useLatest(plan);
  const failure = useRef('');
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);

  const { addModal, ...host } = useDialogHost({
    onNavigate: replace,
    onReReturn: (close) => {
      close();
      void send();
    },
    onReGetBill: (close) => {
      close();
      replace(ScreenNames.GETTING_BILL_SCREEN);
    },
  });

  const send = async () => {
    try {
      // Thrown inside the try, so that a missing machine ends in a dialog just as a refusal does.
      if (!machine) throw new Error('The rider rides nothing.');
      await giveBack(machineIdsOf(machine));
    } catch (error) {
      if (!isShown.current) return;
      // An Unconfirmed wraps what went wrong: the report gets the message of its cause, while
      // returnHintOf still sees the wrapper.
      const cause = error instanceof Unconfirmed ? error.cause : error;
      failure.current = (cause as RequestError).message;
      addModal({ category: HINT_TWO_OPTIONS_MODAL, type: returnHintOf(error) });
      return;
    }
    if (!isShown.current) return;
    const { isAlreadyTakenRidePlanInfo: isPlanKnown, runningUserContract } = latestPlan.current;
    // Whether a contract runs has three answers: true, false, and undefined as long as the plan is
    // not known. False would claim that there is none.
    const checkout = checkoutAfterReturn({
      type: machine.type,
      bill: readEntry(useBill.key()),
      hasRunningContract: isPlanKnown ? runningUserContract !== null : undefined,
    });
    // A return that took 200 ms waits about 800 more; one that took 1500 goes on at once. The
    // second counts from the opening, so a later retry adds no wait.
    timer.current = setTimeout(() => replace(checkout), Math.max(0, openedAt + SHOWN_MS - Date.now()));
  };

  const isSent = useRef(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: sent when the screen opens, then only when the rider asks
  useEffect(() => {
    // Development runs effects twice.
    if (!isSent.current) void send();
    isSent.current = true;
    return () => clearTimeout(timer.current);
  }, []);

  // The report needs this screen's failure message, so it is added to the host's own actions. In
  // the markup this object follows the spread of host and thereby replaces its actions.
  const actions = {
    ...host.actions,
    onReportQuestionRentalLog: () =>
      goToQuestionReportRentalLog({ [ZENDESK_CONFIG.FIELDS.ERROR_STATUS_CODE]: failure.current }),
  };
  return (
    <>
      <WaitingPage title="計算本趟費用" text="還在還車流程中，請勿退出" icon={receipt} turnsFrom={0} />
      <ModalsRenderer {...host} actions={actions} />
    </>
  );
}
