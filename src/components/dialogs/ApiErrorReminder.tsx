/*
 * Connects the error chain of the API to two dialogs. On mounting, `ApiErrorReminder` gives the
 * chain two openers that write a kind of failure into the failure store; the store's `shown` then
 * decides which dialog is visible. Closing goes back through the store. The dialogs differ only in
 * their type, which goes into the modal and the button ids.
 */
import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { setInternalErrorOpener, setNetworkTimeoutOpener } from '@/api/errorChain';
import { ScreenNames } from '@/constants/screenNames';
import { useGoToQuestionReport } from '@/navigation/useGoToQuestionReport';
import { useFailureStore } from '@/stores/failureStore';
import { BUTTON_ID } from '../buttonId';
import { DialogAnswer, DialogCard } from '../DialogCard';
import { Modal } from '../Modal';
import { ModalText } from '../ModalText';
import { SERVICE_FAILURE } from '../tellRider';

type Props = { visible: boolean; onCancelButtonPress: () => void };

/**
 * The type keeps the ids apart although the texts are equal: 'NETWORK_TIMEOUT' gives
 * "modal_NETWORK_TIMEOUT_confirm".
 */
function ServiceFailureModal({ type, visible, onCancelButtonPress }: Props & { type: string }) {
  const { goToQuestionReport } = useGoToQuestionReport();
  const ids = BUTTON_ID.MODAL(type);
  return (
    <Modal type={type} visible={visible}>
      <DialogCard>
        <View style={styles.texts}>
          {SERVICE_FAILURE.map((line) => (
            <ModalText key={line} content={line} />
          ))}
        </View>
        <DialogAnswer id={ids.CONFIRM} title="我知道了" onPress={onCancelButtonPress} />
        <DialogAnswer
          isSecond
          id={ids.GO_TO(ScreenNames.QUESTION_REPORT_SCREEN)}
          title="回報問題"
          onPress={() => {
            // Closes through the same callback as the other button, and does so before moving on
            // to the report.
            onCancelButtonPress();
            goToQuestionReport();
          }}
        />
      </DialogCard>
    </Modal>
  );
}

export const NetworkTimeoutModal = (props: Props) => <ServiceFailureModal type="NETWORK_TIMEOUT" {...props} />;
export const InternalErrorModal = (props: Props) => <ServiceFailureModal type="INTERNAL_ERROR" {...props} />;

/** Shows what the error chain has to tell. Both dialogs say the same. */
export function ApiErrorReminder({ children }: { children: ReactNode }) {
  // `shown` holds one value, so at most one of the dialogs is visible at a time.
  const failure = useFailureStore(({ shown }) => shown);
  // Read without subscribing: the component renders again for `shown`, not for other changes in
  // the store.
  const { tell, close } = useFailureStore.getState();

  // The chain runs outside React and can't use hooks, so it is handed plain functions. `isOfRead`
  // is passed on to the store untouched.
  useEffect(() => {
    setNetworkTimeoutOpener((isOfRead) => tell('timeout', isOfRead));
    setInternalErrorOpener((isOfRead) => tell('internalError', isOfRead));
  }, [tell]);

  return (
    <>
      <NetworkTimeoutModal visible={failure === 'timeout'} onCancelButtonPress={close} />
      <InternalErrorModal visible={failure === 'internalError'} onCancelButtonPress={close} />
      {children}
    </>
  );
}

const styles = StyleSheet.create({
  texts: { paddingTop: 40 },
});
