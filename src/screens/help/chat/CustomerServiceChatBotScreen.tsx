/*
 * Shows the support chat as a web page that fills the space the app's header and the keyboard
 * leave. The address comes from chatAddress by way of useVisitAddress. Each load that the page
 * starts is checked here first: the request form opens as the app's own screen, and other pages
 * load in place.
 */
import { useEffect, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { HEADER_HEIGHT } from '@/components/ScreenHeader';
import type { NoParams } from '@/navigation/screenParams';
import { useGoToQuestionReport } from '@/navigation/useGoToQuestionReport';
import { useWindowDimensions } from '@/platform/window';
import { Colors } from '@/styles/colors';
import { PlatformOS } from '@/utils/platformOS';
import { HelpPage } from '../HelpPage';
import { requestFormPage } from '../report/requestForm';
import { useVisitAddress } from '../useVisitAddress';
import { chatAddress } from './chatAddress';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    CUSTOMER_SERVICE_CHAT_BOT: NoParams;
  }
}

/** The page has a header of its own, which the app's covers. */
const PAGE_HEADER_HEIGHT = 70;

/** Android lays the keyboard over the page; elsewhere the page makes room by itself. */
function useKeyboardHeight() {
  // Stays 0 outside Android, where no listener is ever set, so the page keeps its full height
  // there.
  const [height, setHeight] = useState(0);
  useEffect(() => {
    if (!new PlatformOS().isAndroid) return;
    const listeners = [
      Keyboard.addListener('keyboardDidShow', ({ endCoordinates }) => setHeight(endCoordinates?.height ?? 0)),
      Keyboard.addListener('keyboardDidHide', () => setHeight(0)),
    ];
    // Without this the listeners would outlive the screen and go on setting its state.
    return () => {
      for (const listener of listeners) listener.remove();
    };
  }, []);
  return height;
}

export function CustomerServiceChatBotScreen() {
  const { width, height } = useWindowDimensions();
  const { goToQuestionReport } = useGoToQuestionReport();
  const keyboardHeight = useKeyboardHeight();
  const address = useVisitAddress(chatAddress);

  // With a header of 50 and a keyboard of 300, a window of 800 leaves the page 450.
  return (
    <View style={[styles.page, { width, height: height - HEADER_HEIGHT - keyboardHeight }]}>
      <HelpPage
        address={address}
        setSupportMultipleWindows={false}
        onShouldStartLoadWithRequest={({ url }) => {
          // Compares the beginning only, so the form is recognised with a query behind it too.
          const isRequestForm = url.startsWith(requestFormPage());
          // The app's own report knows more of the rider.
          if (isRequestForm) goToQuestionReport();
          // False keeps the web view from loading the form, so the chat is still there when the
          // rider returns.
          return !isRequestForm;
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({ page: { top: -PAGE_HEADER_HEIGHT, backgroundColor: Colors.BLACK } });
