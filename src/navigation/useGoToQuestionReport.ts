import { useMemo } from 'react';
import { ScreenNames } from '@/constants/screenNames';
import { useAppNavigation } from './useAppNavigation';

/** Ways to the question report. Never hand them a press event: everything given becomes a route parameter. */
export function useGoToQuestionReport() {
  const { replace } = useAppNavigation();
  return useMemo(() => {
    const goToQuestionReport = (questionParams: object = {}, further: object = {}) =>
      replace(ScreenNames.QUESTION_REPORT_SCREEN, { questionParams, ...further });
    return {
      goToQuestionReport,
      goToQuestionReportRentalLog: (questionParams?: object) =>
        goToQuestionReport(questionParams, { aboutRentalLog: true }),
    };
  }, [replace]);
}
