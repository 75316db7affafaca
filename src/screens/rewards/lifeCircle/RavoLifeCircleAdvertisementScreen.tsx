/*
 * Shows an offer with its cover, texts and, where there is something to do, a button fixed to the
 * bottom. The route gives the id, useOffer gives the offer and whether it is used, and
 * useOfferButton turns these into button props or null. That null also removes the footer and
 * shrinks the space below the texts. While the offer is loading or absent, MissingOffer takes the
 * place of the page.
 */
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { Markdown } from '@/components/Markdown';
import { PrimaryButton } from '@/components/PrimaryButton';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import type { RavoLifeCircleAdvertisement } from '@/models/lifeCircleAdvertisement';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { openAddress } from '@/platform/links';
import { Colors } from '@/styles/colors';
import { Shadows } from '@/styles/shadows';
import { Typography } from '@/styles/typography';
import { MissingOffer, OfferCover, OfferRow } from './OfferParts';
import { useOffer } from './offers';

declare module '@/navigation/screenParams' {
  // The id may be null, so a route without a usable id is passed on to useOffer and not ruled out
  // by the type.
  interface ScreenParams {
    RAVO_LIFE_CIRCLE_ADVERTISEMENT_SCREEN: { advertisementId: number | null };
  }
}

const USE = ScreenNames.RAVO_LIFE_CIRCLE_ADVERTISEMENT_USE_SCREEN;

/** What the rider can do with an offer: a web page comes before a coupon, and some are only to be shown. */
function useOfferButton(offer: RavoLifeCircleAdvertisement | undefined, isUsed: boolean) {
  const { replace } = useAppNavigation();
  // The hook runs before the offer has arrived, so it has to cope with undefined.
  if (!offer) return null;
  const { id, name, ctaLink, isDisposableCoupon } = offer;
  if (ctaLink) {
    return {
      id: BUTTON_ID.MAIN.GO_TO_RAVO_CIRCLE_ADVERTISEMENT(name),
      title: '前往查看',
      // A failure to open the address ends as a warning in the console, since a rejected promise
      // would otherwise go unhandled.
      onPress: () => void openAddress(ctaLink).catch(console.warn),
    };
  }
  // Reached only without a web link. An offer that isn't a disposable coupon has nothing to press.
  if (!isDisposableCoupon) return null;
  return {
    id: BUTTON_ID.MAIN.GO_TO(USE),
    title: isUsed ? '已使用' : '使用優惠券',
    disabled: isUsed,
    // Replaces this screen instead of stacking on it, so going back from the use screen doesn't
    // return to this page.
    onPress: () => replace(USE, { advertisementId: id }),
  };
}

/** An offer of a partner shop. */
export function RavoLifeCircleAdvertisementScreen({ route }: ScreenProps<'RAVO_LIFE_CIRCLE_ADVERTISEMENT_SCREEN'>) {
  const { width } = useWindowDimensions();
  const state = useOffer(route.params?.advertisementId);
  const { offer, isUsed, isLoading } = state;
  // Called above the early return, because React needs the same hooks in the same order on each
  // render.
  const button = useOfferButton(offer, isUsed);
  useLoadingWhile(isLoading);

  // Past this line the offer is defined. The bottom padding is 140 with a button, the footer's 120
  // plus 20, so the last text can scroll clear of it; without a button it is 40.
  if (isLoading || !offer) return <MissingOffer {...state} />;
  const { name, coverSrc, endDate, couponContent, description } = offer;
  return (
    <View style={styles.page}>
      <ScrollView contentContainerStyle={{ paddingBottom: button ? FOOTER_HEIGHT + 20 : 40 }}>
        <OfferCover source={coverSrc} width={width} />
        <View style={styles.texts}>
          <Text role="heading" style={styles.name}>
            {name}
          </Text>
          <View style={styles.dashes}>
            <View style={styles.dashedBox} />
          </View>
          <OfferRow label="發佈時間">{endDate}</OfferRow>
          <Text role="heading" style={styles.heading}>
            內容
          </Text>
          <Markdown text={couponContent} />
          {description !== '' && (
            <>
              <Text role="heading" style={styles.heading}>
                使用說明
              </Text>
              <Markdown text={description} />
            </>
          )}
        </View>
      </ScrollView>
      {button && (
        <View style={styles.footer}>
          <TrackedButton render={PrimaryButton} width={width - 40} {...button} />
        </View>
      )}
    </View>
  );
}

/**
 * Used both for the footer's height and for the padding under the texts, so the two stay in step.
 * It may stand below the component because it is read only at render.
 */
const FOOTER_HEIGHT = 120;

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.WHITE },
  texts: { gap: 12, padding: 20 },
  name: { ...Typography.title2, color: Colors.PRIMARY_2, fontWeight: '700' },
  // iPhones dash a border only where all four sides have one.
  dashes: { height: 1, overflow: 'hidden' },
  dashedBox: { height: 3, borderWidth: 1, borderStyle: 'dashed', borderColor: Colors.LIGHT_GREY },
  heading: { ...Typography.body, color: Colors.PRIMARY_2, fontWeight: '700', marginTop: 8 },
  footer: {
    position: 'absolute',
    bottom: 0,
    left: 0,
    right: 0,
    height: FOOTER_HEIGHT,
    alignItems: 'center',
    paddingTop: 16,
    backgroundColor: Colors.WHITE,
    ...Shadows.AT_BOTTOM,
  },
});
