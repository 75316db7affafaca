import { captureMessageToSentry } from '@/utils/crashReport';
import { redactRequest } from '@/utils/redact';
import { isTimeout, isUnauthorized, type RequestError } from './errorRecord';
import { doubtSession, type RefusedRead } from './sessionProof';

/** `isOfRead`: the app may have read of its own accord. */
type Opener = (isOfRead?: boolean) => void;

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
  action: (error: RequestError, read?: RefusedRead) => void;
  /** It reports the failure and opens a dialog. */
  isTold?: true;
};

/**
 * The screens that upload return photos and return machines tell of their failures themselves, and whoever waits for
 * a mailed link asks again each second.
 */
const SILENT_PATHS = [
  'account-rental-images/upload',
  'scooters-infos/return',
  'vehicles-infos/return',
  'accounts/republish-login-data',
];

/** Without an answer they may have been made: the checkout asks the service, and tells how it ended. */
const PAYMENT_PATHS = ['account-penalty/impose-fine', 'purchase-with-', 'top-up-with-', 'pay-unpaid-bill-by-user'];

const isUnansweredPayment = (error: RequestError) =>
  (error.statusCode === 500 || isTimeout(error)) &&
  PAYMENT_PATHS.some((path) => error.originalRequest?.url?.includes(path));

/** In this order; the first rule whose test holds is the last that is asked. */
const RULES: Rule[] = [
  {
    test: isUnauthorized,
    action: doubtSession,
  },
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
    action: (error, read) => {
      report(String(error.message), error);
      told.add(error);
      getShowInternalErrorModal()(read !== undefined);
    },
  },
  {
    test: isTimeout,
    isTold: true,
    action: (error, read) => {
      report('Network Timeout', error);
      told.add(error);
      getShowNetworkTimeoutModal()(read !== undefined);
    },
  },
];

type Failure = {
  error: unknown;
  /** What can be loaded again, where that has failed. */
  read?: RefusedRead;
  /** Nobody waits for it, or whoever does tells of it himself. */
  isQuiet?: boolean;
};

/** Every failed read and write passes here once, before its caller sees it. It only looks on. */
export function onQueryAndMutationError({ error, read, isQuiet = false }: Failure) {
  if (!error) return;
  const failure = error as RequestError;
  const rule = RULES.find(({ test }) => test(failure));
  if (!isQuiet || !rule?.isTold) rule?.action(failure, read);
}
