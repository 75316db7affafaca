/*
 * Ties a row of swiped cards to a map that marks the warning sections. A swipe changes the index,
 * the index picks a section, and an effect moves the map there; without sections the map goes to
 * the centre that useDemoMap gives. The closing card is no section but the way to finish the
 * lesson.
 */
import { useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Carousel from '@/components/Carousel';
import { LoadFailed } from '@/components/LoadFailed';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { ProgressBar } from '@/components/ProgressBar';
import { INITIAL_COORDINATE } from '@/constants/app';
import { MapZoomLevels } from '@/constants/map';
import { useNearestLocationWarningSection } from '@/hooks/useNearestLocationKey';
import { MapView } from '@/platform/map';
import type { MapHandle, MarkerLook } from '@/platform/map.types';
import picture from '@/styles/images/SafetyInstruction/warning_section.png';
import { LESSONS } from './chain';
import { MapHint } from './MapHint';
import { useDemoMap } from './useDemoMap';
import { useFinishLesson } from './useFinishLesson';
import { type SectionCard, WarningSection } from './WarningSection';

const START = { center: INITIAL_COORDINATE, zoom: MapZoomLevels.LEVEL_INITIAL_ZOOM };
const SHADE = 'rgba(0,0,0,0.4)';
const LOOK: MarkerLook = { picture, width: 36, height: 47 };
/** The cards cover the lower half of the map. */
const SOUTH = 0.002;
const LAST: SectionCard = { isLastItem: true };

/** Where riders must take care around here. */
export function NoviceTutorialWarningSection() {
  const finish = useFinishLesson();
  const { centre, mask } = useDemoMap(SHADE);
  const { warningSection: sections, isLoading, hasFailed, reload } = useNearestLocationWarningSection();
  useLoadingWhile(isLoading);
  const map = useRef<MapHandle>(null);
  const [index, setIndex] = useState(0);

  // There are no cards while loading, so the lesson can't be closed before the sections have had
  // their chance. Afterwards LAST is appended even to an empty list: two sections give three
  // cards, none gives the closing card alone.
  const cards = useMemo(() => (isLoading ? [] : [...sections, LAST]), [sections, isLoading]);
  // Rebuilt when the sections change, not at each swipe.
  const markers = useMemo(
    () =>
      sections.map(({ name, latitude, longitude }) => ({
        key: name,
        place: { latitude, longitude },
        look: LOOK,
        label: name,
      })),
    [sections],
  );

  // On the closing card the index equals sections.length, so this is undefined and the map stays
  // where the card before it left it.
  const section = sections[index];
  useEffect(() => {
    if (section) {
      const { latitude, longitude } = section;
      // Centring further south lifts the section above the middle, clear of the cards: latitude
      // 25.040 is shown with the centre at 25.038. The zoom is given too, so a rider who has
      // zoomed sees the next section at the starting scale again.
      map.current?.moveTo({ center: { latitude: latitude - SOUTH, longitude }, zoom: START.zoom });
    }
  }, [section]);
  const hasSections = sections.length > 0;
  // Once there are sections, a centre that changes later no longer moves the map, which then
  // follows the cards.
  useEffect(() => {
    if (!hasSections) map.current?.moveTo({ center: centre });
  }, [hasSections, centre]);

  return (
    <View style={styles.page}>
      <ProgressBar percent={LESSONS.WARNING_SECTION.bar} />
      <View style={styles.map}>
        <MapView ref={map} start={START} areas={mask} markers={markers} />
        {hasSections && <MapHint text="滑動小卡，熟悉區域" style={styles.hint} />}
        {hasFailed && (
          <View style={styles.failed}>
            <LoadFailed fit="card" what="注意路段" onRetry={reload} />
          </View>
        )}
        <View style={styles.cards} pointerEvents="box-none">
          <Carousel
            // Cards that have just come begin with the first one, and show that they can be swiped.
            key={String(hasSections)}
            carouselList={cards}
            carouselItemWidth={300}
            carouselItemMarginHorizontal={10}
            paddingHorizontal={35}
            currentCarouselItemIndex={index}
            onChangeCurrentCarouselItemIndex={setIndex}
            scrollHintAnimation={hasSections}
            renderCarouselItem={(card) => (
              <WarningSection warningSection={card} onConfirm={() => finish(LESSONS.WARNING_SECTION)} />
            )}
          />
        </View>
      </View>
    </View>
  );
}

/**
 * Cards 182 high that begin at 40 reach up to 222, so the hint and the failure notice at 250 stand
 * 28 above them. A new card height has to be followed here.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  map: { flex: 1 },
  hint: { bottom: 250 },
  failed: { position: 'absolute', bottom: 250, left: 20, right: 20 },
  cards: { position: 'absolute', bottom: 40, width: '100%' },
});
