import { Children, type ReactNode } from 'react';
import { type StyleProp, StyleSheet, type TextStyle } from 'react-native';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { useDialogTextWidth } from './DialogCard';
import { evenLines } from './evenLines';
import { Text } from './Text';

type Props = {
  children?: ReactNode;
  content?: string;
  customStyles?: StyleProp<TextStyle>;
  /** Makes the text a link. Such a press is not recorded. */
  onPress?: () => void;
};

const textIn = (children: ReactNode) =>
  Children.toArray(children)
    .filter((child) => typeof child === 'string')
    .join('');

/** A paragraph of a dialog. Placed inside another one it runs on in the same paragraph. */
export function ModalText({ children, content = '', customStyles, onPress }: Props) {
  const { fontSize = Typography.body.fontSize } = StyleSheet.flatten(customStyles) ?? {};
  const lines = evenLines(children ? textIn(children) : content, useDialogTextWidth() / fontSize);
  return (
    <Text
      style={[styles.text, lines, customStyles]}
      {...(onPress && { onPress: () => onPress(), accessibilityRole: 'link' as const })}
    >
      {children ?? content}
    </Text>
  );
}

const styles = StyleSheet.create({
  text: {
    ...Typography.body,
    color: Colors.PRIMARY_2,
    textAlign: 'center',
    marginBottom: 20,
  },
});
