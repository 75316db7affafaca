import { type ReactNode, useEffect } from 'react';
import { BUTTON_ID } from '@/components/buttonId';
import { ResultPage } from '@/components/ResultPage';
import type { RideBill } from '@/models/records/rideBill';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { useSuccessfulCheckoutActionFactory } from '../kinds/useSuccessfulCheckoutActionFactory';
import { rideInfoGroup } from './rideInfo';

type Props = {
  /** Of the screen: it decides where the button leads. */
  name: string;
  title: string;
  bill: RideBill | null;
  amount?: number;
  /** Where they aren't the bill's own. */
  minutes?: number;
  /** Below title and amount. */
  children?: ReactNode;
};

/** A ride is settled, whatever kind of checkout it had. */
export function RideResult({ name, title, bill, amount, minutes, children }: Props) {
  const { isLoading, onConfirm } = useSuccessfulCheckoutActionFactory(name);
  useEffect(() => useCheckoutContextStore.getState().clearCheckoutContext(), []);

  return (
    <ResultPage
      title={title}
      amount={amount}
      cardEnd={children}
      groups={[rideInfoGroup(bill, minutes)]}
      buttons={[{ id: BUTTON_ID.MAIN.CONFIRM, title: '確認', onPress: onConfirm, isBusy: isLoading }]}
    />
  );
}
