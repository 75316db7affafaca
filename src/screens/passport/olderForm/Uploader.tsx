/*
 * Draws one picture slot of the older form as a pressable tile. The file id decides between an
 * empty tile that invites an upload and a filled one that reports it, and isVerified then decides
 * whether the picture may still be replaced. The component keeps no state, so a finished upload
 * shows when the parent passes a new id.
 */
import { Image, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { Colors } from '@/styles/colors';
import add from '@/styles/images/button_80px_add_3x.png';
import done from '@/styles/images/icon_check_success_3x.png';
import { Shadows } from '@/styles/shadows';
import { Typography } from '@/styles/typography';

type Props = {
  /** The picture's key. */
  type: string;
  /**
   * Shown while there is no picture; uploadSuccessTitle takes its place once there is one.
   */
  title?: string;
  uploadSuccessTitle?: string;
  /**
   * Disables the tile whether it is empty or filled. The form passes the same flag to all its
   * tiles, so it does not mean that this very picture is being uploaded.
   */
  isUploadImageLoading?: boolean;
  /** 0: there is no picture yet. */
  uploadedFileId?: number;
  /**
   * Has no effect without a file id, since the empty tile does not look at it.
   */
  isVerified?: boolean;
  onUpload?: () => void;
};

/** One picture of the form, to be taken or taken again until somebody has accepted it. */
export function Uploader({
  type,
  title = '',
  uploadSuccessTitle = '',
  isUploadImageLoading = false,
  uploadedFileId = 0,
  isVerified = false,
  onUpload,
}: Props) {
  // Shared by both tiles, so taking a picture again runs the same handler under the same button id
  // as taking it first.
  const tile = { id: BUTTON_ID.MAIN.UPLOAD(type), onPress: onUpload };
  // An id left out has become 0 by the default above, so both cases end up here.
  if (!uploadedFileId) {
    return (
      <TrackedButton {...tile} disabled={isUploadImageLoading} style={styles.tile}>
        <Image source={add} style={styles.add} />
        <Text style={styles.title}>{title}</Text>
      </TrackedButton>
    );
  }
  // With id 1 and not verified, the text ends in (等待審核) and the tile can still be pressed. Once
  // verified, the suffix goes and the tile is disabled.
  return (
    <TrackedButton {...tile} disabled={isUploadImageLoading || isVerified} style={[styles.tile, styles.filled]}>
      <Image source={done} style={styles.done} />
      <Text style={styles.title}>{isVerified ? uploadSuccessTitle : `${uploadSuccessTitle} (等待審核)`}</Text>
      <View style={styles.edit}>
        <Text style={styles.editText}>編輯</Text>
      </View>
    </TrackedButton>
  );
}

/**
 * The filled style comes second in the array above, so its background replaces the white of the
 * tile. The cast around textWrap gets a property past the type check that the text style type does
 * not list.
 */
const styles = StyleSheet.create({
  tile: {
    width: '90%',
    height: 193,
    gap: 8,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
    backgroundColor: Colors.WHITE,
    ...Shadows.CARD,
  },
  filled: { backgroundColor: Colors.LIGHT_GRAY },
  add: { width: 80, height: 80 },
  done: { width: 50, height: 50 },
  title: {
    ...Typography.text,
    color: Colors.PRIMARY_2,
    fontWeight: '500',
    textAlign: 'center',
    paddingHorizontal: 12,
    ...({ textWrap: 'balance' } as object),
  },
  edit: { paddingHorizontal: 16, paddingVertical: 4, borderWidth: 1, borderRadius: 5, borderColor: Colors.PRIMARY_2 },
  editText: { ...Typography.caption1, color: Colors.PRIMARY_2 },
});
