/*
 * Lets the rider photograph five papers and upload each on its own, then leave once all of them
 * have a file. Pressing a tile chooses a paper, which opens a sheet with a camera step and a
 * preview step; confirming the preview uploads the photo and closes the sheet. usePaperPhoto owns
 * the chosen paper and its temporary photo, while useLeave refreshes the profile before going on.
 * Which tiles are filled is read from the user in the store, not from local state.
 */
import { useEffect, useState } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { EvenText } from '@/components/EvenText';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { PrimaryButton } from '@/components/PrimaryButton';
import { HEADER_MARGIN_TOP } from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { tellRider } from '@/components/tellRider';
import { ScreenNames } from '@/constants/screenNames';
import { useUploadVerifiedPhoto } from '@/hooks/mutations/mutationHooks';
import { useUserProfile } from '@/hooks/queries/userQueryHooks';
import { useIsShown } from '@/hooks/useIsShown';
import { isScreenName } from '@/navigation/linkRules';
import type { PlainScreenName, ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import type { Photo } from '@/platform/camera.types';
import { deletePhotos } from '@/platform/photo';
import { useWindowDimensions } from '@/platform/window';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import closeIcon from '@/styles/images/icon_30px_close_3x.png';
import dinosaur from '@/styles/images/illustration_tobrin_3x.png';
import { Shadows } from '@/styles/shadows';
import { Typography } from '@/styles/typography';
import type { Step } from '../document/BottomSheetStepper';
import { CardPictureCamera, PreviewCardPhoto } from '../document/CardSteps';
import { documentForm } from '../document/documentForm';
import { StepperSheet } from '../document/StepperSheet';
import { fileIdOf, hasAllPapers, type Paper, rentQualificationPictureTypes } from './papers';
import { Uploader } from './Uploader';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    /** `fromScreen`: where both ways out lead. */
    RENT_QUALIFICATION_TAKE_MAIN_PIC_SCREEN: { fromScreen?: PlainScreenName };
  }
}

/** Both ways out show the next screen the papers as the service has them now. */
function useLeave(fromScreen: unknown) {
  const { refetch } = useUserProfile();
  const { navigate } = useAppNavigation();
  const isShown = useIsShown();
  const [isLeaving, setIsLeaving] = useState(false);
  // Refreshes the profile on arrival as well. The void matters, since an effect may return nothing
  // but a cleanup function, and refetch gives a promise.
  useEffect(() => void refetch(), [refetch]);
  useLoadingWhile(isLeaving);
  // Navigation waits for the refresh, with the loading indicator on meanwhile.
  return async (otherwise: PlainScreenName) => {
    setIsLeaving(true);
    await refetch();
    setIsLeaving(false);
    // The rider may have left during the wait, and navigating then would pull them away from where
    // they are. The route param is checked at run time because its type is no proof of its value;
    // if it names no screen, the caller's own target is used.
    if (isShown.current) navigate(isScreenName(fromScreen) ? (fromScreen as PlainScreenName) : otherwise);
  };
}

/** The paper that is being photographed, and its photo until the service has it. */
function usePaperPhoto() {
  const { mutateAsync: upload } = useUploadVerifiedPhoto();
  // Doubles as the switch of the sheet: there are steps while a paper is set and none while it is
  // null.
  const [paper, setPaper] = useState<Paper | null>(null);
  const [photo, setPhoto] = useState<Photo | null>(null);
  const [isUploading, setIsUploading] = useState(false);
  useLoadingWhile(isUploading, 'HANDLING');

  // Deletes the file held so far before taking over the next one, so retaking a photo leaves no
  // earlier file behind. With null it just discards.
  const keep = (next: Photo | null) => {
    deletePhotos([photo?.path]);
    setPhoto(next);
  };
  // Used both for cancelling and after a successful upload; in either case the local file is no
  // longer needed.
  const close = () => {
    setPaper(null);
    keep(null);
  };
  // The order matters: close deletes the photo's file, so it may run only after the upload has
  // finished with it. If the upload fails, close is skipped, the rider is told, and the preview
  // stays open with the same photo for another try.
  const send = async ({ key }: Paper) => {
    setIsUploading(true);
    try {
      await upload({ file: await documentForm(photo, key), pictureType: key });
      close();
    } catch (error) {
      tellRider(error);
    } finally {
      // Runs after success and failure alike; otherwise a failed upload would leave the indicator
      // on and the tiles disabled.
      setIsUploading(false);
    }
  };
  // Two steps for StepperSheet, camera and then preview. The first one renders nothing once
  // currentStep has moved past 0, so the camera is unmounted while the preview shows.
  const steps = (shown: Paper): Step[] => [
    ({ currentStep, onNext }) =>
      currentStep === 0 && (
        <CardPictureCamera
          title={shown.name}
          onPhotoTaken={(taken) => {
            // The photo is stored before moving on, because the preview reads it from this hook's
            // state and not from the step.
            keep(taken);
            onNext();
          }}
          onClose={close}
        />
      ),
    ({ onPrev }) => (
      <PreviewCardPhoto
        title={shown.name}
        photo={photo}
        nextButtonText="確認上傳"
        onNext={() => send(shown)}
        onPrev={onPrev}
        onClose={close}
      />
    ),
  ];
  // Taking a paper does no more than set it; the sheet follows from steps no longer being null.
  return { isUploading, take: setPaper, steps: paper && steps(paper) };
}

