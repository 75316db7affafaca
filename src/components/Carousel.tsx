/*
 * Scrolls a row of equally wide items so that one of them rests in view, and draws the dots that
 * go with it. The index belongs to the caller: a settled swipe picks an item, scrolls there and
 * asks for its index, and the caller's new index runs the same scroll again without asking twice.
 * The timer for turning by itself only asks, and the scroll follows from the new index. Refs carry
 * the drag, the hint and the pending timer across renders.
 */
import { type ComponentType, type ReactNode, useCallback, useEffect, useRef } from 'react';
import {
  Dimensions,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  ScrollView,
  type ScrollViewProps,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { Colors } from '@/styles/colors';
import { PlatformOS } from '@/utils/platformOS';
import { useLatest } from '@/utils/useLatest';
import { itemAfterSwipe, restingOffset } from './carouselPosition';

/**
 * Each further scroll event starts this wait anew, so only the last offset of a swipe counts.
 */
const SETTLED_AFTER_MS = 300;
const HINT_EVERY_MS = 1500;
/**
 * Must stay shorter than the interval, as only one return is remembered for the cleanup: out at
 * 1500, back at 2200, out again at 3000.
 */
const HINT_BACK_AFTER_MS = 700;
const HINT_WAY = 40;

type Props<Item> = {
  /**
   * When false, the row stays where the swipe left it and no index is asked for.
   */
  pageModel?: boolean;
  carouselWidth?: number;
  carouselList?: readonly Item[];
  /**
   * The field whose value serves as React key, so it must differ from item to item; without it the
   * position serves.
   */
  carouselKeyIndex?: keyof Item | '';
  carouselItemWidth: number;
  carouselItemHeight?: number;
  /** The caller owns it; the carousel only asks for another one. */
  currentCarouselItemIndex?: number;
  carouselItemMarginHorizontal?: number;
  paddingHorizontal?: number;
  /**
   * In milliseconds; 0 or nothing means it never turns by itself.
   */
  carouselInterval?: number;
  scrollHintAnimation?: boolean;
  onChangeCurrentCarouselItemIndex?: (index: number) => void;
  renderCarouselItem?: (item: Item, index: number) => ReactNode;
  // biome-ignore lint/suspicious/noExplicitAny: the gesture system's scroll view has props of its own
  ScrollComponent?: ComponentType<any>;
};

/** A horizontal pager that turns by swipe, by its caller or by itself. */
export default function Carousel<Item>({
  pageModel = true,
  carouselWidth = Dimensions.get('window').width,
  carouselList = [],
  carouselKeyIndex = '',
  carouselItemWidth,
  carouselItemHeight,
  currentCarouselItemIndex = 0,
  carouselItemMarginHorizontal = 0,
  paddingHorizontal = 0,
  carouselInterval,
  scrollHintAnimation = false,
  onChangeCurrentCarouselItemIndex = () => {},
  renderCarouselItem = () => null,
  ScrollComponent = ScrollView as ComponentType<ScrollViewProps>,
}: Props<Item>) {
  const pager = useRef<ScrollView>(null);
  const settling = useRef<ReturnType<typeof setTimeout>>(undefined);
  // Set by the first render; the first settled swipe ends the hint for good.
  const isHinting = useRef(scrollHintAnimation);
  const isDragged = useRef(false);
  const { length } = carouselList;
  // Margins of neighbours add up: a width of 300 with margins of 10 makes a step of 320.
  const step = carouselItemWidth + 2 * carouselItemMarginHorizontal;
  const track = { step, paddingHorizontal, carouselWidth, length };
  // Lets callbacks and timers that are made once read the values of the newest render.
  const latest = useLatest({ track, index: currentCarouselItemIndex, ask: onChangeCurrentCarouselItemIndex });

  const moveTo = useCallback((index: number) => {
    const { track: now, index: current, ask } = latest.current;
    // An empty list has no valid index, so nothing scrolls or is asked for.
    if (!pager.current || index < 0 || index >= now.length) return;
    pager.current.scrollTo({ x: restingOffset(index, now), y: 0, animated: true });
    // Without this comparison the effect below would ask for the index it was just given.
    if (index !== current) ask(index);
  }, []);

  useEffect(() => moveTo(currentCarouselItemIndex), [currentCarouselItemIndex, moveTo]);

  useEffect(() => {
    if (!carouselInterval || length === 0) return;
    // With three items 2 leads to (2 + 1) % 3 = 0. The index is a dependency, so a page reached by
    // swipe also gets its full time.
    const timer = setInterval(() => latest.current.ask((currentCarouselItemIndex + 1) % length), carouselInterval);
    return () => clearInterval(timer);
  }, [carouselInterval, currentCarouselItemIndex, length]);

  useEffect(() => {
    if (!isHinting.current) return;
    let back: ReturnType<typeof setTimeout>;
    const nudge = (x: number) => {
      // Asked at each nudge, so a swipe that settles between the way out and the way back cancels
      // the latter.
      if (isHinting.current) pager.current?.scrollTo({ x, y: 0, animated: true });
    };
    const timer = setInterval(() => {
      nudge(HINT_WAY);
      back = setTimeout(() => nudge(0), HINT_BACK_AFTER_MS);
    }, HINT_EVERY_MS);
    return () => {
      clearInterval(timer);
      clearTimeout(back);
    };
  }, []);

  // Reads the ref at unmount, to stop the timer that is pending then.
  useEffect(() => () => clearTimeout(settling.current), []);

  const { isIos, isAndroid } = new PlatformOS();
  const isPhone = isIos || isAndroid;

  const settle = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    // Scrolling by code ends with the same event on some phones, and is no swipe.
    if (!isDragged.current) return;
    // A browser reports every step of a swipe, phones only the end: what follows there belongs to the next swipe.
    if (isPhone) isDragged.current = false;
    const { x } = nativeEvent.contentOffset;
    clearTimeout(settling.current);
    settling.current = setTimeout(() => {
      // Cleared before the move below, or the browser would take the scroll events of that move
      // for another swipe.
      if (!isPhone) isDragged.current = false;
      isHinting.current = false;
      if (pageModel) moveTo(itemAfterSwipe(x, latest.current.index, latest.current.track));
    }, SETTLED_AFTER_MS);
  };
  const drag = () => {
    isDragged.current = true;
  };
  // iOS gives the offset where the finger lifts, Android the one where the momentum ends.
  const swipeEvents = isIos
    ? { onScrollBeginDrag: drag, onScrollEndDrag: settle }
    : isAndroid
      ? { onScrollBeginDrag: drag, onMomentumScrollEnd: settle }
      : // The browser's scroll view knows neither start nor end of a swipe.
        { onTouchMove: drag, onWheel: drag, onScroll: settle };

  // A ScrollComponent of the caller must pass its ref on to something with scrollTo. The move is
  // repeated on layout, as the first one may come before the row has a size.
  return (
    <ScrollComponent
      ref={pager}
      horizontal
      showsHorizontalScrollIndicator={false}
      scrollEventThrottle={16}
      contentContainerStyle={{ paddingHorizontal }}
      style={{ width: carouselWidth, flexGrow: 0 }}
      onLayout={() => moveTo(latest.current.index)}
      {...swipeEvents}
    >
      {carouselList.map((item, index) => (
        <View
          key={carouselKeyIndex ? String(item[carouselKeyIndex]) : index}
          testID="carouselItem"
          style={{
            width: carouselItemWidth,
            height: carouselItemHeight,
            marginHorizontal: carouselItemMarginHorizontal,
          }}
        >
          {renderCarouselItem(item, index)}
        </View>
      ))}
    </ScrollComponent>
  );
}

