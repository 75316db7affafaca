/*
 * Picks the text and link for an empty ride list: an invitation to ride, or under the plan filter
 * either a plain notice or an offer to buy a plan.
 */
import { ScreenNames as S } from '@/constants/screenNames';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useRidePlanStore } from '@/stores/ridePlanStore';
import { EmptyHistory } from '../records/EmptyHistory';

export function NoRentalLog({ isFilterRidePlanRentalLog }: { isFilterRidePlanRentalLog: boolean }) {
  const { navigate } = useAppNavigation();
  // True as well until the plan info was taken, so the offer to buy waits until it is clear that
  // no contract runs.
  const mayHavePlan = useRidePlanStore(
    ({ runningUserContract, isAlreadyTakenRidePlanInfo }) => !!runningUserContract || !isAlreadyTakenRidePlanInfo,
  );
  if (!isFilterRidePlanRentalLog) {
    return (
      <EmptyHistory
        texts={['你還沒有任何騎乘紀錄', '快來咘一波吧！']}
        link={{ text: '前往借車', screen: S.DASHBOARD_SCREEN, onPress: () => navigate(S.DASHBOARD_SCREEN) }}
      />
    );
  }
  // A rider whose plan is not read may have one.
  if (mayHavePlan) return <EmptyHistory texts={['查無資料']} />;
  return (
    <EmptyHistory
      texts={['目前尚未購買方案']}
      link={{ text: '立即購買', screen: S.PLAN_LIST_SCREEN, onPress: () => navigate(S.PLAN_LIST_SCREEN) }}
    />
  );
}
