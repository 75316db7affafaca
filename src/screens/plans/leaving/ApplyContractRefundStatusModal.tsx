/*
 * Draws the card that tells a rider how a refund request stands: an optional icon, heading, text,
 * a primary button and, unless hidden, a second one. It keeps no state: the caller decides through
 * the props what is shown, whether it is visible and what the buttons do.
 */
import { Image, type ImageSourcePropType, StyleSheet, useWindowDimensions, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Modal } from '@/components/Modal';
import { PrimaryButton, type PrimaryButtonProps } from '@/components/PrimaryButton';
import { SecondButton } from '@/components/SecondButton';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';

type Props = {
  /**
   * Goes to Modal and into the button ids, so the same button has its own id in each state.
   */
  type: string;
  visible?: boolean;
  /**
   * Without it no image is drawn and no gap is left for one.
   */
  statusIcon?: ImageSourcePropType;
  title?: string;
  content?: string;
  /**
   * Spread last onto the primary button, so a width given here wins over the 100% set in the
   * component.
   */
  primaryButtonProps?: PrimaryButtonProps;
  /**
   * Leaves the button in its place but out of use, unlike hiddenSecondButtonVisible, which removes
   * it.
   */
  disabledSecondButton?: boolean;
  secondButtonText?: string;
  /**
   * True leaves the second button out. When false or not given it is drawn, even if
   * secondButtonText is empty.
   */
  hiddenSecondButtonVisible?: boolean;
  onClickSecondButton?: () => void;
};

/** How far the rider's request for the money has come. */
export function ApplyContractRefundStatusModal({
  type,
  visible = false,
  statusIcon,
  title = '',
  content = '',
  primaryButtonProps = {},
  disabledSecondButton = false,
  secondButtonText = '',
  hiddenSecondButtonVisible = false,
  onClickSecondButton = () => {},
}: Props) {
  // The hook renders again when the window changes, so the card stays at nine tenths of its width:
  // 360 gives 324.
  const { width } = useWindowDimensions();
  const ids = BUTTON_ID.MODAL(type);
  return (
    <Modal type={type} visible={visible}>
      <View style={styles.layer}>
        <View style={[styles.card, { width: width * 0.9 }]}>
          {statusIcon && <Image source={statusIcon} style={styles.icon} />}
          <Text role="heading" style={styles.title}>
            {title}
          </Text>
          <Text style={styles.text}>{content}</Text>
          <TrackedButton render={PrimaryButton} id={ids.CONFIRM} width="100%" {...primaryButtonProps} />
          {!hiddenSecondButtonVisible && (
            <TrackedButton
              render={SecondButton}
              id={ids.CANCEL}
              title={secondButtonText}
              width="100%"
              disabled={disabledSecondButton}
              onPress={onClickSecondButton}
            />
          )}
        </View>
      </View>
    </Modal>
  );
}

const styles = StyleSheet.create({
  layer: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  card: { alignItems: 'stretch', gap: 16, padding: 20, borderRadius: 10, backgroundColor: Colors.WHITE },
  icon: { width: 55, height: 65, alignSelf: 'center' },
  title: { ...Typography.title2, color: Colors.PRIMARY_2, fontWeight: '700', textAlign: 'center' },
  text: { ...Typography.text, color: Colors.TEXT_BLACK, textAlign: 'center' },
});
