/*
 * Fills an empty place with a picture, one or more centred lines of text and whatever the caller
 * puts below, such as a button. Sizes follow the window's width, so the notice is laid out anew
 * when that changes.
 */
import type { ReactNode } from 'react';
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Colors } from '@/styles/colors';
import dinosaur from '@/styles/images/illustration_tobrin_3x.png';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { EvenText } from './EvenText';
import { computeImageScaleHeight } from './imageSize';
import { PrimaryButton } from './PrimaryButton';
import { SecondButton } from './SecondButton';
import { TrackedButton } from './TrackedButton';

/**
 * The picture's own measures, from which its size on the screen is worked out.
 */
const PICTURE = { width: 294, height: 249 };

/**
 * The lines serve as React keys, so no two in one notice may be the same.
 */
type Props = { /** Or one for each line. */ text: string | readonly string[] /** The way on. */; children?: ReactNode };

/** In place of a page, or of a list on it, that has nothing to show. */
export function PageNotice({ text, children }: Props) {
  // The picture is based on 0.3 of this, which is 120 in a window of 400. The text gets the width
  // less both side margins, matching the margins in its style.
  const { width } = useWindowDimensions();
  return (
    <View style={styles.column}>
      <Image source={dinosaur} style={computeImageScaleHeight(PICTURE, width * 0.3)} />
      <View>
        {[text].flat().map((line) => (
          <EvenText key={line} width={width - 2 * SIDE_MARGIN} style={styles.text}>
            {line}
          </EvenText>
        ))}
      </View>
      {children}
    </View>
  );
}

/**
 * The main button is the filled one. Without the flag it is the secondary one, in the same size.
 */
type ButtonProps = { id: string; title: string; onPress: () => void; isMain?: boolean };

/** The way on from a notice. */
export const NoticeButton = ({ isMain = false, ...button }: ButtonProps) => (
  <TrackedButton render={isMain ? PrimaryButton : SecondButton} width={200} height={48} {...button} />
);

/**
 * Growing lets the column take the free height of its parent and centre itself in it. The bottom
 * padding lifts that centre by 36 points.
 */
const styles = StyleSheet.create({
  column: { width: '100%', flexGrow: 1, gap: 12, alignItems: 'center', justifyContent: 'center', paddingBottom: 72 },
  text: {
    ...Typography.body,
    color: Colors.TEXT_GRAY_1,
    textAlign: 'center',
    marginVertical: 4,
    marginHorizontal: SIDE_MARGIN,
  },
});
