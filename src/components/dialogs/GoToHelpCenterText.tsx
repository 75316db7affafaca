import { StyleSheet } from 'react-native';
import { ModalText } from '../ModalText';

type Props = { situationDescText?: string; onClose: () => void; onGoToHelpCenter: () => void };

export function GoToHelpCenterText({ situationDescText = '', onClose, onGoToHelpCenter }: Props) {
  const open = () => {
    onGoToHelpCenter();
    onClose();
  };
  return (
    // The whole sentence: a link within a line is too low for a finger.
    <ModalText onPress={open}>
      {situationDescText || '如果持續沒有改善'}，可以透過問題回報聯絡我們或參考{' '}
      <ModalText customStyles={styles.link}>ravo 幫助中心</ModalText>
      {' 。'}
    </ModalText>
  );
}

const styles = StyleSheet.create({ link: { textDecorationLine: 'underline' } });
