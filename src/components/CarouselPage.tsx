/*
 * Lays a full screen out of a top row, a carousel of pages, dots and one or two buttons. The index
 * is kept here and changed by the buttons and by swipes alike; the page it points to decides the
 * top row and the button texts. Callers hear of button presses, not of swipes. In low windows the
 * height left for each picture is worked out from the window and the parts around it, and two
 * thresholds move those parts closer together.
 */
import { type ReactNode, useState } from 'react';
import {
  Image,
  type ImageSourcePropType,
  type ImageStyle,
  ScrollView,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  View,
} from 'react-native';
import { useWindowDimensions } from '@/platform/window';
import { Colors } from '@/styles/colors';
import backArrow from '@/styles/images/icon_30px_arrow_back_3x.png';
import { Typography } from '@/styles/typography';
import { BUTTON_ID } from './buttonId';
import Carousel, { Pagination } from './Carousel';
import { EvenText } from './EvenText';
import { PrimaryButton } from './PrimaryButton';
import { SecondButton } from './SecondButton';
import { Text } from './Text';
import { TrackedButton } from './TrackedButton';

/**
 * The title stands twice: in the bar and below the picture.
 */
type TopBar = { barTitleSource?: ImageSourcePropType; barTitle?: string };

/**
 * What a page leaves out of its button texts comes from the props of the whole carousel.
 */
export type CarouselPageItem = {
  source?: ImageSourcePropType;
  title?: string;
  /** Each line centred on its own. */
  contentSplitByRow?: readonly ReactNode[];
  /**
   * Flowing text, which EvenText sets within a given width.
   */
  content?: ReactNode;
  customCarouseImageStyles?: StyleProp<ImageStyle>;
  customContentTextStyles?: StyleProp<TextStyle>;
  bottomButtonContent?: string;
  bottomSecondButtonContent?: string;
  topBar?: TopBar;
};

/** In windows lower than this the picture gives way, so that the buttons stay in sight. */
const LOW_WINDOW = 740;
/** What stands beside the picture on a page with one button and three lines of text. */
const BESIDE_PICTURE = 390;
/** What stands beside the picture on a page with a top bar, which has a single line of text. */
const BESIDE_PICTURE_WITH_BAR = 260;
/**
 * Taken from the picture on pages that have a second button.
 */
const SECOND_BUTTON = 72;
/** In windows lower than this all parts stand closer, or a page with many lines would leave its picture no room. */
const VERY_LOW_WINDOW = 640;
/** What that saves above the pages and below them, and beside a title. */
const SAVED = 36;
/**
 * Counts only without a top bar, since the layout with a bar draws no such title.
 */
const SAVED_BY_TITLE = 27;
/**
 * As many lines as the measure for a page without a bar already holds; only further ones cost the
 * picture height.
 */
const LINES = 3;

/** Of the window's width. */
const CONTENT_WIDTH = 0.74;

/** All pages stand side by side, so the highest of them moves the buttons of each. */
function pictureRoom(
  windowHeight: number,
  { contentSplitByRow = [], topBar }: CarouselPageItem,
  hasSecondButton: boolean,
) {
  // No limit: a maxHeight of undefined leaves the picture its own height.
  if (windowHeight >= LOW_WINDOW) return undefined;
  const moreLines = Math.max(0, contentSplitByRow.length - LINES) * Typography.text.lineHeight;
  // Further lines do not count with a top bar, as that layout does not draw them.
  const besidePicture = topBar ? BESIDE_PICTURE_WITH_BAR : BESIDE_PICTURE + moreLines;
  const saved = windowHeight < VERY_LOW_WINDOW ? SAVED + (topBar ? 0 : SAVED_BY_TITLE) : 0;
  // A window of 600 without a bar and with three lines gives 600 + 36 + 27 - 390 = 273, and a
  // second button leaves 201. With a bar and one button it is 600 + 36 - 260 = 376.
  return windowHeight + saved - besidePicture - (hasSecondButton ? SECOND_BUTTON : 0);
}

