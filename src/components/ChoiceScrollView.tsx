import { createContext, type ReactNode, useContext, useEffect, useMemo, useRef } from 'react';
import { ScrollView, type ScrollViewProps, View } from 'react-native';

type Sight = {
  claim: (row: View | null) => void;
  look: () => void;
};

/** Both systems have it; the types leave it out. */
type WithContent = { getInnerViewRef?: () => View | null };

const SightContext = createContext<Sight>({ claim: () => {}, look: () => {} });

/** So much of what follows the choice shows too: a rider sees that there is more. */
const BELOW = 24;

/**
 * A page on which the rider chooses, above a button that acts on the choice. On low windows pictures and texts would push
 * the choice out of sight, so the page opens scrolled to its `CurrentChoice`. What loads meanwhile may move the choice;
 * from the first touch on, only the rider moves the page.
 */
export function ChoiceScrollView({ children, ...props }: ScrollViewProps) {
  const page = useRef<ScrollView>(null);
  const row = useRef<View>(null);
  const height = useRef(0);
  const isTouched = useRef(false);

  const sight = useMemo<Sight>(() => {
    const look = () => {
      const content = (page.current as WithContent | null)?.getInnerViewRef?.();
      if (isTouched.current || !content || !height.current) return;
      row.current?.measureLayout(content, (_x, top, _width, rowHeight) => {
        const y = Math.max(0, top + rowHeight + BELOW - height.current);
        if (!isTouched.current) page.current?.scrollTo({ y, animated: false });
      });
    };
    const claim = (claimed: View | null) => {
      row.current = claimed;
      look();
    };
    return { claim, look };
  }, []);

  const leaveToRider = () => {
    isTouched.current = true;
  };
  return (
    <ScrollView
      ref={page}
      onTouchStart={leaveToRider}
      // Only browsers have wheels.
      {...({ onWheel: leaveToRider } as object)}
      onLayout={({ nativeEvent }) => {
        height.current = nativeEvent.layout.height;
        sight.look();
      }}
      onContentSizeChange={sight.look}
      {...props}
    >
      <SightContext.Provider value={sight}>{children}</SightContext.Provider>
    </ScrollView>
  );
}

/** Around each row that can be chosen. `isCurrent`: it is the chosen one, or the first while none is. */
export function CurrentChoice({ isCurrent, children }: { isCurrent: boolean; children: ReactNode }) {
  const { claim } = useContext(SightContext);
  const row = useRef<View>(null);
  useEffect(() => {
    if (isCurrent) claim(row.current);
  }, [isCurrent, claim]);
  return <View ref={row}>{children}</View>;
}
