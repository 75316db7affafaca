/*
 * Puts the jobs screen together: the map with its markers, the header and filter above it, and the
 * sheet with offers over it. The rider's pass goes into the search, whose offers go into one
 * renderer that serves both the map and the sheet. The pressed marker and the view in which the
 * map last rested are kept here, since the markers depend on both. Anything that changes the
 * offers makes a new renderer, and markers and sheet follow from that.
 */
import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { LoadFailed } from '@/components/LoadFailed';
import { LoadingSpinAnimation } from '@/components/loading/LoadingSpinAnimation';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { HEADER_MARGIN_TOP } from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import { MapZoomLevels } from '@/constants/map';
import { useSelfPassportApply } from '@/hooks/queries/userQueryHooks';
import { AccountPassportApply } from '@/models/accountPassportApply';
import type { JobSpot } from '@/models/jobClusters';
import type { ScreenProps } from '@/navigation/screenParams';
import { MapView } from '@/platform/map';
import type { MapRest } from '@/platform/map.types';
import { Colors } from '@/styles/colors';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { Filter } from './Filter';
import { IntroduceJobsModal } from './IntroduceJobsModal';
import { JobsBrowser } from './JobsBrowser';
import { JobsHeader } from './JobsHeader';
import { JobsRenderer } from './JobsRenderer';
import type { EntryMethod } from './jobRecordEvent';
import { useJobsFetchStore } from './useJobsFetchStore';

/**
 * Interfaces merge across modules, so this adds the screen's parameters to the shared map of
 * routes, from which ScreenProps<'JOBS_SCREEN'> takes its type.
 */
declare module '@/navigation/screenParams' {
  interface ScreenParams {
    JOBS_SCREEN: {
      entryMethod?: EntryMethod;
      /** "around" or "popular": the school's list with which the rider begins. */
      defaultFilterJobType?: string | null;
    };
  }
}

/** The rider's campus pass. One that could not be read is not known, which is something else than none. */
function useOwnPassport() {
  // A record of null is an answer, namely no pass, while undefined after fetching means that none
  // was read. During a fetch the pass is built from null even if an older record is at hand, and
  // isKnown stays false.
  const { data: record, isFetching } = useSelfPassportApply();
  const passport = useMemo(() => new AccountPassportApply(isFetching ? null : record), [isFetching, record]);
  return { passport, isFetching, isKnown: !isFetching && record !== undefined };
}

/**
 * isFailed is looked at first, so a failed search offers a retry whatever isComplete says. An
 * empty list means no offers only once the search is complete.
 */
type NoJobsProps = { isFailed: boolean; isComplete: boolean; onRetry: () => void };

/** So high that it can be seen with the sheet at its lowest point. */
function NoJobs({ isFailed, isComplete, onRetry }: NoJobsProps) {
  return (
    <View style={styles.noJobs}>
      {isFailed ? (
        <LoadFailed fit="row" what="職缺" onRetry={onRetry} />
      ) : isComplete ? (
        <Text style={styles.nothing}>沒有適合的結果，試試其他篩選條件</Text>
      ) : (
        // Later pages may still bring some.
        <LoadingSpinAnimation tintColor={Colors.LIGHT_GREEN_2} />
      )}
    </View>
  );
}

export function JobsScreen({ route: { params } }: ScreenProps<'JOBS_SCREEN'>) {
  const { passport, isFetching, isKnown } = useOwnPassport();
  const search = useJobsFetchStore(!isFetching, passport);
  const { jobs, isFailed, isComplete, userPosition, refetchJobs, loadFetchedJobs } = search;
  const { userLatitude, userLongitude, latitude, longitude } = userPosition;
  useLoadingWhile(search.isLoading || isFetching);

  // Null until the map first comes to rest, and as long as it is null no markers are made.
  const [view, setView] = useState<MapRest | null>(null);
  // May hold a spot from an earlier list. The renderer looks it up among its own clusters, and one
  // that isn't found there counts as no selection.
  const [selectedMarker, setSelectedMarker] = useState<JobSpot | null>(null);
  const jobsRenderer = useMemo(() => new JobsRenderer(jobs), [jobs]);
  // Passes the state setter itself as the press handler: its identity never changes, which lets
  // the memoised pins skip rendering.
  const markers = useMemo(
    () => view && jobsRenderer.renderJobs(view, selectedMarker, setSelectedMarker),
    [jobsRenderer, view, selectedMarker],
  );
  // The view changes only here, so the markers aren't laid out for every step of a moving map.
  const rest = (reached: MapRest) => {
    loadFetchedJobs();
    setView(reached);
  };

  // The sheet keeps its list between renders with this element as one of the dependencies, so a
  // new element on each render would draw the list anew each time.
  const whenEmpty = useMemo(
    () => <NoJobs isFailed={isFailed} isComplete={isComplete} onRetry={refetchJobs} />,
    [isFailed, isComplete, refetchJobs],
  );

  // The map reads its start once, so it is held back until there is a position to start from or
  // the search counts as located. Mounted earlier, it would stay where it began.
  return (
    <View style={styles.screen}>
      {/* The camera stays where it begins. */}
      {(search.isLocated || userLatitude !== undefined) && (
        <MapView
          start={{ center: { latitude, longitude }, zoom: MapZoomLevels.LEVEL_INITIAL_ZOOM }}
          showsRider
          onRest={rest}
        >
          {markers}
        </MapView>
      )}
      <View style={styles.top} pointerEvents="box-none">
        <View style={styles.header}>
          <JobsHeader />
        </View>
        <Filter
          hasValidAccountPassport={passport.isValidAccountPassport}
          isPassportApplyLoading={!isKnown}
          popularJobNosCount={search.popularJobNosCount}
          defaultFilterJobType={params?.defaultFilterJobType}
          handleRefetchJobs={refetchJobs}
        />
      </View>
      <JobsBrowser
        jobsRenderer={jobsRenderer}
        selectedMarker={selectedMarker}
        userCoords={{ latitude: userLatitude, longitude: userLongitude }}
        school={passport.school}
        department={passport.department}
        entryMethod={params?.entryMethod}
        whenEmpty={whenEmpty}
      />
      <IntroduceJobsModal />
    </View>
  );
}

/**
 * The top part lies over the map instead of pushing it down, and box-none on it lets touches that
 * miss its children through to the map.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, overflow: 'hidden' },
  top: { position: 'absolute', top: 0, width: '100%' },
  header: { paddingTop: HEADER_MARGIN_TOP, backgroundColor: Colors.WHITE },
  noJobs: { alignItems: 'center', paddingHorizontal: SIDE_MARGIN, paddingVertical: 4 },
  nothing: { ...Typography.caption1, color: Colors.TEXT_GRAY_1 },
});
