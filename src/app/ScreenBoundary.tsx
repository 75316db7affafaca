/*
 * Catches errors thrown while a screen renders and shows a notice in its place. The error first
 * sets the flag that swaps the screen for ScreenCrashed, then is reported; the notice's main
 * button clears the flag again. onDemand puts one boundary around each loaded screen.
 */
import { useRoute } from '@react-navigation/native';
import { Component, type ErrorInfo, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { NoticeButton, PageNotice } from '@/components/PageNotice';
import { SERVICE_FAILURE } from '@/components/tellRider';
import { ScreenNames } from '@/constants/screenNames';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import { captureMessageToSentry } from '@/utils/crashReport';

function ScreenCrashed({ onDrawAgain }: { onDrawAgain: () => void }) {
  const { reset } = useAppNavigation();
  const { name } = useRoute();
  const isVisitor = useUserStore(({ user }) => !user.auth.accountId);
  // Without an account id the rider counts as a visitor. When the broken screen is this home
  // itself, the second button is left out, since it would lead nowhere new.
  const home = isVisitor ? ScreenNames.GUEST_DASHBOARD_SCREEN : ScreenNames.DASHBOARD_SCREEN;
  return (
    <View style={styles.screen}>
      <PageNotice text={SERVICE_FAILURE.join('\n')}>
        <NoticeButton isMain id={BUTTON_ID.MAIN.RELOAD} title="再試一次" onPress={onDrawAgain} />
        {name !== home && (
          <NoticeButton
            id={BUTTON_ID.MAIN.GO_TO(home)}
            title="返回首頁"
            onPress={() => reset({ routes: [{ name: home }] })}
          />
        )}
      </PageNotice>
    </View>
  );
}

/** A screen that can't be rendered takes nothing else with it: the sockets, and a ride with them, go on. */
export class ScreenBoundary extends Component<{ children: ReactNode }> {
  override state = { hasCrashed: false };

  /**
   * Runs during rendering, so it may only return new state. Reporting is a side effect and waits
   * for componentDidCatch.
   */
  static getDerivedStateFromError() {
    return { hasCrashed: true };
  }

  override componentDidCatch(error: unknown, { componentStack }: ErrorInfo) {
    // Anything can be thrown, even null, hence the careful access to the stack.
    captureMessageToSentry(`A screen can't be drawn: ${error}`, (scope) =>
      scope.setContext('crash', { stack: (error as Error | null)?.stack, componentStack }),
    );
  }

  override render() {
    if (!this.state.hasCrashed) return this.props.children;
    // Clearing the flag mounts the children afresh. If they fail again, the notice comes back with
    // another report.
    return <ScreenCrashed onDrawAgain={() => this.setState({ hasCrashed: false })} />;
  }
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: Colors.WHITE } });
