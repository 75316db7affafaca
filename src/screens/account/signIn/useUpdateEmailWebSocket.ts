import type { EmailUpdated } from '@/models/records/socket';
import { defineSocket } from '@/realtime/defineSocket';
import { useUserStore } from '@/stores/userStore';

type Options = { onMessage: (data: Partial<EmailUpdated>) => void };

/** Tells the signed-in rider that the link to a new address has been opened. */
export const useUpdateEmailWebSocket = defineSocket(({ onMessage }: Options) => {
  const id = useUserStore(({ user }) => user.id);
  return { channels: id ? [`update-email__${id}`] : [], messages: { 'update-email__': onMessage } };
});
