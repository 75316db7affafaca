/*
 * Draws the two dialogs about deleting a card: a refusal with a single button, and a question with
 * two. Neither keeps state, so the caller must change `visible` in its callbacks to close them.
 */
import { BasicModal } from '@/components/BasicModal';
import { TwoOptionsModal } from '@/components/TwoOptionsModal';

type UsingProps = { type: string; visible?: boolean; onConfirm?: () => void };

export const CreditCardIsUsingModal = ({ type, visible = false, onConfirm }: UsingProps) => (
  <BasicModal
    type={type}
    visible={visible}
    noticeContent={'您不能刪除該支付方式，\n因為您目前的方案正在使用它'}
    buttonContent="確認"
    onPress={onConfirm}
  />
);

/**
 * Fills in for a callback left out, so both buttons have something to call.
 */
const nothing = () => {};

export const ConfirmDeleteModal = ({
  type,
  visible = false,
  onConfirm = nothing,
  onCancel = nothing,
}: UsingProps & { onCancel?: () => void }) => (
  <TwoOptionsModal
    type={type}
    visible={visible}
    noticeContent="這將永久刪除您的支付方式"
    contentAlign="center"
    customModalHeight={260}
    primaryButtonContent="刪除支付方式"
    onPrimaryButtonPress={onConfirm}
    secondButtonContent="不用了，謝謝"
    onSecondButtonPress={onCancel}
  />
);
