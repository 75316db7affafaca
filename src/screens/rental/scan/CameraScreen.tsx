/*
 * Shows the camera's picture behind either a circle to scan through or a field to type a number
 * into, and hands what is read, typed or pressed to callbacks. The typing state picks one of the
 * two halves and also decides whether the camera gets a code handler at all. Torch, typed text and
 * closing are held as state here, and a close passes through a render with the torch off before
 * the caller hears of it. Repeated readings of one code are passed on unfiltered, so the caller
 * has to sort them out.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Text } from '@/components/Text';
import { TextInput } from '@/components/TextInput';
import { TrackedButton } from '@/components/TrackedButton';
import { CameraView } from '@/platform/camera';
import { useCameraAccess } from '@/services/useCameraAccess';
import { Colors } from '@/styles/colors';
import bullseye from '@/styles/images/Camera/illustration_bullseye_3x.png';
import cross from '@/styles/images/icon_30px_close_inv_3x.png';
import { Typography } from '@/styles/typography';
import { useLatest } from '@/utils/useLatest';
import { HollowCircleMask, useCircle, WholeMask } from './CameraMasks';
import {
  ControlButtons,
  getFlashLightControlButtonConfig,
  getInputNumberControlButtonConfig,
  getQuestionReportControlButtonConfig,
} from './ControlButtons';

type Props = {
  /**
   * An empty text leaves the card out altogether. It is shown while scanning, not while typing.
   */
  noticeMessage?: string;
  /** Numbers can be typed too. */
  enableInputType?: boolean;
  /**
   * Colours the field and shows the warning text below it. It has no effect while scanning, where
   * the field isn't rendered.
   */
  isShowInputWarning?: boolean;
  inputWarningText?: string;
  headerContent?: ReactNode;
  /**
   * Holds the torch off for as long as it is true, whatever the rider's own switch says. Codes are
   * still reported meanwhile.
   */
  isBarCodeReadSuccess?: boolean;
  /** At the beginning, and whenever the rider changes between scanning and typing. */
  onSwitchInputNumber?: (isInputNumber: boolean) => void;
  /** Again and again for as long as a code is in sight, and only while scanning. */
  onBarCodeRead?: (code: { data: string }) => void;
  /**
   * Gets the text as typed, blanks included. An empty field is not submitted.
   */
  onSubmitEditing?: (text: string) => void;
  /** With the torch switched off. */
  onClosePress?: () => void;
  onQuestionReport?: () => void;
};

const nothing = () => {};

// On low windows both give way to the circle.
const NOTICE_BOTTOM = 270;
/**
 * Distances from the bottom edge. In a window of 400 by 800 the circle is 360 wide and leaves 225
 * below it: the notice moves down to 225, the buttons stay at 100. In one of 400 by 600 the circle
 * is 265 and leaves 120: notice at 120, buttons at 30.
 */
const BUTTONS_BOTTOM = 100;
/**
 * The height reckoned for the row of buttons. Taking it off the room below the circle keeps the
 * row's top edge from reaching into the circle.
 */
const BUTTONS_HEIGHT = 90;

