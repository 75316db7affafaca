import type { ComponentType } from 'react';
import type { ReportScope } from './crashReportClient';

export type { ReportScope };

type Client = typeof import('./crashReportClient');

/**
 * It is a quarter of all that a browser would load before the first picture, so it comes behind that, and only where
 * there is an address to report to. What happens meanwhile is reported once it is there.
 */
let client: Promise<Client> | null = null;

const withClient = (work: (loaded: Client) => void) => {
  client?.then(work).catch(console.warn);
};

export function startCrashReports(address: string | undefined, redact: <T>(value: T) => T) {
  if (!address) return;
  client = import('./crashReportClient');
  withClient((loaded) => loaded.startCrashReports(address, redact));
}

export const wrapWithCrashReports = <P extends Record<string, unknown>>(root: ComponentType<P>) => root;

export const sendReport = (message: string, describe: (scope: ReportScope) => void) =>
  withClient((loaded) => loaded.sendReport(message, describe));

export const setReportTag = (key: string, value: string | undefined) =>
  withClient((loaded) => loaded.setReportTag(key, value));

export const setReportContext = (name: string, value: Record<string, unknown>) =>
  withClient((loaded) => loaded.setReportContext(name, value));
