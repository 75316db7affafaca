/*
 * Tells the rider that the application was either approved at once or is waiting for a decision.
 * The outcome picks the texts, and a null outcome keeps the dialog away. Confirming calls
 * onConfirm and nothing else, so the dialog stays until its parent changes the outcome or leaves
 * the screen.
 */
import { Image, StyleSheet } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { DialogAnswer, DialogCard } from '@/components/DialogCard';
import { Modal } from '@/components/Modal';
import { Text } from '@/components/Text';
import { Colors } from '@/styles/colors';
import succeeded from '@/styles/images/successful_icon.png';
import { Typography } from '@/styles/typography';

const TYPE = 'SuccessfulApplyPassportModal';

/**
 * The keys double as the type of the outcome, so a new entry here widens ApplicationOutcome as
 * well.
 */
const TEXTS = {
  APPROVED: { title: '身份申請成功', text: '恭喜您！已成功認證' },
  WAITING: { title: '申請已送出！', text: '我們會火速幫你審核，請耐心等候' },
};

/** How an application has ended: none yet while it is null. */
export type ApplicationOutcome = keyof typeof TEXTS | null;

type Props = { outcome: ApplicationOutcome; onConfirm: () => void };

export function SuccessfulApplyPassportModal({ outcome, onConfirm }: Props) {
  // Must precede the lookup, as TEXTS has no entry for null. Since visible is constant below,
  // mounting is what opens the dialog.
  if (!outcome) return null;
  const { title, text } = TEXTS[outcome];
  return (
    <Modal type={TYPE} visible>
      <DialogCard>
        <Image source={succeeded} style={styles.picture} />
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
        <Text style={styles.text}>{text}</Text>
        <DialogAnswer id={BUTTON_ID.MODAL(TYPE).CONFIRM} title="確定" onPress={onConfirm} />
      </DialogCard>
    </Modal>
  );
}

const styles = StyleSheet.create({
  picture: { width: 100, height: 100, marginTop: 30 },
  title: { ...Typography.headline, color: Colors.PRIMARY_2, fontWeight: '700', marginTop: 16 },
  text: { ...Typography.text, color: Colors.TEXT_BLACK, textAlign: 'center', marginTop: 8, marginBottom: 24 },
});
