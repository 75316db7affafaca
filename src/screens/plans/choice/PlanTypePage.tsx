/*
 * Stacks the heading, a scroll view and the caller's footer into one page. `ridePlanType` picks
 * the title, the banner and the FAQ label, while the caller supplies the choice and the buttons.
 * The banner must stay first in the scroll view, because its negative margin counts on starting
 * right under the heading.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { ChoiceScrollView } from '@/components/ChoiceScrollView';
import { FAQAccordion } from '@/components/FAQAccordion';
import { HOME_BAR_HEIGHT } from '@/components/ScreenHeader';
import { ZENDESK_CONFIG } from '@/constants/zendesk';
import { Colors } from '@/styles/colors';
import { Shadows } from '@/styles/shadows';
import { PlanTypeBanner, PlanTypeHeading } from './PlanTypeBanner';
import type { PlanTypeOnSale } from './ridePlanTypes';

type Props = { ridePlanType: PlanTypeOnSale; onGoBack?: () => void; children: ReactNode; footer: ReactNode };

/** One kind of plan: what it is good for, what there is to choose, what riders ask, and the way on. */
export const PlanTypePage = ({ ridePlanType, onGoBack, children, footer }: Props) => (
  <View style={styles.page}>
    <PlanTypeHeading ridePlanType={ridePlanType} onGoBack={onGoBack} />
    <ChoiceScrollView style={styles.scroll} contentContainerStyle={styles.content}>
      <PlanTypeBanner ridePlanType={ridePlanType} />
      {children}
      <FAQAccordion label={ZENDESK_CONFIG.FAQ_LABELS[ridePlanType]} />
    </ChoiceScrollView>
    <View style={styles.footer}>{footer}</View>
  </View>
);

/**
 * The footer grows with its content from 120 upwards. Half the home bar is added to its bottom
 * padding: a bar of 34 would give 12 + 17 = 29.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.WHITE },
  scroll: { flex: 1 },
  content: { gap: 24, paddingBottom: 32 },
  footer: {
    minHeight: 120,
    gap: 12,
    paddingTop: 12,
    paddingBottom: 12 + HOME_BAR_HEIGHT / 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.WHITE,
    ...Shadows.AT_BOTTOM,
  },
});
