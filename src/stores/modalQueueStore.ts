import { createStore } from './createStore';

/** A dialog to be shown: its kind and, for kinds with several forms, which one. */
export type ModalEntry = { category: string; type?: string };

/**
 * Dialogs that wait their turn, first come, first shown. The queue belongs to no screen: whatever screen hosts it
 * shows the head.
 */
export const useModalQueueStore = createStore(
  { modal: null as ModalEntry | null, queue: [] as ModalEntry[] },
  (set, get) => {
    const show = (queue: ModalEntry[]) => set({ queue, modal: queue[0] ?? null });
    return {
      addModal: (entry: ModalEntry) => show([...get().queue, entry]),
      /** Only the head, and only if it is of this kind. */
      closeModal: (category: string) => {
        if (get().modal?.category === category) show(get().queue.slice(1));
      },
      clearAllModal: () => show([]),
    };
  },
  { clearedAtLogout: true },
);
