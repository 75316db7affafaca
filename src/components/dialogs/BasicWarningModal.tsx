/*
 * Shows a warning whose lines, button and help link are looked up by its type. `basicWarningRow`
 * finds the row, and `BasicModal` draws it with the caller's handlers.
 */
import { View } from 'react-native';
import { BasicModal } from '../BasicModal';
import { ModalText } from '../ModalText';
import { BASIC_WARNING_ROWS, type BasicWarningRow } from './basicWarningRows';
import { GoToHelpCenterText } from './GoToHelpCenterText';
import { warningRow } from './WarningConfirmModal';

export type BasicWarningModalProps = {
  type: string;
  visible: boolean;
  onConfirm: () => void;
  isCloseIconVisible?: boolean;
  onClose?: () => void;
  onGoToHelpCenter?: () => void;
};

/** Callers hand on error messages as they come: one that is no known kind is an unknown error. */
export function basicWarningRow(type: string): BasicWarningRow {
  // The default warning supplies both the line and the button for a type that has no row.
  const { content, button } = warningRow('DEFAULT');
  return BASIC_WARNING_ROWS[type] ?? { lines: [content], button };
}

export function BasicWarningModal({
  type,
  visible,
  onConfirm,
  isCloseIconVisible = false,
  onClose = () => {},
  onGoToHelpCenter = () => {},
}: BasicWarningModalProps) {
  // Nothing is looked up or mounted while hidden, so `BasicModal` can be told that it is visible
  // without a condition.
  if (!visible) return null;
  // Only the texts fall back: `BasicModal` still gets the type as it came, even an unknown one.
  const { lines, button, hasHelp } = basicWarningRow(type);
  return (
    <BasicModal
      type={type}
      visible
      noticeContent={
        <View>
          {lines.map((line) => (
            <ModalText key={line} content={line} />
          ))}
          {hasHelp && <GoToHelpCenterText onClose={onClose} onGoToHelpCenter={() => onGoToHelpCenter()} />}
        </View>
      }
      buttonContent={button}
      onPress={onConfirm}
      hasCloseIcon={isCloseIconVisible}
      onPressClose={onClose}
    />
  );
}
