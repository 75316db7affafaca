/*
 * Fills the screen with a picture, the shared no-connection lines and a button that opens the
 * app's settings. It keeps no state and doesn't watch the network, so whatever renders it decides
 * when it goes away.
 */
import { Image, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { PrimaryButton } from '@/components/PrimaryButton';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { NO_CONNECTION } from '@/components/tellRider';
import { openAppSettings } from '@/platform/links';
import { Colors } from '@/styles/colors';
import picture from '@/styles/images/NetworkInfo/network_disconnected.png';
import { Typography } from '@/styles/typography';

/** The way back is the network's: when it returns, the app moves on by itself. */
export function NetworkDisconnectedScreen() {
  // Each line of the message is its own key, so no two lines may be the same. TrackedButton is
  // given PrimaryButton to draw, along with the props for its looks.
  return (
    <View style={styles.screen}>
      <Image source={picture} style={styles.picture} />
      <View>
        {NO_CONNECTION.map((line) => (
          <Text key={line} style={styles.text}>
            {line}
          </Text>
        ))}
      </View>
      <TrackedButton
        render={PrimaryButton}
        id={BUTTON_ID.MAIN.OPEN('setting')}
        title="去設定"
        width={120}
        height={50}
        customStyles={styles.button}
        customTextStyles={styles.label}
        onPress={() => {
          // Not awaited, so without the catch a failure would be an unhandled rejection.
          openAppSettings().catch(() => {
            // Some devices have no such page; the rider finds the settings as always.
          });
        }}
      />
    </View>
  );
}

/**
 * The button is white with a border and label in the text's colour.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 24, backgroundColor: Colors.WHITE },
  picture: { width: 124, height: 124 },
  text: { ...Typography.text, color: Colors.PRIMARY_2, textAlign: 'center' },
  button: { backgroundColor: Colors.WHITE, borderWidth: 1, borderColor: Colors.PRIMARY_2 },
  label: { ...Typography.caption1, color: Colors.PRIMARY_2 },
});
