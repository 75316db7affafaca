/*
 * Supplies what the page of a paid ride shows about that ride: a group of rows with plan, minutes
 * and stations, a hook that keeps the star rating, and the stars themselves. The hook looks up the
 * log of the ride by its bill, starts from the satisfaction stored there and accepts one rating;
 * the stars hold no state and hand each press to `onChangeRate`. Four or five stars lead to the
 * review request of the store, fewer to an alert that offers the feedback page.
 */
import { useRef, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { getRidePlanCheckoutField } from '@/components/checkout/fieldRows';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { useScoreRentalLog } from '@/hooks/mutations/mutationHooks';
import type { CheckoutFieldGroup } from '@/models/checkout/fieldGroup';
import { findRide, keyOfBill } from '@/models/checkout/rideToPay';
import type { RideBill } from '@/models/records/rideBill';
import { useGoToQuestionReport } from '@/navigation/useGoToQuestionReport';
import { showAlert } from '@/platform/alert';
import { askForReview } from '@/platform/storeReview';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import fullStar from '@/styles/images/Rate/primary_rate_star_icon.png';
import emptyStar from '@/styles/images/Rate/rate_star_icon.png';
import { Typography } from '@/styles/typography';

/** What the rider reads of a ride that is paid. */
export const rideInfoGroup = (
  bill: RideBill | null | undefined,
  minutes = bill?.rentalDurationCeilMin,
): CheckoutFieldGroup => ({
  title: '騎乘資訊',
  children: [
    getRidePlanCheckoutField(bill ?? {}),
    { title: '租用時間', info: `${minutes ?? 0} 分鐘` },
    { title: '出發站點', info: bill?.initialStation?.name },
    { title: '還車站點', info: bill?.returnStation?.name },
  ],
});

const STARS = [1, 2, 3, 4, 5];
const CONTENT_FROM = 4;

/** The rider's stars for the ride of this bill: given once, also on a later visit. */
export function useRideRate(bill: RideBill | null | undefined) {
  const { goToQuestionReportRentalLog } = useGoToQuestionReport();
  const { rentalLogs, latestRentalLog } = useUserStore(({ user }) => user);
  const ride = keyOfBill(bill);
  // The latest log is used when the bill yields no key. A key that isn't found among the logs
  // doesn't fall back to it, so the stars of another ride are not shown for this one.
  const log = ride ? findRide(rentalLogs, ride) : latestRentalLog;
  const { mutate: score } = useScoreRentalLog(ride?.type ?? 'SCOOTER');
  // Read once, when the page mounts; a log that arrives later doesn't move the stars.
  const [rate, setRate] = useState(log?.satisfaction ?? 0);
  // A ref and not state, because a second tap can come before the next render and must already see
  // the change.
  const isSent = useRef(rate > 0);

  const handleChangeRate = (stars: number) => {
    const rentalLogId = ride?.id ?? log?.id;
    // Without an id nothing is sent and no star lights up, and the rating stays open for a later
    // press.
    if (isSent.current || !rentalLogId) return;
    isSent.current = true;
    setRate(stars);
    score({ rentalLogId, rate: stars });
    if (stars >= CONTENT_FROM) {
      askForReview().catch(() => {
        // The store asks when it likes.
      });
      return;
    }
    // Reached with one to three stars. The second button has no handler and just declines.
    showAlert({
      title: '您的意見對我們至關重要！',
      message: '一起來改變校園交通環境',
      buttons: [{ text: '意見回饋', onPress: () => goToQuestionReportRentalLog() }, { text: '下次再說' }],
    });
  };
  return { rate, handleChangeRate };
}

type RateProps = { rate?: number; onChangeRate?: (stars: number) => void };

/**
 * With neither prop it draws five empty stars and ignores presses.
 */
export const RideRate = ({ rate = 0, onChangeRate = () => {} }: RateProps) => (
  <View style={styles.rating}>
    <Text style={styles.question}>對本次騎乘滿意嗎？</Text>
    <View role="radiogroup" style={styles.stars}>
      {STARS.map((star) => (
        <TrackedButton
          key={star}
          id={BUTTON_ID.MAIN.SELECT(`rate_${star}`)}
          accessibilityLabel={`${star} 顆星`}
          accessibilityRole="radio"
          aria-checked={star === rate}
          hitSlop={0}
          style={styles.star}
          onPress={() => onChangeRate(star)}
        >
          <Image source={star <= rate ? fullStar : emptyStar} style={styles.picture} />
        </TrackedButton>
      ))}
    </View>
  </View>
);

/**
 * The stars stand side by side without a gap, each a box of 44 around a picture of 30. The box is
 * the touch area, which is why the buttons add no `hitSlop`: it would reach into the neighbour.
 */
const styles = StyleSheet.create({
  rating: { alignItems: 'center', gap: 4, marginTop: 4 },
  question: { ...Typography.caption1, color: Colors.TEXT_GRAY_1 },
  stars: { flexDirection: 'row' },
  star: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  picture: { width: 30, height: 30, resizeMode: 'contain' },
});
