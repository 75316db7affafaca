import { useEffect } from 'react';
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native';
import { computeImageScaleHeight } from '@/components/imageSize';
import { ScreenNames } from '@/constants/screenNames';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { hideLaunchScreen } from '@/platform/launchScreen';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import banner from '@/styles/images/ravo_splash_banner.png';

const SHOWN_MS = 3000;
const BANNER = { width: 258, height: 130 };

export function RavoSplashScreen() {
  const { isFocused, replace } = useAppNavigation();
  const { width } = useWindowDimensions();

  // biome-ignore lint/correctness/useExhaustiveDependencies: one timer, and the move of the first render serves
  useEffect(() => {
    hideLaunchScreen();
    // It outlives the screen: whatever opened another one meanwhile, updates wait for the splash to be over.
    setTimeout(() => {
      useUserStore.setState({ isAlreadyShowSplash: true });
      // A link or a notification has led the rider on: they stay there.
      if (isFocused()) replace(ScreenNames.REGISTER_SCREEN);
    }, SHOWN_MS);
  }, []);

  return (
    <View testID="splash" style={styles.screen}>
      <Image source={banner} accessibilityLabel="ravo" style={computeImageScaleHeight(BANNER, width * 0.8)} />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: Colors.PRIMARY_1 },
});
