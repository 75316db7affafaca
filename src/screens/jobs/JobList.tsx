/*
 * Shows offers as a list under a header with the filter's summary and the number of offers, and
 * hands a pressed offer to the parent. The ids of the rows on show go to the browse-count hook,
 * and the counts come back through its map, looked up by offer id while the rows are drawn. Offers
 * come from the props and the summary from the filter store.
 */
import { type ReactElement, useCallback } from 'react';
import { StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { LazyLoadingList } from '@/components/LazyLoadingList';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import type { Job } from '@/models/job';
import { useJobFilterStore } from '@/stores/useJobFilterStore';
import { Colors } from '@/styles/colors';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { useJobBrowseCount } from './useJobBrowseCount';

/**
 * A count of 0 is an answer and reads 有 0 人關注. Only undefined means that none has come yet, so a
 * plain truth test would leave offers without followers at the loading text.
 */
function JobRow({ job, browseCount, onPress }: { job: Job; browseCount?: number; onPress: () => void }) {
  return (
    <TrackedButton id={BUTTON_ID.MAIN.SELECT(job.name)} hitSlop={0} style={styles.row} onPress={onPress}>
      <View style={styles.line}>
        <Text style={styles.name}>{job.name}</Text>
        <Text style={styles.small}>{job.appearDate}</Text>
      </View>
      <Text style={styles.customer}>{job.customerName}</Text>
      <View style={styles.line}>
        <Text style={styles.salary}>{job.salaryDesc}</Text>
        <Text style={styles.small}>{browseCount === undefined ? '關注度載入中...' : `有 ${browseCount} 人關注`}</Text>
      </View>
    </TrackedButton>
  );
}

type Props = {
  jobs?: readonly Job[];
  onPressJob: (job: Job) => void;
  /** In place of offers. */
  whenEmpty: ReactElement;
};

export function JobList({ jobs = [], onPressJob, whenEmpty }: Props) {
  const summary = useJobFilterStore(({ jobFilter }) => jobFilter.filteredConditionsString);
  const { jobIdMapBrowseCount, handleUpdateFetchJobsId } = useJobBrowseCount();
  // Keeps its identity as long as handleUpdateFetchJobsId does, so the list isn't handed a new
  // callback when counts arrive and this component renders again.
  const countShown = useCallback(
    (shown: Job[]) => handleUpdateFetchJobsId(shown.map(({ id }) => id)),
    [handleUpdateFetchJobsId],
  );

  // The key joins id and position: offer 100 at positions 0 and 20 gets "100 0" and "100 20". With
  // the id alone React would see the same key twice.
  return (
    <LazyLoadingList
      data={jobs}
      headerRenderer={
        <View style={styles.header}>
          <Text numberOfLines={1} style={styles.summary}>
            篩選：{summary}
          </Text>
          <Text style={styles.total}>{jobs.length} 筆</Text>
        </View>
      }
      emptyRenderer={whenEmpty}
      itemRenderer={(job, index) => (
        <JobRow
          // An offer that moved on while the pages were read comes twice.
          key={`${job.id} ${index}`}
          job={job}
          browseCount={jobIdMapBrowseCount[job.id]}
          onPress={() => onPressJob(job)}
        />
      )}
      onShowItemsChange={countShown}
    />
  );
}

/**
 * In each line of a row one text gives way: name takes the free width and salary may shrink, which
 * leaves room for the date or the count beside it.
 */
const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    gap: 12,
    paddingHorizontal: SIDE_MARGIN,
    paddingBottom: 12,
    borderBottomWidth: 1,
    borderBottomColor: Colors.LIGHT_GRAY,
  },
  summary: { ...Typography.caption1, flex: 1, color: Colors.TEXT_GRAY_1 },
  total: { ...Typography.caption1, color: Colors.PRIMARY_2, fontWeight: '700' },
  row: {
    gap: 4,
    paddingHorizontal: SIDE_MARGIN,
    paddingVertical: 12,
    borderBottomWidth: 1,
    borderBottomColor: Colors.LIGHT_GRAY,
  },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  name: { ...Typography.text, flex: 1, color: Colors.PRIMARY_2, fontWeight: '700' },
  small: { ...Typography.caption2, color: Colors.TEXT_GRAY_1 },
  customer: { ...Typography.caption1, color: Colors.TEXT_BLACK },
  salary: {
    ...Typography.caption2,
    flexShrink: 1,
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderRadius: 5,
    overflow: 'hidden',
    backgroundColor: Colors.LIGHT_GREEN_6,
    color: Colors.PRIMARY_2,
    fontWeight: '500',
  },
});
