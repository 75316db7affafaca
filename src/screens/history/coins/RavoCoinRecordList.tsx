import { useMemo, useState } from 'react';
import { type DimensionValue, Image, ScrollView, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Picker } from '@/components/Picker';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { useAccountTransactionLogs, useRentalLogs } from '@/hooks/queries/userQueryHooks';
import { RentalLogsFactory } from '@/models/rentalLog';
import type { AppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import coin from '@/styles/images/icon_30px_coin_3x.png';
import dinosaur from '@/styles/images/illustration_tobrin_3x.png';
import { Typography } from '@/styles/typography';
import { coinRecords } from './coinRecords';
import { COIN_RECORD_FILTER_TYPE, type CoinRecordFilter, filterTypeNameMap } from './transactionLog';

type Navigation = Pick<AppNavigation, 'push'>;

function NoCoinRecords({ navigation }: { navigation: Navigation }) {
  return (
    <View style={styles.empty}>
      <Image source={dinosaur} style={styles.dinosaur} />
      <Text style={styles.emptyText}>你還沒有任何咘幣紀錄</Text>
      <Text style={styles.emptyText}>快來咘一波吧！</Text>
      <TrackedButton
        id={BUTTON_ID.MAIN.GO_TO(ScreenNames.DASHBOARD_SCREEN)}
        hitSlop={12}
        onPress={() => navigation.push(ScreenNames.DASHBOARD_SCREEN)}
      >
        <Text style={styles.link}>前往借車</Text>
      </TrackedButton>
    </View>
  );
}

/** What the rider's coins came from and went to. */
export function RavoCoinRecordList({ width = '100%', navigation }: { width?: DimensionValue; navigation: Navigation }) {
  const [filter, setFilter] = useState<CoinRecordFilter>(COIN_RECORD_FILTER_TYPE.ALL);
  const { data: records } = useAccountTransactionLogs();
  const { data: rides } = useRentalLogs();
  const rentalLogs = useMemo(() => RentalLogsFactory.createRentalLogs(rides), [rides]);
  const rows = useMemo(() => coinRecords(records, rentalLogs, filter), [records, rentalLogs, filter]);

  return (
    <ScrollView style={styles.list} contentContainerStyle={styles.column} showsVerticalScrollIndicator={false}>
      <View style={[styles.filter, { width }]}>
        <Picker
          title="咘幣紀錄"
          value={filter}
          itemsNameMap={filterTypeNameMap}
          onConfirm={(kind) => kind && setFilter(kind as CoinRecordFilter)}
        />
      </View>
      {rows.map(({ id, description, time, amount, isUsed }) => (
        <View key={id} style={[styles.row, { width }]}>
          <View style={styles.texts}>
            <Text style={styles.description}>{description}</Text>
            <Text style={styles.time}>{time}</Text>
          </View>
          <Image source={coin} style={styles.coin} />
          <Text style={[styles.amount, isUsed && styles.used]}>{amount}</Text>
        </View>
      ))}
      {rows.length === 0 && <NoCoinRecords navigation={navigation} />}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  list: { alignSelf: 'stretch' },
  column: { alignItems: 'center', paddingBottom: 32 },
  filter: { alignItems: 'flex-end', paddingBottom: 8 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingVertical: 12,
    borderBottomWidth: 1,
    borderBottomColor: Colors.LIGHT_GRAY,
  },
  texts: { flex: 1 },
  description: { ...Typography.text, color: Colors.TEXT_BLACK },
  time: { ...Typography.caption1, color: Colors.TEXT_GRAY_1 },
  coin: { width: 24, height: 24 },
  amount: { ...Typography.body, color: Colors.PRIMARY_1, fontWeight: '700' },
  used: { color: Colors.ORANGE },
  empty: { alignItems: 'center', paddingTop: 32, gap: 4 },
  dinosaur: { width: 147, height: 124, marginBottom: 12 },
  emptyText: { ...Typography.text, color: Colors.TEXT_GRAY_1 },
  link: {
    ...Typography.text,
    color: Colors.DARK_GREEN,
    fontWeight: '700',
    textDecorationLine: 'underline',
    marginTop: 12,
  },
});
