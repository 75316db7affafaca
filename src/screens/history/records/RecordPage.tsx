/*
 * Lays out a page of records: a picker for the kind, the list or what stands in for it, and the
 * state of the reads behind it. Each source is known, on its way or failed, and these states
 * together with isEmpty decide what is shown. Failures come before waiting, and the empty notice
 * appears only when neither applies. GrowingMonths and Month build the list that goes in as
 * children, and useRowWidth sizes its rows.
 */
import type { ComponentProps, PropsWithChildren, ReactElement, ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { ListFoot } from '@/components/ListFoot';
import { LoadFailed } from '@/components/LoadFailed';
import { LoadingAnimation } from '@/components/LoadingAnimation';
import { Picker } from '@/components/Picker';
import type { PickerItems } from '@/components/pickerTypes';
import { HOME_BAR_HEIGHT } from '@/components/ScreenHeader';
import { ScrollEndView } from '@/components/ScrollEndView';
import { Text } from '@/components/Text';
import { Colors } from '@/styles/colors';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';

/** One of the reads that the records are made of. */
export type Source = {
  /**
   * Its name for the rider, shown when it couldn't be read.
   */
  what: string;
  isKnown: boolean;
  /** Given when it can't be read. */
  onRetry?: () => void;
};

/**
 * A source with a retry has failed, so it no longer counts as on its way although it isn't known.
 */
export const isOnItsWay = ({ isKnown, onRetry }: Source) => !isKnown && !onRetry;

type PageProps<Kind extends string> = {
  title: string;
  kind: Kind;
  names: PickerItems;
  onChangeKind: (kind: Kind) => void;
  sources: Source[];
  isEmpty: boolean;
  /** Shown only when it is certain that there is nothing. */
  empty: ReactNode;
  /** The list. */
  children: ReactNode;
};

/** Records of one sort, narrowed by kind. */
export function RecordPage<Kind extends string>({
  title,
  kind,
  names,
  onChangeKind,
  sources,
  isEmpty,
  empty,
  children,
}: PageProps<Kind>) {
  // There is more than the list shows.
  const unread = sources.filter(({ onRetry }) => onRetry);
  const what = unread.map((source) => source.what).join('、');
  // Repeats the failed reads alone; those that succeeded are left as they are.
  const retry = () => {
    for (const { onRetry } of unread) onRetry?.();
  };
  // A single failure ends the waiting display, so the animation never stands beside an error.
  const isWaiting = unread.length === 0 && sources.some(isOnItsWay);
  // Records at hand are shown whatever the sources say. Without any, a failure takes the whole
  // body, and while waiting it stays blank above the animation.
  const body = () => {
    if (!isEmpty) return children;
    if (unread.length > 0) return <LoadFailed what={what} onRetry={retry} />;
    return isWaiting ? null : empty;
  };
  return (
    <View style={styles.page}>
      <View style={styles.filter}>
        <Picker
          title={title}
          value={kind}
          itemsNameMap={names}
          onConfirm={(chosen) => chosen && onChangeKind(chosen as Kind)}
        />
      </View>
      {unread.length > 0 && !isEmpty && (
        <View style={styles.unread}>
          <LoadFailed fit="card" what={what} onRetry={retry} />
        </View>
      )}
      {body()}
      {isWaiting && (
        <View style={styles.waiting}>
          <LoadingAnimation />
        </View>
      )}
    </View>
  );
}

/** The months of a page whose list grows at its end. */
export const GrowingMonths = ({
  isWhole,
  onShowMore,
  children,
}: PropsWithChildren<ComponentProps<typeof ListFoot>>) => (
  <ScrollEndView style={styles.scroll} contentContainerStyle={styles.content} onScrollEnd={onShowMore}>
    {children}
    <ListFoot isWhole={isWhole} onShowMore={onShowMore} />
  </ScrollEndView>
);

/**
 * Where the text of rows and headings begins, measured from the edge of the screen.
 */
const SIDE = 20;
/** What a row of a list brings itself. */
const ROW_PADDING = 12;
/**
 * The row reaches 8 beyond the text's margin on either side: a window of 390 gives 390 - 2 * (20 -
 * 12) = 374.
 */
export const useRowWidth = () => useWindowDimensions().width - 2 * (SIDE - ROW_PADDING);

type MonthProps<Entry> = { month: string; entries: readonly Entry[]; renderEntry: (entry: Entry) => ReactElement };

/**
 * renderEntry's result goes straight into a list, so it has to set the `key` itself.
 */
export function Month<Entry>({ month, entries, renderEntry }: MonthProps<Entry>) {
  return (
    <View style={styles.month}>
      <Text role="heading" style={styles.heading}>
        {month}
      </Text>
      {entries.map(renderEntry)}
    </View>
  );
}

/**
 * flexGrow lets short content fill the scroll view, and the bottom padding keeps its end clear of
 * the home bar.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.LIGHT_GRAY_8 },
  filter: { alignItems: 'flex-end', paddingHorizontal: SIDE_MARGIN, paddingVertical: 12 },
  waiting: { alignItems: 'center', paddingVertical: 24 },
  unread: { paddingHorizontal: SIDE_MARGIN, paddingBottom: 12 },
  scroll: { flex: 1 },
  content: { flexGrow: 1, paddingBottom: HOME_BAR_HEIGHT },
  month: { marginBottom: 8 },
  heading: {
    ...Typography.body,
    color: Colors.PRIMARY_2,
    fontWeight: '700',
    paddingHorizontal: SIDE,
    paddingVertical: 8,
  },
});
