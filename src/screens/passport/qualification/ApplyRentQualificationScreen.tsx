/*
 * Introduces the application for the right to rent e-motorbikes and hosts its sheets. Opening the
 * camera builds the steps that photograph, preview and upload each side of the papers. The photos
 * live in a store outside this component: the steps write them through setPhoto, the next render
 * hands them back, and leaving the screen clears them.
 */
import { useEffect, useState } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { EvenText } from '@/components/EvenText';
import { computeImageScaleHeight } from '@/components/imageSize';
import { Terms } from '@/components/legal/LegalTextSheets';
import { PrimaryButton } from '@/components/PrimaryButton';
import ScreenHeader, { HOME_BAR_HEIGHT } from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { useBottomSheet } from '@/components/useBottomSheet';
import { ScreenNames } from '@/constants/screenNames';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useWindowDimensions } from '@/platform/window';
import { Colors } from '@/styles/colors';
import cover from '@/styles/images/ApplyVehicleRentQualification/apply_rent_qualification_cover.png';
import closeIcon from '@/styles/images/icon_30px_close_3x.png';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { SPACE_ABOVE_SHEET, StepperSheet } from '../document/StepperSheet';
import { TermHint } from '../TermHint';
import { qualificationSteps } from './steps';
import { useRentQualificationPhotoStore } from './useRentQualificationPhotoStore';

const COVER = { width: 402, height: 410 };

/** Identity card and licence for the right to rent e-motorbikes. */
export function ApplyRentQualificationScreen() {
  const { navigate } = useAppNavigation();
  const { width, height } = useWindowDimensions();
  // What remains after taking out the actions must be just the photos by side, because it is
  // passed on whole as SidePhotos. That is why reset is named here though nothing calls it.
  const { setPhoto, clearAll, reset: _, ...photos } = useRentQualificationPhotoStore();
  const [isPhotographing, setIsPhotographing] = useState(false);
  // The terms open to the window's height less SPACE_ABOVE_SHEET, so a strip of the page stays
  // visible above them.
  const terms = useBottomSheet({
    render: Terms,
    bottomSheetProps: { snapPoints: [height - SPACE_ABOVE_SHEET] },
  });
  // The effect does nothing but return clearAll as its cleanup, so it runs on leaving. Clearing
  // the store also sets off its subscription, which deletes the photo files.
  useEffect(() => clearAll, [clearAll]);

  // Only puts the sheet away. The photos stay in the store until the screen itself goes or a side
  // is photographed again.
  const close = () => setIsPhotographing(false);
  // Runs after a successful application. The steps are taken down first, so the sheet isn't left
  // open on a screen that may stay mounted behind the next one.
  const leave = () => {
    close();
    navigate(ScreenNames.MEMBER_SETTING_SCREEN);
  };

  return (
    // With the header in it, so that the sheets stand over it.
    <View style={styles.screen}>
      <ScreenHeader goBackIconSource={closeIcon} shadowShown={false} />
      <ScrollView contentContainerStyle={styles.content}>
        <View style={styles.texts}>
          <Text role="heading" style={styles.title}>
            機車騎乘資格申請
          </Text>
          <EvenText style={styles.text}>身分證跟機車駕照準備好，就可以開始啦！</EvenText>
        </View>
        <Image source={cover} style={computeImageScaleHeight(COVER, width)} />
        <TrackedButton
          render={PrimaryButton}
          id={BUTTON_ID.MAIN.OPEN('camera')}
          title="開啟相機"
          width={width * 0.9}
          onPress={() => setIsPhotographing(true)}
        />
        <TermHint
          text="ravo 服務均已替使用者投保第三人責任險及產品責任險，詳細條文請點擊閱讀"
          buttonId={BUTTON_ID.MAIN.OPEN('terms')}
          onPress={terms.handleOpen}
        />
      </ScrollView>
      <StepperSheet
        steps={isPhotographing ? qualificationSteps({ photos, setPhoto, onClose: close, onSent: leave }) : null}
      />
      {terms.BottomSheet}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.WHITE },
  content: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 16,
    paddingBottom: 16 + HOME_BAR_HEIGHT,
  },
  texts: { gap: 8, paddingHorizontal: SIDE_MARGIN },
  title: { ...Typography.title, color: Colors.PRIMARY_2, fontWeight: '700', textAlign: 'center' },
  text: { ...Typography.text, color: Colors.TEXT_GRAY_1, textAlign: 'center' },
});