/** An older form for the right to rent e-motorbikes: five pictures, each sent by itself. */
export function RentQualificationTakeMainPicsScreen({ route }: ScreenProps<'RENT_QUALIFICATION_TAKE_MAIN_PIC_SCREEN'>) {
  const user = useUserStore((state) => state.user);
  const { width, height } = useWindowDimensions();
  // A fromScreen that names a screen overrides both defaults below, the dashboard for closing and
  // the member settings for confirming.
  const leave = useLeave(route.params?.fromScreen);
  const { isUploading, take, steps } = usePaperPhoto();

  // One isUploading flag disables all five tiles, so a second upload cannot be started from them
  // during the first. The confirm button asks for a file id for each paper, not for its
  // acceptance: four uploaded papers keep it disabled, and five that still await a decision enable
  // it.
  return (
    <View style={styles.screen}>
      <ScrollView contentContainerStyle={styles.content}>
        <TrackedButton
          id={BUTTON_ID.MAIN.GO_BACK}
          accessibilityLabel="關閉"
          style={styles.close}
          onPress={() => leave(ScreenNames.DASHBOARD_SCREEN)}
        >
          <Image source={closeIcon} style={styles.cross} />
        </TrackedButton>
        <View style={styles.head}>
          <Image source={dinosaur} style={styles.dinosaur} />
          <View style={styles.texts}>
            <EvenText role="heading" style={styles.title}>
              電動機車服務申請表
            </EvenText>
            <Text style={styles.text}>你要上傳相關證件喔~咻!</Text>
          </View>
        </View>
        {rentQualificationPictureTypes.map((paper) => (
          <Uploader
            key={paper.key}
            type={paper.key}
            title={`點擊上傳${paper.name}`}
            uploadSuccessTitle={`已上傳${paper.name}`}
            uploadedFileId={fileIdOf(user, paper)}
            isVerified={user[paper.right]}
            isUploadImageLoading={isUploading}
            onUpload={() => take(paper)}
          />
        ))}
      </ScrollView>
      <View style={[styles.bar, { height: height * 0.15 }]}>
        <TrackedButton
          render={PrimaryButton}
          id={BUTTON_ID.MAIN.CONFIRM}
          title="確認"
          width={width * 0.9}
          disabled={!hasAllPapers(user)}
          onPress={() => leave(ScreenNames.MEMBER_SETTING_SCREEN)}
        />
      </View>
      <StepperSheet steps={steps} />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.LIGHT_GRAY_8 },
  content: { alignItems: 'center', gap: 16, paddingTop: HEADER_MARGIN_TOP + 8, paddingBottom: 24 },
  close: { alignSelf: 'flex-end', padding: 7, marginRight: 13 },
  cross: { width: 30, height: 30 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12, width: '90%' },
  dinosaur: { width: 83, height: 71, resizeMode: 'contain' },
  texts: { flex: 1, gap: 4 },
  title: { ...Typography.title2, color: Colors.PRIMARY_2, fontWeight: '700' },
  text: { ...Typography.caption1, color: Colors.TEXT_GRAY_1 },
  bar: {
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.WHITE,
    ...Shadows.AT_BOTTOM,
  },
});
