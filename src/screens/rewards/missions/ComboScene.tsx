/*
 * Draws the banner across the window with the children on it and, once hint and egg are both
 * given, an egg with a speech bubble. The banner follows the full width, while egg, bubble and
 * offset share a factor that stops at 1. The scene comes after the children and so lies over them,
 * but lets presses through, which keeps buttons among the children usable.
 */
import type { ReactNode } from 'react';
import { Image, ImageBackground, StyleSheet, useWindowDimensions, View } from 'react-native';
import { computeImageScaleHeight } from '@/components/imageSize';
import { HEADER_MARGIN_TOP } from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import { Colors } from '@/styles/colors';
import fullEgg from '@/styles/images/Mission/egg.png';
import brokenEgg from '@/styles/images/Mission/egg_broken.png';
import superEgg from '@/styles/images/Mission/egg_super.png';
import bubble from '@/styles/images/Mission/hint_dialog_box.png';
import background from '@/styles/images/Mission/mission_bg.png';
import { Typography } from '@/styles/typography';
import type { EGG_STYLES } from './comboStatus';

const BANNER = { width: 748, height: 464 };
/**
 * Width and height are the picture's own; shown is the width it gets on screen at full scale.
 */
const BUBBLE = { width: 380, height: 209, shown: 192 };
const EGG = { width: 148, height: 181, shown: 88 };
/**
 * Indexed by the egg prop, so each key of EGG_STYLES needs an entry here. The super egg is drawn
 * larger, 120 against 88, and sits lower.
 */
const EGGS = {
  SUPER: { source: superEgg, size: { width: 234, height: 252, shown: 120 }, bottom: 4 },
  FULL: { source: fullEgg, size: EGG, bottom: 16 },
  BROKEN: { source: brokenEgg, size: EGG, bottom: 16 },
};
/** From this width on the scene is high enough for the bubble above the egg; in narrower windows both are smaller. */
const FULL_SIZE_FROM = 390;

type Props = {
  /** Both are left out until the streak is known. */
  hint?: string;
  egg?: keyof typeof EGG_STYLES;
  children?: ReactNode;
};

/** The egg tells how the streak is doing. */
export function ComboScene({ hint, egg, children }: Props) {
  const { width } = useWindowDimensions();
  // From 390 on this is 1. A window of 312 gives 0.8: the bubble shrinks from 192 to 153.6, an egg
  // from 88 to 70.4 and its offset from 16 to 12.8.
  const scale = Math.min(1, width / FULL_SIZE_FROM);
  // Takes shown out of the entry, so only the picture's width and height are passed on as its
  // size.
  const sizeOf = ({ shown, ...picture }: typeof EGG) => computeImageScaleHeight(picture, shown * scale);
  // The background is made higher than this by HEADER_MARGIN_TOP, the same amount by which the
  // bubble is moved down.
  const banner = computeImageScaleHeight(BANNER, width);
  return (
    <ImageBackground source={background} style={{ width, height: banner.height + HEADER_MARGIN_TOP }}>
      {children}
      {hint && egg && (
        <View style={styles.scene}>
          <View style={[styles.egg, { bottom: EGGS[egg].bottom * scale }]}>
            <Image source={EGGS[egg].source} style={sizeOf(EGGS[egg].size)} />
          </View>
          <ImageBackground source={bubble} style={[styles.bubble, sizeOf(BUBBLE)]}>
            <Text style={[styles.hint, scale < 1 && Typography.caption1]}>{hint}</Text>
          </ImageBackground>
        </View>
      )}
    </ImageBackground>
  );
}

/**
 * The scene fills the background absolutely, so it takes no room from the children. The margin
 * below the hint is part of what gets centred, which lifts the text 7 above the middle of the
 * bubble.
 */
const styles = StyleSheet.create({
  scene: { ...StyleSheet.absoluteFill, alignItems: 'center', pointerEvents: 'none' },
  egg: { position: 'absolute' },
  bubble: { marginTop: HEADER_MARGIN_TOP + 2, alignItems: 'center', justifyContent: 'center' },
  hint: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '700', marginBottom: 14 },
});
