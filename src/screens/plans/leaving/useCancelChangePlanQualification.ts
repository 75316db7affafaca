import type { PlainScreenName } from '@/navigation/screenParams';
import { useGoToMemberInfo } from '@/services/useGoToMemberInfo';

/** Out of ending a plan, or of asking for its money: to the rider's member page. */
export function useCancelChangePlanQualification({ onNavigate }: { onNavigate: (screen: PlainScreenName) => void }) {
  const { getRedirectPageName } = useGoToMemberInfo();
  return { onHandle: () => onNavigate(getRedirectPageName()) };
}
