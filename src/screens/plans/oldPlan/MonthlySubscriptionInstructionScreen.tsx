/*
 * Leads riders through three fixed pages on how the monthly usage plans differ from the old
 * monthly rents, then sends them on. The carousel reports the index of each press, and the screen
 * acts at the two ends only. Back on the first page leaves; the bottom button on the last page
 * opens confirmScreen or, without a valid one, the notice on switching plans.
 */
import { StyleSheet } from 'react-native';
import CarouselPage, { type CarouselPageItem } from '@/components/CarouselPage';
import { EvenText } from '@/components/EvenText';
import { Text } from '@/components/Text';
import { ScreenNames as S, type ScreenName } from '@/constants/screenNames';
import { isScreenName } from '@/navigation/linkRules';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import first from '@/styles/images/MonthlySubscriptionInstruction/monthly_subscription_instruction_1.png';
import second from '@/styles/images/MonthlySubscriptionInstruction/monthly_subscription_instruction_2.png';
import third from '@/styles/images/MonthlySubscriptionInstruction/monthly_subscription_instruction_3.png';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    MONTHLY_SUBSCRIPTION_INSTRUCTION_SCREEN: { /** Where the last page leads. */ confirmScreen?: ScreenName };
  }
}

/**
 * The no-break spaces set the bold term off from its neighbours. JSX drops the line breaks between
 * the pieces of a sentence, so the gap has to be part of the text.
 */
const Term = ({ text }: { text: string }) => <Text style={styles.term}>{`\u00a0 ${text} \u00a0`}</Text>;

const PAGES: CarouselPageItem[] = [
  {
    source: first,
    title: '什麼是月用量方案',
    content: (
      <EvenText>
        歡迎使用
        <Term text="月租方案" />與
        <Term text="月用量方案" />
        轉換。月用量方案為 ravo 2023 年8 月新推出的方案模式。
      </EvenText>
    ),
  },
  {
    source: second,
    title: '更彈性的時數',
    content: '有別於月租方案，月用量方案現在時數不夠可以再加值時數在該月訂閱中。',
  },
  { source: third, title: '更簡單的方案', content: '有別於月租方案，月用量方案不用再綁定合約，隨時終止。' },
];

/** Tells riders on an old monthly rent how today's plans differ. */
export function MonthlySubscriptionInstructionScreen({
  route: { params },
}: ScreenProps<'MONTHLY_SUBSCRIPTION_INSTRUCTION_SCREEN'>) {
  const { navigate, goBack } = useAppNavigation();
  const confirmScreen = params?.confirmScreen;
  // The name comes in as a route parameter, so it is checked while running and not just by its
  // type.
  const leave = () => {
    // Which parameters the screen needs, nobody here can tell.
    const target = isScreenName(confirmScreen) ? confirmScreen : S.SWITCH_PLAN_NOTICE_SCREEN;
    // The cast is for the type check alone: the screen that opens is the one in target, and it
    // gets no parameters.
    navigate(target as typeof S.SWITCH_PLAN_NOTICE_SCREEN);
  };
  // With three pages the top button acts at index 0 and the bottom one at index 2. At the other
  // indexes the handlers do nothing, and turning the page is left to CarouselPage.
  return (
    <CarouselPage
      carouselList={PAGES}
      showBackOnTheFirstIndex
      topRightButtonContent=""
      onPressTopLeftButton={(index) => index === 0 && goBack()}
      onPressBottomButton={(index) => index === PAGES.length - 1 && leave()}
    />
  );
}

const styles = StyleSheet.create({ term: { fontWeight: '700' } });
