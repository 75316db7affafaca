import { useMemo } from 'react';
import { ScreenNames } from '@/constants/screenNames';
import type { QuestionParams } from '@/constants/zendesk';
import { useAppNavigation } from './useAppNavigation';

/** Ways to the question report. Never hand them a press event: everything given becomes a route parameter. */
export function useGoToQuestionReport() {
  const { replace } = useAppNavigation();
  return useMemo(
    () => ({
      goToQuestionReport: (questionParams: QuestionParams = {}) =>
        replace(ScreenNames.QUESTION_REPORT_SCREEN, { questionParams }),
      goToQuestionReportRentalLog: (questionParams: QuestionParams = {}) =>
        replace(ScreenNames.QUESTION_REPORT_SCREEN, { questionParams, aboutRentalLog: true }),
    }),
    [replace],
  );
}
