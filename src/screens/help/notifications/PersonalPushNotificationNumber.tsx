/*
 * Draws the badge number from useAppIconBadgeNumber on a small coloured disc. Zero is drawn like
 * any other number.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '@/components/Text';
import { Colors } from '@/styles/colors';
import { useAppIconBadgeNumber } from './unreadNotifications';

export function PersonalPushNotificationNumber() {
  const count = useAppIconBadgeNumber();
  // Grouped as one accessible element, so a screen reader says the whole phrase and not a bare
  // number.
  return (
    <View style={styles.circle} accessible accessibilityLabel={`${count} 則未讀通知`}>
      <Text style={styles.count}>{count}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  // As wide as a long number needs.
  circle: {
    minWidth: 16,
    height: 16,
    paddingHorizontal: 2,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    backgroundColor: Colors.LIGHT_ORANGE,
  },
  count: { fontSize: 11, lineHeight: 16, color: Colors.WHITE, fontWeight: '700' },
});
