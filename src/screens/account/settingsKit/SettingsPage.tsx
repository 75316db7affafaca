/*
 * Gives settings pages their frame: a scrolling body, an optional footer beneath it, and room for
 * the keyboard. The header is a separate matter: the hook puts it into the navigation options, and
 * SettingsPage doesn't call that hook itself.
 */
import { type ReactNode, useLayoutEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { CustomKeyboardAvoidingView } from '@/components/CustomKeyboardAvoidingView';
import { getScreenHeader, HEADER_HEIGHT, HEADER_MARGIN_TOP } from '@/components/ScreenHeader';
import type { ScreenHeaderOptions } from '@/navigation/headerOptions';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';

/** The header of settings pages, for screens that bring their own. */
export function useSettingsHeader(options: ScreenHeaderOptions) {
  const { setOptions } = useAppNavigation();
  // biome-ignore lint/correctness/useExhaustiveDependencies: set once; a header made anew would lose its state
  useLayoutEffect(() => {
    // The caller's options come last and so override the shadow and divider defaults. As this runs
    // once, a title or goBack passed in a later render is ignored; a goBack that reads changing
    // values would keep seeing the first ones. Being a layout effect, it runs before the browser
    // paints.
    setOptions({
      header: getScreenHeader({ shadowShown: false, dividerShown: true, ...options }),
      headerShown: true,
    });
  }, []);
}

type Props = { children: ReactNode /** Stays in sight below the page, also above the keyboard. */; footer?: ReactNode };

export function SettingsPage({ children, footer }: Props) {
  // The offset accounts for the header above this view. With "handled", a tap on a button works
  // while the keyboard is open, where the default would use up that tap to close the keyboard.
  return (
    <CustomKeyboardAvoidingView style={styles.page} keyboardVerticalOffset={HEADER_HEIGHT + HEADER_MARGIN_TOP}>
      <ScrollView style={styles.scroll} contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
        {children}
      </ScrollView>
      {footer && <View style={styles.footer}>{footer}</View>}
    </CustomKeyboardAvoidingView>
  );
}

/**
 * The scroll area takes all the height that is left, which holds the footer at the bottom even
 * when the content is short.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.LIGHT_GRAY_8 },
  scroll: { flex: 1 },
  content: { paddingTop: 16, paddingBottom: 40 },
  footer: {
    paddingHorizontal: 20,
    paddingTop: 12,
    paddingBottom: 24,
    backgroundColor: Colors.WHITE,
    borderTopWidth: 1,
    borderTopColor: Colors.LIGHT_GRAY,
  },
});
