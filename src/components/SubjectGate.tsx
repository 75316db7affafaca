import type { ReactNode } from 'react';
import { ScreenNames } from '@/constants/screenNames';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { BUTTON_ID } from './buttonId';
import { LoadFailed } from './LoadFailed';
import { useLoadingWhile } from './loading/useLoadingModalEvent';
import { NoticeButton, PageNotice } from './PageNotice';

type Props<Subject> = {
  /** Undefined: not known yet. Null: there is none. */
  subject: Subject | null | undefined;
  /** Reads again. Given only while the subject could not be read: `bill.isError && bill.refetch`. */
  onRetry?: (() => void) | false;
  /** Where the screen's own way back leads elsewhere than the app's history. */
  goBack?: () => void;
  /** Said where there is none. */
  absence?: string;
  children: (subject: Subject) => ReactNode;
};

/** Back to where the rider has come from, or to the map. */
export function useWayOut() {
  const { hasPerviousRoute, goBack, reset } = useAppNavigation();
  return () => (hasPerviousRoute ? goBack() : reset({ routes: [{ name: ScreenNames.DASHBOARD_SCREEN }] }));
}

/**
 * The outer half of a page that is about one thing, such as a bill to pay: it waits for it, and leads back when there
 * is none. So the inner half always has it.
 */
export function SubjectGate<Subject>({
  subject,
  onRetry,
  goBack,
  absence = '找不到相關資料，可能已完成或不再提供。',
  children,
}: Props<Subject>) {
  const wayOut = useWayOut();
  useLoadingWhile(subject === undefined && !onRetry);
  if (subject !== undefined && subject !== null) return children(subject);
  if (subject === undefined && !onRetry) return null;

  const wayBack = <NoticeButton id={BUTTON_ID.MAIN.GO_BACK} title="返回" onPress={goBack ?? wayOut} />;
  if (onRetry) return <LoadFailed onRetry={onRetry}>{wayBack}</LoadFailed>;
  return <PageNotice text={absence}>{wayBack}</PageNotice>;
}
