/*
 * Lists the changes of the rider's coins under a picker for all, used or earned ones. Two queries
 * feed it: the transaction logs make the rows, and the ride history lends ride payments their time
 * and description. `coinRecords` joins and filters both, and the result is drawn as it comes. The
 * caller gives the row width and the navigation.
 */
import { useMemo, useState } from 'react';
import { type DimensionValue, Image, ScrollView, StyleSheet, View } from 'react-native';
import { LoadFailed } from '@/components/LoadFailed';
import { Picker } from '@/components/Picker';
import { Text } from '@/components/Text';
import { ScreenNames } from '@/constants/screenNames';
import { useAccountTransactionLogs } from '@/hooks/queries/userQueryHooks';
import type { AppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import coin from '@/styles/images/icon_30px_coin_3x.png';
import { Typography } from '@/styles/typography';
import { EmptyHistory } from '../records/EmptyHistory';
import { useRideHistory } from '../records/useRideHistory';
import { coinRecords } from './coinRecords';
import { COIN_RECORD_FILTER_TYPE, type CoinRecordFilter, filterTypeNameMap } from './transactionLog';

/**
 * The list needs no more than `push`, so a caller can pass any object that has it.
 */
type Navigation = Pick<AppNavigation, 'push'>;

const { DASHBOARD_SCREEN } = ScreenNames;

/** What the rider's coins came from and went to. */
export function RavoCoinRecordList({ width = '100%', navigation }: { width?: DimensionValue; navigation: Navigation }) {
  // The picker's empty choice is ignored, so the filter always holds one of the three kinds.
  const [filter, setFilter] = useState<CoinRecordFilter>(COIN_RECORD_FILTER_TYPE.ALL);
  const { data: records, isError, isFetching, refetch } = useAccountTransactionLogs();
  const { rentalLogs } = useRideHistory();
  // The rows don't wait for the rides: until those arrive, an empty list stands in and a ride
  // payment shows its own creation time. The `?? []` is inside the callback, because a new array
  // among the dependencies would defeat the memo.
  const rows = useMemo(() => coinRecords(records, rentalLogs ?? [], filter), [records, rentalLogs, filter]);

  // "No records" needs loaded records, so it isn't said during the first load; it does appear when
  // the filter matches nothing. The failure notice needs the absence of records, so a failed
  // refetch leaves the old rows in place, and it goes away while a retry runs.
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
      {records && rows.length === 0 && (
        <EmptyHistory
          texts={['你還沒有任何咘幣紀錄', '快來咘一波吧！']}
          link={{ text: '前往借車', screen: DASHBOARD_SCREEN, onPress: () => navigation.push(DASHBOARD_SCREEN) }}
        />
      )}
      {!records && isError && !isFetching && <LoadFailed what="咘幣紀錄" onRetry={refetch} />}
    </ScrollView>
  );
}

/**
 * `flexGrow` lets a short content fill the list's height, and `alignItems` centres rows that are
 * narrower than the list.
 */
const styles = StyleSheet.create({
  list: { alignSelf: 'stretch' },
  column: { flexGrow: 1, alignItems: 'center', paddingBottom: 32 },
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
});
