/*
 * Shows a warning with one button, whose text, label, height and target screen come from the
 * warning's row. Pressing the button first resets the navigation, if the row has a target, and
 * then calls the host, which has to close the dialog. The close icon only calls `onClose` and
 * leaves the navigation alone.
 */
import { StyleSheet, View } from 'react-native';
import { ScreenNames } from '@/constants/screenNames';
import { WarningType } from '@/constants/warnings';
import { routeTo } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import { Text } from '../Text';
import { ConfirmModal } from './ConfirmModal';
import { WARNING_ROWS, type WarningRow } from './warningRows';

export type WarningConfirmModalProps = {
  type?: string;
  visible: boolean;
  isCloseIconVisible?: boolean;
  onClose?: () => void;
  onConfirmButtonPress: () => void;
  /** Of RIDE_PLAN_PURCHASED: minutes were bought before, and no plan. */
  isOfMinutes?: boolean;
};

/**
 * A type without a row gets the default one, so callers needn't check for a missing row.
 */
export const warningRow = (type: string) => (WARNING_ROWS[type] ?? WARNING_ROWS.DEFAULT) as WarningRow;

/** `isPlan`: a second one waits for the first to end. */
const BoughtBefore = ({ line, isPlan }: { line: string; isPlan: boolean }) => (
  <View>
    <Text style={[styles.line, styles.question]}>{line}</Text>
    {isPlan && <Text style={[styles.line, styles.note]}>重複方案會在上一個方案結束後自動啟用</Text>}
  </View>
);

/**
 * `WarningType` is attached to the component, so hosts can write `WarningConfirmModal.WarningType`
 * without a second import.
 */
export const WarningConfirmModal = Object.assign(
  function WarningConfirmModal({
    type = WarningType.DEFAULT,
    visible,
    isCloseIconVisible = true,
    onClose,
    onConfirmButtonPress,
    isOfMinutes = false,
  }: WarningConfirmModalProps) {
    const { reset } = useAppNavigation();
    const { content, button, target, height } = warningRow(type);

    const confirm = () => {
      // The move takes effect one turn later, when the caller has closed the dialog. Settings have no other way out.
      const dashboard = routeTo(ScreenNames.DASHBOARD_SCREEN);
      // The dashboard is kept beneath the target, which gives the rider a screen to go back to. If
      // the target is the dashboard, the list holds it once, not twice. A row without a target
      // leaves the screens as they are.
      if (target) reset({ routes: target === dashboard.name ? [dashboard] : [dashboard, routeTo(target)] });
      onConfirmButtonPress();
    };
    return (
      <ConfirmModal
        type={type}
        visible={visible}
        hasCloseIcon={isCloseIconVisible}
        onPressClose={onClose}
        noticeContent={
          type === WarningType.RIDE_PLAN_PURCHASED ? <BoughtBefore line={content} isPlan={!isOfMinutes} /> : content
        }
        buttonContent={button}
        onPress={confirm}
        customModalHeight={height}
      />
    );
  },
  { WarningType },
);

const styles = StyleSheet.create({
  line: { textAlign: 'center', marginBottom: 30 },
  question: { color: Colors.PRIMARY_2, fontSize: 18 },
  note: { color: Colors.LIGHT_GREY, fontSize: 14 },
});
