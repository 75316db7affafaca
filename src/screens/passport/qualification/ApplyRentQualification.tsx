/*
 * Shows the upload of the licence application: a ring while it runs, then the good news or a
 * failure with a button to try again. The hook useQualificationUpload does the sending and owns
 * the status and progress; this component maps that status to texts, a drawing and a way out. The
 * photos pass straight from the props to the hook.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { PrimaryButton } from '@/components/PrimaryButton';
import ScreenHeader from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { DrawnAnimation } from '@/platform/animation';
import thumbsUpAnimation from '@/styles/animations/thumbsUpAnimation.json';
import uploadFailedAnimation from '@/styles/animations/uploadFailedAnimation.json';
import uploadingAnimation from '@/styles/animations/uploadingAnimation.json';
import { Colors } from '@/styles/colors';
import closeIcon from '@/styles/images/icon_30px_close_3x.png';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { CircularProgress } from './CircularProgress';
import { ENDS, useQualificationUpload } from './useQualificationUpload';
import type { SidePhotos } from './useRentQualificationPhotoStore';

/**
 * Shared by the uploading and the failure drawing; the thumbs-up is a square as wide as the window
 * instead.
 */
const DRAWING = { width: 98, height: 147 };

/**
 * Keyed by what the page shows. The titles of both endings come from ENDS, so the page and the
 * toast use the same words.
 */
const TEXTS = {
  UPLOADING: { title: '申請資料上傳中...', description: '再等一下下，不要關閉App或是離開畫面喔！' },
  SUCCESS: {
    title: ENDS.SUCCESS,
    description: '我們會火速幫你審核，請耐心等候\n在這之前還是可以自由咘滑板車，不用擔心！',
  },
  ERROR: {
    title: ENDS.ERROR,
    description: '再試一次看看吧！如果還是無法上傳，請先透過手機拍照留存，並聯絡我們。',
  },
};

type Props = SidePhotos & {
  /** After a success. */
  onNext: () => void;
  /**
   * Runs from the header after a failure, while onNext takes that place after a success.
   */
  onClose: () => void;
};

/** The last step of the application: it sends by itself, and can't be left until it is known how that ended. */
export function ApplyRentQualification({ onNext, onClose, ...photos }: Props) {
  const { width } = useWindowDimensions();
  // The hook starts sending when this component mounts, so it must not be rendered before all the
  // photos are taken.
  const { status, progress, applyRentQualification } = useQualificationUpload(photos);
  // SENT lasts while the ring closes. Showing it as UPLOADING keeps the ring on the page until it
  // is full, and TEXTS has no entry for it.
  const view = status === 'SENT' ? 'UPLOADING' : status;
  const { title, description } = TEXTS[view];
  // Null gives the header nothing to go back to while the upload is under way.
  const goBack = { UPLOADING: null, SUCCESS: onNext, ERROR: onClose }[view];

  return (
    <View style={styles.page}>
      <ScreenHeader
        goBack={goBack}
        goBackIconShown={false}
        goBackIconSource={closeIcon}
        shadowShown={false}
        ignoreDeviceMarginTop
      />
      <View style={styles.body}>
        <View style={styles.texts}>
          <Text role="heading" style={styles.title}>
            {title}
          </Text>
          <Text accessibilityLiveRegion="polite" style={styles.description}>
            {description}
          </Text>
        </View>
        {view === 'UPLOADING' && (
          <CircularProgress size={274} strokeWidth={8} progress={progress}>
            <DrawnAnimation source={uploadingAnimation} {...DRAWING} loop />
          </CircularProgress>
        )}
        {view === 'SUCCESS' && <DrawnAnimation source={thumbsUpAnimation} width={width} height={width} />}
        {view === 'ERROR' && <DrawnAnimation source={uploadFailedAnimation} {...DRAWING} />}
        <View style={styles.footer}>
          {view === 'ERROR' && (
            <TrackedButton
              render={PrimaryButton}
              id={BUTTON_ID.MAIN.RETRY('upload')}
              title="再試一次"
              width={width * 0.9}
              height={48}
              onPress={applyRentQualification}
            />
          )}
        </View>
      </View>
    </View>
  );
}

/**
 * The footer keeps the height of the retry button, 48, even when the button is absent, so the rest
 * of the page doesn't jump after a failure. The cast is there because textWrap isn't among React
 * Native's style types.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.WHITE },
  body: { flex: 1, alignItems: 'center', justifyContent: 'space-evenly' },
  texts: { gap: 8, paddingHorizontal: SIDE_MARGIN },
  title: { ...Typography.title, color: Colors.PRIMARY_2, fontWeight: '700', textAlign: 'center' },
  description: {
    ...Typography.text,
    color: Colors.TEXT_GRAY_1,
    textAlign: 'center',
    ...({ textWrap: 'balance' } as object),
  },
  footer: { height: 48 },
});
