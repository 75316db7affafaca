import { useMemo } from 'react';
import { ScreenNames } from '@/constants/screenNames';
import type { QuestionParams } from '@/constants/zendesk';
import { NavigationService } from './NavigationService';
import { useAppNavigation } from './useAppNavigation';

const REPORT = ScreenNames.QUESTION_REPORT_SCREEN;

/** Another report over the one that the rider is writing would wipe it. */
export const isReportOpen = () => NavigationService.getCurrentRouteName() === REPORT;

/** Ways to the question report. Never hand them a press event: everything given becomes a route parameter. */
export function useGoToQuestionReport() {
  const { replace } = useAppNavigation();
  return useMemo(() => {
    const open = (params: { questionParams: QuestionParams; aboutRentalLog?: boolean }) => {
      if (!isReportOpen()) replace(REPORT, params);
    };
    return {
      goToQuestionReport: (questionParams: QuestionParams = {}) => open({ questionParams }),
      goToQuestionReportRentalLog: (questionParams: QuestionParams = {}) =>
        open({ questionParams, aboutRentalLog: true }),
    };
  }, [replace]);
}
