/*
 * Tells the rider what ending a contract early costs and asks for a decision. useEndedContract
 * turns the id from the route into the contract, its ride plan and the damages, and SubjectGate
 * hands them to Notice once they are there. Going on pushes the checkout screen with the id, while
 * the close button and 返回 share one handler for going back. Nothing is ended or charged on this
 * page.
 */
import type { ReactNode } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { computeImageScaleHeight } from '@/components/imageSize';
import { PrimaryButton } from '@/components/PrimaryButton';
import { SecondButton } from '@/components/SecondButton';
import { SubjectGate } from '@/components/SubjectGate';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { DAY_CAN_REFUNDABLE } from '@/constants/app';
import { ScreenNames as S } from '@/constants/screenNames';
import { Contract } from '@/models/contract';
import { checkUserContractIsBuyWithinDays, checkUserHasNoRentalLogsBetweenContract } from '@/models/plan/refundability';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useWindowDimensions } from '@/platform/window';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import closeIcon from '@/styles/images/icon_30px_close_inv_3x.png';
import banner from '@/styles/images/TerminationContract/liquidated_damages_banner.png';
import { Typography } from '@/styles/typography';
import { DateClass } from '@/utils/date';
import { useCancelChangePlanQualification } from './useCancelChangePlanQualification';
import { type EndedContract, useEndedContract } from './useEndedContract';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    LIQUIDATED_DAMAGES_CHECK_SCREEN: { /** That the rider wants to end. */ userContractId: number | null };
  }
}

/**
 * The proportions from which the banner's size is worked out for the width of the card.
 */
const LIQUIDATED_DAMAGES_CHECK_BANNER_SCALE = { width: 355, height: 176 };
/**
 * The space above the card in a window that can hold both, which takes a height of 80 + 627 = 707.
 */
const CARD_TOP = 80;
const CARD_HEIGHT = 627;
/**
 * Takes the place of CARD_TOP in lower windows, and is also the least space left above and below
 * the card.
 */
const BESIDE_LOW_CARD = 16;
/**
 * The banner's height in a low window. Its width stays as computed, so the card is still spanned
 * from side to side.
 */
const LOW_PICTURE = 96;

const ALREADY_RIDDEN = '您在七天內有騎乘紀錄，因此不符合 7天內的特許退款。';

/**
 * Gets its data complete from the gate, so it needs no handling of loading or absence. In the
 * amount, a non-breaking space ties NT$ to the number, so that a line break cannot part them.
 */
