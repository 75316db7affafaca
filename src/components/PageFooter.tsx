/*
 * Stacks its children in a white bar with a shadow, with the page's side margins.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Colors } from '@/styles/colors';
import { Shadows } from '@/styles/shadows';
import { SIDE_MARGIN } from '@/styles/space';
import { HOME_BAR_HEIGHT } from './ScreenHeader';

/** The buttons below a page. They stay in sight while it scrolls. */
export const PageFooter = ({ children }: { children: ReactNode }) => <View style={styles.footer}>{children}</View>;

/**
 * The bottom padding is the larger of the two, not their sum: a home bar of 34 gives 34, and none
 * gives 24.
 */
const styles = StyleSheet.create({
  footer: {
    gap: 12,
    paddingHorizontal: SIDE_MARGIN,
    paddingTop: 16,
    paddingBottom: Math.max(24, HOME_BAR_HEIGHT),
    backgroundColor: Colors.WHITE,
    ...Shadows.AT_BOTTOM,
  },
});
