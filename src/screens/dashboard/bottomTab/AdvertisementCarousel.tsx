/*
 * Narrows the loaded advertisements down to those that fit the present time and the rider's place,
 * and feeds them to a carousel. Advertisements, location settings and position come from three
 * separate queries, and nothing is drawn until the position and the settings have been dealt with.
 * The picture in view is state of this component: the carousel reports a change through setIndex
 * and gets the index back as a prop. A press hands the whole advertisement to the opener.
 */
import { memo, useMemo, useState } from 'react';
import { Image, useWindowDimensions } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import Carousel from '@/components/Carousel';
import { computeImageScaleHeight } from '@/components/imageSize';
import { TrackedButton } from '@/components/TrackedButton';
import { useAdvertisements, useLocationSettings } from '@/hooks/queries/queryHooks';
import { useGeoLocation } from '@/hooks/queries/userQueryHooks';
import { CarouselAdvertisementManager } from '@/models/advertisement';
import type { AdvertisementRecord, LocationSettings } from '@/models/records/option';
import { useOpenAdvertisement } from '@/services/useOpenAdvertisement';
import { type Coordinate, getNearestLocation } from '@/utils/geo';
import { isPositionMissing } from '@/utils/location';

const PICTURE_SIZE = { width: 335, height: 100 };
const TURN_MS = 3000;

/** Those that are due now, for where the rider is. Without a place none that are meant for one. */
function advertisementsAt(
  place: Coordinate | undefined,
  advertisements: readonly AdvertisementRecord[],
  locations: LocationSettings,
) {
  // Two passes through the same manager: the first keeps what is due by time, the second takes
  // that shorter list and sorts out the audiences.
  const due = new CarouselAdvertisementManager({ advertisements }).advertisementBetweenDisplayTime;
  // Without a position the key is null, and the nearest location is not looked up at all.
  const nearestLocation = place ? getNearestLocation(place, locations).locationKey : null;
  return new CarouselAdvertisementManager({ advertisements: due, nearestLocation }).advertisementsByAudiences;
}

/** The operator's advertisements above the buttons of the map, turning by themselves. */
export const AdvertisementCarousel = memo(function AdvertisementCarousel() {
  const { width: windowWidth } = useWindowDimensions();
  const open = useOpenAdvertisement();
  const [index, setIndex] = useState(0);
  const { data: advertisements } = useAdvertisements();
  const locations = useLocationSettings();
  const position = useGeoLocation();
  const place = position.data?.coords;
  // A change of index renders again; the memo keeps the same list for the carousel meanwhile.
  const shown = useMemo(
    () => advertisementsAt(place, advertisements, locations.data),
    [place, advertisements, locations.data],
  );
  // Fewer than before: the one in view may be gone.
  const current = index < shown.length ? index : 0;
  // Both have something to show before they have been read.
  if (!(position.isFetched || isPositionMissing()) || !locations.isFetched || shown.length === 0) return null;

  // The 40 are the paddings and margins handed to the carousel: 2 × 15 + 2 × 5. A window 375 wide
  // leaves 335, the picture's own width. Change them together.
  const width = windowWidth - 40;
  const size = computeImageScaleHeight(PICTURE_SIZE, width);
  return (
    <Carousel
      carouselWidth={windowWidth}
      carouselList={shown}
      carouselItemWidth={width}
      carouselItemMarginHorizontal={5}
      paddingHorizontal={15}
      carouselInterval={TURN_MS}
      currentCarouselItemIndex={current}
      onChangeCurrentCarouselItemIndex={setIndex}
      renderCarouselItem={(advertisement) => (
        <TrackedButton
          id={BUTTON_ID.MAIN.GO_TO_ADVERTISEMENT(advertisement.name)}
          accessibilityLabel={advertisement.name}
          onPress={() => open(advertisement)}
        >
          <Image source={{ uri: advertisement.imgSrc }} style={[size, { borderRadius: 10 }]} />
        </TrackedButton>
      )}
    />
  );
});
