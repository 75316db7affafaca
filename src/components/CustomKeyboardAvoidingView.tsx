import { KeyboardAvoidingView, type KeyboardAvoidingViewProps } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { PlatformOS } from '@/utils/platformOS';

/** `keyboardVerticalOffset`: what the app shows above it. */
export function CustomKeyboardAvoidingView({ keyboardVerticalOffset = 0, ...props }: KeyboardAvoidingViewProps) {
  const { isIos, isAndroid } = new PlatformOS();
  const { top } = useSafeAreaInsets();
  return (
    <KeyboardAvoidingView
      behavior={isIos ? 'padding' : 'height'}
      // The keyboard's place is told from the window's edge. On Android the app begins below the status bar.
      keyboardVerticalOffset={keyboardVerticalOffset + (isAndroid ? top : 0)}
      {...props}
    />
  );
}
