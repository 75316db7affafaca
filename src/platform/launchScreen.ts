import * as SplashScreen from 'expo-splash-screen';

/** The system's own launch picture stays until the app has something to show. */
export function hideLaunchScreen() {
  SplashScreen.hide();
}
