import type { ReactNode } from 'react';
import { Image, StyleSheet, View, type ViewProps } from 'react-native';
import { Colors } from '@/styles/colors';
import arrowImage from '@/styles/images/icon_arrow_right_green.png';
import verified from '@/styles/images/icon_verified.png';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { Text } from './Text';
import { TrackedButton } from './TrackedButton';

/** One picture turned, so that all arrows have one weight. */
const ARROWS = { right: '0deg', down: '90deg', up: '-90deg' };

type Props = Pick<ViewProps, 'role' | 'aria-checked' | 'aria-expanded'> & {
  label: string;
  value?: string | null;
  /** A longer value ends in an ellipsis. 0: as many as it takes. */
  valueLines?: number;
  isVerified?: boolean;
  /** Red, for what can't be taken back. */
  isDanger?: boolean;
  /** Left of the label. */
  mark?: ReactNode;
  /** At the end of the row, for example a switch. */
  control?: ReactNode;
  arrow?: keyof typeof ARROWS;
  id?: string;
  /** Makes the whole row a button. */
  onPress?: () => void;
};

export function SettingsRow({
  label,
  value,
  valueLines = 1,
  isVerified = false,
  isDanger = false,
  mark,
  control,
  arrow,
  id,
  onPress,
  ...accessibility
}: Props) {
  const content = (
    <>
      {mark}
      <Text style={[styles.label, isDanger && styles.danger]}>{label}</Text>
      <Text numberOfLines={valueLines} style={styles.value}>
        {value}
      </Text>
      {isVerified && <Image source={verified} accessibilityLabel="已驗證" style={styles.icon} />}
      {control}
      {arrow && <Image source={arrowImage} style={[styles.icon, { transform: [{ rotate: ARROWS[arrow] }] }]} />}
    </>
  );
  if (!onPress) return <View style={styles.row}>{content}</View>;
  return (
    <TrackedButton id={id} style={styles.row} onPress={onPress} {...accessibility}>
      {content}
    </TrackedButton>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 56,
    paddingHorizontal: SIDE_MARGIN,
    paddingVertical: 8,
    backgroundColor: Colors.WHITE,
  },
  label: { ...Typography.text, color: Colors.TEXT_BLACK, flexShrink: 0 },
  danger: { color: Colors.ALERT },
  value: { ...Typography.caption1, color: Colors.TEXT_GRAY_1, flex: 1, minWidth: 0, textAlign: 'right' },
  icon: { width: 24, height: 24, resizeMode: 'contain' },
});
