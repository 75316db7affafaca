/*
 * Builds a dialog from a picture, a title, a notice and up to two answers, each left out when not
 * given. Visibility belongs to the caller: no press hides the dialog here, so the handlers must
 * see to it. The one state kept is the primary button's rest after a press, which a timer ends.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { BUTTON_ID } from './buttonId';
import { DialogAnswer, DialogCard, DialogCloseIcon, useDialogWidth } from './DialogCard';
import { Modal } from './Modal';
import { ModalText } from './ModalText';
import { Text } from './Text';

/** Shown widths of the picture on a card 355 wide: an icon above a title, or an illustration in its place. */
const ICON = 50 / 355;
const ILLUSTRATION = 150 / 355;

export type TwoOptionsModalProps = {
  /**
   * Names the dialog to Modal and yields the ids of its buttons, so dialogs that are to be told
   * apart need different types.
   */
  type: string;
  visible: boolean;
  title?: string;
  image?: ImageSourcePropType | null;
  /**
   * A string is set as the dialog's text and follows contentAlign; any other node is rendered as
   * it is.
   */
  noticeContent?: ReactNode;
  contentAlign?: 'left' | 'center' | 'right';
  /** At least; a longer text makes the card grow. */
  customModalHeight?: number;
  /**
   * Null or empty leaves the button out, though its handler must still be passed.
   */
  primaryButtonContent?: string | null;
  onPrimaryButtonPress: () => void;
  /** How long the primary button rests after a press. */
  confirmButtonCoolDownTime?: number;
  secondButtonContent?: string | null;
  onSecondButtonPress: () => void;
  /**
   * The close icon needs this handler and isHideCloseIcon unset; either one missing leaves the
   * dialog without it.
   */
  onClose?: (() => void) | null;
  isHideCloseIcon?: boolean;
};

/** A question with up to two answers. The caller shows and hides it. */
export function TwoOptionsModal({
  type,
  visible,
  title = '',
  image,
  noticeContent = '',
  contentAlign = 'left',
  customModalHeight = 450,
  primaryButtonContent,
  onPrimaryButtonPress,
  confirmButtonCoolDownTime = 0,
  secondButtonContent,
  onSecondButtonPress,
  onClose,
  isHideCloseIcon = false,
}: TwoOptionsModalProps) {
  const cardWidth = useDialogWidth();
  const [isCoolingDown, setIsCoolingDown] = useState(false);

  // The clean-up stops the timer when the dialog unmounts. If the cool-down time changes during a
  // rest, the rest starts over with the new time.
  useEffect(() => {
    if (!isCoolingDown) return;
    const timer = setTimeout(() => setIsCoolingDown(false), confirmButtonCoolDownTime);
    return () => clearTimeout(timer);
  }, [isCoolingDown, confirmButtonCoolDownTime]);

  const ids = BUTTON_ID.MODAL(type);
  // On a card 355 wide the picture is 50 with a title and 150 without; other widths scale it
  // along.
  const side = cardWidth * (title ? ICON : ILLUSTRATION);
  // With 3000 the button is disabled for three seconds, while the second answer can still be
  // pressed. With 0 no rest begins.
  const pressPrimary = () => {
    if (confirmButtonCoolDownTime > 0) setIsCoolingDown(true);
    onPrimaryButtonPress();
  };

  return (
    <Modal type={type} label={title || undefined} visible={visible}>
      <DialogCard
        minHeight={customModalHeight}
        closeIcon={onClose && !isHideCloseIcon && <DialogCloseIcon type={type} onPress={onClose} />}
      >
        {image && <Image source={image} style={[styles.image, { width: side, height: side }]} />}
        <View style={styles.column}>
          {title !== '' && <Text style={styles.title}>{title}</Text>}
          {typeof noticeContent === 'string' ? (
            <ModalText content={noticeContent} customStyles={[styles.notice, { textAlign: contentAlign }]} />
          ) : (
            noticeContent
          )}
          {primaryButtonContent ? (
            <DialogAnswer
              id={ids.CONFIRM}
              title={primaryButtonContent}
              disabled={isCoolingDown}
              onPress={pressPrimary}
            />
          ) : null}
          {secondButtonContent ? (
            <DialogAnswer isSecond id={ids.CANCEL} title={secondButtonContent} onPress={onSecondButtonPress} />
          ) : null}
        </View>
      </DialogCard>
    </Modal>
  );
}

const styles = StyleSheet.create({
  image: { marginTop: 40, resizeMode: 'contain' },
  column: { width: '100%' },
  title: { ...Typography.headline, color: Colors.PRIMARY_2, fontWeight: '700', textAlign: 'center', marginTop: 50 },
  notice: { marginTop: 40, marginBottom: 30 },
});
