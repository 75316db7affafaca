/*
 * Puts a switch above two lists and shows the one chosen. The choice lives here as state: the tab
 * bar gets it with its setter, and the area below picks the list by it.
 */
import { useLayoutEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { getScreenHeader } from '@/components/ScreenHeader';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import closeIcon from '@/styles/images/icon_30px_close_3x.png';
import { AnnouncementList } from '../announcements/AnnouncementList';
import { NOTIFICATION_TAB_TYPE, type NotificationTab, NotificationTypeTab } from './NotificationTypeTab';
import { PersonalPushNotificationList } from './PersonalPushNotificationList';

const { PERSONAL_PUSH_NOTIFICATION } = NOTIFICATION_TAB_TYPE;
/**
 * Built once, outside the component, so renders don't make a new header.
 */
const header = getScreenHeader({
  title: '通知中心',
  goBackIconSource: closeIcon,
  shadowShown: false,
  dividerShown: true,
});

/** What concerns the rider, and what concerns everybody around. */
export function NotificationScreen() {
  const { setOptions } = useAppNavigation();
  // The screen opens on the personal notifications.
  const [tab, setTab] = useState<NotificationTab>(PERSONAL_PUSH_NOTIFICATION);

  // biome-ignore lint/correctness/useExhaustiveDependencies: once: the header never changes
  useLayoutEffect(() => {
    // A layout effect runs before the screen is painted, so the rider doesn't first see it without
    // this header.
    setOptions({ header, headerShown: true });
  }, []);

  // One list is mounted at a time. Changing tabs unmounts the other, and its own state, such as
  // how far it was scrolled, goes with it.
  return (
    <View style={styles.page}>
      <NotificationTypeTab activeTabName={tab} setActiveTabName={setTab} />
      <View style={styles.list}>
        {tab === PERSONAL_PUSH_NOTIFICATION ? <PersonalPushNotificationList /> : <AnnouncementList />}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.WHITE },
  list: { flex: 1 },
});
