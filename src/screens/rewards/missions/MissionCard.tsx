/*
 * Draws a mission as layers: a picture at the back, a claim button over the whole card, and on top
 * the texts, which let presses fall through to that button. The rules link is the one part of the
 * top layer that takes presses; it hands the mission to the parent. Whether the mission is
 * achieved or claimed decides the colours, the tag and whether the claim button works. A claim
 * sends the mission's id; success opens the coupon list and failure goes to tellRider.
 */
import { Image, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { tellRider } from '@/components/tellRider';
import { ScreenNames } from '@/constants/screenNames';
import { useClaimUserFlexibleMission } from '@/hooks/mutations/mutationHooks';
import type { UserFlexibleMission } from '@/models/userFlexibleMission';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import mask from '@/styles/images/Mission/mission_card_mask.png';
import lighterMask from '@/styles/images/Mission/mission_card_mask_lighter.png';
import { Typography } from '@/styles/typography';
import { MissionProgressBar } from './MissionProgressBar';

type Props = { mission: UserFlexibleMission; onShowMissionsDetails: (mission: UserFlexibleMission) => void };

/** A mission of the rider. One that is achieved gives its reward when it is pressed. */
export function MissionCard({ mission, onShowMissionsDetails }: Props) {
  const { push } = useAppNavigation();
  const { mutate, isLoading } = useClaimUserFlexibleMission();
  // The claim belongs to this card, but its progress is reported to the shared loading display.
  useLoadingWhile(isLoading);

  const { id, missionId, isAchieved, isClaimed, missionLevel, missionProgress, leftDays } = mission;
  // The defaults keep the word undefined out of the claim button's label and the title when a
  // mission has no such texts.
  const { title = '', subtitle = '' } = mission.flexibleMission.descAttrs;
  // A claimed mission counts as done even if isAchieved is false. Achieved alone shows the claim
  // tag and enables the button; claimed shows the other tag, fades the card and disables it;
  // neither leaves the plain card without a tag.
  const isDone = isAchieved || isClaimed;
  const claim = () => {
    // A mission without an id cannot be claimed, and a press during a running claim is dropped so
    // that it is not sent twice.
    if (id === null || isLoading) return;
    // The move to the coupons waits for success, so after a failed claim the rider is still at the
    // card and can press again.
    mutate(id, { onSuccess: () => push(ScreenNames.USER_COUPON_LIST_SCREEN), onError: tellRider });
  };

  return (
    <View style={[styles.card, isDone && styles.done, isClaimed && styles.claimed]}>
      <View style={[StyleSheet.absoluteFill, styles.still]}>
        <Image source={isDone ? mask : lighterMask} style={styles.mask} />
      </View>
      {/* Below the rest, which lets presses through: a link inside a button would be out of reach for some riders. */}
      <TrackedButton
        id={BUTTON_ID.MAIN.CONFIRM}
        payload={{ missionId }}
        accessibilityLabel={`領取 ${title}`}
        disabled={!isAchieved || Boolean(isClaimed)}
        style={StyleSheet.absoluteFill}
        onPress={claim}
      />
      <View style={styles.content}>
        <View style={styles.texts}>
          <Text numberOfLines={1} style={styles.title}>
            {missionLevel === null ? title : `${title} LV${missionLevel}`}
          </Text>
          <Text numberOfLines={1} style={styles.subtitle}>
            {subtitle}
          </Text>
          <MissionProgressBar
            isAchieved={isAchieved}
            isClaimed={isClaimed}
            missionProgress={missionProgress}
            leftDays={leftDays}
          />
        </View>
        {isDone && (
          <View style={[styles.tag, isClaimed && styles.claimedTag]}>
            <Text style={styles.tagText}>{isClaimed ? '已領取' : '領取獎勵'}</Text>
          </View>
        )}
        <TrackedButton
          id={BUTTON_ID.MAIN.DISPLAY(missionId)}
          hitSlop={0}
          style={styles.rules}
          onPress={() => onShowMissionsDetails(mission)}
        >
          <Text style={styles.rulesText}>規則說明</Text>
        </TrackedButton>
      </View>
    </View>
  );
}

/**
 * The card clips its layers, so the picture follows the rounded corners. In content, box-none
 * makes the container itself transparent to presses while its children may take them; texts and
 * tag use none and pass them on to the claim button. The right margins of title and subtitle leave
 * room for the tag in the corner.
 */
const styles = StyleSheet.create({
  card: {
    height: 100,
    overflow: 'hidden',
    borderRadius: 12,
    borderWidth: 1,
    borderColor: Colors.LIGHT_GREY,
    backgroundColor: Colors.WHITE,
  },
  done: { borderColor: Colors.PRIMARY_1_ENHANCED, backgroundColor: Colors.LIGHT_GREEN_6 },
  claimed: { opacity: 0.6 },
  still: { pointerEvents: 'none' },
  mask: { width: '100%', height: '100%', resizeMode: 'cover' },
  content: { flex: 1, pointerEvents: 'box-none' },
  // The rules have a line of their own: in narrow windows the days that are left reach the edge.
  texts: { flex: 1, justifyContent: 'center', gap: 4, paddingHorizontal: 14, paddingBottom: 14, pointerEvents: 'none' },
  title: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '700', marginRight: 76 },
  subtitle: { ...Typography.caption1, color: Colors.TEXT_BLACK, marginRight: 56 },
  tag: {
    position: 'absolute',
    top: 0,
    right: 0,
    paddingHorizontal: 10,
    paddingVertical: 3,
    borderBottomLeftRadius: 10,
    backgroundColor: Colors.LIGHT_ORANGE,
    pointerEvents: 'none',
  },
  claimedTag: { backgroundColor: Colors.LIGHT_GREY },
  tagText: { ...Typography.caption2, color: Colors.WHITE, fontWeight: '700' },
  // 44 high, in the card: what reaches beyond it takes no press.
  rules: { position: 'absolute', right: 0, bottom: 0, paddingHorizontal: 14, paddingTop: 21, paddingBottom: 6 },
  rulesText: { ...Typography.caption2, color: Colors.DARK_GREEN, fontWeight: '500', textDecorationLine: 'underline' },
});
