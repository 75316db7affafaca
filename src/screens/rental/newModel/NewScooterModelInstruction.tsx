/*
 * Leads a rider who has just rented the new scooter model through a carousel of instruction pages
 * inside a sheet. The current page and the tick are the only local state, and the carousel and the
 * main button both change pages through `turnTo`. On the last page the main button closes the
 * sheet once the box is ticked, while a second button records the instruction, closes the sheet
 * and moves on to returning the scooter.
 */
import { useState } from 'react';
import { Image, type ImageSourcePropType, ScrollView, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import Carousel from '@/components/Carousel';
import { ColoredCheckbox } from '@/components/ColoredCheckbox';
import { computeImageScaleHeight } from '@/components/imageSize';
import { PrimaryButton } from '@/components/PrimaryButton';
import { HOME_BAR_HEIGHT } from '@/components/ScreenHeader';
import { SecondButton } from '@/components/SecondButton';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { FAQ_LINK } from '@/constants/app';
import { ScreenNames } from '@/constants/screenNames';
import { useIsUserFirstTimeRiding } from '@/hooks/queries/userQueryHooks';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { openAddress } from '@/platform/links';
import { useWindowDimensions } from '@/platform/window';
import { Colors } from '@/styles/colors';
import welcome from '@/styles/images/NewScooterInstruction/instruction_1.png';
import brakes from '@/styles/images/NewScooterInstruction/instruction_2.png';
import bell from '@/styles/images/NewScooterInstruction/instruction_3.png';
import start from '@/styles/images/NewScooterInstruction/instruction_4.png';
import { Typography } from '@/styles/typography';
import { recordInstruction } from './newScooterModel';

/**
 * `height` belongs to the picture at `PICTURE_WIDTH`; the two together give the ratio it is scaled
 * by. `button` is the main button's text while the page is shown.
 */
type Page = { title: string; picture: ImageSourcePropType; height: number; button: string };

/** Of the window's height. */
export const SHEET_HEIGHT = 0.9;
/** The sheet's own handle, above what is rendered here. */
const HANDLE_HEIGHT = 24;
const PICTURE_WIDTH = 343;
/**
 * The last entry, whichever it is, gets the checkbox, the link and the way to give the scooter
 * back, so reordering moves these too. The newline in a title breaks it on the screen.
 */
const PAGES: Page[] = [
  { title: '您已成功租借全新車型', picture: welcome, height: 456, button: '立即查看' },
  { title: '雙煞車操作說明\n先左手，後右手，不可急按！', picture: brakes, height: 343, button: '下一步' },
  { title: '3.0 車體較重，請用力蹬地\n確保提供初始速度達到 3 km/h', picture: start, height: 343, button: '下一步' },
  { title: '簡單操作鈴鐺\n請用食指往下撥', picture: bell, height: 343, button: '開始騎乘' },
];

const ids = BUTTON_ID.MODAL('NEW_SCOOTER_MODEL_INSTRUCTION');

/** The new model in four pages. Riding on wants a tick on the last one; giving the scooter back doesn't. */
export function NewScooterModelInstruction({ onClose }: { onClose: () => void }) {
  const { width, height: windowHeight } = useWindowDimensions();
  const { push, replace } = useAppNavigation();
  // Decides where giving back leads. The main button stays disabled while this loads.
  const firstRide = useIsUserFirstTimeRiding();
  const [index, setIndex] = useState(0);
  const [isTicked, setIsTicked] = useState(false);
  // Taken from the list's length, so pages can be added or removed without a change here.
  const isLast = index === PAGES.length - 1;

  // Used for swipes and button presses alike. Each turn clears the tick, so a rider who leafs back
  // from the last page must tick again on return.
  const turnTo = (page: number) => {
    setIndex(page);
    setIsTicked(false);
  };
  // Needs no tick. The recording is started first and not awaited, so leaving the map doesn't wait
  // for it.
  const giveBack = () => {
    // The map goes away before the sheet can tell that it has closed.
    void recordInstruction();
    onClose();
    // On a first ride the reminder is pushed on top of the current screen; otherwise the bill
    // screen takes its place. A query that failed without data counts as not the first ride.
    if (firstRide.data) push(ScreenNames.NOVICE_TUTORIAL_RETURN_SCOOTER_REMINDER_SCREEN);
    else replace(ScreenNames.GETTING_BILL_SCREEN);
  };

  // The handle takes its share of the sheet first: a window 800 high leaves 800 * 0.9 - 24 = 696
  // for this view. The footer takes what it needs and the pages get the rest, so they shrink when
  // the last page's extra rows appear; each page scrolls for that reason.
  return (
    <View style={{ height: windowHeight * SHEET_HEIGHT - HANDLE_HEIGHT }}>
      <View style={styles.pages}>
        <Carousel
          carouselList={PAGES}
          carouselWidth={width}
          carouselItemWidth={width}
          currentCarouselItemIndex={index}
          onChangeCurrentCarouselItemIndex={turnTo}
          renderCarouselItem={({ title, picture, height }) => (
            <ScrollView contentContainerStyle={styles.page}>
              <Text style={styles.title}>{title}</Text>
              <Image source={picture} style={computeImageScaleHeight({ width: PICTURE_WIDTH, height }, width * 0.9)} />
            </ScrollView>
          )}
        />
      </View>
      <View style={styles.footer}>
        {isLast && (
          <View style={styles.understood}>
            <TrackedButton
              id={ids.SELECT(isTicked)}
              accessibilityRole="checkbox"
              aria-checked={isTicked}
              style={styles.tick}
              onPress={() => setIsTicked(!isTicked)}
            >
              {/* The row takes the press for both: the box flips by itself too, and twice is not at all. */}
              <View pointerEvents="none" aria-hidden>
                <ColoredCheckbox checked={isTicked} />
              </View>
              <Text style={styles.tickText}>我已理解以上安全說明，點擊</Text>
            </TrackedButton>
            <TrackedButton
              id={BUTTON_ID.MODAL().OPEN(FAQ_LINK.ACTIVATE)}
              accessibilityRole="link"
              hitSlop={12}
              onPress={() => void openAddress(FAQ_LINK.ACTIVATE).catch(() => {})}
            >
              <Text style={styles.link}>查看更多</Text>
            </TrackedButton>
          </View>
        )}
        <TrackedButton
          render={PrimaryButton}
          id={ids.CONFIRM}
          title={PAGES[index]?.button}
          width={width * 0.9}
          disabled={(isLast && !isTicked) || firstRide.isLoading}
          onPress={() => (isLast ? onClose() : turnTo(index + 1))}
        />
        {isLast && (
          <TrackedButton
            render={SecondButton}
            id={ids.GO_BACK}
            title="再想想！先還車"
            width={width * 0.9}
            onPress={giveBack}
          />
        )}
      </View>
    </View>
  );
}

/**
 * The footer's bottom padding is the larger of 20 and the home bar's height, not their sum.
 * `understood` wraps, so the link moves to a second row where the sentence leaves it no room.
 */
const styles = StyleSheet.create({
  pages: { flex: 1 },
  page: { alignItems: 'center', gap: 16, paddingTop: 8, paddingBottom: 16 },
  title: { ...Typography.headline, color: Colors.PRIMARY_2, fontWeight: '700', textAlign: 'center' },
  footer: {
    alignItems: 'center',
    gap: 12,
    paddingTop: 12,
    paddingBottom: Math.max(20, HOME_BAR_HEIGHT),
    backgroundColor: Colors.WHITE,
  },
  understood: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'center' },
  tick: { flexDirection: 'row', alignItems: 'center' },
  tickText: { ...Typography.caption1, color: Colors.TEXT_BLACK },
  link: { ...Typography.caption1, color: Colors.DARK_GREEN, fontWeight: '500', textDecorationLine: 'underline' },
});
