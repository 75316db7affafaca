import { StyleSheet } from 'react-native';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { BUTTON_ID } from './buttonId';
import { Text } from './Text';
import { TrackedButton } from './TrackedButton';

/** Below a list that grows. A list shorter than the window can't be scrolled: there the rider presses. */
export function ListFoot({ isWhole, onShowMore }: { isWhole: boolean; onShowMore: () => void }) {
  if (isWhole) return <Text style={styles.foot}>到達最後一筆記錄</Text>;
  return (
    <TrackedButton id={BUTTON_ID.MAIN.DISPLAY('more')} onPress={onShowMore}>
      <Text style={styles.foot}>滑動查看更多</Text>
    </TrackedButton>
  );
}

const styles = StyleSheet.create({
  foot: { ...Typography.caption1, color: Colors.TEXT_GRAY_1, textAlign: 'center', paddingVertical: 12 },
});
