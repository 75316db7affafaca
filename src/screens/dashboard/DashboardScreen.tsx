/*
 * Draws the home map and everything over it: header, bottom tab, ride or booking card, station
 * sheet, checklist, menu and hints. Most of it follows from a selection of type and id, which map
 * and header set. It is resolved to a station, and an effect opens or closes the sheet to match. A
 * second thread is whether the rider holds a machine: that closes the checklist, keeps the bottom
 * tab away and lifts the loading modal. Booking goes from the sheet through the road hook, which
 * answers with hints and by clearing the selection.
 */
import isEqual from 'fast-deep-equal';
import { memo, useCallback, useEffect, useRef, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { HintModal } from '@/components/dialogs/HintModal';
import type { HintCode } from '@/components/dialogs/hintMap';
import { LoadFailed } from '@/components/LoadFailed';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { HINT_MESSAGES } from '@/constants/hints';
import { refetchMachinesAndStations } from '@/hooks/queries/machines';
import { useInitialMachines, useInitialStations, useSelectedStation } from '@/hooks/queries/queryHooks';
import { useLastingFailure } from '@/hooks/useLastingFailure';
import type { Machine } from '@/models/machine';
import type { MachineType } from '@/models/records/machine';
import type { EFenceType } from '@/models/specificEFence';
import { NetInfoNotification } from '@/services/network/NetInfoNotification';
import { useFailureStore } from '@/stores/failureStore';
import { useMachinesStore } from '@/stores/machinesStore';
import { useModalQueueStore } from '@/stores/modalQueueStore';
import { useUserStore } from '@/stores/userStore';
import { RegisterTodoBottomSheet } from '../onboarding/checklist/RegisterTodoBottomSheet';
import { useRegisterChecklist } from '../onboarding/checklist/useRegisterChecklist';
import { RentEmLmStatePopup } from '../rental/card/RentEmLmStatePopup';
import { DashboardBottomTab } from './bottomTab/DashboardBottomTab';
import { DashboardHeader } from './header/DashboardHeader';
import { DashboardMap } from './map/DashboardMap';
import { Menu } from './menu/Menu';
import { type Booking, StationInfoBottomSheet, type StationSheetHandle } from './station/StationInfoBottomSheet';
import { useBookingRoad } from './useBookingRoad';

/** How long the map tells what the areas under a press mean. */
const E_FENCES_SHOWN_MS = 3000;
const UPPER_SNAP_POINT = 1;
/**
 * One shared object, so that clearing an already empty selection sets the same reference and React
 * sees no change. A fresh object each time would count as a new selection and dismiss the keyboard
 * again.
 */
const NONE = { type: null, id: null };

/**
 * Holds the area types of the last press and empties the list by itself once the time is up.
 */
function useSpecificEFenceTypes() {
  const [types, setTypes] = useState<EFenceType[]>([]);
  useEffect(() => {
    // An empty list must not start a timer: each `[]` is a new array, so the effect would run
    // again and the screen would render every three seconds without end.
    if (types.length === 0) return;
    const timer = setTimeout(() => setTypes([]), E_FENCES_SHOWN_MS);
    // A new press replaces the array and cancels the running timer, so each press gets its full
    // time. With presses at 0 s and 2 s the list is emptied at 5 s, not at 3 s.
    return () => clearTimeout(timer);
  }, [types]);
  return [types, setTypes] as const;
}

/**
 * Reduces the stations to the bare fact that they are there. Until then the default `false`
 * applies where it is used.
 */
const hasStations = () => true;
const loadMissing = () => void refetchMachinesAndStations(true);

/** Without the fleet each station would look empty: they are known together. */
function useStationsKnowledge() {
  const { data: areStationsKnown = false, isError } = useInitialStations.useSelection(hasStations);
  const isFleetKnown = useMachinesStore((state) => state.isAlreadyTakenMachines);
  const { isError: hasFleetFailed } = useInitialMachines();
  const isKnown = areStationsKnown && isFleetKnown;
  // A failure counts only for the half that is still missing. Stations that are there stay known
  // when a later read of them fails, but a failed fleet that was never taken makes the whole
  // FAILED, even with the stations at hand.
  const hasFailed = (isError && !areStationsKnown) || (hasFleetFailed && !isFleetKnown);
  return useLastingFailure(isKnown ? 'KNOWN' : hasFailed ? 'FAILED' : 'UNKNOWN', loadMissing);
}

/**
 * A new prop must also go into the comparison at the end of the component, or a change of it alone
 * won't render. `onReloadRide` is compared by presence only, so the screen may go on holding an
 * earlier function.
 */
type Props = {
  /** Position, ride or booking are still to come. */
  isLoading?: boolean;
  /** Until then nobody is taken for a rider without a machine. */
  isRideKnown?: boolean;
  rentingMachine?: Machine | null;
  bookingMachine?: Machine | null;
  /** Ride or booking could not be read: reads them again. */
  onReloadRide?: () => void;
};

/** The map of a member with all that lies on it. */
export const DashboardScreen = memo(
  function DashboardScreen({
    isLoading = true,
    isRideKnown = !isLoading,
    rentingMachine = null,
    bookingMachine = null,
    onReloadRide,
  }: Props) {
    // Only the key is kept here. The station itself is looked up on each render, so it can go
    // missing while the key is still set.
    const [selection, setSelection] = useState<{ type: MachineType | null; id: number | null }>(NONE);
    const [isMenuVisible, setIsMenuVisible] = useState(false);
    const [isChecklistVisible, setIsChecklistVisible] = useState(false);
    const [hint, setHint] = useState<HintCode | null>(null);
    const [eFenceTypes, setEFenceTypes] = useSpecificEFenceTypes();
    const user = useUserStore((state) => state.user);
    const checklist = useRegisterChecklist();
    const { needShowRegisterChecklist } = checklist;
    const [stations, reloadStations] = useStationsKnowledge();
    const selectedStation = useSelectedStation(selection);
    const hasMachine = Boolean(rentingMachine || bookingMachine);
    /** Nothing may come up by itself over the card of a ride or a booking. */
    const isIdle = isRideKnown && !hasMachine;
    // False while the ride is unknown or a machine is held: then a press on a station selects it,
    // even if the checklist is unfinished.
    const isRegistrationDue = isIdle && needShowRegisterChecklist;
    const sheet = useRef<StationSheetHandle>(null);

    const clearSelectedStation = useCallback(() => setSelection(NONE), []);
    const showRegisterChecklist = () => setIsChecklistVisible(true);
    const selectStation = useCallback(
      (type: MachineType, id: number) => {
        // The checklist takes the place of the station, and the selection stays as it was.
        if (isRegistrationDue) setIsChecklistVisible(true);
        else setSelection({ type, id });
      },
      [isRegistrationDue],
    );

    const showHint = (code: HintCode | null) => {
      // A hint that another screen has left would come before the next one of this screen.
      if (!code) useModalQueueStore.getState().clearAllModal();
      setHint(code);
    };
    const road = useBookingRoad({ rentingMachine, onHint: showHint, onSent: clearSelectedStation });
    const bookMachine = (booking: Booking) => {
      // Without a selected station there is nothing to book at, and the request is dropped.
      if (selectedStation) void road.bookMachine(booking, selectedStation);
    };

    useEffect(() => {
      // Waits for the checklist, then sets the visibility both ways, so it also closes once
      // nothing is left to do. If the rider closes it, it stays closed until one of the
      // dependencies changes, for example when a ride ends.
      if (isIdle && !checklist.isLoading) setIsChecklistVisible(needShowRegisterChecklist);
    }, [isIdle, checklist.isLoading, needShowRegisterChecklist]);

    useEffect(() => {
      if (!hasMachine) return;
      // Read without subscribing, as only the setter is needed. Going from booking to ride leaves
      // `hasMachine` true, so the flag doesn't flicker; it is taken back when the machine is gone
      // or the screen unmounts.
      const { setCardShown } = useFailureStore.getState();
      setIsChecklistVisible(false);
      setCardShown(true);
      return () => setCardShown(false);
    }, [hasMachine]);

    // With each change of the station: what has changed there is worth seeing.
    useEffect(() => {
      if (selectedStation) sheet.current?.snapToIndex(UPPER_SNAP_POINT);
      else {
        // The station can be gone while its key is still selected. Without this the old key would
        // stay, and the sheet would come up by itself if the station returned.
        clearSelectedStation();
        sheet.current?.close();
      }
    }, [selectedStation, clearSelectedStation]);

    // biome-ignore lint/correctness/useExhaustiveDependencies: each of them takes the rider away from the search
    useEffect(() => Keyboard.dismiss(), [selection, isMenuVisible]);

    // A failed read is told by the presence of `onReloadRide`. While the ride is still being read
    // both conditions are false, and neither header nor bottom tab appears. After a failure both
    // do, but `isIdle` stays false, so the checklist doesn't open by itself.
    const isIdleOrFailed = !hasMachine && (isRideKnown || onReloadRide !== undefined);
    // FAILED doesn't count as waiting: the loading modal has to go so that the retry card can be
    // pressed.
    const isMapAwaited = isLoading || stations === 'UNKNOWN' || checklist.isLoading;
    // Whoever has a machine can pick it up, park or return it while the map is still filling.
    useLoadingWhile(road.isBusy || (!hasMachine && isMapAwaited));

    // Later siblings lie over earlier ones, so the order here is the stacking order. The
    // full-width wrappers use `box-none` to let presses beside their content reach the map.
    return (
      <View style={styles.screen}>
        <DashboardMap
          showsStations={stations === 'KNOWN'}
          selectedSearchStation={selectedStation}
          rentingMachine={rentingMachine}
          onSelectStation={selectStation}
          onClearSelectedStation={clearSelectedStation}
          onSelectSpecificEFenceTypes={setEFenceTypes}
        />
        {stations === 'FAILED' && (
          <View style={styles.stationsFailed}>
            <LoadFailed fit="card" what="站點" onRetry={reloadStations} />
          </View>
        )}
        {(hasMachine || isIdleOrFailed) && (
          <DashboardHeader
            bookingMachine={bookingMachine}
            rentingMachine={rentingMachine}
            specificEFenceTypes={eFenceTypes}
            isNewMember={isIdle ? checklist.isNewMember : null}
            onSelectStation={selectStation}
            onShowMenu={() => setIsMenuVisible(true)}
          />
        )}
        <View style={styles.bottomTab} pointerEvents="box-none">
          <DashboardBottomTab
            isVisible={isIdleOrFailed && !selectedStation}
            needShowRegisterChecklist={needShowRegisterChecklist}
            onShowRegisterChecklist={showRegisterChecklist}
            onRentGuard={road.rentGuard}
            onReloadRide={onReloadRide}
          />
        </View>
        <View style={styles.card} pointerEvents="box-none">
          <RentEmLmStatePopup
            rentingMachine={rentingMachine}
            bookingMachine={bookingMachine}
            onBookedTimeout={() => showHint(HINT_MESSAGES.BOOK_ALREADY_TIMEOUT)}
            onCancelBookingMachine={() => showHint(HINT_MESSAGES.CANCEL_BOOKING_MACHINE)}
            onReloadRide={onReloadRide}
          />
        </View>
        <StationInfoBottomSheet
          ref={sheet}
          station={selectedStation}
          isRentingMachine={Boolean(rentingMachine)}
          isBookingMachine={Boolean(bookingMachine)}
          onBookMachine={bookMachine}
          onAfterCloseBottomSheet={clearSelectedStation}
        />
        <RegisterTodoBottomSheet
          isVisible={isChecklistVisible}
          isIdle={isIdle}
          isLoading={checklist.isLoading}
          needShowRegisterChecklist={needShowRegisterChecklist}
          onClose={() => setIsChecklistVisible(false)}
        />
        {isMenuVisible && (
          <Menu
            type="menu"
            visible={isMenuVisible}
            setMenuVisible={setIsMenuVisible}
            showRegisterChecklist={showRegisterChecklist}
            user={user}
          />
        )}
        <HintModal hintType={hint} onClose={() => setHint(null)} />
        <NetInfoNotification />
      </View>
    );
  },
  // The fleet renews its machines many times a minute, mostly without a change of theirs.
  (before, now) =>
    before.isLoading === now.isLoading &&
    before.isRideKnown === now.isRideKnown &&
    Boolean(before.onReloadRide) === Boolean(now.onReloadRide) &&
    isEqual(before.rentingMachine, now.rentingMachine) &&
    isEqual(before.bookingMachine, now.bookingMachine),
);

/**
 * The absolute pieces are placed against `screen`. The failure card leaves 20 on the left and 60
 * on the right: on a screen 360 wide it is 280 wide.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, overflow: 'hidden' },
  stationsFailed: { position: 'absolute', top: 240, left: 20, right: 60 },
  bottomTab: { position: 'absolute', bottom: 60, width: '100%' },
  card: { position: 'absolute', bottom: 0, width: '100%' },
});
