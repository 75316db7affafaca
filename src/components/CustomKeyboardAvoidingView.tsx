import { KeyboardAvoidingView, type KeyboardAvoidingViewProps } from 'react-native';
import { PlatformOS } from '@/utils/platformOS';

export function CustomKeyboardAvoidingView(props: KeyboardAvoidingViewProps) {
  return <KeyboardAvoidingView behavior={new PlatformOS().isIos ? 'padding' : 'height'} {...props} />;
}
