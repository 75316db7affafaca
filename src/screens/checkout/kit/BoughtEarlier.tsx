import { WarningConfirmModal } from '@/components/dialogs/WarningConfirmModal';
import { WarningType } from '@/constants/warnings';
import { isTopUp } from '@/models/checkout/subject';

type Props = { subject: string; visible: boolean; onClose?: () => void };

/** A payment of an earlier visit has gone through: the rider hears of it before he pays for the same thing again. */
export const BoughtEarlier = ({ subject, visible, onClose = () => {} }: Props) => (
  <WarningConfirmModal
    type={WarningType.RIDE_PLAN_PURCHASED}
    visible={visible}
    isOfMinutes={isTopUp(subject)}
    onClose={onClose}
    onConfirmButtonPress={onClose}
  />
);
