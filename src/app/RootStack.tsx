import { createStackNavigator, type StackNavigationOptions } from '@react-navigation/stack';
import { useEffect } from 'react';
import { getScreenHeader } from '@/components/ScreenHeader';
import { ScreenNames } from '@/constants/screenNames';
import { useCheckAuth } from '@/hooks/queries/userQueryHooks';
import { SCREENS } from '@/navigation/screenRegistry';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { loadMapLibrary } from '@/platform/mapLibrary';
import { prefersReducedMotion } from '@/platform/motion';
import { setAppContext, setSentryUserInfo } from '@/services/crashReports';
import { NetworkDisconnectedScreen } from '@/services/network/NetworkDisconnectedScreen';
import { useNetInfoStore } from '@/stores/netInfoStore';
import { onDemand } from './onDemand';
import { screenComponents } from './screenComponents';
import { useFirstReads } from './useFirstReads';

const Stack = createStackNavigator();

const DEFAULTS: StackNavigationOptions = {
  // The library would leave browsers without transitions.
  animation: prefersReducedMotion() ? 'none' : 'default',
  // A replaced screen leaves over its successor, with the transition that it was given just before.
  animationTypeForReplace: 'pop',
  headerMode: 'screen',
  headerShown: false,
  gestureEnabled: false,
  cardStyle: { flex: 1, backgroundColor: 'white' },
};

/** Built once: a header made anew with each render would lose its state. */
const CONFIGS = SCREENS.map((row) => ({
  ...row,
  component: onDemand(screenComponents[row.name]),
  options: row.header && { header: getScreenHeader(row.header), headerShown: true },
}));

export const getConfigs = () => CONFIGS;

/** What every rider passes after the splash, up to the map. In a browser their files come over the network. */
const NEXT_PAGES = [ScreenNames.REGISTER_SCREEN, ScreenNames.DETECT_DEVICE_BIND_SCREEN, ScreenNames.DASHBOARD_SCREEN];
/** Running their code would hold up the first picture, and the question who the rider is. */
const NEXT_PAGES_AFTER_MS = 500;

function loadNextPages() {
  for (const name of NEXT_PAGES) {
    screenComponents[name]().catch(() => {
      // Asked for again when the page is opened.
    });
  }
  void loadMapLibrary();
}

type Config = (typeof CONFIGS)[number];

/** Without a network nearly every screen gives way to the one that says so. Its route stays as it is. */
export const checkNetInfoAndReplaceScreenComponent = (config: Config, isDisconnected: boolean): Config =>
  isDisconnected && !config.keepsItsPlaceOffline ? { ...config, component: NetworkDisconnectedScreen } : config;

export function RootStack() {
  const isDisconnected = useNetInfoStore(({ netInfo }) => netInfo.isDisconnected);
  const accountId = useCheckAuth().data?.accountId;
  const screen = useAppNavigation().getState()?.routes.at(-1)?.name;

  useFirstReads(accountId);
  useEffect(() => {
    void setSentryUserInfo(accountId);
  }, [accountId]);
  useEffect(() => setAppContext(screen), [screen]);
  useEffect(() => {
    const timer = setTimeout(loadNextPages, NEXT_PAGES_AFTER_MS);
    return () => clearTimeout(timer);
  }, []);

  return (
    <Stack.Navigator initialRouteName={ScreenNames.SPLASH_SCREEN} screenOptions={DEFAULTS}>
      {CONFIGS.map((config) => {
        const { name, component, options } = checkNetInfoAndReplaceScreenComponent(config, isDisconnected);
        return <Stack.Screen key={name} name={name} component={component} options={options} />;
      })}
    </Stack.Navigator>
  );
}
