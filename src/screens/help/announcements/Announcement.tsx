/*
 * Draws one line of the announcement modal: a slot for the NEW mark, the title cut to one line,
 * and a chevron. A press pushes the announcement's screen with the id and then calls onClose, so
 * that the modal around it can go.
 */
import { Image, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { computeImageScaleHeight } from '@/components/imageSize';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import type { AppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import moreIcon from '@/styles/images/Announcement/icon_more.png';
import { Typography } from '@/styles/typography';

const SCREEN = ScreenNames.ANNOUNCEMENT_SCREEN;

/**
 * The pair gives the picture's proportions, and 8 is the width it is drawn at.
 */
export const Chevron = () => <Image source={moreIcon} style={computeImageScaleHeight({ width: 31, height: 56 }, 8)} />;

type Props = {
  /**
   * The slot keeps its width of 50 when this is false, so the titles of marked and unmarked rows
   * start at the same place.
   */
  isNewest?: boolean;
  text: string;
  id: number;
  /**
   * Set by the caller, which has to add the rows up to the height of its card.
   */
  height: number;
  onClose?: () => void;
  /** Handed in: modals are rendered outside the navigation. */
  push: AppNavigation['push'];
};

/** One row of the dashboard's modal. */
export function Announcement({ isNewest = false, text, id, height, onClose = () => {}, push }: Props) {
  const open = () => {
    push(SCREEN, { id });
    onClose();
  };
  return (
    <TrackedButton
      id={BUTTON_ID.MODAL('announcement').GO_TO(`${SCREEN}_${id}`)}
      hitSlop={0}
      style={[styles.row, { height }]}
      onPress={open}
    >
      <View style={[styles.mark, isNewest && styles.newest]}>{isNewest && <Text style={styles.new}>NEW</Text>}</View>
      <Text numberOfLines={1} style={styles.text}>
        {text}
      </Text>
      <Chevron />
    </TrackedButton>
  );
}

/**
 * The title's flex takes the width that is left over, which keeps the chevron at the right edge.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 12,
    borderBottomWidth: 1,
    borderBottomColor: Colors.LIGHT_GRAY,
  },
  mark: { width: 50, borderRadius: 8 },
  newest: { backgroundColor: Colors.LIGHT_ORANGE },
  new: { ...Typography.caption1, color: Colors.WHITE, fontWeight: '700', textAlign: 'center' },
  text: { ...Typography.text, flex: 1, color: Colors.TEXT_BLACK, fontWeight: '700' },
});
