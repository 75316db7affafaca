/*
 * Shows the result after a plan or its renewal has been dealt with. The words come from the
 * route's params and the contract's end time, the groups of fields from the plan passed along in
 * endedPlan. On mounting it clears the checkout context, and the button leads on through the
 * action made for this route's name.
 */
import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Card } from '@/components/Card';
import { ResultPage } from '@/components/ResultPage';
import { Text } from '@/components/Text';
import { useRidePlanStoreWithEffectContract } from '@/hooks/plan/useRidePlanStoreWithEffectContract';
import { type EndedPlan, endedPlanFields } from '@/models/plan/endedPlan';
import type { LeavingRequest } from '@/models/plan/leaving';
import type { ScreenProps } from '@/navigation/screenParams';
import { useSuccessfulCheckoutActionFactory } from '@/screens/checkout/kinds/useSuccessfulCheckoutActionFactory';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { Colors } from '@/styles/colors';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { handledContractContent } from './handledContractContent';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    /**
     * The request is merged with the details of its outcome, so a caller can pass
     * terminationUserContract and endedPlan side by side in one object.
     */
    SUCCESSFUL_HANDLED_CONTRACT_SCREEN: LeavingRequest & {
      pauseUserContract?: boolean;
      /** "YYYY/MM/DD" */
      pauseUntilAt?: string;
      /** As it was before. */
      endedPlan?: EndedPlan;
    };
  }
}

/** What has become of the plan or its renewal. It goes by what the rider has asked for. */
export function SuccessfulHandledContractScreen({
  route: { name, params },
}: ScreenProps<'SUCCESSFUL_HANDLED_CONTRACT_SCREEN'>) {
  const { onConfirm } = useSuccessfulCheckoutActionFactory(name);
  // Undefined while there is no running contract, which may be so from the very first render.
  const endTime = useRidePlanStoreWithEffectContract(({ runningUserContract }) => runningUserContract?.endTime);
  // A reload may take the contract away while the rider reads.
  const end = useRef(endTime);
  // Fills the ref at the first render that knows an end time and leaves it alone from then on. A
  // time that arrives late is still picked up, and one that disappears later is not lost.
  end.current ??= endTime;

  // Runs once, after the first render. getState reads the store without subscribing to it, so
  // clearing the context does not by itself render this screen again.
  useEffect(() => {
    useCheckoutContextStore.getState().clearCheckoutContext();
  }, []);

  // Missing params count as an empty request. Without paragraphs no cards are drawn; where there
  // are some, the headings serve as keys and must differ.
  const { title, paragraphs } = handledContractContent(params ?? {}, end.current);
  return (
    <ResultPage
      title={title}
      groups={endedPlanFields(params?.endedPlan)}
      buttons={[{ id: BUTTON_ID.MAIN.CONFIRM, title: '確認', onPress: onConfirm }]}
    >
      {paragraphs && (
        <View style={styles.content}>
          {paragraphs.map(({ heading, text }) => (
            <Card key={heading} title={heading}>
              <Text style={styles.text}>{text}</Text>
            </Card>
          ))}
        </View>
      )}
    </ResultPage>
  );
}

const styles = StyleSheet.create({
  content: { gap: 16, paddingHorizontal: SIDE_MARGIN },
  text: { ...Typography.text, color: Colors.TEXT_BLACK },
});
