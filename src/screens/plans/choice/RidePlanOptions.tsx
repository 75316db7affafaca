/*
 * Draws the plans of one kind as a group of radio cards, with length, price and a tag for the
 * rider's own plans. The choice isn't kept here: the parent passes in `selectedId`, a press
 * reports the plan's id through `onSelect`, and the card changes when the new id comes back. Texts
 * that differ by kind are taken from `RIDE_PLAN_TYPES`.
 */
import { StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { CurrentChoice } from '@/components/ChoiceScrollView';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import type { OfferedPlan } from '@/models/plan/offeredPlans';
import { type OwnPlans, planTag } from '@/models/plan/planTag';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { RadioRing } from '../RadioRing';
import { type PlanTypeOnSale, RIDE_PLAN_TYPES } from './ridePlanTypes';

/**
 * What one card needs. `own` holds the ids that `planTag` compares the plan with.
 */
type OptionProps = {
  plan: OfferedPlan;
  ridePlanType: PlanTypeOnSale;
  own: OwnPlans;
  isSelected: boolean;
  onSelect: (ridePlanId: number) => void;
};

function RidePlanOption({ plan, ridePlanType, own, isSelected, onSelect }: OptionProps) {
  const { lengthOf, priceUnit } = RIDE_PLAN_TYPES[ridePlanType];
  const tag = planTag(plan, own);
  // The lock hangs on the wording of the tag, so a change of that text in `planTag` must be made
  // here too, or the next plan becomes selectable.
  const isLocked = tag === '下期方案';
  // The attributes may be missing altogether; the empty object lets the price line below do
  // without the original price.
  const { originalPrice } = plan.contractToBuy.details.descAttrs ?? {};
  // With 300 to pay and an original price of 400, the line ends in "$300 元 (原價 $400)". The test is
  // for `undefined`, so an original price of 0 would still be shown.
  const before = originalPrice === undefined ? '' : ` (原價 $${originalPrice})`;
  const faded = isLocked && styles.faded;
  return (
    <TrackedButton
      id={BUTTON_ID.MAIN.SELECT(`ridePlan_${plan.id}`)}
      payload={{ ridePlanId: plan.id }}
      accessibilityRole="radio"
      aria-checked={isSelected}
      disabled={isLocked}
      style={[styles.card, isSelected && styles.selected, isLocked && styles.locked]}
      onPress={() => onSelect(plan.id)}
    >
      <View style={styles.words}>
        <View style={styles.titleRow}>
          <Text style={[styles.title, faded]}>{lengthOf(plan)}</Text>
          {tag && <Text style={styles.tag}>{tag}</Text>}
        </View>
        <Text style={[styles.caption, faded]}>{`${priceUnit} $${plan.actualPayPrice ?? 0} 元${before}`}</Text>
      </View>
      <RadioRing
        isSelected={isSelected}
        selectedColor={Colors.PRIMARY_1_ENHANCED}
        unselectedColor={Colors.LIGHT_GREY}
        unselectedWidth={2}
      />
    </TrackedButton>
  );
}

/**
 * The props shared by the cards are passed on as they are; `plan` and `isSelected` are worked out
 * per card.
 */
type Props = Pick<OptionProps, 'ridePlanType' | 'own' | 'onSelect'> & {
  plans: readonly OfferedPlan[];
  selectedId: number | null | undefined;
};

/** The plans of one kind, one of which can be chosen. */
export function RidePlanOptions({ plans, selectedId, ...option }: Props) {
  // Without a match the first plan counts as current, though its ring stays empty, since
  // `isSelected` compares ids. An empty list gives `undefined` and draws no cards.
  const current = plans.find(({ id }) => id === selectedId) ?? plans[0];
  return (
    <View role="radiogroup" style={styles.column}>
      {plans.map((plan) => (
        <CurrentChoice key={plan.id} isCurrent={plan === current}>
          <RidePlanOption plan={plan} isSelected={plan.id === selectedId} {...option} />
        </CurrentChoice>
      ))}
    </View>
  );
}

/**
 * `selected` and `locked` change different sides of the border, colour and style, so a card can
 * have both at once.
 */
const styles = StyleSheet.create({
  column: { width: '90%', alignSelf: 'center', gap: 16 },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 16,
    borderWidth: 2,
    borderRadius: 12,
    borderColor: Colors.LIGHT_GREY,
    backgroundColor: Colors.WHITE,
  },
  selected: { borderColor: Colors.PRIMARY_1 },
  locked: { borderStyle: 'dashed' },
  words: { flex: 1, gap: 4 },
  titleRow: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '700' },
  tag: {
    ...Typography.caption2,
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderRadius: 11,
    overflow: 'hidden',
    color: Colors.TEXT_GRAY_1,
    backgroundColor: Colors.LIGHT_GRAY,
  },
  caption: { ...Typography.caption1, color: Colors.TEXT_BLACK },
  faded: { color: Colors.TEXT_BLACK_OPACITY40 },
});
