/*
 * Turns the state of a refund into the modal that the rider sees: a table gives the icon and the
 * words, and the component adds the buttons and what they do. One flag is shared across the
 * module: both buttons of INCOMPLETE set it, the store cleaner resets it, and isStaffNamed lets
 * other code read it.
 */
import { openCSPhone } from '@/services/openCSPhone';
import { StoreCleanerInvoker } from '@/stores/storeCleaner';
import successIcon from '@/styles/images/RidePlan/success_terminate_contract.png';
import applyingIcon from '@/styles/images/RidePlan/terminating_contract.png';
import { ApplyContractRefundStatusModal } from './ApplyContractRefundStatusModal';
import type { RefundState } from './useRefundApplication';

/**
 * The Record type makes a state without an entry a compile error. The icons are numbers because
 * React Native's bundler turns an imported image into an asset id.
 */
const STATES: Record<RefundState, { icon: number; title: string; text: string }> = {
  APPLYING: {
    icon: applyingIcon,
    title: '審核中',
    text: '我們目前正在審核您是否符合退訂資格。需在七天內無任何騎乘紀錄，即可獲得全額退款。',
  },
  SUCCESS: {
    icon: successIcon,
    title: '審核通過',
    text: '您的退費申請已經通過，將可獲得一次性特許全額退款，但須支付 5% 手續費。',
  },
  PAUSE_STANDS: {
    icon: successIcon,
    title: '審核通過',
    text: '您的退費申請已經通過，但暫停中的方案尚未取消，到期將自動恢復並扣款，請至會員頁面結束暫停。',
  },
  INCOMPLETE: {
    icon: applyingIcon,
    title: '請聯絡客服',
    text: '您的方案已終止，但退款申請尚未完成，請撥打客服，由專人為您處理退款。',
  },
  UNKNOWN: {
    icon: applyingIcon,
    title: '尚未確認',
    text: '目前無法確認您的方案是否已終止，請再查詢一次。確認終止後，我們會繼續為您申請退款。',
  },
  REFUSED: { icon: applyingIcon, title: '申請未完成', text: '' },
};

/**
 * Kept in the module and not in component state, because it must outlast the modal and be readable
 * outside of rendering.
 */
let hasNamedStaff = false;
// Resets the flag along with the stores, so that what one rider has read does not silence the
// message for the next.
StoreCleanerInvoker.addStores(() => {
  hasNamedStaff = false;
});
/** The rider has read that staff see to it: while the app runs on, each further try is made in silence. */
export const isStaffNamed = () => hasNamedStaff;

type Props = {
  state: RefundState;
  /**
   * Shown only where the table has no text, which is the case for REFUSED alone.
   */
  refusal?: string;
  /**
   * Locks the cancel button of APPLYING, so the rider cannot back out while the request is on its
   * way.
   */
  isSending?: boolean;
  onClose: () => void;
  /** The plan has ended, and the rider has read what became of the money. */
  onFinish: () => void;
  /**
   * Offered only by UNKNOWN, whose other button closes the modal without asking again.
   */
  onLookAgain: () => void;
};

/** How far the request for the money has come, and what the rider can do. */
export function RefundStatus({ state, refusal = '', isSending = false, onClose, onFinish, onLookAgain }: Props) {
  // Wraps a handler and does not run it while rendering. The flag is set before next, so that
  // anything next sets off already finds it true.
  const afterNamingStaff = (next: () => void) => () => {
    hasNamedStaff = true;
    next();
  };
  // For the two states that leave the rider nothing to decide: a single button that finishes.
  const done = { primary: { title: '確定', onPress: onFinish }, second: { hiddenSecondButtonVisible: true } };
  const buttons = {
    APPLYING: {
      primary: { isPlayLoadingAnimation: true, disabled: true },
      second: { secondButtonText: '取消申請', disabledSecondButton: isSending, onClickSecondButton: onClose },
    },
    SUCCESS: done,
    PAUSE_STANDS: done,
    INCOMPLETE: {
      primary: { title: '撥打客服', onPress: afterNamingStaff(openCSPhone) },
      second: { secondButtonText: '確定', onClickSecondButton: afterNamingStaff(onFinish) },
    },
    UNKNOWN: {
      primary: { title: '再查詢一次', onPress: onLookAgain },
      second: { secondButtonText: '稍後再說', onClickSecondButton: onClose },
    },
    REFUSED: { primary: { title: '確定', onPress: onClose }, second: { hiddenSecondButtonVisible: true } },
  }[state];
  const { icon, title, text } = STATES[state];
  return (
    <ApplyContractRefundStatusModal
      visible
      type={state}
      statusIcon={icon}
      title={title}
      content={text || refusal}
      primaryButtonProps={buttons.primary}
      {...buttons.second}
    />
  );
}
