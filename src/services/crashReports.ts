import { EnvConfig } from '@/constants/environment';
import { setReportContext, setReportTag } from '@/platform/crashReports';
import { getDeviceId } from '@/platform/device';
import { getRunningBundle } from '@/platform/updates';

/** Whose reports these are. A visitor's carry no account. */
export async function setSentryUserInfo(accountId: number | null | undefined) {
  setReportTag('env', EnvConfig.ENV);
  setReportTag('userId', accountId ? String(accountId) : undefined);
  try {
    setReportTag('deviceUniqueId', await getDeviceId());
  } catch {
    // The tag keeps its former value: a report without the device is still a report.
  }
}

/** Where the rider is, and with which bundle. */
export function setAppContext(screen: string | undefined) {
  const set = (version?: string | null) => setReportContext('app', { screen, version });
  Promise.resolve(getRunningBundle()).then(
    (bundle) => set(bundle?.label),
    () => set(),
  );
}
