/*
 * Lists the minutes that one plan gained and used, by month, with a picker that narrows them by
 * kind. The ids in the route are joined with the rider's contracts and rides, getMinuteRecords
 * turns them into sorted records, and groupByMonth puts these under headings. useListGrowth then
 * limits how many months are rendered until the end of the list is reached. While a source is
 * being fetched and has nothing to show yet, the loading modal stands in for the page; after that
 * RecordPage handles failed reads and the empty list.
 */
import { useMemo, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { ListItem } from '@/components/listComponents';
import { useListGrowth } from '@/components/listGrowth';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { NoData } from '@/components/NoData';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { instantOf } from '@/models/period';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import arrow from '@/styles/images/icon_arrow_right_black.png';
import { Typography } from '@/styles/typography';
import { DateClass } from '@/utils/date';
import { groupByMonth } from '../records/groupByMonth';
import { GrowingMonths, Month, RecordPage, useRowWidth } from '../records/RecordPage';
import { useOwnedContracts } from '../records/useOwnedContracts';
import { useRideHistory } from '../records/useRideHistory';
import {
  getMinuteRecords,
  type MinuteRecord,
  type MinuteRecordFilter,
  minuteRecordTypesNameMap,
} from './minuteRecords';

/**
 * Merged into the shared interface by TypeScript alone, which is how ScreenProps below accepts
 * this route's name. It has no effect at run time.
 */
declare module '@/navigation/screenParams' {
  interface ScreenParams {
    /** Both are needed: without one there is nothing to show. */
    RIDE_PLAN_MINUTES_RECORD_LIST_SCREEN: { userContractId?: number | null; userRidePlanId?: number | null };
  }
}

/**
 * Counted in months, not in records, since useListGrowth is given months.length.
 */
const MONTHS = { step: 2 };
const DETAILS = ScreenNames.RENTAL_LOG_DETAILS_SCREEN;

/**
 * The presence of `ride` decides sign, colour, arrow and whether the row can be pressed. A ride
 * that used 12 minutes reads "- 12 分鐘", a gift of 15 reads "+ 15 分鐘".
 */
function MinuteRow({ record: { kind, time, minutes, ride } }: { record: MinuteRecord }) {
  const { push } = useAppNavigation();
  const width = useRowWidth();
  const row = (
    <ListItem
      width={width}
      left={
        <View>
          <Text style={styles.kind}>{minuteRecordTypesNameMap[kind]}</Text>
          <Text style={styles.time}>{Number.isNaN(instantOf(time)) ? '' : new DateClass(time).YMDHm}</Text>
        </View>
      }
      right={
        <View style={styles.right}>
          <Text style={[styles.minutes, !ride && styles.added]}>{`${ride ? '-' : '+'} ${minutes} 分鐘`}</Text>
          <View style={styles.arrow}>{ride && <Image source={arrow} style={styles.arrow} />}</View>
        </View>
      }
    />
  );
  // Added minutes have no ride to open, so the same row stands in a plain view with the same
  // background.
  if (!ride) return <View style={styles.band}>{row}</View>;
  return (
    <TrackedButton
      id={BUTTON_ID.MAIN.GO_TO(DETAILS)}
      hitSlop={0}
      style={styles.band}
      onPress={() => push(DETAILS, ride)}
    >
      {row}
    </TrackedButton>
  );
}

/**
 * Route params are checked at run time as well: whatever isn't a number becomes null, for which
 * getMinuteRecords returns an empty list.
 */
const idOf = (param: unknown) => (typeof param === 'number' ? param : null);

/** Where the minutes of a plan came from and went to. */
export function RidePlanMinutesRecordListScreen({
  route: { params },
}: ScreenProps<'RIDE_PLAN_MINUTES_RECORD_LIST_SCREEN'>) {
  const [filter, setFilter] = useState<MinuteRecordFilter>('all');
  const contracts = useOwnedContracts();
  const rides = useRideHistory();
  const { userContracts } = contracts;
  const { rentalLogs } = rides;
  // A refetch with data at hand doesn't count, so the list stays in place. A fetch that ended
  // without data doesn't count either, which lets RecordPage show its own state.
  const isLoading = (contracts.isFetching && !userContracts) || (rides.isFetching && !rentalLogs);
  useLoadingWhile(isLoading);

  // Plain numbers or null, so the memo below compares them by value even if the params object is a
  // new one.
  const [userContractId, userRidePlanId] = [idOf(params?.userContractId), idOf(params?.userRidePlanId)];
  // The fallbacks to empty arrays are made inside the memo. Outside, each render would bring new
  // arrays and the records would be built again every time.
  const months = useMemo(() => {
    const known = { userContractId, userRidePlanId, userContracts: userContracts ?? [], rentalLogs: rentalLogs ?? [] };
    return groupByMonth(getMinuteRecords(known, filter), ({ time }) => time);
  }, [userContractId, userRidePlanId, userContracts, rentalLogs, filter]);
  const { count, isWhole, showMore } = useListGrowth(months.length, MONTHS);

  // Must stay below the hooks, which have to run in the same order on every render.
  if (isLoading) return null;
  return (
    <RecordPage
      title="紀錄類型"
      kind={filter}
      names={minuteRecordTypesNameMap}
      onChangeKind={setFilter}
      sources={[contracts, rides]}
      isEmpty={months.length === 0}
      empty={<NoData />}
    >
      <GrowingMonths isWhole={isWhole} onShowMore={showMore}>
        {months.slice(0, count).map(([month, records]) => (
          <Month
            key={month}
            month={month}
            entries={records}
            renderEntry={(record) => <MinuteRow key={record.key} record={record} />}
          />
        ))}
      </GrowingMonths>
    </RecordPage>
  );
}

/**
 * `arrow` sizes both the image and the box around it, so the box keeps its 20 by 20 without an
 * image and the minutes of all rows line up.
 */
const styles = StyleSheet.create({
  band: { backgroundColor: Colors.WHITE },
  kind: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '700' },
  time: { ...Typography.caption1, color: Colors.TEXT_GRAY_1 },
  right: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  minutes: { ...Typography.text, color: Colors.BLACK, fontWeight: '500' },
  added: { color: Colors.TEXT_PRIMARY },
  arrow: { width: 20, height: 20 },
});
