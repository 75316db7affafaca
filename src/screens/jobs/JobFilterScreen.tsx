/*
 * Lets the rider edit a keyword and conditions on a working copy of the stored filter, and puts
 * that copy in the store when the search is pressed. Every change goes through `edit`, which
 * copies the filter, changes the copy and makes it the new state, from which `Condition` and
 * `Tips` are drawn. Going back drops the copy, so the store keeps what it had.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { BackArrow } from '@/components/BackArrow';
import { BUTTON_ID } from '@/components/buttonId';
import { PrimaryButton } from '@/components/PrimaryButton';
import { HEADER_HEIGHT, HEADER_MARGIN_TOP, HOME_BAR_HEIGHT } from '@/components/ScreenHeader';
import { SecondButton } from '@/components/SecondButton';
import { Text } from '@/components/Text';
import { TextInput } from '@/components/TextInput';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import type { FilteredCondition, JobCondition, JobOptionKey } from '@/models/jobConditions';
import { JobFilter } from '@/models/jobFilter';
import type { NoParams } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useJobFilterStore } from '@/stores/useJobFilterStore';
import { Colors } from '@/styles/colors';
import { Shadows } from '@/styles/shadows';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';

/**
 * Adds this screen's name to the shared parameter map by declaration merging, so the entry lives
 * beside the screen it describes.
 */
declare module '@/navigation/screenParams' {
  interface ScreenParams {
    JOB_FILTER_SCREEN: NoParams;
  }
}

/**
 * Copies the option lists too, not just the entries. A shallow copy would share its arrays with
 * the source, and a change to one filter would show in the other. `[1, 2]` becomes a new array,
 * while a single key such as `1` is passed on as it is.
 */
const copyOf = (entries: FilteredCondition[]) =>
  entries.map(({ conditionKey, optionKeys }) => ({
    conditionKey,
    optionKeys: Array.isArray(optionKeys) ? [...optionKeys] : optionKeys,
  }));

/** The rider's own copy of the filter: nobody else sees its changes before the search. */
function useWorkingFilter() {
  // The initializer runs at mount only and reads the store without subscribing, so later changes
  // in the store don't overwrite what the rider is editing.
  const [filter, setFilter] = useState(() => {
    const { keyword, filteredConditions, isFilteredAroundJobs, isFilteredPopularJobs } =
      useJobFilterStore.getState().jobFilter;
    // With a school's list active, only the keyword is carried over; passing null lets `JobFilter`
    // start from its own default conditions.
    const isOfSchool = isFilteredAroundJobs || isFilteredPopularJobs;
    return new JobFilter(keyword, isOfSchool ? null : copyOf(filteredConditions));
  });
  // React renders again only for a new object, so the change is made on a fresh copy and never on
  // `filter` itself. Each call starts from the filter of the current render, so changes that
  // belong together must go into one `change` callback.
  const edit = (change: (filter: JobFilter) => void) => {
    const edited = new JobFilter(filter.keyword, copyOf(filter.filteredConditions));
    change(edited);
    setFilter(edited);
  };
  return { filter, edit };
}

/** How many options can still be chosen, for conditions that share a limit. */
function Tips({ filter, condition: { column } }: { filter: JobFilter; condition: JobCondition }) {
  // A condition without a column shares no limit, so there is nothing to count.
  if (!column) return null;
  const name = filter.conditionsLimitNameGroupByColumn[column];
  // For a limit of 10, nine choices read 已選擇 9/10 in grey; the tenth turns the line red and makes
  // it 已達上限 10/10.
  const isFull = filter.isOverOptionsKeysLimitByColumnAfterAddedOption(column);
  const count = `${filter.getConditionOptionsCount(column)}/${filter.optionsLimitByColumn[column]}`;
  return (
    <Text style={[styles.tips, isFull && styles.full]}>
      {name}
      {isFull ? '已達上限' : '已選擇'} {count}
    </Text>
  );
}

/**
 * `onPress` gets the option's key alone; the screen binds the condition to it.
 */
type ConditionProps = { filter: JobFilter; condition: JobCondition; onPress: (optionKey: JobOptionKey) => void };

function Condition({ filter, condition, onPress }: ConditionProps) {
  // The limit belongs to the column, so choices made in another condition of the same column can
  // fill it as well.
  const isFull = filter.isOverOptionsKeysLimitByColumnAfterAddedOption(condition.column);
  return (
    <View style={styles.condition}>
      {condition.showTips && <Tips filter={filter} condition={condition} />}
      <Text role="heading" style={styles.title}>
        {condition.text}
      </Text>
      <View style={styles.options}>
        {condition.options.map(({ key, text }) => {
          const isChosen = filter.existConditionOption(condition, key);
          // At the limit only the unchosen options are locked. The chosen ones must stay
          // pressable, or the rider could not take any back.
          const isDisabled = isFull && !isChosen;
          return (
            <TrackedButton
              key={key}
              id={BUTTON_ID.MAIN.SELECT(key)}
              accessibilityRole="checkbox"
              aria-checked={isChosen}
              hitSlop={4}
              disabled={isDisabled}
              style={[styles.option, isChosen && styles.chosen]}
              onPress={() => onPress(key)}
            >
              <Text style={[styles.text, isChosen && styles.chosenText, isDisabled && styles.disabledText]}>
                {text}
              </Text>
            </TrackedButton>
          );
        })}
      </View>
    </View>
  );
}

