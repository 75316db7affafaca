/*
 * Shows the name of the route it was opened under, so one component can serve any number of routes
 * without props. The name comes from React Navigation, which means it has to be rendered inside a
 * navigator's screen. A back button appears below it when hasPerviousRoute is true.
 */
import { useRoute } from '@react-navigation/native';
import { StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { PrimaryButton } from '@/components/PrimaryButton';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';

/** Stands in for a screen that is still to be built. */
export function UnbuiltScreen() {
  const { name } = useRoute();
  // Without a route to return to, the button is left out and just the name remains.
  const { goBack, hasPerviousRoute } = useAppNavigation();
  return (
    <View style={styles.screen}>
      <Text role="heading" style={styles.name}>
        {name}
      </Text>
      {hasPerviousRoute && (
        <TrackedButton render={PrimaryButton} id={BUTTON_ID.MAIN.GO_BACK} title="返回" width={200} onPress={goBack} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 24,
    padding: 24,
    backgroundColor: Colors.WHITE,
  },
  name: { ...Typography.body, color: Colors.PRIMARY_2, textAlign: 'center' },
});
