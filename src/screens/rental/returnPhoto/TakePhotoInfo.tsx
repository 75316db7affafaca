/*
 * Draws the row on the checkout that tells how things stand with the return photo and leads to the
 * camera when pressed. The state comes in as `type` and picks icon, words and colours from one
 * table; nothing is decided or stored here. The whole row is one button in each state, so a photo
 * already uploaded can be replaced as well.
 */
import { Image, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { Colors } from '@/styles/colors';
import missing from '@/styles/images/CheckOut/reminder_upload_return_picture.png';
import wanted from '@/styles/images/CheckOut/upload_return_picture_default.png';
import failed from '@/styles/images/CheckOut/upload_return_picture_fail.png';
import uploaded from '@/styles/images/CheckOut/upload_return_picture_success.png';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import type { TakePhotoType } from './useValidPhotoForReturnDecorator';

/**
 * `NONE` and `NO_TAKEN` both mean there is no photo: the first invites, the second is the red
 * reminder once the rider has tried to pay without one. `FAILED_TO_TAKE` differs from both in that
 * its text tells the rider to go on and pay.
 */
const ROWS = {
  NONE: {
    icon: wanted,
    title: '拍照還車照片',
    text: '若有停車相關爭議，此照片可作為申訴證明',
    backgroundColor: Colors.LIGHT_GRAY,
    color: Colors.TEXT_BLACK,
  },
  TAKEN_PHOTO: {
    icon: uploaded,
    title: '上傳成功',
    text: '若有停車相關爭議，此照片可作為申訴證明',
    backgroundColor: Colors.LIGHT_GREEN_6,
    color: Colors.PRIMARY_2,
  },
  NO_TAKEN: {
    icon: missing,
    title: '您尚未拍攝還車照片',
    text: '請完成還車照片，才能進行付款！',
    backgroundColor: Colors.ERROR_RED_BACKGROUND,
    color: Colors.RED,
  },
  FAILED_TO_TAKE: {
    icon: failed,
    title: '上傳失敗',
    text: '如持續無法上傳，請先透過手機拍照留存！並繼續完成結帳流程。',
    backgroundColor: Colors.WARN_ORANGE_BACKGROUND,
    color: Colors.LIGHT_ORANGE,
  },
};

type Props = {
  /**
   * Each value needs a row in `ROWS`. With strict type checks, a new state without one fails to
   * compile at `ROWS[type]`.
   */
  type: TakePhotoType;
  /** The checkout's `replace`. */
  onNavigate: (screen: typeof ScreenNames.TAKE_PICTURE_FOR_RETURN) => void;
};

/** How things stand with the photo of the returned machine. A press leads to the camera, also for another photo. */
export function TakePhotoInfo({ type, onNavigate }: Props) {
  // One `color` serves both title and text, so a row's text and background colours have to be
  // chosen as a pair that stays readable.
  const { icon, title, text, backgroundColor, color } = ROWS[type];
  return (
    <TrackedButton
      id={BUTTON_ID.MAIN.GO_TO(ScreenNames.TAKE_PICTURE_FOR_RETURN)}
      style={styles.band}
      onPress={() => onNavigate(ScreenNames.TAKE_PICTURE_FOR_RETURN)}
    >
      <View style={[styles.box, { backgroundColor }]}>
        <Image source={icon} style={styles.icon} />
        <View style={styles.texts}>
          <Text style={[styles.title, { color }]}>{title}</Text>
          <Text style={[styles.text, { color }]}>{text}</Text>
        </View>
      </View>
    </TrackedButton>
  );
}

/**
 * `band` is the white strip across the page and the pressable area; `box` inside it carries the
 * colour of the state. `flex: 1` on `texts` makes long advice wrap beside the icon instead of
 * running out of the box.
 */
const styles = StyleSheet.create({
  band: {
    marginBottom: 10,
    paddingHorizontal: SIDE_MARGIN,
    paddingVertical: 16,
    backgroundColor: Colors.WHITE,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: Colors.LIGHT_GRAY,
  },
  box: { flexDirection: 'row', alignItems: 'center', borderRadius: 10, paddingHorizontal: 16, paddingVertical: 14 },
  icon: { width: 50, height: 50 },
  texts: { flex: 1, marginLeft: 26, gap: 4 },
  title: { ...Typography.text, fontWeight: '700' },
  text: { ...Typography.caption1 },
});
