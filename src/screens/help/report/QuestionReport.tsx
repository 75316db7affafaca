import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import ScreenHeader from '@/components/ScreenHeader';
import { useBottomSheet } from '@/components/useBottomSheet';
import type { QuestionParams } from '@/constants/zendesk';
import type { ScreenProps } from '@/navigation/screenParams';
import { useWindowDimensions } from '@/platform/window';
import { routeStore } from '@/stores/routeStore';
import { Colors } from '@/styles/colors';
import { HelpPage } from '../HelpPage';
import { useVisitAddress } from '../useVisitAddress';
import { QuestionReportSuccessContent } from './QuestionReportSuccessContent';
import { type Question, requestFormAddress } from './requestForm';
import { useWayOn } from './useWayOn';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    QUESTION_REPORT_SCREEN: {
      questionParams?: QuestionParams;
      /** The form then names a ride: the one that the screen before shows, or the latest. */
      aboutRentalLog?: boolean;
    };
  }
}

const SPACE_ABOVE_SHEET = 50;

const Nothing = () => null;

/** The help desk's own form, filled with what the app knows. */
export function QuestionReport({ route: { params } }: ScreenProps<'QUESTION_REPORT_SCREEN'>) {
  const { height } = useWindowDimensions();
  const [before] = useState(() => routeStore.previousRoutes.at(-1));
  const address = useVisitAddress((known) => requestFormAddress({ ...(params as Question), before }, known));
  const goOn = useWayOn();
  const [isSent, setIsSent] = useState(false);

  const { BottomSheet, handleOpen } = useBottomSheet({
    // Its animation begins when it is rendered.
    render: isSent ? QuestionReportSuccessContent : Nothing,
    bottomSheetProps: { snapPoints: [height - SPACE_ABOVE_SHEET], enablePanDownToClose: false },
    onAfterClose: () => {
      setIsSent(false);
      void goOn();
    },
  });
  /** The form says something once it has been sent, whatever it is. */
  const thank = () => {
    setIsSent(true);
    handleOpen();
  };

  return (
    <View style={styles.screen}>
      <ScreenHeader title="問題回報" shadowShown={false} dividerShown />
      <HelpPage address={address} hasLoadingLayer onMessage={thank} />
      {BottomSheet}
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: Colors.WHITE } });
