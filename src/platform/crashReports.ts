export type { ReportScope } from './crashReportClient';
export {
  sendReport,
  setReportContext,
  setReportTag,
  startCrashReports,
  wrapWithCrashReports,
} from './crashReportClient';
