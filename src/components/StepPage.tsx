import { type ReactNode, useLayoutEffect } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import type { ScreenHeaderOptions } from '@/navigation/headerOptions';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { useLatest } from '@/utils/useLatest';
import { getScreenHeader } from './ScreenHeader';
import { Text } from './Text';

/** A bare header whose way back is the screen's own, and always there. */
export function useStepHeader(goBack: () => void, options: ScreenHeaderOptions = {}) {
  const { setOptions } = useAppNavigation();
  const latest = useLatest(goBack);
  // biome-ignore lint/correctness/useExhaustiveDependencies: set once; a header made anew would lose its state
  useLayoutEffect(() => {
    const header = getScreenHeader({ shadowShown: false, ...options, goBack: () => latest.current() });
    setOptions({ header, headerShown: true });
  }, []);
}

type Props = { title: string; intro?: ReactNode; children: ReactNode };

/** One question on a page: the steps of signing in and of changing what proves the account. */
export function StepPage({ title, intro, children }: Props) {
  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
      {typeof intro === 'string' ? <Text style={styles.intro}>{intro}</Text> : intro}
      {children}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.WHITE },
  content: { paddingHorizontal: SIDE_MARGIN, paddingTop: 16, paddingBottom: 40 },
  title: { ...Typography.title, color: Colors.PRIMARY_2, fontWeight: '700' },
  intro: { ...Typography.text, color: Colors.TEXT_GRAY_1, marginTop: 8 },
});
