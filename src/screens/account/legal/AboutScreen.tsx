/*
 * Shows the version of the app and two rows that open the terms and the privacy statement in
 * bottom sheets. Each call of useBottomSheet yields a pair: handleOpen goes to a row, and the
 * BottomSheet element goes into the Portal, so a further text needs both halves placed.
 */
import { Portal } from '@gorhom/portal';
import { StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Privacies, Terms } from '@/components/legal/LegalTextSheets';
import { SettingsPage, useSettingsHeader } from '@/components/SettingsPage';
import { SettingsRow } from '@/components/SettingsRow';
import { SettingsSection } from '@/components/SettingsSection';
import { Text } from '@/components/Text';
import { useBottomSheet } from '@/components/useBottomSheet';
import { useBundleVersion, useCurrentAppVersion } from '@/hooks/queries/userQueryHooks';
import { useWindowDimensions } from '@/platform/window';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';

export function AboutScreen() {
  // The empty default keeps the word "undefined" off the screen until the query has data.
  const { data: version = '' } = useCurrentAppVersion();
  // With version 2.1.0 and label 7 the line reads 2.1.0（7）; a missing or empty label leaves the
  // version alone, without brackets.
  const { data: bundle } = useBundleVersion();
  const { height } = useWindowDimensions();
  // One stop, 50 short of the window's height: 750 in a window of 800. It is worked out on render,
  // so it follows a resized window.
  const bottomSheetProps = { snapPoints: [height - 50] };
  const terms = useBottomSheet({ render: Terms, bottomSheetProps });
  const privacy = useBottomSheet({ render: Privacies, bottomSheetProps });
  useSettingsHeader({ title: '關於' });

  return (
    <View style={styles.screen}>
      <SettingsPage>
        <SettingsSection>
          <View style={styles.version}>
            <Text style={styles.caption}>App 版本資訊</Text>
            <Text style={styles.text}>{bundle?.label ? `${version}（${bundle.label}）` : version}</Text>
          </View>
        </SettingsSection>
        <SettingsSection title="關於 ravo">
          <SettingsRow label="服務條款" arrow="right" id={BUTTON_ID.MAIN.OPEN('terms')} onPress={terms.handleOpen} />
          <SettingsRow
            label="隱私權聲明"
            arrow="right"
            id={BUTTON_ID.MAIN.OPEN('privacy')}
            onPress={privacy.handleOpen}
          />
        </SettingsSection>
      </SettingsPage>
      {/* At the root: they have a title of their own, which the page's header would stand above. */}
      <Portal>
        {terms.BottomSheet}
        {privacy.BottomSheet}
      </Portal>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  version: { padding: 20, gap: 4, backgroundColor: Colors.WHITE },
  caption: { ...Typography.caption1, color: Colors.TEXT_GRAY_1 },
  text: { ...Typography.text, color: Colors.TEXT_BLACK },
});
