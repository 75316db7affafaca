import * as Sentry from '@sentry/react-native';
import type { ComponentType } from 'react';

export type ReportScope = {
  setTag(key: string, value: string): unknown;
  setLevel(level: 'fatal' | 'error' | 'warning' | 'info'): unknown;
  setContext(name: string, value: Record<string, unknown> | null): unknown;
};

/** Every report, breadcrumb and trace passes `redact` before it leaves the device. Without an address nothing is sent. */
export function startCrashReports(address: string | undefined, redact: <T>(value: T) => T) {
  Sentry.init({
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
