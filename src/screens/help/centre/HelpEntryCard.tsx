/*
 * Draws a card with one row per entry, each a button with a picture and two lines of text that
 * opens the entry's screen. The rows come out in the order given, and the card leaves out none of
 * them.
 */
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Card } from '@/components/Card';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import type { PlainScreenName } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';

/**
 * What one row needs. The screen is also the row's React key and part of its button's id, so a
 * card must not list the same screen twice.
 */
export type HelpEntry = {
  screen: PlainScreenName;
  title: string;
  subtitle: string;
  picture: ImageSourcePropType;
  /**
   * The card doesn't look at this. Whoever passes the entries has to filter them first.
   */
  isForRidersOnly?: true;
};

/** Ways to help that belong together. */
export function HelpEntryCard({ entries }: { entries: readonly HelpEntry[] }) {
  // Called with the name alone, which is why an entry's screen has to be a PlainScreenName.
  const { navigate } = useAppNavigation();
  return (
    <Card style={styles.card}>
      {entries.map(({ screen, title, subtitle, picture }, index) => (
        <TrackedButton
          key={screen}
          id={BUTTON_ID.MAIN.GO_TO(screen)}
          hitSlop={0}
          style={[styles.entry, index > 0 && styles.divider]}
          onPress={() => navigate(screen)}
        >
          <Image source={picture} style={styles.picture} />
          <View style={styles.texts}>
            <Text style={styles.title}>{title}</Text>
            <Text style={styles.subtitle}>{subtitle}</Text>
          </View>
        </TrackedButton>
      ))}
    </Card>
  );
}

/**
 * Gap and vertical padding of the card are zero, so the rows' own padding sets the distances and
 * the divider, drawn from the second row on, sits right between two rows.
 */
const styles = StyleSheet.create({
  card: { gap: 0, paddingVertical: 0 },
  entry: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 14 },
  divider: { borderTopWidth: 1, borderTopColor: Colors.LIGHT_GRAY },
  picture: { width: 58, height: 58 },
  texts: { flex: 1, gap: 2 },
  title: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '700' },
  subtitle: { ...Typography.caption1, color: Colors.TEXT_GRAY_1 },
});
