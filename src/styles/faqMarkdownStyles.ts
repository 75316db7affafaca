import { StyleSheet } from 'react-native';
import { Colors } from './colors';
import { Typography } from './typography';

/** How the operator's Markdown texts look. */
export const faqMarkdownStyles = StyleSheet.create({
  body: { ...Typography.text, color: Colors.TEXT_BLACK },
  heading1: { ...Typography.title2, marginVertical: 25 },
  heading2: Typography.headline,
  link: { color: Colors.LINK_COLOR },
});
