/*
 * Reads the bill of the machine being ridden and moves on to the return once it has one. Reading
 * and moving are apart: start() reads and notes the success in a ref, and an interval looks at
 * that ref and replaces the screen. A failed reading, an empty bill or no ridden machine opens a
 * dialog, whose retry calls start() again while the interval keeps running.
 */
import { useEffect, useRef } from 'react';
import { HINT_TWO_OPTIONS_MODAL } from '@/components/dialogs/categories';
import { ModalsRenderer } from '@/components/dialogs/ModalsRenderer';
import { useDialogHost } from '@/components/dialogs/useDialogHost';
import { ScreenNames } from '@/constants/screenNames';
import { findRentingMachine } from '@/hooks/queries/machines';
import { useBill, useInitialMachines } from '@/hooks/queries/queryHooks';
import { useIsShown } from '@/hooks/useIsShown';
import { noAnimation } from '@/navigation/transitions';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useMachinesStore } from '@/stores/machinesStore';
import { useUserStore } from '@/stores/userStore';
import pin from '@/styles/images/Loading/get_bill.png';
import { useLatest } from '@/utils/useLatest';
import { WaitingPage } from './WaitingPage';

const LOOK_EVERY_MS = 300;

const riddenMachine = () =>
  findRentingMachine(useMachinesStore.getState(), useUserStore.getState().user.auth.accountId);

async function readBill() {
  // After a start in mid-ride the machines may still be on their way.
  // Failures are told by this screen's own dialog.
  if (!riddenMachine()) await useInitialMachines.fetchQuietly();
  // Asked again, since the fetch above may have filled the store. If there is still no machine,
  // the result is falsy and start() treats it as a failure.
  const machine = riddenMachine();
  return machine && useBill.fetchQuietly(machine.type);
}

/** First step of a return: where the machine stands, and what the ride costs. */
export function GettingBillScreen() {
  const { replace } = useAppNavigation();
  const isShown = useIsShown();
  const hasBill = useRef(false);

  const { addModal, ...host } = useDialogHost({
    onNavigate: replace,
    onReReturn: (close) => {
      close();
      start();
    },
  });

  const start = () => {
    const fail = () => {
      if (isShown.current) addModal({ category: HINT_TWO_OPTIONS_MODAL, type: 'GENERIC_RETURNING_MACHINE_ERROR' });
    };
    readBill().then((bill) => {
      hasBill.current = Boolean(bill);
      if (!bill) fail();
    }, fail);
  };

  const latest = useLatest({ start, replace });
  useEffect(() => {
    latest.current.start();
    // Looks come at 300, 600 and 900 ms, so a bill that arrives after 700 ms leads on at 900.
    const timer = setInterval(() => {
      if (!hasBill.current) return;
      clearInterval(timer);
      latest.current.replace(ScreenNames.RETURNING_MACHINE_SCREEN, {}, { animation: noAnimation });
    }, LOOK_EVERY_MS);
    return () => clearInterval(timer);
  }, []);

  return (
    <>
      <WaitingPage title="車機定位中" text="尚未完成還車..." icon={pin} turnsFrom={-180} />
      <ModalsRenderer {...host} />
    </>
  );
}
