/*
 * Feeds the state of the rider's pause into CalloutTipsBlock, whose button replaces the current
 * screen with the profile.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import { ScreenNames } from '@/constants/screenNames';
import { usePausingUserContract } from '@/hooks/plan/usePausingUserContract';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { DateClass } from '@/utils/date';
import { CalloutTipsBlock } from './CalloutTipsBlock';

/** Wherever a plan is sold: riders who pause read that the purchase ends their pause. */
export function PauseNotice({ style }: { style?: StyleProp<ViewStyle> }) {
  const { replace } = useAppNavigation();
  const { isPausingUserContract, pausingUserContract: pause } = usePausingUserContract();
  // The text is built even while the box is hidden. The check on `pause.ts` keeps a missing time
  // from being formatted; the place of the date then stays empty.
  return (
    <CalloutTipsBlock
      isVisible={isPausingUserContract}
      title="您目前有方案暫停中"
      content={`您的方案將暫停到 ${pause.ts ? new DateClass(pause.ts).YMD : ''} 進行自動續約，現在購買方案將立即終止暫停並套用新購買的方案。`}
      buttonText="前往查看"
      goTo={ScreenNames.PERSONAL_PROFILE_SCREEN}
      style={style}
      onPress={() => replace(ScreenNames.PERSONAL_PROFILE_SCREEN)}
    />
  );
}
