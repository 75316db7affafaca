import { Alert } from 'react-native';
import type { SystemAlert } from './alert.types';
import { countedButtons } from './openAlerts';

/** The system's own dialog. Only its buttons close it. */
export function showAlert({ title, message, buttons = [{ text: '確定' }] }: SystemAlert) {
  Alert.alert(title, message, countedButtons(buttons), { cancelable: false });
}
