/*
 * Shows one job offer inside a bottom sheet and reports each showing as a click. The parent
 * decides through `isVisible` and `job` what is shown; both the report and the content follow from
 * these two. The customer's name doubles as a button for directions when the offer has a place.
 */
import { BottomSheetScrollView } from '@gorhom/bottom-sheet';
import { useEffect } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import type { Job } from '@/models/job';
import { showTheWay } from '@/services/showTheWay';
import { Colors } from '@/styles/colors';
import navigationIcon from '@/styles/images/icon_navigation.png';
import backArrow from '@/styles/images/Jobs/arrow_left_grey.png';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import type { Coordinate } from '@/utils/geo';
import { useLatest } from '@/utils/useLatest';
import { useRecordClickJob } from './useRecordClickJob';

/** Above it lies the button that leads to the offer's own page. */
const ROOM_FOR_FOOTER = 112;

/**
 * `value` takes the width that the label leaves, so long texts wrap beside the label and not below
 * it.
 */
const Row = ({ label, value, isStrong = false }: { label: string; value: string; isStrong?: boolean }) => (
  <View style={styles.row}>
    <Text style={styles.label}>{label}</Text>
    <Text style={[styles.value, isStrong && styles.strong]}>{value}</Text>
  </View>
);

/**
 * Without a place there is nowhere to lead to, so the name stays plain text. Otherwise a press
 * hands the rider's coordinates and the job to `showTheWay`; the coordinates may be incomplete or
 * empty.
 */
function Customer({ job, userCoords }: { job: Job; userCoords: Partial<Coordinate> }) {
  if (!job.hasPlace) return <Text style={styles.customer}>{job.customerName}</Text>;
  return (
    <TrackedButton id={BUTTON_ID.MAIN.NAVIGATION} style={styles.navigation} onPress={() => showTheWay(userCoords, job)}>
      <Image source={navigationIcon} style={styles.icon} />
      <Text style={[styles.customer, styles.link]}>{job.customerName}</Text>
    </TrackedButton>
  );
}

type Props = {
  isVisible?: boolean;
  job?: Job | null;
  isGoBackButtonVisible?: boolean;
  school?: string | null;
  department?: string | null;
  userCoords?: Partial<Coordinate>;
  onGoBack: () => void;
};

export function JobInformation({
  isVisible = false,
  job = null,
  isGoBackButtonVisible = false,
  school = null,
  department = null,
  userCoords = {},
  onGoBack,
}: Props) {
  const { mutate: recordClick } = useRecordClickJob();
  // Undefined while hidden, so that hiding and showing the same offer counts again: ids 7,
  // undefined, 7 give two records, while a mere new render with 7 gives none.
  const shownId = isVisible ? job?.id : undefined;
  // Kept in a ref because school and department belong in the record but must not cause one. If
  // they arrive after the offer is shown, the effect does not run again, and the record holds what
  // was known at the time.
  const rider = useLatest({ school, department });
  useEffect(() => {
    // Compared with undefined and not tested for truth, so an id of 0 would count too.
    if (shownId !== undefined) recordClick({ ...rider.current, jobId: shownId });
  }, [shownId, recordClick]);

  // Stands below the hooks, which must run in the same order on every render, hidden or not. The
  // component stays mounted while hidden, and this is how the effect sees the id go away.
  if (!isVisible || !job) return null;
  return (
    // Each offer begins at its top.
    <BottomSheetScrollView key={job.id} contentContainerStyle={styles.content}>
      {isGoBackButtonVisible && (
        <TrackedButton
          id={BUTTON_ID.MAIN.GO_BACK}
          accessibilityLabel="返回列表"
          hitSlop={12}
          style={styles.back}
          onPress={onGoBack}
        >
          <Image source={backArrow} style={styles.icon} />
        </TrackedButton>
      )}
      <Text role="heading" numberOfLines={2} style={styles.name}>
        {job.name}
      </Text>
      <Customer job={job} userCoords={userCoords} />
      <Row label="待遇" value={job.salaryDesc} isStrong />
      <Row label="時段" value={job.workTime} />
      <Row label="學歷" value={job.optionEdu} />
      <Row label="內容" value={job.description} />
      <Text style={styles.label}>本資料由 104 人力銀行提供</Text>
    </BottomSheetScrollView>
  );
}

/**
 * The bottom padding keeps the last line clear of the footer at the end of the scroll.
 * `flexShrink` on the customer's name makes a long one wrap beside the icon instead of running out
 * of the row.
 */
const styles = StyleSheet.create({
  content: { gap: 12, paddingHorizontal: SIDE_MARGIN, paddingBottom: ROOM_FOR_FOOTER },
  back: { alignSelf: 'flex-start' },
  icon: { width: 24, height: 24 },
  name: { ...Typography.title2, color: Colors.PRIMARY_2, fontWeight: '700' },
  navigation: { minHeight: 28, flexDirection: 'row', alignItems: 'center', gap: 6 },
  customer: { ...Typography.text, flexShrink: 1, color: Colors.TEXT_BLACK },
  link: { color: Colors.DARK_GREEN, fontWeight: '500', textDecorationLine: 'underline' },
  row: { flexDirection: 'row', gap: 16 },
  label: { ...Typography.caption1, color: Colors.TEXT_GRAY_1 },
  value: { ...Typography.caption1, flex: 1, color: Colors.TEXT_BLACK },
  strong: { color: Colors.PRIMARY_2, fontWeight: '700' },
});
