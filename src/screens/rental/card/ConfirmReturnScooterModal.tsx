/*
 * Asks the rider to confirm a return, with two reminders and two buttons. It keeps no state: the
 * parent decides when it shows, and each button only calls back.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '@/components/Text';
import { TwoOptionsModal } from '@/components/TwoOptionsModal';
import { Colors } from '@/styles/colors';
import illustration from '@/styles/images/illustration_30px_return_LM-02_3x.png';
import { Typography } from '@/styles/typography';

/**
 * Neither button hides the modal by itself, so the parent must turn isVisible off or leave the
 * screen. Left out, isVisible means hidden.
 */
type Props = { isVisible?: boolean; onConfirm: () => void; onClose: () => void };

/** Asked before every return: it can't be taken back. */
export const ConfirmReturnScooterModal = ({ isVisible = false, onConfirm, onClose }: Props) => (
  <TwoOptionsModal
    type="ConfirmReturnScooter"
    visible={isVisible}
    isHideCloseIcon
    customModalHeight={450}
    image={illustration}
    noticeContent={
      <View style={styles.lines}>
        <Text style={styles.line}>1. 請將車還到 ravo 停車格內</Text>
        <Text style={styles.line}>2. 確認還車後將無法再騎乘</Text>
      </View>
    }
    contentAlign="center"
    primaryButtonContent="確認還車"
    onPrimaryButtonPress={onConfirm}
    secondButtonContent="繼續騎乘"
    onSecondButtonPress={onClose}
  />
);

/**
 * The colour comes after the spread so that it wins over one from the typography.
 */
const styles = StyleSheet.create({
  lines: { alignItems: 'center', marginTop: 16, marginBottom: 30 },
  line: { ...Typography.body, color: Colors.PRIMARY_2 },
});
