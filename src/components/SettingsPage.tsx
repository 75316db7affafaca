import { type ReactNode, useLayoutEffect } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import type { ScreenHeaderOptions } from '@/navigation/headerOptions';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import { CustomKeyboardAvoidingView } from './CustomKeyboardAvoidingView';
import { PageFooter } from './PageFooter';
import { getScreenHeader, HEADER_HEIGHT, HEADER_MARGIN_TOP, HOME_BAR_HEIGHT } from './ScreenHeader';

/** The header of settings pages, for screens that bring their own. */
export function useSettingsHeader(options: ScreenHeaderOptions) {
  const { setOptions } = useAppNavigation();
  // biome-ignore lint/correctness/useExhaustiveDependencies: set once; a header made anew would lose its state
  useLayoutEffect(() => {
    setOptions({
      header: getScreenHeader({ shadowShown: false, dividerShown: true, ...options }),
      headerShown: true,
    });
  }, []);
}

type Props = { children: ReactNode /** Stays in sight below the page, also above the keyboard. */; footer?: ReactNode };

export function SettingsPage({ children, footer }: Props) {
  return (
    <CustomKeyboardAvoidingView style={styles.page} keyboardVerticalOffset={HEADER_HEIGHT + HEADER_MARGIN_TOP}>
      <ScrollView style={styles.scroll} contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
        {children}
      </ScrollView>
      {footer && <PageFooter>{footer}</PageFooter>}
    </CustomKeyboardAvoidingView>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.LIGHT_GRAY_8 },
  scroll: { flex: 1 },
  content: { paddingTop: 16, paddingBottom: 40 + HOME_BAR_HEIGHT },
});
