import { createContext, type ReactNode, useContext, useEffect, useMemo } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { HANDLE_HEIGHT, useBottomSheet } from '@/components/useBottomSheet';
import { BottomSheetStepper, type Step } from './BottomSheetStepper';

export const SPACE_ABOVE_SHEET = 50;

const Shown = createContext<ReactNode>(null);
const Content = () => useContext(Shown);

function OpenSheet({ children }: { children: ReactNode }) {
  const height = useWindowDimensions().height - SPACE_ABOVE_SHEET;
  // The same object as long as nothing changes: each new list of heights would stop the sheet on its way.
  const bottomSheetProps = useMemo(
    // A photo must not be lost by a slip of the finger.
    () => ({ index: 0, snapPoints: [height], enablePanDownToClose: false, enableContentPanningGesture: false }),
    [height],
  );
  const { BottomSheet, handleOpen } = useBottomSheet({ render: Content, bottomSheetProps });
  useEffect(handleOpen, [handleOpen]);
  return <Shown value={<View style={{ height: height - HANDLE_HEIGHT }}>{children}</View>}>{BottomSheet}</Shown>;
}

/** A sheet that is there as long as it has steps. Closed it is gone: its camera would run on below the window. */
export const StepperSheet = ({ steps }: { steps: readonly Step[] | null }) =>
  steps && (
    <OpenSheet>
      <BottomSheetStepper steps={steps} />
    </OpenSheet>
  );
