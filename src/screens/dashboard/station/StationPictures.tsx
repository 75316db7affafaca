/*
 * Shows a station's cover pictures: a carousel for two or three, a plain picture for one, and a
 * stock picture for none. `coversOf` leaves out the missing ones first, so the choice rests on the
 * links that remain.
 */
import { useState } from 'react';
import { Image, type ImageSourcePropType, StyleSheet } from 'react-native';
import { ScrollView } from 'react-native-gesture-handler';
import Carousel from '@/components/Carousel';
import type { Station } from '@/models/station';
import noPicture from '@/styles/images/Station_Temp.png';

const WIDTH = 255;

type Covers = Pick<Station, 'coverResource' | 'coverResourceTwo' | 'coverResourceThree'>;

/**
 * A missing cover and an empty link both become `[]`, which `flatMap` drops; the others keep their
 * order.
 */
export const coversOf = ({ coverResource, coverResourceTwo, coverResourceThree }: Covers) =>
  [coverResource, coverResourceTwo, coverResourceThree].flatMap((cover) => cover?.link || []);

const Picture = ({ source }: { source: ImageSourcePropType }) => <Image source={source} style={styles.picture} />;

/** What the station looks like, for finding it. */
export function StationPictures({ station }: { station: Covers }) {
  // Stands before the early return because hooks must run on each render, also when the number of
  // covers changes.
  const [index, setIndex] = useState(0);
  const covers = coversOf(station);
  if (covers.length < 2) return <Picture source={covers[0] ? { uri: covers[0] } : noPicture} />;
  return (
    <Carousel
      pageModel={false}
      carouselList={covers}
      carouselItemWidth={WIDTH}
      carouselItemMarginHorizontal={5}
      paddingHorizontal={15}
      currentCarouselItemIndex={index}
      onChangeCurrentCarouselItemIndex={setIndex}
      renderCarouselItem={(uri) => <Picture source={{ uri }} />}
      // The sheet takes sideways swipes on any other for its own.
      ScrollComponent={ScrollView}
    />
  );
}

const styles = StyleSheet.create({ picture: { width: WIDTH, height: 145, borderRadius: 8 } });
