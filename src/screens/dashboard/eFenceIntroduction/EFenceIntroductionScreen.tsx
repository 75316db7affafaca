/*
 * Shows the explanation of the electronic fences as one scrolling page, with a button at the end
 * that goes back. The words and icons come from the document class, so a new kind of area needs an
 * entry there and no change here. The file also registers the screen's parameters with the
 * navigation types.
 */
import { Image, ScrollView, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { PrimaryButton } from '@/components/PrimaryButton';
import { HOME_BAR_HEIGHT } from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import type { NoParams } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { EFenceIntroductionDocument } from './EFenceIntroductionDocument';

/**
 * Merges with the ScreenParams interface declared in that module, which lets each screen add its
 * own entry beside its code. It adds types only and leaves nothing at run time.
 */
declare module '@/navigation/screenParams' {
  interface ScreenParams {
    E_FENCE_INTRODUCTION_SCREEN: NoParams;
  }
}

/** What areas with rules of their own do to a machine. */
export function EFenceIntroductionScreen() {
  const { goBack } = useAppNavigation();
  // Read again on each render, which costs little: the content is constant and needs no state.
  const { title, introduction, specificEFences } = new EFenceIntroductionDocument().content;
  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
      <Text style={styles.text}>{introduction}</Text>
      {specificEFences.map((zone) => (
        <View key={zone.title} style={styles.zone}>
          <Image source={zone.icon} style={styles.icon} />
          <View style={styles.texts}>
            <Text style={styles.zoneTitle}>{zone.title}</Text>
            <Text style={styles.caption}>{zone.introduction}</Text>
          </View>
        </View>
      ))}
      <TrackedButton
        render={PrimaryButton}
        id={BUTTON_ID.MAIN.GO_BACK}
        title="完成"
        width="100%"
        customStyles={styles.button}
        onPress={goBack}
      />
    </ScrollView>
  );
}

/**
 * The texts take the width that the 72 wide icon and the gap of 16 leave, so long introductions
 * wrap beside the picture instead of running off the page. The bottom padding keeps the last
 * button clear of the home bar.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.WHITE },
  content: { paddingHorizontal: SIDE_MARGIN, paddingTop: 12, paddingBottom: HOME_BAR_HEIGHT },
  title: { ...Typography.headline, color: Colors.PRIMARY_2, fontWeight: '700' },
  text: { ...Typography.text, marginTop: 8, color: Colors.TEXT_BLACK },
  zone: { flexDirection: 'row', alignItems: 'center', gap: 16, marginTop: 16 },
  icon: { width: 72, height: 72 },
  texts: { flex: 1, gap: 4 },
  zoneTitle: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '500' },
  caption: { ...Typography.caption1, color: Colors.TEXT_BLACK },
  button: { marginVertical: 20 },
});
