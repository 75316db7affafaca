/*
 * Shows the photo of a document in the window of a `DocumentPage` and offers to go on with it or
 * to take it again. The look's `review` part gives the overlays, the ids and titles of the answers
 * and their arrangement; the presses go straight to the caller.
 */
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native';
import { PrimaryButton } from '@/components/PrimaryButton';
import { SecondButton } from '@/components/SecondButton';
import { TrackedButton } from '@/components/TrackedButton';
import type { Photo } from '@/platform/camera.types';
import { DocumentPage } from './DocumentPage';
import { composePhotoURI } from './documentForm';
import type { DocumentLook } from './documentLooks';

const GAP = 8;

type Props = {
  look: DocumentLook;
  /**
   * Without a photo the window stays empty, yet both answers can be pressed.
   */
  photo: Photo | null | undefined;
  /** In place of the look's own text. */
  nextTitle?: string;
  onNext: () => void;
  onAgain: () => void;
};

/** The photo of a document, to be looked through. */
export function DocumentPreview({ look, photo, nextTitle, onNext, onAgain }: Props) {
  const window = useWindowDimensions();
  const { overlays, next, again, areAnswersInRow } = look.review;
  // In a row the two answers and their gap are together as wide as the photo: 340 gives (340 - 8)
  // / 2 = 166 each.
  const size = areAnswersInRow
    ? { width: (look.sizeWithin(window.width).width - GAP) / 2, height: 48 }
    : { width: window.width * 0.9 };
  return (
    <DocumentPage
      look={look}
      part="review"
      overlays={overlays}
      window={
        photo?.path && (
          <Image source={{ uri: composePhotoURI(photo.path) }} accessibilityLabel="證件照片" style={styles.photo} />
        )
      }
    >
      <View style={areAnswersInRow ? styles.row : styles.column}>
        <TrackedButton render={PrimaryButton} {...next} {...size} title={nextTitle ?? next.title} onPress={onNext} />
        <TrackedButton render={SecondButton} {...again} {...size} onPress={onAgain} />
      </View>
    </DocumentPage>
  );
}

/**
 * `row-reverse` puts the first answer, the one that goes on, at the right; in a column it is on
 * top.
 */
const styles = StyleSheet.create({
  photo: { width: '100%', height: '100%' },
  row: { flexDirection: 'row-reverse', gap: GAP },
  column: { gap: 12 },
});
