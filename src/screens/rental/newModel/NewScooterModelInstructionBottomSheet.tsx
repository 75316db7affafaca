import { useEffect, useState } from 'react';
import { useBottomSheet } from '@/components/useBottomSheet';
import type { Machine } from '@/models/machine';
import { NewScooterModelInstruction, SHEET_HEIGHT } from './NewScooterModelInstruction';
import { isInstructionDue, recordInstruction } from './newScooterModel';

type Props = { rentingMachine?: Machine | null };

// Its pages scroll; dragged, the sheet itself would move with them.
const SHEET = {
  snapPoints: [`${SHEET_HEIGHT * 100}%`],
  enablePanDownToClose: false,
  enableContentPanningGesture: false,
};

/** Teaches the new scooter model to whoever rents one for the first time on this phone. Mounted during a ride only. */
export function NewScooterModelInstructionBottomSheet({ rentingMachine = null }: Props) {
  // Rendered when it opens only: below the window its buttons would still be read out.
  const [isDrawn, setIsDrawn] = useState(false);
  const { BottomSheet, handleOpen } = useBottomSheet({
    render: NewScooterModelInstruction,
    bottomSheetProps: SHEET,
    onAfterClose: () => {
      setIsDrawn(false);
      if (rentingMachine) void recordInstruction();
    },
  });

  const { id = null, type, VehicleModel = null } = rentingMachine ?? {};
  const rideId = rentingMachine?.type === 'SCOOTER' ? rentingMachine.scooterRentalLogId : null;
  // biome-ignore lint/correctness/useExhaustiveDependencies: another ride is another question, also on the same scooter
  useEffect(() => {
    if (id === null || !type) return;
    let isCurrent = true;
    void isInstructionDue({ id, type, VehicleModel }).then((isDue) => {
      if (!isDue || !isCurrent) return;
      setIsDrawn(true);
      handleOpen();
    });
    return () => {
      isCurrent = false;
    };
  }, [rideId, id, type, VehicleModel, handleOpen]);

  return isDrawn ? BottomSheet : null;
}
