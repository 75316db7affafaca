/*
 * Draws a hint with two answers from its row in hintRows.ts. The row supplies the texts and the
 * lists of steps, the host supplies the callbacks, and `runSteps` joins them when a button or the
 * close icon is pressed. The type parameter ties the two together: a host that leaves out a
 * callback which its hint's answers need doesn't compile.
 */
import { StyleSheet, View } from 'react-native';
import { HintType } from '@/constants/hints';
import { TestIds } from '@/constants/testIds';
import { ModalText } from '../ModalText';
import { TwoOptionsModal } from '../TwoOptionsModal';
import { GoToHelpCenterText } from './GoToHelpCenterText';
import { type ActionOf, type HintActions, hintRow, type ShownHint } from './hintRows';
import { runSteps } from './steps';

/** The actions that the hint's answers need must be there. */
export type HintTwoOptionsModalProps<Type extends ShownHint> = Pick<HintActions, ActionOf<Type>> & {
  type: Type;
  visible: boolean;
  reservationTimesLeft?: number;
  /** For hosts with nothing behind the hint. */
  isCloseIconHidden?: boolean;
} & Partial<HintActions>;

/** A hint with two answers; hintRows.ts has what each says and does. */
export function HintTwoOptionsModal<Type extends ShownHint>(props: HintTwoOptionsModalProps<Type>) {
  const { type, visible, reservationTimesLeft, isCloseIconHidden = false } = props;
  // Widened so that optional callbacks such as `onClose` can be read whatever `Type` is.
  const actions: Partial<HintActions> = props;
  if (!visible) return null;
  // A default replaces only undefined: a row that leaves `close` out closes by `onClose`, while
  // `close: null` stays null and means that the hint can't be closed.
  const { title, lines, help, main, second, close = ['onClose'], height } = hintRow(type, { reservationTimesLeft });
  // The row must allow closing, the host must have given `onClose`, and the icon must not be
  // hidden. If one fails, TwoOptionsModal gets no close handler.
  const canClose = close !== null && actions.onClose && !isCloseIconHidden;
  // Affects the spacing only, and a title takes precedence over it.
  const isQuestion = lines.length === 1 && help === undefined;

  return (
    <TwoOptionsModal
      type={type}
      visible
      title={title}
      contentAlign="center"
      noticeContent={
        <View
          style={title ? styles.belowTitle : isQuestion ? styles.question : styles.block}
          testID={type === HintType.REGISTER ? TestIds.unregisteredModal : undefined}
        >
          {lines.map((line) => (
            <ModalText key={line} content={line} customStyles={title && styles.titled} />
          ))}
          {help !== undefined && (
            <GoToHelpCenterText
              situationDescText={help}
              onGoToHelpCenter={() => actions.onGoToHelpCenter?.()}
              onClose={() => actions.onClose?.()}
            />
          )}
        </View>
      }
      customModalHeight={height}
      confirmButtonCoolDownTime={main.coolDownMs}
      primaryButtonContent={main.text}
      onPrimaryButtonPress={() => runSteps(main.steps, actions)}
      secondButtonContent={second.text}
      onSecondButtonPress={() => runSteps(second.steps, actions)}
      onClose={canClose ? () => runSteps(close, actions) : undefined}
    />
  );
}

const styles = StyleSheet.create({
  // Clear of the close icon.
  block: { marginTop: 44 },
  question: { marginTop: 44, marginBottom: 10 },
  belowTitle: { marginTop: 30, marginBottom: 10 },
  titled: { fontWeight: '500', lineHeight: 28 },
});
