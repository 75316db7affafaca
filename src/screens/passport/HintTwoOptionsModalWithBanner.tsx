/*
 * Asks the rider to confirm or call off an action, in a dialog with a banner on top. The `type`
 * picks the row of texts, the button ids and the type of the modal, and `details` fills the gap in
 * the row's sentence. Nothing is decided or stored here: the answers go to `onConfirm` and
 * `onCancel`, and the caller shows or hides the dialog through `visible`.
 */
import { Image, StyleSheet } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { DialogAnswer, DialogCard, DialogCloseIcon, useDialogWidth } from '@/components/DialogCard';
import { computeImageScaleHeight } from '@/components/imageSize';
import { Modal } from '@/components/Modal';
import { Text } from '@/components/Text';
import { Colors } from '@/styles/colors';
import banner from '@/styles/images/tob_rin_banner.png';
import { Typography } from '@/styles/typography';

export const HintTypes = { DELETE_PASSPORT: 'DELETE_PASSPORT' } as const;

type Details = { passportType?: string };

/**
 * A new kind needs an entry in `HintTypes` and a row under the same key, or the lookup by `type`
 * finds no texts.
 */
const ROWS = {
  [HintTypes.DELETE_PASSPORT]: {
    title: '確認要刪除身份認證嗎？',
    // A `passportType` of 學生 gives 您目前的身份為學生身份; without one the gap simply closes up.
    content: ({ passportType = '' }: Details) =>
      `您目前的身份為${passportType}身份，確定要刪除目前身份嗎？若想再次體驗學生優惠費率，則需要重新提交申請。`,
    confirm: '確認刪除',
    cancel: '返回',
  },
};

type Props = {
  type: keyof typeof HintTypes;
  visible?: boolean;
  details?: Details;
  onConfirm?: () => void;
  /**
   * Called by the close icon as well as by the second answer.
   */
  onCancel?: () => void;
};

export function HintTwoOptionsModalWithBanner({ type, visible = false, details = {}, onConfirm, onCancel }: Props) {
  const width = useDialogWidth();
  const { title, content, confirm, cancel } = ROWS[type];
  const ids = BUTTON_ID.MODAL(type);
  return (
    <Modal type={type} visible={visible}>
      <DialogCard
        banner={<Image source={banner} style={computeImageScaleHeight({ width: 1014, height: 504 }, width)} />}
        closeIcon={<DialogCloseIcon type={type} id={ids.GO_BACK} light onPress={onCancel} />}
      >
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
        <Text style={styles.text}>{content(details)}</Text>
        <DialogAnswer id={ids.CONFIRM} title={confirm} onPress={onConfirm} />
        <DialogAnswer isSecond id={ids.CANCEL} title={cancel} onPress={onCancel} />
      </DialogCard>
    </Modal>
  );
}

const styles = StyleSheet.create({
  title: { ...Typography.headline, color: Colors.PRIMARY_2, fontWeight: '700', textAlign: 'center', marginTop: 24 },
  text: { ...Typography.text, color: Colors.TEXT_BLACK, marginTop: 12, marginBottom: 24 },
});
