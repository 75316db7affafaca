import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { setInternalErrorOpener, setNetworkTimeoutOpener } from '@/api/errorChain';
import { ScreenNames } from '@/constants/screenNames';
import { useGoToQuestionReport } from '@/navigation/useGoToQuestionReport';
import { BUTTON_ID } from '../buttonId';
import { DialogCard, useDialogWidth } from '../DialogCard';
import { Modal } from '../Modal';
import { ModalText } from '../ModalText';
import { PrimaryButton } from '../PrimaryButton';
import { SecondButton } from '../SecondButton';
import { TrackedButton } from '../TrackedButton';

type Props = { visible: boolean; onCancelButtonPress: () => void };

const LINES = [
  '抱歉！我們遇到一些狀況...',
  '已通知維運單位處理，請稍後再試。',
  '若幾分鐘仍無法使用，可以透過問題回報聯絡我們。',
];

function ServiceFailureModal({ type, visible, onCancelButtonPress }: Props & { type: string }) {
  const { goToQuestionReport } = useGoToQuestionReport();
  const width = useDialogWidth() - 60;
  const ids = BUTTON_ID.MODAL(type);
  return (
    <Modal type={type} visible={visible}>
      <DialogCard>
        <View style={styles.texts}>
          {LINES.map((line) => (
            <ModalText key={line} content={line} />
          ))}
        </View>
        <TrackedButton
          render={PrimaryButton}
          id={ids.CONFIRM}
          title="我知道了"
          width={width}
          onPress={onCancelButtonPress}
        />
        <View style={styles.second}>
          <TrackedButton
            render={SecondButton}
            id={ids.GO_TO(ScreenNames.QUESTION_REPORT_SCREEN)}
            title="回報問題"
            width={width}
            onPress={() => {
              onCancelButtonPress();
              goToQuestionReport();
            }}
          />
        </View>
      </DialogCard>
    </Modal>
  );
}

export const NetworkTimeoutModal = (props: Props) => <ServiceFailureModal type="NETWORK_TIMEOUT" {...props} />;
export const InternalErrorModal = (props: Props) => <ServiceFailureModal type="INTERNAL_ERROR" {...props} />;

/** Shows what the error chain has to tell. A burst of failures opens each dialog once. */
export function ApiErrorReminder({ children }: { children: ReactNode }) {
  const [isTimeout, setIsTimeout] = useState(false);
  const [isInternalError, setIsInternalError] = useState(false);

  useEffect(() => {
    setNetworkTimeoutOpener(() => setIsTimeout(true));
    setInternalErrorOpener(() => setIsInternalError(true));
  }, []);

  return (
    <>
      <NetworkTimeoutModal visible={isTimeout} onCancelButtonPress={() => setIsTimeout(false)} />
      <InternalErrorModal visible={isInternalError} onCancelButtonPress={() => setIsInternalError(false)} />
      {children}
    </>
  );
}

const styles = StyleSheet.create({
  texts: { paddingTop: 40 },
  second: { marginTop: 10 },
});
