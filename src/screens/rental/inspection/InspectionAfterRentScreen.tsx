import { useEffect, useLayoutEffect, useRef } from 'react';
import { BUTTON_ID } from '@/components/buttonId';
import { getScreenHeader } from '@/components/ScreenHeader';
import { SubjectGate } from '@/components/SubjectGate';
import { ScreenNames } from '@/constants/screenNames';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useRiderState } from '@/screens/rental/state/useRiderState';
import { Typography } from '@/styles/typography';
import { InspectionContent } from './InspectionContent';

/** The machine is rented by now: both ways on lead through the ride, none of them undoes it. */
export function InspectionAfterRentScreen() {
  const { push, replace, setOptions } = useAppNavigation();
  const { rentingMachine, knowledge, reload } = useRiderState();
  // A reload of the machines may miss the ride for a moment.
  const ridden = useRef(rentingMachine);
  ridden.current ??= rentingMachine;
  // A link leads here too.
  const isWithoutRide = knowledge === 'KNOWN' && !ridden.current;
  useEffect(() => {
    if (isWithoutRide) replace(ScreenNames.DASHBOARD_SCREEN, {}, { ignoreAddCurrentPageToRouteHistory: true });
  }, [isWithoutRide, replace]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: set once; a header made anew would lose its state
  useLayoutEffect(() => {
    const header = getScreenHeader({
      title: '騎乘前檢查',
      customTitleStyle: [Typography.headline, { fontWeight: '500' }],
      shadowShown: false,
      dividerShown: false,
      goBackIconShown: false,
    });
    setOptions({ header, headerShown: true });
  }, []);

  return (
    <SubjectGate subject={ridden.current ?? undefined} onRetry={knowledge === 'FAILED' && reload}>
      {() => (
        <InspectionContent
          confirmButtonId={BUTTON_ID.MAIN.GO_TO(ScreenNames.DASHBOARD_SCREEN)}
          cancelButtonId={BUTTON_ID.MAIN.GO_TO(ScreenNames.GETTING_BILL_SCREEN)}
          confirmButtonText="完成檢查，車輛沒問題"
          cancelButtonText="有問題，進入還車"
          tipsText="若有異常超出一分鐘歸還時間，請使用選單中的「問題回報」聯繫客服人員，並操作還車流程。"
          onConfirmButtonPress={() => push(ScreenNames.DASHBOARD_SCREEN)}
          onCancelButtonPress={() => push(ScreenNames.GETTING_BILL_SCREEN)}
        />
      )}
    </SubjectGate>
  );
}
