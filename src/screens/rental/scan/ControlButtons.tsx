/*
 * Draws a row of round buttons with captions, and builds the descriptions of the buttons for
 * typing, torch and question report. The builders keep no state: the caller passes the current
 * mode in and gets back the look that fits it. The row draws the descriptions in the order of the
 * array and lays their own styles over the common ones.
 */
import { Image, type ImageSourcePropType, type ImageStyle, StyleSheet, View, type ViewStyle } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { Colors } from '@/styles/colors';
import torchOff from '@/styles/images/Camera/icon_50px_flashlight_3x.png';
import torchOn from '@/styles/images/Camera/icon_50px_flashlight-on_3x.png';
import keys from '@/styles/images/Camera/icon_50px_input-num_3x.png';
import scan from '@/styles/images/Camera/icon_50px_scan_3x.png';
import report from '@/styles/images/Camera/icon_question_report.png';
import { Typography } from '@/styles/typography';

export type ControlButton = {
  /**
   * Serves as the React key and as the id given to the tracked button, so two buttons of one row
   * must not share it.
   */
  id: string;
  source: ImageSourcePropType;
  text: string;
  onPress: () => void;
  /** Of the circle. */
  customStyles?: ViewStyle;
  /**
   * Laid over the common picture style, which is 42 square. The report button shrinks its picture
   * to 36 this way.
   */
  sourceCustomStyles?: ImageStyle;
};

/**
 * The button names the mode it leads to, not the present one: while typing it offers scanning. Its
 * id changes along, so React mounts a new button at each switch.
 */
export const getInputNumberControlButtonConfig = ({
  isInputNumber,
  onPress,
}: {
  isInputNumber: boolean;
  onPress: () => void;
}): ControlButton =>
  isInputNumber
    ? { id: BUTTON_ID.MAIN.DISPLAY('QRcode'), source: scan, text: '掃 QR Code', onPress }
    : { id: BUTTON_ID.MAIN.DISPLAY('inputNumber'), source: keys, text: '輸入車輛編號', onPress };

/**
 * Id and caption stay the same on and off, and the state shows in the picture and the circle's
 * colour alone.
 */
export const getFlashLightControlButtonConfig = ({
  isFlash,
  onPress,
}: {
  isFlash: boolean;
  onPress: () => void;
}): ControlButton => ({
  id: BUTTON_ID.MAIN.OPEN('flashLight'),
  source: isFlash ? torchOn : torchOff,
  text: '手電筒',
  onPress,
  customStyles: { backgroundColor: isFlash ? Colors.TEXT_WHITE : Colors.WHITE_OPACITY20 },
});

export const getQuestionReportControlButtonConfig = ({ onPress }: { onPress: () => void }): ControlButton => ({
  id: BUTTON_ID.MAIN.GO_TO('questionReport'),
  source: report,
  text: '問題回報',
  onPress,
  sourceCustomStyles: { width: 36, height: 36 },
});

/**
 * Columns share the width equally, so the row fills up with two buttons as well as with three.
 * Without descriptions it is empty.
 */
export function ControlButtons({ controlButtonConfigs = [] }: { controlButtonConfigs?: readonly ControlButton[] }) {
  return (
    <View style={styles.row}>
      {controlButtonConfigs.map(({ id, source, text, onPress, customStyles, sourceCustomStyles }) => (
        <TrackedButton key={id} id={id} style={styles.column} onPress={onPress}>
          <View style={[styles.circle, customStyles]}>
            <Image source={source} style={[styles.picture, sourceCustomStyles]} />
          </View>
          <Text style={styles.caption}>{text}</Text>
        </TrackedButton>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  column: { flex: 1, alignItems: 'center', gap: 6 },
  circle: {
    width: 55,
    height: 55,
    borderRadius: 27.5,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.WHITE_OPACITY20,
  },
  picture: { width: 42, height: 42, resizeMode: 'contain' },
  caption: { ...Typography.caption1, color: Colors.LIGHT_GRAY },
});
