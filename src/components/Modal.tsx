import { Portal } from '@gorhom/portal';
import { NavigationContext } from '@react-navigation/native';
import { type ReactNode, useCallback, useContext, useId, useSyncExternalStore } from 'react';
import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { useIsAlertOpen } from '@/platform/openAlerts';
import { Colors } from '@/styles/colors';
import { BUTTON_ID } from './buttonId';
import { TrackedButton } from './TrackedButton';

/**
 * Screens stay alive under the one that was opened from them, and their dialogs wait there with them. What stands
 * outside the screens is always in sight.
 */
function useIsScreenInSight() {
  const navigation = useContext(NavigationContext);
  const subscribe = useCallback(
    (onChange: () => void) => {
      const stops = [navigation?.addListener('focus', onChange), navigation?.addListener('blur', onChange)];
      return () => {
        for (const stop of stops) stop?.();
      };
    },
    [navigation],
  );
  return useSyncExternalStore(subscribe, () => navigation?.isFocused() ?? true);
}

type Props = {
  /** Names the close button's id. */
  type: string;
  /** What it is, for those who hear it open. */
  label?: string;
  visible?: boolean;
  children: ReactNode;
  /** A tap beside the content closes the dialog. Such a layer is never tinted. */
  maskClosable?: boolean;
  maskVisible?: boolean;
  /** Can wait: any other dialog lies over it, whichever came first, and it hides while the system shows an alert. */
  isBelowOthers?: boolean;
  onClose?: () => void;
};

/**
 * A layer over the whole window, headers included. It is rendered at the root, outside the navigation container: take
 * navigation hooks before it, not in its content.
 */
export function Modal({
  type,
  label = '提示',
  visible = false,
  children,
  maskClosable = false,
  maskVisible = true,
  isBelowOthers,
  onClose,
}: Props) {
  const isInSight = useIsScreenInSight();
  const isAlertOpen = useIsAlertOpen();
  // All layers are rendered side by side: without a key each would take the place of an earlier one that goes.
  const id = useId();
  if (!visible || !isInSight || (isBelowOthers && isAlertOpen)) return null;
  return (
    <Portal>
      <View
        key={id}
        role="dialog"
        aria-modal
        aria-label={label}
        style={[styles.layer, isBelowOthers && styles.lower, maskVisible && !maskClosable && styles.tinted]}
      >
        {/* Beside the content, not around it: taps on the content never close the dialog. */}
        {maskClosable && (
          <TrackedButton
            render={TouchableOpacity}
            id={BUTTON_ID.MODAL(type).CLOSE}
            accessibilityLabel="關閉"
            activeOpacity={1}
            style={StyleSheet.absoluteFill}
            onPress={onClose}
          />
        )}
        {children}
      </View>
    </Portal>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, zIndex: 2000 },
  lower: { zIndex: 1999 },
  tinted: { backgroundColor: Colors.BACKDROP },
});
