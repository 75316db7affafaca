/*
 * Lets the rider choose how many minutes to add to the running plan, then opens the checkout for
 * that option. `TopUpMinutesScreen` waits for the plan state, reloads the profile for the minutes
 * left, and passes plain values to `TopUpChoice`. That component holds the two pieces of state,
 * the chosen id and the agreement, and both must be there before the confirm button works. Nothing
 * is bought here: the route carries the option's id alone, and the checkout looks up the option
 * again.
 */
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { ColoredCheckbox } from '@/components/ColoredCheckbox';
import { PageFooter } from '@/components/PageFooter';
import { PrimaryButton } from '@/components/PrimaryButton';
import { SubjectGate } from '@/components/SubjectGate';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { tellRider } from '@/components/tellRider';
import { FAQ_LINK } from '@/constants/app';
import { ScreenNames } from '@/constants/screenNames';
import { usePlanState } from '@/hooks/plan/usePlanState';
import { useUserProfile } from '@/hooks/queries/userQueryHooks';
import { instantOf } from '@/models/period';
import type { TopUpOption as Option } from '@/models/records/contract';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { openAddress } from '@/platform/links';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import { sentenceLink } from '@/styles/sentenceLink';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { DateClass } from '@/utils/date';
import { RadioRing } from '../RadioRing';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    /** The option that is chosen at first. */
    TOP_UP_MINUTES_SCREEN: { topUpMinutesId?: number };
  }
}

/** Dollars a minute, to one decimal place: 1.7, or 2. */
export const rateOf = ({ price, minutes }: Pick<Option, 'price' | 'minutes'>) =>
  Math.round((price / minutes) * 10) / 10;

/**
 * The whole option is handed back on a press, so the parent needs no separate handler for each
 * row.
 */
type OptionProps = { option: Option; isChecked: boolean; onPress: (option: Option) => void };

/**
 * The rate is worked out for display and plays no part in the cost. 30 minutes for 50 dollars are
 * 1.666… a minute; times ten and rounded that is 17, shown as 每分鐘 1.7 元.
 */
const TopUpOption = ({ option, isChecked, onPress }: OptionProps) => (
  <ColoredCheckbox
    checked={isChecked}
    style={[styles.option, isChecked && styles.chosen]}
    question={
      <View style={styles.optionRow}>
        <View style={styles.minutes}>
          <Text style={styles.optionMinutes}>{`${option.minutes} 分鐘`}</Text>
          {option.tag && <Text style={styles.tag}>{option.tag}</Text>}
        </View>
        <View style={styles.prices}>
          <Text style={styles.rate}>{`每分鐘 ${rateOf(option)} 元`}</Text>
          <Text style={styles.price}>{`$ ${option.price}`}</Text>
        </View>
      </View>
    }
    onPress={() => onPress(option)}
  />
);

/**
 * Holds no state of its own: `isAgreed` lives in `TopUpChoice`, because the confirm button depends
 * on it as well. The ring and the sentence are separate, so pressing one of the two links doesn't
 * count as agreeing. If the FAQ page can't be opened, the rejection goes to `tellRider`.
 */
function Agreement({ dueDate, isAgreed, onAgree }: { dueDate: string; isAgreed: boolean; onAgree: () => void }) {
  const { replace } = useAppNavigation();
  return (
    <View style={styles.agreement}>
      <TrackedButton
        accessibilityRole="checkbox"
        accessibilityLabel="同意"
        aria-checked={isAgreed}
        hitSlop={12}
        onPress={onAgree}
      >
        <RadioRing isSelected={isAgreed} />
      </TrackedButton>
      <Text style={[styles.terms, sentenceLink.sentence]}>
        {'我瞭解 '}
        <TrackedButton
          render={Text}
          accessibilityRole="link"
          id={BUTTON_ID.MAIN.OPEN(FAQ_LINK.CONTRACT)}
          style={sentenceLink.link}
          onPress={() => openAddress(FAQ_LINK.CONTRACT).catch(tellRider)}
        >
          月用量方案相關資訊
        </TrackedButton>
        {' 及時數使用期限到本期方案有效期間： '}
        <Text style={styles.date}>{dueDate}</Text>
        {' 止，並接受 '}
        <TrackedButton
          render={Text}
          accessibilityRole="link"
          id={BUTTON_ID.MAIN.TERMS}
          style={sentenceLink.link}
          onPress={() => replace(ScreenNames.TERMS_SCREEN)}
        >
          ravo 條款
        </TrackedButton>
      </Text>
    </View>
  );
}

/**
 * `chosenAtFirst` is unknown because it comes from the route and is merely compared by `===`. A
 * value that equals no option's id, such as the text "3" where the id is the number 3, leaves
 * nothing chosen.
 */
type ChoiceProps = { options: Option[]; chosenAtFirst: unknown; remainingMinutes: number; dueDate: string };

