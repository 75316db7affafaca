/*
 * Offers the two kinds of notification as a segmented control and passes the chosen key to its
 * parent, which holds the state.
 */
import { StyleSheet, View } from 'react-native';
import { SegmentedControl } from './SegmentedControl';

/**
 * Each key equals its value. The type below is made from the keys but used for the values, so the
 * two must stay the same.
 */
export const NOTIFICATION_TAB_TYPE = {
  ANNOUNCEMENT: 'ANNOUNCEMENT',
  PERSONAL_PUSH_NOTIFICATION: 'PERSONAL_PUSH_NOTIFICATION',
} as const;

export type NotificationTab = keyof typeof NOTIFICATION_TAB_TYPE;

/**
 * Sets the order on screen, personal first.
 */
const OPTIONS = [
  { key: NOTIFICATION_TAB_TYPE.PERSONAL_PUSH_NOTIFICATION, label: '個人通知' },
  { key: NOTIFICATION_TAB_TYPE.ANNOUNCEMENT, label: '系統公告' },
];

/**
 * Without an active tab, neither option is marked.
 */
type Props = { activeTabName?: NotificationTab; setActiveTabName: (tab: NotificationTab) => void };

export const NotificationTypeTab = ({ activeTabName, setActiveTabName }: Props) => (
  <View style={styles.band}>
    <SegmentedControl options={OPTIONS} value={activeTabName} onChange={setActiveTabName} />
  </View>
);

const styles = StyleSheet.create({ band: { width: '100%', alignItems: 'center', paddingVertical: 20 } });
