import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Colors } from '@/styles/colors';
import { HOME_BAR_HEIGHT } from './ScreenHeader';

/** The buttons below a page. They stay in sight while it scrolls. */
export const PageFooter = ({ children }: { children: ReactNode }) => <View style={styles.footer}>{children}</View>;

const styles = StyleSheet.create({
  footer: {
    gap: 12,
    paddingHorizontal: 20,
    paddingTop: 16,
    paddingBottom: Math.max(24, HOME_BAR_HEIGHT),
    backgroundColor: Colors.WHITE,
    boxShadow: `0px -4px 10px ${Colors.PRIMARY_2_OPACITY30}`,
  },
});
