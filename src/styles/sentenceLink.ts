import { StyleSheet } from 'react-native';
import { Colors } from './colors';

/** A link within a sentence, with as much room for a finger as its neighbours leave. */
export const sentenceLink = StyleSheet.create({
  /** On phones the room is that of the line. */
  sentence: { lineHeight: 30 },
  /** In browsers the lines don't count; there a padding adds room without moving anything. */
  link: { paddingVertical: 7, color: Colors.DARK_GREEN, fontWeight: '500', textDecorationLine: 'underline' },
});
