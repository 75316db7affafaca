/*
 * Gives the coin records a page of their own, handing the list its row width and the navigation.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { NoParams } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { RavoCoinRecordList } from './RavoCoinRecordList';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    RAVO_COIN_RECORD_SCREEN: NoParams;
  }
}

export function RavoCoinRecordScreen() {
  // The list centres its rows, so taking off 24 leaves 12 at either side, like the page's vertical
  // padding: a 390 wide window gives rows of 366.
  const { width } = useWindowDimensions();
  const navigation = useAppNavigation();
  return (
    <View style={styles.page}>
      <RavoCoinRecordList width={width - 24} navigation={navigation} />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, paddingVertical: 12 } });
