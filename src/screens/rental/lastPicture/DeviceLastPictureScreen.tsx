/*
 * Shows the return photo of one earlier rental, or a placeholder when there is none to show. The
 * route's device type and rental log id go to a query, which yields the photo's address, and the
 * image is then loaded from there. Both steps can fail: a missing address and an image that won't
 * load end in the same placeholder.
 */
import { useState } from 'react';
import { Image, ImageBackground, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { BACKGROUND_IMAGE_SCALE, computeImageScaleHeight } from '@/components/imageSize';
import { HEADER_MARGIN_TOP } from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { useRentalPhoto } from '@/hooks/queries/queryHooks';
import type { MachineType } from '@/models/records/machine';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import background from '@/styles/images/bg_style1_3x.png';
import backArrow from '@/styles/images/icon_30px_arrow_back_3x.png';
import notFound from '@/styles/images/not_found.png';
import { Typography } from '@/styles/typography';

/**
 * Merges this route into the shared `ScreenParams` interface, which is where `ScreenProps` below
 * finds the type of `route.params`. The key must equal the name given there.
 */
declare module '@/navigation/screenParams' {
  interface ScreenParams {
    DEVICE_LAST_PICTURE_SCREEN: { deviceType: MachineType; rentalLogId: number };
  }
}

/** As the return camera takes them. */
const PHOTO_SIZE = { width: 3, height: 4 };

/** How the last rider has left a machine. */
export function DeviceLastPictureScreen({ route }: ScreenProps<'DEVICE_LAST_PICTURE_SCREEN'>) {
  const { deviceType, rentalLogId } = route.params;
  const { goBack } = useAppNavigation();
  const { width } = useWindowDimensions();
  // `address` is undefined until the query has answered, so the placeholder also shows while it
  // loads.
  const { data: address } = useRentalPhoto(deviceType, rentalLogId);
  // Set when the image reports an error, and kept until the screen unmounts.
  const [isBroken, setIsBroken] = useState(false);

  return (
    <View style={styles.screen}>
      <ImageBackground source={background} style={computeImageScaleHeight(BACKGROUND_IMAGE_SCALE, width)}>
        <TrackedButton id={BUTTON_ID.MAIN.GO_BACK} accessibilityLabel="返回" style={styles.back} onPress={goBack}>
          <Image source={backArrow} style={styles.arrow} />
        </TrackedButton>
      </ImageBackground>
      <ScrollView style={styles.panel} contentContainerStyle={styles.content}>
        <Text role="heading" style={styles.title}>
          還車照片
        </Text>
        {address && !isBroken ? (
          <Image
            source={{ uri: address }}
            accessibilityLabel="上一位騎士的還車照片"
            style={[styles.photo, computeImageScaleHeight(PHOTO_SIZE, width * 0.9)]}
            onError={() => setIsBroken(true)}
          />
        ) : (
          <>
            <Image source={notFound} style={styles.notFound} />
            <Text style={styles.nothing}>尚無相關資料</Text>
          </>
        )}
      </ScrollView>
    </View>
  );
}

/**
 * The white panel starts here and is rendered after the background picture, so it lies over the
 * picture's lower part and its rounded corners stand out against it.
 */
const PANEL_TOP = 97;

/**
 * `back` is placed absolutely within the background picture, below the header margin. The grey
 * behind `photo` fills its frame until the image has arrived.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.WHITE },
  back: { position: 'absolute', top: HEADER_MARGIN_TOP + 16, left: 16 },
  arrow: { width: 30, height: 34, resizeMode: 'contain' },
  panel: {
    position: 'absolute',
    top: PANEL_TOP,
    bottom: 0,
    width: '100%',
    borderTopLeftRadius: 15,
    borderTopRightRadius: 15,
    backgroundColor: Colors.WHITE,
  },
  content: { alignItems: 'center', gap: 20, paddingTop: 24, paddingBottom: 40 },
  title: { ...Typography.title2, color: Colors.PRIMARY_2, fontWeight: '700' },
  photo: { borderRadius: 8, backgroundColor: Colors.LIGHT_GRAY_8 },
  notFound: { width: 106, height: 130, marginTop: 24 },
  nothing: { ...Typography.text, color: Colors.TEXT_GRAY_1 },
});
