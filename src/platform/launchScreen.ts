import * as SplashScreen from 'expo-splash-screen';

/** By itself the system's own launch picture would go with the first render, which is still empty. */
export function keepLaunchScreen() {
  SplashScreen.preventAutoHideAsync().catch(() => {
    // Then it goes by itself.
  });
}

export function hideLaunchScreen() {
  SplashScreen.hide();
}