function TopUpChoice({ options, chosenAtFirst, remainingMinutes, dueDate }: ChoiceProps) {
  const { push } = useAppNavigation();
  // Read on the first render only; a later change of the route's id doesn't overrule what the
  // rider has picked since.
  const [chosenId, setChosenId] = useState(chosenAtFirst);
  // Starts unticked whenever the component mounts, and stays as it is when another option is
  // chosen.
  const [isAgreed, setIsAgreed] = useState(false);
  // The id is kept and the option derived from it, so after a reload the price and minutes come
  // from the newest options. If the chosen option is gone from them, `chosen` is undefined and
  // confirming is disabled again.
  const chosen = options.find(({ id }) => id === chosenId);

  // `option === chosen` can compare by identity, as both come from the same array in the same
  // render. Pressing the chosen option a second time clears the choice: with id 3 chosen, another
  // press on 3 sets undefined, while a press on 5 moves it to 5. The confirm press tests `chosen`
  // once more, which also narrows its type for `chosen.id`.
  return (
    <View style={styles.page}>
      <ScrollView style={styles.scroll} contentContainerStyle={styles.content}>
        <View style={styles.left}>
          <Text style={styles.leftMinutes}>{`${remainingMinutes} 分鐘`}</Text>
          <Text style={styles.due}>{`本期時數到期日：${dueDate}`}</Text>
        </View>
        <Text role="heading" style={styles.heading}>
          選擇加值時數
        </Text>
        {options.map((option) => (
          <TopUpOption
            key={option.id}
            option={option}
            isChecked={option === chosen}
            onPress={({ id }) => setChosenId(id === chosen?.id ? undefined : id)}
          />
        ))}
      </ScrollView>
      <PageFooter>
        <Agreement dueDate={dueDate} isAgreed={isAgreed} onAgree={() => setIsAgreed(true)} />
        <TrackedButton
          render={PrimaryButton}
          id={BUTTON_ID.MAIN.CONFIRM}
          payload={{ minutes: chosen?.minutes, cost: chosen?.price }}
          title="確認"
          width="100%"
          disabled={!isAgreed || !chosen}
          onPress={() =>
            chosen && push(ScreenNames.PURCHASE_CONTRACT_TOP_UP_MINUTES_CHECKOUT_SCREEN, { topUpMinutesId: chosen.id })
          }
        />
      </PageFooter>
    </View>
  );
}

/** More minutes for the running period: how many. */
export function TopUpMinutesScreen({ route: { params } }: ScreenProps<'TOP_UP_MINUTES_SCREEN'>) {
  const planState = usePlanState();
  const user = useUserStore((state) => state.user);
  // Only the reload function is used; the figures shown are read from the user store and the plan
  // state.
  const { refetch: reloadProfile } = useUserProfile(user.id);

  // Neither a ride nor a top-up has the minutes left loaded again.
  useEffect(() => {
    // Runs on mounting and again if the reload function itself changes. The page doesn't wait for
    // it and shows the figures it already has.
    void reloadProfile();
  }, [reloadProfile]);

  // Asked before `plan` in the gate's subject. A state without `userContract` gives a null plan,
  // so without this test a plan that is still loading would be taken for no plan.
  const isUnknown = planState.kind === 'UNKNOWN' || planState.kind === 'FAILED';
  const plan = 'userContract' in planState ? planState : null;
  return (
    <SubjectGate subject={isUnknown ? undefined : plan} onRetry={planState.kind === 'FAILED' && planState.reload}>
      {({ userContract, userRidePlan }) => {
        // The profile's first ride plan is preferred, as the profile is what was just reloaded;
        // the one in the plan state stands in when the list is empty.
        const { remainingMinutes, endDate } = user.userRidePlans[0] ?? userRidePlan;
        // An end date that can't be read becomes an empty text, so the page still opens and the
        // minutes can still be chosen.
        return (
          <TopUpChoice
            options={userContract.contract.topUp}
            chosenAtFirst={params?.topUpMinutesId}
            remainingMinutes={remainingMinutes}
            dueDate={Number.isNaN(instantOf(endDate)) ? '' : new DateClass(endDate).YMD}
          />
        );
      }}
    </SubjectGate>
  );
}

/**
 * Every option has a border of the same width, and `chosen` changes only its colour, so picking
 * one doesn't shift the layout. In the option's style array `chosen` has to come after `option`,
 * because the later entry wins.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.LIGHT_GRAY_8 },
  scroll: { flex: 1 },
  content: { gap: 12, paddingHorizontal: SIDE_MARGIN, paddingBottom: 24 },
  left: { alignItems: 'center', gap: 4, paddingVertical: 24 },
  leftMinutes: { ...Typography.largeTitle, color: Colors.PRIMARY_2, fontWeight: '700' },
  due: { ...Typography.caption1, color: Colors.TEXT_GRAY_1 },
  heading: { ...Typography.body, color: Colors.PRIMARY_2, fontWeight: '700' },
  option: {
    minHeight: 64,
    paddingHorizontal: 16,
    paddingVertical: 10,
    borderWidth: 2,
    borderRadius: 12,
    borderColor: Colors.LIGHT_GREY,
    backgroundColor: Colors.WHITE,
  },
  chosen: { borderColor: Colors.PRIMARY_1 },
  optionRow: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  minutes: { flexDirection: 'row', alignItems: 'center', gap: 8, flexShrink: 1, flexWrap: 'wrap' },
  optionMinutes: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '700' },
  tag: {
    ...Typography.caption2,
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderRadius: 11,
    overflow: 'hidden',
    color: Colors.PRIMARY_2,
    backgroundColor: Colors.LIGHT_PRIMARY_1,
  },
  prices: { alignItems: 'flex-end' },
  rate: { ...Typography.caption2, color: Colors.TEXT_GRAY_1 },
  price: { ...Typography.text, color: Colors.TEXT_BLACK, fontWeight: '700' },
  agreement: { flexDirection: 'row', gap: 12 },
  terms: { ...Typography.caption1, flex: 1, color: Colors.TEXT_BLACK },
  date: { fontWeight: '700' },
});
