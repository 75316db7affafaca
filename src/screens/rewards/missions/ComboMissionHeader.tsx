/*
 * Draws a close button and a help button at opposite ends of a row. Closing leads to the screen
 * named by the route's fromScreen if that is a known name, and to the member info otherwise. Help
 * opens the missions' FAQ address, and a failure to open it is only logged.
 */
import { useRoute } from '@react-navigation/native';
import { Image, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { TrackedButton } from '@/components/TrackedButton';
import { FAQ_LINK } from '@/constants/app';
import { isScreenName } from '@/navigation/linkRules';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { openAddress } from '@/platform/links';
import { useGoToMemberInfo } from '@/services/useGoToMemberInfo';
import closeIcon from '@/styles/images/icon_30px_close_inv_3x.png';
import helpIcon from '@/styles/images/question_icon_white.png';

/** The only way out of the missions, and the way to their help page. */
export function ComboMissionHeader() {
  // A route may have no params, hence the empty object. The cast promises nothing about the value:
  // fromScreen stays unknown until isScreenName has narrowed it for push.
  const { fromScreen } = (useRoute().params ?? {}) as { fromScreen?: unknown };
  // Closing pushes the earlier screen with empty params, so whatever params it was opened with
  // before are not handed back to it.
  const { push } = useAppNavigation();
  const { goToMemberInfo } = useGoToMemberInfo();
  return (
    <View style={styles.row}>
      <TrackedButton
        id={BUTTON_ID.MAIN.CLOSE}
        accessibilityLabel="關閉"
        style={styles.button}
        onPress={() => (isScreenName(fromScreen) ? push(fromScreen, {}) : goToMemberInfo())}
      >
        <Image source={closeIcon} style={styles.close} />
      </TrackedButton>
      <TrackedButton
        id={BUTTON_ID.MAIN.OPEN(FAQ_LINK.MISSION)}
        accessibilityLabel="任務說明"
        style={styles.button}
        onPress={() => openAddress(FAQ_LINK.MISSION).catch(console.warn)}
      >
        <Image source={helpIcon} style={styles.help} />
      </TrackedButton>
    </View>
  );
}

/**
 * Both buttons are 44 by 44 whatever their icon. With the row's padding of 13, the cross of 30
 * starts 20 from the edge and the help icon of 24 ends 23 from it.
 */
const styles = StyleSheet.create({
  row: {
    width: '100%',
    height: 132,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 13,
  },
  button: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  close: { width: 30, height: 30 },
  help: { width: 24, height: 24 },
});
