import { CancelledError } from '@tanstack/react-query';
import { refusalText } from '@/api/apiErrorMessages';
import { getShowInternalErrorModal, getShowNetworkTimeoutModal, hasChainTold } from '@/api/errorChain';
import {
  ErrorRecord,
  isConnectionLost,
  isTimeout,
  RiderLeft,
  refusalCode,
  requestOf,
  statusOf,
} from '@/api/errorRecord';
import { Unconfirmed } from '@/hooks/mutations/outcomeOf';
import { showToast } from '@/stores/toastStore';

/** No network, or one that leads nowhere. */
export const NO_CONNECTION = ['唉呀，網路好像不太穩定', '請您檢查網路是否正常'];
export const SERVICE_FAILURE = [
  '抱歉！我們遇到一些狀況...',
  '已通知維運單位處理，請稍後再試。',
  '若幾分鐘仍無法使用，可以透過問題回報聯絡我們。',
];

const UNCONFIRMED = '尚未確認結果，請稍後再查詢，請勿重複操作。';

/** How a failure is told: in which words, and for a service that is silent or down with which dialog. */
function tidingsOf(error: unknown): { words: string; openDialog?: () => void } {
  if (error instanceof Unconfirmed) return { words: UNCONFIRMED };
  const code = refusalCode(error);
  const request = requestOf(error) ?? {};
  if (code === null) {
    const words = SERVICE_FAILURE.join('\n');
    if (isTimeout(request)) return { words, openDialog: getShowNetworkTimeoutModal() };
    // It may tell of a fault of its own in a reply, too.
    const isDown = (statusOf(request) ?? 0) >= 500 || request instanceof ErrorRecord;
    if (isDown) return { words, openDialog: getShowInternalErrorModal() };
    if (isConnectionLost(request)) return { words: NO_CONNECTION.join('\n') };
  }
  return { words: refusalText(code) };
}

/** For pages that say on themselves what went wrong. */
export const failureText = (error: unknown) => tidingsOf(error).words;

/** Tells of a failure that the screen has no words of its own for. Silent where the error chain has told already. */
export function tellRider(failure: unknown) {
  // Pages that go on by themselves after it say so. On all others it is told like the silence that caused it.
  const error = (failure instanceof Unconfirmed && failure.cause) || failure;
  const request = requestOf(error);
  // Given up by the app itself: nobody waits for the outcome.
  if (request instanceof RiderLeft || request instanceof CancelledError) return;
  if (hasChainTold(error) || hasChainTold(request)) return;
  const { words, openDialog = () => showToast(words) } = tidingsOf(error);
  openDialog();
}
