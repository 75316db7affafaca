import { type ReactNode, useEffect, useRef, useState } from 'react';
import { accountApi } from '@/api/accountApi';
import { readEntry } from '@/api/queryClient';
import { readWithProof } from '@/api/sessionProof';
import { useLoadingModalEvent } from '@/components/loading/useLoadingModalEvent';
import { isReservation, useUserCurrentReservation } from '@/hooks/queries/booking';
import { useRentingMachine } from '@/hooks/queries/queryHooks';
import { onAppActive } from '@/platform/appState';
import { useUserStore } from '@/stores/userStore';
import { useLatest } from '@/utils/useLatest';
import type { SocketHook, SocketOptions } from './defineSocket';
import { ReconnectWaits } from './reconnectWaits';
import { riderNow } from './repeater';
import { CLOSED, OPEN } from './socketConnector';
import { keepAlive } from './socketFrames';

const KEEP_ALIVE_MS = 1_800_000;
/** A lost connection is mended in the background; the rider only waits for the first moments. */
const LOADING_AT_MOST_MS = 3000;
/** A phone that sleeps can lose a connection without noticing. An older one is opened anew when the rider returns. */
const TRUSTED_AFTER_SLEEP_MS = 300_000;

let asked: { rider: string; token: Promise<string> } | null = null;

/** Hosts that open at the same moment share a token; each later opening and each rider needs a fresh one. */
function takeSocketToken() {
  const rider = riderNow();
  if (asked?.rider === rider) return asked.token;
  // Not a read of the cache: it says for itself when it was refused.
  const request = readWithProof(accountApi.getOnceTimeToken).then(({ data }) => {
    if (!data?.token) throw new Error('No socket token.');
    return data.token;
  });
  const own = {
    rider,
    token: request.finally(() => {
      if (asked === own) asked = null;
    }),
  };
  asked = own;
  return own.token;
}

type Props = {
  name: string;
  useSocket: SocketHook;
  shouldReconnect?: boolean;
  socketOptions?: SocketOptions;
  children?: ReactNode;
};

/** Keeps one socket open for the signed-in rider, whoever that is at the moment. */
export function SocketHost({ name, useSocket, shouldReconnect = true, socketOptions, children }: Props) {
  const accountId = useUserStore(({ user }) => user.auth.accountId);
  const isRiding = useRentingMachine().data !== null;
  const socket = useSocket({ name, socketOptions });
  const { init, readyState, send, close } = socket;
  const [waits] = useState(() => new ReconnectWaits());
  const [attempt, setAttempt] = useState(0);
  const hasOpened = useRef(false);
  const openedAt = useRef(0);

  // One attempt for each account and each time that `attempt` rises.
  // biome-ignore lint/correctness/useExhaustiveDependencies: `attempt` is the order to try again
  useEffect(() => {
    if (!accountId) return;
    let isWanted = true;
    takeSocketToken().then(
      (token) => isWanted && init(token),
      () => isWanted && retryAfter(waits.next()),
    );
    let timer: ReturnType<typeof setTimeout> | undefined;
    const retryAfter = (ms: number) => {
      timer = setTimeout(() => setAttempt((count) => count + 1), ms);
    };
    return () => {
      isWanted = false;
      clearTimeout(timer);
    };
  }, [accountId, attempt, init, waits]);

  useEffect(() => () => close(), [close]);

  useEffect(() => {
    if (readyState !== OPEN) return;
    waits.opened();
    hasOpened.current = true;
    openedAt.current = Date.now();
    const timer = setInterval(() => send(keepAlive), KEEP_ALIVE_MS);
    return () => clearInterval(timer);
  }, [readyState, send, waits]);

  const isSignedIn = Boolean(accountId);
  useEffect(() => {
    if (socket.readyState !== CLOSED || !shouldReconnect || !isSignedIn) return;
    const timer = setTimeout(() => setAttempt((count) => count + 1), waits.next());
    return () => clearTimeout(timer);
  }, [socket, shouldReconnect, isSignedIn, waits]);

  const isOpen = readyState === OPEN;
  useEffect(() => {
    if (!shouldReconnect || !isSignedIn) return;
    return onAppActive((wasAway) => {
      const isTrusted = !wasAway || Date.now() - openedAt.current < TRUSTED_AFTER_SLEEP_MS;
      // An attempt from before the rider left the app may have died without a word, too.
      if (isOpen && isTrusted) return;
      waits.reset();
      setAttempt((count) => count + 1);
    });
  }, [isOpen, shouldReconnect, isSignedIn, waits]);

  const { setLoadingState } = useLoadingModalEvent().events;
  const isRidingNow = useLatest(isRiding);
  useEffect(() => {
    const isLost = readyState === CLOSED && hasOpened.current;
    if (!isLost || !shouldReconnect || !isSignedIn || isRidingNow.current) return;
    if (isReservation(readEntry(useUserCurrentReservation.key()))) return;
    hasOpened.current = false;
    setLoadingState(true);
    const end = () => setLoadingState(false);
    const timer = setTimeout(end, LOADING_AT_MOST_MS);
    return () => {
      clearTimeout(timer);
      end();
    };
  }, [readyState, shouldReconnect, isSignedIn, setLoadingState]);

  return children;
}
