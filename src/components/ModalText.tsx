import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type TextStyle } from 'react-native';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { useDialogTextWidth } from './DialogCard';
import { EvenText } from './EvenText';

type Props = {
  children?: ReactNode;
  content?: string;
  customStyles?: StyleProp<TextStyle>;
  /** Makes the text a link. Such a press is not recorded. */
  onPress?: () => void;
};

/** A paragraph of a dialog. Placed inside another one it runs on in the same paragraph. */
export function ModalText({ children, content = '', customStyles, onPress }: Props) {
  return (
    <EvenText
      width={useDialogTextWidth()}
      style={[styles.text, customStyles]}
      {...(onPress && { onPress: () => onPress(), accessibilityRole: 'link' as const })}
    >
      {children ?? content}
    </EvenText>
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
