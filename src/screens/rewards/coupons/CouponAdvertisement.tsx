/*
 * Tells the rider that there are no coupons and shows advertisements for campaigns that may bring
 * some. Which ones are shown depends on the nearest location and on the rider's passport
 * application. Title and text stand there from the start, while the pictures wait for both of
 * these. Pressing a picture opens its advertisement.
 */
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { computeImageScaleHeight } from '@/components/imageSize';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { useCouponAdvertisements } from '@/hooks/queries/queryHooks';
import { useSelfPassportApply } from '@/hooks/queries/userQueryHooks';
import { useNearestLocationKey } from '@/hooks/useNearestLocationKey';
import { AccountPassportApply } from '@/models/accountPassportApply';
import { AdvertisementManager } from '@/models/advertisement';
import { useOpenAdvertisement } from '@/services/useOpenAdvertisement';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';

const PICTURE_SIZE = { width: 335, height: 100 };
/**
 * Also the side padding of the list in `CouponPage`. The width of the pictures is computed from
 * it, so both must use the same value.
 */
export const SIDE = 20;

/** In place of a list of coupons that is empty: where there are some to be had. */
export function CouponAdvertisement() {
  const { width } = useWindowDimensions();
  const open = useOpenAdvertisement();
  const { data: advertisements } = useCouponAdvertisements();
  const { locationKey, isLoading: isLocating } = useNearestLocationKey();
  const passport = useSelfPassportApply();
  // Both answers help to choose the advertisements. Shown earlier, a first choice could be
  // replaced under the rider's finger.
  const isLoading = isLocating || passport.isLoading;
  // Made anew at each render, so the choice follows whichever of the three inputs arrives last.
  // The advertisements themselves aren't waited for: they appear when they come.
  const shown = new AdvertisementManager({
    advertisements,
    nearestLocation: locationKey,
    selfPassportApply: new AccountPassportApply(passport.data),
  }).advertisementsByAudiences;

  // The name is key, button id and spoken label at once, so advertisements shown together need
  // different names. The pictures fill the width between the margins: in a window of 375 that is
  // 375 - 2 * 20 = 335, the width in `PICTURE_SIZE`.
  return (
    <View style={styles.block}>
      <Text role="heading" style={styles.title}>
        尚無優惠券
      </Text>
      <Text style={styles.text}>查看下方活動，取得優惠券吧！</Text>
      {!isLoading &&
        shown.map((advertisement) => (
          <TrackedButton
            key={advertisement.name}
            id={BUTTON_ID.MAIN.GO_TO_ADVERTISEMENT(advertisement.name)}
            accessibilityLabel={advertisement.name}
            onPress={() => open(advertisement)}
          >
            <Image
              source={{ uri: advertisement.imgSrc }}
              style={[styles.picture, computeImageScaleHeight(PICTURE_SIZE, width - 2 * SIDE)]}
            />
          </TrackedButton>
        ))}
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: 12, paddingTop: 12 },
  title: { ...Typography.headline, color: Colors.PRIMARY_2, fontWeight: '700', textAlign: 'center' },
  text: { ...Typography.text, color: Colors.TEXT_GRAY_1, textAlign: 'center', marginBottom: 8 },
  picture: { borderRadius: 10 },
});
