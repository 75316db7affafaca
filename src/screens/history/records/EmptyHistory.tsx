/*
 * Fills an empty history page with a notice and, if given, a link to another screen.
 */
import { StyleSheet } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { PageNotice } from '@/components/PageNotice';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import type { ScreenName } from '@/constants/screenNames';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';

/**
 * The link is optional as a whole, so text, screen and handler come together. `screen` only goes
 * into the button's id; the way there is up to `onPress`.
 */
type Props = { texts: string[]; link?: { text: string; screen: ScreenName; onPress: () => void } };

/** The rider has no such records yet, and where they come from. */
export const EmptyHistory = ({ texts, link }: Props) => (
  <PageNotice text={texts}>
    {link && (
      <TrackedButton id={BUTTON_ID.MAIN.GO_TO(link.screen)} hitSlop={12} onPress={link.onPress}>
        <Text style={styles.link}>{link.text}</Text>
      </TrackedButton>
    )}
  </PageNotice>
);

const styles = StyleSheet.create({
  link: {
    ...Typography.text,
    color: Colors.DARK_GREEN,
    fontWeight: '700',
    textDecorationLine: 'underline',
  },
});
