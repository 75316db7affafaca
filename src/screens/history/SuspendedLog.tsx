import { Image, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames as S } from '@/constants/screenNames';
import type { PenaltyRecord } from '@/models/records/account';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import blackArrow from '@/styles/images/icon_arrow_right_black.png';
import orangeArrow from '@/styles/images/icon_arrow_right_orange.png';
import paidIcon from '@/styles/images/RentalLogs/suspend.png';
import unpaidIcon from '@/styles/images/RentalLogs/unpaid_suspend.png';
import { Typography } from '@/styles/typography';
import { recordTime } from './recordTime';

type Props = {
  suspendedLog: Pick<PenaltyRecord, 'id' | 'fine' | 'description' | 'isSatisfied' | 'startingTime'>;
  disabled?: boolean;
  showRightArrowIcon?: boolean;
};

/** A fine among the rides of the history: to be paid, or paid. */
export function SuspendedLog({ suspendedLog, disabled = false, showRightArrowIcon = true }: Props) {
  const { id, fine, description, isSatisfied, startingTime } = suspendedLog;
  const { navigate } = useAppNavigation();
  const target = isSatisfied ? S.SUSPENDED_LOG_DETAILS_SCREEN : S.SUSPENDED_IMPOSE_FINE_CHECKOUT_SCREEN;
  const color = { color: isSatisfied ? Colors.BLACK : Colors.ORANGE };

  return (
    <TrackedButton
      id={`${BUTTON_ID.MAIN.GO_TO(target)}_${id}`}
      disabled={disabled}
      hitSlop={0}
      style={styles.band}
      onPress={() => navigate(target, { suspendedId: id })}
    >
      <View style={styles.row}>
        <Image source={isSatisfied ? paidIcon : unpaidIcon} style={styles.picture} />
        <View style={styles.texts}>
          <Text style={[styles.title, color]}>停權罰金</Text>
          <Text style={[styles.time, color]}>{recordTime(startingTime)}</Text>
        </View>
        <Text style={[styles.title, color]}>{`$${fine}`}</Text>
        <View style={styles.arrow}>
          {showRightArrowIcon && <Image source={isSatisfied ? blackArrow : orangeArrow} style={styles.arrow} />}
        </View>
      </View>
      {!isSatisfied && (
        <Text style={styles.reason}>
          {`由於違反騎乘規範「${description}」，因此將帳戶停權。必須繳納 ${fine} 元罰金，方可解鎖此帳戶。若有任何問題，歡迎聯繫ravo客服。`}
        </Text>
      )}
    </TrackedButton>
  );
}

const styles = StyleSheet.create({
  band: { gap: 8, paddingHorizontal: 20, paddingVertical: 12, backgroundColor: Colors.WHITE },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  picture: { width: 58, height: 58, resizeMode: 'contain' },
  texts: { flex: 1, gap: 4 },
  title: { ...Typography.text, fontWeight: '700' },
  time: { ...Typography.caption1 },
  arrow: { width: 20, height: 20, resizeMode: 'contain' },
  reason: { ...Typography.caption1, color: Colors.TEXT_GRAY_1 },
});
