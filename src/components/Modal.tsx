import { Portal } from '@gorhom/portal';
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, TouchableOpacity, View } from 'react-native';
import { Colors } from '@/styles/colors';
import { BUTTON_ID } from './buttonId';
import { TrackedButton } from './TrackedButton';

type Props = {
  /** Names the close button's id. */
  type: string;
  visible?: boolean;
  children: ReactNode;
  /** A tap beside the content closes the dialog. Such a layer is never tinted. */
  maskClosable?: boolean;
  maskVisible?: boolean;
  onClose?: () => void;
};

/**
 * A layer over the whole window, headers included. It is drawn at the root, outside the navigation container: take
 * navigation hooks before it, not in its content.
 */
export function Modal({ type, visible = false, children, maskClosable = false, maskVisible = true, onClose }: Props) {
  if (!visible) return null;
  return (
    <Portal>
      {maskClosable ? (
        <View style={styles.layer}>
          <TrackedButton
            render={TouchableOpacity}
            id={BUTTON_ID.MODAL(type).CLOSE}
            accessibilityLabel="關閉"
            activeOpacity={1}
            style={StyleSheet.absoluteFill}
            onPress={onClose}
          />
          <Pressable accessible={false} pointerEvents="box-none" style={styles.fill}>
            {children}
          </Pressable>
        </View>
      ) : (
        <View role="dialog" aria-modal style={[styles.layer, maskVisible && styles.tinted]}>
          {children}
        </View>
      )}
    </Portal>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, zIndex: 2000 },
  fill: { flex: 1 },
  tinted: { backgroundColor: Colors.BACKDROP },
});
