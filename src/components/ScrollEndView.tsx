import { type Ref, useEffect, useRef } from 'react';
import { type NativeScrollEvent, type NativeSyntheticEvent, ScrollView, type ScrollViewProps } from 'react-native';
import { PlatformOS } from '@/utils/platformOS';

/** Longer than the pauses between the steps of one scroll. */
const AT_REST_AFTER_MS = 150;
/** Positions are no whole numbers on every phone. */
const ROUNDING = 0.1;

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;
type Props = ScrollViewProps & { onScrollEnd?: () => void; ref?: Ref<ScrollView> };

const isAtEnd = ({ contentOffset, layoutMeasurement, contentSize }: NativeScrollEvent) =>
  contentOffset.y + layoutMeasurement.height > contentSize.height - ROUNDING;

/** A scroll view that tells when a scroll has ended at the foot of its content. */
export function ScrollEndView({ onScrollEnd = () => {}, ...props }: Props) {
  const atRest = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(atRest.current), []);

  const report = ({ nativeEvent }: ScrollEvent) => {
    if (isAtEnd(nativeEvent)) onScrollEnd();
  };
  const { isAndroid, isIos } = new PlatformOS();
  if (isAndroid) {
    const onMomentumScrollEnd = (event: ScrollEvent) => {
      props.onMomentumScrollEnd?.(event);
      report(event);
    };
    return <ScrollView {...props} onMomentumScrollEnd={onMomentumScrollEnd} />;
  }
  if (isIos) {
    const onScrollEndDrag = (event: ScrollEvent) => {
      props.onScrollEndDrag?.(event);
      report(event);
    };
    return <ScrollView {...props} onScrollEndDrag={onScrollEndDrag} />;
  }
  // The browser reports each step of a scroll, but not its end.
  const onScroll = (event: ScrollEvent) => {
    props.onScroll?.(event);
    const { nativeEvent } = event;
    clearTimeout(atRest.current);
    atRest.current = setTimeout(() => report({ nativeEvent } as ScrollEvent), AT_REST_AFTER_MS);
  };
  return <ScrollView scrollEventThrottle={16} {...props} onScroll={onScroll} />;
}