export function JobFilterScreen() {
  const { goBack, push } = useAppNavigation();
  const { filter, edit } = useWorkingFilter();
  // The filter is stored before the move, so the jobs screen finds it there. From then on the
  // store and this screen hold the same object; that does no harm because `edit` works on copies.
  const search = () => {
    useJobFilterStore.getState().setJobFilter(filter);
    push(ScreenNames.JOBS_SCREEN);
  };

  // `keyboardShouldPersistTaps` lets a tap on an option count while the keyboard is open; by
  // default the first tap would only close the keyboard.
  return (
    <View style={styles.screen}>
      <View style={styles.header}>
        <BackArrow onPress={goBack} />
        <TextInput
          style={styles.keyword}
          placeholder="關鍵字：助理、短期、門市"
          placeholderTextColor={Colors.TEXT_GRAY_1}
          value={filter.keyword}
          onChangeText={(keyword) => edit((edited) => edited.setFilteredKeyWord(keyword))}
        />
      </View>
      <ScrollView contentContainerStyle={styles.conditions} keyboardShouldPersistTaps="handled">
        {filter.conditions.map((condition) => (
          <Condition
            key={condition.key}
            filter={filter}
            condition={condition}
            onPress={(optionKey) => edit((edited) => edited.setFilteredConditions(condition, optionKey))}
          />
        ))}
      </ScrollView>
      <View style={styles.footer}>
        <View style={styles.button}>
          <TrackedButton
            render={SecondButton}
            id={BUTTON_ID.MAIN.CLEAN}
            title="清除條件"
            width="100%"
            onPress={() => edit((edited) => edited.resetFilteredConditions())}
          />
        </View>
        <View style={styles.button}>
          <TrackedButton
            render={PrimaryButton}
            id={BUTTON_ID.MAIN.CONFIRM}
            title="搜尋"
            width="100%"
            onPress={search}
          />
        </View>
      </View>
    </View>
  );
}

/**
 * The footer lies over the list, so `conditions` has a large bottom padding that lets the last
 * options scroll clear of it. The footer's own padding is at least 24 and grows with a taller home
 * bar. `lineHeight: undefined` takes back the value that `Typography.text` may bring to the input.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.WHITE },
  header: {
    height: HEADER_HEIGHT + HEADER_MARGIN_TOP,
    paddingTop: HEADER_MARGIN_TOP,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingLeft: 13,
    paddingRight: 20,
  },
  keyword: {
    ...Typography.text,
    lineHeight: undefined,
    flex: 1,
    height: 44,
    paddingHorizontal: 16,
    borderWidth: 1,
    borderColor: Colors.LIGHT_GREY,
    borderRadius: 10,
    color: Colors.TEXT_BLACK,
  },
  conditions: { gap: 24, paddingHorizontal: SIDE_MARGIN, paddingTop: 16, paddingBottom: 200 },
  condition: { gap: 12 },
  tips: { ...Typography.caption1, color: Colors.TEXT_GRAY_1 },
  full: { color: Colors.ERROR_RED },
  title: { ...Typography.body, color: Colors.PRIMARY_2, fontWeight: '700' },
  options: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  option: {
    height: 36,
    justifyContent: 'center',
    paddingHorizontal: 16,
    borderWidth: 1,
    borderColor: Colors.LIGHT_GRAY,
    borderRadius: 18,
    backgroundColor: Colors.LIGHT_GRAY_8,
  },
  chosen: { borderColor: Colors.PRIMARY_1, backgroundColor: Colors.LIGHT_PRIMARY_2 },
  text: { ...Typography.caption1, color: Colors.TEXT_BLACK },
  chosenText: { color: Colors.DARK_GREEN, fontWeight: '500' },
  disabledText: { color: Colors.LIGHT_GRAY_1 },
  footer: {
    position: 'absolute',
    bottom: 0,
    width: '100%',
    flexDirection: 'row',
    gap: 12,
    paddingHorizontal: SIDE_MARGIN,
    paddingTop: 16,
    paddingBottom: Math.max(24, HOME_BAR_HEIGHT),
    backgroundColor: Colors.WHITE,
    ...Shadows.AT_BOTTOM,
  },
  button: { flex: 1 },
});
