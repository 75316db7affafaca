import { Image, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import type { ScreenName } from '@/constants/screenNames';
import { Colors } from '@/styles/colors';
import dinosaur from '@/styles/images/illustration_tobrin_3x.png';
import { Typography } from '@/styles/typography';

type Props = { texts: string[]; link?: { text: string; screen: ScreenName; onPress: () => void } };

/** The rider has no such records yet, and where they come from. */
export const EmptyHistory = ({ texts, link }: Props) => (
  <View style={styles.empty}>
    <Image source={dinosaur} style={styles.dinosaur} />
    {texts.map((text) => (
      <Text key={text} style={styles.text}>
        {text}
      </Text>
    ))}
    {link && (
      <TrackedButton id={BUTTON_ID.MAIN.GO_TO(link.screen)} hitSlop={12} onPress={link.onPress}>
        <Text style={styles.link}>{link.text}</Text>
      </TrackedButton>
    )}
  </View>
);

const styles = StyleSheet.create({
  empty: { alignItems: 'center', paddingTop: 32, gap: 4 },
  dinosaur: { width: 98, height: 83, marginBottom: 12 },
  text: { ...Typography.text, color: Colors.TEXT_GRAY_1 },
  link: {
    ...Typography.text,
    color: Colors.DARK_GREEN,
    fontWeight: '700',
    textDecorationLine: 'underline',
    marginTop: 12,
  },
});
