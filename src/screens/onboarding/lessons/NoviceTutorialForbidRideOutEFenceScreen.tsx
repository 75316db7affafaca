/*
 * Lets the rider drag a demo map and judges the place at its middle against the riding regions.
 * Where the map comes to rest becomes the middle, which moves the pin and picks both its status
 * picture and the words of the hint. Agreeing only sets a flag; an effect finishes the lesson once
 * the warning sections are no longer loading, because they decide which entry of LESSONS is handed
 * on. Leaving goes to the dashboard and finishes nothing.
 */
import { useEffect, useMemo, useRef, useState } from 'react';
import { Image, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { EvenText } from '@/components/EvenText';
import { LoadFailed } from '@/components/LoadFailed';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { PrimaryButton } from '@/components/PrimaryButton';
import { ProgressBar } from '@/components/ProgressBar';
import { HOME_BAR_HEIGHT } from '@/components/ScreenHeader';
import { SecondButton } from '@/components/SecondButton';
import { TrackedButton } from '@/components/TrackedButton';
import { INITIAL_COORDINATE } from '@/constants/app';
import { MapZoomLevels } from '@/constants/map';
import { ScreenNames } from '@/constants/screenNames';
import { useNearestLocationWarningSection } from '@/hooks/useNearestLocationKey';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { MapPin, MapView } from '@/platform/map';
import type { MapHandle, Place } from '@/platform/map.types';
import { Colors } from '@/styles/colors';
import centreDot from '@/styles/images/RegisterChecklist/center.png';
import fine from '@/styles/images/RegisterChecklist/fine.png';
import forbid from '@/styles/images/RegisterChecklist/forbid.png';
import marker from '@/styles/images/RegisterChecklist/marker.png';
import { Typography } from '@/styles/typography';
import { isInArea } from '@/utils/geo';
import { useLatest } from '@/utils/useLatest';
import { LESSONS } from './chain';
import { MapHint } from './MapHint';
import { MoveHintAnimation } from './MoveHintAnimation';
import { DIM_LAYER, useDemoMap } from './useDemoMap';
import { useFinishLesson } from './useFinishLesson';
import { useLessonHeader } from './useLessonHeader';

const START = { center: INITIAL_COORDINATE, zoom: MapZoomLevels.LEVEL_1_ZOOM };
const OUTLINES_ONLY = 'rgba(0,0,0,0)';
/** So the marker's dot, not its lower edge, lies on the middle of the map. */
const beside = ({ latitude, longitude }: Place) => ({ latitude: latitude - 0.0004, longitude: longitude - 0.0002 });

// What is recorded of a press here is read for its step: each button brings a record, if an empty one.
const NO_STEP = {};

/** Moves a map out of the riding area and back: where riding is allowed, and what happens elsewhere. */
export function NoviceTutorialForbidRideOutEFenceScreen() {
  const { push } = useAppNavigation();
  const { width } = useWindowDimensions();
  // Shared by the header and the second button, so both ways out lead to the dashboard.
  const goToMap = () => push(ScreenNames.DASHBOARD_SCREEN);
  useLessonHeader(LESSONS.RIDING_AREA.title, goToMap);

  const { locationKey, centre, mask, regions, haveRegionsFailed, reloadRegions } = useDemoMap(OUTLINES_ONLY);
  const map = useRef<MapHandle>(null);
  // Set by the first drag and cleared only by reloadAll. It stops the automatic centring, takes
  // DIM_LAYER off the map, hides the moving hand and lets the hint give a verdict.
  const [isDragged, setIsDragged] = useState(false);
  const [middle, setMiddle] = useState<Place>(INITIAL_COORDINATE);
  // The pin keeps the same object until the middle changes, where a plain call would build a new
  // one at each render. A middle of 25.0400, 121.5500 puts the pin at 25.0396, 121.5498.
  const pinPlace = useMemo(() => beside(middle), [middle]);
  /** While a finger is on the map, the page stands still. */
  const [isMapTouched, setIsMapTouched] = useState(false);
  // haveRegionsFailed is a dependency because the failure notice takes the map's place: after a
  // reload a new map is mounted at START and has to be centred again.
  useEffect(() => {
    // Whoever has begun to look around is not pulled back by a position that comes late.
    if (locationKey !== null && !haveRegionsFailed && !isDragged) map.current?.moveTo({ center: centre });
  }, [locationKey, centre, haveRegionsFailed, isDragged]);

  const reloadAll = () => {
    // The next map is a new one.
    setIsDragged(false);
    reloadRegions();
  };

  // One area that holds the middle is enough, whichever list it is in: { a: [p, q], b: [r] } is
  // tested as p, q, r. While regions is null the result is null and not false, so no place is
  // called forbidden before the areas are known. Regions without a single area give false.
  const isInside =
    regions &&
    Object.values(regions)
      .flat()
      .some((area) => isInArea(middle, area));
  // A null isInside also takes the second text, but the hint shows the verdict only when regions
  // are there.
  const verdict = isInside ? '此區域可放心騎乘' : '這裡騎乘是不合法的喔！';
  const status = isInside === null ? null : isInside ? fine : forbid;

  // Read through a ref, so the effect below needn't list finish as a dependency and run again
  // whenever the function is a new one.
  const finish = useLatest(useFinishLesson());
  const sections = useNearestLocationWarningSection();
  // An empty list counts as no sections only if the load did not fail. After a failure RIDING_AREA
  // is chosen, whose next screen offers a retry.
  const hasNoSections = sections.warningSection.length === 0 && !sections.hasFailed;
  const [isAgreed, setIsAgreed] = useState(false);
  useLoadingWhile(isAgreed);
  // A press while the sections still load returns here, and the effect runs again when isLoading
  // turns false. With no sections it hands over RIDING_AREA_ALONE, which also covers the skipped
  // section lesson and leads to the dashboard; with three it hands over RIDING_AREA, which leads
  // to the section screen.
  useEffect(() => {
    // Which lesson comes next hangs on the sections.
    if (!isAgreed || sections.isLoading) return;
    // Cleared before finishing: this ends the loading state, and the run that follows stops at the
    // check above, so one press finishes once.
    setIsAgreed(false);
    void finish.current(hasNoSections ? LESSONS.RIDING_AREA_ALONE : LESSONS.RIDING_AREA);
  }, [isAgreed, sections.isLoading, hasNoSections]);

  // The touch handlers need onTouchCancel beside onTouchEnd: a touch that the system takes over
  // ends without onTouchEnd, and the page would stay unable to scroll.
  return (
    <View style={styles.page}>
      <ProgressBar percent={LESSONS.RIDING_AREA.bar} />
      <ScrollView contentContainerStyle={styles.content} scrollEnabled={!isMapTouched}>
        {haveRegionsFailed ? (
          <View style={styles.map}>
            <LoadFailed what="騎乘範圍" onRetry={reloadAll} />
          </View>
        ) : (
          <View
            style={styles.map}
            onTouchStart={() => setIsMapTouched(true)}
            onTouchEnd={() => setIsMapTouched(false)}
            onTouchCancel={() => setIsMapTouched(false)}
          >
            <MapView
              ref={map}
              start={START}
              areas={isDragged ? mask : [...mask, DIM_LAYER]}
              onDragStart={() => setIsDragged(true)}
              onRest={({ region }) => {
                // A latitude or longitude that is missing or 0 leaves the middle as it was.
                if (region.latitude && region.longitude) setMiddle(region);
              }}
            >
              <MapPin place={pinPlace} glideMs={100} look={String(isInside)}>
                <View style={styles.pin}>
                  <Image source={marker} style={styles.marker} />
                  {status && <Image source={status} style={styles.status} />}
                  <Image source={centreDot} style={styles.dot} />
                </View>
              </MapPin>
            </MapView>
            {!isDragged && (
              <View style={styles.hand} pointerEvents="none">
                <MoveHintAnimation />
              </View>
            )}
            <MapHint text={isDragged && regions ? verdict : '移動地圖看看吧！'} style={styles.hint} />
          </View>
        )}
        <EvenText style={styles.rule}>
          騎出電子圍籬、行駛於一般道路，即違反道路交通管理處罰條例；車輛將會斷電，警方並得處新臺幣 1200 至 3600 元罰鍰。
        </EvenText>
        <TrackedButton
          render={PrimaryButton}
          id={BUTTON_ID.MAIN.CONFIRM}
          payload={LESSONS.RIDING_AREA.payload}
          title="我同意並遵守上述注意事項"
          width={width * 0.9}
          onPress={() => setIsAgreed(true)}
        />
        <TrackedButton
          render={SecondButton}
          id={BUTTON_ID.MAIN.GO_TO(ScreenNames.DASHBOARD_SCREEN)}
          payload={NO_STEP}
          title="我再想想看"
          width={width * 0.9}
          borderColor={Colors.TRANSPARENT}
          onPress={goToMap}
        />
      </ScrollView>
    </View>
  );
}

/**
 * The status picture is placed absolutely over the marker, so its coming and going doesn't shift
 * the dot: the pin is 47 + 26 = 73 high with or without it.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.WHITE },
  content: { alignItems: 'center', paddingBottom: 20 + HOME_BAR_HEIGHT },
  map: { width: '100%', height: 420 },
  pin: { width: 80, alignItems: 'center' },
  marker: { width: 80, height: 47 },
  status: { position: 'absolute', top: 10, width: 16, height: 16 },
  dot: { width: 26, height: 26 },
  hand: { position: 'absolute', right: 60, bottom: 90 },
  hint: { bottom: 16 },
  rule: { ...Typography.text, margin: 20, color: Colors.TEXT_BLACK },
});
