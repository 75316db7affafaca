/*
 * Puts together the map, the search and the scan button for people without an account. The menu
 * and the scan share one callback, which asks them to register, while the map button asks for the
 * position permission before it moves the map. Meanwhile the stored session is tried in the
 * background, and the screen gives way as soon as the user store says that the user has a next
 * step. Dialogs go through one host, whose modals are drawn last.
 */
import { useCallback, useEffect, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { HINT_TWO_OPTIONS_MODAL } from '@/components/dialogs/categories';
import { ModalsRenderer } from '@/components/dialogs/ModalsRenderer';
import { useDialogHost } from '@/components/dialogs/useDialogHost';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { PrimaryButton } from '@/components/PrimaryButton';
import { TrackedButton } from '@/components/TrackedButton';
import { HintType } from '@/constants/hints';
import { ScreenNames } from '@/constants/screenNames';
import { useRelocate } from '@/hooks/useRelocate';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { stepAfterSignIn } from '@/screens/account/signIn/registerRules';
import { useStoredSession } from '@/screens/account/signIn/useStoredSession';
import { NetInfoNotification } from '@/services/network/NetInfoNotification';
import { useModalQueueStore } from '@/stores/modalQueueStore';
import { useUserStore } from '@/stores/userStore';
import scanIcon from '@/styles/images/icon_30px_scan_3x.png';
import { MapTopLayer } from '../MapTopLayer';
import { DashboardMap } from '../map/DashboardMap';
import { MapButtonRow } from '../map/MapButtonRow';
import { SearchStationComponentContainer } from '../search/SearchStationComponentContainer';

/** Nobody has asked visitors for their position before, so the button does it. */
function useAskingRelocate() {
  const relocate = useRelocate();
  const [isAsking, setIsAsking] = useState(false);
  useLoadingWhile(isAsking);
  return async () => {
    setIsAsking(true);
    try {
      // A refusal ends here without moving the map. Awaiting relocate keeps the loading cover up
      // until the move is done too.
      if (await useUserStore.getState().user.checkHasLocationPermission()) await relocate();
    } finally {
      // Runs after a refusal or an error as well; otherwise the cover would stay over the map.
      setIsAsking(false);
    }
  };
}

export function GuestDashboardBottomTab({ onScanQrCodeToRent = () => false }: { onScanQrCodeToRent?: () => boolean }) {
  // The hook is called inside the JSX but on each render without condition, as React demands.
  return (
    <MapButtonRow onRelocate={useAskingRelocate()}>
      <TrackedButton
        render={PrimaryButton}
        id={BUTTON_ID.MAIN.RENT_BY('scan')}
        title="掃碼租車"
        icon={{ source: scanIcon }}
        width="100%"
        height={50}
        onPress={onScanQrCodeToRent}
      />
    </MapButtonRow>
  );
}

/**
 * Whoever has skipped the sign-in may be a rider, even one in mid-ride, whose session could not be proved yet. Once it is,
 * the register screen leads him on like everybody.
 */
function useWayOutForRiders() {
  const { replace } = useAppNavigation();
  // Called for its effect on the user store, which the selector below watches.
  useStoredSession();
  // Gives a boolean, so changes of the user that leave the answer as it was cause no new render.
  const isRider = useUserStore(
    ({ user, isAlreadyCheckedUpdate }) => stepAfterSignIn(user, isAlreadyCheckedUpdate) !== 'stay',
  );
  useEffect(() => {
    // Done in an effect because navigating is not allowed during rendering. It replaces this
    // screen instead of stacking the next one on top.
    if (isRider) replace(ScreenNames.REGISTER_SCREEN, {}, { ignoreAddCurrentPageToRouteHistory: true });
  }, [isRider, replace]);
}

/** The map for visitors: whatever needs an account leads to the registration. */
export function GuestDashboardScreen() {
  useWayOutForRiders();
  // addModal is taken out for the callback below; the rest of the host goes to ModalsRenderer.
  // Closing a dialog empties the whole queue, including modals that were still waiting.
  const { addModal, ...host } = useDialogHost({ onClose: () => useModalQueueStore.getState().clearAllModal() });
  // Returns false to the scan button, whose handler has to answer with a boolean. The keyboard may
  // still be up from a search and would cover the dialog.
  const askToRegister = useCallback(() => {
    addModal({ category: HINT_TWO_OPTIONS_MODAL, type: HintType.REGISTER });
    Keyboard.dismiss();
    return false;
  }, [addModal]);

  // True while the search has a keyword, which brings the top layer to the front; clearing the
  // text lowers it again.
  const [isSearching, setIsSearching] = useState(false);

  return (
    <View style={styles.screen}>
      <DashboardMap showsStations={false} />
      <MapTopLayer isInFront={isSearching}>
        <SearchStationComponentContainer
          isForVisitors
          onShowMenu={askToRegister}
          onSelectStation={() => {}}
          onSearchStation={(keyword) => setIsSearching(keyword !== '')}
        />
      </MapTopLayer>
      <View style={styles.bottom} pointerEvents="box-none">
        <GuestDashboardBottomTab onScanQrCodeToRent={askToRegister} />
      </View>
      <NetInfoNotification />
      <ModalsRenderer {...host} />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  bottom: { position: 'absolute', bottom: 60, width: '100%' },
});
