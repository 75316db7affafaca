/*
 * Draws the top bar of the jobs screen, with a back arrow, the logo and the title. Leaving by the
 * arrow goes to the dashboard and resets the filter that the screen's parts share through a store.
 */
import { Image, StyleSheet, View } from 'react-native';
import { BackArrow } from '@/components/BackArrow';
import { HEADER_HEIGHT } from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import { ScreenNames } from '@/constants/screenNames';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useJobFilterStore } from '@/stores/useJobFilterStore';
import { Colors } from '@/styles/colors';
import logo from '@/styles/images/Jobs/logo_small.png';
import { Typography } from '@/styles/typography';

export function JobsHeader() {
  const { replace } = useAppNavigation();
  // The dashboard takes this screen's place instead of being put on top of it. The filter is read
  // through getState at the moment of leaving, so the header doesn't subscribe to it.
  const leave = () => {
    replace(ScreenNames.DASHBOARD_SCREEN);
    // In place: the next visit begins afresh, and this one has no more to show.
    useJobFilterStore.getState().jobFilter.resetFilteredConditions();
  };
  // The empty view at the end is as wide as the one around the arrow, which keeps the title in the
  // middle of the whole bar.
  return (
    <View style={styles.row}>
      <View style={styles.side}>
        <BackArrow onPress={leave} />
      </View>
      <View style={styles.middle}>
        <Image source={logo} style={styles.logo} />
        <Text role="heading" style={styles.title}>
          找工作
        </Text>
      </View>
      <View style={styles.side} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { height: HEADER_HEIGHT, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 13 },
  side: { width: 44 },
  middle: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8 },
  logo: { width: 83.25, height: 30 },
  title: { ...Typography.title2, color: Colors.PRIMARY_2, fontWeight: '700' },
});
