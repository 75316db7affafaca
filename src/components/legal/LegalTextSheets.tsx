/*
 * Shows a legal text in a bottom sheet: a fixed header with a close button above a scrolling body.
 * One inner component serves both kinds; the exports just fix its kind and title and pass on
 * `onClose`. The text comes from `useLegalText`. The body stays empty during a first fetch and
 * then holds either the text or an offer to retry.
 */
import { BottomSheetScrollView } from '@gorhom/bottom-sheet';
import { Image, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { LoadFailed } from '@/components/LoadFailed';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { Colors } from '@/styles/colors';
import close from '@/styles/images/icon_30px_close_3x.png';
import { Typography } from '@/styles/typography';
import { type LegalKind, useLegalText } from './useLegalText';

type Props = { onClose: () => void };

/**
 * An answer that has no entry for this kind still counts as loaded: it shows the placeholder text,
 * not the retry.
 */
function LegalTextSheet({ kind, title, onClose }: Props & { kind: LegalKind; title: string }) {
  const { isLoaded, text, isFetching, refetch } = useLegalText(kind);
  // A refetch while a text is already there doesn't count as waiting. A retry after a failed first
  // load does, as there is still no data.
  useLoadingWhile(isFetching && !isLoaded);

  return (
    <View style={styles.sheet}>
      <View style={styles.header}>
        <TrackedButton id={BUTTON_ID.MAIN.CLOSE} accessibilityLabel="關閉" style={styles.close} onPress={onClose}>
          <Image source={close} style={styles.icon} />
        </TrackedButton>
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
      </View>
      <BottomSheetScrollView contentContainerStyle={styles.content}>
        {isLoaded && <Text style={styles.text}>{text?.content ?? '尚無資訊'}</Text>}
        {!isLoaded && !isFetching && <LoadFailed onRetry={refetch} />}
      </BottomSheetScrollView>
    </View>
  );
}

/** Bodies for `useBottomSheet`. */
export const Terms = ({ onClose }: Props) => <LegalTextSheet kind="terms" title="服務條款" onClose={onClose} />;
export const Privacies = ({ onClose }: Props) => (
  <LegalTextSheet kind="privacies" title="隱私權聲明" onClose={onClose} />
);

/**
 * `close` is taken out of the flow so that the title centres on the full width of the header. Its
 * `zIndex` keeps it pressable, since the title comes later in the tree and would lie over it.
 */
const styles = StyleSheet.create({
  sheet: { flex: 1 },
  header: {
    height: 48,
    justifyContent: 'center',
    borderBottomWidth: 1,
    borderBottomColor: Colors.LIGHT_GRAY,
  },
  close: { position: 'absolute', left: 8, padding: 12, zIndex: 1 },
  icon: { width: 24, height: 24 },
  title: { ...Typography.body, color: Colors.TEXT_BLACK, fontWeight: '500', textAlign: 'center' },
  content: { padding: 20, paddingBottom: 48 },
  text: { ...Typography.text, color: Colors.TEXT_BLACK },
});
