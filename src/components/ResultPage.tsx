/*
 * Lays out the page a rider sees once something has ended: a banner over the full width, a card
 * that may overlap its foot, then groups of details or the caller's own content, and the buttons
 * below. All but the buttons scroll together; those sit in the footer, outside the scroll view,
 * and stay in sight. The page keeps no state: the caller decides by its props which parts appear
 * and which button is busy.
 */
import type { ReactNode } from 'react';
import { Image, type ImageSourcePropType, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import type { CheckoutFieldGroup } from '@/models/checkout/fieldGroup';
import { Colors } from '@/styles/colors';
import successBanner from '@/styles/images/CheckOut/successful_checkout_banner.png';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { BackArrow } from './BackArrow';
import { cardFace } from './Card';
import { CheckoutDetailField } from './checkout/CheckoutDetailField';
import { computeImageScaleHeight } from './imageSize';
import { PageFooter } from './PageFooter';
import { PrimaryButton } from './PrimaryButton';
import { HEADER_MARGIN_TOP } from './ScreenHeader';
import { SecondButton } from './SecondButton';
import { Text } from './Text';
import { TrackedButton } from './TrackedButton';

/** All banners of results have these proportions. */
export const RESULT_BANNER = { width: 375, height: 269 };

/**
 * The id serves as React key and as the button's id for tracking, so it must differ between the
 * buttons of one page.
 */
export type ResultButton = {
  id: string;
  title: string;
  onPress: () => void;
  /** Takes no presses, and shows that something is going on. */
  isBusy?: boolean;
  /** The other answer: outlined. */
  isSecond?: boolean;
};

type Props = {
  /**
   * Left out, it is the banner of a successful checkout, so a page about a failure has to bring
   * its own.
   */
  banner?: ImageSourcePropType;
  /** An arrow over the banner: results have no header. */
  onGoBack?: () => void;
  title?: string;
  /**
   * Shown as it comes, without rounding or separators: 1234.5 reads "$ 1234.5".
   */
  amount?: number;
  /** Ends the card, below title and amount. */
  cardEnd?: ReactNode;
  /**
   * Titles serve as React keys and should differ; a group without one takes its index.
   */
  groups?: readonly CheckoutFieldGroup[];
  /** In place of the groups. */
  children?: ReactNode;
  /** From top to bottom. */
  buttons: readonly ResultButton[];
};

/** The card's margins and what it keeps free inside. */
const BESIDE_CARD_TEXT = 80;

/**
 * For content of the card that needs its width in numbers: a window 375 wide leaves 295. It is a
 * hook, so the caller renders again when the window changes.
 */
export const useCardTextWidth = () => useWindowDimensions().width - BESIDE_CARD_TEXT;

/** How something ended that the rider has paid or asked for, well or badly. */
export function ResultPage({
  banner = successBanner,
  onGoBack,
  title,
  amount,
  cardEnd,
  groups = [],
  children,
  buttons,
}: Props) {
  const { width } = useWindowDimensions();
  // Title and amount are compared with undefined, so an amount of 0 still gets its card. The end
  // is judged by truthiness: a false from a condition opens no empty card.
  const hasCard = title !== undefined || amount !== undefined || Boolean(cardEnd);
  return (
    <View style={styles.page}>
      <ScrollView style={styles.scroll} contentContainerStyle={styles.content}>
        <Image source={banner} style={computeImageScaleHeight(RESULT_BANNER, width)} />
        {onGoBack && (
          <View style={styles.back}>
            <BackArrow onPress={onGoBack} />
          </View>
        )}
        {hasCard && (
          <View style={styles.card}>
            {title !== undefined && (
              <Text role="heading" style={styles.title}>
                {title}
              </Text>
            )}
            {amount !== undefined && <Text style={styles.amount}>{`$ ${amount}`}</Text>}
            {cardEnd}
          </View>
        )}
        {children ??
          groups.map((group, index) => (
            <CheckoutDetailField key={group.title ?? index} field={group} containerStyles={styles.group} />
          ))}
      </ScrollView>
      <PageFooter>
        {buttons.map(({ isBusy = false, isSecond = false, ...button }) =>
          isSecond ? (
            <TrackedButton key={button.id} render={SecondButton} width="100%" disabled={isBusy} {...button} />
          ) : (
            <TrackedButton
              key={button.id}
              render={PrimaryButton}
              width="100%"
              disabled={isBusy}
              isPlayLoadingAnimation={isBusy}
              {...button}
            />
          ),
        )}
      </PageFooter>
    </View>
  );
}

/**
 * The negative margin pulls the card 32 up over the banner. The arrow is positioned absolutely, so
 * it takes no room between the two, and starts 48 from the top on an iPhone, 8 elsewhere.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.LIGHT_GRAY_8 },
  scroll: { flex: 1 },
  content: { paddingBottom: 24 },
  back: { position: 'absolute', top: HEADER_MARGIN_TOP + 8, left: 13 },
  card: {
    ...cardFace,
    alignItems: 'center',
    gap: 8,
    marginTop: -32,
    marginHorizontal: SIDE_MARGIN,
    marginBottom: 16,
    padding: 20,
  },
  title: { ...Typography.title2, color: Colors.PRIMARY_2, fontWeight: '700', textAlign: 'center' },
  amount: { ...Typography.largeTitle, color: Colors.PRIMARY_2, fontWeight: '700' },
  group: { borderTopWidth: 0, borderBottomWidth: 0, marginBottom: 8 },
});
