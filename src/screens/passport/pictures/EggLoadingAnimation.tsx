/*
 * Draws the waiting animation of the photo upload from three images and two endless loops. Each
 * loop supplies a value between 0 and 1, which interpolation turns into the angle of the ring or
 * of the egg; the shadow stands still.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing, Image, Platform, StyleSheet, View } from 'react-native';
import ring from '@/styles/images/ApplyPassport/loading_border.png';
import egg from '@/styles/images/ApplyPassport/loading_egg.png';
import shadow from '@/styles/images/ApplyPassport/loading_egg_shadow.png';

/** Runs from 0 to 1 again and again. */
function useLoop(duration: number) {
  // The state initializer keeps one Animated.Value for the component's life; a new one on each
  // render would cut the animation off.
  const [value] = useState(() => new Animated.Value(0));
  useEffect(() => {
    // Linear easing keeps the speed even where one round meets the next. The web has no native
    // driver.
    const turn = { toValue: 1, duration, easing: Easing.linear, useNativeDriver: Platform.OS !== 'web' };
    const loop = Animated.loop(Animated.timing(value, turn));
    loop.start();
    return () => loop.stop();
  }, [value, duration]);
  return value;
}

/** An egg that rocks, then rests, under a ring that turns. */
export function EggLoadingAnimation() {
  const turn = useLoop(3000).interpolate({ inputRange: [0, 1], outputRange: ['0deg', '360deg'] });
  // Of each 800 ms the egg rocks for 400: 10 degrees one way at 100 ms, 10 the other way at 300
  // ms, then it rests.
  const rock = useLoop(800).interpolate({
    inputRange: [0, 1 / 8, 1 / 4, 3 / 8, 1 / 2, 1],
    outputRange: ['0deg', '10deg', '0deg', '-10deg', '0deg', '0deg'],
  });
  return (
    <View style={styles.area}>
      <Animated.View style={[styles.box, { transform: [{ rotate: turn }] }]}>
        <Image source={ring} style={styles.ring} />
      </Animated.View>
      <Image source={shadow} style={styles.shadow} />
      <Animated.Image source={egg} style={[styles.egg, { transform: [{ rotate: rock }] }]} />
    </View>
  );
}

/**
 * The ring image fills only the top right quarter of its box, so turning the box carries it around
 * the centre.
 */
const styles = StyleSheet.create({
  area: { height: 300, width: '100%', alignItems: 'center' },
  box: { position: 'absolute', top: 36, width: 204, height: 200 },
  ring: { position: 'absolute', top: 0, right: 0, width: 102, height: 96 },
  egg: { position: 'absolute', top: 90, width: 82, height: 90 },
  shadow: { position: 'absolute', top: 170, width: 80, height: 21 },
});
