import { useRef, useState } from 'react';
import type { DialogEntry } from '@/components/dialogs/dialogEntry';
import { ScreenNames } from '@/constants/screenNames';
import { useDoSelfContractTasks } from '@/hooks/mutations/machineContractMutationHooks';
import { useIsShown } from '@/hooks/useIsShown';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { showToast } from '@/stores/toastStore';
import { wait } from '@/utils/wait';
import type { Finding, ScanUse } from './scanUses';
import { useRentFoundMachine } from './useRentFoundMachine';

/** A camera reports a code for as long as it is in sight. Unseen for this long, it has been taken away. */
const OUT_OF_SIGHT_MS = 1500;

/** Takes codes and typed numbers, one at a time, as far as the rented machine. */
export function useScanning(use: ScanUse, addModal: (entry: DialogEntry<'onRefetchReservation'>) => void) {
  const { replace } = useAppNavigation();
  const isShown = useIsShown();
  const { mutate: startContractTasks } = useDoSelfContractTasks();
  const { rent, ...progress } = useRentFoundMachine(use, addModal);
  const [warning, setWarning] = useState({ text: '', isShown: false });
  const [isChecking, setIsChecking] = useState(false);

  // No states: they would come a render too late for the camera's next report.
  const scanner = useRef<'OPEN' | 'BUSY' | 'CLOSED'>('OPEN');
  const isTyping = useRef(false);
  const takenCode = useRef({ text: '', seenAt: 0 });
  /** The scan that does not count yet. */
  const waitingScan = useRef<object>(undefined);

  const reopen = () => {
    if (scanner.current === 'BUSY') scanner.current = 'OPEN';
  };

  const rentAndGoOn = async (finding: Finding & { kind: 'MACHINE' }) => {
    const { outcome, hasAsked } = await rent(finding.machine);
    if (outcome === 'RENTED' && isShown.current) replace(ScreenNames.INSPECTION_AFTER_RENT_SCREEN);
    if (hasAsked && use.isOverAfterFailedRent) {
      scanner.current = 'CLOSED';
      // Nothing on the screen says that it takes nothing more: no place to stay.
      if (outcome === 'TOLD') replace(ScreenNames.DASHBOARD_SCREEN);
    }
    if (outcome === 'TOLD') reopen();
  };

  const goOnWith = async (finding: Finding, isScan: boolean) => {
    if (finding.kind === 'WRONG') {
      const { text = '', notice = isScan ? text : '' } = finding;
      if (notice) showToast(notice);
      else setWarning({ text, isShown: text !== '' });
      return reopen();
    }
    if (finding.startsContractTasks) startContractTasks();
    if (finding.kind === 'MACHINE') return rentAndGoOn(finding);
    addModal({ category: 'HINT_TWO_OPTIONS_MODAL', type: 'SCOOTER_NOT_FOUND' });
  };

  const take = async (find: () => Finding | Promise<Finding>, isScan: boolean) => {
    scanner.current = 'BUSY';
    if (isScan) {
      const scan = {};
      waitingScan.current = scan;
      await wait(use.scanCountsAfterMs);
      if (waitingScan.current !== scan) return;
      waitingScan.current = undefined;
    }
    if (!isShown.current) return;
    setIsChecking(true);
    try {
      await goOnWith(await find(), isScan);
    } finally {
      setIsChecking(false);
    }
  };

  return {
    ...progress,
    isChecking,
    warning,
    onBarCodeRead: ({ data }: { data: string }) => {
      const { text, seenAt } = takenCode.current;
      const isStillThere = data === text && Date.now() - seenAt < OUT_OF_SIGHT_MS;
      if (!isStillThere && (scanner.current !== 'OPEN' || isTyping.current)) return;
      takenCode.current = { text: data, seenAt: Date.now() };
      // Its failure has been told. To try again, the rider points at it again.
      if (!isStillThere) void take(() => use.scanned(data), true);
    },
    onSubmitEditing: (number: string) => {
      if (scanner.current === 'OPEN') void take(() => use.typed(number), false);
    },
    onSwitchInputNumber: (isInputNumber: boolean) => {
      isTyping.current = isInputNumber;
      if (isInputNumber && waitingScan.current) {
        waitingScan.current = undefined;
        takenCode.current = { text: '', seenAt: 0 };
        reopen();
      }
      setWarning(({ text }) => ({ text, isShown: false }));
    },
    /** Once the rider has closed a dialog, the code before the camera counts anew. */
    onDialogClosed: () => {
      takenCode.current = { text: '', seenAt: 0 };
      reopen();
    },
  };
}
