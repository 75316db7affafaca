import { createContext, type ReactNode, useContext, useEffect } from 'react';
import { View } from 'react-native';
import { HANDLE_HEIGHT, useBottomSheet } from '@/components/useBottomSheet';
import { useWindowDimensions } from '@/platform/window';
import { BottomSheetStepper, type Step } from './BottomSheetStepper';

export const SPACE_ABOVE_SHEET = 50;

const Shown = createContext<ReactNode>(null);
const Content = () => useContext(Shown);

/** A sheet that stands open as long as it has steps. They go before it slides away: their camera would run on. */
export function StepperSheet({ steps }: { steps: readonly Step[] | null }) {
  const height = useWindowDimensions().height - SPACE_ABOVE_SHEET;
  const isOpen = steps !== null;
  const { BottomSheet, handleOpen, handleClose } = useBottomSheet({
    render: Content,
    // A photo must not be lost by a slip of the finger.
    bottomSheetProps: { snapPoints: [height], enablePanDownToClose: false, enableContentPanningGesture: false },
  });
  useEffect(() => {
    if (isOpen) handleOpen();
    else handleClose();
  }, [isOpen, handleOpen, handleClose]);

  const content = steps && (
    <View style={{ height: height - HANDLE_HEIGHT }}>
      <BottomSheetStepper steps={steps} />
    </View>
  );
  return <Shown value={content}>{BottomSheet}</Shown>;
}
