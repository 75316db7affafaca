import { type ReactNode, useEffect, useState } from 'react';
import { readEntry } from '@/api/queryClient';
import { HintModal } from '@/components/dialogs/HintModal';
import type { HintCode } from '@/components/dialogs/hintMap';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { SubjectGate } from '@/components/SubjectGate';
import { ScreenNames } from '@/constants/screenNames';
import { BOOKED_MACHINE } from '@/hooks/queries/booking';
import { isRiderSettled } from '@/hooks/settledRider';
import { useIsShown } from '@/hooks/useIsShown';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useRiderState } from '@/screens/rental/state/useRiderState';
import { useUserPermissionGuard } from './useUserPermissionGuard';

const REFUSED = '目前無法掃碼租車。';

type Props = {
  /** The map has asked already. */
  isAllowed?: boolean;
  /** Opens with a booking, for which the map has asked already. */
  isForPickUp?: boolean;
  /** The scanner. */
  children: ReactNode;
};

/** Asks what the map asks before it opens the scanner. */
function Asking({ isForPickUp, onPass }: { isForPickUp: boolean; onPass: () => void }) {
  const { replace } = useAppNavigation();
  const { rentingMachine, bookingMachine, knowledge, reload } = useRiderState();
  const { permissionGuard } = useUserPermissionGuard();
  const isShown = useIsShown();
  const [isRefused, setIsRefused] = useState(false);
  const [hint, setHint] = useState<HintCode | null>(null);
  useLoadingWhile(knowledge !== 'FAILED' && !isRefused);

  const ask = async () => {
    const { isValid, message } = await permissionGuard(rentingMachine);
    // The guard has read the profile.
    const isSettled = await isRiderSettled();
    if (!isShown.current) return;
    if (!isSettled) replace(ScreenNames.REGISTER_SCREEN, {}, { ignoreAddCurrentPageToRouteHistory: true });
    else if (!isValid) {
      setHint(message || null);
      setIsRefused(true);
    } else if (bookingMachine && !isForPickUp) {
      replace(ScreenNames.SCAN_QR_CODE, {}, { ignoreAddCurrentPageToRouteHistory: true });
    } else onPass();
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, as soon as it is known what the rider holds
  useEffect(() => {
    if (knowledge === 'KNOWN') void ask();
  }, [knowledge]);

  return (
    <>
      <SubjectGate subject={isRefused ? null : undefined} onRetry={knowledge === 'FAILED' && reload} absence={REFUSED}>
        {() => null}
      </SubjectGate>
      {hint && <HintModal hintType={hint} onClose={() => setHint(null)} />}
    </>
  );
}

/** Links and the lessons lead to the scanner too: whoever comes by those is asked here what the map would have asked. */
export function RentGate({ isAllowed = false, isForPickUp = false, children }: Props) {
  const [isOpen, setIsOpen] = useState(() => (isForPickUp ? Boolean(readEntry(BOOKED_MACHINE)) : isAllowed));
  return isOpen ? children : <Asking isForPickUp={isForPickUp} onPass={() => setIsOpen(true)} />;
}
