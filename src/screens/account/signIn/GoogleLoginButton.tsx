/*
 * Shows the Google button in the look of the platform and runs the provider's dialog when it is
 * pressed. The caller's onPress gets the provider's answer, with the operating system added, only
 * after the dialog has ended without being cancelled.
 */
import { Platform } from 'react-native';
import { SecondButton } from '@/components/SecondButton';
import { googleSignInClient } from '@/platform/signIn';
import { Colors } from '@/styles/colors';
import colouredMark from '@/styles/images/Button/google_color.png';
import whiteMark from '@/styles/images/Button/google_white.png';
import { PlatformOS } from '@/utils/platformOS';
import { stagingLogTracking } from '@/utils/stagingLog';

/**
 * Chosen once, when the module loads. Only the second look has a colour of its own for the pressed
 * state.
 */
const LOOK = new PlatformOS().isIos
  ? { iconSource: colouredMark, iconSize: 16, borderColor: '#000', backgroundColor: Colors.WHITE }
  : {
      iconSource: whiteMark,
      iconSize: 20,
      borderColor: '#FFF',
      backgroundColor: 'rgb(66, 133, 244)',
      pressedBackgroundColor: 'rgb(34, 102, 214)',
    };

type Props = {
  id: string;
  /** With the provider's answer. A dialog that was closed is no press. */
  onPress: (answer: Record<string, unknown>) => void;
  width?: number;
  height?: number;
  disabled?: boolean;
};

export function GoogleLoginButton({ id, onPress, width = 220, height = 48, disabled }: Props) {
  const signIn = async () => {
    try {
      // Must come before signIn: if it rejects, the catch is reached and no dialog opens.
      await googleSignInClient.hasPlayServices();
      const answer = await googleSignInClient.signIn();
      // Closing the dialog can arrive as an ordinary answer of type 'cancelled', not as an error,
      // so it has to be sorted out here.
      if (answer.type !== 'cancelled') onPress({ ...answer, os: Platform.OS });
    } catch (error) {
      // A failure goes to the staging log only; onPress is not called and the rider sees no
      // message from here.
      stagingLogTracking('Google sign-in', (error as { code?: unknown }).code);
    }
  };

  return (
    <SecondButton
      {...LOOK}
      id={id}
      title="使用 Google 登入／註冊"
      width={width}
      height={height}
      borderRadius={25}
      contentDisplayDirection="row"
      disabled={disabled}
      onPress={signIn}
    />
  );
}
