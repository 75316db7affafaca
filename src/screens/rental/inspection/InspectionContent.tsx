/*
 * Renders a scrolling page of numbered checks with pictures, a tip below them and two tracked
 * buttons. It keeps no state and doesn't navigate: button ids, payloads, texts and press handlers
 * come from the caller, so the same page can serve different moments of a ride. Only the checks
 * themselves are fixed here.
 */
import { Image, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { PrimaryButton } from '@/components/PrimaryButton';
import { HOME_BAR_HEIGHT } from '@/components/ScreenHeader';
import { SecondButton } from '@/components/SecondButton';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { Colors } from '@/styles/colors';
import brake from '@/styles/images/NoviceTutorial/checkpoint1.png';
import throttle from '@/styles/images/NoviceTutorial/checkpoint2.png';
import steering from '@/styles/images/NoviceTutorial/checkpoint3.png';
import { Typography } from '@/styles/typography';

/**
 * The order here is the order on the page, and the numbers come from it: the first title is shown
 * as "1. 煞車檢查". Titles also serve as React keys, so they must differ from each other.
 */
const CHECKPOINTS = [
  { picture: brake, title: '煞車檢查', caption: '啟動車輛並按住煞車，用力將車輛往前推，煞車要能牢牢煞住車輛。' },
  { picture: throttle, title: '電門回彈', caption: '按下電門後放開，電門要能自動回彈。' },
  { picture: steering, title: '龍頭轉動', caption: '左右轉動龍頭，轉向要順暢。' },
];

/**
 * The ids and payloads go to the button tracking, the texts to the rider. A caller may leave the
 * payloads out.
 */
type Props = {
  confirmButtonId: string;
  cancelButtonId: string;
  confirmButtonText: string;
  cancelButtonText: string;
  confirmButtonPayload?: object;
  cancelButtonPayload?: object;
  tipsText: string;
  onConfirmButtonPress: () => void;
  onCancelButtonPress: () => void;
};

/**
 * One shared object, so an omitted payload keeps the same identity on every render; a `{}` written
 * as the default would be a new object each time.
 */
const NO_PAYLOAD = {};

/** The three checks before a ride, with two ways on. */
export function InspectionContent({
  confirmButtonId,
  cancelButtonId,
  confirmButtonText,
  cancelButtonText,
  confirmButtonPayload = NO_PAYLOAD,
  cancelButtonPayload = NO_PAYLOAD,
  tipsText,
  onConfirmButtonPress,
  onCancelButtonPress,
}: Props) {
  // Nine tenths of the window, for example 360 on a width of 400. The hook renders again when the
  // window changes, so the buttons follow.
  const buttonWidth = useWindowDimensions().width * 0.9;
  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      <View style={styles.checkpoints}>
        {CHECKPOINTS.map(({ picture, title, caption }, index) => (
          <View key={title} style={styles.checkpoint}>
            <Image source={picture} style={styles.picture} />
            <Text style={styles.title}>{`${index + 1}. ${title}`}</Text>
            <Text style={styles.caption}>{caption}</Text>
          </View>
        ))}
      </View>
      <View style={styles.tips}>
        <View style={styles.divider} />
        <Text style={styles.caption}>{tipsText}</Text>
      </View>
      <TrackedButton
        render={PrimaryButton}
        id={confirmButtonId}
        payload={confirmButtonPayload}
        title={confirmButtonText}
        width={buttonWidth}
        onPress={onConfirmButtonPress}
      />
      <TrackedButton
        render={SecondButton}
        id={cancelButtonId}
        payload={cancelButtonPayload}
        title={cancelButtonText}
        width={buttonWidth}
        borderColor={Colors.TRANSPARENT}
        onPress={onCancelButtonPress}
      />
    </ScrollView>
  );
}

/**
 * `content` adds the home bar's height to its bottom padding, so the last button can be scrolled
 * clear of it. `tips` stretches because `content` centres its children, which would otherwise
 * shrink it and its divider to the text's width.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.WHITE },
  content: { alignItems: 'center', paddingBottom: 20 + HOME_BAR_HEIGHT },
  checkpoints: { gap: 18, paddingTop: 12 },
  checkpoint: { width: 240, gap: 12 },
  picture: { width: 240, height: 155 },
  title: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '500' },
  caption: { ...Typography.caption1, color: Colors.TEXT_BLACK },
  tips: { alignSelf: 'stretch', gap: 16, marginVertical: 24, paddingHorizontal: 40 },
  divider: { height: 1, backgroundColor: Colors.LIGHT_GRAY },
});
