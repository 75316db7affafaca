import { Image, StyleSheet } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { DialogCard, useDialogWidth } from '@/components/DialogCard';
import { computeImageScaleHeight } from '@/components/imageSize';
import { Modal } from '@/components/Modal';
import { PrimaryButton } from '@/components/PrimaryButton';
import { SecondButton } from '@/components/SecondButton';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { Colors } from '@/styles/colors';
import close from '@/styles/images/icon_30px_close_inv_3x.png';
import banner from '@/styles/images/tob_rin_banner.png';
import { Typography } from '@/styles/typography';

export const HintTypes = { DELETE_PASSPORT: 'DELETE_PASSPORT' } as const;

type Details = { passportType?: string };

const ROWS = {
  [HintTypes.DELETE_PASSPORT]: {
    title: '確認要刪除身份認證嗎？',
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
        closeIcon={
          <TrackedButton id={ids.GO_BACK} accessibilityLabel="關閉" style={styles.close} onPress={onCancel}>
            <Image source={close} style={styles.cross} />
          </TrackedButton>
        }
      >
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
        <Text style={styles.text}>{content(details)}</Text>
        <TrackedButton render={PrimaryButton} id={ids.CONFIRM} title={confirm} width={width - 60} onPress={onConfirm} />
        <TrackedButton
          render={SecondButton}
          id={ids.CANCEL}
          title={cancel}
          width={width - 60}
          customStyles={styles.second}
          onPress={onCancel}
        />
      </DialogCard>
    </Modal>
  );
}

const styles = StyleSheet.create({
  close: { position: 'absolute', top: 3, right: 8, padding: 7, zIndex: 1 },
  cross: { width: 30, height: 30 },
  title: { ...Typography.headline, color: Colors.PRIMARY_2, fontWeight: '700', textAlign: 'center', marginTop: 24 },
  text: { ...Typography.text, color: Colors.TEXT_BLACK, marginTop: 12, marginBottom: 24 },
  second: { marginTop: 10 },
});
