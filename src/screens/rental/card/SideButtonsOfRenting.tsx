import { useEffect, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { storage } from '@/platform/storage';
import { Colors } from '@/styles/colors';
import positionIcon from '@/styles/images/icon_30px_position_3x.png';
import helpIcon from '@/styles/images/icon_question_report_primary.png';
import tips from '@/styles/images/question_report_of_renting_tips.png';
import { parseJsonText } from '@/utils/jsonText';

const TIPS = 'QUESTION_REPORT_OF_RENTING_TIPS';
const TIPS_SHOWN_MS = 5000;

async function areTipsNew() {
  const { isAlreadyShowedTips } = parseJsonText<{ isAlreadyShowedTips?: boolean }>(await storage.getItem(TIPS), {});
  await storage.setItem(TIPS, JSON.stringify({ isAlreadyShowedTips: true }));
  return !isAlreadyShowedTips;
}

/** Once on each phone, during its first ride. */
function useTips() {
  const [isVisible, setIsVisible] = useState(false);
  useEffect(() => {
    let isShown = true;
    areTipsNew().then((areNew) => isShown && setIsVisible(areNew), console.warn);
    return () => {
      isShown = false;
    };
  }, []);
  useEffect(() => {
    if (!isVisible) return;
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
        <TrackedButton
          id={BUTTON_ID.MAIN.GO_TO(ScreenNames.HELP_CENTER_SCREEN)}
          accessibilityLabel="幫助中心"
          style={styles.box}
          onPress={onGoToHelpCenter}
        >
          <Image source={helpIcon} style={styles.icon} />
        </TrackedButton>
      </View>
      <TrackedButton
        id={BUTTON_ID.MAIN.RELOCATE}
        accessibilityLabel="回到我的位置"
        style={styles.box}
        onPress={onRelocate}
      >
        <Image source={positionIcon} style={styles.icon} />
      </TrackedButton>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { alignItems: 'flex-end', gap: 12, marginHorizontal: 20, marginBottom: 12 },
  help: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  tips: { width: 170, height: 60 },
  box: {
    width: 50,
    height: 50,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.WHITE,
    boxShadow: `0px 2px 8px ${Colors.PRIMARY_2_OPACITY30}`,
  },
  icon: { width: 30, height: 30 },
});
