/*
 * Draws a suspension fine as a row of the history. `isSatisfied` decides the icon, the target of a
 * press and whether the reason with the amount due is written below. The caller's row props are
 * spread first, so the values set here win over them, while others, such as `disabled`, pass
 * through.
 */
import { StyleSheet } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { EvenText } from '@/components/EvenText';
import { ScreenNames as S } from '@/constants/screenNames';
import type { PenaltyRecord } from '@/models/records/account';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import paidIcon from '@/styles/images/RentalLogs/suspend.png';
import unpaidIcon from '@/styles/images/RentalLogs/unpaid_suspend.png';
import { Typography } from '@/styles/typography';
import { HistoryRow, type HistoryRowProps } from './records/HistoryRow';
import { recordTime } from './recordTime';

type Props = HistoryRowProps & {
  /**
   * Just the five fields that the row reads, so that a fine from the history and one loaded by
   * `useFine` both fit.
   */
  suspendedLog: Pick<PenaltyRecord, 'id' | 'fine' | 'description' | 'isSatisfied' | 'startingTime'>;
};

/** A fine among the rides of the history: to be paid, or paid. */
export function SuspendedLog({ suspendedLog, ...row }: Props) {
  const { id, fine, description, isSatisfied, startingTime } = suspendedLog;
  const { navigate } = useAppNavigation();
  // The target is also part of the button's id, so the id of a fine's row changes once it is paid.
  // Both screens take the same `suspendedId`.
  const target = isSatisfied ? S.SUSPENDED_LOG_DETAILS_SCREEN : S.SUSPENDED_IMPOSE_FINE_CHECKOUT_SCREEN;

  return (
    <HistoryRow
      {...row}
      id={`${BUTTON_ID.MAIN.GO_TO(target)}_${id}`}
      picture={isSatisfied ? paidIcon : unpaidIcon}
      title="停權罰金"
      time={recordTime(startingTime)}
      amount={fine}
      isPaid={isSatisfied}
      onPress={() => navigate(target, { suspendedId: id })}
    >
      {!isSatisfied && (
        <EvenText style={styles.reason}>
          {`由於違反騎乘規範「${description}」，因此將帳戶停權。必須繳納 ${fine} 元罰金，方可解鎖此帳戶。若有任何問題，歡迎聯繫ravo客服。`}
        </EvenText>
      )}
    </HistoryRow>
  );
}

const styles = StyleSheet.create({ reason: { ...Typography.caption1, color: Colors.TEXT_GRAY_1 } });
