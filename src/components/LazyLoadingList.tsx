import { BottomSheetScrollView, useBottomSheetInternal } from '@gorhom/bottom-sheet';
import { createContext, type EffectCallback, type ReactElement, useContext, useEffect, useMemo, useRef } from 'react';
import { type NativeScrollEvent, type NativeSyntheticEvent, ScrollView, StyleSheet } from 'react-native';
import { useLatest } from '@/utils/useLatest';
import { ListFoot } from './ListFoot';
import { useListGrowth } from './listGrowth';

const DEFAULT_STEP = 10;
/** Points above the end of the content at which more is shown. */
const NEAR_END = 20;
const FILL_AFTER_MS = 100;

const isNearEnd = ({ contentOffset, layoutMeasurement, contentSize }: NativeScrollEvent) =>
  contentOffset.y + layoutMeasurement.height > contentSize.height - NEAR_END;

/** False around a list whose place in the sheet another scroll view takes for a while. */
export const FollowedBySheet = createContext(true);

/** A sheet follows the scroll view that has reported last. */
function useReportToSheet(report: EffectCallback) {
  const isFollowed = useContext(FollowedBySheet);
  useEffect(() => (isFollowed ? report() : undefined), [isFollowed, report]);
}

type Props<Item> = {
  data?: readonly Item[];
  /** Gives its element a key. */
  itemRenderer?: (item: Item, index: number, items: readonly Item[]) => ReactElement | null;
  headerRenderer?: ReactElement | null;
  emptyRenderer?: ReactElement | null;
  /** So many items at first, and so many more each time. */
  defaultShowItemCountPerTime?: number;
  onShowItemsChange?: (items: Item[]) => void;
};

/** A list that renders more of its items each time the rider comes near its end. It may stand in a bottom sheet. */
export function LazyLoadingList<Item>({
  data = [],
  itemRenderer = () => null,
  headerRenderer,
  emptyRenderer,
  defaultShowItemCountPerTime,
  onShowItemsChange = () => {},
}: Props<Item>) {
  const step = defaultShowItemCountPerTime || DEFAULT_STEP;
  // Callers build their items anew at each render: only other contents are other data.
  const content = useMemo(() => JSON.stringify(data), [data]);
  const { count, isWhole, showMore } = useListGrowth(data.length, { step, startsAgain: true }, content);
  const latest = useLatest({ data, step, onShowItemsChange, showMore });

  const report = (shownCount: number) => latest.current.onShowItemsChange(latest.current.data.slice(0, shownCount));
  // biome-ignore lint/correctness/useExhaustiveDependencies: told at new data, whatever else has changed
  useEffect(() => report(latest.current.step), [content]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: told at a new count, whatever else has changed
  useEffect(() => report(count), [count]);

  const viewHeight = useRef(0);
  /** Whether the content is taller than the view. Unknown at first. */
  const isTaller = useRef<boolean>(undefined);
  const filling = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(filling.current), []);
  const measure = (_width: number, height: number) => {
    if (isTaller.current) return;
    const isFirst = isTaller.current === undefined;
    isTaller.current = height > viewHeight.current;
    if (isFirst && !isTaller.current) filling.current = setTimeout(() => latest.current.showMore(), FILL_AFTER_MS);
  };

  // The sheet's own scroll view shares its gestures with the sheet, and throws outside of one.
  const isInSheet = useBottomSheetInternal(true) !== null;
  const Scroll = isInSheet ? BottomSheetScrollView : ScrollView;
  return (
    <Scroll
      {...(isInSheet && { focusHook: useReportToSheet })}
      contentContainerStyle={styles.content}
      scrollEventThrottle={16}
      onLayout={({ nativeEvent }) => {
        viewHeight.current = nativeEvent.layout.height;
      }}
      onContentSizeChange={measure}
      onScroll={({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
        if (isNearEnd(nativeEvent)) showMore();
      }}
    >
      {headerRenderer}
      {data.length === 0 && emptyRenderer}
      {data.slice(0, count).map(itemRenderer)}
      {data.length > 0 && <ListFoot isWhole={isWhole} onShowMore={showMore} />}
    </Scroll>
  );
}

const styles = StyleSheet.create({ content: { flexGrow: 1 } });
