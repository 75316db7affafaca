/*
 * Shows the selected station in a sheet over the map, from its name and pictures down to the
 * machines to rent. The parent owns the selection through `station`, while the sheet keeps a copy
 * in `lastStation`, so that it stays filled while it slides away after the parent has set null.
 * The copy is dropped when the sheet reports that it is closed, or else by a timer, and the sheet
 * is unmounted with it. A booking runs the other way, from the row's button through `StationInfo`
 * to the parent.
 */
import BottomSheet, { BottomSheetScrollView } from '@gorhom/bottom-sheet';
import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { readEntry } from '@/api/queryClient';
import { BUTTON_ID } from '@/components/buttonId';
import { HOME_BAR_HEIGHT } from '@/components/ScreenHeader';
import { sheetForAll } from '@/components/sheetForAll';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { useGeoLocation } from '@/hooks/queries/userQueryHooks';
import type { MachineType } from '@/models/records/machine';
import { machinesAt, type Station, stationFigures } from '@/models/station';
import { useWindowDimensions } from '@/platform/window';
import { showTheWay } from '@/services/showTheWay';
import { Colors } from '@/styles/colors';
import navigationIcon from '@/styles/images/icon_navigation.png';
import { Shadows } from '@/styles/shadows';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { UsableUserCouponInfo } from '../../rewards/pills/UsableUserCouponInfo';
import { MachineRow } from './MachineRow';
import { StationPictures } from './StationPictures';
import { StationRidePlanInfo } from './StationRidePlanInfo';

/**
 * The index the sheet library reports for a closed sheet; open positions count from 0.
 */
const CLOSED = -1;
/**
 * The second of the `snapPoints`: on a window 800 high the sheet opens at 600 and can be pulled
 * down to 304.
 */
const UPPER_SNAP_POINT = 1;
/** Longer than closing takes. */
const GONE_AFTER_MS = 1000;

/**
 * What a press on a row hands up. The machine is named by type and plate, not by its id.
 */
export type Booking = { type: MachineType; engineLicenseNumber: string };

/** The fullest battery first. */
const machinesToRent = (station: Station) =>
  [...machinesAt(station)].sort((one, other) => (other.power ?? 0) - (one.power ?? 0));

type ContentProps = { station: Station; onBookMachine?: (booking: Booking) => void };

/**
 * Draws the content from the station it is given and keeps no state. The rider's position is read
 * at the press on the navigation button, not while rendering, and may be undefined then.
 */
function StationInfo({ station, onBookMachine }: ContentProps) {
  // The rates block is 120 narrower than the window, 270 of 390 for example, and centred by the
  // scroll view's content style.
  const { width } = useWindowDimensions();
  const { machines, bays } = stationFigures(station);
  return (
    <>
      <View style={styles.titleRow}>
        <Text role="heading" style={styles.title}>
          {station.name}
        </Text>
        <TrackedButton
          id={BUTTON_ID.MAIN.NAVIGATION}
          style={styles.navigation}
          onPress={() => showTheWay(readEntry(useGeoLocation.key())?.coords, station)}
        >
          <Image source={navigationIcon} style={styles.navigationIcon} />
          <Text style={styles.navigationText}>開啟導航</Text>
        </TrackedButton>
      </View>
      <StationPictures station={station} />
      {/* Rides on e-motorbikes take no coupons. */}
      {station.type === 'SCOOTER' && <UsableUserCouponInfo />}
      <View style={[styles.rates, { width: width - 120 }]}>
        <StationRidePlanInfo station={station} />
      </View>
      <View style={styles.counts}>
        <Text style={styles.count}>可借車輛 ({machines})</Text>
        <Text style={styles.count}>/</Text>
        <Text style={styles.count}>可停空位 ({bays})</Text>
      </View>
      <View style={styles.machines}>
        {machinesToRent(station).map((machine) => {
          const { id, type, EngineLicenseNumber: plate } = machine;
          // Without a handler `&&` passes undefined on, and `MachineRow` then leaves its button
          // out. With one, each row gets a function bound to its own machine.
          const onBook = onBookMachine && (() => onBookMachine({ type, engineLicenseNumber: plate ?? '' }));
          return <MachineRow key={id} machine={machine} onBook={onBook} />;
        })}
      </View>
    </>
  );
}

/** Each station begins at the top, with its first picture. */
const keyOf = ({ type, id }: Station) => `${type}_${id}`;

export type StationSheetHandle = { snapToIndex: (index: number) => void; close: () => void };

