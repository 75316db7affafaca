/*
 * Prepares the app while the module loads, then exports its root component. Root asks for a
 * workbench request: one that holds a look draws a single sample, anything else the real app in
 * BaseView. Both stand inside the same gesture and safe area wrappers.
 */
import { lazy, Suspense } from 'react';
import { StyleSheet } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { SafeAreaProvider, SafeAreaView } from 'react-native-safe-area-context';
import { EnvConfig } from '@/constants/environment';
import { untilNobodyWaits } from '@/hooks/queries/appStart';
import { startCrashReports, wrapWithCrashReports } from '@/platform/crashReports';
import { loadFonts } from '@/platform/fonts';
import { keepLaunchScreen } from '@/platform/launchScreen';
import { workbenchRequest } from '@/platform/workbench';
import { showForegroundMessages } from '@/services/push/foregroundMessages';
import { PlatformOS } from '@/utils/platformOS';
import { redact } from '@/utils/redact';
import { BaseView } from './BaseView';

// These calls run once on import, before Root is first drawn. Crash reports come first, so that a
// failure in the later calls can already be reported.
startCrashReports(EnvConfig.SENTRY_DSN, redact);
keepLaunchScreen();
loadFonts(untilNobodyWaits);
showForegroundMessages();

// Headers keep room for an iPhone's status bar themselves; Android draws below its own unless told otherwise.
const EDGES = new PlatformOS().isAndroid ? (['top', 'bottom'] as const) : [];

/**
 * Loaded lazily, so the samples of all features are not run when the real app starts.
 */
const LookPage = lazy(() => import('./LookPage'));

function Root({ version = '' }: { version?: string }) {
  // Set while rendering, not in an effect: the children render after this line and can already
  // read it.
  EnvConfig.version = version;
  const request = workbenchRequest();
  return (
    <GestureHandlerRootView style={styles.fill}>
      <SafeAreaProvider>
        <SafeAreaView edges={EDGES} style={styles.fill}>
          {request && 'look' in request ? (
            <Suspense>
              <LookPage name={request.look} />
            </Suspense>
          ) : (
            <BaseView />
          )}
        </SafeAreaView>
      </SafeAreaProvider>
    </GestureHandlerRootView>
  );
}

export const App = wrapWithCrashReports(Root);

const styles = StyleSheet.create({ fill: { flex: 1 } });
