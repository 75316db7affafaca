import { useEffect, useRef } from 'react';
import { beginSession } from '@/hooks/queries/session';
import { useEmailVerifyMessage } from '@/hooks/queries/userQueryHooks';
import type { LoginData } from '@/models/records/account';
import { useAppActive } from '@/services/useAppActive';
import { parseJsonText } from '@/utils/jsonText';
import { useLatest } from '@/utils/useLatest';
import { useLoginWebSocket } from './useLoginWebSocket';

const POLL_MS = 1000;

/** Asks until the service has a sign-in result for the address. The answer ends it. */
function pollSignInData(email: string, onData: (data: LoginData) => void) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isWanted = true;
  const ask = async () => {
    const reply = await useEmailVerifyMessage.fetch(email).catch(() => null);
    if (!isWanted) return;
    const data = reply && 'publishedData' in reply ? reply.publishedData : undefined;
    if (data) onData(data);
    else timer = setTimeout(ask, POLL_MS);
  };
  void ask();
  return () => {
    isWanted = false;
    clearTimeout(timer);
  };
}

type Ends = { onSignedIn: () => void; onFailed: () => void };

/**
 * Signs the rider in once the link in the mail has been opened. The socket tells of it at once; phones cut it while
 * the rider reads the mail, or just after his return, so from then on the service is asked.
 */
export function useMailedSignIn(email: string, { onSignedIn, onFailed }: Ends) {
  const isDone = useRef(false);
  const stopPoll = useRef<(() => void) | null>(null);

  const accept = async (data: Partial<LoginData> | null | undefined) => {
    const accessToken = data?.accessToken?.id;
    const accountId = data?.user?.userId;
    // Published again, the same result comes on both ways.
    if (!accessToken || !accountId || isDone.current) return;
    isDone.current = true;
    socket.close();
    try {
      await beginSession(accessToken, accountId);
    } catch {
      // The phone's key store has refused the token. The same result would fail again.
      return onFailed();
    }
    onSignedIn();
  };

  const ask = () => {
    if (email && !isDone.current) stopPoll.current ??= pollSignInData(email, accept);
  };

  const socket = useLoginWebSocket(email, {
    onMessage: ({ data }) => accept(parseJsonText<{ data?: LoginData }>(data, {})?.data),
    onClose: ask,
  });
  const isClosed = useLatest(socket.isClosed);

  useAppActive({ onAppActivated: () => isClosed.current && ask() });
  useEffect(() => () => stopPoll.current?.(), []);
}
