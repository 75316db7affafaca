/*
 * Checks how much of the window's height the hook leaves to the app, with insets handed to the
 * provider instead of measured.
 */
import { renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Dimensions, Platform } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { useWindowDimensions } from './window';

const insets = { top: 30, bottom: 48, left: 0, right: 0 };
const wrapper = ({ children }: { children: ReactNode }) => (
  <SafeAreaProvider initialMetrics={{ frame: { x: 0, y: 0, width: 0, height: 0 }, insets }}>
    {children}
  </SafeAreaProvider>
);

// Android loses both insets, 30 + 48 = 78; iOS keeps the whole height although the insets are the
// same.
test.each([
  ['android', 78],
  ['ios', 0],
] as const)('on %s the app leaves %d points of the window to the system', (os, bars) => {
  jest.replaceProperty(Platform, 'OS', os);
  const { result } = renderHook(useWindowDimensions, { wrapper });
  expect(result.current.height).toBe(Dimensions.get('window').height - bars);
});
