import type { ReactNode } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { useWindowDimensions } from '@/platform/window';
import { Colors } from '@/styles/colors';
import failed from '@/styles/images/illustration_ip_tumbix-break_3x.png';
import succeeded from '@/styles/images/uploadImageSuccessImage.png';
import { Typography } from '@/styles/typography';
import { BUTTON_ID } from './buttonId';
import { PrimaryButton } from './PrimaryButton';
import { HEADER_MARGIN_TOP, HOME_BAR_HEIGHT } from './ScreenHeader';
import { SecondButton } from './SecondButton';
import { Text } from './Text';
import { TrackedButton } from './TrackedButton';

/** On narrower ones the lines of the advice would run from edge to edge. */
const SMALL_PHONE = 360;

const TITLES = { ON_GOING: '正在上傳你的照片', SUCCESS: '上傳成功', FAILURE: '上傳失敗' };

export type UploadState = keyof typeof TITLES;

type Props = {
  state: UploadState;
  /** What to do after a failure, and its colour. */
  advice: string;
  adviceColor: string;
  /** Between it and the picture, as a share of the window's height. */
  space?: number;
  onRetry: () => void;
  /** The other way on after a failure. */
  giveUp: { id: string; title: string; onPress: () => void };
  /** Rendered while the photo is on its way. */
  children: ReactNode;
};

/** How the upload of a photo goes, for a screen that does nothing else. */
export function PhotoUploadPage({ state, advice, adviceColor, space = 0.1, onRetry, giveUp, children }: Props) {
  const { width, height } = useWindowDimensions();
  return (
    <View style={styles.screen}>
      <Text role="heading" style={styles.title}>
        {TITLES[state]}
      </Text>
      {state === 'ON_GOING' && (
        <>
          <Text style={styles.line}>上傳中...</Text>
          {children}
        </>
      )}
      {state === 'SUCCESS' && <Image source={succeeded} style={{ width, height: width }} />}
      {state === 'FAILURE' && (
        <>
          <Text style={[styles.line, width < SMALL_PHONE && Typography.caption1, { color: adviceColor }]}>
            {advice}
          </Text>
          <Image
            source={failed}
            resizeMode="contain"
            style={{ width: width * 0.3733, height: width * 0.3333, marginTop: height * space }}
          />
          <View style={styles.buttons}>
            <TrackedButton
              render={PrimaryButton}
              id={BUTTON_ID.MAIN.RETRY('upload')}
              title="再試一次"
              width={width * 0.9}
              onPress={onRetry}
            />
            <TrackedButton render={SecondButton} width={width * 0.9} {...giveUp} />
          </View>
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: {
    flex: 1,
    alignItems: 'center',
    paddingTop: HEADER_MARGIN_TOP + 80,
    paddingBottom: Math.max(24, HOME_BAR_HEIGHT),
    backgroundColor: Colors.WHITE,
  },
  title: { ...Typography.title, color: Colors.PRIMARY_2, fontWeight: '700' },
  line: { ...Typography.text, marginTop: 12, color: Colors.PRIMARY_2, textAlign: 'center' },
  buttons: { gap: 12, marginTop: 'auto' },
});