function Notice({ ended: { id, userContract, userRidePlan, damages } }: { ended: EndedContract }) {
  const { push, navigate } = useAppNavigation();
  const { width, height } = useWindowDimensions();
  const { onHandle: goBack } = useCancelChangePlanQualification({ onNavigate: (screen) => navigate(screen) });
  const rentalLogs = useUserStore(({ user }) => user.rentalLogs);

  const { contractInstallment, contract, createdAt } = userContract;
  const name = Contract.getShowName(userRidePlan.ridePlan, contractInstallment, contract.nickname, {
    suffixText: '方案',
  });
  // True only for a contract bought within DAY_CAN_REFUNDABLE days that has rental logs. Only then
  // is the line about the refund shown: without rides it would be untrue, and after those days the
  // refund is no longer a question.
  const hasRidden =
    checkUserContractIsBuyWithinDays(createdAt, DAY_CAN_REFUNDABLE) &&
    !checkUserHasNoRentalLogsBetweenContract(userContract.id, rentalLogs);
  const cardWidth = width * 0.9;
  // Where the card is cut short the picture gives way: nobody may miss the amount.
  const isLow = height < CARD_TOP + CARD_HEIGHT;
  const picture = computeImageScaleHeight(LIQUIDATED_DAMAGES_CHECK_BANNER_SCALE, cardWidth);
  // The card gets its full 627 or what the window leaves after 16 above and 16 below: a height of
  // 667 still gives 627, while 600 gives 568. The buttons lie outside the ScrollView, so they stay
  // in reach while the banner and the words scroll.
  return (
    <View style={[styles.backdrop, { paddingTop: isLow ? BESIDE_LOW_CARD : CARD_TOP }]}>
      <View style={[styles.card, { width: cardWidth, height: Math.min(CARD_HEIGHT, height - 2 * BESIDE_LOW_CARD) }]}>
        <ScrollView contentContainerStyle={styles.content}>
          <Image source={banner} style={isLow ? { ...picture, height: LOW_PICTURE } : picture} />
          <TrackedButton
            id={BUTTON_ID.MAIN.GO_BACK}
            accessibilityLabel="關閉"
            hitSlop={0}
            style={styles.close}
            onPress={goBack}
          >
            <Image source={closeIcon} style={styles.closeIcon} />
          </TrackedButton>
          <View style={styles.words}>
            <Text role="heading" style={styles.title}>
              你確定要取消方案嗎？
            </Text>
            <Line>
              <Text style={styles.text}>{`您仍可享受 ${name}優惠至${new DateClass(userRidePlan.endDate).YMD}`}</Text>
            </Line>
            {hasRidden && (
              <Line>
                <Text style={styles.text}>{ALREADY_RIDDEN}</Text>
              </Line>
            )}
            <Line>
              <Text style={styles.text}>
                根據原始的訂閱合約，如果您現在取消並提前結束您的綁約，便需要支付{' '}
                <Text style={styles.damages}>{`NT$\u00A0${damages}`}</Text>
                {' 的違約費用。'}
              </Text>
            </Line>
          </View>
        </ScrollView>
        <View style={styles.buttons}>
          <TrackedButton
            render={PrimaryButton}
            id={BUTTON_ID.MAIN.CONFIRM}
            title="確定取消"
            width="100%"
            onPress={() => push(S.LIQUIDATED_DAMAGES_CHECKOUT_SCREEN, { userContractId: id })}
          />
          <TrackedButton
            render={SecondButton}
            id={BUTTON_ID.MAIN.CANCEL}
            title="返回"
            width="100%"
            height={60}
            onPress={goBack}
          />
        </View>
      </View>
    </View>
  );
}

/**
 * One bulleted line. The text takes the width left beside the bullet, so that wrapped lines stay
 * indented instead of running under it.
 */
const Line = ({ children }: { children: ReactNode }) => (
  <View style={styles.line}>
    <Text style={styles.text}>•</Text>
    <View style={styles.lineText}>{children}</View>
  </View>
);

/** Tells what ending an old plan early costs. */
export function LiquidatedDamagesCheckScreen({ route }: ScreenProps<'LIQUIDATED_DAMAGES_CHECK_SCREEN'>) {
  // The params are read with ?. because they may be missing at run time. Null and undefined both
  // go on to useEndedContract, so it must cope with either.
  const { subject, onRetry } = useEndedContract(route.params?.userContractId);
  return (
    <SubjectGate subject={subject} onRetry={onRetry}>
      {(ended) => <Notice ended={ended} />}
    </SubjectGate>
  );
}

/**
 * The card's hidden overflow clips the banner to the rounded corners. The close button is
 * positioned absolutely over the banner and so takes no room from the content.
 */
const styles = StyleSheet.create({
  backdrop: { flex: 1, alignItems: 'center', backgroundColor: Colors.BACKDROP },
  card: { borderRadius: 10, overflow: 'hidden', backgroundColor: Colors.WHITE },
  content: { paddingBottom: 16 },
  close: { position: 'absolute', top: 3, right: 3, padding: 7 },
  closeIcon: { width: 30, height: 30 },
  words: { gap: 12, padding: 20 },
  title: { ...Typography.title2, marginBottom: 4, color: Colors.PRIMARY_2, fontWeight: '700' },
  line: { flexDirection: 'row', gap: 8 },
  lineText: { flex: 1 },
  text: { ...Typography.text, color: Colors.TEXT_BLACK },
  damages: { fontWeight: '700', backgroundColor: Colors.LIGHT_ORANGE_1 },
  buttons: { width: '90%', alignSelf: 'center', gap: 12, paddingVertical: 16 },
});