type Props = {
  carouselList?: readonly CarouselPageItem[];
  /** The callbacks get the page on which the button was pressed. */
  onPressTopLeftButton?: (index: number) => void;
  /**
   * Unlike the callbacks for back and next, this one and the one for the second button get no page
   * index.
   */
  onPressTopRightButton?: () => void;
  onPressBottomButton?: (index: number) => void;
  onPressSecondBottomButton?: () => void;
  /** null: no text. */
  topRightButtonContent?: string | null;
  bottomButtonContent?: string;
  bottomSecondButtonContent?: string;
  /**
   * The way back is otherwise missing on the first page, where there is no page to return to.
   */
  showBackOnTheFirstIndex?: boolean;
  isCircleImage?: boolean;
  /**
   * When false, there is no way back on any page without a top bar, and the skip text shows from
   * the first page on instead of the second.
   */
  isTopLeftButton?: boolean;
};

/**
 * The topBar is that of the page in sight, handed to each page, while room is worked out from the
 * item itself.
 */
type PageProps = { item: CarouselPageItem; topBar?: TopBar; isCircle: boolean; isTight: boolean; room?: number };

/**
 * Draws one of two layouts: with a bar, a tall picture and the bar's title; without, picture,
 * title, lines and flowing text, each only if given. In both, maxHeight stands last among the
 * picture's styles, so a custom style cannot lift the limit.
 */
function Page({ item, topBar, isCircle, isTight, room }: PageProps) {
  const { source, title, contentSplitByRow, content, customCarouseImageStyles, customContentTextStyles } = item;
  // EvenText needs its width in points, and the text style has the same width as margins: in a
  // window of 400 that is 296, with 13% left free on either side.
  const { width } = useWindowDimensions();
  if (topBar) {
    return (
      <View>
        {source && (
          <Image source={source} style={[styles.tallPicture, customCarouseImageStyles, { maxHeight: room }]} />
        )}
        <Text style={styles.barTitle}>{topBar.barTitle}</Text>
      </View>
    );
  }
  const text = [styles.text, customContentTextStyles];
  return (
    <View style={styles.page}>
      {source && (
        <Image
          source={source}
          style={[isCircle ? styles.circle : styles.picture, customCarouseImageStyles, { maxHeight: room }]}
        />
      )}
      {title ? (
        <Text role="heading" style={[styles.title, isTight && styles.tightTitle]}>
          {title}
        </Text>
      ) : null}
      {contentSplitByRow?.map((line, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the lines of a page never change
        <Text key={index} style={text}>
          {line}
        </Text>
      ))}
      {content ? (
        <EvenText width={width * CONTENT_WIDTH} style={text}>
          {content}
        </EvenText>
      ) : null}
    </View>
  );
}

