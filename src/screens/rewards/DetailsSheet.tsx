/*
 * Shows its children in a bottom sheet that opens when there are some and closes when there are
 * none. The children don't go to the sheet directly: `DetailsSheet` puts them into the `Shown`
 * context, and `Content`, which the sheet renders, takes them from there. Once the sheet has
 * closed, `onClose` lets the owner drop the state that gave the content. The small text parts give
 * what is put inside a common look.
 */
import { BottomSheetScrollView } from '@gorhom/bottom-sheet';
import { createContext, type ReactNode, useContext, useEffect } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { HOME_BAR_HEIGHT } from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { HANDLE_HEIGHT, useBottomSheet } from '@/components/useBottomSheet';
import { useWindowDimensions } from '@/platform/window';
import { Colors } from '@/styles/colors';
import closeIcon from '@/styles/images/icon_30px_close_3x.png';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';

/** Of the window's height; the last one is that of the content. */
type Heights = readonly [number, ...number[]];
/**
 * Become the snap points "50%" and "70%". The content is laid out for the last, 0.7.
 */
export const HALF_OR_MORE: Heights = [0.5, 0.7];

/**
 * Without a provider there is no content, and `Content` renders nothing.
 */
const Shown = createContext<{ content: ReactNode; share: number }>({ content: null, share: 0 });

/**
 * Stands outside `DetailsSheet` so that `render` gets the same component each time. One made anew
 * at each render would be mounted again and lose its scroll position.
 */
function Content({ onClose }: { onClose: () => void }) {
  const { height } = useWindowDimensions();
  const { content, share } = useContext(Shown);
  // What lies below the window would still be read out.
  if (!content) return null;
  // As high as the sheet at its last stop, less the handle: with a window of 800 and a share of
  // 0.7 that is 560 - `HANDLE_HEIGHT`.
  return (
    <BottomSheetScrollView style={{ height: height * share - HANDLE_HEIGHT }} contentContainerStyle={styles.content}>
      <TrackedButton id={BUTTON_ID.MAIN.CLOSE} accessibilityLabel="關閉" style={styles.close} onPress={onClose}>
        <Image source={closeIcon} style={styles.cross} />
      </TrackedButton>
      {content}
    </BottomSheetScrollView>
  );
}

type Props = { heights?: Heights; onClose: () => void; children: ReactNode };

/** A sheet that stands open as long as it has content. `onClose` takes that away. */
export function DetailsSheet({ heights = HALF_OR_MORE, onClose, children }: Props) {
  // Pass one expression, such as `{item && <Details />}`. Two or more children come as an array,
  // which is truthy even if each of them is false, and the sheet would stay open.
  const isOpen = Boolean(children);
  const { BottomSheet, handleOpen, handleClose } = useBottomSheet({
    render: Content,
    bottomSheetProps: { snapPoints: heights.map((share) => `${share * 100}%`) },
    onAfterClose: onClose,
  });
  // Runs after mounting, too: a sheet without content begins with `handleClose`. Later it is the
  // change between content and none that counts; other content in an open sheet comes through the
  // context alone.
  useEffect(() => {
    if (isOpen) handleOpen();
    else handleClose();
  }, [isOpen, handleOpen, handleClose]);
  // `Heights` has at least one entry, so the 0 only satisfies the type of `at`.
  return <Shown value={{ content: children, share: heights.at(-1) ?? 0 }}>{BottomSheet}</Shown>;
}

export const SheetTitle = ({ text }: { text: string }) => (
  <Text role="heading" style={styles.title}>
    {text}
  </Text>
);
export const SheetText = ({ text }: { text: string }) => <Text style={styles.text}>{text}</Text>;
export const SheetHeading = ({ text }: { text: string }) => (
  <Text role="heading" style={styles.heading}>
    {text}
  </Text>
);
export const SheetDivider = () => <View style={styles.divider} />;

/**
 * The cross of 30 with a padding of 7 on each side makes a press area of 44 by 44. The negative
 * right margin moves the picture back to the edge of the text, the one below lets the title move
 * up beside it.
 */
const styles = StyleSheet.create({
  content: { gap: 10, paddingHorizontal: SIDE_MARGIN, paddingBottom: 24 + HOME_BAR_HEIGHT },
  close: { alignSelf: 'flex-end', padding: 7, marginRight: -7, marginBottom: -14 },
  cross: { width: 30, height: 30 },
  title: { ...Typography.headline, color: Colors.PRIMARY_2, fontWeight: '700' },
  text: { ...Typography.text, color: Colors.TEXT_BLACK },
  heading: { ...Typography.body, color: Colors.PRIMARY_2, fontWeight: '700', marginTop: 6 },
  divider: { height: 1, backgroundColor: Colors.LIGHT_GRAY, marginVertical: 4 },
});
