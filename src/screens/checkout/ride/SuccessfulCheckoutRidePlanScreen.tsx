/*
 * Result page for a ride under a plan, with the parts that offer more minutes. The bill from the
 * route gives RideResult its minutes and names the contract whose top-up options are looked up.
 * Choosing one navigates with its id to the top-up page; nothing is bought here. A ride paid from
 * the history gets no rating, but it can still get the offer.
 */
import { StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { useUserContracts } from '@/hooks/queries/userQueryHooks';
import { getRentalTimeWhenExistRidePlan } from '@/models/checkout/rideFields';
import type { TopUpOption } from '@/models/records/contract';
import type { RideBill } from '@/models/records/rideBill';
import { RidePlan } from '@/models/ridePlan';
import { UserContract } from '@/models/userContract';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { RideResult } from './RideResult';
import type { PageOfRide } from './rideCheckouts';
import { RideRate, useRideRate } from './rideInfo';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    /** `isUnpaidBill`: paid from the history. */
    SUCCESSFUL_RIDE_PLAN_CHECKOUT_SCREEN: PageOfRide & { checkoutBill: RideBill; isUnpaidBill: boolean };
  }
}

/** The minutes that can be added to one of the rider's contracts. */
export function useUserContractTopUpMinutes(userContractId: number | null | undefined): TopUpOption[] {
  const { data: userContracts } = useUserContracts();
  // An id of null or undefined matches no record, and the result is then an empty list, so callers
  // need no check of their own.
  const record = userContracts.find(({ id }) => id === userContractId);
  return record ? new UserContract(record).contract.topUp : [];
}

type TopUpProps = { topUpMinutes?: TopUpOption[]; onClickTopUpMinutes?: (id: number) => void };

/**
 * Both props have defaults, so it renders without data and a press then does nothing. The chosen
 * option is reported by its id, not by its minutes.
 */
export const TopUpMinutes = ({ topUpMinutes = [], onClickTopUpMinutes = () => {} }: TopUpProps) => (
  <View style={styles.block}>
    <Text style={styles.heading}>加值時數</Text>
    <Text style={styles.caption}>本期時方案時數即將用完，可以選擇數加值時數</Text>
    <View style={styles.chips}>
      {topUpMinutes.map(({ id, minutes }) => (
        <TrackedButton
          key={id}
          id={BUTTON_ID.MAIN.SELECT(`topUp_${id}`)}
          hitSlop={0}
          style={styles.chip}
          onPress={() => onClickTopUpMinutes(id)}
        >
          <Text style={styles.minutes}>{`${minutes} 分鐘`}</Text>
        </TrackedButton>
      ))}
    </View>
  </View>
);

/** A ride under a plan is settled. One that took more than the plan had is the moment to add minutes. */
export function SuccessfulCheckoutRidePlanScreen({ route }: ScreenProps<'SUCCESSFUL_RIDE_PLAN_CHECKOUT_SCREEN'>) {
  // The whole bill travels in the route params, so this page doesn't fetch the ride again.
  const { checkoutBill: bill, isUnpaidBill } = route.params;
  const { navigate } = useAppNavigation();
  const { rate, handleChangeRate } = useRideRate(bill);
  const topUpMinutes = useUserContractTopUpMinutes(bill.userContractId);
  // A rentalCost of 0 means the plan covered the ride, and no offer is made. With a cost of 15 the
  // offer appears, unless the plan is a deprecated one. The hook above runs in either case,
  // because hooks may not depend on a condition.
  const hasTopUp = bill.rentalCost !== 0 && !new RidePlan(bill.ridePlan).isDeprecatedRidePlan;

  return (
    <RideResult name={route.name} title="還車成功" bill={bill} minutes={getRentalTimeWhenExistRidePlan(bill)}>
      {!isUnpaidBill && <RideRate rate={rate} onChangeRate={handleChangeRate} />}
      {hasTopUp && (
        <TopUpMinutes
          topUpMinutes={topUpMinutes}
          onClickTopUpMinutes={(topUpMinutesId) => navigate(ScreenNames.TOP_UP_MINUTES_SCREEN, { topUpMinutesId })}
        />
      )}
    </RideResult>
  );
}

const styles = StyleSheet.create({
  block: {
    alignSelf: 'stretch',
    gap: 4,
    marginTop: 8,
    paddingTop: 16,
    borderTopWidth: 1,
    borderTopColor: Colors.LIGHT_GRAY,
  },
  heading: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '700' },
  caption: { ...Typography.caption1, color: Colors.TEXT_GRAY_1 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 8 },
  chip: {
    height: 44,
    justifyContent: 'center',
    paddingHorizontal: 16,
    borderRadius: 22,
    borderWidth: 1,
    borderColor: Colors.LIGHT_GREY,
  },
  minutes: { ...Typography.caption1, color: Colors.PRIMARY_2, fontWeight: '500' },
});
