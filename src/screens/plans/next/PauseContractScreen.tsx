/*
 * Offers a leaving rider a pause of his plan instead, from the end of the current period for a
 * chosen number of months. `PauseOffer` derives the resume date from that choice, sends it with
 * the pause and shows it in the footnote. Cancelling the renewal and saving the pause can come
 * apart, so the page also recognises a pause that was left half done. Declining goes through
 * `useHandleUserContract`, and either action blocks both buttons.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { CurrentChoice } from '@/components/ChoiceScrollView';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { SubjectGate } from '@/components/SubjectGate';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { useRepeatedPress } from '@/components/useRepeatedPress';
import { ScreenNames } from '@/constants/screenNames';
import { usePauseUserContract } from '@/hooks/mutations/machineContractMutationHooks';
import { useNextPeriodFacts } from '@/hooks/plan/useNextPeriodFacts';
import { usePauseLeft } from '@/hooks/queries/pauseLeft';
import type { UserContract } from '@/models/userContract';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import banner from '@/styles/images/TerminationContract/pause_contract_banner.png';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { DateClass } from '@/utils/date';
import { BannerPage } from '../BannerPage';
import { type LeavingRequest, useHandleUserContract } from '../leaving/useHandleUserContract';
import { RadioRing } from '../RadioRing';
import { resumeDateOf } from './dates';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    PAUSE_CONTRACT_SCREEN: LeavingRequest;
  }
}

/**
 * Each number is the key and label of a row and also the months passed to `resumeDateOf`.
 */
const PERIODS = [1, 2];
const UNFINISHED = '暫停尚未完成，請再按一次「暫停方案」。';

type Facts = { running: UserContract; isPaused: boolean; request: LeavingRequest };

function PauseOffer({ running, isPaused, request }: Facts) {
  const { push } = useAppNavigation();
  const { mutateAsync: pause, isLoading: isPausing } = usePauseUserContract();
  const decline = useHandleUserContract(request, null, { ignorePersuadeUserToStay: true });
  const [months, setMonths] = useState(1);
  const { data: pauseLeft } = usePauseLeft();
  // A pause and a termination contradict each other, so neither may start while the other is being
  // sent.
  const isBusy = isPausing || decline.isLoading;
  useLoadingWhile(isBusy);

  const endDate = new DateClass(running.endTime).YMD;
  // Counted from the end of the current period, not from today: an end on 2999/01/01 and one month
  // give 2999/02/01.
  const resumeDate = resumeDateOf(endDate, months);

  // `months` goes along as the second argument, so that an unfinished press belongs to the period
  // it was made for. If the rider picks another one meanwhile, the old press must not finish with
  // a date he no longer wants; he has to press again.
  const { press: confirm, isUnfinished } = useRepeatedPress(async () => {
    await pause({
      userContactId: running.id,
      pauseContractId: running.contractId as number,
      nextRenewUserContractTime: resumeDate,
    });
    // Reached only when the pause has succeeded. The page that follows gets the same date that was
    // sent.
    push(ScreenNames.SUCCESSFUL_HANDLED_CONTRACT_SCREEN, { pauseUserContract: true, pauseUntilAt: resumeDate });
  }, months);

  // An earlier press, perhaps before the app was closed, has cancelled the renewal and not saved the pause.
  const isHalfDone = !!running.isAutoRenewCanceled && !isPaused && running.id === pauseLeft;
  // No notice is shown while something is being sent. Otherwise a half-done pause comes first, as
  // it also tells that the renewal is already cancelled; then an unfinished press, then what
  // declining has left undone.
  return (
    <BannerPage
      banner={banner}
      titles={['要暫停一段時間嗎？']}
      texts={[`方案會在您的帳單週期 ${endDate} 結束時暫停，在期間我們不會向您收費。`]}
      notice={
        !isBusy && (isHalfDone ? `自動續約已取消，但${UNFINISHED}` : (isUnfinished && UNFINISHED) || decline.notice)
      }
      footnote={`會在您於 ${resumeDate} 的恢復方案間向您收取費用`}
      buttons={[
        { id: BUTTON_ID.MAIN.CONFIRM, title: '暫停方案', isDisabled: isBusy, onPress: confirm },
        {
          id: BUTTON_ID.MAIN.CANCEL,
          title: '不用了',
          isSecond: true,
          isDisabled: isBusy,
          onPress: decline.handleUserContract,
        },
      ]}
    >
      <View role="radiogroup">
        {PERIODS.map((period) => (
          <CurrentChoice key={period} isCurrent={period === months}>
            <TrackedButton
              id={BUTTON_ID.MAIN.SELECT(`pause_contract_period_${period}`)}
              accessibilityRole="radio"
              aria-checked={period === months}
              hitSlop={0}
              style={styles.row}
              onPress={() => setMonths(period)}
            >
              <RadioRing isSelected={period === months} selectedColor={Colors.GREY} unselectedColor={Colors.GREY} />
              <Text style={styles.label}>{`${period} 個月`}</Text>
            </TrackedButton>
          </CurrentChoice>
        ))}
      </View>
    </BannerPage>
  );
}

/** Offers riders who leave a pause of one or two months. */
export function PauseContractScreen({ route: { params: request = {} } }: ScreenProps<'PAUSE_CONTRACT_SCREEN'>) {
  const { facts, onRetry } = useNextPeriodFacts();
  // A pause needs both the end time, from which the dates are counted, and the contract id, which
  // is sent. A running contract without either counts as none and gives null, while facts still
  // loading stay undefined.
  const running = facts && (facts.running?.endTime && facts.running.contractId ? facts.running : null);
  return (
    <SubjectGate subject={running} onRetry={onRetry}>
      {(known) => <PauseOffer running={known} isPaused={!!facts?.isPausing} request={request} />}
    </SubjectGate>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 52, paddingHorizontal: SIDE_MARGIN },
  label: { ...Typography.text, color: Colors.TEXT_BLACK },
});
