/*
 * Draws one entry of the history as a single button: picture, title, amount and time, with room
 * for more content below. Whether it is paid sets the colour of all its texts and of the arrow.
 * Being pressable and showing the arrow are set separately, so a disabled row keeps its arrow
 * unless told otherwise.
 */
import type { ReactNode } from 'react';
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { Colors } from '@/styles/colors';
import blackArrow from '@/styles/images/icon_arrow_right_black.png';
import orangeArrow from '@/styles/images/icon_arrow_right_orange.png';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';

/**
 * Exported apart from the rest, so that a component around the row can take these two and pass
 * them on.
 */
export type HistoryRowProps = {
  disabled?: boolean;
  showRightArrowIcon?: boolean;
};

type Props = HistoryRowProps & {
  /** Of the button. */
  id: string;
  picture: ImageSourcePropType;
  title: string;
  /**
   * Shown as given, so the caller formats it.
   */
  time: string;
  /** Dollars. */
  amount: number | undefined;
  isPaid: boolean;
  onPress: () => void;
  /** Below the row, inside the button. */
  children?: ReactNode;
};

/**
 * Text colour and arrow are kept in pairs, because the arrow is an image with a colour of its own.
 */
const LOOKS = {
  paid: { color: Colors.BLACK, arrow: blackArrow },
  unpaid: { color: Colors.ORANGE, arrow: orangeArrow },
};

/** A ride or a fine, with what it cost. */
export function HistoryRow({
  id,
  picture,
  title,
  time,
  amount,
  isPaid,
  onPress,
  disabled = false,
  showRightArrowIcon = true,
  children,
}: Props) {
  const { color, arrow } = LOOKS[isPaid ? 'paid' : 'unpaid'];
  return (
    <TrackedButton id={id} disabled={disabled} hitSlop={0} style={styles.band} onPress={onPress}>
      <View style={styles.row}>
        <Image source={picture} style={styles.picture} />
        <View style={styles.texts}>
          <View style={styles.headline}>
            <Text style={[styles.title, styles.what, { color }]}>{title}</Text>
            <Text style={[styles.title, { color }]}>{`$${amount}`}</Text>
            {showRightArrowIcon && <Image source={arrow} style={styles.arrow} />}
          </View>
          {/* On narrow phones an unpaid ride needs the whole width. */}
          <Text style={[styles.time, { color }]}>{time}</Text>
        </View>
      </View>
      {children}
    </TrackedButton>
  );
}

/**
 * `what` lets the title take the free width, which pushes the amount and the arrow to the right
 * edge.
 */
const styles = StyleSheet.create({
  band: { gap: 8, paddingHorizontal: SIDE_MARGIN, paddingVertical: 12, backgroundColor: Colors.WHITE },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  picture: { width: 58, height: 58, resizeMode: 'contain' },
  texts: { flex: 1, gap: 4 },
  headline: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { ...Typography.text, fontWeight: '700' },
  what: { flex: 1 },
  time: { ...Typography.caption1 },
  arrow: { width: 16, height: 16, resizeMode: 'contain' },
});
