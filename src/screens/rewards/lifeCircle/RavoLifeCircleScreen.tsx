/*
 * Lists the offers that hold where the rider is, each as a tile leading to its details. The hook
 * delivers the filtered offers, a flag that those bound to a place are missing, and one reload for
 * both reads. The screen shows nothing while loading, a failure page when no offers could be read,
 * and the list otherwise. List and failure card can stand together, since offers bound to no place
 * remain valid when the locations are unknown.
 */
import { useLayoutEffect } from 'react';
import { Image, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { LoadFailed } from '@/components/LoadFailed';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { NoData } from '@/components/NoData';
import { getScreenHeader, HOME_BAR_HEIGHT } from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import type { RavoLifeCircleAdvertisement } from '@/models/lifeCircleAdvertisement';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import logo from '@/styles/images/logo_simple_style1_3x.png';
import { Typography } from '@/styles/typography';
import { OfferCover } from './OfferParts';
import { useNearestLocationRavoLifeCircleAdvertisements } from './offers';

const DETAILS = ScreenNames.RAVO_LIFE_CIRCLE_ADVERTISEMENT_SCREEN;
/**
 * Stands between the logo and the words after it; no line break can fall at this space.
 */
const NBSP = '\u00a0';

/**
 * Both may be left out: without advertisements only the heading is drawn, and without padding the
 * covers take the full width of the window.
 */
type Props = { advertisements?: readonly RavoLifeCircleAdvertisement[]; paddingHorizontal?: number };

export function Advertisements({ advertisements = [], paddingHorizontal = 0 }: Props) {
  const { width } = useWindowDimensions();
  // With replace the details take the place of the present screen instead of lying over it.
  const { replace } = useAppNavigation();
  return (
    <View style={[styles.list, { paddingHorizontal }]}>
      <Text role="heading" style={styles.heading}>
        最新消息
      </Text>
      {advertisements.map(({ id, name, coverSrc }) => (
        <TrackedButton
          key={id}
          id={BUTTON_ID.MAIN.GO_TO(DETAILS)}
          style={styles.tile}
          onPress={() => replace(DETAILS, { advertisementId: id })}
        >
          <OfferCover source={coverSrc} width={width - 2 * paddingHorizontal} radius={20} />
          <Text style={styles.name}>{name}</Text>
        </TrackedButton>
      ))}
    </View>
  );
}

/** What partner shops near the rider offer. */
export function RavoLifeCircleScreen() {
  const { setOptions } = useAppNavigation();
  const { data: offers, isIncomplete, isLoading, reload } = useNearestLocationRavoLifeCircleAdvertisements();
  useLoadingWhile(isLoading);

  // biome-ignore lint/correctness/useExhaustiveDependencies: once: every move opens the screen anew
  useLayoutEffect(() => {
    // Grouped as one accessible heading with a label of its own, because the logo is a picture and
    // would leave the spoken title without its first word.
    const title = (
      <View accessible role="heading" accessibilityLabel="ravo 生活圈" style={styles.title}>
        <Image source={logo} style={styles.logo} />
        <Text style={styles.titleText}>{`${NBSP}生活圈`}</Text>
      </View>
    );
    // Set in a layout effect, so the header is in place before the first paint. The effect stands
    // above the early returns and therefore also runs while the offers load.
    setOptions({ header: getScreenHeader({ title, shadowShown: false, dividerShown: true }), headerShown: true });
  }, []);

  // This must come before the next test: offers may still be undefined during the first read,
  // which would look like a failure.
  if (isLoading) return null;
  // Only undefined counts as failed. An empty array is truthy and goes on to the list, where
  // NoData appears unless the places are missing too; then the card with its retry appears
  // instead.
  if (!offers) return <LoadFailed what="優惠" onRetry={reload} />;
  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      <Advertisements advertisements={offers} paddingHorizontal={15} />
      {isIncomplete && (
        <View style={styles.missing}>
          <LoadFailed fit="card" what="附近的優惠" onRetry={reload} />
        </View>
      )}
      {offers.length === 0 && !isIncomplete && <NoData />}
    </ScrollView>
  );
}

/**
 * In content the specific paddingBottom wins over paddingVertical: 20 above, and 24 plus the home
 * bar below, so the last tile can be scrolled clear of it.
 */
const styles = StyleSheet.create({
  title: { flexDirection: 'row', alignItems: 'center' },
  logo: { width: 56, height: 20, resizeMode: 'contain' },
  titleText: { ...Typography.headline, color: Colors.PRIMARY_2, fontWeight: '700' },
  page: { backgroundColor: Colors.WHITE },
  content: { flexGrow: 1, paddingVertical: 20, paddingBottom: 24 + HOME_BAR_HEIGHT },
  list: { gap: 20 },
  heading: { ...Typography.headline, color: Colors.PRIMARY_2, fontWeight: '700' },
  tile: { gap: 8 },
  missing: { paddingHorizontal: 15, marginTop: 20 },
  name: { ...Typography.text, color: Colors.TEXT_BLACK, fontWeight: '700' },
});
