/*
 * Lays a sheet over the jobs map that shows either a list of offers or the details of one, with a
 * footer button to the offer's page. What the map has selected becomes a config through the
 * renderer, and presses in the sheet derive further configs from it; both ways end in show, which
 * sets the content and moves the sheet. Refs remember where the list was left, so that closing an
 * offer brings the sheet back there.
 */
import BottomSheet from '@gorhom/bottom-sheet';
import { type ReactElement, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { Animated, Dimensions, Platform, StyleSheet, View } from 'react-native';
import { useAnimatedReaction, useSharedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { BUTTON_ID } from '@/components/buttonId';
import { FollowedBySheet } from '@/components/LazyLoadingList';
import { PrimaryButton } from '@/components/PrimaryButton';
import { sheetForAll } from '@/components/sheetForAll';
import { TrackedButton } from '@/components/TrackedButton';
import type { Job } from '@/models/job';
import type { JobSpot } from '@/models/jobClusters';
import { Colors } from '@/styles/colors';
import { Shadows } from '@/styles/shadows';
import type { Coordinate } from '@/utils/geo';
import { BrowseJobsConfig } from './browseJobsConfig';
import { JobInformation } from './JobInformation';
import { JobList } from './JobList';
import type { JobsRenderer } from './JobsRenderer';
import { useRedirectToJobDetails } from './useRedirectToJobDetails';

/**
 * Shares of the screen's height, from low to high; LOWEST and MIDDLE are indexes into them. A
 * height of 800 gives the points 120, 400 and 576.
 */
const HEIGHTS = [0.15, 0.5, 0.72];
const LOWEST = 0;
const MIDDLE = 1;
const FADE_IN_MS = 150;
const FADE_OUT_MS = 100;

/** In a browser the screen is the whole desk, and the window stands for the phone. */
const screenHeight = () => Dimensions.get(Platform.OS === 'web' ? 'window' : 'screen').height;

/**
 * Returns one animated value for the component's whole life. A change of isShown starts a new
 * timing on that value, which takes over from one still running, so a quick change back goes on
 * from the opacity reached.
 */
function useFade(isShown: boolean) {
  const [opacity] = useState(() => new Animated.Value(1));
  useEffect(() => {
    const [toValue, duration] = isShown ? [1, FADE_IN_MS] : [0, FADE_OUT_MS];
    Animated.timing(opacity, { toValue, duration, useNativeDriver: Platform.OS !== 'web' }).start();
  }, [isShown, opacity]);
  return opacity;
}

/** The sheet doesn't report a point to which the rider's finger has pushed it all the way. */
function useSheetPlace(onArrive: (index: number) => void) {
  const place = useSharedValue<number>(LOWEST);
  // Between two points the index is a fraction such as 1.4, which becomes null here, as does
  // anything below the lowest point. Because null comes between, a sheet that leaves point 1 and
  // returns to it is reported again.
  useAnimatedReaction(
    () => (Number.isInteger(place.value) && place.value >= LOWEST ? place.value : null),
    (index, before) => {
      // The reaction runs on the UI thread, while onArrive sets React state and has to run on the
      // JavaScript thread.
      if (index !== null && index !== before) scheduleOnRN(onArrive, index);
    },
  );
  return place;
}

type Props = {
  jobsRenderer: JobsRenderer;
  selectedMarker?: JobSpot | null;
  /** Missing as long as the position is unknown. */
  userCoords?: Partial<Coordinate>;
  school?: string | null;
  department?: string | null;
  /** How the rider came to the screen, as far as its route tells. */
  entryMethod?: unknown;
  whenEmpty: ReactElement;
};

/** The sheet over the jobs map: a list of offers, or one of them. */
export function JobsBrowser({
  jobsRenderer,
  selectedMarker = null,
  userCoords,
  school = null,
  department = null,
  entryMethod,
  whenEmpty,
}: Props) {
  const sheet = useRef<BottomSheet>(null);
  // Measured once on mounting, so that the sheet gets the same array on every render.
  const [snapPoints] = useState(() => HEIGHTS.map((share) => share * screenHeight()));
  const [config, setConfig] = useState(() => new BrowseJobsConfig());
  /** Where the rider left the sheet with a list on it. */
  const listIndex = useRef(LOWEST);
  // A ref beside the state, because settle must know at once what the sheet shows, without waiting
  // for a render and without changing its own identity.
  const isListShown = useRef(true);
  const [isRaised, setIsRaised] = useState(true);
  const footerOpacity = useFade(isRaised);
  const { isRedirectEventInitialing, onHandleRedirect } = useRedirectToJobDetails(entryMethod);

  // The flag has to change before the sheet moves: otherwise the arrival at MIDDLE for an offer
  // would be taken for the place of the list. With the list left at 2, an offer opens at 1 and
  // going back returns to 2.
  const show = useCallback((next: BrowseJobsConfig) => {
    isListShown.current = !next.showJobInformation;
    setConfig(next);
    sheet.current?.snapToIndex(next.showJobInformation ? MIDDLE : listIndex.current);
  }, []);

  const wanted = useMemo(() => jobsRenderer.getBrowseJobsConfig(selectedMarker), [jobsRenderer, selectedMarker]);
  const followed = useRef<BrowseJobsConfig>(null);
  // Compares with the config last wanted by the map, not with the one on show. An offer picked
  // from the list therefore stays open when a new renderer wants the same as before, and gives way
  // when it wants something else. On the first run there is nothing to compare with, so show is
  // called.
  useEffect(() => {
    const isSame = followed.current?.isSameAs(wanted);
    followed.current = wanted;
    if (!isSame) show(wanted);
  }, [wanted, show]);

  // Both onChange and the watched index call this, so one arrival may come twice; the second call
  // sets the same values again. While an offer is shown, the list's place is left alone.
  const settle = useCallback((index: number) => {
    setIsRaised(index > LOWEST);
    if (isListShown.current) listIndex.current = index;
  }, []);
  const place = useSheetPlace(settle);

  const { job, jobs, showJobInformation } = config;
  // Kept between renders, so raising or lowering the sheet, which changes isRaised, doesn't render
  // the whole list again.
  const list = useMemo(
    () => (
      <JobList
        jobs={jobs}
        whenEmpty={whenEmpty}
        onPressJob={(pressed: Job) => show(config.updateToShowJobInformation(pressed))}
      />
    ),
    [config, jobs, whenEmpty, show],
  );

  // The footer lies outside the sheet and stays mounted when it has faded out. Opacity alone
  // wouldn't put its button out of reach, hence pointerEvents for fingers and aria-hidden for
  // screen readers.
  return (
    <>
      <BottomSheet
        {...sheetForAll}
        ref={sheet}
        index={LOWEST}
        snapPoints={snapPoints}
        enableDynamicSizing={false}
        backgroundStyle={styles.background}
        style={styles.sheet}
        onChange={settle}
        animatedIndex={place}
      >
        <JobInformation
          isVisible={showJobInformation}
          job={job}
          isGoBackButtonVisible={config.isAbleToGoBack}
          school={school}
          department={department}
          userCoords={userCoords}
          onGoBack={() => show(config.updateToShowJobList(jobs))}
        />
        {/* It stays while an offer takes its place, and so does how far the rider has come in it. */}
        <View style={showJobInformation ? styles.collapsed : styles.list} aria-hidden={showJobInformation}>
          <FollowedBySheet value={!showJobInformation}>{list}</FollowedBySheet>
        </View>
      </BottomSheet>
      {showJobInformation && job && (
        // At its lowest point the sheet needs the room for the rider's finger.
        <Animated.View
          style={[styles.footer, { opacity: footerOpacity }]}
          pointerEvents={isRaised ? 'auto' : 'none'}
          aria-hidden={!isRaised}
        >
          <TrackedButton
            render={PrimaryButton}
            id={BUTTON_ID.MAIN.GO_TO(job.link)}
            title="查看更多內容"
            width="90%"
            disabled={isRedirectEventInitialing}
            onPress={() => onHandleRedirect(job.link)}
          />
        </Animated.View>
      )}
    </>
  );
}

/**
 * list and collapsed are two looks of the same View: changing the style instead of the element is
 * what keeps the list mounted behind an offer.
 */
const styles = StyleSheet.create({
  sheet: { ...Shadows.AT_BOTTOM, borderRadius: 15 },
  background: { borderTopLeftRadius: 15, borderTopRightRadius: 15, backgroundColor: Colors.WHITE },
  list: { flex: 1 },
  collapsed: { height: 1, overflow: 'hidden' },
  footer: {
    position: 'absolute',
    bottom: 0,
    width: '100%',
    height: 100,
    alignItems: 'center',
    paddingTop: 8,
    backgroundColor: Colors.WHITE,
  },
});
