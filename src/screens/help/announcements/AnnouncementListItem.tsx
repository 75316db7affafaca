/*
 * Draws one row of the announcement list: the title, and below it the subtitle of its type and the
 * day it started. A press hands on only the id, by which the announcement's screen looks up the
 * rest.
 */
import { StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import type { Announcement } from '@/hooks/queries/notices';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { DateClass } from '@/utils/date';
import { announcementTypeSubTitleMap } from './announcementTypes';

const SCREEN = ScreenNames.ANNOUNCEMENT_SCREEN;

/**
 * Narrowed to the four fields that are used, so a caller needs no whole announcement.
 */
type Props = { announcement: Pick<Announcement, 'id' | 'title' | 'announcementType' | 'startAt'> };

export function AnnouncementListItem({ announcement: { id, title, announcementType, startAt } }: Props) {
  // Read from the navigation around it, so this row can't be used in a modal as it is; the modal's
  // row is handed its push instead.
  const { push } = useAppNavigation();
  return (
    <TrackedButton
      id={BUTTON_ID.MAIN.GO_TO(`${SCREEN}_${id}`)}
      hitSlop={0}
      style={styles.row}
      onPress={() => push(SCREEN, { id })}
    >
      <Text numberOfLines={1} style={styles.title}>
        {title}
      </Text>
      <View style={styles.line}>
        <Text numberOfLines={1} style={styles.subTitle}>
          {announcementTypeSubTitleMap[announcementType]}
        </Text>
        <Text style={styles.date}>{new DateClass(startAt).YMD}</Text>
      </View>
    </TrackedButton>
  );
}

/**
 * A long subtitle shrinks and is cut, while the date keeps its width, since only the subtitle has
 * a flexShrink.
 */
const styles = StyleSheet.create({
  row: {
    gap: 5,
    paddingLeft: 40,
    paddingRight: 24,
    paddingVertical: 12,
    borderBottomWidth: 1,
    borderBottomColor: Colors.LIGHT_GRAY,
  },
  title: { ...Typography.caption1, color: Colors.TEXT_BLACK, fontWeight: '500' },
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: 16 },
  subTitle: { ...Typography.caption2, flexShrink: 1, color: Colors.TEXT_GRAY },
  date: { ...Typography.caption2, color: Colors.TEXT_GRAY },
});
