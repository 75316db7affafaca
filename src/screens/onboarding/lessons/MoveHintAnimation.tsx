/*
 * Swaps two pictures of a hand every 300 ms for as long as it is mounted.
 */
import { useEffect, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import hand from '@/styles/images/RegisterChecklist/hand1.png';
import movingHand from '@/styles/images/RegisterChecklist/hand2.png';

const FRAME_MS = 300;

/** A hand that shows how to move the map. */
export function MoveHintAnimation() {
  const [count, setCount] = useState(0);
  useEffect(() => {
    // The updater form is needed because the effect runs once: its closure would keep seeing a
    // count of 0.
    const timer = setInterval(() => setCount((before) => before + 1), FRAME_MS);
    return () => clearInterval(timer);
  }, []);
  // Both pictures stay mounted and only their opacity changes, so a swap loads nothing: count 0
  // shows hand, 1 movingHand, 2 hand again.
  const isEven = count % 2 === 0;
  return (
    <View style={styles.hand} pointerEvents="none">
      <Image source={hand} fadeDuration={0} style={[styles.frame, !isEven && styles.unseen]} />
      <Image source={movingHand} fadeDuration={0} style={[styles.frame, isEven && styles.unseen]} />
    </View>
  );
}

const styles = StyleSheet.create({
  hand: { width: 90, height: 90 },
  frame: { position: 'absolute', width: 90, height: 90 },
  unseen: { opacity: 0 },
});