type PaginationProps = {
  dotsLength: number;
  /**
   * Counts from 0, while the spoken label counts from 1: index 0 of 3 reads as 第 1 頁，共 3 頁.
   */
  activeDotIndex: number;
  dotStyle?: ViewStyle;
  inactiveDotStyle?: ViewStyle;
  containerStyle?: StyleProp<ViewStyle>;
};

export function Pagination({
  dotsLength,
  activeDotIndex,
  dotStyle,
  inactiveDotStyle,
  containerStyle,
}: PaginationProps) {
  return (
    <View
      accessible
      role="img"
      accessibilityLabel={`第 ${activeDotIndex + 1} 頁，共 ${dotsLength} 頁`}
      style={[styles.dots, containerStyle]}
    >
      {Array.from({ length: dotsLength }, (_, index) => (
        <View
          // biome-ignore lint/suspicious/noArrayIndexKey: dots have nothing but their place
          key={index}
          style={[styles.dot, dotStyle, index !== activeDotIndex && [styles.inactive, inactiveDotStyle]]}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  dots: { flexDirection: 'row', justifyContent: 'center', alignItems: 'center' },
  dot: { width: 10, height: 10, borderRadius: 6, marginHorizontal: 4, backgroundColor: Colors.PRIMARY_1_ENHANCED },
  inactive: { backgroundColor: Colors.LIGHT_GRAY },
});
