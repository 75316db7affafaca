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
const BUBBLE = computeImageScaleHeight({ width: 380, height: 209 }, 192);
const EGG = computeImageScaleHeight({ width: 148, height: 181 }, 88);
const EGGS = {
  SUPER: { source: superEgg, style: computeImageScaleHeight({ width: 234, height: 252 }, 120) },
  FULL: { source: fullEgg, style: EGG },
  BROKEN: { source: brokenEgg, style: EGG },
};

type Props = {
  /** Both are left out until the streak is known. */
  hint?: string;
  egg?: keyof typeof EGG_STYLES;
  children?: ReactNode;
};

/** The egg tells how the streak is doing. */
export function ComboScene({ hint, egg, children }: Props) {
  const { width } = useWindowDimensions();
  return (
    <ImageBackground source={background} style={computeImageScaleHeight(BANNER, width)}>
      {children}
      {hint && egg && (
        <View style={styles.scene}>
          <View style={styles.egg}>
            <Image {...EGGS[egg]} />
          </View>
          <ImageBackground source={bubble} style={[styles.bubble, BUBBLE]}>
            <Text style={styles.hint}>{hint}</Text>
          </ImageBackground>
        </View>
      )}
    </ImageBackground>
  );
}

const styles = StyleSheet.create({
  // In narrow windows the egg hides behind what it says.
  scene: { ...StyleSheet.absoluteFill, alignItems: 'center', pointerEvents: 'none' },
  egg: { position: 'absolute', bottom: 16 },
  bubble: { marginTop: HEADER_MARGIN_TOP + 2, alignItems: 'center', justifyContent: 'center' },
  hint: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '700', marginBottom: 14 },
});
