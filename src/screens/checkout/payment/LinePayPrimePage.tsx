import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { HintTwoOptionsModal } from '@/components/dialogs/HintTwoOptionsModal';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { type PageMessage, ServicePage } from '@/components/ServicePage';
import { HintType } from '@/constants/hints';
import type { PlainScreenName } from '@/navigation/screenParams';
import { DateClass } from '@/utils/date';
import { webPageAddress } from '@/utils/webHost';
import type { PrimeState } from '../kit/checkout';

const PATIENCE_MS = 10_000;

/** Digits alone, down to the second: no page of an earlier visit may answer. */
const stamp = () => new DateClass().YMDHms.replace(/\D/g, '');

function primeIn({ messageType, data }: PageMessage) {
  const prime = messageType === 'PRIME_RESULT' && (data as { prime?: unknown } | null)?.prime;
  return typeof prime === 'string' && prime ? prime : null;
}

type Props = PrimeState & {
  /** A payment is under way. */
  isPaying: boolean;
  /** The rider has pressed although it hasn't come: he is told again. */
  vainPresses?: number;
  /** The rider could press again. */
  mayPay: boolean;
  onNavigate: (screen: PlainScreenName) => void;
};

/**
 * A page of the service gets LINE Pay's one-time text for the payment. Nobody sees the page, only that the checkout
 * waits for it, for a while.
 */
export function LinePayPrimePage({
  prime,
  isWaitingPrime,
  setPrime,
  isPaying,
  vainPresses = 0,
  mayPay,
  onNavigate,
}: Props) {
  const [{ at, visit }, setPage] = useState(() => ({ at: stamp(), visit: 0 }));
  const [isLate, setIsLate] = useState(false);
  const [isHintOpen, setIsHintOpen] = useState(false);
  useLoadingWhile(isWaitingPrime && !isLate);

  useEffect(() => {
    if (!isWaitingPrime) return;
    const timer = setTimeout(() => setIsLate(true), PATIENCE_MS);
    return () => clearTimeout(timer);
  }, [isWaitingPrime]);
  useEffect(() => setIsHintOpen(isLate), [isLate]);
  useEffect(() => {
    if (vainPresses > 0) setIsHintOpen(true);
  }, [vainPresses]);

  // One that was sent is used up, and the rider may be asked to press again.
  const [isUsed, setIsUsed] = useState(false);
  if (isPaying && prime && !isUsed) setIsUsed(true);
  useEffect(() => {
    if (!isUsed || isPaying || !mayPay) return;
    setIsUsed(false);
    setPrime(null);
    setPage((page) => ({ at: stamp(), visit: page.visit + 1 }));
  }, [isUsed, isPaying, mayPay, setPrime]);

  const close = () => setIsHintOpen(false);
  return (
    <>
      <View style={styles.hidden} aria-hidden pointerEvents="none">
        <ServicePage
          key={visit}
          source={{ uri: webPageAddress('getLinePayPrime', { ts: at }) }}
          incognito
          cacheEnabled={false}
          cacheMode="LOAD_NO_CACHE"
          onMessage={(message) => {
            const received = primeIn(message);
            if (received) setPrime(received);
          }}
        />
      </View>
      <HintTwoOptionsModal
        type={HintType.GET_LINE_PAY_PRIME_TIMEOUT}
        visible={isHintOpen}
        onClose={close}
        onNavigate={onNavigate}
      />
    </>
  );
}

const styles = StyleSheet.create({
  hidden: { position: 'absolute', top: 0, left: 0, width: 1, height: 1, overflow: 'hidden' },
});
