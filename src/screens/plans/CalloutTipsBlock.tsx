/*
 * Draws a tinted box with a title, a text and, where `goTo` is given, a button beside them. It is
 * hidden unless `isVisible` is true, so a caller can mount it at all times and switch it with one
 * flag.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';

type Props = {
  isVisible?: boolean;
  title?: string;
  content?: string;
  /** Where the button leads, for its id; `onPress` makes the move. Without it there is no button. */
  goTo?: string;
  /**
   * Shown only together with `goTo`: a label alone draws no button.
   */
  buttonText?: string;
  /**
   * Comes after the box's own style, so a width or margin set by the caller wins.
   */
  style?: StyleProp<ViewStyle>;
  onPress?: () => void;
};

/** A hint with one thing to do about it. */
export function CalloutTipsBlock({
  isVisible = false,
  title = '',
  content = '',
  goTo = '',
  buttonText = '',
  style,
  onPress,
}: Props) {
  if (!isVisible) return null;
  return (
    <View style={[styles.box, style]}>
      <View style={styles.texts}>
        <Text style={styles.title}>{title}</Text>
        <Text style={styles.content}>{content}</Text>
      </View>
      {goTo !== '' && (
        <TrackedButton id={BUTTON_ID.MAIN.GO_TO(goTo)} style={styles.button} onPress={onPress}>
          <Text style={styles.buttonText}>{buttonText}</Text>
        </TrackedButton>
      )}
    </View>
  );
}

/**
 * `texts` has flex: 1 and takes the width that the button leaves, so long words wrap inside the
 * row.
 */
const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 14,
    borderRadius: 12,
    backgroundColor: Colors.LIGHT_GREEN_9_OPACITY25,
  },
  texts: { flex: 1, gap: 4 },
  title: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '500' },
  content: { ...Typography.caption1, lineHeight: 18, color: Colors.PRIMARY_2 },
  button: { paddingHorizontal: 12, paddingVertical: 7, borderRadius: 16, backgroundColor: Colors.PRIMARY_2 },
  buttonText: { ...Typography.caption1, color: Colors.WHITE, fontWeight: '500' },
});
