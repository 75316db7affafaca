/*
 * Lays out a page from a scrolling part, which holds the picture, the words, a notice and the
 * caller's children, and a footer with the buttons. It keeps no state: the caller passes
 * everything in, and a press goes to the `onPress` of its button. With no buttons the whole footer
 * is left out, and the footnote with it.
 */
import type { ReactNode } from 'react';
import { Image, type ImageSourcePropType, StyleSheet, useWindowDimensions, View } from 'react-native';
import { ChoiceScrollView } from '@/components/ChoiceScrollView';
import { EvenText } from '@/components/EvenText';
import { computeImageScaleHeight } from '@/components/imageSize';
import { PageFooter } from '@/components/PageFooter';
import { PrimaryButton } from '@/components/PrimaryButton';
import { SecondButton } from '@/components/SecondButton';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { Colors } from '@/styles/colors';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { UnfinishedNotice } from './UnfinishedNotice';

/**
 * Goes to computeImageScaleHeight with the window width when the caller names no size, so a
 * picture of another shape needs its own `bannerSize`.
 */
const BANNER = { width: 375, height: 186 };

export type PageButton = {
  /**
   * Also the React key in the footer, so two buttons of one page must not share an id.
   */
  id: string;
  title: string;
  onPress: () => void;
  /**
   * Reaches TrackedButton through the spread, as id, title and onPress do. `isSecond` and
   * `isDisabled` are taken out before it and turned into `render` and `disabled`.
   */
  payload?: object;
  isDisabled?: boolean;
  /** The other answer: outlined. */
  isSecond?: boolean;
};

type Props = {
  banner: ImageSourcePropType;
  /** Of the picture, where it has other proportions. */
  bannerSize?: typeof BANNER;
  /** Each on a line of its own. */
  titles: readonly string[];
  /**
   * Each string is its own React key, as with the titles, so none may appear twice in one list.
   */
  texts?: readonly string[];
  /** What the last press has left undone. */
  notice?: string | false;
  /** Below the texts: what there is to choose. */
  children?: ReactNode;
  /** Above the buttons. */
  footnote?: string;
  /** From top to bottom. */
  buttons: readonly PageButton[];
};

/** One offer or question about the rider's plan: a picture, what it is about, and the answers. */
export function BannerPage({
  banner,
  bannerSize = BANNER,
  titles,
  texts = [],
  notice,
  children,
  footnote,
  buttons,
}: Props) {
  // The titles get what the side margins leave: in a window 390 wide, margins of 16 would leave
  // 358. The padding of `words` uses the same constant, and the two must change together.
  const { width } = useWindowDimensions();
  return (
    <View style={styles.page}>
      <ChoiceScrollView style={styles.scroll} contentContainerStyle={styles.content}>
        <Image source={banner} style={computeImageScaleHeight(bannerSize, width)} />
        <View style={styles.words}>
          <View role="heading">
            {titles.map((title) => (
              <EvenText key={title} width={width - 2 * SIDE_MARGIN} style={styles.title}>
                {title}
              </EvenText>
            ))}
          </View>
          {texts.map((text) => (
            <Text key={text} style={styles.text}>
              {text}
            </Text>
          ))}
        </View>
        <UnfinishedNotice text={notice} />
        {children}
      </ChoiceScrollView>
      {buttons.length > 0 && (
        <PageFooter>
          {footnote !== undefined && <Text style={styles.footnote}>{footnote}</Text>}
          {buttons.map(({ isSecond = false, isDisabled = false, ...button }) => (
            <TrackedButton
              key={button.id}
              render={isSecond ? SecondButton : PrimaryButton}
              width="100%"
              disabled={isDisabled}
              {...button}
            />
          ))}
        </PageFooter>
      )}
    </View>
  );
}

/**
 * `page` and `scroll` both have flex: 1, so the scroll view takes the height that the footer
 * leaves, and long texts scroll instead of pushing the buttons away.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.WHITE },
  scroll: { flex: 1 },
  content: { paddingBottom: 24 },
  words: { gap: 12, paddingHorizontal: SIDE_MARGIN, paddingTop: 20, paddingBottom: 8 },
  title: { ...Typography.title2, color: Colors.PRIMARY_2, fontWeight: '700' },
  text: { ...Typography.text, color: Colors.TEXT_BLACK },
  footnote: { ...Typography.caption1, color: Colors.TEXT_GRAY_1, textAlign: 'center' },
});
