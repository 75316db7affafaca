import { type ReactNode, useEffect, useState } from 'react';
import { refusalCode } from '@/api/errorRecord';
import { useLoadingModalEvent } from '@/components/loading/useLoadingModalEvent';
import { tellRider } from '@/components/tellRider';
import { useAskingOn } from '@/hooks/useAskingOn';
import { useAppActive } from '@/services/useAppActive';
import { useUserStore } from '@/stores/userStore';
import { useLatest } from '@/utils/useLatest';
import { useNewCard } from './useNewCard';

type Props = {
  children: ReactNode;
  /** `isNew`: it was bound since the page was opened on this phone, and is selected now. */
  onCardBindingSuccess: (isNew: boolean) => Promise<void>;
  /** The bank says that a card was bound. The page before this one may have selected it. */
  isReported?: boolean;
};

/** Looks for a newly bound card as the page opens and whenever the rider comes back, as from the bank's page. */
export function DetectNewCardBound({ children, onCardBindingSuccess, isReported = false }: Props) {
  const { selectNewCard } = useNewCard();
  const { setLoadingState } = useLoadingModalEvent().events;
  const latest = useLatest({ onCardBindingSuccess, selectNewCard, isReported });

  /** Found, and the service hasn't said whether it is selected. */
  const [isOpen, setIsOpen] = useState(false);

  const look = async (isBack: boolean) => {
    const { current } = latest;
    let isFound = false;
    const show = () => {
      isFound = true;
      setLoadingState(true);
    };
    try {
      const selected = await current.selectNewCard({ isBack, onFound: show });
      const { latestValidCreditCard: newest, selectedCreditCardId } = useUserStore.getState().user;
      const isThere = current.isReported && newest !== undefined && newest?.id === selectedCreditCardId;
      setIsOpen(false);
      if (selected || isThere) await current.onCardBindingSuccess(selected === 'NEW');
    } catch (error) {
      // While nothing is found the rider stays on the page, and the next return looks again.
      if (isFound && !isOpen) tellRider(error);
      if (isFound) setIsOpen(refusalCode(error) === null);
    } finally {
      setLoadingState(false);
    }
  };

  useAskingOn(isOpen, () => look(true));
  useAppActive({ onAppActivated: () => void look(true) });
  // biome-ignore lint/correctness/useExhaustiveDependencies: as the page opens, and with the bank's report
  useEffect(() => {
    void look(isReported);
  }, [isReported]);

  return children;
}
