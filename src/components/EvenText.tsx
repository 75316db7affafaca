import { Children, type ReactNode } from 'react';
import { StyleSheet, type TextProps } from 'react-native';
import { withWordEnds } from '@/platform/words';
import { Typography } from '@/styles/typography';
import { evenLines, isBrokenByClause } from './evenLines';
import { Text } from './Text';

type Props = TextProps & { children: ReactNode /** What a line has. */; width: number };

/** A paragraph whose lines are of like length and tear no word apart. */
export function EvenText({ width, style, children, ...props }: Props) {
  const { fontSize = Typography.body.fontSize } = StyleSheet.flatten(style) ?? {};
  const parts = Children.toArray(children);
  const text = parts.filter((part) => typeof part === 'string').join('');
  // How long a link within the sentence is, nobody here can tell.
  const isWhole = parts.every((part) => typeof part === 'string');
  const words = isWhole && isBrokenByClause(text, width / fontSize) ? text : parts.map(wordsIn);
  return (
    <Text style={[evenLines(text), style]} {...props}>
      {words}
    </Text>
  );
}

const wordsIn = (part: ReactNode) => (typeof part === 'string' ? withWordEnds(part) : part);
