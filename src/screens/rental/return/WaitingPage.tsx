/*
 * Draws a full-page waiting state: a heading, a text, and a line that circles round an icon until
 * the page goes away. One animated value runs from 0 to 1 again and again, and its interpolation
 * into degrees turns the line without rendering the component anew. The page reports nothing back;
 * the screens that show it decide when to move on.
 */
import { useEffect, useState } from 'react';
import {
  Animated,
  Easing,
  Image,
  type ImageSourcePropType,
  Platform,
  ScrollView,
  StyleSheet,
  View,
} from 'react-native';
import { Text } from '@/components/Text';
import { Colors } from '@/styles/colors';
import shadow from '@/styles/images/ApplyPassport/loading_egg_shadow.png';
import line from '@/styles/images/Loading/loading_line.png';
import halfRing from '@/styles/images/Loading/loading_skeleton.png';
import { Typography } from '@/styles/typography';

const TURN_MS = 3000;

type Props = {
  title: string;
  text: string;
  icon: ImageSourcePropType;
  /** Where the line begins its turn, in degrees. */
  turnsFrom: number;
};

/** The steps of a return, which go on without the rider. */
export function WaitingPage({ title, text, icon, turnsFrom }: Props) {
  // Made once by the initialiser: a new value on a later render would restart the effect, and the
  // line would jump back.
  const [turn] = useState(() => new Animated.Value(0));
  useEffect(() => {
    // Linear, so that the speed has no dip where one turn meets the next. The native driver, which
    // the web lacks, keeps the line turning while JavaScript is busy.
    const timing = { toValue: 1, duration: TURN_MS, easing: Easing.linear, useNativeDriver: Platform.OS !== 'web' };
    const turning = Animated.loop(Animated.timing(turn, timing));
    turning.start();
    return () => turning.stop();
  }, [turn]);
  // A full turn from either start, -180 to 180 or 0 to 360, so the end of one loop and the
  // beginning of the next look the same.
  const rotate = turn.interpolate({
    inputRange: [0, 1],
    outputRange: [`${turnsFrom}deg`, `${turnsFrom + 360}deg`],
  });

  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
      <Text accessibilityLiveRegion="polite" style={styles.text}>
        {text}
      </Text>
      <View style={styles.ring}>
        <Image source={halfRing} style={styles.half} />
        <Image source={halfRing} style={[styles.half, styles.lowerHalf]} />
        <Animated.Image source={line} style={[styles.line, { transform: [{ rotate }] }]} />
        <Image source={icon} style={styles.icon} />
      </View>
      <Image source={shadow} style={styles.shadow} />
    </ScrollView>
  );
}

const RING = 200;

/**
 * The ring is one half-ring picture drawn twice: the upper at 0, the lower at 100 and turned by
 * 180 degrees. Both halves and the line are placed absolutely, which leaves the icon alone in the
 * centred layout.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.WHITE },
  content: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: 20 },
  title: { ...Typography.title, color: Colors.PRIMARY_2, fontWeight: '700' },
  text: { ...Typography.text, color: Colors.TEXT_GRAY_1, marginTop: 8 },
  ring: { width: RING, height: RING, marginTop: 40, alignItems: 'center', justifyContent: 'center' },
  half: { position: 'absolute', top: 0, width: RING, height: RING / 2 },
  lowerHalf: { top: RING / 2, transform: [{ rotate: '180deg' }] },
  line: { position: 'absolute', width: RING, height: RING },
  icon: { width: 80, height: 80 },
  shadow: { width: 80, height: 21, marginTop: 16 },
});
