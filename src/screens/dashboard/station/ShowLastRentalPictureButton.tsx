/*
 * Asks for the photo of one ride and turns the answer into one of three outcomes: the caller's
 * loading view, nothing, or a button around the caller's content that opens the picture screen.
 * The looks come from the caller's two render functions; reading and navigation stay here.
 */
import type { ReactNode } from 'react';
import { BUTTON_ID } from '@/components/buttonId';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { useRentalPhoto } from '@/hooks/queries/queryHooks';
import type { MachineType } from '@/models/records/machine';
import { useAppNavigation } from '@/navigation/useAppNavigation';

type Props = {
  type: MachineType;
  /** The machine's last ride. */
  rentalLogId: number;
  /**
   * Goes into the button's id and plays no part in finding the photo.
   */
  engineLicenseNumber: string;
  renderLoading: () => ReactNode;
  render: () => ReactNode;
};

/** Leads to the photo of the machine as its last rider has left it, if there is one. */
export function ShowLastRentalPictureButton({ type, rentalLogId, engineLicenseNumber, renderLoading, render }: Props) {
  const { replace } = useAppNavigation();
  const { data: address, isLoading } = useRentalPhoto(type, rentalLogId);
  if (isLoading) return renderLoading();
  // Without an address, for whatever reason, nothing is shown: no message and no retry.
  if (!address) return null;
  return (
    <TrackedButton
      id={BUTTON_ID.MAIN.GO_TO(`${ScreenNames.DEVICE_LAST_PICTURE_SCREEN}_${engineLicenseNumber}`)}
      hitSlop={12}
      onPress={() => replace(ScreenNames.DEVICE_LAST_PICTURE_SCREEN, { deviceType: type, rentalLogId })}
    >
      {render()}
    </TrackedButton>
  );
}
