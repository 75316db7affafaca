import { type ReactNode, useState } from 'react';
import {
  Image,
  type LayoutChangeEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  ScrollView,
  StyleSheet,
  View,
} from 'react-native';
import { useWindowDimensions } from '@/platform/window';
import { Colors } from '@/styles/colors';
import darkCross from '@/styles/images/icon_30px_close_3x.png';
import lightCross from '@/styles/images/icon_30px_close_inv_3x.png';
import { Shadows } from '@/styles/shadows';
import { BUTTON_ID } from './buttonId';
import { PrimaryButton } from './PrimaryButton';
import { SecondButton } from './SecondButton';
import { TrackedButton } from './TrackedButton';

const SIDE = 30;

/** Nine tenths of the window: the width of every dialog's card. */
export const useDialogWidth = () => useWindowDimensions().width * 0.9;

export const useDialogTextWidth = () => useDialogWidth() - 2 * SIDE;

type CloseIconProps = { type: string; id?: string; light?: boolean; onPress?: () => void };

export function DialogCloseIcon({ type, id = BUTTON_ID.MODAL(type).CLOSE, light = false, onPress }: CloseIconProps) {
  return (
    <View style={styles.close}>
      <TrackedButton id={id} accessibilityLabel="關閉" style={styles.touch} onPress={onPress}>
        <Image source={light ? lightCross : darkCross} style={styles.cross} />
      </TrackedButton>
    </View>
  );
}

type AnswerProps = { id: string; title: string; isSecond?: boolean; disabled?: boolean; onPress?: () => void };

/** A button of a dialog, as wide as its text. The second one stands below the first. */
export function DialogAnswer({ isSecond = false, ...button }: AnswerProps) {
  const width = useDialogTextWidth();
  if (!isSecond) return <TrackedButton render={PrimaryButton} width={width} {...button} />;
  return (
    <View style={styles.second}>
      <TrackedButton render={SecondButton} width={width} {...button} />
    </View>
  );
}

type Props = {
  /** The designed height. A longer text makes the card grow, up to the window, and then scroll. */
  minHeight?: number;
  /** Above the text, as wide as the card. It does not scroll. */
  banner?: ReactNode;
  closeIcon?: ReactNode;
  /** Buttons that stay in sight while a long text scrolls. A shadow says that there is more of it below. */
  footer?: ReactNode;
  children: ReactNode;
};

/** Less than this is the room below a text. */
const LEAST_HIDDEN = 30;

function useHiddenBelow() {
  const [room, setRoom] = useState(0);
  const [length, setLength] = useState(0);
  const [offset, setOffset] = useState(0);
  return {
    isHiddenBelow: length - offset - room > LEAST_HIDDEN,
    measures: {
      onLayout: ({ nativeEvent }: LayoutChangeEvent) => setRoom(nativeEvent.layout.height),
      onContentSizeChange: (_: number, height: number) => setLength(height),
      onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => setOffset(nativeEvent.contentOffset.y),
      scrollEventThrottle: 50,
    },
  };
}

/** The white card that all dialogs stand on, in the middle of the window. */
export function DialogCard({ minHeight, banner, closeIcon, footer, children }: Props) {
  const { height } = useWindowDimensions();
  const width = useDialogWidth();
  const maxHeight = height * 0.92;
  const { isHiddenBelow, measures } = useHiddenBelow();
  return (
    <View style={styles.layer}>
      <View style={[styles.card, { width, minHeight: Math.min(minHeight ?? 0, maxHeight), maxHeight }]}>
        {banner}
        <ScrollView bounces={false} contentContainerStyle={styles.content} {...measures}>
          {children}
        </ScrollView>
        {footer && <View style={isHiddenBelow && Shadows.AT_BOTTOM}>{footer}</View>}
        {closeIcon}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  card: {
    backgroundColor: Colors.WHITE,
    borderRadius: 10,
    overflow: 'hidden',
    // For the texts of a browser that are no `ModalText`.
    ...({ textWrap: 'balance' } as object),
  },
  content: { flexGrow: 1, justifyContent: 'center', alignItems: 'center', paddingHorizontal: SIDE, paddingBottom: 30 },
  second: { marginTop: 10 },
  close: { position: 'absolute', top: 3, right: 8, zIndex: 1 },
  touch: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  cross: { width: 30, height: 30 },
});
