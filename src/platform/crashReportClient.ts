import * as Sentry from '@sentry/react-native';
import type { ComponentType } from 'react';

export type ReportScope = {
  setTag(key: string, value: string): unknown;
  setLevel(level: 'fatal' | 'error' | 'warning' | 'info'): unknown;
  setContext(name: string, value: Record<string, unknown> | null): unknown;
};

/**
 * On iPhones the library's native half notes the address of each request, tokens and all, where `redact` never looks. Its
 * types don't know the switch; the native half takes all options that come.
 */
const NATIVE_OPTIONS = { enableNetworkBreadcrumbs: false };

/** Every report, breadcrumb and trace passes `redact` before it leaves the device. Without an address nothing is sent. */
export function startCrashReports(address: string | undefined, redact: <T>(value: T) => T) {
  Sentry.init({
    ...NATIVE_OPTIONS,
    dsn: address,
    enabled: Boolean(address),
    tracesSampleRate: 1,
    // The client hands over a hint as well, which is none of `redact`'s business.
    beforeSend: (event) => redact(event),
    beforeBreadcrumb: (breadcrumb) => redact(breadcrumb),
    beforeSendTransaction: (event) => redact(event),
  });
}

export const wrapWithCrashReports = <P extends Record<string, unknown>>(root: ComponentType<P>) => Sentry.wrap(root);

export function sendReport(message: string, describe: (scope: ReportScope) => void) {
  Sentry.captureMessage(message, (scope) => {
    describe(scope as unknown as ReportScope);
    return scope;
  });
}

export const setReportTag = (key: string, value: string | undefined) => Sentry.setTag(key, value);

export const setReportContext = (name: string, value: Record<string, unknown>) => Sentry.setContext(name, value);
