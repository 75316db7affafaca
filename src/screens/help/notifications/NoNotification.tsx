/*
 * Fills an empty list's place with a picture and a line of text.
 */
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native';
import { computeImageScaleHeight } from '@/components/imageSize';
import { Text } from '@/components/Text';
import { Colors } from '@/styles/colors';
import notFound from '@/styles/images/not_found.png';
import { Typography } from '@/styles/typography';

/** After a read that succeeded and found nothing. `currentTab` names what there is none of. */
export function NoNotification({ currentTab }: { currentTab: string }) {
  // The picture is given three tenths of the window's width, so 120 in a window of 400. 212 and
  // 237 are handed over as its original size, and a new picture needs its own.
  const { width } = useWindowDimensions();
  return (
    <View style={styles.column}>
      <Image source={notFound} style={computeImageScaleHeight({ width: 212, height: 237 }, width * 0.3)} />
      <Text style={styles.text}>目前沒有{currentTab}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { alignItems: 'center', gap: 12, paddingTop: 120 },
  text: { ...Typography.body, color: Colors.TEXT_GRAY },
});