/** The scanner for machines. It knows no machine: whoever shows it decides what codes and numbers mean. */
export function CameraScreen({
  noticeMessage = '',
  enableInputType = false,
  isShowInputWarning = false,
  inputWarningText = '',
  headerContent,
  isBarCodeReadSuccess = false,
  onSwitchInputNumber = nothing,
  onBarCodeRead = nothing,
  onSubmitEditing = nothing,
  onClosePress = nothing,
  onQuestionReport = nothing,
}: Props) {
  // Without access the camera isn't mounted, but masks, field and buttons still are, so a number
  // can be typed all the same.
  const isCameraOn = useCameraAccess() === 'ON';
  const { top, diameter, roomBelow } = useCircle();
  const [isTorchOn, setIsTorchOn] = useState(false);
  const [isTyping, setIsTyping] = useState(false);
  const [text, setText] = useState('');
  const [isClosing, setIsClosing] = useState(false);
  // The effects below read the callbacks from here when they run. That way a caller may pass new
  // functions at every render without setting the effects off again.
  const latest = useLatest({ onSwitchInputNumber, onClosePress });

  useEffect(() => latest.current.onSwitchInputNumber(isTyping), [isTyping]);

  // The second half of closing. It runs after the render in which the camera was given a dark
  // torch, and waits on if the torch is lit again in between.
  useEffect(() => {
    // Whoever leaves with the torch on would leave it on.
    if (!isClosing || isTorchOn) return;
    // Taken back first, so that the caller is told once for each press and a screen that stays
    // mounted can be closed again.
    setIsClosing(false);
    latest.current.onClosePress();
  }, [isClosing, isTorchOn]);

  // Both changes land in one render. The closing flag is needed besides the torch, because with
  // the torch already off nothing else would change and the effect would not run.
  const close = () => {
    setIsTorchOn(false);
    setIsClosing(true);
  };
  const switchMode = () => {
    // Each change of mode starts with an empty field, so a number typed earlier is not there on
    // coming back.
    setText('');
    setIsTyping(!isTyping);
  };

  const buttons = [
    ...(enableInputType ? [getInputNumberControlButtonConfig({ isInputNumber: isTyping, onPress: switchMode })] : []),
    getFlashLightControlButtonConfig({ isFlash: isTorchOn, onPress: () => setIsTorchOn(!isTorchOn) }),
    getQuestionReportControlButtonConfig({ onPress: onQuestionReport }),
  ];

  // The camera stays mounted while typing. It is merely covered by the mask and loses its code
  // handler, so nothing can be scanned behind the field.
  return (
    <View style={styles.screen}>
      {isCameraOn && (
        <View style={StyleSheet.absoluteFill}>
          <CameraView
            style={styles.camera}
            isTorchOn={isTorchOn && !isBarCodeReadSuccess}
            onCode={isTyping ? undefined : (data) => onBarCodeRead({ data })}
          />
        </View>
      )}
      {isTyping ? (
        <>
          <WholeMask />
          <TextInput
            value={text}
            onChangeText={setText}
            onSubmitEditing={() => text !== '' && onSubmitEditing(text)}
            placeholder="輸入車輛編號"
            placeholderTextColor={Colors.TEXT_GRAY_1}
            accessibilityLabel="輸入車輛編號"
            returnKeyType="search"
            enablesReturnKeyAutomatically
            autoCapitalize="characters"
            autoCorrect={false}
            style={[styles.field, isShowInputWarning && styles.wrongField]}
          />
          {isShowInputWarning && (
            <Text role="alert" style={styles.warning}>
              {inputWarningText}
            </Text>
          )}
        </>
      ) : (
        <>
          <HollowCircleMask />
          <View pointerEvents="none" style={[styles.line, { top }]}>
            <Image source={bullseye} style={{ width: diameter, height: diameter }} />
          </View>
          {headerContent ? (
            <View pointerEvents="box-none" style={[styles.line, styles.header]}>
              <View style={styles.card}>{headerContent}</View>
            </View>
          ) : null}
          {noticeMessage !== '' && (
            <View pointerEvents="none" style={[styles.line, { bottom: Math.min(NOTICE_BOTTOM, roomBelow) }]}>
              <View style={styles.card}>
                <Text style={styles.noticeText}>{noticeMessage}</Text>
              </View>
            </View>
          )}
        </>
      )}
      <TrackedButton id={BUTTON_ID.MAIN.GO_BACK} accessibilityLabel="關閉" style={styles.close} onPress={close}>
        <Image source={cross} style={styles.cross} />
      </TrackedButton>
      <View
        style={[
          styles.buttons,
          isTyping ? styles.buttonsBelowField : { bottom: Math.min(BUTTONS_BOTTOM, roomBelow - BUTTONS_HEIGHT) },
        ]}
      >
        <ControlButtons controlButtonConfigs={buttons} />
      </View>
    </View>
  );
}

/**
 * The fixed tops build on each other: the field begins at 244 and is 50 high, so it ends at 294.
 * The warning follows at 302 and the buttons at 364. Moving one means moving those below it.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, overflow: 'hidden', backgroundColor: Colors.BLACK },
  camera: { flex: 1 },
  line: { position: 'absolute', left: 0, right: 0, alignItems: 'center' },
  header: { top: 120 },
  card: {
    maxWidth: '90%',
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderRadius: 10,
    backgroundColor: Colors.WHITE,
  },
  noticeText: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '500' },
  field: {
    position: 'absolute',
    top: 244,
    left: 30,
    right: 30,
    height: 50,
    paddingHorizontal: 16,
    borderRadius: 10,
    fontSize: 16,
    color: Colors.TEXT_BLACK,
    backgroundColor: Colors.WHITE,
  },
  wrongField: { backgroundColor: Colors.ERROR_RED_BACKGROUND },
  warning: { ...Typography.caption1, position: 'absolute', top: 302, left: 30, right: 30, color: Colors.LIGHT_ORANGE },
  close: { position: 'absolute', top: 53, right: 13, padding: 7 },
  cross: { width: 30, height: 30 },
  buttons: { position: 'absolute', left: 20, right: 20 },
  buttonsBelowField: { top: 364 },
});
