import { Image, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Colors } from '@/styles/colors';
import dinosaur from '@/styles/images/illustration_tobrin_3x.png';
import { Typography } from '@/styles/typography';
import { computeImageScaleHeight } from './imageSize';
import { Text } from './Text';

const PICTURE = { width: 294, height: 249 };

export function NoData() {
  const { width } = useWindowDimensions();
  return (
    <View style={[styles.column, { width }]}>
      <Image source={dinosaur} style={computeImageScaleHeight(PICTURE, width * 0.3)} />
      <Text style={styles.text}>尚無資訊</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', paddingBottom: 72 },
  text: { ...Typography.body, color: Colors.TEXT_GRAY, marginTop: 16 },
});
