/*
 * Draws the tab that opens the jobs screen, and passes along that the rider came from the map. The
 * label is set one character below the other, while a screen reader gets it as one word.
 */
import { Image, StyleSheet } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import icon from '@/styles/images/Jobs/entry.png';
import { Typography } from '@/styles/typography';
import { JobRecordEvent } from './jobRecordEvent';

/**
 * Each character is rendered as its own `Text` in the tab's column, and joined they give the label
 * 找工作. They also serve as React keys, so no character may occur twice.
 */
const SIGNS = ['找', '工', '作'];

/** A tab at the right edge of the dashboard's map. */
export function JobEntryPoint() {
  const { push } = useAppNavigation();
  return (
    <TrackedButton
      id={BUTTON_ID.MAIN.GO_TO(ScreenNames.JOBS_SCREEN)}
      accessibilityLabel={SIGNS.join('')}
      style={styles.tab}
      onPress={() => push(ScreenNames.JOBS_SCREEN, { entryMethod: JobRecordEvent.getEntryMethodTypes().MAP })}
    >
      <Image source={icon} style={styles.icon} />
      {SIGNS.map((sign) => (
        <Text key={sign} style={styles.sign}>
          {sign}
        </Text>
      ))}
    </TrackedButton>
  );
}

/**
 * Placed absolutely, so the tab takes no room in its parent's layout. Only the left corners are
 * rounded, as the right side touches the edge.
 */
const styles = StyleSheet.create({
  tab: {
    position: 'absolute',
    top: 180,
    right: 0,
    alignItems: 'center',
    paddingVertical: 8,
    paddingHorizontal: 6,
    borderTopLeftRadius: 10,
    borderBottomLeftRadius: 10,
    backgroundColor: Colors.PRIMARY_2,
  },
  icon: { width: 24, height: 24 },
  sign: { ...Typography.caption2, color: Colors.WHITE, fontWeight: '700' },
});
