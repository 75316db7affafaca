import { useCallback, useMemo } from 'react';
import { useModalQueueStore } from '@/stores/modalQueueStore';

/**
 * For every screen that shows the queue: `<ModalsRenderer {...queue.host} hintTwoOptionsModalProps={...} />`.
 * Unless the screen says otherwise, closing and confirming take the dialog out of the queue, so that none is left over
 * for the next screen.
 */
export function useModalQueue() {
  const modal = useModalQueueStore((state) => state.modal);
  const { addModal, closeModal, clearAllModal } = useModalQueueStore.getState();

  const close = useCallback(() => {
    const head = useModalQueueStore.getState().modal;
    if (head) closeModal(head.category);
  }, [closeModal]);

  const host = useMemo(() => ({ isLoading: false, modal, onClose: close, onConfirm: close }), [modal, close]);
  return { modal, addModal, close, clearAllModal, host };
}
