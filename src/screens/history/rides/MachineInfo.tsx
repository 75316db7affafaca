/*
 * Shows the licence plate, a row for the return photo and a banner that opens the question report.
 * The photo row has three outcomes, decided by what the caller passes: a retry, a button to view
 * the photo, or the word for none. No photo is read here; loading it and opening it stay with the
 * caller.
 */
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { computeImageScaleHeight } from '@/components/imageSize';
import { LabelValue, ValueButton } from '@/components/LabelValue';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import type { RentalLog } from '@/models/rentalLog';
import { useGoToQuestionReport } from '@/navigation/useGoToQuestionReport';
import { Colors } from '@/styles/colors';
import banner from '@/styles/images/RentalLogs/rental_log_redirect_question_report.png';
import { Typography } from '@/styles/typography';

/**
 * Only the target width follows the window: on one 400 wide, the banner is asked for at 320.
 */
const BANNER = { width: 338, height: 90 };

type Props = {
  rentalLog: RentalLog;
  isExistRentalPhoto?: boolean;
  onShowRentalPicture?: () => void;
  /** Given when nobody knows whether there is a photo. */
  onRetryPhoto?: () => void;
};

/** The machine and how it was left, and the way to report a problem with the ride. */
export function MachineInfo({
  rentalLog: { id, engineLicenseNumber },
  isExistRentalPhoto = false,
  onShowRentalPicture = () => {},
  onRetryPhoto,
}: Props) {
  const { width } = useWindowDimensions();
  const { goToQuestionReportRentalLog } = useGoToQuestionReport();
  const photo = () => {
    // The retry has to go first. After a failed read there is no photo to report either, and the
    // row would claim that none was taken.
    if (onRetryPhoto) return <ValueButton text="再試一次" id={BUTTON_ID.MAIN.RELOAD} onPress={onRetryPhoto} />;
    // Without a child the row is left with its plain value, 無.
    if (!isExistRentalPhoto) return undefined;
    return <ValueButton text="點我查看" id={BUTTON_ID.MAIN.DISPLAY(id)} onPress={onShowRentalPicture} />;
  };
  return (
    <View style={styles.column}>
      <Text role="heading" style={styles.heading}>
        車機資訊
      </Text>
      <LabelValue label="車牌號碼" value={engineLicenseNumber} />
      <LabelValue label="還車照片" value="無">
        {photo()}
      </LabelValue>
      <TrackedButton
        id={BUTTON_ID.MAIN.GO_TO(ScreenNames.QUESTION_REPORT_SCREEN)}
        accessibilityLabel="回報騎乘問題"
        style={styles.banner}
        onPress={() => goToQuestionReportRentalLog()}
      >
        <Image source={banner} style={computeImageScaleHeight(BANNER, width * 0.8)} />
      </TrackedButton>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: 10 },
  heading: { ...Typography.body, color: Colors.PRIMARY_2, fontWeight: '700' },
  banner: { alignSelf: 'center', marginTop: 6 },
});
