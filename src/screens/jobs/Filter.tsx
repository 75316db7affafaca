/*
 * Shows the button to the filter screen and a row of chips for the school's lists. A press on a
 * chip either changes the filter in the store and has the offers loaded again, or, for a rider
 * without a valid passport, remembers the chip and opens the invitation. A chip named by the route
 * goes through the same `select` once the component is mounted, or later when the popular list has
 * grown long enough.
 */
import { useEffect, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { specificConditionKeys } from '@/models/jobConditions';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useEnterFromJobsScreenStore } from '@/stores/useEnterFromJobsScreenStore';
import { useJobFilterStore } from '@/stores/useJobFilterStore';
import { Colors } from '@/styles/colors';
import greenFilter from '@/styles/images/Jobs/filter_green.png';
import whiteFilter from '@/styles/images/Jobs/filter_white.png';
import { Shadows } from '@/styles/shadows';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { useLatest } from '@/utils/useLatest';
import { PassportInvitation } from './PassportInvitation';

type Props = {
  hasValidAccountPassport?: boolean;
  /** Or could not be read: who has a pass must not be asked to apply for one. */
  isPassportApplyLoading?: boolean;
  /** How many offers are in demand among those who study the same as the rider. */
  popularJobNosCount?: number;
  /** The chip with which the rider arrives, as far as the route tells. */
  defaultFilterJobType?: unknown;
  handleRefetchJobs?: () => void;
};

/** The way to the filter, and the two lists of the rider's school. */
export function Filter({
  hasValidAccountPassport = false,
  isPassportApplyLoading = true,
  popularJobNosCount = 0,
  defaultFilterJobType,
  handleRefetchJobs = () => {},
}: Props) {
  const { replace } = useAppNavigation();
  const { jobFilter, setJobFilter } = useJobFilterStore();
  const [isInvited, setIsInvited] = useState(false);
  // Equality is enough: with a minimum of 5, a count of 5 is long and 4 is not.
  const isPopularListLong = popularJobNosCount >= jobFilter.specificConditionMinimumRequiredJobNosCount;

  // Chooses the first option of the condition with this key. The filter object itself is changed,
  // so the new choice is already in it when `handleRefetchJobs` runs; `setJobFilter` then hands it
  // to the store.
  const select = (key: string) => {
    // The one that the store holds now, which may be newer than what is rendered.
    const filter = useJobFilterStore.getState().jobFilter;
    const condition = filter.specificConditions.find((candidate) => candidate.key === key);
    const [option] = condition?.options ?? [];
    // An unknown key, or a condition without options, changes nothing and loads nothing.
    if (!condition || !option) return;
    filter.setFilteredConditions(condition, option.key);
    handleRefetchJobs();
    setJobFilter(filter);
  };

  // Without a passport the filter stays as it is. The key goes to a store of its own, so the wish
  // outlives this component.
  const press = (key: string) => {
    if (hasValidAccountPassport) return select(key);
    useEnterFromJobsScreenStore.getState().setFilterJobType(key);
    setIsInvited(true);
  };

  // Held as the latest closure, so the effect below sees current props without listing them. With
  // a minimum of 5, a rider sent here for POPULAR gets nothing at a count of 0; when the count
  // turns to 7 the effect runs again and selects it.
  const arrive = useLatest(() => {
    const { AROUND, POPULAR } = specificConditionKeys;
    if (defaultFilterJobType === AROUND) select(AROUND);
    if (defaultFilterJobType === POPULAR && isPopularListLong) select(POPULAR);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each count says anew whether the list is long enough
  useEffect(() => arrive.current(), [popularJobNosCount]);

  // No chips until the passport is settled. A rider without one sees every condition, whatever the
  // count, since a press only invites. A rider with one sees AROUND, and the others only when the
  // popular list is long enough.
  const chips = isPassportApplyLoading
    ? []
    : jobFilter.specificConditions.filter(
        ({ key }) => !hasValidAccountPassport || key === specificConditionKeys.AROUND || isPopularListLong,
      );
  // Drives both the fill of the filter button and its icon: the white icon goes on the dark fill,
  // the green one on white.
  const isRegular = jobFilter.hasFilteredWithoutSpecificCondition();

  return (
    <View style={styles.row}>
      <TrackedButton
        id={BUTTON_ID.MAIN.GO_TO(ScreenNames.JOB_FILTER_SCREEN)}
        accessibilityLabel="篩選"
        style={[styles.button, styles.filter, isRegular && styles.chosen]}
        onPress={() => replace(ScreenNames.JOB_FILTER_SCREEN)}
      >
        <Image source={isRegular ? whiteFilter : greenFilter} style={styles.icon} />
      </TrackedButton>
      {chips.map(({ key, text }) => {
        const isChosen = jobFilter.isFilteredCondition(key);
        return (
          <TrackedButton
            key={key}
            id={BUTTON_ID.MAIN.DISPLAY(key)}
            accessibilityRole="checkbox"
            aria-checked={isChosen}
            style={[styles.button, styles.chip, isChosen && styles.chosen]}
            onPress={() => press(key)}
          >
            <Text style={[styles.text, isChosen && styles.chosenText]}>{text}</Text>
          </TrackedButton>
        );
      })}
      <PassportInvitation isVisible={isInvited} onClose={() => setIsInvited(false)} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 8, paddingHorizontal: SIDE_MARGIN, paddingVertical: 8 },
  button: {
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 20,
    backgroundColor: Colors.WHITE,
    ...Shadows.ON_MAP,
  },
  filter: { width: 40 },
  chip: { paddingHorizontal: 16 },
  chosen: { backgroundColor: Colors.PRIMARY_2 },
  icon: { width: 24, height: 24 },
  text: { ...Typography.caption1, color: Colors.PRIMARY_2, fontWeight: '500' },
  chosenText: { color: Colors.WHITE },
});
