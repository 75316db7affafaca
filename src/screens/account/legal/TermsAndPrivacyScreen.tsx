/*
 * Shows one legal text as a whole screen, with the date it took effect above it. The route's name
 * picks the kind, useLegalText fetches it, and the checks on the result run in order: not loaded,
 * loaded but empty, then the text itself.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { LoadFailed } from '@/components/LoadFailed';
import { useLegalText } from '@/components/legal/useLegalText';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { NoData } from '@/components/NoData';
import { Text } from '@/components/Text';
import { ScreenNames } from '@/constants/screenNames';
import type { ScreenProps } from '@/navigation/screenParams';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';

/**
 * Merges both routes into the shared parameter list, which is what lets ScreenProps accept their
 * names below.
 */
declare module '@/navigation/screenParams' {
  interface ScreenParams {
    TERMS_SCREEN: NoParams;
    PRIVACY_SCREEN: NoParams;
  }
}

/** Registered twice: the route's name says which of the texts. */
export function TermsAndPrivacyScreen({ route }: ScreenProps<'TERMS_SCREEN' | 'PRIVACY_SCREEN'>) {
  const kind = route.name === ScreenNames.TERMS_SCREEN ? 'terms' : 'privacies';
  const { isLoaded, text, isError, isLoading, refetch } = useLegalText(kind);
  useLoadingWhile(isLoading);

  // Before loading ends the page stays blank, with a retry button once an error is known.
  if (!isLoaded) return <View style={styles.page}>{isError && <LoadFailed onRetry={refetch} />}</View>;
  if (!text) return <NoData />;
  // The date is cut from the stored string, with no shift to local time.
  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      <Text style={styles.date}>{`於${text.createdAt.split('T')[0]} 生效`}</Text>
      <Text selectable style={styles.text}>
        {text.content}
      </Text>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.WHITE },
  content: { padding: 20, paddingBottom: 48 },
  date: { ...Typography.caption1, color: Colors.TEXT_GRAY_1, textAlign: 'center', marginBottom: 16 },
  text: { ...Typography.text, color: Colors.TEXT_BLACK },
});
