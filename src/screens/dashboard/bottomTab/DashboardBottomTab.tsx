/*
 * Stacks coupons, advertisements and one main button over the bottom of the map. The parent
 * decides by its props which button that is: the checklist, the scan, or a retry in place of both.
 * Scanning passes through the parent's guard before the scan screen opens.
 */
import { StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { LoadFailed } from '@/components/LoadFailed';
import { PrimaryButton } from '@/components/PrimaryButton';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { useRelocate } from '@/hooks/useRelocate';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import scanIcon from '@/styles/images/icon_30px_scan_3x.png';
import { UserCouponInfo } from '../../rewards/pills/UserCouponInfo';
import { MapButtonRow } from '../map/MapButtonRow';
import { AdvertisementCarousel } from './AdvertisementCarousel';

type Props = {
  isVisible?: boolean;
  needShowRegisterChecklist?: boolean;
  onShowRegisterChecklist?: () => void;
  /** Tells the rider itself why not. */
  onRentGuard?: () => boolean | Promise<boolean>;
  /** Nobody knows whether the rider is riding already: then there is no scanning, only another try to find out. */
  onReloadRide?: () => void;
};

/** What a rider without a machine finds at the bottom of the map. */
export function DashboardBottomTab({
  isVisible = false,
  needShowRegisterChecklist = false,
  onShowRegisterChecklist = () => {},
  onRentGuard = () => false,
  onReloadRide,
}: Props) {
  // Both hooks run before the early return below, since React needs the same hooks in the same
  // order while the tab is hidden and when it appears.
  const { navigate } = useAppNavigation();
  const relocate = useRelocate();
  if (!isVisible) return null;

  const scan = async () => {
    // The await takes a plain boolean as well as a promise. The default guard says false, so
    // without a guard from the parent a press on scan leads nowhere.
    if (await onRentGuard()) navigate(ScreenNames.SCAN_QR_CODE_TO_RENT_DEVICE, { isAllowed: true });
  };
  // The checklist goes before the scan. Either object is spread into the same button, so its keys
  // must be props of that button.
  const mainButton = needShowRegisterChecklist
    ? {
        id: BUTTON_ID.MAIN.DISPLAY('register_checklist'),
        title: '填寫資料準備騎乘',
        onPress: onShowRegisterChecklist,
      }
    : { id: BUTTON_ID.MAIN.RENT_BY('scan'), title: '掃碼租車', icon: { source: scanIcon }, onPress: scan };

  // With box-none the wrappers themselves take no touches, so the map can still be moved between
  // the children.
  return (
    <View pointerEvents="box-none">
      <View style={styles.coupons} pointerEvents="box-none">
        <UserCouponInfo />
      </View>
      <View style={styles.advertisements} pointerEvents="box-none">
        <AdvertisementCarousel />
      </View>
      <MapButtonRow onRelocate={relocate}>
        {onReloadRide ? (
          <LoadFailed fit="button" what="騎乘狀態" onRetry={onReloadRide} />
        ) : (
          <TrackedButton render={PrimaryButton} width="100%" height={50} {...mainButton} />
        )}
      </MapButtonRow>
    </View>
  );
}

/**
 * The coupons hang 50 above the top edge of the tab and take no room in its layout.
 */
const styles = StyleSheet.create({
  coupons: { position: 'absolute', top: -50, right: 20 },
  advertisements: { marginBottom: 20 },
});