type Props = {
  /** null while none is selected. */
  station: Station | null;
  /** A rider with a machine can't book another. */
  isRentingMachine?: boolean;
  /**
   * Either flag takes the booking buttons away; the list of machines stays.
   */
  isBookingMachine?: boolean;
  onBookMachine: (booking: Booking) => void;
  /**
   * Called when the sheet reports that it is closed, by a drag or by `close()`. The timer below
   * drops the content without calling it.
   */
  onAfterCloseBottomSheet?: () => void;
  ref?: Ref<StationSheetHandle>;
};

/** All about the selected station. The map behind stays in use. */
export function StationInfoBottomSheet({
  station,
  isRentingMachine = false,
  isBookingMachine = false,
  onBookMachine,
  onAfterCloseBottomSheet,
  ref,
}: Props) {
  const sheet = useRef<BottomSheet>(null);
  const { height } = useWindowDimensions();
  // Held in state so that the array stays the same one across renders. The height is that of the
  // first render; a later change of the window does not move the points.
  const [snapPoints] = useState([height * 0.38, height * 0.75]);
  // The functions look up `sheet.current` when they are called, so they also reach a sheet mounted
  // later. While none is mounted they do nothing.
  useImperativeHandle(ref, () => ({
    snapToIndex: (index) => sheet.current?.snapToIndex(index),
    close: () => sheet.current?.close(),
  }));

  // It stays on the sheet until that is out of sight.
  const [lastStation, setLastStation] = useState(station);
  // Set during render, so React starts over with the new station before it draws the sheet. The
  // comparison ends the loop, and null is passed over to keep the old content. A fresh record of
  // the same station is taken over too, but its key, such as `SCOOTER_7`, stays, and so does the
  // scroll position.
  if (station && station !== lastStation) setLastStation(station);

  // A sheet that has not been measured yet takes no orders, also not the one to close.
  useEffect(() => {
    // The timer runs only while the parent has cleared the selection and content is left. Choosing
    // a station within that second clears it, so the new content is not dropped.
    if (station || !lastStation) return;
    const timer = setTimeout(() => setLastStation(null), GONE_AFTER_MS);
    return () => clearTimeout(timer);
  }, [station, lastStation]);

  // The sheet is mounted anew for the next selection after it has gone, and so opens at
  // `UPPER_SNAP_POINT` again.
  if (!lastStation) return null;
  return (
    <BottomSheet
      {...sheetForAll}
      ref={sheet}
      index={UPPER_SNAP_POINT}
      snapPoints={snapPoints}
      enablePanDownToClose
      enableDynamicSizing={false}
      backgroundStyle={styles.background}
      style={styles.sheet}
      onChange={(index) => {
        // Moves between the two open positions arrive here as 0 and 1 and change nothing.
        if (index !== CLOSED) return;
        // The parent has to clear `station` in the call that follows, so that both updates land in
        // one render. If it were still set, the check during render would take it over again and
        // the sheet would come back.
        setLastStation(null);
        onAfterCloseBottomSheet?.();
      }}
    >
      <BottomSheetScrollView key={keyOf(lastStation)} contentContainerStyle={styles.content}>
        <StationInfo
          station={lastStation}
          onBookMachine={isRentingMachine || isBookingMachine ? undefined : onBookMachine}
        />
      </BottomSheetScrollView>
    </BottomSheet>
  );
}

/**
 * `content` centres its children, so the title, counts and machines need `alignSelf: 'stretch'` to
 * get the full width.
 */
const styles = StyleSheet.create({
  sheet: { ...Shadows.AT_BOTTOM, borderRadius: 15 },
  background: { borderTopLeftRadius: 15, borderTopRightRadius: 15, backgroundColor: Colors.WHITE },
  content: { alignItems: 'center', gap: 16, paddingTop: 4, paddingBottom: 24 + HOME_BAR_HEIGHT },
  titleRow: {
    alignSelf: 'stretch',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    paddingHorizontal: SIDE_MARGIN,
  },
  title: { ...Typography.title2, flex: 1, color: Colors.PRIMARY_2, fontWeight: '700' },
  navigation: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 6 },
  navigationIcon: { width: 24, height: 24 },
  navigationText: { ...Typography.caption1, color: Colors.PRIMARY_2, fontWeight: '500' },
  rates: { paddingBottom: 12, borderBottomWidth: 1, borderBottomColor: Colors.LIGHT_GRAY },
  counts: {
    alignSelf: 'stretch',
    flexDirection: 'row',
    justifyContent: 'space-evenly',
    paddingHorizontal: SIDE_MARGIN,
  },
  count: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '700' },
  machines: { alignSelf: 'stretch', paddingHorizontal: SIDE_MARGIN },
});
