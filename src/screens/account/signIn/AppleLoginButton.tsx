/*
 * Draws the Apple sign-in button and runs the sign-in when it is pressed. The answer has to pass
 * three steps before it reaches onPress: sign-in is supported, the dialog gave an answer, and the
 * user in it counts as authorized. Only a failed last step shows an alert. On Android nothing is
 * drawn.
 */
import { Image, Pressable, StyleSheet } from 'react-native';
import { Text } from '@/components/Text';
import { EnvConfig } from '@/constants/environment';
import { showAlert } from '@/platform/alert';
import { isAppleAuthorized, isAppleSignInSupported, signInWithApple } from '@/platform/signIn';
import { Colors } from '@/styles/colors';
import mark from '@/styles/images/icon_apple.png';
import { PlatformOS } from '@/utils/platformOS';
import { stagingLogTracking } from '@/utils/stagingLog';

type Props = {
  id?: string;
  /** With the provider's answer. A dialog that was closed is no press. */
  onPress?: (answer: Record<string, unknown>) => void;
  width?: number;
  height?: number;
  disabled?: boolean;
};

/**
 * The empty default for onPress lets signIn call it without a check.
 */
export function AppleLoginButton({ id, onPress = () => {}, width = 240, height = 44, disabled }: Props) {
  if (new PlatformOS().isAndroid) return null;

  const signIn = async () => {
    try {
      // Without support the press ends quietly, with neither an alert nor a log entry.
      if (!(await isAppleSignInSupported())) return;
      const answer = await signInWithApple(EnvConfig.APPLE_SIGN_IN_NONCE);
      // No answer means that the dialog was closed, which is the rider's choice and no error.
      if (!answer) return;
      // The answer's fields are of unknown type, hence String() around the user.
      if (await isAppleAuthorized(String(answer.user))) onPress(answer);
      else showAlert({ title: 'Apple 登入失敗', message: '請稍後再試，或使用其他方式登入。' });
    } catch (error) {
      // An error from any awaited step ends up here. Just its code is passed to the log, and the
      // rider sees no message.
      stagingLogTracking('Apple sign-in', (error as { code?: unknown }).code);
    }
  };

  return (
    <Pressable
      testID={id}
      accessibilityRole="button"
      disabled={disabled}
      style={({ pressed }) => [styles.pill, { width, height }, pressed && styles.pressed]}
      onPress={signIn}
    >
      <Image source={mark} style={styles.mark} />
      <Text style={styles.caption}>使用 Apple 登入</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    borderRadius: 48,
    backgroundColor: Colors.BLACK,
  },
  pressed: { opacity: 0.7 },
  mark: { width: 14, height: 14 },
  caption: { color: Colors.WHITE },
});