/** A full-screen introduction, page by page. */
export default function CarouselPage({
  carouselList = [],
  onPressTopLeftButton,
  onPressTopRightButton,
  onPressBottomButton,
  onPressSecondBottomButton,
  topRightButtonContent = '略過',
  bottomButtonContent = '下一步',
  bottomSecondButtonContent = '',
  showBackOnTheFirstIndex = false,
  isCircleImage = false,
  isTopLeftButton = true,
}: Props) {
  const window = useWindowDimensions();
  const [index, setIndex] = useState(0);
  // An empty list gives an empty page, so the reads below find nothing and the shared texts apply.
  const page = carouselList[index] ?? {};
  const width = window.width * 0.9;
  // A function, because the top level needs the text of the page in sight and the picture's room
  // that of each item.
  const secondTitleOf = (item: CarouselPageItem) => item.bottomSecondButtonContent || bottomSecondButtonContent;
  const secondTitle = secondTitleOf(page);
  const isTight = window.height < VERY_LOW_WINDOW;

  // On the first page nothing turns and only the caller is told, who can then leave the screen.
  const goBack = () => {
    if (index > 0) setIndex(index - 1);
    // The index is still that of this render, so the caller gets the page that was pressed, not
    // the one being turned to.
    onPressTopLeftButton?.(index);
  };
  const goOn = () => {
    // The last page does not turn: with three pages a press on index 2 stays there and calls back
    // with 2, by which the caller can tell the end.
    if (index < carouselList.length - 1) setIndex(index + 1);
    onPressBottomButton?.(index);
  };
  // Without a text there is nothing to press.
  const skip = topRightButtonContent ? (
    <TrackedButton id={BUTTON_ID.MAIN.IGNORE} style={styles.control} onPress={() => onPressTopRightButton?.()}>
      <Text style={styles.skip}>{topRightButtonContent}</Text>
    </TrackedButton>
  ) : null;

  // The content is at least as high as the window, which gives the automatic margin above the
  // buttons room to push them to the bottom; higher content scrolls.
  return (
    <ScrollView
      style={styles.screen}
      contentContainerStyle={[styles.content, isTight && styles.tightContent, { minHeight: window.height }]}
    >
      {page.topBar ? (
        <View style={[styles.top, styles.topBar]}>
          {page.topBar.barTitleSource && <Image source={page.topBar.barTitleSource} style={styles.barPicture} />}
          <Text style={Typography.headline}>{page.topBar.barTitle}</Text>
        </View>
      ) : (
        <View style={styles.top}>
          {isTopLeftButton && (index !== 0 || showBackOnTheFirstIndex) ? (
            <TrackedButton
              id={BUTTON_ID.MAIN.GO_BACK}
              accessibilityLabel="返回"
              style={styles.control}
              onPress={goBack}
            >
              <Image source={backArrow} style={styles.arrow} />
            </TrackedButton>
          ) : (
            <View />
          )}
          {(!isTopLeftButton || index > 0) && skip}
        </View>
      )}
      <Carousel
        carouselList={carouselList}
        carouselItemWidth={window.width}
        carouselWidth={window.width}
        currentCarouselItemIndex={index}
        onChangeCurrentCarouselItemIndex={setIndex}
        renderCarouselItem={(item) => (
          <Page
            item={item}
            topBar={page.topBar}
            isCircle={isCircleImage}
            isTight={isTight}
            room={pictureRoom(window.height, item, Boolean(secondTitleOf(item)))}
          />
        )}
      />
      <Pagination
        dotsLength={carouselList.length}
        activeDotIndex={index}
        dotStyle={styles.dot}
        inactiveDotStyle={styles.inactiveDot}
        containerStyle={[styles.dots, isTight && styles.tightDots]}
      />
      <View style={[styles.buttons, window.height < LOW_WINDOW && styles.closeToTheEdge]}>
        <TrackedButton
          render={PrimaryButton}
          id={BUTTON_ID.MAIN.CONFIRM}
          width={width}
          title={page.bottomButtonContent || bottomButtonContent}
          onPress={goOn}
        />
        {secondTitle ? (
          <TrackedButton
            render={SecondButton}
            id={BUTTON_ID.MAIN.GO_BACK}
            width={width}
            title={secondTitle}
            onPress={() => onPressSecondBottomButton?.()}
          />
        ) : null}
      </View>
    </ScrollView>
  );
}

/**
 * The low-window styles are laid over the normal ones and change only distances. What they save is
 * counted in pictureRoom, so the spacing and those constants have to change together.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.WHITE },
  content: { paddingTop: 44 },
  tightContent: { paddingTop: 24 },
  top: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center', minHeight: 44 },
  topBar: { justifyContent: 'center' },
  barPicture: { width: 101, height: 40, resizeMode: 'contain' },
  barTitle: { ...Typography.headline, textAlign: 'center' },
  control: { minWidth: 44, minHeight: 44, paddingHorizontal: 16, justifyContent: 'center' },
  arrow: { width: 30, height: 30 },
  skip: { ...Typography.body, color: Colors.PRIMARY_2, fontWeight: '500' },
  page: { alignItems: 'center' },
  tallPicture: { width: '100%', height: 562, resizeMode: 'contain' },
  picture: { width: '90%', height: 275, resizeMode: 'contain' },
  circle: { width: 295, height: 295, resizeMode: 'contain' },
  title: {
    ...Typography.title1,
    color: Colors.TEXT_BLACK,
    fontWeight: '900',
    textAlign: 'center',
    marginTop: 35,
    marginBottom: 20,
  },
  tightTitle: { marginTop: 16, marginBottom: 12 },
  text: {
    ...Typography.text,
    color: Colors.PRIMARY_2,
    textAlign: 'center',
    marginHorizontal: `${(100 - 100 * CONTENT_WIDTH) / 2}%`,
  },
  dots: { marginVertical: 20 },
  tightDots: { marginVertical: 12 },
  dot: {
    width: 12,
    height: 12,
    marginHorizontal: 2,
    backgroundColor: Colors.WHITE,
    borderWidth: 3,
    borderColor: Colors.PRIMARY_1_ENHANCED,
  },
  inactiveDot: { width: 10, height: 10, borderWidth: 0, backgroundColor: Colors.LIGHT_GRAY },
  buttons: { marginTop: 'auto', alignItems: 'center', gap: 12, paddingBottom: 90 },
  closeToTheEdge: { paddingBottom: 24 },
});
