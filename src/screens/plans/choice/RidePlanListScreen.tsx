/*
 * Lists the kinds of plan on sale where the rider is, marks the one they are on, and leads to the
 * page of the kind they press. The local plans are turned into blocks by `getRidePlanBlocks`, and
 * each entry becomes one card. Which card is marked comes from a separate source, the rider's
 * activated plan, and nothing is marked until that is known. A failed load doesn't replace the
 * page: the cards that can be made stay, and a card for trying again comes below them.
 */
import { useState } from 'react';
import { Image, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { cardFace } from '@/components/Card';
import { FaqLinkIcon } from '@/components/FaqLinkIcon';
import { computeImageScaleHeight } from '@/components/imageSize';
import { LoadFailed } from '@/components/LoadFailed';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { HEADER_MARGIN_TOP } from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { useContractTasksOnce } from '@/hooks/plan/useContractTasksOnce';
import { useLocalPlanContracts } from '@/hooks/plan/useOfferedPlans';
import { usePlanState } from '@/hooks/plan/usePlanState';
import { useRidePlanStoreWithEffectContract } from '@/hooks/plan/useRidePlanStoreWithEffectContract';
import { isKnownPlan } from '@/models/plan/planState';
import type { NoParams } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import cross from '@/styles/images/icon_30px_close_inv_3x.png';
import foot from '@/styles/images/RidePlan/foot.png';
import banner from '@/styles/images/RidePlan/ride_plan_banner.png';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { appliedRidePlanType, type RidePlanBlock as Block, getRidePlanBlocks } from './ridePlanBlocks';
import { isPlanTypeOnSale } from './ridePlanTypes';

/**
 * Merged into the app's table of screens, so that navigating here is type-checked; this screen
 * takes no parameters.
 */
declare module '@/navigation/screenParams' {
  interface ScreenParams {
    PLAN_LIST_SCREEN: NoParams;
  }
}

/**
 * The proportions of the banner, handed to `computeImageScaleHeight` together with the window
 * width. Kept in proportion, a window 375 wide needs a height of 182.
 */
const BANNER = { width: 750, height: 364 };

/**
 * `ridePlanType` is a plain string because it comes from `Object.entries`, which drops the key
 * type of the blocks.
 */
type BlockProps = Block & { ridePlanType: string; isApplied: boolean };

function RidePlanBlock({ ridePlanType, label, caption, disabled, isApplied }: BlockProps) {
  const { replace } = useAppNavigation();
  const { width } = useWindowDimensions();
  // Serves the look alone: the tint, the border and the footprint while a finger is down. Opening
  // the page hangs on `onPress`.
  const [isPressed, setIsPressed] = useState(false);
  // A fifth of the window width, used for both sides: 80 in a window 400 wide.
  const footSide = width * 0.2;
  return (
    <TrackedButton
      id={BUTTON_ID.MAIN.GO_TO(`${ScreenNames.PLAN_SCREEN}_${ridePlanType}`)}
      payload={{ type: ridePlanType }}
      disabled={disabled}
      activeOpacity={1}
      style={[styles.card, isApplied && styles.applied, isPressed && styles.pressed]}
      onPressIn={() => setIsPressed(true)}
      onPressOut={() => setIsPressed(false)}
      onPress={() => {
        // The check narrows the string to a type the plan page accepts, and a key that isn't on
        // sale leads nowhere. `replace` gives this list's place in the stack to the plan page, so
        // going back from there doesn't come through the list again.
        if (isPlanTypeOnSale(ridePlanType)) replace(ScreenNames.PLAN_SCREEN, { ridePlanType });
      }}
    >
      <Text style={styles.label}>{label}</Text>
      {caption && <Text style={styles.caption}>{caption}</Text>}
      {isPressed && <Image source={foot} style={[styles.foot, { width: footSide, height: footSide }]} />}
      {isApplied && <Text style={styles.tag}>套用中</Text>}
    </TrackedButton>
  );
}

/** Where buying a plan begins: the kinds of plan that are sold where the rider is. */
export function RidePlanListScreen() {
  const { goBack } = useAppNavigation();
  const { width } = useWindowDimensions();
  // `onRetry` doubles as the sign of failure: the card for trying again is shown exactly when it
  // is there.
  const { data: plans, isLoading, onRetry } = useLocalPlanContracts();
  const planState = usePlanState();
  const activated = useRidePlanStoreWithEffectContract((state) => state.activatedUserRidePlan);
  useContractTasksOnce();
  useLoadingWhile(isLoading);

  const isPlanKnown = isKnownPlan(planState);
  // The check must come first. `appliedRidePlanType` reads a missing plan as riding without one,
  // so asking it too early would mark 散租用戶 for a rider whose plan simply hasn't been read yet.
  // `null` matches no card.
  const appliedType = isPlanKnown ? appliedRidePlanType(activated) : null;
  return (
    <ScrollView bounces={false} style={styles.page} contentContainerStyle={styles.content}>
      <View>
        <Image source={banner} style={computeImageScaleHeight(BANNER, width)} />
        <View style={styles.icons}>
          <TrackedButton
            id={BUTTON_ID.MAIN.GO_BACK}
            accessibilityLabel="關閉"
            style={styles.close}
            hitSlop={0}
            onPress={goBack}
          >
            <Image source={cross} style={styles.cross} />
          </TrackedButton>
          <FaqLinkIcon type="CONTRACT" />
        </View>
      </View>
      <View style={styles.words}>
        <Text role="heading" style={styles.title}>
          無起步價，自在騎乘
        </Text>
        <Text style={styles.intro}>{'不論你經常騎乘，還是偶爾咘。月用量方案\n和單日悠遊券都可以滿足你的需求！'}</Text>
      </View>
      {Object.entries(getRidePlanBlocks(plans)).map(([type, block]) => (
        <RidePlanBlock key={type} ridePlanType={type} isApplied={type === appliedType} {...block} />
      ))}
      {onRetry && (
        <View style={styles.failed}>
          <LoadFailed fit="card" what="方案資訊" onRetry={onRetry} />
        </View>
      )}
    </ScrollView>
  );
}

/**
 * Each card has its 3 wide border from the start, in white, so being applied or pressed changes a
 * colour and doesn't move the content. `pressed` stands last in the array and wins over `applied`.
 * The tag sits 14 above the card's edge, within the gap of 24 between the cards.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.WHITE },
  content: { gap: 24, paddingBottom: 40 },
  icons: {
    position: 'absolute',
    top: HEADER_MARGIN_TOP + 8,
    left: 13,
    right: 13,
    flexDirection: 'row',
    justifyContent: 'space-between',
  },
  close: { padding: 7 },
  cross: { width: 30, height: 30 },
  words: { gap: 8, paddingHorizontal: SIDE_MARGIN },
  title: { ...Typography.title, color: Colors.PRIMARY_2, fontWeight: '700', textAlign: 'center' },
  intro: { ...Typography.caption1, color: Colors.TEXT_BLACK, textAlign: 'center' },
  card: {
    ...cardFace,
    width: '85%',
    alignSelf: 'center',
    gap: 8,
    padding: 20,
    borderWidth: 3,
    borderColor: Colors.WHITE,
  },
  applied: { borderColor: Colors.PRIMARY_1 },
  pressed: { backgroundColor: Colors.LIGHT_GREEN_6, borderColor: Colors.PRIMARY_1 },
  label: { ...Typography.headline, color: Colors.PRIMARY_2, fontWeight: '700' },
  caption: { ...Typography.caption1, color: Colors.TEXT_BLACK },
  foot: { position: 'absolute', right: 4, bottom: 4, opacity: 0.4 },
  tag: {
    ...Typography.caption1,
    position: 'absolute',
    top: -14,
    right: 16,
    paddingHorizontal: 12,
    paddingVertical: 3,
    borderRadius: 13,
    overflow: 'hidden',
    color: Colors.PRIMARY_2,
    fontWeight: '500',
    backgroundColor: Colors.PRIMARY_1,
  },
  failed: { width: '85%', alignSelf: 'center' },
});
