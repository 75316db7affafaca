import BottomSheetView, { type BottomSheetProps, BottomSheetView as SheetContent } from '@gorhom/bottom-sheet';
import { type ComponentType, useCallback, useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Colors } from '@/styles/colors';
import { sheetForAll } from './sheetForAll';

/** A sheet that is still being laid out ignores what it is told: it is told again until it has obeyed. */
const ASK_AGAIN_MS = 500;
const CLOSED = -1;
/** Above the content. Content that scrolls needs a height of its own: that of the sheet without this. */
export const HANDLE_HEIGHT = 24;

type Options = {
  /** The sheet's content. Long content scrolls in the sheet's own scroll view. */
  render: ComponentType<{ onClose: () => void }>;
  bottomSheetProps?: Partial<BottomSheetProps>;
  onAfterClose?: () => void;
};

/** `isAway`: it has closed since. */
type Order = { isOpen: boolean; isAway?: boolean };

/** One sheet for a screen, which places `BottomSheet` in its layout. It opens only through `handleOpen`. */
export function useBottomSheet({ render: Content, bottomSheetProps, onAfterClose }: Options) {
  const sheet = useRef<BottomSheetView>(null);
  const settledAt = useRef(CLOSED);
  /** Where to the sheet has set out since the last order. */
  const headsFor = useRef<number | null>(null);
  // Each order counts, also one to open what is open: the sheet may stand at another height.
  const [order, setOrder] = useState<Order | null>(null);
  const isOpen = order?.isOpen ?? false;
  const isAway = order === null || order.isAway === true;

  useEffect(() => {
    if (!order) return;
    headsFor.current = null;
    const target = order.isOpen ? 0 : CLOSED;
    const ask = () => (order.isOpen ? sheet.current?.snapToIndex(0) : sheet.current?.close());
    ask();
    const timer = setInterval(() => {
      // One that has set out is the rider's: he may hold it, or push it away again.
      if (settledAt.current === target || headsFor.current === target) clearInterval(timer);
      else ask();
    }, ASK_AGAIN_MS);
    return () => clearInterval(timer);
  }, [order]);

  /** A sheet that is closed on its way up stops anywhere and reports nothing: it arrives first. */
  const opening = useRef({ isRunning: false, isClosedThen: false });
  const handleOpen = useCallback(() => {
    opening.current = { isRunning: settledAt.current !== 0, isClosedThen: false };
    setOrder({ isOpen: true });
  }, []);
  const handleClose = useCallback(() => {
    if (opening.current.isRunning) opening.current.isClosedThen = true;
    else setOrder((last) => ({ isOpen: false, isAway: !last || last.isAway }));
  }, []);

  const settle = (index: number) => {
    // The first layout reports "closed" too; that must not take back a fresh order to open.
    const wasShown = settledAt.current !== CLOSED || (isOpen && headsFor.current !== null);
    settledAt.current = index;
    if (index === CLOSED && !wasShown) return;
    const { isClosedThen } = opening.current;
    opening.current = { isRunning: false, isClosedThen: false };
    if (index !== CLOSED) {
      if (isClosedThen) setOrder({ isOpen: false });
      return;
    }
    headsFor.current = null;
    setOrder({ isOpen: false, isAway: true });
    onAfterClose?.();
  };

  const { enablePanDownToClose = true, snapPoints } = bottomSheetProps ?? {};
  const isFixed = !enablePanDownToClose && Array.isArray(snapPoints) && snapPoints.length === 1;

  const BottomSheet = (
    <BottomSheetView
      {...sheetForAll}
      ref={sheet}
      index={CLOSED}
      enablePanDownToClose
      enableDynamicSizing={false}
      backdropComponent={isOpen ? Backdrop : undefined}
      onChange={settle}
      onAnimate={(_from, to) => {
        headsFor.current = to;
      }}
      // The only report of a sheet that was pushed away before it stood.
      onClose={() => settle(CLOSED)}
      containerStyle={isAway ? AWAY : CONTAINER}
      handleIndicatorStyle={isFixed && styles.noHandle}
      {...bottomSheetProps}
    >
      <SheetContent style={styles.content}>
        <Content onClose={handleClose} />
      </SheetContent>
    </BottomSheetView>
  );
  return { BottomSheet, handleOpen, handleClose };
}

/**
 * Browsers only: whatever merely hides its overflow is scrolled to a button that gets the focus, and stays so. A sheet on
 * its way would come to rest too high, and once closed still cover the screen. No `StyleSheet`: the library's own style
 * would win.
 */
const CONTAINER = { overflowX: 'clip', overflowY: 'clip' } as object;

/**
 * A closed sheet lies where the window ended when it closed. If the window grows (split screen, keyboard), the library
 * leaves it there, in full sight. Browsers need both: what is hidden can't get the focus either.
 */
const AWAY = { ...CONTAINER, visibility: 'hidden', transform: [{ translateY: 10_000 }] } as object;

const Backdrop = () => <View style={styles.backdrop} />;

const styles = StyleSheet.create({
  content: { flex: 1 },
  noHandle: { backgroundColor: Colors.TRANSPARENT },
  backdrop: { ...StyleSheet.absoluteFill, backgroundColor: Colors.BACKDROP },
});
