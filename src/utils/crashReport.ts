import { EnvConfig } from '@/constants/environment';
import { type ReportScope, sendReport } from '@/platform/crashReports';

/** Tells the developers of something that must not happen. `describe` may add contexts and tags. */
export function captureMessageToSentry(message: string, describe: (scope: ReportScope) => void = () => {}) {
  sendReport(message, (scope) => {
    scope.setTag('env', EnvConfig.ENV ?? '');
    scope.setLevel('fatal');
    describe(scope);
  });
}
