/*
 * Draws a help button and a relocate button in a right-aligned column, with a hint picture beside
 * the help button for five seconds. Whether the hint is due comes from a flag in the phone's
 * storage, which one hook turns into a boolean for the component to draw from. Presses go straight
 * to the two callbacks in the props.
 */
import { useEffect, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { HelpButton, RelocateButton } from '@/components/MapButton';
import { storage } from '@/platform/storage';
import tips from '@/styles/images/question_report_of_renting_tips.png';
import { SIDE_MARGIN } from '@/styles/space';
import { parseJsonText } from '@/utils/jsonText';

const TIPS = 'QUESTION_REPORT_OF_RENTING_TIPS';
const TIPS_SHOWN_MS = 5000;

async function areTipsNew() {
  const { isAlreadyShowedTips } = parseJsonText<{ isAlreadyShowedTips?: boolean }>(await storage.getItem(TIPS), {});
  // Written before the hint is drawn, so it counts as shown even when the card goes away during
  // the read.
  await storage.setItem(TIPS, JSON.stringify({ isAlreadyShowedTips: true }));
  return !isAlreadyShowedTips;
}

/** Once on each phone, during its first ride. */
function useTips() {
  const [isVisible, setIsVisible] = useState(false);
  useEffect(() => {
    // Keeps a slow storage read from setting state after the card has gone.
    let isShown = true;
    areTipsNew().then((areNew) => isShown && setIsVisible(areNew), console.warn);
    return () => {
      isShown = false;
    };
  }, []);
  useEffect(() => {
    if (!isVisible) return;
    // Counts from the moment the hint appears, not from mounting, however long the read took.
    const timer = setTimeout(() => setIsVisible(false), TIPS_SHOWN_MS);
    return () => clearTimeout(timer);
  }, [isVisible]);
  return isVisible;
}

type Props = { onRelocate: () => void; onGoToHelpCenter: () => void };

/** Beside the card of a ride: help, and the map back to where the rider is. */
export function SideButtonsOfRenting({ onRelocate, onGoToHelpCenter }: Props) {
  const hasTips = useTips();
  return (
    <View style={styles.column} pointerEvents="box-none">
      <View style={styles.help} pointerEvents="box-none">
        {hasTips && <Image source={tips} style={styles.tips} accessibilityLabel="騎乘遇到問題？點這裡尋求協助" />}
        <HelpButton onPress={onGoToHelpCenter} />
      </View>
      <RelocateButton onPress={onRelocate} />
    </View>
  );
}

const styles = StyleSheet.create({
  column: { alignItems: 'flex-end', gap: 12, marginHorizontal: SIDE_MARGIN, marginBottom: 12 },
  help: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  tips: { width: 170, height: 60 },
});
