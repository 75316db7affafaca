/*
 * Shows a bar with the title of the first announcement and, if personal notifications are unread,
 * their number at its corner. A press leads to the notification screen, not to the announcement
 * whose title is shown.
 */
import { Image, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import type { AnnouncementRecord } from '@/models/records/announcement';
import type { AppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import dinosaur from '@/styles/images/Announcement/announcement_dinosaur.png';
import { Shadows } from '@/styles/shadows';
import { Typography } from '@/styles/typography';
import { PersonalPushNotificationNumber } from '../notifications/PersonalPushNotificationNumber';
import { useHasUnreadPersonalPushNotifications } from '../notifications/unreadNotifications';

const SCREEN = ScreenNames.NOTIFICATION_SCREEN;

/**
 * The first entry is taken for the newest without a look at dates, so the order is up to the
 * caller.
 */
type Props = { navigation: AppNavigation; announcements?: readonly Pick<AnnouncementRecord, 'title'>[] };

/** The newest announcement on the map, and how many notifications wait behind it. */
export function TopAnnouncement({ navigation, announcements: [newest] = [] }: Props) {
  // Called before the return below, because hooks must run in each render.
  const hasUnread = useHasUnreadPersonalPushNotifications();
  // An empty or missing list hides the number as well, even if something is unread.
  if (!newest) return null;
  return (
    <View style={styles.bar}>
      <Image source={dinosaur} style={styles.icon} />
      <TrackedButton id={BUTTON_ID.MAIN.GO_TO(SCREEN)} style={styles.button} onPress={() => navigation.push(SCREEN)}>
        <Text numberOfLines={1} style={styles.title}>
          {newest.title}
        </Text>
      </TrackedButton>
      {hasUnread && (
        <View style={styles.number} pointerEvents="none">
          <PersonalPushNotificationNumber />
        </View>
      )}
    </View>
  );
}

/**
 * The number hangs 3 points over the upper right corner, and the icon, 40 high in a bar of 36,
 * stands out by 2 above and below. Both would be cut if the bar clipped its content.
 */
const styles = StyleSheet.create({
  bar: {
    width: '90%',
    height: 36,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    marginTop: 8,
    paddingHorizontal: 12,
    borderRadius: 10,
    backgroundColor: Colors.WHITE,
    ...Shadows.ON_MAP,
  },
  icon: { width: 40, height: 40, resizeMode: 'contain' },
  button: { flex: 1, height: '100%', justifyContent: 'center' },
  title: { ...Typography.caption1, color: Colors.TEXT_BLACK, fontWeight: '500' },
  number: { position: 'absolute', top: -3, right: -3 },
});
