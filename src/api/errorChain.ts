import type { QueryClient } from '@tanstack/react-query';
import { User } from '@/models/user';
import { useUserStore } from '@/stores/userStore';
import { captureMessageToSentry } from '@/utils/crashReport';
import { redactRequest } from '@/utils/redact';
import { isTimeout, type RequestError } from './errorRecord';

type Opener = () => void;

// The dialogs live above this rank: the root puts their openers in here when it is first shown.
const openers = { networkTimeout: (() => {}) as Opener, internalError: (() => {}) as Opener };

export function setNetworkTimeoutOpener(opener: Opener) {
  openers.networkTimeout = opener;
}
export function setInternalErrorOpener(opener: Opener) {
  openers.internalError = opener;
}
export const getShowNetworkTimeoutModal = () => openers.networkTimeout;
export const getShowInternalErrorModal = () => openers.internalError;

function report(message: string, { originalRequest }: RequestError) {
  captureMessageToSentry(message, (scope) => {
    scope.setContext('apiInfo', originalRequest ? redactRequest(originalRequest) : null);
  });
}

/** Of these a dialog has told. */
const told = new WeakSet<object>();
/** Whoever catches the error needs no words for it any more. */
export const hasChainTold = (error: unknown) => typeof error === 'object' && error !== null && told.has(error);

type Rule = {
  test: (error: RequestError) => unknown;
  action: (error: RequestError, queryClient: QueryClient) => void;
  /** It reports the failure and opens a dialog. */
  isTold?: true;
};

/**
 * The screens that upload return photos and return scooters tell of their failures themselves, and whoever waits for
 * a mailed link asks again each second.
 */
const SILENT_PATHS = ['account-rental-images/upload', 'scooters-infos/return', 'accounts/republish-login-data'];

/** Without an answer they may have been made: the checkout asks the service, and tells how it ended. */
const PAYMENT_PATHS = ['account-penalty/impose-fine', 'purchase-with-', 'top-up-with-', 'pay-unpaid-bill-by-user'];

const isUnansweredPayment = (error: RequestError) =>
  (error.statusCode === 500 || isTimeout(error)) &&
  PAYMENT_PATHS.some((path) => error.originalRequest?.url?.includes(path));

/** In this order; the first rule whose test holds is the last that is asked. */
const RULES: Rule[] = [
  {
    test: ({ originalRequest }) => SILENT_PATHS.some((path) => originalRequest?.url?.includes(path)),
    action: () => {},
  },
  {
    test: isUnansweredPayment,
    action: (error) => report(`Unanswered payment: ${error.message}`, error),
  },
  {
    test: ({ statusCode }) => statusCode === 500,
    isTold: true,
    action: (error) => {
      report(String(error.message), error);
      told.add(error);
      getShowInternalErrorModal()();
    },
  },
  {
    test: isTimeout,
    isTold: true,
    action: (error) => {
      report('Network Timeout', error);
      told.add(error);
      getShowNetworkTimeoutModal()();
    },
  },
  {
    // The stored token stays: the next auth check decides whether the session is really over.
    test: ({ message, isTokenReplaced }) => message === 'Unauthorized' && !isTokenReplaced,
    action: (_, queryClient) => {
      queryClient.setQueryData(['user', 'profile'], null);
      useUserStore.setState({ user: new User() });
    },
  },
];

/** `isQuiet`: repeated in the background, and told the first time. */
type Failure = { error: unknown; queryClient: QueryClient; isQuiet?: boolean };

/** Every failed read and write passes here once, before its caller sees it. It only looks on. */
export function onQueryAndMutationError({ error, queryClient, isQuiet = false }: Failure) {
  if (!error) return;
  const failure = error as RequestError;
  const rule = RULES.find(({ test }) => test(failure));
  if (!isQuiet || !rule?.isTold) rule?.action(failure, queryClient);
}
