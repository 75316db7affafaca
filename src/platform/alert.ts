import { Alert } from 'react-native';
import type { SystemAlert } from './alert.types';

/** The system's own dialog. Only its buttons close it. */
export function showAlert({ title, message, buttons = [{ text: '確定' }] }: SystemAlert) {
  Alert.alert(title, message, buttons, { cancelable: false });
}
