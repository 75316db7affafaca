/*
 * Shows one offer for the counter of a shop and turns a press of its button into the use of that
 * offer. The advertisementId of the route goes through useOffer, which yields the offer, whether
 * it is used and whether that is still being looked up. The offer's own id then goes to the
 * mutation. The page keeps no state of its own: title and button follow isUsed, not the outcome of
 * the press. While there is no offer to draw, MissingOffer gets the whole state, reload included.
 */
import { Image, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { refusalCode } from '@/api/errorRecord';
import { BUTTON_ID } from '@/components/buttonId';
import { computeImageScaleHeight } from '@/components/imageSize';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { PrimaryButton } from '@/components/PrimaryButton';
import { HEADER_MARGIN_TOP } from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { tellRider } from '@/components/tellRider';
import { useAwardRavoLifeAdvertisement } from '@/hooks/mutations/mutationHooks';
import type { ScreenProps } from '@/navigation/screenParams';
import { useWayBack } from '@/screens/onboarding/lessons/useLessonHeader';
import { showToast } from '@/stores/toastStore';
import { Colors } from '@/styles/colors';
import closeIcon from '@/styles/images/icon_30px_close_3x.png';
import cover from '@/styles/images/RavoLife/ravo_life_circle_advertisement_use_cover.png';
import { Shadows } from '@/styles/shadows';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { MissingOffer, OfferRow } from './OfferParts';
import { useOffer } from './offers';

/**
 * Declaration merging adds this route to the shared ScreenParams, so its parameters are typed
 * beside the screen that reads them.
 */
declare module '@/navigation/screenParams' {
  interface ScreenParams {
    RAVO_LIFE_CIRCLE_ADVERTISEMENT_USE_SCREEN: { advertisementId: number | null };
  }
}

/** To be shown in the shop, whose staff presses the button: the offer is used up then. */
export function RavoLifeCircleAdvertisementUseScreen({
  route,
}: ScreenProps<'RAVO_LIFE_CIRCLE_ADVERTISEMENT_USE_SCREEN'>) {
  const { width } = useWindowDimensions();
  const goBack = useWayBack();
  // The optional chain bears an opening without params: the id is then undefined, and the lookup
  // by === decides whether there is an offer.
  const state = useOffer(route.params?.advertisementId);
  const { offer, isUsed, isLoading, isCheckingUse } = state;
  const { mutate, isLoading: isUsing } = useAwardRavoLifeAdvertisement();
  // This covers the first read and each later fetch of the use records, so the rider also sees
  // that something is going on while a use is looked up.
  useLoadingWhile(isLoading || isCheckingUse);

  const use = () => {
    // The loose comparison covers a missing offer and an offer whose id is null, and narrows the
    // id for mutate.
    if (offer?.id == null || isUsed || isUsing) return;
    // Only failure is handled here. An answer such as { error: 'ALREADY_USED' } has a refusal code
    // and gives the toast; a failure without a code goes to tellRider.
    mutate(offer.id, {
      // The shop must hear plainly that this coupon is worth nothing.
      onError: (error) => (refusalCode(error) ? showToast('兌換失敗，此優惠券無法使用') : tellRider(error)),
    });
  };
  return (
    <View style={styles.page}>
      <TrackedButton id={BUTTON_ID.MAIN.GO_BACK} accessibilityLabel="關閉" style={styles.close} onPress={goBack}>
        <Image source={closeIcon} style={styles.cross} />
      </TrackedButton>
      {isLoading || !offer ? (
        <MissingOffer {...state} />
      ) : (
        <>
          <ScrollView contentContainerStyle={styles.content}>
            <Text role="heading" style={styles.title}>
              請出示此頁面
            </Text>
            <Image source={cover} style={computeImageScaleHeight(COVER, width - 40)} />
            <OfferRow label="時間">{offer.endDate}</OfferRow>
            <OfferRow label="內容">{offer.couponContent}</OfferRow>
          </ScrollView>
          <View style={styles.footer}>
            <Text style={styles.hint}>請出示此頁面給店家兌換，請勿自行點選</Text>
            <TrackedButton
              render={PrimaryButton}
              id={BUTTON_ID.MAIN.USE(`advertisementCoupon_${offer.id}`)}
              title={isUsed ? '已使用' : '尚未使用'}
              disabled={isUsed || isUsing}
              isPlayLoadingAnimation={isUsing || isCheckingUse}
              width={width - 40}
              onPress={use}
            />
          </View>
        </>
      )}
    </View>
  );
}

/**
 * The picture's own size; in a window 375 wide it is asked for at 335. It can stand below the
 * component because it is read only on rendering, when the module has been evaluated.
 */
const COVER = { width: 1125, height: 630 };

/**
 * The cross of 30 with a padding of 7 on each side gives a press area of 44 by 44. The footer lies
 * outside the ScrollView, so the button stays in view while a long offer scrolls.
 */
const styles = StyleSheet.create({
  page: { flex: 1, paddingTop: HEADER_MARGIN_TOP, backgroundColor: Colors.WHITE },
  close: { alignSelf: 'flex-end', padding: 7, margin: 8 },
  cross: { width: 30, height: 30 },
  content: { gap: 16, paddingHorizontal: SIDE_MARGIN, paddingBottom: 24 },
  title: { ...Typography.title1, color: Colors.PRIMARY_2, fontWeight: '700', textAlign: 'center' },
  footer: {
    height: 160,
    gap: 12,
    alignItems: 'center',
    paddingTop: 16,
    backgroundColor: Colors.WHITE,
    ...Shadows.AT_BOTTOM,
  },
  hint: { ...Typography.caption1, color: Colors.DARK_ORANGE, fontWeight: '500' },
});
