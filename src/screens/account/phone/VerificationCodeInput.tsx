/*
 * Draws a row of one-digit boxes for a code that the parent owns. Key presses go through afterKey
 * and whole texts through afterText; change then stores the result in a ref, moves the focus and
 * tells the parent, which hands the new code back as verificationCode. Refs hold the boxes, the
 * latest code and the time of the last key, because these are needed between renders.
 */
import { useEffect, useRef } from 'react';
import { StyleSheet, type TextInput as SystemTextInput, useWindowDimensions, View } from 'react-native';
import { TextInput } from '@/components/TextInput';
import { Colors } from '@/styles/colors';
import { useLatest } from '@/utils/useLatest';
import { afterKey, afterText, type Code } from './codeBoxes';

const FOCUS_AFTER_MS = 500;

type Props = {
  codeLength: number;
  verificationCode: Code;
  onChangeVerificationCode?: (code: Code) => void;
  isWarningShow?: boolean;
};

/** One box for each digit. Digits come by key; a pasted or filled-in code comes as the whole text of one box. */
export function VerificationCodeInput({
  codeLength,
  verificationCode,
  onChangeVerificationCode = () => {},
  isWarningShow = false,
}: Props) {
  const side = (useWindowDimensions().width - 65) / 6;
  const boxes = useRef<(SystemTextInput | null)[]>([]);
  const lastKeyAt = useRef(0);
  // Quick fingers press the next key before the last one has been rendered.
  const latest = useLatest(verificationCode);

  // The effect goes by the identity of this array. A new empty array from the parent focuses the
  // first box again, so the parent must keep the same one between renders or the timer starts
  // over. Once a digit stands in a box this is null, and the waiting timer is cleared.
  const emptyCode = verificationCode.every((digit) => digit === '') ? verificationCode : null;
  useEffect(() => {
    if (!emptyCode) return;
    const timer = setTimeout(() => boxes.current[0]?.focus(), FOCUS_AFTER_MS);
    return () => clearTimeout(timer);
  }, [emptyCode]);

  const change = (next: ReturnType<typeof afterKey>) => {
    if (!next) return;
    // Stored before the parent renders: if 1 and 2 are pressed quickly, the 2 is added to a code
    // that already holds the 1.
    latest.current = next.code;
    // First the focus: whoever hears of a full code puts the keyboard away.
    if (next.focus !== undefined) boxes.current[next.focus]?.focus();
    onChangeVerificationCode(next.code);
  };

  const handleKeyPress = (box: number, key: string) => {
    change(afterKey(latest.current, box, key, Date.now() - lastKeyAt.current));
    // A Backspace does not count as a key here, so holding it down goes on emptying boxes.
    if (key !== 'Backspace') lastKeyAt.current = Date.now();
  };
  const handlePaste = (text: string) => change(afterText(latest.current, text));

  return (
    <View style={styles.row}>
      {Array.from({ length: codeLength }, (_, box) => (
        <TextInput
          // biome-ignore lint/suspicious/noArrayIndexKey: the boxes never change places
          key={box}
          ref={(input) => {
            boxes.current[box] = input;
          }}
          accessibilityLabel={`驗證碼第 ${box + 1} 位`}
          value={verificationCode[box]}
          keyboardType="number-pad"
          autoCapitalize="none"
          autoComplete="sms-otp"
          textContentType="oneTimeCode"
          selectTextOnFocus
          onKeyPress={({ nativeEvent }) => handleKeyPress(box, nativeEvent.key)}
          onChangeText={handlePaste}
          style={[styles.box, { width: side, height: side }, isWarningShow && styles.wrong]}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'space-between' },
  box: {
    fontSize: 20,
    textAlign: 'center',
    padding: 0,
    borderRadius: 10,
    color: Colors.TEXT_BLACK,
    backgroundColor: Colors.LIGHT_GRAY,
  },
  wrong: { backgroundColor: Colors.TEXT_INPUT_WRONG_BG },
});
