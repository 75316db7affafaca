/*
 * Writes a number across the full window width as SVG text, in two layers that share the same
 * position and font.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import Svg, { Text as SvgText } from 'react-native-svg';
import { Colors } from '@/styles/colors';

const HEIGHT = 84;

/** A large dark number with a thick white edge. It stands partly over what is above it. */
export function OutlinedNumber({ number = 0 }: { number?: number }) {
  const { width } = useWindowDimensions();
  // `y` is the baseline, 84 * 0.86 = 72.24, and `middle` centres the text on `x`.
  const text = {
    x: width / 2,
    y: HEIGHT * 0.86,
    textAnchor: 'middle',
    fontFamily: 'Noto Sans TC',
    fontWeight: 'bold',
    fontSize: 84,
  } as const;
  // Later SVG elements cover earlier ones, so the white stroked copy must come first. Half of its
  // stroke, 5, shows outside the dark digits.
  return (
    <View accessible role="img" accessibilityLabel={String(number)} style={styles.number}>
      <Svg width={width} height={HEIGHT}>
        <SvgText {...text} fill={Colors.WHITE} stroke={Colors.WHITE} strokeWidth={10} strokeLinejoin="round">
          {number}
        </SvgText>
        <SvgText {...text} fill={Colors.PRIMARY_2}>
          {number}
        </SvgText>
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({ number: { marginTop: -28, pointerEvents: 'none' } });
