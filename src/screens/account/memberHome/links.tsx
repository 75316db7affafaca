/*
 * Holds the links of the member home: two tiles side by side for the records, and a full-width row
 * for the payment settings. Each button takes its tracking id and its destination from the same
 * screen name. They navigate with replace, as the header's buttons do, so the member home isn't
 * kept beneath the opened screen.
 */
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { cardFace } from '@/components/Card';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import type { PlainScreenName } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import card from '@/styles/images/Button/icon_credit_card.png';
import clock from '@/styles/images/icon_30px_clock_3x.png';
import coin from '@/styles/images/icon_30px_coin_3x.png';
import arrow from '@/styles/images/icon_arrow_right_black.png';
import { Typography } from '@/styles/typography';

/**
 * The order here is the order of the tiles from left to right. The screen is also the React key,
 * so two entries must not share one.
 */
const RECORDS: { icon: ImageSourcePropType; text: string; screen: PlainScreenName }[] = [
  { icon: coin, text: '咘幣紀錄', screen: ScreenNames.RAVO_COIN_RECORD_SCREEN },
  { icon: clock, text: '方案紀錄', screen: ScreenNames.CONTRACT_BILL_LIST_SCREEN },
];

export function RecordLinks() {
  const { replace } = useAppNavigation();
  return (
    <View style={styles.tiles}>
      {RECORDS.map(({ icon, text, screen }) => (
        <TrackedButton
          key={screen}
          id={BUTTON_ID.MAIN.GO_TO(screen)}
          style={styles.tile}
          onPress={() => replace(screen)}
        >
          <Image source={icon} style={styles.tileIcon} />
          <Text style={styles.text}>{text}</Text>
        </TrackedButton>
      ))}
    </View>
  );
}

/**
 * Written apart from the tiles because it is laid out as a row, with an arrow at its end.
 */
export function PaySettingLink() {
  const { replace } = useAppNavigation();
  return (
    <TrackedButton
      id={BUTTON_ID.MAIN.GO_TO(ScreenNames.PAY_SETTING_SCREEN)}
      style={styles.row}
      onPress={() => replace(ScreenNames.PAY_SETTING_SCREEN)}
    >
      <Image source={card} style={styles.icon} />
      <Text style={[styles.text, styles.rowText]}>支付設定</Text>
      <Image source={arrow} style={styles.icon} />
    </TrackedButton>
  );
}

/**
 * The tiles have flex 1 and share the width evenly, so a third entry would make them narrower. In
 * the row it is the text that has flex 1, which pushes the arrow to the right edge. cardFace is
 * spread first, so the values after it win.
 */
const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', gap: 12 },
  tile: { ...cardFace, flex: 1, alignItems: 'center', gap: 6, paddingVertical: 14 },
  tileIcon: { width: 30, height: 30 },
  row: { ...cardFace, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16, paddingVertical: 14 },
  icon: { width: 24, height: 24 },
  text: { ...Typography.text, color: Colors.TEXT_BLACK, fontWeight: '500' },
  rowText: { flex: 1 },
});
