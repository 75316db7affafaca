import { Children, type ReactNode } from 'react';
import { StyleSheet, type TextProps } from 'react-native';
import { withWholeFigures, withWordEnds } from '@/platform/words';
import { Typography } from '@/styles/typography';
import { evenLines, isBrokenByClause } from './evenLines';
import { Text } from './Text';

type Props = TextProps & {
  children: ReactNode;
  /** What a line has. Without it lines end at any word, not only between clauses. */
  width?: number;
};

/** A text whose lines are of like length and tear no word apart. */
export function EvenText({ width = 0, style, children, ...props }: Props) {
  const { fontSize = Typography.body.fontSize } = StyleSheet.flatten(style) ?? {};
  const parts = Children.toArray(children);
  const text = parts.filter((part) => typeof part === 'string').join('');
  // How long a link within the sentence is, nobody here can tell.
  const isWhole = parts.every((part) => typeof part === 'string');
  const withLineEnds = isWhole && isBrokenByClause(text, width / fontSize) ? withWholeFigures : withWordEnds;
  const shown = parts.map((part) => (typeof part === 'string' ? withLineEnds(part) : part));
  return (
    <Text style={[evenLines(text), style]} {...props}>
      {shown.length === 1 ? shown[0] : shown}
    </Text>
  );
}
