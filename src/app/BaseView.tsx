/*
 * Holds back the whole tree until the first route is known, then mounts the providers around the
 * navigator. The route found by useFirstRoute becomes the container's initial state; later links
 * are pushed through the container's ref. The sockets and reminders sit inside the container but
 * outside RootStack, so they can navigate and yet outlive a change of screen. The hooks here run
 * above the providers and can't use what those offer.
 */
import { PortalProvider } from '@gorhom/portal';
import { DefaultTheme, NavigationContainer, useNavigationContainerRef } from '@react-navigation/native';
import { QueryClientProvider } from '@tanstack/react-query';
import { useEffect } from 'react';
import { queryClient } from '@/api/queryClient';
import { ApiErrorReminder } from '@/components/dialogs/ApiErrorReminder';
import { LoadingModalWrapper } from '@/components/loading/LoadingModalWrapper';
import { ToastProvider } from '@/components/toast/ToastProvider';
import { EnvConfig } from '@/constants/environment';
import { FeatureFlags } from '@/platform/featureFlags';
import { hideLaunchScreen } from '@/platform/launchScreen';
import { useEFenceSocket } from '@/realtime/eFenceSocket';
import { useMachineSocket } from '@/realtime/machineSocket';
import { useScooterReservationSocket } from '@/realtime/reservationSocket';
import { SocketHost } from '@/realtime/SocketHost';
import { endCheckoutOutside } from '@/screens/checkout/kit/checkoutVisit';
import { NetworkInfoReminder } from '@/services/network/NetworkInfoReminder';
import { DetectNotificationOpenRedirection } from '@/services/push/DetectNotificationOpenRedirection';
import { SetUserNotificationToken } from '@/services/push/SetUserNotificationToken';
import { RecordingUserAction } from '@/services/recording/RecordingUserAction';
import { CodePushManager } from '@/services/updates/CodePushManager';
import { useFirstRoute, useLinksWhileRunning } from './deepLinks';
import { RootStack } from './RootStack';
import { DetectAppActive, DisableAndroidBack, SetCustomNavigationServices } from './wrappers';

/**
 * Replaces only the background and keeps the library's other colours. Made once, so the container
 * gets the same object with each render.
 */
const theme = { ...DefaultTheme, colors: { ...DefaultTheme.colors, background: 'white' } };

/** Everything that lives as long as the app, from the outside in. The order matters: each needs what is around it. */
export function BaseView() {
  // Shared by two users: NavigationContainer fills it, and the link hook dispatches through it
  // from outside the container.
  const container = useNavigationContainerRef();
  // Three answers: undefined while still unknown, null for the usual start, or a route to begin
  // with.
  const firstRoute = useFirstRoute();
  // Called before the early return below, because React needs the same hooks in the same order
  // with each render.
  useLinksWhileRunning(container);
  // Acts once a route is there, after the render that mounts the container with it. For undefined
  // and null it does nothing.
  useEffect(() => {
    // Without a link the splash screen does it.
    if (firstRoute) hideLaunchScreen();
  }, [firstRoute]);
  // The container reads initialState only when it mounts. Drawn too early, it would begin with the
  // splash and ignore the link's route.
  if (firstRoute === undefined) return null;

  // With a first route the stack holds that one alone; with undefined the navigator begins at its
  // own initial route, the splash. On each change of state the last route's name goes to
  // endCheckoutOutside, as the last one lies on top.
  return (
    <FeatureFlags sdkKey={EnvConfig.CONFIG_CAT_TOKEN}>
      <QueryClientProvider client={queryClient}>
        <PortalProvider>
          <ToastProvider>
            <LoadingModalWrapper>
              <DisableAndroidBack>
                <NavigationContainer
                  ref={container}
                  initialState={firstRoute ? { routes: [firstRoute] } : undefined}
                  theme={theme}
                  onStateChange={(state) => endCheckoutOutside(state?.routes.at(-1)?.name)}
                  documentTitle={{ enabled: false }}
                >
                  <SetCustomNavigationServices>
                    <ApiErrorReminder>
                      <SocketHost name="machines" useSocket={useMachineSocket}>
                        <SocketHost name="EFence" useSocket={useEFenceSocket}>
                          <SocketHost name="scooterReservation" useSocket={useScooterReservationSocket}>
                            <RecordingUserAction>
                              <NetworkInfoReminder>
                                <SetUserNotificationToken>
                                  <DetectNotificationOpenRedirection>
                                    <DetectAppActive>
                                      <CodePushManager />
                                      <RootStack />
                                    </DetectAppActive>
                                  </DetectNotificationOpenRedirection>
                                </SetUserNotificationToken>
                              </NetworkInfoReminder>
                            </RecordingUserAction>
                          </SocketHost>
                        </SocketHost>
                      </SocketHost>
                    </ApiErrorReminder>
                  </SetCustomNavigationServices>
                </NavigationContainer>
              </DisableAndroidBack>
            </LoadingModalWrapper>
          </ToastProvider>
        </PortalProvider>
      </QueryClientProvider>
    </FeatureFlags>
  );
}
