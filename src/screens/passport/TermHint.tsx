import { type StyleProp, StyleSheet, type TextStyle } from 'react-native';
import { EvenText } from '@/components/EvenText';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';

type Props = { text: string; buttonId: string; onPress: () => void; customStyles?: StyleProp<TextStyle> };

/** What riders are insured for, and the way to the terms: the whole text, since a link in a line is too low for a finger. */
export const TermHint = ({ text, buttonId, onPress, customStyles }: Props) => (
  <TrackedButton
    render={EvenText}
    id={buttonId}
    accessibilityRole="link"
    style={[styles.hint, customStyles]}
    onPress={onPress}
  >
    {text}
    <Text style={styles.link}>服務條款</Text>
  </TrackedButton>
);

const styles = StyleSheet.create({
  hint: { ...Typography.caption1, width: '78%', color: Colors.TEXT_BLACK, textAlign: 'center', alignSelf: 'center' },
  link: { color: Colors.PRIMARY_2, fontWeight: '500', textDecorationLine: 'underline' },
});
